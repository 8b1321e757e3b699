#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/ui/widgets.h"
#include "unused/ui/screens/hud/endless/fading_notice.h"

namespace Orvale {

struct ConfigEndlessRewardRandomRecord;

// The bonus of a wave: gold and cash the first time, and later a strip that spins.
class WaveBonusDialog : public FadingNotice {
    DESCRIBED(FadingNotice)
public:
    enum class SlotState { Stop, Start, Running, End };

    void ShowWaveBonus(int wave, bool firsttime, int gold, int cash);
    static void AddToResultReward(int type, int number);

    // Whoever starts the spin names the reward; its Option counts the items from 1.
    SlotState CurState = SlotState::Stop;
    const ConfigEndlessRewardRandomRecord* curReward = nullptr;
    std::vector<engine::Ref<engine::SceneObject>> RewardRandomItems;

private:
    void OnFrame() override;
    float Sink(const engine::Curve& curve, float speed, float dt);  // gives how far
    void Run(float dt);
    float TargetHeight() const;

    engine::Ref<engine::Label> lbWave;
    // Gold and cash, each with a label "lbNumber".
    std::vector<engine::Ref<engine::SceneObject>> RewardFirstItems;
    engine::Ref<engine::SceneObject> goRewardRandom;
    engine::Curve curveStart = engine::Curve::Linear(), curveEnd = engine::Curve::Linear();
    float RunningSpeed = 1200, StartSpeed = 100, EndSpeed = 150;
    float CurSpeed = 0, CurTime = 0, moveDistance = 0, moveTime = 0, timeplaysound = 0;
};

}  // namespace Orvale
