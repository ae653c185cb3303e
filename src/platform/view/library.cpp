/*
 * Reads template texts, keeps their lines and makes the prototypes that objects are copied from.
 * Prototype looks for new files, refreshes the sources an entry was made with and calls Make when
 * one of them is newer. While Make runs the Designer, the Designer asks back through Find,
 * FindStyle and TextNamed, and Use notes every source touched. All versions come from one rising
 * counter, so comparing the newest source with the entry tells whether it is out of date.
 */
#include "platform/view/library.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <limits>
#include <set>

#include "platform/core/log.h"
#include "platform/core/world.h"
#include "platform/view/builder.h"
#include "platform/view/named_texts.h"
#include "platform/view/templates.h"

namespace view {

namespace {

constexpr std::string_view kEnding = ".view";
constexpr std::string_view kTheme = "Theme";

std::string folder = "content/ui";

TextByName text_by_name = nullptr;
int64_t texts_read = 0;  // how often

constexpr int64_t kNever = std::numeric_limits<int64_t>::min();

// The number is only compared for being the same, so the clock's starting point doesn't matter.
int64_t SavedAt(const std::string& file) {
  std::error_code error;
  const auto time = std::filesystem::last_write_time(file, error);
  return error ? kNever : time.time_since_epoch().count();
}

// As people know it: the built content only has links to the files, and paths from here are
// shorter.
std::string Readable(const std::string& file) {
  // With /game as the current folder, a link to /game/content/ui/Shop.view reads
  // "content/ui/Shop.view", while one to a place outside of /game keeps its full path.
  std::error_code error;
  const auto real = std::filesystem::canonical(file, error);
  if (error) return file;
  const std::string near = real.lexically_proximate(std::filesystem::current_path(error)).string();
  return near.starts_with("..") ? real.string() : near;
}

// File names in lines and problems outlive their templates.
std::string_view Keep(std::string_view text) {
  // A set doesn't move its strings when it grows, and this one is never deleted, so the views stay
  // good until the program ends.
  static auto* kept = new std::set<std::string, std::less<>>;
  return *kept->emplace(text).first;
}

}  // namespace

// To be set before the first look: LookForFiles goes through the folder again only when one it
// already knows has changed.
void SetTemplateFolder(std::string path) {
  folder = std::move(path);
}

void SetNamedTexts(TextByName find) {
  text_by_name = find;
  // Refresh sees that the count differs from the one in named_texts_ and gives that source a new
  // version, which outdates every prototype that used a named text.
  ++texts_read;
}

Library& Library::Instance() {
  return World::Instance().Part<Library>();
}

void Library::SetText(std::string_view name, std::string text) {
  auto& source = sources_[std::string(name)];
  // An existing Source is filled anew and not replaced, because entries keep pointers to it.
  if (!source) source = std::make_unique<Source>();
  source->name = name;
  // Without a file, Refresh leaves the given text alone.
  source->file.clear();
  source->drafted = false;
  source->text = std::move(text);
  Parse(*source);
}

void Library::Parse(Source& source) {
  source.problems.clear();
  const std::string_view file =
      Keep(source.file.empty() ? source.name + std::string(kEnding) : Readable(source.file));
  source.lines = view::Read(source.text, file, source.problems);
  source.version = ++version_;
}

void Library::Refresh(Source& source) {
  if (&source == &named_texts_ && source.saved != texts_read) {
    source.saved = texts_read;
    source.version = ++version_;
  }
  if (source.file.empty()) return;
  // The time is taken before the text is read, so a save in between shows up as another change
  // next time.
  const int64_t saved = SavedAt(source.file);
  // A file that is gone keeps its last text.
  if (saved == source.saved || saved == kNever) return;
  std::ifstream file(source.file, std::ios::binary);
  if (!file) return;
  source.text.assign(std::istreambuf_iterator<char>(file), {});
  source.saved = saved;
  Parse(source);
}

// Files may lie in folders of their own; their names are known without them.
void Library::LookForFiles() {
  namespace fs = std::filesystem;
  bool changed = folders_.empty();
  // A folder's time changes when something is added, removed or renamed in it, which is why
  // subfolders are kept too. Edits inside a file are left to Refresh.
  for (const auto& [path, saved] : folders_) changed = changed || SavedAt(path) != saved;
  if (!changed) return;
  folders_.clear();
  // The iterator doesn't name the folder it starts from. This entry also keeps folders_ from being
  // empty, which would mean that nobody has looked yet.
  folders_[folder] = SavedAt(folder);
  std::error_code error;
  for (const auto& entry : fs::recursive_directory_iterator(folder, error)) {
    const std::string path = entry.path().generic_string();
    if (entry.is_directory(error)) {
      folders_[path] = SavedAt(path);
    } else if (entry.path().extension() == kEnding) {
      auto& source = sources_[entry.path().stem().string()];
      if (!source) source = std::make_unique<Source>();
      // A known file keeps its lines and version. Any other starts at version 0, which makes
      // FindSource read it when it is first used.
      if (source->file == path) continue;
      *source = Source();  // in its place: what was made of the former text looks here again
      source->name = entry.path().stem().string();
      source->file = path;
    }
  }
}

void Library::Use(Source& source) {
  if (uses_ != nullptr && std::find(uses_->begin(), uses_->end(), &source) == uses_->end()) {
    uses_->push_back(&source);
  }
}

std::optional<std::string> Library::TextNamed(std::string_view name) {
  Refresh(named_texts_);
  Use(named_texts_);
  return text_by_name ? text_by_name(name) : "@" + std::string(name);
}

Library::Source* Library::FindSource(std::string_view name) {
  auto found = sources_.find(name);
  if (found == sources_.end()) {
    const Kind* kind = Kind::Find(name);
    if (kind == nullptr || !WantsObjects(*kind)) return nullptr;
    SetText(name, Draft(*kind, *this));
    // Searched again, as SetText has just put it in. The mark must follow SetText, which clears
    // it.
    found = sources_.find(name);
    found->second->drafted = true;
  }
  Source& source = *found->second;
  // Only what was never read is read here. Reading again replaces the lines, and a Designer at
  // work may still point into them.
  if (source.version == 0) Refresh(source);
  Use(source);
  return &source;
}

const std::vector<Line>* Library::Find(std::string_view name) {
  const Source* source = FindSource(name);
  return source == nullptr ? nullptr : &source->lines;
}

const std::vector<Line>& Library::ThemeLines() {
  static const std::vector<Line> kNone;
  if (folders_.empty()) LookForFiles();
  // Going through Find makes the theme one of the sources used, so a saved theme renews the
  // templates that asked it for a style.
  const std::vector<Line>* lines = Find(kTheme);
  return lines ? *lines : kNone;
}

const Line* Library::FindStyle(std::string_view kind, std::string_view style) {
  for (const Line& line : ThemeLines()) {
    if (line.kind == kind && line.style == style) return &line;
  }
  return nullptr;
}

const std::string* Library::FindValue(std::string_view kind, std::string_view name) {
  const std::vector<Line>& lines = ThemeLines();
  const auto theme = sources_.find(kTheme);
  if (theme == sources_.end()) return nullptr;
  // A theme that was read has at least version 1, so the first call fills the values. For a word
  // given twice the later one counts.
  if (values_version_ != theme->second->version) {
    values_version_ = theme->second->version;
    values_.clear();
    for (const Line& line : lines) {
      if (line.kind != "Colors" && line.kind != "Times") continue;
      for (const Setting& value : line.settings)
        values_[line.kind + " " + value.word] = value.value;
    }
  }
  const auto value = values_.find(std::string(kind) + " " + std::string(name));
  return value == values_.end() ? nullptr : &value->second;
}

// The views point to the keys of sources_, from which nothing is taken out. The theme and drafts
// are among them; AllNames leaves both out.
std::vector<std::string_view> Library::Names() {
  std::vector<std::string_view> names;
  names.reserve(sources_.size());
  for (const auto& [name, source] : sources_) names.push_back(name);
  return names;
}

std::vector<std::string_view> Library::Styles(std::string_view kind) {
  std::vector<std::string_view> styles;
  for (const Line& line : ThemeLines()) {
    if (line.kind == kind && !line.style.empty()) styles.push_back(line.style);
  }
  return styles;
}

std::vector<std::string> Library::AllNames() {
  LookForFiles();
  std::vector<std::string> names;
  for (const auto& [name, source] : sources_) {
    if (name != kTheme && !source->drafted) names.push_back(name);
  }
  return names;
}

std::unique_ptr<Object> Library::Make(std::string_view name, std::vector<Problem>& problems,
                                      std::vector<Source*>& uses) {
  uses_ = &uses;
  Design design;
  const bool made = Designer(*this, problems).Run(name, design);
  // `uses` belongs to the caller, so Use must not find it any more once the Designer is done.
  uses_ = nullptr;
  for (const Source* source : uses) {
    problems.insert(problems.end(), source->problems.begin(), source->problems.end());
  }
  return made ? Build(design, problems) : nullptr;
}

std::vector<Problem> Library::Check(std::string_view name) {
  LookForFiles();
  std::vector<Problem> problems;
  std::vector<Source*> uses;
  Make(name, problems, uses);
  return problems;
}

bool Library::Read(std::string_view name, Design& design) {
  std::vector<Problem> problems;
  return Designer(*this, problems).Run(name, design);
}

const Object* Library::Prototype(std::string_view name) {
  LookForFiles();
  auto found = entries_.find(name);
  if (found != entries_.end()) {
    uint64_t newest = 0;
    for (Source* source : found->second.uses) {
      Refresh(*source);
      newest = std::max(newest, source->version);
    }
    // An entry made at version 7 is still good while its sources stand at 7 or less; a file saved
    // since then may bring 9 and has it made anew.
    if (newest <= found->second.version) return found->second.prototype.get();
  }

  std::vector<Problem> problems;
  std::vector<Source*> uses;
  std::unique_ptr<Object> made = Make(name, problems, uses);
  for (const Problem& problem : problems) logging::Error("UI", "{}", problem.Line());
  if (found == entries_.end()) {
    // Nothing is stored for a failure without an earlier prototype, so the next call tries again.
    if (!made) return nullptr;
    found = entries_.emplace(std::string(name), Entry()).first;
  }
  Entry& entry = found->second;
  // With problems, a new prototype is taken only when there is no earlier one. Replacing destroys
  // the old object, so callers must not keep the pointer over another call.
  if (!entry.prototype || problems.empty()) {
    entry.prototype = std::move(made);
  } else {
    logging::Warning("UI", "the last good \"{}\" stays in use", name);
  }
  // Also updated when the old prototype stays; otherwise the same problems would be logged at
  // every call until a file is saved.
  entry.uses = std::move(uses);
  entry.version = 0;
  for (const Source* source : entry.uses) entry.version = std::max(entry.version, source->version);
  return entry.prototype.get();
}

}  // namespace view
