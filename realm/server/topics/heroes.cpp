/*
 * Builds a table of player questions about the game's rules, in Vietnamese, with the replies to
 * them. Each row pairs a list of phrasings with one or two replies, and nothing is matched or
 * answered here: the function only hands the finished rows back by value, in the order written.
 * Pieces in braces, such as {best hero} or {next rank}, leave here as plain text and need filling
 * in before a player reads them. The rows hold no state, but they do state game figures, so a
 * change to those rules means changing the wording here too.
 */
#include "realm/server/topics/parts.h"

// Where the game itself has an answer: heroes, what they wear, learn and lead.
std::vector<realm::Topic> realm::topics::Heroes() {
  using enum Said;
  // Narrow rows stand ahead of broad ones: "rebirth" takes the bare words "chuyển sinh", which
  // also occur in a question about its price, so the price, use and "whose rebirth" rows come
  // first; "patrol" follows "busy heroes" likewise. Commas part the phrasings, slashes the choices
  // for one word, and an underscore keeps a two-word choice together, as in chết/tử_trận. Adjacent
  // literals join with nothing between them, so a piece broken inside a phrase needs its trailing
  // space. Level 40, 10 Kim bài and 1 card are written in both "price of rebirth" and "rebirth";
  // change them together.
  return {
      {"more arms",
       Asked,
       "thêm khiên/cung/đao, khiên/cung/đao làm ~ chậm/lâu/nhanh, làm khiên/cung/đao ~ "
       "chậm/lâu/nhanh, bán/mua khiên/cung/đao",
       {"Chợ, mục Kho tàng có bán khiên, cung, đao, mỗi lần 200 cái. Muốn xưởng làm nhanh hơn thì "
        "vào đấy bấm Cắt cử cho một tướng coi việc. {waiting shields}"}},
      {"buying from others",
       Asked,
       "ai bán, ai có bán, ai ~ bán ~ không, ai đổi ~ không, bán lại cho mình",
       {"Giữa người với người thì chỉ có trang bị là mua bán được, bày ở Chợ ấy ngài.",
        "Thẻ với ngựa voi không sang tay được. Trang bị thì ngài xem ở Chợ, người ta bày bán."}},
      {"points of strategies",
       Asked,
       "điểm luyện, điểm kế sách, luyện kế, nâng ~ kế sách, lên/tăng cấp kế sách, lên/tăng cấp cho "
       "kế sách, kế sách ~ lên/nâng/tăng cấp, kế sách ~ lên ~ cấp, kế sách ~ mãi cấp, kế của ~ cấp",
       {"{points of strategies} Mỗi cấp tốn một điểm luyện, tướng Chuyển sinh thì được thêm."}},
      {"number of daily tasks",
       Asked,
       "chỉ có/thấy ~ việc, mấy/ít việc ngày, ít việc hằng/hàng, đủ ~ việc, thiếu việc, thêm việc "
       "hằng/hàng/ngày",
       {"Việc Hằng ngày mở dần: ngài lên cấp, dựng thêm nhà, vào hội thì có thêm việc. Hôm nay "
        "chưa đủ việc thì rương cuối đành để đấy."}},
      {"goods left over",
       Asked,
       "đồ/phẩm/món mua ~ trận ~ mất/còn/giữ, đồ/phẩm/món ~ không hết, đồ/phẩm/món ~ chưa dùng, "
       "đồ/phẩm/món còn lại",
       {"Món mua cho trận mà chưa dùng thì để dành được cho trận sau. Món được phát thì trận nào "
        "cũng phát lại."}},
      {"shop of war",
       Asked,
       "quân nhu, mua cổ vũ, mượn/xin/cho_mình ~ bảo_hộ/xạ_tiễn/sâm/cổ_vũ, ai có/còn/dư bảo hộ, ai "
       "có/còn/dư xạ tiễn, đồ/phẩm/món ~ cổ loa ~ mua/lấy/kiếm, đồ/phẩm/món ~ thanh đàm ~ "
       "mua/lấy/kiếm, mua ~ đồ/phẩm/món ~ loa/đàm, mua/lấy/kiếm/hết/thiếu sâm, mua/lấy/kiếm bảo "
       "hộ, mua/lấy/kiếm xạ tiễn, ai có/còn/dư sâm, xạ tiễn ~ mua, bảo hộ ~ mua, sâm ~ mua, đồ ~ "
       "trong trận ~ mua",
       {"Đồ dùng trong trận thì vào trận rồi ngài bấm nút Mua. {prices in war}"}},
      {"unable to use goods",
       Asked,
       "xạ_tiễn/bảo_hộ ~ không/sao/ai/đội_nào, bắn xạ tiễn ~ đâu, bắn tên ~ đâu/ai/nào, sao bảo "
       "hộ/xạ tiễn, bảo hộ/xạ "
       "tiễn ~ nhầm/rơi, sao ~ không dùng được, không/chưa dùng được ~ sâm/cổ_vũ",
       {"Xạ tiễn với Bảo hộ phải nhắm một đội đang trên đường. Sâm thì đợi quân ra trận mà vơi sức "
        "mới dùng. Món nào vừa dùng xong cũng phải chờ một lúc."}},
      {"goods of war",
       Asked,
       "dùng sâm, sâm để/là, sâm ~ dùng/lúc/khi, dùng bảo hộ, bảo hộ để/là, bảo hộ ~ dùng/lúc/khi, "
       "dùng xạ tiễn, xạ tiễn để/là, xạ tiễn ~ dùng/lúc/khi, dùng cổ vũ, cổ vũ để/là, cổ vũ ~ "
       "dùng/lúc/khi",
       {"{when to use goods}"}},
      {"last rebel",
       Asked,
       "hạ/giết/diệt/thắng/bại/kết ~ CHIEF & ai, CHIEF ~ ai hạ/giết/diệt/đánh, CHIEF ~ "
       "chết/gục/bại/hạ/tan/chạy chưa/rồi",
       {"{last rebel}"}},
      {"board of the rebels",
       Asked,
       "nhất & thủ lĩnh, nhất & bình loạn, nhất & sát thương, bảng sát thương, đầu & sát thương, "
       "CHIEF/loạn ~ vượt/giữ/hạng, vượt mình ~ CHIEF/loạn",
       {"{first against the rebels} Cộng mọi đòn lại, ai đánh nhiều thì đứng trên. Trên bảng là "
        "lãnh chúa như ta, không phải tướng nên không mời được."}},
      {"kept in rebirth",
       Asked,
       "chuyển sinh ~ mất/còn/giữ",
       {"Chuyển sinh thì tướng chỉ tụt cấp. Trang bị, kỹ năng với kế sách vẫn còn nguyên."}},
      {"whose rebirth",
       Asked,
       "ai/tướng_nào ~ chuyển sinh ~ được/rồi/chưa, chuyển sinh được ai/tướng_nào/chưa/không",
       {"{ready for rebirth}"}},
      {"price of rebirth",
       Asked,
       "chuyển sinh & cần/tốn, cấp mấy/bao & chuyển sinh, mấy/bao_nhiêu ~ chuyển sinh",
       {"Chuyển sinh lần đầu thì tướng phải đủ cấp 40, cần vàng, 10 Kim bài với 1 thẻ của chính "
        "người ấy. Ngài mở Tướng, chọn người, bấm Chuyển sinh là thấy còn thiếu gì."}},
      {"use of rebirth",
       Asked,
       "chuyển sinh ~ có lợi, chuyển sinh ~ để/ích, chuyển sinh ~ được gì, nên chuyển sinh, chuyển "
       "sinh ~ trước",
       {"Chuyển sinh xong tướng tụt cấp, nhưng sức gốc cao hơn và dẫn được thêm quân. Ai hay ra "
        "trận nhất thì làm trước, như {best hero}."}},
      {"rebirth",
       Asked,
       "trùng/tái/chuyển/luân sinh, đầu thai, hồi sinh tướng, reborn",
       {"Ở đây gọi là Chuyển sinh: tướng đủ cấp 40 thì ngài mở Tướng, chọn người ấy, bấm Chuyển "
        "sinh. Cần vàng, 10 Kim bài với 1 thẻ của chính người ấy.",
        "Chuyển sinh xong tướng tụt cấp, nhưng sức gốc cao hơn và dẫn được thêm quân. Làm được sáu "
        "lần, lần đầu từ cấp 40."}},
      {"joining cards",
       Asked,
       "ghép/đổi thẻ, thẻ ~ thừa/dư ~ đổi",
       {"Thẻ thừa thì vào Chiêu mộ, mục Triệu tập: Ghép thẻ thành người khác, hay Đổi kim bài."}},
      {"use of cards",
       Asked,
       "giữ thẻ, thẻ ~ làm gì, thẻ dùng/để/thừa/dư/là, thẻ tướng dùng, thừa/dư thẻ, thẻ tướng là",
       {"Thẻ mang tên ai, gom đủ là mời được người ấy về. Về rồi thì để dành thẻ mà Chuyển sinh.",
        "Thẻ thừa thì vào Chiêu mộ, mục Triệu tập: Ghép thẻ thành người khác, hay Đổi kim bài."}},
      {"soldiers of the centre",
       Asked,
       "trung quân ~ quân/lính gì/nào, một loại quân, hai/2 loại quân, khác loại quân, loại quân "
       "khác, quân khác nhau, trung quân ~ một loại",
       {"Ba đội Trung quân là một khối, dẫn chung một loại quân. Muốn dẫn loại khác thì cho tướng "
        "ấy ra Tiên phong hay hai cánh."}},
      {"filling the army",
       Asked,
       "bổ sung quân, quân bổ sung",
       {"Lúc ra trận, nút Bổ sung quân lấy quân ở Doanh trại vào đội cho đủ, không mất gì. Doanh "
        "trại hết thì ngài tuyển thêm ở đấy."}},
      {"hurrying soldiers",
       Asked,
       "luyện/tuyển ~ quân/lính ~ lâu/chờ/nhanh, quân/lính ~ luyện ~ lâu/chờ/nhanh",
       {"Còn bao lâu thì Doanh trại ghi ở loại quân đang luyện. Ngài mở ra, bấm Rút ngắn: có Nén "
        "nhang hay Đồng hồ cát thì xong sớm."}},
      {"places of soldiers",
       Asked,
       "suất quân/là/nghĩa, suất ~ là/nghĩa, kỵ/voi/ngựa tính",
       {"Suất là chỗ cho quân: một lính thường một suất, một kỵ binh hai, một tượng binh năm. Nâng "
        "Doanh trại thì chứa được nhiều suất hơn."}},
      {"guards",
       Asked,
       "quân canh ~ đánh, canh thành ~ đánh",
       {"Quân canh thành thì ở lại giữ, không tính vào đội đi đánh. Ngài xếp canh vừa đủ, để quân "
        "giỏi đi đánh."}},
      {"whom to send out",
       Asked,
       "cho/đem/chọn ai ra trận, ai ra trận trước, ai/tướng_nào ~ đi đầu/trước",
       {"Lúc ra trận ngài bấm Sắp đội hình rồi Tự xếp: ai mạnh nhất thì được chọn. Giờ mạnh nhất "
        "là {best hero}."}},
      {"places in the army",
       Asked,
       "đội hình ~ trống/mở, không/chưa có tiên_phong/hậu_cần/trung_quân/tả_dực/hữu_dực, đội hình "
       "~ bị/còn/sao khóa, sao ~ đội hình ~ khóa, chỗ ~ đội hình ~ khóa, chỉ ~ tướng ra trận, "
       "tướng ~ chỉ ra trận, thêm tướng ra trận, chỉ ~ tướng ~ đội hình, mấy tướng ra trận, tướng "
       "~ chưa ra trận, tiên phong ~ khóa/mở/uy, khóa/mở/danh ~ tiên phong, tả/hữu dực ~ "
       "khóa/mở/uy, khóa/mở/danh ~ tả/hữu dực, hậu cần ~ khóa/mở/uy, trung quân ~ khóa/mở/uy, "
       "tướng ~ không ra trận",
       {"Chức càng cao thì đội hình càng thêm chỗ cho tướng. {next rank}"}},
      {"formation",
       Asked,
       "đội/quân ~ xếp ~ ổn/đúng/hợp/được/tốt, tướng ~ xếp thế/sao/kiểu, phải mạnh nhất, đội/trận "
       "hình, xếp/sắp/trung quân, xếp tướng, tự xếp, tiên phong, hậu cần, tả/hữu dực",
       {"Ngài vào Xuất chinh, chạm đồn đang đợi, bấm Tấn công, Sắp đội hình rồi Tự xếp là có đội "
        "mạnh nhất của mình. Rồi xem địch nhiều quân gì mà đổi loại khắc nó.",
        "Lúc ra trận ngài bấm Sắp đội hình rồi Tự xếp: người mạnh nhất của ngài, {best hero}, sẽ "
        "đi đầu."}},
      {"on errands",
       Asked,
       "tướng ~ đi đâu, tướng ~ đâu rồi, tướng đâu mất, mất ~ tướng rồi, giờ/nào/lâu ~ tướng ~ về, "
       "tuần ~ giờ/nào/lâu ~ về, ai đang đi tuần/việc, tướng_nào/ai đang/còn rảnh/bận",
       {"{on errands}"}},
      {"busy heroes",
       Asked,
       "tướng đi ~ đánh/ra, tướng ~ đi tuần ~ đánh/ra, tướng cắt cử ~ ra trận, cắt cử ~ có ra "
       "trận, tướng ~ bận, tướng ~ chưa về, tuần tra ~ ra trận, cử tướng ~ ra trận",
       {"Tướng đi tuần tra hay đi lo việc vẫn ra trận như thường, chỉ chuyến tuần tra sau là phải "
        "chờ."}},
      {"patrol",
       Asked,
       "tuần tra, đi tuần",
       {"Tuần tra ở Chiêu mộ, mục Tuần tra, từ cấp 6: cử tướng đi là có lương với một món quà, "
        "người ấy thêm kinh nghiệm. Ngày được mười lượt."}},
      {"who for which office",
       Asked,
       "cắt cử, cử ~ coi, hay ~ coi/trông kho/nhà/ruộng/trại, ai coi, cử ai/người nào, ai hợp/nên "
       "coi, nghề của tướng, tướng ~ nghề gì/nào, đúng/khác nghề, tướng nào coi, tướng nào hợp ~ "
       "chức/việc",
       {"Ngài mở Tướng, mục Chức vụ: dưới tên mỗi người ghi hợp nhà nào, coi đúng nhà ấy thì được "
        "thêm. Chọn xong bấm Cắt cử."}},
      {"people from the court",
       Asked,
       "triều đình ~ dân, nhận dân",
       {"Ngài chạm Khu dân cư, bấm Nhận: triều đình đưa dân đến từng đợt."}},
      {"new land",
       Asked,
       "khai hoang, khai khẩn, đất hoang/trống, thêm đất",
       {"Có thêm đất thì thêm chỗ cho người làm. Ngài chạm Khu dân cư, Đồng ruộng hay Phường nghề, "
        "bấm Khai hoang mà cử tướng đi."}},
      {"strengths of heroes",
       Asked,
       "trí_lực/vũ_lực/thân_pháp ~ là/để/gì/nào",
       {"Ba món ấy món nào cũng thêm lực chiến. Trí lực cao thì hợp coi ruộng, phường nghề, Viện "
        "nghiên cứu với học kế Mưu lược, vũ lực cao thì hợp Doanh trại, Thao trường, Mỏ đá với kế "
        "Chiến pháp."}},
      {"practice in an office",
       Asked,
       "thành thạo",
       {"Tướng coi một nhà càng lâu thì càng thành thạo, giúp được càng nhiều. Đổi người thì phải "
        "quen lại từ đầu."}},
      {"offices",
       Asked,
       "giao/nhận chức, chức vụ/cho, làm quan, coi/giao việc, tổng trấn",
       {"Ngài mở Tướng, mục Chức vụ mà giao. Ai coi nhà nào thì nhà ấy làm được nhiều hơn.",
        "Giỏi trí lực thì cho coi ruộng với phường nghề, giỏi vũ lực thì coi Doanh trại. Giao ở "
        "Tướng, mục Chức vụ."}},
      {"errands",
       Asked,
       "cử ai, cử/sai tướng, cử người đi",
       {"Ngài chạm cuốn sổ ở góc dưới bên trái, vào mục Cử tướng, chọn việc rồi cử một người đi: "
        "việc nào thưởng gì thì ghi ở đấy."}},
      {"loyalty",
       Asked,
       "trung thành, lòng trung, úy lạo",
       {"Ngài mở Tướng, chọn người ấy, chạm nút cạnh lòng trung mà Úy lạo. Lòng trung cao thì sức "
        "mới trọn."}},
      {"arts of soldiers",
       Asked,
       "phép dùng/dụng binh, dụng binh",
       {"Phép dùng binh làm tướng dẫn một loại quân mạnh hơn. Ngài mở Tướng, chọn người, vào Kỹ "
        "năng: chạm ô trống mà học, chạm phép đã học mà nâng."}},
      {"skills",
       Asked,
       "kỹ năng, skill",
       {"Ngài mở Tướng, chọn người, vào Kỹ năng. Đổi thì ra ngẫu nhiên, có Bùa đổi vận thì một lần "
        "không mất ngọc."}},
      {"use of a new hero",
       Asked,
       "tướng mới ~ làm gì/sao, tướng mới ~ dùng/xếp ~ sao/nào/đâu, mời/mộ/triệu được ~ tướng ~ "
       "làm gì/sao, mời/mộ/triệu được ~ dùng/xếp ~ sao/nào/đâu",
       {"Ngài vào Xuất chinh, chạm đồn đang đợi, bấm Tấn công rồi Sắp đội hình, Tự xếp là người ấy "
        "có chỗ. Chưa có chỗ thì cho coi việc trong thành, ở Tướng, mục Chức vụ."}},
      {"heroes in danger",
       Asked,
       "tướng ~ chết/tử_trận/bị_thương, mất tướng",
       {"Tướng thua trận cũng không mất đâu ngài, trận sau lại ra được ngay."}},
      {"upkeep",
       Asked,
       "quân/lính/voi/ngựa ~ ăn/tốn/hao/nuôi ~ lương/thóc/gạo, nuôi quân/lính, lương/gạo/thóc để "
       "làm, lương/gạo/thóc này ~ làm gì, dùng/tiêu lương/gạo/thóc",
       {"Quân trong trại không ăn vào kho ngài ạ. Lương chỉ tốn lúc tuyển quân với xây nhà."}},
      {"wounded",
       Asked,
       "bị thương, voi!/ngựa ~ chết, lính/quân ~ chết, lính ~ hồi, quân hồi sức/phục, quân mình ~ "
       "hồi, chết/mất quân, chết lính",
       {"Quân bị thương thì tự về Doanh trại, còn người mất rồi thì ngài tuyển lại ở đấy."}},
      {"gear of another",
       Asked,
       "chuyển đồ, đồ ~ sang tướng, đồ tướng này, lấy đồ ~ tướng",
       {"Ngài mở Tướng, chọn người đang mặc, bấm Tháo hết. Rồi chọn người kia, bấm Mặc nhanh."}},
      {"stars",
       Asked,
       "nâng/lên sao, sao trang bị",
       {"Ngài mở Kho đồ, chọn món ấy, bấm Xem kỹ rồi Lên sao. Cần Hắc thạch, có ở Chợ, mục Nâng "
        "cấp."}},
      {"joining gems",
       Asked,
       "ghép ngọc/đá, ngọc/đá ~ ghép",
       {"Ngài mở Kho đồ, mục Ngọc khảm, chọn viên ấy rồi bấm Ghép ngọc."}},
      {"spare heroes",
       Asked,
       "tướng thừa/dư/cũ, thừa/dư tướng, nhiều tướng quá, bỏ/đuổi/thải tướng, tướng ~ không dùng, "
       "bán tướng, tướng nào bỏ",
       {"Tướng thừa thì giao việc trong thành ở Tướng, mục Chức vụ. Hết chỗ mới cho Về quê, mà đi "
        "rồi thì không gọi lại được."}},
      {"taking apart",
       Either,
       "tháo rời, phân giải/rã, đồ thừa/cũ, thừa đồ",
       {"Đồ không dùng thì mở Kho đồ, chọn món ấy, bấm Tháo rời mà lấy lại vật liệu."}},
      {"gems",
       Asked,
       "đục lỗ/ổ, khảm/lắp/gắn ngọc, ngọc/ổ khảm, đá quý",
       {"Ngài mở Kho đồ, chọn món ấy, bấm Xem kỹ mà khảm. Chưa có ổ thì cần Mũi khoan, ở Chợ, mục "
        "Nâng cấp."}},
      {"seals",
       Asked,
       "ấn tín/đồng/bạc/vàng/ngọc/là, cường hóa ấn, hợp ấn, ^ấn!, ô ~ cuối/khóa ~ trang bị, ô "
       "trang bị & cuối/khóa/mở/thứ",
       {"Ô cuối hàng trang bị là của Ấn tín, đeo vào tướng thêm sức. Từ cấp 8 thì dùng được. Có "
        "rồi thì nằm trong Kho đồ, chạm vào mà cường hóa."}}};
}
