#include "engine/network/curl/CurlHttp.h"

#include <cerrno>
#include <chrono>
#include <curl/curl.h>

#include "engine/network/WebAddress.h"

namespace GantryEngine {

/// One request while libcurl works on it.
class CurlHttp::Exchange {
public:
  Exchange(CURLM* owner, const HttpRequest& request, std::shared_ptr<HttpTransfer> result)
      : multi(owner), transfer(std::move(result)), limit(std::chrono::seconds(request.timeout)) {
    Set(CURLOPT_URL, request.url.c_str());
    Set(CURLOPT_PATH_AS_IS, 1L);  // newer libraries also resolve "%2E%2E", an escaped id
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_ACCEPT_ENCODING, "");  // every compression that the library knows
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);  // or giving up a request would wait for its name look-up
    Set(CURLOPT_WRITEFUNCTION, &Exchange::Receive);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_PRIVATE, this);
    // By default a hotel's sign-in page, once it has answered for the server's name, stays the server for a
    // minute. With 0 every request would look the name up anew, since not all systems have a cache.
    Set(CURLOPT_DNS_CACHE_TIMEOUT, 5L);
    CacheCertificates();
    if (IsLoopbackAddress(request.url)) Set(CURLOPT_PROXY, "");
    if (request.method == HttpMethod::Post) SetBody(request.body);

    for (const auto& [name, value] : request.headers)  // "Name;" is libcurl's form of an empty value
      AddHeader(value.empty() ? name + ";" : name + ": " + value);
    AddHeader("Expect:");  // a large body does not wait for the server's go-ahead
    Set(CURLOPT_HTTPHEADER, headers);
  }
  ~Exchange() {
    curl_multi_remove_handle(multi, handle);
    curl_easy_cleanup(handle);
    curl_slist_free_all(headers);
  }
  Exchange(const Exchange&) = delete;
  Exchange& operator=(const Exchange&) = delete;

  bool Over() const { return transfer->done || transfer->aborted; }

  /// Nobody reads an answer while no frames run, as during a phone call. So such a pause doesn't take a
  /// request's last five seconds. With more left, the player would only wait for a connection that has died.
  void CountPause() {
    const Clock::time_point now = Clock::now();
    const Clock::duration uncounted = now - std::exchange(lastPoll, now) - std::chrono::seconds(1);
    if (uncounted <= Clock::duration::zero()) return;
    resumed = now;
    limit = std::max(limit, std::min(limit + uncounted, now - start + std::chrono::seconds(5)));
    LimitConnecting(limit);
  }
  void TryIfDue() {
    if (lastPoll < nextTry) return;
    LimitConnecting(limit - (lastPoll - start));
    nextTry = Clock::time_point::max();
    curl_multi_remove_handle(multi, handle);  // does nothing before the first try
    if (curl_multi_add_handle(multi, handle) != CURLM_OK) Finish(CURLE_FAILED_INIT);
  }
  /// A phone that changes its network has none for a moment, so a request waits for it for three seconds.
  void EndTry(CURLcode code) {
    if (LacksNetwork(code) && lastPoll - resumed < std::chrono::seconds(3))
      nextTry = lastPoll + std::chrono::milliseconds(500);
    else
      Finish(code);
  }
  void FinishIfLate() {
    if (!Over() && lastPoll - start >= limit) Finish(CURLE_OPERATION_TIMEDOUT);
  }

private:
  using Clock = std::chrono::steady_clock;

  template <class T>
  void Set(CURLoption option, T value) {
    curl_easy_setopt(handle, option, value);
  }
  long Get(CURLINFO fact) const {
    long value = 0;
    curl_easy_getinfo(handle, fact, &value);
    return value;
  }

  void AddHeader(const std::string& line) { headers = curl_slist_append(headers, line.c_str()); }

  /// libcurl limits connecting in any case, and gives the first of several addresses half of that time. A
  /// running request follows a new limit, except for the address that it is just trying.
  void LimitConnecting(Clock::duration span) {
    Set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(span / std::chrono::milliseconds(1)));
  }

  /// libcurl keeps the trusted certificates only when they come from its bundle alone. Reading them again for
  /// each connection costs a frame.
  void CacheCertificates() {
    char* bundle = nullptr;
    curl_easy_getinfo(handle, CURLINFO_CAINFO, &bundle);
    if (bundle != nullptr) Set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));
  }

  void SetBody(const std::string& body) {
    Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
    Set(CURLOPT_COPYPOSTFIELDS, body.data());
    // When a reused connection drops, libcurl silently sends the request again: a purchase would count twice.
    Set(CURLOPT_FRESH_CONNECT, 1L);
    Set(CURLOPT_FORBID_REUSE, 1L);
  }

  /// False once something was sent: a purchase that is repeated could count twice.
  bool LacksNetwork(CURLcode code) const {
    if (Get(CURLINFO_REQUEST_SIZE) > 0) return false;
    if (code == CURLE_COULDNT_CONNECT) return Get(CURLINFO_OS_ERRNO) != ECONNREFUSED;  // which a server sends
    return code == CURLE_COULDNT_RESOLVE_HOST || code == CURLE_OPERATION_TIMEDOUT;
  }

  void Finish(CURLcode code) {
    transfer->status = Get(CURLINFO_RESPONSE_CODE);
    if (code != CURLE_OK)
      transfer->error = code == CURLE_WRITE_ERROR ? "The reply is too large" : curl_easy_strerror(code);
    transfer->done = true;
  }

  static std::size_t Receive(char* bytes, std::size_t /*one*/, std::size_t count, void* exchange) {
    std::string& body = static_cast<Exchange*>(exchange)->transfer->body;
    if (body.size() + count > MAX_REPLY_BYTES) return CURL_WRITEFUNC_ERROR;
    body.append(bytes, count);
    return count;
  }

  CURLM* multi;
  CURL* handle = curl_easy_init();
  curl_slist* headers = nullptr;
  std::shared_ptr<HttpTransfer> transfer;
  const Clock::time_point start = Clock::now();
  Clock::time_point lastPoll = start;
  Clock::time_point resumed = start;  // the end of the last pause
  Clock::time_point nextTry = start;
  Clock::duration limit;  // from the start on
};

CurlHttp::CurlHttp() {
  static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
  multi = started == CURLE_OK ? curl_multi_init() : nullptr;
  if (multi == nullptr) throw Solvane::InvalidOperationException("The HTTP client could not be started");
}

CurlHttp::~CurlHttp() {
  exchanges.clear();
  curl_multi_cleanup(multi);
}

void CurlHttp::Start(const HttpRequest& request, std::shared_ptr<HttpTransfer> transfer) {
  exchanges.emplace_back(multi, request, std::move(transfer));
}

void CurlHttp::Poll() {
  exchanges.remove_if([](const Exchange& exchange) { return exchange.Over(); });
  if (exchanges.empty()) return;
  for (Exchange& exchange : exchanges) {
    exchange.CountPause();
    exchange.TryIfDue();
  }
  int remaining = 0;
  curl_multi_perform(multi, &remaining);
  while (const CURLMsg* message = curl_multi_info_read(multi, &remaining)) {
    if (message->msg != CURLMSG_DONE) continue;
    void* exchange = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &exchange);
    static_cast<Exchange*>(exchange)->EndTry(message->data.result);
  }
  for (Exchange& exchange : exchanges) exchange.FinishIfLate();
}

}  // namespace GantryEngine
