/*
 * Syncs a chat record and derives the text to show from its content.
 */
#include "models/mail.h"

namespace models {

std::function<std::string(const std::string&)> ChatRecord::Filter;

bool ChatRecord::IsFromSystem() const {
  return UserId() == "0";
}

void ChatRecord::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  SyncTable::OnSync(data, tracker);
  FillteredContent = Filter ? Filter(ChatContent()) : ChatContent();
  // ChatLine comes after the filter, so tags in the filter's output are cleaned too.
  if (!IsFromSystem()) FillteredContent = by_players::ChatLine(FillteredContent);
}

}  // namespace models
