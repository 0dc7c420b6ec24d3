#pragma once
#include "Api/Records/Wallet.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"

namespace Quarnel::Menu {
// What has moved through the wallet, page by page.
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
  int TotalPages() const { return (_totalSize() + _pageSize - 1) / _pageSize; }

  eng::Part<eng::DropDown> _typeFilterDropdown{this, "filter"};
  eng::Part<eng::SceneObject> _paginationBlock{this, "pages"};
  eng::Part<eng::Label> _paginationText{this, "pages/text"};
  eng::Part<eng::Button> _paginationLeftButton{this, "pages/left"}, _paginationRightButton{this, "pages/right"};
  eng::Part<StatesView> _states{this, "states"};
  eng::Part<eng::ItemList> _rows{this, "rows"};
  int _pageSize = 6;  // set by the template
  eng::Property<int> _page, _totalSize;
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
  eng::Part<eng::SceneObject> _txIdText{this, "transaction"};
  Api::UserWalletHistoryRow _data;
};
}  // namespace Quarnel::Menu
