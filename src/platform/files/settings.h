#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/json/json.h"

namespace resources {

// A built-in resource that people write by hand, or a part of it. A value that can't be read counts
// as missing, and costs no other; the log names it, and words that nobody asks for.
class Settings {
 public:
  explicit Settings(std::string_view path);  // "Settings/Sounds"

  Settings operator[](std::string_view name) const;
  std::vector<Settings> Items() const;
  std::vector<std::pair<std::string, Settings>> AllMembers() const;

  // Missing values give the fallback.
  bool Bool(bool fallback = false) const;
  int Int(int fallback = 0) const;
  float Number(float fallback = 0) const;
  Vec2 Point(Vec2 fallback = {}) const;  // a list of two numbers
  std::string Text() const;
  std::vector<std::string> Texts() const;

  // Hands on a value that is there. What `read` throws says what is wrong with it.
  void Read(const std::function<void(const json::Value& value)>& read) const;

 private:
  struct File;
  Settings(const Settings& whole, const json::Value& part, std::string_view name);

  std::shared_ptr<File> file_;
  const json::Value* value_;
  std::string name_;  // "Product.VerMajor"
};

}  // namespace resources
