#pragma once

#include "engine/core/per_run.h"
#include "engine/scene/component.h"
#include "ui/framework/view_types.h"

namespace Orvale {

// Lets the device's back key close the top screen of a layer. While a button with a BackHWMine is visible,
// the key belongs to this button instead.
class BackHWUGUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Whether the key works, for all objects of this class. Only screens in src/unused set this to false, and
    // each new object sets it to true again.
    static inline engine::PerRun<bool> isEnabled{true};
    void BackUGUI();  // goes back as the key does

    PimLibs::UI::ViewLayerType viewLayerType = PimLibs::UI::ViewLayerType::Topmost;

private:
    void OnSceneStart() override { isEnabled = true; }
    void OnFrame() override;
};

}  // namespace Orvale
