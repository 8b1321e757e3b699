#pragma once

#include "ui/screen_wrapper.h"

// The types by which the top bars are switched: GUIManager::SetActivePersistent.
namespace Orvale {

class Top_HUDController : public PimLibs::UI::Controller {};
class Top_HUDView : public ScreenWrapper<Top_HUDView, Top_HUDController, ViewLayerType::Top> {
    DESCRIBED(BaseView)
public:
    static void Hide(std::function<void()> onHidden);  // it stays in its layer
};

class Top_HUD_InGameController : public PimLibs::UI::Controller {};
class Top_HUD_InGameView
    : public ScreenWrapper<Top_HUD_InGameView, Top_HUD_InGameController, ViewLayerType::Top> {
    DESCRIBED(BaseView)
public:
    static void Hide(std::function<void()> onHidden);
};

}  // namespace Orvale
