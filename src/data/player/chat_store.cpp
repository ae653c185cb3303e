/*
 * Sorts incoming chat lines into channels by id and keeps the newest line of all in latest_.
 * Single lines pass through ReceiveChannelChat, while histories are merged, sorted and cleared of
 * repeats on their own path. Screens learn of changes through two events, one for lines and one
 * for channels. Records are shared and const, so filtering anew replaces them instead of changing
 * them.
 */
#include "data/player/chat_store.h"

#include <algorithm>
#include <utility>

#include "data/player/server_clock.h"
#include "data/player/word_filter.h"
#include "data/settings.h"
#include "messages/chat.h"
#include "models/activity.h"
#include "models/mail.h"
#include "protocol/sync/by_players.h"
#include "texts/common.h"

ChatStore::ChatStore(const models::Activity& activity) : activity_(activity) {
  // Set on the class, so one assignment serves all records.
  models::ChatRecord::Filter = word_filter::GetFilteredInputString;
  SetupChat();
}

ChatStore::~ChatStore() = default;

void ChatStore::SetupChat() {
  channels_.clear();
  latest_ = nullptr;
  for (const auto& [id, name] : {std::pair(CHAT_CHANNEL_WORLD, texts::ChannelWorld),
                                 {CHAT_CHANNEL_GUILD, texts::ChannelGuild}}) {
    channels_[id] = {.ChannelId = id, .ChannelName = name()};
  }
}

void ChatStore::StartAnew() {
  // The channels are moved out first because SetupChat clears the map.
  auto talks = std::exchange(channels_, {});
  talks.erase(CHAT_CHANNEL_WORLD);
  talks.erase(CHAT_CHANNEL_GUILD);
  SetupChat();
  // SetupChat has also forgotten the latest line, so it is found again among the private talks
  // that stay.
  for (const auto& [id, talk] : talks) {
    if (!talk.ChatRecords.empty()) UpdateLatestChat(*talk.ChatRecords.back());
  }
  // merge leaves behind entries whose key is already present; the two fixed channels were erased
  // from talks, so every talk moves over.
  channels_.merge(talks);
}

bool ChatStore::IsInBlackList(std::string_view userId) const {
  const auto& listed = activity_->BlackList();  // id, name, id, name
  // Steps by two so that only ids are compared: a player whose name equals another's id is not
  // taken for him.
  for (size_t i = 0; i < listed.size(); i += 2) {
    if (listed[i].Value() == userId) return true;
  }
  return false;
}

const models::ChatRecord* ChatStore::LatestChat() const {
  return latest_.Get();
}

const ChatChannel* ChatStore::FindChannel(const std::string& channelId) const {
  const auto found = channels_.find(channelId);
  return found == channels_.end() ? nullptr : &found->second;
}

void ChatStore::UpdateLatestChat(const models::ChatRecord& chatRecord) {
  // On equal times the line that arrived later wins.
  if (latest_ && latest_->CreateAt() > chatRecord.CreateAt()) return;
  latest_ = Shared<const models::ChatRecord>(chatRecord);
}

void ChatStore::ReceiveChannelChat(const std::string& channelId, const std::string& channelName,
                                   const models::ChatRecord& chatRecord) {
  // A private line without a channel id opens or continues the talk named by its sender's id.
  const std::string id = channelId.empty() ? chatRecord.UserId() : channelId;
  const auto [at, created] = channels_.try_emplace(id);
  ChatChannel& channel = at->second;
  if (created) {
    channel.ChannelId = id;
    channel.ChannelName = channelName.empty() ? chatRecord.UserName() : channelName;
  } else if (const auto kept = static_cast<size_t>(GameSettings::Instance().HistoryChatCount);
             !channel.ChatRecords.empty() && channel.ChatRecords.size() >= kept) {
    // Makes room for the line added below: with 50 to keep and 50 present, the oldest goes and 50
    // remain. Only one is dropped per line, so a longer history does not shrink to the limit. The
    // test for empty keeps erase valid even when the limit is 0.
    channel.ChatRecords.erase(channel.ChatRecords.begin());
  }
  channel.IsNew = true;
  channel.UpdateAt = chatRecord.CreateAt();
  channel.ChatRecords.emplace_back(chatRecord);
  UpdateLatestChat(chatRecord);
  // Raised before the content event, so listeners know the channel when its first line is
  // announced.
  if (created) chat_channels_updated();
  chat_content_updated(id);
}

void ChatStore::ReceiveWorldChat(const WorldChatResponse& response) {
  if (!response.Success() || IsInBlackList(response.ChatRecord->UserId())) return;
  // This name counts only if the channel is missing; SetupChat has already given it a localized
  // one.
  ReceiveChannelChat(CHAT_CHANNEL_WORLD, "WORLD", *response.ChatRecord);
}

void ChatStore::ReceiveGuildChat(const GuildChatResponse& response) {
  if (!response.Success() || IsInBlackList(response.ChatRecord->UserId())) return;
  ReceiveChannelChat(CHAT_CHANNEL_GUILD, "GUILD", *response.ChatRecord);
}

void ChatStore::ReceivePrivateChat(const std::string& privateId, const std::string& privateName,
                                   const PrivateChatResponse& response) {
  if (response.Success()) ReceiveChannelChat(privateId, privateName, *response.ChatRecord);
}

void ChatStore::ReceiveChatHistory(const std::string& channelId,
                                   const FetchWorldChatHistoryResponse& response) {
  if (!response.Success()) return;
  ChatChannel& channel = channels_[channelId];
  channel.ChannelId = channelId;
  // A login that seemed lost is sent again, and each may be answered with the same lines.
  const auto is_known = [known = channel.ChatRecords](const models::ChatRecord& record) {
    return std::ranges::any_of(known, [&](const auto& line) {
      return line->CreateAt() == record.CreateAt() && line->UserId() == record.UserId() &&
             line->ChatContent() == record.ChatContent();
    });
  };
  for (const models::ChatRecord& record : *response.Records) {
    if (!IsInBlackList(record.UserId()) && !is_known(record)) {
      channel.ChatRecords.emplace_back(record);
    }
  }
  // Without any lines, back() below would be undefined.
  if (channel.ChatRecords.empty()) return;
  // Lines received live may already be here, newer than the history being added, so appending
  // alone would break the order.
  std::sort(channel.ChatRecords.begin(), channel.ChatRecords.end(),
            [](const auto& a, const auto& b) { return a->CreateAt() < b->CreateAt(); });
  // After this latest_ is surely set, which the next step relies on.
  UpdateLatestChat(*channel.ChatRecords.back());
  // The newest line of all channels, as the screens have always sorted them.
  channel.UpdateAt = latest_->CreateAt();
  chat_content_updated(channelId);
}

void ChatStore::AddPrivateChatChannel(const std::string& userId, const std::string& userName) {
  // A talk that exists keeps its lines and time; the event is raised either way.
  if (!channels_.contains(userId)) {
    channels_[userId] = {.UpdateAt = ServerNow(), .ChannelId = userId, .ChannelName = userName};
  }
  chat_channels_updated();
}

void ChatStore::RemovePrivateChatChannel(const std::string& userId) {
  channels_.erase(userId);
  chat_channels_updated();
}

void ChatStore::ReadChatChannel(const std::string& channelId) {
  // A talk may be closed while its screen is open.
  if (const auto found = channels_.find(channelId); found != channels_.end()) {
    found->second.IsNew = false;
  }
}

void ChatStore::ClearChat(const std::string& channelId) {
  if (const auto found = channels_.find(channelId); found != channels_.end()) {
    found->second.ChatRecords.clear();
  }
}

void ChatStore::FilterAnew() {
  for (auto& [id, channel] : channels_) {
    for (Shared<const models::ChatRecord>& record : channel.ChatRecords) {
      // The old record may be shared, so a copy gets the new text.
      const auto filtered = Shared<models::ChatRecord>::Make();
      filtered->Copy(*record);
      // Starts from the unfiltered content, so words dropped from the list show again.
      const std::string text = word_filter::GetFilteredInputString(record->ChatContent());
      filtered->FillteredContent = record->IsFromSystem() ? text : by_players::ChatLine(text);
      // latest_ must move to the copy before record is overwritten, or LatestChat would keep
      // giving the old text.
      if (latest_ == record) latest_ = filtered;
      record = filtered;
    }
    if (!channel.ChatRecords.empty()) chat_content_updated(id);
  }
}
