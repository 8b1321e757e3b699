#include "guns/card_equipment_behavior.h"

#include "guns/gun_controller.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(CardEquipmentBehavior, player, gun)

double CardEquipmentBehavior::GetGunPowerIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const {
    const double awakened = CardSystemController::ActiveCardAwaken(CardStat::Power);
    return awakened == 0
               ? 0
               : awakened * CardSystemController::ActiveCard(CardStat::Power, gunConfig.GetDamage(skinIndex));
}

int CardEquipmentBehavior::GetClipSizeIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const {
    const double awakened = CardSystemController::ActiveCardAwaken(CardStat::ClipSize);
    return awakened == 0 ? 0
                         : engine::ToInt(awakened * CardSystemController::ActiveCard(
                                                        CardStat::ClipSize, gunConfig.clipSize(skinIndex)));
}

float CardEquipmentBehavior::GetFatalPercentIncreasement(UpgradeWeaponRecord&, int) const {
    return CardSystemController::ActiveCardAwaken(CardStat::CritRate) == 0
               ? 0
               : static_cast<float>(CardSystemController::ActiveCard(CardStat::CritRate, 1));
}

}  // namespace Orvale
