/*
 * Runs the realm's program as a child process with a new folder under /tmp, and talks to it
 * through a Unix socket in that folder, one line out and one line back. A restart keeps the folder
 * and what is stored there; the destructor removes it.
 */
#include "support/local_realm.h"

#include <signal.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

LocalRealm::LocalRealm(const std::string& program, const std::string& as,
                       const std::string& published)
    : program_(program), as_(as), published_(published) {
  char folder[] = "/tmp/realm-test-XXXXXX";
  folder_ = mkdtemp(folder);
  Begin();
}

LocalRealm::~LocalRealm() {
  End(SIGKILL);  // nobody comes back to what it would keep
  std::filesystem::remove_all(folder_);
}

void LocalRealm::Restart() {
  End(SIGTERM);
  Begin();
}

void LocalRealm::Begin() {
  const char* arguments[] = {program_.c_str(), "--realm",   folder_.c_str(),    "--as",
                             as_.c_str(),      "--publish", published_.c_str(), nullptr};
  process_ = fork();
  if (process_ == 0) {
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    execv(program_.c_str(), const_cast<char**>(arguments));
    // Reached only if execv fails. It skips the exit handlers that the child has inherited from
    // the test program.
    _exit(127);
  }
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  const std::string path = folder_ + "/ask";
  std::copy(path.begin(), path.end(), address.sun_path);
  line_ = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
  // The program needs time to open its socket: 3000 tries, 10 ms apart, give it about 30 seconds.
  for (int patience = 0; patience < 3000; ++patience) {
    if (connect(line_, reinterpret_cast<sockaddr*>(&address), sizeof(address)) == 0) return;
    usleep(10'000);
  }
  throw std::runtime_error("the realm doesn't begin: " + program_);
}

void LocalRealm::End(int signal) {
  close(line_);
  kill(process_, signal);
  // Waiting makes sure that the old process is gone before Begin starts another on the same
  // folder.
  waitpid(process_, nullptr, 0);
}

std::string LocalRealm::Tell(const std::string& words) const {
  const std::string line = words + "\n";
  if (write(line_, line.data(), line.size()) < 0) return "gone";
  std::string answer;
  char part[65536];
  // An answer may come in parts; it is whole when its last byte is a line break.
  while (answer.empty() || answer.back() != '\n') {
    const ssize_t size = read(line_, part, sizeof(part));
    if (size <= 0) return "gone";
    answer.append(part, static_cast<size_t>(size));
  }
  answer.pop_back();
  return answer;
}
