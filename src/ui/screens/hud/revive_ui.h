#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"

namespace Orvale {

class ReviveRaidbossUI;

// The offer to come back to life for gold, while a bar runs down. No battle makes it yet.
class ReviveUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool> isNeedPauseZB;  // enemies who enter stand still
    static inline engine::PerRun<bool> isUsingRevive;  // while one is being paid for

    void Show();
    void Hide() { Object().SetActive(false); }
    void SetAutoDie(bool isArmed) { isCheckAutoDie = isArmed; }
    void OkClick();
    void CancleClick();  // gives up; not in a raid
    void SurrenderClick();
    void BackClick() {}  // the back key gets nobody out of this
    void ReSpawn(bool isUseGrenades, bool isFree);
    void CalculateRevive();
    static void PauseAllZombie();
    static void ResumeAllZombie();
    float GetTotalTime() const;

    int price = 10, deadCound = 0, curShow = 0;  // times given up: by now, and when it came up
    bool isCheckAutoDie = false, isRaidbossPause = false, isUsingAdsRevive = false;
    engine::Ref<ReviveRaidbossUI> raidbossUI;

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void ShowGrant();
    void RefuseForLackOfGold();

    engine::Ref<engine::Label> priceSP, lbTime, grenadeLb, lbRemaining;
    engine::Ref<engine::Image> timeBack, grenadeIcon;
    engine::Ref<engine::SceneObject> goBtnOk, goBtnCancel, goBtnVideo, aid, grenade, normalUI;
    float timeAlive = 10, currTime = 10, maxWid = 649;
};

}  // namespace Orvale
