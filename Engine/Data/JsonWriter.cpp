#include "Engine/Data/JsonWriter.h"
#include <algorithm>

namespace eng {
void JsonWriter::separate() {
  if (std::exchange(named_, false) || depth_ == 0)
    return;
  if (!std::exchange(first_, false))
    out_ += ',';
  newLine();
}
void JsonWriter::newLine() {
  if (indented_) {
    out_ += '\n';
    out_.append(static_cast<std::size_t>(depth_) * 2, ' ');
  }
}
void JsonWriter::open(char bracket) {
  separate();
  out_ += bracket;
  ++depth_;
  first_ = true;
}
void JsonWriter::close(char bracket) {
  --depth_;
  if (!std::exchange(first_, false))
    newLine();
  out_ += bracket;
}
JsonWriter& JsonWriter::name(std::string_view name) {
  separate();
  quoted(name);
  out_ += indented_ ? ": " : ":";
  named_ = true;
  return *this;
}
void JsonWriter::text(std::string_view text) {
  separate();
  quoted(text);
}
void JsonWriter::raw(std::string_view json) {
  separate();
  out_ += json;
}
void JsonWriter::value(const JsonValue& value) {
  if (const auto* object = value.getIf<JsonObject>()) {
    beginObject();
    for (const JsonMember& member : *object)
      name(member.name).value(member.value);
    endObject();
  } else if (const auto* array = value.getIf<JsonArray>()) {
    beginArray();
    for (const JsonValue& item : *array)
      this->value(item);
    endArray();
  } else if (const auto* text = value.getIf<std::string>())
    this->text(*text);
  else if (const auto* number = value.getIf<JsonNumber>())
    raw(number->text);
  else if (const auto* truth = value.getIf<bool>())
    raw(*truth ? "true" : "false");
  else
    raw("null");
}

void JsonWriter::quoted(std::string_view text) {
  if (!isUtf8(text)) {
    std::string readable(text);
    std::ranges::replace_if(readable, [](char c) { return static_cast<unsigned char>(c) >= 0x80; }, '?');
    return quoted(readable);
  }
  constexpr std::string_view hex = "0123456789abcdef";
  out_ += '"';
  std::size_t done = 0;  // what needs no escape goes out in one piece
  for (std::size_t i = 0; i < text.size(); ++i) {
    const auto c = static_cast<unsigned char>(text[i]);
    if (c >= 0x20 && c != '"' && c != '\\')
      continue;
    out_ += text.substr(done, i - done);
    done = i + 1;
    out_ += '\\';
    if (const auto at = std::string_view("\n\r\t\b\f\"\\").find(text[i]); at != std::string_view::npos)
      out_ += "nrtbf\"\\"[at];
    else
      ((out_ += "u00") += hex[c >> 4]) += hex[c & 15];
  }
  (out_ += text.substr(done)) += '"';
}
}  // namespace eng
