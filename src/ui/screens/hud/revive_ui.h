#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The offer to come back to life for gold, while a bar runs down. No battle makes it yet.
class ReviveUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool> isNeedPauseZB;  // enemies who enter stand still
    static inline engine::PerRun<bool> isUsingRevive;  // while one is being paid for

    void SetAutoDie(bool isArmed) { isCheckAutoDie = isArmed; }
    void OkClick();
    void CancleClick();  // gives up; not in a raid
    void SurrenderClick();
    void ReSpawn(bool isUseGrenades, bool isFree);
    void CalculateRevive();
    static void PauseAllZombie();
    static void ResumeAllZombie();
    float GetTotalTime() const;

    int price = 10, deadCound = 0;
    bool isCheckAutoDie = false, isRaidbossPause = false;

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void RefuseForLackOfGold();

    engine::Ref<engine::Label> priceSP, lbTime, grenadeLb;
    engine::Ref<engine::Image> timeBack, grenadeIcon, VideoIcon;
    float timeAlive = 10, currTime = 10, maxWid = 649;
};

}  // namespace Orvale
