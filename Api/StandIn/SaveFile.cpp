#include "Api/StandIn/SaveFile.h"
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include "Engine/Application/Files.h"
#include "Engine/Base/Log.h"

namespace Quarnel::Api::StandIn {
SaveFile::SaveFile(std::filesystem::path file, Start start) : _file(std::move(file)) {
  if (_file.empty())
    return;
  if (_file.has_parent_path())
    std::filesystem::create_directories(_file.parent_path());
  // The lock is a file of its own: each save replaces the saved one, and would end a lock on it.
  _lock = open((_file.string() + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (_lock < 0 || flock(_lock, LOCK_EX | LOCK_NB) != 0) {
    eng::logError("{} is in use by another program: this game begins anew and is not saved", _file.string());
    _file.clear();
  } else if (start == Start::Fresh) {
    std::filesystem::remove(_file);
  }
}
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
    if (game.Version <= SavedGame::version)
      return game;
    SetAside("a newer version has written it");
  } catch (const eng::JsonError& e) {
    SetAside(e.what());
  }
  return {};
}
void SaveFile::SetAside(const std::string& why) const {
  std::string aside = _file.string() + ".unreadable";
  for (int i = 2; std::filesystem::exists(aside); ++i)
    aside = _file.string() + ".unreadable" + std::to_string(i);
  std::filesystem::rename(_file, aside);
  eng::logError("The saved game can't be read, and is now {}: {}", aside, why);
}
void SaveFile::Save(const SavedGame& game) {
  if (_file.empty() || game.Accounts == _written)
    return;
  eng::replaceFile(_file, ToJson(game, JsonMode::Default));
  _written = game.Accounts;
}
}  // namespace Quarnel::Api::StandIn
