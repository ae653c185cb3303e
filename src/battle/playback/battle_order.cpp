#include "battle/playback/battle_order.h"

#include <algorithm>
#include <cmath>

#include "platform/core/random.h"

namespace battle {
namespace {

constexpr float kRoom = 3.3f;  // from the upper to the lower end of a line
constexpr float kBetweenFronts = 0.5f, kBetweenLines = 0.35f, kBetweenBlocks = 0.12f;
constexpr float kLean = 0.9f, kLeanSpeed = 0.12f;
constexpr float kAway = 0.08f;  // so far from his post a man walks
constexpr int kArchers = 3, kElephants = 4;

const SoldierFormationConfig& FormationOf(const SoldierGroup& group) {
  return BattleConfigs::Instance().GetFormation(group.SoldierType);
}

// Towards whom a team looks.
float Forward(int team) {
  return team == kAttacker ? 1.0f : -1.0f;
}

// From the top: who is tall hides nobody there.
float HeightKey(const SoldierGroup& group) {
  return group.anchor.y + (group.SoldierType == kElephants ? 10.0f : 0.0f);
}

float NaturalHeight(const SoldierGroup& group) {
  const SoldierFormationConfig& formation = FormationOf(group);
  return static_cast<float>(formation.Lanes) * formation.Size.y + kBetweenBlocks;
}

}  // namespace

void BattleOrder::Add(const SoldierGroup& group) {
  Block& block = blocks_.emplace_back();
  block.group = &group;
  Vec2 middle;
  for (SoldierUnit* unit : group.Units) {
    if (unit->lost) continue;
    block.men.push_back({unit, unit->Seen(), 0, 0, chance::Real(0.85f, 1.15f)});
    middle += unit->Seen();
  }
  if (block.men.empty()) {
    blocks_.pop_back();
    return;
  }
  const float x = middle.x / static_cast<float>(block.men.size());
  block.in_back = (x - front_) * Forward(group.Team) > 1;
  joined_[group.Team - 1] += static_cast<int>(block.men.size());
  changed_ = true;
}

bool BattleOrder::ForgetLost() {
  size_t forgotten = 0;
  for (Block& block : blocks_) {
    forgotten += std::erase_if(block.men, [](const Man& man) { return man.unit->lost; });
  }
  std::erase_if(blocks_, [](const Block& block) { return block.men.empty(); });
  return forgotten > 0;
}

// As many men in each file, who keep about their height.
void BattleOrder::FormFiles(Block& block, int files) {
  block.files = files;
  std::ranges::sort(block.men, std::greater(), [](const Man& man) { return man.seen.y; });
  const size_t count = block.men.size();
  for (size_t i = 0; i < count; ++i) {
    block.men[i].file = static_cast<int>(i * static_cast<size_t>(files) / count);
  }
  const float forward = Forward(block.group->Team) * (block.in_back ? -1.0f : 1.0f);
  std::ranges::sort(block.men, std::greater(),
                    [&](const Man& man) { return man.seen.x * forward; });
}

// The men stand in their order from the front: each takes the first free place of his file, and the
// last of a long file goes to a short one.
void BattleOrder::CloseRanks(Block& block) {
  std::array<int, 32> lengths{};
  for (Man& man : block.men) man.rank = lengths[man.file]++;
  const auto files = std::span(lengths).first(block.files);
  for (;;) {
    const auto [shortest, longest] = std::ranges::minmax_element(files);
    if (*longest - *shortest < 2) return;
    const int from = static_cast<int>(longest - files.begin());
    const auto last = std::ranges::find_if(
        block.men, [&](const Man& man) { return man.file == from && man.rank == *longest - 1; });
    last->file = static_cast<int>(shortest - files.begin());
    last->rank = *shortest;
    std::rotate(last, last + 1, block.men.end());  // behind all others there, too
    --*longest;
    ++*shortest;
  }
}

// Blocks above each other; returns how deep the line is.
float BattleOrder::ArrangeLine(std::vector<Block*>& line, float height, float ahead) {
  std::ranges::sort(line, std::greater(),
                    [](const Block* block) { return HeightKey(*block->group); });
  float natural = 0, deepest = 0;
  for (const Block* block : line) natural += NaturalHeight(*block->group);
  // A few against many stand wider, but never in a thin thread.
  const float stretch = std::clamp(height / std::max(natural, 0.1f), 0.5f, 2.0f);
  float top = middle_.y + natural * stretch / 2;
  for (Block* block : line) {
    const SoldierFormationConfig& formation = FormationOf(*block->group);
    block->height = NaturalHeight(*block->group) * stretch;
    block->top = top;
    block->ahead = ahead + formation.Size.x / 2;
    top -= block->height;
    const int most = std::min(static_cast<int>(block->men.size()), 30);
    const int files = std::clamp(
        static_cast<int>(std::lround((block->height - kBetweenBlocks) / formation.Size.y)), 1,
        most);
    if (files != block->files) FormFiles(*block, files);
    CloseRanks(*block);
    const size_t ranks = (block->men.size() + files - 1) / files;
    deepest = std::max(deepest, static_cast<float>(ranks) * formation.Size.x);
  }
  return deepest;
}

void BattleOrder::Arrange() {
  for (auto& side : lines_) {
    for (std::vector<Block*>& line : side) line.clear();
  }
  std::array<float, 2> natural{};
  for (Block& block : blocks_) {
    const int side = block.group->Team - 1;
    const float height = NaturalHeight(*block.group);
    if (block.in_back) {
      lines_[side][Back].push_back(&block);
    } else if (natural[side] + height <= kRoom) {
      lines_[side][First].push_back(&block);
      natural[side] += height;
    } else {
      lines_[side][Second].push_back(&block);
    }
  }
  const float height = std::max(natural[0], natural[1]);
  std::array<float, 2> depth{};
  for (int side = 0; side < 2; ++side) {
    depth[side] = kBetweenFronts / 2;
    depth[side] += ArrangeLine(lines_[side][First], height, depth[side]);
    if (lines_[side][Second].empty()) continue;
    depth[side] += kBetweenLines;
    depth[side] += ArrangeLine(lines_[side][Second], height, depth[side]);
  }
  for (int side = 0; side < 2; ++side) {
    ArrangeLine(lines_[side][Back], height, depth[1 - side] + kBetweenFronts);
  }
}

void BattleOrder::LeanFront(float seconds) {
  std::array<float, 2> left{};
  for (const Block& block : blocks_) {
    left[block.group->Team - 1] += static_cast<float>(block.men.size());
  }
  for (int side = 0; side < 2; ++side) left[side] /= static_cast<float>(std::max(joined_[side], 1));
  const float wanted = middle_.x + (left[0] - left[1]) * kLean;
  const float step = kLeanSpeed * seconds;
  front_ += std::clamp(wanted - front_, -step, step);
}

Vec2 BattleOrder::Post(const Block& block, const Man& man) const {
  const Vec2 size = FormationOf(*block.group).Size;
  const float forward = Forward(block.group->Team) * (block.in_back ? -1.0f : 1.0f);
  // Every other file stands half a step back, and the first rank surges to and fro.
  float back = block.ahead + size.x * (static_cast<float>(man.rank) + (man.file % 2) * 0.4f);
  if (man.rank == 0) back -= 0.09f * std::sin(time_ * 1.9f * man.pace + man.pace * 40);
  const float file = (static_cast<float>(man.file) + 0.5f) / static_cast<float>(block.files);
  return Vec2{front_ - forward * back, block.top - file * (block.height - kBetweenBlocks)} +
         man.unit->sway;
}

void BattleOrder::MoveMan(const Block& block, Man& man, float seconds, float speed) const {
  const Vec2 way = Post(block, man) - man.seen;
  const float length = way.Length();
  const float forward = Forward(block.group->Team) * (block.in_back ? -1.0f : 1.0f);
  const float step = speed * man.pace * seconds;
  man.seen += length <= step ? way : way * (step / length);
  SoldierUnit& unit = *man.unit;
  unit.stance = man.seen - unit.at;
  const bool walks = length > kAway;
  // Short ways back are gone without turning away from the enemy.
  unit.faces_left = length > 0.6f && way.x * forward < 0 ? way.x < 0 : forward < 0;
  unit.Pose(walks, man.rank == 0 || unit.SoldierType == kArchers);
}

void BattleOrder::Move(float seconds, float speed) {
  time_ += seconds;
  if (ForgetLost() || changed_) Arrange();
  changed_ = false;
  LeanFront(seconds);
  for (Block& block : blocks_) {
    for (Man& man : block.men) MoveMan(block, man, seconds, speed);
  }
}

void BattleOrder::Dissolve() {
  for (Block& block : blocks_) {
    for (Man& man : block.men) man.unit->Settle();
  }
  blocks_.clear();
}

}  // namespace battle
