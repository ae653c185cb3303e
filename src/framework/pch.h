// Precompiled for every source file from here upwards: what most of them include of the engine.
// Only what hardly changes.
#pragma once

#include <ranges>

#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/core/world.h"
#include "platform/pch.h"
#include "platform/text/format.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/slider.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_object.h"
