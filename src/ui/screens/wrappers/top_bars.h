#pragma once

#include "ui/screen_wrapper.h"

// The bars at the top of the screen: Top_HUDView shows the player's money on the map. Top_HUD_InGameView
// belongs to battles, and is empty so far. Screens show and hide both with GUIManager::SetActivePersistent.
namespace Orvale {

class Top_HUDController : public PimLibs::UI::Controller {};
class Top_HUDView : public ScreenWrapper<Top_HUDView, Top_HUDController, ViewLayerType::Top> {
    DESCRIBED(BaseView)
public:
    // Only switches the bar off. The view stays in its layer.
    static void Hide(std::function<void()> onHidden);
};

class Top_HUD_InGameController : public PimLibs::UI::Controller {};
class Top_HUD_InGameView
    : public ScreenWrapper<Top_HUD_InGameView, Top_HUD_InGameController, ViewLayerType::Top> {
    DESCRIBED(BaseView)
public:
    static void Hide(std::function<void()> onHidden);  // takes the view off its layer, too
};

}  // namespace Orvale
