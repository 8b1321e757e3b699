#include "skills/abilities/flame_damage.h"

#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_helper.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

DESCRIBE(FlameDamage)

namespace {

// Fire on the ground hurts no boss, except the armoured vehicles.
bool CanCatchFire(ZombieBase& zombie) {
    // isDead() means that no health is left, isDeadAlready that the battle has counted the death.
    const bool isAlive = zombie.IsInitialized() && !zombie.isDead() && !zombie.isDeadAlready;
    return isAlive && !zombie.beingFire && (!zombie.IsBoss() || zombie.traits->isVehicle);
}

}  // namespace

void FlameDamage::OnFrame() {
    if (GameHub::instance()->IsGameEnd()) return;
    // Goes over a copy of the list, because a death can change the list.
    for (const engine::Ref<ZombieBase>& zombie : std::vector(ZombiePoolManager::Instance()->zombiesSpawned)) {
        if (!CanCatchFire(*zombie) || Distance(ZombieHelper::FeetOf(*zombie), Position()) >= range) continue;
        const bool isFirstHit = struck.insert(zombie).second;
        if (!isFirstHit) continue;
        zombie->BeHitSkill({.player = player,
                            .skill = AnimSkill::Fire,
                            .damage = damage,
                            .pointHit = Position(),
                            .dir = zombie->Position() - Position(),
                            .skillType = Skill_Type::FireEnvir});  // fire of the surroundings
    }
}

}  // namespace Orvale
