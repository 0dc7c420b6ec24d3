/*
 * Checks that the client slows down its requests when a backend fails them all, both with streams
 * that end at once and with streams that first deliver an event.
 */
#include "Client/GarageSystem.h"
#include "Client/PaymentSystem.h"
#include "Tests/Client/ClientFixture.h"

namespace Quarnel::Client {
namespace {
class SickBackendTest : public ClientFixture {
 protected:
  // Each request of so many seconds fails; each stream of events ends at once, perhaps after its first event.
  int AskedWithin(int seconds, bool isStreamGood) {
    int count = 0;
    for (int second = 0; second < seconds; ++second) {
      Step(1);
      for (; _ended < backend.streams.size(); ++_ended) {
        ++count;
        if (isStreamGood)
          backend.streams[_ended]->put({.Event = UserEventType::Connected});
        backend.streams[_ended]->end();
      }
      // Requests made in answer to a failure are failed in the same second, so a retry without any
      // wait would never leave this loop.
      while (!backend.asked.empty()) {
        ++count;
        backend.FailAny(backend.asked.front(), std::make_exception_ptr(ApiException(500, "sick")));
      }
    }
    return count;
  }

 private:
  std::size_t _ended = 0;
};

TEST_F(SickBackendTest, IsAskedEverLess) {
  for (const bool isStreamGood : {false, true}) {
    SignIn();
    Game::Get<PaymentSystem>()->RepairAsync("a").forget();
    // The first minute is not counted: the waits between attempts need time to grow.
    AskedWithin(60, isStreamGood);
    EXPECT_LE(AskedWithin(60, isStreamGood), isStreamGood ? 60 : 30) << "12 of them ask for live events";
    authorization().Logout();
  }
}
}  // namespace
}  // namespace Quarnel::Client
