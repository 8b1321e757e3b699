#pragma once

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

// The event's slot machine. A spin is paid when its reward is: whoever leaves while the reels turn has paid
// nothing.
class SpinMachineView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Hide() override;

private:
    void Init();
    void Refresh();
    void SetBusy(bool isBusy);

    void Spin();
    engine::Routine<> RunSpin(const SpinMachine::Pattern* pattern);
    bool IsAnyRolling() const;
    void LevelUp();
    void ShowRewardPanel();

    engine::ListOf<SpinMachineColumn> _columns;
    engine::Ref<SpinMachineLevelDisplay> _currentLevelDisplay;
    engine::Ref<SpinMachineRewardPanel> _rewardPanel;
    engine::Ref<engine::Label> _currentCoinText, _currentTokenText;
    engine::Ref<engine::Button> _spinBtn, _levelUpBtn,
        _showRewardPanelBtn;  // the first two say what they cost
    engine::Ref<engine::Toggle> _toggleSkipAnimation;
    engine::Ref<SpinMachineReward> _finalReward;
    engine::Ref<engine::SceneObject> _finalPanel;
    engine::Ref<engine::Label> _finalRewardAmount;
    engine::Ref<engine::CanvasParticles> _finalEffect;
    float _rollSpeed = 3000, _skipSpeed = 9000;  // units in a second
    engine::RoutineHandle spin;
};

}  // namespace Orvale
