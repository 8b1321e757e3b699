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

// Metres a second; the seconds that an arrow flies at least; and the seconds that it flies on after each
// enemy whom it takes along.
constexpr float ARROW_SPEED = 50, MIN_LIFETIME = 4, BONUS_ARROW_LIFE = 2;
constexpr LayerMask kTargets = LayerMask::Of(DLayer::DynamicObject, DLayer::Zombie, DLayer::Equipment);
// CLIP_DRAG is heard when the game slows down after a kill. The clip is also that of a weak shot.
constexpr const char *CLIP_IMPACT_ZOMBIE = "Staticbow - 06. Impact - 01. Zombie",
                     *CLIP_IMPACT_ENVIRONMENT = "Staticbow - 06. Impact - 02. Environment",
                     *CLIP_DRAG = "Staticbow - 03. Shoot - 02. Not Full Charged";

// The arrow grows with each metre of its way, so that the player still sees it from afar.
constexpr float kStartSize = 1.4f, kGrowthAMetre = 0.1f;

// Gives the rigid body of the part that was hit. If this part has none, the result is that of the chest or
// the hips.
Ref<RigidBody> BodyOf(const ZombieBase& zombie, const ZombiePartDetectOnHit* part) {
    const ZombiePartDetectOnHit* const parts[] = {part, zombie.bodyPart.Get(), zombie.pelvis.Get()};
    for (const ZombiePartDetectOnHit* candidate : parts)
        if (const auto body = candidate ? candidate->Get<RigidBody>() : nullptr) return body;
    return zombie.bipTransform ? zombie.bipTransform->GetBelow<RigidBody>() : nullptr;
}

// Some Athletes hold a slab of the street before them. Gives the slab if it covers the enemy at `point`, or
// else null. A slab stops arrows as it stops bullets. Arrows pass all other gear.
Ref<EquipmentNew> CoverOf(Vec3 point, Vec3 way) {
    constexpr float kAround = 1.5f;  // metres before and behind
    const Vec3 from = point - way * kAround, to = point + way * kAround;
    // HitsAlong usually counts hits for the statistics. This is only a search, and CountHit counts the arrow.
    const ZombieTally::Uncounted search;
    const auto hits =
        DUtil::HitsAlong(from, to, /*radius=*/0, /*penetrateLimit=*/1, /*isArmorPiercing=*/false);
    const auto gear = hits.empty() ? nullptr : hits.front().hitObject->Get<EquipmentNew>();
    return gear && gear->IsLiveOf(EquipmentTypeNew::L_Slab) ? gear : nullptr;
}

// Gives a place that is at least a metre above the ground. A body that is pressed into the ground would fall
// through it once the arrow lets go.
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
    isSteered = steers;
    isHeld = steers;
    stopped = false;
    speed = ARROW_SPEED;
    travelDistance = 0;
    lifetime = 0;
    arrowLifeEndTime = Time::Now() + MIN_LIFETIME;
    sideDamageMultiplier = 1;
    mainTarget = {};
    holder = nullptr;
    activeCounter = abilities.shockZombieDuration;
    shockCounter = 0;
    shockBossPartCounter = 0;
}

// ---- The arrow's life: it flies, sticks and shocks, falls down and fades

Routine<> StaticBowArrow::Live() {
    constexpr float kFallTime = 0.5f, kFadeTime = 2;  // seconds
    SetFree(/*falls=*/false);
    _arrowModel->SetActive(true);
    _arrowTrailBEffect->Play();
    ShowFill(1);
    Object().SetLocalScale(Vec3::One() * kStartSize);
    shotPosition = Position();
    eye = launch->player->mainCamera ? launch->player->mainCamera->Position() : shotPosition;
    way = Object().Forward();
    SetPosition(eye);
    SweepTo(shotPosition);  // also hits an enemy who stands between the eye and the muzzle

    while (!stopped && !IsExpired()) {
        co_await NextFrame();
        FlyOn();
    }
    if (!stopped) EndFlight(StaticBowRide::Return::Glide);  // the view glides back to the player
    shockCounter = kInfinity;                               // so the first shock comes at once
    for (; stopped && activeCounter > 0; activeCounter -= Time::Delta()) {
        ShockOn();
        co_await NextFrame();
    }
    LetGo();
    if (stopped) {
        SetFree(/*falls=*/true);
        co_await Seconds(kFallTime);
    }
    _arrowDissolvingEffect->Play();
    _arrowModel->SetActive(false);
    SetFree(/*falls=*/false);
    co_await Seconds(kFadeTime);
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

// Whether the arrow has flown long enough without sticking in anything.
bool StaticBowArrow::IsExpired() const { return Time::Now() > arrowLifeEndTime && lifetime > MIN_LIFETIME; }

// With `falls` the physics moves the arrow, and it drops to the ground. Otherwise this class moves it.
void StaticBowArrow::SetFree(bool falls) {
    Get<RigidBody>()->SetKinematic(!falls);
    Get<Collider>()->SetEnabled(falls);
}

void StaticBowArrow::OnLateFrame() {
    if (holder) Object().SetPlace(holder->Position(), holder->Turn() * turnInHolder);
    DragAlong();
}

// Shows how much energy the arrow still has, from 0 to 1.
void StaticBowArrow::ShowFill(float share) const {
    _arrowFillMesh->OwnMaterial().Set("_Anim", share);
    _arrowFillEffect->SetPosition(Lerp(_arrowFillStart->Position(), _arrowFillEnd->Position(), share));
}

void StaticBowArrow::Sound(const char* name, float pitch) const {
    Gun().Playsound(name, Gun().Position(), pitch, /*loop=*/false, /*fadeDuration=*/0, /*volume=*/1);
}

// ---- The flight. It begins at the muzzle, and after some metres it follows the line of the view.

void StaticBowArrow::FlyOn() {
    constexpr float kJoinsView = 8;  // metres after which the arrow is on the line of the view
    const PlayerController& player = *launch->player;
    lifetime += Time::Delta();
    // The view rides after a steered arrow as long as the player holds the trigger.
    const bool isLetGo =
        isHeld && !(player.firingData->isFireBtnPressed && staticBowGun && staticBowGun->Ride().IsRiding());
    if (isLetGo) LetGoOfTrigger();
    ShockObThrowByZombieInRange();
    Object().SetLocalScale(Vec3::One() * (kStartSize + kGrowthAMetre * Distance(Position(), shotPosition)));
    travelDistance += speed * Time::Delta();
    if (isSteered) way = player.Object().Forward();
    SweepTo(Lerp(shotPosition, eye, travelDistance / kJoinsView) + way * travelDistance);
}

// The arrow now flies straight on. But if the player lets go right after the shot, his view still steers it.
void StaticBowArrow::LetGoOfTrigger() {
    constexpr float kHasLeft = 0.5f;  // seconds
    isHeld = false;
    if (lifetime > kHasLeft) isSteered = false;
    LetTimeRun();
    if (staticBowGun && staticBowGun->Ride().IsRiding()) staticBowGun->Ride().ResetCamera(Gun());
}

// Moves the arrow to `next`, and lets it meet everything on the way, the nearest first.
void StaticBowArrow::SweepTo(Vec3 next) {
    constexpr float kThickness = 0.025f;  // a part of the arrow's size, when it takes enemies along
    constexpr float kThin = 0.01f;        // metres, for all other arrows
    constexpr float kTurnShare = 0.2f;    // the part of the remaining turn that a frame takes
    const Vec3 from = Position(), move = next - from;
    if (move == Vec3()) return;
    const auto wall = Physics::Raycast(from, move, move.Length(), DDefine::WallLayerMask);
    const float radius = takesAlong ? Object().LocalScale().Length() * kThickness : kThin;
    auto hits = Physics::SphereCastAll(from, radius, move, wall ? wall->distance : move.Length(), kTargets);
    std::ranges::stable_sort(hits, {}, &RaycastHit::distance);
    for (const RaycastHit& hit : hits) {
        if (hit.collider) Meet(*hit.collider, hit.distance > 0 ? hit.point : from);
        if (stopped) return;
    }
    if (wall) return StabIntoEnvironment(wall->point);
    SetTurn(Slerp(Turn(), Rotation::Look(move), kTurnShare));
    SetPosition(next);
}

// What the arrow can run into, beside the walls that SweepTo finds:
// - A stone that an enemy carries. The arrow flies on. The Great Ripper and the Vine Ripper lose the stone.
// - An Athlete's slab. It stops the arrow, which then shocks nobody.
// - An enemy (MeetZombie).
// - A thing that can be hit. The arrow sticks in it.
void StaticBowArrow::Meet(Collider& other, Vec3 point) {
    SceneObject& object = other.Object();
    const auto part = object.Get<ZombiePartDetectOnHit>();
    const auto zombie = object.GetAbove<ZombieBase>();
    if (zombie && part && part->part == ZombiePart::Stone) {
        if (const auto body = object.Get<RigidBody>(); body && zombie.As<ManyEyedRipper>()) {
            body->SetKinematic(false);
            body->SetGravity(true);
            body->ApplyForce(way * 5000);  // newtons
            _arrowImpactEnvironmentEffect->Play();
            Sound(CLIP_IMPACT_ENVIRONMENT);
        }
    } else if (const auto cover = zombie ? CoverOf(point, way.Normalized()) : nullptr) {
        cover->ShowBulletHit(*launch->player,
                             {cover->Object(), point, /*distance=*/0, /*normal=*/-way.Normalized()},
                             /*trailSize=*/0);
        StabIntoEnvironment(point);
        activeCounter = 0;  // without energy the arrow falls down at once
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

// ---- Hits on enemies

// An arrow that takes enemies along kills the enemy, pulls his body after it and flies on. In two cases it
// sticks in him instead: if he is a boss, and if he survives because no shot can hurt him now. All other
// arrows hurt the enemy and stick in him.
void StaticBowArrow::MeetZombie(ZombieBase& zombie, Vec3 point) {
    constexpr float kHeadWins = 0.1f;  // metres by which the head may be farther away than another part
    constexpr float kPush = 10000;     // newtons
    if (zombie.isDead()) return;
    CountHit();
    mainTarget = &zombie;
    // `point` is where the arrow enters the collider around the enemy, which can be far from his body. So the
    // arrow's line is followed to the point `inside` that is nearest to his weak part, or else to his chest.
    // The part that is nearest to `inside` counts as hit.
    const auto open = zombie.GetPart(zombie.GetWeakPart());
    const Vec3 middle = open ? open->Position() : zombie.bodyPart ? zombie.bodyPart->Position() : point;
    const Vec3 inside = point + way * std::max(Dot(middle - point, way), 0.0f);
    const auto part = DUtil::GetNearestZombiePartToHitPoint(zombie, inside, kHeadWins);
    const bool isMeantToKill = takesAlong && !zombie.IsBoss();
    if (isMeantToKill) {
        CauseAndShowDamage(zombie, part.Get(), /*isForcedDead=*/true);
        if (zombie.isDead()) return Drag(zombie, part.Get());
    }
    StabIntoZombiePart(zombie, part.Get());
    // Only such an arrow can have slowed the game down and taken the energy of enemies. Both end here.
    if (takesAlong) {
        _arrowImpactEnvironmentEffect->Play();
        Sound(CLIP_IMPACT_ENVIRONMENT);
        EndFlight(StaticBowRide::Return::Glide);
    }
    if (!isMeantToKill) CauseAndShowDamage(zombie, part.Get(), /*isForcedDead=*/false);
    if (zombie.isDead() && !zombie.IsBossType())  // throws the dead body
        zombie.ApplyRagdollByGunForceInSecond(way, point, /*duration=*/1, kPush, /*reuseRagdoll=*/false);
}

void StaticBowArrow::CauseAndShowDamage(ZombieBase& zombie, const ZombiePartDetectOnHit* part,
                                        bool isForcedDead) {
    // An enemy who is out of reach (hidden or curled up) takes no damage. BeHit is called all the same,
    // because he may strike back.
    const bool isInVain = zombie.IsOutOfReach();
    // A forced kill takes all the health that is left.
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
    // BeHit itself makes headshots stronger, so the number must do the same.
    loss.Show(isHead && !isForcedDead ? dealt * ZombieBase::HeadShotModifer : dealt, type, place);
    // Headshots and quests only count for the user's own player and his hologram (IsRelatingToMain).
    if (!part || !launch->player->IsRelatingToMain()) return;
    if (isHead) ZombieTally::HeadShot(launch->player, zombie);
    if (!zombie.isDead()) return;
    if (Has(PartGroups::Arms, part->part)) ZombieTally::Daily(DailyQuestType::KillZombieArm);
    if (Has(PartGroups::Legs, part->part)) ZombieTally::Daily(DailyQuestType::KillZombieLeg);
}

// Ties the body of an enemy whom the arrow has killed to the arrow.
void StaticBowArrow::Drag(ZombieBase& zombie, const ZombiePartDetectOnHit* part) {
    constexpr float kImmune = 1;  // seconds after each kill in which nobody can hurt the player
    Sound(CLIP_IMPACT_ZOMBIE);
    _arrowImpactZombieEffect->Play();
    zombie.MakeRagdoll(/*force=*/{}, /*pointHit=*/{});
    ++sideDamageMultiplier;  // each kill makes the arrow's last hit and its shocks stronger
    launch->player->Immortal(kImmune);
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

// The arrow pulls the bodies after it, one behind the other. It lets go of each after some metres, because it
// may fly on far beyond the last houses, and the bodies have to stay in the battle's place.
void StaticBowArrow::DragAlong() {
    constexpr float kBehind = 0.3f, kApart = 0.1f, kFarthest = 7;  // metres
    float behind = kBehind;
    for (Dragged& dragged : draggedZombies) {
        const bool isFar = Distance(dragged.from, Position()) > kFarthest;
        if (dragged.dragger && (isFar || !dragged.zombie)) {
            std::exchange(dragged.dragger, nullptr)->Destroy();
            // The body falls down where it is, and does not fly on.
            if (dragged.zombie)
                for (const auto& limb : dragged.zombie->Object().GetAllBelow<RigidBody>())
                    if (!limb->IsKinematic()) limb->SetVelocity({});
        }
        if (dragged.dragger)
            dragged.dragger->SetPosition(AboveGround(Position() - Object().Forward() * behind));
        behind += kApart;
    }
}

// Slows the game down after a kill, and lets it speed up again. As long as the player holds the trigger, the
// game stays a little slower than usual. When he lets go, the slow motion ends.
void StaticBowArrow::SlowDown() {
    constexpr float kStaysBelow = 0.67f;  // a part of the curve's last value
    const auto& keys = _timeScaleOverTime.Keys();
    const float from = keys.front().value, to = keys.back().value * kStaysBelow;
    Sound(CLIP_DRAG, /*pitch=*/0.7f / from);  // slow motion lowers the pitch, and 0.7 is left
    slowing.Kill();
    slowing = Tween::Run(Object(), _timeScaleOverTime.Length(), [=, this](float t) {
        const float scale = Lerp(from, to, t);
        slowMotion.Set(scale);
        // In the slow time the arrow itself starts slowly, too, and then gets faster. It has its usual speed
        // when the game runs at half speed.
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

// ---- The end of the flight: the arrow sticks in an enemy or in a thing

void StaticBowArrow::StabIntoZombiePart(ZombieBase& zombie, ZombiePartDetectOnHit* part) {
    stopped = true;
    stuckIn = zombie;
    zombie.stabbedByStaticBowArrow = true;
    zombie.OnZombieDestroyed.Add(this, &StaticBowArrow::DetachParent);
    // From now on OnLateFrame moves the arrow with this part.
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
    EndFlight(StaticBowRide::Return::Jump);  // the view is back at the player at once
}

// Ends the slow motion and the ride of the view, and sends the energy of the enemies back to the bow.
void StaticBowArrow::EndFlight(StaticBowRide::Return how) {
    LetTimeRun();
    _arrowTrailBEffect->Stop();
    GatherBonusEnergy();
    const bool wasHeld = std::exchange(isHeld, false);
    if (wasHeld && staticBowGun && staticBowGun->Ride().IsRiding())
        staticBowGun->Ride().ResetCamera(Gun(), how);
}

// Called when the enemy in whom the arrow sticks is removed. The arrow falls down.
void StaticBowArrow::DetachParent() {
    holder = nullptr;
    SetFree(/*falls=*/true);
}

// ---- Energy

// Sends the energy of each enemy whom the arrow has taken along back to the bow.
void StaticBowArrow::GatherBonusEnergy() {
    constexpr float kBackAt = 2.8f;          // seconds after the shot at which the energy reaches the bow
    constexpr float kShortestFlight = 0.4f;  // seconds
    if (!StaticBowHelper::CurrentLevelRecord().bonusCharge) return;
    for (int i = 0; i < static_cast<int>(draggedZombies.size()); ++i)
        FiredItem::Send<StaticBowBonusEnergy>(Gun(), _arrowBonusEnergy, _arrowFillStart->Position(), shot,
                                              staticBowGun, i, std::max(kBackAt - lifetime, kShortestFlight));
}

void StaticBowBonusEnergy::Init(const FiredShot& fired, const Ref<StaticBowGun>& bow, int number,
                                float flight) {
    FiredItem::Init(fired);
    staticBowGun = bow;
    index = number;
    seconds = flight;
}

// The energy first hovers where it has started, and then shoots to the muzzle.
Routine<> StaticBowBonusEnergy::Live() {
    constexpr float kBetweenStarts = 0.1f, kFadeTime = 0.5f;  // seconds
    constexpr float kRise = 0.15f, kWobble = 0.2f;            // parts of the way's length
    co_await Seconds(kBetweenStarts * static_cast<float>(index));
    glow->Play();
    const Vec3 start = Position();
    const float length = Distance(start, launch->player->Position());
    for (float age = 0; age < seconds; age += Time::Delta()) {
        // `swing` is largest in the middle of the way, and 0 at both ends.
        const float t = age / seconds, swing = length * std::sqrt(std::sin(std::numbers::pi_v<float> * t));
        // A smooth wobble from -0.5 to 0.5, which differs for each axis and each ball of energy.
        const auto noise = [&](float row) {
            return PerlinNoise(row, static_cast<float>(index) + Time::Now()) - 0.5f;
        };
        const Vec3 next = Lerp(start, Gun().OBFire().Position(), std::pow(t, 8.0f)) +
                          Vec3::Up() * (kRise * swing) +
                          Vec3{noise(1), noise(2), noise(3)} * (kWobble * swing);
        if (next != Position()) SetTurn(Rotation::Look(next - Position()));
        SetPosition(next);
        co_await NextFrame();
    }
    if (staticBowGun) staticBowGun->TakeBonusEnergy();
    glow->Stop();
    co_await Seconds(kFadeTime);
}

}  // namespace Orvale
