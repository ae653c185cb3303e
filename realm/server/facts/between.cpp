/*
 * Answers an asker's questions about raids, peace, spying and letters in the voice of the person
 * spoken to, from what the asker's own records hold. The functions registered at the end take a
 * Talk and return finished sentences, each under the key by which it is asked for. Raids tallies
 * both directions of attack once, in its constructor, and its methods word their answers from
 * those two tallies. Raids::Terms() may also record a promise of peace, so Quarrel(), Anger() and
 * Peace() settle their account of the past before they call it.
 */
#include <span>

#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/facts/facts.h"
#include "realm/server/facts/soldiers.h"
#include "realm/server/hearing.h"
#include "realm/server/people.h"

// What has passed between two people: raids, promises, spies and letters.
namespace realm {
namespace {

// Who raided whom, as the asker's battle reports have it.
class Raids {
 public:
  // Keeps a reference to the talk, so it must not outlive it; the facts below build one for a
  // question and then drop it. The tallies are taken here and don't follow reports that come in
  // later.
  explicit Raids(const Talk& talk)
      : talk_(talk),
        askers_(Count(talk.asker.id, talk.speaker.id)),
        own_(Count(talk.speaker.id, talk.asker.id)) {}

  std::string Told() const;     // both sides of it; empty when nobody has struck
  std::string Terms() const;    // on which he keeps peace, or promises it
  std::string Quarrel() const;  // who struck whom and, between the two alone, the terms
  std::string Anger() const;    // whether he bears the asker a grudge, and the terms
  // How often each has struck the other, with no terms added. When neither has, it falls back on
  // Quarrel(), which then says just that.
  std::string Counted() const;
  std::string Why() const;  // he has struck the asker

 private:
  // One direction of attack. While count is 0, won means nothing and last stays 0, which puts this
  // side before any raid with a positive time when the two sides are compared.
  struct Side {
    int32_t count = 0;
    int64_t last = 0;
    bool won = false;  // the last
  };
  Side Count(const std::string& raider, const std::string& raided) const;

  // Must stay declared before the two tallies: members are initialised in the order of
  // declaration, and Count() reads talk_ while it fills them.
  const Talk& talk_;
  // askers_ holds the asker's raids on the speaker, own_ the speaker's raids on the asker.
  const Side askers_, own_;
};

Raids::Side Raids::Count(const std::string& raider, const std::string& raided) const {
  Side side;
  for (const auto& [id, report] : talk_.asker.player.Battle->CombatReports) {
    if (report.AttackerId != raider || report.DefenderId != raided) continue;
    ++side.count;
    // An older report has been counted by now and only leaves the other two fields alone. Of
    // reports with equal times the one met last stands. Times of 100, 300 and 200 give a count of
    // 3 and a last of 300.
    if (report.CreateAt < side.last) continue;
    side.last = report.CreateAt;
    // Both directions come from the asker's reports, yet IsWin is read as the raider's win in
    // either of them.
    side.won = report.IsWin;
  }
  return side;
}

std::string Raids::Told() const {
  // Stands in the middle of a sentence about the asker's raid, so it brings its own comma and is
  // empty when no promise was broken.
  const char* broken = HasBrokenPeace(talk_.asker, talk_.speaker.id)
                           ? ", lời tôi hứa không kéo quân sang từ lúc ấy không còn"
                           : "";
  const char* outcome = own_.won ? "phá được thành ngài" : "bị quân canh của ngài đánh lui";
  // The arguments go by name, so a phrase may order them freely and leave some out: kHis has no
  // {own} or {outcome}, which would mean nothing there. As the pattern is picked at run time, a
  // misspelt name in a phrase throws when that phrase is chosen and isn't caught by the compiler.
  const auto told = [&](std::span<const std::string_view> ways) {
    return fmt::format(fmt::runtime(Anew(talk_, ways)), fmt::arg("his", HourOf(askers_.last)),
                       fmt::arg("own", HourOf(own_.last)), fmt::arg("broken", broken),
                       fmt::arg("outcome", outcome));
  };
  constexpr std::string_view kHis[] = {"Ngài đánh tôi lúc {his}{broken}.",
                                       "Lúc {his} ngài kéo quân sang thành tôi{broken}."};
  constexpr std::string_view kOwn[] = {
      "Lúc {own} tôi kéo quân sang là muốn thử tài láng giềng ngang sức thôi, và {outcome}.",
      "Trận lúc {own} là tôi muốn biết sức ngài đến đâu: tôi {outcome}."};
  constexpr std::string_view kAnswered[] = {
      "Ngài đánh tôi trước, lúc {his}{broken}. Lúc {own} tôi mới kéo quân sang, và {outcome}.",
      "Trận lúc {own} là tôi đáp lại trận ngài đánh tôi lúc {his}{broken}. Trận ấy tôi {outcome}.",
      "Ngài xem Chiến báo mà coi: {his} quân ngài sang thành tôi{broken}, {own} quân tôi mới sang "
      "và {outcome}."};
  constexpr std::string_view kAvenged[] = {
      "Lúc {own} tôi sang thành ngài, lúc {his} ngài đã sang thành tôi{broken}.",
      "Tôi đánh ngài lúc {own}, ngài đánh lại tôi lúc {his}{broken}."};
  if (askers_.count == 0 && own_.count == 0) return "";
  if (own_.count == 0) return told(kHis);
  if (askers_.count == 0) return told(kOwn);
  // With raids on both sides the later one decides the wording, and equal times count as the
  // speaker's answer. The asker at 100 and the speaker at 200 gives kAnswered, the reverse gives
  // kAvenged.
  return askers_.last <= own_.last ? told(kAnswered) : told(kAvenged);
}

// He keeps a promise, gives one, or says what it takes: whoever has struck last leaves him alone
// for a while.
std::string Raids::Terms() const {
  constexpr int64_t kGrudge = 3600;
  // While there is peace nothing new is promised. The reason given is friendship first, then a
  // shared guild, and a promise when neither holds.
  if (IsAtPeace(talk_.asker, Self(talk_))) {
    const Communication& ties = *talk_.asker.player.Communication;
    // Friends is looked up by number while the id is text; std::stoi throws if the id doesn't
    // begin with one.
    if (ties.Friends.contains(std::stoi(talk_.speaker.id))) {
      return "Tôi với ngài là bằng hữu, tôi không kéo quân sang thành ngài đâu.";
    }
    // Without the first test, two people whose guild is 0 would pass for members of one guild.
    if (talk_.speaker.guild > 0 && talk_.speaker.guild == ties.GuildId) {
      return "Người một hội không đánh nhau đâu.";
    }
    constexpr std::string_view kKept[] = {
        "Lời hứa không kéo quân sang thành ngài, tôi vẫn giữ.",
        "Tôi đã hứa thì tôi nhớ: ngài không đánh tôi, tôi không sang thành ngài.",
        "Giữa tôi với ngài đang yên, tôi không có ý kéo quân sang đâu."};
    return Anew(talk_, kKept);
  }
  // He refuses only while the asker's raids outnumber his own and the last of them is less than
  // kGrudge old. With 2 against 1 and the last at 10000 he refuses until 13600, the hour he names,
  // and promises from then on. At 2 against 2 he promises at once.
  if (askers_.count > own_.count && talk_.realm.Clock() < askers_.last + kGrudge) {
    constexpr std::string_view kTerms[] = {
        "Giờ tôi chưa hứa gì đâu. Muốn hòa thì tới {} ngài đừng kéo quân sang nữa, rồi nhắn tôi: "
        "lúc ấy tôi hứa.",
        "Tôi chưa hứa gì được. Ngài để thành tôi yên tới {}, rồi ta nói chuyện hòa.",
        "Hòa thì tôi cũng muốn, nhưng tới {} mà không thấy quân ngài sang thì tôi mới hứa được."};
    return fmt::format(fmt::runtime(Anew(talk_, kTerms)), HourOf(askers_.last + kGrudge));
  }
  // The words below give a promise, so it is recorded here. Asking for the terms is therefore no
  // mere reading, and a caller must want this change.
  PromisePeace(talk_.asker, talk_.speaker.id);
  constexpr std::string_view kPromises[] = {
      "Tôi hứa không kéo quân sang thành ngài.",
      "Từ giờ ngài không đánh tôi thì tôi cũng không sang thành ngài, tôi hứa."};
  constexpr std::string_view kEven[] = {
      "Giờ ta huề nhau: ngài không đánh tôi nữa thì tôi hứa không kéo quân sang.",
      "Thôi chuyện cũ bỏ qua. Tôi hứa lại: ngài để thành tôi yên thì tôi không sang thành ngài."};
  return askers_.count + own_.count > 0 ? Anew(talk_, kEven) : Anew(talk_, kPromises);
}

std::string Raids::Quarrel() const {
  const std::string raids = Told();
  if (raids.empty()) return "Tôi với ngài chưa đánh nhau trận nào, chắc ngài nhớ người khác.";
  // The terms may record a promise to the asker, so they are left to a talk that nobody else
  // hears.
  return talk_.speaker.hearers == Speaker::Alone ? raids + " " + Terms() : raids;
}

std::string Raids::Anger() const {
  if (askers_.count + own_.count == 0) return "Tôi với ngài chưa đánh nhau trận nào, giận gì đâu!";
  // The order of the cases matters: a broken promise outweighs who struck last. askers_.won is
  // looked at only when the speaker's raid wasn't the later one, so it speaks of the raid that
  // matters.
  const char* anger =
      HasBrokenPeace(talk_.asker, talk_.speaker.id)
          ? "Có giận chứ: tôi đã hứa không sang mà ngài vẫn kéo quân tới."
      : askers_.last < own_.last ? "Tôi không giận: trận sau cùng là tôi kéo quân sang thành ngài."
      : askers_.won              ? "Mất của thì xót thật, nhưng tôi không giận: trận mạc là thường."
                                 : "Tôi không giận: quân canh nhà tôi giữ được thành mà.";
  return talk_.speaker.hearers == Speaker::Alone ? fmt::format("{} {}", anger, Terms()) : anger;
}

std::string Raids::Counted() const {
  if (askers_.count + own_.count == 0) return Quarrel();
  return fmt::format("Chiến báo còn ghi: tôi sang thành ngài {} lần, ngài sang thành tôi {} lần.",
                     own_.count, askers_.count);
}

std::string Raids::Why() const {
  return own_.count > 0 ? Quarrel()
                        : "Tôi chưa kéo quân sang thành ngài bao giờ, chắc là người khác đấy.";
}

std::string Peace(const Talk& talk) {
  if (talk.speaker.hearers == Speaker::World) {
    return "Muốn giảng hòa với ai thì ngài nhắn riêng người ấy.";
  }
  if (talk.speaker.hearers == Speaker::Guild) return "Người một hội không đánh nhau đâu.";
  // Must be read before Terms() below, which may itself make the peace. Under a peace that held
  // already, the old raids are left out.
  const bool is_kept = IsAtPeace(talk.asker, Self(talk));
  const Raids raids(talk);
  const std::string told = is_kept ? "" : raids.Told();
  return told + (told.empty() ? "" : " ") + raids.Terms();
}

// Whether he who was raided will come himself: he promises nothing that he wasn't asked for.
std::string StrikingBack(const Talk& talk) {
  // Terms() begins with the same test, so here it ends among its answers for peace and doesn't
  // reach PromisePeace().
  if (IsAtPeace(talk.asker, Self(talk))) return Raids(talk).Terms();
  const std::string told = Raids(talk).Told();
  return fmt::format(
      "{}{}Sau này có sang không thì tôi chưa nói trước được, ngài cứ xếp quân canh cho kỹ.", told,
      told.empty() ? "" : " ");
}

std::string WhyWritten(const Talk& talk) {
  const Gift* last = nullptr;
  for (const auto& [id, mail] : talk.asker.player.MSG->Inbox) {
    // No times are compared: the last match in the order of Inbox is the one told.
    if (mail.SenderId == talk.speaker.id) last = &mail;
  }
  return last == nullptr ? "Tôi chưa viết thư nào cho ngài, chắc là người khác."
                         : fmt::format("Thư tôi gửi lúc {} là để đáp thư của ngài thôi.",
                                       HourOf(last->CreateAt));
}

std::string WhySpied(const Talk& talk) {
  // last is the newest spy from anybody, own the newest from the speaker. A report is weighed for
  // last before it can become own, so when last is null own is null too.
  const ScoutReport *last = nullptr, *own = nullptr;
  for (const auto& [id, report] : talk.asker.player.Battle->ScoutReports) {
    if (report.IsMyScout) continue;
    if (last == nullptr || report.CreateAt > last->CreateAt) last = &report;
    if (report.EnemyId != talk.speaker.id) continue;
    if (own == nullptr || report.CreateAt > own->CreateAt) own = &report;
  }
  if (last == nullptr) {
    return "Trạm canh chưa bắt được ai dò thành ngài. Có ai thì Hòm thư báo ngay.";
  }
  if (own == nullptr) {
    return fmt::format("{} đấy ngài, lúc {}. Ngài vào Đối thủ, Bố phòng mà thêm quân canh.",
                       last->EnemyName, HourOf(last->CreateAt));
  }
  constexpr std::string_view kWhy[] = {
      "Lúc {} tôi có cho người sang dò thật. Láng giềng ngang sức, tôi muốn biết ngài bố phòng ra "
      "sao thôi.",
      "Thì lúc {} tôi cho người sang xem thành ngài canh giữ thế nào. Ở gần nhau ai chẳng dò."};
  return fmt::format(fmt::runtime(Anew(talk, kWhy)), HourOf(own->CreateAt));
}

// Who came last, and how it went.
std::string LastRaider(const Talk& talk) {
  // An answer from AfterDefeat() stands by itself, and the reports aren't read then.
  if (std::optional<std::string> in_war = AfterDefeat(talk)) return *std::move(in_war);
  const CombatReport* last = nullptr;
  for (const auto& [id, report] : talk.asker.player.Battle->CombatReports) {
    if (report.DefenderId != talk.asker.id) continue;
    if (last == nullptr || report.CreateAt > last->CreateAt) last = &report;
  }
  if (last == nullptr) {
    return "Chiến báo ở Đối thủ không ghi ai kéo quân sang thành ngài cả. Có ai đến là ở đấy ghi "
           "ngay.";
  }
  // The report found is itself a raid of the speaker on the asker, so Raids counts at least one
  // and Why() goes on to Quarrel(), not to the denial.
  if (last->AttackerId == talk.speaker.id) return Raids(talk).Why();
  return fmt::format("{} kéo quân sang lúc {}, {}. {}", last->AttackerName, HourOf(last->CreateAt),
                     last->IsWin ? "phá được thành ngài" : "bị quân canh của ngài đánh lui",
                     last->Revenged ? "Trận ấy ngài trả thù rồi."
                                    : "Trong Đối thủ, mục Chiến báo, trận ấy có nút Báo thù.");
}

std::string Truce(const Talk& talk) {
  constexpr int64_t kDay = 86400;
  const int64_t until = talk.asker.player.Index->ProtectTo;
  const int64_t left = until - talk.realm.Clock();
  if (left >= kDay) {  // an hour alone would be one of today
    // With 100000 seconds left this gives 1 day and 13600 / 3600 = 3 hours; what is left of the
    // hour is dropped.
    return fmt::format("Ngài còn được đình chiến {} ngày {} giờ nữa.", left / kDay,
                       left % kDay / 3600);
  }
  return left > 0 ? fmt::format("Ngài còn được đình chiến tới {}.", HourOf(until))
                  : "Giờ ngài không có đình chiến. Bị phá thành xong thì mới được một lúc.";
}

// The bool is there so that its initialiser runs at start-up and enters the facts. Members of
// Raids need a lambda, since an object must first be built from the talk.
const bool kFacts =
    RegisterFacts({{"{anger}", [](const Talk& talk) { return Raids(talk).Anger(); }},
                   {"{last raider}", LastRaider},
                   {"{peace}", Peace},
                   {"{quarrel}", [](const Talk& talk) { return Raids(talk).Quarrel(); }},
                   {"{raids counted}", [](const Talk& talk) { return Raids(talk).Counted(); }},
                   {"{striking back}", StrikingBack},
                   {"{truce}", Truce},
                   {"{why raided}", [](const Talk& talk) { return Raids(talk).Why(); }},
                   {"{why spied}", WhySpied},
                   {"{why written}", WhyWritten}});

}  // namespace
}  // namespace realm
