#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/event.h"
#include "protocol/sync/sync_object.h"

namespace models {
class Activity;
class ChatRecord;
}  // namespace models

class FetchWorldChatHistoryResponse;
class GuildChatResponse;
class PrivateChatResponse;
class WorldChatResponse;

struct ChatChannel {
  int64_t UpdateAt = 0;  // of its last activity; the screen lists the newest first
  std::string ChannelId;
  std::string ChannelName;
  std::vector<Shared<const models::ChatRecord>> ChatRecords;  // oldest first
  bool IsNew = false;                                         // not read yet
};

// What was said in the world, in the guild and with single players.
class ChatStore {
 public:
  explicit ChatStore(const models::Activity& activity);  // `activity` has the black list
  ~ChatStore();

  static constexpr const char* CHAT_CHANNEL_WORLD = "0";
  static constexpr const char* CHAT_CHANNEL_GUILD = "1";

  // Only the world's and the guild's channel, both empty.
  void SetupChat();
  // At each login to the chat server, which tells all lines of the world and the guild again: both
  // begin empty, private talks stay.
  void StartAnew();

  // Raised with the id of a channel whose lines changed; and when channels came or went.
  Event<const std::string&> chat_content_updated;
  Event<> chat_channels_updated;

  void ReceiveChatHistory(const std::string& channelId,
                          const FetchWorldChatHistoryResponse& response);
  void ReceiveWorldChat(const WorldChatResponse& response);
  void ReceiveGuildChat(const GuildChatResponse& response);
  // An empty id stands for the line's sender.
  void ReceivePrivateChat(const std::string& privateId, const std::string& privateName,
                          const PrivateChatResponse& response);

  void AddPrivateChatChannel(const std::string& userId, const std::string& userName);
  void RemovePrivateChatChannel(const std::string& userId);
  void ReadChatChannel(const std::string& channelId);
  void ClearChat(const std::string& channelId);
  void FilterAnew();  // the list of bad words may come after the first lines

  const std::map<std::string, ChatChannel>& ChatChanels() const { return channels_; }
  const ChatChannel* FindChannel(const std::string& channelId) const;
  const models::ChatRecord* LatestChat() const;

  bool IsInBlackList(std::string_view userId) const;

 private:
  void ReceiveChannelChat(const std::string& channelId, const std::string& channelName,
                          const models::ChatRecord& chatRecord);
  void UpdateLatestChat(const models::ChatRecord& chatRecord);

  Shared<const models::Activity> activity_;
  std::map<std::string, ChatChannel> channels_;
  Shared<const models::ChatRecord> latest_;
};
