/*
 * Builds the list of topics with which an asker's questions about war, army, heroes and guild are
 * met. Each entry joins a label, a Said value for how the words must have been spoken, one string
 * of comma-separated Vietnamese phrase patterns, and the reply or replies to give. Replies mix
 * fixed prose with names in braces, such as {place in war}, which stand for text that depends on
 * the asker and is not worked out here. The function takes no input, keeps no state and builds a
 * fresh vector on each call, so it is pure data for the code that matches and answers.
 */
#include "realm/server/topics/parts.h"

// What the asker shall do in a war and with his army, and whether he is strong enough.
std::vector<realm::Topic> realm::topics::OwnArmy() {
  using enum Said;
  // Keep the order when adding entries: narrow topics stand ahead of broader ones they overlap.
  // "cổ loa nên mua gì" fits "what to buy for war" through "loa/đàm ~ nên/đáng/cần/phải mua" and
  // also "what to buy" through "nên/đáng/cần mua gì/món/đồ", and the war entry comes first.
  // Adjacent literals join with nothing between them, so a pattern or reply split over lines needs
  // its space inside the quotes; "{next " and "camp}" become the single name {next camp}.
  // Durations and amounts in the prose, such as eight minutes or 160 uy danh, are plain text and
  // don't follow the game's rules when those change, unlike {founding price}.
  return {
      {"offer to enlist",
       Either,
       "mình/ta ~ ghi danh ~ nhé/nha/cho_hội/hộ/giúp/được_không, để mình/ta ~ ghi danh, mình/ta ~ "
       "đăng ký ~ loa ~ nhé/nha/cho_hội/hộ/giúp/được_không",
       {"{offer to enlist}"}},
      {"fear of his soldiers",
       Asked,
       "SOLDIERS sợ/ngại, SOLDIERS thì/có/hay/nên/phải/chỉ sợ/ngại, SOLDIERS mình/ta ~ sợ/ngại, "
       "SOLDIERS của mình/ta ~ sợ/ngại, SOLDIERS mình/ta ~ bị ~ khắc/hạ/trị, SOLDIERS của mình/ta "
       "~ bị ~ khắc/hạ/trị, SOLDIERS mình/ta ~ gặp/thua ~ gì/nào/ai, SOLDIERS của mình/ta ~ "
       "gặp/thua ~ gì/nào/ai, gì/nào/ai khắc/hạ/trị ~ SOLDIERS mình/ta, gì/nào/ai khắc/hạ/trị ~ "
       "SOLDIERS của mình/ta, quân/lính mình/ta ~ sợ/ngại ~ gì/nào/ai, quân/lính của mình/ta ~ "
       "sợ/ngại ~ gì/nào/ai",
       {"{whom they fear}"}},
      {"elephants",  // to who has lost his
       Asked,
       "voi! ~ chết/hết/mất ~ lấy/kiếm/mua/thêm/tuyển/nuôi, lấy/kiếm/mua/tuyển ~ voi! ~ chết/mất",
       {"{held elephants} Voi nuôi ở Trại voi. {elephants}"}},
      {"horses",
       Asked,
       "ngựa ~ chết/hết/mất ~ lấy/kiếm/mua/thêm/tuyển/nuôi, lấy/kiếm/mua/tuyển ~ ngựa ~ chết/mất",
       {"{held horses} Ngựa nuôi ở Trại ngựa, kỵ binh thì tuyển ở Doanh trại. {stable}"}},
      {"idle people", Asked, "dân/người rảnh ~ làm gì/việc", {kIdlePeople}},
      {"army for war",
       Asked,
       "thế trận ~ nào/gì/sao/mạnh/hay/tốt, xếp thế trận",
       {"Không thế trận nào thắng hết mọi thế trận ngài ạ. Ngài vào Thi tài, mở trận ấy, bấm Đội "
        "quân, Sắp đội hình rồi Tự xếp là có đội mạnh nhất của mình. Vào trận rồi thì đổi được vị "
        "trí với kế sách, còn loại quân thì không."}},
      {"marching out together",
       Asked,
       "cả hai ~ ra đánh/trận, hai/2 tướng ~ ra đánh, tướng ~ cùng ra đánh/trận, tướng ~ "
       "không/chưa ra đánh, hai/2 loại quân ~ ra đánh/trận, hai/2 tướng ~ hai/2 loại, hai/2 loại "
       "quân ~ xuất kích, khác loại ~ xuất kích, cùng xuất kích",
       {"Hậu cần với Trung quân phải dẫn chung một loại quân thì mới cùng ra đánh, khác loại là "
        "Hậu cần ở lại giữ trại. Muốn mỗi người một loại thì cho một người đứng Tiên phong hay hai "
        "cánh. {way to the front}"}},
      {"which building",  // of those that make arms: "Xưởng cung hay Trại ngựa trước?"
       Asked,
       "xưởng/trại/lò ~ hay xưởng/trại/lò",
       {"{first building}"}},
      {"which of two soldiers",
       Asked,
       "SOLDIERS/bộ/kỵ/cung/đao/khiên hay ~ SOLDIERS/bộ/kỵ/cung/đao/khiên, KINDS với/và/khác KINDS "
       "~ hơn/khác/nào, SOLDIERS ~ thay/đổi/chuyển ~ bằng/sang/qua/lấy ~ "
       "SOLDIERS/cung/kỵ/đao/khiên, thay/đổi/chuyển ~ SOLDIERS ~ bằng/sang/qua/lấy ~ "
       "SOLDIERS/cung/kỵ/đao/khiên",
       {"{better soldiers}"}},
      {"which of two goods",
       Asked,
       "sâm/bảo_hộ/xạ_tiễn/cổ_vũ hay ~ sâm/bảo_hộ/xạ_tiễn/cổ_vũ",
       {"{when to use goods}"}},
      {"which of two ways to invite",
       Asked,
       "chiêu_mộ/thư_mời/vé_chiêu_mộ ~ hay ~ cầu_hiền, cầu_hiền ~ hay ~ "
       "chiêu_mộ/thư_mời/vé_chiêu_mộ",
       {"Thư mời thì ngài cứ dùng ở Chiêu mộ, đủ mười tờ hãy mời cho chắc có một tướng mới. Ngọc "
        "thì để dành cho Cầu hiền: dễ gặp người tài hơn."}},
      {"which of two uses of jade",
       Asked,
       "chiêu_mộ/cầu_hiền/mời_tướng ~ hay ~ mua/thợ/nâng, mua/thợ/nâng ~ hay ~ "
       "chiêu_mộ/cầu_hiền/mời_tướng",
       {"{use of jade}"}},
      {"heroes of other lands",
       Asked,
       "tướng đất/xứ/vùng khác, sao/cách/muốn ~ tướng LANDS, chỉ ra tướng",
       {kHeroesOfOtherLands}},
      {"which of two wars pays more",
       Asked,
       "WARS & WARS & thưởng/quà/vàng/lương/ngọc/lợi/lời, trận nào ~ thưởng/quà/vàng/lương ~ "
       "nhiều/hơn/nhất, trận nào ~ nhiều ~ thưởng/quà/vàng/lương, trận nào ~ lợi/lời, loa/đàm ấy ~ "
       "nào tốt/hay/lợi/lời/ngon",
       {"Vàng với lương thì Cổ Loa, Thanh Đàm như nhau, thắng được nhiều hơn hẳn thua. Cổ Loa xong "
        "trong tám phút, mười người đứng đầu có thêm Đồng hồ cát. Thanh Đàm nửa giờ, hạ voi trận "
        "thì có thêm đá mài."}},
      {"friends or a guild",
       Asked,
       "kết_bạn/tìm_bạn/thêm_bạn/bạn_bè/bằng_hữu ~ hay ~ hội, hội ~ hay ~ "
       "kết_bạn/tìm_bạn/thêm_bạn/bạn_bè/bằng_hữu",
       {"Hội trước ngài ạ: có hội mới ra trận Cổ Loa được, quân lại mạnh thêm. Kết bạn thì lúc nào "
        "cũng được, chạm tên người ta trong Trò chuyện. {which guild}"}},
      {"stars or levels of gear",
       Asked,
       "nâng/lên/tăng sao hay ~ nâng/lên/tăng/cấp, nâng/lên/tăng/cấp ~ hay ~ nâng/lên/tăng sao",
       {"Lên cấp trước ngài ạ: chỉ tốn vàng, lúc nào cũng làm được. Lên sao tốn Hắc thạch, ngài để "
        "dành cho món mà {best hero} đang mặc."}},
      {"which of two wars",
       Asked,
       "WARS/thủ_lĩnh_giặc hay ~ WARS/thủ_lĩnh_giặc, WARS với/và WARS ~ khác/hơn, WARS khác ~ WARS",
       {"Đang mở trận nào ngài cứ vào trận ấy, quân trong trại không mất. Cổ Loa thì đánh cả hội, "
        "Thanh Đàm đi một mình cũng được, Võ đài đấu từng đôi."}},
      {"spying or raiding first",
       Asked,
       "do_thám/dò ~ hay ~ đánh/tấn_công, đánh/tấn_công ~ hay ~ do_thám/dò",
       {"{before a raid}"}},
      {"saving or spending",
       Asked,
       "để dành/giữ ~ hay ~ nâng/xây/mở/dùng/tiêu/mua, nâng/xây/mở/dùng/tiêu/mua ~ hay để/giữ "
       "dành, nâng/xây/mở/dùng/tiêu/mua ~ hay để ~ dành, dùng/mở/mời luôn hay ~ để/đợi/chờ/giữ",
       {"Vàng với lương thì ngài cứ dùng mà nâng nhà: để trong kho, ai phá thành là mất một phần. "
        "Đồ trong Kho đồ không mất: rương thì lúc thiếu hãy mở, nhang dành cho việc lâu, thư mời "
        "đợi đủ mười."}},
      {"clouds of the campaign",
       Asked,
       "mây & bản đồ, mây che/phủ/tan",
       {"Mây che những nơi ngài chưa tới: hạ hết đồn của một thành là mây phía sau tan ra. {next "
        "camp}"}},
      {"buying truce",
       Asked,
       "đình chiến & mua/bán/giá/lấy/kiếm/xin/đâu, làm sao/gì ~ đình chiến",
       {"Đình chiến thì không mua được. {truce}"}},
      {"keeping spies out",
       Asked,
       "không/khỏi/chống/ngăn/tránh bị dò, không/khỏi/chống/ngăn/tránh bị do thám, chống/ngăn/chặn "
       "do thám",
       {"Không ngăn được ai đến dò ngài ạ, nhưng có ai đến là Hòm thư báo ngay. Ngài cứ xếp quân "
        "canh cho đủ: người ta thấy khó thì thôi."}},
      {"spying unseen",
       Asked,
       "do thám ~ bị phát_hiện/lộ/biết/bắt, dò ~ bị phát_hiện/lộ/biết/bắt, do_thám/dò ~ có biết "
       "không",
       {"Biết đấy ngài: ai bị dò thì Hòm thư báo cho người ấy ngay."}},
      {"truce and raids",
       Asked,
       "đánh/tấn_công ~ mất/hết/phá đình chiến, đình chiến ~ đánh/tấn_công người",
       {"Ngài kéo quân đi đánh thì đình chiến của mình vẫn còn nguyên. {truce}"}},
      {"truce of others",
       Asked,
       "thành/nhà người ~ đình chiến, người ta/ấy ~ đình chiến, nó/họ ~ đình chiến",
       {"Người ta còn đình chiến bao lâu thì Đối thủ ghi ngay cạnh tên. Ngài chọn thành khác mà "
        "đánh."}},
      {"truce",
       Asked,
       "mình/ta/thành ~ còn/hết/đang/được đình chiến, mất/hết đình chiến",
       {"{truce}"}},
      {"place in war",
       Asked,
       "cổ loa & trại nào, đứng ~ đâu/nào ~ cổ loa, cổ loa ~ đứng đâu/nào/chỗ/ngả, cổ_loa/trận ~ "
       "mình nên/phải/sẽ/thì đứng ~ đâu/nào/chỗ, cổ_loa/trận ~ mình đứng ~ đâu/nào/chỗ, cổ loa ~ "
       "mình ~ "
       "ra/giữ/đi/vào đâu, mình nên/phải/sẽ giữ/ra/đi/đánh/chọn/vào đường/ngả/cửa/cổng/hướng nào, "
       "loa ~ nên/phải/sẽ giữ/ra/đi/đánh/chọn/vào đường/ngả/cửa/cổng/hướng nào, mình "
       "giữ/ra/đi/đánh/chọn/vào đường/ngả/cửa/cổng/hướng nào, giữ thành ~ đứng/ra đâu/nào",
       {"{place in war}"}},
      {"taking the castle",
       Asked,
       "sao/cách/muốn/để ~ chiếm/lấy/hạ/phá ~ cổ loa, cổ loa ~ chiếm/lấy/hạ/phá ~ "
       "sao/cách/kiểu/nào",
       {"Hội ghi danh rồi thì vào trận, chia nhau ra cả ba ngả: đội nào tới được thành là thành "
        "mất sức. Thành vỡ trong tám phút thì hội đánh hăng nhất được giữ."}},
      {"keeping the castle",
       Asked,
       "làm gì/sao ~ giữ ~ cổ loa, chưa từng/bao_giờ đánh ~ loa, loa ~ có khó, giữ/thủ cổ loa ~ "
       "làm_gì/sao/thế_nào/kiểu_nào/cách_nào, giữ/thủ được cổ loa, giữ/thủ thành cổ loa ~ "
       "gì/sao/nào, cổ loa ~ giữ ~ làm gì/sao",
       {"Trước tiên là xếp Đội quân ở Thi tài, mục Cổ Loa. Vào trận thì chặn địch ở cả ba ngả cho "
        "hết tám phút là giữ được. {place in war}"}},
      {"life of the rebels' chief",
       Asked,
       "CHIEF/loạn & máu/sinh_lực/sức, CHIEF ~ còn ~ bao/mấy/nhiều, CHIEF sắp chết/gục/tan",
       {"{life of the rebels}"}},
      {"soldiers against the rebels",
       Asked,
       "CHIEF/loạn & quân/lính gì/nào, CHIEF/loạn ~ mất quân/lính, CHIEF/loạn ~ quân/lính ~ "
       "mất/chết/hao, CHIEF/loạn ~ nhiều/tăng/thêm sát thương, để/sao/cách ~ sát thương",
       {"Đánh thủ lĩnh giặc thì quân nào cũng như nhau, càng đông càng nhiều sát thương, xong trận "
        "quân về đủ. Ngài bấm Tự xếp, Bổ sung quân rồi hãy đánh."}},
      {"spoils of the rebels",
       Asked,
       "thưởng/quà/được gì ~ CHIEF/loạn, CHIEF/loạn ~ thưởng/được/có gì, CHIEF/loạn ~ quà/thưởng",
       {"Đánh góp lần nào có quà lần ấy. Hết trận, hạng sát thương càng cao càng được nhiều, có cả "
        "ngọc với Kim bài."}},
      {"what the rebels are",
       Asked,
       "bình loạn là/nghĩa, bình loạn ~ liên quan, bình loạn ~ để làm",
       {"Bình Loạn là cả thiên hạ cùng đánh thủ lĩnh giặc: ai đánh góp cũng có quà, ngài cũng thế. "
        "{rebels now}"}},
      {"knowing the enemy's soldiers",
       Asked,
       "biết ~ địch/giặc/họ/đối_thủ/người_ta ~ quân/lính gì/nào",
       {"Đồn ở Xuất chinh thì ngài chạm vào là thấy quân của nó. Thành người khác thì cho do thám "
        "sang trước, ở Đối thủ."}},
      {"soldiers for the camp",
       Asked,
       "đồn/ải & quân/lính/loại gì/nào, địch/giặc sợ/ngại ~ gì/nào/ai",
       {"{men of the next camp}"}},
      {"other soldiers in the middle of a war",
       Asked,
       "đổi/thay quân/lính ~ trong/giữa/đang trận, trong/giữa/vào trận ~ đổi/thay ~ quân/lính",
       {"Vào trận rồi thì chỉ đổi được vị trí với kế sách. Loại quân thì ngài chọn từ trước, ở Thi "
        "tài, mở trận ấy, bấm Đội quân."}},
      {"giving soldiers to a hero",
       Asked,
       "đổi/chọn/thay/đưa/cho quân/lính ~ tướng ~ đâu/sao/nào, đổi/chọn/thay quân/lính ~ "
       "đâu/sao/nào",
       {"Lúc ra trận ngài bấm Sắp đội hình, chạm ô Quân ở hàng của người ấy rồi chọn loại với số "
        "lượng."}},
      {"soldiers of the others",
       Asked,
       "không lấy/chọn được ~ quân/lính/KINDS, hết quân/lính/KINDS ~ chọn/lấy/cho, quân/lính ~ "
       "canh ~ lấy/rút/đổi, lấy/rút/đổi quân canh, quân/lính ~ tướng khác ~ lấy/sang/đổi, tướng "
       "khác ~ lấy/mất/hết quân/lính",
       {"Quân một loại thì các tướng với quân canh chia nhau, người này cầm thì người kia bớt. "
        "Ngài giảm ở tướng đang cầm, đổi quân canh ở Đối thủ, Bố phòng, hay tuyển thêm ở Doanh "
        "trại."}},
      {"place for a hero",
       Asked,
       "vào đội_hình/đội ~ không/chưa, thay ai, thay tướng nào, thay cho ai, có_nên cho ~ "
       "ra_trận/đi_đánh, có_nên bỏ ~ đội/đội_hình, hay ~ vào đội/đội_hình, nên thay ~ không",
       {"{place for a hero}"}},
      {"food",
       Asked,
       "xây/nâng/dựng/làm gì/nhà_nào để/cho ~ no/lương/thóc/gạo/đói",
       {"Ngài nâng Đồng ruộng, rồi cho đủ người vào cày. {more food}"}},
      {"gold",
       Asked,
       "xây/nâng/dựng/làm gì/nhà_nào để/cho ~ vàng/tiền/giàu",
       {"Ngài nâng Phường nghề, rồi cho đủ thợ vào làm. {more gold}"}},
      {"leaders of soldiers",
       Asked,
       "KINDS ~ giao/cho ~ hay ~ dẫn/cầm, hay ~ dẫn/cầm KINDS/voi/ngựa ~ hơn, ai/tướng_nào ~ "
       "cầm/dẫn/hợp & "
       "KINDS/dân_binh/lính_khiên/lính_cung/lính_đao/lính_ngựa/quân_khiên/quân_cung/quân_đao/voi!/"
       "ngựa, giao/hợp ~ ai/tướng_nào & "
       "KINDS/dân_binh/lính_khiên/lính_cung/lính_đao/lính_ngựa/quân_khiên/quân_cung/quân_đao/voi!/"
       "ngựa",
       {"{leaders of soldiers}"}},
      {"soldiers for a hero",
       Asked,
       "nên/phải cầm/dẫn/đem/mang/dùng quân/lính/loại gì/nào, cầm/dẫn quân/lính gì/nào, hợp "
       "quân/lính gì/nào, hợp với quân/lính gì/nào",
       {"{soldiers for hero}"}},

      {"together to the arena",
       Told,
       "võ đài ~ cùng/với/nhé, cùng/với bạn ~ võ đài, mình ~ lên/vào/ra/đấu võ đài",
       {"{in arena} {arena}"}},
      {"his duel",
       Asked,
       "đối thủ & võ đài, đối thủ ~ vòng/trận sau/tới/kế, vòng sau/tới/kế ~ gặp/đấu, vòng 64/32/16 "
       "~ gặp/đấu, gặp ai ~ vòng 64/32/16, gặp ai & võ đài, mình ~ đấu với ai, mấy giờ ~ mình ~ "
       "đấu, mình đấu ~ mấy giờ, mình đấu lúc, ai ~ gặp/đấu mình ~ võ đài, ai ~ đấu với mình ~ võ "
       "đài",
       {"{own duel}"}},
      {"own place in the arena",
       Asked,
       "mình/ta ~ lọt/vào ~ vòng 64 không/chưa, điểm võ đài & mình/ta, mình/ta ~ thắng ~ trận võ "
       "đài, mình ~ mấy/bao_nhiêu điểm & võ đài, võ đài & thứ/hạng mấy, vòng loại & thứ/hạng mấy, "
       "điểm ~ vòng 64",
       {"{own place in the arena}"}},
      {"who steers a battle",
       Asked,
       "quân/trận ~ tự đánh, tự/phải điều khiển, tự bấm đánh",
       {"Vào trận là quân tự đánh, ngài chỉ xếp đội hình với dạy kế sách từ trước. Ở vòng loại Võ "
        "đài thì ngài phải bấm Thách đấu mới có trận."}},
      {"army of the arena",
       Asked,
       "chuẩn bị & võ đài, võ đài ~ làm gì trước/đầu, võ đài ~ bằng voi!/ngựa/cung/đao, đánh võ "
       "đài bằng, võ đài & mất quân, đội hình/quân & võ đài, võ đài & xếp/dùng/đem ~ "
       "đội/quân/lính/tướng, thắng ~ võ đài, võ đài ~ sao/cách/để thắng, làm sao ~ vô địch, "
       "cách/để vô địch, chỉ/dạy & võ đài, kinh nghiệm ~ võ đài, làm sao ~ quán quân, cách/để được "
       "quán quân, võ_đài rồi ~ gì",
       {"Đội quân của Võ đài xếp riêng, không hao quân trong trại: ngài mở Thi tài, Võ đài, bấm "
        "Đội quân, Sắp đội hình rồi Tự xếp. Thua ai thì xem họ dùng quân gì mà đổi loại khắc nó."}},
      {"in the arena",
       Asked,
       "bạn ~ vòng 64/32/16, bạn ~ thứ/hạng mấy & võ đài, bạn ~ ghi danh võ đài, bạn ~ "
       "vào/đấu/đánh/dự/lên/ra/đi/tham_gia võ đài, võ đài ~ có bạn, võ đài ~ bạn ~ "
       "vào/đấu/đánh/dự/lên/ra/đi/tham_gia không",
       {"{in arena}"}},
      {"strong guild with room",
       Asked,
       "hội lớn/to/đông/mạnh hay ~ nhỏ/ít/vắng/yếu, hội nhỏ/ít/vắng/yếu hay ~ lớn/to/đông/mạnh, "
       "hội ~ mạnh/xịn/to/khỏe ~ còn/nhận/tuyển, hội nào ~ còn/nhận ~ mạnh/xịn/to/khỏe, hội ~ còn "
       "chỗ ~ cổ loa, hội nào ~ nhận ~ cổ loa, hội nào ~ đánh ~ "
       "hăng/hay/giỏi/mạnh/khỏe/chăm/đều/nhiều/nhất, hội nào hay/chăm ~ đánh, tìm ~ hội ~ "
       "hăng/mạnh/giỏi/xịn/đánh, hội nào ~ mạnh ~ vào, nên/muốn/xin vào hội nào & loa, hội nào ~ "
       "cho/nhận/rủ/dẫn/kéo mình ~ theo/vào/với/đi/cùng, hội nào & cho mình vào/theo, hội nào ~ "
       "mình vào/theo với",
       {"{best open guild}"}},
      {"men for war",
       Asked,
       "loa/đàm ~ cần/phải ~ mấy/bao_nhiêu người, cần mấy/bao_nhiêu người ~ loa/đàm, loa/đàm ~ "
       "mấy/bao_nhiêu người ~ đủ/được",
       {"Một mình ngài cũng ra trận được, khỏi đợi đủ người. Ở Cổ Loa thì tới giờ hội cử thêm "
        "người, chia nhau ra cả ba ngả."}},
      {"guilds at war",
       Asked,
       "trận này/tới/sau ~ đánh ai/với, hội nào ~ đánh mình/ta, loa ~ ai đánh/phá mình/ta/thành, "
       "trận tới/sau ~ ai/hội_nào đánh, hội nào ~ tham/dự/ghi/đánh/vào & loa, những hội nào, loa ~ "
       "mấy/bao hội, loa ~ bao nhiêu hội, mấy/bao_nhiêu hội ~ loa, gặp hội nào, gặp những hội",
       {"{guilds at war}"}},
      {"tiles without a guild",
       Asked,
       "thanh đàm & một mình, thanh đàm ~ cần hội, thanh đàm ~ cần vào hội, thanh đàm ~ cần có "
       "hội, thanh đàm & không/chưa có/vào hội, vào hội ~ mới ~ thanh đàm",
       {"Thanh Đàm thì chưa vào hội cũng dự được ngài ạ. {tile war}"}},
      {"heroes for war",
       Asked,
       "đem/mang/dẫn/dùng/chọn/đưa/cử/xếp tướng nào & loa/đàm/lĩnh/loạn, "
       "đem/mang/dẫn/dùng/chọn/đưa/cử/xếp ai & loa/đàm, tướng nào ~ đi/ra/đánh ~ loa/đàm",
       {"Ngài vào Thi tài, mở trận ấy, bấm Đội quân, Sắp đội hình rồi Tự xếp là chọn được người "
        "mạnh. Đi đầu bây giờ nên là {best hero}."}},
      {"soldiers for war",
       Asked,
       "loa/đàm ~ quân/lính ~ mất/chết/hao, loa/đàm & chết, cả ~ loa ~ đàm, cả ~ đàm ~ loa, "
       "loa/đàm & mất lính, đổi/xếp/thay/chọn tướng/quân/đội & loa/đàm, đội quân ~ loa/đàm, quân "
       "cổ loa, quân thanh đàm, loa/đàm ~ quân gì/nào, thua cổ_loa/thanh_đàm ~ mất/có_sao, cổ loa "
       "~ mất gì, thanh đàm ~ mất gì, cổ loa ~ mất/thiếu/tuyển/hết/đủ quân, mất/thiếu/tuyển/hết/đủ "
       "~ quân ~ cổ loa, quân ~ cổ loa ~ lấy, thanh đàm ~ mất/thiếu/tuyển/hết/đủ quân, "
       "mất/thiếu/tuyển/hết/đủ ~ quân ~ thanh đàm, quân ~ thanh đàm ~ lấy, đổi/nút đội quân, nút ~ "
       "đổi đội, loa/đàm ~ quân/đội mình ~ đâu, loa/đàm ~ không thấy quân, loa/đàm ~ thua thì sao, "
       "loa/đàm ~ thua ~ mất gì",
       {"Ngài vào Thi tài, mở trận ấy, bấm Đội quân mà xếp: quân ở đấy xếp riêng, không lấy từ "
        "trại, thua cũng không mất."}},
      {"leaving the war",
       Asked,
       "giữa chừng/trận, thoát/rời/bỏ/out trận, đang đánh ~ thoát/rời/out/off/tắt, rớt/mất mạng & "
       "trận, ra khỏi trận, vào lại trận, sang/qua/vào ~ loa/đàm ~ mất/lỡ/bỏ trận",
       {"Ngài ra giữa chừng thì quân vẫn ở lại trận, hết trận vẫn có thưởng theo chiến công. Có "
        "thua thì quân về nghỉ, đợi ngài vào lại mới ra tiếp."}},
      {"how often",
       Asked,
       "phút/giờ/lâu ~ một/1 trận/lần & trận/loa/đàm, phút/giờ/lâu ~ một/1 trận, phút/bao_lâu ~ "
       "lại/có/mở trận/cổ_loa/thanh_đàm",
       {"Cổ Loa cứ hai mươi phút mở một trận, Thanh Đàm mười phút, ngày đêm đều có."}},
      {"length of the wars",
       Asked,
       "hết giờ/trận chưa, giờ/nào/lâu ~ loa/đàm ~ hết/xong/tan, "
       "bao_giờ/khi_nào/bao_lâu/mấy_giờ/lúc_nào ~ hết/xong/tan trận, trận ~ "
       "bao_giờ/khi_nào/mấy_giờ/lúc_nào ~ hết/xong/tan, trận ~ kéo dài, trận ~ đánh bao lâu, "
       "loa/đàm ~ đánh bao lâu ~ hết/xong, loa/đàm ~ kéo dài, trận ~ mấy/bao_nhiêu phút, loa/đàm ~ "
       "mấy/bao_nhiêu phút, phút nữa ~ hết/xong/tan",
       {"{end of the war}Trận Cổ Loa đánh tám phút, Thanh Đàm nửa giờ. Vào trận thì đồng hồ ở mép "
        "trên màn hình đếm còn bao lâu."}},
      {"first steps on the tiles",
       Asked,
       "thanh đàm ~ làm gì trước/đầu, thanh đàm ~ vào thì/rồi/là ~ làm gì, lần đầu ~ thanh đàm",
       {"Vào trận ngài chạm quân mình, rồi chạm ô đang sáng mà đi: chiếm kho lương, đài gác, bến "
        "thuyền gần nhất trước, rồi hạ voi trận. {tile war}"}},
      {"first steps in the war",
       Asked,
       "trận tới/sau/này/kế ~ nên/phải/cần làm gì, loa/trận ~ vào thì/rồi/xong/là ~ làm gì, vào/ra "
       "cổ_loa/trận thì/rồi/xong/là ~ làm gì, vào/ra cổ_loa/trận làm gì, lần đầu ~ loa ~ "
       "gì/sao/nào, ^vào thì/rồi/đấy/đó ~ làm gì, vào cổng ~ gì",
       {"Vào trận việc đầu tiên là chọn ngả: dòng chữ trên màn hình ghi ngả nào đang cần người, "
        "ngài chạm trại sáng ở đó, bấm Xuất chiến. Quân tự tiến, gặp địch là đánh. Đội quân thì "
        "xếp từ trước ở Thi tài, mục Cổ Loa. {may fight}"}},
      {"way to the war",
       Asked,
       "bao_giờ/khi_nào ~ mình ~ được/đủ ~ loa, muốn ~ đánh/vào/dự/gia/ra ~ cổ loa, làm sao ~ "
       "vào/dự/gia/đánh ~ cổ loa, vào hội ~ cổ loa, cổ loa ~ muốn/sao ~ vào/dự/gia, cổ loa ~ cần "
       "hội, không/chưa có hội ~ cổ loa, sao ~ không/chưa ~ vào/ra/đánh ~ cổ loa, không/chưa vào "
       "được cổ loa, vào/dự/ra ~ cổ loa ~ cách/kiểu/đường nào, vào/dự/ra ~ cổ loa thế/kiểu/ra, vào "
       "trận ~ cách/kiểu/đường/sao, vào trận ~ làm gì",
       {"{way to war}"}},
      {"coming of Trung Nhi", Asked, "trưng nhị & tới/đến/về", {"{Trung Nhi}"}},
      {"what to buy for war",
       Asked,
       "loa/đàm ~ nên/đáng/cần/phải mua, nên/đáng/cần/phải mua ~ loa/đàm, loa/đàm ~ mua "
       "gì/đồ/món, mua gì/đồ/món ~ loa/đàm",
       {"{what to buy for war}"}},
      {"what to buy",
       Asked,
       "ngọc ~ hay mua, cổ_vũ/bảo_hộ/xạ_tiễn/sâm ~ cái/món nào, nên/đáng/cần mua gì/món/đồ, mua "
       "gì/món_nào ~ trận, trận ~ mua gì/món, mua gì trước/giờ/bây/đây, ^mua gì$",
       {"{what to buy}"}},
      {"fetching spoils",
       Asked,
       "thưởng/quà ~ trận vừa/trước/rồi ~ đâu/nào, chưa/không ~ nhận ~ quà/thưởng ~ loa/đàm/trận, "
       "thưởng gì & trận vừa/trước, thắng ~ loa/đàm ~ quà/thưởng ~ đâu, giữ ~ thành ~ thưởng, "
       "chưa/không ~ nhận/chia/có/được thưởng, loa/đàm ~ nhận/thưởng ở/đâu/sao, loa/đàm ~ thưởng "
       "nhận, thưởng ~ loa/đàm ~ đâu/nhận, thưởng trận ~ nhận, trận ~ thưởng ~ nhận, nhận thưởng ~ "
       "loa/đàm/trận",
       {"Hết trận là thưởng về tận tay, ngài không phải đi nhận ở đâu cả. Được những gì thì Hòm "
        "thư ghi lại."}},
      {"rewards of tasks",
       Asked,
       "việc/nhiệm_vụ ~ chưa nhận, nhận thưởng, quà/thưởng nhiệm vụ, thưởng ở đâu, thưởng đâu",
       {"Thưởng việc nằm trong cuốn sổ ở góc dưới bên trái, chấm đỏ là còn chưa nhận. Thưởng trận "
        "thì vào kho ngay."}},
      {"spoils of the tiles",
       Asked,
       "thanh đàm ~ có thưởng, thanh đàm & thưởng/được/có gì, thanh đàm ~ được/có/cho ~ "
       "vàng/lương/quà",
       {"Ai ra trận Thanh Đàm cũng được vàng, lương với Nén nhang dài, lập công nhiều được nhiều. "
        "Bên thắng có thêm Chiếu cầu hiền."}},
      {"gifts of the villages",
       Asked,
       "làng góp, làng ~ góp ~ voi/ngựa/khiên/cung/đao",
       {"Chưa có trại với xưởng thì các làng vẫn góp khí giới, voi ngựa cho ngài, mỗi giờ một "
        "ít."}},
      {"whom to challenge",
       Asked,
       "võ đài ~ đánh ai, vòng loại ~ đánh/gặp ai, thách đấu ai, thách đấu với ai",
       {"Ngài bấm Thách đấu thì Võ đài tự ghép đối thủ. Thua cũng được điểm, nên cứ đánh luôn "
        "tay."}},
      {"rest in the arena",
       Asked,
       "thách đấu ~ tốn/mất, nghỉ/chờ & thách đấu, nghỉ/chờ & võ đài, vòng loại ~ nghỉ/chờ",
       {"Đánh xong mỗi trận ở Võ đài thì quân nghỉ một lúc. Vội thì ngài trả ngọc để khỏi chờ."}},
      {"cheering in the arena",
       Asked,
       "khích lệ & võ đài",
       {"Vào vòng 64 rồi thì trước giờ đấu ngài bấm Khích lệ ở cặp của mình, không tốn gì. Mỗi kỳ "
        "chỉ một lần, vòng càng muộn càng thêm nhiều."}},
      {"founder of his land",
       Asked,
       "nào/giờ/lâu ~ chủ tướng, chủ tướng là gì, chủ tướng ~ là ai, chủ tướng ~ bao "
       "giờ/khi/về/mời/ở, mời chủ tướng, thẻ ~ chủ tướng",
       {"Chủ tướng là người gây dựng xứ ngài theo. {founder}"}},
      {"keeping the camp",
       Asked,
       "giữ trại, mất trại, chung tượng/kỵ/bộ/đao binh, chung cung thủ",
       {"Hậu cần ở lại giữ trại mà để mất trại thì cả đạo quân phải lui. Cho dẫn chung một loại "
        "quân với Trung quân thì cùng ra đánh, quân đông hơn: chung được thì nên chung."}},
      {"few elephants",
       Asked,
       "voi ~ không ra/đi ~ hết/đủ, voi ~ dẫn được/có, voi ~ chỉ dẫn",
       {"Một voi chiếm năm suất, một kỵ binh hai, nên tướng dẫn được ít con hơn. Tướng lên cấp là "
        "thêm suất."}},
      {"titles on the tiles",
       Asked,
       "đô thống, chưởng cơ, ngũ trưởng, cai cơ, đội trưởng, chức & thanh đàm, lệnh ~ thanh đàm",
       {"Đó là chức trong trận Thanh Đàm, hết trận thì thôi. Đô thống với Chưởng cơ chạm một ô là "
        "đặt được lệnh cho cả phe."}},
      {"goods on the tiles",
       Asked,
       "lá ngón, giày thần, giày ~ làm/dùng/là/sao, dùng giày, khóa đồng, khóa là/để/dùng, dùng "
       "khóa, giày ~ mấy ô",
       {"Đồ ấy dùng ở Thanh Đàm: Giày đưa ngài tới ngay một ô của phe mình, Lá ngón làm yếu, Khóa "
        "giữ chân quân địch ở ô kề bên, Sâm thì hồi sức."}},
      {"who holds a tile",
       Asked,
       "ô ~ ai giữ/đứng/chiếm, ai giữ/đứng/chiếm ô, ai ~ ở ô",
       {"Ở Thanh Đàm ngài chạm vào ô nào là thấy ai đang đứng ô ấy."}},
      {"spoils of the elephants",
       Asked,
       "hạ/giết/đánh voi ~ thưởng/quà, thưởng/quà ~ voi_trận/kỵ_tướng, voi_trận/kỵ_tướng ~ "
       "thưởng/quà/được_gì",
       {"Hạ được voi trận hay kỵ tướng thì cả phe có quà, ai ra đòn cuối được thêm."}},
      {"tiles of merit",
       Asked,
       "giữ/chiếm kho lương, ô nào ~ công/nên/quý/tốt/nhiều, chiếm/giữ ô nào, thanh đàm ~ "
       "chiếm/giữ/đánh ~ đâu/gì/nào ~ trước/công/tốt, kho lương ~ thanh đàm, đài gác, bến thuyền, "
       "giữ ô hay, hay ~ giữ ô",
       {"Ở Thanh Đàm thì Kho lương quý nhất, rồi đến Đài gác với Bến thuyền: đứng giữ ở đấy thì cứ "
        "một lúc lại có chiến công. Giữ Đài gác thì cả phe còn khỏe thêm."}},
      {"waiting on the tiles",
       Asked,
       "thanh đàm ~ không đi được, quân ~ đi ~ chậm, thanh đàm ~ chờ ~ lâu/sao, sao ~ phải chờ ~ "
       "đi/ra, quân ~ phải chờ/đợi",
       {"Ở Thanh Đàm mỗi lần ra quân phải chờ một lúc. Vội thì ngài trả thêm để khỏi chờ, hay dùng "
        "Giày mà sang ngay ô khác."}},
      {"coming early",
       Asked,
       "vào sớm, vào trước ~ phút/giờ/không, đến sớm, cổng ~ mở, vào muộn/trễ ~ không, vào trận "
       "muộn/trễ ~ không",
       {"Cổng Cổ Loa mở trước giờ đánh năm phút. Vào sớm thì ngài xem lại đội quân với chọn ngả "
        "trước, khai chiến rồi vào vẫn được."}},
      {"enlisting",
       Asked,
       "ghi danh ~ kịp/nữa, kịp ghi danh, cần/phải ghi danh, ^ghi danh chưa, ^đã ghi danh chưa, "
       "^có ghi danh chưa, ghi danh & cổ loa, hội ~ ghi danh, ai ghi danh, ghi danh trận, trận "
       "sau/tới/này/kế ~ ghi danh, đăng ký cổ loa, hội ~ đăng ký, đăng ký đánh, ghi danh đánh",
       {"{enlisted}"}},
      {"hours that clash",
       Asked,
       "trùng giờ/nhau/lịch, cùng giờ, kịp không, có kịp",
       {"Trận Cổ Loa tới lúc {war}, tám phút là xong. {arena}"}},
      {"before the night",
       Asked,
       "trước khi/lúc nghỉ/ngủ/tắt/thoát/off, sắp/đi ngủ ~ gì",
       {"Trước lúc nghỉ ngài cho thợ xây việc lâu nhất, tiêu bớt vàng với lương, rồi vào Đối thủ, "
        "Bố phòng xem quân canh đã đủ chưa."}},
      {"most given", Asked, "ai ~ góp ~ nhiều/nhất, góp nhiều nhất, ai góp", {"{most given}"}},
      {"luck",
       Asked,
       "quay ~ lượt, lượt quay, cỏ bốn lá, quay được gì, vòng quay, vận may, quay số",
       {"Vận may là bông cỏ bốn lá ở góc trên bên phải, ngài chạm vào mà quay: lượt nào cũng có "
        "quà."}},
      {"own turns",
       Asked,
       "lượt ~ đầy, đầy lượt, còn ~ mấy/bao_nhiêu lượt, còn lượt ~ không, lượt ~ còn mấy/bao",
       {"{own turns}"}},
      {"guild leader", Asked, "hội trưởng ~ online/onl/có_mặt/vắng/đâu_rồi", {"{president}"}},
      {"members here",
       Asked,
       "ai ~ hội ~ online/onl, hội ~ ai ~ online/onl, hội ~ mấy/bao_nhiêu ~ online/onl, ai ~ hội ~ "
       "có mặt, hội ~ ai ~ có mặt, hội ~ ai ~ rảnh, hội ~ mấy/bao_nhiêu ~ có mặt",
       {"{members here}"}},
      {"one kind of soldiers",
       Asked,
       "toàn/mỗi/một ~ quân/lính/binh ~ đổi/thay/ổn/được không, quân/lính/binh ~ có cần đổi, toàn "
       "quân/lính ~ sao/không",
       {"Toàn một loại thì gặp quân khắc là thua cả đạo, ngài nên xen thêm loại khác. {men of the "
        "next camp}"}},
      {"builders at work",
       Asked,
       "thợ ~ đang làm/xây/nâng gì, sao thợ ~ bận, thợ ~ bận gì, thợ ~ rảnh không/chưa, "
       "xây/nâng/dựng ~ bao_giờ/khi_nào/bao_lâu/lúc_nào ~ xong, bao_giờ/khi_nào/bao_lâu/lúc_nào ~ "
       "xây/nâng/dựng ~ xong, thợ ~ bao_giờ/khi_nào/bao_lâu, xây/nâng/dựng ~ xong chưa, thợ ~ xong "
       "chưa",
       {"{at work}"}},
      {"own stock",
       Asked,
       "mình/ta mấy/bao_nhiêu ngọc/vàng/lương/thóc, mình/ta có/còn mấy/bao_nhiêu "
       "ngọc/vàng/lương/thóc, mình/ta đang có/còn mấy/bao_nhiêu ngọc/vàng/lương/thóc, "
       "ngọc/vàng/lương/thóc ~ mình/ta ~ còn/có mấy/bao",
       {"{own stock}"}},
      {"income", Asked, "mỗi/một giờ & vàng/lương/thóc", {"{income}"}},
      {"way to the first place",
       Asked,
       "lên/thành/giành hạng/thứ nhất, lên nhất/đầu/top, vượt ~ đứng nhất/đầu, muốn/để/cách ~ "
       "mạnh/giỏi nhất, muốn/để/cách đứng nhất/đầu",
       {"{way to first}"}},
      {"fame of raids",
       Asked,
       "đánh/thắng/phá ai/người ~ uy danh, đánh ~ có được uy danh, thắng ~ ít uy danh, sao ~ ít uy "
       "danh",
       {"Phá được thành ai cũng thêm 160 uy danh, người ấy mạnh hay yếu như nhau. Ở Xuất chinh thì "
        "đồn càng về sau càng được nhiều."}},
      {"highest rank",
       Asked,
       "game/trò ~ mấy/bao_nhiêu cấp, cấp cao/lớn nhất, cấp tối đa, tối đa ~ cấp, max cấp, cấp "
       "max, chức cao/lớn nhất, cấp mấy & cao nhất, tối đa cấp/bao/mấy, tối đa là bao/mấy, cao "
       "nhất là cấp",
       {"{highest rank} Tướng phủ thì tới cấp 30, tướng thì tới cấp 119."}},
      {"losing ranks",
       Asked,
       "cấp/chức ~ bị tụt/giảm/mất, tụt/mất/xuống cấp/chức",
       {"Cấp không tụt đâu ngài. Bị phá thành thì mất ít uy danh, nhưng không xuống dưới cấp đang "
        "có."}},
      {"own rank",
       Asked,
       "chức của mình/ta, mình/ta ~ chức gì, mình/ta ~ có/đang_có/được bao_nhiêu/mấy uy danh, uy "
       "danh ~ mình/ta ~ bao_nhiêu/mấy",
       {"{own rank} {next rank}"}},
      {"best in a strength",
       Asked,
       "ai/tướng_nào & trí_lực/vũ_lực/thân_pháp, trí_lực/vũ_lực/thân_pháp ~ nhất",
       {"{best in a strength}"}},
      {"weakest hero",
       Asked,
       "tướng ~ yếu/kém nhất, ai ~ yếu/kém nhất ~ tướng",
       {"{weakest hero}"}},
      {"which hero",
       Asked,
       "trà/rượu/đào/cơm ~ cho ai/tướng_nào, ai/tướng_nào ~ uống/ăn trà/rượu/đào/cơm, ai ~ nhất "
       "đội/quân mình/ta, đội/quân mình/ta ~ ai ~ nhất, nhất ~ tướng của mình/ta, ^tướng ~ "
       "mạnh/giỏi/khỏe nhất, tướng mình/ta ~ ai/nào ~ mạnh/giỏi/khỏe/nhất, tướng của mình/ta ~ "
       "ai/nào ~ mạnh/giỏi/khỏe/nhất, ai/nào ~ tướng mình/ta ~ mạnh/giỏi/khỏe nhất, ai/nào ~ tướng "
       "của mình/ta ~ mạnh/giỏi/khỏe nhất, một tướng hay, nuôi/nâng/luyện đều, hay ~ dồn ~ một",
       {"Dưới trướng ngài bây giờ {best hero} mạnh nhất: trà, rượu, đồ tốt cứ dồn cho người ấy "
        "trước."}},
      {"strength in war",
       Asked,
       "sinh lực, hồi sức, máu mình/ta ~ hết/về/còn, máu của mình/ta ~ hết/về/còn, hết máu, hồi "
       "máu, trái/quả tim",
       {"Sinh lực là phần quân còn đánh được trong trận, mất quân thì giảm. Ở Cổ Loa dùng Sâm Ngọc "
        "Linh, ở Thanh Đàm dùng Nhân sâm là hồi ngay."}},
      {"own guards",
       Asked,
       "thành/nhà ~ an toàn, quân canh ~ thua/yếu/ít, quân canh của/mình ~ đủ/mấy/bao/ít, quân "
       "canh đủ/được chưa/không, mình ~ mấy/bao_nhiêu quân canh",
       {"{own guards}"}},
      {"own soldiers",
       Asked,
       "quân/lính mình/ta ~ đâu, quân/lính của mình/ta ~ đâu, quân/lính mình/ta ~ còn/ít/mấy/bao, "
       "mình/ta ~ mấy/bao_nhiêu quân/lính/KINDS, quân/lính của mình/ta ~ ít/mấy/bao",
       {"{own soldiers}"}},
      {"chance at camp",
       Asked,
       "đồn/ải/trại ~ mạnh không/chưa, sao/cách ~ thắng/hạ/qua ~ đồn/ải/trại, biết ~ thắng "
       "được/không, bao_nhiêu/mấy quân ~ thắng/đánh/hạ ~ đồn/ải/trại, bao_nhiêu/mấy quân ~ đủ ~ "
       "đánh, cần/phải_có bao_nhiêu/mấy quân, đủ quân ~ đánh, thắng/đánh/qua/hạ được/nổi "
       "đồn/ải/trại ~ không/chưa, đồn/ải/trại ~ thắng/đánh/qua/hạ được/nổi không/chưa, đồn/ải/trại "
       "& đủ sức, quân ~ đủ ~ đánh/qua ~ đồn/ải/trại",
       {"{chance at camp}"}},
      {"beaten by a kind",
       Either,
       "voi!/KINDS ~ thắng/hạ/đánh ~ voi!/KINDS ~ không, bị/gặp/chống KINDS/voi!/ngựa, KINDS địch, "
       "thua KINDS/voi!/ngựa, khắc/khắc_chế/chặn/chống KINDS/ngựa, địch ~ voi!/ngựa/KINDS ~ "
       "gì/sao/nào, vỡ/tan/ngã/chạy ~ trước/vì KINDS/voi!/ngựa, đổi/thay/thay_bằng quân/lính/loại "
       "gì/nào",
       {"{who beats them}"}},
      {"raising soldiers",
       Asked,
       "cho/để quân/lính ~ mạnh/khỏe/giỏi, KINDS ~ mình ~ yếu, KINDS ~ mình/ta ~ cấp mấy/bao, "
       "nghiên_cứu/học ~ voi/ngựa/lính/quân/KINDS ~ mạnh/khỏe/giỏi, nâng/lên/tăng cấp "
       "quân/lính/KINDS, lên/tăng quân/lính/KINDS ~ cấp, quân/lính/KINDS ~ nâng/lên/tăng cấp, "
       "quân/lính/KINDS cấp LEVELS",
       {"{raising soldiers}"}},
      {"way to a kind of soldiers",
       Asked,
       "mấy/bao/nào ~ học/luyện/tuyển được ~ KINDS/voi/ngựa, muốn/để/cách/sao ~ lính/quân "
       "khiên/cung/đao/voi!/ngựa, lính/quân khiên/cung/đao/voi!/ngựa ~ sao/nào/đâu, "
       "muốn/để/cách/sao ~ có/tuyển/luyện/mở KINDS, có/tuyển/luyện/mở KINDS ~ cần/gì/sao/nào, "
       "mở/khóa ~ KINDS, KINDS ~ xây/dựng gì/nào, xây/dựng ~ KINDS, không/chưa có/tuyển/mở KINDS, "
       "không/chưa tuyển/mở được KINDS, KINDS ~ bị/còn khóa",
       {"{way to kind}"}},
      {"founding",
       Asked,
       "lập/tạo/mở hội",
       {"Chưa có hội thì ngài mở Bang hội, bấm Lập hội ở góc dưới: mất {founding price} ngọc.",
        "Nút Lập hội ở ngay Bang hội, cho ai còn chưa vào hội nào. Giá {founding price} ngọc."}},
      {"unable to give",
       Asked,
       "góp được không/chưa, không/chưa/chẳng/chả góp được/nổi, không/chưa/chẳng/chả đóng góp "
       "được/nổi, không/chưa góp ~ hội được, góp ~ không/chẳng/chả được",
       {"{way to give}"}},
      {"own place in war",
       Asked,
       "trận/loa/đàm & mình ~ hạng/thứ mấy, mình ~ hạng/thứ bao & trận/loa/đàm, trận "
       "vừa_rồi/vừa_xong/vừa_qua/trước/rồi ~ hạng/thứ mấy/bao, trận/loa/đàm ~ mình ~ mấy/bao_nhiêu "
       "chiến công, mình ~ lập/được ~ mấy/bao_nhiêu chiến công, vừa_rồi/trước ~ mình ~ "
       "mấy/bao_nhiêu công",
       {"{own place in war}"}},
      {"watching again",
       Asked,
       "xem lại trận ~ đâu/nào/sao, xem lại ~ đánh ~ đâu/nào/sao",
       {"Trận với người khác thì Đối thủ, mục Chiến báo có nút Xem lại. Ở Cổ Loa với Thanh Đàm thì "
        "ngài bấm Sổ trận."}},
      {"past war",
       Asked,
       "trận trước/vừa ~ nhờ ai, ai ~ nhất & trận/loa/đàm, trận vừa rồi/qua/xong ~ bao_nhiêu/mấy, "
       "trận trước ~ bao_nhiêu/mấy/xem, xem trận trước, xem lại trận, ai ~ công ~ nhất, ai ~ lập "
       "công, ai ~ dẫn_đầu/đứng_đầu & loa/đàm",
       {"{best in the last war} Ai được bao nhiêu chiến công thì ngài vào Thi tài, mở trận ấy, bấm "
        "Trận trước."}},
      {"own gifts to the guild",
       Asked,
       "đã góp ~ mấy/bao_nhiêu, góp ~ mấy/bao_nhiêu rồi, mình/ta ~ góp ~ mấy/bao_nhiêu điểm, "
       "mình/ta ~ mấy/bao_nhiêu điểm hội, góp ~ rồi ~ mấy/bao_nhiêu điểm, mấy/bao_nhiêu xu hội",
       {"{own gifts}"}},
      {"how much to give",
       Asked,
       "góp ~ hay góp, góp ~ bao_nhiêu/mấy ~ ngày, góp bao_nhiêu/mấy, góp được bao/mấy, góp tối "
       "đa, mỗi ngày góp",
       {"Góp bao nhiêu cũng được ngài ạ, không có hạn. Góp món lớn một lần thì được nhiều điểm hơn "
        "góp lẻ."}},
      {"place of a hero",
       Asked,
       "ai/tướng_nào & tiên_phong/hậu_cần/trung_quân, của mình/ta ~ đứng đâu/chỗ/vị/hàng, cho ~ "
       "đứng đâu/chỗ/vị/hàng, đứng ~ đội hình, đứng ở đâu ~ trận, nên đứng/để/đặt/xếp ~ "
       "vị/chỗ/đâu/hàng, đứng/đặt/xếp chỗ nào, đứng/để ở vị trí, vị trí nào, xếp ~ ở đâu/chỗ/vị, "
       "đứng ~ tiên_phong/hậu_cần/trung_quân/tả_dực/hữu_dực hay, đứng/để/đặt/xếp ~ cánh nào/gì, "
       "hay ~ đứng/để/làm/giữ tiên_phong/hậu_cần/trung_quân",
       {"{place of a hero}"}},

      {"against strategies",
       Asked,
       "kế & khắc/chống/đỡ/phá, sách ~ khắc, kháng chiến/mưu",
       {"Không kế nào khắc kế nào ngài ạ. Tướng có kỹ năng Thận trọng thì khó trúng Mưu lược, có "
        "Trấn tĩnh thì khó trúng Chiến pháp: ngài xem ở Tướng, mục Kỹ năng."}},
      {"best strategy",
       Asked,
       "dùng/đem/mang kế gì/nào, dùng/đem/mang kế sách gì/nào, kế/sách ~ hay ~ tốt/mạnh/hơn, "
       "kế/sách nào ~ tốt/mạnh/hay/ngon/hợp/nhất, học/dạy/chọn kế nào/gì, học/dạy/chọn kế sách "
       "nào/gì, kỹ_năng/chiêu nào ~ tốt/mạnh/hay/hợp/nhất",
       {"{strategies for hero} Kế khó thì mạnh mà dễ hỏng."}},
      {"stronger of two",  // who names them is heard before
       Asked,
       "ai hơn ai, ai mạnh/giỏi/khỏe hơn, hội ~ với/và/hay hội ~ hơn",
       {"{stronger}"}},

      // Whether he is strong enough himself.
      {"ready",
       Asked,
       "lính/người mới ~ đi/đánh/ra/dự ~ được/không/chưa, cấp 1/2/3/4/5/6 ~ ra/vào/dự ~ loa/đàm, "
       "cấp mấy/bao & võ đài, cấp mấy/bao & bình loạn, trận "
       "~ cho ~ cấp 1/2/3/4/5, cấp 1/2/3/4/5 ~ trận/đánh gì/nào, không/chưa vào ~ "
       "võ_đài/loa/đàm/loạn, đủ/mạnh ~ thanh đàm, mạnh/đủ ~ cổ loa, vào thanh đàm được, thanh đàm "
       "& cấp mấy/bao, cổ loa ~ được chưa, vào cổ loa được, đủ ~ công thành, vào được cổ loa, cổ "
       "loa cần cấp, cổ loa & cấp mấy/bao, đánh cổ loa được không/chưa, bao/khi/lúc/chừng ~ thi "
       "tài, thi tài ~ bao/khi/mấy/chưa/khóa, mở thi tài, vào được thi tài, không/chưa ~ mở/vào ~ "
       "thi tài",
       {"{ready}"}},
      {"arms in store",
       Asked,
       "đao/khiên/cung ~ dùng thế/sao/kiểu, đao/khiên/cung/ngựa/voi ~ chưa có lò/xưởng/trại, "
       "đao/khiên/cung/ngựa/voi ~ có sẵn, đao/khiên/cung/ngựa/voi ~ trong kho ~ dùng, sẵn/có ~ "
       "đao/khiên/cung ~ dùng được, có ~ đao/khiên/cung/ngựa/voi ~ không/chưa dùng được",
       {"Dùng được ngay ngài ạ: học phép luyện quân ấy ở Viện nghiên cứu rồi tuyển ở Doanh trại, "
        "kho có bao nhiêu món thì tuyển bấy nhiêu. Lò với xưởng chỉ để làm thêm."}},
      {"peasants or soldiers",
       Asked,
       "dân binh ~ làm gì, dân binh là, dân binh ~ khác ~ gì/nào, khác ~ dân binh, dân binh hay, "
       "hay ~ dân binh",
       {"Dân binh có sẵn ở Thao trường mà yếu nhất. Lính thì học ở Viện nghiên cứu rồi tuyển ở "
        "Doanh trại, mỗi người một món binh khí, đánh khỏe hơn nhiều."}},
      {"better soldiers",
       Asked,
       "học luyện, toàn dân binh, dân binh yếu, cần viện nghiên cứu, sao quân/lính ~ yếu, "
       "có/lấy/mở/tuyển lính/quân xịn/mới/khác/mạnh/giỏi/tốt, mở lính/quân, lính/quân ~ "
       "tốt/giỏi/mạnh/xịn/khỏe ~ xây/dựng/nâng/nhà, xây/dựng/nâng ~ có/được/tuyển/mở ~ lính/quân, "
       "lính/quân ~ hơn dân binh",
       {"Quân giỏi phải học ở Viện nghiên cứu, mục Quân sự, rồi tuyển ở Doanh trại. {way to "
        "soldiers}"}},
      {"weak heroes",
       Either,
       "tướng hay ~ trang_bị/đồ/vũ_khí, trang_bị/đồ/vũ_khí hay ~ tướng, muốn/để/cho tướng ~ mạnh, "
       "yếu ~ mạnh lên, yếu ~ làm sao/gì, tướng mình/nhà ~ thì làm gì, thắng ~ thì nâng, sao mình "
       "~ yếu, tướng ~ yếu/kém/lởm, tướng ~ mạnh lên/hơn/thêm, tướng ~ khỏe lên/hơn, mạnh lên ~ gì "
       "trước",
       {"{growth}"}},
      {"campaign or raids",
       Asked,
       "cướp/phá/đánh ~ thành/người ~ hay ~ đồn/ải/xuất_chinh, đồn/ải/xuất_chinh ~ hay ~ "
       "cướp/phá/đánh ~ thành/người",
       {"Đánh đồn thì không ai sang trả thù, mà hạ xong lại mở đường đi tiếp. Phá thành người khác "
        "thì lấy được một phần vàng với lương trong kho của họ. {next camp}"}},
      {"campaign or wars",
       Asked,
       "xuất_chinh ~ hay ~ WARS, WARS ~ hay ~ xuất_chinh",
       {"Muốn lên cấp thì đánh Xuất chinh mà lấy uy danh. Cổ Loa, Thanh Đàm thì cho vàng, lương, "
        "mà quân trong trại không mất. {battles left}"}},
      {"tasks or battles",
       Asked,
       "nhiệm_vụ/việc hay ~ đánh/xuất_chinh, đánh/xuất_chinh hay ~ nhiệm_vụ/việc, xuất_chinh/trận "
       "hay làm nhiệm_vụ/việc",
       {"Muốn lên cấp thì đánh Xuất chinh mà lấy uy danh, việc trong sổ thì cho trà, vàng với "
        "lương. {battles left}"}},
      {"rising",
       Asked,
       "chưa đủ cấp, mau/nhanh/sớm/muốn/để lên cấp LEVELS, ^mau/nhanh/muốn lên cấp thì/phải ~ "
       "gì/sao, lên cấp ~ để/mà/rồi đi/đánh/vào/ra/dự, lên cấp ~ cho/thật nhanh, lên cấp LEVELS ~ "
       "nhanh/mau/sớm, ^lên cấp ~ nhanh/mau/sớm, cấp LEVELS ~ mở/có/được ~ gì, bao_giờ/khi_nào ~ "
       "mình ~ lên ~ cấp",
       {"{next rank} {battles left}"}},
      {"his stage",
       Asked,
       "phủ/cấp ~ nên/thì làm gì, phủ/cấp ~ rồi ~ làm gì, phủ ~ làm gì tiếp/nữa, tầm này ~ làm gì",
       {"{first building} {growth}"}},
      {"own place against the rebels",
       Asked,
       "mình/ta ~ đánh ~ CHIEF ~ mấy/bao, thứ/hạng mấy & CHIEF/loạn/sát_thương",
       {"{own place against the rebels}"}},
      {"choosing guards",
       Asked,
       "quân canh ~ mạnh/khỏe/giỏi, bố phòng & xếp/tướng/ai/nào, cho ai giữ/canh thành, cho "
       "tướng_nào giữ/canh thành, để/xếp/chọn ai ~ giữ/canh thành",
       {"Ngài vào Đối thủ, Bố phòng, bấm Sắp đội hình rồi Tự xếp là có đội canh mạnh nhất. Còn ghi "
        "chưa đủ quân thì bấm Bổ sung quân."}},
      {"who is on his side",
       Asked,
       "ai ~ cùng phe/bên, phe/bên mình/ta ~ có/gồm ai, phe/bên mình/ta ~ những ai, ai ~ mạnh/giỏi "
       "~ bên/phe địch, địch ~ ai mạnh/giỏi",
       {"Trong trận ngài bấm Hạng là thấy: quân mình một mục, quân địch một mục, ai nhiều chiến "
        "công thì đứng trên."}},
      {"sides on the tiles",
       Asked,
       "thanh đàm & chọn phe/bên, thanh đàm ~ phe/bên nào$",
       {"Thanh Đàm không chọn phe ngài ạ: hội ngài có trong trận thì ngài theo hội mình, không thì "
        "trận xếp cho."}},
      {"battles today",
       Asked,
       "nay/qua/giờ ~ mình ~ đánh/thắng ~ mấy/bao_nhiêu trận, mình ~ nay/giờ ~ đánh/thắng ~ "
       "mấy/bao_nhiêu trận, mình ~ đánh ~ mấy/bao_nhiêu trận rồi, ^nay/tối/hôm ~ đánh "
       "mấy/bao_nhiêu trận",
       {"{battles today}"}},
      {"his own strength",
       Asked,
       "mình ~ mạnh không/chưa, mình yếu không/quá/thế/vậy, đủ sức/mạnh, mình ~ hạng mấy, mình/ta "
       "~ đứng thứ mấy/bao, ta ~ hạng/thứ mấy, mình ~ mạnh/giỏi/khỏe thứ mấy, hạng của mình/ta, ai "
       "~ trên/hơn mình/ta",
       {"{his own strength}"}}};
}
