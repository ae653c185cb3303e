/*
 * Checks how a player's chat line, mainly Vietnamese, is turned into answers. One group of tests
 * hands the line straight to AnswersTo with a Scene, which may carry the topic spoken of before,
 * known things, extra tales or a war, and compares the about label that comes back. Another group
 * starts a LocalRealm, lets a LaunchPlayer enter the castle, and then sends ask commands through
 * Tell with that player's id. Player commands change his state between questions. Repeated
 * questions may be worded differently, so labels or pieces of text are compared, and whole
 * sentences just where things supply fixed text.
 */
#include "realm/server/answers.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <string>
#include <string_view>
#include <tuple>
#include <utility>
#include <vector>

#include "app/launch_player.h"
#include "data/player/player_model.h"
#include "data/rules/buildings.h"
#include "models/player.h"
#include "platform/text/unicode.h"
#include "platform/view/look.h"
#include "realm/server/topics.h"

// Gives the last of the answers that a line gets. A line can yield several, in the order asked:
// for "Ngựa lấy ở đâu? Còn voi thì sao?" this is the one about elephants, and the one about horses
// goes unseen here. LeaveNoQuestionOut walks the whole list for that reason. Without a second
// argument the scene holds its defaults. The answer is returned by value, so callers may keep it.
static realm::Answer AnswerTo(std::string_view said, const realm::Scene& scene = {}) {
  // back() on an empty list is undefined behaviour, so the tests count on AnswersTo giving at
  // least one answer for whatever it is handed, even for lines such as "12345" or "..." in the
  // first table.
  return realm::AnswersTo(said, scene).back();
}

// As players write: with and without marks, shortened, joking, angry.
TEST(Answers, AreAboutWhatWasAsked) {
  // Each row pairs a line with the label that its last answer must carry. Near twins hold the
  // topics apart: "cấp mấy vậy" asks for his level, "cấp mấy mở trại ngựa" is about horses, and
  // "Cấp mấy thì vào được Cổ Loa?" is about being ready. When a topic gains a phrase, it may take
  // over a row that belongs to another topic, so run the whole table after a change to the topics.
  constexpr std::pair<std::string_view, std::string_view> said[] = {
      {"Đao binh của tôi hay vỡ trước kỵ binh, nên đổi quân gì?", "beaten by a kind"},
      {"Nên cho Đinh Lễ hay Lê Lai vào đội hình?", "place for a hero"},
      {"Nên cướp thành người khác hay đánh đồn?", "campaign or raids"},
      {"Làm sao khỏi bị do thám?", "keeping spies out"},
      {"Tôi mới mời Trưng Trắc, có nên cho ra trận không?", "place for a hero"},
      {"Nên kết bạn trước hay vào hội trước?", "friends or a guild"},
      {"Nên nâng sao hay nâng cấp trang bị trước?", "stars or levels of gear"},
      {"Cổ Loa với Thanh Đàm, trận nào thưởng nhiều hơn?", "which of two wars pays more"},
      {"Ở Cổ Loa nên chiếm trại nào trước?", "place in war"},
      {"Có nên đổi bộ binh sang cung thủ không?", "which of two soldiers"},
      {"Tôi quên hết rồi. Lính cung với lính khiên thì cho tướng nào cầm thì hợp?",
       "leaders of soldiers"},
      {"ai nen dan ky binh", "leaders of soldiers"},
      {"Lê Lai hay Lê Lợi hợp dẫn voi hơn?", "leaders of soldiers"},
      {"Em vừa mời được Lê Lợi, cấp 1. Có nên cho vào đội thay ai không?", "place for a hero"},
      {"Tôi nên xây gì để dân no?", "food"},
      {"Nên nâng gì để có nhiều vàng?", "gold"},
      {"Cung thủ với kỵ binh loại nào mạnh hơn?", "which of two soldiers"},
      {"Voi có thắng được bộ binh không?", "beaten by a kind"},
      {"Hội bác với hội tôi ai đông hơn?", "stronger of two"},
      {"Nên ở lại hội này hay sang hội khác?", "staying in a guild"},
      {"Nên để dành vàng hay nâng nhà?", "saving or spending"},
      {"Nên vào hội lớn hay hội nhỏ?", "strong guild with room"},
      {"Do thám trước hay đánh luôn?", "spying or raiding first"},
      {"Nên cho Lê Lợi hay Lê Lai coi kho?", "who for which office"},
      {"Nên học Quân sự hay Kinh tế trước?", "which research"},
      {"Nên đánh cửa bắc hay cửa nam trước?", "place in war"},
      {"Rượu với cơm cái nào cho nhiều kinh nghiệm hơn?", "which meal"},
      {"Tôi nghỉ mấy tuần. Hội nào tối nay có người đánh Cổ Loa thì cho tôi theo với?",
       "strong guild with room"},
      {"<color=#7ED044><i>Xin tìm một vị sư phụ chỉ bảo.</i></color>", "teaching"},
      {"Bác nhận mình làm đồ đệ được không?", "teaching"},
      {"Sư phụ để làm gì?", "teachers"},
      {"Ai đang giữ Cổ Loa và họ mạnh cỡ nào?", "holder"},
      {"Mình có nên mua gói nạp đầu không?", "paying"},
      {"Học luyện bộ binh cấp 5 cần gì?", "raising soldiers"},
      {"Đối thủ vòng sau của mình là ai?", "his duel"},
      {"Quân bổ sung có mất tiền không?", "filling the army"},
      {"Hội mình nên học gì trước? Mình có nhiều vàng.", "guild's research"},
      {"Chào cả nhà, lâu không chơi. Hôm nay có chiến trận hay hội thi gì không các bác?",
       "calendar"},
      {"Cháu quên hết. Giờ nên nâng công trình nào trước để đánh Xuất chinh?", "which building"},
      {"Hội nào hợp với người mới quay lại?", "guilds"},
      {"Tôi vừa đánh thành bác, có giận không?", "anger"},
      {"Hội mình công hay thủ?", "guild in war"},
      {"Đánh hay lắm! Ở Cổ Loa ngài dẫn quân gì mà mạnh thế?", "his soldiers"},
      {"Muốn có lính khiên nhanh thì làm sao ạ?", "way to a kind of soldiers"},
      {"Trận tới mấy giờ mở?", "castle war"},
      {"Vào Cổ Loa thì nên dẫn quân gì, cung hay bộ?", "which of two soldiers"},
      {"Ở Cổ Loa nên mang quân gì, bộ binh hay tượng binh?", "which of two soldiers"},
      {"Thanh Đàm hay Cổ Loa vui hơn?", "which of two wars"},
      {"Trận Cổ Loa này tôi nên giữ ngả đường nào?", "place in war"},
      {"Trận tiếp theo đánh ở đâu?", "which camp"},
      {"Còn mấy phút nữa thì đánh?", "castle war"},
      {"Quân cháu có đủ đánh ải tiếp không?", "chance at camp"},
      {"Tôi thua hoài ở Thanh Đàm, làm sao?", "winning wars"},
      {"Bao giờ nhận thưởng Cổ Loa?", "fetching spoils"},
      {"Mấy giờ đánh Võ đài?", "hours of the arena"},
      {"Mình mới chơi ở Lam Sơn. Muốn có cung thủ thì phải làm gì trước?",
       "way to a kind of soldiers"},
      {"Đánh người khác có mất đình chiến không?", "truce and raids"},
      {"Lên cấp 2 nhanh nhất thì làm gì ạ?", "rising"},
      {"Nên đánh Xuất chinh hay làm nhiệm vụ?", "tasks or battles"},
      {"Trưng Nhị thua chạy là sao?", "flight"},
      {"Lê Lai muốn dẫn cung thủ, Phùng Hưng dẫn dân binh, xếp sao cho cả hai cùng ra đánh?",
       "marching out together"},
      {"Sao tôi không lấy được thêm bộ binh?", "soldiers of the others"},
      {"Không phải, mình hỏi Võ đài", "hours of the arena"},
      {"Mình hỏi đội hình mà", "formation"},
      {"Hội của bác có hay đánh trận không?", "his guild at war"},
      {"Làm sao lên quân cấp 6?", "raising soldiers"},
      {"Ai giữ đường trên, đường dưới?", "sharing the roads"},
      {"Cháu đi vắng cả tháng, trong vùng có chuyện gì mới không ạ?", "what has happened"},
      {"Sao quân tôi ít thế?", "own soldiers"},
      {"Tôi có thắng được đồn tiếp theo không?", "chance at camp"},
      {"Mỗi giờ tôi được bao nhiêu vàng?", "income"},
      {"Ngọc của tôi còn bao nhiêu?", "own stock"},
      {"Chức của tôi bây giờ là gì?", "own rank"},
      {"Tướng nào của tôi yếu nhất?", "weakest hero"},
      {"Tôi xin vào hội rồi, bao lâu được nhận?", "approval"},
      {"Hôm nay có sự kiện gì?", "festivals"},
      {"Muốn đánh nhau sớm thì đi đâu ạ?", "where to fight"},
      {"Tôi nên vào hội nào để đánh Cổ Loa ngay tối nay?", "strong guild with room"},
      {"Thành người ta đang đình chiến thì phải chờ bao lâu?", "truce of others"},
      {"Rút ngắn thời gian kiểu gì?", "hurrying"},
      {"Lực chiến của tôi bao nhiêu?", "own power"},
      {"Chào cả nhà, tôi vắng một tháng mới về. Dạo này có gì mới không?", "what has happened"},
      {"Chào cả hội! Trận Cổ Loa tới nên giữ ngả nào?", "place in war"},
      {"Tôi muốn tìm đối thủ xứng tầm", "equal"},
      {"Làm sao lên hạng nhất?", "way to the first place"},
      {"Người vừa hạ thủ lĩnh là ai?", "last rebel"},
      {"Vô địch Võ đài được gì?", "prize of the arena"},
      {"làm sao có voi", "first elephants"},
      {"Ghi danh chưa?", "enlisting"},
      {"Hội em trận tới có đánh không?", "guild in war"},
      {"Trận tới ai đánh mình?", "guilds at war"},
      {"Hội mình có ai mạnh hơn tôi không?", "own place in the guild"},
      {"Chào cả nhà, mình mới chơi. Mau lên cấp 2 thì làm gì vậy?", "rising"},
      {"Hội ta đang đứng thứ mấy?", "guild's rank"},
      {"Tôi nên học gì trong nghiên cứu của hội?", "guild's research"},
      {"Mình vừa mời được tướng mới, giờ làm gì với họ?", "use of a new hero"},
      {"Tôi muốn bán bộ giáp, bán thế nào?", "selling"},
      {"Cháu mạnh thứ mấy ở đây?", "his own strength"},
      {"co ai danh chau khong", "offence"},
      {"Hội nào đánh hội chiến hăng nhất? Tôi lực chiến 31 nghìn, đang tìm hội.",
       "strong guild with room"},
      {"Tôi đánh anh được không?", "worth raiding him"},
      {"Mình còn đình chiến không?", "truce"},
      {"Uy danh cao nhất là ai?", "strongest"},
      {"Ngả nào cần người vậy chú?", "sharing the roads"},
      {"Bao giờ hết trận?", "length of the wars"},
      {"Thắng trận này được gì?", "spoils of a battle"},
      {"Cháu vừa vào hội, nên góp gì trước?", "serving guild"},
      {"Mình nên mang tướng nào đi Cổ Loa?", "heroes for war"},
      {"Mình vào trận Cổ Loa bằng cách nào?", "way to the war"},
      {"Võ đài ghi danh chưa?", "hours of the arena"},
      {"Sao em không góp được?", "unable to give"},
      {"Tối nay mình đánh mấy trận rồi?", "battles today"},
      {"Thủ lĩnh giặc còn bao nhiêu máu?", "life of the rebels' chief"},
      {"Thành tôi đang cần gì nhất?", "which building"},
      {"Hội ai cũng giỏi quá", "praise"},
      {"Cháu nên nâng Tướng phủ hay Viện nghiên cứu trước?", "which building"},
      {"Hội mình nên làm gì để giữ Cổ Loa?", "keeping the castle"},
      {"Hội trưởng ơi, góp vàng ở đâu?", "guild gifts"},
      {"Chào hội trưởng! Trận Cổ Loa của hội mấy giờ đánh vậy?", "castle war"},
      {"Chào bác, bác vào hội nào thế?", "own guild"},
      {"Làm sao để hội mình chiếm được Cổ Loa?", "taking the castle"},
      {"Lễ hội nào đáng chơi nhất?", "festivals"},
      {"Trận Cổ Loa vừa rồi mình được mấy công?", "own place in war"},
      {"Đội quân mình xếp thế này ổn chưa?", "formation"},
      {"Mình nên dùng kế gì khi đánh Cổ Loa?", "best strategy"},
      {"Trang bị của tôi nên nâng món nào?", "which equipment"},
      {"Nâng cấp trang bị ở đâu?", "raising equipment"},
      {"Mình chán quá, chơi gì bây giờ?", "tasks"},
      {"Quân đánh Cổ Loa có chết thật không?", "soldiers for war"},
      {"Vàng trong kho có bị cướp không?", "losses of raids"},
      {"Làm sao đánh thắng đồn tiếp theo?", "chance at camp"},
      {"Tôi với bạn ai mạnh hơn?", "stronger of two"},
      {"Lúc nãy tôi che chở cho anh ở ngả dưới, có giúp được gì không?", "help that he got"},
      {"Trận vừa rồi bác có đánh không?", "in the last war"},
      {"Toàn bộ quân tôi là lính khiên, có nên đổi không?", "one kind of soldiers"},
      {"Hội nào mạnh còn chỗ? Ta muốn đánh Cổ Loa.", "strong guild with room"},
      {"Mình vừa thua ở đồn thứ 5, phải làm sao?", "losing"},
      {"Sao vàng của em không tăng?", "standing still"},
      {"Em nên nâng cấp quân nào?", "raising soldiers"},
      {"Em cấp mấy rồi?", "both levels"},
      {"Người mới như mình giúp hội được việc gì trước?", "serving guild"},
      {"Ngài có đánh lại tôi không?", "striking back"},
      {"Hội ta đứng thứ mấy?", "guild's rank"},
      {"Tôi còn bao nhiêu lượt hành quân?", "own turns"},
      {"Bao giờ em đánh được người khác?", "who can be raided"},
      {"Chào cụ! Con bỏ bê cả tháng, giờ nên làm gì trước để tướng mạnh lên ạ?", "weak heroes"},
      {"Mình mới quay lại, hội nào còn chỗ?", "room"},
      {"Định đánh tối nay à?", "peace"},
      {"Trận vừa rồi hội mình thắng không?", "how the war goes"},
      {"Thẻ tướng dùng thế nào?", "use of cards"},
      {"Chào bác, bác nuôi voi từ cấp mấy thế?", "his first elephants"},
      {"Lượt hành quân là gì?", "use of turns"},
      {"Ngày mai mấy giờ có vé chiêu mộ?", "hours of tickets"},
      {"Sao không tấn công được người khác?", "whom one can raid"},
      {"Tôi giữ cửa giữa, ai giữ cửa bắc với cửa nam?", "sharing the roads"},
      {"Cô đánh tan quân tôi hai lần, giỏi thật. Cô xếp quân gì mà mạnh vậy?", "his formation"},
      {"Bác vô địch võ đài 14 kỳ, bày tôi đội hình với?", "his formation"},
      {"Lê Lai kết nghĩa được với Lê Lợi không?", "ties of heroes"},
      {"Đình chiến mua ở đâu?", "buying truce"},
      {"Bác có mấy tướng?", "his heroes"},
      {"Mình mạnh thứ mấy ở đây?", "his own strength"},
      {"Sao mình không vào được Cổ Loa?", "way to the war"},
      {"Hạ voi trận ở Thanh Đàm rồi, ai vào đánh cùng phe không?", "joining on the tiles"},
      {"Có ai đánh em không?", "offence"},
      {"Bác ơi, sao cho người dòm ngó thành em thế?", "spied"},
      {"Bác có định đánh trả không?", "striking back"},
      {"Trang bị nào tốt nhất vậy?", "best gear"},
      {"Lượt hành quân để làm gì?", "use of turns"},
      {"Việc hội ở đâu?", "tasks of the guild"},
      {"Mình gặp ai ở vòng 64?", "his duel"},
      {"Sao bác đánh tan quân em ở Cổ Loa?", "beaten in war"},
      {"Bác vừa đánh kỵ tướng ở Thanh Đàm phải không?", "in the last war"},
      {"Tiêu 12.000 ngọc vào đâu cho đáng?", "use of jade"},
      {"Mình đứng thứ mấy trong hội?", "own place in the guild"},
      {"3 giờ có Cổ Loa, bác ra không?", "joining"},
      {"Trận 3:00 mình giữ hay đánh?", "guild in war"},
      {"Sao thành bác ít quân canh thế?", "his guards"},
      {"Võ đài mình đứng thứ mấy?", "own place in the arena"},
      {"Hội mình làm gì để mạnh hơn?", "making the guild strong"},
      {"Làm sao lên cấp 5 cho nhanh để đi đánh Thanh Đàm?", "rising"},
      {"Lên cấp mấy thì có voi?", "first elephants"},
      {"Ngả nào đang thiếu người vậy?", "sharing the roads"},
      {"Tôi hỏi Thanh Đàm chứ có phải Cổ Loa đâu, không cần hội mà", "tile war"},
      {"Thanh Đàm không cần hội cũng vào được à?", "tiles without a guild"},
      {"Bác giúp em đánh đồn được không?", "help at a camp"},
      {"Học luyện là gì?", "better soldiers"},
      {"Đánh thủ lĩnh bao lâu được đánh lại?", "blows at the rebels"},
      {"Nâng ruộng hay phường nghề?", "which building"},
      {"Nhà dân hay kho thóc?", "which building"},
      {"Sao tôi đứng thứ nhất mà chưa ra?", "turn in the camp"},
      {"Mây trên bản đồ là gì?", "clouds of the campaign"},
      {"bạn ơi, tôi cấp 7, tôi lên Võ đài cùng bạn nhé!", "together to the arena"},
      {"Bao giờ vào được Thi tài?", "ready"},
      {"Chào cả hội! Trận Cổ Loa sắp tới tôi nên giữ đường nào?", "place in war"},
      {"Chào anh em, tôi vừa trở lại. Anh Kèo ơi, Cổ Loa lúc 0:40 hội mình có đánh không?",
       "guild in war"},
      {"Hội nào tham gia Cổ Loa trận tới?", "guilds at war"},
      {"Nên giữ trại hay chung tượng binh?", "keeping the camp"},
      {"300 voi mà chỉ dẫn được 98 con là sao?", "few elephants"},
      {"Vòng loại võ đài nên đánh ai?", "whom to challenge"},
      {"Phải nghỉ bao lâu giữa hai trận thách đấu?", "rest in the arena"},
      {"Khích lệ ở võ đài làm sao?", "cheering in the arena"},
      {"Chủ tướng tôi là ai vậy?", "founder of his land"},
      {"Còn 3 trận nữa là Quang Trung về phải không?", "victories"},
      {"Tượng binh nghiên cứu xong thì tuyển ở đâu?", "elephants"},
      {"Voi làng góp là sao?", "gifts of the villages"},
      {"Giặc ở lại tối đa là sao?", "rebels"},
      {"Sao đánh một trận lại bị về trại?", "why back in camp"},
      {"Sao tôi chưa được chia thưởng?", "fetching spoils"},
      {"Doanh trại xây rồi làm gì tiếp?", "done already"},
      {"Lần tới tôi nên mua gì cho trận?", "what to buy"},
      {"Đang đánh mà thoát ra giữa chừng thì sao?", "leaving the war"},
      {"Tướng của tôi ai mạnh nhất?", "which hero"},
      {"Thanh Đàm giữ kho lương có lợi gì?", "tiles of merit"},
      {"Tôi được thưởng gì ở trận vừa rồi?", "fetching spoils"},
      {"Hội bác có mạnh không?", "guild's rank"},
      {"Có ai ở Thanh Đàm lên giữ đài gác D10 với tôi không?", "joining on the tiles"},
      {"Cảm ơn anh Đông! Giữ được thành thì hội mình lợi gì?", "holding the castle"},
      {"Tại sao tôi không vào được Thanh Đàm?", "ready"},
      {"Tôi có bao nhiêu quân canh?", "own guards"},
      {"Mất Cổ Loa thì sao?", "holding the castle"},
      {"Kế Hợp vây của Đặng An khắc bằng kế gì vậy các bác?", "against strategies"},
      {"Tôi vào hội được lợi gì?", "guild's use"},
      {"Quân tôi đứng đợi mãi không ra?", "turn in the camp"},
      {"Vòng loại võ đài sắp mở chưa?", "end of the qualifying"},
      {"Thưởng Thanh Đàm nhận ở đâu?", "fetching spoils"},
      {"Làm sao để Trưng Nhị tới?", "coming of Trung Nhi"},
      {"Trưng Trắc đứng ở đâu trong đội hình?", "place of a hero"},
      {"Sao đội hình bị khóa nhiều chỗ thế?", "places in the army"},
      {"Vũ khí đầu tiên cho ai mặc?", "which equipment"},
      {"Ai là người mạnh nhất ở đây?", "strongest"},
      {"Mời tướng mất bao nhiêu?", "price of inviting"},
      {"Tôi muốn đánh Cổ Loa thì phải làm gì?", "way to the war"},
      {"Vào hội rồi có được đánh Cổ Loa ngay không?", "way to the war"},
      {"Võ đài xếp đội thế nào để thắng?", "army of the arena"},
      {"Bạn ghi danh võ đài chưa?", "in the arena"},
      {"Lê Lợi nên đứng vị trí nào?", "place of a hero"},
      {"Thắng 100 trận thì được gì?", "reward of the task"},
      {"Ai trong hội mạnh nhất?", "best of the guild"},
      {"Thanh Đàm chiếm ô nào có nhiều công?", "tiles of merit"},
      {"Giày để làm gì?", "goods on the tiles"},
      {"Sao quân tôi đi chậm thế?", "waiting on the tiles"},
      {"Tôi có cần vào sớm trận Cổ Loa không?", "coming early"},
      {"Có bị trùng giờ với Võ đài không?", "hours that clash"},
      {"Tôi góp được bao nhiêu mỗi ngày?", "how much to give"},
      {"Sắp ngủ rồi, nên làm gì trước khi nghỉ?", "before the night"},
      {"Bang hội cũ của tôi còn không?", "former guild"},
      {"hoi cu cua minh dau roi", "former guild"},
      {"giờ tôi nên vào bang nào?", "which guild"},
      {"Muốn có lính giỏi hơn dân binh thì ta phải xây nhà nào trước?", "better soldiers"},
      {"Làm sao để mỗi tướng dẫn được nhiều quân hơn? Địch dẫn 1.400, tôi chỉ 600.",
       "men of a hero"},
      {"Muốn tuyển kỵ binh thì xây gì?", "way to a kind of soldiers"},
      {"Việc gì nên làm trước nhất?", "tasks"},
      {"Kho có 600 đao mà chưa có lò rèn, học đao binh luôn được không?", "arms in store"},
      {"Nhưng 600 đao có sẵn trong kho thì dùng được luôn chứ?", "arms in store"},
      {"Phần thưởng ngày mai là gì?", "tomorrow's gifts"},
      {"qua ngay mai co gi", "tomorrow's gifts"},
      {"Hội hoa mai có quà gì?", "gifts"},
      {"Hội mình có mấy người, ai mạnh nhất?", "best of the guild"},
      {"Trận Cổ Loa 12:00 tôi vào thì làm gì trước?", "first steps in the war"},
      {"Game này có bao nhiêu cấp?", "highest rank"},
      {"Tôi chiêu mộ thì chỉ ra tướng Lam Sơn. Làm sao ra tướng Hoa Lư?", "heroes of other lands"},
      {"Lập hội mất gì, cần cấp mấy?", "founding"},
      {"Trước đây tôi có hội nào không?", "former guild"},
      {"Làm sao để thắng trận Cổ Loa?", "winning the castle"},
      {"Kho đầy rồi thì nâng gì?", "room in stores"},
      {"Làm sao lên Đô đốc?", "rising"},
      {"Chuyển sinh có mất đồ không?", "kept in rebirth"},
      {"Mở ô trang bị cuối cùng thế nào?", "seals"},
      {"Mời mười lần có lợi hơn không?", "inviting ten"},
      {"Thợ xây đang bận thì làm gì?", "while builders work"},
      {"Quang Trung bao giờ về với tôi?", "victories"},
      {"Lượt hành quân hồi bao lâu?", "turns"},
      {"Vị trí Hậu cần với Tiên phong khác gì nhau?", "places of the formation"},
      {"Dân binh với bộ binh khác gì nhau?", "peasants or soldiers"},
      {"Dân còn rảnh 85 nghìn thì cho làm gì?", "idle people"},
      {"Lễ hội có gì?", "festivals"},
      {"Trận tới hội mình có đi không?", "guild in war"},
      {"Tiêu chiến công mua đồ có bị tụt hạng không?", "spending merit"},
      {"Thủ lĩnh 07:36 là gì vậy?", "seal of the rebels"},
      {"Còn mấy trận nữa thì Quang Trung về?", "victories"},
      {"Cho ta hỏi: muốn có voi thì phải làm gì trước?", "first elephants"},
      {"Tiên phong sao còn khóa?", "places in the army"},
      {"Hội nhận tôi rồi, tôi nên làm gì cho hội?", "serving guild"},
      {"Dân binh yếu thế, làm sao có lính khác?", "better soldiers"},
      {"Thành công 45% nghĩa là sao?", "chance of strategies"},
      {"Sao không gọi quân về được?", "going out to war"},
      {"Đồ mua trong Cổ Loa dùng không hết có mất không?", "goods left over"},
      {"Bao giờ thủ lĩnh giặc trở lại?", "rebels"},
      {"Tuyển quân có mất vàng không?", "soldiers cost"},
      {"Sao hội chưa nhận tôi?", "approval"},
      {"Sao voi với dân binh không đi chung được?", "sorties"},
      {"Tôi có voi rồi, giờ đánh đâu?", "which camp"},
      {"Rương hằng ngày mở thế nào?", "chests of the day"},
      {"Còn thiếu 3.638 uy danh thì đánh bao nhiêu trận nữa?", "most glory"},
      {"Điểm luyện của tướng lấy ở đâu vậy mọi người?", "points of strategies"},
      {"Làm sao nâng kế sách của tướng lên trên cấp 1?", "points of strategies"},
      {"Kế sách của tướng lên cấp 2 thế nào?", "points of strategies"},
      {"kế tiếp nên nâng gì?", "which building"},
      {"Sao em được 0 chiến công?", "earning merit"},
      {"Đình chiến là gì?", "truce"},
      {"Sao mình bị Sao Khuê đánh?", "defence"},
      {"Doanh trại ghi cần Viện nghiên cứu là sao?", "better soldiers"},
      {"Sao thợ bận hoài vậy?", "builders at work"},
      {"Trận Cổ Loa 17:40 hội mình có đánh không ạ?", "guild in war"},
      {"Bao giờ ta được xem voi?", "elephants"},
      {"Việc hằng ngày mình chỉ thấy 10 việc, sao đủ 15 để mở rương?", "number of daily tasks"},
      {"Vật phẩm dùng trong trận Cổ Loa thì mua ở đâu ạ?", "shop of war"},
      {"Sâm Ngọc Linh thì nên dùng lúc nào hả chú?", "goods of war"},
      {"Thua ở vòng loại Võ đài có bị loại không?", "qualifying"},
      {"Làm sao vào vòng 64?", "qualifying"},
      {"Kho lương đầy rồi thì làm gì?", "room in stores"},
      {"Hôm nay hội có việc gì cần làm không ạ?", "guild work"},
      {"Mình vừa thắng Cổ Loa, thưởng nhận ở đâu?", "fetching spoils"},
      {"Sao ngài đánh thành tôi? Tôi có làm gì ngài đâu!", "raided"},
      {"Vừa rồi ngài kéo quân sang, thua đau chưa?", "raided"},
      {"Trận vừa rồi ai nhiều chiến công nhất?", "past war"},
      {"Khiên làm chậm quá, có cách nào kiếm thêm khiên không?", "more arms"},
      {"Nâng một cấp chỉ thêm 4 khiên mỗi giờ, ở chợ có ai bán khiên không ạ?", "more arms"},
      {"đánh ta hai lần đều thua, ngươi còn muốn thử nữa không?", "peace"},
      {"Thủ lĩnh giặc bị ai hạ rồi vậy?", "last rebel"},
      {"ai ha duoc thu linh giac the", "last rebel"},
      {"boss chết chưa", "last rebel"},
      {"Thủ lĩnh giặc đánh ở đâu?", "rebels"},
      {"Dám đánh thành ta à? Mai ta sẽ san phẳng thành ngươi!", "threat"},
      {"Ta sẽ trả thù. Cứ đợi đấy!", "threat"},
      {"lieu hon day", "threat"},
      {"Hôm nay ta lấy hết vàng của ngươi rồi nhé!", "threat"},
      {"có ai đánh thành ông Cói chưa", "castle war"},
      {"sao tướng ấy đứng nhất đánh thủ lĩnh giặc, có mua được không", "board of the rebels"},
      {"Cảm ơn bạn! Làm sao để ngài lên cấp nhanh, uy danh lấy ở đâu?", "rising"},
      {"Mình giữ đường giữa, ai giữ đường trên với đường dưới nhé?", "sharing the roads"},
      {"Trà xanh cho tướng uống ở đâu vậy?", "feeding heroes"},
      {"cho tuong uong tra kieu gi", "feeding heroes"},
      {"chào cả nhà", "greeting"},
      {"chao moi nguoi", "greeting"},
      {"hi", "greeting"},
      {"alo alo", "here"},
      {"Chào bác, em mới chơi", "greeting"},
      {"cảm ơn bác nhiều", "thanks"},
      {"cam on nhe", "thanks"},
      {"tks b", "thanks"},
      {"Cảm ơn bác đã chỉ cho tôi", "thanks"},
      {"haha", "laughter"},
      {"kkk buồn cười quá", "laughter"},
      {"kể chuyện cười đi", "story"},
      {"ke chuyen cuoi di", "story"},
      {"giúp mình với", "here"},
      {"cuu toi voi", "here"},
      {"ai giúp mình không?", "here"},
      {"có ai ở đây không", "here"},
      {"co ai online ko", "here"},
      {"hội bạn còn chỗ không?", "room"},
      {"hoi con cho khong", "room"},
      {"Hội mình còn chỗ trống không vậy?", "room"},
      {"cho mình vào hội với", "room"},
      {"cho em vao hoi voi a", "room"},
      {"có hội nào nhận người mới không ạ", "room"},
      {"xin vào hội", "room"},
      {"bang còn slot ko", "room"},
      {"Tôi đang tìm một hội để cùng chung sức.", "room"},
      {"vào hội bạn được không?", "room"},
      {"hội nào mạnh nhất?", "best guild"},
      {"hoi nao manh nhat", "best guild"},
      {"hội bạn tên gì?", "own guild"},
      {"bác ở hội nào vậy", "own guild"},
      {"Cổ Loa giờ hội nào giữ?", "holder"},
      {"ai mạnh nhất", "strongest"},
      {"ai manh nhat server vay", "strongest"},
      {"top 1 là ai thế", "strongest"},
      {"đánh ai bây giờ", "target"},
      {"danh ai bay gio", "target"},
      {"nên đánh ai trước?", "target"},
      {"cho hỏi đánh ai dễ ăn", "target"},
      {"làm sao lên cấp", "rising"},
      {"Chào chị! Làm sao để mạnh lên?", "strength"},
      {"mã của tôi ở đâu", "own number"},
      {"mã tôi xem ở đâu", "own number"},
      {"sao mà tôi thua hoài", "losing"},
      {"làm sao gửi thư cho bạn", "letters"},
      {"hộp thư ở đâu vậy", "letters"},
      {"làm sao xem thư", "letters"},
      {"cung thủ ở đâu", "bows"},
      {"để mình xem thử thế nào", "unknown"},
      {"chặn người chơi thế nào", "silencing"},
      {"nhận thưởng ở đâu", "rewards of tasks"},
      {"quà nhiệm vụ nhận ở đâu?", "rewards of tasks"},
      {"lam sao len cap nhanh", "rising"},
      {"len lv kieu j", "rising"},
      {"cách lên cấp tướng", "hero levels"},
      {"chỗ nào có ngựa", "horses"},
      {"lay ngua o dau", "horses"},
      {"voi chiến lấy ở đâu vậy bác", "elephants"},
      {"mấy giờ đánh", "castle war"},
      {"may h danh co loa a", "castle war"},
      {"bao giờ có chiến", "castle war"},
      {"cho hoi may gio danh vay", "castle war"},
      {"Tối nay 8 giờ đánh gì vậy?", "wars at an hour"},
      {"mấy giờ rồi", "time"},
      {"bạn ở đâu", "where"},
      {"ban o dau vay", "where"},
      {"nhà bạn ở đâu thế?", "where"},
      {"bạn là ai", "who"},
      {"bạn là bot à", "who"},
      {"bạn cấp mấy rồi?", "his level"},
      {"có người yêu chưa", "self"},
      {"bạn bao nhiêu tuổi", "his age"},
      {"bạn đang làm gì đấy", "doing"},
      {"ăn cơm chưa", "doing"},
      {"đừng đánh mình nữa nhé", "peace"},
      {"dung danh toi nua", "peace"},
      {"hòa nhé, mình không đánh nhau", "peace"},
      {"mình đình chiến với nhau được không?", "peace"},
      {"sao đánh tôi?", "raided"},
      {"đồ ngu", "insult"},
      {"ngu the", "insult"},
      {"gà quá im đi", "insult"},
      {"sao mày ngu vậy?", "insult"},
      {"kết bạn nhé", "friend"},
      {"kb vs mình ko", "friend"},
      {"cho xin ít vàng đi", "begging"},
      {"Có ai cho em xin ít cung không?", "begging for arms"},
      {"cho minh xin it ngua", "begging for mounts"},
      {"cho vay 100k vàng", "begging"},
      {"xin lỗi nhé", "sorry"},
      {"mình thắng rồi!!!", "victory"},
      {"lại thua rồi", "defeat"},
      {"tôi vừa bị cướp", "plundered"},
      {"chán quá", "weariness"},
      {"game hay quá", "praise"},
      {"đi ngủ đây, bye", "goodbye"},
      {"ok bác", "agreement"},
      {"ừ", "agreement"},
      {"vàng kiếm ở đâu nhanh nhất vậy?", "gold"},
      {"kiem vang o dau", "gold"},
      {"thiếu vàng quá", "gold"},
      {"hết lương rồi làm sao giờ", "food"},
      {"ngọc lấy ở đâu", "jade"},
      {"nạp tiền thế nào", "payment"},
      {"có giftcode không", "gift code"},
      {"đổi tên kiểu gì", "name"},
      {"nên xây gì trước", "which building"},
      {"dau game nen nang gi truoc", "which building"},
      {"tướng nào mạnh nhất", "which hero"},
      {"quân nào khắc voi", "soldier kinds"},
      {"sao tôi cứ thua hoài?", "losing"},
      {"đánh thế nào cho thắng", "losing"},
      {"xu hoi kiem the nao", "guild gifts"},
      {"Hội mình hôm nay cần làm gì?", "guild work"},
      {"vào hội để làm gì", "guild's use"},
      {"ra đường nào thì nhanh", "place in war"},
      {"bị đánh hoài phải làm sao", "defence"},
      {"làm sao để báo thù", "revenge"},
      {"bán đồ ở đâu", "selling"},
      {"mua trang bị ở đâu", "equipment"},
      {"do thám kiểu gì", "spies"},
      {"xây bao lâu thì xong", "builders at work"},
      {"lòng dân thấp quá làm sao tăng", "contentment"},
      {"chơi thế nào đây", "tasks"},
      {"giờ làm gì tiếp", "tasks"},
      {"con trâu nhà tôi đâu rồi, ai biết không", "unknown"},
      {"trời hôm nay có mưa không?", "unknown"},
      {"1 cộng 1 bằng mấy", "unknown"},
      {"Hội bạn có cần người không", "room"},
      {"hội mình có bao nhiêu người", "room"},
      {"hoi truong la ai", "guild leader"},
      {"mình muốn rời hội", "leaving guild"},
      {"sao mình không mộ được lính", "soldiers"},
      {"thiếu dân binh", "peasants"},
      {"lượt hành quân hết rồi làm sao", "turns"},
      {"ngựa với voi cái nào ngon", "soldier kinds"},
      {"cho mình hỏi cổ loa là gì", "what war"},
      {"thanh đàm mấy giờ", "tile war"},
      {"tối nay hội có đánh không", "calendar"},
      {"đi cùng không", "company"},
      {"boss ở đâu", "rebels"},
      {"lỗi rồi, không vào được", "machines"},
      {"ai lấy vàng của tôi", "offence"},
      {"sao bạn do thám mình", "spied"},
      {"Sao bác dò thành của tôi?", "spied"},
      {"Ngài cho người sang dò thành ta có ý gì?", "spied"},
      {"ngai tan cong thanh toi lam gi", "raided"},
      {"Sao ngài cho quân sang thành tôi?", "raided"},
      {"Bác hứa không đánh mà vẫn kéo quân sang là sao?", "between them"},
      {"sao bac that hua vay", "between them"},
      {"Sao bác thắng được tôi?", "between them"},
      {"ai danh truoc, toi hay bac", "between them"},
      {"bác đánh thành tôi mấy lần rồi", "raids counted"},
      {"bac nhan tin cho toi lam gi", "his letters"},
      {"bac con danh toi nua khong", "peace"},
      {"Vòng loại võ đài kéo dài bao lâu vậy các bác?", "end of the qualifying"},
      {"Trận Cổ Loa 23:40 tôi nên đứng đâu?", "place in war"},
      {"Giữ Cổ Loa thì phải làm gì trước tiên?", "keeping the castle"},
      {"Xuất kích là gì?", "sorties"},
      {"Lê Lợi nên cầm quân gì?", "soldiers for a hero"},
      {"Bình Loạn là gì, có liên quan đến tôi không?", "what the rebels are"},
      {"Chú ơi, Sao Khuê vừa do thám thành cháu", "spied"},
      {"nhà cháu bị do thám rồi", "spied"},
      {"mình sẽ trả thù", "revenge"},
      {"Trả thù xong rồi nhé Sao Khuê, huề!", "revenge taken"},
      {"Sao tướng của tôi còn nhiều voi mà lại bỏ chạy?", "flight"},
      {"Đột kích là gì?", "charge"},
      {"có nên đánh Sao Khuê không", "worth it"},
      {"tăng lực chiến thế nào", "strength"},
      {"ngọc dùng làm gì", "use of jade"},
      {"mình mới lên cấp 5", "victory"},
      {"lên cấp 5 mở gì", "rising"},
      {"thao trường để làm gì", "buildings"},
      {"kho day roi lam sao", "room in stores"},
      {"nâng tướng phủ cần gì", "palace"},
      {"chợ có gì", "market"},
      {"em yêu anh không", "self"},
      {"solo không", "challenge"},
      {"nhận mình làm đồ đệ nhé", "teaching"},
      {"dạy mình chơi với", "here"},
      {"sao vậy", "why"},
      {"???", "here"},
      {"ban lv may r", "his level"},
      {"bn cap may vay", "his level"},
      {"bác mấy cấp rồi", "his level"},
      {"lv bn r b", "his level"},
      {"Tướng phủ lên cấp mấy rồi?", "his hall"},
      {"tuong phu ban cap may", "his hall"},
      {"nhà bác tướng phủ cấp mấy thế", "his hall"},
      {"Cho hỏi mỏ đá cần Tướng phủ cấp mấy?", "stone"},
      {"ban co bao nhieu quan", "his army"},
      {"bác có mạnh không", "his army"},
      {"luc chien cua ban bn", "his army"},
      {"Sao ngài lại do thám thành tôi?", "spied"},
      {"sao b do tham mk", "spied"},
      {"vì sao bác cho người dò thành mình", "spied"},
      {"sao tôi không do thám được", "spies"},
      {"sao anh cướp nhà em", "raided"},
      {"Trận này bác có vào không?", "joining"},
      {"ban co danh co loa ko", "joining"},
      {"tối nay bạn có ra trận không", "joining"},
      {"bạn quê ở đâu", "where"},
      {"ban den tu dau the", "where"},
      {"bác bao nhiêu tuổi rồi", "his age"},
      {"ban choi lau chua", "his days"},
      {"bạn chơi game này lâu chưa", "his days"},
      {"Cảm ơn bạn! Hội bạn còn chỗ không?", "room"},
      {"hoi ban con cho ko b", "room"},
      {"Lâu rồi mới chơi lại, nên làm gì trước?", "return"},
      {"mk moi quay lai choi, lam j trc", "return"},
      {"giờ mình nên làm gì", "tasks"},
      {"Tôi nên đánh trước hay xây trước?", "fight or build"},
      {"lam j tiep vay mn", "tasks"},
      {"nên làm gì trước", "tasks"},
      {"mình đủ mạnh để đánh Cổ Loa chưa", "ready"},
      {"mk du cap vao co loa chua", "ready"},
      {"tôi có mạnh không", "his own strength"},
      {"minh manh chua", "his own strength"},
      {"tại sao", "why"},
      {"sao lại thế?", "why"},
      {"thật không?", "really"},
      {"that a", "really"},
      {"thiệt hả", "really"},
      {"cảm ơn nha, mai gặp lại", "goodbye"},
      {"ok cam on b", "thanks"},
      {"thôi mình off đây", "goodbye"},
      {"bb nha", "goodbye"},
      {"mk di ngu day, g9", "goodbye"},
      {"bác khéo đùa", "laughter"},
      {"=))", "laughter"},
      {":)", "laughter"},
      {"<3", "praise"},
      {"bạn giỏi thế", "praise"},
      {"bác tốt bụng quá", "praise"},
      {"đồ lừa đảo", "insult"},
      {"hello, do you speak english?", "foreign"},
      {"where are you from?", "foreign"},
      {"what should i do first", "foreign"},
      {"how to get gold", "foreign"},
      {"你好", "foreign"},
      {"안녕하세요", "foreign"},
      {"?", "here"},
      {"!", ""},
      {"👍", "agreement"},
      {":(", "weariness"},
      {"bạn thích ăn gì", "meals"},
      {"sao b ko tra loi", "here"},
      {"tại sao ngài lại đánh thành của tôi?", "raided"},
      {"Chào bác, bác có biết bao giờ đánh Cổ Loa không?", "castle war"},
      {"ai rảnh ko, chỉ mình chơi vs", "here"},
      {"ai vừa đánh tôi vậy?", "offence"},
      {"bác có định đánh tôi không", "peace"},
      {"tôi sẽ đánh ngài", "challenge"},
      {"bạn mạnh hơn tôi không", "his level"},
      {"nhà bác nuôi mấy con voi", "his stores"},
      {"e hỏi ngu tí, dân binh ở đâu", "peasants"},
      {"hội trưởng là ai vậy", "guild leader"},
      {"cho mình xin ít lương", "begging"},
      {"bác có đi cổ loa ko", "joining"},
      {"mình mạnh chưa để đánh thanh đàm", "ready"},
      {"hội mình mạnh không", "guild's rank"},
      {"bạn có bao nhiêu vàng", "his stores"},
      {"I love you", "foreign"},
      {"server này vui ko", "liking"},
      {"ban lam nghe j", "his work"},
      {"bạn có buồn không", "private"},
      {"ban ngu chua", "doing"},
      {"hội mình hay đánh lúc nào?", "castle war"},
      {"hom nay hoi minh co danh ko", "calendar"},
      {"Bác ơi, ngựa lấy ở đâu?", "horses"},
      {"bac oi cho em hoi ngua o dau", "horses"},
      {"Bác có biết sắt ở đâu không?", "iron"},
      {"Bác ơi, mỏ đá cần Tướng phủ cấp mấy?", "stone"},
      {"ban do o dau", "selling"},
      {"Bác ơi", "greeting"},
      {"Bác ơi, bác ở đâu thế?", "where"},
      {"đồ khốn nạn", "insult"},
      {"nan qua", "weariness"},
      {"gặp nạn rồi", ""},
      {"cho em hoi vai cau", ""},
      {"asdfghjkl", ""},
      {"...", ""},
      {"12345", ""},
      {"hi vọng mai nắng", ""},
      {"tôi có hai con mèo", ""},
      {"Cấp mấy thì vào được Cổ Loa?", "ready"},
      {"cấp mấy mở trại ngựa", "horses"},
      {"cấp mấy vậy", "his level"},
      {"nâng cấp thế nào", "building"},
      {"kiếm vàng thế nào", "gold"},
      {"do thám thế nào", "spies"},
      {"lấy thẻ ở đâu", "heroes"},
      {"thiếu ngọc quá", "jade"},
      {"đồ ngốc", "insult"},
      {"chờ mình với", "company"},
      {"tái sinh tướng thế nào", "rebirth"},
      {"trùng sinh có cần thẻ không?", "rebirth"},
      {"thẻ thừa làm gì", "use of cards"},
      {"ai mạnh nhất võ đài", "champion"},
      {"Võ đài ai vô địch vậy?", "champion"},
      {"bác hay dùng quân gì", "his soldiers"},
      {"cho xin đội hình của bác", "his formation"},
      {"đội hình nào tốt", "formation"},
      {"thiếu lúa quá", "food"},
      {"ta hết gạo rồi", "food"},
      {"Nên làm gì tiếp bây giờ?", "tasks"},
      {"em không biết chơi", "tasks"},
      {"làm sao mạnh lên", "strength"},
      {"tướng nào tốt", "which hero"},
      {"bao giờ có Cổ Loa", "castle war"},
      {"đánh Cổ Loa được gì", "spoils"},
      {"Bằng hữu ở đâu", "friends"},
      {"kết bạn thế nào", "making friends"},
      {"vào hội thế nào", "guilds"},
      {"vào hội được gì", "guild's use"},
      {"bác cần giúp gì không", "offer"},
      {"tặng bác ít vàng nhé", "offer"},
      {"trả lời linh tinh thế", "misunderstood"},
      {"đổi chân dung", "portrait"},
      {"mở thêm đội thợ", "builders"},
      {"tướng nhà mình yếu quá", "weak heroes"},
      {"sao nghiên cứu lâu vậy", "waiting"},
      {"chỉ em cách chơi với", "tasks"},  // no elephants: "voi"
      {"khó quá phải làm sao", "weariness"},
      {"thế nào cho hợp lý", "unknown"},
      {"quan trọng nhất là gì", "tips"},
      {"làm sao để giàu", "gold"},
      {"Trận vừa rồi hay quá, lần sau đấu tiếp nhé", "last battle"},
      {"Trận Cổ Loa tối qua hội bạn đánh hay lắm. Hẹn gặp lại!", "last battle"},
      {"hôm nào mình cùng đánh Cổ Loa nhé", "plans"},
      {"tối mai 8h có mặt nhé mọi người", "plans"},
      {"thằng kia vừa đánh ta", "offence"},
      {"để tôi đánh nó trả thù cho", "standing by"},
      {"mình vừa góp 100k vàng cho hội", "given to the guild"},
      {"mai tôi bận không đánh được", "busy"},
      {"hội mình thua vì ít người quá", "guild's defeat"},
      {"rất vui được làm quen với bạn", "neighbours"},
      {"hôm qua mình đánh bạn, đừng giận nhé", "no offence"},
      {"Chúc mừng bạn lên cấp nhé!", "congratulations"},
      {"vừa xây xong Tướng phủ 10", "done"},
      {"ai có gạo không", "begging"},
      {"đội hình bạn sao mạnh thế", "his soldiers"},
      {"bạn có bao nhiêu tướng", "his heroes"},
      {"bạn có nạp tiền không", "his purse"},
      {"sao bạn không vào hội", "inviting him"},
      {"Muốn tướng mạnh lên thì làm gì trước?", "weak heroes"},
      {"trận Cổ Loa này mình giữ đường nào?", "place in war"},
      {"Tôi ra ngả giữa nhé, ai giữ ngả trên với ngả dưới?", "sharing the roads"},
      {"trận vừa rồi mình được bao nhiêu chiến công", "own place in war"},
      {"mình không thấy nút ghi danh", "where to enlist"},
      {"sao hội mình thua thế", "guild's defeat"},
      {"mình vào trễ chút nhé", "busy"},
      {"suýt thắng", "near miss"},
      {"Chào bạn, mình mới vào hội, mong được bạn chỉ bảo thêm.", "new in the guild"},
      {"chúc bạn đánh đâu thắng đó", "good wishes"},
      {"bạn khỏe không, lâu rồi không gặp", "long unseen"},
      {"giúp mình đánh thủ lĩnh với", "plans"},
      {"bạn có facebook không", "private numbers"},
      {"mình Tướng phủ 14 rồi thì nên làm gì", "his stage"},
      {"trang bị nâng cái nào trước", "which equipment"},
      {"sao nó đánh mình hoài", "offence"},
      {"hội mình đang thắng hay thua vậy", "how the war goes"},
      {"thẻ Lê Lợi ai có bán không", "buying from others"},
      {"ngả trên thiếu người ai ra giúp với", "joining"},
      {"hôm nào mình ghé thăm bạn nhé", "visits"},
      {"hôm nay là sinh nhật mình", "birthday"},
      {"mẹ mình gọi rồi, thôi nhé", "busy"},
      {"bác nói đúng đấy", "one mind"},
      {"giặc sắp đến rồi", "alarm"},
      {"mình muốn cảm ơn bạn về trận Cổ Loa", "gratitude"},
      {"muốn đấu với bạn lần nữa ở Võ đài", "plans"},
      {"đánh Cổ Loa có mất quân không", "soldiers for war"},
      {"quân đánh Thanh Đàm lấy ở đâu", "soldiers for war"},
      {"cần tuyển bao nhiêu quân để đánh Cổ Loa", "soldiers for war"},
      {"cần gì cứ gọi mình nhé", "offer"},
      {"mai mình đi công tác không vào được", "busy"},
      {"Trận Cổ Loa này ai đi cùng tôi?", "joining"},
      {"Chào anh em trong hội, mình có đàn voi nè!", "own elephants"},
      {"Vì sao vàng tăng chậm?", "gold"},
      {"Sao trận này mình thua dù đông hơn?", "beaten though stronger"},
      {"Sao chỉ có 2 tướng ra trận được?", "places in the army"},
      {"Sao Trung quân chỉ một loại quân?", "soldiers of the centre"},
      {"Võ đài bao giờ đấu?", "hours of the arena"},
      {"Đình chiến còn bao lâu?", "truce"},
      {"Sao xạ tiễn không bắn được?", "unable to use goods"},
      {"Chuyển sinh tướng nào trước?", "use of rebirth"},
      {"Trận vừa rồi tôi đứng thứ mấy?", "own place in war"},
      {"Em đã ghi danh cho hội. Ai rảnh vào đánh đường giữa cùng em nhé!", "joining"},
      {"Đánh trại nào trước?", "which camp"},
      {"Đem quân chinh phạt ở đâu?", "which camp"},
      {"Vì sao tôi phải đánh giặc?", "why fight"},
      {"Tiên phong là gì ạ?", "places of the formation"},
      {"Sao tôi không vào được Võ đài?", "ready"},
      {"Cổ Loa thì ra trại nào?", "place in war"},
      {"Sao không xây được?", "not yet"},
      {"Phủ lên cấp 4 cần gì?", "palace"},
      {"Ai vừa đánh thành tôi?", "offence"},
      {"Tôi yếu quá, làm sao mạnh lên?", "weak heroes"},
      {"Tặng trà cho tướng ở đâu?", "feeding heroes"},
      {"Trà hết rồi, mua ở đâu?", "tea"},
      {"Nên mời ai về trước?", "whom to invite"},
      {"Voi của tôi sợ nhất loại quân nào?", "fear of his soldiers"},
      {"Bộ binh của mình bị quân nào khắc?", "fear of his soldiers"},
      {"Lính của tôi ngại gặp quân gì?", "fear of his soldiers"},
      {"Bác có lên Võ đài không?", "in the arena"},
      {"Ngả nào cần thêm người?", "sharing the roads"},
      {"Làm sao để đánh lại người vừa cướp tôi?", "revenge"},
      {"Bao lâu thì lượt hành quân đầy?", "own turns"},
      {"Trận Cổ Loa 12:00 tôi vào thì làm gì trước?", "first steps in the war"},
      {"Đánh Cổ Loa có được ngọc không?", "spoils"},
      {"Trận Cổ Loa mấy phút một lần?", "how often"},
      {"Vì sao phải nâng phủ?", "use of the palace"},
      {"Dân của tôi sao không tăng?", "people"},
      {"Bị cướp thì làm sao lấy lại của?", "getting it back"},
      {"Do thám có bị phát hiện không?", "spying unseen"},
      {"Muốn đổi quân ngay trong trận thì làm sao?", "other soldiers in the middle of a war"},
      {"Tướng nào khắc Lê Lợi?", "heroes against heroes"},
      {"Đánh ai được nhiều uy danh nhất?", "fame of raids"},
      {"Hội nào là đối thủ đáng gờm nhất?", "best guild"}};
  // Some rows guard words that look alike once the marks are gone: "ban o dau vay" asks where he
  // is, while "ban do o dau" asks where to sell goods. Others, such as "1 cộng 1 bằng mấy", must
  // end at unknown and not at a topic that happens to share a word. One row wraps its words in
  // colour and italic markup and must still be heard as a wish for teaching.
  for (const auto& [words, about] : said) {
    // Runs each row twice, as written and then in small letters without marks, so "nên làm gì
    // trước" is also tried as "nen lam gi truoc". A new row therefore has to reach its topic in
    // both forms. The first item is copied into a std::string because both items of the braced
    // list must have one type.
    for (const std::string& written :
         {std::string(words), text::WithoutMarks(text::Lower(words))}) {
      // No scene is passed, so the rows do not depend on each other: the topic of one row is not
      // handed to the next as the one spoken of before, and the order of the table does not matter
      // to it.
      const realm::Answer answer = AnswerTo(written);
      // Compares the label and leaves the wording alone, as the words may change from one call to
      // the next. EXPECT lets the loop go on, so one run shows all rows that went astray, each
      // with the form of the line that failed and the words that were given.
      EXPECT_EQ(answer.about, about) << written << "\n" << answer.words;
    }
  }
}

// What one asks on is about what was said before.
TEST(Answers, GoOnWhereTheTalkWas) {
  // These lines name no topic of their own; they ask where, what then, or what he just said.
  // Shortened and unmarked forms are among them, since this loop does not strip marks itself as
  // the first test does.
  for (const char* words :
       {"ở đâu vậy?", "o dau", "chỗ nào cơ", "rồi sao nữa?", "là sao", "b vua noi j"}) {
    // With horses as the topic before, the follow-up must stay with horses. Without it the same
    // words have nothing to refer to, so the caller has to hand the last label back in for a talk
    // to go on.
    EXPECT_EQ(AnswerTo(words, {.before = "horses"}).about, "horses") << words;
  }
  // Saying that one has searched and found nothing is a statement and not a question, yet it too
  // goes on with the topic before.
  EXPECT_EQ(AnswerTo("tìm mãi không thấy", {.before = "friends"}).about, "friends");
  // A topic named in the line wins over the one before: the words about not finding it are nearly
  // those of the line above, but "Bằng hữu" names friends, so horses are dropped.
  EXPECT_EQ(AnswerTo("Bằng hữu ở đâu, tìm không thấy", {.before = "horses"}).about, "friends");
  // Nor does he name it again when he asks for something else of it.
  constexpr std::tuple<std::string_view, std::string_view, std::string_view> said[] = {
      {"room", "Mình cấp 1 thôi, vào ngay được không hay phải đủ cấp?", "level for a guild"},
      {"castle war", "Được thưởng gì?", "spoils"},
      {"tile war", "can cap may", "ready"},
      {"castle war", "Thua thì sao?", "soldiers for war"},
      {"soldiers for war", "Đánh trại nào trước?", "place in war"},
      {"room", "Trời hôm nay có mưa không?", "unknown"}};
  // Here the earlier topic changes how the line is understood without being the answer itself.
  // "Đánh trại nào trước?" is about which camp in the first table, where nothing was said before;
  // after soldiers for war it becomes place in war. The last row shows the limit: a question about
  // rain after talk of room in a guild must stay unknown, so the earlier topic must not swallow a
  // question that is complete in itself.
  for (const auto& [before, words, about] : said) {
    // The topic before is the first item of the row and the expected one the last, so a row reads
    // in the order of the talk: what was spoken of, what is said now, what it must be taken for.
    EXPECT_EQ(AnswerTo(words, {.before = before}).about, about) << words;
  }
}

// Checks the full list of answers to one message, where the other tests look at its last answer.
// Questions may be parted by a question mark, a comma or a word such as "và", and the list must
// keep the order in which they were asked.
TEST(Answers, LeaveNoQuestionOut) {
  // A thing is given here by its name, what it serves and where it is found. The scene has to
  // carry it, since "Kim bài" in the rows below is answered with the name of the thing as its
  // label.
  const std::vector<realm::Thing> things = {{"Kim bài", "Dùng khi chuyển sinh.", "Ở Chợ."}};
  // These rows are const and not constexpr because their vectors own memory. The row with "Kim
  // bài" expects the same label twice: one answer for what it serves and one for where to buy it,
  // so equal labels in a row must not be merged. The row that asks what to build first and then
  // offers two buildings expects a single answer, as the choice after the comma belongs to the
  // same question.
  const std::pair<std::string_view, std::vector<std::string>> said[] = {
      {"Ngựa lấy ở đâu? Còn voi thì sao?", {"horses", "elephants"}},
      {"ngua o dau, voi o dau vay", {"horses", "elephants"}},
      {"Trận tới mấy giờ mở, và mình nên giữ ngả nào?", {"castle war", "place in war"}},
      {"Ngựa lấy ở đâu và voi lấy ở đâu?", {"horses", "elephants"}},
      {"Hội bạn còn chỗ không? Mấy giờ đánh Cổ Loa? Thiếu vàng thì làm sao?",
       {"room", "castle war", "gold"}},
      {"Chào bác! Bác cấp mấy rồi? Em nên xây gì trước ạ?", {"his level", "which building"}},
      {"Nên xây gì trước? Ngựa lấy ở đâu, voi lấy ở đâu?",
       {"which building", "horses", "elephants"}},
      {"Sao bạn đánh mình? Hội bạn còn chỗ không?", {"raided", "room"}},
      {"Kim bài để làm gì, mua ở đâu?", {"Kim bài", "Kim bài"}},
      {"Hôm nay mấy giờ có Cổ Loa, có thưởng gì, cần cấp mấy?", {"castle war", "spoils", "ready"}},
      {"Bác có voi không, nuôi ở đâu?", {"his elephants", "elephants"}},
      {"Bác cấp mấy, hội nào?", {"his level", "own guild"}},
      {"Bác có lên Võ đài không, mấy giờ mở?", {"in the arena", "hours of the arena"}},
      {"Giờ nên xây gì trước, Doanh trại hay Xưởng khiên?", {"which building"}},
      {"Lâu rồi mới chơi lại, nên làm gì trước?", {"return"}},
      {"Lâu không chơi cháu quên hết rồi, giờ nên nâng nhà nào trước ạ?", {"which building"}}};
  // A greeting or a piece of background gets no answer of its own when a question follows: "Chào
  // bác! Bác cấp mấy rồi? Em nên xây gì trước ạ?" must give two labels, his level and which
  // building, and no greeting.
  for (const auto& [words, abouts] : said) {
    // Starts empty for each row, so that labels of an earlier message cannot make a later one pass
    // or fail.
    std::vector<std::string> heard;
    // Calls AnswersTo directly, because the helper above would keep just the last answer.
    for (const realm::Answer& one : realm::AnswersTo(words, {.things = things})) {
      // Keeps the label alone; the wording of several answers in one message is not checked here.
      heard.push_back(one.about);
    }
    // Comparing whole vectors checks three things at once: the labels, their order and their
    // number. A question left out fails just as an answer too many does.
    EXPECT_EQ(heard, abouts) << words;
  }
  // A topic made for this test and handed over in the scene, with a label, a kind of saying, one
  // phrase to be heard and one answer. Its phrase needs the name Trưng Nhị and then "giờ" or
  // "nào". The scene holds a pointer to this vector, so it has to live as long as the calls below
  // use it.
  const std::vector<realm::Topic> tales = {
      {"tale", realm::Said::Asked, "trưng nhị ~ giờ/nào", {"Trưng Nhị sắp tới."}}};
  // Both lines hold the name and, later on, "giờ" or "nào", so a search through the whole line
  // would find the tale. But the name stands in a remark that is finished, and the word of asking
  // belongs to the next clause, which is about elephants.
  for (const char* words :
       {"Trưng Nhị về rồi. Bao giờ mình có voi", "Trưng Nhị giỏi quá, khi nào có voi"}) {
    // The tale must lose here although it is handed over in the scene, so the pieces of its phrase
    // may not be gathered from a remark and from the separate question after it.
    EXPECT_EQ(AnswerTo(words, {.tales = &tales}).about, "elephants") << words;
  }
  // Here the tale is what is meant. In the first line the comma is just a pause after the name, so
  // the question after it still belongs to her. In the second the tale's question comes first and
  // one about swimming follows.
  for (const char* words :
       {"Trưng Nhị ấy, bao giờ tới", "Trưng Nhị thấy anh Cả thế nào? Con biết bơi không?"}) {
    // As the last answer is the one compared, the question about swimming, for which the tale has
    // no words, must not put an answer of its own behind the tale.
    EXPECT_EQ(AnswerTo(words, {.tales = &tales}).about, "tale") << words;
  }
}

// Checks how questions about named things are answered from the texts that the scene brings: what
// a thing serves, where it is found, and how two of them compare. It also checks when a named
// thing must give way to a general topic.
TEST(Answers, TellWhatAThingServes) {
  // Two names share the beginning "Nén nhang", so that a shortened name can be tried against both.
  // "Kim bài" has a place where it is found as its third value. The fourth value is set for Trưng
  // Nhị, as it is further down for other heroes and for a guild.
  const std::vector<realm::Thing> things = {{"Nén nhang ngắn", "Rút ngắn 5 phút."},
                                            {"Nén nhang dài", "Rút ngắn 30 phút."},
                                            {"Kim bài", "Dùng khi chuyển sinh.", "Ở Chợ."},
                                            {"Trưng Nhị", "Cần 40 thẻ.", "", true}};
  // The second item of a row is a piece of text that the answer must hold. The rows differ in what
  // is asked about the same words: what "nén nhang" is for calls for its use, while how or where
  // to get it does not.
  constexpr std::pair<std::string_view, std::string_view> said[] = {
      {"Em chào cả hội! Nén nhang dùng để làm gì vậy ạ?", "5 phút"},
      {"nen nhang dai la gi", "30 phút"},
      {"nén nhang ngắn làm gì vậy", "5 phút"},
      {"làm gì để có nén nhang", ""},
      {"nén vàng để làm gì", ""},
      {"kiếm nén nhang ở đâu", ""}};
  // "Nén nhang" alone fits both kinds of incense, and the row expects the 5 minutes of the short
  // one, which stands first in the list. With "dài" added, even without marks, it must be the 30
  // minutes of the long one. "nén vàng" shares just its first word with them and must not bring up
  // either.
  for (const auto& [question, use] : said) {
    // This test looks at the words and not at the label, since the text of the thing is what has
    // to arrive in the answer.
    const std::string words = AnswerTo(question, {.things = things}).words;
    // Both sides are true or false: the answer must speak of shortening exactly when the row
    // expects a use. This is the check that catches a use told to somebody who asked for something
    // else.
    EXPECT_EQ(words.find("Rút ngắn") != words.npos, !use.empty()) << question;
    // Adds which of the two uses it is. For a row without an expected use, find with an empty text
    // returns 0 and not npos, so this line passes and the one above decides.
    EXPECT_NE(words.find(use), words.npos) << question;
  }
  // Asked where, the thing answers with its place and not with its use. The name comes back with
  // its marks, as in the list, though it was asked for without them.
  EXPECT_EQ(AnswerTo("kim bai lay o dau", {.things = things}).words, "Kim bài ấy à? Ở Chợ.");
  // How to get a hero is answered with the number of cards, the second value of her entry, behind
  // the same opening that repeats the name.
  EXPECT_EQ(AnswerTo("Làm sao có Trưng Nhị?", {.things = things}).words,
            "Trưng Nhị ấy à? Cần 40 thẻ.");
  // The name stands in the first sentence and the question in the second, which just says "thẻ của
  // bà", her cards. The answer must carry the name over and be given once, the same as for the
  // direct question above.
  EXPECT_EQ(AnswerTo("Ta muốn mời Trưng Nhị. Tìm thẻ của bà ở đâu?", {.things = things}).words,
            "Trưng Nhị ấy à? Cần 40 thẻ.");
  // Here the thing is known just from the topic before, whose label is the thing's name, so that
  // name has to match an entry of the list. The answer leaves out the opening with the name, as
  // both still know what they are talking about.
  EXPECT_EQ(AnswerTo("ở đâu vậy?", {.before = "Kim bài", .things = things}).words, "Ở Chợ.");
  // A choice between two things gives the use of each behind its name, both in a single answer. No
  // place is told, although "Kim bài" has one, and the line asks what to buy.
  EXPECT_EQ(AnswerTo("Nên mua nén nhang dài hay kim bài?", {.things = things}).words,
            "Nén nhang dài: Rút ngắn 30 phút. Kim bài: Dùng khi chuyển sinh.");
  // Asking for the difference is treated like the choice above and must give the very same text.
  EXPECT_EQ(AnswerTo("Nén nhang dài với kim bài khác gì nhau?", {.things = things}).words,
            "Nén nhang dài: Rút ngắn 30 phút. Kim bài: Dùng khi chuyển sinh.");
  // A second list for questions that name somebody but are not about his entry. The guild stands
  // in it with the word "Hội" as part of its name, while the question below writes that word in
  // small letters.
  const std::vector<realm::Thing> heroes = {{"Lê Lai", "Cần 20 thẻ.", "", true},
                                            {"Lê Lợi", "Cần 100 thẻ.", "", true},
                                            {"Hội Lũy Tre", "Còn 2 chỗ.", "", true}};
  // "Còn Lê Lai?" means: and what about him? It goes on with the question asked before, here which
  // soldiers suit a hero, so his own entry, which tells of cards, must not be chosen even though
  // his name is in the list.
  EXPECT_EQ(AnswerTo("Còn Lê Lai?", {.before = "soldiers for a hero", .things = heroes}).about,
            "soldiers for a hero");
  // The first row is spelled as std::pair so that the type of the braced list can be deduced; the
  // other rows then convert to it. Two names with "hơn" or "hon" ask for the stronger of two, and
  // that has to work without marks as well.
  for (const auto& [question, about] :
       {std::pair("Lê Lai với Lê Lợi ai giỏi hơn?", "stronger of two"),
        {"le lai hay le loi gioi hon", "stronger of two"},
        {"Lê Lai có giỏi không?", "Lê Lai"},
        {"Hội trưởng hội Lũy Tre là ai?", "guild leader"}}) {
    // One name with a question about him gives his own entry, so the label is "Lê Lai". A guild's
    // name with a question about its leader goes to the general topic instead, since the entry of
    // the guild just tells how many places are left.
    EXPECT_EQ(AnswerTo(question, {.things = heroes}).about, about) << question;
  }
  // A list with the hall as a known thing, so that the question below has an entry that could
  // wrongly take it.
  const std::vector<realm::Thing> palace = {{"Tướng phủ", "Phủ cao đến đâu."}};
  // Having reached 14 already and asking what to do next is about the asker's stage of the game.
  // The same words lead there without a list in the first test, and the entry must not change
  // that.
  EXPECT_EQ(AnswerTo("Tướng phủ 14 rồi thì làm gì?", {.things = palace}).about, "his stage");
  // Telling that one has won a hero is news and not a question about her, so her entry with the 40
  // cards stays out and the line counts as a victory.
  EXPECT_EQ(AnswerTo("mình mới mời được Trưng Nhị", {.things = things}).about, "victory");
}

// Among those who fight, the war comes first, but only where it is meant.
TEST(Answers, HearTheWarOnlyWhereItIsMeant) {
  // Many of these lines also stand in the first table, with another label there: "cuu toi voi" is
  // here in peace and help in war among fighters, and "Ngả nào cần thêm người?" changes from
  // sharing the roads to need in war. Other rows must not change: "bạn cấp mấy" still asks for his
  // level, and a research question stays one. Thanks for help already given is thanks, while a
  // plea that ends in thanks is still a plea.
  constexpr std::pair<std::string_view, std::string_view> said[] = {
      {"đi ngả nào đây", "road in war"},
      {"gio lam j", "road in war"},
      {"Có ai ở Thanh Đàm lên giữ đài gác D10 với tôi không?", "help in war"},
      {"bạn đang ở đâu", "where in war"},
      {"cuu toi voi", "help in war"},
      {"Tôi giữ cửa giữa, ai giữ cửa bắc với cửa nam?", "posts in war"},
      {"Ngả trên thiếu người, ai rảnh ra giúp Lão Gạo với!", "help in war"},
      {"Ngả trên ai giữ giúp nhé!", "help in war"},
      {"Ngả dưới trống, 4 đội địch đang lên! Ai về giữ với!", "help in war"},
      {"Anh em dồn về giữa đi!", "help in war"},
      {"Giữa đông địch quá! Có ai bên ngả trên rảnh thì qua ngả giữa với tôi không?",
       "help in war"},
      {"Tôi giữ ngả trên, ngả giữa ai coi giúp nhé?", "help in war"},
      {"Ngả nào đang thiếu người vậy?", "need in war"},
      {"Ngả nào cần thêm người?", "need in war"},
      {"Địch ra ngả giữa 4 đội, dùng quân gì khắc?", "soldiers in war"},
      {"Trận Cổ Loa này mình đang thắng hay thua?", "men in war"},
      {"còn bao nhiêu quân?", "men in war"},
      {"ai đánh ai vậy", "sides in war"},
      {"Chào cả hội! Lâu rồi mới chơi lại, nên làm gì trước?", "return"},
      {"nghiên cứu gì trước", "which research"},
      {"bạn cấp mấy", "his level"},
      {"hội nào mạnh nhất", "best guild"},
      {"mua sâm ở đâu", "shop of war"},
      {"cảm ơn nhé", "thanks"},
      {"cảm ơn đã giúp mình", "thanks"},
      {"giúp mình với, cảm ơn", "help in war"}};
  // Lines are tried just as written here, without the second pass that strips the marks, so
  // unmarked forms have rows of their own, such as "gio lam j".
  for (const auto& [words, about] : said) {
    // The flag alone turns the war on; no topic before and no things are given, so a changed label
    // can come from nothing else in the scene.
    EXPECT_EQ(AnswerTo(words, {.in_war = true}).about, about) << words;
  }
  // Two roads are named in one line, and just one of them needs people: the speaker holds the
  // middle himself and asks somebody to go to the lower one.
  const realm::Answer called =
      AnswerTo("Tôi đang giữ ngả giữa, ai rảnh ra ngả dưới giúp Lê Quý nhé.", {.in_war = true});
  // Stops the test when the answer has no war part, because the next two lines read through it.
  ASSERT_TRUE(called.in_war);
  // The kind of question is checked apart from the label, as the war part is what tells that help
  // was asked for.
  EXPECT_EQ(called.in_war->about, realm::WarQuestion::Help);
  // The lower road is number 2. A reading that took the first road named would give the middle,
  // where the speaker already stands, and would send help to the wrong place.
  EXPECT_EQ(called.in_war->road, 2);
}

// Checks that a line said in a group is recognised as spoken to one person, and that what is left
// of it still reaches the right topic. Addressed runs first and its line goes into AnswersTo, so
// both have to agree on how the called name is taken out or replaced.
TEST(Answers, KnowWhoIsCalled) {
  // A name may be written without marks, as "sao khue", or with another form of address than the
  // one it bears: "Anh Kèo" must find Chú Kèo, and "Anh Đông" must find Hồ Đông by the last word
  // of his name. The name may stand at the beginning, in the middle or at the end of the line.
  constexpr std::tuple<std::string_view, std::string_view, std::string_view> said[] = {
      {"Chúc mừng bác Sao Khuê! Tướng phủ lên cấp mấy rồi?", "Sao Khuê", "his hall"},
      {"sao khue lv may r", "Sao Khuê", "his level"},
      {"Ông Cói có vào trận này không?", "Ông Cói", "joining"},
      {"cam on chu keo", "Chú Kèo", "thanks"},
      {"Anh Kèo ơi, hội mình còn chỗ không?", "Chú Kèo", "room"},
      {"Anh Đông bao nhiêu tuổi rồi?", "Hồ Đông", "his age"},
      {"Sao Khuê ơi, ngựa lấy ở đâu?", "Sao Khuê", "horses"},
      {"Có nên đánh Sao Khuê không?", "Sao Khuê", "worth raiding him"}};
  // The last row shows what Addressed adds: without it, in the first test, the question whether to
  // attack Sao Khuê is just worth it; spoken to him, it becomes worth raiding him.
  for (const auto& [words, name, about] : said) {
    // Holds a value just when the line is spoken to that name, so it doubles as the yes or no of
    // the check.
    const auto to_him = realm::Addressed(words, name);
    // A line that is not recognised ends the test here, before its missing result is read below.
    ASSERT_TRUE(to_him) << words;
    // Prints the line as the player wrote it and not the one that Addressed made of it, so a
    // failing row is easy to find in the table.
    EXPECT_EQ(AnswerTo(to_him->line).about, about) << words;
  }
  // Before his elders one is a child, and yet no animal.
  EXPECT_EQ(AnswerTo("Thưa cụ, con đang cấp mấy ạ?").about, "both levels");
  // The same word occurs twice with two meanings: first the speaker, then the counting word before
  // "voi". The line must be heard as begging for elephants in spite of the first.
  EXPECT_EQ(AnswerTo("Cho con xin mấy con voi với!").about, "begging for mounts");
  // Without marks this begins with the letters "sao khue", but the word goes on as "khuech". A
  // name must match whole words, or common words would call people who were not meant.
  EXPECT_FALSE(realm::Addressed("sao khuếch đại thế", "Sao Khuê"));
  // "Hoa Lư" is here the land that a hero comes from, so a person who bears that name is not being
  // called.
  EXPECT_FALSE(realm::Addressed("Làm sao ra tướng Hoa Lư?", "Hoa Lư"));
  // A greeting to the whole house names nobody and must not count as a call to one of them.
  EXPECT_FALSE(realm::Addressed("chào cả nhà", "Sao Khuê"));
  // "anh đông" stands here in small letters and asks whether his guild is large. The same two
  // words call Hồ Đông in the table above, so the words around them have to decide.
  EXPECT_FALSE(realm::Addressed("Hội anh đông không?", "Hồ Đông"));
  // Naming somebody is not yet speaking to him: the line asks others to help him, so the one named
  // must not take it as his own.
  EXPECT_FALSE(realm::Addressed("Ai rảnh ra giúp Lão Gạo với!", "Lão Gạo"));
}

// A topic that others hide is never heard, and an answer may ask for a fact that nobody knows.
TEST(Answers, ReachEveryTopic) {
  // This test needs a realm and not just AnswersTo, because the places for facts in an answer are
  // filled with what the realm knows of the player.
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  // Has to succeed before anything is asked, as the commands below carry the id of the player who
  // has entered. ASSERT leaves the test when he did not reach the castle.
  ASSERT_EQ(player.Play(), "castle");
  // Goes through the topics themselves and not through a list of names, so a new topic is covered
  // here without a row being added.
  for (const realm::Topic& topic : realm::Topics()) {
    // Topics of the war are left out, since the calls to AnswerTo below set no war in the scene
    // and so do not ask in the setting that those topics belong to.
    if (topic.in_war) continue;
    // Looks for the first phrase of the topic that leads back to it, tried bare and then with a
    // question mark, as some phrases count as asked just with the mark. Phrases before it may be
    // taken by other topics; one that gets through is enough.
    const auto reaches = std::ranges::find_if(topic.heard, [&topic](const std::string& phrase) {
      return AnswerTo(phrase).about == topic.about || AnswerTo(phrase + "?").about == topic.about;
    });
    // Fails when other topics take all phrases of this one, so that no player could reach its
    // answers by them. It has to stop the test, because the line below reads through the result,
    // which must not be the end of the list.
    ASSERT_NE(reaches, topic.heard.end()) << topic.about;
    // Finds out which of the two forms worked, so that the realm is asked in the form that is
    // known to reach the topic. The bare form is preferred when both do.
    const char* asks = AnswerTo(*reaches).about == topic.about ? "" : "?";
    // Asks as often as the topic has wordings, three times for a topic with three. Repeating the
    // question gives other wordings a turn, so a fault in a later one can show as well.
    for (size_t i = 0; i < topic.answers.size(); ++i) {
      // Takes the id, the phrase and the mark in this order. The phrase stands last in the
      // command, so it may hold spaces.
      const std::string answer =
          realm.Tell(fmt::format("ask {} {}{}", Player().Index().UserId(), *reaches, asks));
      // The reply has to begin with a bracket. An error text or an empty reply fails here, and the
      // label and the reply are shown.
      EXPECT_TRUE(answer.starts_with('[')) << topic.about << ": " << answer;
      // An opening brace in the reply means that a place for a fact was left as it stood in the
      // wording, so the player would read the raw name of the fact.
      EXPECT_EQ(answer.find('{'), answer.npos) << answer;
    }
  }
}

// What they tell somebody of himself is what his castle shows.
TEST(Answers, KnowHowFarTheAskerIs) {
  // Started without the second argument that the tests before and after this one give, so the
  // castle checked here is a different starting point: its hall is at level 1, as one of the
  // expectations below shows.
  const LocalRealm realm(REALM_PROGRAM);
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  // The id is read on the next line, so the player has to be in the castle by then.
  ASSERT_EQ(player.Play(), "castle");
  // Kept as a string because it goes into the ask commands as well as into the player commands
  // that change his state further down.
  const std::string id = Player().Index().UserId();
  // Asks the realm as this player. The id is held by reference and does not change, so each
  // question is about the same castle.
  const auto answer = [&](std::string_view words) {
    return realm.Tell(fmt::format("ask {} {}", id, words));
  };
  // Passes when the fact turns up in at least one of two replies. That allows for a topic whose
  // wordings take turns and do not all tell the same fact; a fact held by a rarer wording could
  // still be missed.
  const auto expect = [&](std::string_view words, std::string_view fact) {
    // Asks twice in a row, the first reply before the second, with nothing changed between them,
    // so the replies can differ in wording but not in the state that they describe.
    const std::string first = answer(words), second = answer(words);
    // Either reply will do, and both are printed on failure, since one of them alone would not
    // show what was missing.
    EXPECT_TRUE(first.find(fact) != first.npos || second.find(fact) != second.npos) << words << "\n"
                                                                                    << first << "\n"
                                                                                    << second;
  };
  // The advice must name a building and the next level for it, so it has to be worked out from the
  // buildings of this player and cannot be a general hint.
  expect("làm gì tiếp", "Nâng Đồng ruộng lên cấp 2");
  // The same question as above with another fact: builders who are idle. The two may come from
  // different wordings, which is why each is looked for on its own.
  expect("làm gì tiếp", "Thợ đang rảnh");
  expect("thiếu lúa", "Xe lương");
  expect("làm sao mạnh lên", "Trà xanh");
  // Asked when the barracks open, the answer must say how far he is now, with the hall's present
  // level of 1 taken from his castle.
  expect("khi nào mở doanh trại", "phủ ngài đang cấp 1");
  // Changes the stored state of the player while he is in the castle. Doubled braces come out of
  // fmt as single ones and the lone pair takes the id, so what is sent is a JSON object after the
  // id. It sets building 2 to level 2 and the count of item 22 to 7; the expectations that follow
  // must see both without a new login.
  realm.Tell(fmt::format(
      R"(player {} {{"Castle": {{"Buildings": {{"2": {{"Level": 2}}}}}}, "Inventory": {{"Items": {{"22": 7}}}}}})",
      id));
  // The same question as at the start now has to bring up fetching a reward, so the advice follows
  // the state and is not remembered from the first time.
  expect("làm gì tiếp", "nhận thưởng");
  // The number must be the 7 that was just stored, told together with the name of the item. Before
  // the change the same question was expected to speak of "Xe lương".
  expect("thiếu lúa", "7 Rương lương thảo");
  // A second change on top of the first: the elephants are set to 300 and the fields not named in
  // this command are none of its concern.
  realm.Tell(fmt::format(R"(player {} {{"Game": {{"Resource": {{"Elephant": 300}}}}}})", id));
  // The question is when the elephant stable opens, and the answer must also tell him of the 300
  // that he has already, the very number stored above.
  expect("Bao giờ thì mở được chuồng voi?", "đang có 300 voi");
}

// Checks that advice on what to build leaves out buildings that he cannot build now, first because
// they are locked and then because work on them is under way. The realm is asked, as both depend
// on the state of the castle.
TEST(Answers, AdviseNoBuildingThatIsLocked) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // One reply is kept and checked twice, for what it must not name and for what it must name, so
  // both checks speak of the same wording.
  const std::string advice =
      realm.Tell(fmt::format("ask {} nên xây gì trước", Player().Index().UserId()));
  // "Ty do thám" is the locked building of this castle, so it may not appear in the advice at all.
  EXPECT_EQ(advice.find("Ty do thám"), advice.npos) << advice;
  // Asked for by name, the locked building must not be passed over in silence; the question takes
  // the other way, from the building to what it depends on.
  const std::string spies =
      realm.Tell(fmt::format("ask {} Ty do thám ở đâu", Player().Index().UserId()));
  // The reply has to point to "Viện nghiên cứu", so the player learns which building to turn to
  // first.
  EXPECT_NE(spies.find("Viện nghiên cứu"), spies.npos) << spies;

  // Nor one at which the builders are already.
  EXPECT_NE(advice.find("Viện nghiên cứu"), advice.npos) << advice;
  // Puts the research building under way to level 10. Its number comes from DataHelper and stands
  // in quotes, as keys in JSON are strings; the id fills the first place and the building the
  // second. The end of 4000000000 has to lie late enough for the work to count as unfinished when
  // the next question is asked.
  realm.Tell(fmt::format(
      R"(player {} {{"Castle": {{"Buildings": {{"{}": {{"UpgradingLevel": 10, "FinishedUpgradeAt": 4000000000}}}}}}}})",
      Player().Index().UserId(), DataHelper::building::kLab));
  // The same words as for the first advice, so the one thing that differs is the upgrade begun in
  // between.
  const std::string next =
      realm.Tell(fmt::format("ask {} nên xây gì trước", Player().Index().UserId()));
  // With builders at work on it, the research building must drop out of the advice that named it a
  // moment ago.
  EXPECT_EQ(next.find("Viện nghiên cứu"), next.npos) << next;
}

// Two equal questions in a row must not get the same words. This is why the other tests compare
// labels: a test that fixed the wording of such a topic would depend on how often it had been
// asked before.
TEST(Answers, ChangeWhenOneAsksAgain) {
  // Besides topics with facts, the list holds a greeting, an insult, a line without sense and a
  // question that is not understood, so the replies to those need more than one wording too.
  for (const char* words : {"Ngựa ở đâu?", "chào", "Hội còn chỗ không?", "ai mạnh nhất", "asdf",
                            "trời có mưa không?", "đồ ngu", "bao giờ đánh"}) {
    // Both calls pass the same default scene, so the difference has to come from something kept
    // outside it. A free random choice would not do, as it could pick the same wording twice. The
    // order in which the two calls run does not matter, since they are just compared for being
    // unequal.
    EXPECT_NE(AnswerTo(words).words, AnswerTo(words).words) << words;
  }
}
