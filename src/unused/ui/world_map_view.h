#pragma once

#include "ui/view.h"

namespace Orvale {

// An earlier world map. ControlMapView has taken its place.
class WorldMapView : public View {
    DESCRIBED(View)

private:
    engine::Ref<engine::SceneObject> obListPos, root, map, scanner, controlPointMap2D, goUnderconstruction,
        goTrialNoReload, goSniperIcon, goARIcon;
    engine::Vec2 dragLimit, scannerClamp;
    float scannerValue = 0;
};

}  // namespace Orvale
