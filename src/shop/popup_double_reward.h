#pragma once

#include "engine/core/per_run.h"
#include "ui/view.h"

namespace Orvale {

// A popup on the map. It says that the player's first pack of cash and his first pack of gold bring him twice
// as much, and leads to the shop.
class PopupDoubleReward : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<PopupDoubleReward> Instance;
    // Whether the popup grows when it opens and shrinks when it closes. After the player has closed the popup
    // once, it opens and closes at once for the rest of this run.
    static inline engine::PerRun<bool> Zoom{true};

private:
    void OnEnable() override;
    void OnGetNowClick();
    void OnCloseClick();

    engine::Ref<engine::SceneObject> overlay;  // the whole panel, which grows and shrinks
    bool isLeaving = false;  // whether the player has pressed a button; further taps then do nothing
};

}  // namespace Orvale
