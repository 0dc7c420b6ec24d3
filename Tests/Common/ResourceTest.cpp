/*
 * Checks how pictures and other resources are loaded: equal loads that are shared, results that
 * are kept, paths that choose a source, failures that show a default, and decoding spread over
 * frames. Source and Web hand out tasks that stay pending until the test sets or fails them, and
 * they list the requests in the order of the calls, so an index picks the load to end. Loader
 * reads a width from a text instead of decoding a real picture.
 */
#include <gtest/gtest.h>
#include "Common/Bind.h"
#include "Common/Resource/ITextureLoader.h"
#include "Common/Resource/ResourceManager.h"
#include "Common/Resource/ResourceProviders.h"
#include "Common/Resource/SharedTaskResourceProvider.h"
#include "Common/TimeLimitedMainThreadScheduler.h"
#include "Engine/Base/Text.h"
#include "Engine/Http/Http.h"
#include "Engine/Scene/Describe.h"
#include "Tests/Common/ResourceFolder.h"
#include "Tests/Engine/Http/FileAddress.h"

using namespace Quarnel::Common;

namespace {
class TestImage : public eng::Component {
  DESCRIBED(TestImage)
  Sprite sprite;
};
CLASS(TestImage, eng::Component) {}

// Loads wait here until the test ends them.
struct Source final : IResourceProvider<Texture> {
  struct Load {
    std::string path;
    eng::Completion<Texture> result;
    Progress progress;
  };
  std::vector<Load> loads;
  bool IsPathSupported(const std::string& path) const override { return path != "no"; }
  eng::Task<Texture> LoadAsync(std::string path, Progress progress) override {
    return loads.emplace_back(path, eng::Completion<Texture>(), std::move(progress)).result.task();
  }
};
Texture picture(int size = 1) { return std::make_shared<const eng::Texture>(size, size); }
// A cancelled task has ended with a failure whose text is the name of the exception type. A task
// that is still running, or failed otherwise, does not count.
bool isCancelled(const eng::Task<Texture>& task) {
  return !task.running() && task.state()->failure && eng::textOf(task.state()->failure) == "eng::Cancelled";
}

struct SharedLoads : testing::Test, ResourceFolder {
  std::shared_ptr<Source> source = std::make_shared<Source>();
  SharedTaskResourceProvider<Texture> provider{source};
  // Through the interface LoadAsync can be called with the path alone.
  IResourceProvider<Texture>& shared = provider;
  // As a screen waits for it.
  static eng::Task<Texture> wait(eng::Task<Texture> load) { co_return co_await std::move(load); }
};

TEST_F(SharedLoads, OneLoadServesAllWhoAsk) {
  std::string seen;
  const auto a = wait(shared.LoadAsync("x", [&](float part) { seen += fmt::format("a{} ", part); }));
  const auto b = wait(shared.LoadAsync("x", [&](float part) { seen += fmt::format("b{} ", part); }));
  const auto other = wait(shared.LoadAsync("y"));
  ASSERT_EQ(source->loads.size(), 2u);
  source->loads[0].progress(0.5f);
  // b still waits, so the load goes on. a hears no more progress, which is why seen has no a1, and
  // it reports its cancellation only when the load ends.
  a.cancel();
  EXPECT_TRUE(a.running());  // it ends with the load
  source->loads[0].progress(1);
  source->loads[0].result.set(picture());
  EXPECT_EQ(seen, "a0.5 b0.5 b1 ");
  EXPECT_TRUE(isCancelled(a));
  EXPECT_TRUE(*b.state()->value);
  EXPECT_TRUE(other.running());
  // Loads are shared only while they run, so asking for x again after its end reaches the source a
  // third time.
  wait(shared.LoadAsync("x")).forget();
  EXPECT_EQ(source->loads.size(), 3u);
}
TEST_F(SharedLoads, ALoadThatAllHaveCancelledEndsAndTheNextOneStartsAnew) {
  const auto a = wait(shared.LoadAsync("x")), b = wait(shared.LoadAsync("x"));
  a.cancel();
  EXPECT_TRUE(source->loads[0].result.task().running());
  // The last one waiting has gone, and only now is the load of the source itself cancelled.
  b.cancel();
  EXPECT_FALSE(source->loads[0].result.task().running());
  EXPECT_TRUE(isCancelled(a) && isCancelled(b));
  const auto c = wait(shared.LoadAsync("x"));
  ASSERT_EQ(source->loads.size(), 2u);
  source->loads[1].result.fail(std::make_exception_ptr(std::runtime_error("broken")));
  EXPECT_EQ(eng::textOf(c.state()->failure), "broken");
  // This failure was expected and has been read above, so it is marked as seen.
  c.state()->seen = true;
  const auto d = wait(shared.LoadAsync("x"));
  // Those who wait are released with a cancellation although the source has not answered.
  provider.InvalidateAllTasks();
  EXPECT_TRUE(isCancelled(d));
}
TEST_F(SharedLoads, TheCacheHoldsNothingItself) {
  InMemoryCacheResourceProvider<Texture> cache(source);
  int asked = 0;
  const auto load = [&](Texture result) {
    const auto task = cache.LoadAsync("x", {});
    // A task that is still running means the cache had no answer. Otherwise the result passed in
    // is ignored, which lets the calls below pass nullptr to show that the held picture came back.
    if (task.running()) {
      source->loads.back().result.set(std::move(result));
      source->loads.clear();
      ++asked;
    }
    return *task.state()->value;
  };
  EXPECT_EQ(load(nullptr), nullptr);
  Texture held = load(picture());
  EXPECT_EQ(load(nullptr), held);
  // The null result was not kept, so the second call asked again, while the third was answered
  // from the picture in held.
  EXPECT_EQ(asked, 2);
  // This drops the last owner. The cache does not keep the picture alive, so the next call has to
  // ask the source.
  held.reset();
  EXPECT_TRUE(load(picture()));
  EXPECT_EQ(asked, 3);
}
TEST_F(SharedLoads, APathThatNobodySupportsFailsInTheCall) {
  CompositeResourceProvider<Texture> all({source});
  // The error leaves the call itself and is not stored in a task, so a caller that only looks at
  // the task's failure would miss it.
  EXPECT_THROW(all.LoadAsync("no", {}).forget(), NotSupportedError);
}

// Pictures are texts here: their width.
struct Loader final : ITextureLoader {
  int decoded = 0;
  Texture DecodeTexture(const std::string& bytes) override {
    ++decoded;
    const auto width = eng::numberIn<int>(bytes);
    // A text that is no number gives null, which is how a reply that is not a picture shows
    // itself.
    return width ? picture(*width) : nullptr;
  }
};
struct Web final : eng::Http {
  struct Request {
    std::string address;
    eng::Completion<eng::HttpReply> reply;
  };
  std::vector<Request> requests;
  eng::Task<eng::HttpReply> send(eng::HttpRequest request) override {
    return requests.emplace_back(request.address, eng::Completion<eng::HttpReply>()).reply.task();
  }
};
// It stands outside the tests because the local class Slow cannot capture a variable of its
// function, and the clock has to read the same counter.
std::int64_t ticks;

struct Pictures : testing::Test, ResourceFolder {
  // The base with the engine is constructed before these members, and their order puts both
  // services in place before the manager is fetched. The casts hold because exactly these types
  // were just handed over.
  Loader& loader = static_cast<Loader&>(engine.provide<ITextureLoader>(std::make_unique<Loader>()));
  Web& web = static_cast<Web&>(engine.provide<eng::Http>(std::make_unique<Web>()));
  IResourceManager& manager = ResourceManager::Instance();
  TestImage& image = engine.makeEmpty("image").add<TestImage>();
  eng::Task<> bind(const char* path, Sprite def = {}) {
    return BindToImage(manager.LoadSpriteAsync(path), eng::Ref(&image), std::move(def), true);
  }
};

TEST_F(Pictures, ComeFromTheWebOnceAndStayForLater) {
  const auto sprite = manager.LoadSpriteAsync("https://a/tank");
  const auto texture = manager.LoadTextureAsync("https://a/tank");
  ASSERT_EQ(web.requests.size(), 1u);
  // The status does not decide: a 404 whose body decodes is a picture. Both tasks end with this
  // one reply.
  web.requests[0].reply.set(eng::HttpReply{404, "256"});
  const Texture loaded = *texture.state()->value;
  EXPECT_EQ((*sprite.state()->value)->texture, loaded);
  // 100 pixels make one unit, so 256 become 2.56.
  EXPECT_EQ((*sprite.state()->value)->size(), eng::Vec2(2.56f, 2.56f));
  bind("https://a/tank").forget();
  EXPECT_EQ(image.sprite->texture, loaded);
  EXPECT_EQ(web.requests.size(), 1u);
}
TEST_F(Pictures, OfAMatchAreThereForTheNextOne) {
  manager.LoadTextureAsync("https://a/tank").forget();
  web.requests[0].reply.set(eng::HttpReply{200, "256"});
  // Nobody holds the first result, yet both later loads end within the call and nothing is decoded
  // again.
  EXPECT_FALSE(manager.LoadTextureAsync("https://a/tank").running());
  EXPECT_FALSE(manager.LoadSpriteAsync("https://a/tank").running());
  EXPECT_EQ(loader.decoded, 1);
}
TEST_F(Pictures, MayBeBuiltIn) {
  write("Flags/de.png", "7");
  // The path has no extension, and the file de.png is found for it.
  bind("resources://Flags/de").forget();
  ASSERT_TRUE(image.sprite);
  EXPECT_EQ(image.sprite->texture->width, 7);
  // A missing built-in picture and an empty path both give a null sprite and not a failure.
  EXPECT_EQ(*manager.LoadSpriteAsync("local://Flags/xx").state()->value, nullptr);
  EXPECT_EQ(*manager.LoadSpriteAsync({}).state()->value, nullptr);
}
TEST_F(SharedLoads, OtherFilesMayBeBuiltInToo) {
  write("Sounds/shot.wav", "RIFF");
  BuiltInResourcesResourceProvider sounds(eng::ResourceKind::Sound);
  // Here too the extension is left out, and the bytes come back as they are.
  EXPECT_EQ(*sounds.LoadAsync("local://Sounds/shot", {}).state()->value, "RIFF");
}
TEST_F(SharedLoads, APictureMayBeAFileOfThisComputer) {
  engine.provide<ITextureLoader>(std::make_unique<Loader>());
  // In an address # would begin a fragment, so the name works only if fileAddress escapes it.
  write("a#b.png", "9");
  const std::string path = eng::fileAddress(folder / "a#b.png");
  EXPECT_TRUE(ResourceManager::Instance().LoadTextureAsync(path).state()->failure) << "a server's path";
  EXPECT_TRUE(ResourceManager::Instance().LoadSpriteAsync(path).state()->failure);
  // Only this call accepts a file of the computer; the two general ones above refuse the same
  // path.
  const auto load = ResourceManager::Instance().LoadOwnTextureAsync(path);
  // No Web is installed in this fixture, so the test has to drive the real Http itself. The loop
  // also ends when wait returns false, and the assertion below then reports the unfinished load.
  while (load.running() && eng::the<eng::Http>().wait(10))
    eng::the<eng::Http>().update();
  ASSERT_FALSE(load.running());
  ASSERT_TRUE(load.state()->value);
  EXPECT_EQ((*load.state()->value)->width, 9);
}
TEST_F(Pictures, WhatFailsShowsTheDefault) {
  const auto def = std::make_shared<const eng::Sprite>(eng::Sprite::whole(picture()));
  // The first two have a scheme that is refused and end without a request. The third loses its
  // connection, and the fourth gets a body that does not decode.
  for (const char* path : {"ftp://a", "file:///a.png", "https://a/error", "https://a/page"}) {
    image.sprite = {};
    const auto bound = bind(path, def);
    if (std::string_view(path).ends_with("error"))
      web.requests.back().reply.fail(std::make_exception_ptr(eng::HttpError("no connection")));
    else if (std::string_view(path).ends_with("page"))
      web.requests.back().reply.set(eng::HttpReply{500, "<html>"});
    EXPECT_FALSE(bound.running()) << path;
    EXPECT_EQ(image.sprite, def) << path;
  }
  // Without a default there is nothing to show, and the component is switched off.
  bind("ftp://a").forget();
  EXPECT_FALSE(image.enabled());
  const auto late = bind("https://a/late");
  const auto cancelled = bind("https://a/cancelled", def);
  // Cancelling is not a failure, so the default is not shown.
  cancelled.cancel();
  EXPECT_FALSE(image.sprite);
  image.object().destroy();
  engine.step(0);
  // The last request is the cancelled one, so late is the one before it. Its picture comes after
  // the object was destroyed: the task must still end, without putting a sprite on the image.
  web.requests[web.requests.size() - 2].reply.set(eng::HttpReply{200, "5"});
  EXPECT_FALSE(late.running());
  EXPECT_FALSE(image.sprite);
}
TEST_F(Pictures, ManyAtOnceKeepTheFrameRateAndCancellingSomeLeavesTheOthers) {
  struct Slow final : ITextureLoader {
    Texture DecodeTexture(const std::string&) override { return ticks += 30'000, picture(); }  // 3 ms
  };
  engine.provide<ITextureLoader>(std::make_unique<Slow>());
  ticks = 0;
  engine.clock.ticks = [] { return ticks; };
  std::vector<eng::Task<Sprite>> loads;
  for (int i = 0; i < 200; ++i)
    loads.push_back(manager.LoadSpriteAsync("https://a/" + std::to_string(i)));
  for (auto& request : web.requests)
    request.reply.set(eng::HttpReply{200, "1"});
  // Half of the loads are dropped after their replies have come but before most of them are
  // decoded, which leaves 100 that are wanted.
  for (std::size_t i = 0; i < loads.size(); i += 2)
    loads[i].cancel();
  for (int frame = 0; frame < 40; ++frame) {
    const auto before = ticks;
    engine.step(0.01);
    // A piece begun just before the time is up still runs to its end, so the bound of 13 ms leaves
    // room for a last picture of 3 ms.
    EXPECT_LE(ticks - before, 130'000);
  }
  for (std::size_t i = 1; i < loads.size(); i += 2)
    EXPECT_TRUE(!loads[i].running() && *loads[i].state()->value) << i;
  // 100 wanted pictures take 100 times 30'000 ticks. The bound allows two more, as a little work
  // may be done before the cancelling.
  EXPECT_LE(ticks, 102 * 30'000);
}
TEST_F(Pictures, AreKeptUpToALimit) {
  auto& kept = eng::the<LoadedPictures>();
  // A picture of 10 by 10 counts 400 at 4 per pixel, so three make 1200 and fit into 1400, while
  // the fourth makes 1600.
  kept.limit = 4 * 350;
  std::weak_ptr<const eng::Texture> pictures[4];
  Texture used;
  for (auto& weak : pictures) {
    const Texture texture = picture(10);
    used = used ? used : texture;
    weak = texture;
    kept.Keep(texture);
  }
  EXPECT_FALSE(pictures[0].expired());
  // Picture 0 is older but used still holds it, so the oldest one that nobody else needs goes
  // instead.
  EXPECT_TRUE(pictures[1].expired());
  EXPECT_FALSE(pictures[2].expired() || pictures[3].expired());
}
}  // namespace
