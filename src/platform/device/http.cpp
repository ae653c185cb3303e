/*
 * Runs GET requests through one libcurl multi handle on a thread of its own. Ask queues a request
 * under the lock and wakes the thread; Run starts it, moves the bytes and puts what has ended into
 * a second queue, which HandIn empties on the main thread. Between the queues a request's body,
 * status and ending belong to the network thread, and `outcome_` changes only in HandIn, which is
 * what lets the getters do without a lock. Holding counts as interest: a request whose only
 * pointer is the client's own is dropped.
 */
#include "platform/device/http.h"

#include <curl/curl.h>

#include <deque>
#include <unordered_map>

#include "platform/core/guard.h"
#include "platform/core/world.h"
#include "platform/text/unicode.h"

namespace http {
namespace {

constexpr long kConnectSeconds = 10;
constexpr long kSilentSeconds = 30;  // a transfer that stands still this long has failed
constexpr size_t kFilesAtOnce = 6;

using RequestPtr = std::shared_ptr<Request>;

}  // namespace

// One thread carries all transfers; the world hands in what has ended.
class Client {
 public:
  // The thread starts last, since Run uses the multi handle at once. curl_global_init runs once
  // per process, however many clients are made.
  Client() {
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    multi_ = ready == CURLE_OK ? curl_multi_init() : nullptr;
    if (multi_ == nullptr) throw std::runtime_error("there is no HTTP client");
    World::Instance().AddStep(Phase::HandIn, [this] { HandIn(); });
    thread_ = std::thread([this] { Run(); });
  }
  // The order matters: the flag, then the wake-up that ends the poll, then the join; the multi
  // handle may only go when the thread no longer uses it.
  ~Client() {
    {
      const std::lock_guard lock(lock_);
      ended_ = true;
    }
    curl_multi_wakeup(multi_);
    thread_.join();
    curl_multi_cleanup(multi_);
  }

  RequestPtr Ask(std::string url, size_t limit, Request::Done done, Request::Keep keep) {
    auto request = std::make_shared<Request>();
    request->url_ = std::move(url);
    request->limit_ = limit;
    request->done_ = std::move(done);
    request->keep_ = std::move(keep);
    {
      const std::lock_guard lock(lock_);
      asked_.push_back(request);
    }
    curl_multi_wakeup(multi_);
    return request;
  }

 private:
  struct Transfer {
    RequestPtr request;
    char problem[CURL_ERROR_SIZE] = "";
  };

  void Run() {
    while (true) {
      std::deque<RequestPtr> asked;
      {
        const std::lock_guard lock(lock_);
        if (ended_) break;
        asked.swap(asked_);
      }
      for (RequestPtr& request : asked) {
        request->keep_ ? files_.push_back(std::move(request)) : Begin(std::move(request));
      }
      int running = 0;
      curl_multi_perform(multi_, &running);
      int left = 0;
      while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
      }
      ForgetWhatNobodyHolds();
      // Comes after the ended and forgotten ones have left, so their places are filled in the same
      // turn: with 4 files under way and 5 waiting, 2 begin.
      for (; !files_.empty() && FilesUnderWay() < kFilesAtOnce; files_.pop_front()) {
        Begin(std::move(files_.front()));
      }
      // Sleeps until a socket stirs, Ask wakes it or a second is over, so a request that nobody
      // holds is noticed even when the network is quiet.
      curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
    }
    for (auto& [easy, transfer] : transfers_) Drop(easy);
  }

  void Drop(CURL* easy) {
    curl_multi_remove_handle(multi_, easy);
    curl_easy_cleanup(easy);
  }

  // Each request has one pointer inside the client, in a queue or a transfer, so a count of 1
  // means that no caller is left.
  static bool IsForgotten(const RequestPtr& request) { return request.use_count() == 1; }

  void ForgetWhatNobodyHolds() {
    std::erase_if(files_, IsForgotten);
    std::erase_if(transfers_, [&](const auto& transfer) {
      if (!IsForgotten(transfer.second.request)) return false;
      Drop(transfer.first);
      return true;
    });
  }

  size_t FilesUnderWay() const {
    return static_cast<size_t>(std::ranges::count_if(transfers_, [](const auto& transfer) {
      return transfer.second.request->keep_ != nullptr;
    }));
  }

  void Begin(RequestPtr request) {
    CURL* easy = curl_easy_init();
    // References to an unordered_map's elements outlive a rehash, so curl may keep the address of
    // `problem` while other transfers are added.
    Transfer& transfer = transfers_[easy];
    transfer.request = std::move(request);
    curl_easy_setopt(easy, CURLOPT_URL, transfer.request->url_.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    const bool secure = text::Lower(transfer.request->url_.substr(0, 6)) == "https:";
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, secure ? "https" : "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // leaving must not wait for a name server
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, transfer.problem);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, transfer.request.get());
    curl_easy_setopt(
        easy, CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t size, void* to) -> size_t {
          auto& request = *static_cast<Request*>(to);
          // With a limit of 10 and 8 bytes held, 2 more fit and 3 don't. Taking 0 bytes makes curl
          // end the transfer with an error, and End keeps the text set here.
          if (request.body_.size() + size > request.limit_) {
            request.error_ = fmt::format("more than {} bytes", request.limit_);
            return 0;
          }
          request.body_.append(bytes, size);
          request.received_ += static_cast<int64_t>(size);
          return size;
        });
    curl_multi_add_handle(multi_, easy);
  }

  void End(CURL* easy, CURLcode result) {
    const auto found = transfers_.find(easy);
    Request& request = *found->second.request;
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    request.status_ = static_cast<int>(status);
    // A broken transfer loses its partial body, while a status from 400 up keeps the body for the
    // caller to read.
    if (result != CURLE_OK) {
      request.ending_ = Outcome::ConnectionError;
      request.body_ = {};
      if (request.error_.empty()) {
        request.error_ =
            *found->second.problem ? found->second.problem : curl_easy_strerror(result);
      }
    } else if (status >= 400) {
      request.ending_ = Outcome::StatusError;
      request.error_ = fmt::format("status {}", status);
    } else {
      request.ending_ = Outcome::Answer;
      if (request.keep_) Keep(request);
    }
    Drop(easy);
    const std::lock_guard lock(lock_);
    ended_requests_.push_back(std::move(found->second.request));
    transfers_.erase(found);
  }

  // Called without the lock, so Ask and HandIn don't wait for it. An exception that left the
  // thread would end the process; here it becomes the request's error.
  static void Keep(Request& request) {
    try {
      request.keep_(std::move(request.body_));
    } catch (const std::exception& error) {
      request.ending_ = Outcome::ConnectionError;
      request.error_ = error.what();
    }
  }

  // The queue is swapped out so that callbacks run without the lock and may ask for more, which
  // would otherwise lock it twice.
  void HandIn() {
    std::deque<RequestPtr> ended;
    {
      const std::lock_guard lock(lock_);
      ended.swap(ended_requests_);
    }
    for (const RequestPtr& request : ended) {
      if (IsForgotten(request)) continue;
      request->outcome_ = request->ending_;
      // Addresses may carry what is nobody's business after the question mark.
      const std::string address = request->url_.substr(0, request->url_.find('?'));
      if (!request->Ok()) logging::Warning("HTTP", "{}: {}", address, request->error_);
      if (request->done_) Guarded(address, [&] { request->done_(*request); });
      // Lets go of what the callbacks hold; one that captured its own request would keep it alive
      // for good.
      request->done_ = nullptr;
      request->keep_ = nullptr;
    }
  }

  std::mutex lock_;
  std::deque<RequestPtr> asked_;
  std::deque<RequestPtr> ended_requests_;
  bool ended_ = false;

  CURLM* multi_ = nullptr;
  // Of the thread.
  std::unordered_map<CURL*, Transfer> transfers_;
  std::deque<RequestPtr> files_;  // that wait for their turn
  std::thread thread_;
};

// Works byte by byte, so a character beyond ASCII becomes several escapes: in UTF-8 "a b/é" gives
// "a%20b%2F%C3%A9".
std::string Encoded(std::string_view text) {
  std::string encoded;
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    const bool plain = byte < 0x80 && (std::isalnum(byte) != 0 || c == '-' || c == '_' || c == '.');
    encoded += plain ? std::string(1, c) : fmt::format("%{:02X}", byte);
  }
  return encoded;
}

std::shared_ptr<const Request> Get(std::string url, Request::Done done) {
  return World::Instance().Part<Client>().Ask(std::move(url), kLargestDocument, std::move(done),
                                              nullptr);
}

std::shared_ptr<const Request> Fetch(std::string url, size_t limit, Request::Keep keep,
                                     Request::Done done) {
  return World::Instance().Part<Client>().Ask(std::move(url), limit, std::move(done),
                                              std::move(keep));
}

}  // namespace http
