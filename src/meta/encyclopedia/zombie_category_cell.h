#pragma once

#include "engine/ui/model_view.h"
#include "engine/ui/widgets.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

struct ConfigZombieCategoryRecord;
struct ZombieRecord;

// While an entry's gold waits; without one, while any entry's does.
class UnlockZombieNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

    const ConfigZombieCategoryRecord* entry = nullptr;
};

// An entry in the encyclopedia's grid: a shadow until its mission is won.
class ZombieCategoryCell : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ZombieRecord& zombie, const ConfigZombieCategoryRecord& entry);
    void Select();
    void Unselect();
    void UnlockZombie();
    void LockZombie();
    void OnButtonZombie();
    bool HasPicture() const { return hasPicture; }

    const ZombieRecord* zbRecord = nullptr;
    const ConfigZombieCategoryRecord* unlockDataRecord = nullptr;
    engine::Ref<NotificationDot> redNoti;

private:
    void OnFrame() override;

    engine::Ref<engine::Image> imgFrame, imgFrame2;
    engine::Ref<engine::CanvasGroup> imgSelected;
    engine::Ref<engine::ModelView> imgZB;
    engine::Ref<engine::Label> txtDesc, questionMark;
    engine::Tween fade;
    bool hasPicture = false;
};

// What is known of the chosen entry, and the button for its gold.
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

    engine::Ref<engine::SceneObject> groupStatsZombieNormal, groupStatsZombieBoss;
    engine::Ref<engine::ModelView> imgZB;
    engine::Ref<engine::Label> txtZombieName, txtDesc, txtStat1Value, txtStat2Value, txtStat3Value,
        txtBossStat;
    engine::Ref<NotificationDot> redNoti;
    engine::Ref<ZombieCategoryCell> cell;
    bool hasPicture = false;
};

}  // namespace Orvale
