#include "liveops/short_time/slot_machine/spin_machine_reward_panel.h"

#include "effects/sound_manager.h"
#include "game/helpers/decimals.h"
#include "liveops/short_time/slot_machine/spin_machine_reward.h"
#include "terms/effect_id.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(SpinMachineRewardRow, _rewardPatterns, _finalReward, _rewardRate)
DESCRIBE(SpinMachineRewardPanel, _rows, Hide)

// The winning symbols come first. The other slots show None, whose picture means "any symbol".
void SpinMachineRewardRow::Refresh(const SpinMachine::Pattern& pattern) {
    std::vector<SpinMachine::Type> symbols(SpinMachine::Level().Slot, SpinMachine::Type::None);
    std::fill_n(symbols.begin(), std::min(pattern.RewardPattern.size(), symbols.size()), pattern.RewardType);
    _rewardPatterns.Show(symbols,
                         [](SpinMachineReward& symbol, SpinMachine::Type type) { symbol.Init(type); });
    _finalReward->Init(pattern.RewardType);
    _finalReward->ShowAmount(pattern.RewardFactor);
    _rewardRate->SetText(DUtil::PercentText(pattern.Rate));
}

void SpinMachineRewardPanel::Show() {
    ControlMapHelper::ToggleTopBarBlocker(true);  // no taps on the top bar while the panel is open
    Object().SetActive(true);
    _rows.Show(SpinMachine::Patterns(),
               [](SpinMachineRewardRow& row, const SpinMachine::Pattern* pattern) { row.Refresh(*pattern); });
}

void SpinMachineRewardPanel::Hide() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    ControlMapHelper::ToggleTopBarBlocker(false);
    Object().SetActive(false);
}

}  // namespace Orvale
