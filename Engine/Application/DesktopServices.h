// The services of a desktop.
#pragma once
#include <functional>
#include <span>
#include "Engine/Application/ApplicationServices.h"

namespace eng {
class DesktopServices final : public ApplicationServices {
 public:
  // `arguments` are those of main: "--name=value" is a setting, anything else the address that starts the program.
  // The user's data lies in a folder called `name`.
  DesktopServices(std::string name, std::string version, std::span<char* const> arguments);

  void copy(const std::string& text) override;
  void openAddress(const std::string& address) override;  // only of the web
  std::string deviceId() override;

  std::function<void(const std::string&)> setClipboard;  // given by whoever has the window
};
}  // namespace eng
