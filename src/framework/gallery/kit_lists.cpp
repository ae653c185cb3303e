/*
 * Fills two demonstration screens with data made on the spot: a coin shop built from the arena
 * shop's table rows, and a ranking screen with two lists of made-up people. Ranking 0 is stored
 * before it is first shown, while ranking 1 has to come through the fetch callback. The people are
 * written as wire records and read back through Sync, so the lists hold ordinary TopRecord
 * objects.
 */
#include "framework/gallery/kit_lists.h"

#include <algorithm>

#include "data/texts.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/string_helper.h"
#include "platform/core/task.h"
#include "protocol/wire/field_writer.h"
#include "tables/battles.h"

UI_BIND(KitShopUI, shop, Close)
UI_BIND(KitRankingLine, rank, who, power)
UI_BIND(KitRankingUI, list, lineTemplate, empty, ShowRanking, Close)

void KitShopUI::Show() {
  // Buying only closes the question; the callback sends no request and takes no coins.
  shop->Open({.coin = 42,
              .offers =
                  [] {
                    return CoinShop::OffersOf(
                        tables::ArenaShopInfo::mapInfo, [](const tables::ArenaShopInfo& row) {
                          // The second argument of Left is made from the id so that neighbouring
                          // rows differ: ids 6, 7 and 8 give 0, 1 and 2.
                          return CoinOffer{.id = row.id,
                                           .name = GameAssets::GetLocalizeText(row.Name),
                                           .resource = row.NeedResType,
                                           .price = row.NeedResQuantity,
                                           .left = CoinOffer::Left(row.Max, row.id % 3),
                                           .reward = {row.Reward.begin(), row.Reward.size()}};
                        });
                  },
              .buy = [](const CoinOffer&, int32_t, int32_t,
                        const CoinShop::Bought& bought) { bought.question->Close(); }});
}

namespace {

struct Somebody {
  const char* name;
  int32_t power;
};

RankingList<models::TopRecord>::Lines RankingOf(std::initializer_list<Somebody> people) {
  using models::TopRecord;
  RankingList<TopRecord>::Lines lines;
  for (const Somebody& one : people) {
    // A new writer for each person, so that a record holds one name and one power.
    wire::FieldWriter record;
    record.Text(TopRecord::KEY_USER_NAME, one.name);
    record.Int(TopRecord::KEY_POWER, one.power);
    const auto made = Shared<TopRecord>::Make();
    made->Sync(wire::Value::View(wire::Shape::One, wire::Code::Block,
                                 static_cast<int32_t>(record.View().size()), record.View()),
               nullptr);
    lines.emplace_back(made);
  }
  return lines;
}

}  // namespace

void KitRankingUI::Show() {
  rankings_.Bind(*list, empty.Get());
  // The player's own line is recognised by name alone, so the same name marks it in both rankings.
  rankings_.own = [](const models::TopRecord& line) { return line.UserName() == "Trần Thủ Độ"; };
  for (const int ranking : {0, 1}) {
    rankings_.Add(
        ranking, *lineTemplate,
        [](KitRankingLine& line, const models::TopRecord& record, auto place) {
          line.rank->SetText(StringHelper::FormatNumberDecimal(place.rank));
          line.who->SetText(place.own ? record.UserName() + " (ngài)" : record.UserName());
          line.power->SetText(StringHelper::FormatNumberDecimal(record.Power()));
        });
  }
  rankings_.fetch = [this](int32_t ranking, int32_t version, auto arrived) {
    // The coroutine captures nothing and gets its values as parameters: those are copied into its
    // frame, while captures would be gone with this lambda once fetch returns, long before the
    // wait ends.
    const auto answer = [](int32_t asked, int32_t held, auto take) -> Task {
      co_await Seconds(0.5f);
      // Only ranking 1 with held version 0 is answered; a request for ranking 0, or with another
      // version, hears nothing.
      if (asked == 1 && held == 0) {
        take(RankingOf({{"Nguyễn Cảnh Chân", 98'200}, {"Trần Thủ Độ", 91'000}}), 7);
      }
    };
    StartTask(answer(ranking, version, arrived));
  };
  // Kept before Show, because the fetch callback has no answer for ranking 0.
  rankings_.Keep(0, RankingOf({{"Trần Thủ Độ", 1'250'000},
                               {"Lê Phụng Hiểu", 980'400},
                               {"Nguyễn Thị Ngọc Lan", 870'000},
                               {"Đặng Dung", 12'000}}));
  rankings_.Show(0, true);
}
