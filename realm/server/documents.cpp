/*
 * Builds the texts that clients fetch: the server list, news, a word list and the packs on sale.
 * Each function makes its whole document anew from its arguments or from a fixed table and keeps
 * no state. All but the word list, which is plain text, are written as JSON.
 */
#include "realm/server/documents.h"

#include <fmt/format.h>

#include "platform/json/json.h"

namespace realm {

using json::Value;
using Members = Value::Members;

std::string ServerListDocument(const std::vector<GameServer>& servers, const Addresses& at) {
  Value::List games;
  for (const GameServer& server : servers) {
    // All servers share one host and one chat port; only the game port is each server's own.
    games.push_back(Members{{"server_name", server.name},
                            {"server_id", server.id},
                            {"status", server.status},
                            {"message", server.message},
                            {"game_ip", at.host},
                            {"game_port", server.port},
                            {"chat_ip", at.host},
                            {"chat_port", at.chat},
                            {"purchase_info_url", at.web + "/packs"},
                            {"news_url", at.web + "/news"},
                            {"chat_filter_url", at.web + "/words"}});
  }
  const Members account{{"account_server_ip", at.host}, {"account_server_port", at.account}};
  return json::Write(Members{{"account_server", account}, {"game_servers", games}});
}

std::string NewsDocument(int64_t now) {
  struct News {
    const char* title;
    const char* content;
    int days;
  };
  // Ages are in days before the moment of asking, not dates, so the news never grows older.
  static constexpr News kNews[] = {
      {"Mở cổng thành", "Năm xứ đã mở cổng đón lãnh chúa mới. Chúc chư vị mưa thuận gió hòa.", 20},
      {"Hội võ mùa xuân",
       "Võ đài dựng ở bãi sông. Cứ hết một kỳ là mở ghi danh kỳ mới. Không lên đài thì từ cấp "
       "5 vẫn bầu chọn được, bầu trúng cũng có thưởng.",
       6},
      {"Giờ khai chiến",
       "Thanh Đàm cứ mười phút mở một trận, từ cấp 5, ai muốn đánh thì tự ghi danh. Cổ Loa cứ hai "
       "mươi phút, từ cấp 7: chỉ cần một người ghi danh là cả hội cùng vào được, hội giữ thành thì "
       "khỏi ghi danh.",
       3},
      {"Chợ phiên Thăng Long",
       "Phiên chợ mở thêm hàng khí giới, mời ngài ghé xem. Ai có trang bị thừa thì bày bán ngay "
       "trong chợ, người cần sẽ tìm đến.",
       2},
      {"Nơi bán ngọc",
       "Điểm bán thẻ nào trong năm xứ cũng có gói ngọc, giá niêm yết tại quầy. Gói càng lớn thì "
       "ngọc tặng thêm càng nhiều.",
       1}};
  Members all;
  for (const News& news : kNews) {
    // Keys count from 1, as the size is read before the entry is added. An age of 20 days puts the
    // start 1,728,000 seconds before now; int64_t makes the product 64 bits wide.
    all.emplace_back(fmt::to_string(all.size() + 1),
                     Members{{"title", news.title},
                             {"content", news.content},
                             {"start", now - news.days * int64_t{86400}}});
  }
  return json::Write(all);
}

// They are found within longer words, too: none may be the beginning of "Nguyễn".
std::string WordListDocument() {
  // One word or phrase per line, each ended by \r\n, the last one too.
  return "ngu ngốc\r\nngu dốt\r\nngu si\r\nđồ ngốc\r\nkhốn nạn\r\nchết tiệt\r\n";
}

std::string PackListDocument() {
  struct Pack {
    const char* name;
    int cash;
    int amount;
  };
  // Bigger packs give more for each unit of cash: 100 brings 100, 1000 brings 1150 and 5000 brings
  // 6250.
  static constexpr Pack kPacks[] = {{"Túi ngọc", 100, 100},      {"Tráp ngọc", 300, 320},
                                    {"Rương ngọc", 500, 550},    {"Xe ngọc", 1000, 1150},
                                    {"Thuyền ngọc", 2000, 2400}, {"Kho ngọc", 5000, 6250}};
  Value::List all;
  for (const Pack& pack : kPacks) {
    // The id comes from the price, as in "pack_300", so no two packs may cost the same, and a new
    // price means a new id. Price and amount are written as strings, not as numbers.
    all.push_back(Members{{"id", fmt::format("pack_{}", pack.cash)},
                          {"name", pack.name},
                          {"cash", fmt::to_string(pack.cash)},
                          {"amount", fmt::to_string(pack.amount)}});
  }
  return json::Write(all);
}

}  // namespace realm
