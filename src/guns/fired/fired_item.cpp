#include "guns/fired/fired_item.h"

#include "battle/battle_statistics.h"
#include "engine/physics/collider.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(FiredItem)

namespace {

// The layers of the things that fired items can meet. The layer of the enemies' bones is left out.
constexpr LayerMask kLayersFiredItemsMeet =
    DDefine::WallLayerMask | LayerMask::Of(DLayer::DynamicObject, DLayer::Zombie, DLayer::Equipment);

}  // namespace

FiredShot FiredShot::Roll(GunController& gun, bool freezeBySkin, bool powerFirstBullet) {
    FiredShot shot{.freezeBySkin = freezeBySkin, .powerFirstBullet = powerFirstBullet};
    shot.damage = gun.GetDamage(shot.type);  // also sets `type`
    return shot;
}

std::shared_ptr<SkillLaunch> FiredItem::NewLaunch(GunController& gun, const FiredShot& shot) {
    const auto launch = std::make_shared<SkillLaunch>();
    launch->player = gun.playerController;
    launch->kind = shot.type;
    launch->damage = shot.damage;
    return launch;
}

void FiredItem::Init(const FiredShot& fired) {
    shot = fired;
    sweptWay.Begin();
    isCounted = fired.hasHit;  // an earlier hit of this shot may have been counted
}

void FiredItem::CountHit() {
    if (std::exchange(isCounted, true)) return;
    ++*BattleStatistics::hitBulletCount;
}

void FiredItem::Sweep(Vec3 way, float radius) {
    const Vec3 from = Position();
    for (const RaycastHit& hit : sweptWay.NewHits(from, way, radius, kLayersFiredItemsMeet)) {
        if (!hit.collider) continue;  // an earlier hit has destroyed this collider
        SetPosition(from + way.Normalized() * hit.distance);
        // At distance 0 the item has begun this way inside the collider, and the hit has no point.
        OnMeet(*hit.collider, hit.distance > 0 ? hit.point : from);
        if (!IsOut()) return;  // OnMeet has ended the item
    }
    SetPosition(from + way);
}

}  // namespace Orvale
