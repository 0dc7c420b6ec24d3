/*
 * Pins single details of the admin records: a fixed hash value, what is printed for a secret, when
 * defaults apply, the text of the error for a missing member, and the words that stand for
 * enumeration values.
 */
#include <gtest/gtest.h>
#include "Api/Admin/GSMatchMode.h"
#include "Api/Admin/ImportMode.h"
#include "Api/Admin/LogLevel.h"
#include "Api/Admin/MatchModeConfiguration.h"
#include "Api/Admin/TankGeneration.h"
#include "Api/Admin/UserAdministration.h"

using namespace Quarnel::Api;

TEST(AdminRecords, HashAsTheBackendDoes) {
  EXPECT_EQ(GetHashCode(AccessTokenConfigurationApp{.Expiration = 3600}), 355121);
}
TEST(AdminRecords, HideWhetherThereIsASecret) {
  // The printed form shows *** even though no secret is set here, so a log can't tell an empty
  // secret from a real one. ToJson, in contrast, has to write the real value.
  EXPECT_NE(ToString(GooglePlayGamesConfig()).find("  ClientId: \n  ClientSecret: ***\n"), std::string::npos);
  EXPECT_NE(ToJson(GooglePlayGamesConfig{.ClientSecret = "s"}).find("\"client_secret\": \"s\""), std::string::npos);
}
TEST(AdminRecords, HaveDefaultsOnlyWhenCreated) {
  // A record made in code starts with 3600, but one read from JSON that lacks the member stays
  // without a value.
  EXPECT_EQ(GenerateAuthCodeRequest{.UserId = 7}.Duration, 3600);
  EXPECT_EQ(FromJson<GenerateAuthCodeRequest>(R"({"user_id":7})").Duration, std::nullopt);
  EXPECT_EQ(GenerateTankRequest().BatchSize, 5);
  const auto batch = FromJson<GenerateTankBatchTask>(R"({"rarity":3})");
  // The absent count reads as 0, not as the 1 that a newly created task has.
  EXPECT_EQ(batch, (GenerateTankBatchTask{.Count = 0, .Rarity = 3, .IsAlpha = false}));
  EXPECT_EQ(GenerateTankBatchTask().Count, 1);
}
TEST(AdminRecords, NameWhatIsMissingAsItIsHandedOver) {
  try {
    Create(MatchModeConfig{.BotConfig = MatchModeBotConfig()});
    FAIL();
  } catch (const NullArgumentError& error) {
    EXPECT_STREQ(error.what(), "_client is a required property for MatchModeConfig and cannot be null");
  }
}
TEST(AdminRecords, EnumerationsHaveTheirWords) {
  EXPECT_EQ(WireText(LogLevel::NOTSPECIFIED), "NOT_SPECIFIED");
  EXPECT_EQ(FromWireText<LogLevel>("NOT_SPECIFIED"), LogLevel::NOTSPECIFIED);
  EXPECT_EQ(WireText(GSMatchMode::CaptureFlag), "capture_flag");
  EXPECT_EQ(FromWireText<GSMatchMode>("race"), GSMatchMode::Deathmatch);
  EXPECT_EQ(WireText(ImportMode::Replace), "replace");
}
