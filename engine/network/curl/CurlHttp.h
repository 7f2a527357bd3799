#pragma once

#include <list>

#include "engine/network/Http.h"

namespace GantryEngine {

/// The HTTP client on libcurl's multi interface.
class CurlHttp final : public Http {
public:
  CurlHttp();
  ~CurlHttp() override;

  void Poll() override;

private:
  class Exchange;

  void Start(const HttpRequest& request, std::shared_ptr<HttpTransfer> transfer) override;

  void* multi;  // CURLM
  std::list<Exchange> exchanges;
};

}  // namespace GantryEngine
