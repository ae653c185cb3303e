/*
 * Checks that markup in text typed by players survives only in the forms that clients write
 * themselves; elsewhere the letters stay and "<" becomes "‹". The first test hands strings
 * straight to by_players::ChatLine. The second sends similar text through Sync of a mail model and
 * a chat model, to show that the cleaning is done on arrival and depends on who sent it.
 */
#include "protocol/sync/by_players.h"

#include <gtest/gtest.h>

#include "models/mail.h"
#include "protocol/wire/field_writer.h"

namespace {

TEST(ByPlayers, OfAChatLineStaysWhatClientsWriteThemselves) {
  // Equal halves must pass untouched. In the others only the refused tags change: around
  // "<size=99>" the color and i pairs stay, since each is closed. The last row cuts 3000 letters
  // to 128.
  const struct {
    std::string written, kept;
  } cases[] = {
      // What they write.
      {"Xin chào <3", "Xin chào ‹3"},
      {"<color=#FFFF00><i>Tìm đệ tử</i></color>", "<color=#FFFF00><i>Tìm đệ tử</i></color>"},
      {"<link=\"fightscript|2147483647|100077\"><color=#FFC103>[Xem]</color></link> A đánh B",
       "<link=\"fightscript|2147483647|100077\"><color=#FFC103>[Xem]</color></link> A đánh B"},
      {"<link=\"equip|12|3|2|1|-1|5|-1\">[<color=#AF17BFFF>Gươm</color>]</link>",
       "<link=\"equip|12|3|2|1|-1|5|-1\">[<color=#AF17BFFF>Gươm</color>]</link>"},
      // What others could.
      {"a<br>b\nc\rd", "a‹br>b c d"},
      {"<size=400>to", "‹size=400>to"},
      {"<link=\"url|http://x.test\">quà</link>", "‹link=\"url|http://x.test\">quà‹/link>"},
      {"<link=\"100002|Hệ thống\">Hệ thống</link>", "‹link=\"100002|Hệ thống\">Hệ thống‹/link>"},
      {"<link=\"equip|99999999999|1\">x</link>", "‹link=\"equip|99999999999|1\">x‹/link>"},
      {"<link=\"equip|1\">x</link>", "‹link=\"equip|1\">x‹/link>"},
      {"<link=\"equip|1|2|url\">x</link>", "‹link=\"equip|1|2|url\">x‹/link>"},
      {"<link=\"fightscript|15|\">x</link>", "‹link=\"fightscript|15|\">x‹/link>"},
      {"<link=\"fightscript|15|7\"><size=90>x</link>",
       "<link=\"fightscript|15|7\">‹size=90>x</link>"},
      {"<link=\"fightscript|15|7\">never ends", "‹link=\"fightscript|15|7\">never ends"},
      {"<color=#FFFF00><i><size=99>x</i></color>", "<color=#FFFF00><i>‹size=99>x</i></color>"},
      {"<color=#FFFF00><i>", "‹color=#FFFF00>‹i>"},
      {"<color=red>x</color>", "‹color=red>x‹/color>"},
      {std::string(3000, 'x'), std::string(128, 'x')},
  };
  // The kept text goes in again because cleaning has to be stable: a line cleaned twice must equal
  // a line cleaned once.
  for (const auto& [written, kept] : cases) {
    EXPECT_EQ(by_players::ChatLine(written), kept);
    EXPECT_EQ(by_players::ChatLine(kept), kept) << "cleaned again";
  }
}

// Nobody who shows a model has to think of who wrote it.
TEST(ByPlayers, ModelsAreCleanedAsTheyArrive) {
  using models::ChatRecord, models::Gift;
  const auto read = [](auto& object, wire::FieldWriter fields) {
    const wire::Bytes bytes = fields.Take();
    object.Sync(wire::Value(bytes), nullptr);
  };
  for (const char* sender : {"", "100002"}) {
    wire::FieldWriter letter;
    letter.Text(Gift::KEY_TITLE, "<b>a\nb</b>");
    letter.Text(Gift::KEY_DESCRIPTION, "<b>a\nb</b>");
    letter.Text(Gift::KEY_SENDER_NAME, "<b>a\nb</b>");
    // The id travels after the texts whose cleaning depends on it, so the result must not rest on
    // the sender being known first.
    letter.Text(Gift::KEY_SENDER_ID, sender);
    Gift gift;
    read(gift, std::move(letter));
    const bool system = *sender == 0;
    // Title and description differ in the line break: from a player, the title gets a space for it
    // while the description keeps it.
    EXPECT_EQ(gift.Title(), system ? "<b>a\nb</b>" : "‹b>a b‹/b>");
    EXPECT_EQ(gift.Description(), system ? "<b>a\nb</b>" : "‹b>a\nb‹/b>");
    // The name is cleaned in both rounds, whoever the sender is.
    EXPECT_EQ(gift.SenderName(), "‹b>a b‹/b>");
  }
  for (const char* speaker : {"0", "100002"}) {
    wire::FieldWriter line;
    line.Text(ChatRecord::KEY_USER_ID, speaker);
    line.Text(ChatRecord::KEY_CHAT_CONTENT, "<b>a</b>");
    ChatRecord record;
    read(record, std::move(line));
    EXPECT_EQ(record.FillteredContent, record.IsFromSystem() ? "<b>a</b>" : "‹b>a‹/b>");
  }
}

}  // namespace
