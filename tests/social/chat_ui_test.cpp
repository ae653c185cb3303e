/*
 * Runs the chat window in a world of its own, with the lines of the chat server made by hand. A
 * line is encoded, decoded and given to the player's chat store, and a few frames later the window
 * shows it in its tables. The tests then read the cells: which channels and offers are listed,
 * what is marked as new, what a link opens and what becomes of unsent words. The player model, the
 * word filter and the device are shared by the whole process, so each test starts with a fresh
 * model and device, and the one that changes the word list empties it again.
 */
#include "social/chat_ui.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/player/chat_store.h"
#include "data/player/player_model.h"
#include "data/player/word_filter.h"
#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "messages/chat.h"
#include "models/activity.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/world.h"
#include "platform/device/desktop_services.h"
#include "platform/files/files.h"
#include "platform/text/layout.h"
#include "platform/ui/stage.h"
#include "platform/view/look.h"
#include "realm/messages/chat.h"
#include "realm/models/activity.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "support/answers.h"

namespace {

// Replaces what the model holds. The reset comes first because fields that the state leaves out
// would otherwise keep their earlier values, and an empty blob means that the reset was all there
// was to do.
template <class Model, class State>
void Fill(Model& model, const State& state) {
  model.Reset();
  const wire::Bytes blob = realm::Blob(state);
  if (!blob.empty()) model.Sync(wire::Value(blob), nullptr);
}

class Chat : public testing::Test {
 protected:
  static void SetUpTestSuite() { LoadContent(); }
  Chat() {
    files::SetFolders({CONTENT_FOLDER});
    // The device lives in memory, so a page that is opened can be read back from its browser
    // instead of leaving the test.
    Device::Use(Device::InMemory());
    PlayerModel::Renew();
    world_ = std::make_unique<World>();
    view::LoadLook();
    GameUI::Create();
  }
  ~Chat() override {
    // The world goes first, while the content folder is still set.
    world_.reset();
    files::SetFolders({});
  }

  void Frames(int count) {
    // A frame is a twentieth of a second, so ten frames are half a second.
    for (int i = 0; i < count; ++i) world_->Frame(0.05f);
  }
  ChatUI& Open() {
    auto* chat = GameUI::Instance().OpenNow<ChatUI>();
    Frames(10);
    return *chat;
  }
  // A line as the chat server sends it.
  template <class Reply, class Sent>
  static Reply Heard(const char* words, const char* speaker = "7") {
    // The line goes through the wire format and back, so the reply is filled by the same decoding
    // as one from the network. The time 3725 is one hour, two minutes and five seconds, which a
    // test below expects as 01:02:05.
    wire::FieldWriter fields;
    Write(fields,
          Sent{.ChatRecord = {
                   .CreateAt = 3725, .UserId = speaker, .UserName = "Bảo", .ChatContent = words}});
    fields.Int(NetMessage::STATUS, 0);
    fields.Int(NetMessage::CMD, 1);
    fields.Long(NetMessage::ID, 0);
    MsgDecode payload;
    payload.Decode(fields.Take());
    Reply reply;
    reply.Init(std::make_shared<NetMessage>(std::move(payload)));
    return reply;
  }

  // Touches the web link of the latest line; false when it has none.
  bool TouchPage(ChatUI& chat) {
    // Lines are listed from old to new, so the latest is in the last row.
    const int newest = chat.GetNumberOfRowsForTableView(*chat.m_tableViewChat) - 1;
    auto& line = dynamic_cast<ChatLine&>(*chat.m_tableViewChat->GetCellAtRow(newest));
    const Rect rect = ui::Stage::Instance().ScreenRectOf(line.textLine->GetObject());
    // The text's rectangle is searched in steps of five until a point lies on a web link, so the
    // test needs to know nothing of how the words were laid out. The loop counts from the corner
    // of the text, while the touch itself needs a place on the screen.
    for (ui::PointerEvent touch; touch.position.y < rect.h; touch.position.y += 5) {
      for (touch.position.x = 0; touch.position.x < rect.w; touch.position.x += 5) {
        ui::PointerEvent there = touch;
        there.position = {rect.x + touch.position.x, rect.y + touch.position.y};
        if (!line.textLine->LinkAt(there.position).value_or("").starts_with("url")) continue;
        line.OnPointerClick(there);
        Frames(3);
        return true;
      }
    }
    return false;
  }

  std::unique_ptr<World> world_;
};

}  // namespace

TEST_F(Chat, TheListOffersWhatThePlayerLacksOrHasToGive) {
  PlayerModel& player = PlayerModel::Instance();
  ChatUI& chat = Open();
  struct Case {
    int level;
    bool teacher;
    int students, guild, function;
    std::vector<std::string> offers;
  };
  // At level 7 one without a teacher may look for one; at level 8 one may look for students until
  // there are 30, so 29 still bring the offer. Who has no guild may look for one, and a member is
  // offered to invite with function 2 but not with function 1.
  const Case cases[] = {
      {7, false, 0, 0, 0, {"AddPrivateChannel", "FindTeacher", "FindGuild"}},
      {7, true, 0, 5, 1, {"AddPrivateChannel"}},
      {8, false, 29, 0, 0, {"AddPrivateChannel", "FindStudent", "FindGuild"}},
      {8, false, 30, 5, 2, {"AddPrivateChannel", "InviteMember"}},
  };
  for (const Case& one : cases) {
    // A teacher with id 0 is none, so the field is set just for the cases that have one.
    realm::Communication ties{.GuildId = one.guild};
    if (one.teacher) ties.Teacher.Id = 1;
    for (int32_t id = 1; id <= one.students; ++id) ties.Students[id].Id = id;
    Fill(player.Communication(), ties);
    Fill(player.Game(), realm::Game{.Level = one.level});
    Fill(player.Index(), realm::Index{.GuildId = one.guild, .GuildFunc = one.function});
    std::vector<std::string> offers;
    const int rows = chat.GetNumberOfRowsForTableView(*chat.m_tableViewChanels);
    for (int row = 2; row < rows; ++row) {  // after the world and the guild
      const auto* cell = chat.GetCellForRowInTableView(*chat.m_tableViewChanels, row);
      // The cells are named after the window's fields: "m_cellFindGuild" leaves "FindGuild" once
      // the prefix is cut.
      offers.push_back(cell->GetObject().Name().substr(std::string_view("m_cell").size()));
    }
    EXPECT_EQ(offers, one.offers) << one.level << " " << one.guild;
  }
}

TEST_F(Chat, AnOfferMayLapseWhileTheListIsOpen) {
  ChatUI& chat = Open();
  // The count is taken while the offer to find a guild is still the last row. Joining one shortens
  // the list, and the table may still ask for the row by the old count, which must give a cell and
  // not null.
  const int rows = chat.GetNumberOfRowsForTableView(*chat.m_tableViewChanels);
  Fill(Player().Communication(), realm::Communication{.GuildId = 5});
  EXPECT_NE(chat.GetCellForRowInTableView(*chat.m_tableViewChanels, rows - 1), nullptr);
}

TEST_F(Chat, ANewLineIsShownAndAStrangersTalkIsMarked) {
  ChatUI& chat = Open();
  PlayerModel& player = PlayerModel::Instance();
  // The world channel is the one on show when the window opens, so the line appears without a
  // choice.
  player.Chat().ReceiveWorldChat(Heard<WorldChatResponse, realm::WorldChatResponse>("Chào cả nhà"));
  Frames(2);
  const auto* line = dynamic_cast<ChatLine*>(chat.m_tableViewChat->GetCellAtRow(0));
  ASSERT_NE(line, nullptr);
  EXPECT_THAT(line->textLine->Text(), testing::HasSubstr("Chào cả nhà"));
  EXPECT_THAT(line->when->Text(), testing::HasSubstr("(01:02:05)"));

  player.Chat().ReceivePrivateChat(
      "7", "Bảo", Heard<PrivateChatResponse, realm::PrivateChatResponse>("Bán đá không?"));
  Frames(2);
  // Rows 0 and 1 are the world and the guild, so the first private talk is in row 2.
  auto* stranger = dynamic_cast<ChatChannelRow*>(chat.m_tableViewChanels->GetCellAtRow(2));
  ASSERT_NE(stranger, nullptr);
  EXPECT_TRUE(stranger->objNew->IsActiveSelf());
  chat.SelectChatChannel(*stranger);
  Frames(2);
  line = dynamic_cast<ChatLine*>(chat.m_tableViewChat->GetCellAtRow(0));
  ASSERT_NE(line, nullptr);
  EXPECT_THAT(line->textLine->Text(), testing::HasSubstr("Bán đá không?"));
  // The cell is asked for anew, since choosing a channel may have given the row another one.
  stranger = dynamic_cast<ChatChannelRow*>(chat.m_tableViewChanels->GetCellAtRow(2));
  EXPECT_FALSE(stranger->objNew->IsActiveSelf());
}

// Each has its own in the theme's list, of which a text knows the number alone.
TEST_F(Chat, EveryRankHasASignBesideItsSpeakersName) {
  const auto width = [](int vip) {
    text::Layout words;
    // Signs are numbered from 0 and ranks from 1: rank 1 has sign 0 and rank 15 has sign 14. A
    // number without a sign takes no room, as rank 16 shows, so a width above 10 proves that the
    // sign is there.
    words.SetText(fmt::format("<sprite={}>", vip - 1));
    return words.Preferred().x;
  };
  EXPECT_EQ(width(16), 0);
  for (int vip = 1; vip <= 15; ++vip) EXPECT_GT(width(vip), 10) << vip;
}

TEST_F(Chat, WhoIsBlockedIsNotAskedAfter) {
  ChatUI& chat = Open();
  Fill(Player().Activity(), realm::Activity{.BlackList = {"7", "Bảo"}});
  chat.AddPrivateChat();
  Frames(3);
  const auto shown = [](const char* screen) {
    const UIController* window = GameUI::Instance().GetLoadedUI(screen);
    return window != nullptr && GameUI::Instance().IsShown(*window);
  };
  auto* dialog = static_cast<InputDialogUI*>(GameUI::Instance().GetLoadedUI("UI/InputDialogUI"));
  ASSERT_NE(dialog, nullptr);
  // The blanks must be cut off before the list is searched, or " 7 " would not be found as "7".
  dialog->inputField->SetValue(" 7 ");
  dialog->Confirm();
  Frames(3);
  EXPECT_TRUE(shown("UI/MessageUI"));
  // The dialog stays open below the message, so that another id can be typed.
  EXPECT_TRUE(shown("UI/InputDialogUI"));
}

TEST_F(Chat, OnlyTheSystemLeadsToPagesAndTheReaderIsAsked) {
  ChatUI& chat = Open();
  PlayerModel& player = PlayerModel::Instance();
  // The ampersand would begin a new parameter in the address, so the id has to be escaped there.
  Fill(player.Index(), realm::Index{.UserId = "7&x"});
  // Says the same linked words under any id, so that the speaker alone decides whether the link
  // can be touched.
  const auto say = [&](const char* speaker) {
    player.Chat().ReceiveWorldChat(Heard<WorldChatResponse, realm::WorldChatResponse>(
        "<link=\"url|good.test@page.test/a\">Quà ở đây</link>", speaker));
    Frames(2);
  };
  // An ordinary player's line keeps its words but has no link to touch; speaker "0" is the system.
  say("100002");
  EXPECT_FALSE(TouchPage(chat));
  say("0");
  ASSERT_TRUE(TouchPage(chat));
  const auto& browser = dynamic_cast<DesktopBrowser&>(*Device::Instance().browser);
  // The touch has merely raised the question. The page is opened by the answer, here action 0.
  EXPECT_TRUE(browser.Opened().empty());
  auto* question =
      dynamic_cast<MessageActionUI*>(GameUI::Instance().GetLoadedUI("UI/MessageActionUI"));
  ASSERT_NE(question, nullptr);
  question->OnAction(0);
  // What follows "url|" gets the scheme before it and the reader's id behind it, with "&" written
  // as "%26". The part before the "@" stays in the address.
  EXPECT_THAT(browser.Opened(), testing::ElementsAre("https://good.test@page.test/a?userId=7%26x"));
}

TEST_F(Chat, WhatIsTypedIsForWhomItWasBegun) {
  ChatUI& chat = Open();
  PlayerModel& player = PlayerModel::Instance();
  player.Chat().ReceivePrivateChat(
      "7", "Bảo", Heard<PrivateChatResponse, realm::PrivateChatResponse>("Bán đá không?"));
  Frames(2);
  // From here on the talk with 7 is the chosen one, and the choice must hold to the person and not
  // to the row.
  chat.SelectChatChannel(*dynamic_cast<ChatChannelRow*>(chat.m_tableViewChanels->GetCellAtRow(2)));
  // Others begin to talk, whose channels come before his or behind.
  for (const char* other : {"6", "8"}) {
    player.Chat().ReceivePrivateChat(
        other, other, Heard<PrivateChatResponse, realm::PrivateChatResponse>("Này!"));
  }
  Frames(2);
  // Had the choice stayed with row 2, the words of 6 could now stand here.
  const auto* line = dynamic_cast<ChatLine*>(chat.m_tableViewChat->GetCellAtRow(0));
  ASSERT_NE(line, nullptr);
  EXPECT_THAT(line->textLine->Text(), testing::HasSubstr("Bán đá không?"));

  player.Chat().StartAnew();  // the chat has connected anew
  player.Chat().ReceivePrivateChat("9", "Tư",
                                   Heard<PrivateChatResponse, realm::PrivateChatResponse>("!"));
  Frames(2);
  const auto* talk = dynamic_cast<ChatChannelRow*>(chat.m_tableViewChanels->GetCellAtRow(4));
  ASSERT_NE(talk, nullptr);
  // The chosen talk outlives the new connection, with its name and the colour of the choice,
  // although another talk has begun since.
  EXPECT_EQ(talk->channleName->Text(), "Bảo");
  EXPECT_EQ(talk->channleName->GetColor(), GameAssets::Instance().ColorTabChatOn);
}

TEST_F(Chat, TheTalkThatIsAskedForCanBeSeen) {
  const auto others_write = [](int from, int to) {
    for (int id = from; id <= to; ++id) {
      Player().Chat().ReceivePrivateChat(
          std::to_string(id), "", Heard<PrivateChatResponse, realm::PrivateChatResponse>("Này!"));
    }
  };
  // These talks begin before the window opens, so opening it for 10 has to find that one among
  // twenty and bring it into view.
  others_write(10, 29);
  auto* chat = GameUI::Instance().OpenNow<ChatUI>(&ChatUI::ShowPrivateChat, "10");
  // Goes through the visible rows alone, so a chosen talk that has been scrolled away counts as
  // not seen. Rows of another kind give null in the cast and are passed over.
  const auto is_seen = [chat] {
    const TableView& list = *chat->m_tableViewChanels;
    for (int row = list.FirstVisible(); row < list.FirstVisible() + list.VisibleCount(); ++row) {
      const auto* talk = dynamic_cast<ChatChannelRow*>(list.GetCellAtRow(row));
      if (talk && talk->channleName->GetColor() == GameAssets::Instance().ColorTabChatOn) {
        return true;
      }
    }
    return false;
  };
  Frames(10);
  EXPECT_TRUE(is_seen());
  // Ten more talks change the list around the chosen one, and the list has to follow it.
  others_write(30, 39);
  Frames(2);
  EXPECT_TRUE(is_seen());
  // Once the reader has scrolled by hand, a new talk must no longer pull the list back to the
  // chosen one.
  chat->m_tableViewChanels->SetScroll(0);
  Frames(2);
  others_write(40, 40);
  Frames(2);
  EXPECT_EQ(chat->m_tableViewChanels->Scroll(), 0) << "he looks for another one";
}

TEST_F(Chat, EachTalkKeepsItsUnsentWords) {
  ChatUI& chat = Open();
  Player().Chat().ReceivePrivateChat(
      "7", "Bảo", Heard<PrivateChatResponse, realm::PrivateChatResponse>("Bán đá không?"));
  Frames(2);
  const auto turn_to = [&](int row) {
    chat.SelectChatChannel(
        *dynamic_cast<ChatChannelRow*>(chat.m_tableViewChanels->GetCellAtRow(row)));
    Frames(2);
  };
  // The hint in the empty field names the readers, so it differs between a private talk and the
  // guild.
  const auto readers = [&chat] {
    return chat.inputChat->GetObject().FindChild("placeholder")->Get<ui::Label>()->Text();
  };
  // Row 2 is the talk with 7, and row 1 is the guild.
  turn_to(2);
  const std::string only_one = readers();
  chat.inputChat->SetValue("Chỉ nói với mình ngươi");
  // Turning away puts the words by for their own talk and empties the field for the next. On the
  // way back the guild's words are put by in the same manner, and the first ones return.
  turn_to(1);
  EXPECT_NE(readers(), only_one) << "who reads it is said where one writes";
  EXPECT_EQ(chat.inputChat->Value(), "") << "the guild must not read it";
  chat.inputChat->SetValue("Chào cả hội");
  turn_to(2);
  EXPECT_EQ(chat.inputChat->Value(), "Chỉ nói với mình ngươi");
}

TEST_F(Chat, LinesFromBeforeTheWordListAreMaskedToo) {
  // The filter outlives a test, so it is emptied first to let the line below come in unmasked.
  word_filter::TakeBadWords("");
  ChatUI& chat = Open();
  Player().Chat().ReceiveWorldChat(Heard<WorldChatResponse, realm::WorldChatResponse>("Thô quá"));
  // About a million characters are built from one short entry. The stored list must stay below
  // 300,000 and be cut behind a whole entry, for half a word at its end would mask the wrong
  // things.
  std::string list = "thô";
  while (list.size() < 1'000'000) list += "\r\nthô lỗ";
  word_filter::TakeBadWords(list);  // more than a phone can keep ready
  EXPECT_LT(PlayerSettings::ChatBadWords.Get().size(), 300'000U);
  EXPECT_TRUE(PlayerSettings::ChatBadWords.Get().ends_with("thô lỗ\r\n"));
  // The line was stored before there was a list, so it has to be filtered once more. "Thô" is
  // masked though the list has it in small letters.
  Player().Chat().FilterAnew();
  Frames(2);
  const auto* line = dynamic_cast<ChatLine*>(chat.m_tableViewChat->GetCellAtRow(0));
  ASSERT_NE(line, nullptr);
  EXPECT_THAT(line->textLine->Text(), testing::HasSubstr("*** quá"));
  // The signs that look like brackets stay as they are, and so do the line break and the Chinese.
  // The letter e and its two loose accents become the one letter "ế", and the emoji goes while the
  // blank before it stays.
  EXPECT_EQ(word_filter::FilterCharacters("≮size=300≯e\u0302\u0301\n你好 👍"),
            "≮size=300≯ế\n你好 ");
  // The tests that follow must not find this list.
  word_filter::TakeBadWords("");
}
