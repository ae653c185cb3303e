#pragma once

#include <sys/types.h>

#include <string>

// Runs the local realm as a process of its own, for as long as this lives. realm/README.md lists
// the words that Tell understands.
class LocalRealm {
 public:
  explicit LocalRealm(const std::string& program, const std::string& as = "newcomer",
                      const std::string& published = "");
  ~LocalRealm();
  LocalRealm(const LocalRealm&) = delete;

  void Restart();  // with all that it has stored, at another address
  std::string Tell(const std::string& words) const;
  std::string ServerList() const { return Tell("address"); }

 private:
  void Begin();
  void End(int signal);

  std::string program_, as_, published_;
  std::string folder_;
  pid_t process_ = 0;
  int line_ = -1;
};
