#include "skills/companions/rising_phoenix.h"

#include "effects/effect_pool_manager.h"
#include "engine/core/time.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

DESCRIBE(RisingPhoenix)

// A further launch gives the present phoenix its full time again.
void RisingPhoenix::Launched() {
    const GunSkills& gun = launch->gunSkills;
    until = Time::Now() + static_cast<float>(gun.PhoenixTime);
    BoostGun(1 / (gun.PhoenixFireRateIncrease + 1), gun.PhoenixCriticalRateIncrease + 1);
}

Routine<> RisingPhoenix::Live() {
    until = kInfinity;  // Launched sets the real time
    co_await Until([this] { return Time::Now() > until; });
    Explode();
}

void RisingPhoenix::OnFrame() {
    constexpr float kBelowEye = 0.7f;  // metres below the view of the player on this device
    const PlayerController& player = *launch->player;
    SetPosition(player.Position() - Vec3::Up() * (player.IsMain() ? kBelowEye : 0));
}

void RisingPhoenix::BoostGun(double pace, double criticals) const {
    GunBuffs::SetInterval(launch->Gun(), "Phoenix", pace);
    GunBuffs::SetCriticals(launch->Gun(), "Phoenix", criticals);
}

void RisingPhoenix::OnEnd() {
    if (launch->player) BoostGun(/*pace=*/1, /*criticals=*/1);  // 1 ends the boost
}

void RisingPhoenix::SavePlayer() {
    constexpr double kHealthLeft = 0.5;  // of the player's full health
    launch->player->SetCurHP(launch->player->maxHP() * kHealthLeft);
    Explode();
    End();
}

std::optional<Vec3> RisingPhoenix::BlastPlace(const PlayerController& player) {
    constexpr float kBefore = 1, kBeforeHuge = 3;  // metres from the enemy towards the player
    const auto target = ZombiePoolManager::Instance()->FindZombieNearPlayerByAngle();
    if (!target) return std::nullopt;
    return target->Position() - (target->Position() - player.Position()).Normalized() *
                                    (target->traits->isHuge ? kBeforeHuge : kBefore);
}

// The explosion is seen at one place, but hurts all enemies in the battle.
void RisingPhoenix::Explode() const {
    const auto place = BlastPlace(*launch->player);
    if (!place) return;  // there is no enemy
    EffectPoolManager::instance()->SpawnEffAt("Effects/FX_Phoenix_Explose", *place);
    launch->player->CameraGrenadesExplose();  // shakes the player's view
    launch->player->ShowSkillPopup(DamageType::PhoenixExploes);
    Hit(Targets::All(), launch->gunSkills.PhoenixDamage,
        {.from = *place, .withGunDamage = true, .kind = DamageType::PhoenixExploes});
}

}  // namespace Orvale
