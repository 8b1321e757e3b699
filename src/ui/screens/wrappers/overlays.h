#pragma once

#include "ui/screen_wrapper.h"

// The wrappers of views that lie over everything else and stay until the game ends: the developers' console,
// the loading screen and the fade between scenes. Their layer is Highest, above the popups in Topmost.
// (popups.h explains wrappers.)
namespace Orvale {

// The developers' console.
SCREEN_WRAPPER(Static_FastPlayView, Static_FastPlayController, Highest)

// The fade between scenes.
class Static_TransitionManagerController : public PimLibs::UI::Controller {};
class Static_TransitionManagerView
    : public ScreenWrapper<Static_TransitionManagerView, Static_TransitionManagerController,
                           ViewLayerType::Highest> {
    DESCRIBED(BaseView)
public:
    // Always creates a new view. With other wrappers, Show uses an existing view again.
    static void Show(ShowType showType, ViewParams parameters = {});
};

class Static_LoadingManagerController : public PimLibs::UI::Controller {};
// The loading screen. It is the first view that the game opens. InitUI opens the other overlays.
class Static_LoadingManagerView
    : public ScreenWrapper<Static_LoadingManagerView, Static_LoadingManagerController,
                           ViewLayerType::Highest> {
    DESCRIBED(BaseView)
public:
    static void Show(ShowType showType, ViewParams parameters = {});  // always creates a new view
    void InitUI() override;                                           // runs when the view is opened
};

}  // namespace Orvale
