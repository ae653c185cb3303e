// The program behind tools/template: prints first templates, and what is wrong with all of them.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <set>

#include "app/tutorial/check_scripts.h"
#include "battle/playback/config.h"
#include "battle/playback/field_map.h"
#include "data/settings.h"
#include "data/sprites.h"
#include "data/tables.h"
#include "data/texts.h"
#include "framework/ui_controller.h"
#include "platform/check/check.h"
#include "platform/core/log.h"
#include "platform/core/world.h"
#include "platform/draw/sprite.h"
#include "platform/files/files.h"
#include "platform/files/settings.h"
#include "platform/shell/openings.h"
#include "platform/view/bind.h"
#include "platform/view/library.h"
#include "platform/view/look.h"
#include "platform/view/names.h"
#include "session/game_analytics.h"
#include "session/sound/scene_sound.h"

namespace {

// The draft alone goes to stdout, so it can be sent into a file; a complaint about an unknown
// class goes to stderr and gives 1.
int PrintDraft(std::string_view name) {
  const Kind* kind = Kind::Find(name);
  if (kind == nullptr) {
    std::vector<std::string_view> known;
    for (const auto& [one, _] : Kind::All()) known.push_back(one);
    // A string_view needn't end with a null character, so its length is passed along.
    std::fprintf(stderr, "UI_BIND names no class \"%.*s\"%s\n", static_cast<int>(name.size()),
                 name.data(), view::Hint(name, known).c_str());
    return 1;
  }
  view::Library& library = view::Library::Instance();
  library.AllNames();
  std::fputs(view::Draft(*kind, library).c_str(), stdout);
  return 0;
}

// What templates are made of, and whether it is ever an object of its own: not only "+ TabStrip".
using Kinds = std::map<std::string, bool, std::less<>>;
void CollectKinds(const std::vector<view::Line>& lines, Kinds& kinds) {
  for (const view::Line& line : lines) {
    // A kind seen for the first time starts as false, and |= never takes a true back. One use as
    // an object anywhere in the templates is therefore enough, in whatever order they are read.
    kinds[line.kind] |= line.role == view::Line::Role::Object;
    CollectKinds(line.children, kinds);
  }
}

bool IsShownAlone(const view::Binding& binding) {
  // An object is made just to ask by dynamic_cast what it is, and is gone on return. A binding
  // without a kind gives null, for which both casts are null and the answer is false.
  const std::unique_ptr<Component> made = binding.kind ? binding.kind->make() : nullptr;
  // A binding that appears in the face of another kind is a base of that kind and needs no
  // template for itself. It is found by its address, so the caller must pass the element of
  // AllBindings and not a copy.
  const bool is_base = std::ranges::any_of(view::AllBindings(), [&](const view::Binding& other) {
    return other.kind != nullptr && other.kind != binding.kind &&
           std::ranges::count(view::FaceOf(*other.kind).bindings, &binding) > 0;
  });
  return !is_base &&
         (dynamic_cast<UIController*>(made.get()) || dynamic_cast<UIGroup*>(made.get()));
}

// Screens and parts of them whose file is gone: the game would make up plain ones.
std::vector<view::Problem> CheckMissing() {
  view::Library& library = view::Library::Instance();
  const std::vector<std::string> names = library.AllNames();
  Kinds used;
  for (const std::string& name : names) CollectKinds(*library.Find(name), used);
  // False also for a name that no template mentions, so such a name stays wanted. Only one that is
  // used, but never as an object, is left out.
  const auto is_only_beside = [&used](std::string_view name) {
    const auto known = used.find(name);
    return known != used.end() && !known->second;
  };
  std::set<std::string> wanted{"camp1", "camp2", "camp3"};  // the campaign asks for their numbers
  for (const std::string_view drafted : library.Names()) {
    if (!is_only_beside(drafted)) wanted.emplace(drafted);
  }
  for (const std::string& screen : shell::AllScreens().names()) wanted.insert(screen);
  for (const view::Binding& binding : view::AllBindings()) {
    if (!is_only_beside(binding.name) && IsShownAlone(binding)) wanted.emplace(binding.name);
  }
  // Comes after all sources have been gathered, since any of them may have added it.
  wanted.erase("Theme");
  // What remains is wanted but has no template. The set has merged names that came from several
  // sources, so each is reported once, in sorted order.
  for (const std::string& name : names) wanted.erase(name);
  std::vector<view::Problem> problems;
  for (const std::string& name : wanted) {
    // The hint is given only where PrintDraft would find the class too.
    const std::string hint =
        Kind::Find(name) ? fmt::format(" (tools/template {} drafts one)", name) : "";
    problems.push_back({"content/ui", 0, fmt::format("there is no template for {}{}", name, hint)});
  }
  return problems;
}

// Reads them all as the game does; the log names what it can't read. They lie in a folder of their
// own meanwhile: the sounds that they name would take long to load.
void CheckSettings(const std::string& content) {
  // For build/content the folder is build/content.settings. The link in it points to
  // ../content/Settings, because a relative target is resolved from the folder in which the link
  // lies.
  const std::filesystem::path whole = content, alone = content + ".settings";
  std::error_code known;
  std::filesystem::create_directories(alone);
  // With an error code this doesn't throw when the link is still there from an earlier run.
  std::filesystem::create_symlink(".." / whole.filename() / "Settings", alone / "Settings", known);
  files::SetFolders({alone.string()});
  // Has to be set before SDL opens its audio; its dummy driver needs no sound device.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  logging::SetEnabled("Game", false);
  // These calls are made for the reading alone and their results are dropped. What goes wrong is
  // logged as an error, which Check counts afterwards.
  GameSettings::Instance();
  ClientSettings::Instance();
  resources::Settings("Settings/Downloads")["Address"].Text();
  PlayerAssetsVersion::Version();
  SceneSound::Instance();
  battle::BattleConfigs::Instance();
  battle::FieldMap();
  // The whole content must be back before pictures are looked up, as the other folder has nothing
  // but Settings.
  files::SetFolders({content});
  const GameAssets::Shared& shared = GameAssets::Instance();
  std::vector<std::string> pictures{shared.SpriteTabChatOn, shared.SpriteTabChatOff};
  for (const auto* more : {&shared.ButtonSprites, &shared.VIPSprites, &shared.VIPIconSprites}) {
    pictures.insert(pictures.end(), more->begin(), more->end());
  }
  for (const std::string& picture : pictures) {
    if (draw::FindSprite(picture)) continue;
    logging::Error("Settings", "Settings/GameAssets: there is no picture \"{}\"", picture);
  }
}

// A file that can't be parsed becomes a problem like any other. Left uncaught, the exception would
// end the program before the remaining checks.
std::vector<view::Problem> CheckGuide() {
  constexpr const char* kFile = "content/tutorial/tutorial_quests.json";
  std::vector<view::Problem> problems;
  try {
    for (std::string& text : CheckScripts(ReadTutorialQuests())) {
      problems.push_back({kFile, 0, std::move(text)});
    }
  } catch (const json::Error& error) {
    problems.push_back({kFile, 0, error.what()});
  }
  return problems;
}

[[noreturn]] void Check(World& world, const std::string& content) {
  draw::DecodeOnlyWhatIsDrawn();
  files::SetFolders({content});
  view::LoadLook();
  // Both tasks are started before the first frame, so they share the frames of the loop below. It
  // ends when neither is running, and the checks after it can count on both having ended.
  const TaskHandle tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
  const TaskHandle texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
  while (tables.IsRunning() || texts.IsRunning()) world.Frame(0);
  CheckSettings(content);
  int count = 0;
  // Prints each problem and counts it. Errors from the log are added to the same count by
  // count_logged, so either kind makes the program fail.
  const auto tell = [&count](const std::vector<view::Problem>& problems) {
    for (const view::Problem& problem : problems) {
      std::fprintf(stderr, "%s\n", problem.Line().c_str());
      ++count;
    }
  };
  tell(view::CheckTemplates());
  tell(CheckMissing());
  tell(CheckGuide());
  tell(view::CheckPaths("src"));
  tell(view::CheckPaths("content/settings"));
  tell(view::CheckForgottenFields("src"));
  tell(view::CheckPictures());
  const auto count_logged = [&count] {
    count += static_cast<int>(
        std::ranges::count(logging::TakeRecent(), logging::Level::Error, &logging::Line::level));
  };
  count_logged();
  if (count == 0) tell(view::CheckSizes());  // a made-up template needn't run
  count_logged();                            // of pictures that only then were to be drawn
  // Notes go to stdout and aren't counted, so they leave the exit code alone.
  for (const std::string& operation : view::UncalledOperations()) {
    std::printf("note: no template calls %s\n", operation.c_str());
  }
  // _Exit doesn't flush streams, so without this line buffered notes could be lost.
  std::fflush(nullptr);
  std::_Exit(count == 0 ? 0 : 1);  // at once: what was loaded needn't be put away
}

}  // namespace

// Gives 0 when all is well, 1 for an unknown class or any problem found, and 2 for a wrong call.
// Check never returns, so the usage is printed only when neither form fits.
int main(int argc, char** argv) {
  World world;
  if (argc == 2) return PrintDraft(argv[1]);
  if (argc == 3 && std::string_view(argv[1]) == "--check") Check(world, argv[2]);
  std::fprintf(stderr, "tools/template CLASS, or tools/template --check\n");
  return 2;
}
