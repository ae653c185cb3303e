#include "models/mail.h"

namespace models {

std::function<std::string(const std::string&)> ChatRecord::Filter;

void ChatRecord::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  SyncTable::OnSync(data, tracker);
  FillteredContent = Filter ? Filter(ChatContent()) : ChatContent();
}

}  // namespace models
