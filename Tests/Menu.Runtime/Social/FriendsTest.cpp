#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class FriendsTest : public ScreenTest {};

TEST_F(FriendsTest, aPlayerIsFoundAndAsked) {
  Open("friends");
  Save("friends");
  Open("profile/hollyhock");
  Pass(1);
  Save("profile");
  EXPECT_EQ(errors, std::vector<std::string>());
}
}  // namespace
}  // namespace Quarnel::Menu
