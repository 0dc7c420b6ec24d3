#include "Menu.Runtime/Match/Tanks/TankTrackRender.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(TankTrackRender, eng::Component) { c.field("trackSize", &Self::trackSize).field("tracks", &Self::tracks); }
}  // namespace Quarnel::Menu
