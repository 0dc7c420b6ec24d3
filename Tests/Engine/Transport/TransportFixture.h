// A server and clients over one way of transport, and what they have been told.
#pragma once
#include <gtest/gtest.h>
#include <thread>
#include "Engine/Base/Context.h"
#include "Engine/Transport/Transport.h"

namespace eng {
using Bytes = std::vector<std::uint8_t>;
using Lines = std::vector<std::string>;
inline Bytes bytesOf(std::string_view text) { return {text.begin(), text.end()}; }
inline std::string textIn(std::span<const std::uint8_t> bytes) { return {bytes.begin(), bytes.end()}; }

struct TestClient {  // told: "connected", "0:hello", "failed: timed out", "disconnected"
  // The callbacks hold this, so the object must not move while the transport can still call them.
  // A test may put its own callback in place of one; told then no longer gets those events.
  explicit TestClient(std::shared_ptr<ClientTransport> t) : transport(std::move(t)) {
    transport->connected = [this] { told.push_back("connected"); };
    transport->received = [this](std::span<const std::uint8_t> packet, int channel) {
      told.push_back(std::to_string(channel) + ":" + textIn(packet));
    };
    transport->failed = [this](ConnectionEnd why, const std::string& text) {
      // The kind of failure goes into told, where a test compares it exactly; the wording is kept
      // apart, for the tests that care.
      told.push_back(std::string("failed: ") + nameOf(why));
      failure = text;
    };
    transport->disconnected = [this] { told.push_back("disconnected"); };
  }
  void say(std::string_view text, int channel = channel::kOrdered) { transport->send(bytesOf(text), channel); }
  std::shared_ptr<ClientTransport> transport;
  Lines told;
  std::string failure;  // in words
};

struct TestServer {  // admits all; told: "1 connected", "1 0:hello", "1 failed: timed out", "1 disconnected"
  explicit TestServer(std::shared_ptr<ServerTransport> t) : transport(std::move(t)) {
    transport->connected = [this](std::uint32_t id) {
      // Admitted before the line is written, so a test that sees "connected" can count on a client
      // that is no longer a stranger. A test about strangers has to replace this callback.
      transport->admit(id);
      told.push_back(std::to_string(id) + " connected");
    };
    transport->received = [this](std::uint32_t id, std::span<const std::uint8_t> packet, int channel) {
      // An empty packet still leaves a line, such as "1 0:".
      told.push_back(std::to_string(id) + " " + std::to_string(channel) + ":" + textIn(packet));
    };
    transport->failed = [this](std::uint32_t id, ConnectionEnd why, const std::string&) {
      told.push_back(std::to_string(id) + " failed: " + nameOf(why));
    };
    transport->disconnected = [this](std::uint32_t id) { told.push_back(std::to_string(id) + " disconnected"); };
  }
  void say(std::uint32_t id, std::string_view text, int channel = channel::kOrdered) {
    transport->send(id, bytesOf(text), channel);
  }
  std::shared_ptr<ServerTransport> transport;
  Lines told;
};
}  // namespace eng
