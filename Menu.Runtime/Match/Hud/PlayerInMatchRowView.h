// One player in the list of the match.
#pragma once
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Plate.h"
#include "Menu.Runtime/Match/Hud/TextLabel.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Shared/RankViewRepository.h"
#include "Menu.Runtime/Shared/Widgets/ItemSwapView.h"

namespace Quarnel::Menu {
class PlayerInMatchRowView : public eng::Component {
  DESCRIBED(PlayerInMatchRowView)
 public:
  void Bind(const BattleDataModel::Tank& tank);
  void Unbind();
  void SetRankVisible(bool yes) { _rankImage->object().setActive(yes); }
  static std::string PingText(bool connected, int rtt);  // the way there, in milliseconds
 protected:
  void display() override;
  void update() override;

 private:
  void ShowState(const GameServer::NetworkTank& tank);
  void ShowEffects(const GameServer::NetworkTank& tank);
  void OnLocalPlayerChanged(bool isLocalPlayer);
  eng::Task<> SwapPingForAMoment();

  eng::Part<eng::Image> tankImage{this, "tank"}, _rankImage{this, "rank"}, _pingIcon{this, "ping-icon"};
  eng::Part<eng::Plate> _substrate{this, "back"};
  eng::Part<eng::Label> _name{this, "name"}, _damageText{this, "damage"}, _killsText{this, "kills"},
      _pingText{this, "ping"}, _resurrectionTimerText{this, "return"};
  eng::Part<TextLabel> captureBaseRespawnsCounter{this, "respawns"};
  eng::Part<eng::SceneObject> _resurrectionRoot{this, "returning"}, _out{this, "out"}, _respawns{this, "respawns-left"},
      _obstacle{this, "obstacle"}, _covered{this, "covered"}, _slowed{this, "slowed"}, _figures{this, "figures"};
  eng::Part<ItemSwapView> _pingSwapView{this, "ping-swap"};
  eng::Asset<RankViewRepository> _rankViewRepository{this, "ui/ranks.xml"};
  eng::Asset<eng::Look> _usual{this, "player"}, _own{this, "player-own"}, _dead{this, "player-out"},
      _ownDead{this, "player-own-out"};
  eng::Property<BattleDataModel::Tank> _tank;
  bool _wasConnected = false;  // bots never are
  eng::Latest _loading, _swapping;
};
}  // namespace Quarnel::Menu
