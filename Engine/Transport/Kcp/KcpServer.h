// The server of reliable UDP, for addresses like "kcp://machine:7777".
#pragma once
#include "Engine/Transport/Kcp/KcpConnection.h"
#include "Engine/Transport/Kcp/KcpSocketThread.h"

namespace eng {
inline constexpr std::uint16_t kKcpPort = 7777;

class KcpServer final : public ServerTransport {
 public:
  struct Options {
    std::string host = {};          // the address to listen at; all of this machine when empty
    std::uint16_t port = kKcpPort;  // 0: any free one
    KcpServerHandshake::Limits limits = {};
    OpenDatagramSocket socket = {};  // in place of a real one with its thread, for tests
  };
  explicit KcpServer(Options options) : options_(std::move(options)) {}
  ~KcpServer() override { stop(); }

  void start() override;
  void stop() override;
  bool active() const override { return socket_ != nullptr; }
  std::string address() const override;
  std::uint16_t port() const { return socket_ ? socket_->port() : options_.port; }
  std::size_t maxPacketSize(int channel) const override { return maxKcpPacket(channel); }
  std::size_t batchThreshold(int) const override { return kKcpPayload; }  // one datagram
  void admit(std::uint32_t connection) override;
  void send(std::uint32_t connection, ByteSpan packet, int channel) override;
  void disconnect(std::uint32_t connection, ConnectionEnd why) override;
  std::string clientAddress(std::uint32_t connection) const override;
  void update() override;
  void flush() override;

 private:
  struct Peer {
    KcpConnection connection;
    int datagrams = 0;          // in this frame
    bool outsideKnows = false;  // that it has ended
  };
  struct Entry {
    std::uint32_t number;
    std::unique_ptr<Peer> peer;
  };
  Peer* find(std::uint32_t connection) const;  // also one that has ended
  void take(const KcpArrival& arrival);

  Options options_;
  std::unique_ptr<KcpSocketThread> socket_;
  std::vector<Entry> peers_;                    // by number
  std::vector<std::unique_ptr<Peer>> removed_;  // until the next update, since someone may still read their packets
  KcpArrivals arrivals_;
  std::size_t nextArrival_ = 0;
  DatagramBatch out_;
  std::uint32_t lastConnection_ = 0, now_ = 0;
};
}  // namespace eng
