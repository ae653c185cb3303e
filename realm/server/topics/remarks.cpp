/*
 * Builds the list of topics for lines that state something and want a short, friendly answer. Each
 * entry joins a name, a mark for the manner of speaking, a comma-separated string of phrases, and
 * one or more answers. The order of the entries is part of the meaning, since a line goes to the
 * first topic that hears it. Some answers carry a name in braces, such as {task} or {last raider};
 * the function fills none of them and returns them as plain text. It keeps no state, so every call
 * builds the whole list anew.
 */
#include "realm/server/topics/parts.h"

// What is only told: thanks, laughter, victories, greetings.
std::vector<realm::Topic> realm::topics::Remarks() {
  using enum Said;
  // An entry moved up takes lines from those it passes. "ok cảm ơn" fits both thanks and agreement
  // and is answered as thanks, which stands first; "chào bạn, chúc năm mới vui" goes to wishes
  // before greeting can hear it. For the same reason plundered stands before defeat: one who says
  // he was raided and lost hears about {last raider}, not advice on soldiers. Greeting and
  // agreement hold short, common words such as "chào" and "ok", so they come last. Only the call
  // for company is marked Either, as people both ask and state it; the rest are Told.
  return {
      {"thanks",
       Told,
       "cảm/cám/đội ơn, đa tạ, thanks, thank, tks, thx",
       {"Có gì đâu, tắt lửa tối đèn có nhau mà.", "Ngài khách sáo quá.", "Chuyện nhỏ thôi ngài."}},
      {"sorry",
       Told,
       "xin/thứ lỗi, sorry, lỗi của tôi, nhầm",
       {"Có gì đâu mà lỗi ngài.", "Ngài bận tâm làm gì, tôi quên rồi."}},
      {"laughter",
       Told,
       "haha, hihi, hehe, hahaha, kk, kkk, kkkk, hí hí, há há, buồn cười, cười chết, cười đau "
       "bụng, lol, đùa!, khéo/nói đùa, đùa thôi/đấy/tí/vui",
       {"Cười được là khỏe ngài ạ.", "Ngài cười to thế, {beast} nhà tôi giật cả mình.",
        "Vui thế này mới đáng làm hàng xóm."}},
      {"wishes",
       Told,
       "chúc, năm mới vui, giáng sinh",
       {"Cảm ơn ngài, tôi cũng chúc ngài được mùa, được trận.",
        "Quý hóa quá, chúc ngài vạn sự lành."}},
      {"done",
       Told,
       "^xong/nâng/làm/mua rồi$, làm/nâng/xây xong, ^xong$",
       {"Nhanh thật! {task}", "Hay lắm! {task}"}},
      {"victory",
       Told,
       "mới/vừa/mình lên cấp, thắng rồi/trận/to/nhé, vô địch, lên cấp rồi, hạ/phá được, mới/vừa "
       "mộ/mời/triệu/rước được, mới/vừa có/được tướng, mới/vừa được thẻ, mới/vừa thắng/phá/hạ, vẫn "
       "thắng, được phong ~ rồi, sắp lên phủ, sắp lên tướng phủ, mua/quay được, để dành được, "
       "nghiên cứu xong, thắng ~ trận liền, thắng liền, vừa/mới nâng, lọt vào, vào vòng ~ rồi, vào "
       "chung kết, vừa/mới ~ lên phủ, mãi mới đủ/được/xong, cuối cùng cũng đủ/được/xong",
       {"Chúc mừng ngài!", "Giỏi quá, phải đánh trống mừng mới được!", "Mừng cho ngài!"}},
      {"plundered", Told, "mất thành, bị đánh/cướp", {"Khổ thân ngài! {last raider}"}},
      {"defeat",
       Told,
       "thua rồi/ngay/vòng/trận/đau/mất, bị loại, lại thua",
       {"Thua keo này bày keo khác ngài ạ.",
        "Ngài bổ sung quân cho đủ, xem địch dùng quân gì mà đổi, rồi đánh lại.",
        "Bổ sung quân rồi đánh lại thôi, ngài nhỉ."}},
      {"praise",
       Told,
       "rất nể, nể bạn/tài, nhận được thư, thư bạn ~ hay/vui/dài, xịn thế/quá, đông/chắc thật, "
       "chắc/đẹp/hay/vui/thích/đỉnh/giỏi/tốt quá, nói/game/nhạc hay, đẹp thế/ghê, vui ghê, tuyệt, "
       "quá/game đỉnh, giỏi thế, bạn giỏi, luv, tốt bụng, dễ thương, thích game, đồ họa đẹp, ^đẹp, "
       "^gg$, ^wp$, game ~ hay/vui/đẹp",
       {"Ngài khen làm cả xóm vui lây.", "Nghe ngài nói mà mát cả lòng.",
        "Được ngài khen, tối nay tôi ăn thêm bát cơm."}},
      {"weariness",
       Told,
       "muốn nghỉ/bỏ game, haiz, haizz, chán quá/ghê/thế/game, bực/tức/khó/buồn/nản/mệt quá, khó "
       "thế/chơi, huhu, dở quá/thế, game dở/chán, xóa game, ^chán",
       {"Ngài uống chén trà đã, rồi kể tôi nghe vướng chỗ nào.",
        "Có hôm được hôm không, ngài nghỉ tay một lát cho đỡ bực."}},
      {"here",
       Either,
       "không ai trả lời/đáp/nói, nói gì đi, ai đó, hỏi tí/chút/xíu, ^câu nữa/này, ^tí/chút/xíu "
       "được không, ai rảnh/giúp/online, còn ai, ai còn thức, có ai không/ở, ai ở đó/đây, "
       "không/chưa trả lời, có ai chơi không, ai cùng chơi, ^alo, ai ~ online, online không, "
       "^online, ở đó không, sao im, ^cho hỏi$, dạy mình, chỉ mình với, giúp mình/với, cứu "
       "với/mình, cần giúp, help, trả lời đi",
       {"Có tôi đây, ngài vướng chỗ nào?", "Ngài cứ hỏi, biết gì tôi chỉ nấy.",
        "Có đây ngài. Ngài cần gì nào?"}},
      {"greeting",
       Told,
       "chào, hello, ^hi$, ^hi bạn/all, ^hi mọi người, ^hi cả nhà, ^a lô, ^ê$, ^ê bạn, ^bạn ơi$, "
       "^mọi người ơi$, hế lô, ^2$, mới chơi, người mới, mới vào game, good morning, ^này$",
       {"Chào ngài!", "Chào ngài, chúc ngài được mùa.", "Kìa, chào ngài!", "Chào bạn hàng xóm!"}},
      {"agreement",
       Told,
       "thấy/rõ/hiểu/biết/đúng rồi, tự tìm, không cần nữa, làm được rồi, ok, oke, okie, ra "
       "thế/vậy, ^ừ, ^uh, ^uk, ^được rồi, ^đồng ý, ^um, được/hay đấy, chuẩn, ^dạ!, ^dạ$, ^vâng!, "
       "^vâng$",
       {"Thế nhé ngài, vướng gì lại hỏi.", "Ngài cứ làm thử, không được thì gọi tôi."}}};
}
