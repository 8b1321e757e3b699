#include "zombies/zombie_tally.h"

#include "battle/battle_statistics.h"
#include "game/game_hub.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "meta/cards/card_system_controller.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/quest_manager.h"
#include "player/player_controller.h"
#include "terms/quest_type.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/combo.h"
#include "zombies/body/part_groups.h"
#include "zombies/zombie_base.h"

namespace Orvale::ZombieTally {

namespace {
engine::PerRun<bool> isUncounted;  // an object of the class Uncounted exists
}

Uncounted::Uncounted() { isUncounted = true; }
Uncounted::~Uncounted() { isUncounted = false; }

void Quest(QuestType type, int object, EquipmentType gear) {
    GameHub::instance()->questManager->Counter(type, object, /*counter=*/1, gear);
}
void Daily(DailyQuestType type) { GameHub::instance()->dailyQuestManager->Counter(type); }

void DailyAndWheel(DailyQuestType type) {
    Daily(type);
    ELOWheelOfFortuneController::instance()->Counter(type);
}

void Card(CardStat card, const PlayerRef& player, ZombieBase& zombie) {
    if (const auto cards = CardSystemController::Instance()) cards->ActiveCard(card, player.Get(), &zombie);
}

void UltraRocket(const PlayerRef& player, ZombieBase& zombie) {
    if (CardSystemController::ActiveCard(CardStat::UltraRocket, player.Get(), &zombie))
        CardSystemController::ActiveCardAwaken(CardStat::UltraRocket, player.Get(), &zombie);
}

void BulletHit() {
    if (!*isUncounted) ++*BattleStatistics::hitBulletCount;
}

void HeadShot(const PlayerRef& player, ZombieBase& zombie) {
    if (*isUncounted) return;
    Card(CardStat::StrikeRandomZombie, player, zombie);
    Card(CardStat::ElectricShot, player, zombie);
    ++*BattleStatistics::headshotCount;
    DailyAndWheel(DailyQuestType::Headshot);
}

// Limbs only count if the player or his double has shot them off.
void LimbLost(const PlayerRef& player, ZombiePart piece) {
    if (!player || !player->IsRelatingToMain() || !Has(PartGroups::Arms | PartGroups::Legs, piece)) return;
    const bool isArm = Has(PartGroups::Arms, piece);
    Quest(isArm ? QuestType::ZombieArms : QuestType::ZombieLegs);
    Daily(isArm ? DailyQuestType::KillZombieArm : DailyQuestType::KillZombieLeg);
}

void Combo() {
    const auto& controller = GuiManager::instance()->comboController;
    if (controller && controller->combo) controller->combo->PlusCombo();
}

}  // namespace Orvale::ZombieTally
