// The examples of Menu.Runtime/Economy/README.md and Menu.Runtime/Social/README.md.
#include "Menu.Runtime/Economy/Hangar/RepairTankModalWindow.h"
#include "Menu.Runtime/Economy/Hangar/TankLevelUpModalWindow.h"
#include "Menu.Runtime/Economy/Hangar/TankRatingModalDialogManager.h"
#include "Menu.Runtime/Economy/Hangar/TankShortInfoView.h"
#include "Menu.Runtime/Economy/Hangar/TankStarsView.h"
#include "Menu.Runtime/Economy/Hangar/TankStatistics.h"
#include "Menu.Runtime/Economy/Wallet/WalletUtils.h"
#include "Menu.Runtime/Social/Profile/UserProfileView.h"
#include "Tests/Engine/Base/Document.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
// Holds the examples of the two documents as real code, so that they are compiled. The test looks
// for each example in this very file, so a change here has to be made in the document too, and the
// other way round.
class PossessionsExample : public eng::Component {
  DESCRIBED(PossessionsExample)
  eng::Part<DecimalInputField> from{this, "from"};
  eng::Part<TankShortInfoView> tank{this, "tank"};
  eng::Part<TankStatistics> record{this, "record"};
  std::vector<InputError> errors;

  void Amount(const AmountLimits& limits) {
    errors = CheckRequirements(*from, limits);
    ShowErrors(*from, errors, limits, "ZELT");
    // Errors belong to the amount they were found for, so typing drops them.
    on(from->typed, [this] { errors.clear(); });
    on(from->max->click, [this] { from->SetValue(from->Value()); });
  }
  // The parameter tank hides the part of that name, while record is the part. The rating runs on
  // its own, but the level-up dialog waits until the repair dialog has ended.
  eng::Task<> Tank(eng::Shared<Api::TankDto> tank, TankStarsView* stars) {
    record->Setup(*tank);
    stars->Setup(tank->Stars);
    TankRatingModalDialogManager::ShowAsync(*this).forget();
    co_await ShowRepairDialogAsync(tank);
    co_await ShowLevelUpDialogAsync(tank);
  }
  // Here it is the other way round: record is the parameter and tank the part.
  void Others(const eng::Shared<Api::TankDto>& record, UserProfileView* card, const Api::UserProfileDto& profile) {
    tank->Setup(record);
    card->Setup(profile);
  }
};
CLASS(PossessionsExample, eng::Component) {}

namespace {
TEST_F(ScreenTest, TheExamplesAboutPossessionsAndPlayersWork) {
  const Document economy("Menu.Runtime/Economy/README.md");
  EXPECT_EQ(economy.examplesMissingIn({__FILE__}), Examples());
  EXPECT_EQ(Document("Menu.Runtime/Social/README.md").examplesMissingIn({__FILE__}), Examples());

  std::string all =
      "<screen client='yes'><FrameViewBase/><column><PossessionsExample/>"
      "<object name='tanks' use='menu/economy/tank-select.xml'/>";
  // Joins the templates of the document into one screen, which must open without a single error.
  for (const std::string& each : economy.templates())
    all += each;
  write("menu/examples.xml", all + "</column></screen>");
  Open("examples");
  EXPECT_EQ(errors, Examples());
}
}  // namespace
}  // namespace Quarnel::Menu
