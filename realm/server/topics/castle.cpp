/*
 * Answers questions about running a castle: mounts, arms, stores, people, buildings, gear, the
 * market, inviting heroes and where to fight. Each topic ties phrases that a player may use to
 * answers, some fixed and some with names in {} that are filled in elsewhere with the state of the
 * game. The list runs from the particular to the general, so "buying elephants" stands before
 * "elephants", and "use of jade" before "jade", which hears the bare word. Towards the end come
 * catch-alls such as "meaning", "tasks" and "private". Topics() takes the whole list as its last
 * part and marks it as being of the game.
 */
#include "realm/server/topics/parts.h"

// What a castle has, makes and needs; last, what nothing else has heard.
std::vector<realm::Topic> realm::topics::Castle() {
  using enum Said;
  // Put a new topic before any broader one that shares its words: "terms of selling" hears "bán"
  // with a price or a time and must precede "selling". Neighbouring literals are joined with
  // nothing between them, so one that breaks off inside a list must end in ", " or a space;
  // without the space, two phrases run into one. Numbers in the answers, such as level 10 for
  // selling, a tenth kept by the market or level 3 for raids, are plain text and do not follow a
  // change in the rules. A new name in {} needs its fact.
  return {
      {"buying elephants",
       Asked,
       "mua voi!, voi ~ mua/giá/ngọc",
       {"{more elephants} Nuôi dần ở Trại voi thì không mất ngọc. {elephants}"}},
      {"buying horses",
       Asked,
       "mua ngựa, ngựa ~ mua/giá/ngọc",
       {"{more horses} Nuôi dần ở Trại ngựa thì không mất ngọc. {stable}"}},
      {"elephants",
       Asked,
       "voi!, tượng binh, được/sẽ xem/thấy/cưỡi voi, voi ở/lấy/kiếm/mua/đâu/chiến, "
       "nuôi/thiếu/hết/con/mấy voi, ^voi$",
       {"Voi nuôi ở Trại voi, có voi thì tuyển tượng binh ở Doanh trại. {elephants}"}},
      {"horses",
       Asked,
       "ngựa, kỵ binh",
       {"Ngựa nuôi ở Trại ngựa. {stable}",
        "Trại ngựa nuôi ngựa, có ngựa thì tuyển kỵ binh ở Doanh trại. {stable}"}},
      {"bows",
       Asked,
       "cung thủ/tên, xưởng/thiếu/hết/thêm/có cung, cung ở/lấy/kiếm/mua ~ đâu",
       {"Cung thủ tuyển ở Doanh trại, cung thì làm ở Xưởng cung. {bows} {lesson of archers}",
        "Một cung thủ cần một cây cung, làm ở Xưởng cung. {bows} {lesson of archers}"}},
      {"shields",
       Asked,
       "khiên, bộ binh",
       {"Bộ binh tuyển ở Doanh trại, khiên thì làm ở Xưởng khiên. {shields} {waiting shields} "
        "{lesson of infantry}",
        "Một bộ binh cần một tấm khiên, làm ở Xưởng khiên. {shields} {waiting shields} {lesson of "
        "infantry}"}},
      {"swords",
       Asked,
       "đao binh/kiếm, lò rèn đao, thiếu/hết/thêm/có đao, đao ở/lấy/kiếm/mua ~ đâu",
       {"Đao binh tuyển ở Doanh trại, đao thì rèn ở Lò rèn đao. {swords} {lesson of swords}",
        "Một đao binh cần một thanh đao, rèn ở Lò rèn đao. {swords} {lesson of swords}"}},
      {"weapons",
       Asked,
       "vũ/binh khí, khí giới",
       {"Khiên, cung, đao mỗi thứ một xưởng. Có đồ rồi vào Doanh trại tuyển quân, một người một "
        "món.",
        "Ngài cho thêm thợ vào Xưởng khiên, Xưởng cung, Lò rèn đao. Có đồ mới tuyển được quân."}},
      {"best strategy",
       Asked,
       "kế/sách ~ hay ~ tốt/mạnh/hơn, kế/sách nào ~ tốt/mạnh/hay/ngon/hợp/nhất, học/dạy/chọn kế "
       "nào/gì, "
       "học/dạy/chọn kế sách nào/gì",
       {"{strategies for hero} Kế khó thì mạnh mà dễ hỏng."}},
      {"chance of strategies",
       Asked,
       "thành công ~ là/nghĩa/sao/thế, tỉ/tỷ lệ thành công, xác suất, xstc",
       {"Đó là phần trăm số lần kế sách ăn trong trận. Có kế luyện lên cấp thì dễ thành hơn, mà "
        "tốn điểm luyện."}},
      {"strategies",
       Asked,
       "kế/mua sách, mưu/học/sách kế, binh thư, sách ~ mua, sách ~ ở đâu",
       {"Mỗi tướng mang được ba kế sách. Ngài mở Tướng, chọn người, vào Kỹ năng mà dạy.",
        "Kế sách dạy ở Tướng, mục Kỹ năng. Chưa có sách thì Tráp binh thư ở Chợ, mục Đặc biệt cho "
        "chọn một cuốn."}},
      {"iron",
       Asked,
       "nguyên/vật liệu, lục/hoàng/xích/tử thiết, hắc thạch, đá mài, kiếm/mua/lấy/thiếu/hết sắt, "
       "sắt ở/lấy",
       {"Sắt với đá mài có ở Chợ, mục Nâng cấp. Đánh Thanh Đàm hạ voi trận cũng được đá mài.",
        "Ngài ghé Chợ, mục Nâng cấp. Quà việc hằng ngày cũng hay có."}},
      {"terms of selling",
       Asked,
       "bày bán ~ giá/lâu/hạn/mấy/bao, bán trang_bị/kiếm/gươm/giáp/đồ ~ giá/lâu, bán ~ không ai "
       "mua",
       {"Giá thì ngài tự đặt: rẻ thì có người mua sớm, đắt quá thì hết một ngày chợ gửi trả. Bán "
        "được, chợ giữ lại một phần mười. Mỗi lần bày năm món, từ cấp 10."}},
      {"selling",
       Asked,
       "bán đồ/được, bán trang bị, bày bán, bán ở đâu/chợ, muốn bán, bán thế/kiểu/ra/sao, "
       "bán bộ/giáp/áo/kiếm/gươm/mũ",
       {"Từ cấp 10 thì ngài bày bán được, ở Chợ, mục Bày bán.",
        "Ở Chợ có mục Bày bán, ai lên cấp 10 thì bán được trang bị."}},
      {"sets",
       Asked,
       "bộ đồ, bộ trang bị, đồ/trọn/cùng bộ",
       {"Một tướng mặc nhiều món cùng bộ thì được thêm sức. Ngài bấm Mặc nhanh, nó ưu tiên đồ cùng "
        "bộ."}},
      {"places for gear",
       Asked,
       "mặc/đeo ~ mấy/bao_nhiêu món/đồ/trang_bị, mấy/bao_nhiêu món ~ tướng",
       {"Mỗi tướng mặc được sáu món, thêm một ô cuối cho Ấn tín. Ngài mở Tướng, bấm Mặc nhanh."}},
      {"dressing heroes",
       Asked,
       "mặc gì/đồ, trang bị ~ trống, ô ~ trống, đồ/trang_bị/giáp/vũ_khí ~ hợp, mặc đồ/giáp/nhanh, "
       "mặc/đeo trang bị, đeo đồ, đồ cho tướng",
       {"Ngài mở Tướng, chọn người, bấm Mặc nhanh: trong Kho đồ có món nào tốt là mặc vào. Thiếu "
        "thì mua ở Chợ."}},
      {"sets of gear",
       Asked,
       "bộ ~ kiếm/gươm/giáp/đồ/trang ~ ở/đâu/lấy/mua",
       {"Món tên ấy tôi chưa thấy ai có. Trong thiên hạ có sáu bộ đồ, quý nhất là Bộ Vương triều: "
        "mục Chợ ở Chợ có người bán từng món."}},
      {"equipment",
       Asked,
       "trang bị, áo giáp, mua đồ",
       {"Trang bị có khi làm xong việc trong cuốn sổ, hay mua ở Chợ. Có rồi thì nằm trong Kho đồ.",
        "Việc trong cuốn sổ hay thưởng trang bị, Chợ cũng có người bày bán. Ngài mở Tướng, bấm Mặc "
        "nhanh là tướng mặc ngay."}},
      {"stone",
       Asked,
       "đá để/dùng làm, đá ~ không/chưa tăng/lên, đá hoa cương, mỏ/kiếm/lấy/thiếu/hết đá, đá ở "
       "đâu, đá lấy",
       {"Đá hoa cương để nâng nhà lên cấp cao, lấy ở Mỏ đá. {quarry} {more stone}",
        "Đá đục ở Mỏ đá, đông người làm thì nhiều đá. {quarry} {more stone}"}},
      {"kinds of inviting",
       Asked,
       "cầu hiền ~ khác/là/nghĩa, khác ~ cầu hiền",
       {"Chiêu mộ thì mất Vé chiêu mộ hay Thư mời. Cầu hiền thì mất Vé cầu hiền hay Chiếu cầu "
        "hiền, "
        "dễ gặp người tài hơn."}},
      {"rarest heroes",
       Asked,
       "tướng bậc 1/2/3/4/5 là, bậc ~ tướng ~ là, tướng nào/gì hiếm/quý, tướng hiếm/quý nhất, "
       "tướng ~ bậc 1/2/3/4/5, tướng bậc mấy",
       {"Quý nhất là tướng bậc 5, như chủ tướng của năm xứ. Bậc của ai thì ghi ở thẻ người ấy."}},
      {"inviting ten",
       Asked,
       "mời ~ mười/10",
       {"Mời mười thì chắc có một vị tướng mới, nếu còn người chưa theo ngài, lại rẻ hơn mời lẻ. "
        "Đủ mười Thư mời thì khỏi mất ngọc."}},
      {"price of inviting",
       Asked,
       "không/chưa/sao mời được, còn/hết vé, mời/mộ tướng ~ mất/tốn/giá/bao, chiêu mộ ~ "
       "bao_nhiêu/giá/tốn/mất, thẻ/thư/vé mời ~ đâu/lấy/kiếm/mua, hết/thiếu thẻ/thư/vé mời, "
       "mời ~ bao nhiêu ngọc/vé, vé chiêu mộ, vé cầu hiền, thêm/hết/lấy vé",
       {"Mời một lần mất một vé hay một Thư mời, hết thì trả ngọc, giá ghi ở nút Mời một. "
        "{invitations}",
        "Hết vé thì sáng với trưa lại được một Vé chiêu mộ, trưa thứ bảy với chủ nhật được một Vé "
        "cầu hiền."}},
      {"heroes",
       Asked,
       "nhiều tướng, chiêu/tướng mộ, người tài, gom/đủ/thiếu/mua/có/nhiều/thêm thẻ, lấy/kiếm thẻ$, "
       "thẻ ở/lấy/kiếm, có/thêm/kiếm/lấy/mua/thiếu/mời/mộ/hết/triệu/ít tướng, tướng ở đâu, "
       "tướng đâu/lấy/kiếm/mới/giỏi, triệu tập",
       {"Muốn có tướng thì vào Chiêu mộ. Gom đủ thẻ của ai, ngài triệu được người ấy.",
        "Thẻ tướng có ở Chiêu mộ, ở chợ và mấy dịp lễ hội."}},
      {"spent jade",
       Asked,
       "bị trừ ngọc, mất ngọc, trừ ~ ngọc",
       {"Ngọc chỉ bớt khi ngài mua đồ, mời tướng hay rút ngắn: nút nào tốn ngọc thì ghi giá ngay "
        "trên nút."}},
      {"use of jade",
       Asked,
       "ngọc ~ thì làm gì, ngọc dùng, ngọc để làm, ngọc ~ dùng/để làm gì, dùng/xài ngọc, ngọc làm "
       "gì, ngọc ~ mua gì, "
       "mua gì ~ ngọc, "
       "đáng mua, ngọc ~ tiêu/nên, tiêu ~ ngọc",
       {"{second builders} Ngọc còn dư thì ngài rình Giá hời ở Chợ.",
        "Ngài để dành ngọc mà rình Giá hời ở Chợ, hay rút ngắn lúc chờ xây."}},
      {"use of gold",
       Asked,
       "vàng ~ tiêu gì/đâu/vào, vàng dùng, vàng để làm, dùng/tiêu vàng, vàng làm gì, tiêu ~ vàng, "
       "vàng vào đâu/việc",
       {"Vàng để xây nhà với nghiên cứu ngài ạ. {first building}"}},
      {"hidden store",
       Asked,
       "kho ngầm, giữ của, giữ lấy của, cất vàng/của, giữ vàng, giấu!, giấu vàng/của/lương",
       {"Của trong Kho ngầm thì giặc không lấy được. {hidden store}"}},
      {"not yet",
       Asked,
       "nút ~ mờ, nâng cấp ~ mờ, đầy ~ không/chưa xây/nâng/dựng, không/chưa xây/nâng/dựng ~ đầy, "
       "không nâng/xây/dựng/học, chưa nâng/xây/dựng, không lên được, kẹt ở cấp, kẹt cấp",
       {"{held up}"}},
      {"standing still",
       Either,
       "lương/vàng/thóc/gạo ~ không/chẳng/chưa tăng/lên, lương/vàng/thóc/gạo ~ đứng yên",
       {"{standing still}"}},
      {"gold",
       Asked,
       "kiếm/hết/thiếu tiền, vàng tăng/chậm, vàng!, vàng ở/đâu/lấy/kiếm/đâu/lên/về/ít, "
       "kiếm/thiếu/hết/nhiều/lấy/thêm/bán/mua vàng, làm/để/sao giàu, giàu nhanh/lên",
       {"Nâng Phường nghề, cho đủ thợ vào làm là vàng về đều. {more gold}",
        "Thắng trận ở Xuất chinh cũng được khối vàng. {more gold}"}},
      {"food",
       Asked,
       "lương, thóc, gạo, cơm, hết ăn, dân/quân/lính đói, đói quá, lúa!, thiếu/hết lúa, "
       "lúa ở/lấy/đâu/âm",
       {"Đồng ruộng đủ người làm thì lương mới về đều. {more food}",
        "Ngài cho thêm người cày ở Đồng ruộng, thắng trận cũng được lương. {more food}"}},
      {"jade",
       Asked,
       "ngọc",
       {"Ngọc thì nhận ở Quà với Lễ hội, mép phải màn hình.",
        "Hạ thủ lĩnh giặc ở Bình Loạn cũng được nhiều ngọc."}},
      {"what spies found",
       Asked,
       "do thám được/thấy gì, do thám ~ xong/rồi ~ xem/đâu/gì, do thám ~ xem ở, xem ~ do thám ~ "
       "đâu",
       {"Do thám được gì thì Đối thủ, mục Chiến báo ghi lại, chạm vào là xem lại được."}},
      {"spies",
       Asked,
       "do thám, gián điệp, dò thành",
       {"Do thám có ở Ty do thám. {spies}",
        "Có Ty do thám thì vào Đối thủ, chạm vào ai là dò được người ấy. {spies}"}},
      {"morale",
       Asked,
       "khích lệ, nhiệt huyết, sĩ khí",
       {"Nhiệt huyết càng cao thì quân càng dễ thắng giáp chiến. Ngài khích lệ ở Võ đường, lên "
        "được tới 100. Riêng Võ đài thì ai cũng sẵn 100."}},
      {"peasants",
       Asked,
       "dân binh",
       {"Dân binh có ở Thao trường. Nâng nó lên thì được đông hơn.",
        "Ngài nâng Thao trường là có thêm dân binh."}},
      {"unable to fight",
       Asked,
       "không ra/xuất quân, không đánh được, không/chưa ra trận, không đi đánh, không/chưa vào "
       "trận được, không/chưa vào được trận",
       {"Chưa ra trận được thì thường là thiếu tướng, thiếu quân hay hết lượt hành quân: màn chọn "
        "quân ghi rõ cả."}},
      {"soldiers",
       Asked,
       "lính, tuyển/mộ/luyện/thiếu/hết/thêm/nhiều/ít/đủ quân, quân!, quân ở/lấy/đâu, tuyển được "
       "quân, tuyển ở đâu/nhà, tuyển ~ ở đâu, tuyển chỗ nào",
       {"{recruiting}"}},
      {"hurrying",
       Asked,
       "rút ngắn, tăng tốc, bớt/đỡ chờ, làm/xây/học nhanh, xong sớm/nhanh/ngay, sao ~ chờ ~ lâu",
       {"Ngài chạm hai mũi tên cạnh việc đang làm, góc trên bên trái. {haste}"}},
      {"waiting",
       Either,
       "bao lâu, bao giờ xong, khi nào xong, "
       "nâng/xây/nghiên/chờ/đợi/học/luyện ~ lâu",
       {"Còn bao lâu thì có đồng hồ ghi ngay đấy. {haste}",
        "Việc nào cũng có đồng hồ đếm ngài ạ. {haste}"}},
      {"contentment",
       Asked,
       "dân ~ yêu/quý/mến, lòng dân, sao dân ~ oán/loạn/buồn, phát chẩn, dân yên/vui/oán/loạn, yên "
       "dân",
       {"{contentment} Lòng dân thấp thì sản lượng giảm theo. Ngài vào Tướng phủ, bấm Phát chẩn.",
        "{contentment} Ngài Phát chẩn ở Tướng phủ, nâng Đền thờ nữa là dân yên lòng."}},
      {"idle people",
       Asked,
       "thêm/cho/đưa người vào, người vào ruộng/phường, ruộng/phường_nghề ~ mấy/bao_nhiêu người, "
       "người làm ~ ruộng/phường, dân ~ "
       "rảnh/nhàn",
       {"Dân rảnh thì cho vào làm: ngài chạm Đồng ruộng hay Phường nghề, kéo Người làm lên. Hết "
        "chỗ thì khai hoang thêm."}},
      {"people",
       Asked,
       "tăng dân, dân ~ mấy/bao_nhiêu, dân đông/nhiều/tăng, dân cư/ít, người/thiếu/hết/thêm/ít "
       "dân, thiếu/thêm người, thêm thợ, "
       "dân ở đâu",
       {"{people} Dân đông hay ít là do Khu dân cư. Nâng nó lên thì có thêm người đi làm, đi lính.",
        "{people} Ngài nâng Khu dân cư, có chỗ ở thì dân mới về."}},
      {"campaign",
       Asked,
       "bản đồ, xuất chinh, đánh trại/giặc/đồn/đâu, đánh ở đâu, ải/đồn ~ đánh, đánh ~ ải, "
       "luy lâu, đánh chỗ nào, đi đâu đánh, vào trận",
       {"{next camp}"}},
      {"who can be raided",
       Asked,
       "cấp ~ với người khác, cấp ~ đánh được ai/người, giờ/nào ~ đánh được người/nhau/ai, giờ/nào "
       "~ được đánh "
       "người/nhau/ai, "
       "cấp mấy ~ đánh được/người, cấp bao nhiêu ~ đánh người, đánh người ~ cấp",
       {"Ngài từ cấp 3 thì đánh được thành người khác, ở Đối thủ."}},
      {"raids",
       Asked,
       "thành người khác, sang thành người, đối thủ, cướp, đánh người",
       {"{way to raid}"}},
      {"newcomer's gifts",
       Asked,
       "quà tân chủ/thủ, tặng gì ~ mới, mới ~ được tặng",
       {"Quà tân chủ mở lần lượt, cứ ít lâu một món: đồng hồ ghi dưới món kế tiếp. Ngài nhận ở "
        "Quà, mép phải."}},
      {"first week",
       Asked,
       "bảy/7 ngày đầu",
       {"Bảy ngày đầu, mỗi ngày một quà, không lo lỡ ngày nào. Ngài nhận ở Quà, mép phải."}},
      {"gifts",
       Asked,
       "lễ/ngày hội, sự kiện, nhận/có/tặng/lấy quà, quà ở/gì/đâu/online, ^tết, ngày lễ, quà!, "
       "^quà$",
       {"Lễ hội với Quà nằm ở mép phải màn hình, chấm đỏ là có cái để nhận.",
        "Ngài nhìn mép phải màn hình: Quà một chỗ, Lễ hội một chỗ."}},
      {"market",
       Asked,
       "mua ~ ở đâu, mua ~ chỗ nào, chợ!, chợ ở/đâu/bán, ^chợ có, ^chợ$, ở/ra/đi chợ",
       {"Chợ có hàng giảm giá theo giờ, với trang bị người ta bày bán.",
        "Ngài ghé Chợ mà xem, hàng giảm giá thay luôn."}},
      {"building",
       Asked,
       "nâng cấp/nhà, công trình, tướng phủ, xây!, xây nhà/thế/ở/sao/thêm",
       {"Ngài chạm vào công trình, bấm Nâng cấp. Còn thiếu gì thì trong ấy ghi rõ.",
        "Cứ chạm vào nhà ấy rồi bấm Nâng cấp ngài ạ. Nhà nào cũng theo Tướng phủ mà lên."}},
      {"buildings",
       Asked,
       "thao trường, doanh trại, võ đường, phường nghề, đồng ruộng, đền thờ, viện nghiên cứu, "
       "xưởng, lò rèn",
       {"Nhà ấy ở ngay trong thành, ngài chạm vào là thấy nó làm được gì.",
        "Ngài tìm tên nó trên bản đồ thành, chạm vào thì trong ấy ghi cả."}},
      {"aim",
       Asked,
       "mục tiêu/đích, chơi để làm gì, game về gì, chơi để chi",
       {"Dựng thành cho lớn, mời người tài về, rồi cùng hội giành Cổ Loa. {task}"}},
      {"meaning",
       Asked,
       "để/dùng làm gì, là gì, nghĩa là, là cái gì",
       {"Cái ấy tôi không dám giảng liều, ngài mở Cẩm nang xem có không.",
        "Tôi chưa rõ cái ấy, nói ra sợ sai. Ngài hỏi tôi việc khác nhé."}},
      {"what has happened",
       Asked,
       "có gì hot/thay_đổi, gì thay đổi, thay đổi gì, chuyện/tin gì mới, gì khác trước, có/xảy_ra "
       "chuyện gì, tin tức gì, có gì mới, "
       "vùng/làng/đây ~ chuyện/tin/gì ~ không",
       {"{news}"}},
      {"news",
       Asked,
       "gì/tin mới, cập nhật, update",
       {"Tin mới ở Hòm thư, mục Tin tức. Ngày hội đang mở thì xem Lễ hội, mép phải."}},
      {"tasks",
       Asked,
       "bàn tay, việc đầu tiên, việc nên làm, việc gì ~ làm/trước, làm việc gì/nào, dẫn đường, "
       "làm/hiểu gì, "
       "chơi thế nào, "
       "chơi sao/như, chơi kiểu gì, cách chơi, bắt đầu, nhiệm vụ, làm sao giờ, "
       "chẳng/không biết làm, hết việc, rảnh quá, có gì vui/làm, có việc gì, việc gì làm, "
       "kế tiếp, tiếp theo, không biết chơi/bắt",
       {"{task}", "{chances}"}},
      {"liking",
       Asked,
       "vui không, game ~ hay không, chơi hay không, thấy game ~ nào/sao",
       {"Vui chứ ngài, tôi ở đây mãi có chán đâu.", "Tôi thấy vui, nhất là lúc nghe trống nổi."}},
      {"foreign",
       Either,
       "tiếng anh/pháp/tây/trung, love/do/are/can you, ^i, foreign, how to/do/much, where "
       "is/are/can, what is/should, "
       "can i, i am/need, please, english",
       {"Tôi chỉ biết tiếng ta thôi, ngài nói tiếng Việt cho tôi hiểu nhé.",
        "Tiếng ấy lạ tai quá, tôi chịu. Ngài nói tiếng ta nhé."}},
      {"opinion",
       Asked,
       "bạn thấy/nghĩ ~ sao/nào/không, theo bạn",
       {"Tôi thấy ngài làm thế là phải.", "Ngài ở trong cuộc thì rõ hơn tôi."}},
      {"private",
       Asked,
       "bạn có phải/buồn/vui/con, bạn nghĩ/thấy/làm/hay/đang/định/muốn/buồn, sao bạn",
       {"Chuyện riêng của tôi, tôi xin giữ cho mình ngài ạ.",
        "Chuyện ấy tôi xin không nói, mong ngài đừng trách."}}};
}
