// 200 requests over HTTPS at once, each answered with 20 tanks, beside a loop of 60 frames a second: how much of a
// frame the longest update takes, and how long all of them take together.
#include <benchmark/benchmark.h>
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Engine/Http/Http.h"
#include "Tests/Engine/Http/RawServer.h"

namespace Quarnel::Api {
// Fills the nested members too, stats, parts, perks, effects and stars, so that reading a reply
// costs about as much as a full page of tanks can. The same tank is repeated 20 times, and the
// sizes given in the page agree with that.
static std::string TwentyTanks() {
  TankDto tank{
      .UniqueId = "0123456789abcdef", .Name = "Some tank", .ShortName = "Some", .Tags = "a,b", .Country = "de"};
  tank.Image = TankImage{.Full = "full.png", .Trimmed = "trimmed.png", .Half = "half.png", .Small = "small.png"};
  tank.BaseStats = tank.LevelUpStats = tank.Stats = tank.MaxBaseStats = tank.MaxStats = TankStats();
  tank.FmStats = tank.RftStats = tank.FmFreeStats = TankStatisticDto();
  tank.PartBody = tank.PartChassis = tank.PartTower = tank.PartBarrel = TankPart{.StatsPerPoint = TankStats()};
  tank.Perks = {{TankPerkType::Armored, TankPerkType::Damager}};
  tank.Effects = tank.BaseEffects =
      std::vector<Optional<TankEffectInfo>>(4, TankEffectInfo{.Source = "perk", .Effect = TankEffect()});
  tank.Stars = std::vector<Optional<TankStar>>(5, TankStar());
  const std::vector<Optional<TankDto>> tanks(20, tank);
  return ToJson(PageDtoTankDto{.Content = tanks, .TotalSize = 20, .Size = 20}, JsonMode::Transport);
}
static double BusyMilliseconds() {  // that this thread has really run, whatever else the machine does
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  // Both parts are brought to milliseconds: 2 s and 500,000,000 ns give 2,000 + 500 = 2,500.
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
static void twoHundredReplies(benchmark::State& state) {
  const eng::TestCertificate certificate;
  const std::string answer = eng::httpAnswer(200, TwentyTanks());
  const eng::RawServer server([&](eng::RawServer::Line& line) { line.send(answer); }, &certificate);
  eng::Context context;
  const eng::Context::Scope scope(context);
  // The server shows a certificate made for the test, so this Http is given its file to check it
  // against.
  eng::Http& http = context.provide(std::make_unique<eng::Http>(eng::HttpSettings{.certificates = certificate.file()}));
  GameClientHttp client(std::make_shared<PlatformAsyncHttpClient>(), server.address());
  using Clock = std::chrono::steady_clock;
  // Kept across all iterations, so the counter reports the worst update of the whole run and not
  // an average.
  double longest = 0;
  for (auto _ : state) {
    std::vector<Reply<PageDtoTankDto>> replies;
    // All 200 calls are started before the first update, so their replies compete for the same
    // frames.
    for (int i = 0; i < 200; ++i)
      replies.push_back(client.Game().GetMeTanksAsync(0, 20));
    for (auto frame = Clock::now(); std::ranges::any_of(replies, &Reply<PageDtoTankDto>::running);) {
      // The next frame is counted from the last one's due time and not from now, so lateness
      // doesn't add up. After an update of 40 ms the following two sleeps return at once, until
      // the loop has caught up.
      std::this_thread::sleep_until(frame += std::chrono::microseconds(16'667));
      const double start = BusyMilliseconds();
      http.update();
      longest = std::max(longest, BusyMilliseconds() - start);
    }
    // Runs only when no reply is pending, so each has either a failure or a value. The failure is
    // tested first because the value may be read only without one.
    for (const auto& reply : replies)
      if (reply.state()->failure || (*reply.state()->value)->Content->size() != 20)
        state.SkipWithError("a reply is wrong");
  }
  state.counters["longest_update_ms"] = longest;
}
// The loop sleeps for most of a frame, and time asleep is missing from the processor time of the
// thread. Real time is needed to show how long the replies take together.
BENCHMARK(twoHundredReplies)->Unit(benchmark::kMillisecond)->UseRealTime();
}  // namespace Quarnel::Api
