/*
 * Builds a table of Vietnamese conversation topics about everyday play, from builders, research
 * and gear to raids, payment, letters and settings. Each entry pairs a topic name and a Said value
 * with one comma-separated string of player wordings and a list of replies. No matching or
 * filling-in happens here: wildcards in the wordings and names in braces in the replies leave as
 * plain text, so whoever takes the table has to interpret them. The function reads no arguments
 * and changes no state. It returns a fresh vector by value on each call, with the topics in the
 * order written.
 */
#include "realm/server/topics/parts.h"

// Gifts, tasks, research, payment, letters and settings.
std::vector<realm::Topic> realm::topics::Everyday() {
  using enum Said;
  // Fields are positional: name, Said, wordings, replies. Neighbouring literals join with nothing
  // between them, so a piece broken mid-phrase must keep its trailing space: "mở " plus "thêm thợ"
  // gives "mở thêm thợ", otherwise the words fuse into one. Narrow wordings stand ahead of broad
  // ones, as spending and earning merit come before the bare "chiến công" in use of merit; keep
  // that order when inserting. Game figures are fixed prose, some repeated: the first daily chest
  // at five tasks appears under both chests of the day and daily tasks, so change both together.
  return {
      {"privileges",
       Asked,
       "vip, đặc quyền",
       {"{privileges} Ngài chạm chân dung mình, vào Đặc quyền mà xem. VIP 1 đã thêm 5% lương với "
        "vàng, thêm một chỗ nghiên cứu."}},
      {"builders",
       Either,
       "thợ xây ~ mấy/bao, mấy thợ, ô/hình/cái búa, đội/hai thợ, thợ thứ hai, thêm thợ xây, mở "
       "thêm thợ, thợ xây thứ, xây hai nhà, xây cùng lúc, thợ xây ~ thêm",
       {"{builders}"}},
      {"marked opponents",
       Asked,
       "đánh dấu ~ đối thủ, đánh dấu ~ ai/người/để/là/sao, đã đánh dấu",
       {"Đánh dấu ai thì tên người ấy nằm trong Đối thủ, mục Đã đánh dấu, lúc nào cần là tìm lại "
        "được ngay."}},
      {"friends",
       Asked,
       "bằng/bang hữu, bạn bè, danh sách bạn, sư đồ",
       {"Ngài chạm chân dung mình ở góc trên bên trái, trong ấy có Bằng hữu.",
        "Bằng hữu nằm sau chân dung của ngài, góc trên bên trái."}},
      {"chests of the campaign",
       Asked,
       "rương ~ bản đồ, rương ~ thành, rương ~ luy lâu, giữ rương, rương xuất chinh, rương ải, "
       "rương ~ đường, ải/đồn ~ rương, rương báu",
       {"Ở Xuất chinh có những tướng giữ rương: hạ được người ấy thì ngài mở được rương."}},
      {"chests of the day",
       Asked,
       "rương hằng/hàng ngày, rương ~ mốc, rương ~ mỗi/trong ngày, hằng/hàng ngày ~ mới/đổi",
       {"Cuốn sổ ở góc dưới bên trái, mục Hằng ngày: xong 5, 10, 15 việc thì chạm rương mà mở. "
        "Đồng hồ dưới ấy đếm tới lúc có việc mới."}},
      {"red dots",
       Asked,
       "chấm đỏ/tròn, dấu đỏ, nút đỏ",
       {"Chấm đỏ là chỗ ấy có quà để nhận hay có việc làm được ngay. Ngài chạm vào mà xem."}},
      {"arrows",
       Asked,
       "mũi tên",
       {"Mũi tên cạnh tên nhà là nhà ấy nâng được ngay. Còn hai mũi tên cạnh việc đang làm, góc "
        "trên bên trái, là để rút ngắn."}},
      {"hours of tickets",
       Asked,
       "vé chiêu/cầu & giờ/nào/lâu, giờ/nào/lâu ~ vé!",
       {kHoursOfTickets}},
      {"missed gifts",
       Asked,
       "quên/lỡ ~ quà, lỡ ngày, quà ~ hôm qua, lịch tuần",
       {"Lịch tuần thì ngày nào quà ấy, qua ngày là lỡ. Còn quà trong thư thì để được nhiều "
        "ngày."}},
      {"store",
       Asked,
       "kho/túi đồ, hành trang, mở rương, rương ~ mở, rương ở",
       {"Kho đồ ở hàng dưới màn hình. Rương thì vào mục Vật phẩm, chọn rồi bấm Dùng."}},
      {"servers",
       Asked,
       "đổi/chuyển server, server khác, đổi máy chủ, máy chủ khác",
       {"Thành của ngài ở yên máy chủ này. Ngài Đăng xuất trong Cài đặt thì ngoài cửa thấy các "
        "thành khác của mình, nếu có."}},
      {"settings",
       Asked,
       "tắt nhạc/tiếng/âm, nhạc ~ tắt, âm thanh, có/mất tiếng, nhạc to, cài đặt, đăng xuất, tài "
       "khoản, đổi/mất máy, đổi/mất điện_thoại, máy khác, mật khẩu, lưu thành/game, liên kết ~ "
       "facebook/google, chơi lại từ đầu, xóa acc, xóa nhân vật",
       {"Ngài chạm chân dung mình, vào Cài đặt: nhạc, âm thanh, tài khoản đều ở đấy.",
        "Trong Cài đặt, sau chân dung của ngài. Nhớ liên kết tài khoản, đổi máy không mất thành."}},
      {"portrait",
       Either,
       "đổi chủ tướng, đổi tướng chính/đại_diện, đổi avatar/ảnh, đổi chân dung, chân dung ~ đổi, "
       "đổi hình đại, thay ảnh/avatar",
       {"Chân dung là của chủ tướng. Ngài vào Cài đặt, Phong hàm mà chọn chủ tướng khác."}},
      {"guild's research",
       Asked,
       "hội mình/ta nên/phải học/nghiên_cứu/nâng, nghiên cứu của hội ~ học/lên/nâng gì, nghiên cứu "
       "hội ~ ưu_tiên/trước/gì/nào, hội & nghiên cứu gì/nào, nghiên cứu hội nên, nghiên cứu hội ~ "
       "nên góp, nghiên cứu ~ góp vào đâu/gì, nâng hội, hội mình/ta/bạn ~ lên cấp, cấp hội, học "
       "gì/nào/cái ~ nghiên cứu ~ hội, nghiên cứu của hội ~ nên/trước",
       {"Bang hội, Nghiên cứu: góp cho Mở rộng hội quán trước. Hội lên cấp thì thêm chỗ cho người, "
        "mà nghiên cứu khác cũng được lên cao hơn."}},
      {"which research",
       Asked,
       "nghiên cứu gì/nào, nghiên cứu cái gì, học cái gì, nên học gì$, học gì ở viện, học gì trong "
       "viện, học gì ~ trước, học quân_sự/kinh_tế hay, viện ~ học gì/nào, viện ~ đang ~ học/gì, "
       "nghiên cứu ~ bao_lâu/bao_giờ/khi_nào/mấy_giờ, nghiên cứu ~ xong chưa",
       {"{studies}"}},
      {"another land",
       Either,
       "đổi ~ đất/xứ, đổi nước/xứ/đất, sang nước khác",
       {"Đã theo đất nào thì ở đất ấy ngài ạ, mà đất nào cũng có quân sở trường. {land}"}},
      {"loot of raids",
       Asked,
       "đánh ~ được/có bao_nhiêu/mấy/nhiều vàng/lương/của, đánh ~ được/có vàng/lương không, cướp "
       "được bao_nhiêu/gì",
       {"Thắng thì lấy được một phần vàng với lương trong kho người ta, trừ của trong Kho ngầm."}},
      {"being paid back",
       Asked,
       "có bị trả/báo thù, bị trả/báo thù không",
       {"Có thể ngài ạ: Chiến báo của người ta có nút Báo thù. Ngài vào Đối thủ, Bố phòng mà xếp "
        "quân canh trước."}},
      {"losses of raids",
       Asked,
       "bị đánh/cướp/phá ~ mất gì/bao, vàng/lương/của/kho ~ bị cướp/lấy",
       {"Bị phá thành thì mất một phần vàng với lương trong kho, của trong Kho ngầm còn nguyên. "
        "Xong được đình chiến một lúc."}},
      {"whom one can raid",
       Asked,
       "không đánh được người/thành/nhà, không tấn công được, nút tấn công, tấn công ~ mờ",
       {"{whom one can raid}"}},
      {"colours of the roofs",
       Asked,
       "màu mái, mái ~ màu",
       {"Màu mái thành là xứ của người ta: nâu đồng là Hoa Lư, vàng là Thăng Long, đỏ là Thiên "
        "Trường, xanh ngọc là Lam Sơn, xanh chàm là Tây Sơn."}},
      {"lands",
       Asked,
       "mấy/bao_nhiêu đất/xứ/nước, theo/chọn đất/xứ/nước/phe nào, nước/đất/phe/xứ nào "
       "mạnh/tốt/ngon/nên, chọn nước/đất/xứ, đất/nước/xứ/chọn/theo LANDS, LANDS ~ "
       "giỏi/quân/mạnh/tốt/là, LANDS ~ có ~ voi/ngựa/quân",
       {"Năm xứ, xứ nào cũng có một loại quân sở trường, đánh mạnh hơn người khác một phần mười. "
        "{land}"}},
      {"gathering",
       Asked,
       "chiêu hiền",
       {"Chiêu hiền là ngày hội mời người tài, gom được nhiều thẻ tướng. Đang mở thì ngài thấy ở "
        "Lễ hội, mép phải."}},
      {"tomorrow's gifts",
       Asked,
       "ngày/sáng/tối/hôm mai & quà/thưởng/nhận/đăng_nhập, mai ~ vào/đăng_nhập/online ~ "
       "quà/thưởng, ^mai ~ quà/thưởng/nhận",
       {"{tomorrow's gifts}"}},
      {"daily tasks",
       Asked,
       "mỗi ngày ~ làm ~ gì, hằng/hàng ngày, việc trong/mỗi ngày, nhiệm vụ ngày, điểm danh",
       {"Ngài chạm cuốn sổ ở góc dưới bên trái, vào mục Hằng ngày. Xong năm việc là mở được rương "
        "đầu.",
        "Việc Hằng ngày ở cuốn sổ góc dưới bên trái, còn quà mỗi ngày thì ở Quà, mép phải."}},
      {"quality",
       Asked,
       "trang bị đỏ/tím/cam/xịn, phẩm chất, đồ đỏ/tím/cam/xịn/ngon/tốt, lên màu",
       {"Muốn đồ tốt hơn thì nâng phẩm chất: mở Kho đồ, chọn món ấy, Xem kỹ, bấm Phẩm chất. Cần "
        "sắt, có ở Chợ, mục Nâng cấp."}},
      {"refining",
       Asked,
       "đặc chế",
       {"Đặc chế là rèn riêng một món cho một tướng. Món ấy phải cấp 31: mở Kho đồ, Xem kỹ, bấm "
        "Đặc chế."}},
      {"breakthrough",
       Asked,
       "đột phá",
       {"Đột phá cho món trang bị lên cấp cao hơn nữa. Món ấy phải cấp 50: mở Kho đồ, Xem kỹ, bấm "
        "Đột phá."}},
      {"seasons",
       Asked,
       "mùa xuân/hạ/hè/thu/đông, thời tiết, mùa ~ gì!, mùa có ~ gì, mùa nào",
       {"{season} Mùa xuân thì quân khỏe hơn, sinh lực tăng 15%. Mùa khác chỉ để ngắm thôi ngài "
        "ạ."}},
      {"melee",
       Asked,
       "giáp chiến, xáp lá cà",
       {"Giáp chiến là hai đội đánh xáp lá cà: quân đông hơn, nhiệt huyết cao hơn, tướng mạnh hơn "
        "thì dễ thắng."}},
      {"charge",
       Asked,
       "đột kích",
       {"Đột kích là cánh quân không còn ai cản, vòng ra sau lưng địch đánh một đòn mà không mất "
        "người nào. Tướng nào ở hai cánh cũng làm được, không phải kế sách."}},
      {"tactics",
       Asked,
       "mưu lược, chiến pháp",
       {"Mưu lược với chiến pháp là hai lối kế sách mà tướng dùng trong trận. Ngài mở Tướng, mục "
        "Kỹ năng mà xem."}},
      {"most glory",
       Asked,
       "uy danh & trận, nhiều uy danh, kiếm/lấy/thêm/tăng uy danh, uy danh ~ nhanh",
       {"{next rank} {battles left}"}},
      {"spoils of a battle",
       Asked,
       "thắng ~ không/chưa/chẳng có/được/thấy vàng/lương/quà/gì/thưởng, thắng rồi/xong ~ được/có "
       "gì, thắng trận được/có/thưởng gì, trận này/ấy/đó ~ thưởng gì/không, thắng trận "
       "này/ấy/đó/thì ~ được/có/thưởng gì, hạ/phá/đánh ~ đồn/ải ~ được/có gì",
       {"Thắng ở Xuất chinh thì được vàng, lương với uy danh. Ở Cổ Loa thì ai ra trận cũng có vàng "
        "với lương, bên thắng thêm một tờ Chiếu cầu hiền."}},
      {"reward of the task",
       Asked,
       "xong được gì, thắng ~ trận ~ được gì, thắng ~ trận ~ quà/thưởng, thắng ~ trận ~ có gì, đủ "
       "~ trận ~ được gì, việc này ~ thưởng, việc/nhiệm vụ ~ thưởng/được gì, xong việc ~ được gì",
       {"{task's reward}"}},
      {"victories",
       Asked,
       "trận nữa ~ về, trận nữa là/thì/mới ~ đủ/xong/được, bao giờ ~ về với/dưới, khi nào ~ về "
       "với/dưới, năm_mươi/50 trận, mấy/bao trận nữa, nhiêu trận nữa, mình ~ thắng mấy/bao ~ trận, "
       "trận thắng ~ tính, còn mấy/bao_nhiêu ~ trận",
       {"{victories}"}},
      {"where to enlist",
       Asked,
       "ghi danh là/nghĩa, nút ghi danh, ghi danh ở đâu, ghi danh chỗ nào, ghi danh thế nào/sao, "
       "ghi danh kiểu, đăng ký ở đâu, đăng ký thế nào",
       {"{where to enlist}"}},
      {"spending merit",
       Asked,
       "chiến công ~ tụt/giảm/mất/xuống/bớt, tiêu/trả/xài chiến công, chiến công tiêu/trả/xài",
       {"Chiến công đem mua đồ trong trận thì không tụt hạng, thưởng cũng không bớt: hạng tính "
        "theo tất cả những gì ngài lập được. Hết trận là số còn lại mất, nên ngài cứ tiêu."}},
      {"earning merit",
       Asked,
       "trận ~ mình ~ chỉ/ít ~ công, nhiều/có/được/kiếm/lập/thêm ~ chiến công, kiếm/đâu/sao & "
       "chiến công, trận ~ được mấy/bao_nhiêu điểm",
       {"Ở Cổ Loa gặp địch mới có chiến công: thắng được 20, thua cũng được 5. Ở Thanh Đàm thì "
        "đứng giữ ô cũng có."}},
      {"use of merit",
       Asked,
       "chiến công, công huân, huy chương, thưởng ~ chia/tính ~ sao/nào",
       {"Chiến công càng nhiều thì hết trận thưởng càng lớn, ở Cổ Loa còn mua được Cổ vũ với Sâm. "
        "{merit in hand}"}},
      {"locked",
       Asked,
       "ổ khóa, bị/còn/đang/mở khóa, khóa ~ mở, không vào được",
       {"Ngài chạm vào chỗ khóa: nó nói cần Tướng phủ hay cần ngài cấp mấy thì mới mở."}},
      {"while builders work",
       Asked,
       "thợ ~ bận ~ làm gì, đang/chờ/đợi xây ~ làm gì, chờ/đợi ~ làm gì!",
       {"{chances}"}},
      {"titles",
       Asked,
       "phong hàm, hàm là, danh hiệu, chức tước, phong chức",
       {"Tướng được phong hàm thì mạnh thêm. Ngài chạm chân dung mình, vào Cài đặt, bấm Phong "
        "hàm."}},
      {"scholars",
       Asked,
       "học sĩ",
       {"Dựng Viện nghiên cứu rồi ngài vào đấy bấm Cắt cử, cho một tướng giỏi trí lực coi việc: "
        "người ấy là học sĩ."}},
      {"whom to invite",
       Asked,
       "mời/mộ/triệu/rước ai, mời/mộ/triệu/rước người/tướng nào, đủ thẻ chưa/không, đủ thẻ ~ "
       "ai/tướng_nào, thẻ ~ đủ chưa/không",
       {"Ngài vào Chiêu mộ ở hàng dưới, bấm Mời một: ra thẻ ai là do may, không chọn trước được. "
        "{next hero}"}},
      {"tea",
       Asked,
       "mua/lấy/kiếm/hết/thiếu/thêm trà, trà ~ mua/lấy/kiếm/hết/thiếu",
       {"{tea} Việc trong cuốn sổ cũng hay thưởng Trà xanh."}},
      {"which hero",
       Asked,
       "tướng nào trước/nên/mạnh/tốt/ngon/xịn/khỏe/giỏi/hay/bá, nên nâng tướng nào/gì, "
       "nâng/luyện/nuôi/chọn/dùng tướng nào, tướng mạnh nhất, tướng gì mạnh/tốt/ngon, nâng ai "
       "trước, nuôi ai, nên luyện/nâng ai, hero nào, trà/rượu/cơm/đào & cho ai/tướng_nào",
       {"Dưới trướng ngài bây giờ {best hero} mạnh nhất: trà, rượu, đồ tốt cứ dồn cho người ấy "
        "trước.",
        "Ngài cứ nuôi {best hero} trước: mạnh nhất dưới trướng ngài, bấm Tự xếp là đi đầu."}},
      {"research places",
       Asked,
       "chỗ nghiên cứu, nghiên cứu thêm chỗ, nghiên cứu hai, nghiên cứu cùng lúc, nghiên cứu ~ một "
       "lúc",
       {"Có đặc quyền VIP 1 là thêm được một chỗ nghiên cứu. Ngài chạm chân dung mình, vào Đặc "
        "quyền."}},
      {"best gear",
       Asked,
       "trang_bị/đồ/giáp/vũ_khí nào ~ tốt/mạnh/xịn/quý nhất, trang_bị/đồ/giáp/vũ_khí tốt/mạnh/quý "
       "nhất, bộ nào ~ tốt/mạnh/quý nhất, đồ/trang_bị hiếm/quý",
       {"Quý nhất là Bộ Vương triều, mặc cùng bộ thì thêm sức: ở Chợ có người bán từng món. Còn "
        "trong Kho đồ thì ngài bấm Mặc nhanh là được món tốt nhất đang có."}},
      {"which equipment",
       Asked,
       "vũ khí/giáp/đồ/gươm ~ cho ai, dùng/để cho ai$, cho ai mặc/đeo/dùng, trang bị ~ trước, vũ "
       "khí ~ trước, giáp ~ trước, trang bị nào/gì, món/đồ nào trước, nên nâng trang bị, trang bị "
       "~ món/cái nào",
       {"Đồ của {best hero} trước ngài ạ, người ấy mạnh nhất. Bắt đầu từ vũ khí."}},
      {"raising equipment",
       Asked,
       "nâng ~ trang_bị/vũ_khí/áo_giáp/đồ ~ đâu/nào/sao/kiểu, trang_bị/vũ_khí/áo_giáp/đồ ~ nâng ~ "
       "đâu/nào/sao/kiểu",
       {"Ngài mở Kho đồ, chọn món ấy, bấm Xem kỹ rồi Lên cấp, chỉ tốn vàng."}},
      {"first elephants",
       Asked,
       "được/sẽ cưỡi voi, sao/cách có/nuôi voi$, muốn/để/cần có/nuôi voi ~ gì, muốn/để/cần có/nuôi "
       "voi ~ sao, cấp mấy/bao/nào & có/nuôi voi",
       {"{held elephants} Voi nuôi ở Trại voi. {elephants}"}},
      {"first horses",
       Asked,
       "muốn/để/cần có/nuôi ngựa ~ gì, muốn/để/cần có/nuôi ngựa ~ sao, cấp mấy/bao/nào & có/nuôi "
       "ngựa",
       {"{held horses} Ngựa nuôi ở Trại ngựa. {stable}"}},
      {"hidden store",
       Asked,
       "kho ngầm, giữ của, giữ lấy của, cất vàng/của, giữ vàng, giấu!, giấu vàng/của/lương",
       {"Của trong Kho ngầm thì giặc không lấy được. {hidden store}"}},
      {"room in stores",
       Either,
       "kho ~ đầy ~ nâng/xây gì, nâng/xây ~ kho ~ chứa/rộng, kho ~ chứa thêm/nhiều/được, kho đầy, "
       "kho mình/của/nhà ~ đầy, kho lương/vàng/thóc/gạo/nhà ~ đầy, nhà/đầy kho",
       {"Kho đầy thì nâng Nhà kho cho rộng, hay tiêu bớt kẻo phí. {first building}"}},
      {"which building",
       Asked,
       "nhà nào ~ kém/thấp/yếu nhất, thành mình/ta ~ cần/thiếu gì, thành ~ cần/thiếu gì nhất, "
       "xây/nâng gì, xây/nâng nhà nào, xây/nâng cái gì, nên xây/nâng, nhà/cái nào trước, "
       "xây/nâng/dựng/cấp ~ gì trước, xây/nâng/dựng ~ hay ~ trước, xây/nâng/dựng "
       "ruộng/phường/kho/khu/nhà/phủ/doanh/viện/xưởng/lò ~ hay, nhà/kho/ruộng/phường/trại ~ hay "
       "nhà/kho/ruộng/phường/trại/khu",
       {"{first building}"}},
      {"story",
       Either,
       "chuyện cười/vui, kể chuyện/nghe, biết đùa, câu đố, hát đi, hát ~ nghe",
       {"{Beast} nhà tôi ăn vụng ba sào lúa, giờ phải kéo cày trả nợ.",
        "Lính mới hỏi: đánh trống to để làm gì? Đội trưởng bảo: để ta khỏi nghe bụng mình đói.",
        "Do thám nhà bên sang dò kho tôi, thấy trống quá lại để lại đấu gạo."}},
      {"book",
       Asked,
       "cẩm nang, hướng dẫn, sách dạy, luật chơi",
       {"Cẩm nang ấy à, ngài chạm chân dung mình ở góc trên bên trái là thấy.",
        "Ngài chạm chân dung mình, trong ấy có Cẩm nang."}},
      {"finishing free",
       Asked,
       "xong miễn phí, hoàn thành miễn phí",
       {"Việc xây còn ngắn thì ngài bấm Xong miễn phí: xong ngay, không mất ngọc."}},
      {"what the palace opens",
       Asked,
       "phủ ~ mở gì, phủ ~ mở ra/được/thêm gì, phủ ~ có thêm gì, phủ ~ dựng/xây được gì",
       {"{opened by the palace}"}},
      {"which meal",
       Asked,
       "trà/cơm/rượu/đào & nào ~ tốt/hơn/nhất",
       {"Tướng ăn uống mà thêm kinh nghiệm, từ ít tới nhiều là Trà xanh, Bát cơm mới, Rượu nếp "
        "cái, Đào tiên."}},
      {"playing alone",
       Asked,
       "chơi/đánh một mình ~ được/không/sao",
       {"Được chứ ngài: Xuất chinh, Thanh Đàm với Võ đài đều đi một mình. Chỉ Cổ Loa là phải có "
        "hội."}},
      {"paying",
       Asked,
       "trả tiền không, phải trả tiền, nạp ~ lợi/ích/được gì, nạp ~ có lợi/đáng/nên, tốn/mất tiền, "
       "miễn phí, free, nên mua ~ nạp/gói, không/cần/phải/nên nạp, nạp bao nhiêu, nạp nhiều",
       {"Không nạp vẫn chơi được cả ngài ạ. Ngọc có ở Quà với Lễ hội, ngày nào ghé cũng có phần."}},
      {"unpaid",
       Either,
       "nạp rồi ~ chưa/không, nạp ~ chưa có/thấy/nhận, nạp mà, hoàn tiền, trả lại tiền",
       {"Ngài chờ một lát rồi vào lại xem. Chuyện tiền nong tôi không lo được, ngài hỏi nơi đã bán "
        "giúp."}},
      {"payment",
       Asked,
       "nạp tiền/thẻ/ngọc/ở/kiểu/lần/đầu, cách nạp, nạp thế nào, mua ngọc",
       {"Ngài chạm dấu cộng bên cạnh số ngọc, ở mép trên màn hình.",
        "Bên cạnh số ngọc có dấu cộng, ngài chạm vào đó."}},
      {"gift code",
       Asked,
       "giftcode, gift/có/xin code, mã quà, code không, code tân thủ",
       {"Mã quà thì tôi không biết. Ngài nhớ ghé Quà ở mép phải màn hình.",
        "Tôi chưa nghe ai nói đến mã quà. Quà mỗi ngày thì có, ở mép phải ấy."}},
      {"name",
       Asked,
       "trùng tên, tên ~ sửa/đổi, đổi tên/nick, sửa tên",
       {"Có Sắc phong là đổi được tên, ngài tìm ở Chợ.",
        "Ngài mua một tờ Sắc phong ở Chợ, dùng nó là đổi tên."}},
      {"own number",
       Asked,
       "mã của mình, ^mã mình/số, mã người chơi, id của mình, id mình",
       {"Ngài chạm chân dung mình là thấy mã ở dòng đầu, chạm vào mã là chép được.",
        "Mã của ngài ghi ngay dưới chân dung, chạm chân dung mới mở ra."}},
      {"notebook",
       Asked,
       "cuốn/quyển sổ ~ là/gì/để, cuốn/quyển sổ ở",
       {"Cuốn sổ ở góc dưới bên trái ghi việc đang đợi ngài: xong việc nào thì vào đấy nhận "
        "thưởng. {task}"}},
      {"age of players",
       Asked,
       "18 là gì/sao, số 18, chữ 18, tuổi ~ chơi được, tuổi ~ được chơi",
       {"Số 18 nhắc rằng trò này dành cho người từ 18 tuổi."}},
      {"villagers",
       Asked,
       "bé/mẹ tí, anh cả, già làng",
       {"Người làng mà ngài gặp thuở mới dựng thành đấy. Ngài viết thư cho họ được: vào Hòm thư, "
        "bấm Viết thư, ghi tên là tới."}},
      {"gifts in letters",
       Asked,
       "lộc cơm, thư ~ có quà, quà ~ trong thư",
       {"Quà kèm trong thư thì ngài mở Hòm thư, mở thư ấy, bấm Nhận quà."}},
      {"answering letters",
       Asked,
       "trả_lời/đáp/xóa ~ thư",
       {"Ngài mở lá thư ấy ra: bên dưới có nút Trả lời với nút Xóa."}},
      {"letters",
       Asked,
       "gửi/viết/hòm/hộp/đọc thư, ^xem thư, sao xem thư, ^thư ở đâu",
       {"Hòm thư là phong thư cạnh tên ngài. Gửi cho bạn thì chạm chân dung mình, vào Bằng hữu, "
        "bấm phong thư ở tên người ấy.",
        "Ngài chạm phong thư cạnh tên mình: đọc ở đấy, viết cũng ở đấy."}},
      {"talking to one",
       Asked,
       "nhắn/chat/nói_chuyện riêng, nhắn tin ~ sao/nào/đâu, sao/cách ~ nhắn tin",
       {"Ngài chạm tên người ấy trong Trò chuyện là nhắn được ngay, hay bấm Nhắn riêng rồi ghi "
        "tên."}},
      {"silencing",
       Asked,
       "chặn người/tin/ai, bỏ/cách chặn, chặn thế nào, chặn ở đâu, làm sao chặn",
       {"Ngài chạm tên người ấy trong Trò chuyện rồi bấm Chặn. Bỏ chặn thì vào Đang chặn.",
        "Trong Trò chuyện, chạm vào tên là có nút Chặn. Ai bị chặn thì nằm ở Đang chặn."}}};
}
