#include "guns/pinwheel/pinwheel_item.h"

#include "battle/gameplay.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/body/health_loss.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(PinwheelItem, _bulletScale)

namespace {

constexpr float kFar = 100;  // metres; beyond that, neither size nor sound changes any more

}  // namespace

void PinwheelItem::Grow(float least, float gain) {
    const float share = Clamp01(Distance(Position(), beginMovePos) / kFar);  // how far the item has come
    Object().SetLocalScale(Vec3::One() * (least + gain * _bulletScale.At(share)));
}

void PinwheelItem::Unfold(SceneObject& thing, float seconds) {
    constexpr float kFolded = 0.25f;  // a part of the full size
    thing.SetLocalScale(Vec3::One() * kFolded);
    Tween::Scale(thing, Vec3::One(), seconds).Ease(Ease::InQuad);
}

ZombieUtils::Zombies PinwheelItem::Cut(Vec3 place, float radius, double damage, bool flinches) const {
    ZombieUtils::Zombies struck;
    // The force throws those who die, but has no effect if `flinches` is false.
    ZombieUtils::DoDmgToZbInSphereRadius({.origin = place,
                                          .radius = radius,
                                          .player = launch->player,
                                          .dmg = damage,
                                          .skillRagdollForce = 1000,
                                          .behitZbList = &struck,
                                          .breakWeakpoint = true,
                                          .skipBehitAnim = !flinches});
    return struck;
}

bool PinwheelItem::Strike(Collider& other, double damage, DamageType type) {
    Ref<ZombieBase> zombie;
    // CheckHitObject damages things at once. An enemy is only put into `zombie`, and is hit below.
    if (!ZombieUtils::CheckHitObject(Object(), other, shot.damage, zombie) || !zombie) return false;
    CountHit();
    if (zombie->isDead()) return true;
    const HealthLoss loss(*zombie);
    zombie->BeHit({.player = launch->player,
                   .damage = damage,
                   .beHitPart = ZombiePart::BodyUpper,
                   .pointHit = Position(),
                   // `dir` gets a place instead of a direction, so the enemy may reel to the wrong side.
                   .dir = Position() - Object().Forward() * 2,
                   .damageType = type,
                   .gunDmg = true,
                   .specialMissionType = Gameplay::instance()->specialMissionType});
    // The number on the screen has the colour of the shot, even if this hit counts as a normal one (`type`).
    loss.Show(damage, shot.type, zombie->Position(), launch->player->IsMain());
    return true;
}

void PinwheelItem::Show(EffectID effect, Vec3 place, float size) {
    if (const auto shown = EffectPoolManager::instance()->SpawnFx(effect, /*parent=*/nullptr, place))
        shown->SetLocalScale(Vec3::One() * size);
}

void PinwheelItem::ShowOn(const ZombieUtils::Zombies& struck, float size) {
    for (const auto& zombie : struck)
        Show(EffectID::PinwheelSmallBulletZombie, Targets::AimPoint(*zombie), size);
}

void PinwheelItem::PlayBurst(bool isBig, float volume, float pitch) const {
    const float farShare = Clamp01(Distance(Gun().Position(), Position()) / kFar);
    const auto play = [&](const char* name, float share) {
        Gun().Playsound(name, Position(), pitch, /*loop=*/false, /*fadeDuration=*/0, volume * share);
    };
    play(isBig ? "04. Explode - 01. Big - 01. Near" : "04. Explode - 01. Small - 01. Near", 1 - farShare);
    play(isBig ? "04. Explode - 01. Big - 02. Far" : "04. Explode - 02. Small - 02. Far", farShare);
}

}  // namespace Orvale
