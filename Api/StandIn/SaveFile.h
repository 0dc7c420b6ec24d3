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
  SavedGame Load();                  // empty when there is none. What can't be read is kept beside it, "….unreadable"
  void Save(const SavedGame& game);  // if it has changed

 private:
  void SetAside(const std::string& why) const;
  std::filesystem::path _file;
  int _lock = -1;
  std::vector<Account> _written;
};
}  // namespace Quarnel::Api::StandIn
