#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Signs the player in to the platform's games service ("GPGS") one second after the game's logo has gone. If
// the cloud then has a copy of his save that is new to this device, this class asks whether to load the copy.
class GPGSHelper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // In the settings store, this key's value is 1 when the player has declined to load a copy.
    static constexpr const char* KEY_IGNORE_ASK_SYNC_DATA = "SynDataAsk";

    void Init();  // tries the automatic sign-in
    // CloudSave calls this when it has found a copy.
    void CallPopupAskLoadData() { StartRoutine(AskLoadDataWaiting(/*waitTime=*/0.2f)); }
    // Asks as soon as the player can be asked, but not before `waitTime` seconds have passed.
    engine::Routine<> AskLoadDataWaiting(float waitTime);
    static void DetectVisibleDataAndAskLoad();  // asks at the start of the game, before the first battle

private:
    static constexpr float kNotScheduled = -1, kDone = -2;  // values of `delayInitFrameCounter`

    void OnFrame() override;

    // Not a counter, but the time at which Init runs (in unscaled seconds), or one of the two values above.
    float delayInitFrameCounter = kNotScheduled;
};

}  // namespace Orvale
