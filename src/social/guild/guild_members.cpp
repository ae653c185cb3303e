/*
 * Lists the members of the player's guild and the players who have applied to it, with the actions
 * on each. Both dialogs rebuild their rows from the guild model whenever it or the player's
 * communication data change, and close when there is no guild any more. Actions send a request and
 * leave the lists alone; the changed model brings the new rows. What the viewer may do follows
 * from his own office, which is looked up again each time a row is drawn.
 */
#include "social/guild/guild_members.h"

#include <algorithm>
#include <tuple>

#include "calls/guild.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/guild_offices.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/kit/fit_list.h"
#include "framework/kit/model_watch.h"
#include "framework/story_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/ui/pointers.h"
#include "social/chat_ui.h"
#include "social/people.h"
#include "texts/social.h"

UI_BIND(GuildMemberRow, person, presence, memberGlory, memberPower, memberFunc, objEditFunc,
        objApprove, objectReject, objPrivateChat, objSendMsg, ChatPrivate, SendMessage)
UI_BIND(GuildMemberListUI, m_tableView, m_cellTemplate, numberOfMembers, numberOfOnline, chosenName,
        objActions, EditMemberFunc, SetMemberFunc, HideEditFunc, Close)
UI_BIND(GuildApproveRequestsUI, m_tableView, m_cellTemplate, numberOfRequests, empty,
        ApproveRequest, RejectRequest, Close)

using StringHelper::FormatNumberDecimal;

namespace {

using namespace guild_office;

const models::Guild& Guild() {
  return Player().GuildData();
}
int OfficeOf(const std::string& userId) {
  return Guild().GetFuncOfMember(userId);
}
const std::string& Me() {
  return Player().Index().UserId();
}

// The guild's data feed the rows; the communication data are watched as well because HasGuild
// reads the guild id from them.
ModelWatch::Objects OwnGuild(PlayerState& player) {
  return {&player.GuildData(), &player.Communication()};
}
bool HasGuild() {
  return Player().Communication().GuildId() > 0;
}

std::string Green(int64_t number) {
  return text::Format("<color=gain>{0}</color>", number);
}

}  // namespace

void GuildMemberRow::Show(const GMemberPtr& shown) {
  // Kept for the handlers: chat, mail, the choice of an office and the answer to an application
  // all take the player from here.
  member = shown;
  person->Show(*member, text::Format("({0})", member->UserId()));
  if (presence) presence->Show(*member);
  memberGlory->SetText(FormatNumberDecimal(member->Glory()));
  if (memberPower) memberPower->SetText(FormatNumberDecimal(member->Power()));
  const bool other = member->UserId() != Me();
  if (objPrivateChat) objPrivateChat->SetActive(other);
  if (objSendMsg) objSendMsg->SetActive(other);
}

void GuildMemberRow::ChatPrivate() {
  ChatUI::TalkTo(member->UserId(), member->UserName());
}
void GuildMemberRow::SendMessage() {
  people::WriteMail(member->UserId(), member->UserName());
}

// --- Members ---

void GuildMemberListUI::OnCreated() {
  rows_.Bind(*m_tableView, *m_cellTemplate, [](GuildMemberRow& row, const GMemberPtr& member) {
    row.Show(member);
    const int office = OfficeOf(member->UserId());
    row.memberFunc->SetText(UIHelper::GuildFunc(office));
    // Shown to the president alone, and not in his own row, so he cannot pick himself for a change
    // of office.
    row.objEditFunc->SetActive(OfficeOf(Me()) == kPresident && office != kPresident);
  });
}

void GuildMemberListUI::Show() {
  // The panel may still be open from the last time the dialog was shown.
  HideEditFunc();
  ModelWatch::On(*this).Watch(OwnGuild, [this] { Refresh(); });
}

void GuildMemberListUI::Refresh() {
  if (!HasGuild()) return Close();
  const bool may_edit = OfficeOf(Me()) == kPresident;
  // Closes the panel when the viewer is not president, nobody was chosen, or the chosen member has
  // left the guild. chosen_ is tested before it is read, as it is empty until the first choice.
  if (!may_edit || !chosen_ || !Guild().GetMember(chosen_->UserId())) HideEditFunc();
  std::vector<GMemberPtr> members;
  for (const auto& [id, member] : Guild().Members()) members.emplace_back(member);
  // Highest office first, then most glory, then lowest id. A member of office 2 with 10 glory
  // stands above one of office 1 with 900.
  std::ranges::sort(members, {}, [](const GMemberPtr& member) {
    return std::tuple(-OfficeOf(member->UserId()), -member->Glory(), member->Id());
  });
  numberOfMembers->SetText(
      text::Format("{0}/{1}", Green(Guild().NumOfMember()), Guild().MaxNumOfMember()));
  // A status of 0 counts as online.
  numberOfOnline->SetText(Green(std::ranges::count_if(
      members, [](const GMemberPtr& member) { return member->Status() == 0; })));
  rows_.Show(std::move(members), true);
}

void GuildMemberListUI::EditMemberFunc(GuildMemberRow& row) {
  // Holds the member, not the row, since a refresh may give the row to somebody else.
  chosen_ = row.member;
  chosenName->SetText(chosen_->UserName());
  objActions->SetActive(true);
}

// Needs a member chosen by EditMemberFunc. Taking every office away means expulsion, and naming a
// president hands the guild over, so these two ask first; other offices are set at once.
void GuildMemberListUI::SetMemberFunc(int funcId) {
  if (funcId != kNone && funcId != kPresident) return SetFunc(funcId);
  const bool expel = funcId == kNone;
  const std::string& name = chosen_->UserName();
  const std::string title = expel ? texts::Expel() : texts::MakePresident();
  Ask({.title = title,
       .message = expel ? texts::ExpelQuestion(name) : texts::MakePresidentQuestion(name),
       .yes = title},
      WhileAlive(this, [this, funcId] { SetFunc(funcId); }));
}

void GuildMemberListUI::SetFunc(int funcId) {
  // After a failure the panel stays open with the same member, so the choice can be repeated.
  NET_GuildSetFuncMember(chosen_->UserId(), funcId, WhileAlive(this, [this](bool success) {
                           if (success) HideEditFunc();
                         }));
}

// --- Applications ---

void GuildApproveRequestsUI::OnCreated() {
  rows_.Bind(
      *m_tableView, *m_cellTemplate,
      [](GuildMemberRow& row, const GMemberPtr& member) {
        row.Show(member);
        // Offices are ordered by number, so this admits the vice president and whatever ranks
        // above him. Others see the applicants without the two buttons.
        const bool may = OfficeOf(Me()) >= kVicePresident;
        row.objApprove->SetActive(may);
        row.objectReject->SetActive(may);
      },
      empty.Get());
}

void GuildApproveRequestsUI::Show() {
  ModelWatch::On(*this).Watch(OwnGuild, [this] { Refresh(); });
  // The rows have to be there before FitList, which takes their number to size the list.
  Refresh();
  FitList(*this, *m_tableView->GetObject().Parent(), rows_.Count(),
          m_cellTemplate->GetObject().Place().Height());
}

void GuildApproveRequestsUI::Refresh() {
  if (!HasGuild()) return Close();
  // Appears in the label only and cuts nothing off: 53 applicants would read 53/50 and all be
  // listed.
  constexpr int kMost = 50;
  std::vector<GMemberPtr> requests;
  for (const auto& [id, member] : Guild().JoinRequests()) requests.emplace_back(member);
  numberOfRequests->SetText(text::Format("{0}/{1}", Green(std::ssize(requests)), kMost));
  rows_.Show(std::move(requests), true);
}

void GuildApproveRequestsUI::ApproveRequest(GuildMemberRow& row) {
  Answer(row, true);
}
void GuildApproveRequestsUI::RejectRequest(GuildMemberRow& row) {
  Answer(row, false);
}

void GuildApproveRequestsUI::Answer(GuildMemberRow& row, bool accept) {
  // Runs on success and failure alike, as the result is not looked at. It captures no row, because
  // by then the row may show another applicant, and a finger still tapping would answer for him.
  const auto moved_up = [this](bool) {
    ui::Pointers::Instance().Deafen(&m_tableView->GetObject());  // another one is there now
  };
  NET_GuildApproveRequest(row.member->UserId(), accept, WhileAlive(this, moved_up));
}
