#pragma once

#include <functional>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

// Tells once that the map can run faster, and where to set that.
class NewSettingPopup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void Hide();
    void OnGoToSetting();
};

// The frame of a screen that invites friends, with what each number of them earns.
class GuiFBEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Marker {
        int friends, gold;
    };
    static constexpr Marker INVITE_FRIEND_MARKER[] = {{3, 10}, {10, 20}, {15, 30}, {20, 40}};

    void Init();
    void AutoScaleIphoneX();  // for tall screens
    void AutoScale34();       // for nearly square ones

    std::vector<engine::Ref<engine::Label>> friendMarker;
    engine::Ref<engine::Box> btnExitFB, infoPanelFB, myFriendsPanelFB, myFriendsContainerFB, inFriendsPanelFB,
        inFriendsContainerFB, tagGroupFB;
};

// A row of the older list of achievements, which slides out and comes back at once.
class AchievementItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float timeMove = 0.3f;

    void MoveOut();
    void MoveIn();
    void Hide() { Object().DestroyNow(); }
    void ShowForPerfomance() { goGui->SetActive(true); }
    void HideForPerfomance() { goGui->SetActive(false); }

    int achievementId = 0;
    std::function<void(int achievementId)> onReceivedAchievement;
    engine::Ref<engine::SceneObject> goGui;

private:
    engine::Tween tweener;
};

}  // namespace Orvale
