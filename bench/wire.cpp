// The longest that each call of a connection held up the main thread. None may wait for a socket, a
// name server or another thread: the aim is below 1 ms, also when a connect is dropped half way.

#include <sys/resource.h>
#include <time.h>

#include <cstdio>

#include "platform/core/clock.h"
#include "platform/core/log.h"
#include "platform/net/threads.h"
#include "protocol/wire/net_tcp_client2.h"
#include "protocol/wire/net_udp_client2.h"
#include "protocol/wire/peers.h"

namespace {

constexpr int kRounds = 500;

struct Longest {
  double milliseconds = 0;  // as the clock on the wall has it, the machine's other work included
  double processor = 0;     // of these the thread itself ran
  long waits = 0;           // how often it slept, for a lock or anything else
};
std::map<std::string, Longest> calls;

double ProcessorMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return 1e3 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

long Waits() {
  rusage usage;
  getrusage(RUSAGE_THREAD, &usage);
  return usage.ru_nvcsw;
}

template <class Call>
void Timed(const char* name, Call&& call) {
  Longest& longest = calls[name];
  const long waits = Waits();
  const double processor = ProcessorMilliseconds();
  const double begin = clocks::RealSeconds();
  call();
  longest.milliseconds = std::max(longest.milliseconds, 1000 * (clocks::RealSeconds() - begin));
  longest.processor = std::max(longest.processor, ProcessorMilliseconds() - processor);
  longest.waits += Waits() - waits;
}

template <class Client>
void Converse(std::unique_ptr<Client> client, const std::function<void()>& greet,
              const std::function<void(Client&)>& ask) {
  Timed("Connect", [&] { client->Connect([] {}); });
  while (!client->Connected() && !client->Disconnected()) std::this_thread::yield();
  greet();
  Timed("SendRequest", [&] { ask(*client); });
  for (int frame = 0; frame < 5; ++frame)
    Timed("ProcessMessages", [&] { client->ProcessMessages(); });
  Timed("Disconnect", [&] { client->Disconnect("done"); });
  Timed("destruction", [&] { client.reset(); });
}

void DropHalfWay(const std::string& host, uint16_t port) {
  auto client = std::make_unique<NetTCPClient2>(host, port);
  Timed("Connect", [&] { client->Connect(nullptr); });
  std::this_thread::sleep_for(std::chrono::milliseconds(1));
  Timed("destruction while connecting", [&] { client.reset(); });
}

}  // namespace

int main() {
  for (const char* tag : {"TCP", "UDP", "Net"}) logging::SetEnabled(tag, false);
  MemoryProtectedStore store;
  const auto session = std::make_shared<Session>(store);
  GamePeer game, silent;
  ChatPeer chat;
  silent.LeavesCallersWaiting();
  for (int round = 0; round < kRounds; ++round) {
    Converse<NetTCPClient2>(
        std::make_unique<NetTCPClient2>("127.0.0.1", game.Port()), [&] { game.Accepts(); },
        [](NetTCPClient2& client) { client.SendRequest(Request::CreateWithCmd(33), "", nullptr); });
    Converse<NetUDPClient2>(
        std::make_unique<NetUDPClient2>("127.0.0.1", chat.Port(), session), [] {},
        [](NetUDPClient2& client) {
          client.SendRequest(Request::CreateWithCmd(9), nullptr, false);
        });
    DropHalfWay("127.0.0.1", silent.Port());
    if (round % 50 == 0) DropHalfWay("no.such.host.invalid", 1);
  }
  threads::WaitForAll(10);
  std::printf("%d rounds: the longest call, its longest processor time, waits of all\n", kRounds);
  for (const auto& [call, longest] : calls) {
    std::printf("  %-30s %7.3f ms %7.3f ms %5ld\n", call.c_str(), longest.milliseconds,
                longest.processor, longest.waits);
  }
}
