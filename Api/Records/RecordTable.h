// The work of FIELDS: a table of a record's members, and the rules that run over it, compiled once for all.
#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>
#include "Engine/Data/JsonWriter.h"

namespace Quarnel::Api {
enum class JsonMode {
  Transport,  // for bodies: what is absent is left out, and a null that is read changes nothing
  Default,    // what is absent is written as null, and null is read as absent
  Strict,     // as Default, but a member that the record doesn't have is an error
  Log         // for writing only: as Default, with *** in place of secrets
};

// Marks that may stand behind the name of a FIELD.
inline constexpr struct RequiredMark {
} Required;  // must be in the JSON that is read; a text, list or record must also be there in what is sent
inline constexpr struct SecretMark {
} Secret;  // shows as *** in texts and logs
inline constexpr struct HiddenMark {
} Hidden;  // as Secret, also when it is absent
inline constexpr struct UnloggedMark {
} Unlogged;  // *** in logs only
struct Wire {
  std::string_view name;  // for names in JSON that don't follow from the member's
};
struct Marks {
  bool required = false, secret = false, hidden = false, unlogged = false;
  std::string_view wire;

  template <class... M>
  consteval Marks(M... marks) {
    (Add(marks), ...);
  }

 private:
  constexpr void Add(RequiredMark) { required = true; }
  constexpr void Add(SecretMark) { secret = unlogged = true; }
  constexpr void Add(HiddenMark) { secret = hidden = unlogged = true; }
  constexpr void Add(UnloggedMark) { unlogged = true; }
  constexpr void Add(Wire other) { wire = other.name; }
};

// A member's type, as the rules handle it; RecordRules.h has one for each.
class FieldType {
 public:
  enum class Kind : std::uint8_t { Value, Money, Enumeration, OptionalEnumeration, Reference };
  const Kind kind;

  virtual bool IsAbsent(const void* value) const = 0;
  virtual void Clear(void* value) const = 0;
  virtual void Copy(const void* from, void* to) const = 0;
  virtual void Read(void* value, eng::JsonValue& json, JsonMode mode) const = 0;
  virtual void Write(const void* value, eng::JsonWriter& writer, JsonMode mode) const = 0;
  virtual void Print(const void* value, std::string& text) const = 0;
  virtual bool Same(const void* a, const void* b) const = 0;
  virtual std::int32_t Hash(const void* value) const = 0;

 protected:
  constexpr explicit FieldType(Kind kind) : kind(kind) {}
  ~FieldType() = default;
};

class RecordTable {
 public:
  struct Row {
    std::string name;
    Marks marks;
    const FieldType* type;
    std::size_t offset;
    bool hasDefault;   // a new record has a value here, one that is read starts without
    std::string wire;  // its name in JSON
  };
  RecordTable(std::string name, const void* newRecord) : _name(std::move(name)), _new(newRecord) {}
  void Add(Row row);
  // Called for each member in its order, also for those without a row: what lies in between and isn't listed is a
  // std::logic_error.
  void Expect(std::string_view member, std::size_t offset, std::size_t size, std::size_t alignment);

  const std::string& Name() const { return _name; }
  const std::vector<Row>& Rows() const { return _rows; }  // as they are declared

  void Read(void* record, eng::JsonValue& json, JsonMode mode) const;  // into a new one
  void Write(const void* record, eng::JsonWriter& writer, JsonMode mode) const;
  void Print(const void* record, std::string& text) const;
  void Complete(void* record) const;
  void Copy(const void* from, void* to) const;
  bool Same(const void* a, const void* b) const;
  std::int32_t Hash(const void* record) const;

 private:
  std::string _name;
  const void* _new;                            // has the defaults; AdditionalProperties come first in all records
  std::size_t _end = sizeof(eng::JsonObject);  // of the members that are listed
  std::vector<Row> _rows;
  std::vector<std::uint8_t> _jsonOrder;  // of _rows: enumerations first
  std::ptrdiff_t _enumerations = 0;
};

// A required member is absent in a record that is to be sent.
struct NullArgumentError : std::invalid_argument {
  using std::invalid_argument::invalid_argument;
};
// Thrown by the rules while they read; FromJson makes an eng::JsonError of it that tells the path.
struct Unreadable {
  const eng::JsonValue* where;
  std::string what;
};
void ReadText(std::string_view text, const std::function<void(eng::JsonValue&)>& read);
}  // namespace Quarnel::Api
