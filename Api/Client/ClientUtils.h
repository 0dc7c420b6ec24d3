// How values become parts of a request.
#pragma once
#include <istream>
#include "Api/Client/Configuration.h"
#include "Api/Client/Multimap.h"
#include "Api/Records/Enumeration.h"

namespace Quarnel::Api::ClientUtils {
// A value in an address: "true", "0.50", an enumeration's name as `DesktopWindows`, the items of a list with commas.
std::string ParameterToString(std::integral auto value) {
  if constexpr (std::is_same_v<decltype(value), bool>)
    return value ? "true" : "false";
  else
    return std::to_string(value);
}
inline std::string ParameterToString(const std::string& value) { return value; }
inline std::string ParameterToString(const Decimal& value) { return value.text(); }
std::string ParameterToString(const DateTime& value, const Configuration* configuration = nullptr);
struct OpenAPIDateConverter {  // a date without its time in JSON: "2024-05-01"
  static std::string Write(const DateTime& date);
  static Optional<DateTime> Read(std::string_view text);
};
template <Enumeration E>
std::string ParameterToString(E value) {
  return ToString(value);
}
template <class T>
std::string ParameterToString(const std::vector<T>& values) {
  std::string text;
  for (const T& value : values)
    (text += text.empty() ? "" : ",") += ParameterToString(value);
  return text;
}
template <class T>
std::string ParameterToString(const Optional<T>& value) {
  return value ? ParameterToString(*value) : "";
}

// The entries of one argument in a query: with the format "multi" one for each item of a list. A dictionary has an
// entry for each key, which is "name[key]" with the format "deepObject".
template <class T>
TextMultimap ParameterToMultiMap(std::string_view, const std::string& name, const T& value) {
  TextMultimap entries;
  entries.Add(name, ParameterToString(value));
  return entries;
}
template <class T>
TextMultimap ParameterToMultiMap(std::string_view format, const std::string& name, const std::vector<T>& values) {
  TextMultimap entries;
  if (format != "multi")
    entries.Add(name, ParameterToString(values));
  else
    for (const T& value : values)
      entries.Add(name, ParameterToString(value));
  return entries;
}
template <class T>
TextMultimap ParameterToMultiMap(std::string_view format, const std::string& name,
                                 const std::vector<std::pair<std::string, T>>& values) {
  TextMultimap entries;
  for (const auto& [key, value] : values)
    entries.Add(format == "deepObject" ? name + "[" + key + "]" : key, ParameterToString(value));
  return entries;
}

std::string UrlEncode(std::string_view input);  // all but the characters that RFC 3986 leaves unreserved

// The value of the header, from the types that an operation knows.
Text SelectHeaderContentType(const std::vector<std::string>& contentTypes);
Text SelectHeaderAccept(const std::vector<std::string>& accepts);
bool IsJsonMime(std::string_view mime);

std::string SanitizeFilename(std::string_view filename);  // without its folders
std::string Base64Encode(std::string_view bytes);
std::string ReadAsBytes(std::istream& stream);
}  // namespace Quarnel::Api::ClientUtils
