#include "platform/device/downloads.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "platform/core/world.h"
#include "platform/device/http.h"
#include "platform/files/files.h"
#include "support/http_server.h"

namespace {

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
  server.Serve("/endless", {200, std::string(http::kLargestDocument + 1, 'x')});
  struct Case {
    std::string url;
    http::Outcome outcome;
    int status;
    std::string body;
  };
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
  http::Get(server.Address() + "/late", [](const http::Request&) { FAIL() << "nobody listens"; });
}

// A server's folder made by the tool that content teams use, and a client's folder beside it.
class Downloads : public testing::Test {
 protected:
  Downloads() {
    server_.ServeFolder(folder_ / "site");
    Start();
  }
  ~Downloads() override {
    files::SetNewer({});
    std::filesystem::remove_all(folder_);
  }

  void Start() { downloads::Setup(server_.Address(), folder_ / "client"); }
  void Publish(const std::map<std::string, std::string>& content) {
    std::filesystem::remove_all(folder_ / "content");
    for (const auto& [key, bytes] : content) {
      const auto path = folder_ / "content" / key;
      std::filesystem::create_directories(path.parent_path());
      std::ofstream(path, std::ios::binary) << bytes;
    }
    const std::string command = fmt::format("tools/publish {} {}", (folder_ / "content").string(),
                                            (folder_ / "site").string());
    ASSERT_EQ(std::system(command.c_str()), 0);
  }
  template <class T>
  const downloads::Result<T>& Await(const downloads::Pending<T>& pending) {
    RunUntilDone(world_, *pending);
    kept_.push_back(pending);
    return *pending;
  }
  // All that a start does to be up to date.
  bool Update() {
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
  Publish({{"Excels/Hero.bytes", "heroes 1"}, {"Texts/a.bytes", "text"}});
  ASSERT_TRUE(Await(downloads::Check()).Value());
  EXPECT_EQ(Await(downloads::CheckForUpdates()).Value(), std::vector<std::string>{"main"});
  ASSERT_TRUE(Await(downloads::UpdateCatalogs({"main"})).Succeeded());
  EXPECT_EQ(Await(downloads::DownloadSize("master-data")).Value(), 12);
  EXPECT_EQ(downloads::Bytes("Excels/Hero.bytes"), std::nullopt);
  ASSERT_TRUE(Await(downloads::Download("master-data")).Succeeded());
  EXPECT_EQ(downloads::CurrentProgress().received, 12);
  EXPECT_EQ(downloads::Bytes("Excels/Hero.bytes"), "heroes 1");
  EXPECT_EQ(files::Read("Texts/a.bytes"), "text");
  EXPECT_TRUE(Await(downloads::CheckForUpdates()).Value().empty());

  // Only what has changed is fetched; what is gone there goes here.
  Publish({{"Excels/Hero.bytes", "heroes 22"}});
  ASSERT_EQ(Await(downloads::CheckForUpdates()).Value().size(), 1U);
  ASSERT_TRUE(Await(downloads::UpdateCatalogs({"main"})).Succeeded());
  EXPECT_EQ(Await(downloads::DownloadSize("master-data")).Value(), 9);
  EXPECT_EQ(downloads::Bytes("Excels/Hero.bytes"), "heroes 1") << "all files of a label at once";
  ASSERT_TRUE(Await(downloads::Download("master-data")).Succeeded());
  EXPECT_FALSE(files::Exists("Texts/a.bytes"));

  files::SetNewer({});
  Start();
  ASSERT_TRUE(Await(downloads::Check()).Value());
  EXPECT_EQ(downloads::Bytes("Excels/Hero.bytes"), "heroes 22");
  EXPECT_EQ(Await(downloads::DownloadSize("master-data")).Value(), 0);
}

TEST_F(Downloads, ADamagedFileFailsAndTheOldOnesStay) {
  Publish({{"a", "old a"}, {"b", "old b"}});
  ASSERT_TRUE(Update());

  Publish({{"a", "new a"}, {"b", "new b"}});
  const std::string hash_of_b = [this] {
    for (const auto& file : std::filesystem::directory_iterator(folder_ / "site/files")) {
      std::ifstream in(file.path());
      std::string bytes(std::istreambuf_iterator<char>(in), {});
      if (bytes == "new b") return file.path().filename().string();
    }
    return std::string();
  }();
  server_.Serve("/files/" + hash_of_b, {200, "bad b"});
  EXPECT_FALSE(Update());
  EXPECT_EQ(files::Read("a") + files::Read("b"), "old aold b");

  server_.Serve("/files/" + hash_of_b, {200, "new b"});
  ASSERT_TRUE(Await(downloads::Download("master-data")).Succeeded());
  EXPECT_EQ(files::Read("a") + files::Read("b"), "new anew b");
}

// By a phone that ran out of power, or of room.
TEST_F(Downloads, AFileThatWasDamagedHereIsFetchedAnew) {
  Publish({{"a", "all of a"}});
  ASSERT_TRUE(Update());
  const std::string file = files::NewerBelow("a").at("a");
  for (const char* damage : {"all", "ALL of a"}) {
    SCOPED_TRACE(damage);
    std::ofstream(file, std::ios::binary) << damage;
    Start();
    Await(downloads::Check());
    EXPECT_FALSE(files::Exists("a")) << "the built-in one serves, if there is one";
    ASSERT_TRUE(Update());
    EXPECT_EQ(files::Read("a"), "all of a");
  }
}

// Whoever plays meanwhile keeps what he began with; the next start is quick.
TEST_F(Downloads, WhatIsGivenUpServesTheNextStart) {
  Publish({{"a", "old"}});
  ASSERT_TRUE(Update());
  Publish({{"a", "newer"}});
  Await(downloads::CheckForUpdates());
  ASSERT_TRUE(Await(downloads::UpdateCatalogs({"main"})).Succeeded());
  const auto late = downloads::Download("master-data");
  downloads::GiveUp();
  while (downloads::CurrentProgress().received < 5) world_.Frame(0.001f);
  for (int i = 0; i < 100; ++i) {
    world_.Frame(0.001f);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_FALSE(late->IsDone());
  EXPECT_EQ(files::Read("a"), "old");
  Start();
  EXPECT_EQ(Await(downloads::DownloadSize("master-data")).Value(), 0);
}

TEST_F(Downloads, WithoutAServerTheBuiltInContentServes) {
  downloads::Setup("", folder_ / "client");
  EXPECT_TRUE(Await(downloads::CheckForUpdates()).Value().empty());
  EXPECT_TRUE(Await(downloads::Download("master-data")).Succeeded());

  downloads::Setup("http://127.0.0.1:1", folder_ / "client");
  EXPECT_FALSE(Await(downloads::CheckForUpdates()).Succeeded());
}

}  // namespace
