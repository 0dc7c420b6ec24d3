// The messages by which a client gets into its match.
#pragma once
#include "Engine/Net/Wire.h"

namespace Quarnel::GameServer {
struct ClientAuthRequestMessage {
  std::optional<std::string> playerId;
  std::int32_t version = 0;
};
// 0: admitted; 1: another version of the protocol, told in the message; 2: no room waits for this player.
struct ClientAuthResponseMessage {
  std::int32_t code = 0;
  std::optional<std::string> message;
};
struct AuthResponseMessage {  // follows each answer
  bool success = false;
};
struct AnotherClientConnectMessage {};  // the player has come back on another connection
struct AfterConnectMessage {
  std::optional<std::string> playerId;
};
struct ServerClientForceOutMessage {
  std::optional<std::string> playerId;
};
struct ServerVersionRequestMessage {};
struct ServerVersionResponseMessage {
  std::int32_t version = 0;
};

struct PlayerInputMessage {  // which keys are held
  bool fire = false, moveLeft = false, moveRight = false, moveUp = false, moveDown = false;
  bool operator==(const PlayerInputMessage&) const = default;
};
}  // namespace Quarnel::GameServer

WIRE_RECORD(Quarnel::GameServer::ClientAuthRequestMessage,
            "Quarnel.GameServer.Scripts.Network.Messages.ClientAuthRequestMessage",
            &Quarnel::GameServer::ClientAuthRequestMessage::playerId,
            &Quarnel::GameServer::ClientAuthRequestMessage::version)
WIRE_RECORD(Quarnel::GameServer::ClientAuthResponseMessage,
            "Quarnel.GameServer.Scripts.Network.Messages.ClientAuthResponseMessage",
            &Quarnel::GameServer::ClientAuthResponseMessage::code,
            &Quarnel::GameServer::ClientAuthResponseMessage::message)
WIRE_RECORD(Quarnel::GameServer::AuthResponseMessage, "Quarnel.GameServer.Scripts.Network.Messages.AuthResponseMessage",
            &Quarnel::GameServer::AuthResponseMessage::success)
WIRE_RECORD(Quarnel::GameServer::AnotherClientConnectMessage,
            "Quarnel.GameServer.Scripts.Network.Messages.AnotherClientConnectMessage")
WIRE_RECORD(Quarnel::GameServer::AfterConnectMessage, "Quarnel.GameServer.Scripts.Network.Messages.AfterConnectMessage",
            &Quarnel::GameServer::AfterConnectMessage::playerId)
WIRE_RECORD(Quarnel::GameServer::ServerClientForceOutMessage,
            "Quarnel.GameServer.Scripts.Network.Messages.ServerClientForceOutMessage",
            &Quarnel::GameServer::ServerClientForceOutMessage::playerId)
WIRE_RECORD(Quarnel::GameServer::ServerVersionRequestMessage,
            "Quarnel.GameServer.Scripts.Network.Messages.ServerVersionRequestMessage")
WIRE_RECORD(Quarnel::GameServer::ServerVersionResponseMessage,
            "Quarnel.GameServer.Scripts.Network.Messages.ServerVersionResponseMessage",
            &Quarnel::GameServer::ServerVersionResponseMessage::version)
WIRE_RECORD(Quarnel::GameServer::PlayerInputMessage, "Quarnel.GameServer.Scripts.InputScripts.PlayerInputMessage",
            &Quarnel::GameServer::PlayerInputMessage::fire, &Quarnel::GameServer::PlayerInputMessage::moveLeft,
            &Quarnel::GameServer::PlayerInputMessage::moveRight, &Quarnel::GameServer::PlayerInputMessage::moveUp,
            &Quarnel::GameServer::PlayerInputMessage::moveDown)
