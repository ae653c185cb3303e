/*
 * Runs the screen of the player's ties, with tabs for friends, for the master or the students, and
 * for requests. OnTabChanged binds the table to the row template of the tab and may ask the server
 * first; RefreshData then builds the list from the player's Communication model. A watch on that
 * model calls RefreshData again, so the actions that change ties just send a request and leave the
 * list alone. student_ is who the gift sheet is open for: SendGift sets it, and SendGiftType needs
 * it.
 */
#include "social/friends/friends_ui.h"

#include <algorithm>
#include <tuple>

#include "calls/friends.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/heroes.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "framework/common_ui/message_ui.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/ui/pointers.h"
#include "social/chat_ui.h"
#include "social/people.h"
#include "tables/shops.h"
#include "texts/common.h"
#include "texts/social.h"

UI_BIND(FriendRow, person, presence, friendRole, cashBenefit, btnGift)
UI_BIND(FriendsUI, tabStrip, tabName, numMembers, objNotifyRequest, objActions, btnAdd, m_tableView,
        m_cellTemplate, m_cellTemplateCash, m_cellTemplateRequest, empty, advice, counsel, gifts,
        OnTabChanged, ShowHelp, AddFriend, ShowChatFriend, ShowSendMail, DeleteFriend,
        AcceptRequest, DeleteRequest, SendGift, SendGiftType, HideSendGift, Close)

namespace {

// What a member is to the player. The last one only names the list of requests.
enum FriendType : int32_t { kFriend = 1, kTeacher = 2, kStudent = 3, kRequest = 4 };

bool Teaches() {
  return DataHelper::IsTeacher(Player().Game().Level());
}

std::vector<GMemberPtr> Listed(const SyncMapObject<models::GMember>& members) {
  std::vector<GMemberPtr> listed;
  for (const auto& [id, member] : members) listed.emplace_back(member);
  return listed;
}

// Who is there comes first, then who left longest ago.
void SortByPresence(std::vector<GMemberPtr>& members) {
  // Sorts upwards, so cash and glory are negated to bring the larger first: 50 comes before 20, as
  // -50 is less than -20. The id comes last and keeps equal members in the same order at every
  // refresh.
  std::ranges::sort(members, {}, [](const GMemberPtr& member) {
    return std::tuple(member->Status(), -member->FriendCash(), -member->Glory(), member->Id());
  });
}

}  // namespace

// One class serves the templates of all tabs, and each template has just some of the parts. That
// is why the optional ones are tested before use.
void FriendRow::Show(const GMemberPtr& shown) {
  member = shown;
  person->Show(*member, people::Title(DataHelper::GloryLevel(member->Glory())));
  if (presence) presence->Show(*member);
  if (friendRole) {
    const int32_t type = member->FriendType();
    const bool asks = !presence;  // who is known has a lamp, and only the teacher a mark
    friendRole->SetShown(asks || type == kTeacher);
    friendRole->SetText(people::TieName(*member));
  }
  if (cashBenefit) cashBenefit->ShowResource(resource::kCash, member->FriendCash());
  // Compared with the server's clock when the row is drawn, so the button changes at the next
  // refresh and not by itself.
  if (btnGift) btnGift->SetEnableButton(ServerNow() >= member->CanSendTeacherGiftAt());
}

// --- The tabs ---

void FriendsUI::Show() {
  for (int i = 0; i < gifts.Count(); ++i) {
    // The gift types count from 1 and the slots from 0: slot 0 shows type 1. A slot without an
    // entry in the table is hidden together with its parent.
    const auto* gift = tables::TeacherGiftInfo::mapInfo.Find(i + 1);
    gifts[i]->GetObject().Parent()->SetActive(gift != nullptr);
    if (gift) gifts[i]->ShowResource(gift->ResType, gift->ResValue);
  }
  tabStrip->Show(kMaster);
  // Set after the strip is shown, and not cleared by OnTabChanged, so later changes of the tab ask
  // the server again.
  needFetch = true;
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Communication()}; },
      [this] { RefreshData(true); });
}

void FriendsUI::OnTabChanged(int tab) {
  tab_ = static_cast<Tab>(tab);
  // The sheet belongs to a student of the tab that is being left.
  HideSendGift();
  tabName->SetText(tab_ == kRequests  ? texts::RequestsTabTitle()
                   : tab_ == kFriends ? texts::FriendsTabTitle()
                                      : texts::MasterTabTitle());
  btnAdd->SetShown(tab_ != kRequests);
  btnAdd->SetText(tab_ == kFriends ? texts::InviteFriendTitle()
                  : Teaches()      ? texts::InviteStudentTitle()
                                   : texts::InviteMasterTitle());
  // The table is handed only the words of the new tab below, so those of the former one have to be
  // hidden here.
  for (const Ref<Object>& words : empty) words->SetActive(false);
  FriendRow& sample = tab_ == kRequests              ? *m_cellTemplateRequest
                      : tab_ == kMaster && Teaches() ? *m_cellTemplateCash
                                                     : *m_cellTemplate;
  // The template has to be bound before listData.Show, which both ways below lead to.
  listData.Bind(*m_tableView, sample, empty[tab].Get());
  if (!needFetch) return RefreshData(false);
  // The master's tab asks with kStudent, whether the player teaches or learns.
  const int32_t type = tab_ == kRequests ? kRequest : tab_ == kFriends ? kFriend : kStudent;
  NET_FriendFetch(type, WhileAlive(this, [this, tab](bool success) {
                    // The player may have changed tabs before the reply came, and a late one must
                    // not draw over the new tab. If the fetch failed, the list is shown empty.
                    if (tab_ != tab) return;
                    if (success) return RefreshData(false);
                    listData.Show({});
                  }));
}

void FriendsUI::RefreshData(bool keep_scroll) {
  constexpr int kMost = 30;
  const models::Communication& ties = Player().Communication();
  objNotifyRequest->SetActive(!ties.Requests().empty());
  // Once a gift has been sent, the time for the next one lies ahead, so the sheet closes for this
  // student even if the change came from elsewhere.
  if (student_ && ServerNow() < student_->CanSendTeacherGiftAt()) HideSendGift();
  std::vector<GMemberPtr> members;
  const bool learns = tab_ == kMaster && !Teaches();
  if (tab_ == kRequests) {
    members = Listed(ties.Requests());
    // Here the largest Status leads, the reverse of SortByPresence.
    std::ranges::sort(members, std::greater(),
                      [](const GMemberPtr& member) { return member->Status(); });
  } else if (learns) {
    // An id of 0 means that there is no teacher, and the list stays empty.
    if (ties.Teacher().Id() > 0) members.emplace_back(ties.Teacher());
  } else {
    members = Listed(tab_ == kFriends ? ties.Friends() : ties.Students());
    SortByPresence(members);
  }
  // A learner has room for one master, so the list reads 0/1 or 1/1, and the button is greyed as
  // soon as there is one. The other lists end at 30.
  const int most = learns ? 1 : kMost;
  numMembers->SetText(text::Format("{0}/{1}", members.size(), most));
  btnAdd->SetGreyed(static_cast<int>(members.size()) >= most);
  constexpr size_t kFew = 2;
  // Shown for one or two members. An empty list has its own words, bound in OnTabChanged.
  advice->SetActive(!members.empty() && members.size() <= kFew);
  counsel->SetText(tab_ == kMaster ? texts::MasterHelp() : texts::FriendsHelp());
  // Comes last, because the list is moved away and its size was needed above.
  listData.Show(std::move(members), keep_scroll);
}

void FriendsUI::ShowHelp() {
  constexpr float kWidth = 700;
  ShowInfo(tab_ == kFriends ? texts::FriendsTabTitle() : texts::MasterTabTitle(),
           tab_ == kFriends ? texts::FriendsHelp() : texts::MasterHelp(), text::Side::Start,
           kWidth);
}

// --- New ties ---

void FriendsUI::AddFriend() {
  struct Invitation {
    std::string title, message;
    FriendType type;
  };
  // The type says what the other player is to become, so one who teaches sends kStudent and one
  // who learns sends kTeacher.
  const Invitation asks =
      tab_ == kFriends
          ? Invitation{texts::InviteFriendTitle(), texts::InviteFriendMessage(), kFriend}
      : Teaches() ? Invitation{texts::InviteStudentTitle(), texts::InviteStudentMessage(), kStudent}
                  : Invitation{texts::InviteMasterTitle(), texts::InviteMasterMessage(), kTeacher};
  // Only the type is captured, by value: the dialog calls this after asks is gone.
  const auto invite = [type = asks.type](InputDialogUI& dialog, const std::string&) {
    const std::string id = dialog.inputField->Trimmed();
    if (!people::IsSomebodyElse(id)) return;
    NET_FriendRequest(id, type, CloseOnSuccess(dialog, [] {
                        ShowMessage(texts::Notice(), texts::FriendRequestSent());
                      }));
  };
  OpenScreen<InputDialogUI>(ClosesWith(this),
                            InputDialogUI::Words{asks.title, asks.message, texts::PlayerIdHint()},
                            invite);
}

void FriendsUI::Answer(FriendRow& row, bool accept) {
  // Runs whatever the answer was. Without it, a second quick tap could answer the request that has
  // moved into this place.
  const auto moved_up = [this](bool) {
    ui::Pointers::Instance().Deafen(&m_tableView->GetObject());  // another one is there now
  };
  NET_FriendResponse(row.member->UserId(), row.member->FriendType(), accept,
                     WhileAlive(this, moved_up));
}

// --- What one does with them ---

void FriendsUI::ShowChatFriend(FriendRow& row) {
  ChatUI::TalkTo(row.member->UserId(), row.member->UserName());
}

void FriendsUI::ShowSendMail(FriendRow& row) {
  people::WriteMail(row.member->UserId(), row.member->UserName());
}

void FriendsUI::DeleteFriend(FriendRow& row) {
  // Holds the member itself, since the row may show somebody else by the time the question is
  // answered. The request below keeps it alive for the same reason.
  const GMemberPtr member = row.member;
  const int32_t type = member->FriendType();
  const std::string &name = member->UserName(), &id = member->UserId();
  AskThenRequest({.title = texts::EndBondTitle(),
                  .message = type == kFriend    ? texts::EndFriendshipQuestion(name, id)
                             : type == kTeacher ? texts::LeaveMasterQuestion(name, id)
                                                : texts::DismissStudentQuestion(name, id),
                  .yes = texts::Agree(),
                  .request = [member, type](auto answered) {
                    NET_Unfriend(type, member->UserId(), answered);
                  }});
}

void FriendsUI::SendGift(FriendRow& row) {
  student_ = row.member;
  // The parent is switched on before its size and the row's place in it are read.
  objActions->Parent()->SetActive(true);
  // Beside the row, as far as there is room.
  Transform& sheet = objActions->Place();
  const Transform& room = objActions->Parent()->Place();
  const float wanted = room.FromWorld(row.GetObject().Place().WorldPosition()).y;
  // Half of what the room has to spare, counted from its middle. A room of 600 and a sheet of 200
  // give 200, so a row at 250 puts the sheet at 200. For a sheet taller than the room it is 0,
  // which centres the sheet and keeps the lower bound of std::clamp from passing the upper one.
  const float reach = std::max(0.0f, (room.Height() - sheet.Height()) / 2);
  sheet.SetAnchoredPosition({sheet.AnchoredPosition().x, std::clamp(wanted, -reach, reach)});
}

// Needs student_, so SendGift has to come first.
void FriendsUI::SendGiftType(int type) {
  const auto& gift = tables::TeacherGiftInfo::mapInfo.OrUnknown(type);
  AskThenRequest(
      {.title = texts::GiftTitle(),
       .message =
           texts::SendGiftQuestion(StringHelper::FormatNumber(gift.ResValue),
                                   UIHelper::ResourceName(gift.ResType), student_->UserName()),
       .yes = texts::Agree(),
       .request = [student = student_,
                   type](auto answered) { NET_TeacherSendGift(student->UserId(), type, answered); },
       .after = WhileAlive(this, [this] { HideSendGift(); })});
}
