/*
 * Runs the backend and the match server in one program. The constructor makes the backend and
 * opens the match port on the caller's thread, then starts the thread of Live(), which steps the
 * matches, advances the backend and runs typed commands. Orders travel from the backend through
 * `_orders` to the matches, and results come back through `tell`, which takes hold of the
 * account's world for the length of one call.
 */
#include "Match.Host/LocalWorld.h"
#include "Api/StandIn/Commands.h"
#include "Engine/Base/CrashStack.h"
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Match.Host/OrderedMatches.h"
#include "Match.Host/Terminal.h"

namespace Quarnel::MatchHosting {
using Api::StandIn::Matches, Api::StandIn::SaveFile;

static std::shared_ptr<eng::ServerTransport> Listening(const std::string& host, std::uint16_t port) {
  eng::Context begins;  // the engine that goes on with it is made later, on its own thread
  const eng::Context::Scope scope(begins);
  auto transport = std::make_shared<eng::KcpServer>(eng::KcpServer::Options{.host = host, .port = port});
  transport->start();
  return transport;
}
// The thread must start last, since Live() uses the members before it. A transport that can't
// start throws here, before there is a thread to join.
LocalWorld::LocalWorld(Settings settings)
    : _address(settings.address),
      _takesCommands(settings.commands),
      _backend({.address = settings.address,
                .port = settings.port,
                .host = &_orders,
                .save = std::move(settings.save),
                .start = settings.fresh ? SaveFile::Start::Fresh : SaveFile::Start::Continue}),
      _transport(Listening(_address, settings.matchPort)),
      _thread([this] { Live(); }) {}
LocalWorld::~LocalWorld() {
  // Live() sees this after its current pass, so the join can take a sleep of up to 100 ms. The
  // backend outlives the matches, whose end still calls it.
  _ends = true;
  _thread.join();
}
void LocalWorld::Live() {
  const eng::CrashStack crashStack;
  using Time = std::chrono::steady_clock;
  constexpr std::chrono::microseconds frame(16'667), idle(100'000);
  const OrderedMatches::Tell tell = [this](const std::string& account, const std::function<void(Matches&)>& call) {
    const eng::Context::Scope outside(nullptr);  // requests know no engine either
    auto world = _backend.Of(account);
    call(*world.operator->());
  };
  Api::StandIn::Survivor survive;
  std::optional<OrderedMatches> matches;  // none: the world goes on without, and refuses each order
  survive("The match server", [&] { matches.emplace(_orders, tell, _transport); });
  Api::StandIn::Commands commands(_backend);
  Terminal terminal;
  auto last = Time::now(), advanced = last;
  while (!_ends) {
    std::this_thread::sleep_until(last + (!matches || matches->IsIdle() ? idle : frame));
    const auto now = Time::now();
    // Even while matches run at about 60 frames a second, the backend and the terminal get a turn
    // at most every 100 ms.
    if (now >= advanced + idle) {
      advanced = now;
      survive("The little world", [&] { _backend.Advance(); });
      for (const std::string& line : _takesCommands ? terminal.TakeLines() : std::vector<std::string>())
        survive("A command", [&] {
          if (const std::string answer = commands.Run(line); !answer.empty()) {
            std::puts(answer.c_str());  // fails quietly when nobody reads it any more
            std::fflush(stdout);
          }
        });
    }
    const std::chrono::duration<double> passed = now - std::exchange(last, now);
    if (matches)
      survive("A match", [&] { matches->Step(passed.count()); });
    else
      for (const OrderInbox::Note& note : _orders.Take())
        if (const auto* order = std::get_if<Api::StandIn::MatchOrder>(&note))
          survive("A refusal", [&] {
            // Only orders are answered here; a Leaving is dropped, since no match was opened.
            tell(order->account, [&](Matches& world) { world.MatchFailed(order->id, "no_match_server"); });
          });
  }
}
}  // namespace Quarnel::MatchHosting
