#pragma once

#include "engine/core/tween.h"
#include "engine/ui/canvas_particles.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "liveops/short_time/slot_machine/spin_machine.h"
#include "ui/view.h"

namespace Orvale {

class SpinMachineColumn;
class SpinMachineLevelDisplay;
class SpinMachineReward;
class SpinMachineRewardPanel;

// The event's slot machine. A spin is paid when its reward is: whoever leaves while the reels turn pays
// nothing and gets nothing.
class SpinMachineView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Hide() override;

    bool isSpinning = false;

private:
    void Init();
    void Refresh();
    void SetSpinning(bool spins);

    void Spin();
    engine::Routine<> RunSpin(const SpinMachine::Pattern* pattern);
    bool IsAnyRolling() const;
    void LevelUp();
    void ShowRewardPanel();

    engine::ListOf<SpinMachineColumn> _columns;
    engine::Ref<SpinMachineLevelDisplay> _currentLevelDisplay;
    engine::Ref<SpinMachineRewardPanel> _rewardPanel;
    engine::Ref<engine::Label> _currentCoinText, _currentTokenText;
    engine::Ref<engine::Button> _spinBtn, _levelUpBtn, _showRewardPanelBtn;  // two of them say their price
    engine::Ref<engine::Toggle> _toggleSkipAnimation;
    engine::Ref<SpinMachineReward> _finalReward;
    engine::Ref<engine::SceneObject> _finalPanel;
    engine::Ref<engine::Label> _finalRewardAmount;
    engine::Ref<engine::CanvasParticles> _finalEffect;
    float _rollSpeed = 3000, _skipSpeed = 9000;  // units in a second
    engine::RoutineHandle spin;
    engine::Tween levelRise;
};

}  // namespace Orvale
