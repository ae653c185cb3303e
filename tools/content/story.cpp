/*
 * Turns the sheets of the opening story into JSON and checks that the story can be played to its
 * end. Speakers are read before steps, so that a step's "who" can be told to be a speaker or a
 * hero. Only when all steps are there does the check follow the links between them, and last the
 * steps are written. Wordings go to the client texts on the way, and a step holds just their
 * numbers. Slips are added to the shared list of problems and reading goes on, so one run can show
 * many of them.
 */
#include "story.h"

#include <fmt/format.h>

#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>

#include "data/intro_steps.h"
#include "platform/view/names.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace content {

namespace {

// Steps are numbered from 1 to 999, and 1000 as the next step means that the story is over.
constexpr int kEnd = 1000;
constexpr int kFirstText = 10'000;  // of the client texts; speakers' names follow the lines
// Step 7 has the text 10007, and the first speaker's name is 11000. As a step's number stays below
// kEnd, lines and names can't meet.
constexpr int kFirstName = kFirstText + kEnd;
// The states that a WaitGameState step may name as its target, with the number that is written for
// each. Another word is reported.
constexpr std::pair<std::string_view, int> kStates[] = {{"Intro", 3}, {"Home", 4}, {"Battle", 8}};

using Type = IntroStepType;

bool IsTalk(Type type) {
  return type == Type::Talk || type == Type::TalkClick || type == Type::TalkFadeIn;
}

// Holds references to the caller's source path, texts and problems, so it must not outlive them.
// sheet_ and line_ are the place that Report blames: they have to be set before anything can be
// reported.
class Compiler {
 public:
  Compiler(const std::string& source, TableCompiler& tables, ClientTexts& texts, Problems& problems)
      : source_(source), texts_(texts), problems_(problems) {
    // The key column gives the names, with their [formulas] computed. If two rows share a name,
    // the later one wins.
    for (const auto& [id, name] : tables.Remarks("HeroSubIDInfo", "key")) heroes_[name] = id;
  }

  // The first cell is the speaker's picture, by which steps refer to him, and the last cell is his
  // name, whatever stands between them.
  void ReadSpeakers(const Sheet& sheet) {
    sheet_ = &sheet;
    for (const SheetRow& row : sheet.rows) {
      if (row.cells.back().empty()) problems_.push_back({sheet.file, row.line, "has no name"});
      const int text = kFirstName + static_cast<int>(speakers_.size());
      speakers_[row.cells[0]] = text;
      AddText(text, row.cells.back(), row.line);
    }
  }

  void ReadSteps(const Sheet& sheet) {
    sheet_ = &sheet;
    for (const SheetRow& row : sheet.rows) {
      line_ = row.line;
      const auto id = WholeNumber(Cell(row, "id"));
      // The range is tested before the number is cut down to an int, and contains() is asked
      // before steps_[...] below creates the step.
      if (!id || *id < 1 || *id >= kEnd || steps_.contains(static_cast<int>(*id))) {
        Report(fmt::format("\"{}\" is no new number from 1 to {}", Cell(row, "id"), kEnd - 1));
        continue;
      }
      Step& step = steps_[static_cast<int>(*id)];
      step.line = row.line;
      step.info.Id = static_cast<int>(*id);
      ReadStep(row, step.info);
      order_.push_back(step.info.Id);
    }
    // A step without a next goes on to the following row, not to the next higher number, and the
    // last row ends the story. Rows 1, 5 and 3 give the links 1 to 5, 5 to 3 and 3 to 1000. This
    // needs its own pass, since a row doesn't know its follower while it is read.
    for (size_t i = 0; i < order_.size(); ++i) {
      int& next = steps_[order_[i]].info.NextStep;
      if (next == 0) next = i + 1 < order_.size() ? order_[i + 1] : kEnd;
    }
  }

  void Check() {
    for (auto& [id, step] : steps_) {
      line_ = step.line;
      const IntroStepInfo& info = step.info;
      // Every link is tested before any is followed. Walk would create a missing step through
      // steps_[id], and at() in CheckResume would throw, so a link to nowhere ends the whole
      // check.
      std::vector<int> leads_to = info.ReplayParentSteps;
      if (info.NeedSave) leads_to.push_back(info.ReplayStep);
      if (info.NextStep != kEnd) leads_to.push_back(info.NextStep);
      for (const int other : leads_to) {
        if (!steps_.contains(other)) return Report(fmt::format("there is no step {}", other));
      }
    }
    if (steps_.empty()) return;
    if (!steps_.contains(1)) return Report("a story begins with step 1");
    Walk();
    for (auto& [id, step] : steps_) {
      if (step.info.NeedSave) CheckResume(step);
    }
  }

  std::string Json() const {
    nlohmann::ordered_json list = nlohmann::ordered_json::array();
    // Steps keep the order of their rows; steps_ itself is sorted by number.
    for (const int id : order_) list.push_back(Json(steps_.at(id).info));
    return nlohmann::ordered_json{{"Steps", list}}.dump(1) + "\n";
  }

 private:
  struct Step {
    IntroStepInfo info;
    int line = 0;
    bool reached = false;
  };

  void Report(std::string text) { problems_.push_back({sheet_->file, line_, std::move(text)}); }
  // A column that the sheet doesn't have reads like an empty cell, so a sheet may leave out what
  // it doesn't use.
  std::string Cell(const SheetRow& row, std::string_view column) const {
    const int at = sheet_->Column(column);
    return at < 0 ? "" : row.cells[static_cast<size_t>(at)];
  }
  void AddText(int id, std::string wording, int line) {
    ClientText text{
        .id = id, .name = fmt::format("story_{}", id), .line = line, .file = sheet_->file};
    // The wording is that of the first language. The others get empty places, so that the list is
    // as long as that of the languages.
    text.wording = {std::move(wording)};
    text.wording.resize(texts_.languages.size());
    texts_.texts.push_back(std::move(text));
  }
  // Goes on with 0 after the report. In the column "next" that equals no entry, and ReadSteps then
  // links the following row.
  int Number(std::string_view text) {
    const auto number = WholeNumber(text);
    if (!number) Report(fmt::format("\"{}\" is no whole number", text));
    return static_cast<int>(number.value_or(0));
  }
  void NeedPicture(std::string_view name) {
    if (std::filesystem::exists(fmt::format("{}/art/out/Intro/{}.png", source_, name))) return;
    Report(fmt::format("there is no picture Intro/{}", name));
  }

  // An unknown type ends the reading of the row, because the type decides what the other columns
  // must hold. The step still counts as existing, so links to it bring no further reports.
  void ReadStep(const SheetRow& row, IntroStepInfo& info) {
    const std::string type = Cell(row, "type");
    const auto* const known =
        std::find(std::begin(kIntroStepTypes), std::end(kIntroStepTypes), type);
    if (known == std::end(kIntroStepTypes)) {
      const std::string_view nearest = view::Nearest(
          type,
          std::vector<std::string_view>(std::begin(kIntroStepTypes), std::end(kIntroStepTypes)));
      Report(fmt::format("there is no type {}{}", type,
                         nearest.empty() ? "" : fmt::format(", did you mean {}?", nearest)));
      return;
    }
    // The number of a type is its position in kIntroStepTypes, so that list has to keep the order
    // of the enum.
    info.Type = static_cast<Type>(known - std::begin(kIntroStepTypes));
    info.IntroEventName = Cell(row, "event");
    if (const std::string next = Cell(row, "next"); !next.empty()) info.NextStep = Number(next);
    if (const std::string resume = Cell(row, "resume"); !resume.empty()) {
      // The last number is the step to resume at and those before it are its parents: 3, 4 and 7
      // give the parents 3 and 4 and the ReplayStep 7.
      for (const std::string_view step : view::SplitList(resume)) {
        info.ReplayParentSteps.push_back(Number(step));
      }
      info.NeedSave = true;
      info.ReplayStep = info.ReplayParentSteps.back();
      info.ReplayParentSteps.pop_back();
    }
    ReadLine(row, info);
    ReadPlace(row, info);
    ReadTarget(row, info);
  }

  void ReadLine(const SheetRow& row, IntroStepInfo& info) {
    const std::string text = Cell(row, "text"), who = Cell(row, "who");
    // The two sides are equal in just the two wrong cases: a talk or overlay without a text, and a
    // text on a step of another type.
    if (text.empty() == (IsTalk(info.Type) || info.Type == Type::Overlay)) {
      Report(text.empty() ? "says nothing" : "nobody would read this text");
    }
    if (!text.empty()) {
      info.Message = kFirstText + info.Id;
      AddText(info.Message, Fill(text, info), row.line);
    }
    info.IsRight = Cell(row, "side") == "right";
    if (who.empty()) return;
    // Speakers come first: a name that is also a hero's is taken for the speaker.
    if (const auto speaker = speakers_.find(who); speaker != speakers_.end()) {
      info.NPC = who;
      info.NPCName = speaker->second;
      NeedPicture("NPC/" + who);
    } else {
      info.HeroId = Hero(who);
    }
  }

  // A hero as each kingdom has him.
  int Hero(const std::string& name) {
    const auto hero = heroes_.find(name);
    if (hero == heroes_.end()) {
      Report(fmt::format("nobody is called {}", name));
      return 0;
    }
    // The step stores the SubID, which is the same in all kingdoms, but each kingdom has its own
    // row and picture for it. Which one the player will choose isn't known here, so all of them
    // must have both.
    for (const tables::KingdomInfo& kingdom : tables::KingdomInfo::mapInfo) {
      const auto& all = tables::HeroInfo::mapInfo;
      const auto own = std::find_if(all.begin(), all.end(), [&](const tables::HeroInfo& each) {
        return each.SubID == hero->second && each.Kingdom == kingdom.id;
      });
      if (own == all.end()) {
        Report(fmt::format("kingdom {} has no {}", kingdom.id, name));
      } else {
        NeedPicture(fmt::format("NPC/{}", (*own).id));
      }
    }
    return hero->second;
  }

  // "{Cao Lỗ}" becomes "{0}", and the hero its argument.
  std::string Fill(std::string text, IntroStepInfo& info) {
    // With two heroes, "{A} meets {B}" becomes "{0} meets {1}", and MsgParams gets their two ids
    // in this order. "{kingdom}" and "{realm}" become "{0}" and add nothing to MsgParams; MsgType
    // alone tells of them.
    std::string filled;
    for (size_t at = 0; at < text.size();) {
      // After the last brace both positions are npos: the rest of the text is copied whole and the
      // loop ends.
      const size_t open = text.find('{', at), close = text.find('}', open);
      filled += text.substr(at, open - at);
      if (close == std::string::npos) break;
      const std::string name = text.substr(open + 1, close - open - 1);
      at = close + 1;
      IntroMsgType type = IntroMsgType::HeroSubIds;
      size_t argument = 0;
      if (name == "kingdom") {
        type = IntroMsgType::Kingdom;
      } else if (name == "realm") {
        type = IntroMsgType::RoleName;
      } else {
        argument = info.MsgParams.size();
        info.MsgParams.push_back(Hero(name));
      }
      // A step has one MsgType for its whole text. Several heroes may stand in it, but not a hero
      // beside the kingdom.
      if (info.MsgType != IntroMsgType::Normal && info.MsgType != type) {
        Report("names of kingdom, realm and heroes can't be mixed in one text");
      }
      info.MsgType = type;
      filled += fmt::format("{{{}}}", argument);
    }
    return filled;
  }

  void ReadPlace(const SheetRow& row, IntroStepInfo& info) {
    const std::string place = Cell(row, "place");
    // "none" hides the background, while an empty place neither hides nor names one.
    info.HideBkg = place == "none";
    if (place.empty() || info.HideBkg) return;
    info.IntroBkg = place;
    NeedPicture(place);
  }

  void ReadTarget(const SheetRow& row, IntroStepInfo& info) {
    info.WaitForUI = Cell(row, "screen");
    const std::string target = Cell(row, "target");
    if (info.Type == Type::ClickUIRect) {
      info.ClickRectIdx = Number(target);
      if (info.WaitForUI.empty()) Report("on which screen?");
    }
    if (info.Type == Type::WaitGameState) {
      const auto* const state =
          std::find_if(std::begin(kStates), std::end(kStates),
                       [&](const auto& each) { return each.first == target; });
      if (state == std::end(kStates)) return Report(fmt::format("no story waits for {}", target));
      info.GameState = state->second;
    }
    if (!info.WaitForUI.empty() && !HasTemplate(info.WaitForUI)) {
      Report(fmt::format("there is no screen {}", info.WaitForUI));
    }
  }

  bool HasTemplate(const std::string& name) const {
    // Folders under ui don't matter, only the file's own name: battle/Map.view is the screen Map.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source_ + "/ui")) {
      if (entry.path().stem() == name && entry.path().extension() == ".view") return true;
    }
    return false;
  }

  // As a new player meets it: to the end, past every step, and no name before there is one.
  void Walk() {
    bool has_kingdom = false, has_name = false;
    // This ends even if the steps form a ring: each turn marks one step as reached, and meeting a
    // marked one returns.
    for (int id = 1; id != kEnd;) {
      Step& step = steps_[id];
      const IntroStepInfo& info = step.info;
      line_ = step.line;
      if (std::exchange(step.reached, true)) return Report("the story comes back here for ever");
      // Set before the tests below, so the step in which the player chooses may already use the
      // choice, and so may all after it.
      has_kingdom = has_kingdom || info.Type == Type::SelectKingdom;
      has_name = has_name || info.Type == Type::SelectRoleName;
      if (!has_kingdom && (info.HeroId > 0 || info.MsgType == IntroMsgType::Kingdom ||
                           info.MsgType == IntroMsgType::HeroSubIds)) {
        Report("the player has no kingdom yet");
      }
      if (!has_kingdom && info.NeedSave) Report("nothing can be kept before there is a role");
      if (!has_name && info.MsgType == IntroMsgType::RoleName) Report("the realm has no name yet");
      id = info.NextStep;
    }
    for (const auto& [id, step] : steps_) {
      line_ = step.line;
      if (!step.reached) Report("the story never comes here");
    }
  }

  // Whoever comes back sees at once where he is.
  void CheckResume(const Step& saved) {
    // Follows the story from the resume step to the first talk. If that talk has neither a place
    // nor "none", it is named in the report, but the line is that of the saving step, where the
    // resume is written.
    const IntroStepInfo* at = &steps_.at(saved.info.ReplayStep).info;
    while (!IsTalk(at->Type) && at->NextStep != kEnd) at = &steps_.at(at->NextStep).info;
    if (!IsTalk(at->Type) || at->HideBkg || !at->IntroBkg.empty()) return;
    line_ = saved.line;
    Report(fmt::format("step {}, with which the story then goes on, needs a place", at->Id));
  }

  static nlohmann::ordered_json Json(const IntroStepInfo& info) {
    nlohmann::ordered_json json{{"Id", info.Id}, {"Type", static_cast<int>(info.Type)}};
    // Leaves out what equals its type's default, such as 0, false or an empty text. Whoever reads
    // the file has to take a missing field for that default.
    const auto add = [&](const char* name, const auto& value) {
      if (value != std::decay_t<decltype(value)>()) json[name] = value;
    };
    add("NeedSave", info.NeedSave);
    add("ReplayParentSteps", info.ReplayParentSteps);
    add("ReplayStep", info.ReplayStep);
    add("NextStep", info.NextStep);
    add("HeroId", info.HeroId);
    add("NPC", info.NPC);
    add("NPCName", info.NPCName);
    add("IsRight", info.IsRight);
    add("IntroBkg", info.IntroBkg);
    add("HideBkg", info.HideBkg);
    add("Message", info.Message);
    add("MsgType", static_cast<int>(info.MsgType));
    add("MsgParams", info.MsgParams);
    add("WaitForUI", info.WaitForUI);
    add("ClickRectIdx", info.ClickRectIdx);
    add("GameState", info.GameState);
    add("IntroEventName", info.IntroEventName);
    return json;
  }

  const std::string& source_;
  ClientTexts& texts_;
  Problems& problems_;
  const Sheet* sheet_ = nullptr;
  int line_ = 0;
  std::map<std::string, int, std::less<>> heroes_;    // HeroSubIDInfo by name
  std::map<std::string, int, std::less<>> speakers_;  // their names' texts by picture
  std::map<int, Step> steps_;
  std::vector<int> order_;
};

}  // namespace

std::string Story(const std::vector<Sheet>& sheets, const std::string& source,
                  TableCompiler& tables, ClientTexts& texts, Problems& problems) {
  Compiler compiler(source, tables, texts, problems);
  // All speakers are read before the first step, wherever their sheets stand, because ReadLine
  // looks for a hero when it finds no speaker.
  for (const Sheet& sheet : sheets) {
    if (sheet.table == "Speaker") compiler.ReadSpeakers(sheet);
  }
  for (const Sheet& sheet : sheets) {
    if (sheet.table == "Story") compiler.ReadSteps(sheet);
  }
  compiler.Check();
  return compiler.Json();
}

}  // namespace content
