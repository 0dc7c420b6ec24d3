/*
 * Keeps typed values in memory under string keys and merges them into a file that other programs
 * may write too. The constructor reads the file into values_; set and remove change values_ and
 * note in changed_ what each key held before. A save runs from save through trySave to write,
 * which locks the folder, reads the file again, lays the noted changes over it and replaces it.
 * The notes are cleared after the file has been replaced, so a failed save keeps them for
 * saveLater to try again.
 */
#include "Engine/Application/Preferences.h"
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <chrono>
#include <thread>
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Files.h"
#include "Engine/Base/Context.h"
#include "Engine/Data/Json.h"
#include "Engine/Tasks/Waits.h"

// The file has one line for each value, ["int","key","5"], and ["end"] as its last.
namespace eng {
namespace {
// Keeps other programs from writing meanwhile. It waits a little for them, but not for one that has been stopped.
class FolderLock {
 public:
  explicit FolderLock(const std::filesystem::path& folder)
      : folder_(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    // At most 20 tries with 5 ms between them, about 100 ms; after that the work goes on without
    // the lock. An error other than EWOULDBLOCK, such as that for a folder that couldn't be
    // opened, ends the loop at once.
    for (int tries = 0; tries < 20 && ::flock(folder_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; ++tries)
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  FolderLock(const FolderLock&) = delete;
  ~FolderLock() {
    // Closing the descriptor also gives up the lock.
    if (folder_ >= 0)
      ::close(folder_);
  }

 private:
  const int folder_;
};
}  // namespace

Preferences::Preferences() : Preferences(the<ApplicationServices>().dataFile("preferences")) {}
Preferences::Preferences(std::filesystem::path file) : file_(std::move(file)) {
  if (file_.empty())
    return;
  Content content = read(file_);
  values_ = std::move(content.values);
  for (const std::string& fault : content.faults)
    logError("{}", fault);
  // Makes the next write go ahead even when no value has changed, so that the damaged file is
  // copied and written anew.
  damaged_ = !content.faults.empty();
}
Preferences::~Preferences() {
  // The waiting retry is cancelled before the last attempt; nothing follows if that one fails.
  saving_.cancel();
  trySave();
}

void Preferences::set(std::string_view key, Value value) {
  const auto it = values_.find(key);
  if (it == values_.end()) {
    // An empty note: the key had no value before.
    changed_.try_emplace(std::string(key));
    values_.emplace(key, std::move(value));
  } else if (it->second != value) {
    // try_emplace keeps an older note, but the exchange runs in any case. With 5 in the file,
    // setting 6 and then 7 leaves 7 in values_ and 5 in changed_.
    changed_.try_emplace(it->first, std::exchange(it->second, std::move(value)));
  }
}
void Preferences::remove(std::string_view key) {
  if (const auto it = values_.find(key); it != values_.end()) {
    // Noted before the erase, which ends the key and value that `it` points to.
    changed_.try_emplace(it->first, it->second);
    values_.erase(it);
  }
}
void Preferences::removeAll() {
  // The key passed here is a view into the entry that remove erases, so remove must not use its
  // argument after the erase.
  while (!values_.empty())
    remove(values_.begin()->first);
}

Preferences::Content Preferences::read(const std::filesystem::path& file) {
  Content content;
  std::string text;
  try {
    auto bytes = readFile(file);
    // A missing file is no fault, as on a first run: there are just no values.
    if (!bytes)
      return content;
    text = std::move(*bytes);
  } catch (const std::exception& e) {
    content.faults.push_back(fmt::format("{}: {}", file.string(), e.what()));
    return content;
  }
  const auto lines = split(text, '\n');
  for (std::size_t i = 0; i < lines.size(); ++i) {
    if (lines[i] == R"(["end"])")
      return content;
    try {
      // The last piece has no line end behind it and may have been cut, so it isn't taken even if
      // it could be parsed. A whole file returns at its end line before it gets here.
      if (i + 1 < lines.size())
        readLine(lines[i], content.values);
      else
        throw JsonError("the rest of the file is missing");
    } catch (const std::exception& e) {
      content.faults.push_back(fmt::format("{}:{}: {}", file.string(), i + 1, e.what()));
    }
  }
  return content;
}
// Adds one value or throws and leaves `values` as they were. If a key comes twice, the later line
// wins.
void Preferences::readLine(std::string_view line, Values& values) {
  const JsonValue entry = JsonValue::parse(line);
  const auto parts = JsonView(entry).items();
  if (parts.size() != 3)
    throw JsonError("a value has a type, a key and a text");
  const auto type = parts[0].as<std::string>(), key = parts[1].as<std::string>();
  auto text = parts[2].as<std::string>();
  // The argument only carries the type N in which the text is to be read.
  const auto number = [&]<class N>(N) {
    if (const auto value = numberIn<N>(text))
      values[key] = *value;
    else
      parts[2].fail("not a number of this type");
  };
  if (type == "int")
    number(std::int32_t());
  else if (type == "float")
    number(float());
  else if (type == "string")
    values[key] = std::move(text);
  else
    parts[0].fail("no such type");
}

void Preferences::save() {
  if (!trySave())
    saving_ = saveLater();
}
Task<> Preferences::saveLater() {
  // Waits first, because save has just failed. If another save succeeds meanwhile, write finds
  // nothing to do and the loop ends.
  do
    co_await realDelay(10);
  while (!trySave());
}
bool Preferences::trySave() {
  std::string trouble;
  try {
    write();
  } catch (const std::exception& e) {
    trouble = whyNotSaved(e);
    // Logged when the reason differs from the last one, so that repeated tries don't fill the log.
    if (trouble != trouble_)
      logError("The preferences can't be saved: {}", e.what());
  }
  // Told on a change only; after a failure, the first success passes an empty text.
  if (std::exchange(trouble_, trouble) != trouble)
    the<ApplicationServices>().setTrouble("preferences", trouble);
  return trouble.empty();
}
void Preferences::write() {
  if (file_.empty() || (changed_.empty() && !damaged_))
    return;
  // Made absolute, since a bare file name has no parent folder to create and lock.
  const auto folder = std::filesystem::absolute(file_).parent_path();
  std::filesystem::create_directories(folder);
  // Held until write returns, so that reading, merging and replacing are one step for others who
  // take the lock.
  const FolderLock lock(folder);
  Content content = read(file_);
  const auto copy = content.faults.empty() ? std::filesystem::path() : keepDamagedFile();
  // A value set here wins over the file's. One removed here leaves the file only if it still has
  // the noted value: if it was 5 and another program has written 6, the 6 stays.
  for (const auto& [key, before] : changed_) {
    const auto mine = values_.find(key), theirs = content.values.find(key);
    if (mine != values_.end())
      content.values[key] = mine->second;
    else if (theirs != content.values.end() && theirs->second == before)
      content.values.erase(theirs);
  }
  try {
    replaceFile(file_, textOf(content.values));
  } catch (...) {  // another try makes another copy
    std::error_code ignored;
    std::filesystem::remove(copy, ignored);
    throw;
  }
  // What other programs have saved is now in the file but not in values_, which keeps what this
  // object knew.
  changed_.clear();
  damaged_ = false;
}
std::filesystem::path Preferences::keepDamagedFile() const {
  const std::string first = file_.string() + ".damaged";
  std::string copy = first;
  // Earlier copies are kept: the names end in ".damaged", ".damaged2", ".damaged3" and so on.
  for (int count = 2; std::filesystem::exists(copy); ++count)
    copy = first + std::to_string(count);
  replaceFile(copy, readFile(file_).value_or(""));
  return copy;
}
std::string Preferences::textOf(const Values& values) {
  std::string content;
  for (const auto& [key, value] : values) {
    struct Line {
      const char* type;
      std::string text;
    };
    struct {
      Line operator()(std::int32_t v) const { return {"int", std::to_string(v)}; }
      // Qualified, because the member textOf hides the function of the namespace.
      Line operator()(float v) const { return {"float", eng::textOf(v)}; }
      Line operator()(const std::string& v) const { return {"string", v}; }
    } describe;
    const Line line = std::visit(describe, value);
    // JSON escapes a line break within a string, so a value keeps to one line, as read expects.
    content += JsonValue(JsonArray{line.type, key, line.text}).text() + '\n';
  }
  return content + "[\"end\"]\n";
}
}  // namespace eng
