#include "Api/StandIn/SaveFile.h"
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include "Engine/Application/Files.h"
#include "Engine/Base/Log.h"

namespace Quarnel::Api::StandIn {
SaveFile::SaveFile(std::filesystem::path file, Start start) : file_(std::move(file)) {
  if (file_.empty())
    return;
  if (file_.has_parent_path())
    std::filesystem::create_directories(file_.parent_path());
  // The lock is a file of its own: each save replaces the saved one, and would end a lock on it.
  lock_ = open((file_.string() + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (lock_ < 0 || flock(lock_, LOCK_EX | LOCK_NB) != 0) {
    eng::logError("{} is in use by another program: this game begins anew and is not saved", file_.string());
    file_.clear();
  } else if (start == Start::Fresh) {
    std::filesystem::remove(file_);
  }
}
SaveFile::~SaveFile() {
  if (lock_ >= 0)
    close(lock_);
}

SavedGame SaveFile::Load() {
  if (file_.empty())
    return {};
  try {
    const auto text = eng::readFile(file_);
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
  std::string aside = file_.string() + ".unreadable";
  for (int i = 2; std::filesystem::exists(aside); ++i)
    aside = file_.string() + ".unreadable" + std::to_string(i);
  std::filesystem::rename(file_, aside);
  eng::logError("The saved game can't be read, and is now {}: {}", aside, why);
}
void SaveFile::Save(const SavedGame& game) {
  if (file_.empty() || game.Accounts == written_)
    return;
  eng::replaceFile(file_, ToJson(game, JsonMode::Default));
  written_ = game.Accounts;
}
}  // namespace Quarnel::Api::StandIn
