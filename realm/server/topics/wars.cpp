/*
 * Builds the list of topics for questions about battles, their hours and rewards, guild work,
 * defence, rank and strength. Narrow questions stand before the broad topic that shares their
 * words, because the first topic to hear a line answers it. Some answers are fixed text, while
 * others hold names in braces, such as {war}, {truce} or {growth}, for what differs by hour or
 * player; these leave the function unfilled. Nearly all entries are Asked; only the two on revenge
 * are Either, since one may announce revenge as well as ask for it. Nothing is kept between calls.
 */
#include "realm/server/topics/parts.h"

// The campaign, the wars, the arena and the rebels, and what makes one strong enough for them.
std::vector<realm::Topic> realm::topics::Wars() {
  using enum Said;
  // Bare words must stay below the exact phrases containing them: "lượt" in turns would take every
  // question from use of turns, as "thanh đàm", "cổ loa", "thủ lĩnh" and "lực chiến" would from
  // their narrower neighbours. Likewise revenge taken precedes revenge, or "đã báo thù" would be
  // told where the button is. Numbers in fixed text repeat and must change together: 10 turns a
  // battle and one turn per three minutes stand in several answers. By them a battle takes 30
  // minutes to regain, and the 20 turns of a Quân lệnh pay for two battles, an hour's wait.
  return {
      {"place in war",
       Asked,
       "ra ~ không gặp ai/địch, đường/ngả/lối/hướng/cửa/cổng nào, ngả/đường trên/giữa/dưới, "
       "cửa/cổng/ngả/đường bắc/nam/trên/giữa/dưới hay",
       {"{place in war}"}},
      {"where to fight",
       Asked,
       "đánh nhau & đi_đâu/ở_đâu/chỗ_nào/đâu, muốn đánh nhau, thích đánh nhau",
       {"{next camp} {way to raid}"}},
      {"what glory is",
       Asked,
       "uy danh là, uy danh để/dùng, uy danh ~ làm gì",
       {"Uy danh là tiếng tăm của ngài, đủ thì lên chức. {next rank}"}},
      {"price of a battle",
       Asked,
       "xuất chinh ~ tốn/mất, mỗi trận ~ tốn/mất, đánh ~ tốn gì/mấy/bao",
       {"Mỗi trận ở Xuất chinh tốn 10 lượt hành quân, cứ ba phút hồi một lượt."}},
      {"which camp",
       Asked,
       "đâu ~ đánh tiếp, chinh phạt, còn mấy/bao_nhiêu đồn/ải, chặng, đồn/ải/trại thứ mấy, trận "
       "nào trước, trại/đồn/ải nào, trận khó, trận nào khó, đánh gì/đâu trước, đánh trước ~ "
       "trại/đồn/ải, nên đánh gì/đâu, trại/đồn/ải tiếp/sau/kế/tới, trại/đồn/ải ~ mấy/bao_nhiêu "
       "quân/lính, giờ/rồi đi đâu, thắng ~ đồn/ải/trại ~ còn/vẫn, thành tiếp_theo/kế_tiếp/sau, "
       "vừa/mới ~ thắng/hạ/phá ~ đồn/ải/trại ~ gì/đâu/nào, giờ đánh đâu/ai, đánh đâu "
       "trước/giờ/tiếp, rồi ~ đánh đâu, trận tiếp/tới/sau/kế ~ ở đâu/chỗ, ^giặc ~ quay/trở lại",
       {"{next camp}"}},
      {"return of the elephants",
       Asked,
       "voi/kỵ_tướng ~ đồng_hồ/đếm, voi_trận/kỵ_tướng ~ hiện/ra/xuất_hiện/về/sống lại",
       {"Voi trận với kỵ tướng ở Thanh Đàm ngã rồi thì đồng hồ dưới chân đếm tới lúc ra lại."}},
      {"battle elephants",
       Asked,
       "voi trận, kỵ tướng",
       {"Voi trận ở Thanh Đàm đánh một lần chưa ngã. Mỗi trận nó vơi bớt quân, ngài cứ đánh tiếp.",
        "Rủ thêm người cùng phe đánh voi trận, hạ được thì cả phe có quà."}},
      {"what war",
       Asked,
       "cổ loa là/chơi, cổ loa đánh thế nào, cổ loa đánh sao, đánh cổ loa thế nào, đánh cổ loa sao",
       {"Cổ Loa là trận của các hội: một hội giữ thành, mấy hội kia theo ba ngả đánh vào.",
        "Ở Cổ Loa ngài chọn một ngả mà ra. Bên đánh tiến tới thành, bên giữ chặn lại."}},
      {"what tile war",
       Asked,
       "thanh đàm là, thanh đàm đánh/chơi ~ nào/sao, đánh/chơi thanh đàm thế, chỉ/dạy & thanh đàm",
       {"Thanh Đàm là hai hội tranh nhau từng ô đất: giữ kho lương, đài gác, hạ voi trận thì được "
        "nhiều chiến công. {tile war}"}},
      {"tile war",
       Asked,
       "thanh đàm",
       {"Thanh Đàm cứ mười phút một trận. {tile war}", "Cứ mười phút lại có trận. {tile war}"}},
      {"seal of the rebels",
       Asked,
       "thủ lĩnh & mép/góc/trái/nút, chữ/nút/ô thủ lĩnh, thủ lĩnh ~ là gì/sao, thủ lĩnh ~ nghĩa, "
       "thủ lĩnh ~ đếm",
       {"Thủ lĩnh giặc lộ diện thì mép trái thành có nút Thủ lĩnh, số bên dưới là còn bao lâu để "
        "gọi hắn ra. Ngài chạm vào, bấm Đánh trống: ai gọi trước thì có thưởng."}},
      {"rebels",
       Asked,
       "boss, trùm, bình loạn, thủ lĩnh, giặc nổi, giặc ~ kéo tới, giặc ~ ở lại, giặc ~ rút, trống "
       "rồi ~ gì",
       {"{rebels now}",
        "Thủ lĩnh giặc ở Bình Loạn khỏe lắm, cả thiên hạ xúm vào mới hạ nổi. {rebels now}"}},
      {"votes of the arena",
       Asked,
       "bầu chọn, đặt cược/cửa, cá cược, ủng hộ ai/người, phiếu ~ võ đài",
       {"Bầu chọn là đoán ai thắng ở Võ đài: người ngài chọn thắng vòng nào thì ngài được thưởng "
        "xu vòng ấy."}},
      {"hours of the arena", Asked, "võ đài, đấu trường", {"{arena}"}},
      {"calendar",
       Asked,
       "tối/hôm/chiều/sáng nay ~ có gì vui/hay/đánh, có đánh không, có/lịch trận, có chiến/hội "
       "trận/thi, có gì đánh, lịch đánh/chiến, giờ nào đánh, mấy giờ có trận/đánh/chiến, tối/hôm "
       "nay đánh, đánh không mọi/anh, trận tiếp theo, trận sau/kế, đang đánh",
       {"Thanh Đàm cứ mười phút một trận, Cổ Loa hai mươi phút. Trận Cổ Loa tới mở lúc {war}.",
        "Giờ của trận nào cũng ghi ở Thi tài. Gần nhất thì {war} đánh Cổ Loa."}},
      {"preparing for war",
       Asked,
       "chuẩn bị gì/thế/những/sao, cần chuẩn bị",
       {"Quân ở Cổ Loa không lấy từ trại, khỏi lo tuyển. Ngài vào Thi tài, mục Cổ Loa mà xếp Đội "
        "quân, để dành ít vàng với lương, vào trận còn mua đồ."}},
      {"spoils",
       Asked,
       "cổ loa ~ được/có/cho ngọc/vàng/lương/quà/thưởng, hết trận ~ được/có/thưởng gì, cổ loa "
       "thưởng, cổ loa ~ thưởng/được/có/cho gì, thưởng/quà cổ loa, thắng cổ loa ~ được/có/thưởng "
       "gì/mấy/bao",
       {"Ai ra trận Cổ Loa cũng được vàng, lương với Nén nhang dài. Bên thắng có thêm Chiếu cầu "
        "hiền.",
        "Vàng với lương thì ai cũng có, lập công nhiều được nhiều. Thắng thì thêm một tờ Chiếu cầu "
        "hiền."}},
      {"wars at an hour",
       Asked,
       "bảy/tám/chín/7/8/9 giờ tối/đánh/có, tối ~ 7/8/9/bảy/tám/chín giờ, 7h/8h/9h, 19h/20h/21h",
       {"Giờ chẵn nào cũng mở một trận Cổ Loa, từ cấp {rank}, với một trận Thanh Đàm. Ngài vào Thi "
        "tài trước mươi phút mà xem đã ghi danh chưa."}},
      {"castle war",
       Asked,
       "bao lâu nữa ~ đánh/trận/chiến, trận & mấy_giờ/khi_nào/bao_giờ/lúc_nào, cổ loa, "
       "đánh/công/chiếm thành, đánh hội/gì, khai chiến, chiến tranh, bao giờ đánh/chiến, khi/lúc "
       "nào đánh, mấy giờ đánh/chiến/vào, mấy giờ ~ đánh, đánh lúc nào/mấy, đánh mấy giờ, khi nào "
       "chiến, bao giờ có chiến, khi nào có chiến, trận gì/nào, mấy/bao_nhiêu phút nữa, còn "
       "mấy/bao_nhiêu phút",
       {"Trận Cổ Loa tới mở lúc {war}, {enlisting}. {may fight}",
        "{war} này đánh Cổ Loa, {enlisting}. {may fight}"}},
      {"red envelopes",
       Asked,
       "hồng bao",
       {"Ngài chạm dấu cộng cạnh số ngọc, bấm Đổi hồng bao: một hồng bao được một ngọc. Vài món ở "
        "Giá hời cũng bán lấy hồng bao."}},
      {"guild's shop",
       Asked,
       "hàng hội ~ gì/đổi/bán/đáng, xu hội ~ đổi/mua/dùng/tiêu, hội ~ cửa hàng, cửa hàng ~ hội ~ "
       "có/ở/gì",
       {"Có xu hội thì ngài vào Bang hội, Cửa hàng hội mà đổi: {guild's goods}."}},
      {"guild gifts",
       Asked,
       "muốn góp, góp ở đâu, góp ~ bấm, đóng góp, xu/điểm/góp hội, cửa hàng hội, góp cho hội, góp "
       "~ gì, góp vàng/của, nghiên cứu hội, nghiên cứu của hội, cống hiến",
       {"Đóng góp ở Bang hội thì được điểm. Đem điểm vào Nghiên cứu của hội là có xu hội, tiêu ở "
        "Cửa hàng hội, cũng trong Bang hội.",
        "Xu hội có được khi góp điểm vào Nghiên cứu, rồi đổi đồ ở Bang hội, mục Cửa hàng hội."}},
      {"festivals",
       Asked,
       "lễ/ngày hội ~ lâu/giờ/hết/xong, sự kiện ~ lâu/giờ/hết/xong, lễ/ngày hội ~ gì, lễ/ngày hội "
       "nào, lễ hội ở/đâu, sự kiện ~ gì/nào",
       {"{festivals}"}},
      {"tasks of the guild",
       Asked,
       "việc/nhiệm_vụ hội ở/đâu/là/thế/sao, việc/nhiệm_vụ hội ~ gì/nào, thưởng việc hội, hội "
       "mình/ta ~ quà/thưởng gì",
       {"Ngài chạm cuốn sổ ở góc dưới bên trái, mục Việc hội: việc gì, thưởng gì đều ở đấy."}},
      {"guild work",
       Asked,
       "hội viên/cần, hội mình/ta ~ cần/thiếu, trong/việc/giúp hội, hội có gì, hội ~ việc/làm gì",
       {"Mỗi ngày ngài góp một ít ở Bang hội, Đóng góp. Được điểm thì đem vào Nghiên cứu cho hội "
        "mạnh lên.",
        "Góp vàng, góp điểm nghiên cứu, tới giờ Cổ Loa thì cùng ra trận. Xong việc nào thì nhận "
        "thưởng ở cuốn sổ góc dưới bên trái, mục Việc hội."}},
      {"use of turns",
       Asked,
       "mất/tốn/trừ/hao ~ lượt, lượt ~ để/dùng làm gì, hành quân là, lượt ~ dùng vào, lá cờ ~ "
       "gì/sao, cờ vàng",
       {"Mỗi trận ở Xuất chinh tốn 10 lượt hành quân, tuần tra với tuyển quân cũng tốn. Cứ ba phút "
        "hồi một lượt."}},
      {"turns",
       Asked,
       "lượt",
       {"Ba phút hồi một lượt hành quân. Cần gấp thì có Quân lệnh ở Chợ, mục Đặc biệt: thêm 20 "
        "lượt.",
        "Lượt hành quân cứ ba phút thêm một, lên cấp lại được thêm cả trăm."}},
      {"getting it back",
       Asked,
       "lấy/đòi/giành lại ~ của/vàng/lương",
       {"Của đã mất thì sang đánh mà lấy về: ngài mở Đối thủ, Chiến báo, trận bị đánh có nút Báo "
        "thù."}},
      {"truce",
       Asked,
       "đình chiến ~ lâu/giờ/nào/còn/hết/nghĩa/sao/gì, còn/hết đình chiến, đình chiến là, giờ/nào "
       "~ bị ~ đánh/cướp/phá, mình/ta ~ có bị đánh/cướp/phá, hết/còn bảo vệ, bảo vệ ~ hết/còn, có "
       "bị ~ đánh/cướp/phá không, sợ bị đánh/cướp/phá, ai ~ đánh được mình",
       {"Thành đang đình chiến thì không ai đánh được. {truce}"}},
      {"defence",
       Asked,
       "quân canh/giữ/thủ, sao ~ bị ~ đánh/phá/cướp, ai/người trông/canh thành, bị đánh/cướp, đình "
       "chiến, bố phòng, giữ thành, phòng thủ, khỏi bị",
       {"Ngài vào Đối thủ, Bố phòng mà xếp quân canh. Bị phá thành xong thì được đình chiến một "
        "lúc.",
        "Quân canh xếp ở Đối thủ, mục Bố phòng. Của trong Kho ngầm thì giặc không lấy được."}},
      {"revenge taken",
       Either,
       "thù ~ xong rồi, đã báo/trả thù, trả/báo được thù, thù rồi!",
       {"Thế là hết nợ nần rồi ngài nhé.", "Ngài hả dạ là tốt rồi. Chuyện cũ ta cho qua thôi."}},
      {"revenge",
       Either,
       "báo/trả thù, đánh lại/trả ~ người/kẻ/thằng/đứa ~ cướp/đánh/phá",
       {"Ngài mở Đối thủ, Chiến báo: trận nào bị đánh thì có nút Báo thù.",
        "Trong Chiến báo, mở Chi tiết trận bị đánh là thấy nút Báo thù."}},
      {"guilds", Asked, "vào/bang hội, hội nào, ^hội$, ^hội ở", {"{approval}", "{room}"}},
      {"use of the palace",
       Asked,
       "sao ~ phải/nên/cần nâng phủ/tướng_phủ, phủ ~ để làm gì, phủ cao ~ được gì, nâng phủ ~ được "
       "gì, phủ ~ thì được/có/mở/thêm gì",
       {"Phủ cao đến đâu thì nhà khác được cao đến đó, mà thợ xây cũng nhanh hơn."}},
      {"palace",
       Asked,
       "phủ ~ bao_giờ/khi_nào lên, lên phủ, phủ cấp ~ thế/sao/nào, nâng/lên/cấp tướng phủ, tướng "
       "phủ lên/cần, phủ ~ cần gì, phủ lên/không, nâng phủ",
       {"Tướng phủ ấy à? {next level 1}"}},
      {"own power",
       Asked,
       "lực chiến của mình/ta, lực chiến mình/ta, mình/ta ~ lực chiến ~ bao/mấy",
       {"{own power} {growth}"}},
      {"what strength is",
       Asked,
       "lực chiến là/nghĩa",
       {"Lực chiến là sức của tướng với quân gộp lại. Nâng tướng, nâng trang bị, thêm quân là nó "
        "lên."}},
      {"attack and life of soldiers",
       Asked,
       "công với/và máu, máu với/và công, ^công/máu ~ gì/đâu/sao/nào, công/máu ~ quân/lính",
       {"Công là sức đánh, Máu là sức chịu của mỗi người lính. Cấp lính, nghiên cứu của ngài với "
        "của hội, cả đặc quyền đều làm hai số ấy tăng."}},
      {"heroes against heroes",
       Asked,
       "tướng/ai nào/gì/ai khắc, tướng ~ khắc tướng, ai khắc",
       {"Tướng thì không ai khắc ai, chỉ có quân khắc quân. {who beats them}"}},
      {"soldier kinds",
       Asked,
       "quân/lính mạnh/giỏi nhất, dùng ~ voi/ngựa/cung ~ với/và/cùng, KINDS ~ mạnh/giỏi/tốt/ngon "
       "không, KINDS ~ đánh/khắc/hợp/thắng ~ quân/lính/binh gì/nào, KINDS ~ khắc/thắng ai, "
       "voi/ngựa mạnh, voi có mạnh, với/hay/hạ/khắc voi, với/hay/chặn ngựa, với kỵ, khắc "
       "chế/quân/gì, bị khắc, quân/lính nào/gì mạnh, loại quân nào/gì, quân nào tốt, đánh lại voi, "
       "luyện lính/quân gì/nào, tuyển lính/quân gì/nào, dùng/chọn lính/quân gì/nào, gặp "
       "voi/ngựa/kỵ/cung/bộ/tượng/đao, địch ~ toàn, đánh/chống voi/kỵ/cung/tượng, khắc!, quân/lính "
       "kỵ/bộ/cung/voi/đao ~ thua/thắng, KINDS ~ mạnh/khỏe/giỏi hơn",
       {"{who beats them}"}},
      {"worth it",
       Asked,
       "đánh ~ người mạnh, đánh được người ~ không, đánh được/nổi/lại bạn, đánh bạn được/nổi "
       "không, thắng được bạn, thắng bạn, có nên đánh, nên đánh trả/lại, nên đánh không, đánh "
       "được/nổi không",
       {"{before a raid}"}},
      {"strength",
       Asked,
       "lực chiến, mạnh lên/nhanh/hơn/được, để/cho/mau/thì mạnh, khỏe hơn/lên, yếu quá ~ làm",
       {"{growth}", "Lực chiến là sức của tướng với quân gộp lại. {growth}"}},
      {"hero levels",
       Asked,
       "nâng/luyện/nuôi/cấp tướng, kinh nghiệm, lên cấp cho tướng, tướng ~ lên cấp/chậm, tướng "
       "chậm, tướng ~ cấp thấp",
       {"Tướng ra trận là có kinh nghiệm. {growth}", "{growth}"}},
      {"rising",
       Asked,
       "sao/cách/muốn/để lên, cấp ~ được/có/mở gì, lên hạng, lên/tăng/thăng/cày/kéo cấp, uy danh, "
       "lên/thăng chức, chức cao/sau/mới, chỗ cho tướng, thêm chỗ ~ tướng, chức ~ được/có/gì, mở "
       "gì, mở cái/được/ra gì, cấp sau",
       {"{next rank}"}}};
}
