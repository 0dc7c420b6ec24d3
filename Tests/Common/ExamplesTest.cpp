// The examples of Common/README.md.
#include "Common/Bind.h"
#include "Common/GrowingPause.h"
#include "Common/Resource/ResourceManager.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Common/Singleton.h"
#include "Common/TimeLimitedMainThreadScheduler.h"
#include "Engine/Reactive/Reactive.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Tests/Engine/Base/Document.h"

using namespace Quarnel::Common;

namespace {
// The examples stand here as real code so that the compiler checks them. The test at the end does
// not run any of these methods.
class CommonExample : public Singleton<CommonExample> {
  DESCRIBED(CommonExample)
  using T = CommonExample;
  eng::Property<bool> a, b;
  eng::Latest loading;
  eng::List<int> list;
  eng::Dictionary<std::size_t, std::string> dictionary;
  eng::Subscriptions subscriptions;

  eng::Task<> Load(std::string address, eng::Ref<eng::SpriteRenderer> icon) {
    // The load is not awaited: its task is handed to loading, and the coroutine goes straight on
    // to the pause.
    loading = BindToImage(ResourceManager::Instance().LoadSpriteAsync(address), icon);
    GrowingPause pause;
    co_await pause();
    // The work is a plain function without parameters, and it is the scheduler's task that the
    // coroutine waits for.
    const auto work = [] { return ExtendedPlayerPrefs::GetInt("debug.dummy_mode", 0); };
    co_await TimeLimitedMainThreadScheduler::Instance().RunAsync(work);
  }
  bool IsFound() { return get<T>() == &T::Instance() && &eng::the<T>() != this; }
  void Follow() {
    on([this] { return a() && b(); }, [this](bool both) { list.add(both); });
    const auto add = [](std::size_t, const std::string&) {}, remove = add;
    dictionary.each(subscriptions, add, remove);
    const auto begin = [](int, eng::Subscriptions&) {};
    list.whileIn(subscriptions, begin);
    const std::vector<std::string> items;
    // The key is the length of the item, in the key type of the dictionary, and is wrapped in an
    // optional.
    const auto keyOf = [](const std::string& item) { return std::optional(item.size()); };
    dictionary.merge(items, keyOf);
  }
  void display() override {}
};
CLASS(CommonExample, eng::Component) {}

TEST(CommonTest, TheExamplesOfItsReadmeCompile) {
  // __FILE__ names this source, so an example that is changed in the readme alone is reported as
  // missing here and fails the test. Both have to be edited together.
  EXPECT_EQ(Document("Common/README.md").examplesMissingIn({__FILE__}), Examples());
}
}  // namespace
