// The file in which the little world outlives the program. It belongs to the first program that opens it, until that
// ends in whatever way; another one gets an empty game and saves nothing.
#pragma once
#include <filesystem>
#include "Api/StandIn/SavedGame.h"

namespace Quarnel::Api::StandIn {
class SaveFile {
 public:
  enum class Start { Continue, Fresh };
  explicit SaveFile(std::filesystem::path file, Start start = Start::Continue);  // no path: nothing is saved
  SaveFile(const SaveFile&) = delete;
  ~SaveFile();

  bool IsOpen() const { return !_file.empty(); }
  // Empty when there is none. What can't be played is kept beside it, "….unreadable"; where that can't be done either,
  // it stays, and nothing is saved.
  SavedGame Load();

  // If it has changed. What can't be written is written once that is possible, so call this all the time.
  void Save(const SavedGame& game);

  // A sentence for the player when something is wrong with all this, or "".
  const std::string& Trouble() const { return _cantSave.empty() ? _cantLoad : _cantSave; }

 private:
  void SetAside(const std::string& why);
  std::filesystem::path _file;
  int _lock = -1;
  std::vector<Account> _written;
  std::string _cantLoad, _cantSave;
};
}  // namespace Quarnel::Api::StandIn
