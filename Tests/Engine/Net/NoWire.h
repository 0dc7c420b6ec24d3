// A transport of a server that only counts what would be sent. Its clients are as real as the bench makes them.
#pragma once
#include "Engine/Net/NetServer.h"
#include "Engine/Transport/Transport.h"

struct NoWire : eng::ServerTransport {
  void start() override {}
  void stop() override {}
  bool active() const override { return true; }
  std::string address() const override { return ""; }
  void send(std::uint32_t, std::span<const std::uint8_t> packet, int) override {
    bytes += static_cast<double>(packet.size());
  }
  void disconnect(std::uint32_t, eng::ConnectionEnd) override {}
  std::string clientAddress(std::uint32_t) const override { return ""; }
  void update() override {}
  void flush() override {}
  std::size_t maxPacketSize(int) const override { return 100'000; }
  double bytes = 0;
};
