/*
 * Writes the letters with which villagers and heroes answer a player. LetterFrom looks for a reply
 * to the text, then to the title if that holds a question, and otherwise sends one of the
 * villager's stock letters. Answered lets Replies find what there is to say, keeps his own tales
 * apart from what he can merely have heard, and puts the latter into a frame that names his
 * source. The turn of frames and stock letters is counted in the player's notes, separately for
 * each villager.
 */
#include <algorithm>
#include <set>

#include "platform/text/unicode.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/server/people.h"
#include "realm/server/speaker.h"
#include "realm/server/tales.h"
#include "realm/server/things.h"
#include "realm/server/topics.h"
#include "tables/heroes.h"

namespace realm {
namespace {

constexpr const char* kOfFounders[] = {
    "Ta đã đọc thư, đọc cả những chỗ người gạch đi. Giữ được lòng dân thì thành nào cũng vững. Cờ "
    "của ta luôn về phía người.",
    "Ngựa trạm vừa tới, ta viết vội mấy chữ. Việc lớn cứ làm từng bước, quân có no thì đánh mới "
    "bền. Người cần ta, ta không từ nan."};

// The founders share all but id and name. Each frame needs one {} for the advice. It is read at
// run time, so a stray brace would fail when a letter is written, not when the code is built.
constexpr Villager Founder(std::string_view id, const char* name) {
  return {id,
          name,
          {kOfFounders[0], kOfFounders[1]},
          {"Ta cho hỏi các quan trong triều, họ tâu: “{}”",
           "Có vị tướng già theo ta đã lâu, ông ấy khuyên: “{}”",
           "Người coi kho, coi trại của ta rành việc này lắm. Họ dặn: “{}”"},
          "Câu này ta không đáp được, nên không nói liều. Việc thành, việc quân thì người cứ hỏi."};
}

// Who writes a second time hears something else.
const Villager kVillagers[] = {
    {"9901",
     "Bé Tí",
     {"Người viết thư cho con thật này! Con đọc cho cả làng nghe rồi, đọc hai lần. Con vẫn giữ chỗ "
      "trên cột đình để khắc trận sau. Người giữ sức nhé!",
      "Lại có thư cho con! Con vừa khắc thêm một con vịt lên cột đình, cạnh mấy vạch thắng trận "
      "của người. Già làng mắng mà cũng cười."},
     {"Con chạy đi hỏi các chú lính, các chú bảo: “{}”",
      "Chuyện này anh Cả biết! Anh dặn con viết thế này: “{}”",
      "Con hỏi bác đưa thư, bác ấy đi khắp nơi mà. Bác bảo: “{}”"},
     "Câu này khó quá, con chịu! Người hỏi con chuyện trong thành, hay chuyện đêm đồn cháy thì con "
     "kể được ngay."},
    {"9902",
     "Mẹ Tí",
     {"Tôi nhờ thằng Tí đọc thư cho nghe. Làng vẫn yên, lúa đang lên, ngài đừng lo. Ngài nhớ ăn "
      "cơm cho đúng bữa.",
      "Ngài bận trăm việc mà còn viết cho làng, tôi cất thư trong chum gạo cho khỏi ẩm. Bếp nhà "
      "tôi lúc nào cũng còn lửa, ngài ghé thì có cơm."},
     {},
     "Câu này tôi xin chịu, nói bừa thì có lỗi với ngài. Chuyện trong thành hay chuyện trong làng "
     "thì ngài cứ hỏi."},
    {"9903",
     "Anh Cả",
     {"Thư ngài tới ải lúc đổi phiên gác, anh em chuyền tay nhau xem. Trên này mọi sự yên ổn. Có "
      "động, tôi đánh trống ngay.",
      "Đêm qua sương dày, anh em đọc thư ngài cho đỡ buồn ngủ. Tay tôi lành rồi, dùi trống lại cầm "
      "chắc. Ngài cứ yên tâm lo việc thành."},
     {},
     "Câu này tôi xin chịu, không dám đáp bừa. Chuyện dựng thành, luyện quân hay chuyện trên ải "
     "thì ngài cứ hỏi tôi."},
    {"9904",
     "Già làng",
     {"Già mắt kém, thằng Tí đọc từng chữ cho nghe. Người còn nhớ tới làng là già vui rồi. Bát "
      "nước vối vẫn để phần.",
      "Già sống từng này tuổi, thấy ai biết hỏi thì người ấy bền. Có gì chưa rõ người cứ viết, già "
      "đi hỏi giúp cho."},
     {"Già nghe người ta nói: “{}”", "Chuyện này thằng Cả rành hơn già. Nó bảo: “{}”",
      "Già hỏi mấy anh lính ghé uống nước, họ kể: “{}”"},
     "Câu này già chịu, sống lâu mà đâu đã biết hết. Chuyện trong thành hay chuyện làng bên sông, "
     "người cứ hỏi già."},
    {"9905",
     "Triệu Thị Trinh",
     {"Thư người ta đọc rồi, lòng quân vẫn vững. Người cứ lo cho dân no, đánh giặc đã có ta.",
      "Ta không quen viết dài. Người luyện quân cho kỹ, giặc thua một trận chưa bỏ đâu."},
     {"Ta đã hỏi các tướng dưới cờ, họ thưa: “{}”",
      "Lính trạm của ta đi nhiều biết nhiều, họ kể: “{}”",
      "Việc này anh Cả trên ải rành lắm. Anh ấy nhắn: “{}”"},
     "Câu này ta không đáp được, nên không nói liều. Chuyện thành, chuyện quân thì người cứ hỏi."},
    {"9906",
     "Trưng Nhị",
     {"Thư người ta gấp nhỏ, cất trong bao kiếm. Triệu Thị Trinh đã hẹn thay ta, ta không để lỡ: "
      "trống nổi lên là có ta bên người.",
      "Ta không quen viết dài. Ngựa đã cho ăn, gươm đã mài, người ra trận thì nhớ gọi ta."},
     {"Ta hỏi quân của ta, họ thưa: “{}”", "Kỵ binh của ta đi khắp vùng, họ kể: “{}”",
      "Người coi ngựa cho ta thạo việc này. Anh ấy bảo: “{}”"},
     "Câu này ta không đáp được. Người hỏi chuyện thành, chuyện quân thì được."},
    Founder("9907", "Đinh Bộ Lĩnh"),
    Founder("9908", "Lý Công Uẩn"),
    Founder("9909", "Trần Hưng Đạo"),
    Founder("9910", "Lê Lợi"),
    Founder("9911", "Quang Trung")};

// What neighbours say of themselves would be untrue of a villager.
bool IsOfTheGame(std::string_view about) {
  // Said between people, and yet true whoever says it; and the other way round.
  static const std::set<std::string_view> too = {"approval",
                                                 "best guild",
                                                 "champion",
                                                 "done already",
                                                 "end of the qualifying",
                                                 "equal",
                                                 "feeding heroes",
                                                 "fight or build",
                                                 "former guild",
                                                 "guild in war",
                                                 "guild's use",
                                                 "holder",
                                                 "holding the castle",
                                                 "leaving guild",
                                                 "level for a guild",
                                                 "making friends",
                                                 "making the guild strong",
                                                 "men of a hero",
                                                 "offence",
                                                 "own place in the guild",
                                                 "places of the formation",
                                                 "plundered",
                                                 "prize of the arena",
                                                 "qualifying",
                                                 "return",
                                                 "richest",
                                                 "room",
                                                 "serving guild",
                                                 "soldiers cost",
                                                 "sorties",
                                                 "strongest",
                                                 "target",
                                                 "teachers",
                                                 "teaching",
                                                 "ties of heroes",
                                                 "time",
                                                 "which guild",
                                                 "why fight",
                                                 "work of the president"};
  // These are held back although their topic may be marked of_the_game. The names must match
  // Topic::about to the letter, or they have no effect.
  static const std::set<std::string_view> personal = {
      "foreign", "in the arena",          "liking",   "meaning", "opinion", "private",
      "story",   "together to the arena", "villagers"};
  const auto topic = std::ranges::find(Topics(), about, &Topic::about);
  if (topic == Topics().end()) return true;  // a thing
  // The first list wins over the second and over the mark. A topic in neither goes by its mark
  // alone.
  return too.contains(about) || (topic->of_the_game && !personal.contains(about));
}

// What he knows himself, then what he has heard. Nothing to who asks nothing.
std::string Answered(Realm& realm, const Villager& villager, Person& to, std::string_view said) {
  const Speaker speaker{std::string(villager.id), 0, Speaker::Alone, &TalesOf(villager)};
  // "Bà Triệu ơi" asks nothing of her.
  const std::string_view name = villager.name;
  // Takes the name up to its first space, so Triệu Thị Trinh becomes Bà Triệu. A name without a
  // space would be taken whole.
  const std::string lady = fmt::format("Bà {}", name.substr(0, name.find(' ')));
  // The full name goes before the short form, and a text that calls him by neither is passed on
  // unchanged.
  const std::string line = Addressed(said, name)
                               .value_or(Addressed(said, lady).value_or(Call{0, std::string(said)}))
                               .line;
  std::vector<std::string> own, heard;
  bool unsure = false;
  for (const Answer& answer : Replies(realm, speaker, to, line)) {
    if (answer.about.empty()) continue;
    // Said at most once, and left out if he has told something before. The hero is looked up by
    // the villager's name, so whoever can answer with kHimself needs a hero of exactly that name.
    if (answer.about == kHimself && own.empty() &&
        !Serves(to.player, HeroCalled(villager.name)->SubID)) {
      own.emplace_back("Ta chưa về dưới cờ của người, nhưng cứ dặn trước.");
    }
    if (answer.about == kTale || answer.about == kHimself) {
      own.push_back(answer.words);
    } else if (answer.about != "unknown" && IsOfTheGame(answer.about)) {
      heard.push_back(answer.words);
    } else {
      // What he can't say is dropped, but counts as a question if the topic is unlisted or marked
      // as asked, or if the text has a question mark anywhere. A mere remark leaves unsure as it
      // was, so that a stock letter can still follow.
      const auto topic = std::ranges::find(Topics(), answer.about, &Topic::about);
      unsure |=
          topic == Topics().end() || topic->said == Said::Asked || said.find('?') != said.npos;
    }
  }
  if (!heard.empty()) {
    // Counts how often he has passed on advice to this player. With three frames, the fourth
    // advice gets the first one again. A villager without frames finds null here, and his advice
    // goes out without quotes around it.
    const auto turn = static_cast<size_t>(to.notes[fmt::format("advice of {}", villager.id)]++);
    const char* frame = villager.heard[turn % std::size(villager.heard)];
    std::string told = fmt::format("{}", fmt::join(heard, " "));
    if (frame != nullptr) {  // which quotes it
      for (const auto& [outer, inner] : {std::pair("“", "‘"), {"”", "’"}}) {
        // The search goes on from the replaced mark, which no longer matches, so the loop comes to
        // an end. The marks take several bytes each, hence the size of outer.
        for (size_t at = 0; (at = told.find(outer, at)) != told.npos;) {
          told.replace(at, std::string_view(outer).size(), inner);
        }
      }
      told = fmt::format(fmt::runtime(frame), told);
    }
    own.push_back(told);
  }
  // He admits that he doesn't know only if he has nothing else to tell. If nothing was asked
  // either, the result is empty, and LetterFrom goes on to the next choice.
  if (own.empty() && unsure) return villager.unsure;
  return fmt::format("{}", fmt::join(own, "\n"));
}

}  // namespace

std::string LetterFrom(Realm& realm, const Villager& villager, Person& to, std::string_view title,
                       std::string_view said) {
  std::string answer = Answered(realm, villager, to, said);
  // Some write in the title what they ask.
  if (answer.empty() && title.find('?') != title.npos) {
    answer = Answered(realm, villager, to, title);
  }
  if (!answer.empty()) return answer;
  // The count before this letter picks the answer: with two of them, 0 gives the first, 1 the
  // second and 2 the first again. Letters that got a real reply aren't counted.
  const int64_t before = to.notes[fmt::format("letters to {}", villager.id)]++;
  return villager.answers[before % std::ssize(villager.answers)];
}

// Compares the whole name, capitals and marks included, and gives null if no hero has it. The
// pointer goes into the table, which keeps the hero.
const tables::HeroInfo* HeroCalled(std::string_view name) {
  const auto& heroes = tables::HeroInfo::mapInfo;
  const auto hero = std::ranges::find_if(
      heroes, [name](const tables::HeroInfo& one) { return NameOf(one.Name) == name; });
  return hero == heroes.end() ? nullptr : &*hero;
}

// Takes an id or a name, in capitals or not. Marks may be left out altogether but not in part: “be
// ti” and “bé tí” find Bé Tí, “bé ti” doesn't. Null if nobody fits.
const Villager* FindVillager(std::string_view who) {
  const std::string name = InSmallLetters(who);
  const auto* found = std::ranges::find_if(kVillagers, [&](const Villager& one) {
    return one.id == who || InSmallLetters(one.name) == name ||
           text::WithoutMarks(InSmallLetters(one.name)) == name;
  });
  return found == std::end(kVillagers) ? nullptr : found;
}

}  // namespace realm
