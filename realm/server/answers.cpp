#include "realm/server/answers.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <map>
#include <set>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "platform/text/unicode.h"
#include "realm/server/hearing.h"
#include "realm/server/topics.h"

namespace realm {
namespace {

// To a question about which nobody has any advice, and to a line that needs none.
const Topic kUnknown = {
    "unknown",
    Said::Asked,
    "",
    {"Chuyện ấy tôi không rành, nói liều sợ sai. Việc trong thành thì ngài cứ hỏi: thiếu gì, tìm "
     "gì ở đâu, nên làm gì tiếp.",
     "Câu này tôi chịu. Ngài chạm chân dung mình, mở Cẩm nang xem có không, hay hỏi tôi việc khác.",
     "Tôi chưa hiểu ý ngài. Ngài hỏi ngắn thôi, như “ngựa ở đâu” hay “làm gì tiếp”, tôi đáp được "
     "ngay."}};
// What he names at least says where to look.
const Topic kUnsure[] = {
    {"unknown",
     Said::Asked,
     "là ai",
     {"Người ấy tôi không quen. Ngài gặp tên ở đâu thì chạm vào đó mà xem."}},
    {"unknown",
     Said::Asked,
     "hội",
     {"Câu này tôi không rõ. Việc của hội thì Bang hội ghi cả, hay ngài hỏi hội trưởng."}},
    {"unknown",
     Said::Asked,
     "tướng!, hero",
     {"Câu này tôi không rõ. Ngài mở Tướng, chọn người ấy là thấy cấp, kỹ năng với trang bị."}},
    {"unknown",
     Said::Asked,
     "trang bị, giáp!, vũ khí, món đồ, đồ này/ấy",
     {"Câu này tôi không rõ. Ngài mở Kho đồ, chạm món ấy rồi Xem kỹ là thấy nó được gì."}},
    {"unknown",
     Said::Asked,
     "xây!, nhà này/ấy/nào, thành mình",
     {"Câu này tôi không rõ. Ngài chạm vào nhà ấy trong thành: làm ra gì, nâng cần gì đều ghi ở "
      "đấy."}},
    {"unknown",
     Said::Asked,
     "đánh!, trận, quân!, lính!, giặc",
     {"Câu này tôi không rõ. Ngài chạm chân dung mình, mở Cẩm nang, mục Ra trận mà xem."}}};
const Topic kNothing = {"",
                        Said::Told,
                        "",
                        {"Thế cơ à? Ngài kể nữa đi.", "Vâng, tôi nghe đây ngài.",
                         "Ra thế! Nói chuyện với ngài vui thật."}};

// Who says these would like to hear what helps, if there is anything.
const Phrases kWishes =
    "thiếu, muốn, cần, hết, chưa nhận, thấp quá/thế, chưa có, không có, không đủ, không tuyển, "
    "chậm, ít "
    "quá/thế, yếu, âm, bị trừ, cho xin, cho mình xin, xin đội hình, khoe, ý mình là/hỏi, không làm "
    "được, không bấm/vào/mở được, bấm/vào/mở ~ không được, kẹt, bị/còn khóa, không biết, "
    "chả/chẳng/không hiểu, không thấy "
    "nút/chỗ/mục/mầm, không nâng, không xây, không lên được, không vào được, bị thương, không đánh "
    "nổi/lại, đánh không nổi/lại, xin bạn, xin ít/tí/chút/mấy";

// Also without its mark. Who gives thanks "for what you told me" doesn't ask, and "ai cũng" tells.
bool Asks(std::string_view said, const std::vector<Word>& words) {
  static const Phrases kAlways =
      "thế nào, làm sao, ở đâu, chỗ nào, bao giờ, khi nào, mấy giờ, kiểu gì, từ đâu, làm gì, là "
      "gì, cần gì, bao nhiêu, tại sao, cho hỏi, hỏi về, đâu ra, lấy đâu, kiếm đâu, mua đâu, kể "
      "chuyện, kể mình/ta nghe, kể cho mình/ta, người thật, là bot, đánh ai, tên gì, lúc nào, cách "
      "nào, có cách, bao lâu, how, what, who are";
  static const Phrases kMostly =
      "mạnh chưa, mạnh không, sao, ai, nào, cách, mấy, gì, chỉ/dạy mình, hát ~ nghe, đánh/đi "
      "không, mạnh hơn, hay ~ hơn, hay ~ trước, đánh đâu, đi đâu, đâu rồi, đâu hết, toàn bot";
  static const Phrases kTells = "cảm ơn, cám ơn, đa tạ, đội ơn, xin lỗi, ai cũng";
  if (said.find('?') != said.npos || HoldsOne(words, kAlways)) return true;
  if (HoldsOne(words, kTells)) return false;
  // "Không" and "chưa" ask at the end, also before a last word of courtesy.
  const std::vector<Word> last(words.end() - std::min<std::ptrdiff_t>(2, std::ssize(words)),
                               words.end());
  static const Phrases kDenies = "không, chẳng, có, chưa";
  return HoldsOne(words, kMostly) ||
         (words.size() > 2 && (Holds(last, "không") || Holds(last, "chưa"))) ||
         (Holds(words, "đâu$") && !HoldsOne(words, kDenies));
}

// "Sao Khuê vừa đánh tôi" asks nothing: it is a name.
bool AsksOf(std::string_view said, std::vector<Word> words, std::span<const Thing> things) {
  for (const Thing& thing : things) {
    if (!thing.is_hero || !thing.name.starts_with("Sao ")) continue;
    const auto name = std::ranges::search(words, WordsOf(thing.name), IsHeardAs);
    words.erase(name.begin(), name.end());
  }
  return Asks(said, words);
}

// The castle's, from above. Who names two speaks of his own before the one he asks about.
int32_t RoadIn(const std::vector<Word>& words) {
  static const Phrases kRoads[] = {"ngả/đường/phía/cửa/cổng trên, cửa/cổng/ngả/mặt/phía bắc",
                                   "ngả/đường/ở/về/ra/qua/sang/cửa/cổng giữa",
                                   "ngả/đường/phía/cửa/cổng dưới, cửa/cổng/ngả/mặt/phía nam"};
  for (ptrdiff_t from = std::ssize(words); from-- > 0;) {
    const std::vector<Word> rest(words.begin() + from, words.end());
    const Phrases* road =
        std::ranges::find_if(kRoads, [&rest](const Phrases& one) { return HoldsOne(rest, one); });
    if (road != std::end(kRoads)) return static_cast<int32_t>(road - std::begin(kRoads));
  }
  return -1;
}

// The last sentence that ends with a question mark: what stands before it only leads there.
std::string_view LastQuestion(std::string_view said) {
  const size_t end = said.rfind('?');
  if (end == said.npos) return said;
  const size_t before = end == 0 ? said.npos : said.find_last_of(".!?\n", end - 1);
  return said.substr(before == said.npos ? 0 : before + 1, end - before);
}

// A few words that only name something ask for it, if they remark nothing.
bool IsKeyword(const std::vector<Word>& words) {
  constexpr size_t kFew = 3;
  static const Phrases kRemarks = "quá, thế, ghê, rồi, nhé, nha, này, đấy, luôn, vãi, thật";
  return words.size() <= kFew && !HoldsOne(words, kRemarks);
}

constexpr std::string_view kReturn = "return";
constexpr const char* kCalled = " ấy à? ";  // after the name of a thing that he asks for

bool IsNext(const Topic& topic) {
  return topic.about == "tasks";
}

const Topic* Find(std::string_view said, const std::vector<Word>& words, const Scene& scene) {
  static const Phrases kHelped =
      "cảm ơn ~ giúp, cảm ơn ~ cứu, cảm ơn ~ hỗ trợ, cám ơn ~ giúp, cám ơn ~ cứu, cảm ơn ~ chi "
      "viện";
  std::vector<Said> ways;
  if (AsksOf(said, words, scene.things) || HoldsOne(words, kWishes)) ways.push_back(Said::Asked);
  if (said.find('?') == said.npos) ways.push_back(Said::Told);
  if (ways.front() == Said::Told && IsKeyword(words)) ways.push_back(Said::Asked);
  for (const Said way : ways) {
    for (const auto& part : {WordsOf(LastQuestion(said)), words}) {
      const std::vector<Word> heard = WithoutCourtesy(part);
      const bool helped = HoldsOne(heard, kHelped);
      const auto fits = [&](const Topic& topic) {
        return (topic.said == way || topic.said == Said::Either) &&
               (!topic.in_war || scene.in_war) && !(helped && topic.in_war == WarQuestion::Help) &&
               HoldsOne(heard, topic.heard);
      };
      const auto first = std::ranges::find_if(Topics(), fits);
      if (first == Topics().end()) continue;
      if (first->about != kReturn || way != Said::Asked) return &*first;
      // "Hội nào hợp với người mới quay lại?" asks for a guild. Clauses are heard by themselves.
      const auto other = std::find_if(first + 1, Topics().end(), [&](const Topic& topic) {
        return (topic.said == Said::Asked || topic.of_the_game) && fits(topic);
      });
      if (said.find(',') != said.npos) return &*first;
      return other == Topics().end() || IsNext(*other) ? &*first : &*other;
    }
  }
  return nullptr;
}

// Asks on about what he was just told: he hears the rest of it.
bool AsksOn(const std::vector<Word>& words) {
  static const Phrases kOn =
      "^ở đâu$, ^ở đâu thế/vậy/cơ$, đâu cơ$, ^chỗ nào, ^ở chỗ nào, ^nó ở chỗ nào, ^cái đó/ấy ở "
      "đâu, ^nó ở đâu, ^mua/lấy/kiếm/dùng ở đâu$, ^mua/lấy/kiếm đâu$, ^có phải bạn không, ^phải "
      "bạn không, ^nữa đi, ^tiếp đi, ^nữa$, kể tiếp, nói lại, vừa nói gì, nói gì cơ, ^bao nhiêu$, "
      "^bao nhiêu vậy$, ^mấy$, ^bao nhiêu ngọc$, ^mấy ngọc$, ^rồi sao, rồi sao nữa, ^rồi gì nữa, "
      "^rồi thế nào, ^mất/hết bao lâu, ^bao lâu$, ^xong rồi sao, ^sau đó, ^tiếp theo, ^là sao, "
      "^nghĩa là sao, ^thế nào$, ^còn "
      "gì nữa, ^gì nữa, ^để/dùng làm gì$, ^nó để/dùng làm gì";
  return HoldsOne(words, kOn);
}

// Hasn't found what he was told of, or wants to hear the rest, and names it no more.
bool IsLost(const std::vector<Word>& words) {
  static const Phrases kLost =
      "không thấy, tìm không/chưa ra, vẫn chưa được, bấm ~ không được, bấm vào đâu, thử rồi, vẫn "
      "không được, rồi sao nữa, rồi sao$, ở đâu cơ, nói rõ, chi tiết, cách khác, cách nào "
      "nhanh/khác, vậy thôi, thế thôi, còn gì, ngoài ra";
  return HoldsOne(words, kLost);
}

// What he names. Players call a thing by the first words of its name, and a hero by all of it.
const Thing* Named(const std::vector<Word>& words, std::span<const Thing> things) {
  constexpr ptrdiff_t kClear = 2;
  const Thing* best = nullptr;
  ptrdiff_t most = 0;
  for (const Thing& thing : things) {
    const std::vector<Word> name = WordsOf(thing.name);
    const ptrdiff_t all = std::ssize(name),
                    least = thing.is_hero || thing.is_whole ? all : std::min(all, kClear);
    for (ptrdiff_t count = all; count > most && count >= least; --count) {
      const auto found =
          std::ranges::search(words, std::span(name).first(static_cast<size_t>(count)), IsHeardAs);
      if (found.empty()) continue;
      best = &thing;
      most = count;
    }
  }
  return best;
}

// "Có nên đánh Sao Khuê không" doesn't ask how.
std::vector<Word> WithoutName(const Thing& thing, std::vector<Word> words) {
  const auto name = std::ranges::search(words, WordsOf(thing.name), IsHeardAs);
  words.erase(name.begin(), name.end());
  return words;
}

// Nothing, if he asks for neither the use of a thing nor for the thing: some are called like
// heroes.
std::string Told(const Thing& thing, const std::vector<Word>& said) {
  const std::vector<Word> words = thing.is_hero ? WithoutName(thing, said) : said;
  static const Phrases kUses =
      "có cần không, để làm gì, dùng làm gì, đổi/tiêu ở đâu, đổi gì/đồ, làm gì$, làm gì vậy/thế, "
      "làm gì với, dùng làm/ra sao, dùng kiểu, là gì, là cái/kế/món/đồ/thứ/loại/việc/chức gì, dùng "
      "thế nào, dùng sao, chơi "
      "thế/sao/kiểu, đáng/nên mua, sao phải, sao ~ nên/cần dựng/xây/có, tác dụng, công dụng, ^thế "
      "còn, dùng vào, dùng cho gì/việc, có nên học/mua/dùng, để chi, dùng/mở ở đâu, mở ra gì, có "
      "gì, được gì, ích gì, có ích, dùng/uống khi nào, uống lúc nào, có lợi, khi/lúc nào ~ dùng, "
      "mạnh/tốt/hay/ngon "
      "không, bấm/vào/mở ~ không được";
  static const Phrases kBarely = "^thế nào$, ^là sao$, ^ra sao$, ^sao$, ^là thế nào$, ^có gì hay$";
  static const Phrases kSources =
      "ở đâu, chỗ nào, chưa có, có/còn bán, từ đâu, học sao/thế/kiểu, kiếm, mua, lấy, đâu ra, làm "
      "sao có, làm gì để có, hết, thiếu, cần thêm, bao nhiêu ngọc/tiền, giá, cấp mấy/bao ~ "
      "mở/dựng/xây/có, mình/ta ~ cấp mấy/bao, khi nào, bao giờ, sao chưa có, cần tướng phủ, đâu "
      "rồi, ^đâu";
  static const Phrases kOfHeroes =
      "làm sao có, sao có, sao để có, muốn có, việc gì/nào, chức gì/nào, hợp, coi, lấy, kiếm, mời, "
      "mộ, triệu, thẻ, cấp mấy/bao, chưa về/tới/có, thắng không, mạnh, ở đâu, là ai, tướng, giỏi, "
      "tốt, thế nào, ra sao, dùng, nuôi, lên cấp, vô địch, cách/sao thắng, thắng được/nổi, không "
      "thấy, đủ đánh/sức/thắng, đánh nổi/lại, ra trận, đi đầu, trận nào, năm nào, đâu rồi, bao "
      "nhiêu quân, mấy "
      "quân, mấy/bao_nhiêu người, đông "
      "không, đứng thứ, hạng mấy, đánh sao/kiểu, được không, trước, bao giờ, khi nào, "
      "mấy/bao_nhiêu thẻ, có về/tới/đến/theo, có nhận, còn chỗ, trả/báo thù, vừa/mới đánh, nên "
      "đánh/tấn_công/cướp/phá, hội nào/gì, uy danh";
  static const Phrases kOwned =
      "có/còn mấy/bao_nhiêu, đang có, mình/ta ~ có/còn ~ không, còn ~ mấy/bao_nhiêu";
  if (!thing.owned.empty() && HoldsOne(words, kOwned)) return thing.owned;
  // What else knows better than the thing itself.
  static const Phrases kRising =
      "lên/tăng cấp, kinh nghiệm, mau/nhanh/chóng lên, cấp ~ nhanh/mau, mạnh lên, nuôi ~ "
      "nào/sao/gì/kiểu/cách, cách/sao nuôi";
  if (!thing.raised.empty() && HoldsOne(words, kRising)) return thing.raised;
  static const Phrases kOfOthers =
      "chuyển sinh, gửi/viết thư, nhắn cho, kết bạn với, hội trưởng, trưởng/chủ/phó hội, ai đứng "
      "đầu, nhận cấp, "
      "nhận người cấp, duyệt, xin vào rồi, vừa/đã xin vào, bao_giờ/khi_nào/bao_lâu ~ được nhận, "
      "đánh ~ được bao_nhiêu/mấy vàng/lương, sao/cách/muốn trả/báo thù, sao/cách để trả/báo thù";
  if (thing.is_hero && HoldsOne(words, kOfOthers)) return "";
  static const Phrases kOfContests = "mở/vào/đánh/dự ~ võ_đài/thanh_đàm/cổ_loa/bình_loạn/thi_tài";
  if (!thing.next.empty() && HoldsOne(words, kOfContests)) return "";
  // Who has one asks what comes next, or how heroes get it.
  static const Phrases kOn =
      "đánh dấu, nên/thì/rồi/giờ làm gì, làm gì tiếp/nữa/giờ, mới/vừa nâng/xây, tướng uống/ăn, "
      "uống ~ đâu, uy danh";
  static const Phrases kOfTies =
      "gặp ~ gì/nào/sao, đánh bại, xếp ~ đâu/chỗ, làm sao đánh/hạ, cách đánh/hạ, trang bị, vũ khí, "
      "áo giáp, khắc, "
      "thua, kỹ năng, đánh ~ cách/sao/kiểu, hạ mình, cách/sao/để thắng, thắng được, liên kết, "
      "đứng, đội hình, vị trí, mặc gì/đồ, đồ nào/gì, kế sách, điểm luyện, quân/lính gì/nào, loại "
      "quân/lính";
  if (HoldsOne(words, thing.is_hero ? kOfTies : kOn)) return thing.is_hero ? thing.next : "";
  static const Phrases kNext =
      "mất/hết bao lâu, ^bao lâu, mấy cấp, xây/dựng/nâng ~ không/chưa được, có nên xây/nâng/dựng, "
      "xây/nâng/làm xong, xong "
      "chưa, sao ~ thấp/kém, giờ/nào/lâu ~ xong, còn bao lâu, không/chưa/chẳng/mà "
      "xây/dựng/nâng/lên, không/chưa ~ xây/dựng/nâng/lên ~ được, cần gì, cần/phải có gì, cần những "
      "gì, tốn bao/gì/mấy, hết bao, thiếu gì, lên cấp ~ cần/sao/nào, nâng ~ thế/kiểu/sao, "
      "dựng/xây/nâng cao, sao/cách dựng/xây/nâng, dựng/xây ~ thế/kiểu nào/gì";
  static const Phrases kWho = "là ai, là người nào, chuyện về, kể về, chuyện của, có biết";
  if (thing.is_hero && !thing.source.empty() && HoldsOne(words, kWho)) return thing.source;
  static const Phrases kLocked = "bị/còn khóa, ổ khóa, mở khóa";
  if (!thing.next.empty() && HoldsOne(words, kLocked)) return thing.source;
  if (!thing.is_hero && !thing.next.empty() && HoldsOne(words, kNext)) return thing.next;
  if (HoldsOne(words, thing.is_hero ? kOfHeroes : kUses)) return thing.use;
  if (HoldsOne(words, kSources)) return thing.is_hero ? thing.use : thing.source;
  return HoldsOne(WithoutName(thing, said), kBarely) ? thing.use : "";
}

ptrdiff_t HeroesNamed(const std::vector<Word>& words, std::span<const Thing> things) {
  return std::ranges::count_if(things, [&words](const Thing& thing) {
    return thing.is_hero && !std::ranges::search(words, WordsOf(thing.name), IsHeardAs).empty();
  });
}

// "Lê Lai với Lê Lợi ai giỏi hơn?"
bool Compares(const std::vector<Word>& words, std::span<const Thing> things) {
  static const Phrases kStronger =
      "mạnh/giỏi/khỏe/khoẻ/tốt/xịn/bá/ngon/dễ/khó/yếu hơn, ai hơn, "
      "nên nâng/nuôi/luyện/dùng/chọn/mời, nên đánh/cướp/vào ~ hay";
  static const Phrases kWithHim = "bạn với/và/hay, với/và/hay bạn";
  if (!HoldsOne(words, kStronger)) return false;
  const ptrdiff_t named = HeroesNamed(words, things);
  return named > 1 || (named == 1 && HoldsOne(words, kWithHim));
}

const Topic& Unsure(const std::vector<Word>& words) {
  const auto* known = std::ranges::find_if(
      kUnsure, [&words](const Topic& one) { return HoldsOne(words, one.heard); });
  return known == std::end(kUnsure) ? kUnknown : *known;
}

// What a question is about, before anything is said: a topic or a thing.
struct Subject {
  const Topic* topic = nullptr;
  int32_t road = -1;
  std::string thing = {}, told = {};
  bool operator==(const Subject&) const = default;
};

// "Nên mua Sâm hay Cổ vũ?" asks for the use of both, and names them by their first words.
Subject BothOf(const std::vector<Word>& words, std::span<const Thing> things) {
  static const std::vector<Word> between = WordsOf("hay với và khác");
  static const Phrases kCompares = "khác, nào ~ hơn";  // "Sâm với Cổ vũ khác gì nhau?"
  const bool compares = HoldsOne(words, kCompares);
  const auto at = std::ranges::find_if(words, [compares](const Word& one) {
    return std::ranges::any_of(std::span(between).first(compares ? between.size() : 1),
                               [&one](const Word& known) { return IsHeardAs(one, known); });
  });
  if (at == words.end()) return {};
  const Thing* both[2] = {};
  ptrdiff_t most[2] = {};
  for (const Thing& thing : things) {
    if (thing.is_hero || thing.is_whole) continue;
    const std::vector<Word> name = WordsOf(thing.name);
    for (ptrdiff_t count = std::ssize(name); count > 0; --count) {
      const auto begins = [&](auto from) {
        return std::equal(name.begin(), name.begin() + count, from,
                          [](const Word& known, const Word& one) { return IsHeardAs(one, known); });
      };
      const bool is_first = count <= at - words.begin() && begins(at - count);
      const bool is_second = (count < words.end() - at && begins(at + 1)) ||
                             (count + 1 < words.end() - at && begins(at + 2));
      for (const size_t side : {0, 1}) {
        if (!(side == 0 ? is_first : is_second) || count <= most[side]) continue;
        both[side] = &thing;
        most[side] = count;
      }
    }
  }
  if (both[0] == nullptr || both[1] == nullptr || both[0] == both[1]) return {};
  // Of buildings he asks which to raise.
  if (!compares && std::ranges::any_of(both, [](const Thing* one) {
        return one->next.starts_with("{next level");
      })) {
    return {};
  }
  std::string told, rest;
  for (const Thing* one : both) {
    std::string use = one->use;  // "Trận Cổ Loa: che chở một đội quân mình."
    if (const size_t colon = use.find(": "); colon != use.npos) use.replace(colon, 1, ",");
    const size_t end = std::min(use.find(". "), use.size() - 1) + 1;
    // Where one uses them is said once.
    if (!told.empty() && use.substr(end) != rest) told += rest;
    rest = use.substr(end);
    told += fmt::format("{}{}: {}", told.empty() ? "" : " ", one->name, use.substr(0, end));
  }
  return {.thing = both[0]->name, .told = told + rest};
}

// What who answers tells himself.
const Topic* TaleFor(const std::vector<Word>& words, bool asks, const Scene& scene) {
  if (scene.tales == nullptr) return nullptr;
  const auto tale = std::ranges::find_if(*scene.tales, [&](const Topic& one) {
    return one.said != (asks ? Said::Told : Said::Asked) && HoldsOne(words, one.heard);
  });
  return tale == scene.tales->end() ? nullptr : &*tale;
}

// Of whom they talk, when one only asks how to win.
const Thing* RivalOf(const std::vector<Word>& words, const Scene& scene) {
  constexpr size_t kBrief = 5;
  static const Phrases kHow =
      "sao/cách/để thắng, thắng sao/kiểu/thế, đánh sao/kiểu/thế, khắc sao/kiểu/thế, dùng quân/lính "
      "gì";
  if (words.size() > kBrief || !HoldsOne(words, kHow)) return nullptr;
  const auto rival = std::ranges::find(scene.things, scene.before, &Thing::name);
  return rival != scene.things.end() && rival->is_hero && !rival->next.empty() ? &*rival : nullptr;
}

// What he chooses from is named, and he asks for the use of none of it.
bool IsChoice(const Topic& topic) {
  return topic.about.starts_with("which of two") || topic.about.find(" or ") != topic.about.npos;
}

// "Còn Lê Lai?" asks of him what was just told of another hero.
std::optional<Subject> SameOfAnother(const std::vector<Word>& words, const Scene& scene) {
  constexpr size_t kBrief = 6;
  static const Phrases kAnother = "^còn, ^thế/vậy còn, thì sao$";
  if (words.size() > kBrief || !HoldsOne(words, kAnother)) return {};
  const Thing* hero = Named(words, scene.things);
  if (hero == nullptr || !hero->is_hero) return {};
  const auto before = std::ranges::find(Topics(), scene.before, &Topic::about);
  if (before != Topics().end() && !before->in_war && before->answers.front().starts_with('{')) {
    return Subject{&*before};
  }
  return Subject{.thing = hero->name, .told = hero->name + kCalled + hero->use};
}

bool IsClear(const Subject& subject);
Subject SubjectOf(std::string_view said, const Scene& scene);

// What they talk about isn't named again: "Phải đủ cấp không?" is about the guild he heard of.
std::optional<Subject> AsIfNamed(std::string_view said, const std::vector<Word>& words,
                                 const Scene& scene) {
  static const std::pair<std::string_view, std::set<std::string_view>> kNames[] = {
      {"vào hội",
       {"room", "own guild", "guild's rank", "guild leader", "members here", "guilds",
        "which guild", "guild's use", "level for a guild"}},
      {"Cổ Loa",
       {"castle war",
        "holder",
        "place in war",
        "how often",
        "spoils",
        "way to the war",
        "guild in war",
        "what war",
        "soldiers for war",
        "heroes for war",
        "first steps in the war",
        "winning the castle",
        "keeping the castle",
        "taking the castle",
        "coming early",
        "offer to enlist",
        "enlisting",
        "men for war",
        "what to buy for war",
        "going out to war"}},
      {"Thanh Đàm",
       {"tile war", "spoils of the tiles", "what tile war", "joining on the tiles",
        "tiles without a guild", "first steps on the tiles", "tiles of merit", "winning wars",
        "battle elephants"}},
      {"Võ đài",
       {"hours of the arena", "in the arena", "together to the arena", "prize of the arena"}},
      {"thủ lĩnh giặc", {"rebels", "spoils of the rebels"}},
      {"voi", {"elephants", "his elephants"}},
      {"ngựa", {"horses"}}};
  const auto* found = std::ranges::find_if(
      kNames, [&scene](const auto& one) { return one.second.contains(scene.before); });
  std::string name(found != std::end(kNames) ? found->first : "");
  constexpr size_t kBrief = 5;  // of a thing one asks on in a few words
  const bool names_other = Holds(words, "là ai") && !Holds(words, "^là ai");
  if (words.size() <= kBrief && !names_other &&
      std::ranges::find(scene.things, scene.before, &Thing::name) != scene.things.end()) {
    name = scene.before;
  }
  if (name.empty()) return {};
  name += " ấy";
  if (words.front().bare) name = text::WithoutMarks(text::Lower(name));
  const Scene rest{.in_war = scene.in_war, .things = scene.things, .tales = scene.tales};
  const Subject named = SubjectOf(fmt::format("{} {}", name, LastQuestion(said)), rest);
  // The name alone would have said as much, unless he asks for what one always tells of it.
  static const Phrases kOfIt =
      "mấy giờ, bao giờ, khi nào, lúc nào, bao lâu, ở đâu, cấp mấy/bao, tốn/mất";
  const bool is_of_it = words.size() <= kBrief && HoldsOne(words, kOfIt);
  if (!IsClear(named) || (!is_of_it && named == SubjectOf(name + "?", rest))) return {};
  return named;
}

Subject SubjectOf(std::string_view said, const Scene& scene) {
  const std::vector<Word> words = WordsOf(said);
  const bool asks = AsksOf(said, words, scene.things) || HoldsOne(words, kWishes);
  if (const Topic* tale = TaleFor(WordsOf(LastQuestion(said)), asks, scene)) return {tale};
  const Topic* topic = Find(said, words, scene);
  if (topic == nullptr && asks) {
    if (std::optional<Subject> same = SameOfAnother(words, scene)) return *std::move(same);
  }
  // Here he asks who of them, or for whom, and of nobody by himself.
  const bool chooses_hero =
      topic != nullptr &&
      (topic->about == "place for a hero" ||
       ((topic->about == "leaders of soldiers" || topic->about == "who for which office") &&
        HeroesNamed(words, scene.things) > 1));
  if (chooses_hero) return {topic};
  if (asks && Compares(words, scene.things)) {
    return {&*std::ranges::find(Topics(), "stronger of two", &Topic::about)};
  }
  if (topic != nullptr && IsChoice(*topic)) return {topic};
  const bool asks_place = topic != nullptr && topic->about == "place of a hero";
  if (Subject both = asks && !asks_place ? BothOf(words, scene.things) : Subject();
      !both.told.empty()) {
    return both;
  }
  if (const Thing* thing = asks ? Named(words, scene.things) : nullptr) {
    // "Tôi quên hết. Xuất chinh ở đâu?" has run out of nothing.
    const std::vector<Word> question = WordsOf(LastQuestion(said));
    const std::string told =
        Told(*thing, Named(question, std::span(thing, 1)) != nullptr ? question : words);
    // There one speaks of those who fight, unless he asks how to beat them or of his own hero.
    if (!told.empty() &&
        (!thing->is_hero || !scene.in_war || told == thing->next || !thing->raised.empty())) {
      return {.thing = thing->name, .told = thing->name + kCalled + told};
    }
  }
  if (const Thing* rival = RivalOf(words, scene))
    return {.thing = rival->name, .told = rival->next};
  // "Cái nào tốt hơn?" chooses between those that he has just heard of.
  static const Phrases kWhich = "^cái/loại/món/thứ/bên/trận/đằng nào ~ hơn";
  if (const auto before = std::ranges::find(Topics(), scene.before, &Topic::about);
      before != Topics().end() && IsChoice(*before) && HoldsOne(words, kWhich)) {
    return {&*before};
  }
  if (AsksOn(words) ||
      (topic == nullptr && IsLost(words) && Named(words, scene.things) == nullptr)) {
    const auto thing = std::ranges::find(scene.things, scene.before, &Thing::name);
    if (thing != scene.things.end()) {
      const std::string told = Told(*thing, words);
      return {.thing = thing->name,
              .told = !told.empty()           ? told
                      : thing->source.empty() ? thing->use
                                              : thing->source};
    }
    if (scene.tales != nullptr) {
      const auto tale = std::ranges::find_if(
          *scene.tales, [&scene](const Topic& one) { return one.answers.front() == scene.before; });
      if (tale != scene.tales->end()) return {&*tale};
    }
    const auto before = std::ranges::find(Topics(), scene.before, &Topic::about);
    if (before != Topics().end() && (!before->in_war || scene.in_war)) topic = &*before;
  }
  if (words.empty() && Asks(said, words)) {
    topic = &*std::ranges::find(Topics(), "here", &Topic::about);
  }
  // "Ai mạnh nhất?", "Trại nào trước?" and "Cấp mấy?" mean those that they talk of.
  constexpr std::string_view kOpen[] = {"strongest", "which camp",      "price",
                                        "his level", "price of losing", "what to buy"};
  const bool is_open =
      topic == nullptr ||
      (std::ranges::find(kOpen, topic->about) != std::end(kOpen) && !Holds(words, "bạn"));
  if (is_open && Asks(said, words) && Named(words, scene.things) == nullptr) {
    if (std::optional<Subject> named = AsIfNamed(said, words, scene)) return *std::move(named);
  }
  if (topic == nullptr) topic = AsksOf(said, words, scene.things) ? &Unsure(words) : &kNothing;
  return {topic, topic->in_war ? RoadIn(words) : -1};
}

// Asks for something by itself, not only for company or for the rest.
bool IsClear(const Subject& subject) {
  constexpr std::string_view kVague[] = {"unknown", "here",    "why",     "really",
                                         "meaning", "private", "foreign", "price"};
  return subject.topic == nullptr ||
         (subject.topic->said != Said::Told &&
          std::ranges::find(kVague, subject.topic->about) == std::end(kVague));
}

bool IsTale(const Subject& subject, const Scene& scene) {
  return scene.tales != nullptr && std::ranges::any_of(*scene.tales, [&subject](const Topic& one) {
           return &one == subject.topic;
         });
}

bool IsReturn(const Subject& subject) {
  return subject.topic != nullptr && subject.topic->about == kReturn;
}
bool IsNext(const Subject& subject) {
  return subject.topic != nullptr && IsNext(*subject.topic);
}

// Whom he names or that he is back only leads to what he asks then, but "giờ làm gì" asks on about
// it.
bool OnlyLeadsTo(const std::vector<Subject>& asked, const Subject& subject, const Scene& scene) {
  if (asked.empty() || IsNext(asked.front())) return false;
  return IsTale(subject, scene) || IsReturn(subject);
}

// "Lê Lai giỏi thật. Voi lấy ở đâu?" asks nothing of the hero.
bool OnlyRemarksOn(const Subject& all, std::string_view said, const std::vector<Subject>& asked,
                   const Scene& scene) {
  static const Phrases kMatters =
      "SOLDIERS, voi!, vàng!, lương!, ngọc!, hội!, WARS, thợ!, quân!, lính!, mấy giờ";
  if (asked.size() != 1 || all.thing.empty() || asked.front() == all) return false;
  const std::vector<Word> question = WordsOf(LastQuestion(said));
  const Thing* named = Named(question, scene.things);
  if (named != nullptr) return named->name != all.thing && named->name == asked.front().thing;
  return asked.front().topic != nullptr && HoldsOne(question, kMatters);
}

// What the parts between the marks ask, each once.
std::vector<Subject> AskedBetween(std::string_view marks, std::string_view said, Scene scene) {
  const bool is_whole = marks.find(',') == marks.npos;
  std::vector<Subject> asked;
  bool of_him = false;  // who answers
  for (size_t from = 0; from < said.size();) {
    const size_t end = std::min(said.find_first_of(marks, from), said.size());
    const std::string_view part = said.substr(from, end + 1 - from);
    from = end + 1;
    const std::vector<Word> words = WordsOf(part);
    const bool asks = AsksOf(part, words, scene.things);
    if (words.empty() || (!asks && TaleFor(words, false, scene) == nullptr)) continue;
    // "Xây gì trước, Doanh trại hay Xưởng khiên?" and "Ai giữ đường trên, đường dưới?" ask one
    // thing.
    if (!is_whole && !asked.empty() && !Asks("", words)) continue;
    // "Bác cấp mấy, hội nào?" asks both of him.
    constexpr size_t kBrief = 2;
    const bool goes_on_of_him =
        !is_whole && of_him && words.size() <= kBrief && Holds(words, "nào$");
    of_him = Holds(words, "^bạn") || (of_him && !HoldsOne(words, "mình, ta"));
    const Subject subject =
        SubjectOf(goes_on_of_him ? fmt::format("bạn {}", part) : std::string(part), scene);
    const bool is_clear = IsClear(subject);
    if (!is_clear && !is_whole) continue;
    // Who marks his questions means only those, but he may still talk of what the other one loves.
    const bool is_marked = said.find('?') == said.npos || part.ends_with('?');
    if (is_whole && !is_marked && !IsTale(subject, scene)) continue;
    // A sentence may ask several things, or one that only all or the end of it tells.
    std::vector<Subject> found = {subject};
    if (is_whole) {
      const std::vector<Subject> clauses = AskedBetween(",;", part, scene);
      const bool is_told = std::ranges::find(clauses, subject) != clauses.end();
      if (!is_clear || is_told || clauses.size() > 1 || OnlyLeadsTo(clauses, subject, scene))
        found = clauses;
    }
    for (const Subject& one : found) {
      const bool is_told = std::ranges::any_of(asked, [&one](const Subject& other) {
        return other == one || (!one.told.empty() && other.told.ends_with(one.told));
      });
      if (is_told) continue;
      const bool goes_on = !asked.empty() && !one.thing.empty() && asked.back().thing == one.thing;
      asked.push_back(one);
      const std::string called = one.thing + kCalled;
      if (goes_on && one.told.starts_with(called)) asked.back().told.erase(0, called.size());
    }
    if (asked.empty()) continue;
    scene.before = asked.back().topic != nullptr ? asked.back().topic->about : asked.back().thing;
  }
  if (asked.size() > 1 &&
      std::ranges::none_of(asked, [](const Subject& one) { return IsNext(one); })) {
    std::erase_if(asked, IsReturn);
  }
  return asked;
}

Answer Say(const Subject& subject) {
  if (subject.topic == nullptr) return {subject.thing, subject.told};
  const Topic& topic = *subject.topic;
  if (!topic.answers.empty()) {
    return {std::string(topic.about), std::string(SaidLongestAgo("", topic.answers))};
  }
  return {std::string(topic.about), "", WarQuestion{*topic.in_war, subject.road}};
}

// "12.000 ngọc" ends no sentence.
std::string WithPlainNumbers(std::string_view said) {
  const auto is_digit = [said](size_t at) {
    return at < said.size() && std::isdigit(static_cast<unsigned char>(said[at])) != 0;
  };
  std::string plain;
  for (size_t at = 0; at < said.size(); ++at) {
    const bool divides = (said[at] == '.' || said[at] == ',') && at > 0 && is_digit(at - 1);
    if (!divides || !is_digit(at + 1)) plain += said[at];
  }
  return plain;
}

// "Mấy giờ đánh và nên giữ ngả nào?" asks two things, "Lê Lai và Lê Lợi ai giỏi hơn?" one.
std::string WithClauses(std::string said) {
  static const std::string kDecomposed = text::Decompose(" và ");  // once a name was taken out
  for (const std::string_view both :
       {std::string_view(" và "), std::string_view(kDecomposed), std::string_view(" va ")}) {
    for (size_t at = 0; (at = said.find(both, at)) != said.npos; ++at) {
      constexpr std::string_view kMarks = ",;.!?\n";
      const size_t before = said.find_last_of(kMarks, at), rest = at + both.size();
      const size_t begin = before == said.npos ? 0 : before + 1;
      const auto asks = [](std::string_view part) { return Asks("", WordsOf(part)); };
      if (asks(said.substr(begin, at - begin)) &&
          asks(said.substr(rest, said.find_first_of(kMarks, rest) - rest))) {
        said.replace(at, both.size(), ", ");
      }
    }
  }
  return said;
}

// "Cảm ơn Sao Khuê! Mấy giờ đánh?" asks nothing of whom it thanks.
std::string_view AfterCourtesy(std::string_view said) {
  static const Phrases kCourtesy =
      "cảm/cám/đội ơn, đa tạ, ^chào, ^xin chào, ^mình chào, ^thưa, ^hội trưởng ơi, ^hội trưởng$";
  const size_t end = said.find_first_of(",.!\n");
  if (end == said.npos) return said;
  const std::string_view first = said.substr(0, end), rest = said.substr(end + 1);
  const std::vector<Word> words = WordsOf(first), others = WordsOf(rest);
  const bool is_only_kind = HoldsOne(words, kCourtesy) && !Asks(first, words);
  return is_only_kind && !others.empty() && Asks(rest, others) ? rest : said;
}

// "Tôi hỏi voi chứ có phải ngựa đâu" asks for the first, and only there. Empty when nobody is set
// right.
std::string SetRight(std::string_view said) {
  static const std::vector<Word> asked = WordsOf("hỏi"), but = WordsOf("chứ"),
                                 denied = WordsOf("phải");
  const std::vector<Word> words = WordsOf(said);
  const auto ask = [&words](auto from, auto to) {
    std::string meant = words.front().bare ? "cho hoi" : "cho hỏi";
    for (auto word = from; word != to; ++word) meant += " " + word->written;
    return meant + "?";
  };
  // "Không, mình hỏi Võ đài", "Mình hỏi Võ đài mà".
  static const Phrases kAgain = "^không ~ mình/ta hỏi, ^mình/ta hỏi ~ mà$",
                       kNothingNew = "hỏi cái/chuyện/việc/thế/vậy/gì/một, hỏi$, hỏi mà$";
  if (said.find('?') == said.npos && HoldsOne(words, kAgain) && !HoldsOne(words, kNothingNew)) {
    const auto hears = [](const Word& one) { return IsHeardAs(one, asked.front()); };
    return ask(std::ranges::find_if(words, hears) + 1,
               words.end() - (HoldsOne(words, "mà$") ? 1 : 0));
  }
  const auto find = [&words](auto from, const std::vector<Word>& known) {
    return std::find_if(from, words.end(),
                        [&known](const Word& one) { return IsHeardAs(one, known.front()); });
  };
  constexpr ptrdiff_t kBetween = 2;  // "chứ có phải", "chứ không phải"
  const auto begin = find(words.begin(), asked), end = find(begin, but), no = find(end, denied);
  if (no == words.end() || no - end > kBetween || end - begin < 2) return "";
  return ask(begin + 1, end);
}

// "Ta muốn mời Dương Vân Nga. Thẻ của bà ở đâu?" asks for hers: her name stands in its place.
std::string WithWhoIsMeant(std::string said, std::span<const Thing> things) {
  const std::string_view question = LastQuestion(said);
  const auto from = static_cast<size_t>(question.data() - said.data());
  const Thing* named = Named(WordsOf(std::string_view(said).substr(0, from)), things);
  if (named == nullptr || !named->is_hero || Named(WordsOf(question), things) != nullptr) {
    return said;
  }
  for (const std::string_view who : {"của bà", "của ông", "bà ấy", "ông ấy", "người ấy"}) {
    const size_t at = said.find(who, from);
    if (at == said.npos) continue;
    said.replace(at, who.size(), (who.starts_with("của") ? "của " : "") + named->name);
    break;
  }
  return said;
}

}  // namespace

std::vector<Answer> AnswersTo(std::string_view written, const Scene& scene) {
  if (const std::string meant = SetRight(written); !meant.empty()) return AnswersTo(meant, scene);
  const std::string plain =
      WithWhoIsMeant(WithClauses(AsYoungsterSays(WithPlainNumbers(written))), scene.things);
  const std::string_view said = AfterCourtesy(plain);
  const std::vector<Subject> asked = AskedBetween(".!?\n", said, scene);
  if (asked.size() < 2) {
    const Subject all = SubjectOf(said, scene);
    const bool leads = (all.topic != nullptr && all.topic->about == kUnknown.about) ||
                       IsTale(all, scene) || (!asked.empty() && IsTale(asked.front(), scene)) ||
                       OnlyLeadsTo(asked, all, scene) || OnlyRemarksOn(all, said, asked, scene);
    return {Say(leads && !asked.empty() ? asked.front() : all)};
  }
  std::vector<Answer> answers(asked.size());
  std::ranges::transform(asked, answers.begin(), Say);
  return answers;
}

std::string_view SaidLongestAgo(std::string_view to, std::span<const std::string_view> ways) {
  static std::map<std::string, int64_t> said;
  static int64_t turn = 0;
  const auto last = [to](std::string_view way) -> int64_t& {
    return said[fmt::format("{} {}", to, way)];
  };
  const std::string_view way = *std::ranges::min_element(ways, {}, last);
  last(way) = ++turn;
  return way;
}

std::optional<Call> Addressed(std::string_view said, std::string_view name) {
  const auto lower = [](std::string_view text) { return text::Lower(text::Decompose(text)); };
  const std::string line = lower(said), written = lower(name);
  std::string plain;
  for (const Word& word : WordsOf(name)) plain += (plain.empty() ? "" : " ") + word.plain;
  const auto call = [&line](const std::string& one, size_t at) -> std::optional<Call> {
    constexpr std::string_view kYou = " b ";
    if (one.empty() || at == line.npos) return std::nullopt;
    const size_t end = at + one.size();
    const auto is_letter = [&line](size_t i) {
      const auto byte = static_cast<unsigned char>(i < line.size() ? line[i] : ' ');
      return std::isalnum(byte) || byte >= 0x80;
    };
    if ((at > 0 && is_letter(at - 1)) || is_letter(end)) return std::nullopt;
    // "Ai ra giúp Lão Gạo với" calls the others, and "tướng Hoa Lư" are those of a land.
    static const Phrases kHelp = "giúp$, cứu$, đỡ$, tướng$, đất$, xứ$, vùng$";
    if (HoldsOne(WordsOf(std::string_view(line).substr(0, at)), kHelp)) return std::nullopt;
    return Call{at, line.substr(0, at) + std::string(kYou) + line.substr(end)};
  };
  if (const auto called = call(written, line.find(written))) return called;
  if (const auto called = call(plain, line.find(plain))) return called;
  // "Anh Kèo ơi" calls Chú Kèo, too, and so does "anh Kèo"; "hội anh đông" calls nobody.
  const std::string last = written.substr(written.rfind(' ') + 1);
  if (const auto called = call(last, line.find(last + lower(" ơi")))) return called;
  const std::string cased = text::Decompose(said), whole = text::Decompose(name);
  const size_t at = cased.find(whole.substr(whole.rfind(' ') + 1));
  return at != cased.npos && Holds(WordsOf(std::string_view(cased).substr(0, at)), "bạn$")
             ? call(last, at)
             : std::nullopt;
}

}  // namespace realm
