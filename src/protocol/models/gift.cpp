/*
 * Cleans a gift's title and description after each sync, provided that the gift has a sender.
 */
#include "models/mail.h"

namespace models {

void Gift::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  SyncTable::OnSync(data, tracker);
  if (SenderId().empty()) return;
  _title.Rewrite(by_players::Name);
  _description.Rewrite(by_players::Letter);
}

}  // namespace models
