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
        // An enemy without health (isDead) falls only in his next frame. Until then IsLiving stays true.
        if (other && other.Get() != &source && other->IsLiving() && !other->isDead() &&
            Distance(other->Position(), source.Position()) < range)
            near.push_back(other);
    return near;
}

void Hurt(ZombieBase& victim, const PlayerRef& player, double damage) {
    const engine::Vec3 head = victim.HeadPosition();
    const HealthLoss loss(victim);   // measures the health that the hit really takes
    constexpr float kUsualPush = 1;  // a larger value throws the body farther if the victim dies
    const bool isHurt = victim.BeHitWithoutAnim(player, damage, kUsualPush);
    if (isHurt) loss.Show(damage, DamageType::DeathRose, head);  // the type only chooses the number's look
}

void GasExplosion(ZombieBase& source, float range, float coefficient) {
    constexpr EffectID kGasExplodes{1029};
    SoundManager::instance()->PlayAudio2D(kGasExplodes);
    IEnemyTarget* target = source.targetPlayer();
    if (target && Distance(target->GetTransform().Position(), source.Position()) <= range)
        target->BeHit(source.damage, source.ZOMBIE_TYPE(), &source);
    // `biashealth` makes the health of all enemies grow with the missions, so the blast grows, too.
    const double damage = source.biashealth * coefficient * source.zombieConfig->totalHP;
    for (const auto& victim : Within(source, range)) Hurt(*victim, GameHub::instance()->player, damage);
}

}  // namespace Orvale::Bystanders
