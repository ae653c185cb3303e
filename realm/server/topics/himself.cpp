/*
 * Builds the table of questions put to a lord as a person: his raids, strength, guild and age, and
 * what he sees or wants during a war. Its rows are returned by value in written order, and
 * choosing one and filling the braces in its reply is left to the caller's side. Some rows also
 * carry a WarQuestion, and those with an empty reply list depend on it, since they bring no words
 * of their own. In the phrasings "bạn" is the lord addressed and "mình/ta" the asker, so swapping
 * the two turns a question about his raid into one about the player's.
 */
#include "realm/server/topics/parts.h"

// What one asks somebody of himself, and of what he does: at home, beside one in a war, or against
// one.
std::vector<realm::Topic> realm::topics::Himself() {
  using enum Said;
  // Order matters where phrasings overlap. "Mình cấp mấy rồi" fits "both levels", anchored with
  // ^mình, but also holds the bare "cấp mấy rồi" of "his level", so the anchored row comes first;
  // "raids counted" precedes "raided" for the same reason. A new row with an empty reply list
  // needs a WarQuestion, as the seven here have. Names are not unique keys: "places on the tiles"
  // occurs twice. "Men of a hero" gives 10 men a level, a rider counting 2 and an elephant 5, so
  // one level adds five riders or two elephants; the soldier places in Heroes() use the same
  // weights.
  return {
      {"long unseen",
       Either,
       "lâu ~ không/chưa/mới gặp, lâu lắm rồi ~ gặp",
       {"Lâu quá mới thấy ngài! Tôi vẫn khỏe, {beast} thì béo ra. Ngài dạo này thế nào?"}},
      {"return",
       Either,
       "chơi lại từ đâu, quên hết rồi, mới chơi/quay lại, lâu rồi/lắm mới, lâu không chơi/vào, "
       "nghỉ lâu, quay lại chơi/sau, lâu ngày/quá/rồi không, nghỉ/bỏ một/mấy tháng, lâu rồi quay "
       "lại, nghỉ chơi lâu, nghỉ ~ tháng/năm/tuần giờ/mới, bỏ ~ tháng/năm giờ, nghỉ chơi ~ "
       "giờ/tháng/tuần/năm, bỏ game, nay/giờ/vừa quay lại, vắng cả/mấy tháng/tuần/năm, vắng ~ "
       "mới/nay/vừa về/vào, đi xa ~ mới về",
       {"Mừng ngài trở lại! Ngài nhận Quà ở mép phải trước đã. {task}",
        "Lâu quá mới gặp ngài! Ngài ghé Quà ở mép phải mà nhận đã. {task}"}},

      // In the middle of a war.
      {"places on the tiles",
       Asked,
       "đài_gác/bến_thuyền/voi_trận/kỵ_tướng ~ đâu/ô_nào/chỗ_nào",
       {"{places on the tiles}"}},
      {"places on the tiles",  // elsewhere it may be the store in his castle
       Asked,
       "kho_lương ~ đâu/ô_nào/chỗ_nào",
       {"{places on the tiles}"},
       WarQuestion::Road},
      {"where in war",
       Either,
       "^ở đâu, bạn ở/đang đâu, bạn ~ đang ở, đang/người ở đâu, bạn ~ đứng đâu, ^đứng đâu, bạn ở "
       "ngả/ô nào, bạn đi đường nào, bạn đánh ngả nào",
       {},
       WarQuestion::Where},
      {"need in war",  // who asks where somebody is missing calls for nobody
       Either,
       "cửa/cổng/ngả/đường/ô nào ~ thiếu/trống/hở/vắng/cần/yếu/nguy/đuối, ra/giúp/giữ/đỡ "
       "ngả/đường/cửa nào ~ nhất, đâu ~ cần/thiếu người",
       {},
       WarQuestion::Needs},
      {"help in war",
       Either,
       "ai ~ giữ/lên/sang/qua/ra ~ với/cùng mình/ta, ai ~ đi cùng/theo, dồn/kéo về/ra/qua/lên, về "
       "giữ/thủ thành, ^cứu, cứu/giúp với/mình, ^giúp, viện binh, chi/tiếp viện, hỗ/yểm trợ, help, "
       "giúp/cứu ~ với, ra/sang/qua ~ giúp/cứu/đỡ, thiếu người, ra/sang/qua/đến/tới giúp, "
       "ngả/đường ~ cần người, ngả/đường ~ nguy, giữ/đánh/chặn/đỡ/coi/trông/lo giúp/hộ/giùm, ai ~ "
       "rảnh ~ ra/lên/sang/qua/về/giữ/chặn/đỡ, đang/bị trống ~ ai, ai ~ ra/lên/sang/về/xuống/qua "
       "giữ/chặn/đỡ/thủ, ai ~ giữ/chặn/đỡ/thủ với$, mình/ta đang bị đánh/vây",
       {},
       WarQuestion::Help},
      {"posts in war",
       Either,
       "ai ~ giữ/thủ/trấn/đứng/chặn & cửa/cổng/ngả/đường/mặt",
       {},
       WarQuestion::Posts},
      {"soldiers in war",  // before the road on which he has met them
       Asked,
       "dùng/đem/lấy/cử quân/lính/binh gì/nào, quân/lính/binh gì/nào ~ khắc/trị/chống/chặn, "
       "khắc/trị/chống ~ bằng gì/quân/cách, khắc/trị ~ sao/kiểu/thế",
       {"{who beats them}"},
       WarQuestion::Road},
      {"road in war",
       Either,
       "đường/ngả/lối/hướng/trại/cửa/cổng nào, đi/ra/đánh/chiếm đâu, nên đứng ~ đâu, nên ở đâu, "
       "đánh/chiếm ô nào, chỗ/ô nào ~ công/chiến_công, chiếm gì, địch ở đâu, giờ làm gì, giờ "
       "mình/ta ~ làm gì, làm gì bây giờ, "
       "làm gì giờ/tiếp, trận ~ làm gì, ^làm gì, ngả/đường trên/giữa/dưới, phía trên/dưới, "
       "sao/cách ~ thắng trận này, đợi/chờ hay ra, ra luôn hay/không, địch đông/mạnh quá",
       {},
       WarQuestion::Road},
      {"own merit in war",
       Asked,
       "mình ~ hạng/thứ mấy, công của mình/ta, mình/ta ~ mấy/bao_nhiêu công/chiến_công",
       {"Chiến công của ngài ghi ở góc trên bên trái, bấm Hạng là thấy cả bảng."},
       WarQuestion::Men},
      {"spoils of this war",
       Asked,
       "^thắng ~ thưởng/quà/được gì, ^thắng thua ~ được gì, trận này ~ thưởng/quà/được gì, ^được "
       "thưởng gì, ^thưởng gì",
       {"{spoils of this war}"},
       WarQuestion::Men},
      {"price of losing in war",
       Asked,
       "thua ~ mất gì, thua ~ có sao/mất, thua thì sao, vừa/mới/bị thua ~ làm gì/sao, hết "
       "quân/lính",
       {"Thua thì quân về nghỉ một lúc rồi ra lại, quân trong trại không mất. Hết trận vẫn có "
        "thưởng."},
       WarQuestion::Men},
      {"army in the middle of a war",
       Asked,
       "đổi/xếp/thay/sắp ~ đội_hình/vị_trí",
       {"Vào trận rồi thì chỉ đổi được vị trí với kế sách, lúc quân mình còn ở trại. Loại quân thì "
        "giữ như lúc vào."},
       WarQuestion::Men},
      {"moving on the tiles",
       Asked,
       "không/chưa ~ đi/sang/qua/vào/ra được ~ ô",
       {"Mỗi lần chỉ sang được ô kề bên, sang rồi hay vừa đánh xong thì phải chờ một lúc mới đi "
        "tiếp."},
       WarQuestion::Men},
      {"men in war",
       Either,
       "thắng hay thua, hơn hay kém, tình hình ~ nào/sao, trận ~ thế nào rồi, trận ~ sao rồi, trận "
       "~ "
       "đang/tới/đến ~ nào/sao, thắng chắc, điểm/công phe/bên, đang/sắp thắng/thua, địch mạnh, "
       "địch có "
       "mạnh, ai chết/thắng, bao nhiêu đội/người/quân/địch, còn bao nhiêu, còn mấy/ai/đông, mấy "
       "người/đội, đông/thắng không, thắng được không, thắng nổi, quân/đội mình/ta đâu, thành còn "
       "~ máu/sức/sinh_lực",
       {},
       WarQuestion::Men},
      {"sides in war",
       Either,
       "giữ thành hay, giữ/thủ/công/đánh hay giữ/thủ/công/đánh, phe mình/ta/nào, đánh ai, ai đánh, "
       "đánh với ai, đánh/với hội nào, hội nào đánh, hội nào ~ đánh mình/ta, địch là ai/hội, ai là "
       "địch",
       {},
       WarQuestion::Sides},

      {"turn in the camp",
       Either,
       "quân/đội ~ đứng im/yên/mãi, đứng/thứ nhất/đầu/1 ~ chưa/không/vẫn ra, thứ nhất/1/hai/2 ~ "
       "chưa/không ra, ra trước "
       "mình/ta, vào sau ~ ra trước, sao ~ đợi ~ ở trại, trại ~ đợi mấy/bao, quân ~ đứng "
       "im/yên/mãi, quân ~ đợi/chờ ~ không/chưa ra, đợi/chờ mãi ~ ra, kẹt ở trại, ở trại ~ "
       "không/chưa ra, không/chưa ra được, chờ ở trại, đứng ở trại",
       {"Ở mỗi trại, ai vào trước thì ra trước, từng đội một. Ngay lối ra còn đội mình đứng thì "
        "phải đợi họ đi lên đã, vừa thua thì phải nghỉ một lúc. Ngài chọn trại nào ít người đợi."}},

      // What somebody else has done, is and has.
      {"offence",
       Either,
       "ai ~ đe dọa mình/ta/thành/nhà, mất/giảm/tụt uy danh, ai vừa đánh, ^ai đánh mình, ai đánh "
       "mình vậy/thế/đây/đấy, ai cướp/lấy, mình/ta ~ mất mấy/bao_nhiêu vàng/lương/của, bị mất "
       "vàng/lương, mất sạch, lấy vàng của, lấy mất, mất hết vàng/lương/của, ai đã/vừa/mới "
       "đánh/cướp/phá mình/ta, ai ~ đánh/cướp/phá thành/nhà mình/ta, có ai ~ đánh/cướp/phá "
       "mình/ta, thành/nhà mình/ta ~ bị đánh/cướp/phá không/chưa, thành/nhà mình/ta ~ bị "
       "đánh/cướp/phá ~ không, thằng/đứa/nó ~ đánh/cướp/phá ta/mình/tao, thằng/đứa/nó ~ cướp của, "
       "người ~ đánh/cướp/phá thành/nhà mình/ta, bị phá thành/nhà, bị úp/quét, bị ai "
       "đánh/cướp/phá, vắng/nghỉ & mất gì",
       {"{last raider}"}},
      {"raids counted",
       Asked,
       "bạn ~ đánh mình/ta ~ mấy/bao, bạn ~ đánh thành/nhà mình/ta ~ mấy/bao, mình/ta ~ đánh bạn ~ "
       "mấy/bao, bạn ~ thua/thắng mình/ta ~ mấy/bao, mình/ta ~ thua/thắng bạn ~ mấy/bao",
       {"{raids counted}"}},
      {"help that he got",
       Either,
       "lúc_nãy/hồi_nãy/vừa_rồi ~ mình/ta ~ che/giúp/cứu/đỡ/bảo_hộ/yểm_trợ ~ bạn ~ không/chưa, "
       "mình/ta vừa/đã/mới che/giúp/cứu/đỡ/bảo_hộ/yểm_trợ ~ bạn ~ không/chưa",
       {"{help in war}"}},
      {"beaten in war",
       Asked,
       "bạn ~ đánh tan/bại quân mình/ta, bạn ~ hạ/thắng quân mình/ta",
       {"Ra trận thì ai cũng đánh hết sức, hết trận lại là láng giềng ngài ạ. {his soldiers}"}},
      {"striking back",
       Asked,
       "sao bạn ~ không/chưa đánh/cướp/phá, đánh trả không, đánh lại không, bạn ~ đánh lại "
       "mình/ta, trả đũa, định/sẽ/sắp ~ đánh trả, bạn ~ đánh trả, bạn có ~ trả/báo/phục thù, bạn "
       "sao ~ trả/báo thù, bạn định/sẽ/sắp ~ trả/báo/phục thù",
       {"{striking back}"}},
      {"his guards",
       Asked,
       "sao quân canh ít/yếu/mỏng, sao ít/mỏng quân canh, bạn ~ quân canh ~ ít/yếu/mỏng, bạn ~ "
       "ít/yếu/mỏng quân canh",
       {"Tôi có bấy nhiêu quân thì canh bấy nhiêu, thua ngài là tôi chịu."}},
      {"worth raiding him",
       Asked,
       "nên đánh bạn, mình/ta đánh/thắng bạn được/nổi không, mình/ta ~ đánh/thắng được/nổi bạn "
       "không, mình/ta ~ đủ sức/mạnh đánh/thắng bạn",
       {"{stronger} {before a raid}"}},
      {"anger",
       Asked,
       "bạn ~ giận/ghét/thù mình/ta, giận/ghét/thù mình/ta không/chưa/à/hả/lắm, bạn ~ giận/tức/cay "
       "không/chưa/à/hả/lắm, có/còn/hết giận không/chưa/à/hả/nữa",
       {"{anger}"}},
      {"between them",
       Asked,
       "phục chưa, bạn thua rồi, ai đánh ~ trước, ai gây sự, ai gây ~ trước, mình/ta ~ làm gì bạn, "
       "mình/ta ~ đánh bạn ~ chưa/không, sao bạn ~ thua mình/ta, sao bạn ~ thắng mình/ta, sao bạn "
       "~ thắng được mình/ta, bạn ~ thắng/thua mình/ta ~ nào/sao, sao bạn ~ không/chưa trả/báo "
       "thù, vừa/mới/đã thắng/đánh bạn, vừa/mới/đã đánh thắng bạn, bạn ~ hứa, thất hứa, nuốt lời, "
       "lời hứa, không giữ lời, nói không giữ, nói một đằng",
       {"{quarrel}"}},
      {"his letters",
       Asked,
       "bạn ~ viết/gửi thư ~ mình/ta, bạn ~ nhắn ~ mình/ta ~ gì/chi, sao bạn ~ nhắn/viết ~ "
       "mình/ta, thư bạn ~ gì/sao",
       {"{why written}"}},
      {"spied",
       Either,
       "do thám mình/tao/ta/nhà, do thám thành mình/ta, do thám thành của, dò mình/ta, dò thành "
       "mình/ta, dò thành của, dò xét, bạn ~ dò thành/nhà/được, sao bạn ~ xem/nhòm/ngó thành/nhà, "
       "sao bạn ~ dò, bạn cho/sai ~ sang/đi dò, dòm/nhòm/ngó thành/nhà mình/ta, dòm/nhòm ngó, sao "
       "bạn ~ do thám, sao ~ bạn do thám, bạn ~ do thám ~ làm gì/được, bạn ~ "
       "gián_điệp/trinh_sát/thám_tử ~ mình/ta/sang, mình/ta bị do thám, vừa/mới/lại bị do thám, "
       "^bị do thám, ai do thám, bị dò thành, ai ~ rình, ai vừa do thám",
       {"{why spied}"}},
      {"raided",
       Either,
       "trả lại vàng/lương/của, trả vàng/lương/của ~ cho mình/ta/đây, mình/ta ~ làm gì đâu!, bạn "
       "vừa/mới/đã đánh/cướp/phá mình/ta/thành/nhà, bạn ~ kéo quân, bạn ~ cho/đem/đưa quân ~ "
       "sang/đến/tới/vào, bạn ~ tấn công, sao bạn ~ phá, bạn ~ phá thành, bạn ~ đánh thành/nhà "
       "mình/ta, bạn ~ hay đánh mình/ta, hay đánh thành/nhà mình/ta, sao cứ/bạn đánh, sao bạn ~ "
       "đánh thành, sao bạn ~ cướp, sao/bạn cướp, bạn đánh mình, sao ~ đánh mình/tao, đánh tao à",
       {"{why raided}"}},
      {"threat",
       Either,
       "liệu hồn/thần, cho bạn biết tay/mặt, cứ chờ/đợi đấy/đó, chờ/đợi/nhớ đấy$, trả/báo thù bạn, "
       "ta/tao/tôi sẽ trả/báo/phục thù, san bằng/phẳng, sẽ/vừa đốt/phá/cướp thành bạn, đầu/quy "
       "hàng đi/ngay, đừng trách ta/tao/tôi, thì đừng trách, run/sợ chưa, dám đánh/cướp/phá/dò ~ "
       "ta/tao/mình, không ta/tao đánh, ta/tao ~ đánh/phá/cướp/lấy/thắng/diệt/chém/hạ ~ "
       "ngươi/mày!, ngươi/mày ~ đánh/phá/cướp/dò/dám ~ ta/tao!, tôi/ta/tao sắp đánh/phá/cướp bạn",
       {"Ngài cứ kéo quân sang. Tường thành tôi chưa đổ vì một lời dọa bao giờ.",
        "Dọa thì ai dọa chẳng được! Quân tôi mài gươm sẵn rồi, ta ra trận mà nói chuyện.",
        "Thắng thua một keo đã là gì. Keo sau tôi đợi ngài trên mặt thành."}},
      {"his guild at war",
       Asked,
       "hội bạn ~ đánh/ra trận, hội của bạn ~ đánh/ra trận, hội bạn ~ đánh/đi không, hội của bạn ~ "
       "đánh/đi không",
       {"{his guild at war} {room}"}},
      {"joining against rebels",
       Asked,
       "bạn ~ đánh bình/thủ/boss/trùm, ai ~ cùng đánh thủ/boss/trùm, ai ~ đánh thủ/boss/trùm ~ "
       "cùng/không/với",
       {"{joining against rebels} {rebels}"}},
      {"in the last war",
       Asked,
       "bạn vừa/mới ~ thanh_đàm/cổ_loa, bạn ~ ở/trong/có trận ~ vừa_rồi/đó/ấy/trước, trận "
       "vừa_rồi/trước ~ bạn ~ không/chưa, bạn ~ đánh trận vừa_rồi/trước, bạn ~ thanh_đàm/cổ_loa "
       "vừa_rồi/trước, vừa_rồi/trước ~ bạn ~ thứ/hạng mấy",
       {"{in the last war}"}},
      {"joining on the tiles",
       Asked,
       "ai ~ thanh đàm ~ giữ/lên/sang/ra/giúp, thanh đàm ~ ai ~ giữ/lên/sang/giúp, ai ~ giữ/lên ~ "
       "đài_gác/kho_lương ~ với/cùng, thanh đàm & ai ~ vào/ra/đi/đánh/rảnh/cùng, bạn có "
       "vào/ra/đi/đánh/dự & thanh đàm, bạn vào/ra/đi/đánh/dự ~ thanh đàm ~ không/chưa",
       {"{joining on the tiles}"}},
      {"worth the arena",
       Asked,
       "có nên ~ võ đài, nên vào/dự/lên/tham/ghi ~ võ đài",
       {"Nên chứ ngài, thua cũng được điểm. {arena}"}},
      {"other games",
       Asked,
       "game/trò khác",
       {"Tôi quanh năm ở đây, trò khác không biết mà so ngài ạ. Ở đây thì dựng thành, mời người "
        "tài, rồi cùng hội giành Cổ Loa."}},
      {"joining",
       Asked,
       "^ai ra trận, nữa/nay ai ra trận, bạn ra/đi/đánh không, ai rảnh ~ vào/ra/đi/đánh, ai ~ "
       "vào/ra/đi/đánh ~ cùng mình/ta, ngả/đường trên/giữa/dưới ~ thiếu người, ai ~ ra giúp, ai "
       "vào/ra đánh, bạn có đi/đánh/vào/ra, bạn ~ vào không/trận, bạn ~ ra trận, bạn ~ tham "
       "gia/chiến, bạn ~ đi đánh không, bạn ~ đến không, bạn có mặt, bạn có tới không, bạn ~ đánh "
       "trận này, cổ loa & ai ra/vào/tham, ai đi cổ loa, có ai đi ~ cổ loa, loa/ấy ai đi, loa ~ "
       "có/những ai đi, bạn có chơi, bạn có hay, bạn hay đánh/chơi/vào/ra ~ "
       "không, ai rảnh ~ trận",
       {"{joining}"}},
      {"his soldiers",
       Asked,
       "bạn ~ nhờ ~ gì/nào/ai, bạn ~ bằng quân/lính/tướng gì/nào, mọi người dùng/hay ~ "
       "tướng/quân/lính, bạn dùng/xài/đem/mang/dẫn/cầm/nuôi/luyện/chuộng ~ quân/lính/tướng/đội, "
       "bạn hay/đang/thường/thích dùng/xài/chơi/đem/đánh/dẫn/cầm ~ quân/lính/tướng/đội, bạn đánh "
       "bằng/bang ~ gì/nào, đội hình/của bạn, tướng của bạn, tướng/đội bạn, bạn có tướng nào/gì, "
       "bạn có những tướng, bạn tuyển ~ quân/lính gì/nào",
       {"{his soldiers}"}},
      {"his strength",
       Either,
       "sao bạn ~ đứng nhất/đầu, sao bạn ~ mạnh/giỏi/khỏe/nhanh, bạn ~ sao ~ mạnh/giỏi/nhanh, sao "
       "bạn ~ lên cấp, bạn mạnh thế/quá/ghê/thật, học ~ bạn thế nào, bạn ~ lâu chưa mà",
       {"{his level} Tôi cứ mỗi ngày một ít, lâu dần thành ra thế.",
        "Có bí quyết gì đâu ngài. {his soldiers}"}},
      {"own heroes",
       Asked,
       "^mình/ta có/đang_có mấy/bao_nhiêu/những tướng, ^tướng mình/ta tên, ^tướng của mình/ta tên, "
       "^tướng của mình/ta là ai, tướng đầu_tiên/thứ_nhất",
       {"{own heroes}"}},
      {"his heroes",
       Asked,
       "bạn có ~ mấy/bao_nhiêu tướng, tướng ~ nhất của bạn, bạn thích tướng, bạn ~ tướng nào nhất, "
       "bạn ~ nuôi tướng",
       {"{his heroes}"}},
      {"his purse",
       Asked,
       "bạn nạp/vip, bạn ~ có nạp, bạn ~ nạp ~ không/chưa/bao, bạn có vip",
       {"Tôi chẳng nạp đồng nào, cứ chậm mà chắc thôi ngài ạ."}},
      {"his work",
       Asked,
       "bạn đang ~ xây/nâng/dựng/nghiên, bạn định ~ xây/nâng/dựng/nghiên/lên, bạn làm nghề, bạn ~ "
       "nghề gì, bạn làm công việc",
       {"Tôi trông ruộng, nuôi {beast}, rảnh thì sửa thành. {his hall}",
        "Việc thành lúc nào chẳng có ngài ơi. {his hall}"}},
      {"his formation",
       Either,
       "bạn ~ xếp ~ quân/đội/tướng/hình, xếp quân gì mà mạnh, bạn ~ đội hình, đội hình ~ của bạn, "
       "đội hình bạn, bày/chỉ/cho mình ~ đội hình ~ bạn, bạn cho xem ~ quân/đội",
       {"{his formation}"}},
      {"men of a hero",
       Asked,
       "địch ~ mình chỉ/mới, dẫn ~ nhiều/thêm/đông/ít/bao/mấy ~ quân/lính/người, dẫn được "
       "bao/nhiều/thêm/ít/mấy, tăng/thêm/nâng quân số, quân số & tướng/tăng/ít/thấp, cầm ~ "
       "nhiều/thêm/đông quân/lính, quân số là/để",
       {"Tướng cứ lên một cấp là dẫn thêm được 10 quân: ngài cho dùng trà, rượu nếp là lên nhanh. "
        "Chuyển sinh hay Phong hàm thì thêm nữa. Kỵ binh tính bằng 2 quân, voi bằng 5."}},
      {"his hall",
       Asked,
       "xem thành/nhà bạn, bạn ~ cho ~ xem thành/nhà, phủ bạn, phủ của/nhà bạn, phủ lên cấp mấy, "
       "phủ cấp mấy rồi, phủ mấy rồi, phủ lên mấy, bạn ~ phủ cấp/mấy, thành/nhà bạn cấp/to, thành "
       "của bạn cấp, thành bạn thế nào",
       {"{his hall}"}},
      {"best of the guild",
       Asked,
       "hội ấy ai ~ nhất, hội mình/ta ~ ai ~ nhất, trong hội ~ ai ~ nhất, ai ~ trong hội ~ nhất, "
       "hội mình/ta ai mạnh/giỏi/khỏe, ai mạnh/giỏi/khỏe nhất hội, mạnh/giỏi/khỏe nhất hội ~ ai",
       {"{best of guild}"}},
      {"making the guild strong",
       Asked,
       "sao hội ~ không/chưa/chẳng mạnh, hội ~ làm gì/sao ~ mạnh, làm gì/sao ~ hội ~ mạnh, hội ~ "
       "muốn/để/cho mạnh",
       {"Ngài mở Bang hội, mục Đóng góp mà lấy điểm, rồi đem điểm vào Nghiên cứu: góp cho Mở rộng "
        "hội quán trước, hội lên cấp thì thêm chỗ cho người."}},
      {"serving guild",
       Asked,
       "hội mình/ta ~ nhiệm_vụ/việc gì, giúp/đỡ/phụ hội ~ gì/sao/nào, làm ~ gì ~ cho hội, giúp ~ "
       "gì ~ hội, làm gì cho hội, vào/có "
       "hội rồi ~ gì, hội ~ nhận ~ "
       "rồi ~ gì, vào hội ~ góp gì/cái/thứ/món, ^góp gì, nên/phải/cần góp gì/thứ/món, góp gì trước",
       {"Ngài mở Bang hội, mục Đóng góp, mỗi ngày góp một ít. Được điểm thì đem vào Nghiên cứu: "
        "hội mạnh lên, ngài thì có xu hội mà đổi đồ."}},
      {"own place in the guild",
       Asked,
       "mình ~ thứ/hạng mấy ~ hội, trong hội ~ mình ~ thứ/hạng mấy, hội ~ ai ~ mạnh/giỏi/khỏe hơn "
       "mình, ai ~ hội ~ mạnh/giỏi/khỏe hơn mình",
       {"{own place in guild}"}},
      {"guild's rank",
       Asked,
       "hội mình/ta/bạn xếp thứ/hạng, hội bạn ~ thứ/hạng mấy, hội mình/ta dạo ~ nào/sao, hội "
       "mình/ta thế/ra nào/sao, hội mình/ta/bạn ~ mạnh, hội mình/bạn hạng, hội mình/ta đứng thứ, "
       "hội mình/ta đang/giờ/nay/hiện đứng/xếp, hội mình/ta ~ hạng mấy, hội mình/ta cấp, ^hội cấp, "
       "hội yếu, hội mình/ta ~ yếu",
       {"{guild's rank}"}},
      {"his army",
       Asked,
       "bạn ~ xem/mấy/nhiều/đông quân, bạn mạnh không, bạn có mạnh không, bạn yếu, lực chiến bạn, "
       "lực chiến của bạn, bạn lực chiến, quân bạn, quân/lính của bạn, bạn ~ bao nhiêu quân/lính, "
       "bạn ~ nhiều lính, bạn có quân",
       {"{his army}"}},
      {"his first elephants",
       Asked,
       "bạn ~ nuôi/có voi ~ cấp/giờ/khi/lúc/năm",
       {"{his elephants} {elephants}"}},
      {"his stores",
       Asked,
       "bạn giàu, bạn nuôi được/mấy/bao/nhiều, bạn ~ mấy con, bạn ~ bao nhiêu "
       "voi/ngựa/vàng/lương/ngọc, bạn có giàu, bạn ~ nhiều vàng/ngọc không, kho bạn",
       {"Kho tôi đủ ăn thôi. Có bao nhiêu thì tôi xin giữ kín ngài ạ.",
        "Chuyện kho lẫm nói ra dễ mất trộm, tôi xin giữ kín."}},
      {"his age",
       Asked,
       "học lớp, bao nhiêu tuổi$, mấy tuổi$, bao nhiêu tuổi rồi/thế/vậy/ạ, mấy tuổi rồi/thế/vậy/ạ, "
       "bạn ~ sinh năm, tuổi gì, bạn già, bạn ~ trẻ",
       {"Chuyện tuổi tác thì tôi xin giữ cho mình ngài ạ.",
        "Tuổi tôi ấy à? Thôi, tôi không nói đâu, ngài đừng hỏi."}},
      {"both levels",
       Asked,
       "^mình/ta cấp mấy$, ^mình/ta cấp mấy rồi/nhỉ/vậy/thế, ^mình/ta đang cấp mấy/bao, ^mình/ta "
       "cấp bao nhiêu$, ^mình/ta cấp bao nhiêu rồi/nhỉ/vậy/thế",
       {"{both levels}"}},
      {"his level",
       Asked,
       "bạn mạnh hơn, mạnh/khỏe hơn bạn, bạn cấp bao/gì, bạn ~ cấp mấy, bạn ~ cấp bao nhiêu, cấp "
       "bao nhiêu rồi, cấp mấy rồi, ^cấp mấy$, ^cấp mấy vậy/thế, ^cấp bao nhiêu$, ^cấp bao nhiêu "
       "vậy, bạn bao nhiêu cấp, bạn mấy cấp, uy danh bạn, uy danh của bạn, bạn ~ bao_nhiêu/mấy uy "
       "danh, bạn có uy danh, bạn ~ uy danh bao/mấy/cao",
       {"{his level}"}},
      {"his days",
       Asked,
       "bạn ~ chơi lâu, bạn ~ lâu chưa, chơi lâu chưa/không, chơi được bao lâu, chơi bao lâu, chơi "
       "từ bao giờ, chơi từ khi nào, bạn mới chơi, chơi mấy năm",
       {"{his days} {his level}"}},

      {"former guild",
       Either,
       "hội cũ, từng ở/vào/có/trong hội, từng là hội viên, trước ~ mình ~ có hội, mình ~ trước ~ "
       "có hội, trước ~ có hội nào, ngày/hồi/lúc trước ~ ở hội, trước ~ mình ở hội, sao ~ không "
       "còn hội, sao ~ không có hội, sao ~ mình chưa có hội, sao ~ mất hội, hội mình ~ đâu rồi",
       {"{former guild}"}},
      {"requests to the guild",
       Asked,
       "ai ~ xin vào hội, ai ~ xin gia nhập, đơn xin ~ hội mình/ta, mấy/bao_nhiêu đơn",
       {"{requests to the guild}"}},
      {"guild in war",
       Asked,
       "hội mình/ta ~ đánh trận nào, hội mình/ta ~ đánh chung, giữ/thủ/công/đánh hay "
       "giữ/thủ/công/đánh, giữ thành hay đánh, hội mình/ta trận ~ có đánh, hội mình/ta ~ "
       "đi/ra/tham/dự/vào ~ không, trận ~ hội mình/ta có đánh ~ không, cổ loa ~ hội mình/ta có "
       "đánh ~ không, hội mình/ta có đánh cổ loa, hội mình/ta ~ bao_giờ/khi_nào/mấy_giờ/lúc_nào ~ "
       "đánh, hội mình/ta ~ bao_giờ/khi_nào/mấy_giờ/lúc_nào ~ ra trận, hội mình/ta ~ mấy/bao_nhiêu "
       "người ~ đánh/ra",
       {"{guild in war}"}},
      {"inviting friends",
       Asked,
       "rủ/mời ai ~ vào/về hội, rủ/mời bạn mình, mình rủ/mời bạn vào ~ không, rủ/mời ~ bạn bè/khác "
       "~ hội, rủ/mời ~ người ~ hội, rủ/mời thêm người, nhiều/thêm/đông người ~ vào hội, hội ~ "
       "đông người ~ sao/nào",
       {"Người ấy mở Bang hội, tìm tên hội mình rồi bấm Xin vào. Hội còn chỗ là được nhận."}},
      {"inviting him",
       Either,
       "rủ/mời bạn vào/về hội, bạn cùng hội, cùng hội nhé/nha/đi, bạn ~ vào/sang/về hội mình/tớ, "
       "sao bạn ~ không/chưa vào/có hội",
       {"{own guild} Ngài có lòng rủ là tôi quý lắm, để tôi nghĩ đã."}}};
}
