/*
 * A page that shows the shared widgets and dialogs with made-up content. Launch reads the texts
 * and tables and then opens the page, whose OnUIStart fills the widgets. Open finds a dialog by
 * its name in one table, and Dialogs lists the names from that same table, so a new entry there is
 * enough for both. The answers in these dialogs mostly just close them.
 */
#include "framework/gallery/kit_gallery.h"
#include "framework/common_ui/message_ui.h"

#include "data/player/server_clock.h"
#include "data/rules/resources.h"
#include "data/tables.h"
#include "framework/common_ui/buy_shop_item_ui.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/help_ui.h"
#include "framework/common_ui/system_font_message_ui.h"
#include "framework/dialogs.h"
#include "framework/gallery/gifts_ui.h"
#include "framework/gallery/kit_lists.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "platform/shell/openings.h"
#include "platform/view/templates.h"
#include "protocol/wire/field_writer.h"
#include "texts/common.h"

UI_BIND(KitLine, number, words)
UI_BIND(KitGallery, rewards, time, amount, jackpot, strengths, lines, lineTemplate, Open, Count,
        Restart)

namespace {

constexpr const char* kLongMessage =
    "Nguyễn Trãi: thành Xương Giang, ải Chi Lăng và sông Như Nguyệt đều đã có quân ta đóng giữ. "
    "Xin chúa công quyết định nên tiến hay nên đợi.";

// The fields follow DailyGift: tab, name, reason, reward, done, need, taken. Tab 0 covers each
// state of a row: ready at 3 of 3, unfinished at 7 of 10, and already taken.
std::vector<DailyGift> SomeGifts() {
  return {{0, "Ngọc Tây Hồ", "Điểm danh ngày thứ bảy", {5, 54, 120}, 1, 1, false},
          {0, "Thóc lộc điền", "Thu thuế ba làng", {1, 3, 5000}, 3, 3, false},
          {0, "Nỏ Liên Châu", "Thắng mười trận", {3, 3, 4, 12, 2}, 7, 10, false},
          {0, "Chiếu cầu hiền", "Đã nhận sáng nay", {2, 2, 3}, 1, 1, true},
          {0, "Vàng kho công", "Giúp bang hội ba lần", {1, 4, 12000}, 1, 3, false},
          {1, "Hòm đồng", "Giữ thành một đêm", {2, 5, 1}, 1, 1, false},
          {1, "Ấn tín", "Hạ một tướng giặc", {10}, 0, 1, false}};
}

// As the server would send it: two heroes, items, equipment and what a hero has learnt.
Shared<const models::Gift> SampleGift() {
  using models::Gift;
  using IntArrays = std::map<int32_t, std::vector<int32_t>>;
  // The sample is written as fields and then read back through Sync, so it takes the model's own
  // reading path instead of setting members directly.
  wire::FieldWriter hero, gift;
  // The hero is written first, because the gift takes its finished bytes as a nested block.
  hero.Int(models::Hero::KEY_ID, 25);
  gift.BlockArray(Gift::KEY_HEROES, std::vector{hero.View()});
  gift.IntArrayMap(Gift::KEY_RESOURCES, IntArrays{{1, {0, 4, 125'000}}, {2, {0, 3, 1'250'000}}});
  gift.IntArrayMap(Gift::KEY_ITEMS, IntArrays{{1, {0, 2, 12}}, {2, {0, 18, 3}}, {3, {0, 999, 1}}});
  gift.IntArrayMap(Gift::KEY_GEMS, IntArrays{{1, {0, 54, 9}}});
  gift.IntArrayMap(Gift::KEY_EQUIPS, IntArrays{{1, {0, 1, 3, 0, 0, 0, 4, 3, 25}}});
  gift.IntArrayMap(Gift::KEY_CARDS, IntArrays{{1, {0, 17, 10}}});
  gift.LongArrayMap(Gift::KEY_UPDATED_HEROES,
                    std::map<int32_t, std::vector<int64_t>>{{1, {0, 3, 12'000, 5, 2'000}}});
  const auto made = Shared<Gift>::Make();
  // Wraps all that the writer holds as a single block, with its size in bytes, for Sync to read.
  // `gift` has to stay alive during this call, as its view is passed on.
  made->Sync(wire::Value::View(wire::Shape::One, wire::Code::Block,
                               static_cast<int32_t>(gift.View().size()), gift.View()),
             nullptr);
  return made;
}

void OpenShop(GameUI& ui) {
  // Static, so that the numbers outlive this call while the screen is open, whether Goods copies
  // them or just points to them.
  static const int32_t reward[] = {2, 1, 1};
  OpenScreen<BuyShopItemUI>(BuyShopItemUI::Goods{.name = "Nén nhang ngắn",
                                                 .reward = reward,
                                                 .resource = resource::kCash,
                                                 .prices = {10, 20, 40},
                                                 .bought = 1,
                                                 .most = 1000},
                            [](BuyShopItemUI& question, int32_t, int32_t) { question.Close(); });
}

// Serves as the agreed answer for the two cost dialogs below: nothing is spent, the question just
// closes.
void CloseQuestion(const Ref<UIController>& asked) {
  asked->Close();
}

// All dialogs that every part of the game uses, by a name for this page.
const std::pair<const char*, void (*)(GameUI& ui)> kDialogs[] = {
    {"message", [](GameUI&) { ShowMessage(texts::Notice(), kLongMessage); }},
    {"info", [](GameUI&) { ShowInfo(texts::Help(), kLongMessage); }},
    {"timer", [](GameUI&) { ShowMessageTimer(texts::Notice(), kLongMessage, ServerNow() + 15); }},
    {"question",
     [](GameUI&) {
       // The empty callback is enough, as Ask closes the question itself before calling it.
       Ask({.title = "Rút quân",
            .message = "Quân đang giữ ải Chi Lăng. Rút bây giờ sẽ mất 2 giờ hành quân.",
            .yes = "Rút quân",
            .no = "Ở lại"},
           [] {});
     }},
    {"choice",
     [](GameUI&) {
       // The word in `.other` makes Put choose the template with two answers. No `otherwise` is
       // given, so the second answer has no action of its own.
       Ask({.title = "ĐẠI VIỆT, NGUYỄN ƯỚC",
            .message = "Đánh ngay, hay đợi viện binh của Trần Hưng Đạo?",
            .yes = "Đánh ngay",
            .no = "Để sau",
            .other = "Đợi viện binh"},
           [] {});
     }},
    {"cost",
     [](GameUI& ui) {
       // Opened directly and not through Ask, so Put doesn't check the player's gold and the
       // dialog can be seen with any account.
       const Question question{.title = "Mở thêm ruộng",
                               .message = "Khai hoang mười mẫu ở phía nam thành?",
                               .cost = 1'250'000,
                               .resource = resource::kGold};
       OpenScreen<ConfirmCostUI>(question, CloseQuestion);
     }},
    {"cash",
     [](GameUI& ui) {
       // Also goes past Put, which would show nothing to a player with too little cash. That holds
       // for the default resource here, as none is named.
       const Question question{
           .title = "Gọi thêm thợ", .message = texts::SpendCashQuestion(), .cost = 120};
       OpenScreen<ConfirmCash2UI>(question, CloseQuestion);
     }},
    {"more-cash", [](GameUI&) { ShowBuyMoreCurrency(); }},
    {"input",
     [](GameUI& ui) {
       const InputDialogUI::Words words{.title = texts::RealmNameTitle(),
                                        .message = texts::RealmNameMessage(),
                                        .placeholder = texts::RealmNamePlaceholder()};
       // The callback has to close the dialog itself; the text that was typed is ignored.
       OpenScreen<InputDialogUI>(words,
                                 [](InputDialogUI& input, const std::string&) { input.Close(); });
     }},
    {"shop", OpenShop},
    {"gifts", [](GameUI& ui) { OpenScreen<GiftsUI>(SomeGifts(), ServerNow() + 20530); }},
    {"coin-shop", [](GameUI& ui) { OpenScreen<KitShopUI>(); }},
    {"rankings", [](GameUI& ui) { OpenScreen<KitRankingUI>(); }},
    {"help", [](GameUI&) { OpenHelp(); }},
    {"net-error", [](GameUI& ui) { ui.ShowNetError(texts::ConnectionLostTitle(), 2, "", {}); }},
    {"any-script",
     [](GameUI&) { ShowSystemFontMessage("陳國峻", "陳國峻 gửi lời chào <b>ngài</b>."); }},
    {"loading",
     [](GameUI& ui) {
       ui.ShowLoading(texts::FetchingServers());
       // The GameUI comes in as a parameter and not as a capture. A coroutine keeps its parameters
       // in its own frame, while captures stay in the lambda object, which is gone once this entry
       // returns, well before the two seconds are over.
       const auto hide = [](GameUI* shown) -> Task {
         co_await Seconds(2);
         shown->HideLoading(true);
       };
       ui.StartTask(hide(&ui));
     }},
    {"toast", [](GameUI& ui) { ui.ShowToast("Đã nhận quà hôm nay", {0, 0}); }},
    {"rewards", [](GameUI& ui) { ShowRewards(SampleGift()); }},
};

}  // namespace

// An unknown name matches no entry and does nothing.
void KitGallery::Open(std::string dialog) {
  for (const auto& [name, open] : kDialogs) {
    if (dialog == name) open(GameUI::Instance());
  }
}

// In the order of the table. Each name can be handed back to Open as it is.
std::vector<std::string> KitGallery::Dialogs() {
  std::vector<std::string> names;
  for (const auto& [name, open] : kDialogs) names.emplace_back(name);
  return names;
}

// Moves both figures by the same step from where they stand now; a negative count lowers them.
void KitGallery::Count(int count) {
  amount->SetValue(amount->Value() + count);
  jackpot->SetValue(jackpot->Value + count, true);
}

void KitGallery::Restart() {
  // SetEnd takes a point in the server's time and not a duration, so each call starts the same
  // span anew.
  time->SetEnd(ServerNow() + 15);
}

void KitGallery::OnUIStart() {
  // Rewards of different first numbers and lengths, from one number to five, to show the forms
  // side by side.
  rewards->Show(std::vector<std::vector<int32_t>>{{1, 4, 1'234'567},
                                                  {2, 2, 12},
                                                  {3, 3, 4, 12, 3},
                                                  {5, 54, 120},
                                                  {6},
                                                  {10},
                                                  {11, 1, 30},
                                                  {99, 1}});
  Restart();
  // The range is set before the value, so that 1,250,000 is set under the new limits. The upper
  // one is beyond 32 bits, whose signed maximum is 2,147,483,647.
  amount->SetRange(1, 9'999'999'999);
  amount->SetValue(1'250'000);
  jackpot->SetValue(98'765, false);
  strengths->Setup(0.9f, 0.6f, 0.8f, 0.45f);
  rows_.Bind(*lines, *lineTemplate, [](KitLine& line, int row) {
    // Rows count from 0, so the first one is labelled 1.
    line.number->SetText(StringHelper::FormatNumberDecimal(row + 1));
    line.words->SetText(row % 3 == 0 ? kLongMessage : "Quân đang giữ ải Chi Lăng.");
  });
  // The test must stay the same as the one that picks the words above: rows 0, 3, 6 and so on hold
  // the long message and get 150, the others 64.
  rows_.height = [](int row) { return row % 3 == 0 ? 150.0f : 64.0f; };
  std::vector<int> numbers(10'000);
  // Each number equals its position, so row 41 holds 41. The 10,000 entries make a list far longer
  // than a screen.
  for (int i = 0; i < 10'000; ++i) numbers[static_cast<size_t>(i)] = i;
  rows_.Show(std::move(numbers));
}

// The order matters: the page and its dialogs use client texts and table data, so both are awaited
// before it opens.
Task KitGallery::Launch() {
  GameAssets::ReadInitialTexts();
  co_await GameAssets::ReadAllTexts();
  co_await GameAssets::ReadAllExcels();
  GameUI::Instance().OpenNow<KitGallery>(Stays{});
}

// Registered while static objects are initialised. The constant is there for the call that sets
// it. When the opening named "kit" is run, it creates the GameUI, which Launch then reaches
// through Instance, and ignores its arguments.
static const bool kOpening = shell::RegisterOpening("kit", [](const std::vector<std::string>&) {
  GameUI::Create().StartTask(KitGallery::Launch());
});
