/*
 * Answers what players say to one another about guilds, friendship, peace and challenges, the
 * arena and the war for Cổ Loa, and also small things such as insults, begging, goodbyes and the
 * time. Many answers depend on who gives them, through names like {his name}, {his home} and {own
 * guild}, and Topics() accordingly marks the whole part as not of the game, so others do not pass
 * it on. Many topics are heard as Either, since a wish to join or a plea for peace may come with
 * or without a question. Narrow topics stand before broad ones that share their words.
 */
#include "realm/server/topics/parts.h"

// Between him and the others: guilds, friends, quarrels and the wars that they fight together.
std::vector<realm::Topic> realm::topics::Company() {
  using enum Said;
  // Several neighbours depend on their order: "level for a guild" precedes "room", "begging for
  // arms" precedes "begging", and "ties of heroes" takes "kết nghĩa với ai" before "friend" hears
  // "kết nghĩa". Phrases multiply fast: "ai ~ giữ/thủ/trấn/đứng/chặn & cửa/cổng/ngả/đường/mặt"
  // makes 5 x 5 = 25 in each order, 50 in all. Choices of two syllables need "_": "đồ_đệ/đệ_tử"
  // gives two, while "đồ đệ/đệ tử" would give "đồ đệ tử" twice. Level 8 for teachers, the 64 of
  // the arena and the fifth more Máu are fixed text, to be changed by hand along with the rules.
  return {
      {"places of the formation",
       Asked,
       "phong/dực/cần là gì, trung quân là gì, phong/dực/cần để làm, trung quân để làm, tiên phong "
       "~ khác ~ gì/nào, đứng trước/đầu hay ~ sau/cuối, đứng sau/cuối hay ~ trước/đầu, hậu cần ~ "
       "khác ~ gì/nào, trung quân ~ khác ~ gì/nào, dực ~ khác ~ gì/nào",
       {"Tiên phong đi đầu, gặp địch trước tiên. Tả dực, hữu dực ra đánh hoặc mai phục, Hậu cần "
        "giữ lương, Trung quân vào trận sau cùng."}},
      {"sorties",
       Asked,
       "xuất kích, hậu cần ~ voi/dẫn/đánh/ra, chung một/loại quân, voi ~ đi chung, quân ~ đi chung",
       {"Xuất kích là ra đánh ngay: hai cánh lúc nào cũng được, Hậu cần thì phải dẫn chung một "
        "loại quân với Trung quân. {sortie}"}},
      {"company",
       Either,
       "bạn ~ rảnh ~ đánh/đi/vào, cùng đánh/đi ~ không, cho mình theo, đi/đánh cùng/chung, ^chờ "
       "mình$, chờ mình với/nhé, đợi mình, rủ đi/bạn, cùng nhau đánh/đi, liên minh đánh, đánh ~ "
       "với mình không, đi với mình",
       {"{joining}"}},
      {"peace",
       Either,
       "còn muốn/dám đánh/thử, định/sẽ đánh mình/ta, định/sắp ~ sang/đánh thành/mình, ^định đánh "
       "à/hả/thật/luôn/tối/đêm/ngay, bạn ~ còn/có/sắp/định đánh mình/ta ~ không/nữa/à, bạn ~ định "
       "đánh/sang, đánh mình à, đừng đánh/cướp/dò/phá, giảng/làm/cầu hòa, hòa nhé/nha/đi/không, "
       "đình chiến với/nhé/nha/đi/không, liên/đồng minh, tha cho, không đánh nhau",
       {"{peace}"}},
      {"goodbye",
       Told,
       "tạm biệt, lại gặp nhé/nha, hẹn gặp lại, đi/chúc ngủ, nghỉ/off/out/thoát đây, ngủ ngon, "
       "bye, pp, đi làm đây, mai gặp, bb, g9, nghỉ nhé, nghỉ chơi đây, thôi nghỉ",
       {"Ngài nghỉ nhé, mai lại gặp.", "Chào ngài, hẹn gặp lại."}},
      {"doing",
       Asked,
       "bạn làm gì$, nay bạn làm gì, bạn làm gì đấy/thế/vậy, hôm nay bạn ~ nào/sao, dạo này bạn, "
       "bạn ~ dạo này, dạo này thế/sao/ra/làm/khỏe/bận, bận gì, bạn rảnh không, bạn có rảnh, đang "
       "làm gì, khỏe không, ăn cơm/gì/tối/trưa/sáng chưa, ăn/ngủ chưa, thế nào rồi, bạn thức/dậy",
       {"Tôi vẫn khỏe, đang cho {beast} ăn. Còn ngài?",
        "Cũng tàm tạm ngài ạ, việc nhà nông có lúc nào hết đâu."}},
      {"cheating",
       Asked,
       "hack, cheat, mod không, có/bản mod, bug vàng",
       {"Gian lận thì mất vui, mà dễ mất cả thành ngài ạ."}},
      {"trading",
       Either,
       "bán/mua nick/acc/tài/account, bán/mua vàng/ngọc ~ thật, đổi/bán ~ lấy tiền",
       {"Mua bán tài khoản thì đừng ngài ạ, dễ mất cả thành lẫn tiền.",
        "Chuyện mua bán ấy tôi can ngài, kẻ gian nhiều lắm."}},
      {"offer",
       Either,
       "cần gì cứ, cần gì thì gọi/nhắn/bảo, tặng/biếu/giúp bạn, cho bạn ít/chút/mượn/vay, gửi bạn "
       "ít, bạn cần gì/giúp, bạn có cần gì/giúp, bạn thiếu gì, bạn ~ cần mình ~ giúp, cần mình "
       "đánh hộ/giúp, đánh hộ cho, tặng quà cho bạn",
       {"Ngài có lòng quá! Tôi đủ cả rồi, lúc nào cần tôi gọi ngài ngay.",
        "Quý hóa quá! Ngài có lòng thế là tôi vui rồi."}},
      {"misunderstood",
       Either,
       "trả lời linh tinh, trả lời sai/gì, nói linh tinh, không phải ~ hỏi, hỏi cái khác, không "
       "đúng, sai rồi, mình không hiểu, không liên quan, hỏi một đằng",
       {"Tôi nghe nhầm rồi, ngài bỏ qua cho. Ngài hỏi lại ngắn thôi, như “ngựa ở đâu” hay “làm gì "
        "tiếp”."}},
      {"insult",
       Either,
       "^ngu$, ngu thế/quá/vậy/như/vãi, đồ/bạn/sao/bot/máy ngu, đồ "
       "lười/ngốc/gà/hèn/tồi/điên/bot/máy, wtf, ^ngốc quá$, ^ngốc thế$, bạn ngốc quá/thế, ngốc "
       "thật/nghếch, thằng ngốc, lêu lêu, óc chó/lợn, im đi/mồm, câm mồm, biến/chết/cút đi, gà "
       "quá/thế/vãi, điên à, dở hơi, mất dạy, vô dụng, ghét, dm, đm, đkm, vl, vcl, khốn nạn, bố "
       "láo, đồ/quân lừa đảo, ^lừa đảo, cút!, láo!",
       {"Nóng quá hỏng việc ngài ạ. Uống chén chè xanh cho mát đã.",
        "Ngài mắng thì tôi nghe, gió thoảng qua tai thôi.",
        "Thôi mà ngài, tắt lửa tối đèn còn có nhau."}},
      {"teaching",
       Either,
       "nhận ~ đồ_đệ/đệ_tử/học_trò, làm đồ_đệ/đệ_tử/sư_phụ/thầy, tìm/cần/thiếu/xin ~ "
       "sư_phụ/đồ_đệ/đệ_tử, sư_phụ/đồ_đệ/đệ_tử ~ tìm/kiếm/đâu, theo học ~ bạn, bái bạn, bái sư",
       {"{teaching}"}},
      {"teachers",
       Either,
       "sư phụ, đồ đệ, đệ tử, tặng/gửi quà ~ nào/đâu/sao/gì",
       {"Người từ cấp 8 nhận người dưới cấp 8 làm đồ đệ, cách vài giờ lại tặng quà được. Ngài chạm "
        "chân dung mình, vào Bằng hữu, mục Sư đồ."}},
      {"holding the castle",
       Asked,
       "mất cổ_loa/thành thì/có, mất cổ loa ~ sao/gì, giữ ~ thành/loa ~ lợi/ích/được/có/thưởng gì, "
       "thêm quân/máu ~ giữ/đánh",
       {"Hội giữ Cổ Loa thì trận nào cũng được ra, khỏi ghi danh, quân giữ thành lại được thêm một "
        "phần năm Máu. Giữ được tới hết trận là có thưởng bên thắng."}},
      {"guild's use",
       Asked,
       "nghiên cứu ~ hội ~ giúp/lợi/ích gì, hội ~ lợi/ích gì, vào hội ~ được/có gì, vào hội "
       "làm/để, có nên vào hội, hội để làm gì, hội có lợi",
       {"Có hội thì được ra trận Cổ Loa, có Cửa hàng hội, mà nghiên cứu của hội làm quân mình mạnh "
        "thêm."}},
      {"approval",
       Either,
       "chưa nhận, chưa được nhận, chờ ~ nhận, chưa/ai/chờ duyệt, duyệt đơn/cho, đơn ~ duyệt, xin "
       "~ bao_lâu/khi_nào/bao_giờ ~ nhận/duyệt, được duyệt, nút xin vào, xin vào rồi, vừa/đã xin "
       "vào, được nhận$",
       {"{approval}"}},
      {"level for a guild",
       Asked,
       "mấy cấp ~ vào ~ hội, hội ~ nhận ~ cấp 1/2/3/4/5/thấp/bé/mấy/bao, hội ~ đủ/cần/phải ~ cấp, "
       "cấp mấy/bao/nào ~ vào hội, cấp mấy/bao/nào ~ vào được hội, hội ~ cấp mấy/bao/nào ~ vào, "
       "cấp 1/2/3/4/5/này/thấp/bé ~ vào ~ hội, vào hội ngay, vào hội ~ ngay được",
       {"Cấp nào cũng vào hội được. {room}"}},
      {"own guild",
       Asked,
       "^ở hội nào, mình/ta ở hội nào/gì, mình/ta đang ở hội nào/gì, hội bạn tên, ^hội bạn là, hội "
       "của bạn, bạn ở hội, bạn hội nào, tên hội, ^hội gì, bạn ở/vào/là hội gì/nào, có/vào hội "
       "chưa, hội mình tên",
       {"{own guild}", "Ngài hỏi hội tôi à? {own guild}"}},
      {"which guild",
       Asked,
       "vào/xin hội nào, vào hội gì, chọn hội nào, hội nào tốt/ổn/hay/được",
       {"{which guild}"}},
      {"sharing the roads",  // to who asks there is nothing to agree with
       Asked,
       "cửa/cổng/ngả/đường nào ~ thiếu/trống/hở/vắng/cần/yếu/nguy/đuối, ai giữ/ra/đi/đánh "
       "đường/ngả/trại, ngả/đường ~ ai giữ/ra/đi/đánh, ai ~ giữ/thủ/trấn/đứng/chặn & "
       "cửa/cổng/ngả/đường/mặt, bạn ~ đánh/ra/giữ/đi/chọn ngả/đường nào, ai ~ ở ngả/đường "
       "trên/giữa/dưới",
       {"{who is where}"}},
      {"staying in a guild",
       Asked,
       "ở lại hội ~ hay, ở lại hay ~ hội khác, có nên rời/bỏ/đổi/chuyển hội, nên ~ hay "
       "sang/đổi/chuyển/tìm hội",
       {"Hội còn người ra trận thì ngài cứ ở lại: rời hội là mất điểm đóng góp. Hội vắng quá thì "
        "hãy sang hội đông hơn."}},
      {"leaving guild",
       Either,
       "đuổi khỏi hội ~ sao/gì, rời/thoát/bỏ/out/đổi/chuyển hội, ra khỏi hội",
       {"Ngài mở Bang hội, có nút Rời hội. Rời rồi thì mất điểm đóng góp đấy.",
        "Nút Rời hội ở ngay trong Bang hội. Ngài nghĩ kỹ nhé, điểm đóng góp sẽ mất."}},
      {"room",
       Either,
       "vào hội của bạn, bị đuổi khỏi hội, cần/nhận/tuyển người, hội ~ mấy/bao_nhiêu người, hội "
       "đông không, còn chỗ/slot/nhận, mấy/bao_nhiêu người ~ hội, còn mấy/bao_nhiêu/nhiều chỗ, "
       "nhận thêm/mình, tuyển thành viên, tuyển mem, cho/mời/kéo vào hội, cho mình/anh vào, vào "
       "hội được không, vào hội với/bạn, xin vào/hội, hội nào nhận/còn/tuyển, gia nhập, tìm một "
       "hội, tìm/cần hội, chưa có hội, hội nhận mình/người/thêm/không, hội đầy, đủ người chưa, hội "
       "~ thiếu người, hội nào đang tuyển/nhận/cần",
       {"{room}", "Hội nào còn chỗ thì bảng Bang hội ghi cả. {room}"}},
      {"prize of the arena",
       Asked,
       "vô địch ~ được/có/thưởng gì/mấy/bao, võ đài & thưởng, võ đài ~ được/có gì",
       {"{prize of the arena}"}},
      {"champion",
       Asked,
       "võ đài ~ vô địch/nhất/đầu/quán, ai ~ võ đài, quán quân, vô địch võ đài, mạnh nhất võ đài, "
       "đấu trường & ai, ai vô địch, vô địch ~ kỳ",
       {"{champion}", "Bảng vàng ở Võ đài ghi cả ngài ạ. {champion}"}},
      {"strongest in the arena",
       Asked,
       "võ đài ~ ai ~ mạnh/giỏi/khỏe",
       {"{strongest in the arena}"}},
      {"work of the president",
       Asked,
       "hội trưởng ~ làm/được gì, đuổi ~ hội, duyệt người",
       {"Hội trưởng với phó hội trưởng nhận người, mời người ra, sửa lời rao của hội: đều ở Bang "
        "hội, mục Hội viên."}},
      {"becoming deputy",
       Asked,
       "làm/lên/thành/phong ~ phó, làm/lên/thành hội trưởng",
       {"Phó hội trưởng là do hội trưởng phong. Ngài góp công đều rồi ngỏ lời với người ấy. Muốn "
        "đứng đầu ngay thì phải lập hội riêng."}},
      {"guild leader",
       Asked,
       "ai chỉ huy, hội ~ có/gồm những ai, hội trưởng/phó, trưởng/chủ/phó hội, ai đứng đầu hội, "
       "hội ~ ai đứng đầu",
       {"{president}", "{president} Ai giữ chức gì thì Bang hội, mục Hội viên ghi cả."}},
      {"best guild",
       Asked,
       "hội nào ~ đáng gờm/sợ/ngại, hội nào ~ đối thủ, mạnh nhất ~ là hội nào, hội nào ~ lớn nhất, "
       "hội nào mạnh/nhất/top/to/xịn/ngon, hội mạnh nhất, hội nào đứng đầu, top hội, hội nào ~ uy "
       "danh ~ nhất",
       {"Uy danh cao nhất là hội {best guild}.",
        "Bảng Bang hội đang xếp hội {best guild} đứng đầu."}},
      {"taking a road",
       Either,
       "chia đường/ngả, mình giữ/ra/đi đường/ngả/trại/cửa/cổng, để mình giữ, ra/giữ/lên ngả/đường "
       "trên/giữa/dưới đi/nhé/nha/nào",
       {"Được đấy ngài, anh em chia nhau ra, đừng để hở ngả nào. Vào trận ngài cứ hỏi ai đang đứng "
        "đâu."}},
      {"holder",
       Asked,
       "ai giữ, ai đang giữ, hội mình/ta ~ giữ ~ loa/thành, giữ được thành, hội nào "
       "giữ/chiếm/thắng, hội nào đang giữ, cổ loa của ai, cổ loa của hội nào/gì, chủ cổ loa, ai "
       "chiếm cổ loa, ai thắng & cổ loa",
       {"{who holds}"}},
      {"strongest",
       Asked,
       "ai ~ nguy hiểm, ai là người mạnh/giỏi, ai mạnh/khỏe/nhất/top/giỏi/bá, ai đứng đầu, ai đang "
       "đứng đầu/nhất, đứng đầu bảng, top 1, mạnh nhất là ai, ai là số một, uy danh cao nhất, ai ~ "
       "uy danh ~ nhất, đại gia, cao thủ",
       {"Uy danh cao nhất bây giờ là {strongest}.", "Bảng Đối thủ xếp {strongest} đứng đầu đấy."}},
      {"equal",
       Either,
       "gần/ngang/vừa/xứng sức/tầm, dám đấu/đánh ~ mình, đấu với mình, ai ~ đấu ~ không",
       {"{equal}"}},
      {"richest",
       Asked,
       "ai/thành_nào/nhà_nào/người_nào ~ giàu, nhiều/lắm vàng/của/lương nhất",
       {"Kho nhà ai thế nào thì phải dò mới biết: vào Đối thủ, chạm tên người ấy mà cho do thám "
        "sang."}},
      {"people around",
       Asked,
       "ai/người_nào/lãnh_chúa/hàng_xóm ~ gần/quanh/cạnh mình/đây",
       {"Ngài mở Đối thủ ở hàng dưới là thấy thành của những người quanh đây. {equal}"}},
      {"target",
       Either,
       "đánh/cướp được/nổi ai, đánh/cướp ai, đánh thằng/người/nhà nào, cướp nhà nào, ai dễ đánh, "
       "ai yếu, tìm người đánh, cướp của ai, đối thủ nào",
       {"{target}", "Để tôi nghĩ xem. {target}"}},
      {"end of the qualifying",
       Asked,
       "giờ/nào/lâu & vòng 64, vòng loại ~ mở/sắp/bắt, vòng loại ~ lâu/giờ/hết/xong/phút, vòng "
       "loại ~ khi/lúc nào, lâu/giờ/nào ~ vòng loại",
       {"{qualifying}"}},
      {"qualifying",
       Asked,
       "thách đấu ~ lần, điểm võ đài, vòng loại/64, vòng sáu tư, vòng sáu mươi tư, võ đài ~ "
       "mấy/bao_nhiêu trận, võ đài ~ thua/điểm",
       {"Vòng loại thì ngài cứ bấm Thách đấu: thua cũng được điểm, thắng được nhiều hơn. Hết giờ, "
        "64 người nhiều điểm nhất đi tiếp."}},
      {"challenge",
       Either,
       "mình/ta đánh bạn nhé/nha/được, tuyên chiến, hỏi tội, thanh toán bạn, mình/tao sẽ đánh, "
       "thách đấu, solo, pk, đánh nhau không, ^đấu không, bạn/có đấu không, so tài",
       {"{challenged}"}},
      {"machines",
       Either,
       "offline, cần/mất/rớt mạng, mạng yếu/chậm/lag, tải thêm/về/xuống, lag, giật/nặng quá, bug, "
       "bị/báo lỗi, game lỗi, lỗi rồi/game, admin, gm, nhà phát hành, hao/tốn pin, nóng máy, văng "
       "game, bị văng, mất kết nối, khóa acc/nick, không vào được game",
       {"Chuyện máy móc thì tôi chịu, tôi chỉ rành ruộng với {beast}.",
        "Cái ấy ngoài tầm của tôi rồi, ngài thử mở Cài đặt xem."}},
      {"soldiers cost",
       Asked,
       "tuyển/luyện/mộ quân/lính ~ mất/tốn/giá, quân/lính ~ tốn/giá ~ gì/nhiêu",
       {"Tuyển quân tốn dân binh, khí giới, lương với vài lượt hành quân, không mất vàng."}},
      {"really",
       Either,
       "^thật không/à/hả/sao/chứ, ^thiệt, ^có thật, ^chắc không/chưa, ^really, ^thế á, ^thế/vậy "
       "à$, ^vậy hả$",
       {"Thật mà ngài, tôi nói dối làm gì.", "Tôi nói thật đấy ngài."}},
      {"why",
       Either,
       "^sao vậy$, ^sao thế$, ^tại/vì sao$, ^tại/vì sao vậy/thế/nhỉ/lại, ^sao$, ^sao lại, ^gì$, "
       "^gì cơ$, ^hả$, ^why",
       {"Tôi thấy sao thì nói vậy thôi ngài.", "Tôi nghiệm ra thế, chứ cũng chẳng rõ căn do."}},
      {"time",
       Asked,
       "mấy giờ rồi/nhỉ, giờ là mấy giờ, bây giờ mấy giờ, ^mấy giờ$",
       {"Trống canh vừa điểm, {now} rồi ngài ạ.", "Giờ là {now}, ngài nhớ giữ sức."}},
      {"making friends",
       Asked,
       "kết bạn ở đâu, kết bạn thế nào, kết bạn kiểu gì, kết bạn sao, cách kết bạn, làm sao ~ kết "
       "bạn, kết bạn với ~ thế_nào/sao/kiểu/cách, thêm bạn",
       {"Ngài chạm tên người ấy trong Trò chuyện rồi bấm Kết bạn. Bạn rồi thì thấy ở Bằng hữu, sau "
        "chân dung ngài."}},
      {"ties of heroes",
       Asked,
       "là chị_em/anh_em/vợ_chồng, liên kết của, liên kết ~ ai/gì/sao, liên kết tướng, tướng ~ "
       "liên kết, kết nghĩa tướng, tướng ~ kết nghĩa, kết nghĩa với ai, ai kết nghĩa, kết nghĩa ~ "
       "lê/trưng/trần/lý/nguyễn/đinh/quang/ngô/phạm/triệu/bùi, cạnh/cùng nhau ~ lợi/mạnh/thêm",
       {"{ties of heroes}"}},
      {"friend",
       Either,
       "kết bạn/nghĩa, làm bạn với/nhé/đi/không, làm quen, làm anh em",
       {"Quý hóa quá! Ngài chạm tên tôi ở đây, bấm Kết bạn, tôi nhận ngay.",
        "Còn gì bằng! Ngài chạm vào tên tôi rồi bấm Kết bạn nhé."}},
      {"who",
       Asked,
       "phải máy/bot/người_thật không/à, ^là ai, who are you, là bot/máy, người thật, người hay "
       "máy, ^bot, bạn/mày/ông là ai, ai đây, ^tên gì, bạn ~ tên gì, ^tên là gì, bạn ~ tên là gì, "
       "trả lời tự động, toàn bot, gpt",
       {"Tôi là {his name}, người của trò chơi này. Chuyện dựng thành đánh giặc thì ngài cứ hỏi.",
        "{his name} đây, người của trò chơi này đấy, ngài hỏi chuyện dựng thành đánh giặc thì tôi "
        "đáp được."}},
      {"where",
       Asked,
       "bạn ~ xứ/đất/vùng nào, bạn ~ phe/nước/tỉnh nào, ^bạn/ông/mày/em/cậu ở đâu, nhà/thành bạn "
       "ở, quê bạn/ở/đâu, bạn quê, đến từ đâu, người ở đâu, bạn sống/đang ở, ^ở đâu đấy/thế/vậy, "
       "^ở đâu$",
       {"{his home}"}},
      {"missed him",
       Either,
       "nhớ mình không, ai nhớ mình",
       {"Nhớ chứ ngài, vắng ngài cả xóm cứ nhắc.", "Quên sao được! Ngài về là xóm vui hẳn."}},
      {"self",
       Either,
       "gái hay trai, bạn thích, anh/em/người yêu, yêu bạn/không/mình, đẹp trai, xinh, nam hay nữ, "
       "trai hay gái, có/lấy vợ/chồng, nhớ tôi",
       {"Chuyện của tôi thường lắm, nói ra ngài lại cười.",
        "Tôi khoe thì ngài bảo khoác, thôi để ngài đoán."}},
      {"begging for arms",
       Either,
       "ít/xin/mượn cung/khiên, ít/xin đao/kiếm, ít/xin vũ khí, ít/xin khí giới",
       {"Khí giới không gửi sang được ngài ạ. Cung làm ở Xưởng cung, khiên ở Xưởng khiên, đao ở Lò "
        "rèn đao: ngài nâng xưởng, cho thợ vào là có.",
        "Tôi muốn cho mà không gửi được. Ngài xem Kho đồ còn Rương khí giới không, rồi cho thợ vào "
        "Xưởng cung, Xưởng khiên, Lò rèn đao."}},
      {"begging for mounts",
       Either,
       "ít/xin/mượn ngựa/voi, xin ~ con ngựa/voi, bán cho ~ ngựa/voi",
       {"Voi ngựa không dắt sang được ngài ạ. Nuôi ở Trại ngựa với Trại voi, hay mua ở Chợ, mục "
        "Kho tàng."}},
      {"begging",
       Either,
       "ai có/còn/cho/dư gạo/lương/vàng/ngọc/đá/sắt/tiền/thóc, xin "
       "ít/tí/chút/vàng/ngọc/lương/tiền, cho vàng/ngọc/lương/vay, cho mình ~ ít/tí/chút "
       "vàng/ngọc/lương/gạo, cho ít/mình vàng, tặng mình, gửi/chuyển/mượn vàng, mượn quân, "
       "mượn/vay ít/tí/tạm",
       {"Kho tôi cũng vơi lắm ngài ơi. Ngài nâng Phường nghề với Đồng ruộng, của về đều lắm.",
        "Của cải trong kho tôi không gửi sang được. Ngài ghé Quà ở mép phải màn hình xem."}}};
}
