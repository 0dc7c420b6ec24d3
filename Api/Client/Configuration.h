// The address of the backend, and the player for whom to speak. Requests read only BasePath and AccessToken.
#pragma once
#include <exception>
#include <map>
#include "Api/Client/ApiResponse.h"

namespace Quarnel::Api {
class Configuration {
 public:
  using Texts = std::map<std::string, std::string>;
  struct ServerVariable {
    std::string DefaultValue;
    std::vector<std::string> EnumValues;
  };
  struct Server {
    std::string Url, Description;
    Optional<std::map<std::string, ServerVariable>> Variables;
  };

  Configuration();
  // Absent dictionaries are a NullArgumentError.
  Configuration(const Optional<Texts>& defaultHeaders, const Optional<Texts>& apiKey,
                const Optional<Texts>& apiKeyPrefix, std::string basePath);

  // Makes an error of every status but 2xx and 304.
  static std::exception_ptr DefaultExceptionFactory(const std::string& operation, const IApiResponse& response);

  std::string BasePath = "http://localhost";
  Text AccessToken;

  Texts ApiKey, ApiKeyPrefix, DefaultHeaders;
  std::vector<Server> Servers = {{"", "No description provided", {}}};
  std::int32_t Timeout = 100000;  // milliseconds
  Text Proxy, Username, Password;
  std::vector<std::string> ClientCertificates;
  std::string UserAgent = "Quarnel-Client/1.0.0";

  const std::string& DateTimeFormat() const { return _dateTimeFormat; }  // "o": ISO 8601 with all digits
  void SetDateTimeFormat(std::string format);
  const std::string& TempFolderPath() const { return _tempFolderPath; }
  void SetTempFolderPath(std::string path);  // makes the folder

  Text GetApiKeyWithPrefix(const std::string& apiKeyIdentifier) const;
  std::string GetServerUrl(int index, const Texts& inputVariables = {}) const;
  std::string ToDebugReport() const;

  // The second one's values win where it has any. Without it the first one is the result, without both the engine's
  // GlobalConfiguration.
  static Configuration MergeConfigurations(const Configuration* first, const Configuration* second);

 private:
  std::string _dateTimeFormat = "o", _tempFolderPath;
};
using IReadableConfiguration = const Configuration;

// The one that counts where none is given: eng::the<GlobalConfiguration>().
class GlobalConfiguration : public Configuration {
 public:
  using Configuration::Configuration;
};
}  // namespace Quarnel::Api
