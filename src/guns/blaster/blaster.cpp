#include "guns/blaster/blaster.h"

#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "battle/scenery/control_effect_object.h"
#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "game/user_data.h"
#include "guns/gun_base.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_tally.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Blaster, lifeTime, speedNormal, speedBurst, fxs, audio, normalRadius, xDmgRadius, normalImpact)

namespace {

// The metres between the enemy and the burst of a normal bolt. The enemy has come nearer while the bolt flew,
// and would hide a burst at the point where he was hit.
constexpr float kBurstBeforeBody = 0.7f;

// Whether a wall between the target and the player protects the target. The armoured car is left out, because
// the box around it reaches behind walls and into the ground while the car itself is in full view.
bool CanTakeCover(const HittableObject& target) {
    const auto* zombie = dynamic_cast<const ZombieBase*>(&target);
    return zombie ? !zombie->traits->isVehicle : dynamic_cast<const EquipmentNew*>(&target) != nullptr;
}

}  // namespace

void Blaster::Init(GunController& gunController, const Shot& fired) {
    gun = gunController;
    shot = fired;
    if (shot.hitPart == ZombiePart::None) shot.hitPart = ZombiePart::BodyUpper;
    currentDmgState = shot.dmgState;
    _currentState = eBlaster::Move;
    currentTime = 0;
    lastExplosionTime = -kInfinity;
    kills = 0;
    countPenetrate = 0;
    firstHit = false;
    touched.clear();
    SetTurn(Rotation::Look(IsCharged() ? shot.direction : shot.desPoint - Position()));
    for (std::size_t i = 0; i < fxs.size(); ++i)
        fxs[i]->SetActive(static_cast<int>(i) == Index(currentDmgState));
    if (IsCharged()) StartCharged();
}

void Blaster::StartCharged() {
    // Makes the bolt smaller while it is near the eye, so that it does not hide the view.
    gun->FitBurstToView(fxs[Index(currentDmgState)]);
    gun->CameraController->StopShaking();
    gun->CameraController->StartShakeCamera(/*frequency=*/1, /*amplitude=*/0.1f, /*duration=*/2,
                                            /*frequencyCurve=*/Curve::Linear(1, 0),
                                            /*amplitudeCurve=*/Curve::Linear(1, 0), /*loop=*/false);
    audio->SetClip(
        SoundManager::instance()->GetFreeAudioClip(DUtil::GetPathEffByID(EffectID::Blaster_BulletTravel)));
    if (GameHub::instance()->userData->isEnableSoundEffect()) audio->Play();
}

void Blaster::OnPhysicsStep() {
    currentTime += Time::Delta();
    if (gun && !GameHub::instance()->IsGameEnd() && currentTime < lifeTime) {
        Fly((IsCharged() ? speedBurst : speedNormal) * Time::Delta());
        if (IsCharged()) gun->FitBurstToView(fxs[Index(currentDmgState)]);
        if (_currentState == eBlaster::Move) return;
    }
    GunController::spawnPool().GiveBack(Object());
}

void Blaster::Fly(float distance) {
    const Vec3 from = Position(), forward = Object().Forward();
    auto hits = Physics::SphereCastAll(from, IsCharged() ? xDmgRadius : normalRadius, forward, distance);
    std::ranges::stable_sort(hits, {}, &RaycastHit::distance);
    for (const RaycastHit& hit : hits) {
        if (!hit.collider) continue;  // an earlier hit has destroyed this collider
        SetPosition(from + forward * hit.distance);
        // At distance 0 the bolt has begun this step inside the collider, and the hit has no point.
        Touch(*hit.collider, hit.distance > 0 ? hit.point : from);
        if (_currentState == eBlaster::Destroy) return;
    }
    SetPosition(from + forward * distance);
}

void Blaster::Touch(Collider& collider, Vec3 point) {
    if (const auto thrown = collider.Object().GetAbove<OBThrowByZombie>()) return HitThrown(*thrown, point);
    const auto hittable = collider.Object().GetAbove<HittableObject>();
    if (!hittable) return HitScenery(collider, point);
    const Vec3 eye = gun->playerController->mainCamera->Position();
    const bool isInCover = CanTakeCover(*hittable) && CheckBehindWall(point, eye);
    if (isInCover || !IsFirstTouch(hittable.Id())) return;
    if (const auto zombie = hittable.As<ZombieBase>()) {
        if (!zombie->isDead()) HitZombie(*zombie, point);
    } else {
        // An enemy's gear, or another thing that can be hit. In spite of the name, skills play no part.
        MainUIEvent::Current()->CheckHitSkillItem(hittable->Object(), shot.damage, shot.powerFirstBullet);
    }
}

bool Blaster::IsFirstTouch(std::uint64_t id) {
    if (IsOneOf(id, touched)) return false;
    touched.push_back(id);
    return true;
}

void Blaster::HitThrown(OBThrowByZombie& thrown, Vec3 point) {
    if (!IsFirstTouch(thrown.Id())) return;
    thrown.Behit(point, shot.damage, shot.damType, /*target=*/nullptr, shot.powerFirstBullet);
    if (IsCharged()) return;  // a charged bolt flies on
    _currentState = eBlaster::Destroy;
    Explode(point);
}

bool Blaster::CheckBehindWall(Vec3 from, Vec3 to) {
    const Vec3 way = to - from;
    RaycastHit walls[5];
    const int count = Physics::SphereCastInto(walls, from, /*radius=*/0.01f, way, way.Length(),
                                              LayerMask::Of(DLayer::DynamicObject, DLayer::Ground));
    return std::any_of(walls, walls + count,
                       [](const RaycastHit& wall) { return !DUtil::IsPenetrable(wall.collider->Object()); });
}

void Blaster::HitZombie(ZombieBase& zombie, Vec3 point) {
    const bool wasCounted = std::exchange(shot.hasHit, true);
    if (!wasCounted) ZombieTally::BulletHit();
    double damage = shot.damage;
    if (zombie.beingFrozen && gun->HasBoostDamageOnFreezedZombie())
        damage = std::trunc(damage * gun->boostDamageOnFreezedZombie);
    // `point` lies on the box around the enemy. If the player aimed at this enemy, `desPoint` is better,
    // because it lies on the body.
    constexpr float kNearAim = 1.5f;  // metres
    const bool isAimedAt = countPenetrate == 0 && !IsCharged() && Distance(point, shot.desPoint) < kNearAim;
    if (isAimedAt) point = shot.desPoint;
    zombie.BeHitSkill({.player = gun->playerController,
                       .part = shot.hitPart,
                       .damage = damage,
                       .pointHit = point,
                       .dir = shot.direction,
                       .isRagdoll = true,
                       .freezeBySkin = shot.freezeBySkin,
                       .gunDmg = true,
                       .specialMissionType = Gameplay::instance()->specialMissionType,
                       .blaster = this,
                       .powerFirstBullet = shot.powerFirstBullet,
                       .damageType = shot.damType});
    if (IsCharged()) {
        Explode(zombie.Position() + Vec3::Up());
        gun->SpawnXBlaster(Position());  // the explosion of a charged bolt, which hurts nobody either
        return;
    }
    ++countPenetrate;
    firstHit = countPenetrate == 1;
    if (firstHit) gun->BulletHitZombie();       // counts hits for a skill of the gun's skin
    gun->CheckIfSpecialSkill(&zombie, damage);  // starts further skills of the skin
    if (countPenetrate >= shot.penetrateLimit) _currentState = eBlaster::Destroy;
    Explode(point - shot.direction * kBurstBeforeBody);
    gun->OnBulletHitZombie(*this);  // counts hits for the next charge of the blaster
}

void Blaster::HitScenery(Collider& collider, Vec3 point) {
    if (const auto window = collider.Get<ObjWindow>()) window->BrokenFrom(gun->Object());
    if (const auto prop = collider.Get<ControlDynamicObject>(); prop && IsFirstTouch(prop.Id()))
        prop->BeHit(point, GunType::Blaster);
    if (collider.IsTrigger()) return;
    // Walls, the ground and other solid surfaces have a ControlEffectObject, which shows impacts.
    const bool stops =
        !IsCharged() && collider.Get<ControlEffectObject>() && !DUtil::IsPenetrable(collider.Object());
    if (stops) _currentState = eBlaster::Destroy;
    // A bolt that flies on through scenery explodes again only after this time.
    const float betweenExplosions = IsCharged() ? 0.5f : 0.1f;  // seconds
    if (!stops && currentTime - lastExplosionTime <= betweenExplosions) return;
    lastExplosionTime = currentTime;
    if (IsCharged())
        gun->SpawnXBlaster(point);
    else
        Explode(point);
}

void Blaster::DebugPos(Vec3 point) {
    const auto mark = SceneObject::Create("DebugPos");
    mark->SetPosition(point);
    mark->SetLocalScale(Vec3::One() * 0.2f);
    mark->Add<Solids>()->SetModel(Assets::Load<Model>("Models/Marker/Sphere"));
    Tween::Wait(*mark, /*seconds=*/2).OnEnd([mark] { mark->Destroy(); });
}

void Blaster::Explode(Vec3 point) {
    gun->FitBurstToView(GunController::spawnPool().SpawnFor(/*seconds=*/1, normalImpact, point,
                                                            Rotation::Look(-shot.direction)));
}

}  // namespace Orvale
