/*
 * Answers questions about guilds from a fixed list of five, which Guilds builds anew for every
 * call, so a change to a returned guild is not kept. FetchList sends one page of it, FetchMine the
 * player's own guild.
 */
#include "realm/server/people.h"

namespace realm {
namespace {

std::vector<Guild> Guilds() {
  const auto guild = [](int32_t id, const char* name, int32_t icon, int32_t members,
                        int32_t glory) {
    Guild one;
    one.Id = id;
    one.Name = name;
    one.Icon = icon;
    one.NumOfMember = members;
    one.MaxNumOfMember = 40;
    one.Glory = glory;
    one.Rank = id;
    one.DataVersion = 1;
    one.ResearchLevel[1] = 3;
    return one;
  };
  return {guild(1, "Lũy Tre", 1, 38, 182000), guild(2, "Bạch Đằng", 2, 35, 164000),
          guild(3, "Sát Thát", 3, 31, 121000), guild(4, "Lam Sơn tụ nghĩa", 4, 24, 88000),
          guild(5, "Hội chợ phiên", 5, 12, 31000)};
}

void FetchList(Turn& turn, const ask::FetchListGuild& asked) {
  const std::vector<Guild> all = Guilds();
  FetchListGuildResponse answer{.BoardSize = static_cast<int32_t>(all.size())};
  // Pages count from 0: page 1 of size 2 starts at index 2 and holds the third and fourth guild. A
  // negative start becomes 0, and a page past the end stays empty.
  const auto begin = static_cast<size_t>(std::max(0, asked.page_num * asked.page_size));
  for (size_t i = begin; i < all.size() && i < begin + static_cast<size_t>(asked.page_size); ++i) {
    answer.ListGuild.push_back(all[i]);
  }
  turn.Answer(answer);
}

void FetchMine(Turn& turn, const ask::FetchMyGuild&) {
  FetchMyGuildResponse answer;
  for (const Guild& guild : Guilds()) {
    // Without a match Guild keeps its default.
    if (guild.Id == turn.player().Communication.GuildId) answer.Guild = Blob(guild);
  }
  turn.Answer(answer);
}

const bool kRules = Register({FetchList, FetchMine});

}  // namespace
}  // namespace realm
