// The match server. It has no window; its log goes to the terminal.
#include <csignal>
#include <random>
#include <set>
#include <thread>
#include "Engine/Application/CommandLine.h"
#include "Engine/Application/Files.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Hosting/GeneratedRoom.h"
#include "GameServer/Hosting/RoomManagerServer.h"
#include "GameServer/Hosting/StartServer.h"
#include "GameServer/Match/NetworkRoomLogic.h"

using namespace Quarnel::GameServer;

// The signal handler does nothing but set this, and the loop in run looks at it before each step.
// The type is one that a handler may write.
static volatile std::sig_atomic_t stopped = 0;

// Tells a match from its first player on: rooms that nobody joins are opened anew every half minute.
static eng::Task<> keepOpen(RoomManagerServer& rooms, GeneratedRoom wanted) {
  for (;;) {
    // Built anew on each turn, because CreateRoom takes the request away. The humans are counted
    // before that.
    RoomCreateData request = wanted.Request();
    request.noWaitFirstPlayer = false;
    const auto humans = std::ranges::count(request.players, false, &PlayerData::bot);
    const eng::Ref<NetworkRoom> room = co_await rooms.CreateRoom(std::move(request));
    eng::Latest beginning;
    // Kept in a local, so that it belongs to this one opening of the room and goes with it.
    beginning = BeginWithAll(room, wanted.humans, 5);
    bool begun = false;
    eng::Subscriptions follows;
    // The status may come more than once, but the exchange lets only the first through to the log.
    // With three humans it says that it waits for 2 more. The subscription is declared after the
    // flag it refers to, so it ends first.
    follows.on(room->Logic().onRoomStatusChanged, [&begun, id = wanted.roomId, humans](RoomStatus status) {
      if (status == RoomStatus::PreGameWaiting && !std::exchange(begun, true))
        eng::logNotice("Room {} begins{}", id, humans > 1 ? fmt::format(", and waits for {} more", humans - 1) : "");
    });
    // The event tells of every room that closes, so the task keeps waiting until its own id comes
    // up.
    CloseRoomData closed;
    do
      closed = co_await eng::next(rooms.Rooms().EventRoomClose);
    while (closed.roomId != wanted.roomId);
    // A room that nobody joined closes without a word and is opened again.
    if (begun)
      eng::logNotice("Room {} has ended: {}", closed.roomId, closed.cause.value_or(""));
    // A frame passes before the same id is opened again.
    co_await eng::nextFrame();
  }
}
// Players of the first room know no id of the others.
static std::vector<GeneratedRoom> sideBySide(const GeneratedRoom& first, int count) {
  // The numbers reserved for each room: the larger of the wanted size and the named humans.
  const int places = std::max(first.playersCount, static_cast<int>(first.humans.size()));
  std::vector<GeneratedRoom> all{first};
  std::set<std::string> ids(first.humans.begin(), first.humans.end());
  for (int i = 1; i < count; ++i) {
    GeneratedRoom& next = all.emplace_back(first);
    // Gives each room its own range of numbers: with 10 places the second begins at 10 and the
    // third at 20.
    next.firstNumber = places * i;
    next.roomId = std::to_string(i + 1);
    // In room 2, ann becomes ann-2. The set holds the ids of all rooms so far, so a first room
    // with both ann and ann-2 is refused instead of having one id stand for two players.
    for (std::string& id : next.humans)
      if (id += "-" + next.roomId; !ids.insert(id).second)
        throw std::invalid_argument(fmt::format("--humans: room {} has a {} as well", next.roomId, id));
  }
  return all;
}

// Starts the scene, opens the rooms and steps the engine until a signal comes or a room fails,
// then closes everything in order. Errors go to main by exception.
static void run(const std::vector<GeneratedRoom>& wanted, eng::Engine& engine) {
  using Time = std::chrono::steady_clock;
  constexpr auto frame = std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(1 / 60.0));
  // Steps the engine at 60 frames a second for as long as the condition holds. The condition is
  // asked before each frame, so one that counts can limit the frames.
  const auto steps = [&](auto goesOn) {
    for (auto last = Time::now(), next = last; goesOn();) {
      next = std::max(next + frame, last);  // the beat stays, but frames that were missed are not made up for
      std::this_thread::sleep_until(next);
      const auto now = Time::now();
      // The engine gets the time that really passed since the last step, not the planned frame, so
      // a late frame is a longer one.
      engine.step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    }
  };
  engine.changeScene("scenes/MatchServer.xml").forget();
  // These steps of no length let the scene change happen before the server and its room manager
  // are looked for.
  engine.step(0);
  engine.step(0);
  if (!eng::the<eng::NetServer>().active())
    throw std::runtime_error(  // the log says why
        "The server could not start. --help lists the options for where it listens");
  auto& rooms = *engine.first<RoomManagerServer>();
  std::vector<eng::Task<>> open;
  for (const GeneratedRoom& room : wanted)
    open.push_back(keepOpen(rooms, room));
  // keepOpen never returns by itself, so a task that no longer runs before the cancelling below
  // has failed.
  const auto allRun = [&] { return std::ranges::all_of(open, &eng::Task<>::running); };
  steps([&] { return !stopped && allRun(); });
  if (!allRun())
    throw std::runtime_error("A room could not be opened");
  // Cancelled before the rooms close; otherwise each task would take the closing as its cue to
  // open the room again.
  for (const eng::Task<>& each : open)
    each.cancel();

  eng::logNotice("Closing all rooms");
  // Goes through a copy, since closing may change the list itself.
  for (auto& [id, room] : std::vector(rooms.GetListRooms()))
    rooms.CloseRoomAsync(id, "server stopped").forget();
  // While rooms are left, the count isn't touched. Once the list is empty it runs down from 60,
  // which gives about one more second of frames.
  steps([&, left = 60]() mutable { return !rooms.GetListRooms().empty() || --left > 0; });  // the last words go out
}

int main(int count, char** arguments) try {
  auto wanted = GeneratedRoom::AgainstBots();
  ServerAddress address;
  int rooms = 1;
  eng::showLogFrom(eng::LogLevel::Notice);
  for (const std::string_view argument : std::span(arguments, static_cast<std::size_t>(count)).subspan(1)) {
    const auto option = eng::optionOf(argument);
    if (option.name == "help") {
      fmt::print(
          "MatchServer [--option=value ...]\n\n{}\n"
          "It opens rooms, and each anew when it has closed:\n"
          "  --rooms=1            how many side by side, up to 1000; ann of the first is ann-2 in the second\n{}\n"
          "  --verbose=no         whether the log tells everything, such as each hit\n",
          ServerAddress::Help(), GeneratedRoom::AgainstBots().Help());
      return 0;
    }
    if (option.name == "verbose") {
      eng::showLogFrom(option.isYes() ? eng::LogLevel::Info : eng::LogLevel::Notice);
    } else if (option.name == "rooms") {
      // What is no number becomes 0 and so fails the same check as a number out of range.
      rooms = eng::numberIn<int>(option.value).value_or(0);
      if (rooms < 1 || rooms > 1000)
        throw std::invalid_argument("--rooms is a number from 1 to 1000");
    } else if (!address.Set(option.name, option.value)) {
      // The address is offered each option first; what it doesn't take must belong to the room.
      wanted.Set(option.name, option.value);
    }
  }
  address.Check();
  eng::Engine engine(std::make_shared<eng::Library>(eng::besideProgram("Resources"), eng::Library::Server),
                     std::random_device()());
  // Everything below that asks for a shared object finds it in this engine, so the scope comes
  // before them.
  eng::Context::Scope scope(engine);
  engine.provide<IMapInstanceService>(std::make_unique<MapInstanceServiceObject>());
  wanted.CheckMap();
  // Stored before run, as the scene that listens is started there.
  eng::the<ServerAddress>() = address;
  for (const int signal : {SIGINT, SIGTERM})
    std::signal(signal, [](int) { stopped = 1; });
  std::signal(SIGPIPE, SIG_IGN);  // matches go on when nobody reads the log any more
  run(sideBySide(wanted, rooms), engine);
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
