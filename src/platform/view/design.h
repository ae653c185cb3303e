#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/component.h"
#include "platform/view/source.h"

// A template with its bases, used templates and styles put in: everything that its objects need to
// be told, in one tree.
namespace view {

// Names belong to the file that wrote them. A scope is one use of one file; 0 is the template's
// own.
struct Word : Setting {
  int scope = 0;
};

// One component of an object. `words` are meant for it alone.
struct Part {
  const Kind* kind = nullptr;
  std::vector<Word> words;
  int scope = 0;  // where its fields look for their objects
  Place place;
  std::vector<std::pair<const Kind*, Place>> bases = {};  // whose place it took, and where
};

struct Node {
  std::string name;
  int scope = 0;   // of the name
  int inner = -1;  // the scope inside, when this is a used template
  bool sample = false;
  bool closed = false;  // takes new objects only through `in`
  int index = 0;        // among those made by one line
  bool many = false;
  std::vector<std::string>
      kinds;  // what it was built on, nearest first; styles are looked up there
  std::vector<Part> parts;
  std::vector<Word> words;  // for the object or the first component that knows them
  std::vector<Node> children;
  Place place;
};

struct Design {
  Node root;
  int scopes = 1;
};

// Where the designer gets what files hold.
class Files {
 public:
  virtual ~Files() = default;
  // The lines of a template; none when there is none.
  virtual const std::vector<Line>* Find(std::string_view name) = 0;
  // The theme's line for "Button" or "Button.main"; none when it has none.
  virtual const Line* FindStyle(std::string_view kind, std::string_view style) = 0;
  // What "@name" stands for in a value; none when nothing has this name.
  virtual std::optional<std::string> TextNamed(std::string_view name) = 0;
  virtual std::vector<std::string_view> Names() = 0;
  virtual std::vector<std::string_view> Styles(std::string_view kind) = 0;
};

class Designer {
 public:
  Designer(Files& files, std::vector<Problem>& problems) : files_(files), problems_(problems) {}

  // False when not even the root can be made.
  bool Run(std::string_view name, Design& design);

 private:
  enum class At { Root, Below };
  bool Expand(const Line& line, int scope, Node& node, At at);
  void Merge(const Line& line, int scope, Node& node);
  void MergeChild(const Line& line, int scope, Node& node);
  void ApplyStyles(const std::string& style, const Place& place, Node& node);
  Word Read(const Setting& setting, int scope);
  void PutClass(std::string_view name, const Line& line, Node& root);
  void Report(const Place& place, std::string text);

  Files& files_;
  std::vector<Problem>& problems_;
  std::vector<std::string> open_;  // templates being read, outermost first
  int scopes_ = 1;
};

// Below `from`, first in the order of the file.
Node* FindNode(Node& from, std::string_view name, int scope);

}  // namespace view
