/*
 * Lets the player plan which hero holds which post and sends the differences in one go.
 * RefreshData builds the plan from the heroes' present jobs: _heroJobs gives the job of a hero,
 * _jobCount the heroes of a job, and _jobIds the job behind each dropdown entry. CellJobChanged
 * must change these together. Job 0 means no post and is the first entry. The server hears nothing
 * until Confirm, which passes on what Changes finds by comparing the plan with the castle.
 */
#include "heroes/hero_job_management.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <tuple>
#include <utility>

#include "data/player/player.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "framework/effect_texts.h"
#include "framework/kit/model_watch.h"
#include "framework/ui_helper.h"
#include "platform/core/object.h"
#include "session/requests/city.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(HeroJobCell, Hero, heroName, StatInt, StatStr, StatAgi, Proficiency, EffectType,
        EffectValue, EffectTotal, building, vacant, crafts, Job)
UI_BIND(HeroJobManagementView, m_tableView, rowTemplate, groupCanvas, how, Confirm, SortByJob,
        ShowHeroDetail, CellJobChanged)
UI_BIND(HeroJobManagementUI, jobView)

namespace {

// Staff is compared as a set, so its order doesn't matter, and 0 stands for nobody: {5, 0} and {5}
// are equal.
std::set<int32_t> HeroesIn(const auto& staff) {
  std::set<int32_t> heroes(staff.begin(), staff.end());
  heroes.erase(0);
  return heroes;
}

}  // namespace

void HeroJobCell::Show(int index, const models::Hero& hero, const Post& post,
                       const std::vector<std::string>& options) {
  Index = index;
  // The entries go in first, since the option is an index into them.
  Job->SetEntries(options);
  Job->SetValueSilently(post.option);
  // How many have none is said in the list alone: here it would count him.
  if (post.building == 0) Job->SetText(texts::WithoutJob());
  EffectValue->GetObject().Parent()->SetActive(!post.effect.empty());
  EffectTotal->GetObject().Parent()->SetActive(!post.total.empty());
  building->SetShown(post.building > 0);
  building->SetSprite(GameAssets::GetBuildingImage(post.building));
  vacant->SetActive(post.building == 0);
  EffectType->SetText(post.type);
  EffectValue->SetText(post.effect);
  EffectTotal->SetText(post.total);
  Proficiency->SetText(text::Format("{0}: <color=#{1}>{2}%</color>", texts::Proficiency(),
                                    UIHelper::ToHex(UIHelper::LoyalColor(post.proficiency)),
                                    post.proficiency));
  Hero->Show(hero);
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(hero.Id());
  heroName->SetText(UIHelper::HeroName(info));
  // The label for soldiers stays null and is skipped.
  HeroFigures{StatInt.Get(), StatStr.Get(), StatAgi.Get()}.Show(hero);
  crafts->Show(hero);
}

void HeroJobManagementView::Init(
    std::function<void(const Staffs&)> onConfirm,
    std::function<void(int, const std::vector<HeroPtr>&)> onShowHeroDetail) {
  _onConfirm = std::move(onConfirm);
  _onShowHeroDetail = std::move(onShowHeroDetail);
}

void HeroJobManagementView::OnSwitch(bool active) {
  if (groupCanvas) groupCanvas->Switch(active);
  if (!active) return;
  m_tableView->SetDataSource(this);
  Refresh();
  // An answer may be lost after the server has agreed. The rows stay: one may be open.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Castle()}; },
      [this] { ShowWhatToConfirm(); });
}

void HeroJobManagementView::Refresh() {
  RefreshData();
  ShowChanges();
}

void HeroJobManagementView::ShowChanges() {
  ShowWhatToConfirm();
  // One move changes the counts in every dropdown and the total of those who share the post, so
  // all visible rows are drawn again.
  m_tableView->ReloadVisible();
}

// Who has chosen sees that it doesn't hold yet, and once it does, that nothing is left to confirm.
void HeroJobManagementView::ShowWhatToConfirm() {
  how->SetText(Changes().empty() ? texts::BonusInBrackets() : texts::PostsToConfirm());
}

// Starts the plan afresh, so choices that were not confirmed are dropped.
void HeroJobManagementView::RefreshData() {
  const PlayerState& player = Player();
  _listHeroes = HeroesByPower();
  _jobCount = {{0, {}}};
  // Job 0 takes the first place, which makes dropdown entry 0 the one without a post.
  _jobIds = {0};
  for (const tables::JobInfo& job : tables::JobInfo::mapInfo) {
    // Posts in locked buildings get no entry, and the plan holds no heroes for them.
    if (!DataHelper::IsBuildingUnlocked(job.Building, player)) continue;
    _jobCount[job.id] = {};
    _jobIds.push_back(job.id);
  }
  _heroJobs.clear();
  for (const HeroPtr& hero : _listHeroes) {
    const int32_t held = hero->Job().empty() ? 0 : hero->Job().Id();
    const int32_t job = _jobCount.contains(held) ? held : 0;  // his building may be closed
    _heroJobs[hero->Id()] = job;
    _jobCount[job].push_back(hero->Id());
  }
  // The texts need their full number of places before RefreshOption writes to them by index.
  _jobStaffs.assign(_jobIds.size(), "");
  for (const int32_t job : _jobIds) RefreshOption(job);
}

// A job that isn't offered falls back to entry 0.
int HeroJobManagementView::GetDropdownIndexOfJob(int32_t jobId) const {
  const auto found = std::ranges::find(_jobIds, jobId);
  return found == _jobIds.end() ? 0 : static_cast<int>(found - _jobIds.begin());
}

// Counts the heroes in the plan, including moves not yet confirmed. The job must be one of
// _jobIds, as at() throws for others.
bool HeroJobManagementView::HasRoom(int32_t jobId) const {
  const int32_t building = tables::JobInfo::mapInfo.OrUnknown(jobId).Building;
  return static_cast<int>(_jobCount.at(jobId).size()) <
         tables::BuildingInfo::mapInfo.OrUnknown(building).NumOfStaff;
}

void HeroJobManagementView::RefreshOption(int32_t jobId) {
  std::string& option = _jobStaffs[static_cast<size_t>(GetDropdownIndexOfJob(jobId))];
  const auto count = static_cast<int>(_jobCount[jobId].size());
  if (jobId == 0) {
    option = texts::WithoutJobCount(count);
    return;
  }
  const auto& building =
      tables::BuildingInfo::mapInfo.OrUnknown(tables::JobInfo::mapInfo.OrUnknown(jobId).Building);
  // With 3 places, 2 heroes give a white 2/3 and 3 heroes a green 3/3.
  const bool full = count >= building.NumOfStaff;
  option =
      text::Format("{0} (<color={1}>{2}</color>/{3})", GameAssets::GetLocalizeText(building.Name),
                   full ? "green" : "white", count, building.NumOfStaff);
}

int HeroJobManagementView::GetNumberOfRowsForTableView(TableView&) {
  return static_cast<int>(_listHeroes.size());
}

float HeroJobManagementView::GetHeightForRowInTableView(TableView&, int) {
  return rowTemplate->GetObject().Place().Height();
}

TableViewCell* HeroJobManagementView::GetCellForRowInTableView(TableView& table, int row) {
  HeroJobCell& cell = *table.GetReusableCell(*rowTemplate);
  const models::Hero& hero = *_listHeroes[static_cast<size_t>(row)];
  // Filling a cell sets its dropdown, which must not pass for a choice by the player:
  // CellJobChanged returns while this is true.
  _ignoreJobChanged = true;
  cell.Show(row, hero, PostOf(hero), _jobStaffs);
  _ignoreJobChanged = false;
  return &cell;
}

HeroJobCell::Post HeroJobManagementView::PostOf(const models::Hero& hero) const {
  const int32_t job = JobOf(hero);
  HeroJobCell::Post post{.option = GetDropdownIndexOfJob(job),
                         .proficiency = DataHelper::HeroProficiency(&hero)};
  // Without a post the texts stay empty and the building 0, by which the cell hides those parts
  // and shows the vacancy.
  if (job == 0) return post;
  const int32_t building = tables::JobInfo::mapInfo.OrUnknown(job).Building;
  // Bonuses are in thousandths: 125 becomes 12.5 percent.
  const auto percent = [](int32_t per_mille) { return double(per_mille) / 10; };
  post.building = building;
  post.type = GameAssets::GetClientText(DataHelper::StaffBonusText(building));
  // The first figure is for his present proficiency, the one in brackets for a proficiency of 100.
  post.effect = text::Format("<b>+{0}% (<color=gain>+{1}%</color>)</b>",
                             percent(DataHelper::StaffBonus(building, &hero, post.proficiency)),
                             percent(DataHelper::StaffBonus(building, &hero, 100)));
  // The total appears from two heroes on, and is worked out for the planned staff and not for the
  // confirmed one.
  if (const std::vector<int32_t>& staff = _jobCount.at(job); staff.size() > 1) {
    post.total =
        text::Format("<b>+{0}%</b>", percent(DataHelper::StaffBonus(building, staff, Player())));
  }
  return post;
}

void HeroJobManagementView::CellJobChanged(HeroJobCell& cell) {
  if (_ignoreJobChanged) return;
  const models::Hero& hero = *_listHeroes[static_cast<size_t>(cell.Index)];
  const int32_t old_job = JobOf(hero);
  const int32_t job = _jobIds.at(static_cast<size_t>(std::max(0, cell.Job->Value())));
  // Giving up a post is always possible, while taking one needs a free place. A refused choice
  // leaves the plan as it was, and the redraw below sets the dropdown back.
  if (job != old_job && (job == 0 || HasRoom(job))) {
    // He leaves the old list before he joins the new one, so that he is counted in one post only.
    std::erase(_jobCount[old_job], hero.Id());
    _jobCount[job].push_back(hero.Id());
    _heroJobs[hero.Id()] = job;
    RefreshOption(old_job);
    RefreshOption(job);
  }
  ShowChanges();
}

void HeroJobManagementView::SortByJob() {
  std::ranges::sort(_listHeroes, [this](const HeroPtr& a, const HeroPtr& b) {
    return std::make_tuple(JobOf(*a), -a->Power(), a->Id()) <
           std::make_tuple(JobOf(*b), -b->Power(), b->Id());
  });
  // The cells must be filled again, because each finds its hero by his position in the list that
  // was just sorted.
  m_tableView->ReloadVisible();
}

void HeroJobManagementView::ShowHeroDetail(HeroJobCell& cell) {
  if (_onShowHeroDetail) _onShowHeroDetail(cell.Index, _listHeroes);
}

HeroJobCell* HeroJobManagementView::GetFirstFreeHeroCell() const {
  // Finds the first in the present order of the list, so SortByJob can change who it is.
  const auto free =
      std::ranges::find_if(_listHeroes, [this](const HeroPtr& hero) { return JobOf(*hero) == 0; });
  if (free == _listHeroes.end() || m_tableView->isEmpty()) return nullptr;
  const auto row = static_cast<int>(free - _listHeroes.begin());
  m_tableView->ScrollToRow(row);  // the guide points at him, who may stand far down
  return dynamic_cast<HeroJobCell*>(m_tableView->GetCellAtRow(row));
}

// Each entry holds the whole new staff of a post and not just who came or went. If the castle has
// {5} and the plan {5, 7}, the post is sent with {5, 7}, and posts that stay the same are left
// out.
HeroJobManagementView::Staffs HeroJobManagementView::Changes() const {
  Staffs staffs;
  for (const auto& [id, building] : Player().Castle().Buildings()) {
    const auto* info = tables::BuildingInfo::mapInfo.Find(id);
    if (info == nullptr) continue;
    const int32_t job = info->Staff;
    const auto pending = _jobCount.find(job);
    // A building whose post isn't in the plan is left alone, or it would look as if its staff had
    // been dismissed.
    if (pending == _jobCount.end()) continue;
    if (HeroesIn(building.Staff()) == HeroesIn(pending->second)) continue;
    // An emptied post is sent as {0}, so that its entry still names a value for nobody.
    staffs[job] = pending->second.empty() ? std::vector<int32_t>{0} : pending->second;
  }
  return staffs;
}

void HeroJobManagementView::Confirm() {
  // This runs even without changes, and the receiver then gets an empty map.
  if (_onConfirm) _onConfirm(Changes());
}

void HeroJobManagementUI::Show() {
  // The callbacks are set before the view is switched on. With no second one, ShowHeroDetail does
  // nothing on this screen.
  jobView->Init(
      [this](const auto& staffs) { NET_EditStaffBuildings(staffs, CloseOnSuccess(*this)); },
      nullptr);
  jobView->Switch(true);
}
