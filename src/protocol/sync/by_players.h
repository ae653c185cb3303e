#pragma once

#include <string>
#include <string_view>

#include "protocol/sync/sync_values.h"

// What players write is shown by labels that read tags, often within a line of our own. It is
// cleaned once, as it arrives, so that no screen has to think of it: the types `name` and `letter`
// of the schema do it. Tags become plain letters.
namespace by_players {

std::string Name(std::string written);    // in one line
std::string Letter(std::string written);  // keeps its lines
// What a call to everybody is written in: clients know it by these.
inline constexpr std::string_view kOffers = "#FFFF00", kSeeks = "#7ED044";
// Of a line of the chat stays what clients write themselves: calls, and links to a battle or a
// piece of equipment whose fields are sound.
std::string ChatLine(const std::string& written);

}  // namespace by_players

class SyncName : public SyncString {
 protected:
  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
};

class SyncLetter : public SyncString {
 protected:
  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
};
