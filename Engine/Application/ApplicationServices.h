// The services of the system around the program. As it stands this touches nothing outside and remembers what it was
// asked for, as tests and servers want it. The program that players start provides DesktopServices in its place, before
// anything else asks for the ApplicationServices.
#pragma once
#include <algorithm>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>
#include "Engine/Tasks/Task.h"

namespace eng {
enum class Platform { Other, Android, Ios, WebPage, Windows };

class ApplicationServices {
 public:
  ApplicationServices() = default;
  ApplicationServices(const ApplicationServices&) = delete;
  virtual ~ApplicationServices() = default;

  // Raised by whoever runs the main loop.
  Stream<bool> focusChanged;        // true: the player is back
  Stream<> quitting;                // once, while the loop still works
  Stream<std::string> linkOpened;   // an address that reached the running program
  Stream<std::string> fileDropped;  // the path of one that was dragged onto the window

  std::string startAddress;                          // the link that started the program, or empty
  std::map<std::string, std::string> startSettings;  // those from the command line: --name=value
  std::string version = "1.0.0";                     // of the program
  Platform platform = Platform::Other;
  std::map<std::string, std::string> crashData;  // what a crash report tells besides the crash
  std::filesystem::path home = "/";              // of this user, who may choose files there
  std::filesystem::path dataFolder;              // the program's own; empty: nothing is kept
  // The path of a file in that folder; empty where nothing is kept.
  std::filesystem::path dataFile(std::string_view name) const {
    return dataFolder.empty() ? dataFolder : dataFolder / name;
  }

  // Troubles that the player should know of, in a sentence each: the disk is full. Every part of the program tells its
  // own, and an empty one when they are over.
  void setTrouble(const std::string& part, const std::string& sentence) {
    if (troubles_[part] != sentence)
      troubles_.put(part, sentence);
  }
  std::string trouble() const {  // the first one
    const auto found = std::ranges::find_if(troubles_, [](const auto& told) { return !told.second.empty(); });
    return found == troubles_.end() ? std::string() : found->second;
  }

  bool isMobile() const { return platform == Platform::Android || platform == Platform::Ios; }

  bool quits = false;  // asked for by the program itself; whoever runs the main loop ends it
  void quit() { quits = true; }
  virtual void copy(const std::string& text) { clipboard = text; }
  virtual void openAddress(const std::string& address) { opened.push_back(address); }  // in the system's browser
  virtual std::string deviceId() { return "device"; }                                  // stays the same, and is secret
  virtual Task<bool> askForCamera() { co_return cameraAllowed; }

  std::string clipboard;            // what was copied last
  std::vector<std::string> opened;  // what was to be opened
  bool cameraAllowed = false;       // there is none, unless somebody has provided one

 private:
  Dictionary<std::string, std::string> troubles_;
};
}  // namespace eng
