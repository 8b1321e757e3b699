#pragma once

#include "ui/screen_wrapper.h"

namespace Orvale {

class NewLoading;

class Static_NewLoadingController : public PimLibs::UI::Controller {};

// What is shown while a scene loads. It stays on its layer between loads, with its screens switched off.
class Static_NewLoadingView
    : public ScreenWrapper<Static_NewLoadingView, Static_NewLoadingController, ViewLayerType::Highest> {
    DESCRIBED(BaseView)
public:
    DESCRIBED_NESTED_ENUM(LoadingType, int, First = 0, LoadIn = 1, LoadOut = 2)

    static void Show(ShowType showType, ViewParams parameters);  // one LoadingType; none is First
    static void Hide(ViewLayerType layer);
    void InitUI() override;

private:
    void ShowKind(const ViewParams& parameters);

    engine::Ref<NewLoading> newLoading;
};

}  // namespace Orvale
