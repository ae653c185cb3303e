/*
 * Builds the companion table of topics about combat: winning at Cổ Loa and Thanh Đàm, the rebels'
 * chief, troops that flee or return to camp, defeats and general tips. The entries have the same
 * four-part shape as those of Everyday, and both functions hand back an independent vector of the
 * same type. Most replies are complete sentences, while a few carry names in braces for live
 * details, and one of these, {chances}, is used by Everyday as well. Renaming such a placeholder
 * therefore means changing both tables, since a misspelt one still compiles and stays in the reply
 * as raw text.
 */
#include "realm/server/topics/parts.h"

// How wars, camps and the rebels' chief are beaten, and what losing costs.
std::vector<realm::Topic> realm::topics::Fights() {
  using enum Said;
  // Wordings about defeat overlap, so position matters to anyone reading the vector front to back:
  // "thua hoài/mãi/suốt/toàn/liên_tục & loa" sits in the first entry, while the plain "thua
  // hoài/mãi/suốt" waits in losing, near the end. A slash lists alternatives for one place and an
  // underscore keeps a compound together as one of them, so "bao_lâu/khi_nào/bao_giờ ~ ra lại"
  // offers three choices, not six loose syllables. Rule figures live in the text, and the
  // three-minute rest appears both in the wordings, as "3/ba phút", and in the reply of blows at
  // the rebels, so edit them together.
  return {
      {"winning the castle",
       Asked,
       "dạy/chỉ ~ đánh/chơi ~ loa, thua ~ loa ~ sao/thế_nào, sao ~ cổ loa ~ thua, sao ~ thua ~ cổ "
       "loa, để/sao/cách/muốn ~ thắng ~ cổ loa, cổ loa ~ sao/cách/thế_nào/kiểu_nào ~ thắng, phá "
       "thành cổ loa, phá thành thế/sao, thành ~ máu, thắng cổ loa thế/sao/kiểu, sao ~ thắng được "
       "hội, chiếm cổ loa thế/sao, cách đánh/chơi ~ cổ loa, thua hoài/mãi/suốt/toàn/liên_tục & loa",
       {"Hội đánh thì phá thành: sinh lực thành về 0 là thắng, hội nhiều chiến công nhất vào giữ. "
        "Hội giữ thì chặn các ngả cho hết tám phút. Ngài ra ngả nào địch đông mà phe mình ít."}},
      {"winning wars",
       Asked,
       "thanh đàm ~ thắng, thắng thanh đàm, sao ~ thanh đàm ~ thua, sao/gì & thua ~ thanh đàm, "
       "cách đánh/chơi ~ thanh đàm, mình/ta ~ thua & thanh đàm",
       {"Hết giờ, phe nhiều chiến công hơn thì thắng Thanh Đàm: chiếm ô, hạ voi trận, giữ kho "
        "lương, đài gác, bến thuyền đều được."}},
      {"going out to war",
       Asked,
       "xuất chiến, dự bị, ở lại ~ khác, không gọi ~ về, gọi quân về, đổi/chọn đường/ngả khác, đổi "
       "đường/ngả, chọn lại, sang đường/ngả khác, để ra quân, ra quân thế_nào/sao/kiểu_gì/bằng, ra "
       "ngay/luôn/quân ~ hay ~ đợi/chờ, đợi/chờ ~ hay ~ ra ngay/luôn/quân",
       {"Ở Cổ Loa bấm Xuất chiến là quân ra ngả ấy, tự tiến, không gọi về được: thua hay đi hết "
        "ngả thì mới chọn lại. Quân dự bị là những đội đang chờ ở trại."}},
      {"why back in camp",
       Asked,
       "thua ~ sao/cách ~ ra lại, bao_lâu/khi_nào/bao_giờ ~ ra lại, khi_nào/bao_giờ ~ về trại, "
       "thua ~ bao_lâu/khi_nào/bao_giờ ~ ra/lại, quân ~ ngả/đường ~ mất/đâu, quân ~ biến mất, quân "
       "~ về trại, bị/lại về trại/thành, bị/lại ~ đưa/đuổi về trại/thành, quân ~ về thành, lại ra "
       "giữ, lượt ra giữ, chờ ~ ra giữ thành, thua ~ đợi/chờ/nghỉ ~ lâu",
       {"Thua thì quân về trại nghỉ một lúc rồi ra lại được. Chặn xong cửa trại địch thì quân cũng "
        "về, lại còn thêm chiến công."}},
      {"hard blows",
       Asked,
       "đòn hiểm, tăng sức",
       {"Tăng sức ở Bình Loạn là mua thêm sát thương hay đòn hiểm, dùng tới hết trận ấy. Trúng đòn "
        "hiểm thì sát thương gấp đôi."}},
      {"calling the rebels' chief",
       Asked,
       "gọi ~ thủ lĩnh, đánh trống ~ làm gì, trống ~ thủ lĩnh, người báo động",
       {"Ai đánh trống trước thì gọi được thủ lĩnh giặc ra, được thưởng xu Bình Loạn với một Thư "
        "mời. Rồi cả vùng cùng đánh, ai góp sức cũng có quà."}},
      {"blows at the rebels",
       Asked,
       "chờ/nghỉ 3/ba phút, quân ~ đang nghỉ, thủ lĩnh ~ chờ/nghỉ/tiếp, không đánh được ~ "
       "CHIEF/loạn, mấy/bao lần & giặc/loạn/lĩnh, giặc/loạn/lĩnh ~ bao nhiêu lần, "
       "thủ_lĩnh/loạn/boss/giặc ~ đánh lại/tiếp/nữa, thủ_lĩnh/loạn/boss/giặc ~ nghỉ/chờ ~ bao/mấy",
       {"Thủ lĩnh giặc còn đứng thì ngài đánh bao nhiêu lần cũng được, mỗi lần nghỉ ba phút. "
        "{rebels}"}},

      {"flight",
       Asked,
       "bỏ/rút/tháo/thua chạy, quân ~ chạy, vỡ hàng, chạy mất/về, quân ~ tan",
       {"Đội nào thua giáp chiến hay trúng kế thì vỡ hàng, còn đông mấy cũng chạy về trại. Xong "
        "trận lại theo ngài như cũ.",
        "Tại thua giáp chiến đấy ngài. Quân còn đông hơn, nhiệt huyết cao hơn thì khó vỡ hàng."}},
      {"price of losing",
       Asked,
       "thua ~ có sao, thua ~ mất gì, thua ~ có mất, thua thì sao",
       {"Thua ở Xuất chinh chỉ mất lượt hành quân với quân ngã xuống, quân bị thương thì tự về "
        "Doanh trại. Vàng với lương không mất."}},
      {"beaten though stronger",
       Either,
       "đông/mạnh/nhiều hơn & thua",
       {"Đông hơn mà gặp quân khắc, nhiệt huyết thấp hay trúng kế thì vẫn thua ngài ạ. Ngài mở "
        "Chiến báo xem cánh nào tan trước, rồi đổi loại quân cánh ấy."}},
      {"losing",
       Either,
       "ai ~ đánh tan/bại quân mình/ta, ai ~ hạ quân mình/ta, không đánh nổi/được đồn/ải/trại, "
       "thua đồn/ải/trại, tại/vì_sao/sao & thua, thua dù/mà, không đánh lại, đánh không nổi/lại, "
       "thua hoài/mãi/suốt, thua ~ hoài/mãi, thua rồi/mãi/hoài/trận ~ làm sao/gì, "
       "sao/bị/toàn/cứ/vẫn/mà thua, không/cho/để/khó thắng, cách đánh, ải/trận/đồn/trại ~ khó "
       "quá/thế/ghê, mãi không qua, không qua được, qua ải, đánh mãi, làm sao thắng, vừa/mới thua "
       "~ sao/gì/nào, thua ở ~ sao/gì/nào, địch đông/mạnh quá, địch đông/mạnh hơn",
       {"{why lost}"}},
      {"tips",
       Either,
       "dạy ~ đánh/trận/binh, cách dùng/cầm binh/quân, khuyên mình/ta điều, dặn gì/dò/mình/ta, "
       "tips, tip/mẹo chơi, kinh nghiệm chơi, bí quyết/kíp, chiến thuật, mẹo gì/hay/cho, "
       "có/chỉ/vài mẹo, lời khuyên, khuyên mình gì, quan trọng nhất/là",
       {"Mẹo của tôi: thợ đừng để rảnh, lượt hành quân đừng để đầy, rương Hằng ngày thì ngày nào "
        "cũng mở.",
        "Trước lúc nghỉ thì cho thợ xây việc lâu nhất, sáng ra là vừa xong. {chances}"}}};
}
