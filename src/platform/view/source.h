#pragma once

#include <string>
#include <string_view>
#include <vector>

// The form of templates, read without knowing what the words mean:
//
//   KIND.STYLE NAME word=value      an object; NAME*3 makes three; `sample` before it hides it
//     in NAME word=value            changes or fills an object that the kind already has
//     + CLASS word=value            one more component on the object above
//     word=value                    goes on with the object above
namespace view {

struct Place {
  std::string_view file;  // kept alive by who keeps the template
  int line = 0;
};

// What is wrong, where. Reports are lines "content/ui/GiftsUI.view:12: ...".
struct Problem {
  std::string file;
  int line = 0;
  std::string text;

  std::string Line() const;
};

struct Setting {
  std::string word;
  std::string value;  // a word alone means "yes"
  bool alone = false;
  Place place;
};

struct Line {
  enum class Role { Object, Change, Component };
  Role role = Role::Object;
  std::string kind;
  std::string style;
  std::string name;
  int count = 1;
  bool many = false;  // written with a star
  bool sample = false;
  std::vector<Setting> settings;
  std::vector<Line> children;
  Place place;
};

// All lines without indentation, with what stands below them. Lines that can't be read are left out
// and added to `problems`.
std::vector<Line> Read(std::string_view text, std::string_view file,
                       std::vector<Problem>& problems);

// Some editors begin a file with a mark.
std::string_view WithoutByteOrderMark(std::string_view text);
bool IsUtf8(std::string_view text);

// The texts that a value names: "heroes/might" and "SoldierInfo/2" in "@heroes/might:
// @SoldierInfo/2".
std::vector<std::string_view> NamedTexts(std::string_view value);

// "a, Take(this, 2), b" in its three parts: commas count outside quotes and brackets only.
std::vector<std::string_view> SplitList(std::string_view text, char separator = ',');

}  // namespace view
