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

void RisingPhoenix::Launched() {
    const GunSkills& gun = launch->gunSkills;
    until = Time::Now() + static_cast<float>(gun.PhoenixTime);
    BoostGun(1 / (gun.PhoenixFireRateIncrease + 1), gun.PhoenixCriticalRateIncrease + 1);
}

Routine<> RisingPhoenix::Live() {
    until = kInfinity;
    co_await Until([this] { return Time::Now() > until; });
    Explode();
}

void RisingPhoenix::OnFrame() {
    const PlayerController& player = *launch->player;
    SetPosition(player.Position() - Vec3::Up() * (player.IsMain() ? 0.7f : 0));
}

void RisingPhoenix::BoostGun(double pace, double criticals) const {
    GunBuffs::SetInterval(launch->Gun(), "Phoenix", pace);
    GunBuffs::SetCriticals(launch->Gun(), "Phoenix", criticals);
}

void RisingPhoenix::OnEnd() {
    if (launch->player) BoostGun(1, 1);
}

void RisingPhoenix::SavePlayer() {
    launch->player->SetCurHP(launch->player->maxHP() * 0.5);
    Explode();
    End();
}

std::optional<Vec3> RisingPhoenix::BlastPlace(const PlayerController& player) {
    const auto target = ZombiePoolManager::Instance()->FindZombieNearPlayerByAngle();
    if (!target) return std::nullopt;
    return target->Position() -
           (target->Position() - player.Position()).Normalized() * (target->traits->isHuge ? 3 : 1);
}

void RisingPhoenix::Explode() const {
    const auto place = BlastPlace(*launch->player);
    if (!place) return;
    EffectPoolManager::instance()->SpawnEffAt("Effects/FX_Phoenix_Explose", *place);
    launch->player->CameraGrenadesExplose();
    launch->player->ShowSkillPopup(DamageType::PhoenixExploes);
    Hit(Targets::All(), launch->gunSkills.PhoenixDamage,
        {.from = *place, .withGunDamage = true, .kind = DamageType::PhoenixExploes});
}

}  // namespace Orvale
