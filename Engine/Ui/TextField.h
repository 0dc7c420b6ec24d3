// One line of text that the player types.
#pragma once
#include <functional>
#include <string>
#include "Engine/Draw/TextLayout.h"
#include "Engine/Ui/Edges.h"
#include "Engine/Ui/Selectable.h"

namespace eng {
class TextField : public Selectable {
  DESCRIBED(TextField)
 public:
  Shown<std::string> text{this};
  Shown<std::string> placeholder{this};  // while it is empty
  Shown<const TypeStyle*> type{this};
  Shown<bool> password{this};  // shows dots, and can't be copied
  Shown<bool> wrong{this};     // marked as an error
  Shown<Edges> pad{this, {24, 0, 24, 0}};
  int longest = 0;  // in signs; 0: no limit

  Event<std::string> changed;    // also by code
  Event<std::string> typed;      // only by the player, after `changed`
  Event<std::string> submitted;  // by the enter key
  // Is asked for each sign that is typed or pasted, with the text and the place where the sign goes, and returns the
  // sign that goes in; 0: none.
  std::function<char32_t(const std::string& text, int place, char32_t sign)> validator;

  // Places are counted in signs. `changed` and the validator may set the caret, too.
  int caret() const;
  void setCaret(int place);
  void selectAll();
  void submit();

  void press() override {}  // a click only places the caret
  Vec2 measure(float room) override;
  bool key(const InputEvent& event) override;
  bool types() const override { return true; }
  void reached() override { selectAll(); }
  void paint(const Inside& inside) const override;
  void paintOver(const Inside&) const override {}
  bool pointer(const PointerEvent& event) override;
  void refresh(Affects what) override;

 private:
  void created() override;
  std::string shown() const;                      // dots for a password
  std::size_t shownByte(std::size_t byte) const;  // where a place of the text is in what is shown
  std::size_t realByte(std::size_t shown) const;
  const TextLayout& laid() const;
  void move(std::size_t to, bool selects);
  void replace(std::size_t from, std::size_t end, std::string_view with);
  void insert(std::string_view signs);
  bool edit(const InputEvent& event);
  std::string selection() const;
  void showPlace() const;               // to the system, for a keyboard on the screen
  std::size_t caret_ = 0, anchor_ = 0;  // bytes; the selection lies between them
  mutable float scrolled_ = 0;          // units by which a long text is moved to the left
  mutable TextLayout laid_;
  mutable std::string laidText_;
  mutable TextStyle laidStyle_;
  std::string told_;
  Subscriptions whileFocused_;
};
}  // namespace eng
