#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/core/object.h"
#include "platform/view/design.h"

namespace view {

// All templates and the theme: read when first asked for, and again when a file was saved.
class Library : public Files {
 public:
  static Library& Instance();  // of this world

  // What copies are made of; none when there is no such template.
  const Object* Prototype(std::string_view name);

  // What is wrong with one template, its bases included, as the files stand now.
  std::vector<Problem> Check(std::string_view name);
  // The template with all that it builds on; false when it can't be made.
  bool Read(std::string_view name, Design& design);
  // The names of all templates.
  std::vector<std::string> AllNames();

  void SetText(std::string_view name, std::string text);

  const std::vector<Line>& ThemeLines();
  // A value of the theme: the word `name` on its lines of this kind, "Colors" or "Times".
  const std::string* FindValue(std::string_view kind, std::string_view name);

  const std::vector<Line>* Find(std::string_view name) override;
  const Line* FindStyle(std::string_view kind, std::string_view style) override;
  std::optional<std::string> TextNamed(std::string_view name) override;
  std::vector<std::string_view> Names() override;
  std::vector<std::string_view> Styles(std::string_view kind) override;

 private:
  struct Source {
    std::string name;
    std::string file;      // empty: a text that was given or drafted
    bool drafted = false;  // nobody has designed it yet
    std::string text;
    int64_t saved = 0;  // when the file was written
    uint64_t version = 0;
    std::vector<Line> lines;
    std::vector<Problem> problems;
  };
  struct Entry {
    std::unique_ptr<Object> prototype;
    std::vector<Source*> uses;
    uint64_t version = 0;  // of the newest source when it was made
  };

  Source* FindSource(std::string_view name);
  void Use(Source& source);
  void Refresh(Source& source);
  void Parse(Source& source);
  void LookForFiles();
  std::unique_ptr<Object> Make(std::string_view name, std::vector<Problem>& problems,
                               std::vector<Source*>& uses);

  std::map<std::string, std::unique_ptr<Source>, std::less<>> sources_;
  std::map<std::string, Entry, std::less<>> entries_;
  Source named_texts_;                      // stands for all of them in what was made with them
  std::vector<Source*>* uses_ = nullptr;    // of the template being made
  std::map<std::string, int64_t> folders_;  // and when they last changed
  uint64_t version_ = 0;
  std::map<std::string, std::string, std::less<>> values_;  // "Colors gold"
  uint64_t values_version_ = 0;                             // of the theme they were read from
};

// A first template for a class: every bound field and operation, plain but running.
std::string Draft(const Kind& kind, Files& files);
// Classes whose fields want objects can't stand without a template.
bool WantsObjects(const Kind& kind);

}  // namespace view
