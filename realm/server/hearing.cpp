/*
 * Turns what a player typed into words that can be compared, and looks for phrases among them.
 * WordsOf does the reading: it replaces signs, spells out short forms, joins some pairs and notes
 * whether the whole text was written without marks. Holds compares phrases with it word by word
 * through IsHeardAs, and the phrases themselves go through WordsOf too, so both sides have the
 * same form. AsYoungsterSays works on the raw text, WithoutCourtesy on the finished words.
 */
#include "realm/server/hearing.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <map>
#include <span>
#include <utility>

#include "platform/text/unicode.h"

namespace realm {

// What players shorten.
static std::string_view InFull(std::string_view word) {
  // WordsOf reads each full form again and looks up its words here, so no full form may contain a
  // key that leads back to itself, or the reading would never end.
  static const std::map<std::string_view, std::string_view> words = {
      {"b", "bạn"},       {"ng", "người"},   {"tui", "tôi"},     {"mik", "mình"},
      {"trc", "trước"},   {"ms", "mới"},     {"pải", "phải"},    {"pai", "phải"},
      {"đag", "đang"},    {"dag", "đang"},   {"bjo", "bây giờ"}, {"wa", "quá"},
      {"ko", "không"},    {"k", "không"},    {"hok", "không"},   {"khum", "không"},
      {"j", "gì"},        {"đc", "được"},    {"dc", "được"},     {"mk", "mình"},
      {"ntn", "thế nào"}, {"bh", "bao giờ"}, {"h", "giờ"},       {"mn", "mọi người"},
      {"kb", "kết bạn"},  {"vs", "với"},     {"lm", "làm"},      {"lv", "cấp"},
      {"lvl", "cấp"},     {"level", "cấp"},  {"up", "nâng"},     {"r", "rồi"},
      {"bang", "hội"},    {"clan", "hội"},   {"guild", "hội"},   {"onl", "online"},
      {"nhju", "nhiều"}};
  const auto found = words.find(word);
  return found == words.end() ? std::string_view() : found->second;
}

// Signs that say something: what they say stands in their place.
static std::string WithoutSigns(std::string said) {
  // The text is in lower case by now, which is why ":D" is listed as ":d". The spaces around each
  // meaning keep it apart from a word that touches the sign.
  constexpr std::pair<std::string_view, std::string_view> kSigns[] = {
      {":)", " haha "}, {"=)", " haha "}, {":d", " haha "}, {"^^", " haha "},
      {"😂", " haha "}, {"🤣", " haha "}, {"😄", " haha "}, {":(", " huhu "},
      {"=(", " huhu "}, {"😭", " huhu "}, {"😢", " huhu "}, {"<3", " luv "},
      {"❤", " luv "},   {"😍", " luv "},  {"👍", " ok "},   {"👋", " hello "}};
  for (const auto& [sign, meant] : kSigns) {
    // The search goes on from the start of what was put in, which ends only because no meaning
    // contains a sign.
    for (size_t at = 0; (at = said.find(sign, at)) != said.npos;) {
      said.replace(at, sign.size(), meant);
    }
  }
  return said;
}

// Letters of other scripts.
static bool IsForeign(char32_t code) {
  // The first range begins right after the combining marks, and the gap between the two leaves out
  // further Latin letters and general punctuation.
  return (code >= 0x370 && code < 0x1E00) || (code >= 0x3040 && code < 0xD800);
}

// Where players take two words for what others say in one.
static void ShortenPairs(std::vector<Word>& words) {
  struct Pair {
    std::string first, second, meant;
  };
  static const Pair kPairs[] = {{text::Decompose("nâng"), text::Decompose("cấp"), "nâng"},
                                {text::Decompose("xây"), text::Decompose("dựng"), "xây"},
                                {text::Decompose("công"), text::Decompose("trình"), "nhà"},
                                {text::Decompose("tòa"), text::Decompose("nhà"), "nhà"},
                                {text::Decompose("ngả"), text::Decompose("đường"), "ngả"}};
  const auto is = [](const Word& said, const std::string& known) {
    // A word without marks fits too, but one with other marks doesn't: "nang cap" is joined, "nặng
    // cấp" is not.
    return said.written == known ||
           (said.written == said.plain && said.plain == text::WithoutMarks(known));
  };
  for (size_t i = 0; i + 1 < words.size(); ++i) {
    for (const auto& [first, second, meant] : kPairs) {
      if (!is(words[i], first) || !is(words[i + 1], second)) continue;
      // The joined word keeps marks only if the first one had them. WordsOf later judges by this
      // whether the writer uses marks at all.
      const bool has_marks = words[i].written != words[i].plain;
      words[i].plain = text::WithoutMarks(meant);
      words[i].written = has_marks ? text::Decompose(meant) : words[i].plain;
      words.erase(words.begin() + static_cast<ptrdiff_t>(i) + 1);
      break;
    }
  }
}

// Marks go only into written, so "hỏi" has the plain form "hoi". Text without letters or digits
// gives no words.
std::vector<Word> WordsOf(std::string_view said) {
  const std::string letters = WithoutSigns(text::Lower(text::Decompose(said)));
  std::vector<Word> words;
  Word word;
  const auto end = [&] {
    std::string_view full = InFull(word.written);
    // At the beginning "bn" calls somebody, later it asks how many.
    if (word.written == "bn") full = words.empty() ? "bạn" : "bao nhiêu";
    if (!full.empty()) {
      // A short form can become several words, as "bh" does. They are flagged because their marks
      // are ours and not the writer's.
      for (Word& one : WordsOf(full)) words.push_back({one.written, one.plain, true});
    } else if (!word.written.empty()) {
      words.push_back(word);
    }
    word = {};
  };
  for (size_t at = 0; at < letters.size();) {
    const size_t from = at;
    const char32_t code = text::Next(letters, at);
    constexpr char32_t kFirstMark = 0x300, kLastMark = 0x36F, kCrossedD = 0x111;
    const bool mark = code >= kFirstMark && code <= kLastMark;
    const bool letter = (code >= 'a' && code <= 'z') || (code >= '0' && code <= '9');
    // The crossed d doesn't decompose into a letter and a mark, so it needs its own case to become
    // a plain "d".
    if (mark || letter || code == kCrossedD) {
      word.written += letters.substr(from, at - from);
      if (!mark) word.plain += letter ? static_cast<char>(code) : 'd';
    } else if (IsForeign(code)) {
      // Assigned and not appended, so that a run of foreign letters stays one word.
      word.written = word.plain = "foreign";
    } else {
      end();
    }
  }
  end();
  // Comes after short forms are spelled out, so that "up lv" becomes "nâng cấp" and then "nâng".
  ShortenPairs(words);
  // One mark anywhere shows that the writer uses them, and then no word is bare. Spelled-out words
  // don't count: in "ko biet" the word "biet" is still bare.
  const bool bare = std::ranges::none_of(
      words, [](const Word& one) { return !one.in_full && one.written != one.plain; });
  for (Word& one : words) one.bare = bare && !one.in_full;
  return words;
}

// The two sides aren't equal: a known "bạn" accepts a said "bác", but a known "bác" doesn't accept
// "bạn".
bool IsHeardAs(const Word& said, const Word& known) {
  static const std::vector<Word> you = WordsOf("bạn bác anh ngài chị chú ông cậu mày cụ ngươi cô");
  constexpr ptrdiff_t kClearWithoutMarks = 4;
  if (said.written == known.written || (said.bare && said.plain == known.plain)) return true;
  // "Mình" is what one calls himself, and "em" whoever is young.
  static const std::vector<Word> own = WordsOf("mình tôi em cháu");
  // Each pair is the place of a known word in own and the first place that may stand for it:
  // "mình" also accepts "tôi", "em" and "cháu", while "em" accepts only "cháu".
  for (const auto& [called, from] : {std::pair(0, 1), {2, 3}}) {
    if (known.written != own[called].written) continue;
    return std::ranges::any_of(std::span(own).subspan(from), [&](const Word& one) {
      return said.written == one.written || (said.bare && said.plain == one.plain);
    });
  }
  if (known.written != you[0].written) return false;
  return std::ranges::any_of(you, [&](const Word& one) {
    // Only the first four of the list are recognised without marks. A bare "co" may be "có" as
    // well as "cô", so it isn't taken for a form of address. The order of the list therefore
    // matters.
    return said.written == one.written ||
           (said.bare && said.plain == one.plain && &one - you.data() < kClearWithoutMarks);
  });
}

// Of a phrase that is looked for again and again.
static const std::vector<Word>& KnownWords(std::string_view phrase) {
  // Entries of a map stay where they are when others are added, so the references handed out
  // remain valid. Nothing is ever removed, so this suits a fixed set of phrases and not what
  // players type.
  static std::map<std::string, std::vector<Word>, std::less<>> known;
  const auto found = known.find(phrase);
  return found != known.end() ? found->second
                              : known.emplace(phrase, WordsOf(phrase)).first->second;
}

// In a phrase "^" ties it to the beginning, "$" to the end, "~" allows any words in between, and a
// final "!" refuses text written without marks. WordsOf drops these signs, since they are no
// letters.
bool Holds(const std::vector<Word>& said, std::string_view phrase) {
  if (phrase.ends_with('!') && std::ranges::any_of(said, &Word::bare)) return false;
  if (const size_t gap = phrase.find('~'); gap != phrase.npos) {
    const std::vector<Word>& before = KnownWords(phrase.substr(0, gap));
    const auto found = std::ranges::search(said, before, IsHeardAs);
    if (phrase.starts_with('^') && found.begin() != said.begin()) return false;
    // The rest is looked for only behind the first part, and brings its own "$" or "!" along.
    return !found.empty() && Holds({found.end(), said.end()}, phrase.substr(gap + 1));
  }
  const bool begins = phrase.starts_with('^'), ends = phrase.ends_with('$');
  const std::vector<Word>& known = KnownWords(phrase);
  // Must come before last is computed, which would otherwise lie before the beginning.
  if (known.size() > said.size()) return false;
  const auto first = said.begin(), last = said.end() - std::ssize(known);
  // The arguments are swapped because IsHeardAs wants the said word first.
  if (begins && !std::equal(known.begin(), known.end(), first,
                            [](const Word& a, const Word& b) { return IsHeardAs(b, a); })) {
    return false;
  }
  if (begins && !ends) return true;
  if (begins) return first == last;
  // With "$" the search starts where just the last words fit, so no earlier place can match.
  return !std::ranges::search(ends ? last : first, said.end(), known.begin(), known.end(),
                              IsHeardAs)
              .empty();
}
bool HoldsOne(const std::vector<Word>& said, const Phrases& phrases) {
  return std::ranges::any_of(phrases, [&](std::string_view phrase) { return Holds(said, phrase); });
}

std::string AsYoungsterSays(std::string_view said) {
  constexpr std::string_view kOwn = "con";
  // Words before "con" that make it a count, an animal or a child. kAfter does the same for the
  // words behind it.
  static const Phrases kBefore =
      "mấy$, nhiêu$, một$, hai$, ba$, bốn$, năm$, mười$, trăm$, nghìn$, ngàn$, các$, những$, đàn$, "
      "nhiều$, thêm$, từng$, mỗi$, cả$, vợ$, mẹ$, trẻ$, đón$, đứa$, có$, là$, nuôi$, mua$";
  static const Phrases kAfter =
      "^voi, ^ngựa, ^trâu, ^vịt, ^vật, ^đường, ^sông, ^số, ^người, ^trai, ^gái, ^cái, ^nhỏ, ^nít, "
      "^mình, ^tôi, ^em, ^anh, ^nào, ^nữa, ^cả, ^này, ^ấy, ^đó, ^dấu";
  std::string meant(said);
  const std::vector<Word> all = WordsOf(said);
  if (std::ranges::any_of(all, &Word::bare)) return meant;  // it may be "còn"
  const auto is_letter = [&meant](size_t at) {
    const auto byte = static_cast<unsigned char>(at < meant.size() ? meant[at] : ' ');
    // Bytes from 0x80 up belong to letters with marks in UTF-8, so they are no edge of a word.
    // Past the end a space is assumed, which is one.
    return std::isalnum(byte) != 0 || byte >= 0x80;
  };
  for (size_t at = 0; at + kOwn.size() <= meant.size(); ++at) {
    const size_t end = at + kOwn.size();
    const bool is_word = text::Lower(meant.substr(at, kOwn.size())) == kOwn && !is_letter(end) &&
                         (at == 0 || !is_letter(at - 1));
    if (!is_word) continue;
    const std::vector<Word> before = WordsOf(std::string_view(meant).substr(0, at));
    // A number in digits counts too, as in "3 con".
    const bool is_counted =
        !before.empty() && std::isdigit(static_cast<unsigned char>(before.back().plain[0])) != 0;
    if (is_counted || HoldsOne(before, kBefore) ||
        HoldsOne(WordsOf(std::string_view(meant).substr(end)), kAfter)) {
      continue;
    }
    meant.replace(at, kOwn.size(), "cháu");
  }
  return meant;
}

std::vector<Word> WithoutCourtesy(std::vector<Word> words) {
  // Each phrase in kCalls has two words, and a new one must as well. Since "bạn" accepts other
  // forms of address, "bác ơi" goes too, but at least one word stays.
  constexpr ptrdiff_t kCall = 2;
  static const Phrases kCalls = "^bạn ơi, ^thưa bạn, ^dạ bạn, ^dạ thưa";
  while (std::ssize(words) > kCall && HoldsOne(words, kCalls)) {
    words.erase(words.begin(), words.begin() + kCall);
  }
  // A bare "a" could be something else, so it is kept.
  if (words.size() > 1 && !words.back().bare && Holds(words, "ạ$")) words.pop_back();
  static const std::vector<Word> known = WordsOf("cho xin hỏi vào");
  constexpr ptrdiff_t kLatest = 4, kLeast = 2;
  if (words.empty() || !(IsHeardAs(words[0], known[0]) || IsHeardAs(words[0], known[1]))) {
    return words;
  }
  // "Hỏi" has to be among the second to fourth words, with two more behind it: "cho mình hỏi hội ở
  // đâu" becomes "hội ở đâu".
  for (ptrdiff_t i = 1; i < kLatest && i + kLeast < std::ssize(words); ++i) {
    const auto at = words.begin() + i;
    // Without marks "hội" sounds like "hỏi": in "cho minh vao hoi voi ban" the request to join
    // would be cut away.
    if (IsHeardAs(*at, known[3])) break;
    if (!IsHeardAs(*at, known[2])) continue;
    words.erase(words.begin(), at + 1);
    break;
  }
  return words;
}

}  // namespace realm
