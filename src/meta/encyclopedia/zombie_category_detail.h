#pragma once

#include "meta/encyclopedia/zombie_category_cell.h"

namespace Orvale {

// The lower part of the bestiary. It describes the enemy that the player has selected, and has the button
// that claims the gold for him.
class ZombieCategoryDetail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowDetailZombie(ZombieCategoryCell& chosen);
    void HideDetailZombie() { Object().SetActive(false); }
    void OnButtonClaimReward();

    engine::Ref<engine::Button> btnClaim;

private:
    void OnFrame() override;
    void ShowDetailZombieNormal(bool isUnlocked);
    void ShowDetailZombieBoss(bool isUnlocked);
    void ShowClaimButton();

    engine::Ref<engine::SceneObject> groupStatsZombieNormal, groupStatsZombieBoss, bgDescBoss, waitingSign;
    engine::Ref<engine::ModelView> imgZB;
    engine::Ref<engine::Label> txtZombieName, txtDesc, txtStat1, txtStat2, txtStat3, txtStat1Value,
        txtStat2Value, txtStat3Value, txtBossStat;
    engine::Ref<NotificationDot> redNoti;
    engine::Ref<ZombieCategoryCell> cell;  // the selected enemy in the grid
    bool hasPicture = false;               // false while the bundles of the enemy's picture are downloaded
};

}  // namespace Orvale
