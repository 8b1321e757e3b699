#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Signs the player in by itself, a second after the logo, and looks after his save in the cloud.
class GPGSHelper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // 1: he declined a save from the cloud.
    static constexpr const char* KEY_IGNORE_ASK_SYNC_DATA = "SynDataAsk";

    void Init();
    void CallPopupAskLoadData() { StartRoutine(AskLoadDataWaiting(0.2f)); }
    engine::Routine<> AskLoadDataWaiting(float waitTime);  // until he can be asked
    static void DetectVisibleDataAndAskLoad();

private:
    static constexpr float kNotScheduled = -1, kDone = -2;

    void OnFrame() override;

    float delayInitFrameCounter = kNotScheduled;  // else when it is due
};

}  // namespace Orvale
