#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class ControlPointMap2DCtrl;
class EventShortTimeMilestoneMini;

// A light below an icon of the event's map. It shows while the icon has a red dot.
class EventShortTimeTag : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetAlphaColor(float alpha) { image->SetAlpha(alpha); }
    void SetImageEnable(bool enable) { image->SetActive(enable); }

private:
    engine::Ref<engine::Image> image;
};

// Changes the world map while the player is in the event's space (EventShortTimeController): the map gets
// another background, the event's milestones and a button that leads back, and shows only the icons of
// features that the event has.
class EventShortTimeInMapController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, FadingSpecialSpace = 1, InSpecialSpace = 2,
                          FadingNormalSpace = 3, InNormalSpace = 4)
    static inline engine::Ref<EventShortTimeInMapController> Instance;

    // Pass one of the two Fading states to change the map. When the map has changed, the controller sets the
    // state InSpecialSpace or InNormalSpace by itself.
    void SetMyState(MyState state);
    // Asks the player whether he wants to leave the event, and calls `leave` if he does.
    void ShowPopupExit(std::function<void()> leave);
    void OnBackBtnClick();  // the button that leads back to the normal game

private:
    using Icon = engine::Ref<ControlPointMap2DCtrl>;

    void OnCreate() override;
    void OnFrame() override;
    bool IsSpecial() const;  // whether the map is that of the event, or fades to it
    // These two functions only change the map. EventShortTimeController has already changed the space.
    void EnterSpecialSpace();
    void LeaveSpecialSpace();
    void ShowThings(bool shown);   // shows or hides listOtherFuncEventShortTime
    void SetAlpha(float alpha);    // of everything that fades: background, milestones and lights
    void LightIcons(float alpha);  // shows the lights (EventShortTimeTag) below icons with a red dot
    void KeepEventLook();          // updates what can change while the player is in the event's space

    engine::Ref<EventShortTimeMilestoneMini> EventShortTimeMilestoneController;  // the milestones on the map
    engine::Ref<engine::SceneObject> MilestoneMiniPanel;  // the milestones' panel; the exit popup borrows it
    engine::Ref<engine::Image> BGEvent;                   // the background of the event's map
    // Parts of the map that only the event has, such as the number of tokens. kThingsOfEvent lists their
    // names.
    std::vector<engine::Ref<engine::SceneObject>> listOtherFuncEventShortTime;
    engine::Ref<engine::Label> currentTokenText, currentCoinText;
    engine::Ref<engine::SceneObject> BackBtn, AllWon;  // AllWon shows when the event has no more battles

    // The icons of the map, and whether each of them was visible in the normal game.
    std::vector<std::pair<Icon, bool>> ListCacheActive;
    MyState myState = MyState::None;
    float counter = 0;  // seconds since the last change of `myState`
};

}  // namespace Orvale
