#include "realm/server/people.h"

// What the home screen asks of the wars, so that it can count down to them.
namespace realm {
namespace {

constexpr int64_t kDay = 86400, kZone = 7 * 3600;

int64_t Today(int64_t now, int hour) {
  return (now + kZone) / kDay * kDay - kZone + hour * 3600;
}

void FetchRooms(Turn& turn, const ask::TdcFetchRooms&) {
  TdcFetchRoomsResponse answer;
  for (const int hour : {9, 12, 15, 18, 21}) {
    answer.NumOfTime.push_back(Today(turn.realm.Clock(), hour));
    answer.NumOfMembers.push_back(hour);
  }
  turn.Answer(answer);
}

const bool kRules = Register({FetchRooms});

}  // namespace
}  // namespace realm
