#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <random>
#include <span>

#include "data/player/server_clock.h"
#include "data/rules/features.h"
#include "platform/text/unicode.h"
#include "realm/messages/chat.h"
#include "realm/messages/friends.h"
#include "realm/models/activity.h"
#include "realm/models/guild.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/castle_war.h"
#include "realm/server/people.h"
#include "realm/server/war_talk.h"

namespace realm {
namespace {

constexpr size_t kHistory = 50;

// Who lives here without ever being played, and is there now.
std::vector<Person*> Talkers(Realm& realm, const std::string& server) {
  std::vector<Person*> talkers = Neighbours(realm, server);
  std::erase_if(talkers, [&realm](const Person* person) {
    return !person->session.empty() || PresenceOf(*person, realm.Clock()) != 0;
  });
  return talkers;
}

// --- What somebody has said ---

// A word as it was written, and without marks: many write so.
struct Word {
  std::string written, plain;
};

std::vector<Word> WordsOf(std::string_view said) {
  const std::string letters = text::Lower(text::Decompose(said));
  std::vector<Word> words(1);
  for (size_t at = 0; at < letters.size();) {
    const size_t from = at;
    const char32_t code = text::Next(letters, at);
    constexpr char32_t kFirstMark = 0x300, kLastMark = 0x36F, kCrossedD = 0x111;
    const bool mark = code >= kFirstMark && code <= kLastMark;
    const bool letter = (code >= 'a' && code <= 'z') || (code >= '0' && code <= '9');
    if (mark || letter || code == kCrossedD) {
      words.back().written += letters.substr(from, at - from);
      if (!mark) words.back().plain += letter ? static_cast<char>(code) : 'd';
    } else if (!words.back().written.empty()) {
      words.emplace_back();
    }
  }
  if (words.back().written.empty()) words.pop_back();
  return words;
}

// Who writes marks means them: "quán" is no "quân".
bool IsHeardAs(const Word& said, const Word& known) {
  return said.written == known.written || (said.written == said.plain && said.plain == known.plain);
}

bool Holds(const std::vector<Word>& said, std::string_view phrase) {
  return !std::ranges::search(said, WordsOf(phrase), IsHeardAs).empty();
}
bool HoldsOne(const std::vector<Word>& said, std::span<const std::string_view> phrases) {
  return std::ranges::any_of(phrases, [&](std::string_view phrase) { return Holds(said, phrase); });
}

// --- What people answer ---

// "{war}" is the hour of the next war for the castle, "{rank}" the level from which one may fight
// there.
struct Topic {
  std::vector<std::string_view> heard;
  std::vector<std::string_view> answers;
};

// To who only tells something.
const std::vector<Topic>& Manners() {
  static const std::vector<Topic> topics = {
      {{"cảm ơn", "cám ơn", "đa tạ", "đội ơn", "thanks", "thank you", "tks"},
       {"Có gì đâu, tắt lửa tối đèn có nhau mà.", "Ngài khách sáo quá.", "Chuyện nhỏ thôi ngài."}},
      {{"haha", "hihi", "hehe", "kkk", "buồn cười", "cười chết", "cười đau bụng"},
       {"Cười được là khỏe ngài ạ.", "Ngài cười to thế, voi nhà tôi giật cả mình.",
        "Vui thế này mới đáng làm hàng xóm."}},
      {{"đẹp quá", "hay quá", "vui quá", "vui ghê", "thích quá", "tuyệt", "quá đỉnh"},
       {"Ngài khen làm cả xóm vui lây.", "Còn nhiều cái hay lắm, ngài cứ thong thả.",
        "Tôi ở đây lâu rồi mà vẫn thấy thế."}},
      {{"chán quá", "chán ghê", "bực quá", "tức quá", "khó quá", "khó thế"},
       {"Ngài uống chén trà đã, rồi kể tôi nghe vướng chỗ nào.",
        "Ai mới dựng thành cũng vất vả, qua dăm hôm là quen tay."}},
      {{"tạm biệt", "đi ngủ", "nghỉ đây", "ngủ ngon", "bye"},
       {"Ngài nghỉ nhé, mai lại gặp.", "Chào ngài, đi đường bình an."}},
      {{"thắng rồi", "thắng trận", "vô địch", "lên cấp rồi", "thắng to"},
       {"Chúc mừng ngài!", "Giỏi quá, phải đánh trống mừng mới được!", "Mừng cho ngài!"}},
      {{"thua rồi", "thua trận", "mất thành", "bị đánh", "bị cướp"},
       {"Thua keo này bày keo khác ngài ạ.",
        "Ngài mở Đối thủ, Chiến báo: trận nào bị đánh thì có nút Báo thù.",
        "Bổ sung quân rồi đánh lại thôi, ngài nhỉ."}},
      {{"tìm một vị sư phụ", "tìm sư phụ"}, {"Ngài vào Bằng hữu, mục Sư đồ mà xem ai nhận dạy."}},
      {{"tìm một hội", "tìm hội"},
       {"Ngài mở Bang hội, hội nào còn chỗ thì bấm Xin vào nhé.",
        "Bang hội có cả danh sách, ngài chọn hội hợp ý mà xin."}},
      {{"giúp tôi", "giúp với", "giúp mình", "giúp em", "cứu với", "cần giúp"},
       {"Có tôi đây, ngài vướng chỗ nào?", "Ngài cứ hỏi, biết gì tôi chỉ nấy.",
        "Có đây ngài. Ngài cần gì nào?"}},
      {{"chào", "hello", "hi", "alo"},
       {"Chào ngài!", "Chào ngài, chúc ngài được mùa.", "Kìa, chào ngài!", "Chào bạn hàng xóm!"}},
      {{"ok", "oke", "rõ rồi", "hiểu rồi", "biết rồi", "ra thế", "ra vậy"},
       {"Thế nhé ngài, vướng gì lại hỏi.", "Ngài cứ làm thử, không được thì gọi tôi."}}};
  return topics;
}

// To who asks. What is asked for more exactly comes first.
const std::vector<Topic>& Advice() {
  static const std::vector<Topic> topics = {
      {{"online", "còn ai", "ai còn thức", "ai giúp", "có ai không", "ai đây không", "ai ở đó",
        "ai ở đây", "giúp tôi không", "giúp mình không"},
       {"Có tôi đây, ngài vướng chỗ nào?", "Ngài cứ hỏi, biết gì tôi chỉ nấy.",
        "Có đây ngài. Ngài cần gì nào?"}},
      {{"tướng nào trước", "tướng nào nên", "nên nâng tướng", "nâng tướng nào", "luyện tướng nào",
        "nuôi tướng nào", "chọn tướng nào", "dùng tướng nào", "tướng nào mạnh", "tướng nào tốt"},
       {"Ngài nuôi người dẫn Trung quân trước: trận nào cũng đến lượt người ấy.",
        "Ai lực chiến cao nhất thì ngài dồn trà với rượu nếp cho người ấy trước."}},
      {{"nghiên cứu gì", "nghiên cứu cái gì", "nghiên cứu nào", "học gì trước"},
       {"Ngài học Nông thương trước cho kho đầy, rồi đến Quân sự."}},
      {{"trang bị nào", "trang bị gì", "món nào trước", "đồ nào trước", "nên nâng trang bị"},
       {"Đồ của người dẫn Trung quân trước ngài ạ, bắt đầu từ vũ khí."}},
      {{"xây gì", "xây nhà nào", "xây cái gì", "nâng gì", "nâng nhà nào", "nâng cái gì", "nên xây",
        "nên nâng", "nhà nào trước", "gì trước", "cái nào trước", "làm gì đầu tiên"},
       {"Ngài nâng Đồng ruộng trước cho đủ lương, rồi đến Tướng phủ. Phủ lên cấp thì nhà khác mới "
        "mở.",
        "Đồng ruộng trước, Tướng phủ sau. Có lương mới nuôi được quân.",
        "Theo tôi thì Đồng ruộng, xong đến Tướng phủ. Mấy nhà kia đợi phủ lên cấp đã."}},
      {{"là bot", "là máy", "người thật", "người hay máy", "ngài là ai", "bạn là ai", "bác là ai",
        "anh là ai", "bạn tên gì"},
       {"Tôi là dân trong cõi này thôi ngài ạ, chuyện thành trì thì tôi rành.",
        "Người của trò chơi này đấy, ngài hỏi chuyện dựng thành đánh giặc thì tôi đáp được."}},
      {{"chuyện cười", "kể chuyện", "chuyện vui", "biết đùa", "câu đố"},
       {"Voi nhà tôi ăn vụng ba sào lúa, giờ phải kéo cày trả nợ.",
        "Lính mới hỏi: đánh trống to để làm gì? Đội trưởng bảo: để ta khỏi nghe bụng mình đói.",
        "Do thám nhà bên sang dò kho tôi, thấy trống quá lại để lại đấu gạo."}},
      {{"cẩm nang", "hướng dẫn", "sách dạy"},
       {"Cẩm nang ấy à, ngài chạm chân dung mình ở góc trên bên trái là thấy."}},
      {{"đường nào", "ngả nào", "lối nào", "hướng nào", "ra trại nào", "trại nào", "ngả trên",
        "ngả giữa", "ngả dưới", "đường trên", "đường giữa", "đường dưới"},
       {"Ở Cổ Loa ba ngả dài như nhau. Ngài nhìn ngả nào vắng quân địch thì ra ngả ấy.",
        "Ngả nào quân mình đứng đợi đông thì tránh ra, chọn trại khác mà đi cho nhanh."}},
      {{"voi trận", "kỵ tướng"},
       {"Voi trận ở Thanh Đàm đánh một lần chưa ngã. Mỗi trận nó vơi bớt quân, ngài cứ đánh tiếp.",
        "Rủ thêm người cùng phe đánh voi trận, hạ được thì cả phe có quà."}},
      {{"thanh đàm"},
       {"Cứ mười phút lại có trận Thanh Đàm. Ngài ghi danh, đến giờ thì vào.",
        "Ở Thanh Đàm chiếm được tháp với kho thì chiến công lên nhanh lắm."}},
      {{"bình loạn", "thủ lĩnh", "giặc nổi"},
       {"Giặc nổi lên thì ngài vào Thi tài, Bình Loạn. Đánh lần nào có quà lần ấy.",
        "Thủ lĩnh giặc khỏe lắm, cả thiên hạ xúm vào mới hạ nổi. Ngài đánh góp một tay."}},
      {{"có trận", "lịch đánh", "lịch chiến", "lịch trận", "giờ nào đánh", "mấy giờ có"},
       {"Thanh Đàm cứ mười phút một trận, Cổ Loa hai mươi phút. Trận Cổ Loa tới mở lúc {war}.",
        "Giờ của trận nào cũng ghi ở Thi tài. Gần nhất thì {war} đánh Cổ Loa."}},
      {{"cổ loa",        "đánh thành",    "công thành",   "chiếm thành",   "đánh hội",
        "khai chiến",    "chiến tranh",   "bao giờ đánh", "khi nào đánh",  "mấy giờ đánh",
        "bao giờ chiến", "khi nào chiến", "đánh gì",      "đánh trận nào", "đánh trận gì",
        "trận gì",       "trận nào",      "tám giờ",      "8 giờ",         "8h"},
       {"Trận Cổ Loa tới mở lúc {war}, từ cấp {rank} là vào được. Ngài xem ở Thi tài.",
        "{war} này đánh Cổ Loa, hội phải ghi danh trước đấy. Ai từ cấp {rank} thì ra trận được.",
        "Đến {war} là đánh Cổ Loa. Hội ghi danh xong thì ai từ cấp {rank} cũng vào được."}},
      {{"hội viên", "trong hội", "hội mình", "hội ta", "vào hội làm", "vào hội để", "việc hội",
        "giúp hội", "hội cần"},
       {"Mỗi ngày ngài góp một ít ở Bang hội, Đóng góp. Được điểm thì đem vào Nghiên cứu cho hội "
        "mạnh lên.",
        "Góp vàng, góp điểm nghiên cứu, đến {war} thì cùng ra trận Cổ Loa. Việc hội có thế thôi."}},
      {{"võ đài"}, {"Võ đài ghi danh ở Thi tài. Qua vòng loại là được vào vòng sáu mươi tư."}},
      {{"đóng góp", "xu hội", "điểm hội", "cửa hàng hội"},
       {"Đóng góp ở Bang hội thì được điểm. Đem điểm vào Nghiên cứu của hội là có xu hội.",
        "Xu hội có được khi góp điểm vào Nghiên cứu, rồi đổi đồ ở Cửa hàng hội."}},
      {{"bị đánh", "bị cướp", "đình chiến", "bố phòng", "giữ thành"},
       {"Ngài vào Đối thủ, Bố phòng mà xếp quân canh. Bị đánh xong thì được đình chiến một lúc.",
        "Quân canh xếp ở Đối thủ, mục Bố phòng. Đủ quân thì ít ai dám đến."}},
      {{"báo thù", "trả thù"},
       {"Ngài mở Đối thủ, Chiến báo: trận nào bị đánh thì có nút Báo thù."}},
      {{"lên cấp", "uy danh", "tăng cấp", "thăng cấp"},
       {"Thắng trận thì được uy danh, đủ uy danh là lên cấp.",
        "Cứ vào Xuất chinh, hạ mấy trại giặc gần thành trước đã."}},
      {{"vào hội", "xin hội", "hội nào", "bang hội", "lập hội"},
       {"Ngài mở Bang hội, hội nào còn chỗ thì bấm Xin vào.",
        "Hội nào còn chỗ cũng tốt cả, ngài mở Bang hội mà chọn."}},
      {{"khắc chế", "bị khắc", "khắc quân", "quân nào mạnh", "quân gì mạnh", "loại quân nào",
        "loại quân gì", "quân nào tốt", "đánh lại voi", "hạ voi", "chặn ngựa"},
       {"Bộ binh chặn kỵ binh, kỵ binh bắt cung thủ, cung thủ hạ voi, voi giẫm đao binh, đao binh "
        "phá bộ binh.",
        "Không có quân nào mạnh nhất đâu. Gặp voi thì dùng cung, gặp ngựa thì dùng bộ binh."}},
      {{"voi", "tượng binh"},
       {"Voi nuôi ở Trại voi, Tướng phủ cấp 9 mới mở. Có voi rồi thì tuyển tượng binh ở Doanh "
        "trại.",
        "Ngài nâng Tướng phủ lên cấp 9 mà mở Trại voi, rồi học Tượng binh ở Viện nghiên cứu."}},
      {{"ngựa", "kỵ binh"},
       {"Ngựa nuôi ở Trại ngựa, Tướng phủ cấp 7 mới mở. Có ngựa thì tuyển kỵ binh ở Doanh trại."}},
      {{"khiên", "cung tên", "xưởng cung", "đao kiếm", "đao binh", "cung thủ", "bộ binh", "vũ khí",
        "khí giới"},
       {"Khiên, cung, đao mỗi thứ một xưởng. Có đồ rồi vào Doanh trại tuyển quân, một người "
        "một món."}},
      {{"kế sách", "mưu kế", "binh thư", "học kế"},
       {"Mỗi tướng mang được ba kế sách. Ngài mở Tướng, chọn người, vào Kỹ năng mà dạy."}},
      {{"tướng mạnh", "nâng tướng", "luyện tướng", "kinh nghiệm", "tướng lên cấp"},
       {"Tướng ra trận là có kinh nghiệm. Muốn nhanh thì cho uống trà, uống rượu nếp, xem ở Kho "
        "đồ."}},
      {{"sư phụ", "đồ đệ"}, {"Ngài vào Bằng hữu, mục Sư đồ mà xem ai nhận dạy."}},
      {{"nguyên liệu", "vật liệu", "lục thiết", "hoàng thiết", "xích thiết", "tử thiết",
        "hắc thạch", "đá mài", "kiếm sắt", "mua sắt", "sắt ở", "lấy sắt"},
       {"Sắt với đá mài có ở Chợ, mục Nâng cấp. Đánh Thanh Đàm hạ voi trận cũng được đá mài.",
        "Ngài ghé Chợ, mục Nâng cấp. Quà việc hằng ngày cũng hay có."}},
      {{"trang bị", "khảm ngọc", "ngọc khảm", "đục lỗ", "áo giáp"},
       {"Trang bị xem ở Kho đồ. Chạm vào món nào thì nâng cấp, khảm ngọc được món ấy."}},
      {{"tướng", "chiêu mộ", "người tài", "thẻ"},
       {"Muốn có tướng thì vào Chiêu mộ. Gom đủ thẻ của ai, ngài triệu được người ấy.",
        "Thẻ tướng có ở Chiêu mộ, ở chợ và mấy dịp lễ hội."}},
      {{"đá hoa cương", "mỏ đá"}, {"Đá hoa cương lấy ở Mỏ đá. Tướng phủ cấp 4 mới mở được mỏ."}},
      {{"vàng"},
       {"Nâng Phường nghề, cho đủ thợ vào làm là vàng về đều.",
        "Đánh trại giặc ở Xuất chinh cũng được khối vàng."}},
      {{"lương", "lương thực", "thóc", "gạo"},
       {"Đồng ruộng đủ người làm thì kho mới có lương.",
        "Ngài xem lại số người cày ở Đồng ruộng."}},
      {{"ngọc"},
       {"Ngọc thì nhận ở Quà mỗi ngày, với làm việc trong ngày nữa.",
        "Hạ thủ lĩnh giặc ở Bình Loạn cũng được nhiều ngọc."}},
      {{"quân", "lính", "voi chiến", "tượng binh", "kỵ binh", "cung thủ", "đao binh", "bộ binh"},
       {"Quân luyện ở Doanh trại. Loại nào còn khóa thì nghiên cứu ở Viện nghiên cứu trước.",
        "Trước khi đi đánh ngài bấm Bổ sung quân một cái cho chắc."}},
      {{"không nâng", "không xây", "chưa nâng", "chưa xây", "không học"},
       {"Ngài chạm vào công trình ấy, bấm Nâng cấp: thiếu gì thì chữ đỏ ghi rõ.",
        "Hay là Tướng phủ còn thấp? Phủ cao đến đâu thì nhà khác cao đến đó."}},
      {{"dân cư", "người dân", "thiếu dân", "hết dân", "thêm dân", "thiếu người", "thêm người",
        "thêm thợ"},
       {"Dân đông hay ít là do Khu dân cư. Nâng nó lên thì có thêm người đi làm, đi lính."}},
      {{"kho đầy", "nhà kho", "đầy kho"},
       {"Kho đầy thì nâng Nhà kho, hoặc tiêu bớt vào xây dựng kẻo phí."}},
      {{"do thám", "gián điệp"},
       {"Do thám có ở Ty do thám, Tướng phủ cấp 6 mới dựng được. Dò trước rồi hãy đánh."}},
      {{"xuất chinh", "đánh trại", "đánh giặc", "đánh đồn"},
       {"Ngài mở Xuất chinh, đánh từ đồn gần thành trước. So lực chiến hai bên rồi hãy tấn công."}},
      {{"đánh ai", "đối thủ", "cướp"},
       {"Mở Đối thủ mà chọn, ai lực chiến thấp hơn mình thì đánh. Thắng là có vàng với lương."}},
      {{"thua hoài", "thua mãi", "sao thua", "bị thua", "toàn thua", "cứ thua", "đánh không lại",
        "không thắng"},
       {"Ngài đọc lại Chiến báo xem thua ở cánh nào, rồi đổi loại quân cánh ấy.",
        "Bổ sung quân cho đủ đã, rồi xem quân mình có bị khắc không."}},
      {{"lễ hội", "sự kiện", "nhận quà", "có quà", "quà ở"},
       {"Lễ hội với Quà nằm ở mép phải màn hình, chấm đỏ là có cái để nhận."}},
      {{"lượt"}, {"Ba phút hồi một lượt hành quân, lên cấp lại được thêm cả trăm."}},
      {{"xây", "nâng cấp", "công trình", "tướng phủ", "nâng nhà", "mở khóa"},
       {"Ngài chạm vào công trình, bấm Nâng cấp. Còn thiếu gì thì trong ấy ghi rõ."}},
      {{"làm gì", "chơi thế nào", "chơi sao", "bắt đầu", "nhiệm vụ"},
       {"Ngài cứ theo nhiệm vụ ở góc dưới bên trái, xong việc nào có thưởng việc ấy.",
        "Mới đến thì nâng Đồng ruộng trước, rồi đến Tướng phủ."}},
      {{"khỏe không", "ăn cơm chưa", "thế nào rồi", "vui không"},
       {"Tôi vẫn khỏe, được mùa mà. Còn ngài?", "Cũng tàm tạm ngài ạ, kho còn đầy là vui."}}};
  return topics;
}

// To a question about which nobody has any advice.
enum class Place { World, Guild, Alone };
const Topic& WhoKnows(Place place) {
  static const Topic elsewhere = {{},
                                  {"Chuyện ấy tôi không rành. Ngài chạm chân dung mình ở góc trên, "
                                   "mở Cẩm nang thử xem.",
                                   "Câu này khó quá. Cẩm nang có đấy, ngài chạm chân dung mình ở "
                                   "góc trên là thấy."}};
  static const Topic guild = {{},
                              {"Câu này tôi chịu, ngài hỏi hội trưởng nhé.",
                               "Ngài hỏi hội trưởng nhé, hội trưởng rành hơn tôi.",
                               "Để hội trưởng về rồi hỏi, tôi không dám nói liều."}};
  return place == Place::Guild ? guild : elsewhere;
}

// Also without its mark. Who gives thanks "for what you told me" doesn't ask.
bool Asks(std::string_view said, const std::vector<Word>& words) {
  constexpr std::string_view kAlways[] = {
      "thế nào", "làm sao", "ở đâu",    "chỗ nào", "bao giờ",   "khi nào",    "mấy giờ",
      "kiểu gì", "làm gì",  "là gì",    "cần gì",  "bao nhiêu", "tại sao",    "cho hỏi",
      "đâu ra",  "lấy đâu", "kiếm đâu", "mua đâu", "kể chuyện", "người thật", "là bot"};
  constexpr std::string_view kMostly[] = {"sao", "ai",      "nào",      "cách",
                                          "mấy", "chỉ tôi", "chỉ mình", "chỉ em"};
  if (said.find('?') != said.npos || HoldsOne(words, kAlways)) return true;
  if (HoldsOne(words, Manners().front().heard)) return false;
  // "Không" asks at the end, also before a last word of courtesy.
  const std::vector<Word> last(words.end() - std::min<std::ptrdiff_t>(2, std::ssize(words)),
                               words.end());
  return HoldsOne(words, kMostly) || (words.size() > 2 && Holds(last, "không"));
}

std::string WithHour(std::string_view answer, int64_t now) {
  constexpr std::string_view kWar = "{war}", kRank = "{rank}";
  const std::string rank = fmt::to_string(feature::OpensAtLevel(feature::kCoLoaTitle));
  std::string told(answer);
  if (const size_t at = told.find(kRank); at != told.npos) told.replace(at, kRank.size(), rank);
  if (const size_t at = told.find(kWar); at != told.npos) {
    const int64_t minutes =
        (castle_war::NextStart(now) + server_clock::TimeZoneShiftSeconds) / 60 % (24 * 60);
    const std::string hour = fmt::format("{}:{:02}", minutes / 60, minutes % 60);
    if (castle_war::IsTimeOfWar(now)) {
      return fmt::format(
          "Cổ Loa đang đánh đấy, từ cấp {} thì vào Thi tài mà xem! Trận sau mở lúc {}.", rank,
          hour);
    }
    told.replace(at, kWar.size(), hour);
  }
  return told;
}

// The one that was said the longest ago.
std::string_view Choose(const Topic& topic) {
  static std::map<std::string_view, int64_t> said;
  static int64_t turn = 0;
  const std::string_view answer =
      *std::ranges::min_element(topic.answers, {}, [](std::string_view one) { return said[one]; });
  said[answer] = ++turn;
  return answer;
}

// The last sentence that ends with a question mark: what stands before it only leads there.
std::string_view Question(std::string_view said) {
  const size_t end = said.rfind('?');
  if (end == said.npos) return said;
  const size_t before = end == 0 ? said.npos : said.find_last_of(".!?\n", end - 1);
  return said.substr(before == said.npos ? 0 : before + 1, end - before);
}

// None to what needs no answer; a question always has one.
std::string AnswerTo(std::string_view said, int64_t now, Place place) {
  if (said.starts_with("<link=")) return {};  // he shows a battle or a piece of equipment
  const std::vector<Word> words = WordsOf(said);
  const bool asks = Asks(said, words);
  const std::vector<Topic>& topics = asks ? Advice() : Manners();
  for (const std::vector<Word>& part : {WordsOf(Question(said)), words}) {
    const auto fits = std::ranges::find_if(
        topics, [&part](const Topic& topic) { return HoldsOne(part, topic.heard); });
    if (fits != topics.end()) return WithHour(Choose(*fits), now);
  }
  return asks ? std::string(Choose(WhoKnows(place))) : std::string();
}

ChatRecord Said(const Person& who, int64_t at, std::string_view words) {
  return {.CreateAt = at,
          .UserId = who.id,
          .UserName = who.player.Index->UserName,
          .VipLevel = who.player.Game->Vip.Level,
          .ChatContent = std::string(words)};
}

void Keep(std::vector<ChatRecord>& lines, const ChatRecord& line) {
  lines.push_back(line);
  if (lines.size() > kHistory) lines.erase(lines.begin());
}

// Seconds until somebody answers: nobody writes as evenly as a clock.
double Thinks() {
  constexpr double kLeast = 3, kMost = 9;
  static std::minstd_rand chance(std::random_device{}());
  return std::uniform_real_distribution<double>(kLeast, kMost)(chance);
}

// What neighbours say among themselves when it has been quiet, and what another one answers.
constexpr std::string_view kSmallTalk[][2] = {
    {"Kho nhà tôi đầy mất rồi, tiếc quá.", "Nâng Nhà kho đi bác, để thế phí của giời."},
    {"Voi ăn khỏe thật, nuôi được đàn voi là hết veo lương.",
     "Thêm người cày ở Đồng ruộng là lại đầy thôi."},
    {"Trận Thanh Đàm vừa rồi vui ghê!", "Tháp đông người tranh quá, tôi đi chiếm kho cho lành."},
    {"Có ai đánh thủ lĩnh giặc không, mình tôi đuối lắm.", "Đợi tôi bổ sung quân rồi đi cùng."},
    {"Tôi vừa rèn xong bộ giáp, mát cả người!", "Khoe mãi, lên Võ đài cho biết tay."},
    {"Gom mãi mới đủ thẻ triệu một vị tướng.", "Mừng cho bác! Tôi còn thiếu dăm thẻ."},
    {"Mưa thuận gió hòa thế này chắc được mùa.", "Mong là vậy, kho lương nhà tôi cạn đáy rồi."},
    {"Ai hay quên ghi danh Võ đài như tôi không?", "Sáng nào tôi cũng mở Thi tài, quên sao được."},
    {"Tướng phủ nhà tôi sắp lên cấp rồi.", "Mở hội khao cả làng đi chứ!"},
    {"Đêm qua thành tôi bị do thám hai lần.", "Bố phòng thêm quân đi bác, khéo sắp bị đánh."},
    {"Chợ hôm nay có món nào đáng mua không?", "Ghé xem thử đi, tôi vừa tiêu sạch ngọc ở đó."},
    {"Hoa mai nhà ai nở chưa?", "Nhà tôi mới hé nụ thôi."}};

// Also while nobody was there to hear it.
void TalkAmongThemselves(Realm& realm, Person& person, int64_t now) {
  constexpr int64_t kQuiet = 8 * 60, kThinks = 35, kLongAgo = 3 * 3600;
  if (person.session.empty() || realm.world_chat.empty()) return;
  int64_t last = std::max(realm.world_chat.back().CreateAt, now - kLongAgo);
  if (now - last < kQuiet + kThinks) return;
  const auto talkers = Talkers(realm, person.server);
  if (talkers.size() < 2) return;
  while (now - last >= kQuiet + kThinks) {
    const auto turn = static_cast<size_t>(last / kQuiet);
    for (size_t i = 0; i < 2; ++i) {
      last += i == 0 ? kQuiet : kThinks;
      const WorldChatResponse line{.ChatRecord =
                                       Said(*talkers[(2 * turn + i) % talkers.size()], last,
                                            kSmallTalk[turn % std::size(kSmallTalk)][i])};
      Keep(realm.world_chat, line.ChatRecord);
      realm.Push(push::kWorldLine, line);
    }
  }
}

// What others wrote to each player while he was away.
std::map<std::string, std::vector<ChatRecord>>& Letters() {
  static std::map<std::string, std::vector<ChatRecord>> letters;
  return letters;
}

void Whisper(Realm& realm, const Person& to, const ChatRecord& line) {
  if (!realm.IsHere(to)) return Keep(Letters()[to.id], line);
  realm.Push(push::kPrivateLine, {.ChatRecord = line}, &to);
}

// A client that signs in anew has forgotten what its guild said.
void TellAgain(Realm& realm, const Person& to) {
  realm.After(0.5, [&realm, &to] {
    const auto guild = realm.guild_chats.find(to.player.Communication->GuildId);
    if (guild != realm.guild_chats.end()) {
      realm.Push(push::kGuildHistory, {.Records = guild->second}, &to);
    }
    for (const ChatRecord& line : std::exchange(Letters()[to.id], {})) {
      realm.Push(push::kPrivateLine, {.ChatRecord = line}, &to);
    }
  });
}

// To the world, a moment after somebody has spoken there.
void AnswerInTheWorld(Realm& realm, const std::string& server, const std::string& said) {
  const std::string answer = AnswerTo(said, realm.Clock(), Place::World);
  if (answer.empty()) return;
  realm.After(Thinks(), [&realm, server, answer] {
    const auto talkers = Talkers(realm, server);
    if (talkers.empty()) return;
    const auto one = static_cast<size_t>(realm.Clock()) % talkers.size();
    const WorldChatResponse line{.ChatRecord = Said(*talkers[one], realm.Clock(), answer)};
    Keep(realm.world_chat, line.ChatRecord);
    realm.Push(push::kWorldLine, line);
  });
}

// What one calls in the middle of a war, the most exact first. Some ask there for something else.
std::optional<WarQuestion> HeardInWar(std::string_view said) {
  using About = WarQuestion::About;
  static constexpr std::string_view kElsewhere[] = {
      "tướng",   "trang bị", "nghiên cứu", "xây",      "nâng",     "mua",
      "giá bao", "nhận quà", "nhiệm vụ",   "đóng góp", "cẩm nang", "lên cấp"};
  static constexpr std::array<std::string_view, 3> kRoads[] = {
      {"ngả trên", "đường trên", "phía trên"},
      {"ngả giữa", "đường giữa", "ở giữa"},
      {"ngả dưới", "đường dưới", "phía dưới"}};
  static const std::pair<About, std::vector<std::string_view>> kQuestions[] = {
      {About::Help,
       {"cứu", "giúp", "viện binh", "chi viện", "tiếp viện", "hỗ trợ", "yểm trợ", "help"}},
      {About::Road,
       {"đường nào", "ngả nào", "lối nào", "hướng nào", "trại nào", "đi đâu", "ra đâu", "đánh đâu",
        "đánh ô nào", "chiếm ô nào", "chiếm gì", "làm gì"}},
      {About::Men,
       {"bao nhiêu", "còn mấy", "mấy người", "mấy đội", "đông không", "còn ai", "còn đông"}},
      {About::Where, {"ở đâu", "đang đâu", "đứng đâu", "chỗ nào", "ô nào"}},
      {About::Sides,
       {"đánh ai", "ai đánh", "đánh với ai", "hội nào", "phe nào", "địch là ai", "ai là địch"}}};
  const std::vector<Word> words = WordsOf(said);
  if (HoldsOne(words, kElsewhere)) return std::nullopt;
  const auto is_about = [&words](const auto& question) { return HoldsOne(words, question.second); };
  if (is_about(kQuestions[0])) return WarQuestion{About::Help};
  for (int32_t road = 0; road < std::ssize(kRoads); ++road) {
    if (HoldsOne(words, kRoads[road])) return WarQuestion{About::Road, road};
  }
  const auto* found = std::ranges::find_if(kQuestions, is_about);
  if (found == std::end(kQuestions)) return std::nullopt;
  return WarQuestion{found->first};
}

// One of those who are there; in a war, one who fights there.
void AnswerInTheGuild(Realm& realm, const Person& asker, int32_t guild, const std::string& said) {
  const std::optional<WarQuestion> in_war = HeardInWar(said);
  if (in_war && AskComrade(realm, asker, *in_war)) {
    return realm.After(Thinks(), [&realm, &asker, guild, question = *in_war] {
      const auto comrade = AskComrade(realm, asker, question);  // as it is by then
      if (!comrade) return;
      SayInGuild(realm, guild,
                 {.CreateAt = realm.Clock(),
                  .UserId = comrade->id,
                  .UserName = comrade->name,
                  .ChatContent = comrade->words});
    });
  }
  const bool leads = GuildOf(realm, guild).President == asker.id;  // nobody sends him to himself
  const std::string answer = AnswerTo(said, realm.Clock(), leads ? Place::World : Place::Guild);
  if (answer.empty()) return;
  realm.After(Thinks(), [&realm, guild, answer] {
    std::vector<const GMember*> there;
    for (const auto& [id, member] : GuildOf(realm, guild).Members) {
      const Person* person = realm.Find(member.UserId);
      const bool played = person != nullptr && !person->session.empty();
      if (member.Status == 0 && !played) there.push_back(&member);
    }
    if (there.empty()) return;
    const GMember& who = *there[static_cast<size_t>(realm.Clock()) % there.size()];
    SayInGuild(realm, guild,
               {.CreateAt = realm.Clock(),
                .UserId = who.UserId,
                .UserName = who.UserName,
                .ChatContent = answer});
  });
}

ChatRecord Line(const Turn& turn, const std::string& text) {
  const Player& player = turn.player();
  return {.CreateAt = turn.realm.Clock(),
          .UserId = player.Index->UserId,
          .UserName = player.Index->UserName,
          .VipLevel = player.Game->Vip.Level,
          .ChatContent = text};
}

void SignIn(Turn& turn, const ask::ChatLogin& asked) {
  Person* person = turn.realm.Find(asked.user_id);
  if (person == nullptr || turn.token.empty() || person->session != Seal(turn.token)) {
    throw Refusal{"Phiên chơi đã hết hạn.", 3};
  }
  // Its request may come twice.
  const bool signs_in = std::exchange(turn.visit->person, person) != person;
  auto& lines = turn.realm.world_chat;
  if (lines.empty()) {
    const int64_t now = turn.realm.Clock();
    std::vector<Person*> all = Neighbours(turn.realm, person->server);
    std::erase_if(all, [](const Person* one) { return !one->session.empty(); });
    const auto say = [&](size_t who, int64_t ago, std::string_view words) {
      if (who < all.size()) lines.push_back(Said(*all[who], now - ago, words));
    };
    const int32_t holder = castle_war::War::Holder(turn.realm);
    say(3, 9200, "Cổ Loa giờ hội nào giữ vậy?");
    say(6, 9050,
        fmt::format("Hội {}. Ba mặt đánh vào mà tường không đổ.", Guilds(turn.realm)[holder].Name));
    const auto member = std::ranges::find_if(all, [&turn](const Person* one) {
      const Guild& guild = GuildOf(turn.realm, one->player.Index->GuildId);
      return guild.NumOfMember < guild.MaxNumOfMember;
    });
    if (member != all.end()) {
      say(static_cast<size_t>(member - all.begin()), 5400,
          fmt::format("Hội {} còn chỗ, ai vào không?", (*member)->player.Index->GuildName));
    }
    say(1, 3100, "Cho hỏi mỏ đá cần Tướng phủ cấp mấy?");
    say(4, 2900, "Cấp 4 nhé bạn.");
    say(1, 2860, "Đội ơn bác!");
    say(5, 1900, "Chợ đang bớt giá đấy, nhanh chân kẻo hết.");
    say(2, 600, "Võ đài mở ghi danh rồi, ai đi cùng không?");
    say(7, 420, "Để tôi cho voi ăn xong đã.");
  }
  turn.Answer(FetchWorldChatHistoryResponse{.Records = {lines.begin(), lines.end()}});
  if (signs_in) TellAgain(turn.realm, *person);
}

void SayToAll(Turn& turn, const ask::WorldChat& asked) {
  const WorldChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  Keep(turn.realm.world_chat, line.ChatRecord);
  for (const auto& [id, person] : turn.realm.people) {
    if (&person != turn.visit->person) {
      turn.realm.Push(push::kWorldLine, line, &person);
    }
  }
  AnswerInTheWorld(turn.realm, turn.person().server, asked.msg_content);
  turn.Answer(line);
}

void SayToGuild(Turn& turn, const ask::GuildChat& asked) {
  const int32_t guild = turn.player().Communication->GuildId;
  Turn::Require(guild > 0, "Ngài chưa vào hội nào. Mời ngài mở Bang hội mà xin vào.");
  const GuildChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  SayInGuild(turn.realm, guild, line.ChatRecord, turn.visit->person);
  AnswerInTheGuild(turn.realm, turn.person(), guild, asked.msg_content);
  turn.Answer(line);
}

void SayToOne(Turn& turn, const ask::PrivateChat& asked) {
  const PrivateChatResponse line{.ChatRecord = Line(turn, asked.msg_content)};
  const Person* to = &turn.Other(asked.dest_user_id);
  Whisper(turn.realm, *to, line.ChatRecord);
  if (to->session.empty() && PresenceOf(*to, turn.realm.Clock()) == 0) {
    std::string answer = AnswerTo(asked.msg_content, turn.realm.Clock(), Place::Alone);
    // Nobody is left without a word to his first line.
    const bool first = turn.person().notes["wrote " + to->id]++ == 0;
    if (answer.empty() && first) answer = "Tôi đang dở tay chút việc, ngài thứ lỗi nhé.";
    if (!answer.empty()) {
      turn.realm.After(Thinks(), [&realm = turn.realm, to, back = &turn.person(), answer] {
        Whisper(realm, *back, Said(*to, realm.Clock(), answer));
      });
    }
  }
  turn.Answer(line);
}

// Another player's profile.
void FetchOpponentInfo(Turn& turn, const ask::FetchOpponentInfo& asked) {
  const Person* person = Meet(turn.realm, asked.dest_user_id, turn.person().server);
  Turn::Require(person != nullptr, "Không tìm thấy người này ở máy chủ của ngài.");
  turn.Answer(FetchOpponentInfoResponse{.UserInfo = *person->player.Index});
}

void UpdateBlacklist(Turn& turn, const ask::UpdateBlacklist& asked) {
  std::vector<std::string>& list = turn.player().Activity->BlackList;
  const auto place = std::ranges::find(list, asked.dest_user_id);
  if (asked.is_add_action && place == list.end()) {
    const Person* person = turn.realm.Find(asked.dest_user_id);
    list.push_back(asked.dest_user_id);
    list.push_back(person ? person->player.Index->UserName : asked.dest_user_id);
  } else if (!asked.is_add_action && place != list.end()) {
    list.erase(place, place + 2);
  }
}

const bool kRules =
    Register({SignIn, SayToAll, SayToGuild, SayToOne, UpdateBlacklist, FetchOpponentInfo}) &&
    RegisterPassing(TalkAmongThemselves);

}  // namespace

void SayInGuild(Realm& realm, int32_t guild, const ChatRecord& line, const Person* but) {
  Keep(realm.guild_chats[guild], line);
  for (const auto& [id, person] : realm.people) {
    if (&person != but && person.player.Communication->GuildId == guild) {
      realm.Push(push::kGuildLine, {.ChatRecord = line}, &person);
    }
  }
}

}  // namespace realm
