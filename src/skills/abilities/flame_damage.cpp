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

bool CanCatchFire(ZombieBase& zombie) {
    return zombie.IsInitialized() && !zombie.isDead() && !zombie.isDeadAlready && !zombie.beingFire &&
           (!zombie.IsBoss() || zombie.traits->isVehicle);
}

}  // namespace

void FlameDamage::OnFrame() {
    if (GameHub::instance()->IsGameEnd()) return;
    for (const engine::Ref<ZombieBase>& zombie : std::vector(ZombiePoolManager::Instance()->zombiesSpawned)) {
        if (!CanCatchFire(*zombie) || Distance(ZombieHelper::FeetOf(*zombie), Position()) >= range) continue;
        if (!struck.insert(zombie).second) continue;
        zombie->BeHitSkill({.player = player,
                            .skill = AnimSkill::Fire,
                            .damage = damage,
                            .pointHit = Position(),
                            .dir = zombie->Position() - Position(),
                            .skillType = Skill_Type::FireEnvir});
    }
}

}  // namespace Orvale
