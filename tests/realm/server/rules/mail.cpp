/*
 * Reads, deletes and sends mail and pays out the gifts in it. A player has two boxes, and Box
 * picks one of them by a flag; Send writes to the receiver's MSG box, while TakeGift looks in the
 * other one.
 */
#include "realm/server/people.h"

namespace realm {
namespace {

std::map<int32_t, Gift>& Box(Player& player, bool inbox) {
  return inbox ? player.Inbox.Inbox_ : player.MSG.Inbox;
}

void Read(Turn& turn, const ask::ReadMsg& asked) {
  auto& box = Box(turn.player(), asked.is_inbox_model);
  // Asked before the [] below, which would otherwise create an empty mail for an unknown id.
  Turn::Require(box.contains(asked.msg_id), "Thư không còn.");
  box[asked.msg_id].IsNew = false;
}

void Remove(Turn& turn, const ask::RemoveMsg& asked) {
  for (const int32_t id : asked.list_msg_id) Box(turn.player(), asked.is_inbox_model).erase(id);
}

void TakeGift(Turn& turn, const ask::GetRewardMsg& asked) {
  auto& box = Box(turn.player(), true);
  Turn::Require(box.contains(asked.msg_id), "Thư không còn.");
  Gift& gift = box[asked.msg_id];
  // GotAt is 0 until the gift is taken, so it doubles as the mark against a second payment.
  Turn::Require(gift.GotAt == 0, "Quà này đã nhận rồi.");
  gift.GotAt = turn.realm.Clock();
  gift.IsNew = false;
  Give(turn.player(), gift);
  turn.Answer(GiftResponse{gift});
}

void Send(Turn& turn, const ask::SendMsg& asked) {
  Person* to = turn.realm.Find(asked.receiver_id);
  Turn::Require(to != nullptr, "Không có người này.");
  MSG& box = to->player.MSG;
  Gift& mail = box.Inbox[++box.GenId];
  mail.Id = box.GenId;
  mail.CreateAt = turn.realm.Clock();
  mail.ExpireAt = mail.CreateAt + 14 * 86400;
  mail.Title = asked.title;
  mail.Description = asked.content;
  mail.IsNew = true;
  mail.SenderId = turn.person().id;
  mail.SenderName = turn.player().Index.UserName;
}

const bool kRules = Register({Read, Remove, TakeGift, Send});

}  // namespace
}  // namespace realm
