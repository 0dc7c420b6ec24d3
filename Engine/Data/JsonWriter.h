// Writes JSON piece by piece; commas and line breaks come by themselves.
//
//   writer.beginObject();
//   writer.name("Time").value(12);
//   writer.endObject();
#pragma once
#include "Engine/Data/Json.h"

namespace eng {
class JsonWriter {
 public:
  enum class Form { Compact, Indented };
  explicit JsonWriter(std::string& out, Form form = Form::Compact) : out_(out), indented_(form == Form::Indented) {}

  void beginObject() { open('{'); }
  void endObject() { close('}'); }
  void beginArray() { open('['); }
  void endArray() { close(']'); }
  JsonWriter& name(std::string_view name);  // of the value that follows
  void value(const JsonValue& value);
  void text(std::string_view text);  // what is no UTF-8 has question marks, since nobody could read the document else
  void raw(std::string_view json);   // a number, true, false or null, as it is

 private:
  void separate();
  void newLine();
  void quoted(std::string_view text);
  void open(char bracket);
  void close(char bracket);
  std::string& out_;
  bool indented_;
  bool first_ = true;   // in the innermost array or object
  bool named_ = false;  // its name stands already
  int depth_ = 0;
};
}  // namespace eng
