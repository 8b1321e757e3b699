#pragma once

#include "engine/core/per_run.h"
#include "ui/view.h"

namespace Orvale {

// Tells of the offer of double cash, and leads to the bank. It zooms until it has been closed once in a run.
class PopupDoubleReward : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<PopupDoubleReward> Instance;
    static inline engine::PerRun<bool> Zoom{true};

private:
    void OnEnable() override;
    void OnGetNowClick();
    void OnCloseClick();

    engine::Ref<engine::SceneObject> overlay;
    bool isLeaving = false;
};

}  // namespace Orvale
