#include "zombies/kinds/bystanders.h"

#include "config/tables/enemies/config_zombie.h"
#include "effects/sound_manager.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "zombies/body/health_loss.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale::Bystanders {

std::vector<engine::Ref<ZombieBase>> Within(const ZombieBase& source, float range) {
    std::vector<engine::Ref<ZombieBase>> near;
    for (const auto& other : ZombiePoolManager::Instance()->ZombiesActive())
        if (other && other.Get() != &source && other->IsLiving() && !other->isDead() &&
            Distance(other->Position(), source.Position()) < range)
            near.push_back(other);
    return near;
}

void Hurt(ZombieBase& victim, const PlayerRef& player, double damage) {
    const engine::Vec3 head = victim.HeadPosition();
    const HealthLoss loss(victim);
    if (victim.BeHitWithoutAnim(player, damage, 1)) loss.Show(damage, DamageType::DeathRose, head);
}

void GasExplosion(ZombieBase& source, float range, float coefficient) {
    constexpr EffectID kGasExplodes{1029};
    SoundManager::instance()->PlayAudio2D(kGasExplodes);
    if (IEnemyTarget* target = source.targetPlayer();
        target && Distance(target->GetTransform().Position(), source.Position()) <= range)
        target->BeHit(source.damage, source.ZOMBIE_TYPE(), &source);
    for (const auto& victim : Within(source, range))
        Hurt(*victim, GameHub::instance()->player,
             source.biashealth * coefficient * source.zombieConfig->totalHP);
}

}  // namespace Orvale::Bystanders
