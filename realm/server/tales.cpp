/*
 * Builds for each villager the list of topics that he can speak of beyond the common ones, each
 * with the phrases it listens for and the text it tells. TalesOf, the only function here that
 * others can call, joins tales about the village, deeds of founders, what a hero says of himself,
 * the villager's own tales and those shared by all, then keeps the list by id. The order in which
 * they are joined puts the particular before the general. What changes with time stands in braces
 * in the texts and is filled in when somebody speaks, so a kept list doesn't grow stale.
 */
#include "realm/server/tales.h"

#include <algorithm>
#include <map>

#include "data/player/server_clock.h"
#include "realm/server/facts/facts.h"
#include "realm/server/people.h"
#include "tables/heroes.h"

namespace realm {
namespace {

// What the opening story leaves open.
Topic Tale(const char* heard, std::string_view told) {
  // All tales go under the one about, kTale, which is why SubjectAfter in speaker.cpp goes by
  // their words instead. The text arrives as a view: pass literals, as the callers here do,
  // because the lists live as long as the process.
  return {kTale, Said::Asked, heard, {told}};
}
// To who asks nothing, too: nobody leaves a present without a word.
Topic Thanks(const char* heard, std::string_view told) {
  return {kTale, Said::Either, heard, {told}};
}

// For what a player tells rather than asks. Said::Told keeps "thắng trận rồi" apart from the
// question "thắng mấy trận", which has a Tale of its own.
Topic Cheers(const char* heard, std::string_view told) {
  return {kTale, Said::Told, heard, {told}};
}

// What Mẹ Tí has on her hearth: another dish each day.
std::string MealOfToday(const Talk& talk) {
  // The place in this list decides the day, so adding or moving a dish also changes what is cooked
  // today. The length is taken from the array and needs no change elsewhere.
  constexpr std::string_view kMeals[] = {"canh cua rau đay với cà muối", "cá kho với dưa chua",
                                         "canh bí với tép rang", "rau muống luộc chấm tương",
                                         "canh rau ngót với trứng vịt"};
  constexpr int64_t kDay = 86400;
  // The shift is added before dividing, so that the dish changes at midnight of that time zone and
  // not of the bare clock. Day 20003 gives 20003 % 5 = 3, "rau muống luộc chấm tương"; day 20005
  // starts again with the first. The sum must not be negative, as % would then give an index
  // before the array.
  const int64_t day = (talk.realm.Clock() + server_clock::TimeZoneShiftSeconds) / kDay;
  return std::string(kMeals[day % std::ssize(kMeals)]);
}
// Defined for the sake of its initializer, which enters the name in braces among the facts when
// the program starts. The value itself needn't be read. Without this line the texts of Bé Tí, Mẹ
// Tí and the shared one about the hearth would have nobody to name their dish; with it, all three
// name the same one on the same day.
const bool kFacts = RegisterFacts({{"{meal of today}", MealOfToday}});

// Neighbouring literals are joined with nothing between them, so the blank at the end of a line
// belongs to the phrase: "thoát " and "khỏi/được" make "thoát khỏi/được". Used twice, by Anh Cả,
// who tells of the fire as his own escape, and in the shared tales, which tell it about him.
constexpr const char* kFire =
    "đồn cháy, cháy đồn, đốt đồn, khỏi đồn, trong đồn, đám cháy, biển lửa, thoát "
    "khỏi/được/ra/chết/nạn/thân, thoát ~ nào/sao, sống sót, còn sống, đêm ấy/đó";
// Every villager has an answer to this, the founders through their common list. The word for being
// well is listed in both spellings, "khỏe" and "khoẻ", so a new phrase with it should come in both
// too.
constexpr const char* kHealth =
    "bị thương, khỏe không, mệt không, khoẻ không, có khỏe, có khoẻ, khỏe chưa, khoẻ chưa, có sao "
    "không, vết thương, đỡ đau, đỡ/khỏi/lành chưa, dạo này ~ sao/nào";
// Besides YOU it holds "già" and "tí", by which two of the villagers speak of themselves. The
// founders answer it with "{own coming}", as the question where they are is for them the question
// when they come.
constexpr const char* kWhere = "YOU/già/tí ở đâu, YOU/già/tí đang/sống ở, YOU/già/tí đang đâu";
// Only for those who are yet to join the player. The word for the time may stand before the person
// or after, hence the first two phrases with the same words turned round. Questions about missing
// cards and victories belong here as well, since "{own coming}" answers them all.
constexpr const char* kComing =
    "giờ/nào/lâu ~ bạn/bà/ông/nàng/cô ~ tới/đến/về/sang, bạn/bà/ông/nàng/cô ~ giờ/nào ~ "
    "tới/đến/về/sang, mời/rước/đón bạn/bà/ông/nàng/cô, bạn/bà/ông/nàng/cô ~ tới/đến/về ~ "
    "không/chưa, mời/rước/đón/triệu được bạn/bà/ông/nàng/cô, sao chưa thấy/tới/đến/về, "
    "bạn/bà/ông/nàng/cô đâu rồi, thẻ ~ bạn/bà/ông/nàng/cô, trận nữa ~ bạn/ông, thắng mấy/bao_nhiêu "
    "~ trận, đủ thẻ, thẻ đâu, chưa có thẻ, để bạn/ông/bà/nàng ~ tới/đến/về, còn/cần mấy/bao_nhiêu "
    "~ trận, thiếu/còn/có mấy/bao ~ thẻ, cấp mấy/bao ~ bạn/bà/ông/nàng/cô ~ tới/đến/về";
// The broadest request, which names no event. TalesOf looks for exactly this string to find where
// the shared tales go in, so the entries that use it must take the constant and not a longer
// phrase of their own.
constexpr const char* kStory = "kể ~ nghe, kể chuyện, kể về, kể lại";

// Gives a reference into a static table, built at the first call and never changed afterwards, so
// TalesOf can copy from it at any time.
const std::vector<Topic>& OwnTales(const Villager& villager) {
  // Within a list the narrow topic stands above the broad one that shares its words: "vịt & tên"
  // above "vịt", and learning to drum above "trống, dùi". For 9905 "chưa có thẻ" is both in the
  // topic told with "{Trung Nhi}" and in kComing further down, so moving these entries can change
  // which of them a line meets first. New topics should be put in with that in mind.
  static const std::map<std::string_view, std::vector<Topic>> own = {
      {"9901",
       {Tale("khắc ~ chưa/không/rồi/mấy/bao, khắc vạch, mấy/bao_nhiêu vạch",
             "Con khắc ngay rồi, mỗi trận thắng một vạch, cả làng xúm lại đếm! {founder}"),
        Tale("hát",
             "Con hát bài lùa vịt nhé: “Vịt ơi vịt, lội qua sông, nghe trống đồng thì về!” Mẹ bảo "
             "con hát to hơn cả đàn vịt."),
        Tale("vịt & tên", "Con đầu đàn tên là Trống, vì nó kêu to nhất làng!"),
        Tale("tuổi", "Mẹ bảo con cao bằng cái trống rồi, còn mấy tuổi thì con đếm hay nhầm lắm!"),
        Tale("hôm nay ~ con/tí/em ~ làm gì, con/tí/em ~ đang ~ gì",
             "Sáng con lùa vịt ra sông, trưa ra cột đình ngồi, nghe trống thắng trận là con khắc "
             "ngay một vạch!"),
        Tale("anh cả ~ thích/ăn, anh cả ~ gửi",
             "Anh Cả thích cơm nắm mẹ con gói, nguội vẫn ngon! Người khỏi gửi gì, thắng thêm một "
             "trận là anh vui nhất."),
        Tale("anh ~ tên ~ gì, tên anh, tên ~ anh cả",
             "Anh là con cả nên cả làng gọi Anh Cả, quen rồi chẳng ai gọi tên khác!"),
        Tale("anh ~ theo ta/tôi, anh ~ ra trận",
             "Anh Cả phải ở lại giữ trống! Người ra trận, anh nổi trống là năm xứ cùng tới giúp."),
        Tale("anh ~ về nhà/làng/thăm, giờ/nào/lâu ~ anh ~ về",
             "Hết phiên gác là anh Cả về! Anh ăn hết nồi cơm của mẹ con rồi lại lên ải với trống."),
        Tale("sợ giặc/không",
             "Đêm ấy con sợ lắm, mà trống nổi lên là con hết sợ! Giờ có người giữ thành rồi."),
        Tale("lên/vào/tới thành ~ chơi/không",
             "Con muốn lắm! Mẹ bảo gặt xong thì cho con lên xem phủ của người."),
        Tale("thích ăn, thích món",
             "Con thích cơm nắm muối vừng của mẹ! Hôm nào con bắt được cá thì có thêm nồi cá kho."),
        Tale("nấu, ăn gì, món/cơm gì, ăn/cơm ~ chưa",
             "Hôm nay mẹ con nấu {meal of today}! Con ăn ba bát rồi mới ra sông với đàn vịt."),
        Tale("con/cháu/em/mẹ ~ tên ~ gì, tên con/cháu/em/mẹ",
             "Cả làng gọi con là Bé Tí, thế là mẹ con thành Mẹ Tí!"),
        Tale(kWhere,
             "Con ở làng bên sông, ngay dưới chân thành của người. Cứ thấy đàn vịt là thấy con!"),
        Tale("học chữ/bài/hành, đi/thích học, biết chữ",
             "Con viết được tên người rồi! Mẹ bảo thành có Viện nghiên cứu thì con được lên nghe "
             "giảng. Con hứa không dắt vịt theo đâu."),
        Tale("thích gì, thích quà, gửi quà ~ tí/con/cháu, quà cho tí/con/cháu/bạn",
             "Con chẳng thiếu gì đâu! Người thắng thêm một trận là con có thêm một vạch để khắc, "
             "con thích thế nhất."),
        Tale("lớn lên, theo ta/tôi, theo ~ ra trận, ước mơ",
             "Lớn lên con sẽ giữ trống trên ải như anh Cả! Giờ mẹ bắt con chăn vịt đã."),
        Tale("thích voi, cưỡi voi, con/cháu/em cưỡi",
             "Con mê voi lắm! Thành có Trại voi, người cho con cưỡi một vòng quanh làng nhé, con "
             "hứa ngồi yên."),
        Tale("vịt",
             "Đàn vịt của con còn đủ cả! Đêm giặc tới, con lùa chúng xuống bờ sông, không con nào "
             "kêu một tiếng."),
        Tale(kHealth,
             "Cả nhà con khỏe lắm! Tay anh Cả lành rồi, còn mẹ con thì ngày nào cũng nhắc người ăn "
             "cơm."),
        Tale(kStory,
             "Con kể chuyện đêm ấy nhé! Đồn cháy, trống câm, con chỉ cho người dùi trống của anh "
             "Cả. Người đánh một hồi là năm xứ nghe thấy hết!")}},
      {"9902",
       {Tale(kWhere, "Tôi vẫn ở làng bên sông, nhà có khói bếp sớm nhất làng đấy."),
        Tale("tí ~ ngoan, tí ~ nghịch, tí ~ nghe lời",
             "Thằng Tí ngoan lắm ngài ạ, mỗi tội mải lùa vịt là quên cả cơm."),
        Tale("cả ~ về nhà/làng/thăm, giờ/nào/lâu ~ cả ~ về",
             "Hết phiên gác là thằng Cả về, ăn bữa cơm rồi lại lên ải. Có tiếng trống là tôi biết "
             "nó vẫn khỏe."),
        Tale("học chữ, đi học, cho ~ học",
             "Thằng Tí đòi học từ hôm thấy mái phủ của ngài. Thành có Viện nghiên cứu thì tôi cho "
             "nó lên nghe giảng."),
        Tale(
            "được mùa, mùa màng, lúa/ruộng làng ~ không/nào/sao",
            "Năm nay được mùa ngài ạ, không ai dám đốt ruộng nữa. Tôi để phần ngài thúng gạo mới."),
        Tale("gửi gạo ~ làm gì/chi, để dành ~ ăn/nhà/tí",
             "Nhà tôi còn đầy chum, ngài cứ nhận cho làng vui. Lính no thì làng mới yên."),
        Tale("gạo ~ đâu/nhận/lấy, nhận/lấy gạo",
             "Gạo tôi gửi kèm trong thư “Ít gạo đầu mùa”: ngài mở Hòm thư, mở thư ấy, bấm Nhận "
             "quà."),
        Tale("nấu, món gì, ăn gì, cơm nắm",
             "Hôm nay tôi nấu {meal of today}. Ngài ghé là có phần, cơm nắm muối vừng thì lúc nào "
             "cũng sẵn."),
        Tale(kHealth,
             "Tôi vẫn khỏe, làng vẫn yên, lúa đang lên. Thằng Cả lành tay rồi, thằng Tí thì lớn "
             "như thổi."),
        Tale(kStory,
             "Đêm giặc tới đòi người, tôi đứng chắn trước thằng Tí, chân run mà không lùi. Rồi "
             "trống nổi, quân tới, tôi mới dám thổi nồi cơm nắm cho anh em.")}},
      {"9903",
       {Tale(kWhere, "Tôi ở trên ải, cạnh cái trống. Đồn đã dựng lại rồi."),
        Tale("tên thật/gì, tên ~ là gì, tên bạn",
             "Tôi là con cả trong nhà nên cả làng gọi Anh Cả, quen rồi chẳng ai gọi tên khác."),
        Tale("theo ta/mình ~ trận, ra trận ~ ta/mình",
             "Trống trên ải không vắng người được ngài ạ. Ngài ra trận, tôi nổi trống cho năm xứ "
             "cùng tới."),
        Tale("về nhà/làng/thăm",
             "Hết phiên gác tôi về ăn bữa cơm với mẹ và thằng Tí, rồi lại lên với trống."),
        Tale("dạy mình/ta/con ~ trống",
             "Ngài đánh một hồi mà năm xứ cùng nghe, còn phải học gì nữa! Chỉ nhớ một điều: tay "
             "mỏi thì đổi tay, trống thì không được ngừng."),
        Tale("dạy/học/tập ~ đánh/gõ trống",
             "Người giữ trống trước tôi dạy đấy. Ông cụ bảo: tay mỏi thì đổi tay, trống thì không "
             "được ngừng."),
        Tale("trống, dùi",
             "Trống vẫn tốt, kêu một tiếng là năm xứ cùng nghe. Đêm nào tôi cũng điểm canh, có "
             "động là đánh liền hồi."),
        Tale("lạnh, rét, gió, sương",
             "Đêm trên ải lạnh thật, nhưng đống lửa cạnh trống cháy tới sáng, anh em thay nhau "
             "sưởi."),
        Tale(kFire,
             "Đêm ấy mái đồn sập, tôi lăn xuống khe suối phía sau nên lửa không bén tới, rồi ngất "
             "đi. Nghe tiếng trống của ngài tôi mới tỉnh, gọi mãi thì lính trạm tìm thấy."),
        Tale(kHealth, "Tay tôi lành rồi, dùi trống lại cầm chắc. Anh em trên ải cũng khỏe cả."),
        Tale(kStory,
             "Tôi nhớ nhất đêm đồn cháy: nằm dưới khe suối, tưởng hết rồi, bỗng nghe trống nổi. "
             "Tôi hỏi ngay ai vừa đánh trống thay tôi, thì ra là ngài.")}},
      {"9904",
       {Tale(kWhere, "Già vẫn ở làng bên sông, dưới gốc đa có ấm nước vối."),
        Tale("già tên, tên già", "Cả làng gọi Già làng lâu quá, tên cũ thì già cũng quên mất rồi."),
        Tale("tí ~ ngoan, tí ~ nghịch, tí ~ nghe lời",
             "Thằng Tí ngoan, mỗi tội khắc vạch gần kín cột đình của già."),
        Tale("tuổi", "Già trồng cây đa đầu làng từ thuở bé, người nhìn cây mà đoán tuổi già."),
        Tale(kHealth,
             "Già mắt kém nhưng chân còn vững, sáng nào cũng ra bờ sông. Làng yên, lúa đang lên."),
        Tale(kStory,
             "Già kể chuyện trống vậy. Ba đêm liền trống không điểm canh, già nằm nghe chỉ thấy "
             "tiếng ếch. Rồi đồn cháy, người cầm lấy dùi, và năm xứ cùng nghe.")}},
      {"9905",
       {Tale(kWhere, "{own post}"), Tale("giữ ải, một mình", "{own post}"),
        Tale("lạnh, rét, gió, sương", "Trên ải gió lớn, nhưng cờ còn bay thì lòng quân còn ấm."),
        Tale("giặc ~ quay/trở/kéo lại",
             "Giặc quay lại thì trống trên ải nổi lên, năm xứ cùng tới. Phần người, cứ dựng thành, "
             "luyện quân."),
        Tale("phủ lớn ~ gì/thẻ/đâu, phủ ~ thẻ, chưa có thẻ, chưa đủ thẻ", "{Trung Nhi}"),
        Tale(kComing, "{own coming}"),
        Tale("triệu thị trinh, bà triệu",
             "Ta là Triệu Thị Trinh, nghe trống thì dẫn quân tới trước. {own post}"),
        Tale(kHealth, "Ta vẫn khỏe, lòng quân vẫn vững.")}},
      {"9906",
       {Tale(kWhere, "Ta ở cạnh quân của ta, ngựa lúc nào cũng thắng yên sẵn."),
        Tale(kComing, "{own coming}"),
        Tale(kHealth, "Ta vẫn khỏe, ngựa cũng khỏe, gươm đã mài sẵn.")}}};
  // One list for all founders, so nothing in it may fit only one of them: each says "ta" and
  // leaves what differs to "{own coming}". What belongs to a single founder goes into DeedsOf.
  static const std::vector<Topic> founders = {
      Tale("tặng/cho/gửi ~ quà/thẻ", "Quà của ta là thẻ mang tên ta. {own coming}"),
      Tale("khuyên/dặn ~ điều/gì, giữ nước",
           "Khoan sức dân, giữ lòng quân, thì đất nào cũng vững. Người cứ nhớ lấy hai điều ấy."),
      Tale("thấy thành/đất/phủ ~ nào/sao/không",
           "Tường vững, khói bếp đều, thế là ta yên lòng. Người cứ giữ cho dân no, rồi hãy tính "
           "chuyện đi xa."),
      Tale("voi của bạn!, voi bạn!, voi ~ tên gì!, thích voi!",
           "Voi trận của ta hễ nghe trống là tiến, quân sĩ vẫn gọi là Ông Tượng. Người dựng Trại "
           "voi thì rồi cũng có đàn voi như thế."),
      Tale("bận ~ gì, việc nước, việc gì ~ bận",
           "Việc nước là dẹp giặc, giữ biên, nuôi dân, lúc nào cũng có. {own coming}"),
      Tale(kWhere, "{own coming}"),
      Tale(kComing, "{own coming}"),
      Tale(kHealth, "Ta vẫn khỏe, thấy thành người yên thì lòng vui.")};
  // An id without an entry counts as a founder's. That holds for 9907 to 9911, which have their
  // entries in DeedsOf; a new villager who is no founder needs one in own, or he would speak of
  // his war elephants and of affairs of state.
  const auto found = own.find(villager.id);
  return found == own.end() ? founders : found->second;
}

// What every child learns of the founders: they tell it themselves.
const std::vector<Topic>& DeedsOf(std::string_view founder) {
  // The phrases overlap with the broad one in TalesOfHimself that is answered with "{story told}":
  // "cờ lau", "dời đô", "bạch đằng" and "đống đa" are in both. TalesOf therefore puts these deeds
  // in first, so that the founder's own words stand ahead of the general story.
  static const std::map<std::string_view, std::vector<Topic>> deeds = {
      {"9907",
       {Tale("cờ lau, sứ quân, chăn trâu, thuở/hồi/lúc nhỏ/bé",
             "Thuở chăn trâu ta lấy bông lau làm cờ, chia lũ trẻ ra mà tập trận. Lớn lên gặp mười "
             "hai sứ quân thì cũng thế: ai theo thì thu về, ai chống thì đánh từng người một.")}},
      {"9908",
       {Tale("dời đô, kinh đô, rồng bay/vàng, sao ~ thăng long, chiếu dời, rời ~ hoa lư",
             "Hoa Lư hiểm mà hẹp, Đại La thì đất rộng mà bằng, sông ngòi thông bốn phương. Ta dời "
             "đô về đấy, thuyền cập bến thấy rồng vàng bay lên nên đặt tên là Thăng Long."),
        Tale("vạn hạnh, cổ pháp, ở chùa, thuở/hồi/lúc nhỏ/bé, thầy ~ dạy, ai dạy bạn",
             "Ta lớn lên trong chùa Cổ Pháp, sư Vạn Hạnh dạy ta đọc sách. Thầy bảo: thịnh suy như "
             "giọt sương đầu ngọn cỏ, thấy nó thì đừng sợ.")}},
      {"9909",
       {Tale("bạch đằng, cọc",
             "Ta cho đóng cọc gỗ xuống lòng sông, triều lên thì nước phủ kín. Thuyền nhẹ ra nhử "
             "giặc đuổi vào, đợi triều rút thì quay lại đánh: thuyền lớn mắc cọc, hết đường chạy."),
        Tale("hịch, tướng sĩ, sợ ~ giặc/quân",
             "Ta viết Hịch tướng sĩ lúc tới bữa quên ăn, nửa đêm vỗ gối. Đọc xong, quân sĩ thích "
             "vào tay hai chữ Sát Thát: lòng đã quyết thì không còn sợ."),
        Tale("quân/giặc nguyên/mông, nguyên mông, ba lần, giữ nước, binh pháp",
             "Giặc cậy thế mạnh mà đến, ta thắng vì vua tôi đồng lòng, cả nước góp sức. Muốn giữ "
             "nước thì khoan thư sức dân, đó là kế sâu rễ bền gốc.")}},
      {"9910",
       {Tale("hồ gươm, gươm thần/báu, trả/mượn gươm, rùa",
             "Người đời kể rằng ta được gươm thần ở Lam Sơn, mười năm thì dẹp xong giặc. Ta dạo "
             "thuyền trên hồ, Rùa Vàng nổi lên xin lại gươm, từ ấy thành tên hồ Gươm."),
        Tale("lê lai, chí linh, liều mình, vây",
             "Giặc vây núi Chí Linh, Lê Lai mặc áo của ta mà ra trận, chịu chết để ta thoát. Ơn ấy "
             "ta dặn con cháu đời đời giỗ ông trước ta một ngày.")}},
      {"9911",
       {Tale("ngọc hồi, đống đa, quân thanh, thần tốc, hành quân ~ nhanh, ra bắc, ăn tết",
             "Ta cho quân ăn Tết trước, rồi cứ hai người cáng một người, thay nhau nghỉ mà đi suốt "
             "ngày đêm. Mùng năm Tết phá xong Ngọc Hồi, Đống Đa, trưa ấy vào Thăng Long.")}}};
  // The function returns a reference, so for those without deeds there must be an empty list that
  // outlives the call.
  static const std::vector<Topic> none;
  const auto found = deeds.find(founder);
  return found == deeds.end() ? none : found->second;
}

// Who can be called tells of himself what his profile shows.
std::vector<Topic> TalesOfHimself(const tables::HeroInfo& hero) {
  // Clazz decides the text of the last topic alone: 2 speaks of the mind and plans of the kind Mưu
  // lược, any other value of strength and Chiến pháp. Nothing else is taken from hero, so the
  // finished list can be kept for good.
  constexpr int32_t kOfMind = 2;
  // Here too the narrow comes before the broad: what to do after tea stands above offering tea,
  // and asking for his level above asking how to raise it. kHimself marks what concerns his use in
  // the game, kTale his ties and his story. SubjectAfter finds both in the speaker's tales and
  // then keeps the words as the subject. His level, his soldiers and the next camp stand in
  // braces, as they change while the list stays.
  return {
      {kHimself,
       Said::Asked,
       "mặc & YOU, YOU ~ trang bị/giáp/đồ gì, trang bị cho YOU, tặng/biếu/đưa/trao/rèn/dùng ~ "
       "gươm/kiếm/đao/giáp/vũ_khí/trang_bị",
       {"Người mở Tướng, chọn ta, bấm Mặc nhanh: trong Kho đồ còn món nào tốt là ta mặc ngay."}},
      {kHimself,
       Said::Asked,
       "YOU ~ giúp ~ loa/thành, YOU ~ đánh/giữ ~ loa/thành",
       {"Ở Cổ Loa thì người vào Thi tài, mục Cổ Loa, xếp Đội quân có tên ta là ta ra trận."}},
      {kHimself,
       Said::Asked,
       "YOU ~ rồi ~ làm gì, với/cùng YOU ~ trận/đâu/đồn nào, YOU ~ đi đánh đâu/đồn/trận",
       {"Người xếp ta vào đội hình rồi ra trận, ta đi cùng. {next camp}"}},
      {kHimself,
       Said::Asked,
       "đã ~ trà ~ gì, trà/cơm/rượu ~ rồi ~ gì/đâu/nào, trà ~ xong ~ gì/sao",
       {"Uống rồi, tay đã ấm. Giờ người xếp ta vào đội hình mà ra trận. {next camp}"}},
      {kHimself,
       Said::Asked,
       "tặng/mời/dâng/biếu/đưa/rót trà, tặng/mời/dâng/biếu/đưa/cho YOU ~ trà/rượu/cơm, trà ~ đưa, "
       "để đưa/tặng/mời YOU, trà ~ tặng/mời/dâng/biếu, uống trà, trà ~ uống, mầm cây, bồi dưỡng",
       {"Người mở Tướng ở hàng dưới, chọn ta, chạm mầm cây cạnh thanh kinh nghiệm là mời được trà. "
        "Uống trà thì ta mau lên cấp. {lessons}"}},
      {kHimself,
       Said::Asked,
       "vị trí, đứng đâu, đứng ~ nào, đứng ở đâu, YOU ~ thích/muốn/hợp đứng, xếp YOU ~ "
       "đâu/nào/sao, cho YOU đứng/đi, đi đầu, thay ai",
       {"Người vào Xuất chinh, chạm đồn đang đợi, bấm Tấn công rồi Sắp đội hình. Ta đứng đâu cũng "
        "được, bấm Tự xếp là có chỗ hợp sức."}},
      {kHimself,
       Said::Asked,
       "hợp & quân/lính/binh, dẫn/cầm/đem/mang ~ hay, YOU & quân/lính/binh gì/nào, dẫn/cầm/giao ~ "
       "quân/lính/binh gì/nào",
       {"{soldiers for himself}"}},
      {kHimself,
       Said::Asked,
       "YOU ~ cấp mấy/bao/gì, YOU ~ mấy cấp, YOU mạnh cỡ/thế/tới, YOU ~ mạnh không/chưa, lực chiến "
       "~ YOU",
       {"{own strength}"}},
      {kHimself,
       Said::Asked,
       "để/cho/giúp YOU ~ lên/tăng/mạnh, YOU mau/nhanh/chóng/sớm lên/mạnh, sao YOU ~ yếu/cấp, "
       "nâng/nuôi/luyện/rèn/tăng YOU, cấp/sức cho YOU, YOU lên/tăng/mạnh/giỏi cấp/lên/hơn/thêm, "
       "YOU ~ kinh nghiệm, cấp YOU",
       {"Người cho ta ra trận là ta lên cấp dần. Muốn nhanh thì mở Tướng, chọn ta, chạm mầm cây "
        "cạnh thanh kinh nghiệm mà mời ta trà, cơm hay rượu nếp. {lessons}"}},
      {kTale,
       Said::Asked,
       "kết nghĩa, huynh đệ, anh em với/của, liên kết, nghĩa đệ/huynh, là gì của, là "
       "chị/em/vợ/chồng/con/cha/mẹ",
       {"{ties of heroes}"}},
      {kTale,
       Said::Asked,
       "chuyện ~ YOU, YOU ~ nổi dậy, khởi nghĩa, dời đô, kinh đô, cờ lau, sứ quân, bạch đằng, "
       "nguyên mông, hịch tướng sĩ, quân minh/thanh, ngọc hồi, đống đa, nghĩa quân, lên ngôi, YOU "
       "~ xây/dựng ~ long/lư, YOU ~ đánh thắng ai/giặc, kể ~ nghe, kể chuyện, kể về, hồ gươm, gươm "
       "thần, chị em, thuở/ngày xưa YOU, thuở/hồi/lúc nhỏ/bé/trẻ, thầy ~ dạy, ai dạy bạn, cha/mẹ "
       "bạn, quân/giặc nguyên/mông/tống/minh/thanh/hán/ngô/xiêm, có phải bạn xây/dựng/viết/đánh",
       {"{story told}"}},
      {kHimself,
       Said::Asked,
       "YOU ~ giỏi/mạnh gì/nào/nhất, sở trường, YOU ~ kỹ năng/kế/chiêu/tài, kế/chiêu ~ YOU",
       {hero.Clazz == kOfMind ? "Sức ta ở trí lực, nên kế sách loại Mưu lược là hợp với ta nhất. "
                                "Người mở Tướng, chọn ta, vào Kỹ năng mà dạy."
                              : "Sức ta ở vũ lực, nên kế sách loại Chiến pháp là hợp với ta nhất. "
                                "Người mở Tướng, chọn ta, vào Kỹ năng mà dạy."}}};
}

}  // namespace

// The list is put together at the first call for an id and then handed out by reference. The
// reference stays good while lists for other villagers are added, since a map doesn't move its
// entries; so a Speaker may keep a pointer to it in tales.
const std::vector<Topic>& TalesOf(const Villager& villager) {
  // Everybody gets these, also those of whom they tell, so Anh Cả and Triệu Thị Trinh appear here
  // in the third person. Where they should say it themselves, their own list has a topic with the
  // same words, which ends up ahead of this one. The order counts within the list as well: "thắng
  // mấy trận" stands above the cheers for "thắng ~ trận", and learning to drum above the drum
  // itself.
  static const std::vector<Topic> shared = {
      Tale("bot, npc, người thật, là máy, hay máy, trí tuệ nhân tạo, ^bạn/bà/cô/ông/nàng là ai",
           "Cả làng bên sông là người trong chuyện của trò chơi này, không phải người chơi. Việc "
           "trong thành thì vẫn hỏi được."),
      Tale("khác/nhiều/mấy/các/cùng/một thời, khác/nhiều/mấy/các/cùng/một đời, thời/đời khác, thời "
           "đại, triều đại, trăm năm, nghìn năm, ngàn năm, người xưa, đời trước, sát cánh, sao ~ "
           "lại/tới/đến giúp",
           "Trống trên gò kêu một tiếng thì người đời nào cũng nghe. Ai từng giữ bờ cõi này, nghe "
           "trống là lại tới, nên người xưa người nay mới chung một hàng quân."),
      Tale("trưng nhị & tới/đến/về/đâu/giờ/nào", "{Trung Nhi}"),
      Tale("chủ tướng ~ tới/đến/về/giờ/nào, năm mươi trận/vạch, hai mươi trận/vạch, thắng "
           "mấy/bao_nhiêu ~ trận/vạch, vạch, thêm/còn mấy/bao_nhiêu ~ trận/vạch",
           "{founder}"),
      Tale("lời hứa, hứa ~ gì/nào/sao, đã hứa",
           "Bên sông có hai lời hứa: phủ vững thì Trưng Nhị tới, thắng đủ năm mươi trận thì chủ "
           "tướng của xứ mình về cùng."),
      Tale("triệu thị trinh, bà triệu",
           "Triệu Thị Trinh nghe trống mà dẫn quân tới trước nhất. {her post}"),
      Tale(kFire,
           "Đêm ấy giặc qua ải đốt đồn, trống câm. Anh Cả lăn xuống khe suối sau đồn nên lửa không "
           "bén tới, mà ai cũng ngỡ anh đã mất: thắng trận xong mới có tin anh còn sống."),
      Tale("dặn/nhắn/khuyên & học trò/cháu/trẻ, dặn/nhắn/khuyên ~ các/lũ em/con/cháu/trẻ",
           "Nhắn lũ trẻ: học cho chăm, thương lấy nhau, và nhớ ai đã giữ đất này cho mình."),
      Tale("làng ~ mấy/bao_nhiêu người/nhà/nóc",
           "Làng bên sông hơn trăm nóc nhà, sáng nào khói bếp cũng lên đều."),
      Tale("trưởng làng, đứng đầu làng, ai ~ coi/trông/lo ~ làng",
           "Việc làng thì cả làng bàn ở đình, Già làng phân xử."),
      Tale("anh cả ~ vợ/người_yêu/cưới",
           "Anh Cả còn mải giữ trống, Mẹ Tí giục mãi mà chưa chịu cưới ai."),
      Cheers("vừa/mới/lại/đã thắng, thắng ~ trận, thắng rồi, thắng lớn",
             "Thắng trận là cả làng vui lây! Cột đình lại có thêm vạch, Bé Tí khắc ngay đấy."),
      Tale("làng & tên, tên làng", "Xưa nay ai cũng gọi là làng bên sông, gọi mãi thành tên."),
      Tale("anh cả & tên, tên thật",
           "Anh là con cả trong nhà nên cả làng gọi Anh Cả, quen miệng rồi chẳng ai gọi tên khác."),
      Tale("dạy/học/tập ~ đánh/gõ trống",
           "Người giữ trống trước truyền cho người sau, Anh Cả cũng học thế mà nên tay."),
      Tale("tiếng/cái/đánh/giữ/gõ/nổi trống, dùi trống, trống đồng, trống ~ đâu, trống ~ "
           "ải/gò/làng/kêu/vang",
           "Trống đặt trên gò, kêu một tiếng là năm xứ cùng nghe. Đêm đồn cháy không còn ai cầm "
           "dùi, may có vị khách đường xa đánh thay: ơn ấy cả làng còn nhớ."),
      Tale("anh cả ~ đâu/nào", "Anh Cả ở trên ải, cạnh cái trống. Đêm nào anh cũng điểm canh."),
      Tale("ải ở, lên/ra/thăm ải, ghé/thăm/tới/đến/về làng, đường ~ làng, làng ở, nước vối",
           "Làng bên sông với ải trên kia ở trong chuyện kể, trên bản đồ không có đường vào. Viết "
           "thư là tới nơi."),
      Tale("bạn/làng/bà/nàng/mẹ/già ~ thấy ~ tốt/giỏi/khá/được/nào/sao, bạn/làng/bà/nàng/mẹ/già ~ "
           "vui/mừng không",
           "Dân còn no, trống còn kêu, thế là vui rồi. Cứ thế mà làm."),
      Tale("xin bạn ~ gạo/lương/thóc/vàng/cơm, xin ít/tí/chút/mấy ~ gạo/lương/thóc/vàng/cơm",
           "Của làng gửi thì theo thư mà tới, trong Hòm thư. Muốn thêm nữa thì nâng Đồng ruộng, "
           "cho đủ người cày."),
      Tale("cần ta/mình/con giúp, bạn/làng/bà/già/anh ~ cần gì/giúp không, cần gì không, cần thêm "
           "gì, thiếu gì không, gạo/thóc còn, bạn/làng/bà/già/anh ~ có thiếu/cần gì, làng/nhà ~ "
           "có/cần/đủ/thiếu/còn gạo/cơm/lương/thóc",
           "Có lòng hỏi là quý rồi, ở đây đủ cả. Chỉ mong thành vững để giặc khỏi sang."),
      Tale("nhớ ta/mình/con không, có/còn nhớ ta/mình/con",
           "Nhớ chứ! Cả làng còn nhắc mãi hồi trống đêm ấy."),
      Tale("nấu ~ gì, nấu cơm, ăn cơm gì, ăn/cơm ~ chưa, nồi cơm, cơm nóng, còn cơm, bếp",
           "Bếp Mẹ Tí đỏ lửa sớm nhất làng, hôm nay có {meal of today}: ai ghé cũng có phần."),
      Tale("cột đình", "Cột đình ở làng bên sông, Bé Tí khắc lên đấy mỗi trận thắng một vạch."),
      Tale("giặc rình, giặc ở đâu, giặc ~ đường/ngả nào, đường khác, ^đường nào", "{next camp}"),
      Tale("dòng/con sông, sông tên/nào/gì, sông ở đâu",
           "Sông ở sát biên ải, nuôi ruộng cả làng. Trận đầu tiên đánh ở đấy, giặc chạy bỏ lại cả "
           "cờ."),
      Tale("giặc ~ quay/trở lại, giặc lại/còn/có ~ đến/tới/sang, giặc là ai, giặc ~ từ đâu",
           "Giặc từ bên kia ải sang, đòi mỗi nhà nộp hết thóc và một đứa con trai. Thua trận bên "
           "sông thì chúng chạy, nhưng thế nào cũng còn quay lại.")};
  // The keys are only views, so the text of a villager's id must live as long as this map.
  static std::map<std::string_view, std::vector<Topic>> all;
  std::vector<Topic>& tales = all[villager.id];
  // The lookup above makes an empty list for a new id, and empty here means not built yet. A built
  // list holds at least the five tales below, so each is built once.
  if (tales.empty()) {
    // Comparing with a string_view compares the text and not two pointers. The name must match to
    // the letter, or he would speak of his own wound as of another man's.
    const bool is_hurt = villager.name == std::string_view("Anh Cả");
    // The last three change their voice: Anh Cả tells of his arm, his rescue and the drumstick
    // himself, the others tell it about him. What they listen for differs as well. A bare "bị
    // thương" means his arm when he is asked, while with the others "cả" or "anh" must be said
    // too, which leaves the bare words to their own kHealth.
    tales = {
        Tale("thời tiết, trời ~ mưa/nắng/nóng/lạnh/rét/đẹp, có mưa, có nắng, mưa không, mưa chưa",
             "Bên sông dạo này mưa thuận gió hòa, sáng có sương, trưa nắng nhẹ. Lúa lên đều, voi "
             "với trâu tắm cả buổi."),
        Tale("làng ~ chuyện/tin gì, làng ~ gì mới, làng ~ thế/ra nào/sao, làng ~ khỏe/yên/vui "
             "không, làng ~ giặc",
             "Làng bên sông vẫn yên, lúa đang lên. Cả làng chỉ hóng tin trận của người."),
        Tale(is_hurt ? "tay ~ nào/lành/đau/đỡ/khỏi/hết, bị thương"
                     : "tay ~ nào/lành/đau/đỡ/khỏi/hết, cả/anh & bị_thương/vết_thương",
             is_hurt ? "Tay phải, lúc mái đồn sập. Giờ lành rồi, dùi trống lại cầm chắc."
                     : "Anh Cả bị thương ở tay phải, lúc mái đồn sập. Giờ lành rồi, dùi trống lại "
                       "cầm chắc."),
        Tale("ai ~ cứu/cõng/khiêng/tìm_thấy/băng_bó",
             is_hurt ? "Lính trạm nghe tôi gọi dưới khe suối mà tìm thấy, rồi đưa về làng."
                     : "Lính trạm nghe Anh Cả gọi dưới khe suối mà tìm thấy, rồi đưa về làng."),
        Thanks("trả/gửi/giữ/tặng/biếu/cho/lấy/nhận & dùi",
               is_hurt ? "Dùi ấy ngài cứ giữ, tôi đẽo cái khác rồi. Trống này còn nhớ tay ngài đấy."
                       : "Dùi ấy cứ giữ lấy, Anh Cả đẽo cái khác rồi. Ai đã gõ đêm ấy thì dùi là "
                         "của người ấy.")};
    const auto& deeds = DeedsOf(villager.id);
    // Copied, since the table in DeedsOf stays as it is for later calls. They must go in before
    // himself, whose story topic listens for many of the same words.
    tales.insert(tales.end(), deeds.begin(), deeds.end());
    // Null for whoever is no hero. He has no tea, equipment or line-up to speak of and gets one
    // reply to presents instead; as a Thanks it also fits a line that merely says a present is
    // coming.
    if (const tables::HeroInfo* hero = HeroCalled(villager.name)) {
      const auto himself = TalesOfHimself(*hero);
      tales.insert(tales.end(), himself.begin(), himself.end());
    } else {
      tales.push_back(Thanks(
          "tặng/biếu con/cháu/em/tí/mẹ/già/bạn/làng, gửi/mang/mua con/cháu/em/tí/mẹ/già, "
          "gửi/mang/đem/mua ~ cho/tặng/biếu con/cháu/em/tí/mẹ/già/bạn/làng",
          "Có lòng là quý rồi! Thư trạm chỉ chở được chữ thôi, quà thì cứ để dành mà nuôi quân."));
    }
    const auto& own = OwnTales(villager);
    // Behind the tales about the village and himself, ahead of the shared ones. So when Mẹ Tí is
    // asked what she cooks, her own text stands before the one that speaks of her hearth.
    tales.insert(tales.end(), own.begin(), own.end());
    // Must be looked up after the last insert at the end, since growing the vector makes older
    // iterators invalid. Whoever has no such topic, like 9905, 9906 and the founders, gives end(),
    // and the shared tales simply follow.
    const auto whole = std::ranges::find(tales, Phrases(kStory), &Topic::heard);
    // Keeps the request for any story behind every topic that names something. For 9904, if no
    // hero has his name, there are 5 + 0 + 1 + 6 = 12 topics with kStory at index 11; the 27
    // shared ones go in there and push it to 38, the last place of 39.
    tales.insert(whole, shared.begin(), shared.end());  // that is for who names nothing
  }
  return tales;
}

}  // namespace realm
