#pragma once

#include "ui/screen_wrapper.h"

// What lies over everything else, for the whole run.
namespace Orvale {

SCREEN_WRAPPER(Static_FastPlayView, Static_FastPlayController, Highest)

class Static_TransitionManagerController : public PimLibs::UI::Controller {};
class Static_TransitionManagerView
    : public ScreenWrapper<Static_TransitionManagerView, Static_TransitionManagerController,
                           ViewLayerType::Highest> {
    DESCRIBED(BaseView)
public:
    static void Show(ShowType showType, ViewParams parameters = {});  // a new one each time
};

class Static_LoadingManagerController : public PimLibs::UI::Controller {};
// The view manager starts with this one, which opens the others.
class Static_LoadingManagerView
    : public ScreenWrapper<Static_LoadingManagerView, Static_LoadingManagerController,
                           ViewLayerType::Highest> {
    DESCRIBED(BaseView)
public:
    static void Show(ShowType showType, ViewParams parameters = {});  // a new one each time
    void InitUI() override;
};

}  // namespace Orvale
