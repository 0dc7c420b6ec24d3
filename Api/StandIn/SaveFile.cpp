/*
 * Keeps the saved game in one file and lets one program at a time use it. The constructor takes
 * the lock, Load reads and checks, and Save writes when the accounts have changed. An empty _file
 * is the common sign that nothing may be read or written: it is so from the start without a path,
 * and it becomes so when another program holds the lock or an unreadable file can't be moved away.
 */
#include "Api/StandIn/SaveFile.h"
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <cerrno>
#include "Engine/Application/Files.h"
#include "Engine/Base/Log.h"

namespace Quarnel::Api::StandIn {
SaveFile::SaveFile(std::filesystem::path file, Start start) : _file(std::move(file)) {
  if (_file.empty())
    return;
  std::error_code ignored;  // whatever keeps this from working also keeps the game from being saved, which is told
  if (_file.has_parent_path())
    std::filesystem::create_directories(_file.parent_path(), ignored);
  // The lock is a file of its own: each save replaces the saved one, and would end a lock on it.
  const std::string beside = _file.string() + ".lock";
  _lock = open(beside.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  // flock needs no right to write, so a lock file that can only be read will do.
  if (_lock < 0)
    _lock = open(beside.c_str(), O_RDONLY | O_CLOEXEC);
  // LOCK_NB returns at once instead of waiting for the other program. Only EWOULDBLOCK tells that
  // somebody has the lock; after other errors the game goes on with its file.
  if (_lock >= 0 && flock(_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    eng::logError("{} is in use by another program: this game begins anew and is not saved", _file.string());
    _cantLoad = "Another game is open, and has your saved world. This one begins anew and won't be saved.";
    _file.clear();
  } else if (start == Start::Fresh) {
    // Only after the lock has been tried, so that a fresh start doesn't delete the world of a game
    // that is still open.
    std::filesystem::remove(_file, ignored);
  }
}
// Closing the descriptor gives up the lock, as the end of the process would. The lock file itself
// stays: if it were removed, two programs could each lock a different file of the same name.
SaveFile::~SaveFile() {
  if (_lock >= 0)
    close(_lock);
}

SavedGame SaveFile::Load() {
  if (_file.empty())
    return {};
  try {
    const auto text = eng::readFile(_file);
    if (!text)
      return {};
    SavedGame game = FromJson<SavedGame>(*text);
    // Older versions go on, since members that they lack have defaults.
    if (game.Version > SavedGame::version)
      throw std::runtime_error("a newer version has written it");
    Check(game);
    return game;
  } catch (const std::exception& e) {
    SetAside(e.what());
  }
  return {};
}
void SaveFile::SetAside(const std::string& why) {
  std::string aside = _file.string() + ".unreadable";
  std::error_code problem;
  // Earlier ones are kept: after ".unreadable" come ".unreadable2", ".unreadable3" and so on.
  for (int i = 2; std::filesystem::exists(aside, problem); ++i)
    aside = _file.string() + ".unreadable" + std::to_string(i);
  std::filesystem::rename(_file, aside, problem);
  if (problem) {
    eng::logError("The saved game can't be read, nor set aside as {}: {}", aside, why);
    _cantLoad = "Your saved world can't be read. It stays as it is: a new one begins, and won't be saved.";
    // Without a path Save does nothing, and so can't overwrite the file that couldn't be moved.
    _file.clear();
    return;
  }
  eng::logError("The saved game can't be read, and is now {}: {}", aside, why);
  _cantLoad = "Your saved world can't be read. It is kept as " + aside + ", and a new one begins.";
}

void SaveFile::Save(const SavedGame& game) {
  // Time and Clock alone cause no write, though they are written along with the accounts.
  if (_file.empty() || game.Accounts == _written)
    return;
  std::string trouble;
  try {
    eng::replaceFile(_file, ToJson(game, JsonMode::Default));
    // Reached only if the file has been replaced. After a failure the accounts still differ from
    // _written, and the next call tries again.
    _written = game.Accounts;
  } catch (const std::exception& e) {
    trouble = eng::whyNotSaved(e);
    // Save is called all the time, so the same trouble is logged once and not at each attempt.
    if (trouble != _cantSave)
      eng::logError("The game can't be saved: {}", e.what());
  }
  _cantSave = std::move(trouble);
}
}  // namespace Quarnel::Api::StandIn
