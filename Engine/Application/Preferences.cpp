#include "Engine/Application/Preferences.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Files.h"
#include "Engine/Base/Context.h"
#include "Engine/Data/Json.h"

// The file has one line for each value, ["int","key","5"], and ["end"] as its last.
namespace eng {
static std::filesystem::path fileOfThisEngine() {
  const auto& folder = the<ApplicationServices>().dataFolder;
  return folder.empty() ? folder : folder / "preferences";
}
Preferences::Preferences() : Preferences(fileOfThisEngine()) {}
Preferences::Preferences(std::filesystem::path file) : file_(std::move(file)) {
  if (!file_.empty())
    load();
}
Preferences::~Preferences() {
  try {
    save();
  } catch (const std::exception& e) {
    logError("The preferences could not be saved: {}", e.what());
  }
}

void Preferences::set(std::string_view key, Value value) {
  const auto it = values_.find(key);
  if (it == values_.end())
    values_.emplace(key, std::move(value));
  else if (it->second != value)
    it->second = std::move(value);
  else
    return;
  changed_ = true;
}
void Preferences::remove(std::string_view key) {
  if (const auto it = values_.find(key); it != values_.end()) {
    values_.erase(it);
    changed_ = true;
  }
}
void Preferences::removeAll() {
  changed_ |= !values_.empty();
  values_.clear();
}

void Preferences::load() {
  const auto damage = [&](std::string_view place, std::string_view what) {
    logError("{}{}: {}", file_.string(), place, what);
    changed_ = damaged_ = true;
  };
  std::string text;
  try {
    auto content = readFile(file_);
    if (!content)
      return;
    text = std::move(*content);
  } catch (const std::exception& e) {
    return damage("", e.what());
  }
  const auto lines = split(text, '\n');
  for (std::size_t i = 0; i < lines.size(); ++i) {
    if (lines[i] == R"(["end"])")
      return;
    try {
      if (i + 1 < lines.size())
        readLine(lines[i]);
      else
        throw JsonError("the rest of the file is missing");
    } catch (const std::exception& e) {
      damage(fmt::format(":{}", i + 1), e.what());
    }
  }
}
void Preferences::readLine(std::string_view line) {
  const JsonValue entry = JsonValue::parse(line);
  const auto parts = JsonView(entry).items();
  if (parts.size() != 3)
    throw JsonError("a value has a type, a key and a text");
  const auto type = parts[0].as<std::string>(), key = parts[1].as<std::string>();
  auto text = parts[2].as<std::string>();
  const auto number = [&]<class N>(N) {
    if (const auto value = numberIn<N>(text))
      values_[key] = *value;
    else
      parts[2].fail("not a number of this type");
  };
  if (type == "int")
    number(std::int32_t());
  else if (type == "float")
    number(float());
  else if (type == "string")
    values_[key] = std::move(text);
  else
    parts[0].fail("no such type");
}

void Preferences::save() {
  if (!changed_ || file_.empty())
    return;
  if (damaged_) {
    const std::string copy = file_.string() + ".damaged";
    int count = 1;
    while (std::filesystem::exists(copy + (count == 1 ? "" : std::to_string(count))))
      ++count;
    std::filesystem::copy_file(file_, copy + (count == 1 ? "" : std::to_string(count)));
    damaged_ = false;
  }
  std::string content;
  for (const auto& [key, value] : values_) {
    struct Line {
      const char* type;
      std::string text;
    };
    struct {
      Line operator()(std::int32_t v) const { return {"int", std::to_string(v)}; }
      Line operator()(float v) const { return {"float", textOf(v)}; }
      Line operator()(const std::string& v) const { return {"string", v}; }
    } describe;
    const Line line = std::visit(describe, value);
    content += JsonValue(JsonArray{line.type, key, line.text}).text() + '\n';
  }
  replaceFile(file_, content + "[\"end\"]\n");
  changed_ = false;
}
}  // namespace eng
