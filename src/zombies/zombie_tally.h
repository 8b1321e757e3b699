#pragma once

#include "terms/card_stat.h"
#include "terms/equipment_type.h"
#include "zombies/zombie_hit.h"

namespace Orvale {
class ZombieBase;
enum class DailyQuestType : int;
enum class QuestType : int;
}  // namespace Orvale

// Reports hits and kills to everything outside the fight that counts them or reacts to them: quests, events,
// cards and the result screen.
namespace Orvale::ZombieTally {

// `object` narrows a quest down, for example to one kind of enemy. -1 stands for any.
void Quest(QuestType type, int object = -1, EquipmentType gear = EquipmentType::None);
void Daily(DailyQuestType type);
void DailyAndWheel(DailyQuestType type);  // for the daily quests and the event "Wheel of Fortune"
void Card(CardStat card, const PlayerRef& player, ZombieBase& zombie);  // the card may act on this enemy
void UltraRocket(const PlayerRef& player, ZombieBase& zombie);  // the same for the card "Ultra Rocket"
void BulletHit();                                               // counts the bullets that hit
void HeadShot(const PlayerRef& player, ZombieBase& zombie);
void LimbLost(const PlayerRef& player, ZombiePart piece);
void Combo();  // counts hits in a row, for a display that the game no longer shows

// While an object of this class exists, hits and headshots don't count. Some code uses the functions for
// shots only to find out what is on a line, or to shoot for a helper of the player.
class Uncounted {
public:
    Uncounted();
    ~Uncounted();
    Uncounted(const Uncounted&) = delete;
};

}  // namespace Orvale::ZombieTally
