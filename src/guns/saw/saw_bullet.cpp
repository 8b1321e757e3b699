#include "guns/saw/saw_bullet.h"

#include <algorithm>

#include "battle/gun_hits.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "battle/scenery/control_effect_object.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "core/util/geometry.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/particle_system.h"
#include "game/helpers/d_define.h"
#include "game/helpers/effect_paths.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SawBullet, sawObject, fxHitSpark, Duration, Speed, ForceMulOnGround, ReduceForceMul, RandomVecOffset,
         PushbackForce)

Routine<> SawBullet::Live() {
    RigidBody& body = *Get<RigidBody>();
    body.SetVelocity({});
    body.SetSpin({});
    forceMul = ForceMulOnGround;  // the push of the shot; each bounce pushes a little less
    bounceTime = 0;
    lastestColli = nullptr;
    isUncut = false;
    zb = {};
    partHit = nullptr;
    beginMove = Position();
    AddForceDir(forceMul);
    constexpr float kSizeAtStart = 0.4f, kFullSize = 1.5f;
    constexpr float kGrowTime = 0.5f;  // seconds
    sawObject->SetLocalScale(Vec3::One() * kSizeAtStart);
    Tween::Scale(*sawObject, Vec3::One() * kFullSize, kGrowTime);

    for (float age = 0; age < Duration && bounceTime <= MaxBounceTime; age += Time::Delta())
        co_await NextFrame();
    // The blade ends with a small blast.
    launch->player->UseChainSawExplosionMini(Position(), shot.damage / 10, /*freezeBySkin=*/false);
}

// The blade moves in the steps of the physics, because in a long frame it would leap over an enemy.
void SawBullet::OnPhysicsStep() {
    if (IsOut()) SetPosition(Position() + Object().Forward() * (Speed * Time::Delta()));
}

// ---- What the blade touches

void SawBullet::OnTriggerEnter(Collider& other) {
    // Of an enemy with several colliders, `whole` is the one around his body. So the blade does not cut him
    // again when it leaves his arm and enters his body.
    const Ref<Collider> whole = DUtil::WholeOf(other);
    if (!IsOut() || DUtil::IsPenetrable(other.Object()) || lastestColli == whole) return;
    lastestColli = whole;
    fxHitSpark->SetPosition(other.SurfaceSeenFrom(Position()));
    fxHitSpark->SetTurn(Turn());
    if (const auto sparks = fxHitSpark->Get<ParticleSystem>()) sparks->Play();
    if (const auto window = other.Get<ObjWindow>()) return window->BrokenFrom(Object());

    CutOrGoOn(other);
    HitThings(other);
}

// The collider around a large enemy may begin long before his body, so the blade goes on trying.
void SawBullet::OnTriggerStay(Collider& other) {
    if (IsOut() && isUncut && lastestColli == DUtil::WholeOf(other)) CutOrGoOn(other);
}

// Cuts the enemy, if `other` belongs to one. After a cut, and at walls and the ground, the blade bounces.
void SawBullet::CutOrGoOn(Collider& other) {
    constexpr float kFirstBounceAfter = 0.5f;  // metres from the hands
    const auto touched = other.Object().GetAbove<ZombieBase>();
    zb = touched;
    const bool hasCut = touched && Cut(*touched);
    isUncut = touched && !hasCut;
    const bool isThrownBack = hasCut || other.Get<ControlEffectObject>();  // a surface of the scene
    if (!isThrownBack || Distance(Position(), beginMove) < kFirstBounceAfter) return;
    BounceNext();
    PlaySaw();
}

bool SawBullet::Cut(ZombieBase& touched) {
    // The blade hits along a line from two metres behind to two metres ahead, as if a bullet had been fired
    // there. MainUIEvent, the HUD, also works out the hits of all guns. The call also fills `partHit`.
    // Nothing reads `first` afterwards.
    const Vec3 ahead = Object().Forward() * 2;
    Ref<ZombieBase> first = touched;
    if (!MainUIEvent::Current()->FireDoneChainSawEnd(*launch->player, Position() - ahead, Position() + ahead,
                                                     GunType::ChainSaw, shot.freezeBySkin,
                                                     shot.powerFirstBullet, first, partHit))
        return false;
    // No enemy that is in use sets `rushAttack`, so all are pushed back.
    if (!touched.rushAttack) Holds::Push(touched, Object().Forward(), PushbackForce);
    // A shield or another protected part does not bleed.
    const bool isHard =
        partHit && (partHit->part == ZombiePart::Shield || partHit->Object().Tag() == "Environment");
    if (!isHard && !AutoDetectCountry::IsKR()) ShowCut(touched);  // players in South Korea see no blood
    return true;
}

void SawBullet::ShowCut(ZombieBase& touched) const {
    PlaySaw();
    const auto blood =
        EffectPoolManager::instance()->SpawnFx(EffectID::BeShootChainSaw, &touched.Object(), Position());
    if (blood) blood->SetTurn(Turn());
}

void SawBullet::HitThings(Collider& other) const {
    const Vec3 point = other.SurfaceSeenFrom(Position());
    if (const auto prop = other.Get<ControlDynamicObject>())
        prop->BeHit(point, GunType::Lightning);  // every type but ShotGun gives the same impact
    const SceneObject* above = other.Object().Parent();
    if (const auto thrown = above ? above->GetAbove<OBThrowByZombie>() : nullptr)
        thrown->Behit(point, shot.damage, shot.type, /*target=*/nullptr, shot.powerFirstBullet);
    // Hits the enemy's gear, and any other thing that can be hit.
    MainUIEvent::Current()->CheckHitSkillItem(other.Object(), shot.damage, shot.powerFirstBullet);
}

void SawBullet::PlaySaw() const {
    SoundManager::instance()->PlayAudio3DAtPos(DUtil::GetPathEffByID(EffectID::ChainSawCut), /*delay=*/0,
                                               /*volume=*/0.75f,
                                               /*addPitch=*/Random::Range(-0.1f, 0.3f), Position());
}

// ---- On to the next enemy

void SawBullet::BounceNext() {
    constexpr float kLeastForce = 0.7f;  // a part of ForceMulOnGround
    ++bounceTime;
    if (bounceTime > MaxBounceTime) return;
    SetTurn(Rotation::Look(DirectionToNext()));
    forceMul = std::max(forceMul * (1 - ReduceForceMul), kLeastForce * ForceMulOnGround);
    AddForceDir(forceMul);
    // The blade turns about the line of its flight, which is only for the look.
    const float roll = Random::Range(45.0f, 180.0f);  // degrees
    SetTurn(Turn() * Rotation::Euler(0, 0, roll));
}

// The blade flies to the nearest other enemy, and misses him a little (GetRandomVec). If a wall is in the
// way, it turns back. If there is no other enemy, the direction is random.
Vec3 SawBullet::DirectionToNext() const {
    constexpr float kTurnsBackWithin = 40;  // degrees
    const auto next = ZombiePoolManager::Instance()->FindZombieNearThisPos(Position(), zb.Get());
    if (!next) return Random::OnUnitSphere();
    // The ray starts a little behind the blade. A ray that starts inside a wall would miss this wall.
    const Vec3 from = Position() - Object().Forward() * 0.8f, chest = next->Position() + Vec3::Up();
    if (Physics::Raycast(from, chest - from, Distance(chest, from), DDefine::WallLayerMask))
        return DUtil::RandomVectorInCone(-Object().Forward(), kTurnsBackWithin);
    auto body = next->bodyPart;
    const bool isInCover = body && body->fastCollider && !body->fastCollider->isActive;
    // The Giant Snake has several heads, and `bodyPart` can belong to a hidden one. GetPart chooses a head
    // that is out.
    if (isInCover) body = next->GetPart(ZombiePart::BodyUpper);
    return GetRandomVec((body ? body->Position() : chest) - Position());
}

// Turns the direction by up to RandomVecOffset degrees up or down and to one side. The result is the sum of
// two vectors, so only its direction counts.
Vec3 SawBullet::GetRandomVec(Vec3 direction) const {
    const auto turned = [&](Vec3 axis) {
        return DUtil::GetRotatedVectorByAxis(direction, axis,
                                             Random::Range(-RandomVecOffset, RandomVecOffset));
    };
    const Vec3 upward = turned(Cross(direction.Normalized(), Vec3::Up()));
    return upward + turned(Vec3::Up());
}

void SawBullet::AddForceDir(float strength) {
    Get<RigidBody>()->ApplyForce(Object().Forward() * strength, ForceMode::VelocityChange);
}

}  // namespace Orvale
