/*
 * Runs the realm's server, usually with a game client as its child, or sends one question to a
 * realm that already runs. Run sorts the words, settles the folder, loads the tables, starts the
 * realm and then the client, and serves until the client ends or a signal comes. The globals
 * stopped and client link the signal handler to that loop. If the words already name servers, the
 * process turns into the client and no realm is made.
 */
#include <fcntl.h>
#include <fmt/format.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "data/player/server_clock.h"
#include "data/rules/indexes.h"
#include "data/tables/table_file.h"
#include "platform/text/format.h"
#include "realm/server/people.h"
#include "realm/server/realm.h"

// realm [--realm DIR] [--as NAME] [--afresh] [--clock SECONDS] [--publish DIR] [CLIENT ARGS...]
//   runs the client with the realm's server list, or alone until it is told to stop.
// realm --tell DIR WORDS...
//   asks something of the realm that runs there (realm/README.md).

namespace {

namespace fs = std::filesystem;

// Written by a signal handler and read by the loop in Run, hence the type.
volatile std::sig_atomic_t stopped = 0;
pid_t client = 0;

// With a client the signal is only passed on, and the realm serves until the client has ended.
// Alone, stopped ends the loop.
void Stop(int signal) {
  stopped = 1;
  if (client > 0) kill(client, signal);
}

int Tell(const std::string& folder, const std::string& line) {
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  const std::string path = folder + "/ask";
  // One byte must be left for the closing zero, which the cleared address provides. On Linux the
  // field has 108 bytes, so a path of 107 characters still fits.
  if (path.size() >= sizeof(address.sun_path)) return 1;
  std::copy(path.begin(), path.end(), address.sun_path);
  const int socket = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
  if (connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof(address)) != 0) {
    fmt::print(stderr, "no realm runs in {}\n", folder);
    return 1;
  }
  const std::string sent = line + "\n";
  if (write(socket, sent.data(), sent.size()) < 0) return 1;
  char part[65536];
  for (ssize_t size; (size = read(socket, part, sizeof(part))) > 0;) {
    std::fwrite(part, 1, static_cast<size_t>(size), stdout);
    if (part[size - 1] == '\n') break;
  }
  close(socket);
  return 0;
}

void ReadTables(const fs::path& content) {
  const auto read = [&](std::string_view name) {
    // A file that can't be opened gives an empty string here, so it is up to the reader of the
    // table to notice.
    std::ifstream file(content / "Excels" / fmt::format("{}.bytes", name), std::ios::binary);
    return std::string{std::istreambuf_iterator<char>(file), {}};
  };
  for (const tables::Table& table : tables::All()) {
    const std::string bytes = read(table.name);
    tables::ReadFile(table, {reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
  }
  realm::Names().Read("names", read("localization_vi"));
  DataHelper::Init();
  // Seven hours, or 25200 seconds, ahead of UTC.
  server_clock::TimeZoneShiftSeconds = 7 * 3600;  // as the clients' settings have it
}

// Beside the client's own folder, or one that goes with the run.
std::string FolderFor(const std::vector<std::string>& client_words) {
  // "--data /srv/play" gives "/srv/play.realm", also when "--drive" is there. An empty result
  // tells Run to make a temporary folder.
  const auto data = std::ranges::find(client_words, "--data");
  if (data != client_words.end() && data + 1 != client_words.end()) {
    return fs::absolute(*(data + 1)).lexically_normal().string() + ".realm";
  }
  if (std::ranges::find(client_words, "--drive") != client_words.end()) return "";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : ".") + "/.local/share/sonha.realm";
}

// Becomes the program that the command names.
int Become(std::vector<std::string>& command) {
  // The pointers lead into command, which has to live until execv. The list must end with a null
  // pointer.
  std::vector<char*> arguments;
  for (std::string& word : command) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  // Returns only if it fails, and doesn't search PATH, so the command needs a path to the program.
  // 127 is what shells use for a command that can't be run.
  execv(arguments[0], arguments.data());
  std::perror(arguments[0]);
  return 127;
}

// The realm's own words, and the command that it shall run.
struct Wanted {
  realm::Realm::Options options;
  std::vector<std::string> command;
  bool afresh = false;
};
Wanted ReadWords(const std::vector<std::string>& words) {
  // The default for "as" is set before the loop, so that "--as" can still replace it.
  Wanted wanted;
  // Somebody who plays sees the opening story; whoever drives the game wants the castle.
  if (std::ranges::find(words, "--drive") == words.end()) wanted.options.as = "stranger";
  std::string clock;
  const std::pair<std::string_view, std::string*> valued[] = {
      {"--clock", &clock},
      {"--realm", &wanted.options.folder},
      {"--as", &wanted.options.as},
      {"--publish", &wanted.options.updates}};
  for (size_t i = 0; i < words.size(); ++i) {
    const auto* own =
        std::ranges::find(valued, words[i], [](const auto& each) { return each.first; });
    // Such a word without a value behind it goes to the client, as does whatever else isn't known
    // here.
    if (own != std::end(valued) && i + 1 < words.size()) {
      *own->second = words[++i];
    } else if (words[i] == "--afresh") {
      wanted.afresh = true;
    } else {
      wanted.command.push_back(words[i]);
    }
  }
  // Text that isn't a number makes this throw, and main reports it and returns 1.
  if (!clock.empty()) wanted.options.begins_at = std::stoll(clock);
  return wanted;
}

void StartClient(std::vector<std::string> command, const realm::Realm& the_realm, bool updates) {
  command.insert(command.end(), {"--servers", the_realm.ServerList()});
  if (updates) command.insert(command.end(), {"--updates", the_realm.Address("updates")});
  client = fork();
  if (client == 0) {
    // If the realm dies, even without a chance to clean up, the client is told to stop too.
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    // _exit keeps the child from running the parent's exit handlers and flushing its buffers a
    // second time.
    _exit(Become(command));
  }
  // Its end wakes the realm.
  std::signal(SIGCHLD, [](int) {});
}

int Run(const std::vector<std::string>& words) {
  auto [options, command, afresh] = ReadWords(words);
  // A client of other servers needs no realm.
  if (std::ranges::find(command, "--servers") != command.end()) return Become(command);

  if (options.folder.empty()) options.folder = FolderFor(command);
  // Has to be noted before mkdtemp fills in the name, because only such a folder is deleted at the
  // end.
  const bool temporary = options.folder.empty();
  if (temporary) {
    // mkdtemp writes the real name over the X's, so this must be an array and not a literal.
    char folder[] = "/tmp/realm-XXXXXX";
    options.folder = mkdtemp(folder);
  }
  // Deletes the whole folder, also one named with "--realm".
  if (afresh) fs::remove_all(options.folder);

  // What it says stands among the client's own words.
  if (const char* language = std::getenv("LANG")) {
    text::WriteNumbersIn(std::string_view(language).substr(0, 2));
  }
  // Found beside the program itself, whatever the working directory is.
  ReadTables(fs::read_symlink("/proc/self/exe").parent_path() / "content");
  const int servers = options.as == "traveller" ? 2 : 1;
  auto the_realm = std::make_unique<realm::Realm>(options, servers);
  fmt::print(stderr, "realm: {} in {}\n", the_realm->ServerList(), options.folder);

  // Set before the client starts, so that no signal in between ends the realm without its cleanup.
  std::signal(SIGTERM, Stop);
  std::signal(SIGINT, Stop);
  if (!command.empty()) StartClient(command, *the_realm, !options.updates.empty());
  int status = 0;
  the_realm->Run([&] {
    // WNOHANG keeps the check from blocking the realm. False ends the loop, and status then holds
    // how the client ended.
    if (client > 0 && waitpid(client, &status, WNOHANG) == client) return false;
    return client > 0 || stopped == 0;
  });
  // The realm has to be gone before its folder is.
  the_realm.reset();
  if (temporary) fs::remove_all(options.folder);
  // Without a client status is still 0, which reads as a normal exit with 0. A client killed by
  // SIGTERM gives 128 + 15 = 143.
  return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> words(argv + 1, argv + argc);
  try {
    if (words.size() > 1 && words[0] == "--tell") {
      // The words after the folder become a single line, since Tell sends one line per question.
      return Tell(words[1], fmt::format("{}", fmt::join(words.begin() + 2, words.end(), " ")));
    }
    return Run(words);
  } catch (const std::exception& error) {
    fmt::print(stderr, "realm: {}\n", error.what());
    return 1;
  }
}
