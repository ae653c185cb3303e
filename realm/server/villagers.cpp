#include <algorithm>

#include "realm/server/people.h"

namespace realm {
namespace {

constexpr const char* kOfFounders[] = {
    "Ta đã đọc thư, đọc cả những chỗ người gạch đi. Giữ được lòng dân thì thành nào cũng vững. "
    "Cờ của ta luôn về phía người.",
    "Ngựa trạm vừa tới, ta viết vội mấy chữ. Việc lớn cứ làm từng bước, quân có no thì đánh mới "
    "bền. Người cần ta, ta không từ nan."};

// Who writes a second time hears something else.
const Villager kVillagers[] = {
    {"9901",
     "Bé Tí",
     {"Người viết thư cho con thật này! Con đọc cho cả làng nghe rồi, đọc hai lần. Con vẫn giữ chỗ "
      "trên cột đình để khắc trận sau. Người giữ sức nhé!",
      "Lại có thư cho con! Việc gì khó con không biết đâu, người ra kênh Thiên hạ mà hỏi, ở đó ai "
      "cũng giỏi. Con chỉ giỏi khắc cột với lùa vịt thôi."}},
    {"9902",
     "Mẹ Tí",
     {"Tôi nhờ thằng Tí đọc thư cho nghe. Làng vẫn yên, lúa đang lên, ngài đừng lo. Ngài nhớ ăn "
      "cơm cho đúng bữa.",
      "Ngài bận trăm việc mà còn viết cho làng, tôi cất thư trong chum gạo cho khỏi ẩm. Bếp nhà "
      "tôi lúc nào cũng còn lửa, ngài ghé thì có cơm."}},
    {"9903",
     "Anh Cả",
     {"Thư ngài tới ải lúc đổi phiên gác, anh em chuyền tay nhau xem. Trên này mọi sự yên ổn. Có "
      "động, tôi đánh trống ngay.",
      "Đêm qua sương dày, anh em đọc thư ngài cho đỡ buồn ngủ. Tay tôi lành rồi, dùi trống lại cầm "
      "chắc. Ngài cứ yên tâm lo việc thành."}},
    {"9904",
     "Già làng",
     {"Già mắt kém, thằng Tí đọc từng chữ cho nghe. Người còn nhớ tới làng là già vui rồi. Bát "
      "nước "
      "vối vẫn để phần.",
      "Già sống từng này tuổi, thấy ai biết hỏi thì người ấy bền. Ở kênh Thiên hạ nhiều người đi "
      "trước, người cứ hỏi họ, đừng ngại."}},
    {"9905",
     "Triệu Thị Trinh",
     {"Ta nhận được thư rồi. Trên ải gió lớn nhưng lòng quân vững. Người cứ lo cho thành, ta lo "
      "phía này.",
      "Lính trạm phi suốt đêm đưa thư người tới. Giặc có dò sang mấy lượt, thấy cờ ta lại lui. "
      "Người luyện quân cho kỹ, sẽ có lúc ta cần."}},
    {"9906",
     "Trưng Nhị",
     {"Thư người ta gấp nhỏ, cất trong bao kiếm. Ta đã hứa thì không sai hẹn: trống nổi lên là có "
      "ta bên người.",
      "Ta không quen viết dài. Ngựa đã cho ăn, gươm đã mài, người ra trận thì nhớ gọi ta."}},
    {"9907", "Đinh Bộ Lĩnh", {kOfFounders[0], kOfFounders[1]}},
    {"9908", "Lý Công Uẩn", {kOfFounders[0], kOfFounders[1]}},
    {"9909", "Trần Hưng Đạo", {kOfFounders[0], kOfFounders[1]}},
    {"9910", "Lê Lợi", {kOfFounders[0], kOfFounders[1]}},
    {"9911", "Quang Trung", {kOfFounders[0], kOfFounders[1]}}};

}  // namespace

const Villager* FindVillager(std::string_view who) {
  const std::string name = InSmallLetters(who);
  const auto* found = std::ranges::find_if(kVillagers, [&](const Villager& one) {
    return one.id == who || InSmallLetters(one.name) == name || WithoutMarks(one.name) == name;
  });
  return found == std::end(kVillagers) ? nullptr : found;
}

}  // namespace realm
