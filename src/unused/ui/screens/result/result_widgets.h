#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// Pieces of earlier result screens. No template has them.

class ControlResult;

// A bar that scrolls the list of rewards.
class ControlResult_Scroll : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    void Scroll(float share);

    engine::Ref<engine::ScrollView> ItemList;
    int ItemShowMax = 0, scrollBarSign = 1;
    engine::Ref<ControlResult> result;
    bool TotalResult = false;
    engine::Ref<engine::Slider> scrollBarH;
};

class EndBattleFragmentRewardsCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<engine::SceneObject>> rewardFragments;
    std::vector<engine::Ref<engine::Image>> rewardFragmentIcons;
    std::vector<engine::Ref<engine::Label>> rewardFragmentAmounts;
};

class ControlResultChallengeMode : public engine::Component {
    DESCRIBED(engine::Component)
};

// The card of a gun that has been unlocked.
class UnlockItemUIInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetInfoGun(int weaponId);
    void SetInfoAch() {}

private:
    engine::Ref<engine::Image> picsp;
    engine::Ref<engine::Label> namelb;
};

}  // namespace Orvale
