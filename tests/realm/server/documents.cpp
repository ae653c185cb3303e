/*
 * Builds the realm's documents as strings: the server list, the news and the packs as JSON, the
 * word list as plain text. The JSON builders fill values from their arguments or a constant table
 * and end in json::Write. No state is kept between calls. FindReply stands apart: it searches the
 * reply pairs for a type by its name and gives nullptr when none matches.
 */
#include "realm/server/documents.h"

#include <fmt/format.h>

#include "platform/json/json.h"
#include "realm/mirror.h"

namespace realm {

using json::Value;

// The servers differ in name, id, status, message and game port; the host, the chat port and the
// web address are shared. With no servers both keys are still set.
std::string ServerListDocument(const std::vector<GameServer>& servers, const Addresses& at) {
  Value account;
  account.Set("account_server_ip", at.host);
  account.Set("account_server_port", int{at.account});
  Value::List games;
  for (const GameServer& server : servers) {
    Value game;
    game.Set("server_name", server.name);
    game.Set("server_id", server.id);
    game.Set("status", server.status);
    game.Set("message", server.message);
    game.Set("game_ip", at.host);
    game.Set("game_port", int{server.port});
    game.Set("chat_ip", at.host);
    game.Set("chat_port", int{at.chat});
    game.Set("purchase_info_url", at.web + "/packs");
    game.Set("news_url", at.web + "/news");
    game.Set("chat_filter_url", at.web + "/words");
    games.push_back(game);
  }
  Value all;
  all.Set("account_server", account);
  all.Set("game_servers", games);
  return json::Write(all);
}

std::string NewsDocument(int64_t now) {
  struct News {
    const char* title;
    const char* content;
    int days;
  };
  static constexpr News kNews[] = {
      {"Mở cổng thành", "Năm xứ đã mở cổng đón lãnh chúa mới. Chúc chư vị mưa thuận gió hòa.", 20},
      {"Hội võ mùa xuân", "Võ đài dựng ở bãi sông. Mỗi tối hai mươi giờ, trống điểm là khai cuộc.",
       6},
      {"Chợ phiên Thăng Long", "Phiên chợ mở thêm hàng khí giới, bán đến hết tuần.", 1}};
  Value all;
  int id = 0;
  for (const News& news : kNews) {
    Value one;
    one.Set("title", news.title);
    one.Set("content", news.content);
    // Counted back from now, so an item has the same age at each call: six days are 518400
    // seconds, and a now of 1000000 gives 481600.
    one.Set("start", now - news.days * int64_t{86400});
    all.Set(fmt::to_string(++id), one);
  }
  return json::Write(all);
}

std::string WordListDocument() {
  return "ngu\r\nngốc\r\nđồ ngu\r\nkhốn nạn\r\nchết tiệt\r\n";
}

std::string PackListDocument() {
  struct Pack {
    const char* name;
    int cash;
    int amount;
  };
  static constexpr Pack kPacks[] = {{"Túi ngọc", 100, 100},      {"Tráp ngọc", 300, 320},
                                    {"Rương ngọc", 500, 550},    {"Xe ngọc", 1000, 1150},
                                    {"Thuyền ngọc", 2000, 2400}, {"Kho ngọc", 5000, 6250}};
  Value::List all;
  for (const Pack& pack : kPacks) {
    Value one;
    // The id is made from the price, 300 giving "pack_300", so two packs must not cost the same.
    one.Set("id", fmt::format("pack_{}", pack.cash));
    one.Set("name", pack.name);
    one.Set("cash", fmt::to_string(pack.cash));
    one.Set("amount", fmt::to_string(pack.amount));
    all.push_back(one);
  }
  return json::Write(all);
}

const Type* FindReply(std::string_view name) {
  for (const ReplyPair& pair : ReplyPairs()) {
    if (pair.type->name == name) return pair.type;
  }
  return nullptr;
}

}  // namespace realm
