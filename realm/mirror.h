/*
 * Ties server types to client classes by plain function pointers, and writes client values as
 * text. The two Pair templates wrap typed functions so that tables of unlike types can share one
 * signature.
 */
#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <vector>

#include "protocol/sync/sync_table.h"
#include "realm/show.h"
#include "realm/type.h"

// Every type of the servers' side beside the client's class for the same thing.
namespace realm {

struct ModelPair {
  const Type* type;
  SyncMaker make;
};
struct ReplyPair {
  const Type* type;
  std::shared_ptr<MsgReceiveResponse> (*make)();
  std::string (*show)(const MsgReceiveResponse& read);
};
struct RequestPair {
  const Type* type;
  Request (*ask)(const void* asked);  // through the client's class
};
std::vector<ModelPair> ModelPairs();
std::vector<ReplyPair> ReplyPairs();
std::vector<RequestPair> RequestPairs();

// The client's content as realm::Show writes the servers'.
std::string Show(const SyncClientObject& object);
template <std::integral T>
std::string Show(T value) {
  // Zero and false give no text at all, just as a null SharedBase does below.
  if (value == 0) return "";
  return std::is_same_v<T, bool> ? "true" : ShowInt(value);
}
inline std::string Show(const std::string& text) {
  return Quoted(text);
}
inline std::string Show(const wire::Value& bytes) {
  return ShowList(bytes.Block());
}
inline std::string Show(const SharedBase& object) {
  return object ? Show(*object.Object()) : std::string();
}

template <class Sent, class Reply>
ReplyPair Pair(std::string (*show)(const Reply& read)) {
  // A lambda that captures nothing can become a plain function pointer, so `show` is kept in a
  // static instead. There is one for each Sent and Reply: a second call with the same two types
  // keeps the first function.
  static std::string (*shown)(const Reply&) = show;
  // The cast in the second lambda isn't checked: show may only be given a reply of the class that
  // make creates.
  return {&TypeOf<Sent>(), [] { return std::shared_ptr<MsgReceiveResponse>(new Reply); },
          [](const MsgReceiveResponse& read) { return shown(static_cast<const Reply&>(read)); }};
}

template <class Asked>
RequestPair Pair(Request (*ask)(const Asked& asked)) {
  // Kept in a static for the same reason as above, one for each Asked.
  static Request (*asks)(const Asked&) = ask;
  return {&TypeOf<Asked>(),
          [](const void* asked) { return asks(*static_cast<const Asked*>(asked)); }};
}

}  // namespace realm
