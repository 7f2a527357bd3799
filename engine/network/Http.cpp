/*
 * Checks the headers of a request before the backend starts it, and hooks the backend's Poll into
 * the input step of the frame.
 */
#include "engine/network/Http.h"

#include "engine/scene/Host.h"

namespace GantryEngine {

std::shared_ptr<HttpTransfer> Http::Send(const HttpRequest& request) {
  // The explicit length keeps the null character in the set, where a plain literal would end.
  constexpr std::string_view lineEnds("\r\n\0", 3);
  for (const auto& [name, value] : request.headers)
    if ((name + value).find_first_of(lineEnds) != std::string::npos)
      throw Solvane::ArgumentException("A request header contains a line break");
  auto transfer = std::make_shared<HttpTransfer>();
  Start(request, transfer);
  return transfer;
}

Http& AddHttp(Host& host, std::unique_ptr<Http> backend) {
  Http& http = host.Add(std::move(backend));
  host.AddToFrame(FrameStep::Input, [&http] { http.Poll(); });
  return http;
}

}  // namespace GantryEngine
