/*
 * Connects the program to a desktop: its folders and arguments, the clipboard, the browser and a
 * lasting id of the device. The constructor settles home, dataFolder and the start values;
 * deviceId later relies on that folder through dataFile. A failure to launch the browser or to
 * write the id's file is logged, and the program goes on.
 */
#include "Engine/Application/DesktopServices.h"
#include <spawn.h>
#include <sys/wait.h>
#include <cstdlib>
#include <random>
#include <thread>
#include "Engine/Application/CommandLine.h"
#include "Engine/Application/Files.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Base/Context.h"
#include "Engine/Base/Guid.h"
#include "Engine/Base/Log.h"

extern char** environ;

namespace eng {
static std::filesystem::path folderIn(const char* variable) {
  const char* folder = std::getenv(variable);
  // An unset, empty or relative path counts as none.
  return folder && *folder == '/' ? folder : "";
}
DesktopServices::DesktopServices(std::string name, std::string versionText, std::span<char* const> arguments) {
  version = std::move(versionText);
  const std::filesystem::path user = folderIn("HOME"), data = folderIn("XDG_DATA_HOME");
  if (!user.empty())
    home = user;
  // With HOME "/home/a" alone, the name "x" gives "/home/a/.local/share/x"; with XDG_DATA_HOME
  // "/d" it is "/d/x". Without either, dataFolder stays empty.
  if (!data.empty() || !user.empty())
    dataFolder = (data.empty() ? user / ".local/share" : data) / name;
  for (const std::string_view argument : arguments.subspan(arguments.empty() ? 0 : 1))
    if (!argument.starts_with("--"))
      startAddress = argument;
    else if (const auto option = optionIn(argument); option && option->isSetting())
      startSettings[option->name] = option->value;
}

void DesktopServices::copy(const std::string& text) {
  ApplicationServices::copy(text);
  if (setClipboard)
    setClipboard(text);
}
void DesktopServices::openAddress(const std::string& address) {
  if (!address.starts_with("https://") && !address.starts_with("http://"))
    return logWarning("No address of the web: {}", address);
  std::string program = "xdg-open", argument = address;
  char* const command[] = {program.data(), argument.data(), nullptr};
  pid_t id = 0;
  if (const int error = ::posix_spawnp(&id, program.c_str(), nullptr, nullptr, command, environ))
    return logWarning("{} could not be opened: {}", address, std::generic_category().message(error));
  // Somebody must wait for the child, or it stays a zombie after its end; a thread does, so that
  // the caller needn't.
  std::thread([id] { ::waitpid(id, nullptr, 0); }).detach();
}

static std::string freshId() {
  std::random_device system;  // not the engine's random numbers, which repeat
  Guid fresh;
  for (auto& byte : fresh.bytes)
    byte = static_cast<std::uint8_t>(system());
  return fresh.text();
}
// In a file of its own. Where that can't be written, the preferences keep it, which are saved as soon as they can be.
std::string DesktopServices::deviceId() {
  constexpr std::string_view kKey = "device";
  const auto file = dataFile("device");
  if (const auto known = file.empty() ? std::nullopt : readFile(file); known && Guid::parse(*known))
    return *known;
  auto& preferences = the<Preferences>();
  // An id kept from an earlier failed write is used again, so it stays the same when it moves to
  // the file.
  const std::string kept = preferences.getString(kKey), id = Guid::parse(kept) ? kept : freshId();
  try {
    if (!file.empty()) {
      replaceFile(file, id);
      // Only after the file is written: if that throws, the id in the preferences is still there.
      preferences.remove(kKey);
      return id;
    }
  } catch (const std::exception& e) {
    logWarning("The id of this device can't be stored: {}", e.what());
  }
  preferences.setString(kKey, id);
  preferences.save();
  return id;
}
}  // namespace eng
