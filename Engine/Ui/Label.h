// A text. It is as large as it needs to be, or as its place allows: one that is too long is set smaller, then cut.
#pragma once
#include <map>
#include "Engine/Draw/TextLayout.h"
#include "Engine/Ui/Graphic.h"

namespace eng {
class Label : public Graphic {
  DESCRIBED(Label)
 public:
  Label() { colour.value = Tint::inherited(); }
  Sized<std::string> text{this};  // what is shown
  Sized<const TypeStyle*> type{this};
  Shown<Align> align{this};
  Shown<Align> stands{this, Align::Middle};  // up and down in its place: start is the top
  Sized<bool> wraps{this};
  Sized<bool> markup{this};     // <color=green>...</color>; texts from outside go through escapeMarkup first
  Sized<float> smallest{this};  // of the type size, when the text is too long; 0: as its type says
  Sized<float> widest{this}, highest{this};  // the most room that it asks for, whatever its text; 0: no limit

  // While there is a term, its translation is shown, in the language of the moment and with these values for "{name}";
  // a text that is assigned meanwhile waits until the term is empty. The text of a template is a term as well, until
  // another one is assigned.
  Shown<std::string> term{this};
  void setValue(const std::string& name, std::string value);

  Vec2 preferredSize() const;  // of the text as it is now, with all the room that it asks for

  Vec2 measure(float room) override;
  void paint(const Inside& inside) const override;
  void refresh(Affects what) override;

 private:
  void created() override;
  struct Laid {
    TextRoom room;
    TextLayout text;
    bool valid = false;
  };
  void translate();
  const TextLayout& laid(const TextRoom& room, Laid& in) const;
  std::map<std::string, std::string> values_;
  std::string own_;         // the text that was assigned
  bool ownIsTerm_ = false;  // it comes from the template
  std::string put_;         // the text that this put there itself
  std::string translated_;  // the term that it comes from
  bool followsLanguage_ = false;
  mutable Laid measured_, painted_;
};
}  // namespace eng
