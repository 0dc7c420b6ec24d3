// Loads a picture, and asks again while no answer comes: a lost line comes back. None: there is no such picture, or
// its path names none.
//
//   picture = co_await UntilLoaded([address] { return ResourceManager::Instance().LoadSpriteAsync(address); });
#pragma once
#include "Common/GrowingPause.h"
#include "Common/Resource/IResourceProvider.h"
#include "Engine/Base/Log.h"

namespace Quarnel::Common {
template <class F>
std::invoke_result_t<F&> UntilLoaded(F load) {
  for (GrowingPause pause;; co_await pause())
    try {
      co_return co_await load();
    } catch (const NotSupportedError& problem) {
      eng::logError("A picture: {}", problem.what());
      co_return nullptr;
    } catch (const std::exception& problem) {
      eng::logWarning("A picture will be asked for again: {}", problem.what());
    }
}
}  // namespace Quarnel::Common
