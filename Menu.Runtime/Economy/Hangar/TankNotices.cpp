#include "Menu.Runtime/Economy/Hangar/TankNotices.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Menu {
CLASS(TankNoticeWindow, ModalWindow) {}
CLASS(TankRankDialogView, TankNoticeWindow) {}
CLASS(TankDurabilityDialogView, TankNoticeWindow) {}

void TankNoticeWindow::Setup(const eng::Shared<Api::TankDto>& tank, const std::string& title) {
  _title->text = title;
  _tankShortInfoView->Setup(tank);
}
void TankRankDialogView::Setup(const eng::Shared<Api::TankDto>& tank, const std::string& title, int fromRank,
                               int toRank) {
  TankNoticeWindow::Setup(tank, title);
  _fromRankImage->picture = _rankViewRepository->GetRankSprite(fromRank);
  _toRankImage->picture = _rankViewRepository->GetRankSprite(toRank);
  _rankSwapView->SetActiveIndex(0, false);
  run(SwapAsync());
}
eng::Task<> TankRankDialogView::SwapAsync() {
  co_await eng::delay(2);
  _rankSwapView->SetActiveIndex(1);
}
void TankDurabilityDialogView::Setup(const eng::Shared<Api::TankDto>& tank, const std::string& title) {
  TankNoticeWindow::Setup(tank, title);
  _durabilitySliderImage->value = static_cast<float>(tank->Durability) / 100;
  _durabilityText->text = fmt::format("{}/100", tank->Durability);
}
}  // namespace Quarnel::Menu
