#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class ControlPointMap2DCtrl;
class EventShortTimeMilestoneMini;

// The light below an icon of the event's map where something waits.
class EventShortTimeTag : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetAlphaColor(float alpha) { image->SetAlpha(alpha); }
    void SetImageEnable(bool enable) { image->SetActive(enable); }

private:
    engine::Ref<engine::Image> image;
};

// The world map's other face while the player is in the event's space: another air, only the icons that its
// form has, the milestones, and a way back.
class EventShortTimeInMapController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, FadingSpecialSpace = 1, InSpecialSpace = 2,
                          FadingNormalSpace = 3, InNormalSpace = 4)
    static inline engine::Ref<EventShortTimeInMapController> Instance;

    void SetMyState(MyState state);
    void ShowPopupExit(std::function<void()> leave);
    void OnBackBtnClick();

private:
    using Icon = engine::Ref<ControlPointMap2DCtrl>;

    void OnCreate() override;
    void OnFrame() override;
    bool IsSpecial() const;
    void EnterSpecialSpace();
    void LeaveSpecialSpace();
    void ShowThings(bool shown);
    void SetAlpha(float alpha);
    void LightIcons(float alpha);
    void KeepEventLook();

    engine::Ref<EventShortTimeMilestoneMini> EventShortTimeMilestoneController;
    engine::Ref<engine::SceneObject> MilestoneMiniPanel;  // its content, which the exit popup borrows
    engine::Ref<engine::Image> BGEvent;
    // Things of the event alone, by name.
    std::vector<engine::Ref<engine::SceneObject>> listOtherFuncEventShortTime;
    engine::Ref<engine::Label> currentTokenText, currentCoinText;
    engine::Ref<engine::SceneObject> BackBtn, AllWon;

    std::vector<std::pair<Icon, bool>> ListCacheActive;  // which icons showed before
    MyState myState = MyState::None;
    float counter = 0;
};

}  // namespace Orvale
