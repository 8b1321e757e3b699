#pragma once

#include "engine/core/per_run.h"
#include "engine/scene/component.h"
#include "ui/framework/view_types.h"

namespace Orvale {

// Lets the device's back key close the top screen of a layer, unless a button has the key (BackHWMine).
class BackHWUGUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool> isEnabled{true};
    void BackUGUI();

    PimLibs::UI::ViewLayerType viewLayerType = PimLibs::UI::ViewLayerType::Topmost;

private:
    void OnSceneStart() override { isEnabled = true; }
    void OnFrame() override;
};

}  // namespace Orvale
