/*
 * Registers the clipboard component, which hands each text to the application services and keeps
 * nothing itself.
 */
#include "Menu.Runtime/Shared/Widgets/Clipboard.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(Clipboard, eng::Component) {}

void Clipboard::CopyToClipboard(const std::string& text) { eng::the<eng::ApplicationServices>().copy(text); }
}  // namespace Quarnel::Menu
