/*
 * Sends requests to the backend through an HTTP client that logs each one, and shows the reply or
 * the error in a label. Buttons start the calls through Wrap, and CallApiMethod awaits them and
 * turns each outcome into text. The log level is shared between the component and its client, so a
 * choice in the drop-down applies to the lines that follow without a new client.
 */
#include "Menu.Runtime/Sandbox/TestApiClientExample.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Client/HttpGameClientProvider.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
using namespace Api;
CLASS(TestApiClientExample, eng::Component) { c.field("basePath", &Self::basePath); }

namespace {
using LogLevel = TestApiClientExample::LogLevel;
// Refused requests are warnings, those that the server fails at errors, those that nobody answers exceptions.
class LevelledHttpClient final : public IAsyncHttpClient {
 public:
  explicit LevelledHttpClient(std::shared_ptr<const LogLevel> level) : _level(std::move(level)) {}
  eng::Task<IApiResponse> ExecAsync(std::string httpMethod, std::string path, RequestOptions options,
                                    std::shared_ptr<IReadableConfiguration> configuration, ReadContent read) override {
    // Put together before the configuration is moved into the call below, since the later lines
    // need it too.
    const std::string request = httpMethod + " " + configuration->BasePath + path;
    Tell(LogLevel::All, request);
    try {
      const IApiResponse response =
          co_await _next.ExecAsync(httpMethod, path, std::move(options), std::move(configuration), std::move(read));
      const int status = response.StatusCode;
      // For example, 200 is told as Information, 404 as Warning and 503 as Error. A refused
      // request is still returned as a response, not thrown.
      Tell(status >= 500   ? LogLevel::Error
           : status >= 400 ? LogLevel::Warning
                           : LogLevel::Information,
           fmt::format("{} {}", request, status));
      co_return response;
    } catch (const std::exception&) {
      Tell(LogLevel::Exception, request + " got no reply");
      // Only logged here; the caller still has to learn of the failure, and CallApiMethod shows
      // it.
      throw;
    }
  }

 private:
  void Tell(LogLevel level, const std::string& line) const {
    // Relies on the enumerators going from least to most severe. At Warning, the lines for
    // Warning, Error and Exception pass. None is above them all and no line is told with it, so it
    // silences everything.
    if (level >= *_level)
      eng::logLine(level >= LogLevel::Error     ? eng::LogLevel::Error
                   : level == LogLevel::Warning ? eng::LogLevel::Warning
                                                : eng::LogLevel::Info,
                   line);
  }
  const std::shared_ptr<const LogLevel> _level;
  PlatformAsyncHttpClient _next;
};
}  // namespace

void TestApiClientExample::created() {
  _http =
      std::make_unique<GameClientHttp>(std::make_shared<LevelledHttpClient>(_logLevel),
                                       basePath.empty() ? Client::HttpGameClientProvider::GetApiBasePath() : basePath);
  Wrap(*gameSignInButton, &TestApiClientExample::SignIn);
  Wrap(*refreshGarageAccessButton, &TestApiClientExample::RefreshToken);
  if (logLevelDropdown) {
    // The entries stand in the order of LogLevel, because SetLogLevel casts the chosen index
    // straight to it.
    logLevelDropdown->setOptions({"all", "information", "warning", "error", "exception", "none"});
    logLevelDropdown->chosen = static_cast<int>(*_logLevel);
    on(logLevelDropdown->changed, [this](int index) { SetLogLevel(index); });
  }
}
void TestApiClientExample::SetLogLevel(int index) { *_logLevel = static_cast<LogLevel>(index); }
void TestApiClientExample::Wrap(eng::Button& button, eng::Task<> (TestApiClientExample::*action)()) {
  on(button.click, [this, action] { _call = untilDestroyed((this->*action)()); });
}

// Not a coroutine itself: the token is read from the field when the button is clicked, and the
// task of CallApiMethod is handed on.
eng::Task<> TestApiClientExample::RefreshToken() {
  return CallApiMethod<AccessRefreshToken>(
      _http->Auth().RefreshTokenAsync(TokenRefreshCommand{.RefreshToken = Token()}, ClientType::Editor));
}
eng::Task<> TestApiClientExample::SignIn() {
  return CallApiMethod<AccessRefreshToken>(_http->Auth().AuthOverDeviceIdAsync(
      DeviceIdAuthRequest{.DeviceId = eng::the<eng::ApplicationServices>().deviceId()}, ClientType::Editor));
}
// Tokens are shown, since they are what one wants to see here, but never logged.
template <class R>
eng::Task<> TestApiClientExample::CallApiMethod(Reply<R> apiCall) {
  try {
    const DataOf<R> data = co_await std::move(apiCall);
    // Thrown so that an empty reply is logged and shown just like a failed call.
    if (!data)
      throw std::runtime_error("the reply is empty");
    // The log gets the JSON in its Log mode, while the label below gets the full text.
    eng::logInfo("{}", ToJson(*data, JsonMode::Log));
    Show(ToJson(*data), "text");
  } catch (const std::exception& error) {  // being cancelled is none
    const std::string text = eng::textOf(std::current_exception());
    eng::logError("{}", text);
    Show(text, "coral");
  }
}
void TestApiClientExample::Show(const std::string& text, const char* colour) {
  responseText->text = text;
  responseText->colour = eng::Tint(eng::themed(colour));
}
}  // namespace Quarnel::Menu
