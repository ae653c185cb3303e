#include "realm/server/speaker.h"

#include <algorithm>
#include <map>

#include "data/rules/features.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/server/castle_war.h"
#include "realm/server/people.h"
#include "realm/server/tile_war.h"

namespace realm {
namespace {

struct Talk {
  Realm& realm;
  const Speaker& speaker;
  Person& asker;
};

int32_t RoomIn(const Guild& guild) {
  return guild.MaxNumOfMember - guild.NumOfMember;
}

std::string Room(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  const int32_t askers = talk.asker.player.Communication->GuildId;
  const char* way = askers > 0 ? "" : " Ngài mở Bang hội mà bấm Xin vào.";
  const auto told = [way](const Guild& guild, const char* whose) {
    return fmt::format("Hội {}{} có {} người, còn {} chỗ.{}", guild.Name, whose, guild.NumOfMember,
                       RoomIn(guild), way);
  };
  if (own.Id > 0 && own.Id == askers) {
    return RoomIn(own) <= 0 ? "Hội ta đủ người rồi ngài ạ."
                            : fmt::format("Hội ta có {} người, còn {} chỗ ngài ạ.", own.NumOfMember,
                                          RoomIn(own));
  }
  if (own.Id > 0 && RoomIn(own) > 0) return told(own, " của tôi");
  const std::string full = own.Id > 0 ? fmt::format("Hội {} của tôi đủ người rồi. ", own.Name) : "";
  for (const auto& [id, guild] : Guilds(talk.realm)) {
    if (RoomIn(guild) > 0) return full + told(guild, "");
  }
  return "Hội nào cũng đầy cả rồi ngài ạ.";
}

std::string OwnGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  return own.Id == 0 ? "Tôi chưa vào hội nào cả." : fmt::format("Tôi ở hội {}.", own.Name);
}

std::string Target(const Talk& talk) {
  if (talk.asker.player.Game->Level < feature::kFightsFromLevel) {
    return fmt::format("Từ cấp {} mới đánh được thành người khác. Giờ ngài cứ vào Xuất chinh đã.",
                       feature::kFightsFromLevel);
  }
  const Person* weaker = WeakerNeighbour(talk.realm, talk.asker, talk.speaker.id);
  if (weaker == nullptr) return "Giờ chẳng có ai vừa sức cả, ngài vào Xuất chinh đánh giặc vậy.";
  return fmt::format("{} uy danh kém ngài, lại không đình chiến. Ngài dò thử trước đã.",
                     weaker->player.Index->UserName);
}

std::string FirstBuilding(const Talk& talk) {
  const Game& his = *talk.asker.player.Game;
  constexpr const char* kPalace = "Phủ lên cấp thì nhà khác mới mở.";
  return his.Resource.Food >= his.MaxResource.Food
             ? fmt::format("Lương của ngài đầy kho rồi: nâng Nhà kho với Tướng phủ đi. {}", kPalace)
             : fmt::format("Ngài nâng Đồng ruộng trước cho đủ lương, rồi đến Tướng phủ. {}",
                           kPalace);
}

std::string TileWar(const Talk& talk) {
  return talk.asker.player.Game->Level < tile_war::kFromLevel
             ? fmt::format("Nhưng từ cấp {} mới ghi danh được, giờ ngài cứ vào Xuất chinh đã.",
                           tile_war::kFromLevel)
             : "Ngài ghi danh ở Thi tài, vào rồi thì chiếm tháp với kho.";
}

std::string Peace(const Talk& talk) {
  if (talk.speaker.hearers == Speaker::World) {
    return "Muốn giảng hòa với ai thì ngài nhắn riêng người ấy.";
  }
  if (talk.speaker.hearers == Speaker::Guild) return "Người một hội không đánh nhau đâu.";
  PromisePeace(talk.asker, talk.speaker.id);
  return "Tôi hứa không kéo quân sang thành ngài.";
}

std::string Strongest(const Talk& talk) {
  const auto all = Neighbours(talk.realm, talk.asker.server);
  const Person* first = *std::ranges::max_element(
      all, {}, [](const Person* person) { return person->player.Index->Glory; });
  return first == &talk.asker           ? "ngài"
         : first->id == talk.speaker.id ? "tôi"
                                        : first->player.Index->UserName;
}

std::string BestGuild(const Talk& talk) {
  const auto& all = Guilds(talk.realm);
  return std::ranges::min_element(all, {}, [](const auto& entry) { return entry.second.Rank; })
      ->second.Name;
}

std::string NextWar(const Talk& talk) {
  return HourOf(castle_war::NextStart(talk.realm.Clock()));
}

std::string RankForWar(const Talk&) {
  return fmt::to_string(feature::OpensAtLevel(feature::kCoLoaTitle));
}

std::string Now(const Talk& talk) {
  return HourOf(talk.realm.Clock());
}

std::string Holder(const Talk& talk) {
  return GuildOf(talk.realm, castle_war::War::Holder(talk.realm)).Name;
}

}  // namespace

std::string Spoken(Realm& realm, const Speaker& speaker, Person& asker, std::string_view words) {
  static const std::map<std::string_view, std::string (*)(const Talk&)> facts = {
      {"{best guild}", BestGuild}, {"{first building}", FirstBuilding},
      {"{holder}", Holder},        {"{now}", Now},
      {"{own guild}", OwnGuild},   {"{peace}", Peace},
      {"{rank}", RankForWar},      {"{room}", Room},
      {"{target}", Target},        {"{strongest}", Strongest},
      {"{tile war}", TileWar},     {"{war}", NextWar}};
  const Talk talk{realm, speaker, asker};
  const int64_t start = castle_war::War::Of(realm).session.StartTime[0];
  if (words.find("{war}") != words.npos && start <= realm.Clock()) {
    return fmt::format(
        "Cổ Loa đang đánh đấy, từ cấp {} thì vào Thi tài mà xem! Trận sau mở lúc {}.",
        RankForWar(talk), NextWar(talk));
  }
  std::string told;
  for (size_t at = 0; at < words.size();) {
    const size_t begin = std::min(words.find('{', at), words.size());
    told += words.substr(at, begin - at);
    if (begin == words.size()) break;
    at = words.find('}', begin) + 1;
    told += facts.at(words.substr(begin, at - begin))(talk);
  }
  return told;
}

}  // namespace realm
