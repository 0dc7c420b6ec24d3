#include "Api/Records/RecordTable.h"
#include <algorithm>
#include <bitset>
#include "Engine/Data/SnakeCase.h"

namespace Quarnel::Api {
using eng::JsonMember;
using eng::JsonObject;
using eng::JsonValue;
using Kind = FieldType::Kind;

static const void* At(const void* record, std::size_t offset) { return static_cast<const char*>(record) + offset; }
static void* At(void* record, std::size_t offset) { return static_cast<char*>(record) + offset; }
static const JsonObject& Additional(const void* record) { return *static_cast<const JsonObject*>(record); }
constexpr std::size_t mostRows = 128;

void RecordTable::Add(Row row) {
  if (_rows.size() == mostRows)
    throw std::length_error(_name + " has too many members");
  row.wire = row.marks.wire.empty() ? eng::snakeCase(row.name) : std::string(row.marks.wire);
  const bool isEnumeration = row.type->kind == Kind::Enumeration || row.type->kind == Kind::OptionalEnumeration;
  _jsonOrder.insert(isEnumeration ? _jsonOrder.begin() + _enumerations++ : _jsonOrder.end(),
                    static_cast<std::uint8_t>(_rows.size()));
  _rows.push_back(std::move(row));
}

void RecordTable::Expect(std::string_view member, std::size_t offset, std::size_t size, std::size_t alignment) {
  if (offset != (_end + alignment - 1) / alignment * alignment)
    throw std::logic_error(_name + " has a member before " + std::string(member) + " that FIELDS does not list there");
  _end = offset + size;
}

void RecordTable::Read(void* record, JsonValue& json, JsonMode mode) const {
  auto* members = json.getIf<JsonObject>();
  if (!members)
    throw Unreadable{&json, std::string("expected an object, found ") + json.kind()};
  for (const Row& row : _rows)
    if (row.hasDefault)
      row.type->Clear(At(record, row.offset));

  std::bitset<mostRows> seen;
  std::size_t next = 0;  // the member expected next: most come in the order in which they are written
  for (JsonMember& member : *members) {
    const auto isNext = [&] { return _rows[_jsonOrder[next]].wire == member.name; };
    std::size_t tried = 0;
    for (; tried < _rows.size() && !isNext(); ++tried)
      next = (next + 1) % _rows.size();
    if (tried == _rows.size()) {
      if (mode == JsonMode::Strict)
        throw Unreadable{&member.value, _name + " has no such member"};
      static_cast<JsonObject*>(record)->push_back(std::move(member));
      continue;
    }
    const std::size_t index = _jsonOrder[next];
    next = (next + 1) % _rows.size();
    seen.set(index);
    const Row& row = _rows[index];
    if (member.value.isNull()) {
      const bool isMissingMoney = row.type->kind == Kind::Money && row.marks.required;  // must not read as 0
      if (mode == JsonMode::Transport && !isMissingMoney)
        continue;
      if (row.type->kind == Kind::Value || row.type->kind == Kind::Money)
        throw Unreadable{&member.value, "is null"};
    }
    row.type->Read(At(record, row.offset), member.value, mode);
  }
  for (std::size_t i = 0; i < _rows.size(); ++i)
    if (_rows[i].marks.required && !seen[i])
      throw Unreadable{&json, "\"" + _rows[i].wire + "\" is missing"};
}
void RecordTable::Write(const void* record, eng::JsonWriter& writer, JsonMode mode) const {
  writer.beginObject();
  for (const std::size_t index : _jsonOrder) {
    const Row& row = _rows[index];
    const void* value = At(record, row.offset);
    const bool isAbsent = row.type->IsAbsent(value);
    if (mode == JsonMode::Transport && isAbsent)
      continue;
    writer.name(row.wire);
    if (mode == JsonMode::Log && row.marks.unlogged && !isAbsent)
      writer.text("***");
    else
      row.type->Write(value, writer, mode);
  }
  for (const JsonMember& member : Additional(record))
    writer.name(member.name).value(member.value);
  writer.endObject();
}
void RecordTable::Print(const void* record, std::string& text) const {
  ((text += "class ") += _name) += " {\n";
  for (const Row& row : _rows) {
    const void* value = At(record, row.offset);
    ((text += "  ") += row.name) += ": ";
    if (row.marks.hidden || (row.marks.secret && !row.type->IsAbsent(value)))
      text += "***";
    else
      row.type->Print(value, text);
    text += '\n';
  }
  text += "  AdditionalProperties: (map)\n}\n";
}

static std::string ParameterName(std::string name) {  // `AccessToken` is handed over as `accessToken`
  char& first = name[name.starts_with('_') ? 1 : 0];
  first = static_cast<char>(first | 32);
  return name;
}
void RecordTable::Complete(void* record) const {
  for (const Row& row : _rows)
    if (row.hasDefault && row.type->IsAbsent(At(record, row.offset)))
      row.type->Copy(At(_new, row.offset), At(record, row.offset));
  for (const Row& row : _rows)
    if (row.marks.required && row.type->IsAbsent(At(record, row.offset)))
      throw NullArgumentError(ParameterName(row.name) + " is a required property for " + _name + " and cannot be null");
}
void RecordTable::Copy(const void* from, void* to) const {
  for (const Row& row : _rows)
    row.type->Copy(At(from, row.offset), At(to, row.offset));
  *static_cast<JsonObject*>(to) = Additional(from);
}
bool RecordTable::Same(const void* a, const void* b) const {
  for (const Row& row : _rows)
    if (!row.type->Same(At(a, row.offset), At(b, row.offset)))
      return false;
  const JsonObject &x = Additional(a), &y = Additional(b);
  return x.size() == y.size() && std::ranges::is_permutation(x, y);
}
std::int32_t RecordTable::Hash(const void* record) const {
  std::uint32_t hash = 41;
  for (const Row& row : _rows) {
    const void* value = At(record, row.offset);
    if (row.type->kind != Kind::Reference || !row.type->IsAbsent(value))
      hash = hash * 59 + static_cast<std::uint32_t>(row.type->Hash(value));
  }
  return static_cast<std::int32_t>(hash * 59 + static_cast<std::uint32_t>(Additional(record).size()));
}

void ReadText(std::string_view text, const std::function<void(JsonValue&)>& read) {
  JsonValue json = JsonValue::parse(text);
  try {
    read(json);
  } catch (const Unreadable& error) {
    const std::string path = json.pathTo(*error.where);
    throw eng::JsonError(path.empty() ? error.what : path + ": " + error.what);
  }
}
}  // namespace Quarnel::Api
