/*
 * Checks the helpers that turn arguments into the text of a request, and the configuration that
 * such a request is built from. The first half feeds values to the multimap, text, encoding and
 * MIME functions and compares the exact output. The second half makes, changes and merges
 * configurations, including ones that must be refused. Two small helpers reduce an exception or a
 * multimap to one string, so that order and wording are compared as well.
 */
#include <gtest/gtest.h>
#include <filesystem>
#include "Api/Client/ClientUtils.h"
#include "Api/Records/Enumerations.h"
#include "Engine/Base/Context.h"

namespace Quarnel::Api {
using namespace ClientUtils;

namespace {
template <class F>
std::string ErrorOf(F call) {
  // Gives "none" when the call throws nothing, so a missing exception shows up as an ordinary
  // mismatch of texts.
  try {
    call();
    return "none";
  } catch (const std::exception& e) {
    return e.what();
  }
}
// Writes one "key=value;" for each value. A key without values would therefore leave no trace in
// the text.
std::string Shown(const TextMultimap& entries) {
  std::string text;
  for (const auto& [key, values] : entries)
    for (const std::string& value : values)
      text += key + "=" + value + ";";
  return text;
}

TEST(Multimap, KeepsTheOrderOfKeysAndValues) {
  TextMultimap map;
  map.Add("b", std::string("1"));
  map.Add("a", std::string(""));
  // An absent text and an empty list both add nothing, while the empty string above is a value and
  // shows as "a=;". The later values of "b" join the first one, so "b" keeps its place before "a".
  map.Add("none", Text());
  map.Add("none", std::vector<std::string>());
  map.Add("b", {"2", "3"});
  EXPECT_EQ(Shown(map), "b=1;b=2;b=3;a=;");
  TextMultimap other;
  other.Add("c", std::string("4"));
  other.Add("a", std::string("5"));
  // The maps share the key "a", which makes the addition fail, but what could be added stays: c=4
  // is in the map afterwards and the 5 for "a" is not.
  EXPECT_EQ(ErrorOf([&] { map.Add(other); }), "Could not add values to Multimap.");
  EXPECT_EQ(Shown(map), "b=1;b=2;b=3;a=;c=4;");
}

TEST(ClientUtils, ValuesBecomeTexts) {
  EXPECT_EQ(ParameterToString(ClientType::DesktopWindows), "DesktopWindows");
  EXPECT_EQ(ParameterToString(true), "true");
  EXPECT_EQ(ParameterToString(*Decimal::parse("10.50")), "10.50");
  EXPECT_EQ(ParameterToString(std::vector{1, 2, 3}), "1,2,3");
  EXPECT_EQ(ParameterToString(Text()), "");
  Configuration configuration;
  const DateTime date = *DateTime::parse("2024-05-01T02:03:04.25Z");
  // The default format writes seven digits of the second, so .25 becomes .2500000. A format of
  // one's own, as below, replaces it only for the configuration that is passed along.
  EXPECT_EQ(ParameterToString(date, &configuration), "2024-05-01T02:03:04.2500000Z");
  configuration.SetDateTimeFormat("dd.MM.yy HH:mm");
  EXPECT_EQ(ParameterToString(date, &configuration), "01.05.24 02:03");
  EXPECT_EQ(OpenAPIDateConverter::Write(date), "2024-05-01");
  // The 29th of February exists in 2024, so it must survive reading and writing. A text with a
  // time of day is no date and is refused rather than cut.
  EXPECT_EQ(OpenAPIDateConverter::Write(*OpenAPIDateConverter::Read("2024-02-29")), "2024-02-29");
  EXPECT_FALSE(OpenAPIDateConverter::Read("2024-05-01T02:03:04Z"));

  const std::vector<std::string> texts{"x", "y"};
  const std::vector<std::pair<std::string, int>> numbers{{"a", 1}, {"b", 2}};
  // The first argument chooses how a collection is spread over the query. Without a format a list
  // is joined into one value, k=x,y; with "multi" the key is repeated, k=x and k=y. Pairs use
  // their own names, a=1, unless "deepObject" puts them in brackets behind the key, k[a]=1.
  EXPECT_EQ(Shown(ParameterToMultiMap("", "page", 0)), "page=0;");
  EXPECT_EQ(Shown(ParameterToMultiMap("", "k", texts)), "k=x,y;");
  EXPECT_EQ(Shown(ParameterToMultiMap("multi", "k", texts)), "k=x;k=y;");
  EXPECT_EQ(Shown(ParameterToMultiMap("", "k", numbers)), "a=1;b=2;");
  EXPECT_EQ(Shown(ParameterToMultiMap("deepObject", "k", numbers)), "k[a]=1;k[b]=2;");

  // Letters, digits and -._~ stay as they are. A space becomes %20 and not a plus, and the last
  // letter is two bytes in UTF-8, which are escaped one by one.
  EXPECT_EQ(UrlEncode("aZ0-._~ +&/\xD1\x91"), "aZ0-._~%20%2B%26%2F%D1%91");
  EXPECT_EQ(Base64Encode("a"), "YQ==");
  // The literal is split because "ab" would otherwise be read as more hexadecimal digits of \xFE.
  // The bytes FF FF FE make the groups 63, 63, 63 and 62, which covers both characters of the
  // alphabet that are neither letter nor digit.
  EXPECT_EQ(Base64Encode("\xFF\xFF\xFE"
                         "ab"),
            "///+YWI=");
  EXPECT_EQ(SanitizeFilename("a/b\\c.png"), "c.png");
}

TEST(ClientUtils, JsonIsThePreferredType) {
  for (const char* mime :
       {"application/json", "Application/JSON ; charset=utf-8", "a/b+json", "application/json-patch+json"})
    EXPECT_TRUE(IsJsonMime(mime)) << mime;
  // The "+json" ending counts only with a name on both sides of the slash, without blanks inside,
  // and with nothing behind it but parameters after a semicolon.
  for (const char* mime : {"", " ", "text/json", "+json", "a/+json", "a b/c+json", "a/b+json x", "application/jsonx"})
    EXPECT_FALSE(IsJsonMime(mime)) << mime;
  EXPECT_EQ(SelectHeaderContentType({}), Text());
  EXPECT_EQ(SelectHeaderContentType({"multipart/form-data"}), "multipart/form-data");
  // JSON wins wherever it stands in the list. Without any JSON type, the accept header offers all
  // the types, joined by commas.
  EXPECT_EQ(SelectHeaderContentType({"text/plain", "a/b+json"}), "a/b+json");
  EXPECT_EQ(SelectHeaderAccept({"text/plain", "APPLICATION/JSON"}), "application/json");
  EXPECT_EQ(SelectHeaderAccept({"a/b", "c/d"}), "a/b,c/d");
}

TEST(Configuration, IsCheckedWhenItIsMade) {
  const Configuration::Texts none;
  EXPECT_TRUE(ErrorOf([&] { Configuration({}, {}, {}, " "); }).starts_with("The provided basePath is invalid."));
  EXPECT_TRUE(ErrorOf([&] { Configuration(none, {}, {}, "http://a"); }).starts_with("apiKey "));
  const Configuration made(none, Configuration::Texts{{"id", "key"}}, Configuration::Texts{{"id", "Token"}},
                           "http://a");
  // Prefix and key are joined by a blank. An id that has no key gives no text at all.
  EXPECT_EQ(made.GetApiKeyWithPrefix("id"), "Token key");
  EXPECT_EQ(made.GetApiKeyWithPrefix("other"), Text());

  Configuration changed;
  // An empty format falls back to "o" instead of writing dates as nothing.
  changed.SetDateTimeFormat("");
  EXPECT_EQ(changed.DateTimeFormat(), "o");
  const std::string folder = changed.TempFolderPath() + "configuration-test";
  changed.SetTempFolderPath(folder);
  EXPECT_EQ(changed.TempFolderPath(), folder + "/");
  // Removal reports true only if something was there, so this shows that the folder exists after
  // the setter, and cleans up as well.
  EXPECT_TRUE(std::filesystem::remove(folder));
}

TEST(Configuration, ServerAddressesHaveVariables) {
  Configuration configuration;
  EXPECT_EQ(ErrorOf([&] { configuration.GetServerUrl(1); }),
            "Invalid index 1 when selecting the server. Must be less than 1.");
  EXPECT_THROW(configuration.GetServerUrl(0), std::out_of_range);
  // The region defaults to eu and allows eu and us. The version defaults to v1 and lists no
  // choices, which must not make v1 itself invalid. {region} stands in the address twice and both
  // places are filled.
  configuration.Servers = {
      {"https://{region}.a/{region}/{version}", "", {{{"region", {"eu", {"eu", "us"}}}, {"version", {"v1", {}}}}}}};
  EXPECT_EQ(configuration.GetServerUrl(0), "https://eu.a/eu/v1");
  EXPECT_EQ(configuration.GetServerUrl(0, {{"region", "us"}}), "https://us.a/us/v1");
  EXPECT_EQ(ErrorOf([&] { configuration.GetServerUrl(0, {{"region", "x"}}); }),
            "The variable `region` in the server URL has invalid value #x. Must be eu,us");
}

TEST(Configuration, TheSecondOneWinsWhenTwoAreMerged) {
  eng::Context context;
  const eng::Context::Scope scope(context);
  Configuration first, second;
  first.AccessToken = first.Username = "first";
  second.Username = "second";
  first.ApiKey = {{"a", "1"}, {"b", "1"}};
  second.ApiKey = {{"b", "2"}};
  second.BasePath = "http://second";
  // Maps are merged key by key: "a" comes from the first, and "b" is in both, so the second's 2
  // wins. The token is set only in the first and is not wiped out by the second.
  const Configuration merged = Configuration::MergeConfigurations(&first, &second);
  EXPECT_EQ(merged.ApiKey, (Configuration::Texts{{"a", "1"}, {"b", "2"}}));
  EXPECT_EQ(merged.AccessToken, "first");
  EXPECT_EQ(merged.Username, "second");
  EXPECT_EQ(merged.BasePath, "http://second");
  eng::the<GlobalConfiguration>().BasePath = "http://global";
  EXPECT_EQ(Configuration::MergeConfigurations(nullptr, nullptr).BasePath, "http://global");
}
}  // namespace
}  // namespace Quarnel::Api
