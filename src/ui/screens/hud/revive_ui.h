#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"

namespace Orvale {

class ReviveRaidbossUI;

// The screen after the player's death, with a bar that runs down. There are two cases:
// - In a squad raid (MissionType::RaidBoss) the player lives again when the time is over.
// - Elsewhere he can pay gold to live again. If he does not, he loses the battle. No battle offers this yet.
class ReviveUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool> isNeedPauseZB;  // new enemies stand still until the player has decided
    // Whether the player is paying now. Nothing reads this.
    static inline engine::PerRun<bool> isUsingRevive;

    void Show();
    void Hide() { Object().SetActive(false); }
    void SetAutoDie(bool isArmed) { isCheckAutoDie = isArmed; }  // whether the time runs
    void OkClick();                                              // pays and lives again
    void CancleClick();     // gives up, which loses the battle; no effect in a squad raid
    void SurrenderClick();  // asks whether the squad shall leave the raid
    void BackClick() {}     // the back key does not close this screen
    // Gives the player a new life. `isUseGrenades`: a blast in front of him hurts the enemies. `isFree`: it
    // costs no gold.
    void ReSpawn(bool isUseGrenades, bool isFree);
    void CalculateRevive();  // shows the price
    // Stop all living enemies, and let them move again. Nothing calls PauseAllZombie.
    static void PauseAllZombie();
    static void ResumeAllZombie();
    float GetTotalTime() const;  // the seconds that the bar shows when it is full

    int price = 10;  // gold
    // How often the player has given up so far, and how often he had when this screen was created.
    int deadCound = 0, curShow = 0;
    // Whether the time runs, whether a squad raid has halted it, and whether the player has watched an ad to
    // live again. Nothing sets the last two.
    bool isCheckAutoDie = false, isRaidbossPause = false, isUsingAdsRevive = false;
    engine::Ref<ReviveRaidbossUI> raidbossUI;

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void ShowGrant();  // what comes with a new life: a grenade, or some seconds without damage
    void RefuseForLackOfGold();

    engine::Ref<engine::Label> priceSP, lbTime, grenadeLb, lbRemaining;
    engine::Ref<engine::Image> timeBack, grenadeIcon;  // `timeBack`: the bar that runs down
    // `normalUI` is what shows outside of squad raids. Beside it, the code only uses `goBtnVideo`.
    engine::Ref<engine::SceneObject> goBtnOk, goBtnCancel, goBtnVideo, aid, grenade, normalUI;
    // Seconds: the whole time to decide outside of raids, and the time that is left now.
    float timeAlive = 10, currTime = 10;
    float maxWid = 649;  // the width of the full bar
};

}  // namespace Orvale
