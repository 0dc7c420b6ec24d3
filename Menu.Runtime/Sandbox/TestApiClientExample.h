// How an operation of the backend is called, and what it answers: the example refreshes a token and shows the reply.
#pragma once
#include "Api/Admin/UserAdministration.h"
#include "Api/Client/GameClientHttp.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
class TestApiClientExample : public eng::Component {
  DESCRIBED(TestApiClientExample)
 public:
  // Each request's method, address and status go to the log.
  enum class LogLevel { All, Information, Warning, Error, Exception, None };
  void SetLogLevel(int index);

  std::string Token() const { return tokenInputField->text(); }
  eng::Task<> RefreshToken();
  // Shows the reply as JSON, or the failure; never fails itself.
  template <class R>
  eng::Task<> CallApiMethod(Api::Reply<R> apiCall);

 protected:
  void created() override;

 private:
  void Show(const std::string& text, const char* colour);
  eng::Task<> SignIn();                                                           // as this device
  void Wrap(eng::Button& button, eng::Task<> (TestApiClientExample::*action)());  // a new call ends the one before

  std::string basePath;  // set by the template; else the address that the settings give
  eng::Part<eng::TextField> tokenInputField{this, "token"};
  eng::Part<eng::Label> responseText{this, "response"};
  eng::Part<eng::Button> gameSignInButton{this, "sign-in"}, refreshGarageAccessButton{this, "refresh"};
  eng::Part<eng::DropDown> logLevelDropdown{this, "log-level", eng::Optional};
  Api::RegisterUserCommand registerUserCommand;  // for calls of one's own; empty, so that no template holds a password
  const std::shared_ptr<LogLevel> _logLevel = std::make_shared<LogLevel>(LogLevel::All);
  std::unique_ptr<Api::GameClientHttp> _http;
  eng::Latest _call;
};
}  // namespace Quarnel::Menu
