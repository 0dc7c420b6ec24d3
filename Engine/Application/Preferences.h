// Values that the user's next run of the program still knows. Only the user can read their file.
//
// Two programs of one user may run side by side: each writes only what it has changed itself, into what the file holds
// by then, and takes away only values that it has known.
//
// Where they can't be saved, they hold in memory, the ApplicationServices tell the trouble, and it is tried again until
// it succeeds.
//
// A file that was cut or damaged is reported with its name and line; what can still be read stays, and before the next
// save the damaged file is copied to "preferences.damaged".
#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>
#include "Engine/Tasks/Task.h"

namespace eng {
class Preferences {
 public:
  Preferences();                                     // in the data folder of the ApplicationServices
  explicit Preferences(std::filesystem::path file);  // an empty path keeps them in memory
  Preferences(const Preferences&) = delete;
  ~Preferences();  // saves

  bool has(std::string_view key) const { return values_.contains(key); }
  template <class T>  // std::int32_t, float or std::string; nothing for a value of another type
  std::optional<T> find(std::string_view key) const {
    const auto it = values_.find(key);
    const T* value = it == values_.end() ? nullptr : std::get_if<T>(&it->second);
    return value ? std::optional(*value) : std::nullopt;
  }
  std::int32_t getInt(std::string_view key, std::int32_t otherwise = 0) const {
    return find<std::int32_t>(key).value_or(otherwise);
  }
  float getFloat(std::string_view key, float otherwise = 0) const { return find<float>(key).value_or(otherwise); }
  std::string getString(std::string_view key, std::string otherwise = {}) const {
    return find<std::string>(key).value_or(std::move(otherwise));
  }

  void setInt(std::string_view key, std::int32_t value) { set(key, value); }
  void setFloat(std::string_view key, float value) { set(key, value); }
  void setString(std::string_view key, std::string value) { set(key, std::move(value)); }
  void remove(std::string_view key);
  void removeAll();
  void save();  // now, if anything has changed

 private:
  using Value = std::variant<std::int32_t, float, std::string>;
  using Values = std::map<std::string, Value, std::less<>>;
  struct Content {
    Values values;
    std::vector<std::string> faults;  // each with its place
  };
  bool trySave();
  Task<> saveLater();
  void write();
  static Content read(const std::filesystem::path& file);
  static void readLine(std::string_view line, Values& values);
  static std::string textOf(const Values& values);
  void set(std::string_view key, Value value);
  std::filesystem::path keepDamagedFile() const;  // its copy
  std::filesystem::path file_;
  Values values_;
  std::map<std::string, std::optional<Value>> changed_;  // since the last save, with the value that the file had
  bool damaged_ = false;
  std::string trouble_;  // why the last save has failed
  Latest saving_;
};
}  // namespace eng
