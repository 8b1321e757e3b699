#include "guns/static_bow/static_bow_arrow.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "battle/hittable_object.h"
#include "battle/scenery/control_dynamic_object.h"
#include "config/tables/guns/config_static_bow_level.h"
#include "engine/core/time.h"
#include "engine/math/numbers.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/render/visual.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "guns/static_bow/static_bow_chaining_effect.h"
#include "guns/static_bow/static_bow_gun.h"
#include "guns/static_bow/static_bow_helper.h"
#include "player/firing_data.h"
#include "player/player_controller.h"
#include "terms/equipment_type_new.h"
#include "terms/quest_type.h"
#include "zombies/body/health_loss.h"
#include "zombies/body/part_groups.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using namespace engine;

DESCRIBE(StaticBowArrow, _arrowModel, _arrowFillStart, _arrowFillEnd, _arrowTrailBEffect,
         _arrowImpactZombieEffect, _arrowImpactEnvironmentEffect, _arrowDissolvingEffect, _arrowFillEffect,
         _arrowFillMesh, _chainingEffectPrefab, _arrowBonusEnergy, _timeScaleOverTime)
DESCRIBE(StaticBowBonusEnergy, glow)

namespace {

constexpr float ARROW_SPEED = 50, MIN_LIFETIME = 4, BONUS_ARROW_LIFE = 2;
constexpr LayerMask kTargets = LayerMask::Of(DLayer::DynamicObject, DLayer::Zombie, DLayer::Equipment);
constexpr const char *CLIP_IMPACT_ZOMBIE = "Staticbow - 06. Impact - 01. Zombie",
                     *CLIP_IMPACT_ENVIRONMENT = "Staticbow - 06. Impact - 02. Environment",
                     *CLIP_DRAG = "Staticbow - 03. Shoot - 02. Not Full Charged";

constexpr float kStartSize = 1.4f, kGrows = 0.1f;  // with each metre, so that it stays in sight

// A bone that moves by itself when he falls.
Ref<RigidBody> BodyOf(const ZombieBase& zombie, const ZombiePartDetectOnHit* part) {
    const ZombiePartDetectOnHit* const parts[] = {part, zombie.bodyPart.Get(), zombie.pelvis.Get()};
    for (const ZombiePartDetectOnHit* one : parts)
        if (const auto body = one ? one->Get<RigidBody>() : nullptr) return body;
    return zombie.bipTransform ? zombie.bipTransform->GetBelow<RigidBody>() : nullptr;
}

// A slab stops an arrow where it stops a bullet. Arrows pass all other gear.
Ref<EquipmentNew> CoverOf(Vec3 point, Vec3 way) {
    constexpr float kAround = 1.5f;  // metres before and behind
    const Vec3 from = point - way * kAround, to = point + way * kAround;
    const ZombieTally::Uncounted search;  // the arrow counts when it strikes
    const auto hits = DUtil::HitsAlong(from, to, 0, 1, false);
    const auto gear = hits.empty() ? nullptr : hits.front().hitObject->Get<EquipmentNew>();
    return gear && gear->IsLiveOf(EquipmentTypeNew::L_Slab) ? gear : nullptr;
}

// Pressed into the ground, a body would fall through it once it is let go.
Vec3 AboveGround(Vec3 place) {
    constexpr float kThick = 1;  // metres
    const auto ground =
        Physics::Raycast(place + Vec3::Up() * 2, -Vec3::Up(), 2 + kThick, DDefine::WallLayerMask);
    return ground ? ground->point + Vec3::Up() * kThick : place;
}

}  // namespace

void StaticBowArrow::Init(const FiredShot& fired, const Ref<StaticBowGun>& bow, bool isFull, bool steers) {
    const StaticBowLevelRecord& abilities = StaticBowHelper::CurrentLevelRecord();
    FiredItem::Init(fired);
    staticBowGun = bow;
    isFullCharge = isFull;
    takesAlong = isFull && abilities.instaKill;
    isSteered = isHeld = steers;
    stopped = false;
    speed = ARROW_SPEED;
    travelDistance = lifetime = 0;
    arrowLifeEndTime = Time::Now() + MIN_LIFETIME;
    sideDamageMultiplier = 1;
    mainTarget = {};
    holder = nullptr;
    activeCounter = abilities.shockZombieDuration;
    shockCounter = shockBossPartCounter = 0;
}

// ---- Its life

Routine<> StaticBowArrow::Live() {
    constexpr float kFalls = 0.5f, kFades = 2;  // seconds
    SetFree(false);
    _arrowModel->SetActive(true);
    _arrowTrailBEffect->Play();
    ShowFill(1);
    Object().SetLocalScale(Vec3::One() * kStartSize);
    shotPosition = Position();
    eye = launch->player->mainCamera ? launch->player->mainCamera->Position() : shotPosition;
    way = Object().Forward();
    SetPosition(eye);
    SweepTo(shotPosition);  // who stands before the muzzle is hit, too

    while (!stopped && !IsExpired()) {
        co_await NextFrame();
        FlyOn();
    }
    if (!stopped) EndFlight(StaticBowRide::Return::Glide);
    shockCounter = kInfinity;  // the first beat comes at once
    for (; stopped && activeCounter > 0; activeCounter -= Time::Delta()) {
        ShockOn();
        co_await NextFrame();
    }
    LetGo();
    if (stopped) {
        SetFree(true);
        co_await Seconds(kFalls);
    }
    _arrowDissolvingEffect->Play();
    _arrowModel->SetActive(false);
    SetFree(false);
    co_await Seconds(kFades);
}

void StaticBowArrow::LetGo() {
    LetTimeRun();
    LetGoOfShocked();
    for (const Dragged& dragged : std::exchange(draggedZombies, {}))
        if (dragged.dragger) dragged.dragger->Destroy();
    if (const auto zombie = std::exchange(stuckIn, nullptr)) {
        zombie->OnZombieDestroyed.Remove(this, &StaticBowArrow::DetachParent);
        zombie->stabbedByStaticBowArrow = false;
    }
    holder = nullptr;
}

bool StaticBowArrow::IsExpired() const { return Time::Now() > arrowLifeEndTime && lifetime > MIN_LIFETIME; }

void StaticBowArrow::SetFree(bool falls) {
    Get<RigidBody>()->SetKinematic(!falls);
    Get<Collider>()->SetEnabled(falls);
}

void StaticBowArrow::OnLateFrame() {
    if (holder) Object().SetPlace(holder->Position(), holder->Turn() * turnInHolder);
    DragAlong();
}

void StaticBowArrow::ShowFill(float share) const {
    _arrowFillMesh->OwnMaterial().Set("_Anim", share);
    _arrowFillEffect->SetPosition(Lerp(_arrowFillStart->Position(), _arrowFillEnd->Position(), share));
}

void StaticBowArrow::Sound(const char* name, float pitch) const {
    Gun().Playsound(name, Gun().Position(), pitch, false, 0, 1);
}

// ---- Its flight: from the muzzle into the line of the view, and along that

void StaticBowArrow::FlyOn() {
    constexpr float kMerges = 8;  // metres
    const PlayerController& player = *launch->player;
    lifetime += Time::Delta();
    if (isHeld && !(player.firingData->isFireBtnPressed && staticBowGun && staticBowGun->Ride().IsRiding()))
        LetGoOfTrigger();
    ShockObThrowByZombieInRange();
    Object().SetLocalScale(Vec3::One() * (kStartSize + kGrows * Distance(Position(), shotPosition)));
    travelDistance += speed * Time::Delta();
    if (isSteered) way = player.Object().Forward();
    SweepTo(Lerp(shotPosition, eye, travelDistance / kMerges) + way * travelDistance);
}

// One that has only just left is still steered by his view.
void StaticBowArrow::LetGoOfTrigger() {
    constexpr float kHasLeft = 0.5f;  // seconds
    isHeld = false;
    if (lifetime > kHasLeft) isSteered = false;
    LetTimeRun();
    if (staticBowGun && staticBowGun->Ride().IsRiding()) staticBowGun->Ride().ResetCamera(Gun());
}

void StaticBowArrow::SweepTo(Vec3 next) {
    constexpr float kThickness = 0.025f;  // of its size
    constexpr float kThin = 0.01f;        // metres
    constexpr float kTurns = 0.2f;        // of the turn that is left, a frame
    const Vec3 from = Position(), move = next - from;
    if (move == Vec3()) return;
    const auto wall = Physics::Raycast(from, move, move.Length(), DDefine::WallLayerMask);
    auto hits = Physics::SphereCastAll(from, takesAlong ? Object().LocalScale().Length() * kThickness : kThin,
                                       move, wall ? wall->distance : move.Length(), kTargets);
    std::ranges::stable_sort(hits, {}, &RaycastHit::distance);
    for (const RaycastHit& hit : hits) {
        if (hit.collider) Meet(*hit.collider, hit.distance > 0 ? hit.point : from);
        if (stopped) return;
    }
    if (wall) return StabIntoEnvironment(wall->point);
    SetTurn(Slerp(Turn(), Rotation::Look(move), kTurns));
    SetPosition(next);
}

void StaticBowArrow::Meet(Collider& other, Vec3 point) {
    SceneObject& object = other.Object();
    const auto part = object.Get<ZombiePartDetectOnHit>();
    const auto zombie = object.GetAbove<ZombieBase>();
    if (zombie && part && part->part == ZombiePart::Stone) {
        if (const auto body = object.Get<RigidBody>(); body && zombie.As<ManyEyedRipper>()) {
            body->SetKinematic(false);
            body->SetGravity(true);
            body->ApplyForce(way * 5000);
            _arrowImpactEnvironmentEffect->Play();
            Sound(CLIP_IMPACT_ENVIRONMENT);
        }
    } else if (const auto cover = zombie ? CoverOf(point, way.Normalized()) : nullptr) {
        cover->ShowBulletHit(*launch->player, {cover->Object(), point, 0, -way.Normalized()}, 0);
        StabIntoEnvironment(point);
        activeCounter = 0;  // it falls at once
    } else if (zombie) {
        MeetZombie(*zombie, point);
    } else if (const auto hittable = object.Get<HittableObject>()) {
        hittable->BeHit();
        StabIntoEnvironment(point);
    } else if (const auto prop = object.Get<ControlDynamicObject>()) {
        prop->BeHit(point, GunType::StaticBow);
        StabIntoEnvironment(point);
    }
}

// ---- Whom it hits

void StaticBowArrow::MeetZombie(ZombieBase& zombie, Vec3 point) {
    constexpr float kHeadWins = 0.1f;  // metres
    constexpr float kPush = 10000;     // newtons
    if (zombie.isDead()) return;
    CountHit();
    mainTarget = &zombie;
    // The part that the arrow passes beside his weak spot, or his body, and not the first that it comes near.
    const auto open = zombie.GetPart(zombie.GetWeakPart());
    const Vec3 middle = open ? open->Position() : zombie.bodyPart ? zombie.bodyPart->Position() : point;
    const Vec3 inside = point + way * std::max(Dot(middle - point, way), 0.0f);
    const auto part = DUtil::GetNearestZombiePartToHitPoint(zombie, inside, kHeadWins);
    const bool isMeantToKill = takesAlong && !zombie.IsBoss();
    if (isMeantToKill) {
        CauseAndShowDamage(zombie, part.Get(), true);
        if (zombie.isDead()) return Drag(zombie, part.Get());
    }
    StabIntoZombiePart(zombie, part.Get());
    if (takesAlong) {
        _arrowImpactEnvironmentEffect->Play();
        Sound(CLIP_IMPACT_ENVIRONMENT);
        EndFlight(StaticBowRide::Return::Glide);
    }
    if (!isMeantToKill) CauseAndShowDamage(zombie, part.Get(), false);
    if (zombie.isDead() && !zombie.IsBossType())
        zombie.ApplyRagdollByGunForceInSecond(way, point, 1, kPush, false);
}

void StaticBowArrow::CauseAndShowDamage(ZombieBase& zombie, const ZombiePartDetectOnHit* part,
                                        bool isForcedDead) {
    const bool isInVain = zombie.IsOutOfReach();  // no damage, but he may strike back
    const double dealt = std::trunc(isForcedDead ? zombie.CurTotalHP() : shot.damage * sideDamageMultiplier);
    const bool isHead = part && part == zombie.headPart.Get();
    const DamageType type = isHead ? DamageType::Headshot : DamageType::Normal;
    const Vec3 place =
        part && part->fastCollider ? part->fastCollider->GetWorldCenter() : zombie.HeadPosition();
    const HealthLoss loss(zombie);
    zombie.BeHit({.player = launch->player,
                  .damage = dealt,
                  .beHitPart = isHead ? ZombiePart::Head : ZombiePart::BodyUpper,
                  .pointHit = place,
                  .dir = way,
                  .damageType = type,
                  .isForcedDead = isForcedDead,
                  .gunDmg = true,
                  .specialMissionType = Gameplay::instance()->specialMissionType});
    if (isInVain) return;
    loss.Show(isHead && !isForcedDead ? dealt * ZombieBase::HeadShotModifer : dealt, type, place);
    if (!part || !launch->player->IsRelatingToMain()) return;
    if (isHead) ZombieTally::HeadShot(launch->player, zombie);
    if (!zombie.isDead()) return;
    if (Has(PartGroups::Arms, part->part)) ZombieTally::Daily(DailyQuestType::KillZombieArm);
    if (Has(PartGroups::Legs, part->part)) ZombieTally::Daily(DailyQuestType::KillZombieLeg);
}

void StaticBowArrow::Drag(ZombieBase& zombie, const ZombiePartDetectOnHit* part) {
    constexpr float kImmune = 1;  // seconds
    Sound(CLIP_IMPACT_ZOMBIE);
    _arrowImpactZombieEffect->Play();
    zombie.MakeRagdoll({}, {});
    ++sideDamageMultiplier;
    launch->player->Immortal(kImmune, -1);
    arrowLifeEndTime = Time::Now() + BONUS_ARROW_LIFE;
    if (isSteered) SlowDown();

    Ref<SceneObject> dragger;
    if (const auto body = BodyOf(zombie, part)) {
        dragger = SceneObject::Create("Rigidbody dragger");
        dragger->SetPosition(body->Position());
        dragger->Add<RigidBody>()->SetKinematic(true);
        dragger->Add<FixedJoint>()->Connect(body);
    }
    draggedZombies.push_back({&zombie, dragger, Position()});
}

// One behind the other, until their bodies go. They are left within the place: it flies on beyond its last
// houses.
void StaticBowArrow::DragAlong() {
    constexpr float kBehind = 0.3f, kApart = 0.1f, kFarthest = 7;  // metres
    float behind = kBehind;
    for (Dragged& dragged : draggedZombies) {
        const bool isFar = Distance(dragged.from, Position()) > kFarthest;
        if (dragged.dragger && (isFar || !dragged.zombie)) {
            std::exchange(dragged.dragger, nullptr)->Destroy();
            if (dragged.zombie)
                for (const auto& limb : dragged.zombie->Object().GetAllBelow<RigidBody>())
                    if (!limb->IsKinematic()) limb->SetVelocity({});
        }
        if (dragged.dragger)
            dragged.dragger->SetPosition(AboveGround(Position() - Object().Forward() * behind));
        behind += kApart;
    }
}

// Time all but stands still for a moment. While he rides it, it then runs on a little slower than it should.
void StaticBowArrow::SlowDown() {
    constexpr float kStaysBelow = 0.67f;  // of the usual time
    const auto& keys = _timeScaleOverTime.Keys();
    const float from = keys.front().value, to = keys.back().value * kStaysBelow;
    Sound(CLIP_DRAG, 0.7f / from);
    slowing.Kill();
    slowing = Tween::Run(Object(), _timeScaleOverTime.Length(), [=, this](float t) {
        const float scale = Lerp(from, to, t);
        slowMotion.Set(scale);
        speed = ARROW_SPEED * scale * 2;
    });
    slowing.OnEnd([this] {
        if (!isHeld) LetTimeRun();
    });
}

void StaticBowArrow::LetTimeRun() {
    slowing.Kill();
    slowMotion.End();
}

// ---- Where it sticks

void StaticBowArrow::StabIntoZombiePart(ZombieBase& zombie, ZombiePartDetectOnHit* part) {
    stopped = true;
    stuckIn = zombie;
    zombie.stabbedByStaticBowArrow = true;
    zombie.OnZombieDestroyed.Add(this, &StaticBowArrow::DetachParent);
    const Ref<ZombiePartDetectOnHit> body = part ? Ref(part) : zombie.bodyPart;
    holder = body ? body->Object() : zombie.Object();
    turnInHolder = holder->Turn().Inverse() * Turn();
    _arrowImpactZombieEffect->Play();
    _arrowTrailBEffect->Stop();
    Sound(CLIP_IMPACT_ZOMBIE);
}

void StaticBowArrow::StabIntoEnvironment(Vec3 point) {
    stopped = true;
    SetPosition(point);
    _arrowImpactEnvironmentEffect->Play();
    Sound(CLIP_IMPACT_ENVIRONMENT);
    EndFlight(StaticBowRide::Return::Jump);
}

void StaticBowArrow::EndFlight(StaticBowRide::Return how) {
    LetTimeRun();
    _arrowTrailBEffect->Stop();
    GatherBonusEnergy();
    if (std::exchange(isHeld, false) && staticBowGun && staticBowGun->Ride().IsRiding())
        staticBowGun->Ride().ResetCamera(Gun(), how);
}

void StaticBowArrow::DetachParent() {
    holder = nullptr;
    SetFree(true);
}

// ---- Energy

void StaticBowArrow::GatherBonusEnergy() {
    constexpr float kBackAt = 2.8f, kLeast = 0.4f;  // seconds after the shot; of a flight
    if (!StaticBowHelper::CurrentLevelRecord().bonusCharge) return;
    for (int i = 0; i < static_cast<int>(draggedZombies.size()); ++i)
        FiredItem::Send<StaticBowBonusEnergy>(Gun(), _arrowBonusEnergy, _arrowFillStart->Position(), shot,
                                              staticBowGun, i, std::max(kBackAt - lifetime, kLeast));
}

void StaticBowBonusEnergy::Init(const FiredShot& fired, const Ref<StaticBowGun>& bow, int number,
                                float flight) {
    FiredItem::Init(fired);
    staticBowGun = bow;
    index = number;
    seconds = flight;
}

// It hovers where it comes from, and then shoots to the muzzle.
Routine<> StaticBowBonusEnergy::Live() {
    constexpr float kApart = 0.1f, kFades = 0.5f;     // seconds
    constexpr float kRises = 0.15f, kWobbles = 0.2f;  // of its way
    co_await Seconds(kApart * static_cast<float>(index));
    glow->Play();
    const Vec3 start = Position();
    const float length = Distance(start, launch->player->Position());
    for (float age = 0; age < seconds; age += Time::Delta()) {
        const float t = age / seconds, swing = length * std::sqrt(std::sin(std::numbers::pi_v<float> * t));
        const auto noise = [&](float row) {
            return PerlinNoise(row, static_cast<float>(index) + Time::Now()) - 0.5f;
        };
        const Vec3 next = Lerp(start, Gun().OBFire().Position(), std::pow(t, 8.0f)) +
                          Vec3::Up() * (kRises * swing) +
                          Vec3{noise(1), noise(2), noise(3)} * (kWobbles * swing);
        if (next != Position()) SetTurn(Rotation::Look(next - Position()));
        SetPosition(next);
        co_await NextFrame();
    }
    if (staticBowGun) staticBowGun->TakeBonusEnergy();
    glow->Stop();
    co_await Seconds(kFades);
}

}  // namespace Orvale
