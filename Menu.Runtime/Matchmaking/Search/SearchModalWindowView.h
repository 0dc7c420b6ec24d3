// Shows the search for a battle: how long it has lasted, and who takes part so far. Players keep their places.
#pragma once
#include "Api/Records/Matchmaking.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/ItemSwapView.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"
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
  eng::Part<TextSwapView> _nickname{this, "nickname"};
  eng::Part<eng::Label> _widthOfNickname{this, "nickname/width"};
  eng::TweenSlot _coming;
};

struct PlacesLayout {
  int columns = 3;
  eng::Vec2 cell, gap;
};
struct PlaceSizes {
  eng::Vec2 room;                      // of all places together
  eng::Vec2 for3Players, for6Players;  // of one
};
PlacesLayout LayoutOf(int places, const PlaceSizes& sizes);  // so that all are seen

// A player who has a place keeps it; the next to come takes the first free one.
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
  // Set by the template:
  const eng::Template* _place = nullptr;
  eng::Vec2 _room, _for3Players, _for6Players;

  eng::Part<eng::Label> _timer{this, "seconds"}, _playersCount{this, "players"};
  eng::Part<ItemSwapView> _title{this, "title"};  // searching, preparing
  eng::Part<eng::Grid> _playersRoot{this, "places"};
  std::vector<SearchPlace> _slots;
  std::vector<eng::Ref<SearchPlayerView>> _views;
};
}  // namespace Quarnel::Menu
