/*
 * Runs the chat screen: one table lists the channels with some offers below them, the other shows
 * the lines of the chosen talk, and the same three callbacks feed both. Changes in the chat store
 * reach RefreshChannels or RefreshChatContent, and ReloadChatContent copies the lines of the
 * chosen talk into lines_ and tells the store that it was read. selectedChannelIdx points into
 * chatChannels, so whoever rebuilds that list has to choose the index anew. Typed words belong to
 * writing_to_, and drafts for other talks wait in unsent_. A tapped link goes through ClickHREF,
 * which opens something or fills hrefUserId for the panel about that player.
 */
#include "social/chat_ui.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "battle/pvp/black_list_ui.h"
#include "battle/screens/battle_report_ui.h"
#include "calls/chat.h"
#include "calls/friends.h"
#include "data/player/chat_store.h"
#include "data/player/player.h"
#include "data/player/word_filter.h"
#include "data/rules/community.h"
#include "data/rules/guild_offices.h"
#include "data/rules/heroes.h"
#include "data/settings.h"
#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "framework/dialogs.h"
#include "framework/kit/copy_id.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "items/equipment/equipment_view_ui.h"
#include "messages/chat.h"
#include "messages/friends.h"
#include "models/activity.h"
#include "models/guild.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "platform/device/device.h"
#include "platform/device/http.h"
#include "platform/ui/layout.h"
#include "protocol/sync/by_players.h"
#include "session/connection.h"
#include "session/requests/fights.h"
#include "session/world_chat.h"
#include "social/people.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/launch.h"
#include "texts/social.h"

UI_BIND(ChatChannelRow, channleName, objNew, objClose, background, sign)
UI_BIND(ChatActionRow)
UI_BIND(ChatLine, textLine, when)
UI_BIND(ChatUI, inputChat, blacklistCount, silence, withoutGuild, write, m_tableViewChat,
        m_tableViewChanels, m_cellTemplateChat, m_cellTemplateChannel, m_cellAddPrivateChannel,
        m_cellFindTeacher, m_cellFindStudent, m_cellFindGuild, m_cellInviteMember,
        objOpponentDetail, objDetailContent, objActionFriend, objActionStudent, opponentName,
        textTeacherRole, Close, SubmitChat, PickChannel, ClosePrivateChat, AddPrivateChat,
        FindTeacher, FindStudent, FindGuild, InviteGuildMember, OpponentPrivateChat, OpponentInfo,
        ShowBlacklist, OpponentBlacklist, OpponentAddFriend, OpponentAddTeacher, CopyOpponentId,
        HideOpponentInfo)

namespace {

// These are indexes into chatChannels and row numbers at once. RefreshChannels keeps them true by
// putting the world and the guild before the private talks.
constexpr int kWorld = 0, kGuild = 1, kFirstPrivate = 2;
// The numbers agree with FriendType in friends_ui.cpp, since both go to NET_FriendRequest.
constexpr int kFriend = 1, kAskTeacher = 2, kTakeStudent = 3;  // of a request between players

std::string Content(const models::ChatRecord& record) {
  return UIHelper::ChatLineContent(record, record.UserId() == Player().Index().UserId());
}

// Splits at each bar and keeps empty fields: "a|b" gives two, "a|" gives "a" and an empty one.
// Even an empty href yields one field, so fields[0] exists for every caller.
std::vector<std::string> Fields(const std::string& href) {
  std::vector<std::string> fields;
  for (size_t at = 0; at <= href.size();) {
    const size_t end = std::min(href.find('|', at), href.size());
    fields.push_back(href.substr(at, end - at));
    at = end + 1;
  }
  return fields;
}

// The whole field has to be a number: "12" gives 12, but "12x" gives 0 because parsing stops
// before the end. An empty or overflowing field leaves number untouched, so it gives 0 as well.
int32_t Number(const std::string& field) {
  const char* end = field.data() + field.size();
  int32_t number = 0;
  return std::from_chars(field.data(), end, number).ptr == end ? number : 0;
}

// Only lines of the system hold such links. The page learns who came: the player decides.
void OpenPage(const std::string& link) {
  const std::string address = link.find("://") == std::string::npos ? "https://" + link : link;
  const size_t begin = address.find("://") + 3;
  // The host ends at the first slash, question mark, hash or backslash, or at the end of the
  // address. From "a@b/c" this takes "a@b", and the next step leaves "b". Without an @, rfind
  // returns npos, which plus one is 0, so nothing is erased.
  std::string host = address.substr(begin, address.find_first_of("/?#\\", begin) - begin);
  host.erase(0, host.rfind('@') + 1);  // whatever stands before it is a name
  Ask({.title = texts::OpenPageTitle(),
       .message = texts::OpenPageQuestion(host),
       .yes = texts::Open()},
      [address] {
        // The lambda holds its own copy of the address, because the answer comes after this
        // function has returned.
        Device::Instance().browser->Open(
            fmt::format("{}?userId={}", address, http::Encoded(Player().Index().UserId())));
      });
}

// fightscript | script | attacker
void OpenSharedReport(const std::vector<std::string>& fields) {
  if (fields.size() < 3 || Number(fields[1]) <= 0 || fields[2].empty()) return;
  NET_PullFightingScript(Number(fields[1]), fields[2],
                         [](const Shared<models::FightingScript>& fetched) {
                           if (fetched) BattleReportUI::Open(fetched, false);
                         });
}

// equip | id | level | quality | star | three gems | what it does for one hero: his id, its level,
// effect, and value without and with him. What is left out is as a plain piece has it.
void OpenSharedEquip(const std::vector<std::string>& fields) {
  if (fields.size() < 3) return;
  // The default stands in for a field that is missing, not for one that can't be read, which
  // Number turns into 0. So "equip|7|10" is piece 7 at level 10 with quality 1, star 0 and -1 for
  // each gem.
  const auto at = [&](size_t field, int32_t otherwise) {
    return field < fields.size() ? Number(fields[field]) : otherwise;
  };
  const EquipFigures piece{.equip_id = at(1, 0),
                           .quality = at(3, 1),
                           .level = at(2, 0),
                           .star = at(4, 0),
                           .gems = {at(5, -1), at(6, -1), at(7, -1)}};
  if (!tables::EquipInfo::mapInfo.Contains(piece.equip_id)) {
    return ShowMessage(texts::ItemUnknownName(), texts::ItemUnknownDescription());
  }
  PerHeroFigures per_hero;
  // The five figures for a hero are the fields 8 to 12, hence 13 in all. With fewer, the whole
  // group is left at its defaults rather than filled in part.
  if (fields.size() >= 13) per_hero = {at(8, 0), at(9, 0), at(10, 0), at(11, 0), at(12, 0)};
  OpenScreen<EquipmentViewUI>(&EquipmentViewUI::ShowOverview, piece, per_hero);
}

void Call(const std::string& words, std::string_view color) {
  SayToWorld(fmt::format("<color={}><i>{}</i></color>", color, words));
}

}  // namespace

void ChatChannelRow::Show(const std::string& name, bool isPrivate, bool isNew, bool selected) {
  channleName->SetText(name);
  objClose->SetActive(isPrivate);
  SetNew(isNew);
  SetSelected(selected);
}

void ChatChannelRow::SetSign(const char* picture) {
  sign->SetShown(picture != nullptr);
  if (picture != nullptr) sign->SetSprite(picture);
}

void ChatChannelRow::SetSelected(bool isSelected) {
  const GameAssets::Shared& look = GameAssets::Instance();
  channleName->SetColor(isSelected ? look.ColorTabChatOn : look.ColorTabChatOff);
  background->SetSprite(isSelected ? look.SpriteTabChatOn : look.SpriteTabChatOff);
}

// The height serves twice: as text it is the reuse identifier, and as a number it sizes the label.
// A line may therefore be used again just for rows of the same height.
void ChatLine::Show(int height, const std::string& content, ClickHref clickHREF) {
  kind_ = fmt::to_string(height);
  click_ = std::move(clickHREF);
  textLine->SetText(content);
  Transform& place = textLine->GetObject().Place();
  place.SetSize({place.Width(), static_cast<float>(height)});
}

void ChatLine::ShowTime(int64_t seconds) {
  when->SetText(fmt::format("<i>({})</i>", UIHelper::LocalClock(seconds)));
}

void ChatLine::OnPointerClick(const ui::PointerEvent& event) {
  // A tap beside a link finds no href and does nothing. The handler must be set by then, since
  // calling an empty std::function throws; Takes() reports Click only when there is one.
  if (const auto href = textLine->LinkAt(event.position)) click_(*href, event);
}

void ChatUI::Show() {
  HideOpponentInfo();
  // Lines are measured by the width that they will have.
  inputChat->GetObject().Parent()->Get<ui::LayoutGroup>()->SettleNow();
  // The data sources are set after the layout has settled, because GetHeightForRowInTableView
  // wraps the text at the current width of the template's label.
  m_tableViewChat->SetDataSource(this);
  m_tableViewChanels->SetDataSource(this);
  RefreshChannels();
  RefreshBlackList();
  Player().Chat().chat_channels_updated.Add(this, [this] { RefreshChannels(); });
  Player().Chat().chat_content_updated.Add(this,
                                           [this](const auto& id) { RefreshChatContent(id); });
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Activity().BlackList()}; },
      [this] { RefreshBlackList(); });
  // Joining or leaving a guild changes more than the guild's talk: the offers depend on it too,
  // and so does whether the text field is shown. RefreshChannels goes through all of these.
  ModelWatch::On(*this).Also(
      [](PlayerState& player) {
        return ModelWatch::Objects{
            {&player.Communication(), {models::Communication::KEY_GUILD_ID}}};
      },
      [this] { RefreshChannels(); });
}

void ChatUI::TalkTo(const std::string& userId, const std::string& userName) {
  if (Player().Chat().IsInBlackList(userId)) {
    return ShowMessage(texts::PrivateChatTitle(), texts::PrivateChatBlocked());
  }
  // The channel has to be in the store before the screen opens. RefreshChannels looks for the
  // chosen id there and would otherwise fall back to the world.
  Player().Chat().AddPrivateChatChannel(userId, userName);
  OpenScreen<ChatUI>(&ChatUI::ShowPrivateChat, userId);
}

// Chosen before anything is shown: no other talk counts as read.
void ChatUI::ShowPrivateChat(const std::string& userId) {
  // A list of one nameless talk is enough for RefreshChannels to read the choice from. It then
  // rebuilds the list with the name that the store has.
  chatChannels = {{userId, ""}};
  selectedChannelIdx = 0;
  Show();
}

// --- Channels ---

// The chosen one stays chosen wherever it stands now: what is being typed is meant for it.
void ChatUI::RefreshChannels() {
  // A copy, because chatChannels is cleared below. On the first opening the list is still empty
  // and Selected() would read past its end.
  const Talk chosen = chatChannels.empty() ? Talk{} : Selected();
  // Asked before the rows change: if the list has rows but the chosen one has no cell, the player
  // has scrolled away from it, and a refresh should not pull him back.
  const bool looks_elsewhere =
      !m_tableViewChanels->isEmpty() && !m_tableViewChanels->GetCellAtRow(selectedChannelIdx);
  std::vector<const ChatChannel*> talks;
  for (const auto& [id, channel] : Player().Chat().ChatChanels()) {
    if (id != ChatStore::CHAT_CHANNEL_WORLD && id != ChatStore::CHAT_CHANNEL_GUILD) {
      talks.push_back(&channel);
    }
  }
  // The id settles equal times, so talks of the same moment don't swap places between two
  // refreshes.
  std::ranges::sort(talks, std::greater(), [](const ChatChannel* channel) {
    return std::pair(channel->UpdateAt, channel->ChannelId);  // the newest first
  });
  chatChannels.clear();
  for (const char* open : {ChatStore::CHAT_CHANNEL_WORLD, ChatStore::CHAT_CHANNEL_GUILD}) {
    // The store must hold both open channels, as the result of FindChannel is used here without a
    // check.
    chatChannels.push_back({open, Player().Chat().FindChannel(open)->ChannelName});
  }
  for (const ChatChannel* talk : talks) {
    chatChannels.push_back({talk->ChannelId, talk->ChannelName});
  }
  // The index is found again by id. If the chosen talk was at row 2 and another one gets a newer
  // line, that one takes row 2 and the index moves to 3. A talk that is gone gives way to the
  // world.
  const auto at = std::ranges::find(chatChannels, chosen.id, &Talk::id);
  SelectChatChannel(at == chatChannels.end() ? kWorld
                                             : static_cast<int>(at - chatChannels.begin()));
  // Comes after the choice, because GetCellForRowInTableView compares each row with
  // selectedChannelIdx to colour it.
  m_tableViewChanels->ReloadVisible();
  if (!looks_elsewhere) BringChosenIntoView();
}

void ChatUI::BringChosenIntoView() {
  if (m_tableViewChanels->GetCellAtRow(selectedChannelIdx)) return;
  m_tableViewChanels->ScrollToRow(selectedChannelIdx);
}

void ChatUI::SelectChatChannel(int channelIdx) {
  // The index must be valid in chatChannels and is set first, since all that follows asks
  // Selected().
  selectedChannelIdx = channelIdx;
  inputChat->SetPlaceholder(channelIdx == kWorld   ? texts::EverybodyReads()
                            : channelIdx == kGuild ? texts::GuildReads()
                                                   : texts::OnlyOneReads(Selected().name));
  WriteTo(Selected().id);
  ReloadChatContent(Selected().id);
}

void ChatUI::WriteTo(const std::string& channelId) {
  // A refresh of the talk already being written to ends here, so it can't overwrite what is in the
  // field.
  if (channelId == writing_to_) return;
  // The old draft is put away before the field is filled with the new one. A talk without a draft
  // gets an empty entry from the map, which clears the field.
  unsent_[writing_to_] = inputChat->Value();
  writing_to_ = channelId;
  inputChat->SetValue(unsent_[channelId]);
}

// What was refused may be said again, but to nobody else.
void ChatUI::GiveBack(const std::string& channelId, const std::string& words) {
  if (channelId != writing_to_) {
    // Newer words win: the refused ones return only to an empty draft or, below, to an empty
    // field.
    if (unsent_[channelId].empty()) unsent_[channelId] = words;
  } else if (inputChat->Value().empty()) {
    inputChat->SetValue(words);
  }
}

void ChatUI::SelectChatChannel(ChatChannelRow& row) {
  // Rows are reused for other channels, so the table is asked which line this one stands for now.
  SelectChatChannel(m_tableViewChanels->LineOf(row));
  m_tableViewChanels->ReloadVisible();
}

// Callers add the channel to the store first; it is found here once RefreshChannels has taken it
// into chatChannels. An unknown id changes nothing.
void ChatUI::GoToChannelOf(const std::string& userId) {
  const auto at = std::ranges::find(chatChannels, userId, &Talk::id);
  if (at == chatChannels.end()) return;
  SelectChatChannel(static_cast<int>(at - chatChannels.begin()));
  m_tableViewChanels->ReloadVisible();
  BringChosenIntoView();
}

void ChatUI::ReloadChatContent(const std::string& channelId) {
  const ChatChannel* channel = Player().Chat().FindChannel(channelId);
  // Copies the list of shared pointers, so the rows keep valid records even if the store changes
  // its own list before the next reload. A channel that the store doesn't know counts as empty.
  lines_ = channel ? channel->ChatRecords : decltype(lines_)();
  const bool outside =
      channelId == ChatStore::CHAT_CHANNEL_GUILD && Player().Communication().GuildId() == 0;
  // At most one of the two notices is shown, and neither while there are lines. Lines of a guild
  // that are still stored stay readable without a guild, but the text field goes.
  silence->SetActive(lines_.empty() && !outside);
  withoutGuild->SetActive(lines_.empty() && outside);
  write->SetActive(!outside);  // nobody would hear it
  m_tableViewChat->ReloadAtScroll(1);
  Player().Chat().ReadChatChannel(channelId);
}

void ChatUI::RefreshChatContent(const std::string& channelId) {
  if (channelId == Selected().id) {
    ReloadChatContent(channelId);
  } else {
    // For a talk that is not open, redrawing the rows is enough to show its mark for new lines.
    // The open one never carries that mark, so the branch above leaves the rows alone.
    m_tableViewChanels->ReloadVisible();
  }
}

void ChatUI::RefreshBlackList() {
  blacklistCount->SetText(fmt::format("{}/{}", Player().Activity().BlackList().Length() / 2,
                                      GameSettings::Instance().BlackListCount));
}

void ChatUI::ShowBlacklist() {
  BlackListUI::OpenBlackList();
}

// What the player still lacks, or has to offer.
std::vector<Ref<ChatActionRow>> ChatUI::WhatToOffer() const {
  constexpr int kMostStudents = 30;
  const models::Communication& ties = Player().Communication();
  const int level = Player().Game().Level();
  const int office = Player().Index().GuildFunc();
  // The order here is the order on the screen. The two guild offers exclude each other, as one
  // needs a guild id of 0 and the other one above 0; the invitation also needs the office and a
  // guild id in the player's index.
  const std::pair<bool, Ref<ChatActionRow>> rows[] = {
      {true, m_cellAddPrivateChannel},
      {DataHelper::IsStudent(level) && ties.Teacher().Id() == 0, m_cellFindTeacher},
      {DataHelper::IsTeacher(level) && ties.Students().Count() < kMostStudents, m_cellFindStudent},
      {ties.GuildId() == 0, m_cellFindGuild},
      {ties.GuildId() > 0 && Player().Index().GuildId() > 0 &&
           office >= guild_office::kVicePresident,
       m_cellInviteMember}};
  std::vector<Ref<ChatActionRow>> shown;
  for (const auto& [there, row] : rows) {
    if (there) shown.push_back(row);
  }
  return shown;
}

int ChatUI::GetNumberOfRowsForTableView(TableView& table) {
  if (&table == m_tableViewChat.Get()) return static_cast<int>(lines_.size());
  // The offers are worked out once per count and kept, so that height and cell see the same rows.
  // With 5 channels and 2 offers there are 7 rows, and rows 5 and 6 are offers_[0] and offers_[1].
  offers_ = WhatToOffer();
  return static_cast<int>(chatChannels.size() + offers_.size());
}

float ChatUI::GetHeightForRowInTableView(TableView& table, int row) {
  constexpr float kGap = 20;
  if (&table != m_tableViewChat.Get()) {
    // Signed on purpose: a channel gives a negative number, where an unsigned difference would
    // wrap round to a huge one.
    const auto offer = row - std::ssize(chatChannels);
    const TableViewCell* sample = m_cellTemplateChannel.Get();
    if (offer >= 0) sample = offers_[static_cast<size_t>(offer)].Get();
    return sample->GetObject().Place().Height();
  }
  // The template's own label is the ruler, so no row has to be made to learn its height.
  ui::Label& label = *m_cellTemplateChat->textLine;
  label.SetText(lines_[static_cast<size_t>(row)]->ChatLine());
  // Rounded up to a whole number because GetCellForRowInTableView cuts the height to an int and
  // uses it as the reuse key. A text of 40.3 gives 60.3 with the gap, and so 61.
  return std::ceil(label.PreferredHeight(label.GetObject().Place().Width()) + kGap);
}

TableViewCell* ChatUI::GetCellForRowInTableView(TableView& table, int row) {
  const auto at = static_cast<size_t>(row);
  if (&table == m_tableViewChat.Get()) {
    const models::ChatRecord& record = *lines_[at];
    const int height = static_cast<int>(table.LengthAt(row));
    m_cellTemplateChat->Show(height, "", nullptr);  // so that one of this height is found
    ChatLine* line = table.GetReusableCell(*m_cellTemplateChat);
    line->ShowTime(record.CreateAt());
    // A reused line still has the text, size and handler of its former record, so all of them are
    // set again.
    line->Show(height, Content(record),
               [this](const auto& href, const auto& event) { ClickHREF(href, event); });
    return line;
  }
  // Same split as in the height: what lies past the channels is an offer, and its own row serves
  // as the template.
  if (at >= chatChannels.size()) {
    return table.GetReusableCell(*offers_[at - chatChannels.size()]);
  }
  const ChatChannel* channel = Player().Chat().FindChannel(chatChannels[at].id);
  const bool selected = row == selectedChannelIdx;
  ChatChannelRow* shown = table.GetReusableCell(*m_cellTemplateChannel);
  // The store may no longer know the channel, so the pointer is tested. The chosen talk shows no
  // mark for new lines, since it is being read.
  shown->Show(chatChannels[at].name, row >= kFirstPrivate, channel && channel->IsNew && !selected,
              selected);
  constexpr const char* kSigns[kFirstPrivate] = {"flat-world", "flat-guild"};
  shown->SetSign(row < kFirstPrivate ? kSigns[row] : nullptr);
  return shown;
}

// --- What the player says ---

void ChatUI::SubmitChat() {
  const std::string typed = inputChat->Value();
  if (typed.empty()) return;
  GameChat& chat = Connection::Instance().Chat();
  // Leaves before the field is emptied, so the words are still there once the connection is.
  if (!chat.IsConnected()) {
    return ShowMessage(texts::Notice(), texts::ChatNotReady());
  }
  const std::string text =
      UIHelper::RemoveRichTextFormat(word_filter::GetFilteredInputString(typed));
  // The talk is noted now, as the player may have moved to another by the time of the reply. What
  // comes back on a refusal is the text as typed, not the filtered one. WhileAlive drops the reply
  // if the screen is gone.
  const auto give_back = WhileAlive(this, [this, typed, to = writing_to_](const auto& reply) {
    if (!reply->Success()) GiveBack(to, typed);
  });
  if (selectedChannelIdx == kWorld) {
    chat.CHAT_SendWorld(text, give_back);
  } else if (selectedChannelIdx == kGuild) {
    chat.CHAT_SendGuild(text, give_back);
  } else {
    chat.CHAT_SendPrivate(text, Selected().id, Selected().name, give_back);
  }
  inputChat->SetValue("");
}

void ChatUI::FindStudent() {
  // Taking a student is an offer, while looking for a teacher or a guild is a request; the colour
  // tells them apart in the world's talk.
  Call(texts::FindStudent(), by_players::kOffers);
}
void ChatUI::FindTeacher() {
  Call(texts::FindMaster(), by_players::kSeeks);
}
void ChatUI::FindGuild() {
  Call(texts::FindGuild(), by_players::kSeeks);
}
void ChatUI::InviteGuildMember() {
  const models::Guild& data = Player().GuildData();  // may still be on its way
  // Until the guild's data has arrived its id is 0, and the name comes from the player's index
  // instead.
  const std::string& guild = data.Id() == 0 ? Player().Index().GuildName() : data.Name();
  Call(texts::InviteToGuild(guild), by_players::kOffers);
}

// --- Talks with one player ---

void ChatUI::AddPrivateChat() {
  const auto add = [this](InputDialogUI& dialog, const std::string&) {
    const std::string id = dialog.inputField->Trimmed();
    // A refused id leaves the dialog open, so it can be corrected.
    if (!people::IsSomebodyElse(id)) return;
    if (Player().Chat().IsInBlackList(id)) {
      return ShowMessage(texts::PrivateChatTitle(), texts::PrivateChatBlocked());
    }
    // The channel needs a name and the player typed just an id, so the name is taken from the
    // reply. Adding comes before going there, because GoToChannelOf searches the refreshed list.
    const auto talk = [this, id](const auto& reply) {
      Player().Chat().AddPrivateChatChannel(id, reply->UserInfo->UserName());
      GoToChannelOf(id);
    };
    NET_FetchOpponentInfo(id, CloseOnSuccess(dialog, WhileAlive(this, talk)));
  };
  OpenScreen<InputDialogUI>(
      ClosesWith(this),
      InputDialogUI::Words{texts::PrivateChatTitle(), texts::PrivateChatMessage(),
                           texts::PlayerIdHint()},
      add);
}

void ChatUI::ClosePrivateChat(ChatChannelRow& row) {
  // The id is copied now, for the row may stand for another talk when the question is answered.
  const std::string id = chatChannels[static_cast<size_t>(m_tableViewChanels->LineOf(row))].id;
  Ask({.title = texts::CloseChatTitle(),
       .message = texts::CloseChatQuestion(),
       .yes = texts::CloseChatTitle()},
      WhileAlive(this, [this, id] {
        // Set before the removal, so that a refresh caused by it takes the world as the chosen
        // talk. This holds even if the closed talk was not the open one.
        selectedChannelIdx = kWorld;
        Player().Chat().RemovePrivateChatChannel(id);
        BringChosenIntoView();
      }));
}

// --- Links ---

void ChatUI::ClickHREF(const std::string& href, const ui::PointerEvent& event) {
  // Links work in the world and the guild only; in a private talk a tap on one does nothing.
  if (selectedChannelIdx >= kFirstPrivate) return;
  const std::vector<std::string> fields = Fields(href);
  const auto is = [&](const char* kind) { return fields[0].find(kind) != std::string::npos; };
  if (fields.size() < 2) return;
  if (is("url")) return OpenPage(fields[1]);
  if (is("fightscript")) return OpenSharedReport(fields);
  if (is("equip")) return OpenSharedEquip(fields);
  // Any other link names a player as id and name. Both are kept in members because the buttons of
  // the panel act on them later.
  hrefUserId = fields[0];
  hrefUserName = fields[1];
  if (hrefUserId == Player().Index().UserId()) return;
  // The link has no level, and ShowOpponent needs it to tell who could teach whom. The position is
  // copied, as the event is only lent for the call.
  NET_FetchOpponentInfo(hrefUserId,
                        WhileAlive(this, [this, at = event.position](const auto& reply) {
                          if (reply->Success()) ShowOpponent(reply->UserInfo->Level(), at);
                        }));
}

void ChatUI::ShowOpponent(int level, Vec2 at) {
  const int own = Player().Game().Level();
  // Both levels count: one side has to be able to teach and the other to learn. If neither way
  // fits, or the tie exists already, the action is hidden.
  const bool teaches = DataHelper::IsTeacher(own) && DataHelper::IsStudent(level);
  const bool learns = DataHelper::IsStudent(own) && DataHelper::IsTeacher(level);
  opponentName->SetText(fmt::format("<b><color=gold-light>{}({})</color></b>\n({})", hrefUserName,
                                    level, hrefUserId));
  objActionFriend->SetActive(!community::IsFriend(hrefUserId));
  objActionStudent->SetActive((teaches || learns) && !community::IsStudentOrTeacher(hrefUserId));
  textTeacherRole->SetText(teaches ? texts::TakeStudent() : texts::FollowMaster());
  // Started after the actions were switched, since their number changes the height by which the
  // panel is placed.
  StartTask(PlaceOpponent(at));
}

// Below the line that was touched or, where there is no room, above it. The panel knows its height
// at the end of the frame.
Task ChatUI::PlaceOpponent(Vec2 at) {
  constexpr float kLine = 28, kHalfScreen = 352;
  co_await EndOfFrame();
  ui::PointerEvent click;
  click.position = at;
  click.camera = GameUI::Instance().CameraUI();
  const Vec2 local = click.In(objOpponentDetail->GetObject());
  const float height = objDetailContent->Place().Height();
  // Tests whether the lower edge stays on the screen. With a height of 300, a touch at 0 gives
  // -328, which is above -352, so the panel hangs from -28. A touch at -100 gives -428, so its top
  // goes to 228 and its foot ends 28 above the touch.
  const bool below = local.y - kLine - height > -kHalfScreen;
  objDetailContent->Place().SetPosition(
      {local.x, below ? local.y - kLine : std::min(local.y + kLine + height, kHalfScreen)});
  // Made visible last, so the panel is not seen at its former place.
  objOpponentDetail->alpha = 1;
  objOpponentDetail->interactable = objOpponentDetail->blocks_pointer = true;
}

void ChatUI::HideOpponentInfo() {
  objOpponentDetail->alpha = 0;
  // Being transparent doesn't stop a panel from taking taps, so both flags go off with it.
  objOpponentDetail->interactable = objOpponentDetail->blocks_pointer = false;
}

void ChatUI::OpponentPrivateChat() {
  Player().Chat().AddPrivateChatChannel(hrefUserId, hrefUserName);
  GoToChannelOf(hrefUserId);
  HideOpponentInfo();
}

void ChatUI::OpponentInfo() {
  people::ShowWho(hrefUserId, WhileAlive(this, [this] { HideOpponentInfo(); }));
}

void ChatUI::OpponentBlacklist() {
  // Does not wait for the reply. The count on the screen follows through the watch on the
  // blacklist.
  NET_UpdateBlacklist(hrefUserId, true);
  HideOpponentInfo();
}

void ChatUI::OpponentAddFriend() {
  NET_FriendRequest(hrefUserId, kFriend, WhileAlive(this, [this](bool success) {
                      // After a failure the panel stays open, so the player can try again.
                      if (!success) return;
                      ShowMessage(texts::Notice(), texts::FriendRequestSent());
                      HideOpponentInfo();
                    }));
}

void ChatUI::OpponentAddTeacher() {
  // The player's own level alone picks the direction; the other's level was weighed in
  // ShowOpponent when the button was shown.
  const int type = DataHelper::IsTeacher(Player().Game().Level()) ? kTakeStudent : kAskTeacher;
  NET_FriendRequest(hrefUserId, type, WhileAlive(this, [this](bool success) {
                      if (!success) return;
                      ShowMessage(texts::Notice(), texts::FriendRequestSent());
                      HideOpponentInfo();
                    }));
}

void ChatUI::CopyOpponentId() {
  CopyPlayerId(hrefUserId, *opponentName);
}
