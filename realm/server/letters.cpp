/*
 * Writes the letters of unplayed people as a beginning with the reader's name, a body and, in
 * friendly letters, a closing line. The writer's id picks one of the hands in kHands, and the
 * reader's GenId picks the lines within it, so nothing is random. Hostile topics skip the hand and
 * get a short, stern beginning instead.
 */
#include "realm/server/letters.h"

#include <algorithm>
#include <array>
#include <functional>
#include <string_view>

#include "data/rules/buildings.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/people.h"
#include "realm/server/things.h"

namespace realm {
namespace {

// How somebody begins and ends: his days go into his letters.
struct Hand {
  // Each beginning needs exactly one "{}" for the reader's name. The endings are inserted as they
  // are and have none. With two beginnings and three endings, a pair returns after six steps of
  // GenId.
  std::array<std::string_view, 2> begins;
  std::array<std::string_view, 3> ends;  // take turns
};
// The hand with the elephants must stay first, because LetterFrom leaves out place 0 for some
// writers.
constexpr Hand kHands[] = {
    {{"Thư của {} tới lúc tôi đang tắm cho voi, phải lau tay mấy lượt mới dám bóc.",
      "Lại có thư của {}, con voi già đánh hơi thấy trước cả tôi."},
     {"Con voi đầu đàn nhà tôi vừa biết quỳ chào khách, hôm nào ngài ghé xem cho vui.",
      "Đàn voi dạo này ăn khỏe, tôi trồng thêm ba sào mía mà vẫn thiếu.",
      "Lũ voi con nghịch quá, vừa giẫm bẹp cái nón của tôi xong."}},
    {{"Được {} nhớ đến là quý lắm, tôi đọc thư dưới đèn hai lượt liền.",
      "Đang dở luống khoai thì có thư của {}, tôi gác cuốc ngồi đọc ngay."},
     {"Ngày trước tôi vác giáo, nay vác cuốc, mà nghe tiếng trống vẫn thấy nóng người.",
      "Trời trở gió là vết thương cũ lại nhức, có thư của ngài cũng đỡ.",
      "Bát canh chua sau trận đánh vẫn là ngon nhất, ngài cứ thử mà xem."}},
    {{"Thuyền vừa cập bến thì có người đưa thư của {}, cả bến xúm lại nghe.",
      "Thư của {} theo thuyền muối về tới bến chiều nay, giấy còn vương mùi biển."},
     {"Nước đang lên, cá nhiều lắm. Ngài ghé thì tôi nướng cá đãi ngài.",
      "Đêm qua tôi kéo được con cá to bằng cái mái chèo, kể chẳng ai tin.",
      "Sông mùa này êm, ngồi câu mà nghĩ chuyện đánh trận cũng hay."}},
    {{"Thư của {} viết hay quá, tôi đem đọc cho lũ học trò nghe.",
      "Tôi cho học trò nghỉ sớm một buổi để ngồi đáp thư của {}."},
     {"Chúng nó cứ hỏi bao giờ ngài ghé chơi, tôi chẳng biết đáp sao.",
      "Tôi đang chép lại chuyện các trận đánh quanh vùng, thế nào cũng có tên ngài.",
      "Có đứa đòi bỏ bút theo ngài ra trận, tôi phải dỗ mãi."}},
    {{"Tay còn ám khói lò rèn, tôi đã vội mở thư của {} ra xem.",
      "Thư của {} tới lúc sắt đang đỏ, tôi rèn xong lưỡi liềm mới dám đọc."},
     {"Tôi vừa rèn xong lưỡi cày. Thời bình thì cày vẫn quý hơn đao.",
      "Lò nhà tôi đỏ lửa suốt đêm, ngài đi qua cứ thấy khói là rẽ vào.",
      "Thép tốt phải qua lửa nhiều lần, người cũng thế ngài nhỉ."}}};

}  // namespace

std::string LetterFrom(const Person& from, const Person& to, const Answer& answer) {
  constexpr std::string_view kHostile[] = {
      "anger",   "threat",       "insult",        "raided",      "spied",         "peace",
      "offence", "between them", "raids counted", "his letters", "striking back", "his guards"};
  const auto before = static_cast<size_t>(to.player.MSG->GenId);
  // Must match the topic names in Answer::about letter by letter, or the answer gets a friendly
  // frame.
  if (std::ranges::find(kHostile, answer.about) != std::end(kHostile)) {
    constexpr std::string_view kBegins[] = {"Thư của {} tôi đọc rồi, xin đáp thẳng.",
                                            "{} đã hỏi thì tôi không giấu.",
                                            "Gửi {}, tôi viết vắn tắt mấy lời."};
    // The beginning is chosen while running, hence fmt::runtime. The words of the answer are an
    // argument and not part of the format, so braces in them do no harm.
    return fmt::format(
        "{}\n{}",
        fmt::format(fmt::runtime(kBegins[before % std::size(kBegins)]), to.player.Index->UserName),
        answer.words);
  }
  // The first of them keeps elephants.
  const size_t first = LevelOf(from.player, DataHelper::building::kElephantFactory) > 0 ? 0 : 1;
  const Hand& hand =
      kHands[first + std::hash<std::string>{}(from.id) % (std::size(kHands) - first)];
  const size_t turn = before % hand.ends.size();
  // Who asks nothing hears more of how one lives.
  const bool is_greeting = answer.about.empty() || answer.about == "greeting";
  return fmt::format("{}\n{}\n{}",
                     fmt::format(fmt::runtime(hand.begins[before % hand.begins.size()]),
                                 to.player.Index->UserName),
                     is_greeting ? hand.ends[(turn + 1) % hand.ends.size()] : answer.words,
                     hand.ends[turn]);
}

}  // namespace realm
