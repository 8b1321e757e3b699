#include "meta/cards/battle/card_strikes.h"

#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "zombies/body/health_loss.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

double CardStrikes::Damage(double cardValue) { return cardValue * CardSystemController::GetDamageMultiply(); }

bool CardStrikes::Hit(PlayerController* player, ZombieBase& zombie, double damage, float ragdollForce) {
    const Vec3 head = zombie.HeadPosition();
    const HealthLoss loss(zombie);
    // kLethal itself, the largest number there is, would spoil the battle's sums of damage.
    if (!zombie.BeHitWithoutAnim(player, damage == kLethal ? zombie.CurTotalHP() * 10 : damage, ragdollForce))
        return false;
    if (damage != kLethal) loss.Show(damage, DamageType::DeathRose, head);
    return true;
}

void CardStrikes::FlinchAndHit(PlayerController* player, ZombieBase& zombie, double damage,
                               float ragdollForce) {
    if (!zombie.isDead()) zombie.PlayAnimBehitNoneCutStateBehit(ZombiePart::None, AnimSkill::None);
    Hit(player, zombie, damage, ragdollForce);
}

void CardStrikes::SetReach(const SceneObject& blast, double metres) {
    constexpr double kRing = 2;  // its radius at size 1
    blast.Find("Ring")->SetLocalScale(Vec3::One() * static_cast<float>(metres / kRing));
}

bool CardStrikes::FlyTowards(SceneObject& projectile, Vec3 point, float step) {
    projectile.LookAt(point);
    projectile.SetPosition(MoveTowards(projectile.Position(), point, step));
    return Distance(projectile.Position(), point) <= 0.1f;
}

}  // namespace Orvale
