/*
 * Turns a line typed in the terminal into a call on the backend and its answer into text. `Run`
 * splits the line into a name, a word and a number, finds the command by name and hands it both,
 * whether it uses them or not. Commands reach the playing account's world through `backend->`, and
 * all accounts through `InAccounts`, so each takes the backend's lock only while it acts. A number
 * out of range is thrown as a `Refusal`, which `Run` turns into the text to show.
 */
#include "Api/StandIn/Commands.h"
#include <fmt/format.h>
#include <sstream>
#include "Engine/QrCode/QrCode.h"

namespace Quarnel::Api::StandIn {
using Word = const std::string&;

// A line of text shows two rows of pixels. Signs are light, since most terminals are dark.
static std::string DrawnInText(const eng::Bitmap& picture) {
  // A row below the picture counts as dark, which an odd height needs: 21 rows make 11 lines, and
  // the last has only an upper half.
  const auto isLight = [&](int x, int y) { return y < picture.height && (picture.row(y)[x] & 0xff) > 127; };
  std::string text;
  for (int y = 0; y < picture.height; y += 2, text += '\n')
    for (int x = 0; x < picture.width; ++x)
      text += isLight(x, y) ? isLight(x, y + 1) ? "█" : "▀" : isLight(x, y + 1) ? "▄" : " ";
  return text;
}
// `who` picks the account, and may create it, as `AddNewcomer` does. The code is copied out while
// the accounts are locked, and the drawing is done after the lock is gone.
static std::string CodeOf(Backend& backend, World& (Accounts::*who)()) {
  std::string code;
  backend.InAccounts([&](Accounts& all) { code = *all.MakeCode((all.*who)()).Code; });
  return code + "\n" + DrawnInText(*eng::drawQrCode(code, 1));
}
// A number left out arrives as 0, so wherever `least` is 1 a command without its number is refused
// with the range as its message.
static int Within(int number, int least, int most) {
  return number >= least && number <= most ? number : throw Refusal{400, fmt::format("From {} to {}", least, most)};
}
// A command that has nothing to say.
static auto Quiet(auto act) {
  // `act` is copied into the result, since the returned function outlives this call.
  return [act](Word word, int number) {
    act(word, number);
    return std::string();
  };
}
// The first word of each example is also the name that `Run` looks for, so it must be unique: an
// earlier command hides a later one of the same name. The functions keep a reference to the
// backend, which must outlive this object.
Commands::Commands(Backend& backend)
    : _commands{
          {"skip 8", "so many hours pass",
           Quiet([&](Word, int hours) { backend.Skip(std::chrono::hours(Within(hours, 1, 10000))); })},
          {"code", "a code that signs in once", [&](Word, int) { return CodeOf(backend, &Accounts::Playing); }},
          {"newcomer", "a new player, and the code that signs in to them",
           [&](Word, int) { return CodeOf(backend, &Accounts::AddNewcomer); }},
          {"deposit 20", "dollars arrive",
           Quiet([&](Word, int usd) { backend->DepositArrives(Within(usd, 1, 1'000'000)); })},
          {"gold 500", "a present", Quiet([&](Word, int gold) { backend->ChangeGold(gold); })},
          {"terms", "those of the wallet change", Quiet([&](Word, int) { backend->TermsChange(); })},
          {"befriend clara", "asks to be a friend", Quiet([&](Word id, int) { backend->FriendRequestArrives(id); })},
          {"unfriend anna", "takes the request back, or ends the friendship",
           Quiet([&](Word id, int) { backend->TurnsAway(id); })},
          {"online dmitri", "comes", Quiet([&](Word id, int) { backend->ComesOnline(id); })},
          {"offline anna", "goes", Quiet([&](Word id, int) { backend->GoesOffline(id); })},
          {"invite ysolde", "invites into a group", Quiet([&](Word id, int) { backend->GroupInviteArrives(id); })},
          {"uninvite ysolde", "takes it back", Quiet([&](Word id, int) { backend->GroupInviteIsTakenBack(id); })},
          {"offer capture_the_flag 5", "the group's owner offers a battle", Quiet([&](Word type, int stake) {
             // 0 is allowed here, so "offer capture_the_flag" offers a battle without a stake.
             backend->OfferArrives({.Type = type, .Bid = Within(stake, 0, 1'000'000)});
           })},
          {"unoffer", "takes it back", Quiet([&](Word, int) { backend->OfferIsTakenBack(); })},
          {"leave anna", "leaves the group", Quiet([&](Word id, int) { backend->LeavesGroup(id); })},
          {"kick", "the group's owner removes the player", Quiet([&](Word, int) { backend->IsKicked(); })},
          {"fail /game/store 503", "all requests to that path are answered so", Quiet([&](Word path, int status) {
             // "fail /game/store" without a status arrives as 0 and answers with 500.
             backend.Fail(path, {.status = status ? Within(status, 200, 599) : 500});
           })},
          {"silence /game/store", "no request to that path is answered",
           Quiet([&](Word path, int) { backend.Fail(path, {.way = HttpAnswer::Way::Silent}); })},
          {"delay 2", "all answers take so many seconds",
           Quiet([&](Word, int seconds) { backend.Delay(Within(seconds, 0, 3600)); })},
          {"mend", "ends fail, silence and delay", Quiet([&](Word, int) { backend.Mend(); })},
          {"cut", "live events break off", Quiet([&](Word, int) { backend.CloseStreams(); })},
          {"version 2.0.0", "a newer client appears",
           Quiet([&](Word version, int) { backend.InAccounts([&](Accounts& all) { all.VersionAppears(version); }); })},
          {"displace", "somebody signs in elsewhere", Quiet([&](Word, int) {
             backend.InAccounts(
                 [&](Accounts& all) { all.LogOut(all.Playing(), LogoutCause::EnterFromAnotherDevice, ""); });
           })},
          {"ban cheating", "signs out, and nobody gets in again", Quiet([&](Word why, int) {
             // The word is empty when only "ban" was typed. Since "pardon" works by emptying
             // `BannedFor`, a ban needs some text as its reason.
             backend.InAccounts([&](Accounts& all) { all.Ban(all.Playing(), why.empty() ? "no reason" : why); });
           })},
          {"pardon", "ends it", Quiet([&](Word, int) { backend->account.BannedFor.clear(); })}} {}

std::string Commands::Help() const {
  std::string all;
  for (const Command& command : _commands)
    all += fmt::format("  {:<27}{}\n", command.example, command.purpose);
  return all;
}
std::string Commands::Run(const std::string& line) {
  std::string name, word;
  // Stays 0 when the line ends early, which the commands take as "no number given".
  int number = 0;
  std::istringstream words(line);
  words >> name >> word >> number;
  if (name.empty())
    return "";
  // For "skip 8" the 8 has landed in `word`, and `number` is still 0 until it is copied here.
  if (const auto only = eng::numberIn<int>(word))  // "skip 8", but "fail /game/store 503"
    number = *only;
  for (const Command& command : _commands)
    if (command.example.substr(0, command.example.find(' ')) == name)
      try {
        // Only a `Refusal` becomes a message; any other exception leaves `Run`.
        return command.run(word, number);
      } catch (const Refusal& refusal) {
        return refusal.message;
      }
  return "There is no such command. These are:\n" + Help();
}
}  // namespace Quarnel::Api::StandIn
