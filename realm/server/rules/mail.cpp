#include "realm/models/mail.h"
#include "realm/messages/chat.h"
#include "realm/messages/common.h"
#include "realm/messages/inventory.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/server/letters.h"
#include "realm/server/people.h"
#include "realm/server/speaker.h"

namespace realm {
namespace {

std::map<int32_t, Gift>& Box(Player& player, bool inbox) {
  return inbox ? player.Inbox->Inbox_ : player.MSG->Inbox;
}

// When somebody has last done something with his letters: he may still have them before him.
int64_t& AtLetters(Person& person) {
  return person.notes["at letters"];
}

void Read(Turn& turn, const ask::ReadMsg& asked) {
  AtLetters(turn.person()) = turn.realm.Clock();
  auto& box = Box(turn.player(), asked.is_inbox_model);
  Turn::Require(box.contains(asked.msg_id), "Thư không còn.");
  box[asked.msg_id].IsNew = false;
}

void Remove(Turn& turn, const ask::RemoveMsg& asked) {
  AtLetters(turn.person()) = turn.realm.Clock();
  for (const int32_t id : asked.list_msg_id) Box(turn.player(), asked.is_inbox_model).erase(id);
}

void TakeGift(Turn& turn, const ask::GetRewardMsg& asked) {
  AtLetters(turn.person()) = turn.realm.Clock();
  auto& box = Box(turn.player(), true);
  Turn::Require(box.contains(asked.msg_id), "Thư không còn.");
  Gift& gift = box[asked.msg_id];
  Turn::Require(gift.GotAt == 0, "Quà này đã nhận rồi.");
  gift.GotAt = turn.realm.Clock();
  gift.IsNew = false;
  Give(turn.player(), gift);
  turn.Answer(GiftResponse{gift});
}

// Unless he has seen it come: the box may have shown before that something waits in it.
void TellOfLetter(Realm& realm, Person& to, int32_t id, bool of_village) {
  constexpr double kReads = 12;
  constexpr int64_t kLooksOn = 40;
  realm.After(kReads, [&realm, &to, id, of_village] {
    const auto& box = of_village ? to.player.Inbox->Inbox_ : to.player.MSG->Inbox;
    const auto letter = box.find(id);
    if (letter == box.end() || !letter->second.IsNew || to.session.empty()) return;
    if (realm.Clock() < AtLetters(to) + kLooksOn) return TellOfLetter(realm, to, id, of_village);
    realm.Push(push::kAnnouncement,
               {.Msg = fmt::format("Có thư của {}: mời ngài mở Hòm thư, trang {}.",
                                   letter->second.SenderName, of_village ? "Triều đình" : "Thư từ"),
                .Count = 1},
               &to);
  });
}

void Deliver(Realm& realm, const Person& from, Person& to, std::string title, std::string words) {
  const int64_t at = realm.Clock();
  MSG& box = *to.player.MSG;
  Gift& mail = box.Inbox[++box.GenId];
  mail.Id = box.GenId;
  mail.CreateAt = at;
  mail.ExpireAt = at + 14 * 86400;
  mail.Title = std::move(title);
  mail.Description = std::move(words);
  mail.IsNew = true;
  mail.SenderId = from.id;
  mail.SenderName = from.player.Index->UserName;
  TellOfLetter(realm, to, mail.Id, false);
}

// Those whom nobody plays write back.
void Send(Turn& turn, const ask::SendMsg& asked) {
  constexpr double kWrites = 25;
  AtLetters(turn.person()) = turn.realm.Clock();
  const Villager* villager = FindVillager(asked.receiver_id);
  if (villager != nullptr) {  // no player is called so
    turn.realm.After(kWrites, [&realm = turn.realm, &back = turn.person(), villager,
                               title = asked.title, said = asked.content] {
      const Gift& letter = WriteTo(back, realm.Clock(), villager->name, "Thư hồi âm",
                                   LetterFrom(realm, *villager, back, title, said));
      TellOfLetter(realm, back, letter.Id, true);
    });
    return;
  }
  Person& to = turn.Other(asked.receiver_id);
  Deliver(turn.realm, turn.person(), to, asked.title, asked.content);
  if (!to.session.empty()) return;
  turn.realm.After(kWrites, [&realm = turn.realm, &to, &back = turn.person(), title = asked.title,
                             said = asked.content] {
    const Speaker speaker{to.id, to.player.Communication->GuildId, Speaker::Alone};
    Answer answer = Reply(realm, speaker, back, said);
    // Some write in the title what they ask.
    if (answer.about.empty() || answer.about == "unknown" || answer.about == "greeting") {
      answer = Reply(realm, speaker, back, title + ". " + said);
    }
    Deliver(realm, to, back, "Thư hồi âm", LetterFrom(to, back, answer));
  });
}

const bool kRules = Register({Read, Remove, TakeGift, Send});

}  // namespace
}  // namespace realm
