#include "player/armor_controller.h"

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/gear/config_player_armor.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(ArmorController)

void ArmorController::Init(int id) {
    IDArmor = id;
    isSaved = true;
    CalcArmor(id);
    OldArmor = current;
    // In this special mission the armour grows during the battle: PlayerController::UpdateOverNurture.
    if (Gameplay::instance()->specialMissionType == SpecialMissionType::OVER_NURTURED) SetCurrentArmor(0);
}

void ArmorController::Init(int id, double total) {
    Init(id);
    isSaved = false;
    totalArmor = total;
    SetCurrentArmor(total);  // replaces what Init(id) has read from the user's save record
}

void ArmorController::CalcArmor(int id) {
    totalArmor = baseArmor = current = 0;
    upgradeArmorInfo = nullptr;
    configPlayerArmorRecord =
        id == 0 ? nullptr : ConfigManager::instance()->configPlayerArmor()->GetConfigPlayerRecordByID(id);
    if (!configPlayerArmorRecord) return;

    const InfoArmor* saved = GameHub::instance()->userData->armor.Find(id);
    upgradeArmorInfo = configPlayerArmorRecord->GetInfoUpgradeArmor(saved ? saved->level : 1);
    baseArmor = configPlayerArmorRecord->armor;
    totalArmor = baseArmor + upgradeArmorInfo->valueArmor;
    current = saved ? saved->durability : 0;
}

double ArmorController::ReduceDame(double damage) {
    if (!upgradeArmorInfo || totalArmor <= 0 || current <= 0) return 0;
    const double absorbed = upgradeArmorInfo->percentReduce * damage / 100;
    const bool holds = current > absorbed;  // the hit that breaks the armour hurts with its full damage
    SetCurrentArmor(holds ? current - absorbed : 0);
    InfoArmor* const saved = isSaved ? GameHub::instance()->userData->armor.Find(IDArmor) : nullptr;
    if (saved) saved->durability = current;
    return holds ? absorbed : 0;
}

}  // namespace Orvale
