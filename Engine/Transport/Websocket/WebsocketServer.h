// A server for websockets, "ws://machine:port", or with a certificate "wss://machine:port".
#pragma once
#include "Engine/Transport/Transport.h"

namespace eng {
inline constexpr std::size_t kMostWebsocketPacket = 4'000'000, kWebsocketBatch = 16'384;

class WebsocketServer final : public ServerTransport {
 public:
  struct Options {
    std::string host = {};                           // the address to listen at; all of this machine when empty
    std::uint16_t port = 0;                          // 0: any free one
    std::string certificateFile = {}, keyFile = {};  // PEM, the whole chain; with them the server speaks TLS
  };
  explicit WebsocketServer(Options options) : options_(std::move(options)) {}
  ~WebsocketServer() override { stop(); }

  void start() override;
  void stop() override;
  bool active() const override { return run_ != nullptr; }
  std::string address() const override;
  std::uint16_t port() const;
  std::size_t maxPacketSize(int) const override { return kMostWebsocketPacket; }
  std::size_t batchThreshold(int) const override { return kWebsocketBatch; }
  void admit(std::uint32_t connection) override;
  void send(std::uint32_t connection, std::span<const std::uint8_t> packet, int channel) override;
  void disconnect(std::uint32_t connection, ConnectionEnd why) override;
  std::string clientAddress(std::uint32_t connection) const override;
  void update() override;
  void flush() override;

 private:
  struct Run;  // from start to stop
  void receive(Run& run);
  Options options_;
  std::shared_ptr<Run> run_;
  std::uint32_t lastConnection_ = 0;
};
}  // namespace eng
