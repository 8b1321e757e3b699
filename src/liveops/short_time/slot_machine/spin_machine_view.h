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

// The screen with the event's slot machine. The player pays for a spin at the moment when he gets its reward.
// So if he closes the screen while the reels turn, he loses no coins, and gets nothing.
class SpinMachineView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Hide() override;

    bool isSpinning = false;

private:
    void Init();                   // creates the reels
    void Refresh();                // shows the present prices, coins, tokens and level
    void SetSpinning(bool spins);  // the buttons don't work during a spin

    void Spin();  // checks the price, chooses a pattern and starts RunSpin
    // Turns the reels, and gives the reward of the pattern.
    engine::Routine<> RunSpin(const SpinMachine::Pattern* pattern);
    bool IsAnyRolling() const;
    void LevelUp();
    void ShowRewardPanel();

    engine::ListOf<SpinMachineColumn> _columns;
    engine::Ref<SpinMachineLevelDisplay> _currentLevelDisplay;
    engine::Ref<SpinMachineRewardPanel> _rewardPanel;
    engine::Ref<engine::Label> _currentCoinText, _currentTokenText;
    engine::Ref<engine::Button> _spinBtn, _levelUpBtn, _showRewardPanelBtn;  // the first two show prices
    engine::Ref<engine::Toggle> _toggleSkipAnimation;
    // The reward of a spin appears in `_finalPanel`, over the machine.
    engine::Ref<SpinMachineReward> _finalReward;
    engine::Ref<engine::SceneObject> _finalPanel;
    engine::Ref<engine::Label> _finalRewardAmount;
    engine::Ref<engine::CanvasParticles> _finalEffect;
    // Units of the layout a second. The second speed applies while `_toggleSkipAnimation` is on.
    float _rollSpeed = 3000, _skipSpeed = 9000;
    engine::RoutineHandle spin;  // RunSpin, while the reels turn
    engine::Tween levelRise;     // the animation of a new level
};

}  // namespace Orvale
