/*
 * Tells the asker whom he can fight, who is stronger or weaker than he, and how teacher and pupil
 * find each other. The raid answers first go through TooLow, whose text replaces theirs while the
 * asker's level is too low. The comparisons walk the Neighbours of the asker's server and read the
 * glory in their Index, leaving out the asker or the speaker where naming him would make no sense.
 * Teaching decides between the speaker, another neighbour and the general way through the menus.
 * Nothing here changes a player.
 */
#include <algorithm>

#include "data/rules/buildings.h"
#include "data/rules/features.h"
#include "data/rules/heroes.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/server/facts/facts.h"
#include "realm/server/hearing.h"
#include "realm/server/people.h"
#include "realm/server/things.h"

// How the asker stands among his neighbours.
namespace realm {
namespace {

// Empty when he may fight them.
std::string TooLow(const Talk& talk) {
  // The limit is inclusive: at exactly kFightsFromLevel the result is empty. Callers use that
  // empty string as their permission to go on, so it must not be replaced by a friendly text.
  return talk.asker.player.Game->Level < feature::kFightsFromLevel
             ? fmt::format(
                   "Từ cấp {} mới đánh được thành người khác. Giờ ngài cứ vào Xuất chinh đã.",
                   feature::kFightsFromLevel)
             : "";
}

// Spies are for who has them.
std::string BeforeRaid(const Talk& talk) {
  // Target and Equal have made this check before they call, but BeforeRaid is also a fact of its
  // own and must hold without them.
  if (std::string low = TooLow(talk); !low.empty()) return low;
  return LevelOf(talk.asker.player, DataHelper::building::kSpyCentre) > 0
             ? "Ngài dò thành người ta đã, hơn hẳn thì hãy đánh."
             : "Ngài vào Đối thủ so lực chiến hai bên đã, hơn hẳn thì hãy đánh.";
}

std::string WhomOneCanRaid(const Talk& talk) {
  const std::string low = TooLow(talk);
  return low.empty() ? "Người đang đình chiến thì không đánh được, ngài chọn thành khác. Còn lại "
                       "là xem mình đủ lượt hành quân với quân chưa."
                     : low;
}

std::string WayToRaid(const Talk& talk) {
  const std::string low = TooLow(talk);
  return low.empty() ? "Mở Đối thủ mà chọn, ai lực chiến thấp hơn mình thì đánh. Thắng thì lấy "
                       "được một phần vàng với lương."
                     : low;
}

std::string Target(const Talk& talk) {
  if (std::string low = TooLow(talk); !low.empty()) return low;
  // The speaker's id goes along with the asker, and a null result means that there is nobody to
  // propose.
  const Person* weaker = WeakerNeighbour(talk.realm, talk.asker, talk.speaker.id);
  if (weaker == nullptr) return "Giờ chẳng có ai vừa sức cả, ngài vào Xuất chinh đánh giặc vậy.";
  return fmt::format("{} uy danh kém ngài, lại không đình chiến. {}",
                     weaker->player.Index->UserName, BeforeRaid(talk));
}

// Who is as strong as the asker and can be fought now.
std::string Equal(const Talk& talk) {
  if (std::string low = TooLow(talk); !low.empty()) return low;
  const int32_t own = talk.asker.player.Index->Glory;
  const auto apart = [own](const Person* one) {
    // One side is widened to 64 bits before the subtraction, so that two far-apart int32 values
    // cannot overflow. With own at 1000, neighbours at 900 and 1050 are 100 and 50 apart, and the
    // second is nearer.
    return std::abs(int64_t{one->player.Index->Glory} - own);
  };
  const Person* nearest = nullptr;
  for (const Person* one : Neighbours(talk.realm, talk.asker.server)) {
    // ProtectTo must lie strictly before the clock: a truce that ends at this very moment still
    // protects. The speaker is left out so that he doesn't offer himself.
    const bool can = one != &talk.asker && one->id != talk.speaker.id &&
                     one->player.Index->ProtectTo < talk.realm.Clock();
    // The strict comparison leaves the earlier neighbour in place when two are equally near.
    if (can && (nearest == nullptr || apart(one) < apart(nearest))) nearest = one;
  }
  if (nearest == nullptr) return "Giờ ai cũng đang đình chiến, ngài lên Võ đài mà thử sức.";
  return fmt::format("Ngang sức ngài nhất là {}, uy danh {}. {}", nearest->player.Index->UserName,
                     Grouped(nearest->player.Index->Glory), BeforeRaid(talk));
}

// Who is stronger gives way to nobody.
std::string Challenged(const Talk& talk) {
  const int32_t own = Self(talk).player.Index->Glory, askers = talk.asker.player.Index->Glory;
  // With equal glory he gives way too. Having 1500 against 1200, he boasts of the 300 between
  // them.
  return own > askers
             ? fmt::format(
                   "Ngài cứ thử, uy danh tôi đang hơn ngài {} đấy. Muốn đấu cho vui thì có "
                   "Võ đài.",
                   Grouped(own - askers))
             : "Muốn thử sức thì có Võ đài ngài ạ, còn tôi xin hàng trước.";
}

// How far the asker is from the first place.
std::string WayToFirst(const Talk& talk) {
  const auto all = Neighbours(talk.realm, talk.asker.server);
  // The result is dereferenced at once, so the list must not be empty. Where several share the
  // highest glory, max_element takes the first of them.
  const Person* first = *std::ranges::max_element(
      all, {}, [](const Person* person) { return person->player.Index->Glory; });
  const int32_t own = talk.asker.player.Index->Glory, best = first->player.Index->Glory;
  return first == &talk.asker
             ? "Ngài đang đứng nhất rồi, giờ là giữ cho vững."
             : fmt::format(
                   "Đứng nhất là {}, hơn ngài {} uy danh. Đánh thắng ở Xuất chinh hay ở Đối thủ "
                   "thì được uy danh.",
                   first->id == talk.speaker.id ? "tôi" : first->player.Index->UserName,
                   Grouped(best - own));
}

std::string Strongest(const Talk& talk) {
  const auto all = Neighbours(talk.realm, talk.asker.server);
  const Person* first = *std::ranges::max_element(
      all, {}, [](const Person* person) { return person->player.Index->Glory; });
  // The asker is tested by address and the speaker by id, so that the sentence can say "ngài" or
  // "tôi" in place of a name.
  return first == &talk.asker           ? "ngài"
         : first->id == talk.speaker.id ? "tôi"
                                        : first->player.Index->UserName;
}

// Who is before him, and the next of them.
std::string OwnStrength(const Talk& talk) {
  const auto all = Neighbours(talk.realm, talk.asker.server);
  const int32_t glory = talk.asker.player.Index->Glory;
  const Person* next = nullptr;
  int32_t before = 0;
  for (const Person* one : all) {
    const int32_t other = one->player.Index->Glory;
    // Equal glory doesn't count as being before him. For an asker with 100 among 150, 120 and 100,
    // the count becomes 2 and the next above him is the one with 120.
    if (other <= glory) continue;
    ++before;
    if (next == nullptr || other < next->player.Index->Glory) next = one;
  }
  return next == nullptr
             ? "Quanh đây uy danh chẳng ai hơn ngài cả."
             : fmt::format(
                   "Quanh đây có {} người uy danh hơn ngài, ngay trên ngài là {}. Định đánh ai thì "
                   "ngài so lực chiến trước.",
                   before, next->id == talk.speaker.id ? "tôi" : next->player.Index->UserName);
}

// Who of those who live there can learn from somebody, or teach him.
const Person* WhoStudies(const Talk& talk, bool teaches) {
  const auto all = Neighbours(talk.realm, talk.asker.server);
  // Takes the first fit in the list's order, not the best. People with a session are passed over,
  // and so is the asker, who can't be sent to himself.
  const auto found = std::ranges::find_if(all, [&](const Person* one) {
    const int32_t level = one->player.Game->Level;
    return one != &talk.asker && one->session.empty() &&
           (teaches ? DataHelper::IsTeacher(level) : DataHelper::IsStudent(level));
  });
  return found == all.end() ? nullptr : *found;
}

// Whether he who speaks teaches the asker, or learns from him, and how that begins.
std::string Teaching(const Talk& talk) {
  const int32_t level = talk.asker.player.Game->Level;
  const bool teaches = DataHelper::IsTeacher(level);
  const GMember& teacher = talk.asker.player.Communication->Teacher;
  // A teacher already found ends the matter, as one may have only one. An asker whose level makes
  // him a teacher skips this and is told about pupils instead.
  if (!teaches && teacher.Id > 0) {
    return teacher.UserId == talk.speaker.id
               ? "Tôi đang là sư phụ của ngài mà! Cần gì ngài cứ hỏi."
               : fmt::format("Ngài đang theo học {} rồi, mỗi người một sư phụ thôi.",
                             teacher.UserName);
  }
  const char *button = teaches ? "Nhận làm đồ đệ" : "Xin theo học",
             *search = teaches ? "Thu đồ đệ" : "Tìm sư phụ";
  const Person& self = Self(talk);
  const int32_t own = self.player.Game->Level;
  // The speaker has to fill the opposite role: a pupil when the asker teaches, a teacher when he
  // doesn't.
  const bool fits = teaches ? DataHelper::IsStudent(own) : DataHelper::IsTeacher(own);
  static const Phrases kWouldLearn =
      "nhận mình ~ đồ_đệ/đệ_tử/học_trò, mình làm đồ_đệ/đệ_tử/học_trò, theo học bạn, bái bạn/sư, "
      "bạn "
      "làm sư_phụ/thầy, tìm/cần/thiếu/xin ~ sư_phụ, dạy mình";
  // Said to an asker who wants to learn although his level lets him only teach. It ends in a space
  // because another sentence follows it directly.
  const std::string too_far =
      teaches && HoldsOne(WordsOf(talk.said), kWouldLearn)
          ? fmt::format("Ngài cấp {} rồi, chỉ dạy người khác được thôi. ", level)
          : "";
  // Self can be the asker himself, who must not be invited to tap his own name.
  if (&self != &talk.asker && fits) {
    return fmt::format("{}{} Ngài chạm tên tôi, bấm {} là xong.", too_far,
                       teaches ? fmt::format("Tôi mới cấp {}, ngài nhận thì tôi theo ngay!", own)
                               : "Được chứ, tôi nhận ngài!",
                       button);
  }
  // The flag is turned round: an asker who teaches needs a pupil, and one who doesn't needs a
  // teacher. A null result merely drops the name from the advice.
  const Person* other = WhoStudies(talk, !teaches);
  const std::string whom = other == nullptr
                               ? ""
                               : fmt::format(", ghi tên {} (cấp {})", other->player.Index->UserName,
                                             other->player.Game->Level);
  static const Phrases kHim = "bạn";
  // In company the speaker explains why he himself can't teach only if the line addresses him with
  // "bạn"; alone with him, that is taken as given.
  const bool is_asked =
      talk.speaker.hearers == Speaker::Alone || HoldsOne(WordsOf(talk.said), kHim);
  // The first reason that applies wins: the asker's misplaced wish, then his fitness to teach,
  // then the speaker's low level. Otherwise the advice stands without a reason.
  const std::string why = !too_far.empty() ? too_far
                          : teaches ? fmt::format("Ngài cấp {} rồi, làm sư phụ được đấy. ", level)
                          : &self != &talk.asker && is_asked
                              ? fmt::format("Tôi mới cấp {}, chưa nhận được ai. ", own)
                              : "";
  return fmt::format("{}Ngài chạm chân dung mình, vào Bằng hữu, mục Sư đồ, bấm {}{}.", why, search,
                     whom);
}

const bool kFacts = RegisterFacts({{"{teaching}", Teaching},
                                   {"{before a raid}", BeforeRaid},
                                   {"{challenged}", Challenged},
                                   {"{equal}", Equal},
                                   {"{his own strength}", OwnStrength},
                                   {"{strongest}", Strongest},
                                   {"{target}", Target},
                                   {"{way to first}", WayToFirst},
                                   {"{way to raid}", WayToRaid},
                                   {"{whom one can raid}", WhomOneCanRaid}});

}  // namespace
}  // namespace realm
