#pragma once

#include "engine/network/Udp.h"

namespace GantryEngine {

/// The transport of a device without a network: no host can be started.
class NullUdp final : public Udp {
public:
  std::unique_ptr<UdpHost> StartClient(const UdpSettings&) override {
    throw UdpException("There is no network");
  }
  std::unique_ptr<UdpHost> StartServer(const UdpSettings& settings, const std::string&, std::uint16_t,
                                       int) override {
    return StartClient(settings);
  }
};

}  // namespace GantryEngine
