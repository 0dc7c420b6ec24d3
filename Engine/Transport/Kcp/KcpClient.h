// The client of reliable UDP. Its socket is read in the frame loop.
#pragma once
#include "Engine/Transport/DatagramSocket.h"
#include "Engine/Transport/HostLookup.h"
#include "Engine/Transport/Kcp/KcpClientHandshake.h"
#include "Engine/Transport/Kcp/KcpConnection.h"

namespace eng {
class KcpClient final : public ClientTransport {
 public:
  explicit KcpClient(OpenDatagramSocket socket = {}) : openSocket_(std::move(socket)) {}  // another one for tests
  ~KcpClient() override { retire(); }

  void connect(const TransportAddress& to) override;
  bool isConnected() const override { return session_ && session_->in && !session_->ended; }
  std::size_t maxPacketSize(int channel) const override { return maxKcpPacket(channel); }
  std::size_t batchThreshold(int) const override { return kKcpPayload; }  // one datagram
  void send(ByteSpan packet, int channel) override;
  void disconnect() override;
  void update() override;
  void flush() override;

 private:
  struct Session {  // from an attempt to the last farewell
    Session(const TransportAddress& to, std::uint32_t now);
    void end(ConnectionEnd why, std::uint32_t now, std::string failure = {});
    HostLookup lookup;
    std::uint32_t since;
    KcpClientHandshake attempt;
    std::unique_ptr<DatagramSocket> socket;
    std::unique_ptr<KcpConnection> connection;  // once accepted
    bool in = false;                            // the server's first segment has arrived
    bool ended = false, outsideKnows = false;
    ConnectionEnd why{};
    std::string failure;
  };
  void take(Session& session, const Endpoint& from, ByteSpan datagram);
  void takeControl(Session& session, const Endpoint& from, const KcpControl& control);
  void endIfNeeded(Session& session) const;
  void retire();

  OpenDatagramSocket openSocket_;
  std::unique_ptr<Session> session_;
  std::vector<std::unique_ptr<Session>> retired_;  // until the next update, since someone may still read their packet
  DatagramBatch out_;
  std::uint32_t now_ = 0;
};
}  // namespace eng
