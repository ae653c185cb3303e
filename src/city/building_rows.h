#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/client_text.h"
#include "models/forward/city.h"

class PlayerState;

// What the screens of the 18 buildings know of each.
namespace buildings {

// Something that grows with the level, in the order of DataHelper::BuildingLevel::brings.
struct Effect {
  ClientText<0> name;
  const char* format;
  bool is_short = false;
};

// What stands behind a building's figure; see BuildingInfoDetailUI.
struct Breakdown {
  struct Term {
    double percent = -1;  // below 0: there is no such bonus
    int64_t amount = 0;   // added to the base
  };
  int64_t base = 0;
  Term chief, staff, level, research, vip, other;
  int32_t popularity = -1;
  float total = 0;
};

struct Land {
  ClientText<0> name;
  std::vector<ClientText<0>> effects;  // as DataHelper::BuildingLandEffect gives them
};

struct Row {
  int32_t id;
  const char* screen;  // its template
  std::vector<Effect> effects;

  // What the building makes with so many workers and so much land.
  float (*value)(const models::Castle& castle, const PlayerState& player, int64_t workers,
                 int64_t land);
  ClientText<1> value_text;

  Breakdown (*breakdown)(const models::Castle& castle, const PlayerState& player);
  std::string (*base_text)(const Row& row, int32_t level);
  const char* total_format = "+{0}/h";
  int32_t research_pos_id = 0;
  int32_t makes = 0;   // the arms made here, by resource; 0: none
  bool saves = false;  // its bonuses are reductions

  std::optional<Land> land;
};

const std::vector<Row>& All();
const Row* Find(int32_t id);  // none when there is no such building

}  // namespace buildings
