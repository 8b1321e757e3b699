#pragma once

#include "terms/card_stat.h"
#include "terms/equipment_type.h"
#include "zombies/zombie_hit.h"

namespace Orvale {
class ZombieBase;
enum class DailyQuestType : int;
enum class QuestType : int;
}

// Where hits and kills count outside the fight: for quests, events, cards and the result.
namespace Orvale::ZombieTally {

void Quest(QuestType type, int object = -1, EquipmentType gear = EquipmentType::None);
void Daily(DailyQuestType type);
void DailyAndWheel(DailyQuestType type);
void Card(CardStat card, const PlayerRef& player, ZombieBase& zombie);
void UltraRocket(const PlayerRef& player, ZombieBase& zombie);  // for the card of that name, awakened or not
void BulletHit();
void HeadShot(const PlayerRef& player, ZombieBase& zombie);
void LimbLost(const PlayerRef& player, ZombiePart piece);
void Combo();

// Whoever only looks what lies on a line, or shoots beside the player, counts no hits and no headshots while
// it has one of these.
class Uncounted {
public:
    Uncounted();
    ~Uncounted();
    Uncounted(const Uncounted&) = delete;
};

}  // namespace Orvale::ZombieTally
