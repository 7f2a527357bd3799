#pragma once

// HTTP requests that run in the background while the frames go on. curl/ is the real client; null/ has no
// network. Nothing here blocks, and results change only in Poll, which the host calls once a frame.
//
//   const auto transfer = GetHttp().Send({.url = "https://example.org/news"});
//   …
//   if (transfer->done && transfer->error.empty()) Show(transfer->body);

#include <cstdint>
#include <memory>
#include <string>

#include "engine/registry/OrderedMap.h"
#include "engine/scene/Service.h"

namespace GantryEngine {

class Host;

enum class HttpMethod { Get, Post };

struct HttpRequest {
  HttpMethod method = HttpMethod::Get;
  std::string url = {};
  OrderedMap<std::string> headers = {};
  std::string body = {};  // of a POST
  int timeout = 60;  // seconds for the whole exchange, of which a pause between polls doesn't take the last 5
};

/// The state of one request. The request goes on when its sender lets go of this.
struct HttpTransfer {
  /// Gives the request up; it is never reported as done.
  void Abort() { aborted = true; }

  bool done = false;
  bool aborted = false;
  std::string error;  // why no complete reply arrived; empty when one did, whatever its status
  std::int64_t status = 0;
  std::string body;
};

/// Certificates are always checked, and redirects are not followed. As long as nothing of a request was sent,
/// it waits up to three seconds for a network.
class Http {
public:
  /// A longer reply ends its transfer with an error.
  static constexpr std::size_t MAX_REPLY_BYTES = 16 << 20;

  virtual ~Http() = default;

  /// Starts a request. A header with a line break raises an ArgumentException, and nothing is sent.
  std::shared_ptr<HttpTransfer> Send(const HttpRequest& request);
  /// Moves all transfers on as far as possible without waiting.
  virtual void Poll() = 0;

protected:
  virtual void Start(const HttpRequest& request, std::shared_ptr<HttpTransfer> transfer) = 0;
};

/// Gives the host an HTTP client, which is polled at the start of every frame.
Http& AddHttp(Host& host, std::unique_ptr<Http> backend);

inline Http& GetHttp() { return GetService<Http>(); }

}  // namespace GantryEngine
