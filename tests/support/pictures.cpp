#include "platform/draw/sprite.h"

// Most tests draw nothing: decoding all pictures for each took a quarter of their time.
[[maybe_unused]] static const bool kDecodesLittle = (draw::DecodeOnlyWhatIsDrawn(), true);
