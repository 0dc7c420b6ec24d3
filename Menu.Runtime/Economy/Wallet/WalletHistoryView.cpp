#include "Api/Client/ClientUtils.h"
#include "Api/Records/Wallet.h"
#include "Client/Game.h"
#include "Client/StaticDataSystem.h"
#include "Client/UserNotificationSystem.h"
#include "Client/WalletSystem.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Wallet/WalletUtils.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"

namespace Quarnel::Menu {
// Deposits, withdrawals, conversions and battles, page by page.
class WalletHistoryView : public eng::Component {
  DESCRIBED(WalletHistoryView)
 protected:
  void created() override;
  void becameActive() override { RefreshHistory(); }
  void display() override;

 private:
  void RefreshHistory();
  void Turn(int pages);
  void OnLeftPageClick() { Turn(-1); }
  void OnRightPageClick() { Turn(1); }
  int TotalPages() const;

  eng::Part<eng::DropDown> _typeFilterDropdown{this, "filter"};
  eng::Part<eng::SceneObject> _paginationBlock{this, "pages"};
  eng::Part<eng::Label> _paginationText{this, "pages/text"};
  eng::Part<eng::Button> _paginationLeftButton{this, "pages/left"}, _paginationRightButton{this, "pages/right"};
  eng::Part<StatesView> _states{this, "states"};
  eng::Part<eng::ItemList> _rows{this, "rows"};
  int _pageSize = 6;  // set by the template
  eng::Property<int> _page;
  Fetched<Api::PageDtoUserWalletHistoryRow> _history;
};

class WalletOpHistoryRowView : public eng::Component {
  DESCRIBED(WalletOpHistoryRowView)
 public:
  void show(const Api::UserWalletHistoryRow& row);

 private:
  void OpenTransaction();  // in the system's browser
  eng::Part<eng::Image> _icon{this, "icon"};
  eng::Part<eng::Label> _dateText{this, "date"}, _idText{this, "id"}, _typeText{this, "type"},
      _networkText{this, "network"}, _currencyText{this, "currency"}, _statusText{this, "status"},
      _amountText{this, "amount"};
  eng::Part<eng::SceneObject> _txIdText{this, "transaction"}, _line{this, "line"};
  Api::UserWalletHistoryRow _data;
};

using Client::Game;

CLASS(WalletHistoryView, eng::Component) {
  c.field("_pageSize", &Self::_pageSize);
  c.operation<&Self::OnLeftPageClick>("OnLeftPageClick").operation<&Self::OnRightPageClick>("OnRightPageClick");
}
CLASS(WalletOpHistoryRowView, eng::Component) { c.operation<&Self::OpenTransaction>("OpenTransaction"); }

// ---- the list
void WalletHistoryView::created() {
  _typeFilterDropdown->setOptions({"all", "withdraw", "deposit", "game"});
  on(_typeFilterDropdown->changed, [this](int) {
    _page = 0;
    RefreshHistory();
  });
  on([this] { return _history(); },
     [this](const auto& reply) {
       if (reply && _page() > 0 && _page() >= TotalPages())  // there were more when the player turned to it
         Turn(0);
     });
  on(Game::Get<Client::UserNotificationSystem>()->Notifications, [this](const auto&) {  // a payment has been decided
    if (active())
      _history.AskAgain();
  });
}
void WalletHistoryView::RefreshHistory() {
  const Api::Text type = _typeFilterDropdown->chosen() > 0 ? Api::Text(_typeFilterDropdown->chosenText()) : Api::Text();
  _history.AskNext([type, page = _page(), size = _pageSize] {
    return Game::Get<Client::WalletSystem>()->GetHistoryAsync(type, page, size);
  });
}
int WalletHistoryView::TotalPages() const {
  const auto reply = _history();
  return reply ? (static_cast<int>(reply->TotalSize) + _pageSize - 1) / _pageSize : 0;
}
void WalletHistoryView::Turn(int pages) {
  _page = std::clamp(_page() + pages, 0, std::max(0, TotalPages() - 1));
  RefreshHistory();
}
void WalletHistoryView::display() {
  const auto reply = _history();  // the old page stays while the next one is loading
  _paginationBlock->setActive(TotalPages() > 1);
  _paginationText->text = fmt::format("{} ... {}", _page() + 1, TotalPages());
  _paginationLeftButton->object().setActive(_page() > 0);
  _paginationRightButton->object().setActive(_page() < TotalPages() - 1);
  const auto rows = reply ? Client::ItemsOf(reply->Content) : std::vector<Api::UserWalletHistoryRow>();
  if (!_states->Show(_history, rows.empty()))
    return;
  _rows->show<WalletOpHistoryRowView>(rows);
  if (const eng::SceneObject* last = _rows->at(rows.size() - 1))
    last->find("line")->setActive(false);
}

// ---- a row
static std::string PictureOfOperation(const std::string& type) {
  if (type == "deposit" || type == "withdraw")
    return type;
  return type == "game" ? "battles" : "swap";
}
void WalletOpHistoryRowView::show(const Api::UserWalletHistoryRow& row) {
  _data = row;
  const auto date = row.CreatedAt.parts();
  const std::string type = row.Type.value_or(""), status = row.Status.value_or("");
  _icon->picture = PictureOfOperation(type);
  _dateText->text =
      fmt::format("{:02}.{:02}.{:02} ({:02}:{:02})", date.day, date.month, date.year % 100, date.hour, date.minute);
  _idText->text = row.ExtId ? *row.ExtId : row.Id ? std::to_string(*row.Id) : "";
  _typeText->text = type;
  _networkText->text = row.Network.value_or("");
  _networkText->object().setActive(!_networkText->text().empty());
  _currencyText->text = CurrencyName(row.Currency.value_or(""));
  _statusText->text = status;
  _statusText->colour = eng::themed(status == "approved" ? "mint" : status == "rejected" ? "coral" : "text");
  _amountText->text = FormatCurrencyValue(row.Amount);
  _txIdText->setActive(!row.TxId.value_or("").empty());
  _line->setActive(true);
}
// The page that tells about a transaction: each network has its own.
static std::string TransactionAddress(const std::string& network, const std::string& id) {
  std::string address =
      Common::ExtendedPlayerPrefs::GetString("wallet.transaction_url", "https://example.org/tx/{txId}");
  if (const auto data = Game::Get<Client::StaticDataSystem>()->GetStaticData(); data && data->TxUrls)
    for (const auto& [name, url] : *data->TxUrls)
      if (name == eng::lowered(network))
        address = url.value_or(address);
  constexpr std::string_view kId = "{txId}";
  const std::string written = Api::ClientUtils::UrlEncode(id);
  for (std::size_t at = 0; (at = address.find(kId, at)) != address.npos; at += written.size())
    address.replace(at, kId.size(), written);
  return address;
}
void WalletOpHistoryRowView::OpenTransaction() {
  eng::the<eng::ApplicationServices>().openAddress(
      TransactionAddress(_data.Network.value_or(""), _data.TxId.value_or("")));
}
}  // namespace Quarnel::Menu
