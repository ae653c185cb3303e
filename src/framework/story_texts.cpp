/*
 * Turns quests, guild posts, guild researches, guild log entries and mail titles into the text
 * that players read. Wording comes from localized table rows by id, and the functions here choose
 * what fills the gaps in it. The two helpers on kingdoms serve the quest texts, while the table of
 * research names and the figure from GuildNextResearchEffect together make a full research line.
 * Nothing is kept between calls.
 */
#include "framework/story_texts.h"

#include <charconv>

#include "data/player/player.h"
#include "data/rules/indexes.h"
#include "data/tables.h"
#include "framework/ui_helper.h"
#include "models/guild.h"
#include "models/player.h"
#include "models/quests.h"
#include "tables/city.h"
#include "tables/guild.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"

namespace UIHelper {
namespace {

// Ids of quests whose texts have a gap for something that depends on the player's kingdom.
constexpr int32_t kLearnFavouredSoldiers = 12, kRecruitFavouredSoldiers = 13, kInviteHero = 22;

// Takes the first entry of the kingdom's bonus list. An unknown kingdom, an empty list or an
// unknown soldier gives an empty string, so the quest text still appears, with nothing in its gap.
std::string FavouredSoldiers(const PlayerState& player) {
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(player.Index().KingdomId());
  if (kingdom == nullptr || kingdom->SoldierBonus.empty()) return "";
  const auto* soldier = tables::SoldierInfo::mapInfo.Find(kingdom->SoldierBonus[0]);
  return soldier ? GameAssets::GetLocalizeText(soldier->Name) : "";
}

std::string HeroOfKingdom(const PlayerState& player, int32_t subId) {
  const auto& heroes = DataHelper::GetHeroesBySubId(player.Index().KingdomId(), subId);
  const auto* hero = heroes.empty() ? nullptr : tables::HeroInfo::mapInfo.Find(heroes[0]);
  return hero ? HeroName(*hero) : "";
}

// By research type, from 1 on. Two of them lower something.
constexpr const ClientText<0>* kGuildResearches[] = {
    &texts::GuildMembers,        &texts::GuildInfantryDamage,  &texts::GuildArcherDamage,
    &texts::GuildElephantDamage, &texts::GuildRiderDamage,     &texts::GuildSwordsmanDamage,
    &texts::GuildInfantryHealth, &texts::GuildArcherHealth,    &texts::GuildElephantHealth,
    &texts::GuildRiderHealth,    &texts::GuildSwordsmanHealth, &texts::GuildMorale,
    &texts::GuildFood,           &texts::GuildBuildTime,       &texts::GuildResearchTime,
    &texts::GuildGold,           &texts::GuildWarehouse,       &texts::GuildHiddenWarehouse};

}  // namespace

// Of the two quests about favoured soldiers, the learning one alone names them in its title; the
// recruiting one does so in GetQuestDes.
std::string GetQuestName(const QuestInfo2& quest, const PlayerState& player) {
  if (quest.Info->id != kLearnFavouredSoldiers) {
    return GameAssets::GetLocalizeText(quest.Info->Name);
  }
  return GameAssets::GetLocalizeText(quest.Info->Name, FavouredSoldiers(player));
}

std::string GetQuestDes(const QuestInfo2& quest, const PlayerState& player) {
  const tables::QuestInfo& info = *quest.Info;
  if (info.id == kLearnFavouredSoldiers || info.id == kRecruitFavouredSoldiers) {
    return GameAssets::GetLocalizeText(info.Des, FavouredSoldiers(player));
  }
  // The first parameter is the hero's sub-id, looked up within the player's kingdom. Without
  // parameters the quest falls through to the general case below.
  if (info.id == kInviteHero && !info.Params.empty()) {
    return GameAssets::GetLocalizeText(info.Des, HeroOfKingdom(player, info.Params[0]));
  }
  const std::string text = GameAssets::GetLocalizeText(info.Des);
  return quest.DesParams.empty() ? text : text::FormatList(text, quest.DesParams);
}

std::string GetSealEventQuestDesc(const models::Quest& progress) {
  const auto* info = tables::QuestInfo::mapInfo.Find(progress.QuestId());
  if (info == nullptr) return "";
  // Progress stands there plainly until the goal is met, then the goal itself in colour: with 5
  // needed, 3 done shows 3, while 7 done shows a coloured 5.
  if (progress.Done() < progress.Need()) {
    return GameAssets::GetLocalizeText(info->Des, progress.Done());
  }
  return GameAssets::GetLocalizeText(info->Des, Colored("gain", std::to_string(progress.Need())));
}

std::string GuildFunc(int32_t function_id) {
  const auto* row = tables::GuildFuncInfo::mapInfo.Find(function_id);
  std::string name = row ? GameAssets::GetLocalizeText(row->Name) : "";
  if (function_id == 1) return name;
  return Colored(function_id == 3 ? "gold" : "gold-light", name);
}

// Type 1 counts members, so its figure has no percent sign. Types 14 and 15, build and research
// time, are lowered: an effect of 5 reads "-5%", where type 13 would read "+5%". A level without a
// row counts as 0.
std::string GuildNextResearchEffect(int32_t type, int32_t level) {
  const auto* row = tables::LMResearchInfo::mapInfo.Find(DataHelper::FindLMRId(type, level));
  const int32_t value = row ? row->Effect : 0;
  if (type == 1) return fmt::format("+{}", value);
  return fmt::format("{}{}%", type == 14 || type == 15 ? '-' : '+', value);
}

std::string GuildResearchEffect(int32_t type, int32_t level) {
  // Types start at 1 and the array at 0, so type 18 is the last valid one and reads entry 17.
  if (type < 1 || type > std::ssize(kGuildResearches)) return "";
  return (*kGuildResearches[type - 1])() + ": " + GuildNextResearchEffect(type, level);
}

std::string GuildLogLineContent(const models::GuildLog& log) {
  std::vector<text::Argument> names;
  for (const SyncString& name : log.Params()) names.emplace_back(name.Value());
  return text::FormatList(GameAssets::GetLocalizeText(log.TextId()), names);
}

std::string ReplyMailTitle(const std::string& title, int replyCount) {
  return fmt::format("{}|{}", title, replyCount);
}

// Undoes ReplyMailTitle. The search runs from the right, so a title with bars of its own keeps
// them: "a|b|3" gives "a|b" and 3.
int ProcessMailTitle(const std::string& title, std::string& plain_title) {
  plain_title = title;
  const size_t bar = title.rfind('|');
  if (bar == std::string::npos) return 0;
  int count = 0;
  const char* end = title.data() + title.size();
  const auto read = std::from_chars(title.data() + bar + 1, end, count);
  // Digits must reach to the very end. "Hello|3x", "Hello|" or a number too big for an int count
  // as ordinary titles, which stay whole and return 0.
  if (read.ec != std::errc() || read.ptr != end) return 0;
  if (count > 0) plain_title = title.substr(0, bar);
  return count;
}

}  // namespace UIHelper
