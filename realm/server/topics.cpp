#include "realm/server/topics.h"

#include <algorithm>

namespace realm {

Phrases::Phrases(std::string_view listed) {
  constexpr std::string_view kBetween = ", ";
  while (!listed.empty()) {
    const size_t end = std::min(listed.find(kBetween), listed.size());
    std::string_view phrase = listed.substr(0, end);
    const std::string begins = phrase.starts_with('^') ? "^" : "";
    phrase.remove_prefix(begins.size());
    std::vector<std::string> spoken = {begins};
    while (!phrase.empty()) {
      const size_t space = std::min(phrase.find(' '), phrase.size());
      std::vector<std::string> longer;
      for (std::string_view words = phrase.substr(0, space); !words.empty();) {
        const size_t slash = std::min(words.find('/'), words.size());
        for (const std::string& begun : spoken) {
          longer.push_back(begun + (begun == begins ? "" : " ") +
                           std::string(words.substr(0, slash)));
        }
        words.remove_prefix(std::min(slash + 1, words.size()));
      }
      spoken = std::move(longer);
      phrase.remove_prefix(std::min(space + 1, phrase.size()));
    }
    insert(this->end(), spoken.begin(), spoken.end());
    listed.remove_prefix(std::min(end + kBetween.size(), listed.size()));
  }
}

// What is said more exactly comes first.
const std::vector<Topic>& Topics() {
  using enum Said;
  static const std::vector<Topic> topics = {
      {"long unseen",
       Either,
       "lâu ~ không/chưa/mới gặp, lâu lắm rồi ~ gặp",
       {"Lâu quá mới thấy ngài! Tôi vẫn khỏe, voi thì béo ra. Ngài dạo này thế nào?"}},
      {"return",
       Either,
       "mới chơi/quay lại, lâu rồi/lắm mới, lâu không chơi/vào, nghỉ lâu, quay lại chơi/sau, "
       "lâu ngày/quá/rồi không, nghỉ/bỏ một/mấy tháng, lâu rồi quay lại, nghỉ chơi lâu, "
       "nghỉ ~ tháng/năm/tuần giờ, bỏ ~ tháng/năm giờ, nghỉ chơi ~ giờ/tháng/tuần/năm, bỏ game, "
       "nay/giờ/vừa quay lại, vắng ~ mới/nay/vừa về/vào, đi xa ~ mới về",
       {"Mừng ngài trở lại! Ngài nhận Quà ở mép phải trước đã. {task}",
        "Lâu quá mới gặp ngài! Ngài ghé Quà ở mép phải mà nhận đã. {task}"}},

      // In the middle of a war.
      {"where in war",
       Either,
       "^ở đâu, bạn ở/đang đâu, bạn ~ đang ở, đang/người ở đâu, đứng đâu, bạn ở ngả/ô nào, "
       "bạn đi đường nào, bạn đánh ngả nào",
       {},
       WarQuestion::Where},
      {"help in war",
       Either,
       "^cứu, cứu/giúp với/mình/tôi/em, ^giúp, viện binh, chi/tiếp viện, hỗ/yểm trợ, help, "
       "giúp/cứu ~ với, ra/sang/qua ~ giúp/cứu/đỡ, thiếu người, ra/sang/qua/đến/tới giúp, "
       "ngả/đường ~ cần người, ngả/đường ~ nguy, giữ/đánh/chặn/đỡ giúp/hộ/giùm",
       {},
       WarQuestion::Help},
      {"road in war",
       Either,
       "đường/ngả/lối/hướng/trại nào, đi/ra/đánh/chiếm đâu, đánh/chiếm ô nào, chiếm gì, "
       "địch ở đâu, giờ làm gì, làm gì bây giờ, làm gì giờ/tiếp, ^làm gì, "
       "ngả/đường trên/giữa/dưới, phía trên/dưới",
       {},
       WarQuestion::Road},
      {"men in war",
       Either,
       "địch mạnh, địch có mạnh, ai chết/thắng, ai đang thắng, bao nhiêu đội/người/quân/địch, "
       "còn bao nhiêu, còn mấy/ai/đông, mấy người/đội, đông/thắng không, thắng được không, "
       "thắng nổi, sắp thắng",
       {},
       WarQuestion::Men},
      {"sides in war",
       Either,
       "giữ thành hay, phe mình/ta/nào, đánh ai, ai đánh, đánh với ai, đánh/với hội nào, "
       "hội nào đánh, địch là ai/hội, ai là địch",
       {},
       WarQuestion::Sides},

      // What somebody else has done, is and has.
      {"offence",
       Either,
       "ai ~ đánh/cướp/phá thành/nhà tôi/mình/em/ta, "
       "thành/nhà tôi/mình/em/ta ~ bị đánh/cướp/phá không/chưa, "
       "thành/nhà tôi/mình/em/ta ~ bị đánh/cướp/phá ~ không, "
       "thằng/đứa/nó ~ đánh/cướp/phá ta/tôi/mình/em/tao, thằng/đứa/nó ~ cướp của, "
       "bị phá thành/nhà, bị úp/quét",
       {"{last raider}"}},
      {"promise",
       Either,
       "bạn ~ hứa, thất hứa, nuốt lời, lời hứa, không giữ lời, nói không giữ, nói một đằng",
       {"{quarrel}"}},
      {"raids counted",
       Asked,
       "bạn ~ đánh tôi/mình/em/ta ~ mấy/bao, bạn ~ đánh thành/nhà tôi/mình/em/ta ~ mấy/bao, "
       "tôi/mình/em/ta ~ đánh bạn ~ mấy/bao",
       {"{raids counted}"}},
      {"between them",
       Asked,
       "ai đánh ~ trước, ai gây sự, ai gây ~ trước, bạn ~ thù tôi/mình/em/ta, "
       "bạn ~ giận tôi/mình/em/ta, bạn ~ giận không, bạn ~ ghét tôi/mình/em/ta, "
       "tôi/mình/em/ta ~ làm gì bạn, tôi/mình/em/ta ~ đánh bạn ~ chưa/không, "
       "sao bạn ~ thua tôi/mình/em/ta, sao bạn ~ thắng tôi/mình/em/ta, "
       "sao bạn ~ thắng được tôi/mình/em/ta, bạn ~ thắng/thua tôi/mình/em/ta ~ nào/sao/gì, "
       "sao bạn ~ không/chưa trả/báo thù, vừa/mới/đã thắng/đánh bạn, vừa/mới/đã đánh thắng bạn",
       {"{quarrel}"}},
      {"his letters",
       Asked,
       "bạn ~ viết/gửi thư ~ tôi/mình/em/ta, bạn ~ nhắn ~ tôi/mình/em/ta ~ gì/chi, "
       "sao bạn ~ nhắn/viết ~ tôi/mình/em/ta, thư bạn ~ gì/sao",
       {"{why written}"}},
      {"spied",
       Either,
       "do thám mình/tôi/em/tao/ta/nhà, do thám thành mình/tôi/em/ta, do thám thành của, "
       "dò mình/tôi/ta, dò thành tôi/mình/em/ta, dò thành của, dò xét, bạn ~ dò thành/nhà/được, "
       "sao bạn ~ xem/nhòm/ngó thành/nhà, sao bạn ~ dò, bạn cho/sai ~ sang/đi dò, "
       "sao bạn ~ do thám, sao ~ bạn do thám, bạn ~ do thám ~ làm gì/được, "
       "bạn ~ gián điệp/trinh sát/thám tử ~ tôi/mình/em/ta/sang",
       {"{why spied}"}},
      {"spies of others",
       Either,
       "do thám cháu, do thám thành cháu/con, dò thành cháu, bị/ai do thám, bị dò thành, "
       "ai vừa do thám",
       {"Họ dò là để tính chuyện đánh đấy. Ngài vào Đối thủ, Bố phòng mà thêm quân canh.",
        "Có khi họ sắp kéo quân sang. Ngài xếp thêm quân canh ở Đối thủ, mục Bố phòng."}},
      {"raided",
       Either,
       "bạn ~ kéo quân, bạn ~ cho/đem/đưa quân ~ sang/đến/tới/vào, bạn ~ tấn công, sao bạn ~ phá, "
       "bạn ~ phá thành, bạn ~ đánh thành/nhà tôi/mình/em/ta, hay đánh ~ mình/tôi/em, "
       "sao cứ/bạn đánh, sao bạn ~ đánh thành, sao bạn ~ cướp, sao/bạn cướp, "
       "bạn đánh mình/tôi/em, sao ~ đánh mình/tôi/em/tao, đánh tao à",
       {"{why raided}"}},
      {"threat",
       Either,
       "liệu hồn/thần, cho bạn biết tay/mặt, cứ chờ/đợi đấy/đó, chờ/đợi/nhớ đấy$, "
       "trả/báo thù bạn, ta/tao/tôi sẽ trả/báo/phục thù, san bằng/phẳng, "
       "sẽ/vừa đốt/phá/cướp thành bạn, đầu/quy hàng đi/ngay, đừng trách ta/tao/tôi, "
       "thì đừng trách, run/sợ chưa, dám đánh/cướp/phá/dò ~ ta/tao/tôi/mình, không ta/tao đánh, "
       "ta/tao ~ đánh/phá/cướp/lấy/thắng/diệt/chém/hạ ~ ngươi/mày!, "
       "ngươi/mày ~ đánh/phá/cướp/dò/dám ~ ta/tao!",
       {"Ngài cứ kéo quân sang. Tường thành tôi chưa đổ vì một lời dọa bao giờ.",
        "Dọa thì ai dọa chẳng được! Quân tôi mài gươm sẵn rồi, ta ra trận mà nói chuyện.",
        "Thắng thua một keo đã là gì. Keo sau tôi đợi ngài trên mặt thành."}},
      {"his pastimes",
       Asked,
       "bạn có hay, bạn hay đánh/chơi/vào/ra ~ không",
       {"Lúc rảnh tôi cũng ra cho vui, thắng thua là chuyện thường ngài ạ."}},
      {"joining against rebels",
       Asked,
       "bạn ~ đánh bình/thủ/boss/trùm",
       {"Giặc nổi là cả thiên hạ xúm vào, tôi cũng ra. {rebels}"}},
      {"joining",
       Asked,
       "ai rảnh ~ vào/ra/đi/đánh, ai ~ vào/ra/đi/đánh ~ cùng tôi/mình/em/ta, "
       "ngả/đường ~ thiếu người, ai ~ ra giúp, ai vào/ra đánh, bạn có đi/đánh/vào/ra, "
       "bạn ~ vào không/trận, bạn ~ ra trận, bạn ~ tham gia/chiến, bạn ~ đi đánh không, "
       "bạn ~ đến không, bạn có tới không, bạn ~ đánh trận này, cổ loa ~ ai đi/ra/vào/tham, "
       "ai đi/ra/vào/tham ~ cổ loa",
       {"{joining}"}},
      {"his strength",
       Either,
       "sao bạn ~ mạnh/giỏi/khỏe/nhanh, bạn ~ sao ~ mạnh/giỏi/nhanh, sao bạn ~ lên cấp, "
       "bạn mạnh thế/quá/ghê/thật, học ~ bạn thế nào, bạn ~ lâu chưa mà",
       {"{his level} Tôi cứ mỗi ngày một ít, lâu dần thành ra thế.",
        "Có bí quyết gì đâu ngài. {his soldiers}"}},
      {"his heroes",
       Asked,
       "bạn có ~ mấy/bao nhiêu tướng, tướng ~ nhất của bạn, bạn thích tướng, "
       "bạn ~ tướng nào nhất, bạn ~ nuôi tướng",
       {"{his heroes}"}},
      {"his purse",
       Asked,
       "bạn nạp/vip, bạn ~ có nạp, bạn ~ nạp ~ không/chưa/bao, bạn có vip",
       {"Tôi chẳng nạp đồng nào, cứ chậm mà chắc thôi ngài ạ."}},
      {"his work",
       Asked,
       "bạn đang ~ xây/nâng/dựng/nghiên, bạn định ~ xây/nâng/dựng/nghiên/lên, bạn làm nghề, "
       "bạn ~ nghề gì, bạn làm công việc",
       {"Tôi trông ruộng, nuôi voi, rảnh thì sửa thành. {his hall}",
        "Việc thành lúc nào chẳng có ngài ơi. {his hall}"}},
      {"his soldiers",
       Asked,
       "mọi người dùng/hay ~ tướng/quân/lính, "
       "bạn dùng/xài/đem/mang/nuôi/luyện/chuộng ~ quân/lính/tướng/đội, "
       "bạn hay/đang/thường/thích dùng/xài/chơi/đem/đánh ~ quân/lính/tướng/đội, "
       "bạn đánh bằng/bang ~ gì/nào, đội hình/của bạn, đội hình của bạn, tướng của bạn, "
       "tướng/đội bạn, bạn có tướng nào/gì, bạn có những tướng",
       {"{his soldiers}"}},
      {"men of a hero",
       Asked,
       "dẫn ~ nhiều/thêm/đông/ít/bao/mấy ~ quân/lính/người, dẫn được bao/nhiều/thêm/ít/mấy, "
       "tăng/thêm/nâng quân số, quân số ~ tướng/tăng/ít/thấp, tướng ~ quân số, "
       "cầm ~ nhiều/thêm/đông quân/lính",
       {"Tướng cứ lên một cấp là dẫn thêm được 10 quân: ngài cho dùng trà, rượu nếp là lên nhanh. "
        "Chuyển sinh hay Phong hàm thì thêm nữa. Kỵ binh tính bằng 2 quân, voi bằng 5."}},
      {"limits",
       Asked,
       "cấp tối đa, tối đa cấp/bao/mấy/là bao/là mấy, cấp max, max cấp/là, cấp cao nhất, "
       "cao nhất là cấp",
       {"Ngài lên được tới cấp 15, Tướng phủ tới cấp 30, tướng thì tới cấp 119."}},
      {"his hall",
       Asked,
       "phủ bạn, phủ của/nhà bạn, phủ lên cấp mấy, phủ cấp mấy rồi, phủ mấy rồi, phủ lên mấy, "
       "bạn ~ phủ cấp/mấy, thành/nhà bạn cấp/to, thành của bạn cấp, thành bạn thế nào",
       {"{his hall}"}},
      {"his army",
       Asked,
       "bạn ~ xem/mấy/nhiều/đông quân, bạn ~ mạnh không, bạn yếu, lực chiến bạn, "
       "lực chiến của bạn, bạn lực chiến, quân bạn, quân/lính của bạn, bạn ~ bao nhiêu quân/lính, "
       "bạn ~ nhiều lính, bạn có quân",
       {"{his army}"}},
      {"his stores",
       Asked,
       "bạn nuôi/giàu, bạn ~ mấy con, bạn ~ bao nhiêu voi/ngựa/vàng/lương/ngọc, bạn có giàu, "
       "bạn ~ nhiều vàng/ngọc không, kho bạn",
       {"Kho tôi đủ ăn thôi. Có bao nhiêu thì tôi xin giữ kín ngài ạ.",
        "Chuyện kho lẫm nói ra dễ mất trộm, tôi xin giữ kín."}},
      {"his age",
       Asked,
       "học lớp, bao nhiêu tuổi, mấy tuổi, bạn ~ sinh năm, tuổi gì, bạn già, bạn ~ trẻ",
       {"Chuyện tuổi tác thì tôi xin giữ cho mình ngài ạ.",
        "Tuổi tôi ấy à? Thôi, tôi không nói đâu, ngài đừng hỏi."}},
      {"his level",
       Asked,
       "bạn mạnh hơn, mạnh/khỏe hơn bạn, bạn cấp bao/gì, bạn ~ cấp mấy, bạn ~ cấp bao nhiêu, "
       "cấp bao nhiêu rồi, cấp mấy rồi, ^cấp mấy$, ^cấp mấy vậy/thế, ^cấp bao nhiêu$, "
       "^cấp bao nhiêu vậy, bạn bao nhiêu cấp, bạn mấy cấp, uy danh bạn, uy danh của bạn, "
       "bạn ~ bao nhiêu/mấy uy danh, bạn có uy danh, bạn ~ uy danh bao/mấy/cao",
       {"{his level}"}},
      {"his days",
       Asked,
       "bạn ~ chơi lâu, bạn ~ lâu chưa, chơi lâu chưa/không, chơi được bao lâu, chơi bao lâu, "
       "chơi từ bao giờ, chơi từ khi nào, bạn mới chơi, chơi mấy năm",
       {"Cũng qua mấy vụ lúa rồi ngài ạ. {his level}"}},

      {"former guild",
       Either,
       "hội cũ, từng ở/vào/có/trong hội, từng là hội viên, trước ~ tôi/mình/em ~ có hội, "
       "tôi/mình/em ~ trước ~ có hội, trước ~ có hội nào, ngày/hồi/lúc trước ~ ở hội, "
       "trước ~ tôi/mình/em ở hội, sao ~ không còn hội, sao ~ không có hội, "
       "sao ~ tôi/mình/em chưa có hội, sao ~ mất hội, hội tôi/mình/em ~ đâu rồi",
       {"{former guild}"}},
      {"guild in war",
       Asked,
       "hội mình/ta/tôi ~ đi/ra/tham/dự ~ không, trận ~ hội mình/ta/tôi có đánh ~ không, "
       "cổ loa ~ hội mình/ta/tôi có đánh ~ không, hội mình/ta/tôi có đánh cổ loa",
       {"{guild in war}"}},
      {"inviting friends",
       Asked,
       "rủ/mời ~ bạn bè/khác ~ hội, rủ/mời ~ người ~ hội, rủ/mời thêm người",
       {"Người ấy mở Bang hội, tìm tên hội mình rồi bấm Xin vào. Hội còn chỗ là được nhận."}},
      {"inviting him",
       Either,
       "bạn ~ vào/sang/về hội mình/tôi/tớ/em, sao bạn ~ không/chưa vào/có hội",
       {"{own guild} Ngài có lòng rủ là tôi quý lắm, để tôi nghĩ đã."}},

      {"guild's rank",
       Asked,
       "hội mình/ta/bạn ~ mạnh, hội mình/bạn hạng, hội mình đứng thứ, hội mình ~ hạng mấy, "
       "hội mình/ta cấp, hội yếu, hội mình/ta ~ yếu",
       {"{guild's rank}"}},

      // What he himself does in a war, and with his army.
      {"place in war",
       Asked,
       "đứng ~ đâu/nào ~ cổ loa, cổ loa ~ đứng đâu/nào/chỗ/ngả, "
       "cổ loa ~ tôi/mình/em ~ ra/giữ/đi/vào đâu, "
       "tôi/mình/em nên/phải/sẽ giữ/ra/đi/đánh/chọn/vào đường/ngả nào, "
       "cổ loa nên giữ/ra/đi/đánh/chọn đường/ngả nào",
       {"{place in war} Cả ba ngả dài như nhau."}},
      {"keeping the castle",
       Asked,
       "giữ/thủ cổ loa ~ gì/sao/nào, giữ/thủ được cổ loa, giữ/thủ thành cổ loa ~ gì/sao/nào, "
       "cổ loa ~ giữ ~ làm gì/sao",
       {"Trước tiên là xếp Đội quân ở Thi tài, mục Cổ Loa. Vào trận thì chặn địch ở cả ba ngả cho "
        "hết tám phút là giữ được. {place in war}"}},
      {"what the rebels are",
       Asked,
       "bình loạn là/nghĩa, bình loạn ~ liên quan, bình loạn ~ để làm",
       {"Bình Loạn là cả thiên hạ cùng đánh thủ lĩnh giặc: ai đánh góp cũng có quà, ngài cũng thế. "
        "{rebels now}"}},
      {"soldiers for a hero",
       Asked,
       "nên/phải cầm/dẫn/đem/mang/dùng quân/lính/loại gì/nào, cầm/dẫn quân/lính gì/nào, "
       "hợp quân/lính gì/nào, hợp với quân/lính gì/nào, cho ~ cầm quân/lính gì/nào",
       {"{soldiers for hero}"}},

      {"in the arena",
       Asked,
       "bạn ~ ghi danh võ đài, bạn ~ vào/đấu/đánh/dự võ đài, võ đài ~ có bạn",
       {"{in arena}"}},
      {"army of the arena",
       Asked,
       "đội hình/quân ~ võ đài, võ đài ~ đội hình/quân, "
       "võ đài ~ xếp/dùng/đem ~ đội/quân/lính/tướng, xếp/dùng/đem ~ quân/lính ~ võ đài, "
       "thắng ~ võ đài, võ đài ~ sao/cách/để thắng",
       {"Đội quân của Võ đài xếp riêng, không hao quân trong trại: ngài mở Thi tài, Võ đài, bấm "
        "Đội quân, Sắp đội hình rồi Tự xếp. Thua ai thì xem họ dùng quân gì mà đổi loại khắc nó."}},
      {"guilds at war",
       Asked,
       "hội nào ~ tham/dự/ghi/đánh/vào ~ loa, loa ~ hội nào ~ tham/dự/ghi/đánh/vào, "
       "những hội nào, loa ~ mấy/bao hội, loa ~ bao nhiêu hội",
       {"{guilds at war}"}},
      {"way to the war",
       Asked,
       "muốn ~ đánh/vào/dự/gia/ra ~ cổ loa, làm sao ~ vào/dự/gia/đánh ~ cổ loa, vào hội ~ cổ loa, "
       "cổ loa ~ muốn/sao ~ vào/dự/gia, cổ loa ~ cần hội, không/chưa có hội ~ cổ loa",
       {"{way to war}"}},
      {"coming of Trung Nhi",
       Asked,
       "trưng nhị ~ tới/đến/về, tới/đến/về ~ trưng nhị",
       {"{Trung Nhi}"}},
      {"what to buy for war",
       Asked,
       "mua gì ~ trận, trận ~ mua gì/món, mua món nào ~ trận",
       {"Sâm với Cổ vũ trước ngài ạ: mua bằng chiến công, mà tiêu chiến công không tụt hạng. Đông "
        "địch trên ngả thì thêm Xạ tiễn."}},
      {"fetching spoils",
       Asked,
       "giữ ~ thành ~ thưởng, chưa/không ~ nhận/chia/có/được thưởng, "
       "loa/đàm ~ nhận/thưởng ở/đâu/sao, loa/đàm ~ thưởng nhận, thưởng ~ loa/đàm ~ đâu/nhận",
       {"Hết trận là thưởng về tận tay, ngài không phải đi nhận ở đâu cả. Được những gì thì Hòm "
        "thư ghi lại."}},
      {"where to recruit",
       Asked,
       "tuyển ở đâu/nhà, tuyển ~ ở đâu, tuyển chỗ nào",
       {"Quân nào cũng tuyển ở Doanh trại, học luyện xong là có tên trong ấy. {barracks}"}},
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
       "nghỉ ~ thách đấu, nghỉ ~ võ đài, chờ ~ thách đấu, thách đấu ~ nghỉ/chờ, "
       "võ đài ~ nghỉ/chờ, vòng loại ~ nghỉ/chờ",
       {"Đánh xong mỗi trận ở Võ đài thì quân nghỉ một lúc. Vội thì ngài trả ngọc để khỏi chờ."}},
      {"cheering in the arena",
       Asked,
       "khích lệ ~ võ đài, võ đài ~ khích lệ",
       {"Vào vòng 64 rồi thì trước giờ đấu ngài bấm Khích lệ ở cặp của mình. Mỗi kỳ chỉ một lần, "
        "vòng càng muộn càng thêm nhiều."}},
      {"founder of his land",
       Asked,
       "chủ tướng ~ là ai, chủ tướng ~ bao giờ/khi/về/mời/ở, mời chủ tướng, thẻ ~ chủ tướng",
       {"{founder}"}},
      {"keeping the camp",
       Asked,
       "giữ trại, mất trại, chung tượng/kỵ/bộ/đao binh, chung cung thủ",
       {"Hậu cần ở lại giữ trại mà để mất trại thì cả đạo quân phải lui. Cho dẫn chung một loại "
        "quân với Trung quân thì cùng ra đánh, quân đông hơn: chung được thì nên chung."}},
      {"few elephants",
       Asked,
       "voi ~ dẫn được/có, dẫn ~ con ~ voi, voi ~ chỉ dẫn",
       {"Một voi chiếm năm suất, một kỵ binh hai, nên tướng dẫn được ít con hơn. Tướng lên cấp là "
        "thêm suất."}},
      {"goods on the tiles",
       Asked,
       "giày thần, giày ~ làm/dùng/là/sao, dùng giày, khóa đồng, khóa để/dùng, dùng khóa, "
       "dùng lá ngón",
       {"Đồ ấy dùng ở Thanh Đàm: Giày đưa ngài tới ngay một ô của phe mình, Lá ngón làm yếu, Khóa "
        "giữ chân quân địch ở ô kề bên, Sâm thì hồi sức."}},
      {"tiles of merit",
       Asked,
       "ô nào ~ công/nên/quý/tốt/nhiều, chiếm/giữ ô nào, "
       "thanh đàm ~ chiếm/giữ/đánh ~ đâu/gì/nào ~ trước/công/tốt, kho lương ~ thanh đàm, đài gác, "
       "bến thuyền",
       {"Ở Thanh Đàm thì Kho lương quý nhất, rồi đến Đài gác với Bến thuyền: đứng giữ ở đấy thì cứ "
        "một lúc lại có chiến công. Giữ Đài gác thì cả phe còn khỏe thêm."}},
      {"waiting on the tiles",
       Asked,
       "quân ~ đi ~ chậm, thanh đàm ~ chờ ~ lâu/sao, sao ~ phải chờ ~ đi/ra",
       {"Ở Thanh Đàm mỗi lần ra quân phải chờ một lúc. Vội thì ngài trả thêm để khỏi chờ, hay dùng "
        "Giày mà sang ngay ô khác."}},
      {"coming early",
       Asked,
       "vào sớm, vào trước ~ phút/giờ/không, đến sớm, cổng ~ mở",
       {"Cổng Cổ Loa mở trước giờ đánh năm phút. Vào sớm thì ngài xem lại đội quân với chọn ngả "
        "trước, khai chiến rồi vào vẫn được."}},
      {"hours that clash",
       Asked,
       "trùng giờ/nhau/lịch, cùng giờ, kịp không, có kịp",
       {"Trận Cổ Loa tới lúc {war}, tám phút là xong. {arena}"}},
      {"before the night",
       Asked,
       "trước khi/lúc nghỉ/ngủ/tắt/thoát/off, sắp/đi ngủ ~ gì",
       {"Trước lúc nghỉ ngài cho thợ xây việc lâu nhất, tiêu bớt vàng với lương, rồi vào Đối thủ, "
        "Bố phòng xem quân canh đã đủ chưa."}},
      {"best of the guild",
       Asked,
       "trong hội ~ ai ~ nhất, ai ~ trong hội ~ nhất, ai mạnh/giỏi nhất hội, "
       "hội mình/ta ai mạnh/giỏi/khỏe, ai mạnh/giỏi/khỏe nhất hội",
       {"{best of guild}"}},
      {"how much to give",
       Asked,
       "góp ~ bao nhiêu/mấy ~ ngày, góp được bao/mấy, góp tối đa, mỗi ngày góp",
       {"Góp bao nhiêu cũng được ngài ạ, không có hạn. Góp món lớn một lần thì được nhiều điểm hơn "
        "góp lẻ."}},
      {"place of a hero",
       Asked,
       "đứng ~ đội hình, đứng ở đâu ~ trận, nên đứng/để/đặt/xếp ~ vị/chỗ/đâu/hàng, "
       "đứng/để/đặt/xếp vị trí nào, đứng/đặt/xếp chỗ nào, đứng/để ở vị trí, vị trí nào",
       {"Người mạnh nhất đứng Tiên phong vì gặp địch trước tiên, người nuôi tốn công mà yếu thì để "
        "Trung quân. Ngài bấm Sắp đội hình, Tự xếp là xong. Đi đầu bây giờ nên là {best hero}."}},

      // Whether he is strong enough himself.
      {"ready",
       Asked,
       "không/chưa vào ~ võ đài/loa/đàm/loạn, võ đài ~ cấp mấy, bình loạn ~ cấp mấy, "
       "đủ/mạnh ~ thanh đàm, mạnh/đủ ~ cổ loa, vào thanh đàm được, thanh đàm ~ cấp mấy, "
       "cổ loa ~ được chưa, vào cổ loa được, đủ ~ công thành, vào được cổ loa, cổ loa cần cấp, "
       "cổ loa ~ cấp mấy, cấp mấy/bao ~ thanh đàm, cấp mấy/bao ~ cổ loa, "
       "đánh cổ loa được không/chưa",
       {"{ready}"}},
      {"arms in store",
       Asked,
       "đao/khiên/cung/ngựa/voi ~ chưa có lò/xưởng/trại, đao/khiên/cung/ngựa/voi ~ có sẵn, "
       "đao/khiên/cung/ngựa/voi ~ trong kho ~ dùng, sẵn/có ~ đao/khiên/cung ~ dùng được",
       {"Dùng được ngay ngài ạ: học phép luyện quân ấy ở Viện nghiên cứu rồi tuyển ở Doanh trại, "
        "kho có bao nhiêu món thì tuyển bấy nhiêu. Lò với xưởng chỉ để làm thêm."}},
      {"peasants or soldiers",
       Asked,
       "dân binh ~ khác ~ gì/nào, khác ~ dân binh",
       {"Dân binh có sẵn ở Thao trường mà yếu nhất. Lính thì học ở Viện nghiên cứu rồi tuyển ở "
        "Doanh trại, mỗi người một món binh khí, đánh khỏe hơn nhiều."}},
      {"better soldiers",
       Asked,
       "toàn dân binh, dân binh yếu, cần viện nghiên cứu, sao quân/lính ~ yếu, "
       "có/lấy/mở/tuyển lính/quân xịn/mới/khác/mạnh/giỏi/tốt, mở lính/quân, "
       "lính/quân ~ tốt/giỏi/mạnh/xịn/khỏe ~ xây/dựng/nâng/nhà, "
       "xây/dựng/nâng ~ có/được/tuyển/mở ~ lính/quân, lính/quân ~ hơn dân binh",
       {"Quân giỏi phải học ở Viện nghiên cứu, mục Quân sự, rồi tuyển ở Doanh trại. {way to "
        "soldiers}"}},
      {"weak heroes",
       Either,
       "yếu ~ mạnh lên, yếu ~ làm sao/gì, tướng mình/tôi/em/nhà ~ thì làm gì, thắng ~ thì nâng, "
       "sao mình/tôi/em ~ yếu, tướng ~ yếu/kém/lởm, tướng ~ mạnh lên/hơn/thêm, "
       "tướng ~ khỏe lên/hơn, mạnh lên ~ gì trước",
       {"{growth}"}},
      {"his stage",
       Asked,
       "phủ/cấp ~ nên/thì làm gì, phủ/cấp ~ rồi ~ làm gì, phủ ~ làm gì tiếp/nữa, tầm này ~ làm gì",
       {"{first building} {growth}"}},
      {"own place in war",
       Asked,
       "trận ~ tôi/mình/em ~ hạng/thứ mấy, tôi/mình/em ~ hạng/thứ mấy ~ trận",
       {"Ngài vào Thi tài, mở trận ấy, bấm Trận trước: ai được bao nhiêu chiến công đều ghi cả."}},
      {"his own strength",
       Asked,
       "tôi/mình/em ~ mạnh không/chưa, tôi/mình yếu, em yếu không/quá/thế/vậy, đủ sức/mạnh, "
       "tôi/mình ~ hạng mấy, mình/tôi ~ đứng thứ",
       {"{his own strength}"}},

      // Remarks, plans and courtesies: who makes them wants company, no instructions.
      {"how the war goes",
       Either,
       "trận này ~ thắng không, thắng hay thua, hội ~ đang thắng không, trận ~ sao rồi",
       {"Ngài vào Thi tài, mở trận ấy ra là thấy hai bên hơn kém thế nào."}},
      {"gratitude",
       Either,
       "cảm/cám ơn ~ đánh/đi cùng/chung, muốn/gửi/xin ~ lời cảm ơn, muốn cảm/cám ơn, xin cảm ơn",
       {"Ngài nhớ đến là tôi vui rồi, ơn huệ gì đâu.",
        "Láng giềng với nhau cả, ngài khách sáo quá."}},
      {"away",
       Either,
       "đi công tác, đi vắng, đi du lịch, vắng mấy/vài hôm/ngày",
       {"Ngài đi đường bình an nhé, thành có chạy đi đâu.",
        "Trước khi đi ngài tiêu bớt của trong kho cho yên lòng nhé."}},
      {"guarding for him",
       Either,
       "trông thành ~ giúp/hộ/giùm, giữ/canh thành giúp/hộ/giùm",
       {"Tôi không canh thay được ngài ạ. Ngài xếp quân ở Đối thủ, mục Bố phòng là yên tâm đi."}},
      {"mishaps",
       Either,
       "lỡ bán/nâng/dùng/xóa, lỡ ~ tiêu, tiêu hết",
       {"Tiếc nhỉ! Thôi, của đi thay người ngài ạ.",
        "Ai chẳng có lúc lỡ tay. Gom lại mấy hôm là đầy ngay."}},
      {"good wishes",
       Either,
       "^chúc ~ thắng/khỏe/lành/vui/may, ^mong bạn ~ thắng/khỏe",
       {"Đội ơn ngài! Tôi cũng chúc ngài được mùa, được trận.",
        "Quý hóa quá, chúc ngài và cả nhà vạn sự lành."}},
      {"sympathy",
       Either,
       "thương bạn, chia buồn, bạn có sao không, bạn ổn không, bạn có ổn, hỏi thăm bạn",
       {"Đội ơn ngài hỏi thăm, tôi vẫn khỏe như voi.",
        "Có người hỏi han là thấy nhẹ cả lòng. Tôi ổn mà ngài."}},
      {"no worry",
       Either,
       "^mình/tôi không sao, ^không có gì đâu, ^không có chi, ^không sao đâu, ^không sao$, "
       "^có gì đâu",
       {"Vâng, thế thì tôi yên lòng.", "Ngài rộng lượng quá."}},
      {"new in the guild",
       Told,
       "mới vào hội, mới gia nhập, mong ~ giúp đỡ/chỉ bảo/chỉ giáo",
       {"Mừng ngài về đây! Có gì ngài cứ hỏi, ở đây ai cũng dễ tính.",
        "Thêm người thêm vui! Vướng chỗ nào ngài cứ gọi tôi."}},
      {"busy",
       Told,
       "mẹ/vợ/chồng/sếp ~ gọi/mắng/cấm/đến, đang họp, trốn đã, sắp tắt máy, hết pin, pin yếu, "
       "tôi/mình/em/mai/nay bận, bận ~ không đánh/vào/chơi, cho tôi/mình/em nghỉ, xin nghỉ, "
       "đi ăn/tắm/học, đi đón con, đi công chuyện, đi có việc, có việc tí/chút, afk, treo máy",
       {"Ngài cứ lo việc nhà cho xong, thành có chạy đi đâu.", "Vâng, lúc nào về ngài gọi nhé.",
        "Ngài cứ đi đi, việc nhà là trước hết."}},
      {"hard days",
       Told,
       "mất việc, bị/đang/tôi/mình/em ốm, con ~ ốm, bị cảm, đau đầu, đi làm ~ mệt, mệt mỏi, "
       "buồn ngủ, thất tình, chia tay, nhà có tang, có chuyện buồn",
       {"Thương ngài quá. Ngài nghỉ ngơi cho khỏe, chuyện đánh trận để sau.",
        "Khổ thân ngài! Rồi đâu cũng vào đấy thôi."}},
      {"visits",
       Either,
       "ghé/sang thăm/chơi, sang thành/nhà mình/tôi/em, mời bạn sang/ghé/qua",
       {"Cửa nhà tôi lúc nào cũng mở, ngài ghé là có trà.",
        "Còn gì vui bằng! Xong vụ lúa này ta ngồi với nhau một bữa."}},
      {"his catch",
       Either,
       "nướng/câu cá, cá nướng, cá nhà/của bạn, đi câu",
       {"Cá tươi lúc nào cũng có, chỉ thiếu người ngồi ăn cùng thôi ngài."}},
      {"his pupils",
       Either,
       "học trò ~ bạn, lớp ~ của bạn",
       {"Lũ trẻ nghịch như quỷ mà sáng dạ lắm, nghe nhắc tới ngài là reo ầm lên."}},
      {"his forge",
       Either,
       "lò rèn ~ nhà/của bạn, lò nhà bạn, rèn cho mình/tôi/em",
       {"Lò còn đỏ lửa ngài ạ, dao cày cả xóm dùng đều ở đấy mà ra."}},
      {"his youth",
       Either,
       "vết thương ~ bạn, bạn ~ vết thương, hồi trẻ bạn, bạn ~ hồi trẻ, bạn ~ ngày trước",
       {"Trở trời mới nhức thôi ngài. Chuyện thời trẻ thì kể cả đêm chẳng hết."}},
      {"his birthday", Either, "sinh nhật bạn", {"Ngài nhớ cả ngày ấy cơ à? Đội ơn ngài!"}},
      {"birthday",
       Either,
       "sinh nhật, birthday",
       {"Mừng sinh nhật ngài! Chúc ngài thêm tuổi thêm phúc, đánh đâu được đấy."}},
      {"exams", Told, "sắp/đi/ôn/mai thi", {"Chúc ngài thi đâu đỗ đấy! Chuyện đánh trận để sau."}},
      {"loneliness",
       Told,
       "cô đơn, cần ~ người bạn, không/chẳng ai chơi, chơi một mình",
       {"Có tôi đây mà! Ngài buồn lúc nào cứ nhắn lúc ấy.",
        "Thế thì từ nay ngài có tôi rồi, đừng buồn nữa."}},
      {"family",
       Told,
       "con trai/gái mình/tôi/em, vợ/chồng mình/tôi/em, cả nhà mình/tôi/em",
       {"Nhà đông người thế là có phúc ngài ạ. Cho tôi gửi lời thăm cả nhà."}},
      {"age",
       Told,
       "mình/tôi/em ~ tuổi rồi, già rồi",
       {"Tuổi nào nghe trống trận cũng thấy ấm người ngài nhỉ."}},
      {"alarm",
       Told,
       "có giặc, giặc ~ đến/tới, địch ~ đến/tới rồi",
       {"Thế thì đánh trống lên! Ngài cho quân vào Bố phòng chưa?",
        "Cứ bình tĩnh ngài ạ, của quý thì cất vào Kho ngầm."}},
      {"heroes of old",
       Either,
       "biết/chuyện hai bà trưng, chuyện/trận bạch đằng, lịch sử việt/nước, thích lịch sử",
       {"Người xưa mỗi người một tài, nhờ các cụ mới có bờ cõi này ngài ạ.",
        "Chuyện ấy tôi nghe từ bé mà vẫn mê, kể mãi không chán."}},
      {"one mind",
       Told,
       "nói đúng, đúng/cũng thế/vậy, tôi/mình/em cũng hay, chí phải",
       {"Thế là hợp ý nhau rồi ngài nhỉ!", "Tôi biết mà, ngài với tôi nghĩ giống nhau."}},
      {"own elephants",
       Told,
       "mình/tôi/em/ta có voi!, mình/tôi/em/ta có đàn voi, mình/tôi/em/ta nuôi voi!, "
       "đàn voi ~ mình/tôi/em/ta",
       {"Đàn voi của ngài oai thật! Voi giẫm đao binh dễ như chơi, chỉ ngại cung thủ thôi.",
        "Ra trận có voi của ngài thì vững dạ rồi! Gặp cung thủ ngài nhớ giữ voi nhé."}},
      {"his elephants",
       Either,
       "voi ~ nhà bạn!, voi của bạn, voi bạn!, bạn có voi không!, bạn có voi chưa!, cho xem voi!",
       {"Con voi nhà tôi tên là Mốc, khỏe lắm, một bữa hết cả gánh mía.",
        "Voi tôi hiền như đất, chỉ mỗi tội hay ăn vụng lúa."}},
      {"his fields",
       Either,
       "ruộng ~ nhà bạn, ruộng của bạn, ruộng bạn, lúa nhà bạn, bạn ~ được mùa",
       {"Lúa nhà tôi đang trĩu bông, ngài ghé lúc nào cũng có cơm mới.",
        "Nhờ trời cũng khá ngài ạ, chỉ phải canh lũ chim sẻ."}},
      {"why fight",
       Asked,
       "sao ~ phải đánh, đánh giặc để/làm/được, xuất chinh để/được, đánh trận để/được",
       {"Giặc có lui thì dân mới yên mà cày cấy. Thắng ở Xuất chinh còn được vàng, lương với uy "
        "danh, đủ uy danh là lên chức."}},
      {"fight or build",
       Asked,
       "đánh/xây trước hay, đánh hay xây, xây hay đánh",
       {"Có xây mới có quân mà đánh. {task}"}},
      {"done already",
       Asked,
       "xây/dựng/nâng ~ rồi ~ làm gì, đã ~ rồi ~ làm gì, đã ~ xong ~ làm gì, đã ~ rồi ~ gì tiếp, "
       "trà/cơm/rượu ~ rồi ~ làm gì",
       {"{task}"}},
      {"feeding heroes",
       Asked,
       "tặng/mời/dâng/biếu trà, trà ~ tặng/mời/dâng/biếu, uống trà ở/thế/sao/kiểu, mầm cây, "
       "bồi dưỡng, cho tướng/ai uống/dùng/ăn, tướng uống/dùng/ăn, uống/dùng trà ~ đâu, "
       "trà/rượu ~ uống/dùng ở đâu, mời tướng trà/rượu/cơm",
       {"Ngài mở Tướng, chọn người ấy, chạm mầm cây cạnh thanh kinh nghiệm rồi mời trà, cơm hay "
        "rượu nếp."}},
      {"meals",
       Either,
       "bạn ăn ~ gì, ăn cơm với gì, tối/trưa/sáng nay ăn gì, uống cà phê, uống trà/nước/bia/rượu, "
       "đang ăn",
       {"Tôi thì cơm mới, cá kho với chén chè xanh là đủ.",
        "Nghe ngài nói mà tôi cũng thấy đói. Để tôi bắc nồi cơm đã."}},
      {"private numbers",
       Either,
       "link group/nhóm, nhóm zalo/chat, số điện thoại, bạn ~ facebook/zalo/fb, "
       "xin zalo/facebook/fb/số, cho ~ zalo/fb, tên thật",
       {"Mấy thứ ấy tôi không có, mà ngài cũng đừng cho ai trên này nhé. Cứ nhắn tôi ở đây."}},
      {"last battle",
       Told,
       "trận ~ vui/hay/căng/đã thật/quá/ghê, hôm nay căng, căng quá/ghê, trận vừa rồi/xong/qua, "
       "trận ~ hôm/tối qua, trận nãy!, trận lúc/hồi nãy, hôm qua/nay đánh ~ hay/vui/ghê/sướng, "
       "tối qua đánh, đánh hay lắm/quá/thật/ghê/thế, đấu hay/tiếp, đánh tiếp nhé/nha, "
       "lần sau ~ đấu/đánh/thắng, trận sau ~ phục thù/thắng, hẹn trận sau, hẹn ~ chiến trường, "
       "hẹn tái đấu",
       {"Trận ấy đáng nhớ thật! Lần sau ta lại ra trận cho vui.",
        "Được một trận ra trận ngài nhỉ. Hẹn lần sau, tôi mài gươm sẵn.",
        "Đánh thế mới bõ công nuôi quân. Lần tới ngài nhớ giữ sức nhé."}},
      {"memories",
       Asked,
       "bạn ~ nhớ ~ trận, còn nhớ trận, trận vừa rồi ~ thấy/hay, trận ~ hôm qua ~ thấy/hay",
       {"Trận nào ra trận ấy ngài ạ, tôi thích nhất tiếng trống thu quân.",
        "Vui chứ ngài, đánh xong ai cũng khản cả tiếng."}},
      {"plans",
       Either,
       "muốn đấu, đấu với bạn ~ lần/nữa/nhé, giúp/cùng ~ đánh thủ lĩnh, "
       "giúp/cùng ~ đánh boss/trùm/giặc, bạn ~ muốn cùng, hẹn ~ kỳ tới/sau, kỳ/lần sau ~ gặp, "
       "hẹn ~ võ đài, hẹn ~ cổ loa, hẹn ~ thanh đàm, hôm/bữa nào ~ nhé/nha/đi, khi/lúc nào rảnh, "
       "tối nay/mai ~ nhé/nha, ngày mai ~ nhé/nha, ^mai đánh/đấu/chơi ~ nhé/nha, "
       "cuối tuần ~ nhé/nha, có mặt nhé/nha, nhớ vào ~ nhé/nha, đông đủ nhé/nha, vào đông nhé/nha",
       {"Thế nhé! Ngài gọi một tiếng, rảnh tay là tôi ra.",
        "Nghe ngài rủ đã thấy vui rồi. Để tôi dặn người nhà trông voi.",
        "Được đấy ngài, càng đông càng vui."}},
      {"standing by",
       Told,
       "trả/báo thù cho/hộ, để tôi/mình/em đánh nó, đánh nó cho, xử nó/thằng",
       {"Ngài nghĩa khí quá! Dò kỹ rồi hãy đánh nhé.", "Có ngài đứng ra, ai cũng thấy vững dạ."}},
      {"given to the guild",
       Told,
       "vừa/mới/đã/nhớ góp, vừa đóng góp, góp điểm nhé/nha/đi",
       {"Hội có ngài là có phúc!", "Góp gió thành bão ngài nhỉ.", "Phải đấy, mỗi người một tay."}},
      {"weather",
       Told,
       "trời mưa/nắng/nóng/lạnh/rét/mát/đẹp, mưa to/quá/suốt/hoài, nắng quá/to/ghê, "
       "rét/lạnh quá/thế, nóng nực",
       {"Trời nào thì lúa nhà tôi cũng chịu được, chỉ thương mấy con voi.",
        "Ngài giữ sức nhé, để tôi pha ấm chè ngồi ngắm trời."}},
      {"going home",
       Either,
       "về quê chưa/ăn/chơi/đón/thăm, sắp/ăn/nghỉ tết, nghỉ lễ",
       {"Quê tôi ngay đây thôi ngài ạ. Ngài về thì cho tôi gửi lời thăm cả nhà.",
        "Cứ nghe mùi bánh chưng là tôi lại nhớ nhà."}},
      {"asking for a raid",
       Either,
       "giúp mình/tôi/em đánh/xử/phá, đánh/xử/phá/cướp giúp/hộ/giùm tôi/mình/em, "
       "đánh/xử nó giúp/hộ/giùm",
       {"Việc ấy phải tự tay mới hả ngài ạ. Trong Chiến báo có nút Báo thù.",
        "Tôi mà kéo quân sang là to chuyện. Ngài dò nó trước, thấy vừa sức hãy đánh."}},
      {"neighbours",
       Told,
       "rất vui được, vui được quen/gặp/biết, hân hạnh, mừng được, hàng xóm của bạn, là hàng xóm, "
       "cạnh/gần thành bạn, cạnh nhà bạn, cảm ơn ~ kết bạn, cảm ơn ~ làm quen, cảm ơn ~ chấp nhận",
       {"Tôi cũng mừng được biết ngài. Bán anh em xa mua láng giềng gần mà!",
        "Có ngài ở gần, cả xóm vui hẳn."}},
      {"no offence",
       Told,
       "đừng giận/buồn/trách, không giận, bỏ qua ~ nhé/nha, không cố ý, lỡ tay",
       {"Giận gì đâu ngài, đánh nhau xong lại là láng giềng.",
        "Chuyện trận mạc ấy mà, tôi có để bụng đâu."}},
      {"congratulations",
       Told,
       "mừng cho bạn, mừng bạn, chúc mừng nhé/nha, ^chúc mừng$",
       {"Đội ơn ngài! Vui này phải chia cho cả xóm.", "Ngài mừng cho là tôi vui gấp đôi."}},
      {"guild's victory",
       Told,
       "hoan hô, vất vả rồi, hội mình/ta ~ nhất rồi, hội mình/ta ~ thắng, hội ~ giữ/chiếm được, "
       "anh em ~ hay/giỏi/đỉnh, chúc mừng hội, chúc mừng cả hội",
       {"Công của mọi người cả! Phải mổ trâu khao quân thôi.", "Đánh trống mừng đi ngài ơi!"}},
      {"guild's defeat",
       Either,
       "hội mình/ta ~ thua, thua vì, mất cổ loa, mất thành rồi",
       {"Thua keo này bày keo khác, anh em còn đông là còn đánh.",
        "Tiếc thật! Lần sau ta ra đông hơn."}},
      {"quiet",
       Either,
       "mọi người đâu, còn/mỗi mình tôi, im ắng, vắng tanh/hoe/người, ngủ hết, "
       "ít người chơi/quá/thế, đông người ghê/quá/thế",
       {"Đông hay vắng thì vẫn có tôi đây. Voi nhà tôi thức khuya lắm.",
        "Mỗi người một việc, trống khai chiến nổi lên là đủ mặt ngay."}},
      {"old days",
       Told,
       "hồi trước/xưa, ngày xưa/trước, hồi ra game, chơi từ hồi, dạo trước",
       {"Thời nào vui thời ấy ngài ạ. Ngài kể chuyện hồi ấy đi.",
        "Nhắc chuyện cũ lại thấy bồi hồi. Hồi ấy ngài có ai đi cùng không?"}},
      {"back",
       Told,
       "về rồi đây, quay/vào lại rồi, xong việc rồi, tôi/mình/em đây rồi",
       {"Ngài về đúng lúc quá!", "A, ngài đây rồi! Cả xóm đang nhắc."}},
      {"late",
       Either,
       "chờ/đợi tôi/mình/em ~ phút/tí/chút/lát/xíu, chờ/đợi tí/chút/xíu, vào trễ/muộn, "
       "đến muộn/trễ",
       {"Ngài cứ thong thả, chưa ai trách đâu.", "Vâng, ngài cứ xong việc đã."}},
      {"missed",
       Told,
       "lỡ trận/mất, quên ghi danh, quên vào/mất/đánh, ngủ quên",
       {"Tiếc nhỉ! Tôi cũng hay quên, phải buộc chỉ vào tay voi cho nhớ.",
        "Thôi để trận sau ngài ạ, trận nào chẳng có trống gọi."}},
      {"near miss",
       Told,
       "suýt, tí/chút nữa là/thì, tiếc quá/thế/ghê",
       {"Tiếc đứt ruột! Lần sau thế nào cũng được.",
        "Thế là sát nút rồi ngài, cố thêm tí nữa thôi."}},
      {"rare heroes",
       Told,
       "quay/mời/mộ mãi, khó kiếm/ra, mãi không ra",
       {"Tôi cũng mời mỏi tay mới được một người đấy.",
        "Người tài hay giấu mặt ngài ạ. Cứ gom thẻ dần, thế nào cũng gặp."}},
      {"fortune",
       Told,
       "hên/đen/xui/may quá/thế/ghê",
       {"Có hôm may hôm rủi ngài ạ.", "Trời cho ai nấy nhận thôi ngài."}},
      {"cheers",
       Told,
       "cố/xông/tiến lên, quyết thắng, lên nào, ^lên lên, máu lửa, chiến thôi, quẩy",
       {"Xông lên ngài ơi!", "Trống đâu, đánh to lên!", "Có khí thế là thắng một nửa rồi!"}},
      {"feats",
       Told,
       "vẫn thắng, được phong ~ rồi, sắp lên phủ, sắp lên tướng phủ, mua/quay được, để dành được, "
       "nghiên cứu xong, thắng ~ trận liền, thắng liền, vừa/mới xây xong, vừa/mới nâng, lọt vào, "
       "vào vòng ~ rồi, vào chung kết, vừa/mới ~ lên phủ, mãi mới đủ/được/xong, "
       "cuối cùng cũng đủ/được/xong",
       {"Chúc mừng ngài! Có công mài sắt có ngày nên kim.", "Giỏi quá, cả xóm được thơm lây!"}},
      {"awe",
       Told,
       "sợ thật/quá, ghê/kinh/khiếp thật, khiếp/kinh/mạnh/khủng quá, mạnh/khủng thế",
       {"Nhìn mà nể! Nhưng núi cao còn có núi cao hơn ngài ạ.",
        "Người ta cũng từ một mái nhà tranh mà lên thôi."}},

      // Between him and the others.
      {"places of the formation",
       Asked,
       "phong/dực/cần/quân là gì, phong/dực/cần để làm, trung quân để làm, "
       "tiên phong ~ khác ~ gì/nào, hậu cần ~ khác ~ gì/nào, trung quân ~ khác ~ gì/nào, "
       "dực ~ khác ~ gì/nào",
       {"Tiên phong đi đầu, gặp địch trước tiên. Tả dực, hữu dực ra đánh hoặc mai phục, Hậu cần "
        "giữ lương, Trung quân vào trận sau cùng."}},
      {"sorties",
       Asked,
       "xuất kích, hậu cần ~ voi/dẫn/đánh/ra, chung một/loại quân, voi ~ đi chung, quân ~ đi chung",
       {"Xuất kích là ra đánh ngay, còn mai phục là nấp sẵn đánh trước một đòn: hai cánh chọn được "
        "cả hai. Hậu cần muốn xuất kích thì phải dẫn chung một loại quân với Trung quân. "
        "{sortie}"}},
      {"company",
       Either,
       "bạn ~ rảnh ~ đánh/đi/vào, cùng đánh/đi ~ không, cho em/mình/tôi theo, đi/đánh cùng/chung, "
       "^chờ mình$, ^chờ tôi$, chờ mình/tôi với/nhé, đợi mình/tôi, rủ đi/bạn, cùng nhau đánh/đi, "
       "liên minh đánh, đánh ~ với mình/tôi không, đi với mình/tôi",
       {"Ngài cứ đi trước cho kịp, rảnh tay là tôi theo.",
        "Được đấy, ngài đi trước, tôi xếp quân rồi ra ngay."}},
      {"peace",
       Either,
       "còn muốn/dám đánh/thử, định/sẽ đánh tôi/mình/em/ta, "
       "bạn ~ còn/có/sắp/định đánh tôi/mình/em/ta ~ không/nữa/à, bạn ~ định đánh/sang, "
       "đánh mình/tôi à, đừng đánh/cướp/dò/phá, giảng/làm/cầu hòa, hòa nhé/nha/đi/không, "
       "đình chiến với/nhé/nha/đi/không, liên/đồng minh, tha cho, không đánh nhau",
       {"{peace}"}},
      {"goodbye",
       Told,
       "tạm biệt, lại gặp nhé/nha, hẹn gặp lại, đi/chúc ngủ, nghỉ/off/out/thoát đây, ngủ ngon, "
       "bye, pp, đi làm đây, mai gặp, bb, g9, nghỉ nhé, nghỉ chơi đây, thôi nghỉ",
       {"Ngài nghỉ nhé, mai lại gặp.", "Chào ngài, hẹn gặp lại."}},
      {"doing",
       Asked,
       "hôm nay bạn ~ nào/sao, dạo này ~ gì/nào/sao, bận gì, bạn rảnh không, bạn có rảnh, "
       "đang làm gì, khỏe không, ăn cơm/gì/tối/trưa/sáng chưa, ăn/ngủ chưa, thế nào rồi",
       {"Tôi vẫn khỏe, đang trông mấy con voi ăn mía. Còn ngài?",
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
      {"making gifts",
       Asked,
       "tặng/gửi quà ~ nào/đâu/sao/gì",
       {"Quà thì tặng được cho đồ đệ: ngài chạm chân dung mình, vào Bằng hữu, mục Sư đồ."}},
      {"offer",
       Either,
       "cần gì cứ, cần gì thì gọi/nhắn/bảo, tặng/biếu/giúp bạn, cho bạn ít/chút/mượn/vay, "
       "gửi bạn ít, bạn cần gì/giúp, bạn có cần gì/giúp, bạn thiếu gì, "
       "cần mình/tôi/em đánh hộ/giúp, đánh hộ cho, tặng quà cho bạn",
       {"Ngài có lòng quá! Tôi đủ cả rồi, lúc nào cần tôi gọi ngài ngay.",
        "Quý hóa quá! Ngài có lòng thế là tôi vui rồi."}},
      {"misunderstood",
       Either,
       "trả lời linh tinh, trả lời sai/gì, nói linh tinh, không phải ~ hỏi, hỏi cái khác, "
       "không đúng, sai rồi, tôi/mình/em không hiểu, không liên quan, hỏi một đằng",
       {"Tôi nghe nhầm rồi, ngài bỏ qua cho. Ngài hỏi lại ngắn thôi, như “ngựa ở đâu” hay “làm gì "
        "tiếp”."}},
      {"insult",
       Either,
       "^ngu, ngu thế/quá/vậy/như/vãi, đồ/bạn/sao/bot/máy ngu, "
       "đồ lười/ngốc/gà/hèn/tồi/điên/bot/máy, wtf, ^ngốc quá$, ^ngốc thế$, bạn ngốc quá/thế, "
       "ngốc thật/nghếch, thằng ngốc, lêu lêu, óc chó/lợn, im đi/mồm, câm mồm, biến/chết/cút đi, "
       "gà quá/thế/vãi, điên à, dở hơi, mất dạy, vô dụng, ghét, dm, đm, đkm, vl, vcl, khốn nạn, "
       "bố láo, đồ/quân lừa đảo, ^lừa đảo, cút!, láo!",
       {"Nóng quá hỏng việc ngài ạ. Uống chén chè xanh cho mát đã.",
        "Ngài mắng thì tôi nghe, gió thoảng qua tai thôi.",
        "Thôi mà ngài, tắt lửa tối đèn còn có nhau."}},
      {"teachers",
       Either,
       "sư phụ, đồ đệ, bái sư, đệ tử, làm thầy",
       {"Người từ cấp 8 nhận người dưới cấp 8 làm đồ đệ, cách vài giờ lại tặng quà được. Ngài chạm "
        "chân dung mình, vào Bằng hữu, mục Sư đồ."}},
      {"guild coins",
       Asked,
       "xu hội để/dùng/làm/là, dùng/tiêu xu hội",
       {"Xu hội đổi đồ ở Bang hội, mục Cửa hàng hội. Đem điểm góp vào Nghiên cứu của hội thì có "
        "xu."}},
      {"guild's use",
       Asked,
       "vào hội ~ được/có gì, vào hội làm/để, có nên vào hội, hội để làm gì, hội có lợi",
       {"Có hội thì được ra trận Cổ Loa, có Cửa hàng hội, mà nghiên cứu của hội làm quân mình mạnh "
        "thêm."}},
      {"approval",
       Either,
       "chưa nhận, chưa được nhận, chờ ~ nhận, chưa/ai/chờ duyệt, duyệt đơn/cho, đơn ~ duyệt",
       {"Đơn gửi rồi thì ngài chờ một lát, hội còn chỗ là nhận thôi."}},
      {"serving guild",
       Asked,
       "làm gì cho hội, vào/có hội rồi ~ gì, hội ~ nhận ~ rồi ~ gì",
       {"Ngài mở Bang hội, mục Đóng góp, mỗi ngày góp một ít. Được điểm thì đem vào Nghiên cứu: "
        "hội mạnh lên, ngài thì có xu hội mà đổi đồ."}},
      {"which guild", Asked, "vào/xin hội nào, vào hội gì, chọn hội nào", {"{room}"}},
      {"room",
       Either,
       "bị đuổi khỏi hội, cần/nhận/tuyển người, hội có bao nhiêu, hội có mấy, "
       "hội mình có bao nhiêu, hội mình có mấy, hội đông không, còn chỗ/slot/nhận, "
       "nhận thêm/mình/tôi/em, tuyển thành viên, tuyển mem, cho/mời/kéo vào hội, "
       "cho mình/tôi/em/anh vào, vào hội được/với/bạn, xin vào/hội, hội nào nhận/còn/tuyển, "
       "gia nhập, tìm một hội, tìm/cần hội, chưa có hội, hội nhận/đầy, đủ người chưa, "
       "hội ~ thiếu người, hội nào đang tuyển/nhận/cần",
       {"{room}", "Hội nào còn chỗ thì bảng Bang hội ghi cả. {room}"}},
      {"leaving guild",
       Either,
       "rời/thoát/bỏ/out/đổi/chuyển hội, ra khỏi hội",
       {"Ngài mở Bang hội, có nút Rời hội. Rời rồi thì mất điểm đóng góp đấy.",
        "Nút Rời hội ở ngay trong Bang hội. Ngài nghĩ kỹ nhé, điểm đóng góp sẽ mất."}},
      {"champion",
       Asked,
       "võ đài ~ vô địch/nhất/đầu/quán, ai ~ võ đài, quán quân, vô địch võ đài, mạnh nhất võ đài, "
       "đấu trường ~ ai, ai ~ đấu trường, ai vô địch, vô địch ~ kỳ",
       {"{champion}", "Bảng vàng ở Võ đài ghi cả ngài ạ. {champion}"}},
      {"becoming deputy",
       Asked,
       "làm/lên/thành/phong ~ phó hội, làm/lên/thành/phong ~ phó",
       {"Phó hội trưởng là do hội trưởng phong. Ngài góp công đều rồi ngỏ lời với người ấy."}},
      {"guild leader",
       Asked,
       "ai chỉ huy, có/gồm những ai, hội trưởng/phó, trưởng/chủ/phó hội, ai đứng đầu hội, "
       "đuổi ~ hội",
       {"{president}", "{president} Ai giữ chức gì thì Bang hội, mục Hội viên ghi cả."}},
      {"best guild",
       Asked,
       "hội nào mạnh/nhất/top/to/xịn/ngon, hội mạnh nhất, hội nào đứng đầu, top hội",
       {"Uy danh cao nhất là hội {best guild}.",
        "Bảng Bang hội đang xếp hội {best guild} đứng đầu."}},
      {"choosing roads",
       Either,
       "mình/ta/tôi/em/ai/hội giữ/ra/đi/đánh đường/ngả nào, chia đường/ngả",
       {"Ngài thích ngả nào thì nhận trước đi, ngả nào thiếu người tôi ra ngả ấy.",
        "Cứ chia đều ba ngả thôi. Ngài mạnh thì ra ngả đông địch nhất."}},
      {"sharing the roads",
       Either,
       "ai giữ/ra/đi/đánh đường/ngả/trại, ngả/đường ~ ai giữ/ra/đi/đánh, "
       "mình/tôi/em giữ/ra/đi đường/ngả/trại, để tôi/mình/em giữ",
       {"Ai vào trước thì nhận trước. Ngả nào núng, ngài hô một tiếng là cả hội dồn sang.",
        "Được đấy ngài, anh em chia nhau ra, đừng để hở ngả nào."}},
      {"holder",
       Asked,
       "ai giữ, ai đang giữ, giữ được thành, hội nào giữ/chiếm/thắng, hội nào đang giữ, "
       "cổ loa của ai/hội, chủ cổ loa, ai chiếm cổ loa, ai thắng ~ cổ loa, cổ loa ~ ai thắng",
       {"Cổ Loa đang về tay hội {holder}.", "Hội {holder} đang giữ Cổ Loa ngài ạ."}},
      {"own guild",
       Asked,
       "^ở hội nào, hội bạn tên/là, hội của bạn, bạn ở hội, bạn hội nào, tên hội, hội gì, "
       "có/vào hội chưa, hội mình tên",
       {"{own guild}", "Ngài hỏi hội tôi à? {own guild}"}},
      {"strongest",
       Asked,
       "ai là người mạnh/giỏi, ai mạnh/khỏe/nhất/top/giỏi/bá, ai đứng đầu, top 1, "
       "mạnh nhất là ai, ai là số một, đại gia, cao thủ",
       {"Uy danh cao nhất bây giờ là {strongest}.", "Bảng Đối thủ xếp {strongest} đứng đầu đấy."}},
      {"target",
       Either,
       "đánh/cướp ai, đánh thằng/người/nhà nào, cướp nhà nào, ai dễ đánh, ai yếu, tìm người đánh, "
       "cướp của ai, đối thủ nào",
       {"{target}", "Để tôi nghĩ xem. {target}"}},
      {"end of the qualifying",
       Asked,
       "vòng loại ~ mở/sắp/bắt, vòng loại ~ lâu/giờ/hết/xong/phút, vòng loại ~ khi/lúc nào, "
       "lâu/giờ/nào ~ vòng loại",
       {"{qualifying}"}},
      {"qualifying",
       Asked,
       "thách đấu ~ lần, điểm võ đài, vòng loại/64, vòng sáu tư, vòng sáu mươi tư, "
       "võ đài ~ mấy/bao nhiêu trận, võ đài ~ thua/điểm",
       {"Vòng loại thì ngài cứ bấm Thách đấu: thua cũng được điểm, thắng được nhiều hơn. Hết giờ, "
        "64 người nhiều điểm nhất đi tiếp."}},
      {"challenge",
       Either,
       "trả thù bạn, tuyên chiến, hỏi tội, thanh toán bạn, tôi/mình/tao sẽ đánh, thách đấu, solo, "
       "pk, tao đánh mày, đánh nhau không, ^đấu không, bạn/có đấu không, so tài",
       {"Muốn thử sức thì có Võ đài ngài ạ, còn tôi xin hàng trước.",
        "Tôi già rồi, ngài lên Võ đài mà tìm người vừa sức."}},
      {"machines",
       Either,
       "offline, cần/mất/rớt mạng, lag, giật/nặng quá, bug, bị/báo lỗi, lỗi rồi/game, admin, gm, "
       "nhà phát hành, hao/tốn pin, nóng máy, văng game, bị văng, khóa acc/nick, "
       "không vào được game",
       {"Chuyện máy móc thì tôi chịu, tôi chỉ rành ruộng với voi.",
        "Cái ấy ngoài tầm của tôi rồi, ngài thử mở Cài đặt xem."}},
      {"soldiers cost",
       Asked,
       "tuyển/luyện/mộ quân/lính ~ mất/tốn/giá, quân/lính ~ tốn/giá ~ gì/nhiêu",
       {"Tuyển quân tốn dân binh, khí giới, lương với vài lượt hành quân, không mất vàng."}},
      {"loss",
       Either,
       "ai vừa đánh, ai đánh tôi/mình/em, ai cướp/lấy, mất vàng/lương/sạch, lấy vàng của, "
       "lấy mất, mất hết vàng/lương/của",
       {"Ngài mở Đối thủ, Chiến báo: ai đến lấy gì đều ghi cả.",
        "Chiến báo ở Đối thủ ghi rõ trận nào mất gì, ngài xem ở đấy."}},
      {"really",
       Either,
       "^thật không/à/hả/sao/chứ, ^thiệt, ^có thật, ^chắc không/chưa, ^really, ^thế á, "
       "^thế/vậy à$, ^vậy hả$",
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
       "kết bạn ở đâu, kết bạn thế nào, kết bạn kiểu gì, kết bạn sao, cách kết bạn, "
       "làm sao ~ kết bạn, thêm bạn",
       {"Ngài chạm tên người ấy trong Trò chuyện rồi bấm Kết bạn. Bạn rồi thì thấy ở Bằng hữu, sau "
        "chân dung ngài."}},
      {"ties of heroes",
       Asked,
       "liên kết của, liên kết ~ ai/gì/sao, liên kết tướng, tướng ~ liên kết, kết nghĩa tướng, "
       "tướng ~ kết nghĩa",
       {"Tướng kết nghĩa với nhau, cùng dưới trướng ngài thì mạnh thêm. Ngài mở Tướng, chọn người, "
        "vào Liên kết mà xem."}},
      {"friend",
       Either,
       "kết bạn/nghĩa, làm bạn với/nhé/đi/không, làm quen, làm anh em",
       {"Quý hóa quá! Ngài chạm tên tôi ở đây, bấm Kết bạn, tôi nhận ngay.",
        "Còn gì bằng! Ngài chạm vào tên tôi rồi bấm Kết bạn nhé."}},
      {"who",
       Asked,
       "^là ai, who are you, là bot/máy, người thật, người hay máy, ^bot, bạn/mày/ông là ai, "
       "ai đây, tên gì, tên là gì, trả lời tự động, toàn bot, gpt",
       {"Tôi là {his name}, người của trò chơi này. Chuyện dựng thành đánh giặc thì ngài cứ hỏi.",
        "{his name} đây, người của trò chơi này đấy, ngài hỏi chuyện dựng thành đánh giặc thì tôi "
        "đáp được."}},
      {"where",
       Asked,
       "bạn ~ phe/nước/tỉnh nào, ^bạn/ông/mày/em/cậu ở đâu, nhà/thành bạn ở, quê bạn/ở/đâu, "
       "bạn quê, đến từ đâu, người ở đâu, bạn sống/đang ở, ^ở đâu đấy/thế/vậy, ^ở đâu$",
       {"{his home}"}},
      {"self",
       Either,
       "gái hay trai, bạn thích, anh/em/người yêu, yêu bạn/không/tôi/mình/em, đẹp trai, xinh, "
       "nam hay nữ, trai hay gái, có/lấy vợ/chồng, nhớ tôi",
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
       "ít/xin/mượn ngựa/voi",
       {"Voi ngựa không dắt sang được ngài ạ. Nuôi ở Trại ngựa với Trại voi, hay mua ở Chợ, mục "
        "Kho tàng."}},
      {"begging",
       Either,
       "ai có/còn/cho/dư gạo/lương/vàng/ngọc/đá/sắt/tiền/thóc, "
       "xin ít/tí/chút/vàng/ngọc/lương/tiền, cho vàng/ngọc/lương/vay, cho ít/mình vàng, "
       "tặng mình/tôi/em, gửi/chuyển/mượn vàng, mượn quân, mượn/vay ít/tí/tạm",
       {"Kho tôi cũng vơi lắm ngài ơi. Ngài nâng Phường nghề với Đồng ruộng, của về đều lắm.",
        "Của cải trong kho tôi không gửi sang được. Ngài ghé Quà ở mép phải màn hình xem."}},

      {"winning the castle",
       Asked,
       "để/sao/cách/muốn ~ thắng ~ cổ loa, cổ loa ~ sao/cách/nào ~ thắng",
       {"Hội đánh thì phá thành: sinh lực thành về 0 là thắng. Hội giữ thì chặn các ngả cho hết "
        "tám phút. Ngài ra ngả nào địch đông mà phe mình ít."}},
      {"winning wars",
       Asked,
       "thanh đàm ~ thắng, thắng thanh đàm",
       {"Hết giờ, phe nhiều chiến công hơn thì thắng Thanh Đàm: chiếm ô, hạ voi trận, giữ kho "
        "lương, đài gác, bến thuyền đều được."}},
      {"going out to war",
       Asked,
       "xuất chiến, dự bị, ở lại ~ khác, không gọi ~ về, gọi quân về",
       {"Ở Cổ Loa bấm Xuất chiến là quân ra ngả ấy, tự tiến, không gọi về được: thua hay đi hết "
        "ngả thì mới chọn lại. Quân dự bị là những đội đang chờ ở trại."}},
      {"strength in war",
       Asked,
       "sinh lực, hồi sức",
       {"Sinh lực là phần quân còn đánh được trong trận, mất quân thì giảm. Ở Cổ Loa dùng Sâm Ngọc "
        "Linh, ở Thanh Đàm dùng Nhân sâm là hồi ngay."}},
      {"why back in camp",
       Asked,
       "quân ~ về trại, bị/lại về trại/thành, quân ~ về thành, lại ra giữ, lượt ra giữ, "
       "chờ ~ ra giữ thành",
       {"Thua thì quân về trại nghỉ một lúc rồi ra lại được. Chặn xong cửa trại địch thì quân cũng "
        "về, lại còn thêm chiến công."}},
      {"hard blows",
       Asked,
       "đòn hiểm, tăng sức",
       {"Tăng sức ở Bình Loạn là mua thêm sát thương hay đòn hiểm, dùng tới hết trận ấy. Trúng đòn "
        "hiểm thì sát thương gấp đôi."}},
      {"coming of the rebels",
       Asked,
       "giặc ~ kéo tới, giặc ~ ở lại, giặc ~ rút, trống rồi ~ gì, giờ/lúc/nào ~ thủ lĩnh, "
       "thủ lĩnh ~ giờ/nào/lâu",
       {"{rebels now}"}},
      {"calling the rebels' chief",
       Asked,
       "gọi ~ thủ lĩnh, trống ~ thủ lĩnh, người báo động",
       {"Ai đánh trống trước thì gọi được thủ lĩnh giặc ra, được thưởng xu Bình Loạn với một Thư "
        "mời. Rồi cả vùng cùng đánh, ai góp sức cũng có quà."}},
      {"blows at the rebels",
       Asked,
       "chờ/nghỉ 3/ba phút, quân ~ đang nghỉ, thủ lĩnh ~ chờ/nghỉ/tiếp, "
       "không đánh được ~ lĩnh/boss/trùm/loạn, mấy/bao lần ~ giặc/loạn, "
       "giặc/loạn/lĩnh ~ mấy/bao lần, giặc/loạn/lĩnh ~ bao nhiêu lần",
       {"Thủ lĩnh giặc còn đứng thì ngài đánh bao nhiêu lần cũng được, mỗi lần nghỉ ba phút. "
        "{rebels}"}},

      // What is only told.
      {"holding the castle",
       Asked,
       "giữ thành ~ được/có gì, giữ cổ loa ~ được/có gì, thêm quân giữ/đánh",
       {"Hội giữ Cổ Loa thì trận nào cũng được ra, khỏi ghi danh, quân giữ thành lại đông thêm một "
        "phần năm. Giữ được tới hết trận là có thưởng bên thắng."}},
      {"taking the castle",
       Asked,
       "phá thành cổ loa, phá thành thế/sao, thành ~ máu, thắng cổ loa thế/sao/kiểu, "
       "sao ~ thắng cổ loa, sao ~ thắng được hội, chiếm cổ loa thế/sao",
       {"Ở Cổ Loa quân đánh tới chân thành thì thành tổn hại. Thành vỡ trước lúc hết giờ thì hội "
        "nhiều chiến công nhất vào giữ, không vỡ thì hội cũ giữ tiếp."}},
      {"losing",
       Either,
       "sao ~ thua, thua dù/mà, không đánh lại, đánh không nổi/lại, thua hoài/mãi/suốt, "
       "sao/bị/toàn/cứ/vẫn/mà thua, không/cho/để/khó/đánh thắng, cách đánh, "
       "ải/trận/đồn/trại ~ khó quá/thế/ghê, mãi không qua, không qua được, qua ải, đánh mãi, "
       "làm sao thắng",
       {"Ngài đọc lại Chiến báo xem thua ở cánh nào, rồi đổi loại quân cánh ấy.",
        "Bổ sung quân cho đủ đã, rồi xem quân mình có bị khắc không."}},
      {"tips",
       Either,
       "dạy ~ đánh/trận/binh, cách dùng/cầm binh/quân, khuyên tôi/mình/em/ta điều, "
       "dặn gì/dò/tôi/mình/em/ta, tips, tip/mẹo chơi, kinh nghiệm chơi, bí quyết/kíp, "
       "chiến thuật, mẹo gì/hay/cho, có/chỉ/vài mẹo, lời khuyên, khuyên em/mình/tôi gì, "
       "quan trọng nhất/là",
       {"Mẹo của tôi: thợ đừng để rảnh, lượt hành quân đừng để đầy, rương Hằng ngày thì ngày nào "
        "cũng mở.",
        "Trước lúc nghỉ thì cho thợ xây việc lâu nhất, sáng ra là vừa xong. {chances}"}},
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
       "haha, hihi, hehe, hahaha, kk, kkk, kkkk, hí hí, há há, buồn cười, cười chết, "
       "cười đau bụng, lol, đùa!, khéo/nói đùa, đùa thôi/đấy/tí/vui",
       {"Cười được là khỏe ngài ạ.", "Ngài cười to thế, voi nhà tôi giật cả mình.",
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
       "mới/vừa/mình/tôi lên cấp, thắng rồi/trận/to/nhé, vô địch, lên cấp rồi, hạ/phá được, "
       "mới/vừa mộ/mời/triệu/rước được, mới/vừa có/được tướng, mới/vừa được thẻ, "
       "mới/vừa thắng/phá/hạ",
       {"Chúc mừng ngài!", "Giỏi quá, phải đánh trống mừng mới được!", "Mừng cho ngài!"}},
      {"plundered",
       Told,
       "mất thành, bị đánh/cướp",
       {"Khổ thân ngài! Mở Đối thủ, Chiến báo: trận ấy có nút Báo thù.",
        "Ngài vào Đối thủ, Bố phòng mà xếp thêm quân canh, rồi Báo thù sau cũng được."}},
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
       "quá/game đỉnh, game đẹp, giỏi thế, bạn giỏi, luv, tốt bụng, dễ thương, thích game, "
       "đồ họa đẹp, ^đẹp, ^gg$, ^wp$",
       {"Ngài khen làm cả xóm vui lây.", "Nghe ngài nói mà mát cả lòng.",
        "Được ngài khen, tối nay tôi ăn thêm bát cơm."}},
      {"weariness",
       Told,
       "haiz, haizz, chán quá/ghê/thế/game, bực/tức/khó/buồn/nản/mệt quá, khó thế/chơi, huhu, "
       "dở quá/thế, game dở/chán, xóa game, ^chán",
       {"Ngài uống chén trà đã, rồi kể tôi nghe vướng chỗ nào.",
        "Có hôm được hôm không, ngài nghỉ tay một lát cho đỡ bực."}},
      {"help",
       Told,
       "dạy mình/tôi/em, chỉ mình/tôi/em với, giúp tôi/với/mình/em, cứu với/tôi/mình/em, "
       "cần giúp, help, ^hỏi tí/chút/xíu, trả lời đi, cho hỏi tí/chút/xíu",
       {"Có tôi đây, ngài vướng chỗ nào?", "Ngài cứ hỏi, biết gì tôi chỉ nấy.",
        "Có đây ngài. Ngài cần gì nào?"}},
      {"greeting",
       Told,
       "chào, hello, ^hi$, ^hi bạn/all, ^hi mọi người, ^hi cả nhà, ^alo, ^a lô, ^ê$, ^ê bạn, "
       "^bạn ơi$, ^mọi người ơi$, hế lô, ^2$, mới chơi, người mới, mới vào game, good morning, "
       "^này$",
       {"Chào ngài!", "Chào ngài, chúc ngài được mùa.", "Kìa, chào ngài!", "Chào bạn hàng xóm!"}},
      {"agreement",
       Told,
       "thấy/rõ/hiểu/biết/đúng rồi, tự tìm, không cần nữa, làm được rồi, ok, oke, okie, "
       "ra thế/vậy, ^ừ, ^uh, ^uk, ^được rồi, ^đồng ý, ^um, được/hay đấy, chuẩn, ^dạ!, ^dạ$, "
       "^vâng!, ^vâng$",
       {"Thế nhé ngài, vướng gì lại hỏi.", "Ngài cứ làm thử, không được thì gọi tôi."}},

      // Where the game itself has an answer.
      {"here",
       Asked,
       "hỏi tí/chút/xíu, ^tí/chút/xíu được không, ai rảnh/giúp/online, còn ai, ai còn thức, "
       "có ai không/ở, ai ở đó/đây, không/chưa trả lời, giúp tôi/mình/em không, có ai chơi không, "
       "^alo, có ai ~ online, online không, ^online, ở đó không, sao im, ^cho hỏi$",
       {"Có tôi đây, ngài vướng chỗ nào?", "Ngài cứ hỏi, biết gì tôi chỉ nấy.",
        "Có đây ngài. Ngài cần gì nào?"}},
      {"more arms",
       Asked,
       "thêm khiên/cung/đao, khiên/cung/đao làm ~ chậm/lâu/nhanh, "
       "làm khiên/cung/đao ~ chậm/lâu/nhanh, bán/mua khiên/cung/đao",
       {"Chợ, mục Kho tàng có bán khiên, cung, đao, mỗi lần 200 cái. Muốn xưởng làm nhanh hơn thì "
        "vào đấy bấm Cắt cử cho một tướng coi việc. {waiting shields}"}},
      {"buying from others",
       Asked,
       "ai bán, ai có bán, ai ~ bán ~ không, ai đổi ~ không, bán lại cho tôi/mình/em",
       {"Giữa người với người thì chỉ có trang bị là mua bán được, bày ở Chợ ấy ngài.",
        "Thẻ với ngựa voi không sang tay được. Trang bị thì ngài xem ở Chợ, người ta bày bán."}},
      {"points of strategies",
       Asked,
       "điểm luyện, điểm kế sách, luyện kế, nâng ~ kế sách, lên/tăng cấp kế sách, "
       "lên/tăng cấp cho kế sách, kế sách ~ lên/nâng/tăng cấp, kế sách ~ lên ~ cấp, "
       "kế sách ~ mãi cấp, kế của ~ cấp",
       {"{points of strategies} Mỗi cấp tốn một điểm luyện, tướng Chuyển sinh thì được thêm."}},
      {"number of daily tasks",
       Asked,
       "chỉ có/thấy ~ việc, mấy/ít việc ngày, ít việc hằng/hàng, đủ ~ việc, thiếu việc, "
       "thêm việc hằng/hàng/ngày",
       {"Việc Hằng ngày mở dần: ngài lên cấp, dựng thêm nhà, vào hội thì có thêm việc. Hôm nay "
        "chưa đủ việc thì rương cuối đành để đấy."}},
      {"goods left over",
       Asked,
       "đồ/phẩm/món ~ không hết, đồ/phẩm/món ~ chưa dùng, đồ/phẩm/món còn lại",
       {"Món mua cho trận mà chưa dùng thì để dành được cho trận sau. Món được phát thì trận nào "
        "cũng phát lại."}},
      {"shop of war",
       Asked,
       "quân nhu, mua cổ vũ, ai có/còn/dư bảo hộ, ai có/còn/dư xạ tiễn, "
       "đồ/phẩm/món ~ cổ loa ~ mua/lấy/kiếm, đồ/phẩm/món ~ thanh đàm ~ mua/lấy/kiếm, "
       "mua ~ đồ/phẩm/món ~ cổ loa/đàm, mua/lấy/kiếm/hết/thiếu sâm, mua/lấy/kiếm bảo hộ, "
       "mua/lấy/kiếm xạ tiễn, ai có/còn/dư sâm, xạ tiễn ~ mua, bảo hộ ~ mua, sâm ~ mua, "
       "đồ ~ trong trận ~ mua",
       {"Đồ dùng trong trận thì vào trận rồi ngài bấm nút Mua, trả bằng vàng, lương hay chiến "
        "công."}},
      {"aiming goods",
       Asked,
       "xạ tiễn ~ không/sao/ai/nào, bảo hộ ~ không/sao/ai/nào, bắn xạ tiễn",
       {"Xạ tiễn với Bảo hộ phải nhắm: chạm món ấy rồi chạm một đội đang trên đường. Dùng xong "
        "phải chờ một lúc mới dùng lại được."}},
      {"waiting at a camp",
       Asked,
       "quân ~ đợi/chờ ~ không/chưa ra, đợi/chờ mãi ~ ra, kẹt ở trại, ở trại ~ không/chưa ra, "
       "không/chưa ra được, chờ ở trại, đứng ở trại",
       {"Ở mỗi trại quân ra lần lượt từng đội. Ngài chọn trại nào ít người đợi, còn vừa thua thì "
        "phải nghỉ một lúc."}},
      {"another road",
       Asked,
       "đổi/chọn đường/ngả khác, đổi đường/ngả, chọn lại, sang đường/ngả khác",
       {"Quân ra trận rồi thì không gọi về được: thua, hay đi hết ngả, ngài mới chọn ngả khác."}},
      {"goods of war",
       Asked,
       "dùng sâm, sâm để/là, sâm ~ dùng/lúc/khi, dùng bảo hộ, bảo hộ để/là, "
       "bảo hộ ~ dùng/lúc/khi, dùng xạ tiễn, xạ tiễn để/là, xạ tiễn ~ dùng/lúc/khi, dùng cổ vũ, "
       "cổ vũ để/là, cổ vũ ~ dùng/lúc/khi",
       {"Sinh lực vơi nửa thì ngài dùng Sâm. Bảo hộ với Cổ vũ dùng ngay trước lúc chạm địch, còn "
        "Xạ tiễn thì bắn đội địch sắp gặp."}},
      {"last rebel",
       Asked,
       "ai ~ hạ/giết/diệt/thắng/bại/kết ~ lĩnh/boss/trùm, lĩnh/boss/trùm ~ ai hạ/giết/diệt/đánh, "
       "lĩnh/boss/trùm ~ chết/gục/bại/hạ/tan/chạy chưa/rồi",
       {"{last rebel}"}},
      {"board of the rebels",
       Asked,
       "nhất ~ thủ lĩnh, nhất ~ bình loạn, nhất ~ sát thương, thủ lĩnh ~ nhất, bình loạn ~ nhất, "
       "bảng sát thương, sát thương ~ nhất",
       {"Bảng Sát thương ở Bình Loạn xếp lãnh chúa như ta, không phải tướng nên không mời, không "
        "mua được. Cộng mọi đòn lại, ai đánh nhiều thì đứng trên."}},
      {"kept in rebirth",
       Asked,
       "chuyển sinh ~ mất/còn/giữ",
       {"Chuyển sinh thì tướng chỉ tụt cấp. Trang bị, kỹ năng với kế sách vẫn còn nguyên."}},
      {"use of rebirth",
       Asked,
       "chuyển sinh ~ lợi/để/ích, chuyển sinh ~ được gì, nên chuyển sinh, chuyển sinh ~ trước",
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
       "ghép/đổi thẻ",
       {"Thẻ thừa thì vào Chiêu mộ, mục Triệu tập: Ghép thẻ thành người khác, hay Đổi kim bài."}},
      {"use of cards",
       Asked,
       "thẻ ~ làm gì, thẻ dùng/để/thừa/dư/là, thừa/dư thẻ, thẻ tướng là, đổi/ghép thẻ!, "
       "đổi/ghép thẻ tướng/thừa",
       {"Thẻ mang tên ai, gom đủ là mời được người ấy về. Về rồi thì để dành thẻ mà Chuyển sinh.",
        "Thẻ thừa thì vào Chiêu mộ, mục Triệu tập: Ghép thẻ thành người khác, hay Đổi kim bài."}},
      {"soldiers of the centre",
       Asked,
       "một loại quân, hai/2 loại quân, khác loại quân, loại quân khác, quân khác nhau, "
       "trung quân ~ một loại",
       {"Ba đội Trung quân là một khối, dẫn chung một loại quân. Muốn dẫn loại khác thì cho tướng "
        "ấy ra Tiên phong hay hai cánh."}},
      {"filling the army",
       Asked,
       "bổ sung quân",
       {"Lúc ra trận, nút Bổ sung quân lấy quân ở Doanh trại vào đội cho đủ. Doanh trại hết thì "
        "ngài tuyển thêm ở đấy."}},
      {"hurrying soldiers",
       Asked,
       "luyện/tuyển quân/lính ~ lâu/chờ/nhanh, quân/lính ~ luyện ~ lâu/chờ/nhanh",
       {"Ngài vào Doanh trại, mở loại quân đang luyện rồi bấm Rút ngắn: có Nén nhang hay Đồng hồ "
        "cát thì xong sớm."}},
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
       "cho/đem/chọn ai ra trận, ai ra trận trước",
       {"Lúc ra trận ngài bấm Sắp đội hình rồi Tự xếp: ai mạnh nhất thì được chọn. Giờ mạnh nhất "
        "là {best hero}."}},
      {"places in the army",
       Asked,
       "đội hình ~ bị/còn/sao khóa, sao ~ đội hình ~ khóa, chỗ ~ đội hình ~ khóa, "
       "chỉ ~ tướng ra trận, thêm tướng ra trận, chỉ ~ tướng ~ đội hình, mấy tướng ra trận, "
       "tướng ~ chưa ra trận, tiên phong ~ khóa/mở/uy, khóa/mở/danh ~ tiên phong, "
       "tả/hữu dực ~ khóa/mở/uy, khóa/mở/danh ~ tả/hữu dực, hậu cần ~ khóa/mở/uy, "
       "trung quân ~ khóa/mở/uy",
       {"Chức càng cao thì đội hình càng thêm chỗ cho tướng. {next rank}"}},
      {"formation",
       Asked,
       "phải mạnh nhất, đội/trận hình, xếp/sắp/trung quân, xếp tướng, tự xếp, tiên phong, "
       "hậu cần, tả/hữu dực",
       {"Ngài vào Xuất chinh, chạm đồn đang đợi, bấm Tấn công, Sắp đội hình rồi Tự xếp là có đội "
        "mạnh nhất của mình. Rồi xem địch nhiều quân gì mà đổi loại khắc nó.",
        "Lúc ra trận ngài bấm Sắp đội hình rồi Tự xếp: người mạnh nhất của ngài, {best hero}, sẽ "
        "đi đầu."}},
      {"busy heroes",
       Asked,
       "tướng cắt cử ~ ra trận, cắt cử ~ có ra trận, tướng ~ bận, tướng ~ chưa về, tướng đi đâu, "
       "tướng đâu rồi, tuần tra ~ ra trận, cử tướng ~ ra trận",
       {"Tướng đi tuần tra hay đi lo việc vẫn ra trận như thường, chỉ chuyến tuần tra sau là phải "
        "chờ."}},
      {"patrol",
       Asked,
       "tuần tra",
       {"Tuần tra ở Chiêu mộ, mục Tuần tra, từ cấp 6: cử tướng đi là có lương với một món quà, "
        "người ấy thêm kinh nghiệm. Ngày được mười lượt."}},
      {"who for which office",
       Asked,
       "cắt cử, cử ~ coi, cử ai/người nào, ai hợp/nên coi, nghề của tướng, tướng ~ nghề gì/nào, "
       "đúng/khác nghề, tướng nào coi, tướng nào hợp ~ chức/việc",
       {"Ngài mở Tướng, mục Chức vụ: dưới tên mỗi người ghi hợp nhà nào, coi đúng nhà ấy thì được "
        "thêm. Chọn xong bấm Cắt cử."}},
      {"people from the court",
       Asked,
       "triều đình ~ dân, nhận dân",
       {"Ngài chạm Khu dân cư, bấm Nhận: triều đình đưa dân đến từng đợt."}},
      {"new land",
       Asked,
       "khai hoang, đất hoang",
       {"Có thêm đất thì thêm chỗ cho người làm. Ngài chạm Khu dân cư, bấm Khai hoang mà cử tướng "
        "đi."}},
      {"offices",
       Asked,
       "giao/nhận chức, chức vụ/cho, làm quan, coi/giao việc, tổng trấn",
       {"Ngài mở Tướng, mục Chức vụ mà giao. Ai coi nhà nào thì nhà ấy làm được nhiều hơn.",
        "Giỏi trí lực thì cho coi ruộng với phường nghề, giỏi vũ lực thì coi Doanh trại. Giao ở "
        "Tướng, mục Chức vụ."}},
      {"errands",
       Asked,
       "cử/sai tướng, cử người đi",
       {"Ngài chạm cuốn sổ ở góc dưới bên trái, vào mục Cử tướng, chọn việc rồi cử một người đi."}},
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
      {"soldiers for war",
       Asked,
       "đội quân ~ loa/đàm, quân cổ loa, quân thanh đàm, loa/đàm ~ quân gì/nào, thua cổ loa, "
       "thua thanh đàm, cổ loa ~ mất gì, thanh đàm ~ mất gì, "
       "cổ loa ~ mất/thiếu/tuyển/hết/đủ quân, mất/thiếu/tuyển/hết/đủ ~ quân ~ cổ loa, "
       "quân ~ cổ loa ~ lấy, thanh đàm ~ mất/thiếu/tuyển/hết/đủ quân, "
       "mất/thiếu/tuyển/hết/đủ ~ quân ~ thanh đàm, quân ~ thanh đàm ~ lấy",
       {"Quân ở Cổ Loa với Thanh Đàm không lấy từ trại, thua cũng không mất. Ngài xếp Đội quân ở "
        "Thi tài, trong mục trận ấy."}},
      {"wounded",
       Asked,
       "bị thương, lính/quân ~ chết, lính ~ hồi, quân hồi sức/phục, quân tôi/mình/em ~ hồi, "
       "chết/mất quân, chết lính",
       {"Quân bị thương thì tự về Doanh trại, còn người mất rồi thì ngài tuyển lại ở đấy."}},
      {"gear of another",
       Asked,
       "chuyển đồ, đồ ~ sang tướng, đồ tướng này, lấy đồ ~ tướng",
       {"Ngài mở Tướng, chọn người đang mặc, bấm Tháo hết. Rồi chọn người kia, bấm Mặc nhanh."}},
      {"wearing",
       Asked,
       "mặc đồ/giáp/nhanh, mặc/đeo trang bị, đeo đồ, đồ cho tướng",
       {"Ngài mở Tướng, chọn người, bấm Mặc nhanh là xong."}},
      {"stars",
       Asked,
       "nâng/lên sao, sao trang bị",
       {"Ngài mở Kho đồ, chọn món ấy, bấm Xem kỹ rồi Lên sao. Cần Hắc thạch, có ở Chợ, mục Nâng "
        "cấp."}},
      {"joining gems",
       Asked,
       "ghép ngọc, ngọc ~ ghép, đá quý",
       {"Ngài mở Kho đồ, mục Ngọc khảm, chọn viên ấy rồi bấm Ghép ngọc."}},
      {"taking apart",
       Either,
       "tháo rời, phân giải/rã, đồ thừa/cũ, thừa đồ",
       {"Đồ không dùng thì mở Kho đồ, chọn món ấy, bấm Tháo rời mà lấy lại vật liệu."}},
      {"gems",
       Asked,
       "đục lỗ/ổ, khảm ngọc, ngọc/ổ khảm",
       {"Ngài mở Kho đồ, chọn món ấy, bấm Xem kỹ mà khảm. Chưa có ổ thì cần Mũi khoan, ở Chợ, mục "
        "Nâng cấp."}},
      {"seals",
       Asked,
       "ấn tín/đồng/bạc/vàng/ngọc/là, cường hóa ấn, hợp ấn, ^ấn!, ô ~ cuối/khóa ~ trang bị, "
       "ô trang bị ~ cuối/khóa/mở",
       {"Ô cuối hàng trang bị là của Ấn tín, đeo vào tướng thêm sức. Ngài cấp 8 mới dùng được. Có "
        "rồi thì nằm trong Kho đồ, chạm vào mà cường hóa."}},
      {"privileges",
       Asked,
       "vip, đặc quyền",
       {"Ngài chạm chân dung mình, vào Đặc quyền. VIP 1 đã thêm 5% lương với vàng, thêm một chỗ "
        "nghiên cứu."}},
      {"builders",
       Either,
       "thợ xây ~ mấy/bao, mấy thợ, ô/hình/cái búa, đội/hai thợ, thợ thứ hai, thêm thợ xây, "
       "mở thêm thợ, thợ xây thứ, xây hai nhà, xây cùng lúc, thợ xây ~ thêm",
       {"{builders}"}},
      {"friends",
       Asked,
       "bằng/bang hữu, bạn bè, danh sách bạn, sư đồ",
       {"Ngài chạm chân dung mình ở góc trên bên trái, trong ấy có Bằng hữu.",
        "Bằng hữu nằm sau chân dung của ngài, góc trên bên trái."}},
      {"chests of the campaign",
       Asked,
       "rương ~ thành, rương ~ luy lâu, giữ rương, rương xuất chinh, rương ải, rương ~ đường, "
       "ải/đồn ~ rương, rương báu",
       {"Ở Xuất chinh có những tướng giữ rương: hạ được người ấy thì ngài mở được rương."}},
      {"chests of the day",
       Asked,
       "rương hằng/hàng ngày, rương ~ mốc, rương ~ mỗi/trong ngày, hằng/hàng ngày ~ mới/đổi",
       {"Cuốn sổ ở góc dưới bên trái, mục Hằng ngày: xong 5, 10, 15 việc thì chạm rương mà mở. "
        "Đồng hồ dưới ấy đếm tới lúc có việc mới."}},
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
       "tắt nhạc/tiếng/âm, âm thanh, có/mất tiếng, nhạc to, cài đặt, đăng xuất, tài khoản, "
       "đổi máy, liên kết ~ facebook/google, chơi lại từ đầu, xóa acc, xóa nhân vật",
       {"Ngài chạm chân dung mình, vào Cài đặt: nhạc, âm thanh, tài khoản đều ở đấy.",
        "Trong Cài đặt, sau chân dung của ngài. Nhớ liên kết tài khoản, đổi máy không mất thành."}},
      {"portrait",
       Asked,
       "đổi chủ tướng, đổi avatar/ảnh, đổi chân dung, chân dung ~ đổi, đổi hình đại, "
       "thay ảnh/avatar",
       {"Chân dung là của chủ tướng. Ngài vào Cài đặt, Phong hàm mà chọn chủ tướng khác."}},
      {"guild's research",
       Asked,
       "hội ~ nghiên cứu gì/nào, nghiên cứu hội nên, nghiên cứu ~ góp vào đâu/gì, nâng hội, "
       "hội ~ lên cấp, cấp hội",
       {"Bang hội, Nghiên cứu: góp cho Mở rộng hội quán trước. Hội lên cấp thì thêm chỗ cho người, "
        "mà nghiên cứu khác cũng được lên cao hơn."}},
      {"which research",
       Asked,
       "nghiên cứu gì/nào, nghiên cứu cái gì, học gì ~ trước, học gì trước",
       {"Kho còn vơi thì ngài học Nông thương, kho đầy rồi thì học Quân sự.",
        "Đã đủ vàng đủ lương thì ngài học Quân sự, loại quân mình hay dùng trước."}},
      {"another land",
       Either,
       "đổi nước/xứ/đất, sang nước khác",
       {"Đã theo đất nào thì ở đất ấy ngài ạ, mà đất nào cũng có quân sở trường. {land}"}},
      {"loot of raids",
       Asked,
       "đánh ~ được bao nhiêu/mấy vàng/lương/của, cướp được bao nhiêu/gì",
       {"Thắng thì lấy được một phần vàng với lương trong kho người ta, trừ của trong Kho ngầm."}},
      {"being paid back",
       Asked,
       "có bị trả/báo thù, bị trả/báo thù không",
       {"Có thể ngài ạ: Chiến báo của người ta có nút Báo thù. Ngài vào Đối thủ, Bố phòng mà xếp "
        "quân canh trước."}},
      {"losses of raids",
       Asked,
       "bị đánh/cướp/phá ~ mất gì/bao",
       {"Bị phá thành thì mất một phần vàng với lương trong kho, của trong Kho ngầm còn nguyên. "
        "Xong được đình chiến một lúc."}},
      {"whom one can raid",
       Asked,
       "không đánh được người, nút tấn công, tấn công ~ mờ",
       {"Người đang đình chiến thì không đánh được, ngài chọn thành khác. Còn lại là xem mình đủ "
        "lượt hành quân với quân chưa."}},
      {"lands",
       Asked,
       "nước/đất/phe/xứ nào mạnh/tốt/ngon/nên, chọn nước/đất/xứ, hoa lư, thăng long, "
       "thiên trường, lam/tây sơn",
       {"Đất nào cũng có một loại quân sở trường, đánh mạnh hơn người khác một phần mười. {land}"}},
      {"luck",
       Asked,
       "quay được gì, vòng quay, vận may, quay số",
       {"Vận may là bông cỏ bốn lá ở góc trên bên phải, ngài chạm vào mà quay."}},
      {"gathering",
       Asked,
       "chiêu hiền",
       {"Chiêu hiền là ngày hội mời người tài, gom được nhiều thẻ tướng. Đang mở thì ngài thấy ở "
        "Lễ hội, mép phải."}},
      {"daily tasks",
       Asked,
       "hằng/hàng ngày, việc trong/mỗi ngày, nhiệm vụ ngày, điểm danh",
       {"Ngài chạm cuốn sổ ở góc dưới bên trái, vào mục Hằng ngày. Xong năm việc là mở được rương "
        "đầu.",
        "Việc Hằng ngày ở cuốn sổ góc dưới bên trái, còn quà mỗi ngày thì ở Quà, mép phải."}},
      {"quality",
       Asked,
       "phẩm chất, đồ đỏ/tím/cam/xịn/ngon/tốt, lên màu",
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
       "mùa xuân/hạ/hè/thu/đông, thời tiết, mùa ~ gì!, mùa có ~ gì",
       {"Mùa xuân thì quân khỏe hơn, sinh lực tăng 15%. Mùa khác chỉ để ngắm thôi ngài ạ."}},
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
       "uy danh ~ trận, trận ~ uy danh, nhiều uy danh",
       {"{next rank} Ở Xuất chinh, đồn càng về sau thì mỗi trận càng được nhiều uy danh."}},
      {"reward of the task",
       Asked,
       "thắng ~ trận ~ được gì, thắng ~ trận ~ có gì, đủ ~ trận ~ được gì, việc này ~ thưởng, "
       "việc/nhiệm vụ ~ thưởng/được gì, xong việc ~ được gì",
       {"{task's reward}"}},
      {"victories",
       Asked,
       "trận nữa ~ về, bao giờ ~ về với/dưới, khi nào ~ về với/dưới, năm mươi/50 trận, "
       "mấy/bao trận nữa, nhiêu trận nữa, tôi/mình/em ~ thắng mấy/bao ~ trận, trận thắng ~ tính, "
       "còn mấy/bao ~ trận",
       {"{victories}"}},
      {"past war",
       Asked,
       "trận vừa rồi/qua/xong ~ bao nhiêu/mấy, trận trước ~ bao nhiêu/mấy/xem, xem trận trước, "
       "xem lại trận, ai ~ công ~ nhất, ai ~ lập công",
       {"Ngài vào Thi tài, mở trận ấy, bấm Trận trước: ai được bao nhiêu chiến công đều ghi cả."}},
      {"where to enlist",
       Asked,
       "nút ghi danh, ghi danh ở đâu, ghi danh chỗ nào, ghi danh thế nào/sao, ghi danh kiểu, "
       "đăng ký ở đâu, đăng ký thế nào",
       {"{where to enlist}"}},
      {"spending merit",
       Asked,
       "chiến công ~ mua/tiêu/trả/đổi, mua/tiêu/trả/đổi/dùng/xài ~ chiến công, "
       "chiến công ~ tụt/giảm/mất/xuống",
       {"Chiến công đem mua đồ trong trận thì không tụt hạng, thưởng cũng không bớt: hạng tính "
        "theo tất cả những gì ngài lập được. Hết trận là số còn lại mất, nên ngài cứ tiêu."}},
      {"earning merit",
       Asked,
       "nhiều/có/được/kiếm/lập/thêm ~ chiến công, sao ~ chiến công, chiến công ~ kiếm/đâu/sao",
       {"Ở Cổ Loa gặp địch mới có chiến công: thắng được 20, thua cũng được 5. Ở Thanh Đàm thì "
        "đứng giữ ô cũng có."}},
      {"merit",
       Asked,
       "chiến công, công huân",
       {"Chiến công là công lao của ngài trong trận Cổ Loa với Thanh Đàm: càng nhiều thì thưởng "
        "càng lớn."}},
      {"locked",
       Asked,
       "bị/còn/đang/mở khóa, khóa ~ mở, không vào được",
       {"Ngài chạm vào chỗ khóa: nó nói cần Tướng phủ hay cần ngài cấp mấy thì mới mở."}},
      {"while builders work",
       Asked,
       "sao thợ ~ bận, xây xong ~ làm gì, thợ ~ bận ~ gì/sao, đang/chờ/đợi xây ~ làm gì, "
       "chờ/đợi ~ làm gì!",
       {"{chances}"}},
      {"titles",
       Asked,
       "phong hàm, phong hàm ~ được/có gì, hàm là, danh hiệu, chức tước, phong chức",
       {"Tướng được phong hàm thì mạnh thêm. Ngài chạm chân dung mình, vào Cài đặt, bấm Phong "
        "hàm."}},
      {"parting with heroes",
       Asked,
       "bán tướng, bỏ/đuổi/thải tướng, tướng nào bỏ",
       {"Ngài đừng bỏ ai vội: ai yếu thì cho coi việc trong thành, ở Tướng, mục Chức vụ."}},
      {"scholars",
       Asked,
       "học sĩ",
       {"Dựng Viện nghiên cứu rồi ngài vào đấy bấm Cắt cử, cho một tướng giỏi trí lực coi việc: "
        "người ấy là học sĩ."}},
      {"whom to invite",
       Asked,
       "mời/mộ/triệu/rước ai, mời/mộ/triệu/rước người/tướng nào, đủ thẻ chưa/không, "
       "thẻ ~ đủ chưa/không",
       {"Ngài vào Chiêu mộ ở hàng dưới, bấm Mời một là có thẻ tướng. {next hero}"}},
      {"tea",
       Asked,
       "mua/lấy/kiếm/hết/thiếu/thêm trà, trà ~ mua/lấy/kiếm/hết/thiếu",
       {"{tea} Việc trong cuốn sổ cũng hay thưởng Trà xanh."}},
      {"which hero",
       Asked,
       "tướng nào trước/nên/mạnh/tốt/ngon/xịn/khỏe/giỏi/hay/bá, nên nâng tướng, "
       "nâng/luyện/nuôi/chọn/dùng tướng nào, tướng mạnh nhất, tướng gì mạnh/tốt/ngon, "
       "nâng ai trước, nuôi ai, hero nào",
       {"Dưới trướng ngài bây giờ {best hero} mạnh nhất: trà, rượu, đồ tốt cứ dồn cho người ấy "
        "trước.",
        "Ngài cứ nuôi {best hero} trước: mạnh nhất dưới trướng ngài, bấm Tự xếp là đi đầu."}},
      {"research places",
       Asked,
       "chỗ nghiên cứu, nghiên cứu thêm chỗ, nghiên cứu hai, nghiên cứu cùng lúc, "
       "nghiên cứu ~ một lúc",
       {"Có đặc quyền VIP 1 là thêm được một chỗ nghiên cứu. Ngài chạm chân dung mình, vào Đặc "
        "quyền."}},
      {"which equipment",
       Asked,
       "vũ khí/giáp/đồ/gươm ~ cho ai, cho ai mặc/đeo, trang bị ~ trước, vũ khí ~ trước, "
       "giáp ~ trước, trang bị nào/gì, món/đồ nào trước, nên nâng trang bị",
       {"Đồ của {best hero} trước ngài ạ, người ấy mạnh nhất. Bắt đầu từ vũ khí."}},
      {"first elephants",
       Asked,
       "muốn/để/cần có/nuôi voi ~ gì, muốn/để/cần có/nuôi voi ~ sao",
       {"Voi nuôi ở Trại voi. {elephants}"}},
      {"first horses",
       Asked,
       "muốn/để/cần có/nuôi ngựa ~ gì, muốn/để/cần có/nuôi ngựa ~ sao",
       {"Ngựa nuôi ở Trại ngựa. {stable}"}},
      {"first riders",
       Asked,
       "kỵ binh ~ xây/dựng/nâng, xây/dựng/nâng ~ kỵ binh, không/chưa/để/muốn có kỵ binh, "
       "sao ~ có kỵ binh",
       {"Kỵ binh học ở Viện nghiên cứu, tuyển ở Doanh trại, mà phải có ngựa của Trại ngựa. "
        "{stable}"}},
      {"room in stores",
       Asked,
       "kho ~ đầy ~ nâng/xây gì, đầy kho ~ nâng/xây gì",
       {"Kho đầy thì nâng Nhà kho cho rộng, hay tiêu bớt vào nhà khác kẻo phí."}},
      {"which building",
       Asked,
       "xây/nâng gì, xây/nâng nhà nào, xây/nâng cái gì, nên xây/nâng, nhà/cái nào trước, "
       "gì trước, làm gì đầu tiên",
       {"{first building}"}},
      {"story",
       Either,
       "chuyện cười/vui, kể chuyện/nghe, biết đùa, câu đố, hát đi, hát ~ nghe",
       {"Voi nhà tôi ăn vụng ba sào lúa, giờ phải kéo cày trả nợ.",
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
      {"paying",
       Asked,
       "tốn/mất tiền, miễn phí, free, không/cần/phải/nên nạp, nạp bao nhiêu, nạp nhiều",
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
       "mã của tôi/mình/em, ^mã tôi/mình/số, mã người chơi, id của tôi/mình, id tôi/mình",
       {"Ngài chạm chân dung mình là thấy mã ở dòng đầu, chạm vào mã là chép được.",
        "Mã của ngài ghi ngay dưới chân dung, chạm chân dung mới mở ra."}},
      {"villagers",
       Asked,
       "bé/mẹ tí, anh cả, già làng",
       {"Người làng mà ngài gặp thuở mới dựng thành đấy. Ngài viết thư cho họ được: vào Hòm thư, "
        "bấm Viết thư, ghi tên là tới."}},
      {"gifts in letters",
       Asked,
       "lộc cơm, quà trong thư, thư ~ có quà, quà ~ trong thư",
       {"Quà kèm trong thư thì ngài mở Hòm thư, mở thư ấy, bấm Nhận quà."}},
      {"letters",
       Asked,
       "gửi/viết/hòm/hộp/đọc thư, ^xem thư, sao xem thư, ^thư ở đâu",
       {"Hòm thư là phong thư cạnh tên ngài. Gửi cho bạn thì chạm chân dung mình, vào Bằng hữu, "
        "bấm phong thư ở tên người ấy.",
        "Ngài chạm phong thư cạnh tên mình: đọc ở đấy, viết cũng ở đấy."}},
      {"silencing",
       Asked,
       "chặn người/tin/ai, bỏ/cách chặn, chặn thế nào, chặn ở đâu, làm sao chặn",
       {"Ngài chạm tên người ấy trong Trò chuyện rồi bấm Chặn. Bỏ chặn thì vào Đang chặn.",
        "Trong Trò chuyện, chạm vào tên là có nút Chặn. Ai bị chặn thì nằm ở Đang chặn."}},
      {"rewards of tasks",
       Asked,
       "nhận thưởng, quà/thưởng nhiệm vụ, thưởng ở đâu, thưởng đâu",
       {"Thưởng trận thì vào kho ngay. Thưởng việc thì ngài chạm cuốn sổ ở góc dưới bên trái mà "
        "nhận.",
        "Thưởng việc nằm trong cuốn sổ ở góc dưới bên trái, chấm đỏ là còn chưa nhận. Thưởng trận "
        "thì vào kho ngay."}},
      {"which road",
       Asked,
       "đường/ngả/lối/hướng nào, ngả/đường trên/giữa/dưới, cổ loa ~ trại nào, trại nào ~ cổ loa",
       {"Ở Cổ Loa ba ngả dài như nhau. Vào trận rồi ngài nhìn xem địch ra ngả nào hãy chọn.",
        "Vào trận Cổ Loa ngài hãy xem: ngả nào quân mình đứng đợi đông thì đi trại khác cho "
        "nhanh."}},
      {"price of a battle",
       Asked,
       "xuất chinh ~ tốn/mất, mỗi trận ~ tốn/mất, đánh ~ tốn gì/mấy/bao",
       {"Mỗi trận ở Xuất chinh tốn 10 lượt hành quân, cứ ba phút hồi một lượt."}},
      {"which camp",
       Asked,
       "chinh phạt, chặng, trận nào trước, trại/đồn/ải nào, trận khó, trận nào khó, "
       "đánh gì/đâu trước, đánh trước ~ trại/đồn/ải, nên đánh gì/đâu",
       {"{next camp}"}},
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
       "thanh đàm là, thanh đàm đánh/chơi ~ nào/sao, đánh/chơi thanh đàm thế",
       {"Thanh Đàm là hai hội tranh nhau từng ô đất: giữ kho lương, đài gác, hạ voi trận thì được "
        "nhiều chiến công. {tile war}"}},
      {"tile war",
       Asked,
       "thanh đàm",
       {"Thanh Đàm cứ mười phút một trận. {tile war}", "Cứ mười phút lại có trận. {tile war}"}},
      {"seal of the rebels",
       Asked,
       "thủ lĩnh ~ mép/góc/trái/nút, mép/góc/trái ~ thủ lĩnh, chữ/nút/ô thủ lĩnh, "
       "thủ lĩnh ~ là gì/sao, thủ lĩnh ~ nghĩa, thủ lĩnh ~ đếm",
       {"Thủ lĩnh giặc lộ diện thì mép trái thành có nút Thủ lĩnh, số bên dưới là còn bao lâu để "
        "gọi hắn ra. Ngài chạm vào, bấm Đánh trống: ai gọi trước thì có thưởng."}},
      {"rebels",
       Asked,
       "boss, trùm, bình loạn, thủ lĩnh, giặc nổi",
       {"{rebels now}",
        "Thủ lĩnh giặc ở Bình Loạn khỏe lắm, cả thiên hạ xúm vào mới hạ nổi. {rebels now}"}},
      {"enlisting",
       Asked,
       "ghi danh ~ cổ loa, cổ loa ~ ghi danh, hội ~ ghi danh, ai ghi danh, đăng ký cổ loa, "
       "hội ~ đăng ký, đăng ký đánh, ghi danh đánh",
       {"{next enlisting}"}},
      {"calendar",
       Asked,
       "có đánh không, có/lịch trận, lịch đánh/chiến, giờ nào đánh, mấy giờ có, tối/hôm nay đánh, "
       "đánh không mọi/anh, trận tiếp theo, trận sau/kế, đang đánh",
       {"Thanh Đàm cứ mười phút một trận, Cổ Loa hai mươi phút. Trận Cổ Loa tới mở lúc {war}.",
        "Giờ của trận nào cũng ghi ở Thi tài. Gần nhất thì {war} đánh Cổ Loa."}},
      {"preparing for war",
       Asked,
       "chuẩn bị gì/thế/những/sao, cần chuẩn bị",
       {"Quân ở Cổ Loa không lấy từ trại, khỏi lo tuyển. Ngài vào Thi tài, mục Cổ Loa mà xếp Đội "
        "quân, để dành ít vàng với lương, vào trận còn mua đồ."}},
      {"spoils",
       Asked,
       "hết trận ~ được/có/thưởng gì, cổ loa thưởng, cổ loa ~ thưởng/được/có/cho gì, "
       "thưởng/quà cổ loa, thắng cổ loa ~ gì",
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
       "bao lâu nữa ~ đánh/trận/chiến, cổ loa, đánh/công/chiếm thành, đánh hội/gì, khai chiến, "
       "chiến tranh, bao giờ đánh/chiến, khi/lúc nào đánh, mấy giờ đánh/chiến/vào, "
       "mấy giờ ~ đánh, đánh lúc nào/mấy, đánh mấy giờ, khi nào chiến, bao giờ có chiến, "
       "khi nào có chiến, trận gì/nào",
       {"Trận Cổ Loa tới mở lúc {war}, từ cấp {rank} là vào được. Ngài xem ở Thi tài.",
        "{war} này đánh Cổ Loa, {enlisting}. Ai từ cấp {rank} thì ra trận được.",
        "Đến {war} là đánh Cổ Loa, {enlisting}. Từ cấp {rank} là vào được."}},
      {"arena coins",
       Asked,
       "xu võ đài",
       {"Xu võ đài đem đổi đồ ở Võ đài, mục Cửa hàng.",
        "Ngài mở Thi tài, Võ đài: có Cửa hàng nhận xu ấy."}},
      {"red envelopes",
       Asked,
       "hồng bao",
       {"Hồng bao đổi ra ngọc được, mà mua vài món ở Chợ cũng được.",
        "Ngài giữ hồng bao mà đổi lấy ngọc, hay mua đồ giảm giá ở Chợ."}},
      {"votes of the arena",
       Asked,
       "bầu chọn, ủng hộ ai/người, phiếu ~ võ đài",
       {"Bầu chọn là đoán ai thắng ở Võ đài: người ngài chọn thắng vòng nào thì ngài được thưởng "
        "xu vòng ấy."}},
      {"hours of the arena", Asked, "võ đài ~ giờ/nào/gì/lâu, giờ/nào ~ võ đài", {"{arena}"}},
      {"arena",
       Asked,
       "võ đài, đấu trường",
       {"Võ đài ghi danh ở Thi tài, từ cấp 6. Qua vòng loại là được vào vòng sáu mươi tư.",
        "Ngài mở Thi tài, Võ đài: còn ghi danh hay đã đấu thì trong ấy ghi cả."}},
      {"guild gifts",
       Asked,
       "đóng góp, xu/điểm/góp hội, cửa hàng hội, góp cho hội, góp ~ gì, góp vàng/của, "
       "nghiên cứu hội, nghiên cứu của hội, cống hiến",
       {"Đóng góp ở Bang hội thì được điểm. Đem điểm vào Nghiên cứu của hội là có xu hội.",
        "Xu hội có được khi góp điểm vào Nghiên cứu, rồi đổi đồ ở Cửa hàng hội."}},
      {"founding",
       Asked,
       "lập/tạo/mở hội",
       {"Chưa có hội thì ngài mở Bang hội, bấm Lập hội ở góc dưới: mất {founding price} ngọc.",
        "Nút Lập hội ở ngay Bang hội, cho ai còn chưa vào hội nào. Giá {founding price} ngọc."}},
      {"festivals",
       Asked,
       "lễ hội ~ gì, lễ hội ở/đâu",
       {"Lễ hội nằm ở mép phải màn hình: mỗi ngày hội một việc, làm xong là có quà. Chấm đỏ là có "
        "cái để nhận."}},
      {"guild work",
       Asked,
       "hội viên/mình/ta/cần, trong/việc/giúp hội, hội có gì, hội ~ việc/làm gì",
       {"Mỗi ngày ngài góp một ít ở Bang hội, Đóng góp. Được điểm thì đem vào Nghiên cứu cho hội "
        "mạnh lên.",
        "Góp vàng, góp điểm nghiên cứu, đến {war} thì cùng ra trận Cổ Loa. Việc hội có thế thôi."}},
      {"turns",
       Asked,
       "lượt",
       {"Ba phút hồi một lượt hành quân. Cần gấp thì có Quân lệnh ở Chợ, mục Đặc biệt: thêm 20 "
        "lượt.",
        "Lượt hành quân cứ ba phút thêm một, lên cấp lại được thêm cả trăm."}},
      {"truce",
       Asked,
       "đình chiến ~ lâu/giờ/nào/còn/hết/nghĩa/sao/gì, còn đình chiến, đình chiến là",
       {"Thành đang đình chiến thì không ai đánh được. {truce}"}},
      {"defence",
       Asked,
       "quân canh/giữ/thủ, sao ~ bị ~ đánh/phá/cướp, ai/người trông/canh thành, bị đánh/cướp, "
       "đình chiến, bố phòng, giữ thành, phòng thủ, khỏi bị",
       {"Ngài vào Đối thủ, Bố phòng mà xếp quân canh. Bị phá thành xong thì được đình chiến một "
        "lúc.",
        "Quân canh xếp ở Đối thủ, mục Bố phòng. Của trong Kho ngầm thì giặc không lấy được."}},
      {"revenge taken",
       Either,
       "thù ~ xong rồi, đã báo/trả thù, trả/báo được thù, thù rồi!",
       {"Thế là hết nợ nần rồi ngài nhé.", "Ngài hả dạ là tốt rồi. Chuyện cũ ta cho qua thôi."}},
      {"revenge",
       Either,
       "báo/trả thù",
       {"Ngài mở Đối thủ, Chiến báo: trận nào bị đánh thì có nút Báo thù.",
        "Trong Chiến báo, mở Chi tiết trận bị đánh là thấy nút Báo thù."}},
      {"guilds",
       Asked,
       "vào/bang hội, hội nào, ^hội!, ^hội ở",
       {"Ngài mở Bang hội ở hàng dưới, hội nào còn chỗ thì bấm Xin vào. Lát sau là người ta nhận.",
        "{room}"}},
      {"use of the palace",
       Asked,
       "phủ ~ để làm gì, phủ cao ~ được gì, nâng phủ ~ được gì",
       {"Phủ cao đến đâu thì nhà khác được cao đến đó, mà thợ xây cũng nhanh hơn."}},
      {"palace",
       Asked,
       "nâng/lên/cấp tướng phủ, tướng phủ lên/cần, phủ ~ cần gì, phủ lên/không, nâng phủ",
       {"Tướng phủ ấy à? {next level 1}"}},
      {"what opens", Asked, "mở gì, mở cái/được/ra gì, lên cấp ~ cần gì, cấp sau", {"{next rank}"}},
      {"what strength is",
       Asked,
       "lực chiến là/nghĩa",
       {"Lực chiến là sức của tướng với quân gộp lại. Nâng tướng, nâng trang bị, thêm quân là nó "
        "lên."}},
      {"soldier kinds",
       Asked,
       "voi/ngựa mạnh, voi có mạnh, với/hay/hạ/khắc voi, với/hay/chặn ngựa, với kỵ, "
       "khắc chế/quân/gì, bị khắc, quân/lính nào/gì mạnh, loại quân nào/gì, quân nào tốt, "
       "đánh lại voi, luyện lính/quân gì/nào, tuyển lính/quân gì/nào, dùng lính/quân gì/nào, "
       "gặp voi/ngựa/kỵ/cung/bộ/tượng/đao, địch ~ toàn, đánh/chống voi/kỵ/cung/tượng, khắc!, "
       "tướng nào khắc",
       {"Bộ binh chặn kỵ binh, kỵ binh bắt cung thủ, cung thủ hạ voi, voi giẫm đao binh, đao binh "
        "phá bộ binh.",
        "Không có quân nào mạnh nhất đâu: gặp voi thì dùng cung, gặp ngựa thì dùng bộ binh. "
        "{land}"}},
      {"strength",
       Asked,
       "lực chiến, mạnh lên/nhanh/hơn/được, để/cho/mau/thì mạnh, khỏe hơn/lên, yếu quá ~ làm, "
       "tăng sức",
       {"{growth}", "Lực chiến là sức của tướng với quân gộp lại. {growth}"}},
      {"worth it",
       Asked,
       "đánh được/nổi/lại bạn, đánh bạn được/nổi không, thắng được bạn, thắng bạn, có nên đánh, "
       "nên đánh không, đánh được/nổi không",
       {"Ngài do thám đã, so lực chiến hai bên rồi hãy quyết.",
        "Cứ dò thành người ta trước. Hơn hẳn thì hãy đánh."}},
      {"hero levels",
       Asked,
       "nâng/luyện/nuôi/cấp tướng, kinh nghiệm, lên cấp cho tướng, tướng ~ lên cấp/chậm, "
       "tướng chậm, tướng ~ cấp thấp",
       {"Tướng ra trận là có kinh nghiệm. Muốn nhanh thì cho dùng trà với rượu nếp. {growth}",
        "{growth}"}},
      {"rising",
       Asked,
       "sao/cách/muốn/để lên, lên/tăng/thăng/cày/kéo cấp, uy danh, lên/thăng chức, "
       "chức cao/sau/mới, chỗ cho tướng, thêm chỗ ~ tướng, chỗ ~ đội hình, chức ~ được/có/gì",
       {"{next rank}", "{next rank} Ngài cứ vào Xuất chinh mà đánh lần lượt."}},
      {"flight",
       Asked,
       "bỏ/rút/tháo/thua chạy, quân ~ chạy, chạy mất/về, tan quân, bỏ trận",
       {"Đội nào thua giáp chiến hay trúng kế thì vỡ hàng, còn đông mấy cũng chạy về trại. Xong "
        "trận lại theo ngài như cũ.",
        "Tại thua giáp chiến đấy ngài. Quân còn đông hơn, nhiệt huyết cao hơn thì khó vỡ hàng."}},
      {"where to fight next",
       Asked,
       "giờ đánh đâu/ai, đánh đâu trước/giờ/tiếp, rồi ~ đánh đâu",
       {"{next camp}"}},
      {"elephants",
       Asked,
       "tượng binh, voi!, được/sẽ xem/thấy/cưỡi voi, voi ở/lấy/kiếm/mua/đâu/chiến, "
       "nuôi/thiếu/hết/con/mấy voi, ^voi$",
       {"Voi nuôi ở Trại voi. {elephants}", "Trại voi lo việc ấy ngài ạ. {elephants}"}},
      {"horses",
       Asked,
       "ngựa, kỵ binh",
       {"Ngựa nuôi ở Trại ngựa. {stable}",
        "Trại ngựa nuôi ngựa, có ngựa thì tuyển kỵ binh ở Doanh trại. {stable}"}},
      {"bows",
       Asked,
       "cung thủ/tên, xưởng/thiếu/hết/thêm/có cung, cung ở/lấy/kiếm/mua ~ đâu",
       {"Cung thủ tuyển ở Doanh trại, cung thì làm ở Xưởng cung. {bows}",
        "Một cung thủ cần một cây cung, làm ở Xưởng cung. {bows}"}},
      {"shields",
       Asked,
       "khiên, bộ binh",
       {"Bộ binh tuyển ở Doanh trại, khiên thì làm ở Xưởng khiên. {shields} {waiting shields}",
        "Một bộ binh cần một tấm khiên, làm ở Xưởng khiên. {shields} {waiting shields}"}},
      {"swords",
       Asked,
       "đao binh/kiếm, lò rèn đao, thiếu/hết/thêm/có đao, đao ở/lấy/kiếm/mua ~ đâu",
       {"Đao binh tuyển ở Doanh trại, đao thì rèn ở Lò rèn đao. {swords}",
        "Một đao binh cần một thanh đao, rèn ở Lò rèn đao. {swords}"}},
      {"weapons",
       Asked,
       "vũ/binh khí, khí giới",
       {"Khiên, cung, đao mỗi thứ một xưởng. Có đồ rồi vào Doanh trại tuyển quân, một người một "
        "món.",
        "Ngài cho thêm thợ vào Xưởng khiên, Xưởng cung, Lò rèn đao. Có đồ mới tuyển được quân."}},
      {"best strategy",
       Asked,
       "kế/sách nào ~ tốt/mạnh/hay/ngon/hợp/nhất, học/dạy/chọn kế nào, học/dạy/chọn kế sách nào",
       {"Tướng giỏi trí lực thì hợp kế Mưu lược, giỏi vũ lực thì hợp Chiến pháp. Kế khó thì mạnh "
        "mà dễ hỏng."}},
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
      {"selling",
       Asked,
       "bán đồ/được, bán trang bị, bày bán, bán ở đâu/chợ",
       {"Từ cấp 10 thì ngài bày bán được, ở Chợ, mục Bày bán.",
        "Ở Chợ có mục Bày bán, ai lên cấp 10 thì bán được trang bị."}},
      {"sets",
       Asked,
       "bộ đồ, bộ trang bị, đồ/trọn/cùng bộ",
       {"Một tướng mặc nhiều món cùng bộ thì được thêm sức. Ngài bấm Mặc nhanh, nó ưu tiên đồ cùng "
        "bộ."}},
      {"dressing heroes",
       Asked,
       "mặc gì/đồ, trang bị ~ trống, ô ~ trống",
       {"Ngài mở Tướng, chọn người, bấm Mặc nhanh: trong Kho đồ có món nào tốt là mặc vào. Thiếu "
        "thì mua ở Chợ."}},
      {"sets of gear",
       Asked,
       "bộ ~ kiếm/gươm/giáp/đồ/trang ~ ở/đâu/lấy/mua, bộ trang bị, bộ đồ",
       {"Món tên ấy tôi chưa thấy ai có. Trong thiên hạ có sáu bộ đồ, quý nhất là Bộ Vương triều: "
        "mục Chợ ở Chợ có người bán từng món."}},
      {"equipment",
       Asked,
       "trang bị, áo giáp, mua đồ",
       {"Trang bị xem ở Kho đồ. Chạm vào món nào thì nâng cấp, khảm ngọc được món ấy.",
        "Trang bị mua được ở Chợ, có rồi thì nằm trong Kho đồ."}},
      {"stone",
       Asked,
       "đá hoa cương, mỏ/kiếm/lấy/thiếu/hết đá, đá ở đâu, đá lấy",
       {"Đá hoa cương lấy ở Mỏ đá. {quarry} {more stone}",
        "Đá đục ở Mỏ đá, đông người làm thì nhiều đá. {quarry} {more stone}"}},
      {"inviting ten",
       Asked,
       "mời mười/10",
       {"Mời mười thì chắc có một vị tướng mới, nếu còn người chưa theo ngài, lại rẻ hơn mời lẻ. "
        "Đủ mười Thư mời thì khỏi mất ngọc."}},
      {"price of inviting",
       Asked,
       "mời/mộ tướng ~ mất/tốn/giá/bao, chiêu mộ ~ bao nhiêu/giá/tốn/mất, "
       "mời ~ bao nhiêu ngọc/vé, vé chiêu mộ, vé cầu hiền, thêm/hết/lấy vé",
       {"Mời một lần mất một vé hay một Thư mời, hết thì trả ngọc, giá ghi ở nút Mời một. Sáng với "
        "trưa lại có vé mới.",
        "Hết vé thì sáng với trưa lại được một Vé chiêu mộ, trưa thứ bảy với chủ nhật được một Vé "
        "cầu hiền."}},
      {"heroes",
       Asked,
       "chiêu/tướng mộ, người tài, gom/đủ/thiếu/mua/có/nhiều/thêm thẻ, lấy/kiếm thẻ$, "
       "thẻ ở/lấy/kiếm, có/thêm/kiếm/lấy/mua/thiếu/mời/mộ/hết/triệu/ít tướng, tướng ở đâu, "
       "tướng đâu/lấy/kiếm/mới/giỏi, triệu tập",
       {"Muốn có tướng thì vào Chiêu mộ. Gom đủ thẻ của ai, ngài triệu được người ấy.",
        "Thẻ tướng có ở Chiêu mộ, ở chợ và mấy dịp lễ hội."}},
      {"use of jade",
       Asked,
       "ngọc dùng, ngọc để làm, dùng/xài ngọc, ngọc làm gì, ngọc ~ mua gì, mua gì ~ ngọc, "
       "nên mua gì, đáng mua, ngọc ~ tiêu/nên, tiêu ~ ngọc",
       {"{builders} Ngọc còn dư thì ngài rình Giá hời ở Chợ.",
        "Ngài để dành ngọc mà rình Giá hời ở Chợ, hay rút ngắn lúc chờ xây."}},
      {"use of gold",
       Asked,
       "vàng dùng, vàng để làm, dùng/tiêu vàng, vàng làm gì, tiêu ~ vàng, vàng vào đâu/việc",
       {"Vàng để xây nhà với nghiên cứu ngài ạ. {first building}"}},
      {"use of food",
       Asked,
       "lương/gạo/thóc để làm, lương/gạo/thóc này ~ làm gì, dùng/tiêu lương/gạo/thóc",
       {"Lương để xây nhà với tuyển quân ngài ạ."}},
      {"hidden store",
       Asked,
       "kho ngầm",
       {"Của trong Kho ngầm thì giặc không lấy được. Chạm vào nó là thấy giữ được bao nhiêu, nâng "
        "lên thì giữ thêm."}},
      {"stores",
       Either,
       "lương/vàng ~ không/chẳng tăng/lên, kho đầy/ngầm, kho lương/vàng/thóc/gạo/nhà ~ đầy, "
       "nhà/đầy kho",
       {"Kho đầy thì nâng Nhà kho, hoặc tiêu bớt vào xây dựng kẻo phí.",
        "Nhà kho cao thì chứa nhiều, còn Kho ngầm giữ của khỏi tay giặc."}},
      {"hiding",
       Asked,
       "cất vàng/của, giữ vàng, giấu!, giấu vàng/của/lương",
       {"Của trong Kho ngầm thì giặc không lấy được. Trước lúc nghỉ ngài tiêu bớt vào xây dựng là "
        "yên."}},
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
       "không ra/xuất quân, không đánh được, không/chưa ra trận, không đi đánh",
       {"Chưa ra trận được thì thường là thiếu tướng, thiếu quân hay hết lượt hành quân: màn chọn "
        "quân ghi rõ cả."}},
      {"soldiers",
       Asked,
       "lính, tuyển/mộ/luyện/thiếu/hết/thêm/nhiều/ít/đủ quân, quân!, quân ở/lấy/đâu, "
       "tuyển được quân",
       {"Quân luyện ở Doanh trại, loại nào còn khóa thì học ở Viện nghiên cứu trước. {barracks}",
        "Ngài vào Doanh trại mà tuyển. Thiếu binh khí hay dân binh thì trong ấy ghi rõ. "
        "{barracks}"}},
      {"waiting",
       Either,
       "bao lâu, bao giờ xong, khi nào xong, làm/xây nhanh, "
       "nâng/xây/nghiên/chờ/đợi/học/luyện ~ lâu",
       {"Còn bao lâu thì có đồng hồ ghi ngay đấy. Vội thì ngài dùng Đồng hồ cát.",
        "Việc nào cũng có đồng hồ đếm ngài ạ. Tướng phủ càng cao thì thợ xây càng nhanh."}},
      {"contentment",
       Asked,
       "lòng dân, phát chẩn, dân yên/vui/oán/loạn, yên dân",
       {"Lòng dân thấp thì sản lượng giảm theo. Ngài vào Tướng phủ, bấm Phát chẩn.",
        "Ngài Phát chẩn ở Tướng phủ, nâng Đền thờ nữa là dân yên lòng."}},
      {"people",
       Asked,
       "dân cư/ít, người/thiếu/hết/thêm/ít dân, thiếu/thêm người, thêm thợ, dân ở đâu",
       {"Dân đông hay ít là do Khu dân cư. Nâng nó lên thì có thêm người đi làm, đi lính.",
        "Ngài nâng Khu dân cư, có chỗ ở thì dân mới về."}},
      {"campaign",
       Asked,
       "bản đồ, xuất chinh, đánh trại/giặc/đồn/đâu, đánh ở đâu, ải/đồn ~ đánh, đánh ~ ải, "
       "luy lâu, đánh chỗ nào, đi đâu đánh, vào trận",
       {"{next camp}"}},
      {"who can be raided",
       Asked,
       "cấp mấy ~ đánh được/người, cấp bao nhiêu ~ đánh người, đánh người ~ cấp",
       {"Ngài từ cấp 3 thì đánh được thành người khác, ở Đối thủ."}},
      {"raids",
       Asked,
       "thành người khác, sang thành người, đối thủ, cướp, đánh người",
       {"Mở Đối thủ mà chọn, ai lực chiến thấp hơn mình thì đánh. Thắng là có vàng với lương.",
        "Ngài vào Đối thủ, dò thành người ta trước. Thắng thì lấy được một phần vàng với lương."}},
      {"newcomer's gifts",
       Asked,
       "quà tân chủ/thủ",
       {"Quà tân chủ mở lần lượt, cứ ít lâu một món: đồng hồ ghi dưới món kế tiếp. Ngài nhận ở "
        "Quà, mép phải."}},
      {"first week",
       Asked,
       "bảy/7 ngày đầu",
       {"Bảy ngày đầu, mỗi ngày một quà, không lo lỡ ngày nào. Ngài nhận ở Quà, mép phải."}},
      {"gifts",
       Asked,
       "lễ/ngày hội, sự kiện, nhận/có/tặng/lấy quà, quà ở/gì/đâu/online, ^tết, ngày lễ, quà!, "
       "quà tân thủ, ^quà$",
       {"Lễ hội với Quà nằm ở mép phải màn hình, chấm đỏ là có cái để nhận.",
        "Ngài nhìn mép phải màn hình: Quà một chỗ, Lễ hội một chỗ."}},
      {"market",
       Asked,
       "mua ~ ở đâu, mua ~ chỗ nào, chợ!, chợ ở/đâu/bán, ^chợ có, ^chợ$, ở/ra/đi chợ",
       {"Chợ có hàng giảm giá theo giờ, với trang bị người ta bày bán.",
        "Ngài ghé Chợ mà xem, hàng giảm giá thay luôn."}},
      {"not yet",
       Asked,
       "không nâng/xây/dựng/học, chưa nâng/xây/dựng, không lên được, kẹt ở cấp, kẹt cấp",
       {"{held up}"}},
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
      {"news",
       Asked,
       "gì/tin mới, cập nhật, update, thay đổi gì",
       {"Tin mới ở Hòm thư, mục Tin tức. Ngày hội đang mở thì xem Lễ hội, mép phải."}},
      {"idle people",
       Asked,
       "dân ~ rảnh/nhàn",
       {"Dân rảnh thì cho vào làm: ngài chạm Đồng ruộng hay Phường nghề, kéo Người làm lên. Hết "
        "chỗ thì khai hoang thêm."}},
      {"tasks",
       Asked,
       "việc nên làm, việc gì ~ làm/trước, làm việc gì/nào, dẫn đường, làm/hiểu gì, chơi thế nào, "
       "chơi sao/như, chơi kiểu gì, cách chơi, bắt đầu, nhiệm vụ, làm sao giờ, "
       "chẳng/không biết làm, hết việc, rảnh quá, có gì vui/làm, có việc gì, việc gì làm, "
       "kế tiếp, tiếp theo, không biết chơi/bắt",
       {"{task}", "{chances}"}},
      {"liking",
       Asked,
       "vui không, game ~ hay không, chơi hay không, thấy game ~ nào/sao",
       {"Vui chứ ngài, tôi ở đây mãi có chán đâu.", "Tôi thấy vui, nhất là lúc voi ra trận."}},
      {"foreign",
       Either,
       "love/do/are/can you, ^i, foreign, how to/do/much, where is/are/can, what is/should, "
       "can i, i am/need, please, english",
       {"Tôi chỉ biết tiếng ta thôi, ngài nói tiếng Việt cho tôi hiểu nhé.",
        "Tiếng ấy lạ tai quá, tôi chịu. Ngài nói tiếng ta nhé."}},
      {"private",
       Asked,
       "bạn có phải/buồn/vui/con, bạn nghĩ/thấy/làm/hay/đang/định/muốn/buồn, sao bạn",
       {"Chuyện riêng của tôi, tôi xin giữ cho mình ngài ạ.",
        "Chuyện ấy tôi xin không nói, mong ngài đừng trách."}}};
  return topics;
}

}  // namespace realm
