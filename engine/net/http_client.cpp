/*
 * Sends HTTP requests on a worker thread and delivers the answers on the main thread. `send` keeps
 * a transfer in `open_`, which owns it, and lends it to the worker through `fresh_`; the worker
 * runs it with curl and marks it as done. `look`, which is scheduled again while transfers are
 * open, moves those that are due to `due_` and calls their handlers. `guard_` protects `fresh_`
 * and the `done` flags. With a patience above 0, `look` waits for the network and delivers by
 * frame time instead.
 */
#include "engine/net/http_client.h"

#include <curl/curl.h>
#include <signal.h>
#include <strings.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <limits>

#include "engine/files/disk.h"
#include "engine/net/certificates.h"
#include "engine/stage/director.h"
#include "engine/time/clock.h"
#include "engine/time/time_tolerance.h"

namespace engine {
namespace {

constexpr size_t kLongestBody = 64 << 20;  // maximum size of a reply
constexpr double kForever = std::numeric_limits<double>::infinity();
constexpr double kLongestWait = 1e6;  // maximum timeout that is passed to curl, in seconds

double now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

// At least 1, because curl takes a timeout of 0 as its default or as none. The upper limit makes
// infinity usable, and 1e9 ms still fits into an int.
long milliseconds(double seconds) { return std::max(1L, std::lround(std::min(seconds, kLongestWait) * 1000)); }

// A missing header, a negative number or one that can't be parsed means no hold.
double holdOf(const HttpResponse& response) {
  const std::string text(response.header("X-Hold"));
  const double hold = text == "forever" ? kForever : std::strtod(text.c_str(), nullptr);
  return hold > 0 ? hold : 0;
}

// For blank text `find_last_not_of` returns `npos`, and adding 1 wraps to 0, which leaves an empty
// view.
std::string_view trimmed(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\r\n";
  text = text.substr(0, text.find_last_not_of(kBlanks) + 1);
  return text.substr(std::min(text.find_first_not_of(kBlanks), text.size()));
}

// The size is checked before appending, so the body never exceeds the limit. The error set here
// takes precedence over curl's own in `finish`.
size_t takeBody(const char* bytes, size_t, size_t count, HttpResponse* response) {
  if (response->body.size() + count > kLongestBody) {
    response->error = "the answer is too long";
    return 0;  // aborts the transfer
  }
  response->body.append(bytes, count);
  return count;
}

size_t takeHeader(const char* bytes, size_t, size_t count, HttpResponse* response) {
  const std::string_view line(bytes, count);
  if (line.starts_with("HTTP/")) response->headers.clear();  // drops the headers of an interim response (100 Continue)
  // Splits at the first colon, so values may contain more of them. Lines without one, like the
  // blank line at the end, are skipped.
  if (const size_t colon = line.find(':'); colon != line.npos)
    response->headers.emplace_back(line.substr(0, colon), trimmed(line.substr(colon + 1)));
  return count;
}

}  // namespace

// Ignores case and returns the first match. The view points into `headers`, and a missing header
// looks like an empty one.
std::string_view HttpResponse::header(std::string_view name) const {
  for (const auto& [key, value] : headers)
    if (key.size() == name.size() && strncasecmp(key.data(), name.data(), name.size()) == 0) return value;
  return {};
}

/// A request that is being sent. The worker thread uses it from `send` until it is done, then the main thread does.
struct HttpClient::Transfer {
  /// In scripted runs, timeouts are counted in frames. `patience` is then the limit in real seconds.
  Transfer(HttpRequest* what, unsigned written, double patience)
      : request(what),
        written(written),
        limits(patience > 0 ? HttpRequest::Timeouts{patience, patience, patience} : what->timeouts) {
    for (const auto& line : request->headers) headers = curl_slist_append(headers, line.c_str());
    // otherwise curl may wait a second for "100 Continue" before it sends a long body
    headers = curl_slist_append(headers, "Expect:");
    if (patience > 0) headers = curl_slist_append(headers, ("X-Time: " + std::to_string(wallClock())).c_str());
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
    set(CURLOPT_URL, request->url.c_str());
    set(CURLOPT_HTTPHEADER, headers);
    // The size has to be set before the body is copied. Otherwise curl would measure it as a C
    // string and cut it at the first zero byte.
    if (request->method == HttpRequest::Method::post) {
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request->body.size()));
      set(CURLOPT_COPYPOSTFIELDS, request->body.data());
    }
    set(CURLOPT_PROTOCOLS_STR, "http,https");  // URLs may come from a server: allow no other protocols, like file:
    set(CURLOPT_PROXY, "");                    // ignores proxies set in the environment
    set(CURLOPT_CONNECTTIMEOUT_MS, milliseconds(limits.connect));
    set(CURLOPT_TIMEOUT_MS, milliseconds(limits.total));
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // closing doesn't wait for a DNS query
    set(CURLOPT_ERRORBUFFER, error);
    set(CURLOPT_HEADERFUNCTION, takeHeader);
    set(CURLOPT_HEADERDATA, &response);
    set(CURLOPT_WRITEFUNCTION, takeBody);
    set(CURLOPT_WRITEDATA, &response);
    set(CURLOPT_PRIVATE, this);
  }
  // curl doesn't copy the header list, so it is freed after the handle that uses it.
  ~Transfer() {
    curl_easy_cleanup(curl);
    curl_slist_free_all(headers);
  }

  /// Returns the seconds until the read timeout.
  double patienceLeft() {
    // Measures silence, not the total time: the clock restarts whenever the byte count has
    // changed, and until the connection is ready. With a read timeout of 10 s and the last byte 4
    // s ago, 6 are left.
    long head = 0;
    curl_off_t down = 0, up = 0, connected = 0;
    curl_easy_getinfo(curl, CURLINFO_HEADER_SIZE, &head);
    curl_easy_getinfo(curl, CURLINFO_SIZE_DOWNLOAD_T, &down);
    curl_easy_getinfo(curl, CURLINFO_SIZE_UPLOAD_T, &up);
    curl_easy_getinfo(curl, CURLINFO_PRETRANSFER_TIME_T, &connected);
    const curl_off_t before = std::exchange(moved, head + down + up);
    if (moved != before || !connected) heard = now();
    return heard + limits.read - now();
  }

  /// For scripted runs: `timeout`, `waited` and `hold` are in seconds of frame time.
  double timeout() const { return std::min(request->timeouts.read, request->timeouts.total); }
  // An answer is due after its hold, but no later than the timeout. The tolerance absorbs rounding
  // in the sum of frame intervals: a hold of .05 s ends with the third frame of 1/60 s.
  bool isDue() const { return waited + kTimeTolerance >= std::min(hold, timeout()); }

  const Ref<HttpRequest> request;
  const unsigned written;
  const HttpRequest::Timeouts limits;  // in real seconds
  // curl keeps pointers to this, to `error` and to the transfer, so a transfer must not move in
  // memory. That's why `open_` holds pointers.
  HttpResponse response;
  // Written and read under `guard_`. Once it is set, the worker must not touch the transfer any
  // more.
  bool done = false;
  double hold = 0, waited = 0;

  CURL* const curl = curl_easy_init();
  curl_slist* headers = nullptr;
  char error[CURL_ERROR_SIZE] = {};
  curl_off_t moved = 0;
  double heard = now();
};

HttpClient& httpClient() {
  static const Ref<HttpClient> own(new HttpClient);
  return *own;
}

HttpClient::HttpClient() { curl_global_init(CURL_GLOBAL_DEFAULT); }
HttpClient::~HttpClient() { close(); }

void HttpClient::followFrames(double patience) { patience_ = patience; }

void HttpClient::send(HttpRequest* request, unsigned written) {
  // The worker starts with the first request, and again with the first one after `close`. `multi_`
  // has to exist before the thread does.
  if (!worker_.joinable()) {
    multi_ = curl_multi_init();
    worker_ = std::jthread([this](std::stop_token stop) { work(std::move(stop)); });
  }
  open_.push_back(std::make_unique<Transfer>(request, written, patience_));
  {
    std::lock_guard lock(guard_);
    fresh_.push_back(open_.back().get());
  }
  // Ends the worker's poll, which could otherwise sleep for a long time. If it isn't polling yet,
  // its next poll returns at once.
  curl_multi_wakeup(multi_);
  lookEachFrame();
}

void HttpClient::close() {
  if (!worker_.joinable()) return;
  // The order matters: the stop request comes before the wake-up, so that the worker sees it, and
  // the worker has ended before anything it uses is freed. Handlers of open requests aren't
  // called.
  worker_.request_stop();
  curl_multi_wakeup(multi_);
  worker_.join();
  curl_multi_cleanup(std::exchange(multi_, nullptr));
  fresh_.clear();
  due_.clear();
  open_.clear();
}

void HttpClient::work(std::stop_token stop) {
  sigset_t all;
  sigfillset(&all);
  pthread_sigmask(SIG_BLOCK, &all, nullptr);  // otherwise a broken connection would end the process (SIGPIPE)

  constexpr double kGlance = .002;  // interval for checking whether the disk has written
  std::vector<Transfer*> waiting, running;
  while (!stop.stop_requested()) {
    {
      std::lock_guard lock(guard_);
      waiting.insert(waiting.end(), fresh_.begin(), fresh_.end());
      fresh_.clear();
    }
    // A request starts only when the disk has written up to its `written` number. Until then it
    // stays in `waiting`.
    std::erase_if(waiting, [&](Transfer* transfer) {
      if (!disk().hasWritten(transfer->written)) return false;
      trustPhonesCertificates(transfer->curl);  // slow the first time, since it reads about a hundred files
      curl_multi_add_handle(multi_, transfer->curl);
      running.push_back(transfer);
      return true;
    });
    int count = 0;
    curl_multi_perform(multi_, &count);
    while (const CURLMsg* message = curl_multi_info_read(multi_, &count)) {
      Transfer* transfer = nullptr;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      // Must come before `finish`, after which the main thread may destroy the transfer.
      std::erase(running, transfer);
      finish(*transfer, message->data.result);
    }
    // Nothing wakes the poll when the disk has written, so it is short while requests wait for
    // that. Otherwise it lasts until the nearest read timeout: with 3 and 8 s left, 3 s.
    double patience = waiting.empty() ? kLongestWait : kGlance;
    std::erase_if(running, [&](Transfer* transfer) {
      const double left = transfer->patienceLeft();
      patience = std::min(patience, left);
      if (left <= 0) finish(*transfer, CURLE_OPERATION_TIMEDOUT);
      // Uses the local number, since the transfer may be gone after `finish`.
      return left <= 0;
    });
    curl_multi_poll(multi_, nullptr, 0, static_cast<int>(milliseconds(patience)), nullptr);
  }
  // `close` cleans up the multi handle and then the transfers, so none may still be attached.
  for (Transfer* transfer : running) curl_multi_remove_handle(multi_, transfer->curl);
}

void HttpClient::finish(Transfer& transfer, int result) {
  // Detaches the handle while the worker still owns the transfer.
  curl_multi_remove_handle(multi_, transfer.curl);
  HttpResponse& response = transfer.response;
  curl_easy_getinfo(transfer.curl, CURLINFO_RESPONSE_CODE, &response.status);
  // A 404 is no success, but leaves `error` empty, since curl itself didn't fail.
  response.succeeded = result == CURLE_OK && response.status >= 200 && response.status < 300;
  if (result != CURLE_OK && response.error.empty())
    response.error = *transfer.error ? transfer.error : curl_easy_strerror(static_cast<CURLcode>(result));
  // A real timeout counts as an endless hold, so a scripted run reports it when its frame time is
  // up.
  transfer.hold = result == CURLE_OPERATION_TIMEDOUT ? kForever : holdOf(response);
  std::lock_guard lock(guard_);
  transfer.done = true;
  finished_.notify_all();
}

void HttpClient::lookEachFrame() {
  // The flag keeps several requests in one frame from scheduling `look` more than once.
  if (!std::exchange(looking_, true)) director().runOnMain(Callback<>(this, &HttpClient::look));
}

void HttpClient::look() {
  // Reset first, so that a handler that sends a request can schedule the next call.
  looking_ = false;
  const bool byFrames = patience_ > 0;
  {
    std::unique_lock lock(guard_);
    // Blocks the frame until the network is done, so that its speed doesn't decide in which frame
    // an answer arrives.
    if (byFrames) finished_.wait(lock, [&] { return std::ranges::all_of(open_, &Transfer::done); });
    for (auto& transfer : open_) transfer->waited += director().getFrameInterval();
    // Stable, so that answers that are due together arrive in the order of their requests.
    const auto due = std::stable_partition(open_.begin(), open_.end(), [&](const auto& transfer) {
      return !transfer->done || (byFrames && !transfer->isDue());
    });
    due_.assign(std::move_iterator(due), std::move_iterator(open_.end()));
    open_.erase(due, open_.end());
  }
  while (!due_.empty() && holders() > 1) {  // a handler may close or release the client
    // Taken out of the list before the call, so the transfer outlives a handler that calls
    // `close`. The lock is free by now, because a handler may also call `send`.
    const auto transfer = std::move(due_.front());
    due_.erase(due_.begin());
    // With a hold of 60 s and a timeout of 10 s, the handler gets this error after 10 s of frame
    // time, even though the real answer is here.
    if (byFrames && transfer->hold > transfer->timeout()) transfer->response = {.error = "no answer in time"};
    transfer->request->onAnswer(transfer->request, transfer->response);
  }
  if (!open_.empty()) lookEachFrame();
}

}  // namespace engine
