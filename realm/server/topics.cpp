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
       "lâu ~ không/chưa gặp, lâu ~ mới gặp, lâu lắm rồi ~ gặp",
       {"Lâu quá mới thấy ngài! Tôi vẫn khỏe, voi thì béo ra. Ngài dạo này thế nào?"}},
      {"return",
       Either,
       "mới chơi lại, lâu rồi mới, lâu không chơi, lâu lắm mới, mới quay lại, nghỉ lâu, quay lại "
       "chơi, lâu không vào, lâu ngày không, bỏ game lâu, nghỉ một/mấy tháng, bỏ một/mấy tháng, "
       "lâu quá/rồi không, lâu rồi quay lại, quay lại sau, nghỉ chơi lâu, nghỉ ~ tháng/năm/tuần "
       "giờ, bỏ ~ tháng/năm giờ, nghỉ chơi ~ giờ, bỏ game, nghỉ chơi ~ tháng/tuần/năm, nay quay "
       "lại, giờ quay lại, vừa quay lại",
       {"Mừng ngài trở lại! Ngài nhận Quà ở mép phải trước đã. {task}",
        "Lâu quá mới gặp ngài! Ngài ghé Quà ở mép phải mà nhận đã. {task}"}},

      // In the middle of a war.
      {"where in war",
       Either,
       "^ở đâu, bạn ở đâu, bạn ~ đang ở, bạn đang đâu, đang ở đâu, đứng đâu, bạn ở ngả nào, bạn ở "
       "ô nào, bạn đi đường nào, bạn đánh ngả nào, người ở đâu",
       {},
       WarQuestion::Where},
      {"help in war",
       Either,
       "^cứu, cứu với, cứu mình, cứu tôi, cứu em, ^giúp, giúp với, giúp mình, giúp tôi, giúp em, "
       "viện binh, chi viện, tiếp viện, hỗ trợ, yểm trợ, help, giúp ~ với, cứu ~ với, thiếu người, "
       "ra/sang/qua/đến/tới giúp, ngả/đường ~ cần người, ngả/đường ~ nguy, "
       "giữ/đánh/chặn/đỡ giúp/hộ/giùm",
       {},
       WarQuestion::Help},
      {"road in war",
       Either,
       "đường nào, ngả nào, lối nào, hướng nào, trại nào, đi đâu, ra đâu, đánh đâu, đánh ô nào, "
       "chiếm ô nào, chiếm gì, chiếm đâu, địch ở đâu, giờ làm gì, làm gì bây giờ, làm gì giờ, làm "
       "gì tiếp, ^làm gì, ngả trên, ngả giữa, ngả dưới, đường trên, đường giữa, đường dưới, phía "
       "trên, phía dưới",
       {},
       WarQuestion::Road},
      {"men in war",
       Either,
       "địch mạnh, địch có mạnh, ai chết, ai thắng, ai đang thắng, bao nhiêu đội, bao nhiêu người, "
       "bao nhiêu quân, bao nhiêu địch, còn bao nhiêu, còn mấy, mấy người, mấy đội, đông không, "
       "còn ai, còn đông, thắng không, thắng được không, thắng nổi, sắp thắng",
       {},
       WarQuestion::Men},
      {"sides in war",
       Either,
       "giữ thành hay, phe mình, phe ta, đánh ai, ai đánh, đánh với ai, đánh hội nào, với hội nào, "
       "hội nào đánh, phe nào, địch là ai, ai là địch, địch là hội",
       {},
       WarQuestion::Sides},

      // What somebody else has done, is and has.
      {"offence",
       Either,
       "thằng/đứa/nó ~ đánh/cướp/phá ta/tôi/mình/em/tao, thằng/đứa/nó ~ cướp của, bị phá "
       "thành/nhà, bị úp/quét",
       {"{last raider}"}},
      {"spied",
       Either,
       "do thám mình, do thám tôi, do thám em, do thám tao, do thám thành mình, do thám thành tôi, "
       "do thám thành em, do thám nhà, dò mình, dò tôi, dò thành tôi, dò thành mình, sao bạn ~ do "
       "thám, sao ~ bạn do thám, bạn ~ do thám ~ làm gì",
       {"{why spied}"}},
      {"spies of others",
       Either,
       "do thám cháu, do thám thành cháu, do thám thành con, dò thành cháu, bị do thám, bị dò "
       "thành, ai do thám, ai vừa do thám",
       {"Họ dò là để tính chuyện đánh đấy. Ngài vào Đối thủ, Bố phòng mà thêm quân canh.",
        "Có khi họ sắp kéo quân sang. Ngài xếp thêm quân canh ở Đối thủ, mục Bố phòng."}},
      {"raided",
       Either,
       "bạn ~ kéo quân, hay đánh ~ mình/tôi/em, sao cứ đánh, sao đánh tôi, sao đánh mình, sao đánh "
       "em, sao bạn "
       "đánh, sao bạn ~ đánh tôi, sao bạn ~ đánh mình, sao bạn ~ đánh em, sao bạn ~ đánh thành, "
       "sao bạn ~ cướp, sao cướp, bạn cướp, bạn đánh mình, bạn đánh tôi, bạn đánh em, sao ~ đánh "
       "mình/tôi/em/tao, đánh tao à",
       {"{why raided}"}},
      {"his pastimes",
       Asked,
       "bạn có hay, bạn hay đánh/chơi/vào/ra ~ không",
       {"Lúc rảnh tôi cũng ra cho vui, thắng thua là chuyện thường ngài ạ."}},
      {"joining",
       Asked,
       "ngả/đường ~ thiếu người, ai ~ ra giúp, ai vào/ra đánh, bạn có đi, bạn có đánh, bạn có vào, "
       "bạn có ra, bạn ~ vào không, bạn ~ vào trận, bạn ~ ra trận, bạn ~ tham gia, bạn ~ tham "
       "chiến, bạn có đánh không, bạn ~ đi đánh không, bạn có đi không, bạn ~ đến không, bạn có "
       "tới không, bạn ~ đánh trận này",
       {"{joining}"}},
      {"his strength",
       Either,
       "sao bạn ~ mạnh/giỏi/khỏe, bạn ~ sao ~ mạnh/giỏi/nhanh, sao bạn ~ lên cấp, sao bạn ~ nhanh, "
       "bạn làm sao ~ mạnh/giỏi/nhanh, bạn mạnh thế/quá/ghê/thật, học ~ bạn thế nào, bạn ~ lâu "
       "chưa mà",
       {"{his level} Tôi cứ mỗi ngày một ít, lâu dần thành ra thế.",
        "Có bí quyết gì đâu ngài. {his soldiers}"}},
      {"his heroes",
       Asked,
       "bạn có ~ mấy/bao nhiêu tướng, tướng ~ nhất của bạn, bạn thích tướng, bạn ~ tướng nào nhất, "
       "bạn ~ nuôi tướng",
       {"{his heroes}"}},
      {"his purse",
       Asked,
       "bạn nạp, bạn ~ có nạp, bạn ~ nạp ~ không/chưa/bao, bạn có vip, bạn vip",
       {"Tôi chẳng nạp đồng nào, cứ chậm mà chắc thôi ngài ạ."}},
      {"his work",
       Asked,
       "bạn đang ~ xây/nâng/dựng/nghiên, bạn định ~ xây/nâng/dựng/nghiên/lên, bạn làm nghề, bạn ~ "
       "nghề gì, bạn làm công việc",
       {"Tôi trông ruộng, nuôi voi, rảnh thì sửa thành. {his hall}",
        "Việc thành lúc nào chẳng có ngài ơi. {his hall}"}},
      {"his soldiers",
       Asked,
       "mọi người dùng/hay ~ tướng/quân/lính, bạn dùng/xài/đem/mang/nuôi/luyện/chuộng ~ "
       "quân/lính/tướng/đội, bạn hay/đang/thường/thích dùng/xài/chơi/đem/đánh ~ "
       "quân/lính/tướng/đội, bạn đánh bằng ~ gì/nào, đội hình bạn, đội hình của bạn, tướng của "
       "bạn, tướng bạn, đội của bạn, đội bạn, bạn có tướng nào/gì, bạn có những tướng, bạn đánh "
       "bang ~ gì/nào",
       {"{his soldiers}"}},
      {"limits",
       Asked,
       "tối đa, cấp max, max cấp, cấp cao nhất, cao nhất là cấp, max là",
       {"Ngài lên được tới cấp 15, Tướng phủ tới cấp 30, tướng thì tới cấp 119."}},
      {"his hall",
       Asked,
       "phủ bạn, phủ của bạn, phủ nhà bạn, phủ lên cấp mấy, phủ cấp mấy rồi, phủ mấy rồi, phủ lên "
       "mấy, bạn ~ phủ cấp, bạn ~ phủ mấy, thành bạn cấp, thành của bạn cấp, nhà bạn cấp, thành "
       "bạn thế nào, thành bạn to, nhà bạn to",
       {"{his hall}"}},
      {"his army",
       Asked,
       "bạn ~ xem quân, bạn mạnh không, bạn ~ mạnh không, bạn yếu, lực chiến bạn, lực chiến của "
       "bạn, bạn lực chiến, quân bạn, quân của bạn, lính của bạn, bạn ~ bao nhiêu quân, bạn ~ bao "
       "nhiêu lính, bạn ~ mấy quân, bạn ~ nhiều quân, bạn ~ đông quân, bạn ~ nhiều lính, bạn có "
       "quân",
       {"{his army}"}},
      {"his stores",
       Asked,
       "bạn nuôi, bạn ~ mấy con, bạn ~ bao nhiêu voi, bạn ~ bao nhiêu ngựa, bạn ~ bao nhiêu vàng, "
       "bạn ~ bao nhiêu lương, bạn ~ bao nhiêu ngọc, bạn giàu, bạn có giàu, bạn ~ nhiều vàng "
       "không, bạn ~ nhiều ngọc không, kho bạn",
       {"Kho tôi đủ ăn thôi. Có bao nhiêu thì tôi xin giữ kín ngài ạ.",
        "Chuyện kho lẫm nói ra dễ mất trộm, tôi xin giữ kín."}},
      {"his age",
       Asked,
       "học lớp, bao nhiêu tuổi, mấy tuổi, bạn ~ sinh năm, tuổi gì, bạn già, bạn ~ trẻ",
       {"Chuyện tuổi tác thì tôi xin giữ cho mình ngài ạ.",
        "Tuổi tôi ấy à? Thôi, tôi không nói đâu, ngài đừng hỏi."}},
      {"his level",
       Asked,
       "bạn mạnh hơn, mạnh hơn bạn, khỏe hơn bạn, bạn cấp mấy, bạn cấp bao, bạn ~ cấp mấy, bạn ~ "
       "cấp bao nhiêu, bạn cấp gì, cấp bao nhiêu rồi, cấp mấy rồi, ^cấp mấy$, ^cấp mấy vậy, ^cấp "
       "mấy thế, ^cấp bao nhiêu$, ^cấp bao nhiêu vậy, bạn bao nhiêu cấp, bạn mấy cấp, uy danh bạn, "
       "uy danh của bạn, bạn ~ bao nhiêu/mấy uy danh, bạn có uy danh, bạn ~ uy danh bao/mấy/cao",
       {"{his level}"}},
      {"his days",
       Asked,
       "bạn ~ chơi lâu, bạn ~ lâu chưa, chơi lâu chưa, chơi được bao lâu, chơi bao lâu, chơi từ "
       "bao giờ, chơi từ khi nào, chơi lâu không, bạn ~ chơi bao lâu, bạn mới chơi, chơi mấy năm",
       {"Cũng qua mấy vụ lúa rồi ngài ạ. {his level}"}},

      {"inviting him",
       Either,
       "bạn ~ vào hội mình/tôi/tớ/em, bạn ~ sang hội mình/tôi/tớ/em, bạn ~ về hội mình/tôi/tớ/em, "
       "sao bạn ~ không/chưa vào hội, sao bạn ~ không/chưa có hội",
       {"{own guild} Ngài có lòng rủ là tôi quý lắm, để tôi nghĩ đã."}},

      {"guild's rank",
       Asked,
       "hội mình ~ mạnh, hội ta ~ mạnh, hội bạn ~ mạnh, hội mình hạng, hội mình đứng thứ, hội bạn "
       "hạng, hội mình ~ hạng mấy, hội mình/ta cấp, hội yếu, hội mình/ta ~ yếu",
       {"{guild's rank}"}},

      // Whether he is strong enough himself.
      {"ready",
       Asked,
       "đủ ~ thanh đàm, mạnh ~ thanh đàm, mạnh ~ cổ loa, vào thanh đàm được, thanh đàm ~ cấp mấy, "
       "đủ ~ cổ loa, cổ loa ~ được chưa, vào cổ loa được, đủ ~ công thành, vào được cổ loa, cổ loa "
       "cần cấp, cổ loa ~ cấp mấy, cấp mấy/bao ~ thanh đàm, cấp mấy/bao ~ cổ loa, đánh cổ loa được "
       "không/chưa",
       {"{ready}"}},
      {"weak heroes",
       Either,
       "tướng mình/tôi/em/nhà ~ thì làm gì, thắng ~ thì nâng, sao mình/tôi/em ~ yếu, tướng ~ "
       "yếu/kém/lởm, tướng yếu, tướng ~ mạnh lên/hơn/thêm, tướng ~ khỏe lên/hơn, mạnh lên ~ gì "
       "trước",
       {"{growth}"}},
      {"his stage",
       Asked,
       "phủ ~ nên/thì làm gì, phủ ~ rồi ~ làm gì, phủ ~ làm gì tiếp/nữa, cấp ~ rồi ~ làm gì, cấp ~ "
       "nên/thì làm gì, tầm này ~ làm gì",
       {"{first building} {growth}"}},
      {"his own strength",
       Asked,
       "tôi ~ mạnh không, mình ~ mạnh không, em ~ mạnh không, tôi ~ mạnh chưa, mình ~ mạnh chưa, "
       "em ~ mạnh chưa, tôi yếu, mình yếu, em yếu không, em yếu quá, em yếu thế, em yếu vậy, đủ "
       "sức, đủ mạnh, tôi ~ hạng mấy, mình ~ hạng mấy, mình ~ đứng thứ, tôi ~ đứng thứ",
       {"{his own strength}"}},

      // Remarks, plans and courtesies: who makes them wants company, no instructions.
      {"how the war goes",
       Either,
       "thắng hay thua, hội ~ đang thắng không, trận ~ sao rồi",
       {"Ngài vào Thi tài, mở trận ấy ra là thấy hai bên hơn kém thế nào."}},
      {"gratitude",
       Either,
       "muốn/gửi/xin ~ lời cảm ơn, muốn cảm ơn, muốn cám ơn, xin cảm ơn",
       {"Ngài nhớ đến là tôi vui rồi, ơn huệ gì đâu.",
        "Láng giềng với nhau cả, ngài khách sáo quá."}},
      {"away",
       Either,
       "đi công tác, đi vắng, đi du lịch, vắng mấy/vài hôm/ngày",
       {"Ngài đi đường bình an nhé, thành có chạy đi đâu.",
        "Trước khi đi ngài tiêu bớt của trong kho cho yên lòng nhé."}},
      {"guarding for him",
       Either,
       "trông thành ~ giúp/hộ/giùm, giữ thành giúp/hộ/giùm, canh thành giúp/hộ/giùm",
       {"Tôi không canh thay được ngài ạ. Ngài xếp quân ở Đối thủ, mục Bố phòng là yên tâm đi."}},
      {"mishaps",
       Either,
       "lỡ bán, lỡ tiêu, lỡ ~ tiêu, tiêu hết, lỡ nâng, lỡ dùng, lỡ xóa",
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
       "^mình/tôi không sao, ^không có gì đâu, ^không có chi, ^không sao đâu, ^không sao$, ^có gì "
       "đâu",
       {"Vâng, thế thì tôi yên lòng.", "Ngài rộng lượng quá."}},
      {"new in the guild",
       Told,
       "mới vào hội, mới gia nhập, mong ~ giúp đỡ/chỉ bảo/chỉ giáo",
       {"Mừng ngài về đây! Có gì ngài cứ hỏi, ở đây ai cũng dễ tính.",
        "Thêm người thêm vui! Vướng chỗ nào ngài cứ gọi tôi."}},
      {"busy",
       Told,
       "mẹ/vợ/chồng/sếp ~ gọi/mắng/cấm/đến, đang họp, trốn đã, sắp tắt máy, hết pin, pin yếu, "
       "tôi/mình/em/mai/nay bận, bận ~ không đánh/vào/chơi, cho tôi/mình/em nghỉ, xin nghỉ, đi ăn, "
       "đi tắm, đi học, đi đón con, đi công chuyện, đi có việc, có việc tí/chút, afk, treo máy",
       {"Ngài cứ lo việc nhà cho xong, thành có chạy đi đâu.", "Vâng, lúc nào về ngài gọi nhé.",
        "Ngài cứ đi đi, việc nhà là trước hết."}},
      {"hard days",
       Told,
       "mất việc, bị ốm, con ~ ốm, đang ốm, tôi/mình/em ốm, bị cảm, đau đầu, đi làm ~ mệt, mệt "
       "mỏi, buồn ngủ, thất tình, chia tay, nhà có tang, có chuyện buồn",
       {"Thương ngài quá. Ngài nghỉ ngơi cho khỏe, chuyện đánh trận để sau.",
        "Khổ thân ngài! Rồi đâu cũng vào đấy thôi."}},
      {"visits",
       Either,
       "ghé thăm, ghé chơi, sang thăm, sang chơi, sang thành/nhà mình/tôi/em, mời bạn sang/ghé/qua",
       {"Cửa nhà tôi lúc nào cũng mở, ngài ghé là có trà.",
        "Còn gì vui bằng! Xong vụ lúa này ta ngồi với nhau một bữa."}},
      {"his catch",
       Either,
       "nướng cá, cá nướng, cá nhà bạn, cá của bạn, câu cá, đi câu",
       {"Cá tươi lúc nào cũng có, chỉ thiếu người ngồi ăn cùng thôi ngài."}},
      {"his pupils",
       Either,
       "học trò ~ bạn, lớp ~ của bạn",
       {"Lũ trẻ nghịch như quỷ mà sáng dạ lắm, nghe nhắc tới ngài là reo ầm lên."}},
      {"his forge",
       Either,
       "lò rèn ~ nhà bạn, lò rèn ~ của bạn, lò nhà bạn, rèn cho mình/tôi/em",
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
      {"exams",
       Told,
       "sắp thi, đi thi, ôn thi, mai thi",
       {"Chúc ngài thi đâu đỗ đấy! Chuyện đánh trận để sau."}},
      {"loneliness",
       Told,
       "cô đơn, cần ~ người bạn, không ai chơi, chẳng ai chơi, chơi một mình",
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
       "có giặc, giặc ~ đến, giặc ~ tới, địch ~ đến rồi, địch ~ tới rồi",
       {"Thế thì đánh trống lên! Ngài cho quân vào Bố phòng chưa?",
        "Cứ bình tĩnh ngài ạ, của quý thì cất vào Kho ngầm."}},
      {"heroes of old",
       Either,
       "biết hai bà trưng, chuyện hai bà trưng, chuyện bạch đằng, trận bạch đằng, lịch sử "
       "việt/nước, thích lịch sử",
       {"Người xưa mỗi người một tài, nhờ các cụ mới có bờ cõi này ngài ạ.",
        "Chuyện ấy tôi nghe từ bé mà vẫn mê, kể mãi không chán."}},
      {"one mind",
       Told,
       "nói đúng, đúng thế, đúng vậy, cũng thế, cũng vậy, tôi/mình/em cũng hay, chí phải",
       {"Thế là hợp ý nhau rồi ngài nhỉ!", "Tôi biết mà, ngài với tôi nghĩ giống nhau."}},
      {"his elephants",
       Either,
       "voi ~ nhà bạn!, voi của bạn, voi bạn!, bạn có voi!, xem voi!",
       {"Con voi nhà tôi tên là Mốc, khỏe lắm, một bữa hết cả gánh mía.",
        "Voi tôi hiền như đất, chỉ mỗi tội hay ăn vụng lúa."}},
      {"his fields",
       Either,
       "ruộng ~ nhà bạn, ruộng của bạn, ruộng bạn, lúa nhà bạn, nhà bạn ~ được mùa, bạn ~ được mùa",
       {"Lúa nhà tôi đang trĩu bông, ngài ghé lúc nào cũng có cơm mới.",
        "Nhờ trời cũng khá ngài ạ, chỉ phải canh lũ chim sẻ."}},
      {"meals",
       Either,
       "bạn ăn ~ gì, ăn cơm với gì, tối/trưa/sáng nay ăn gì, uống cà phê, uống trà/nước/bia/rượu, "
       "đang ăn, uống trà hay",
       {"Tôi thì cơm mới, cá kho với chén chè xanh là đủ.",
        "Nghe ngài nói mà tôi cũng thấy đói. Để tôi bắc nồi cơm đã."}},
      {"private numbers",
       Either,
       "số điện thoại, bạn ~ facebook/zalo/fb, xin zalo/facebook/fb/số, cho ~ zalo/fb, tên thật",
       {"Mấy thứ ấy tôi không có, mà ngài cũng đừng cho ai trên này nhé. Cứ nhắn tôi ở đây."}},
      {"last battle",
       Told,
       "trận ~ vui/hay/căng/đã thật/quá/ghê, hôm nay căng, căng quá/ghê, trận vừa rồi, trận vừa "
       "xong, trận vừa qua, trận ~ hôm qua, trận ~ tối qua, trận nãy!, trận lúc nãy, trận hồi nãy, "
       "hôm qua/nay đánh ~ hay/vui/ghê/sướng, tối qua đánh, đánh hay lắm/quá/thật/ghê/thế, đấu "
       "hay, đấu tiếp, đánh tiếp nhé/nha, lần sau ~ đấu/đánh/thắng, trận sau ~ phục thù/thắng, hẹn "
       "trận sau, hẹn ~ chiến trường, hẹn tái đấu",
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
       "muốn đấu, đấu với bạn ~ lần/nữa/nhé, giúp/cùng ~ đánh thủ lĩnh, giúp/cùng ~ đánh "
       "boss/trùm/giặc, bạn ~ muốn cùng, hẹn ~ kỳ tới/sau, kỳ/lần sau ~ gặp, hẹn ~ võ đài, hẹn ~ "
       "cổ loa, hẹn ~ thanh "
       "đàm, hôm nào ~ nhé/nha/đi, bữa nào ~ nhé/nha/đi, khi nào rảnh, lúc nào rảnh, tối nay ~ "
       "nhé/nha, tối mai ~ nhé/nha, ngày mai ~ nhé/nha, ^mai đánh/đấu/chơi ~ nhé/nha, cuối tuần ~ "
       "nhé/nha, có mặt nhé/nha, nhớ vào ~ nhé/nha, đông đủ nhé/nha, vào đông nhé/nha",
       {"Thế nhé! Ngài gọi một tiếng, rảnh tay là tôi ra.",
        "Nghe ngài rủ đã thấy vui rồi. Để tôi dặn người nhà trông voi.",
        "Được đấy ngài, càng đông càng vui."}},
      {"standing by",
       Told,
       "trả thù cho, trả thù hộ, báo thù cho, báo thù hộ, để tôi/mình/em đánh nó, đánh nó cho, xử "
       "nó, xử thằng",
       {"Ngài nghĩa khí quá! Dò kỹ rồi hãy đánh nhé.", "Có ngài đứng ra, ai cũng thấy vững dạ."}},
      {"given to the guild",
       Told,
       "vừa góp, mới góp, đã góp, vừa đóng góp, nhớ góp, góp điểm nhé/nha/đi",
       {"Hội có ngài là có phúc!", "Góp gió thành bão ngài nhỉ.", "Phải đấy, mỗi người một tay."}},
      {"weather",
       Told,
       "trời mưa/nắng/nóng/lạnh/rét/mát/đẹp, mưa to/quá/suốt/hoài, nắng quá/to/ghê, rét quá/thế, "
       "nóng nực, lạnh quá/thế",
       {"Trời nào thì lúa nhà tôi cũng chịu được, chỉ thương mấy con voi.",
        "Ngài giữ sức nhé, để tôi pha ấm chè ngồi ngắm trời."}},
      {"going home",
       Either,
       "về quê chưa/ăn/chơi/đón/thăm, sắp tết, ăn tết, nghỉ lễ, nghỉ tết",
       {"Quê tôi ngay đây thôi ngài ạ. Ngài về thì cho tôi gửi lời thăm cả nhà.",
        "Cứ nghe mùi bánh chưng là tôi lại nhớ nhà."}},
      {"asking for a raid",
       Either,
       "giúp mình/tôi/em đánh/xử/phá, đánh/xử/phá/cướp giúp/hộ/giùm tôi/mình/em, đánh/xử nó "
       "giúp/hộ/giùm",
       {"Việc ấy phải tự tay mới hả ngài ạ. Trong Chiến báo có nút Báo thù.",
        "Tôi mà kéo quân sang là to chuyện. Ngài dò nó trước, thấy vừa sức hãy đánh."}},
      {"neighbours",
       Told,
       "rất vui được, vui được quen/gặp/biết, hân hạnh, mừng được, hàng xóm của bạn, là hàng xóm, "
       "cạnh thành bạn, gần thành bạn, cạnh nhà bạn, cảm ơn ~ kết bạn, cảm ơn ~ làm quen, cảm ơn ~ "
       "chấp nhận",
       {"Tôi cũng mừng được biết ngài. Bán anh em xa mua láng giềng gần mà!",
        "Có ngài ở gần, cả xóm vui hẳn."}},
      {"no offence",
       Told,
       "đừng giận, đừng buồn, đừng trách, không giận, bỏ qua ~ nhé/nha, không cố ý, lỡ tay",
       {"Giận gì đâu ngài, đánh nhau xong lại là láng giềng.",
        "Chuyện trận mạc ấy mà, tôi có để bụng đâu."}},
      {"congratulations",
       Told,
       "chúc mừng bạn, mừng cho bạn, mừng bạn, chúc mừng nhé/nha, ^chúc mừng$",
       {"Đội ơn ngài! Vui này phải chia cho cả xóm.", "Ngài mừng cho là tôi vui gấp đôi."}},
      {"guild's victory",
       Told,
       "hoan hô, vất vả rồi, hội mình/ta ~ nhất rồi, hội mình/ta ~ thắng, hội ~ giữ được, hội ~ "
       "chiếm được, anh em ~ hay/giỏi/đỉnh, chúc mừng hội, chúc mừng cả hội, chúc mừng anh em",
       {"Công của mọi người cả! Phải mổ trâu khao quân thôi.", "Đánh trống mừng đi ngài ơi!"}},
      {"guild's defeat",
       Either,
       "hội mình/ta ~ thua, thua vì, mất cổ loa, mất thành rồi",
       {"Thua keo này bày keo khác, anh em còn đông là còn đánh.",
        "Tiếc thật! Lần sau ta ra đông hơn."}},
      {"quiet",
       Either,
       "mọi người đâu, còn mình tôi, mỗi mình tôi, im ắng, vắng tanh/hoe/người, ngủ hết, ít người "
       "chơi, ít người quá/thế, đông người ghê/quá/thế",
       {"Đông hay vắng thì vẫn có tôi đây. Voi nhà tôi thức khuya lắm.",
        "Mỗi người một việc, trống khai chiến nổi lên là đủ mặt ngay."}},
      {"old days",
       Told,
       "hồi trước, ngày xưa, hồi xưa, hồi ra game, chơi từ hồi, ngày trước, dạo trước",
       {"Thời nào vui thời ấy ngài ạ. Ngài kể chuyện hồi ấy đi.",
        "Nhắc chuyện cũ lại thấy bồi hồi. Hồi ấy ngài có ai đi cùng không?"}},
      {"back",
       Told,
       "về rồi đây, quay lại rồi, xong việc rồi, tôi/mình/em đây rồi, vào lại rồi",
       {"Ngài về đúng lúc quá!", "A, ngài đây rồi! Cả xóm đang nhắc."}},
      {"late",
       Either,
       "chờ/đợi tôi/mình/em ~ phút/tí/chút/lát/xíu, chờ/đợi tí/chút/xíu, vào trễ, vào muộn, đến "
       "muộn, đến trễ",
       {"Ngài cứ thong thả, chưa ai trách đâu.", "Vâng, ngài cứ xong việc đã."}},
      {"missed",
       Told,
       "lỡ trận, lỡ mất, quên ghi danh, quên vào, quên mất, ngủ quên, quên đánh",
       {"Tiếc nhỉ! Tôi cũng hay quên, phải buộc chỉ vào tay voi cho nhớ.",
        "Thôi để trận sau ngài ạ, trận nào chẳng có trống gọi."}},
      {"near miss",
       Told,
       "suýt, tí nữa là/thì, chút nữa là/thì, tiếc quá, tiếc thế, tiếc ghê",
       {"Tiếc đứt ruột! Lần sau thế nào cũng được.",
        "Thế là sát nút rồi ngài, cố thêm tí nữa thôi."}},
      {"rare heroes",
       Told,
       "quay/mời/mộ mãi, khó kiếm, khó ra, mãi không ra",
       {"Tôi cũng mời mỏi tay mới được một người đấy.",
        "Người tài hay giấu mặt ngài ạ. Cứ gom thẻ dần, thế nào cũng gặp."}},
      {"fortune",
       Told,
       "hên quá/thế/ghê, đen quá/thế/ghê, xui quá/thế/ghê, may quá/thế/ghê",
       {"Có hôm may hôm rủi ngài ạ.", "Trời cho ai nấy nhận thôi ngài."}},
      {"cheers",
       Told,
       "cố lên, quyết thắng, xông lên, lên nào, ^lên lên, tiến lên, máu lửa, chiến thôi, quẩy",
       {"Xông lên ngài ơi!", "Trống đâu, đánh to lên!", "Có khí thế là thắng một nửa rồi!"}},
      {"feats",
       Told,
       "vẫn thắng, được phong ~ rồi, sắp lên phủ, sắp lên tướng phủ, mua được, để dành được, "
       "nghiên cứu xong, thắng ~ trận liền, thắng liền, vừa/mới xây xong, vừa/mới nâng, lọt vào, "
       "vào vòng ~ rồi, vào chung kết, quay được, vừa/mới ~ lên phủ, mãi mới đủ/được/xong, cuối "
       "cùng cũng đủ/được/xong",
       {"Chúc mừng ngài! Có công mài sắt có ngày nên kim.", "Giỏi quá, cả xóm được thơm lây!"}},
      {"awe",
       Told,
       "sợ thật, sợ quá, ghê thật, kinh thật, khiếp thật, khiếp quá, kinh quá, mạnh quá, mạnh thế, "
       "khủng quá, khủng thế",
       {"Nhìn mà nể! Nhưng núi cao còn có núi cao hơn ngài ạ.",
        "Người ta cũng từ một mái nhà tranh mà lên thôi."}},

      // Between him and the others.
      {"company",
       Either,
       "cùng đánh ~ không, cùng đi ~ không, cho em/mình/tôi theo, đi cùng, đi chung, đánh cùng, "
       "đánh chung, ^chờ mình$, ^chờ tôi$, chờ mình với, chờ tôi với, chờ mình nhé, chờ tôi nhé, "
       "đợi mình, đợi tôi, rủ đi, cùng nhau đánh/đi, rủ bạn, liên minh đánh, đánh ~ với mình/tôi "
       "không, đi với mình/tôi",
       {"Ngài cứ đi trước nhé, tôi còn dở tay.", "Ngài đi trước cho kịp, đừng đợi tôi."}},
      {"peace",
       Either,
       "định đánh tôi, định đánh mình, sẽ đánh tôi, sẽ đánh mình, đánh mình à, đánh tôi à, đừng "
       "đánh, đừng cướp, đừng dò, giảng hòa, làm hòa, cầu hòa, hòa nhé, hòa nha, hòa đi, hòa "
       "không, đình chiến với, đình chiến nhé, đình chiến nha, đình chiến đi, đình chiến không, "
       "liên minh, đồng minh, tha cho, không đánh nhau, đừng phá",
       {"{peace}", "Dĩ hòa vi quý ngài ạ. {peace}"}},
      {"goodbye",
       Told,
       "tạm biệt, lại gặp nhé/nha, hẹn gặp lại, đi ngủ, nghỉ đây, ngủ ngon, bye, pp, off đây, đi "
       "làm đây, mai gặp, chúc ngủ, bb, g9, out đây, nghỉ nhé, nghỉ chơi đây, thôi nghỉ, thoát đây",
       {"Ngài nghỉ nhé, mai lại gặp.", "Chào ngài, hẹn gặp lại."}},
      {"doing",
       Asked,
       "hôm nay bạn ~ nào/sao, dạo này ~ gì/nào/sao, bận gì, bạn rảnh không, bạn có rảnh, đang làm "
       "gì, khỏe không, ăn cơm chưa, ăn chưa, thế nào rồi, ngủ chưa, dạo này sao, ăn gì chưa, ăn "
       "tối/trưa/sáng chưa",
       {"Tôi vẫn khỏe, đang trông mấy con voi ăn mía. Còn ngài?",
        "Cũng tàm tạm ngài ạ, việc nhà nông có lúc nào hết đâu."}},
      {"cheating",
       Asked,
       "hack, cheat, mod không, có mod, bản mod, bug vàng",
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
       "cần gì cứ, cần gì thì gọi/nhắn/bảo, tặng bạn, biếu bạn, cho bạn ít/chút/mượn/vay, gửi bạn "
       "ít, giúp bạn, bạn cần gì/giúp, bạn có cần gì/giúp, bạn thiếu gì, cần mình/tôi/em đánh "
       "hộ/giúp, đánh hộ cho, tặng quà cho bạn",
       {"Ngài có lòng quá! Tôi đủ cả rồi, lúc nào cần tôi gọi ngài ngay.",
        "Quý hóa quá! Ngài có lòng thế là tôi vui rồi."}},
      {"misunderstood",
       Either,
       "trả lời linh tinh, trả lời sai, nói linh tinh, trả lời gì, không phải ~ hỏi, hỏi cái khác, "
       "không đúng, sai rồi, tôi/mình/em không hiểu, không liên quan, hỏi một đằng",
       {"Tôi nghe nhầm rồi, ngài bỏ qua cho. Ngài hỏi lại ngắn thôi, như “ngựa ở đâu” hay “làm gì "
        "tiếp”."}},
      {"insult",
       Either,
       "^ngu, ngu thế, ngu quá, ngu vậy, đồ ngu, bạn ngu, ngu như, ngu vl, sao ngu, ngu vãi, đồ "
       "lười, wtf, đồ ngốc, ^ngốc quá$, ^ngốc thế$, bạn ngốc quá, bạn ngốc thế, ngốc thật, ngốc "
       "nghếch, thằng ngốc, lêu lêu, óc chó, óc lợn, im đi, im mồm, câm mồm, biến đi, gà quá, gà "
       "thế, gà vãi, đồ gà, điên à, dở hơi, mất dạy, vô dụng, đồ hèn, đồ tồi, ghét, dm, đm, đkm, "
       "vl, vcl, chết đi, đồ điên, khốn nạn, bố láo, đồ lừa đảo, ^lừa đảo, quân lừa đảo, bot/máy "
       "ngu, đồ bot/máy, cút!, cút đi, láo!",
       {"Nóng quá hỏng việc ngài ạ. Uống chén chè xanh cho mát đã.",
        "Ngài mắng thì tôi nghe, gió thoảng qua tai thôi.",
        "Thôi mà ngài, tắt lửa tối đèn còn có nhau."}},
      {"teachers",
       Either,
       "sư phụ, đồ đệ, bái sư, đệ tử, làm thầy",
       {"Ngài chạm chân dung mình, vào Bằng hữu, mục Sư đồ mà xem ai hợp."}},
      {"guild's use",
       Asked,
       "vào hội ~ được/có gì, vào hội làm, vào hội để, có nên vào hội, hội để làm gì, hội có lợi",
       {"Có hội thì được ra trận Cổ Loa, có Cửa hàng hội, mà nghiên cứu của hội làm quân mình mạnh "
        "thêm."}},
      {"approval",
       Either,
       "chưa duyệt, duyệt đơn, ai duyệt, duyệt cho, chờ duyệt, đơn ~ duyệt",
       {"Đơn gửi rồi thì ngài chờ một lát, hội còn chỗ là nhận thôi."}},
      {"room",
       Either,
       "bị đuổi khỏi hội, cần người, hội có bao nhiêu, hội có mấy, hội mình có bao nhiêu, hội mình "
       "có mấy, hội đông không, còn chỗ, còn slot, nhận người, nhận thêm, còn nhận, tuyển người, "
       "tuyển thành viên, tuyển mem, cho vào hội, cho mình vào, cho tôi vào, cho em vào, cho anh "
       "vào, vào hội được, vào hội với, vào hội bạn, vào hội bác, xin vào, xin hội, hội nào nhận, "
       "hội nào còn, hội nào tuyển, mời vào hội, kéo vào hội, gia nhập, tìm một hội, tìm hội, cần "
       "hội, chưa có hội, nhận mình, nhận tôi, nhận em, hội nhận, đủ người chưa, hội đầy, hội ~ "
       "thiếu người, hội nào đang tuyển/nhận/cần",
       {"{room}", "Hội nào còn chỗ thì bảng Bang hội ghi cả. {room}"}},
      {"leaving guild",
       Either,
       "rời hội, thoát hội, ra khỏi hội, bỏ hội, out hội, đổi hội, chuyển hội",
       {"Ngài mở Bang hội, có nút Rời hội. Rời rồi thì mất điểm đóng góp đấy.",
        "Nút Rời hội ở ngay trong Bang hội. Ngài nghĩ kỹ nhé, điểm đóng góp sẽ mất."}},
      {"champion",
       Asked,
       "võ đài ~ vô địch/nhất/đầu/quán, ai ~ võ đài, quán quân, vô địch võ đài, mạnh nhất võ đài, "
       "đấu trường ~ ai, ai ~ đấu trường, ai vô địch, vô địch kỳ, vô địch ~ kỳ",
       {"{champion}", "Bảng vàng ở Võ đài ghi cả ngài ạ. {champion}"}},
      {"guild leader",
       Asked,
       "ai chỉ huy, có những ai, gồm những ai, hội trưởng, trưởng hội, chủ hội, ai đứng đầu hội, "
       "phó hội, hội phó, đuổi ~ hội",
       {"{president}", "{president} Ai giữ chức gì thì Bang hội, mục Hội viên ghi cả."}},
      {"best guild",
       Asked,
       "hội nào mạnh, hội mạnh nhất, hội nào đứng đầu, hội nào nhất, hội nào top, top hội, hội nào "
       "to, hội nào xịn, hội nào ngon",
       {"Uy danh cao nhất là hội {best guild}.",
        "Bảng Bang hội đang xếp hội {best guild} đứng đầu."}},
      {"choosing roads",
       Either,
       "mình/ta/tôi/em/ai/hội giữ/ra/đi/đánh đường/ngả nào, chia đường, chia ngả",
       {"Ngài thích ngả nào thì nhận trước đi, ngả nào thiếu người tôi ra ngả ấy.",
        "Cứ chia đều ba ngả thôi. Ngài mạnh thì ra ngả đông địch nhất."}},
      {"sharing the roads",
       Either,
       "ai giữ/ra/đi/đánh đường/ngả/trại, ngả/đường ~ ai giữ/ra/đi/đánh, mình/tôi/em giữ/ra/đi "
       "đường/ngả/trại, để tôi/mình/em giữ",
       {"Ai vào trước thì nhận trước. Ngả nào núng, ngài hô một tiếng là cả hội dồn sang.",
        "Được đấy ngài, anh em chia nhau ra, đừng để hở ngả nào."}},
      {"holder",
       Asked,
       "ai giữ, ai đang giữ, hội nào giữ, hội nào đang giữ, cổ loa của ai, cổ loa của hội, chủ cổ "
       "loa, ai chiếm cổ loa, hội nào chiếm, ai thắng ~ cổ loa, cổ loa ~ ai thắng, cổ loa ~ hội "
       "nào thắng, hội nào thắng",
       {"Cổ Loa đang về tay hội {holder}.", "Hội {holder} đang giữ Cổ Loa ngài ạ."}},
      {"own guild",
       Asked,
       "^ở hội nào, hội bạn tên, hội bạn là, hội của bạn, bạn ở hội, bạn hội nào, bác ở hội, bác "
       "hội nào, anh ở hội, tên hội, hội gì, có hội chưa, vào hội chưa, hội mình tên",
       {"{own guild}", "Ngài hỏi hội tôi à? {own guild}"}},
      {"strongest",
       Asked,
       "ai mạnh, ai khỏe, ai đứng đầu, ai nhất, ai top, top 1, ai giỏi, mạnh nhất là ai, ai là số "
       "một, ai bá, đại gia, cao thủ",
       {"Uy danh cao nhất bây giờ là {strongest}.", "Bảng Đối thủ xếp {strongest} đứng đầu đấy."}},
      {"target",
       Either,
       "đánh ai, cướp ai, nên đánh thằng nào, đánh thằng nào, đánh người nào, đánh nhà nào, cướp "
       "nhà nào, ai dễ đánh, ai yếu, tìm người đánh, cướp của ai, đối thủ nào",
       {"{target}", "Để tôi nghĩ xem. {target}"}},
      {"challenge",
       Either,
       "trả thù bạn, tuyên chiến, hỏi tội, thanh toán bạn, tôi sẽ đánh, mình sẽ đánh, tao sẽ đánh, "
       "thách đấu, solo, pk, tao đánh mày, đánh nhau không, ^đấu không, bạn đấu không, có đấu "
       "không, muốn đấu không, so tài",
       {"Muốn thử sức thì có Võ đài ngài ạ, còn tôi xin hàng trước.",
        "Tôi già rồi, ngài lên Võ đài mà tìm người vừa sức."}},
      {"machines",
       Either,
       "offline, cần mạng, mất mạng, rớt mạng, lag, giật quá, bug, bị lỗi, lỗi rồi, lỗi game, "
       "admin, gm, nhà phát hành, nặng quá, hao pin, nóng máy, tốn pin, giật lag, văng game, báo "
       "lỗi, bị văng, khóa acc/nick, không vào được game",
       {"Chuyện máy móc thì tôi chịu, tôi chỉ rành ruộng với voi.",
        "Cái ấy ngoài tầm của tôi rồi, ngài thử mở Cài đặt xem."}},
      {"loss",
       Either,
       "ai vừa đánh, ai đánh tôi, ai đánh mình, ai đánh em, ai cướp, mất vàng, mất lương, lấy vàng "
       "của, lấy mất, ai lấy, mất hết vàng/lương/của, mất sạch",
       {"Ngài mở Đối thủ, Chiến báo: ai đến lấy gì đều ghi cả.",
        "Chiến báo ở Đối thủ ghi rõ trận nào mất gì, ngài xem ở đấy."}},
      {"really",
       Either,
       "^thật không, ^thật à, ^thật hả, ^thật sao, ^thật chứ, ^thiệt, ^có thật, ^chắc không, ^chắc "
       "chưa, ^really, ^thế á, ^thế à$, ^vậy à$, ^vậy hả$",
       {"Thật mà ngài, tôi nói dối làm gì.", "Tôi nói thật đấy ngài."}},
      {"why",
       Either,
       "^sao vậy$, ^sao thế$, ^tại sao, ^sao$, ^vì sao, ^sao lại, ^gì$, ^gì cơ$, ^hả$, ^why",
       {"Tôi thấy sao thì nói vậy thôi ngài.", "Tôi nghiệm ra thế, chứ cũng chẳng rõ căn do."}},
      {"time",
       Asked,
       "mấy giờ rồi, giờ là mấy giờ, bây giờ mấy giờ, bây giờ là mấy giờ, ^mấy giờ$, mấy giờ nhỉ",
       {"Trống canh vừa điểm, {now} rồi ngài ạ.", "Giờ là {now}, ngài nhớ giữ sức."}},
      {"making friends",
       Asked,
       "kết bạn ở đâu, kết bạn thế nào, kết bạn kiểu gì, kết bạn sao, cách kết bạn, làm sao ~ kết "
       "bạn, thêm bạn",
       {"Ngài chạm tên người ấy trong Trò chuyện rồi bấm Kết bạn. Bạn rồi thì thấy ở Bằng hữu, sau "
        "chân dung ngài."}},
      {"ties of heroes",
       Asked,
       "liên kết tướng, tướng ~ liên kết, kết nghĩa tướng, tướng ~ kết nghĩa",
       {"Tướng kết nghĩa với nhau, cùng dưới trướng ngài thì mạnh thêm. Ngài mở Tướng, chọn người, "
        "vào Liên kết mà xem."}},
      {"friend",
       Either,
       "kết bạn, làm bạn với, làm bạn nhé, làm bạn đi, làm bạn không, làm quen, làm anh em, kết "
       "nghĩa",
       {"Quý hóa quá! Ngài chạm tên tôi ở đây, bấm Kết bạn, tôi nhận ngay.",
        "Còn gì bằng! Ngài chạm vào tên tôi rồi bấm Kết bạn nhé."}},
      {"who",
       Asked,
       "^là ai, who are you, là bot, là máy, người thật, người hay máy, ^bot, ngài là ai, bạn là "
       "ai, bác là ai, anh là ai, mày là ai, ông là ai, ai đây, tên gì, tên là gì, trả lời tự "
       "động, toàn bot, gpt",
       {"Tôi là {his name}, người của trò chơi này. Chuyện dựng thành đánh giặc thì ngài cứ hỏi.",
        "{his name} đây, người của trò chơi này đấy, ngài hỏi chuyện dựng thành đánh giặc thì tôi "
        "đáp được."}},
      {"where",
       Asked,
       "bạn ~ phe nào, bạn ~ nước nào, bạn ~ tỉnh nào, ^bạn ở đâu, ^bác ở đâu, ^anh ở đâu, ^ông ở "
       "đâu, ^ngài ở đâu, ^mày ở đâu, ^em ở đâu, ^cậu ở đâu, nhà bạn ở, thành bạn ở, quê bạn, bạn "
       "quê, đến từ đâu, quê ở, quê đâu, người ở đâu, bạn sống ở, bạn đang ở, ^ở đâu đấy, ^ở đâu "
       "thế, ^ở đâu vậy, ^ở đâu$",
       {"{his home}"}},
      {"self",
       Either,
       "gái hay trai, bạn thích, anh yêu, em yêu, yêu bạn, yêu không, đẹp trai, xinh, nam hay nữ, "
       "trai hay gái, có vợ, có chồng, người yêu, lấy vợ, lấy chồng, yêu tôi, yêu mình, yêu em, "
       "nhớ tôi",
       {"Chuyện của tôi thường lắm, nói ra ngài lại cười.",
        "Tôi khoe thì ngài bảo khoác, thôi để ngài đoán."}},
      {"begging for arms",
       Either,
       "ít cung, xin cung, mượn cung, ít khiên, xin khiên, mượn khiên, ít đao, xin đao, ít kiếm, "
       "xin kiếm, ít vũ khí, xin vũ khí, ít khí giới, xin khí giới",
       {"Khí giới không gửi sang được ngài ạ. Cung làm ở Xưởng cung, khiên ở Xưởng khiên, đao ở Lò "
        "rèn đao: ngài nâng xưởng, cho thợ vào là có.",
        "Tôi muốn cho mà không gửi được. Ngài xem Kho đồ còn Rương khí giới không, rồi cho thợ vào "
        "Xưởng cung, Xưởng khiên, Lò rèn đao."}},
      {"begging for mounts",
       Either,
       "ít ngựa, xin ngựa, mượn ngựa, ít voi, xin voi, mượn voi",
       {"Voi ngựa không dắt sang được ngài ạ, phải nuôi ở Trại ngựa với Trại voi thôi."}},
      {"begging",
       Either,
       "ai có/còn/cho/dư gạo/lương/vàng/ngọc/đá/sắt/tiền/thóc, xin ít, xin tí, xin chút, cho xin "
       "vàng, cho xin ít, cho xin chút, cho xin ngọc, cho vàng, cho ngọc, cho lương, cho ít vàng, "
       "cho mình vàng, cho vay, xin vàng, xin ngọc, xin lương, xin tiền, tặng mình, tặng tôi, tặng "
       "em, gửi vàng, chuyển vàng, mượn vàng, mượn quân, mượn/vay ít, mượn/vay tí, mượn/vay tạm",
       {"Kho tôi cũng vơi lắm ngài ơi. Ngài nâng Phường nghề với Đồng ruộng, của về đều lắm.",
        "Của cải trong kho tôi không gửi sang được. Ngài ghé Quà ở mép phải màn hình xem."}},

      // What is only told.
      {"losing",
       Either,
       "không đánh lại, đánh không nổi, thua hoài, thua mãi, sao thua, bị thua, toàn thua, cứ "
       "thua, đánh không lại, không thắng, thua suốt, cho thắng, để thắng, sao cho thắng, cách "
       "đánh, ải/trận/đồn/trại ~ khó quá/thế/ghê, khó thắng, mãi không qua, không qua được, qua "
       "ải, đánh mãi, vẫn/mà thua, đánh thắng, làm sao thắng",
       {"Ngài đọc lại Chiến báo xem thua ở cánh nào, rồi đổi loại quân cánh ấy.",
        "Bổ sung quân cho đủ đã, rồi xem quân mình có bị khắc không."}},
      {"tips",
       Either,
       "tips, tip chơi, kinh nghiệm chơi, bí quyết, bí kíp, chiến thuật, mẹo gì, mẹo chơi, có mẹo, "
       "mẹo hay, chỉ mẹo, mẹo cho, vài mẹo, lời khuyên, khuyên em/mình/tôi gì, quan trọng nhất, "
       "quan trọng là",
       {"Mẹo của tôi: thợ đừng để rảnh, lượt hành quân đừng để đầy, rương Hằng ngày thì ngày nào "
        "cũng mở.",
        "Trước lúc nghỉ thì cho thợ xây việc lâu nhất, sáng ra là vừa xong. {chances}"}},
      {"thanks",
       Told,
       "cảm ơn, cám ơn, đa tạ, đội ơn, thanks, thank, tks, thank you, thx",
       {"Có gì đâu, tắt lửa tối đèn có nhau mà.", "Ngài khách sáo quá.", "Chuyện nhỏ thôi ngài."}},
      {"sorry",
       Told,
       "xin lỗi, sorry, lỗi của tôi, nhầm, thứ lỗi",
       {"Có gì đâu mà lỗi ngài.", "Ngài bận tâm làm gì, tôi quên rồi."}},
      {"laughter",
       Told,
       "haha, hihi, hehe, hahaha, kk, kkk, kkkk, hí hí, há há, buồn cười, cười chết, cười đau "
       "bụng, lol, đùa!, khéo đùa, đùa thôi, đùa đấy, đùa tí, nói đùa, đùa vui",
       {"Cười được là khỏe ngài ạ.", "Ngài cười to thế, voi nhà tôi giật cả mình.",
        "Vui thế này mới đáng làm hàng xóm."}},
      {"wishes",
       Told,
       "chúc, năm mới vui, giáng sinh",
       {"Cảm ơn ngài, tôi cũng chúc ngài được mùa, được trận.",
        "Quý hóa quá, chúc ngài vạn sự lành."}},
      {"done",
       Told,
       "^xong rồi$, ^nâng rồi$, ^làm rồi$, ^mua rồi$, làm xong, ^xong$, nâng xong, xây xong",
       {"Nhanh thật! {task}", "Hay lắm! {task}"}},
      {"victory",
       Told,
       "mới lên cấp, vừa lên cấp, mình lên cấp, tôi lên cấp, thắng rồi, thắng trận, vô địch, lên "
       "cấp rồi, thắng to, thắng nhé, hạ được, phá được, mới/vừa mộ/mời/triệu/rước được, mới/vừa "
       "có/được tướng, mới/vừa được thẻ, mới/vừa thắng/phá/hạ, mới/vừa nâng được",
       {"Chúc mừng ngài!", "Giỏi quá, phải đánh trống mừng mới được!", "Mừng cho ngài!"}},
      {"plundered",
       Told,
       "mất thành, bị đánh, bị cướp",
       {"Khổ thân ngài! Mở Đối thủ, Chiến báo: trận ấy có nút Báo thù.",
        "Ngài vào Đối thủ, Bố phòng mà xếp thêm quân canh, rồi Báo thù sau cũng được."}},
      {"defeat",
       Told,
       "thua rồi, thua ngay, thua vòng, bị loại, thua trận, thua đau, lại thua, thua mất",
       {"Thua keo này bày keo khác ngài ạ.",
        "Ngài bổ sung quân cho đủ, xem địch dùng quân gì mà đổi, rồi đánh lại.",
        "Bổ sung quân rồi đánh lại thôi, ngài nhỉ."}},
      {"praise",
       Told,
       "rất nể, nể bạn, nể tài, nhận được thư, thư bạn ~ hay/vui/dài, xịn thế/quá, đông thật, chắc "
       "quá, chắc thật, nói hay, đẹp quá, đẹp thế, đẹp ghê, hay quá, vui quá, vui ghê, thích quá, "
       "tuyệt, quá đỉnh, đỉnh quá, game hay, game đẹp, giỏi quá, giỏi thế, bạn giỏi, luv, tốt "
       "bụng, tốt quá, dễ thương, thích game, nhạc hay, đồ họa đẹp, ^đẹp, ^gg$, ^wp$, game đỉnh",
       {"Ngài khen làm cả xóm vui lây.", "Nghe ngài nói mà mát cả lòng.",
        "Được ngài khen, tối nay tôi ăn thêm bát cơm."}},
      {"weariness",
       Told,
       "haiz, haizz, chán quá, chán ghê, chán thế, bực quá, tức quá, khó quá, khó thế, buồn quá, "
       "nản quá, huhu, chán game, mệt quá, khó chơi, dở quá/thế, game dở/chán, xóa game, ^chán",
       {"Ngài uống chén trà đã, rồi kể tôi nghe vướng chỗ nào.",
        "Có hôm được hôm không, ngài nghỉ tay một lát cho đỡ bực."}},
      {"help",
       Told,
       "dạy mình, dạy tôi, dạy em, chỉ mình với, chỉ tôi với, chỉ em với, giúp tôi, giúp với, giúp "
       "mình, giúp em, cứu với, cứu tôi, cứu mình, cứu em, cần giúp, help, ^hỏi tí, ^hỏi chút, "
       "^hỏi xíu, trả lời đi, cho hỏi tí/chút/xíu",
       {"Có tôi đây, ngài vướng chỗ nào?", "Ngài cứ hỏi, biết gì tôi chỉ nấy.",
        "Có đây ngài. Ngài cần gì nào?"}},
      {"greeting",
       Told,
       "chào, hello, ^hi$, ^hi bạn, ^hi mọi người, ^hi cả nhà, ^hi anh, ^hi all, ^alo, ^a lô, ^ê$, "
       "^ê bạn, ^bạn ơi$, ^bác ơi$, ^mọi người ơi$, hế lô, ^2$, mới chơi, người mới, mới vào game, "
       "mới vào hội, good morning, chào buổi, ^này$",
       {"Chào ngài!", "Chào ngài, chúc ngài được mùa.", "Kìa, chào ngài!", "Chào bạn hàng xóm!"}},
      {"agreement",
       Told,
       "thấy rồi, tự tìm, không cần nữa, làm được rồi, ok, oke, okie, rõ rồi, hiểu rồi, biết rồi, "
       "ra thế, ra vậy, ^ừ, ^uh, ^uk, ^được rồi, ^đồng ý, ^um, được đấy, hay đấy, chuẩn, đúng rồi, "
       "^dạ!, ^dạ$, ^vâng!, ^vâng$",
       {"Thế nhé ngài, vướng gì lại hỏi.", "Ngài cứ làm thử, không được thì gọi tôi."}},

      // Where the game itself has an answer.
      {"here",
       Asked,
       "hỏi tí/chút/xíu, ^tí/chút/xíu được không, ai rảnh, còn ai, ai còn thức, ai giúp, có ai "
       "không, có ai ở, ai đây không, ai ở đó, ai ở đây, không trả lời, chưa trả lời, giúp tôi "
       "không, giúp mình không, giúp em không, có ai chơi không, ^alo, ai online, có ai ~ online, "
       "online không, ^online, ở đó không, sao im, ^cho hỏi$",
       {"Có tôi đây, ngài vướng chỗ nào?", "Ngài cứ hỏi, biết gì tôi chỉ nấy.",
        "Có đây ngài. Ngài cần gì nào?"}},
      {"buying from others",
       Asked,
       "ai bán, ai có bán, ai ~ bán ~ không, ai đổi ~ không, bán lại cho tôi/mình/em",
       {"Giữa người với người thì chỉ có trang bị là mua bán được, bày ở Chợ ấy ngài.",
        "Thẻ với ngựa voi không sang tay được. Trang bị thì ngài xem ở Chợ, người ta bày bán."}},
      {"points of strategies",
       Asked,
       "điểm luyện, điểm kế sách, luyện kế",
       {"Điểm luyện kế sách thì tướng Chuyển sinh mới được thêm, từ cấp 40. Ngài mở Tướng, chọn "
        "người ấy, bấm Chuyển sinh."}},
      {"number of daily tasks",
       Asked,
       "chỉ có/thấy ~ việc, mấy/ít việc ngày, ít việc hằng/hàng, đủ ~ việc, thiếu việc, thêm việc "
       "hằng/hàng/ngày",
       {"Việc Hằng ngày mở dần: ngài lên cấp, dựng thêm nhà, vào hội thì có thêm việc. Hôm nay "
        "chưa đủ việc thì rương cuối đành để đấy."}},
      {"shop of war",
       Asked,
       "ai có/còn/dư bảo hộ, ai có/còn/dư xạ tiễn, đồ/phẩm/món ~ cổ loa ~ mua/lấy/kiếm, "
       "đồ/phẩm/món ~ thanh đàm ~ mua/lấy/kiếm, mua ~ đồ/phẩm/món ~ cổ loa/đàm, "
       "mua/lấy/kiếm/hết/thiếu sâm, mua/lấy/kiếm bảo hộ, mua/lấy/kiếm xạ tiễn, ai có/còn/dư sâm, "
       "xạ tiễn ~ mua, bảo hộ ~ mua, sâm ~ mua, đồ ~ trong trận ~ mua",
       {"Đồ dùng trong trận thì vào trận rồi ngài bấm nút Mua, trả bằng vàng, lương hay chiến "
        "công."}},
      {"goods of war",
       Asked,
       "dùng sâm, sâm để/là, sâm ~ dùng/lúc/khi, dùng bảo hộ, bảo hộ để/là, bảo hộ ~ dùng/lúc/khi, "
       "dùng xạ tiễn, xạ tiễn để/là, xạ tiễn ~ dùng/lúc/khi, dùng cổ vũ, cổ vũ để/là, cổ vũ ~ "
       "dùng/lúc/khi",
       {"Sinh lực vơi nửa thì ngài dùng Sâm. Bảo hộ với Cổ vũ dùng ngay trước lúc chạm địch, còn "
        "Xạ "
        "tiễn thì bắn đội địch sắp gặp."}},
      {"board of the rebels",
       Asked,
       "nhất ~ thủ lĩnh, nhất ~ bình loạn, nhất ~ sát thương, thủ lĩnh ~ nhất, bình loạn ~ nhất, "
       "bảng sát thương, sát thương ~ nhất",
       {"Bảng Sát thương ở Bình Loạn xếp lãnh chúa như ta, không phải tướng nên không mời, không "
        "mua được. Cộng mọi đòn lại, ai đánh nhiều thì đứng trên."}},
      {"rebirth",
       Asked,
       "trùng/tái/chuyển/luân sinh, đầu thai, hồi sinh tướng, reborn",
       {"Ở đây gọi là Chuyển sinh: tướng đủ cấp 40 thì ngài mở Tướng, chọn người ấy, bấm Chuyển "
        "sinh. Cần vàng, 10 Kim bài với 1 thẻ của chính người ấy.",
        "Chuyển sinh xong tướng tụt cấp, nhưng sức gốc cao hơn và dẫn được thêm quân. Làm được sáu "
        "lần, lần đầu từ cấp 40."}},
      {"use of cards",
       Asked,
       "thẻ ~ làm gì, thẻ dùng, thẻ để, thẻ thừa, thừa thẻ, dư thẻ, thẻ dư, thẻ tướng là, thẻ là, "
       "đổi thẻ!, đổi thẻ tướng/thừa, ghép thẻ!, ghép thẻ tướng/thừa",
       {"Thẻ mang tên ai, gom đủ là mời được người ấy về. Về rồi thì để dành thẻ mà Chuyển sinh.",
        "Thẻ thừa thì vào Chiêu mộ, mục Triệu tập: Ghép thẻ thành người khác, hay Đổi kim bài."}},
      {"formation",
       Asked,
       "đội hình, xếp quân, sắp quân, xếp tướng, tự xếp, trận hình, tiên phong, trung quân, hậu "
       "cần, tả dực, hữu dực",
       {"Ngài bấm Tự xếp lúc chọn quân ra trận là có đội mạnh nhất của mình. Rồi xem địch nhiều "
        "quân gì mà đổi loại khắc nó.",
        "Người mạnh nhất của ngài là {best hero}, cho đứng Trung quân. Còn lại cứ bấm Tự xếp."}},
      {"patrol",
       Asked,
       "tuần tra",
       {"Tuần tra ở Chiêu mộ, mục Tuần tra, từ cấp 6: cử tướng đi, lúc về có quà. Mỗi ngày mười "
        "lượt.",
        "Ngài mở Chiêu mộ, mục Tuần tra mà cử người đi. Cấp 6 mới mở, ngày được mười lượt."}},
      {"offices",
       Asked,
       "giao chức, chức vụ, làm quan, coi việc, tổng trấn, nhận chức, giao việc, chức cho",
       {"Ngài mở Tướng, mục Chức vụ mà giao. Ai coi nhà nào thì nhà ấy làm được nhiều hơn.",
        "Giỏi trí lực thì cho coi ruộng với phường nghề, giỏi vũ lực thì coi Doanh trại. Giao ở "
        "Tướng, mục Chức vụ."}},
      {"errands",
       Asked,
       "cử tướng, sai tướng, cử người đi",
       {"Ngài chạm cuốn sổ ở góc dưới bên trái, vào mục Cử tướng, chọn việc rồi cử một người đi."}},
      {"loyalty",
       Asked,
       "trung thành, lòng trung, úy lạo",
       {"Ngài mở Tướng, chọn người ấy, chạm nút cạnh lòng trung mà Úy lạo. Lòng trung cao thì sức "
        "mới trọn."}},
      {"skills",
       Asked,
       "kỹ năng, skill",
       {"Ngài mở Tướng, chọn người, vào Kỹ năng. Đổi thì ra ngẫu nhiên, có Bùa đổi vận thì một lần "
        "không mất ngọc."}},
      {"soldiers for war",
       Asked,
       "cổ loa ~ mất/thiếu/tuyển/hết/đủ quân, mất/thiếu/tuyển/hết/đủ ~ quân ~ cổ loa, quân ~ cổ "
       "loa ~ lấy, thanh đàm ~ mất/thiếu/tuyển/hết/đủ quân, mất/thiếu/tuyển/hết/đủ ~ quân ~ thanh "
       "đàm, quân ~ thanh đàm ~ lấy",
       {"Quân ở Cổ Loa với Thanh Đàm không lấy từ trại, thua cũng không mất. Ngài xếp Đội quân ở "
        "Thi tài, trong mục trận ấy."}},
      {"wounded",
       Asked,
       "bị thương, lính/quân ~ chết, quân/lính ~ hồi, chết quân, mất quân, chết lính",
       {"Quân bị thương thì tự về Doanh trại, còn người mất rồi thì ngài tuyển lại ở đấy."}},
      {"wearing",
       Asked,
       "mặc đồ, mặc trang bị, mặc giáp, đeo đồ, đeo trang bị, mặc nhanh, đồ cho tướng",
       {"Ngài mở Tướng, chọn người, bấm Mặc nhanh là xong."}},
      {"stars",
       Asked,
       "nâng sao, lên sao, sao trang bị",
       {"Ngài mở Kho đồ, chọn món ấy, bấm Xem kỹ rồi Lên sao. Cần Hắc thạch, có ở Chợ, mục Nâng "
        "cấp."}},
      {"joining gems",
       Asked,
       "ghép ngọc, ngọc ~ ghép, đá quý",
       {"Ngài mở Kho đồ, mục Ngọc khảm, chọn viên ấy rồi bấm Ghép ngọc."}},
      {"taking apart",
       Either,
       "tháo rời, phân giải, phân rã, đồ thừa, thừa đồ, đồ cũ",
       {"Đồ không dùng thì mở Kho đồ, chọn món ấy, bấm Tháo rời mà lấy lại vật liệu."}},
      {"gems",
       Asked,
       "đục lỗ, đục ổ, khảm ngọc, ngọc khảm, ổ khảm",
       {"Ngài mở Kho đồ, chọn món ấy, bấm Xem kỹ mà khảm. Chưa có ổ thì cần Mũi khoan, ở Chợ, mục "
        "Nâng cấp."}},
      {"seals",
       Asked,
       "ấn tín, cường hóa ấn, ấn đồng, ấn bạc, ấn vàng, ấn ngọc, hợp ấn, ^ấn!, ấn là",
       {"Ấn tín cho tướng đeo thêm sức, ngài cấp 8 mới dùng được. Có rồi thì nằm trong Kho đồ, "
        "chạm vào mà cường hóa."}},
      {"privileges",
       Asked,
       "vip, đặc quyền",
       {"Ngài chạm chân dung mình, vào Đặc quyền. VIP 1 đã thêm 5% lương với vàng, thêm một chỗ "
        "nghiên cứu."}},
      {"builders",
       Either,
       "đội thợ, thợ thứ hai, thêm thợ xây, mở thêm thợ, thợ xây thứ, hai thợ, xây hai nhà, xây "
       "cùng lúc, thợ xây ~ thêm",
       {"{builders}"}},
      {"friends",
       Asked,
       "bằng hữu, bang hữu, bạn bè, danh sách bạn, sư đồ",
       {"Ngài chạm chân dung mình ở góc trên bên trái, trong ấy có Bằng hữu.",
        "Bằng hữu nằm sau chân dung của ngài, góc trên bên trái."}},
      {"chests of the campaign",
       Asked,
       "giữ rương, rương xuất chinh, rương ải",
       {"Ở Xuất chinh có những tướng giữ rương: hạ được người ấy thì ngài mở được rương."}},
      {"store",
       Asked,
       "kho đồ, túi đồ, hành trang, mở rương, rương ~ mở, rương ở",
       {"Kho đồ ở hàng dưới màn hình. Rương thì vào mục Vật phẩm, chọn rồi bấm Dùng."}},
      {"servers",
       Asked,
       "đổi server, server khác, đổi máy chủ, máy chủ khác, chuyển server",
       {"Thành của ngài ở yên máy chủ này. Ngài Đăng xuất trong Cài đặt thì ngoài cửa thấy các "
        "thành khác của mình, nếu có."}},
      {"settings",
       Asked,
       "tắt nhạc, tắt tiếng, tắt âm, âm thanh, có tiếng, mất tiếng, nhạc to, cài đặt, đăng xuất, "
       "tài khoản, đổi máy, liên kết ~ facebook/google, chơi lại từ đầu, xóa acc, xóa nhân vật, "
       "xóa tài khoản",
       {"Ngài chạm chân dung mình, vào Cài đặt: nhạc, âm thanh, tài khoản đều ở đấy.",
        "Trong Cài đặt, sau chân dung của ngài. Nhớ liên kết tài khoản, đổi máy không mất thành."}},
      {"portrait",
       Asked,
       "đổi avatar/ảnh, đổi chân dung, đổi hình đại, thay ảnh/avatar",
       {"Chân dung là của chủ tướng. Ngài vào Cài đặt, Phong hàm mà chọn chủ tướng khác."}},
      {"another land",
       Either,
       "đổi nước, đổi xứ, đổi đất, sang nước khác",
       {"Đã theo đất nào thì ở đất ấy ngài ạ, mà đất nào cũng có quân sở trường. {land}"}},
      {"lands",
       Asked,
       "nước/đất/phe/xứ nào mạnh/tốt/ngon/nên, chọn nước/đất/xứ, hoa lư, thăng long, thiên trường, "
       "lam sơn, tây sơn",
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
       "hằng ngày, hàng ngày, việc trong ngày, việc mỗi ngày, nhiệm vụ ngày, điểm danh",
       {"Ngài chạm cuốn sổ ở góc dưới bên trái, vào mục Hằng ngày. Xong năm việc là mở được rương "
        "đầu.",
        "Việc Hằng ngày ở cuốn sổ góc dưới bên trái, còn quà mỗi ngày thì ở Quà, mép phải."}},
      {"quality",
       Asked,
       "phẩm chất, đồ đỏ/tím/cam/xịn, lên màu, đồ ngon, đồ tốt",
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
       "mùa xuân, mùa hạ, mùa hè, mùa thu, mùa đông, thời tiết, mùa ~ gì!, mùa có ~ gì",
       {"Mùa xuân thì quân khỏe hơn, sinh lực tăng 15%. Mùa khác chỉ để ngắm thôi ngài ạ."}},
      {"melee",
       Asked,
       "giáp chiến, xáp lá cà",
       {"Giáp chiến là hai đội đánh xáp lá cà: quân đông hơn, nhiệt huyết cao hơn, tướng mạnh hơn "
        "thì dễ thắng."}},
      {"tactics",
       Asked,
       "mưu lược, chiến pháp",
       {"Mưu lược với chiến pháp là hai lối kế sách mà tướng dùng trong trận. Ngài mở Tướng, mục "
        "Kỹ năng mà xem."}},
      {"past war",
       Asked,
       "trận vừa rồi/qua/xong ~ bao nhiêu/mấy, trận trước ~ bao nhiêu/mấy/xem, xem trận trước, xem "
       "lại trận, ai ~ công ~ nhất, ai ~ lập công",
       {"Ngài vào Thi tài, mở trận ấy, bấm Trận trước: ai được bao nhiêu chiến công đều ghi cả."}},
      {"where to enlist",
       Asked,
       "nút ghi danh, ghi danh ở đâu, ghi danh chỗ nào, ghi danh thế nào/sao, ghi danh kiểu, đăng "
       "ký ở đâu, đăng ký thế nào",
       {"Ngài vào Thi tài, mở trận ấy: nút Ghi danh ở góc dưới bên phải. Đã ghi danh thì nút mờ "
        "đi."}},
      {"merit",
       Asked,
       "chiến công, công huân",
       {"Chiến công là công lao của ngài trong trận Cổ Loa với Thanh Đàm: càng nhiều thì thưởng "
        "càng lớn."}},
      {"busy heroes",
       Asked,
       "tướng ~ bận, tướng ~ chưa về, tướng đi đâu, tướng đâu rồi",
       {"Tướng đi tuần tra hay đi lo việc thì về tới nơi mới ra trận được, ngài chờ một lát."}},
      {"locked",
       Asked,
       "bị khóa, còn khóa, đang khóa, khóa ~ mở, mở khóa, không vào được",
       {"Ngài chạm vào chỗ khóa: nó nói cần Tướng phủ hay cần ngài cấp mấy thì mới mở."}},
      {"while builders work",
       Asked,
       "xây xong ~ làm gì, đang xây ~ làm gì, chờ/đợi ~ làm gì!, chờ/đợi xây ~ làm gì",
       {"{chances}"}},
      {"titles",
       Asked,
       "phong hàm ~ được/có gì, hàm là, danh hiệu, chức tước, phong chức",
       {"Tướng được phong hàm thì mạnh thêm. Ngài chạm chân dung mình, vào Cài đặt, bấm Phong "
        "hàm."}},
      {"parting with heroes",
       Asked,
       "bỏ tướng, đuổi tướng, thải tướng, tướng nào bỏ",
       {"Ngài đừng bỏ ai vội: ai yếu thì cho coi việc trong thành, ở Tướng, mục Chức vụ."}},
      {"which hero",
       Asked,
       "tướng nào trước, tướng nào nên, nên nâng tướng, nâng tướng nào, luyện tướng nào, nuôi "
       "tướng nào, chọn tướng nào, dùng tướng nào, tướng nào mạnh, tướng nào tốt, tướng nào ngon, "
       "tướng mạnh nhất, tướng gì mạnh/tốt/ngon, nâng ai trước, nuôi ai, hero nào, tướng nào "
       "ngon/xịn/khỏe/giỏi/hay/bá",
       {"Dưới trướng ngài bây giờ {best hero} mạnh nhất: trà, rượu, đồ tốt cứ dồn cho người ấy "
        "trước.",
        "Ngài cứ nuôi {best hero} trước, cho dẫn Trung quân: trận nào cũng đến lượt."}},
      {"research places",
       Asked,
       "chỗ nghiên cứu, nghiên cứu thêm chỗ, nghiên cứu hai, nghiên cứu cùng lúc, nghiên cứu ~ một "
       "lúc",
       {"Có đặc quyền VIP 1 là thêm được một chỗ nghiên cứu. Ngài chạm chân dung mình, vào Đặc "
        "quyền."}},
      {"which research",
       Asked,
       "nghiên cứu gì, nghiên cứu cái gì, nghiên cứu nào, học gì trước",
       {"Kho còn vơi thì ngài học Nông thương, kho đầy rồi thì học Quân sự.",
        "Đã đủ vàng đủ lương thì ngài học Quân sự, loại quân mình hay dùng trước."}},
      {"which equipment",
       Asked,
       "trang bị ~ trước, vũ khí ~ trước, giáp ~ trước, trang bị nào, trang bị gì, món nào trước, "
       "đồ nào trước, nên nâng trang bị",
       {"Đồ của người dẫn Trung quân trước ngài ạ, bắt đầu từ vũ khí.",
        "Ngài nâng vũ khí cho người mạnh nhất trước, giáp mũ tính sau."}},
      {"which building",
       Asked,
       "xây gì, xây nhà nào, xây cái gì, nâng gì, nâng nhà nào, nâng cái gì, nên xây, nên nâng, "
       "nhà nào trước, gì trước, cái nào trước, làm gì đầu tiên",
       {"{first building}"}},
      {"story",
       Either,
       "chuyện cười, kể chuyện, chuyện vui, biết đùa, câu đố, hát đi, kể nghe, hát ~ nghe",
       {"Voi nhà tôi ăn vụng ba sào lúa, giờ phải kéo cày trả nợ.",
        "Lính mới hỏi: đánh trống to để làm gì? Đội trưởng bảo: để ta khỏi nghe bụng mình đói.",
        "Do thám nhà bên sang dò kho tôi, thấy trống quá lại để lại đấu gạo."}},
      {"book",
       Asked,
       "cẩm nang, hướng dẫn, sách dạy, luật chơi",
       {"Cẩm nang ấy à, ngài chạm chân dung mình ở góc trên bên trái là thấy.",
        "Ngài chạm chân dung mình, trong ấy có Cẩm nang."}},
      {"paying",
       Asked,
       "miễn phí, free, không nạp, cần nạp, phải nạp, nên nạp, nạp bao nhiêu, nạp nhiều",
       {"Không nạp vẫn chơi được cả ngài ạ. Ngọc có ở Quà với Lễ hội, ngày nào ghé cũng có phần."}},
      {"unpaid",
       Either,
       "nạp rồi ~ chưa/không, nạp ~ chưa có/thấy/nhận, nạp mà, hoàn tiền, trả lại tiền",
       {"Ngài chờ một lát rồi vào lại xem. Chuyện tiền nong tôi không lo được, ngài hỏi nơi đã bán "
        "giúp."}},
      {"payment",
       Asked,
       "nạp tiền, nạp thẻ, nạp ngọc, cách nạp, nạp ở, nạp thế nào, nạp kiểu, mua ngọc, nạp lần, "
       "nạp đầu",
       {"Ngài chạm dấu cộng bên cạnh số ngọc, ở mép trên màn hình.",
        "Bên cạnh số ngọc có dấu cộng, ngài chạm vào đó."}},
      {"gift code",
       Asked,
       "giftcode, gift code, mã quà, code không, có code, xin code, code tân thủ",
       {"Mã quà thì tôi không biết. Ngài nhớ ghé Quà ở mép phải màn hình.",
        "Tôi chưa nghe ai nói đến mã quà. Quà mỗi ngày thì có, ở mép phải ấy."}},
      {"name",
       Asked,
       "đổi tên, đổi nick, sửa tên",
       {"Có Sắc phong là đổi được tên, ngài tìm ở Chợ.",
        "Ngài mua một tờ Sắc phong ở Chợ, dùng nó là đổi tên."}},
      {"own number",
       Asked,
       "mã của tôi, mã của mình, mã của em, ^mã tôi, ^mã mình, mã người chơi, ^mã số, id của tôi, "
       "id của mình, id tôi, id mình",
       {"Ngài chạm chân dung mình là thấy mã ở dòng đầu, chạm vào mã là chép được.",
        "Mã của ngài ghi ngay dưới chân dung, chạm chân dung mới mở ra."}},
      {"villagers",
       Asked,
       "bé tí, anh cả, mẹ tí, già làng",
       {"Người làng mà ngài gặp thuở mới dựng thành đấy. Ngài viết thư cho họ được: vào Hòm thư, "
        "bấm Viết thư, ghi tên là tới."}},
      {"letters",
       Asked,
       "gửi thư, viết thư, hòm thư, hộp thư, đọc thư, ^xem thư, sao xem thư, ^thư ở đâu",
       {"Hòm thư là phong thư cạnh tên ngài. Gửi cho bạn thì chạm chân dung mình, vào Bằng hữu, "
        "bấm phong thư ở tên người ấy.",
        "Ngài chạm phong thư cạnh tên mình: đọc ở đấy, viết cũng ở đấy."}},
      {"silencing",
       Asked,
       "chặn người, chặn tin, chặn ai, bỏ chặn, cách chặn, chặn thế nào, chặn ở đâu, làm sao chặn",
       {"Ngài chạm tên người ấy trong Trò chuyện rồi bấm Chặn. Bỏ chặn thì vào Đang chặn.",
        "Trong Trò chuyện, chạm vào tên là có nút Chặn. Ai bị chặn thì nằm ở Đang chặn."}},
      {"rewards of tasks",
       Asked,
       "nhận thưởng, quà nhiệm vụ, thưởng nhiệm vụ, thưởng ở đâu, thưởng đâu",
       {"Việc nào xong thì ngài chạm cuốn sổ ở góc dưới bên trái mà nhận thưởng.",
        "Thưởng nằm trong cuốn sổ ở góc dưới bên trái, chấm đỏ là còn chưa nhận."}},
      {"which road",
       Asked,
       "đường nào, ngả nào, lối nào, hướng nào, ra trại nào, trại nào, ngả trên, ngả giữa, ngả "
       "dưới, đường trên, đường giữa, đường dưới",
       {"Ở Cổ Loa ba ngả dài như nhau. Vào trận rồi ngài nhìn xem địch ra ngả nào hãy chọn.",
        "Vào trận Cổ Loa ngài hãy xem: ngả nào quân mình đứng đợi đông thì đi trại khác cho "
        "nhanh."}},
      {"battle elephants",
       Asked,
       "voi trận, kỵ tướng",
       {"Voi trận ở Thanh Đàm đánh một lần chưa ngã. Mỗi trận nó vơi bớt quân, ngài cứ đánh tiếp.",
        "Rủ thêm người cùng phe đánh voi trận, hạ được thì cả phe có quà."}},
      {"what war",
       Asked,
       "cổ loa là, cổ loa đánh thế nào, cổ loa đánh sao, cổ loa chơi, đánh cổ loa thế nào, đánh cổ "
       "loa sao",
       {"Cổ Loa là trận của các hội: một hội giữ thành, mấy hội kia theo ba ngả đánh vào.",
        "Ở Cổ Loa ngài chọn một ngả mà ra. Bên đánh tiến tới thành, bên giữ chặn lại."}},
      {"what tile war",
       Asked,
       "thanh đàm là, thanh đàm đánh/chơi ~ nào/sao, đánh/chơi thanh đàm thế",
       {"Thanh Đàm là hai hội tranh nhau từng ô đất: giữ tháp với kho, hạ voi trận thì được nhiều "
        "chiến công. {tile war}"}},
      {"tile war",
       Asked,
       "thanh đàm",
       {"Thanh Đàm cứ mười phút một trận. {tile war}", "Cứ mười phút lại có trận. {tile war}"}},
      {"rebels",
       Asked,
       "boss, trùm, bình loạn, thủ lĩnh, giặc nổi",
       {"Giặc nổi lúc nào thì Thi tài có đồng hồ, đánh ở mục Bình Loạn. {rebels}",
        "Thủ lĩnh giặc ở Bình Loạn khỏe lắm, cả thiên hạ xúm vào mới hạ nổi. {rebels}"}},
      {"calendar",
       Asked,
       "có đánh không, có trận, lịch đánh, lịch chiến, lịch trận, giờ nào đánh, mấy giờ có, tối "
       "nay đánh, hôm nay đánh, đánh không mọi, đánh không anh, trận tiếp theo, trận sau, trận kế, "
       "đang đánh",
       {"Thanh Đàm cứ mười phút một trận, Cổ Loa hai mươi phút. Trận Cổ Loa tới mở lúc {war}.",
        "Giờ của trận nào cũng ghi ở Thi tài. Gần nhất thì {war} đánh Cổ Loa."}},
      {"preparing for war",
       Asked,
       "chuẩn bị gì/thế/những/sao, cần chuẩn bị",
       {"Quân ở Cổ Loa không lấy từ trại, khỏi lo tuyển. Ngài vào Thi tài, mục Cổ Loa mà xếp Đội "
        "quân, để dành ít vàng với lương, vào trận còn mua đồ."}},
      {"fetching spoils",
       Asked,
       "cổ loa ~ nhận/thưởng ở/đâu/sao, cổ loa ~ thưởng nhận, thưởng cổ loa ~ đâu/nhận",
       {"Hết trận Cổ Loa là thưởng về tận tay, ngài không phải đi nhận ở đâu cả."}},
      {"spoils",
       Asked,
       "cổ loa thưởng, cổ loa ~ thưởng gì, cổ loa được/có/cho gì, cổ loa ~ được/có/cho gì, thưởng "
       "cổ loa, quà cổ loa, thắng cổ loa ~ gì",
       {"Ai ra trận Cổ Loa cũng được vàng, lương với Nén nhang dài. Bên thắng có thêm Chiếu cầu "
        "hiền.",
        "Vàng với lương thì ai cũng có, lập công nhiều được nhiều. Thắng thì thêm một tờ Chiếu cầu "
        "hiền."}},
      {"enlisting",
       Asked,
       "ghi danh ~ cổ loa, cổ loa ~ ghi danh, hội ~ ghi danh, ai ghi danh, đăng ký cổ loa, hội ~ "
       "đăng ký, đăng ký đánh, ghi danh đánh",
       {"Trận Cổ Loa lúc {war} thì {enlisting}. Ghi danh ở Thi tài, mục Cổ Loa."}},
      {"castle war",
       Asked,
       "bao lâu nữa ~ đánh/trận/chiến, cổ loa, đánh thành, công thành, chiếm thành, đánh hội, khai "
       "chiến, chiến tranh, bao giờ đánh, khi nào đánh, mấy giờ đánh/chiến/vào, mấy giờ ~ đánh, "
       "lúc nào đánh, đánh lúc nào, đánh lúc mấy, đánh mấy giờ, bao giờ chiến, khi nào chiến, bao "
       "giờ có chiến, khi nào có chiến, đánh gì, đánh trận nào, đánh trận gì, trận gì, trận nào, "
       "tám giờ, 8 giờ, 8h",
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
      {"qualifying",
       Asked,
       "vòng loại, vòng 64, vòng sáu tư, vòng sáu mươi tư, võ đài ~ mấy/bao nhiêu trận, võ đài ~ "
       "thua, võ đài ~ điểm",
       {"Vòng loại thì ngài cứ bấm Thách đấu: thua cũng được điểm, thắng được nhiều hơn. Hết giờ, "
        "64 "
        "người nhiều điểm nhất đi tiếp."}},
      {"arena",
       Asked,
       "võ đài, đấu trường",
       {"Võ đài ghi danh ở Thi tài, từ cấp 6. Qua vòng loại là được vào vòng sáu mươi tư.",
        "Ngài mở Thi tài, Võ đài: còn ghi danh hay đã đấu thì trong ấy ghi cả."}},
      {"guild gifts",
       Asked,
       "đóng góp, xu hội, điểm hội, cửa hàng hội, góp hội, góp cho hội, góp ~ gì, góp vàng, góp "
       "của, "
       "nghiên cứu hội, nghiên cứu của hội, cống hiến",
       {"Đóng góp ở Bang hội thì được điểm. Đem điểm vào Nghiên cứu của hội là có xu hội.",
        "Xu hội có được khi góp điểm vào Nghiên cứu, rồi đổi đồ ở Cửa hàng hội."}},
      {"founding",
       Asked,
       "lập hội, tạo hội, mở hội",
       {"Chưa có hội thì ngài mở Bang hội, bấm Lập hội ở góc dưới: mất {founding price} ngọc.",
        "Nút Lập hội ở ngay Bang hội, cho ai còn chưa vào hội nào. Giá {founding price} ngọc."}},
      {"guild work",
       Asked,
       "hội viên, trong hội, hội mình, hội ta, việc hội, giúp hội, hội cần, hội có gì, hội ~ "
       "việc/làm "
       "gì",
       {"Mỗi ngày ngài góp một ít ở Bang hội, Đóng góp. Được điểm thì đem vào Nghiên cứu cho hội "
        "mạnh lên.",
        "Góp vàng, góp điểm nghiên cứu, đến {war} thì cùng ra trận Cổ Loa. Việc hội có thế thôi."}},
      {"turns",
       Asked,
       "lượt",
       {"Ba phút hồi một lượt hành quân. Cần gấp thì có Quân lệnh ở Chợ, mục Kho tàng: thêm 20 "
        "lượt.",
        "Lượt hành quân cứ ba phút thêm một, lên cấp lại được thêm cả trăm."}},
      {"defence",
       Asked,
       "bị đánh, bị cướp, đình chiến, bố phòng, giữ thành, phòng thủ, khỏi bị",
       {"Ngài vào Đối thủ, Bố phòng mà xếp quân canh. Bị phá thành xong thì được đình chiến một "
        "lúc.",
        "Quân canh xếp ở Đối thủ, mục Bố phòng. Của trong Kho ngầm thì giặc không lấy được."}},
      {"revenge taken",
       Either,
       "thù xong rồi, thù ~ xong rồi, đã báo thù, đã trả thù, trả được thù, báo được thù, thù rồi!",
       {"Thế là hết nợ nần rồi ngài nhé.", "Ngài hả dạ là tốt rồi. Chuyện cũ ta cho qua thôi."}},
      {"revenge",
       Either,
       "báo thù, trả thù",
       {"Ngài mở Đối thủ, Chiến báo: trận nào bị đánh thì có nút Báo thù.",
        "Trong Chiến báo, mở Chi tiết trận bị đánh là thấy nút Báo thù."}},
      {"guilds",
       Asked,
       "vào hội, hội nào, bang hội, ^hội!, ^hội ở",
       {"Ngài mở Bang hội ở hàng dưới, hội nào còn chỗ thì bấm Xin vào. Lát sau là người ta nhận.",
        "{room}"}},
      {"palace",
       Asked,
       "nâng tướng phủ, lên tướng phủ, tướng phủ lên, tướng phủ cần, cấp tướng phủ",
       {"Ngài chạm vào Tướng phủ, bấm Nâng cấp: thiếu gì thì chữ đỏ ghi rõ.",
        "Cần gì thì trong Tướng phủ, chỗ Nâng cấp ghi cả ngài ạ."}},
      {"what opens",
       Asked,
       "mở gì, mở cái gì, mở được gì, mở ra gì, lên cấp ~ cần gì, cấp sau",
       {"{next rank}"}},
      {"what strength is",
       Asked,
       "lực chiến là, lực chiến nghĩa",
       {"Lực chiến là sức của tướng với quân gộp lại. Nâng tướng, nâng trang bị, thêm quân là nó "
        "lên."}},
      {"soldier kinds",
       Asked,
       "voi mạnh, voi có mạnh, ngựa mạnh, với voi, hay voi, với ngựa, hay ngựa, với kỵ, khắc chế, "
       "bị khắc, khắc quân, quân nào mạnh, quân gì mạnh, loại quân nào, loại quân gì, quân nào "
       "tốt, lính nào mạnh, lính gì mạnh, đánh lại voi, hạ voi, chặn ngựa, khắc voi, khắc gì, "
       "luyện lính/quân gì/nào, tuyển lính/quân gì/nào, dùng lính/quân gì/nào, gặp "
       "voi/ngựa/kỵ/cung/bộ/tượng/đao, địch ~ toàn, đánh voi/kỵ/cung/tượng, chống "
       "voi/kỵ/cung/tượng, khắc!, tướng nào khắc",
       {"Bộ binh chặn kỵ binh, kỵ binh bắt cung thủ, cung thủ hạ voi, voi giẫm đao binh, đao binh "
        "phá bộ binh.",
        "Không có quân nào mạnh nhất đâu: gặp voi thì dùng cung, gặp ngựa thì dùng bộ binh. "
        "{land}"}},
      {"strength",
       Asked,
       "lực chiến, mạnh lên, để mạnh, cho mạnh, mạnh nhanh, mạnh hơn, khỏe hơn, khỏe lên, yếu quá "
       "~ làm, tăng sức, mau mạnh, thì mạnh, mạnh được",
       {"{growth}", "Lực chiến là sức của tướng với quân gộp lại. {growth}"}},
      {"worth it",
       Asked,
       "đánh được bạn, đánh nổi bạn, đánh bạn được không, đánh bạn nổi không, đánh lại bạn, thắng "
       "được bạn, thắng bạn, có nên đánh, nên đánh không, đánh được không, đánh nổi không",
       {"Ngài do thám đã, so lực chiến hai bên rồi hãy quyết.",
        "Cứ dò thành người ta trước. Hơn hẳn thì hãy đánh."}},
      {"hero levels",
       Asked,
       "tướng lên cấp, nâng tướng, luyện tướng, nuôi tướng, cấp tướng, kinh nghiệm, lên cấp tướng, "
       "tăng cấp tướng, lên cấp cho tướng, tướng ~ lên cấp, tướng chậm, tướng ~ cấp thấp, tướng ~ "
       "lên chậm",
       {"Tướng ra trận là có kinh nghiệm. Muốn nhanh thì cho dùng trà với rượu nếp. {growth}",
        "{growth}"}},
      {"rising",
       Asked,
       "lên cấp, uy danh, tăng cấp, thăng cấp, cày cấp, kéo cấp, lên chức, thăng chức",
       {"{next rank}", "{next rank} Đồn nào ở Xuất chinh yếu thì ngài đánh trước."}},
      {"flight",
       Asked,
       "bỏ chạy, quân ~ chạy, chạy mất, chạy về, rút chạy, tháo chạy, tan quân, thua chạy, bỏ trận",
       {"Đội nào thua giáp chiến hay trúng kế thì vỡ hàng, còn đông mấy cũng chạy về trại. Xong "
        "trận lại theo ngài như cũ.",
        "Tại thua giáp chiến đấy ngài. Quân còn đông hơn, nhiệt huyết cao hơn thì khó vỡ hàng."}},
      {"elephants",
       Asked,
       "tượng binh, voi!, voi ở/lấy/kiếm/mua/đâu, nuôi/thiếu/hết/con/mấy voi, ^voi$, voi chiến, "
       "voi trận ở",
       {"Voi nuôi ở Trại voi. {elephants}", "Trại voi lo việc ấy ngài ạ. {elephants}"}},
      {"horses",
       Asked,
       "ngựa, kỵ binh",
       {"Ngựa nuôi ở Trại ngựa. {stable}",
        "Trại ngựa nuôi ngựa, có ngựa thì tuyển kỵ binh ở Doanh trại. {stable}"}},
      {"bows",
       Asked,
       "cung thủ, cung tên, xưởng cung, thiếu/hết/thêm/có cung, cung ở/lấy/kiếm/mua ~ đâu",
       {"Cung thủ tuyển ở Doanh trại, cung thì làm ở Xưởng cung. {bows}",
        "Một cung thủ cần một cây cung, làm ở Xưởng cung. {bows}"}},
      {"shields",
       Asked,
       "khiên, bộ binh",
       {"Bộ binh tuyển ở Doanh trại, khiên thì làm ở Xưởng khiên. {shields}",
        "Một bộ binh cần một tấm khiên, làm ở Xưởng khiên. {shields}"}},
      {"swords",
       Asked,
       "đao binh, đao kiếm, lò rèn đao, thiếu/hết/thêm/có đao, đao ở/lấy/kiếm/mua ~ đâu",
       {"Đao binh tuyển ở Doanh trại, đao thì rèn ở Lò rèn đao. {swords}",
        "Một đao binh cần một thanh đao, rèn ở Lò rèn đao. {swords}"}},
      {"weapons",
       Asked,
       "vũ khí, khí giới, binh khí",
       {"Khiên, cung, đao mỗi thứ một xưởng. Có đồ rồi vào Doanh trại tuyển quân, một người một "
        "món.",
        "Ngài cho thêm thợ vào Xưởng khiên, Xưởng cung, Lò rèn đao. Có đồ mới tuyển được quân."}},
      {"strategies",
       Asked,
       "kế sách, mưu kế, binh thư, học kế, sách kế, sách ~ mua, mua sách, sách ~ ở đâu",
       {"Mỗi tướng mang được ba kế sách. Ngài mở Tướng, chọn người, vào Kỹ năng mà dạy.",
        "Kế sách dạy ở Tướng, mục Kỹ năng. Chưa có sách thì Tráp binh thư ở Chợ, mục Đặc biệt cho "
        "chọn một cuốn."}},
      {"iron",
       Asked,
       "nguyên liệu, vật liệu, lục thiết, hoàng thiết, xích thiết, tử thiết, hắc thạch, đá mài, "
       "kiếm sắt, mua sắt, sắt ở, lấy sắt, thiếu sắt, hết sắt, sắt lấy",
       {"Sắt với đá mài có ở Chợ, mục Nâng cấp. Đánh Thanh Đàm hạ voi trận cũng được đá mài.",
        "Ngài ghé Chợ, mục Nâng cấp. Quà việc hằng ngày cũng hay có."}},
      {"selling",
       Asked,
       "bán đồ, bán trang bị, bày bán, bán ở đâu, bán ở chợ, bán được",
       {"Từ cấp 10 thì ngài bày bán được, ở Chợ, mục Bày bán.",
        "Ở Chợ có mục Bày bán, ai lên cấp 10 thì bán được trang bị."}},
      {"sets",
       Asked,
       "bộ đồ, bộ trang bị, đồ bộ, trọn bộ, cùng bộ",
       {"Một tướng mặc nhiều món cùng bộ thì được thêm sức. Ngài bấm Mặc nhanh, nó ưu tiên đồ cùng "
        "bộ."}},
      {"equipment",
       Asked,
       "trang bị, áo giáp, mua đồ",
       {"Trang bị xem ở Kho đồ. Chạm vào món nào thì nâng cấp, khảm ngọc được món ấy.",
        "Trang bị mua được ở Chợ, có rồi thì nằm trong Kho đồ."}},
      {"stone",
       Asked,
       "đá hoa cương, mỏ đá, kiếm đá, lấy đá, thiếu đá, hết đá, đá ở đâu, đá lấy",
       {"Đá hoa cương lấy ở Mỏ đá. {quarry} {more stone}",
        "Đá đục ở Mỏ đá, đông người làm thì nhiều đá. {quarry} {more stone}"}},
      {"price of inviting",
       Asked,
       "chiêu mộ ~ bao nhiêu/giá/tốn/mất, mời ~ bao nhiêu ngọc/vé, vé chiêu mộ, vé cầu hiền, thêm "
       "vé, hết vé, lấy vé",
       {"Mời một lần mất một vé hay một Thư mời, hết thì trả ngọc, giá ghi ở nút Mời một. Sáng với "
        "trưa lại có vé mới.",
        "Hết vé thì sáng với trưa lại được một Vé chiêu mộ, trưa thứ bảy với chủ nhật được một Vé "
        "cầu hiền."}},
      {"heroes",
       Asked,
       "chiêu mộ, người tài, gom thẻ, đủ thẻ, thiếu thẻ, mua thẻ, lấy thẻ$, kiếm thẻ$, thẻ ở, sao "
       "có thẻ, thẻ lấy, thẻ kiếm, có tướng, thêm tướng, kiếm tướng, lấy tướng, mua tướng, tướng ở "
       "đâu, tướng đâu, tướng lấy, tướng kiếm, tướng mới, thiếu tướng, tướng giỏi, mời tướng, mộ "
       "tướng, tướng mộ, hết tướng, triệu tập, triệu tướng, ít tướng, có thẻ, nhiều thẻ, thêm thẻ",
       {"Muốn có tướng thì vào Chiêu mộ. Gom đủ thẻ của ai, ngài triệu được người ấy.",
        "Thẻ tướng có ở Chiêu mộ, ở chợ và mấy dịp lễ hội."}},
      {"use of jade",
       Asked,
       "ngọc dùng, ngọc để làm, dùng ngọc, tiêu ngọc, ngọc làm gì, ngọc ~ mua gì, mua gì ~ ngọc, "
       "nên mua gì, xài ngọc, đáng mua, ngọc ~ tiêu, ngọc ~ nên, tiêu ~ ngọc",
       {"{builders} Ngọc còn dư thì ngài rình Giá hời ở Chợ.",
        "Ngài để dành ngọc mà rình Giá hời ở Chợ, hay rút ngắn lúc chờ xây."}},
      {"use of gold",
       Asked,
       "vàng dùng, vàng để làm, dùng vàng, tiêu vàng, vàng làm gì",
       {"Vàng để xây nhà với nghiên cứu ngài ạ.",
        "Xây cất, nghiên cứu, thứ nào cũng cần vàng cả."}},
      {"stores",
       Either,
       "kho đầy, kho lương/vàng/thóc/gạo/nhà ~ đầy, nhà kho, đầy kho, kho ngầm",
       {"Kho đầy thì nâng Nhà kho, hoặc tiêu bớt vào xây dựng kẻo phí.",
        "Nhà kho cao thì chứa nhiều, còn Kho ngầm giữ của khỏi tay giặc."}},
      {"hiding",
       Asked,
       "cất vàng, cất của, giữ vàng, giấu!, giấu vàng/của/lương",
       {"Của trong Kho ngầm thì giặc không lấy được. Trước lúc nghỉ ngài tiêu bớt vào xây dựng là "
        "yên."}},
      {"gold",
       Asked,
       "kiếm tiền, hết tiền, thiếu tiền, vàng!, vàng ở/đâu/lấy/kiếm/đâu, "
       "kiếm/thiếu/hết/nhiều/lấy/thêm vàng, làm giàu, giàu nhanh, để giàu, sao giàu, giàu lên, "
       "vàng lên/về/ít, bán/mua vàng",
       {"Nâng Phường nghề, cho đủ thợ vào làm là vàng về đều. {more gold}",
        "Thắng trận ở Xuất chinh cũng được khối vàng. {more gold}"}},
      {"food",
       Asked,
       "lương, lương thực, thóc, gạo, cơm, hết ăn, dân/quân/lính đói, đói quá, lúa!, thiếu/hết "
       "lúa, lúa ở/lấy/đâu, lúa âm",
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
       "nhiệt huyết, sĩ khí",
       {"Nhiệt huyết càng cao thì quân càng dễ thắng giáp chiến. Ngài khích lệ ở Võ đường, lên "
        "được tới 100. Riêng Võ đài thì ai cũng sẵn 100."}},
      {"better soldiers",
       Asked,
       "toàn dân binh, lính xịn/mới/khác, quân xịn/mới, mở lính/quân",
       {"Học phép luyện quân ở Viện nghiên cứu thì Doanh trại tuyển được quân mới. {barracks}"}},
      {"peasants",
       Asked,
       "dân binh",
       {"Dân binh có ở Thao trường. Nâng nó lên thì được đông hơn.",
        "Ngài nâng Thao trường là có thêm dân binh."}},
      {"unable to fight",
       Asked,
       "không ra quân, không đánh được, không xuất quân, không ra trận, chưa ra trận, không đi "
       "đánh",
       {"Chưa ra trận được thì thường là thiếu tướng, thiếu quân hay hết lượt hành quân: màn chọn "
        "quân ghi rõ cả."}},
      {"soldiers",
       Asked,
       "lính, binh khí, tuyển quân, mộ lính, quân!, quân ở/lấy/đâu, "
       "tuyển/mộ/luyện/thiếu/hết/thêm/nhiều/ít quân, tuyển được quân, đủ quân",
       {"Quân luyện ở Doanh trại, loại nào còn khóa thì học ở Viện nghiên cứu trước. {barracks}",
        "Ngài vào Doanh trại mà tuyển. Thiếu binh khí hay dân binh thì trong ấy ghi rõ. "
        "{barracks}"}},
      {"waiting",
       Either,
       "bao lâu, bao giờ xong, khi nào xong, làm nhanh, xây nhanh, "
       "nâng/xây/nghiên/chờ/đợi/học/luyện ~ lâu",
       {"Còn bao lâu thì có đồng hồ ghi ngay đấy. Vội thì ngài dùng Đồng hồ cát.",
        "Việc nào cũng có đồng hồ đếm ngài ạ. Tướng phủ càng cao thì thợ xây càng nhanh."}},
      {"contentment",
       Asked,
       "lòng dân, phát chẩn",
       {"Lòng dân thấp thì sản lượng giảm theo. Ngài vào Tướng phủ, bấm Phát chẩn.",
        "Ngài Phát chẩn ở Tướng phủ, nâng Đền thờ nữa là dân yên lòng."}},
      {"people",
       Asked,
       "dân cư, người dân, thiếu dân, hết dân, thêm dân, thiếu người, thêm người, thêm thợ, dân ở "
       "đâu, dân ít, ít dân",
       {"Dân đông hay ít là do Khu dân cư. Nâng nó lên thì có thêm người đi làm, đi lính.",
        "Ngài nâng Khu dân cư, có chỗ ở thì dân mới về."}},
      {"campaign",
       Asked,
       "xuất chinh, đánh trại, đánh giặc, đánh đồn, đánh ở đâu, ải ~ đánh, đánh ~ ải, luy lâu, đồn "
       "~ đánh, đánh đâu, đánh chỗ nào, đi đâu đánh, vào trận",
       {"Ngài mở Xuất chinh, so lực chiến hai bên: đồn nào kém ngài thì đánh.",
        "Giặc ở Xuất chinh đấy ngài. Đánh lần lượt, đồn trước yếu hơn đồn sau."}},
      {"who can be raided",
       Asked,
       "cấp mấy ~ đánh được/người, cấp bao nhiêu ~ đánh người, đánh người ~ cấp",
       {"Ngài từ cấp 3 thì đánh được thành người khác, ở Đối thủ."}},
      {"raids",
       Asked,
       "đối thủ, cướp, đánh người",
       {"Mở Đối thủ mà chọn, ai lực chiến thấp hơn mình thì đánh. Thắng là có vàng với lương.",
        "Ngài vào Đối thủ, dò thành người ta trước. Thắng thì lấy được một phần vàng với lương."}},
      {"gifts",
       Asked,
       "lễ hội, sự kiện, nhận quà, có quà, quà ở, quà gì, ^tết, ngày hội, ngày lễ, quà!, "
       "nhận/tặng/lấy quà, quà ở/đâu/gì, quà tân thủ, quà online, ^quà$",
       {"Lễ hội với Quà nằm ở mép phải màn hình, chấm đỏ là có cái để nhận.",
        "Ngài nhìn mép phải màn hình: Quà một chỗ, Lễ hội một chỗ."}},
      {"market",
       Asked,
       "mua ở đâu, mua ~ ở đâu, mua ~ chỗ nào, chợ!, chợ ở/đâu/bán, ^chợ có, ^chợ$, ở chợ, ra chợ, "
       "đi chợ",
       {"Chợ có hàng giảm giá theo giờ, với trang bị người ta bày bán.",
        "Ngài ghé Chợ mà xem, hàng giảm giá thay luôn."}},
      {"not yet",
       Asked,
       "không nâng, không xây, chưa nâng, chưa xây, không học, không lên được, kẹt ở cấp, kẹt cấp",
       {"Ngài chạm vào công trình ấy, bấm Nâng cấp: thiếu gì thì chữ đỏ ghi rõ.",
        "Hay là Tướng phủ còn thấp? Phủ cao đến đâu thì nhà khác cao đến đó."}},
      {"building",
       Asked,
       "nâng cấp, công trình, tướng phủ, nâng nhà, xây!, xây nhà/thế/ở/sao/thêm",
       {"Ngài chạm vào công trình, bấm Nâng cấp. Còn thiếu gì thì trong ấy ghi rõ.",
        "Cứ chạm vào nhà ấy rồi bấm Nâng cấp ngài ạ. Nhà nào cũng theo Tướng phủ mà lên."}},
      {"buildings",
       Asked,
       "thao trường, doanh trại, võ đường, phường nghề, đồng ruộng, khu dân cư, đền thờ, viện "
       "nghiên cứu, xưởng, lò rèn, ty do thám",
       {"Nhà ấy ở ngay trong thành, ngài chạm vào là thấy nó làm được gì.",
        "Ngài tìm tên nó trên bản đồ thành, chạm vào thì trong ấy ghi cả."}},
      {"aim",
       Asked,
       "mục tiêu, mục đích, chơi để làm gì, game về gì, chơi để chi",
       {"Dựng thành cho lớn, mời người tài về, rồi cùng hội giành Cổ Loa. {task}"}},
      {"meaning",
       Asked,
       "để làm gì, dùng làm gì, là gì, nghĩa là, là cái gì",
       {"Cái ấy tôi không dám giảng liều, ngài mở Cẩm nang xem có không.",
        "Tôi chưa rõ cái ấy, nói ra sợ sai. Ngài hỏi tôi việc khác nhé."}},
      {"news",
       Asked,
       "gì mới, tin mới, cập nhật, update, thay đổi gì",
       {"Tin mới ở Hòm thư, mục Tin tức. Ngày hội đang mở thì xem Lễ hội, mép phải."}},
      {"tasks",
       Asked,
       "làm gì, chơi thế nào, chơi sao, chơi kiểu gì, chơi như, cách chơi, bắt đầu, nhiệm vụ, làm "
       "sao giờ, nên làm gì, chẳng biết làm, hết việc, làm gì tiếp/nữa, rảnh quá, có gì vui, có gì "
       "làm, có việc gì, việc gì làm, kế tiếp, tiếp theo, không biết chơi, không biết làm, không "
       "biết bắt, hiểu gì",
       {"{task}", "{chances}"}},
      {"liking",
       Asked,
       "vui không, game hay không, game ~ hay không, chơi hay không, thấy game ~ nào/sao",
       {"Vui chứ ngài, tôi ở đây mãi có chán đâu.", "Tôi thấy vui, nhất là lúc voi ra trận."}},
      {"foreign",
       Either,
       "love you, ^i, foreign, do you, are you, how to, how do, how much, where is, where are, "
       "where can, what is, what should, can you, can i, i am, i need, please, english",
       {"Tôi chỉ biết tiếng ta thôi, ngài nói tiếng Việt cho tôi hiểu nhé.",
        "Tiếng ấy lạ tai quá, tôi chịu. Ngài nói tiếng ta nhé."}},
      {"private",
       Asked,
       "bạn thích, bạn có phải, bạn nghĩ, bạn thấy, bạn làm, bạn hay, bạn đang, bạn định, bạn "
       "muốn, bạn buồn, bạn có buồn, bạn có vui, bạn có con, sao bạn",
       {"Chuyện riêng của tôi, tôi xin giữ cho mình ngài ạ.",
        "Chuyện ấy tôi xin không nói, mong ngài đừng trách."}}};
  return topics;
}

}  // namespace realm
