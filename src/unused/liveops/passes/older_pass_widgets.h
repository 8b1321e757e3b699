#pragma once

#include "engine/scene/asset.h"
#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"

namespace Orvale {

// Parts of an older pass's screens. Nothing shows them, and their buttons do nothing.

class BattlepassCollectAllComponent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Hide() { Object().SetActive(false); }
    void OnNextReward() {}
    void OnPreReward() {}

    engine::Ref<engine::SceneObject> gridRewards;
};

class BattlePassCollectAllCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Hide();  // its rewards go
    void OnNextReward() {}
    void OnPreReward() {}

    engine::Ref<engine::SceneObject> containter;
};

class BattelPassRedeemScrollCtrl : public engine::Component {
    DESCRIBED(engine::Component)
};

class BattlePassCheatMenuCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show() {}
    void NextEvent() {}
};

class BattlePassHighRankMilestone : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::vector<int> HighRankMilestones;
};

// A cell with gloves, a piece of a gun, or a skin.
class EventRewardItemCtrl : public GearIcon {
    DESCRIBED(GearIcon)
public:
    void SetReward(int id, int count);
    void UpdateRewardGlove(int handSkin);
    void UpdateRewardGunPiece(int gun, int number);
    void UpdateRewardSkin(int gun, int skin);

    engine::Ref<engine::Label> rewardNum, des;
    engine::Ref<engine::Button> btnItem;

private:
    void Explain(int name, const std::string& details);

    bool displayName = true, displayDes = true;
    int _rewardid = 0, _num = 0;
};

}  // namespace Orvale
