#pragma once

#include "ui/screen_wrapper.h"

namespace Orvale {

class NewLoading;

class Static_NewLoadingController : public PimLibs::UI::Controller {};

// Covers the game while a scene loads. Hide only switches off the pictures in this view: the view itself
// stays open for the next load.
class Static_NewLoadingView
    : public ScreenWrapper<Static_NewLoadingView, Static_NewLoadingController, ViewLayerType::Highest> {
    DESCRIBED(BaseView)
public:
    // LoadIn leads into a battle, and LoadOut back to the map. First is the load at the start of the game,
    // for which this view shows nothing.
    DESCRIBED_NESTED_ENUM(LoadingType, int, First = 0, LoadIn = 1, LoadOut = 2)

    // `parameters` holds a LoadingType. If it is empty, the type is First.
    static void Show(ShowType showType, ViewParams parameters);
    static void Hide(ViewLayerType layer);  // `layer` must be Highest, where Show opens the view
    void InitUI() override;

private:
    void ShowKind(const ViewParams& parameters);

    engine::Ref<NewLoading> newLoading;
};

}  // namespace Orvale
