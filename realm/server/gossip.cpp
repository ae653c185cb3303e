/*
 * Chooses a short exchange for two neighbours out of a fixed table. Each line there has a claim, a
 * test of whether a given person can say it of himself. Gossip goes once round the table, prefers
 * the exchange whose opening has been absent from the world chat for longest, and lets WhoCanSay
 * find two different people whose claims hold. The answer then has its facts filled in as told by
 * the one who answers.
 */
#include "realm/server/gossip.h"

#include <algorithm>
#include <string_view>

#include "data/rules/buildings.h"
#include "data/rules/features.h"
#include "realm/messages/chat.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/server/castle_war.h"
#include "realm/server/facts/facts.h"
#include "realm/server/facts/guilds.h"
#include "realm/server/people.h"
#include "realm/server/things.h"
#include "realm/server/tile_war.h"
#include "realm/server/tournament.h"

namespace realm {
namespace {

// Whether somebody can say a line of himself: everybody sees his level and his guild.
using Claim = bool (*)(Realm&, const Person&);
bool IsAnybody(Realm&, const Person&) {
  return true;
}
// The title is a template argument so that each instance is a plain function that fits a Claim,
// which has no room for further data.
template <int32_t title>
bool IsOfLevelFor(Realm&, const Person& who) {
  return who.player.Game->Level >= feature::OpensAtLevel(title);
}
constexpr Claim kSeesArena = IsOfLevelFor<feature::kArenaTitle>,
                kFightsRebels = IsOfLevelFor<feature::kBinhLoanTitle>;
bool FightsOnTiles(Realm&, const Person& who) {
  return who.player.Game->Level >= tile_war::kFromLevel;
}
bool IsInArena(Realm& realm, const Person& who) {
  // The level is tested first, so the arena is searched only for those to whom it is open. Gossip
  // calls tournament::Hold before any claim reads it.
  return kSeesArena(realm, who) && tournament::Find(*realm.arena, who.id) != nullptr;
}
bool MissesArena(Realm& realm, const Person& who) {
  // Not just the opposite of IsInArena: for somebody below the level both are false, as he can't
  // have forgotten to enter.
  return kSeesArena(realm, who) && !IsInArena(realm, who);
}
template <int32_t building>
bool Has(Realm&, const Person& who) {
  return LevelOf(who.player, building) > 0;
}
constexpr Claim kHasElephants = Has<DataHelper::building::kElephantFactory>,
                kHasQuarry = Has<DataHelper::building::kQuarry>;
bool SeeksGuild(Realm&, const Person& who) {
  return who.player.Communication->GuildId == 0;
}
bool HasRoomInGuild(Realm& realm, const Person& who) {
  // A GuildId of 0 means no guild, so that is ruled out before the guild is looked up.
  return !SeeksGuild(realm, who) && RoomIn(GuildOf(realm, who.player.Communication->GuildId)) > 0;
}
bool IsNotOfHolders(Realm& realm, const Person& who) {
  return who.player.Communication->GuildId != castle_war::War::Holder(realm);
}

// A line given by its words alone can be said by anybody, thanks to the default claim.
struct Line {
  std::string_view words;
  Claim is_so = IsAnybody;
};
// Only answers have facts in them, and of those only what was so an hour ago, too: some are told
// later than they were said.
constexpr Line kExchanges[][2] = {
    {{"Cổ Loa giờ hội nào giữ vậy?", IsNotOfHolders}, {"Đang về tay hội {holder} đấy bác."}},
    {{"Có hội nào còn chỗ không các bác?", SeeksGuild}, {"{room}", HasRoomInGuild}},
    {{"Mỏ đá nhà tôi đục mãi chẳng đủ nâng phủ.", kHasQuarry},
     {"Cho thêm người vào mỏ đi bác, đông tay là đủ.", kHasQuarry}},
    {{"Võ đài kỳ này ai đi cùng tôi không?", IsInArena},
     {"Có tôi! Để tôi cho voi ăn xong đã.",
      [](Realm& realm, const Person& who) {
        return IsInArena(realm, who) && kHasElephants(realm, who);
      }}},
    {{"Chợ hôm nay có món nào đáng mua không?"},
     {"Ghé xem thử đi, hàng bớt giá thay luôn, nhanh chân kẻo hết."}},
    {{"Cứ để kho đầy là vàng với lương đứng im, tiếc quá."},
     {"Thì nâng Nhà kho đi bác, để thế phí của giời."}},
    {{"Tượng binh tốn thật, tuyển được một đàn là hết veo lương.", kHasElephants},
     {"Thêm người cày ở Đồng ruộng là lại đầy thôi."}},
    {{"Thanh Đàm vui thật, mười phút lại có một trận.", FightsOnTiles},
     {"Đài gác đông người tranh quá, tôi toàn đi chiếm kho cho lành.", FightsOnTiles}},
    {{"Thủ lĩnh giặc lần nào cũng khỏe, mình tôi đánh đuối lắm.", kFightsRebels},
     {"Cả thiên hạ xúm vào mới hạ nổi mà bác."}},
    {{"Tôi vừa rèn xong bộ giáp, mát cả người!", kSeesArena},
     {"Khoe mãi, lên Võ đài cho biết tay.", kSeesArena}},
    {{"Gom mãi mới đủ thẻ triệu một vị tướng."}, {"Mừng cho bác! Tôi còn thiếu dăm thẻ."}},
    {{"Mưa thuận gió hòa thế này chắc được mùa."}, {"Mong là vậy, lúa tốt thì quân mới no."}},
    {{"Ai hay quên ghi danh Võ đài như tôi không?", MissesArena},
     {"Kỳ nào tôi cũng ghi từ sớm, quên sao được.", IsInArena}},
    {{"Nâng Tướng phủ tốn thật, gom mãi mới đủ."},
     {"Phủ có lên thì nhà khác mới lên theo được mà bác."}},
    {{"Ai đến dò thành mình thì xem ở đâu các bác?"},
     {"Hòm thư báo ngay mà. Vào Đối thủ, Bố phòng thêm quân canh là yên."}},
    {{"Cổ Loa bao lâu lại có một trận nhỉ?"}, {"Cứ hai mươi phút bác ạ, vào Thi tài là thấy."}},
    {{"Hoa mai nhà ai nở chưa?"}, {"Nhà tôi mới hé nụ thôi."}}};

// Who can say the line, from this one on and again from the first; not `but` himself.
const Person* WhoCanSay(Realm& realm, const std::vector<Person*>& talkers, size_t from,
                        const Line& line, const Person* but = nullptr) {
  for (size_t i = 0; i < talkers.size(); ++i) {
    // Wraps round the end: with 5 talkers and from 7 the order is 2, 3, 4, 0, 1. With no talkers
    // the loop doesn't run, so nothing is divided by zero and the result is null.
    const Person* one = talkers[(from + i) % talkers.size()];
    if (one != but && line.is_so(realm, *one)) return one;
  }
  return nullptr;
}

}  // namespace

std::array<Remark, 2> Gossip(Realm& realm, const std::vector<Person*>& talkers, size_t turn) {
  tournament::Hold(realm, realm.Clock());
  std::array<Remark, 2> best;
  // Below the smallest distance there is, so that even an exchange heard in the very last message
  // can be taken when nothing else fits.
  std::ptrdiff_t longest = -1;
  for (size_t i = 0; i < std::size(kExchanges); ++i) {
    const auto& [first, second] = kExchanges[(turn + i) % std::size(kExchanges)];
    const auto& lines = realm.world_chat;
    // Counts the messages since the opening was last said, from the newest: 0 if it is the last
    // one, 2 if two came after it. An opening not found gives the length of the whole chat, which
    // beats any that was found.
    const std::ptrdiff_t ago =
        std::find_if(lines.rbegin(), lines.rend(),
                     [&first](const ChatRecord& one) { return one.ChatContent == first.words; }) -
        lines.rbegin();
    // On a tie the earlier one stays, so among openings not heard at all the turn decides. It also
    // spares the claims for exchanges that could not win.
    if (ago <= longest) continue;
    // The turn moves both starting points by two: with 10 talkers and turn 3 the search for who
    // asks begins at 6, for who answers at 7.
    const Person* asks = WhoCanSay(realm, talkers, 2 * turn, first);
    if (asks == nullptr) continue;
    const Person* answers = WhoCanSay(realm, talkers, 2 * turn + 1, second, asks);
    if (answers == nullptr) continue;
    // Set only once both people are found, so that an exchange nobody can say doesn't block the
    // others.
    longest = ago;
    const Speaker speaker{answers->id, answers->player.Communication->GuildId, Speaker::World};
    // The person who asks is looked up again by id and the result is used unchecked, so the
    // talkers have to be people of this realm.
    best = {{{asks, std::string(first.words)},
             {answers, WithFacts({realm, speaker, *realm.Find(asks->id)}, second.words)}}};
  }
  // If no exchange found its two people, both remarks have a null `who`, which the caller has to
  // check for.
  return best;
}

}  // namespace realm
