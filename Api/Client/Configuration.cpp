/*
 * Fills, checks and combines the settings with which the backend is called. The setters keep two
 * promises on which readers can build: the date format is never empty, and the temporary folder
 * ends with a slash. Each constructor passes through them or through the defaults that already
 * hold. Server addresses are worked out on demand from a template and its variables, and merging
 * yields a new object, leaving both sources as they were. The function for errors touches no
 * settings: it only judges a response.
 */
#include "Api/Client/Configuration.h"
#include <sys/utsname.h>
#include <algorithm>
#include <filesystem>
#include "Engine/Base/Context.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api {
// An empty path stands for the system's temporary folder, so the folder is set in every
// configuration, also by the other constructor, which delegates to this one.
Configuration::Configuration() { SetTempFolderPath(""); }
Configuration::Configuration(const Optional<Texts>& defaultHeaders, const Optional<Texts>& apiKey,
                             const Optional<Texts>& apiKeyPrefix, std::string basePath)
    : Configuration() {
  // A path of blanks counts as empty. This is checked before the dictionaries, so it is the error
  // reported when several arguments are bad.
  if (eng::trimmed(basePath).empty())
    throw std::invalid_argument("The provided basePath is invalid. (Parameter 'basePath')");
  // An empty dictionary is accepted, only an absent one is refused, and the error names it.
  const auto given = [](const Optional<Texts>& texts, const char* name) {
    return texts ? *texts : throw NullArgumentError(std::string(name) + " may not be null");
  };
  DefaultHeaders = given(defaultHeaders, "defaultHeaders");
  ApiKey = given(apiKey, "apiKey");
  ApiKeyPrefix = given(apiKeyPrefix, "apiKeyPrefix");
  BasePath = std::move(basePath);
}
std::exception_ptr Configuration::DefaultExceptionFactory(const std::string& operation, const IApiResponse& response) {
  // Whole-number division groups the statuses: 204 / 100 is 2. Other redirects, such as 302, and a
  // StatusCode left at 0 are errors too. The exception is handed back, not thrown; nullptr means
  // that there is none.
  if (response.StatusCode / 100 == 2 || response.StatusCode == 304)
    return nullptr;
  return std::make_exception_ptr(ApiException(
      response.StatusCode, "Error calling " + operation + ": " + response.RawContent, response.RawContent));
}

void Configuration::SetDateTimeFormat(std::string format) {
  _dateTimeFormat = format.empty() ? "o" : std::move(format);
}
void Configuration::SetTempFolderPath(std::string path) {
  // The system's folder is taken as it is. A given one is created along with its parents, and a
  // failure to do so is thrown before the old path is replaced.
  if (path.empty())
    path = std::filesystem::temp_directory_path();
  else
    std::filesystem::create_directories(path);
  _tempFolderPath = path.ends_with('/') ? std::move(path) : path + '/';
}

Text Configuration::GetApiKeyWithPrefix(const std::string& apiKeyIdentifier) const {
  const auto key = ApiKey.find(apiKeyIdentifier), prefix = ApiKeyPrefix.find(apiKeyIdentifier);
  // A prefix alone yields nothing. With the prefix "Token" and the key "abc" the result is "Token
  // abc".
  if (key == ApiKey.end())
    return {};
  return prefix == ApiKeyPrefix.end() ? key->second : prefix->second + " " + key->second;
}
std::string Configuration::GetServerUrl(int index, const Texts& inputVariables) const {
  const int count = static_cast<int>(Servers.size());
  if (index < 0 || index >= count)
    throw std::logic_error(
        fmt::format("Invalid index {} when selecting the server. Must be less than {}.", index, count));
  const Server& server = Servers[static_cast<std::size_t>(index)];
  // Absent variables are an error here, even if the address has no places to fill. An empty map is
  // accepted and returns Url as it is.
  if (!server.Variables)
    throw std::out_of_range("The server at " + std::to_string(index) + " has no variables");
  std::string url = server.Url;
  for (const auto& [name, variable] : *server.Variables) {
    const auto input = inputVariables.find(name);
    // A value from the caller has to be one of EnumValues, so an empty list admits none. The
    // default isn't checked. Inputs whose names the server doesn't have are ignored.
    if (input != inputVariables.end() && !std::ranges::count(variable.EnumValues, input->second))
      throw std::logic_error(fmt::format("The variable `{}` in the server URL has invalid value #{}. Must be {}", name,
                                         input->second, fmt::join(variable.EnumValues, ",")));
    const std::string place = "{" + name + "}";
    const std::string& value = input != inputVariables.end() ? input->second : variable.DefaultValue;
    // Replaces every occurrence: "{a}/{a}" with eu becomes "eu/eu". Moving on by the value's size
    // skips what was just inserted; otherwise a value that contains its own place would be
    // replaced forever.
    for (std::size_t at = 0; (at = url.find(place, at)) != url.npos; at += value.size())
      url.replace(at, place.size(), value);
  }
  return url;
}
std::string Configuration::ToDebugReport() const {
  // Starts out zeroed, so if uname fails the report shows empty texts rather than stray bytes.
  utsname system{};
  uname(&system);
  return fmt::format(
      "C++ client of the game's backend\n"
      "    OS: {} {}\n"
      "    Compiler: {}\n"
      "    Version of the API: 1.0.0\n"
      "    SDK Package Version: 1.0.0\n",
      system.sysname, system.release, __VERSION__);
}

Configuration Configuration::MergeConfigurations(const Configuration* first, const Configuration* second) {
  if (!second)
    return first ? *first : eng::the<GlobalConfiguration>();
  Configuration merged = *second;
  if (first) {
    // insert leaves existing keys alone, which is why the second one's entries win: A=1 merged
    // with A=2 and B=3 gives A=1 and B=3.
    for (const auto texts : {&Configuration::ApiKey, &Configuration::ApiKeyPrefix, &Configuration::DefaultHeaders})
      (merged.*texts).insert((first->*texts).begin(), (first->*texts).end());
    // These are taken over only where the second one has none. Members in neither list, such as
    // BasePath and Timeout, come from the second one even if it holds just the default.
    for (const auto text :
         {&Configuration::AccessToken, &Configuration::Proxy, &Configuration::Username, &Configuration::Password})
      if (!(merged.*text))
        merged.*text = first->*text;
  }
  return merged;
}
}  // namespace Quarnel::Api
