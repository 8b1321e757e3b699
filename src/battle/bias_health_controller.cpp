#include "battle/bias_health_controller.h"

#include "config/tables/battles/config_battle.h"
#include "debug/cheats/cheat_manager.h"
#include "game/d_system.h"
#include "guns/gun_system.h"

namespace Orvale {

DESCRIBE(BiasHealthRemoteConfig, MissionBegin, PowerValue_1, BiasHealthMultiply_1, PowerValue_2,
         BiasHealthMultiply_2, PowerValue_3, BiasHealthMultiply_3)
DESCRIBE(BiasHealthController, BiasHealthRemoteConfig)

namespace {
engine::PerRun<engine::Ref<BiasHealthController>> biasController;
}

double BiasHealthRemoteConfig::GetBiasMultiply(double val) const {
    const DSystem& system = *DSystem::instance();
    if (system.missiontype() != MissionType::Normal ||
        system.GetCurBattleSelect()->battleInfoID < MissionBegin)
        return 1;
    // The limits are floats. As a double, 0.2 would be less than PowerValue_1.
    const auto share = static_cast<float>(val);
    if (share < PowerValue_1) return BiasHealthMultiply_1;
    if (share < PowerValue_2) return BiasHealthMultiply_2;
    return share < PowerValue_3 ? BiasHealthMultiply_3 : 1;
}

const engine::Ref<BiasHealthController>& BiasHealthController::Instance() { return *biasController; }
void BiasHealthController::OnCreate() { *biasController = this; }

double BiasHealthController::GetBiasMultiply() const {
    const CheatManager& cheats = *CheatManager::Instance();
    // The cheat passes the player's power itself, not its share of the suggested power. So the factor is
    // nearly always 1.
    if (cheats.UsePowerRatio() && cheats.Power > 0)
        return BiasHealthRemoteConfig->GetBiasMultiply(cheats.Power);
    return BiasHealthRemoteConfig->GetBiasMultiply(GunSystem::instance()->GetFirePowerUI() /
                                                   DSystem::instance()->GetCurrentPowerSuggest());
}

}  // namespace Orvale
