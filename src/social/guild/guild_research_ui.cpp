/*
 * Lets members put guild points into the guild's researches and get coins for them. While a button
 * is held, the cell passes each step to the dialog, which moves points to coins on screen only;
 * the total is sent once, at the end. Model changes that come during the flow or before the reply
 * are noted in changed_ and not drawn, as they would overwrite the previewed figures. Begin,
 * Preview and Spend therefore belong together in that order.
 */
#include "social/guild/guild_research_ui.h"

#include <algorithm>

#include "calls/guild.h"
#include "data/player/player.h"
#include "data/rules/indexes.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/story_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/guild.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "tables/guild.h"
#include "texts/common.h"
#include "texts/social.h"

UI_BIND(GuildResearchCell, picture, researchName, researchExp, researchLevel, researchEffect,
        researchNextEffect, researchExpBar, btnAction)
UI_BIND(GuildResearchUI, guildPoints, guildCoins, m_tableView, m_cellTemplate, Close)

using StringHelper::FormatNumberDecimal;

namespace {

constexpr GameAssets::Family kStudyPicture{"guildStudy"};

// Types run from 1 to 18. Type 1 is the guild's own level, which caps the other types.
constexpr int32_t kGuildLevel = 1, kTypes = 18, kTopLevel = 15;

const models::GuildPoint& Own() {
  return Player().Communication().GuildPoint();
}

// Null when the table has no such level; callers have to test it.
const tables::LMResearchInfo* Row(int32_t type, int32_t level) {
  return tables::LMResearchInfo::mapInfo.Find(DataHelper::FindLMRId(type, level));
}

}  // namespace

// --- One research ---

int GuildResearchCell::Level() {
  return Player().GuildData().ResearchLevel().ValueOr(researchType, 0);
}
// No research grows beyond the guild itself.
int GuildResearchCell::LevelMax() {
  // With the guild at level 4, the other researches stop at 4, while the guild itself can go on to
  // 15.
  return researchType == kGuildLevel ? kTopLevel
                                     : Player().GuildData().ResearchLevel().ValueOr(kGuildLevel, 0);
}
int64_t GuildResearchCell::ExpSum() {
  return Player().GuildData().ResearchExp().ValueOr(researchType, 0);
}
int64_t GuildResearchCell::ExpOfLevel(int level) {
  // The table holds totals counted from the start, not the cost of each level. A level outside it
  // gives 0.
  if (level < 0 || level >= DataHelper::kGuildResearchLevels) return 0;
  return DataHelper::FindLMRExpTree(researchType)[static_cast<size_t>(level)];
}
int GuildResearchCell::GetItemCount(int) {
  return screen_->Points();
}
// Gives 1 when points may flow and 0 when not. At the cap the message depends on the level: 15 is
// finished for good, while 4 under a guild of level 4 has to wait for the guild.
int GuildResearchCell::StartUseItem(Object&) {
  const int level = Level();
  if (level < LevelMax()) return screen_->Begin() ? 1 : 0;
  ShowMessage(texts::Notice(),
              level >= kTopLevel ? texts::GuildResearchDone() : texts::GuildResearchWaits(level));
  return 0;
}
void GuildResearchCell::RefreshUsed(int, int count) {
  // count has to be the points added since the last call, because Preview takes it off what is
  // left.
  screen_->Preview(count);
}
void GuildResearchCell::EndUseItem(int, int count) {
  screen_->Spend(researchType, count);
}

void GuildResearchCell::Show(GuildResearchUI& screen, int32_t type) {
  screen_ = &screen;
  // Set before anything else is worked out, since Level, LevelMax and ExpSum all read it.
  researchType = type;
  picture->SetSprite(kStudyPicture(type));
  GetObject().Get<FastUseExpItemsUI>()->SetDelegate(this);
  const int level = Level();
  const tables::LMResearchInfo* row = Row(type, level);
  researchName->SetText(row ? GameAssets::GetLocalizeText(row->Name) : "");
  const int64_t reached = ExpOfLevel(level);
  // With totals of 100 for level 2 and 250 for level 3, a sum of 160 shows as 60/150 and fills the
  // bar to 0.4. At the cap the step is 0.
  const int64_t next = level < LevelMax() ? ExpOfLevel(level + 1) - reached : 0;
  RefreshShowLevelExp(level, ExpSum() - reached, next);
}

void GuildResearchCell::RefreshShowLevelExp(int level, int64_t exp, int64_t exp_of_level) {
  const bool grows = level < LevelMax();
  researchLevel->SetText(text::Format("{0}", level));
  researchExp->SetShown(grows);
  // A step of 0 means a full bar, which also avoids the division by zero.
  researchExpBar->SetValueSilently(
      exp_of_level <= 0 ? 1 : static_cast<float>(exp) / static_cast<float>(exp_of_level));
  if (exp_of_level > 0) {
    researchExp->SetText(
        text::Format("{0}/{1}", FormatNumberDecimal(exp), FormatNumberDecimal(exp_of_level)));
  }
  researchEffect->SetText(UIHelper::GuildResearchEffect(researchType, level));
  researchNextEffect->SetShown(grows);
  researchNextEffect->SetText(text::Format(
      "{0} {1}", texts::NextLevel(), UIHelper::GuildNextResearchEffect(researchType, level + 1)));
  btnAction->SetEnableButton(grows);
}

// --- The dialog ---

void GuildResearchUI::OnCreated() {
  rows_.Bind(*m_tableView, *m_cellTemplate,
             [this](GuildResearchCell& cell, int32_t type) { cell.Show(*this, type); });
}

void GuildResearchUI::Show() {
  std::vector<int32_t> types;
  for (int32_t type = 1; type <= kTypes; ++type) {
    // A type is listed if its first level is in the table and not disabled.
    const tables::LMResearchInfo* first = Row(type, 1);
    if (first != nullptr && first->Disable == 0) types.push_back(type);
  }
  rows_.Show(std::move(types));
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.GuildData(), &player.Communication()};
      },
      [this] {
        // Evaluated at every change, so changed_ ends up true only if the latest one had to be put
        // off.
        changed_ = flowing_ || !awaited_.expired();
        if (!changed_) Refresh();
      });
}

void GuildResearchUI::Refresh() {
  if (Player().Communication().GuildId() == 0) return Close();
  availablePoints = Own().empty() ? 0 : Own().Point();
  available_coins_ = Own().empty() ? 0 : Own().Coin();
  // Moves nothing, just draws the two figures read above.
  Preview(0);
  rows_.Refresh();
}

// What others give in the meantime shows afterwards.
bool GuildResearchUI::Begin() {
  // Refused while the last reply is still due; the check for at least one point is then not even
  // made.
  flowing_ = awaited_.expired() &&
             UIHelper::CheckRequireResources(1, availablePoints, resource::kGuildPoints, true);
  return flowing_;
}

// Each point that is given comes back as a coin.
void GuildResearchUI::Preview(int32_t more) {
  // Giving 30 of 500 points with 20 coins in hand leaves 470 and 50.
  availablePoints -= more;
  available_coins_ += more;
  guildPoints->ShowResource(resource::kGuildPoints, availablePoints);
  guildCoins->ShowResource(resource::kGuildCoins, available_coins_);
}

void GuildResearchUI::Spend(int32_t type, int32_t amount) {
  flowing_ = false;
  if (amount <= 0) return;
  // The value is never read; what counts is that the callback alone keeps it alive after this
  // method. If the callback is dropped without being called, awaited_ expires by itself and Begin
  // works again.
  const auto answer = std::make_shared<const bool>(true);
  awaited_ = answer;
  NET_GuildResearch(type, amount, WhileAlive(this, [this, answer](bool success) {
                      // Cleared by hand, as the running callback still holds the token. A refusal
                      // then puts the model's figures back, and an accepted gift redraws only if a
                      // change was put off.
                      awaited_.reset();
                      // What was accepted stands as it was shown until the server's figures come.
                      if (!success || std::exchange(changed_, false)) Refresh();
                    }));
}
