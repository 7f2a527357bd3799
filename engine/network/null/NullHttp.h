#pragma once

#include <vector>

#include "engine/network/Http.h"

namespace GantryEngine {

/// An HTTP client without a network: it remembers each request and fails it.
class NullHttp final : public Http {
public:
  void Poll() override {}

  std::vector<HttpRequest> requests;

private:
  void Start(const HttpRequest& request, std::shared_ptr<HttpTransfer> transfer) override {
    requests.push_back(request);
    transfer->done = true;
    transfer->error = "There is no network";
  }
};

}  // namespace GantryEngine
