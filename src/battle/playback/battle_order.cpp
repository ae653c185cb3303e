#include "battle/playback/battle_order.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "platform/core/random.h"

namespace battle {
namespace {

constexpr int kRows = 3;
constexpr float kRowHeight = 1.5f;  // men, air, and a portrait over them
constexpr float kBetweenFronts = 0.6f, kBetweenLines = 0.65f;
constexpr float kLineDepth = 1.9f;  // those who wait keep away from the front
constexpr float kLean = 0.9f, kLeanSpeed = 0.12f;
constexpr float kAway = 0.08f;  // so far from his post a man walks

const SoldierFormationConfig& FormationOf(const SoldierGroup& group) {
  return BattleConfigs::Instance().GetFormation(group.SoldierType);
}

// Towards whom a team looks.
float Forward(int team) {
  return team == kAttacker ? 1.0f : -1.0f;
}

}  // namespace

void BattleOrder::Add(const SoldierGroup& group, int turn) {
  Block& block = blocks_.emplace_back();
  block.group = &group;
  block.turn = turn;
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
  middle = middle / static_cast<float>(block.men.size());
  block.y = middle.y;
  block.in_back = (middle.x - front_) * Forward(group.Team) > 1;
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
    if (*longest - *shortest < 2) break;
    const int from = static_cast<int>(longest - files.begin());
    const auto last = std::ranges::find_if(
        block.men, [&](const Man& man) { return man.file == from && man.rank == *longest - 1; });
    last->file = static_cast<int>(shortest - files.begin());
    last->rank = *shortest;
    std::rotate(last, last + 1, block.men.end());  // behind all others there, too
    --*longest;
    ++*shortest;
  }
  // Over whom the portrait floats stands at the top, so that it covers nobody's fight.
  const SoldierGroupHero* hero = block.group->Hero;
  const auto leader = std::ranges::find_if(
      block.men, [&](const Man& man) { return hero != nullptr && man.unit == hero->LeadingUnit; });
  if (leader == block.men.end()) return;
  const int rank = std::min(1, lengths[0] - 1);
  const auto there = std::ranges::find_if(
      block.men, [&](const Man& man) { return man.file == 0 && man.rank == rank; });
  std::swap(leader->file, there->file);
  std::swap(leader->rank, there->rank);
  std::iter_swap(leader, there);
}

// How far from the front the blocks reach that stand at this height.
float BattleOrder::RearAt(Blocks blocks, float y) {
  float rear = kBetweenFronts / 2 - kBetweenLines;
  for (const Block* block : blocks) {
    if (std::abs(block->y - y) < kRowHeight * 0.9f) {
      rear = std::max(rear, block->ahead + block->depth);
    }
  }
  return rear;
}

void BattleOrder::Face(const SoldierGroup* first, const SoldierGroup* second) {
  rivals_ = {first, second};
  --latest_;
  for (Block& block : blocks_) {
    if (block.group == first || block.group == second) block.turn = latest_;
  }
  changed_ = true;
}

// The row of the front in which the next opponent stands; -1 when there is none.
int BattleOrder::RowOfRival(const Block& block) const {
  const int team = block.group->Team;
  if (block.group != rivals_[team - 1]) return -1;
  const auto rival = std::ranges::find(blocks_, rivals_[2 - team], &Block::group);
  return rival == blocks_.end() || rival->in_back || rival->line != 0 ? -1 : rival->row;
}

// Whether an enemy stands in this row of the front.
bool BattleOrder::IsOpposed(int team, int row) const {
  return std::ranges::any_of(blocks_, [&](const Block& other) {
    return other.group->Team != team && !other.in_back && other.line == 0 && other.row == row;
  });
}

// Who stands in this line already keeps his row, unless his next opponent, or the only enemy,
// stands in another one. Elephants have the highest, where they hide nobody.
void BattleOrder::FormLine(Blocks line, int number, int rows) const {
  const auto is_tall = [](const Block* block) { return block->group->SoldierType == kElephants; };
  const auto stays = [&](const Block* block) {
    return block->line == number && block->rows == rows;
  };
  const auto height = [&](int row) {
    return middle_.y + (static_cast<float>(rows - 1) / 2 - static_cast<float>(row)) * kRowHeight;
  };
  std::ranges::sort(line, std::greater(), [&](const Block* block) {
    return std::tuple(is_tall(block), block->turn == latest_, stays(block), block->y);
  });
  std::array<bool, kRows> taken{};
  for (Block* block : line) {
    const int rival = number == 0 ? RowOfRival(*block) : -1;
    const auto effort = [&](int row) {
      float sum = stays(block) && row == block->row ? -5 : std::abs(height(row) - block->y);
      if (number == 0 && !IsOpposed(block->group->Team, row)) sum += 10;
      if (row == rival) sum -= 200;
      if (std::ranges::any_of(line, [&](const Block* other) {
            return other != block && stays(other) && other->row == row;
          })) {
        sum += 50;  // somebody would have to make room
      }
      if (is_tall(block)) sum += static_cast<float>(row) * 100;
      return taken[row] ? sum + 1000 : sum;
    };
    int best = 0;
    for (int row = 1; row < rows; ++row) {
      if (effort(row) < effort(best)) best = row;
    }
    taken[best] = true;
    block->row = best;
    block->line = number;
    block->rows = rows;
    block->y = height(best);
    const SoldierFormationConfig& formation = FormationOf(*block->group);
    const int files = std::min(static_cast<int>(block->men.size()), formation.Lanes);
    if (files != block->files) FormFiles(*block, files);
    CloseRanks(*block);
    const size_t ranks = (block->men.size() + files - 1) / files;
    block->depth = static_cast<float>(ranks) * formation.Size.x;
  }
}

void BattleOrder::Arrange() {
  for (Side& side : sides_) {
    side.before_enemy.clear();
    side.behind_enemy.clear();
  }
  for (Block& block : blocks_) {
    Side& side = sides_[block.group->Team - 1];
    (block.in_back ? side.behind_enemy : side.before_enemy).push_back(&block);
  }
  const size_t facing = std::min(sides_[0].before_enemy.size(), sides_[1].before_enemy.size());
  rows_ = std::clamp(static_cast<int>(facing), rows_, kRows);
  for (Side& side : sides_) {
    std::ranges::sort(side.before_enemy, [](const Block* a, const Block* b) {
      return a->turn != b->turn ? a->turn < b->turn : a < b;
    });
    const Blocks all = side.before_enemy;
    size_t placed = 0;
    for (int number = 0; placed < all.size(); ++number) {
      const int rows = number == 0 ? rows_ : kRows;
      const Blocks line = all.subspan(placed, std::min<size_t>(rows, all.size() - placed));
      FormLine(line, number, rows);
      for (Block* block : line) {
        block->ahead = std::max(RearAt(all.first(placed), block->y) + kBetweenLines,
                                static_cast<float>(number) * kLineDepth);
      }
      placed += line.size();
    }
  }
  for (int side = 0; side < 2; ++side) {
    Blocks line = sides_[side].behind_enemy;
    line = line.first(std::min<size_t>(line.size(), kRows));
    FormLine(line, 0, kRows);
    for (Block* block : line) {
      block->ahead = RearAt(sides_[1 - side].before_enemy, block->y) + kBetweenFronts;
    }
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
  const SoldierFormationConfig& formation = FormationOf(*block.group);
  const float forward = Forward(block.group->Team) * (block.in_back ? -1.0f : 1.0f);
  // Every other file stands half a step back, and the first rank surges to and fro.
  float back =
      block.ahead + formation.Size.x * (static_cast<float>(man.rank) + (man.file % 2) * 0.4f);
  if (!block.in_back) back += room_[block.group->Team - 1];
  if (Strikes(block, man)) back -= 0.09f * std::sin(time_ * 1.9f * man.pace + man.pace * 40);
  const float above = static_cast<float>(block.files - 1) / 2 - static_cast<float>(man.file);
  return Vec2{front_ - forward * back, block.y + above * formation.Size.y} + man.unit->sway;
}

// Those in front, and archers over one line before them.
bool BattleOrder::Strikes(const Block& block, const Man& man) const {
  if (block.in_back) return man.rank == 0;
  if (room_[block.group->Team - 1] > 0) return false;
  return block.group->SoldierType == kArchers ? block.line < 2 : block.line + man.rank == 0;
}

void BattleOrder::MoveMan(const Block& block, Man& man, float seconds, float speed) const {
  Vec2 way = Post(block, man) - man.seen;
  const float forward = Forward(block.group->Team) * (block.in_back ? -1.0f : 1.0f);
  // Who waits for others stays where he has come to.
  if (room_[block.group->Team - 1] > 0 && way.x * forward < 0) way.x = 0;
  const float length = way.Length();
  const bool hurries = block.turn == latest_;
  const float step = speed * man.pace * seconds * (hurries ? 1.5f : 1.0f);
  man.seen += length <= step ? way : way * (step / length);
  SoldierUnit& unit = *man.unit;
  unit.stance = man.seen - unit.at;
  const bool walks = length > kAway;
  // Short ways back are gone without turning away from the enemy.
  unit.faces_left = length > 0.6f && way.x * forward < 0 ? way.x < 0 : forward < 0;
  unit.Pose(walks, Strikes(block, man));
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
