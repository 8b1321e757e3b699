#include "guns/card_equipment_behavior.h"

#include "guns/gun_controller.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(CardEquipmentBehavior, player, gun)

double CardEquipmentBehavior::GetGunPowerIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const {
    CardSystemController& cards = *CardSystemController::Instance();
    const double awakened = cards.ActiveCardAwaken(CardStat::Power);
    return awakened == 0 ? 0 : awakened * cards.ActiveCard(CardStat::Power, gunConfig.GetDamage(skinIndex));
}

int CardEquipmentBehavior::GetClipSizeIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const {
    CardSystemController& cards = *CardSystemController::Instance();
    const double awakened = cards.ActiveCardAwaken(CardStat::ClipSize);
    return awakened == 0 ? 0 : engine::ToInt(awakened * cards.ActiveCard(CardStat::ClipSize, gunConfig.clipSize(skinIndex)));
}

float CardEquipmentBehavior::GetFatalPercentIncreasement(UpgradeWeaponRecord&, int) const {
    CardSystemController& cards = *CardSystemController::Instance();
    return cards.ActiveCardAwaken(CardStat::CritRate) == 0 ? 0 : static_cast<float>(cards.ActiveCard(CardStat::CritRate, 1));
}

}  // namespace Orvale
