// Hides an ending that all files of maps have: "desert_v2" is listed and asked for as "desert".
#pragma once
#include <memory>
#include "GameServer.Map.Tmx/ITmxResourceRepository.h"

namespace Quarnel::GameServer {
// Wraps another repository, which it owns, and translates the names of maps in both directions:
// `GetMap` adds the ending, `GetAllMapNames` takes it off where a name has it. Tile sets and
// pictures are passed on under unchanged names.
class TmxResourceHidePostfixFilterRepository final : public ITmxResourceRepository {
 public:
  TmxResourceHidePostfixFilterRepository(std::unique_ptr<ITmxResourceRepository> files, std::string postfix)
      : _files(std::move(files)), _postfix(std::move(postfix)) {}

  std::optional<std::string> GetMap(const std::string& path) override { return _files->GetMap(path + _postfix); }
  std::optional<std::string> GetTileSet(const std::string& path) override { return _files->GetTileSet(path); }
  Common::Texture GetImage(const std::string& path) override { return _files->GetImage(path); }
  std::vector<std::string> GetAllMapNames() override {
    auto names = _files->GetAllMapNames();
    // Just one ending goes: with "_v2", "a_v2_v2" is listed as "a_v2", and `GetMap` makes it
    // "a_v2_v2" again.
    for (auto& name : names)
      if (name.ends_with(_postfix))
        name.resize(name.size() - _postfix.size());
    return names;
  }

 private:
  const std::unique_ptr<ITmxResourceRepository> _files;
  const std::string _postfix;
};
}  // namespace Quarnel::GameServer
