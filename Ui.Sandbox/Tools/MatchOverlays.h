// Views on top of a running match, for developers. None of these changes it.
#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Ui/Ui.h"
#include "GameServer/Hosting/RoomManagerServer.h"

namespace Quarnel::Menu {
class ShowInfoDebug : public eng::Component {  // the tile under the pointer
  DESCRIBED(ShowInfoDebug)
 protected:
  void update() override;

 private:
  eng::Part<eng::Label> label{this, "tile"};
  eng::Part<eng::Image> imagePreview{this, "tile-picture"};
  eng::Ref<eng::Camera> cameraMain;  // none: the scene's first; set by the template
};

class ShowPing : public eng::Component {
  DESCRIBED(ShowPing)
 protected:
  void update() override;

 private:
  eng::Part<eng::Label> label{this, "ping"};
};

class ShowHideDebug : public eng::Component {
  DESCRIBED(ShowHideDebug)
 public:
  void OnPressButton();

 protected:
  void created() override;

 private:
  // Set by the template:
  eng::Ref<eng::SceneObject> debugRoot;
  bool isShowDefault = false;
};

class SurvivalPeriodTimingsDebug : public eng::Component {  // goes through a schedule and tells each hit in the log
  DESCRIBED(SurvivalPeriodTimingsDebug)
 public:
  void TellHits(bool yes) { setEnabled(yes); }

 protected:
  void created() override { setEnabled(false); }
  void becameActive() override { currentTime = lastDamageTime = 0; }
  void update() override;

 private:
  const GameServer::SurvivalPeriodTimingsScriptable* _timingsScriptable = nullptr;  // set by the template
  float currentTime = 0, lastDamageTime = 0;
};

class CustomLoggerManager : public eng::Component {  // for what a scene does with its log; nothing so far
  DESCRIBED(CustomLoggerManager)
};

class DebugRestartScene : public eng::Component {
  DESCRIBED(DebugRestartScene)
 public:
  void OnRestartScene();
};
}  // namespace Quarnel::Menu
