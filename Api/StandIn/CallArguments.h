// The arguments that an HTTP call carries for an operation, as the operation's own types.
#pragma once
#include <deque>
#include "Api/Client/FileParameter.h"
#include "Api/Records/RecordRules.h"
#include "Api/StandIn/HttpServer.h"
#include "Api/StandIn/Player.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
class CallArguments {
 public:
  // Nothing when the call is not for this request: "POST /game/me/tanks/{unique_id}/level_up?level".
  static std::optional<CallArguments> Of(std::string_view request, const HttpCall& call);

  // The next one, from left to right.
  template <class T>
  T Take() {
    if constexpr (IsRecord<T>) {
      return FromJson<T>(_body, JsonMode::Transport);
    } else if constexpr (std::is_same_v<T, FileParameter>) {
      return ReadFile();
    } else {
      const std::vector<std::string> texts = std::move(_values.front());
      _values.pop_front();
      return Read(texts, static_cast<T*>(nullptr));
    }
  }

 private:
  using Texts = std::vector<std::string>;
  template <class T>
  static Optional<T> Read(const Texts& texts, Optional<T>*) {
    return texts.empty() ? Optional<T>() : Read(texts, static_cast<T*>(nullptr));
  }
  template <class T>
  static std::vector<T> Read(const Texts& texts, std::vector<T>*) {
    std::vector<T> values;
    for (const std::string& text : texts)
      values.push_back(Read(Texts{text}, static_cast<T*>(nullptr)));
    return values;
  }
  template <class T>
  static T Read(const Texts& texts, T*) {
    if (texts.empty())
      throw Refusal{400, "an argument is missing"};
    if (const Optional<T> value = ReadText(texts[0], static_cast<T*>(nullptr)))
      return *value;
    throw Refusal{400, "an argument can't be read"};
  }
  FileParameter ReadFile() const;  // the first one of a form
  static Text ReadText(const std::string& text, std::string*) { return eng::isUtf8(text) ? Text(text) : Text(); }
  static Optional<bool> ReadText(const std::string& text, bool*) {
    return text == "true" || text == "false" ? Optional<bool>(text == "true") : Optional<bool>();
  }
  static Optional<Decimal> ReadText(const std::string& text, Decimal*) { return Decimal::parse(text); }
  template <std::integral N>
  static Optional<N> ReadText(const std::string& text, N*) {
    return eng::numberIn<N>(text);
  }
  template <Enumeration E>
  static Optional<E> ReadText(const std::string& text, E*) {  // addresses have an enumeration's names, not its words
    for (int value = 1; ToString(E(value)) != std::to_string(value); ++value)
      if (ToString(E(value)) == text)
        return E(value);
    return {};
  }
  std::deque<Texts> _values;
  std::string _body;
};
}  // namespace Quarnel::Api::StandIn
