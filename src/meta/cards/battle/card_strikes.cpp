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
    const HealthLoss loss(zombie);  // notes his health before the hit, so that the number shows the real loss
    // kLethal is the largest number that a double can hold. The battle adds up all damage, and such a number
    // would spoil its sums. Ten times the enemy's health kills him just as well.
    const bool isLethal = damage == kLethal;
    const double dealt = isLethal ? zombie.CurTotalHP() * 10 : damage;
    if (!zombie.BeHitWithoutAnim(player, dealt, ragdollForce)) return false;
    // Show needs `damage` only for hits that kill, and for raid bosses. The type only chooses the look of the
    // number. Cards share the look of the skill DeathRose.
    if (!isLethal) loss.Show(damage, DamageType::DeathRose, head);
    return true;
}

void CardStrikes::FlinchAndHit(PlayerController* player, ZombieBase& zombie, double damage,
                               float ragdollForce) {
    // The enemy flinches, unless he still flinches from an earlier hit.
    if (!zombie.isDead()) zombie.PlayAnimBehitNoneCutStateBehit(ZombiePart::None, AnimSkill::None);
    Hit(player, zombie, damage, ragdollForce);
}

void CardStrikes::SetReach(const SceneObject& blast, double metres) {
    constexpr double kRadiusAtScaleOne = 2;  // metres
    blast.Find("Ring")->SetLocalScale(Vec3::One() * static_cast<float>(metres / kRadiusAtScaleOne));
}

bool CardStrikes::FlyTowards(SceneObject& projectile, Vec3 point, float step) {
    constexpr float kArrived = 0.1f;  // metres
    projectile.LookAt(point);
    projectile.SetPosition(MoveTowards(projectile.Position(), point, step));
    return Distance(projectile.Position(), point) <= kArrived;
}

}  // namespace Orvale
