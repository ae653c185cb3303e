/*
 * Sends each player letters from characters of the story when he reaches certain steps. Write goes
 * through kLetters on each pass, asks every letter not yet noted whether its step is taken, and
 * puts it in the player's mail with a herald's news. The player's notes are the only memory: they
 * hold the counts that some steps read and also which letters are done.
 */
#include <algorithm>

#include "data/rules/buildings.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/people.h"
#include "realm/server/things.h"
#include "tables/heroes.h"
#include "tables/rules.h"

// Those whom the player met in the opening story write to him when he has come another step.
namespace realm {
namespace {

// A palace that isn't built counts as level 0, so letters that wait for a level just stay unsent.
int32_t Palace(const Player& player) {
  const auto found = player.Castle->Buildings.find(DataHelper::building::kHeadquarters);
  return found == player.Castle->Buildings.end() ? 0 : found->second.Level;
}

// Needs a player who has chosen a kingdom. Write turns away those without one before any letter is
// looked at.
int32_t FounderOf(const Player& player) {
  return RowOf<tables::KingdomInfo>(player.Index->KingdomId).Leader;
}

// {0} is the player, {1} the founder of his land, who also writes those that name no sender.
struct Letter {
  // Part of the key under which the letter is noted. Changing it would make the letter new again
  // for everyone who has had it.
  const char* step;  // his notes keep it
  // A plain function pointer, so the tests below can't capture anything and find all they need in
  // the person. He isn't const because reading a count by brackets adds a missing note as 0.
  bool (*is_taken)(Person&);
  const char *sender, *title, *words;
  // Left out by letters that bring nothing; above 0, it is sent along as a gift.
  int32_t food = 0;
};
// When several steps are taken by the same pass, their letters are written in this order.
const Letter kLetters[] = {
    {"first victory", [](Person& person) { return person.notes["did victories"] >= 1; }, "Bé Tí",
     "Con là Tí đây!",
     "{0} ơi, cả làng nghe tin thắng trận rồi! Anh Cả tay vừa lành đã đòi gõ trống mừng. Anh "
     "nói giặc thua đường này sẽ rình đường khác, một mình người canh sao hết. Ở Chiêu mộ có nhiều "
     "bậc tài giỏi lắm, người nhớ mời họ về nhé."},
    {"palace 3", [](Person& person) { return Palace(person.player) >= 3; }, "Mẹ Tí",
     "Ít gạo đầu mùa",
     "Tôi gửi lên phủ gánh gạo mới, ruộng làng năm nay không ai dám đốt nữa. Thằng Tí thấy mái phủ "
     "nhô khỏi lũy tre là đòi đi học chữ. Ngài dựng Viện nghiên cứu đi: có học sĩ thì trai làng "
     "mới thành quân giỏi, mà trẻ con cũng có chỗ nghe giảng.",
     5000},
    {"own soldiers", [](Person& person) { return person.notes["did soldiers"] >= 1; }, "Anh Cả",
     "Người giữ trống trên ải",
     "Tôi là Cả, anh thằng Tí. Đêm đồn cháy, nghe tiếng trống của {0} tôi mới biết mình còn sống. "
     "Nay thành đã có quân luyện riêng, tôi mừng lắm. Quân mới phải ra trận mới cứng tay: ngài xếp "
     "họ vào đội hình rồi đi Xuất chinh một chuyến. Ải này có tôi canh."},
    {"rank 2", [](Person& person) { return person.player.Game->Level >= 2; }, "Già làng",
     "Bát nước vối vẫn để phần",
     "Nghe tin {0} được thăng chức, già nhờ thằng Tí viết hộ mấy chữ mừng. Chức cao thì Tướng phủ "
     "được dựng cao hơn, dưới cờ cũng thêm chỗ cho tướng giỏi. Còn ở làng, người vẫn là khách của "
     "già: khi nào ghé, già lại rót nước vối."},
    {"ten victories", [](Person& person) { return person.notes["did victories"] >= 10; }, "Bé Tí",
     "Con khắc đủ mười vạch rồi",
     "Mỗi trận {0} thắng, con khắc một vạch lên cột đình, hôm nay đủ mười vạch! Anh Cả bảo tới hai "
     "mươi vạch thì {1} gửi thêm thẻ, năm mươi vạch thì ông về với người. Con chừa sẵn chỗ trên "
     "cột rồi đấy."},
    {"palace 5",  // a level before: with it comes what calls her
     [](Person& person) { return Palace(person.player) >= 4 && !Serves(person.player, kTrungNhi); },
     "Triệu Thị Trinh", "Lời hứa bên sông",
     "Ta đã hứa phủ vững thì Trưng Nhị sẽ tới. Nghe tin phủ của {0} sắp xong, nàng đã thắng yên "
     "chờ sẵn. Tướng phủ lên cấp 5, người nhận thưởng việc Phủ lớn là có đủ thẻ, rồi vào Chiêu mộ, "
     "mục Triệu tập mà đón nàng. Trên ải đã có anh Cả lo."},
    {"Trung Nhi", [](Person& person) { return Serves(person.player, kTrungNhi); }, "Trưng Nhị",
     "Ta đã vào thành",
     "Ta tới lúc gà gáy, ngựa buộc ngoài cổng. Dọc đường ghé làng, Bé Tí chạy theo tiễn, dặn {0} "
     "đừng quên nó. Đi xa lâu ngày tay ta cũng cùn: người mở Tướng, chọn ta, chạm mầm cây cạnh "
     "thanh kinh nghiệm mà mời ta ít trà xanh, rồi xếp ta vào đội hình. Trận tới, ta đi cùng."},
    {"founder",
     [](Person& person) {
       return person.player.Heroes->Heroes_.contains(FounderOf(person.player));
     },
     "", "Chung một cờ",
     "Ta đã về dưới cờ của {0}. Đất này ta gây dựng, nay thấy ruộng xanh tường vững thì lòng ta "
     "yên. Việc nước ta đã gác lại, từ nay ta cùng người ra trận: xếp ta vào đội hình, trận khó cứ "
     "để ta đi đầu."}};

void Write(Realm& realm, Person& person, int64_t now) {
  const Player& player = person.player;
  // Leaves before the first pass is noted, so that pass is counted from the time he has a kingdom.
  if (player.Index->KingdomId == 0) return;  // he is still in the story
  // Nobody is told of what he did long ago.
  const bool begins = std::exchange(person.notes["letters"], 1) == 0;
  // On the first pass, steps already taken are noted but not written. Someone who starts with a
  // palace of level 3 never gets that letter, but still gets the one for ten victories if he wins
  // them later.
  for (const Letter& letter : kLetters) {
    const std::string note = fmt::format("letter {}", letter.step);
    // The note is looked at first, so a letter is sent once even if its step is lost and taken
    // again.
    if (person.notes.contains(note) || !letter.is_taken(person)) continue;
    // Noted before the first pass skips the rest, or the old steps would be written about on the
    // next one.
    person.notes[note] = now;
    if (begins) continue;
    const std::string founder = NameOf(RowOf<tables::HeroInfo>(FounderOf(player)).Name);
    // An empty sender stands for the founder, whose name is also the second value put into the
    // words.
    const std::string sender = *letter.sender != '\0' ? letter.sender : founder;
    // The words come from the table and are known only at run time, hence fmt::runtime. Both names
    // are always passed, and words that use only one or neither are still valid. The result is a
    // reference, so the food below is added to the gift of the letter just written.
    Gift& written =
        WriteTo(person, now, sender, letter.title,
                fmt::format(fmt::runtime(letter.words), player.Index->UserName, founder));
    if (letter.food > 0) Fill(written, std::array{1, resource::kFood, letter.food});
    Herald(realm, person, {.news = fmt::format("Thư mới của {}: “{}”", sender, letter.title)});
  }
}

// Has Write called for each person as time passes. Repeated calls do no harm, because the notes
// stop a second letter.
const bool kPassing = RegisterPassing(Write);

}  // namespace
}  // namespace realm
