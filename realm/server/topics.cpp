/*
 * Gathers what can be said and answered into one list, and spells out the short notation in which
 * phrases are written. Topics() builds the list once, from functions that each return one part of
 * it, and marks every topic of a part with that part's flag. While a part builds its topics, each
 * string of phrases goes through Phrases, which first puts words for the names of groups and then
 * works out every combination. What comes out is plain phrases, one string for each way of saying
 * it, so nothing downstream needs to know of slashes, "&" or groups.
 */
#include "realm/server/topics.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "realm/server/topics/parts.h"

namespace realm {

// With the words for which each name stands. Who holds another name stands before it.
static std::string WithGroups(std::string_view listed) {
  // The order matters, because the names are replaced from first to last in a single pass.
  // SOLDIERS brings in KINDS, which is still to come and so is replaced in its turn. If KINDS
  // stood first, the one that SOLDIERS brings would stay in the phrase as a word.
  constexpr std::pair<std::string_view, std::string_view> kGroups[] = {
      {"SOLDIERS", "dân_binh/KINDS/voi/ngựa"},
      {"KINDS", "bộ_binh/kỵ_binh/cung_thủ/tượng_binh/đao_binh"},
      {"WARS", "thanh_đàm/cổ_loa/võ_đài/bình_loạn"},
      {"LANDS", "hoa_lư/thăng_long/thiên_trường/lam_sơn/tây_sơn"},
      {"LEVELS", "2/3/4/5/6/7/8/9/10/11/12"},
      {"CHIEF", "lĩnh/boss/trùm"},
      {"YOU", "bạn/bà/cô/nàng"}};  // who may be a lady
  std::string whole(listed);
  for (const auto& [name, words] : kGroups) {
    // Steps over the words just put in, so they are not searched again for the same name.
    // "KINDS/voi" becomes "bộ_binh/kỵ_binh/cung_thủ/tượng_binh/đao_binh/voi": the slashes of the
    // group join those around it, so a name can stand wherever a single word can.
    for (size_t at = 0; (at = whole.find(name, at)) != whole.npos; at += words.size()) {
      whole.replace(at, name.size(), words);
    }
  }
  return whole;
}

// Cuts the text at ", ", then each phrase at its spaces and each word at its slashes, multiplying
// the choices as it goes. "~", "_", "$" and "!" have no meaning here and stay in the phrases as
// written, for whoever compares them with a line. An empty text gives no phrases.
Phrases::Phrases(std::string_view written) {
  const std::string whole = WithGroups(written);
  // All the views below point into whole, which must therefore stay alive and unchanged until the
  // end.
  std::string_view listed = whole;
  constexpr std::string_view kBetween = ", ", kEither = " & ";
  while (!listed.empty()) {
    const size_t end = std::min(listed.find(kBetween), listed.size());
    std::string_view phrase = listed.substr(0, end);
    // The last phrase has no ", " after it, so end is already the full length. Without the limit,
    // remove_prefix would be asked for more than is left, which is undefined. The same holds for
    // the slash and the space below.
    listed.remove_prefix(std::min(end + kBetween.size(), listed.size()));
    // "võ đài & thưởng" becomes "võ đài ~ thưởng" and "thưởng ~ võ đài". Slashes in either half
    // are left to the inner Phrases, which spells them out for each order.
    if (const size_t both = phrase.find(kEither); both != phrase.npos) {
      const std::string_view one = phrase.substr(0, both),
                             other = phrase.substr(both + kEither.size());
      for (const auto& [first, then] : {std::pair(one, other), {other, one}}) {
        // Calls this constructor again with one " & " fewer, so it comes to an end. The names of
        // groups are gone by now, and looking for them a second time changes nothing.
        const Phrases ordered(fmt::format("{} ~ {}", first, then));
        insert(this->end(), ordered.begin(), ordered.end());
      }
      // Both orders are already in the list. Going on would take "&" for a word of the phrase.
      continue;
    }
    // "^" is set aside so that it goes before every choice of the first word: "^tại/vì sao$" gives
    // "^tại sao$" and "^vì sao$". Left in place, it would stick to "tại" alone.
    const std::string begins = phrase.starts_with('^') ? "^" : "";
    phrase.remove_prefix(begins.size());
    std::vector<std::string> spoken = {begins};
    while (!phrase.empty()) {
      const size_t space = std::min(phrase.find(' '), phrase.size());
      std::vector<std::string> longer;
      // Words must be parted by exactly one space. Two in a row make an empty word, for which this
      // loop adds nothing to longer, and the whole phrase is lost with it.
      for (std::string_view words = phrase.substr(0, space); !words.empty();) {
        const size_t slash = std::min(words.find('/'), words.size());
        for (const std::string& begun : spoken) {
          // Each choice is added to everything begun so far. "được/sẽ xem/thấy/cưỡi voi" grows
          // from 2 beginnings to 2 x 3 = 6, and "voi" keeps it at 6. Only before the first word is
          // begun equal to begins, and then no space is put in, so "^" touches its word.
          longer.push_back(begun + (begun == begins ? "" : " ") +
                           std::string(words.substr(0, slash)));
        }
        words.remove_prefix(std::min(slash + 1, words.size()));
      }
      spoken = std::move(longer);
      phrase.remove_prefix(std::min(space + 1, phrase.size()));
    }
    insert(this->end(), spoken.begin(), spoken.end());
  }
}

const std::vector<Topic>& Topics() {
  // Built at the first call and kept until the program ends, so callers may hold on to the
  // reference and to the topics in it. The language sees to it that threads calling at once wait
  // for a single build.
  static const std::vector<Topic> all = [] {
    std::vector<Topic> heard;
    // The parts are joined in this order, and each keeps its own order inside. Castle comes last
    // because its list ends with the broad topics meant for what nothing else has heard; a part
    // added after it would stand behind those. The flag belongs to the whole part, so a topic that
    // differs from its neighbours in this must move to another part.
    constexpr std::pair<std::vector<Topic> (*)(), bool> kParts[] = {
        {topics::Himself, false}, {topics::OwnArmy, true},  {topics::SmallTalk, false},
        {topics::Company, false}, {topics::Fights, true},   {topics::Remarks, false},
        {topics::Heroes, true},   {topics::Everyday, true}, {topics::Wars, true},
        {topics::Castle, true}};
    for (const auto& [part, of_the_game] : kParts) {
      for (Topic& topic : part()) {
        // Overwrites whatever the part has set, so setting of_the_game in a topic itself has no
        // effect.
        topic.of_the_game = of_the_game;
        // The part's vector is a temporary that lives until this loop ends, so its topics can be
        // moved out rather than copied.
        heard.push_back(std::move(topic));
      }
    }
    return heard;
  }();
  return all;
}

}  // namespace realm
