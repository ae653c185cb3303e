/*
 * Runs HTTP requests and content downloads against servers on this machine, over real sockets,
 * with a World whose frames deliver the answers. RunUntilDone is the heart of it: it turns frames
 * until an operation is done, and Await adds that the result stays alive for the rest of the test.
 * The Downloads tests publish a folder with the real tool, let a client folder catch up in the
 * order check, catalogs, files, and read the outcome through the files library. Download settings,
 * newer files and the trusted certificate are shared by the whole process, so each has to be set
 * up or put back around a test.
 */
#include "platform/device/downloads.h"

#include <curl/curl.h>
#include <dlfcn.h>
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "platform/core/world.h"
#include "platform/device/http.h"
#include "platform/files/files.h"
#include "support/http_server.h"

namespace {

std::string trusted;  // a certificate that transfers believe in, beside those of the system

}  // namespace

// Stands before the library's own.
extern "C" CURLMcode curl_multi_add_handle(CURLM* transfers, CURL* transfer) {
  // Every transfer passes here on its way to the library, the last moment at which an option can
  // still be set. With no certificate named, the transfer stays as it was.
  if (!trusted.empty()) curl_easy_setopt(transfer, CURLOPT_CAINFO, trusted.c_str());
  // RTLD_NEXT asks for the next definition after this one. A plain call by name would come back
  // here and never end.
  static const auto add =
      reinterpret_cast<decltype(&curl_multi_add_handle)>(dlsym(RTLD_NEXT, "curl_multi_add_handle"));
  return add(transfers, transfer);
}

namespace {

// Real time has to pass as well as the world's, since the answers come from outside; hence the
// sleep in each turn. The 3000 turns bound the wait at a little over three seconds. A failed
// ASSERT leaves only this function, so the caller goes on with an operation that isn't done.
void RunUntilDone(World& world, const Operation& operation) {
  for (int i = 0; i < 3000 && !operation.IsDone(); ++i) {
    world.Frame(0.001f);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  ASSERT_TRUE(operation.IsDone());
}

TEST(Http, TellsAnswersRefusalsAndSilenceApart) {
  World world;
  HttpServer server;
  server.Serve("/list?id=0", {200, "servers"});
  // One byte more than a document may have. The status 200 has arrived by then, but the outcome is
  // still ConnectionError and the body is dropped.
  server.Serve("/endless", {200, std::string(http::kLargestDocument + 1, 'x')});
  struct Case {
    std::string url;
    http::Outcome outcome;
    int status;
    std::string body;
  };
  // A status of 0 means that no answer came at all: nobody listens, the scheme is not one for the
  // web, or the text is no address.
  const Case cases[] = {
      {server.Address() + "/list?id=0", http::Outcome::Answer, 200, "servers"},
      {server.Address() + "/nothing", http::Outcome::StatusError, 404, "not here"},
      {server.Address() + "/endless", http::Outcome::ConnectionError, 200, ""},
      {"http://127.0.0.1:1/", http::Outcome::ConnectionError, 0, ""},
      {"file:///etc/hostname", http::Outcome::ConnectionError, 0, ""},
      {"no address at all", http::Outcome::ConnectionError, 0, ""},
  };
  for (const Case& each : cases) {
    int calls = 0;
    // Callbacks have to run inside Frame, on the thread that calls it, and once for each request,
    // failed ones included.
    const auto main_thread = std::this_thread::get_id();
    const auto request = http::Get(each.url, [&](const http::Request& done) {
      EXPECT_EQ(std::this_thread::get_id(), main_thread);
      EXPECT_EQ(done.Body(), each.body);
      ++calls;
    });
    RunUntilDone(world, *request);
    EXPECT_EQ(calls, 1) << each.url;
    EXPECT_EQ(request->GetOutcome(), each.outcome) << each.url;
    EXPECT_EQ(request->Status(), each.status) << each.url;
    EXPECT_EQ(request->Ok(), request->Error().empty()) << each.url;
  }
}

TEST(Http, AWorldEndsWithoutWaitingForAnswers) {
  World world;
  HttpServer server;
  // Neither the request is kept nor a frame run, so the callback could be called only by the end
  // of the world, which must not do it.
  http::Get(server.Address() + "/late", [](const http::Request&) { FAIL() << "nobody listens"; });
}

// Whoever can't prove whose server it is gets no question, and who can sends nobody to a line that
// others read.
TEST(Http, NeitherStrangersNorPlainLinesAreTrusted) {
  HttpServer plain;
  plain.Serve("/", {200, "anybody's"});
  const auto folder = std::filesystem::temp_directory_path() / fmt::format("https{}", getpid());
  std::filesystem::create_directories(folder);
  // With -HTTP the server sends a file as it stands, so each page has to hold its own status line
  // and headers.
  std::ofstream(folder / "here") << "HTTP/1.0 200 OK\r\n\r\nservers";
  std::ofstream(folder / "moved") << "HTTP/1.0 302 Found\r\nLocation: " << plain.Address()
                                  << "/\r\n\r\n";
  // Key, certificate and log land in the folder that is removed at the end, and the tools'
  // messages stay out of the test's output.
  const std::string go = fmt::format("cd {} && exec 2> log && ", folder.string());
  // The name has to be localhost, as in the address asked below. A certificate signed by itself is
  // unknown to the system until the test names it as trusted.
  const std::string own = "openssl req -x509 -newkey rsa:2048 -nodes -subj /CN=localhost ";
  ASSERT_EQ(std::system((go + own + "-keyout key -out cert").c_str()), 0);
  // Port 0 lets the system pick a free one. After three connections, one for each question below,
  // the server ends by itself, and pclose, which waits for it, can return.
  const std::string serve = "exec openssl s_server -HTTP -accept 127.0.0.1:0 -naccept 3 ";
  FILE* server = popen((go + serve + "-key key -cert cert < /dev/null").c_str(), "r");
  int port = 0;
  // The server tells its port in a line of its output; reading up to it also makes sure that it
  // listens before the first question.
  for (char line[200]; port == 0 && std::fgets(line, sizeof line, server) != nullptr;) {
    std::sscanf(line, "ACCEPT 127.0.0.1:%d", &port);
  }
  World world;
  const auto ask = [&](const char* page) {
    const auto request = http::Get(fmt::format("https://localhost:{}/{}", port, page));
    RunUntilDone(world, *request);
    return request->Ok() ? std::string(request->Body()) : std::string(request->Error());
  };
  EXPECT_THAT(ask("here"), testing::HasSubstr("certificate"));
  trusted = folder / "cert";
  EXPECT_EQ(ask("here"), "servers");
  // The same trusted server now points to a plain address. The transfer has to stop there, which
  // the plain server confirms by never having been asked.
  EXPECT_THAT(ask("moved"), testing::HasSubstr("http"));
  EXPECT_TRUE(plain.Asked().empty());
  // The file goes with the folder, and later transfers in this process would fail on a certificate
  // that is no longer there.
  trusted.clear();
  pclose(server);
  std::filesystem::remove_all(folder);
}

// A server's folder made by the tool that content teams use, and a client's folder beside it.
class Downloads : public testing::Test {
 protected:
  Downloads() {
    server_.ServeFolder(folder_ / "site");
    Start();
  }
  ~Downloads() override {
    // The list of newer files outlives the fixture and would still lead into the folder that is
    // removed next.
    files::SetNewer({});
    // With an error code the removal reports trouble instead of throwing, which in a destructor
    // would end the program.
    std::error_code late;  // a file that was under way when it was given up
    std::filesystem::remove_all(folder_, late);
  }

  void Start(std::string_view form = "") {
    // Calling this again on the same client folder stands for another start of the game.
    downloads::Setup(server_.Address(), folder_ / "client", form);
  }
  void Publish(const std::map<std::string, std::string>& content, std::string_view form = "") {
    // Only the content is emptied, so a key missing from the map is gone from the new version. The
    // site stays, with what was published before.
    std::filesystem::remove_all(folder_ / "content");
    for (const auto& [key, bytes] : content) {
      const auto path = folder_ / "content" / key;
      std::filesystem::create_directories(path.parent_path());
      std::ofstream(path, std::ios::binary) << bytes;
    }
    std::ofstream(folder_ / "content/form.txt") << form;
    std::ofstream(folder_ / "content/tables.made");  // as a build that found nothing wrong
    // The tool's path is relative, so the tests have to run from the folder that holds tools.
    const std::string command = fmt::format("tools/publish {} {}", (folder_ / "content").string(),
                                            (folder_ / "site").string());
    ASSERT_EQ(std::system(command.c_str()), 0);
  }
  template <class T>
  const downloads::Result<T>& Await(const downloads::Pending<T>& pending) {
    RunUntilDone(world_, *pending);
    // Callers get a reference into the result, often from a temporary; keeping the pointer lets it
    // live as long as the fixture.
    kept_.push_back(pending);
    return *pending;
  }
  std::string Read(const std::string& key) {
    std::string read;
    RunUntilDone(world_, *files::ReadAsync(key, [&read](const std::optional<std::string>& bytes) {
                   // A missing file reads as the word nothing, which no test uses as content.
                   read = bytes.value_or("nothing");
                   return bytes.has_value();
                 }));
    return read;
  }
  // The file with these bytes, below the site's or the client's folder.
  std::filesystem::path Find(const char* below, const std::string& bytes) const {
    // Looks by content, so a test need not know under which name the publisher or the client
    // stores a file. An empty path means that none has these bytes.
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder_ / below)) {
      if (!file.is_regular_file()) continue;
      std::ifstream in(file.path());
      if (std::string(std::istreambuf_iterator<char>(in), {}) == bytes) return file.path();
    }
    return {};
  }
  // All that a start does to be up to date.
  bool Update() {
    // The order matters: the check names the catalogs, these tell which files are needed, and only
    // then can the label be fetched. The first failure ends it.
    const auto& newer = Await(downloads::CheckForUpdates());
    if (!newer.Succeeded()) return false;
    if (!Await(downloads::UpdateCatalogs(newer.Value())).Succeeded()) return false;
    return Await(downloads::Download("master-data")).Succeeded();
  }

  const std::filesystem::path folder_ =
      std::filesystem::temp_directory_path() / fmt::format("downloads{}", getpid());
  World world_;
  HttpServer server_;
  std::vector<std::shared_ptr<const Operation>> kept_;
};

TEST_F(Downloads, BringNewerContentAndKeepItForTheNextStart) {
  Publish(
      {{"Excels/Hero.bytes", "heroes 1"}, {"Texts/a.bytes", "text"}, {"ui/HomeUI.view", "Box"}});
  ASSERT_TRUE(Await(downloads::Check()).Value());
  EXPECT_EQ(Await(downloads::CheckForUpdates()).Value(), std::vector<std::string>{"main"});
  ASSERT_TRUE(Await(downloads::UpdateCatalogs({"main"})).Succeeded());
  // 8 bytes of heroes 1 and 4 of text; the 3 of the view don't belong to this label.
  EXPECT_EQ(Await(downloads::DownloadSize("master-data")).Value(), 12);
  // A new catalog alone changes nothing for readers; its files show up only when the download is
  // complete.
  EXPECT_EQ(Read("Excels/Hero.bytes"), "nothing");
  ASSERT_TRUE(Await(downloads::Download("master-data")).Succeeded());
  EXPECT_EQ(downloads::CurrentProgress().received, 12);
  EXPECT_EQ(Read("Excels/Hero.bytes"), "heroes 1");
  EXPECT_EQ(Read("Texts/a.bytes"), "text");
  EXPECT_TRUE(Await(downloads::CheckForUpdates()).Value().empty());

  // Only what has changed is fetched; what is gone there goes here.
  Publish({{"Excels/Hero.bytes", "heroes 22"}});
  ASSERT_EQ(Await(downloads::CheckForUpdates()).Value().size(), 1U);
  ASSERT_TRUE(Await(downloads::UpdateCatalogs({"main"})).Succeeded());
  // Only heroes 22 with its 9 bytes is new, and the removed text costs nothing.
  EXPECT_EQ(Await(downloads::DownloadSize("master-data")).Value(), 9);
  EXPECT_EQ(Read("Excels/Hero.bytes"), "heroes 1") << "all files of a label at once";
  ASSERT_TRUE(Await(downloads::Download("master-data")).Succeeded());
  EXPECT_EQ(Read("Texts/a.bytes"), "nothing");

  // Forgetting the newer files first proves that Check finds them again from the client folder,
  // with no download in this start.
  files::SetNewer({});
  Start();
  ASSERT_TRUE(Await(downloads::Check()).Value());
  EXPECT_EQ(Read("Excels/Hero.bytes"), "heroes 22");
  EXPECT_EQ(Await(downloads::DownloadSize("master-data")).Value(), 0);
}

TEST_F(Downloads, ADamagedFileFailsAndTheOldOnesStay) {
  Publish({{"Texts/a.bytes", "old a"}, {"Texts/b.bytes", "old b"}});
  ASSERT_TRUE(Update());

  Publish({{"Texts/a.bytes", "new a"}, {"Texts/b.bytes", "new b"}});
  // The path below the site with a slash in front is what the client asks for, so the answer set
  // here goes before the folder's file.
  const std::string b = "/" + Find("site", "new b").lexically_relative(folder_ / "site").string();
  // As long as the right bytes, so a look at the size can't find the damage.
  server_.Serve(b, {200, "bad b"});
  EXPECT_FALSE(Update());
  // Even a, which may have arrived whole, must stay old: a label changes as one.
  EXPECT_EQ(Read("Texts/a.bytes") + Read("Texts/b.bytes"), "old aold b");

  server_.Serve(b, {200, "new b"});
  // The catalogs were updated before the failure, so fetching the label again is enough.
  ASSERT_TRUE(Await(downloads::Download("master-data")).Succeeded());
  EXPECT_EQ(Read("Texts/a.bytes") + Read("Texts/b.bytes"), "new anew b");
}

// By a phone that ran out of power, or of room.
TEST_F(Downloads, AFileThatWasDamagedHereIsFetchedAnew) {
  Publish({{"Texts/a.bytes", "all of a"}});
  ASSERT_TRUE(Update());
  const auto file = Find("client", "all of a");
  // The first is cut to 3 of 8 bytes; the second keeps all 8 and differs only in its letters, so
  // size alone can't decide.
  for (const char* damage : {"all", "ALL of a"}) {
    SCOPED_TRACE(damage);
    std::ofstream(file, std::ios::binary) << damage;
    Start();
    Await(downloads::Check());
    EXPECT_EQ(Read("Texts/a.bytes"), "nothing") << "the built-in one serves, if there is one";
    ASSERT_TRUE(Update());
    EXPECT_EQ(Read("Texts/a.bytes"), "all of a");
  }
}

// With a network and without, whatever the site has for others.
TEST_F(Downloads, AreSeenByGamesOfTheirFormAlone) {
  // Both forms go to one site, and the second must not take the place of the first for those who
  // still need it.
  Publish({{"Texts/a.bytes", "old"}}, "two columns");
  Publish({{"Texts/a.bytes", "new"}}, "three columns");
  Start("two columns");
  ASSERT_TRUE(Update());
  EXPECT_EQ(Read("Texts/a.bytes"), "old");
  // Cleaning up after a change of form may remove only what the downloads put there themselves.
  std::ofstream(folder_ / "client/else") << "somebody else's";

  Start("three columns");
  EXPECT_EQ(Read("Texts/a.bytes"), "nothing");
  EXPECT_TRUE(Find("client", "old").empty());
  EXPECT_FALSE(Find("client", "somebody else's").empty());
  ASSERT_TRUE(Update());
  EXPECT_EQ(Read("Texts/a.bytes"), "new");

  // Nothing was published for this form, so the update fails instead of taking the content of
  // another.
  Start("four columns");
  EXPECT_FALSE(Update());
  EXPECT_EQ(Read("Texts/a.bytes"), "nothing");
}

// Whoever plays meanwhile has the line for himself; the next start goes on with the rest.
TEST_F(Downloads, LetDocumentsPassAndEndWhenTheyAreGivenUp) {
  constexpr size_t kFiles = 60, kUnderWay = 10;
  std::map<std::string, std::string> content;
  // Each file holds its own number, so no two have the same bytes: 10 of one digit and 50 of two
  // make 110.
  for (size_t i = 0; i < kFiles; ++i) content[fmt::format("Texts/{}.bytes", i)] = std::to_string(i);
  Publish(content);
  Await(downloads::CheckForUpdates());
  ASSERT_TRUE(Await(downloads::UpdateCatalogs({"main"})).Succeeded());
  const int64_t size = Await(downloads::DownloadSize("master-data")).Value();
  server_.TakeTime(std::chrono::milliseconds(10));
  const auto files = downloads::Download("master-data");
  const size_t before = server_.Asked().size();
  while (server_.Asked().size() < before + kUnderWay) world_.Frame(0.001f);
  // The document has to come through while most files still wait. Had it stood at the end of the
  // queue, all 60 would have been asked for, not fewer than 30 since the start.
  RunUntilDone(world_, *http::Get(server_.Address() + "/list"));
  EXPECT_LT(server_.Asked().size(), before + 3 * kUnderWay);

  downloads::GiveUp();
  const size_t asked = server_.Asked().size();
  // 600 ms would do for all 60 files one after the other, so a download that went on would show in
  // the count.
  std::this_thread::sleep_for(std::chrono::milliseconds(10 * kFiles));
  world_.Frame(0.001f);
  EXPECT_LT(server_.Asked().size(), asked + kUnderWay);
  // A download that was given up never reports, neither success nor failure. What had arrived is
  // kept, and the size left is smaller.
  EXPECT_FALSE(files->IsDone());
  EXPECT_LT(Await(downloads::DownloadSize("master-data")).Value(), size);
}

TEST_F(Downloads, WithoutAServerTheBuiltInContentServes) {
  downloads::Setup("", folder_ / "client", "");
  EXPECT_TRUE(Await(downloads::CheckForUpdates()).Value().empty());
  EXPECT_TRUE(Await(downloads::Download("master-data")).Succeeded());

  // A server that is named but doesn't answer is a failure, unlike having none, where there is
  // simply nothing newer.
  downloads::Setup("http://127.0.0.1:1", folder_ / "client", "");
  EXPECT_FALSE(Await(downloads::CheckForUpdates()).Succeeded());
}

}  // namespace
