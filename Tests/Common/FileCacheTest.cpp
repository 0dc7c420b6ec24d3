/*
 * Checks a provider that answers from files in its folder and asks another provider when it has
 * none, and a table that lets callers with the same key share one running task. Origin puts a
 * running number before each answer, so the leading digit tells whether a result is new or came
 * from the file.
 */
#include <gtest/gtest.h>
#include "Common/Resource/FileCacheBytesResourceProviderImpl.h"
#include "Common/Resource/KeyedSharedTask.h"
#include "Engine/Application/Files.h"
#include "Tests/Common/ResourceFolder.h"

using namespace Quarnel::Common;

namespace {
struct Origin final : IResourceProvider<Bytes> {
  int asked = 0;
  bool IsPathSupported(const std::string&) const override { return true; }
  eng::Task<Bytes> LoadAsync(std::string path, Progress) override { co_return std::to_string(++asked) + path; }
};
struct FileCache : testing::Test, ResourceFolder {
  std::shared_ptr<Origin> origin = std::make_shared<Origin>();
  FileCacheBytesResourceProviderImpl cache{origin, folder / "data"};
  Bytes load(const std::string& path) {
    const auto task = cache.LoadAsync(path, {});
    while (task.running())
      engine.step(0);
    // The value is taken without a look at the failure, so this helper suits only loads that
    // succeed.
    return *task.state()->value;
  }
};

TEST_F(FileCache, AnswersFromItsFile) {
  EXPECT_EQ(load("tanks/a.png"), "1tanks/a.png");
  EXPECT_EQ(load("tanks/a.png"), "1tanks/a.png");
  EXPECT_EQ(eng::readFile(folder / "data/cache/tanks/a.png"), "1tanks/a.png");
  // The scheme is not part of the place in the cache: the address and the bare path lead to the
  // same file.
  EXPECT_TRUE(cache.InCache("https://tanks/a.png"));
  cache.Clear("tanks/a.png");
  EXPECT_FALSE(cache.InCache("tanks/a.png"));
  EXPECT_EQ(load("tanks/a.png"), "2tanks/a.png");
}
TEST_F(FileCache, NeverLeavesItsFolderAndWorksWithoutIt) {
  // A path that would climb out at some point, or that names no file, has no place in the cache.
  for (const std::string& path : std::vector<std::string>{"../../../x", "a/../../x", "..", "", "/"})
    EXPECT_EQ(cache.GetPathInCache(path), std::nullopt) << path;
  EXPECT_EQ(load(std::string(300, 'x')), "1" + std::string(300, 'x')) << "too long for the name of a file";
  EXPECT_EQ(cache.GetPathInCache("a/b.."), folder / "data/cache/a/b");
  // A path without a place in the cache still loads. The 2 shows that Origin answered, after the
  // long name had been its first request.
  EXPECT_EQ(load("../x"), "2../x");
  write("data", "a file where the folder should be");
  EXPECT_EQ(load("a"), "3a");
  EXPECT_EQ(load("a"), "4a");
  EXPECT_NE(log.find("Not cached"), log.npos);
}
TEST(KeyedSharedTask, RunsOncePerKeyAtATime) {
  KeyedSharedTask<int, int> tasks;
  std::vector<eng::Completion<int>> runs;
  const auto start = [&] { return runs.emplace_back().task(); };
  const auto a = tasks.Get(1, start), b = tasks.Get(1, start);
  // b still waits for the shared run, so cancelling a must not end it.
  a.cancel();
  EXPECT_EQ(runs.size(), 1u);
  runs[0].set(5);
  EXPECT_EQ(b.state()->value, 5);
  // The first run has ended and its result is not kept, so the same key starts a second one.
  tasks.Get(1, start).forget();
  EXPECT_EQ(runs.size(), 2u);
}
}  // namespace
