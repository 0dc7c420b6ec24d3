// Shows the search for a battle: how long it has lasted, and who takes part so far. Players keep their places.
#pragma once
#include "Api/Records/Matchmaking.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
struct SearchPlace {
  std::string key, nickname, picture;  // empty: free
  bool own = false;
  bool operator==(const SearchPlace&) const = default;
};
class SearchPlayerView : public eng::Component {
  DESCRIBED(SearchPlayerView)
 public:
  void show(const SearchPlace& place);

 private:
  eng::Part<eng::SceneObject> _player{this, "player"}, _own{this, "own"}, _free{this, "free"};
  eng::Part<RemotePicture> _tankImage{this, "tank"};
  eng::Part<eng::Label> _nickname{this, "nickname"};
};

// Who has a place keeps it; the next to come takes the first free one.
void TakePlaces(std::vector<SearchPlace>& places, std::vector<SearchPlace> players);

class SearchModalWindowView : public ModalWindow {
  DESCRIBED(SearchModalWindowView)
 protected:
  void display() override;
  void becameActive() override;

 private:
  void CancelSearch();  // and closes the window
  eng::Task<> CountAsync();
  void ShowSeconds();
  eng::Part<eng::Label> _title{this, "title"}, _timer{this, "seconds"}, _playersCount{this, "players"};
  eng::Part<eng::ItemList> _playersRoot{this, "places"};
  std::vector<SearchPlace> _slots;
};
}  // namespace Quarnel::Menu
