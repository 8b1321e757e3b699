#include "zombies/ob_throw_by_zombie.h"

#include <algorithm>

#include "battle/fast_collider.h"
#include "battle/props/obstacle_base.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"
#include "engine/render/visual.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "guns/card_equipment_behavior.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "skills/frame/zombie_object_blocker.h"
#include "terms/damage_type.h"
#include "terms/effect_id.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/weakpoint_ui.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Ease, engine::Random, engine::Tween, engine::Vec3;

DESCRIBE(OBThrowByZombie, type, obThrow, subObThrow, posEffect, customWeakpointParent, resetObjects,
         _baseWeakpoint, _weakpointScale, nameEffectDestroyed, vectorOffset_Target, amountY, amouttYDown,
         speed, forceDrop, forceDrop2, _useTrueDistance, _minDistanceToReach, useXAxis, useXLeft, xAmountMul,
         xAxisCurve, useDOJump, jumpPower, RandomAmplitudeMove, RandomFrequenMove, RandomAffectedCurve)

// Stands on a child of a thrown thing that has a trigger, and reports what the trigger touches.
class ZombieThrowHelper : public engine::Component {
    DESCRIBED(engine::Component)
    void OnTriggerEnter(engine::Collider& other) override {
        Object().GetAbove<OBThrowByZombie>()->Touch(other);
    }
};
DESCRIBE(ZombieThrowHelper)

namespace {

engine::PerRun<OBThrowByZombie::List> allThings, flyingThings;

constexpr float kNoWobble = -1;  // a value of RandomAmplitudeMove

// The flight of a thing in three parts: it rises, keeps its height, and falls.
struct Arc {
    float timeUp, timeStill, timeDown;  // seconds of each part
    float height;                       // metres above the start

    // The height after `time` seconds of a flight from the height `from` to the height `to`.
    float HeightAt(float time, float from, float to) const {
        if (time < timeUp) return from + height * time / timeUp;
        const float falling = timeDown > 0 ? engine::Clamp01((time - timeUp - timeStill) / timeDown) : 1;
        return engine::Lerp(from + height, to, Eased(Ease::InSine, falling));
    }
};

// The arc of a flight along `way` that takes so many seconds. The numbers only shape its look. A larger
// `amountY` makes the arc higher: for heavy things by a share of the distance, for others by so many metres.
Arc UsualArc(OBThrowByZombie::ObjectThrowType type, Vec3 way, float amountY, float seconds) {
    using enum OBThrowByZombie::ObjectThrowType;
    constexpr float kSteep = 2.5f;  // metres; throws that go farther down keep the arc of the next line
    Arc arc{.timeUp = 0.2f * seconds, .timeStill = 0, .timeDown = 0, .height = amountY};
    if (IsOneOf(type, {Container, Stone}))
        arc = {0.25f * seconds, 0.25f * seconds, 0, way.Length() * amountY / 50};
    else if (-way.y < kSteep)
        arc = {0.35f * seconds, 0, 0, 0.1f * way.Flat().Length() + way.y + amountY};
    arc.timeDown = seconds - arc.timeUp - arc.timeStill;
    return arc;
}

}  // namespace

OBThrowByZombie::List& OBThrowByZombie::obthrows() { return *allThings; }
OBThrowByZombie::List& OBThrowByZombie::CurActivated() { return *flyingThings; }

// The colliders of this enemy's things that are in the air, at which the player can aim.
std::vector<engine::Ref<FastCollider>> OBThrowByZombie::InFlightOf(const ZombieBase& thrower) {
    std::vector<engine::Ref<FastCollider>> colliders;
    for (const auto& thrown : CurActivated())
        if (thrown->zombie == &thrower) colliders.push_back(thrown->fast);
    return colliders;
}

void OBThrowByZombie::OnCreate() {
    cacheStartPos = obThrow->LocalPosition();
    cacheStartRot = obThrow->LocalTurn();
    cacheObThrowScale = obThrow->LocalScale();
    for (const auto& piece : resetObjects) resetObjectPositions.push_back(piece->LocalPosition());
    fast = obThrow->Get<FastCollider>();
    if (!fast) fast = subObThrow->Get<FastCollider>();
    if (!posEffect) posEffect = obThrow;
    markpoint = Find("markpoint");
    if (markpoint) markpoint->SetActive(false);
    obthrows().push_back(this);
}

void OBThrowByZombie::OnDestroy() {
    for (List* list : {&obthrows(), &CurActivated()})
        std::erase_if(*list, [this](const auto& each) { return !each || each == this; });
}

engine::Ref<engine::RigidBody> OBThrowByZombie::Body() const {
    const auto bodyHere = Get<engine::RigidBody>();
    return bodyHere ? bodyHere : obThrow->Get<engine::RigidBody>();
}

void OBThrowByZombie::KillTweens() {
    for (Tween& tween : std::exchange(tweens, {})) tween.Kill();
}

// ---- In the hand of the thrower

void OBThrowByZombie::PutInto(engine::SceneObject& hand) {
    Object().SetParent(&hand);
    Object().SetLocalPosition({});
    Object().SetLocalTurn({});
}

void OBThrowByZombie::Create(ZombieBase& attacker, double health, bool unbreakable,
                             const engine::Ref<engine::Material>& mat) {
    Object().SetActive(true);
    KillTweens();
    death.Dispose();
    std::erase(CurActivated(), engine::Ref(this));
    if (mat) posEffect->Get<engine::Visual>()->SetMaterial(mat);
    if (RandomAmplitudeMove != kNoWobble) {
        // Along each axis, the thing wobbles by a random distance between `least` and twice as many metres.
        const float least = RandomAmplitudeMove - 1;
        for (float* axis : {&originMoveVec.x, &originMoveVec.y, &originMoveVec.z})
            *axis = least + Random::Range(0.0f, least);
    }
    for (std::size_t i = 0; i < resetObjects.size(); ++i)
        resetObjects[i]->SetLocalPosition(resetObjectPositions[i]);
    if (const auto body = Body()) body->SetKinematic(true);
    obThrow->SetLocalPosition(cacheStartPos);
    obThrow->SetLocalTurn(cacheStartRot);

    zombie = attacker;
    model = ZombieModel{attacker.zombieConfig->zombieType};
    damage = attacker.damage;
    this->health = currentHealth = health;
    isUnbreakable = unbreakable;
    isActive = true;
    HasThrown = isDead = cankill = reach = false;
    lastPointBeHit = {};
    fast->isActive = false;
    if (markpoint) markpoint->SetActive(false);
}

void OBThrowByZombie::Drop() {
    Object().SetParent(&ZombiePoolManager::Instance()->Object());
    const auto body = Body();
    if (!body) return;
    body->SetKinematic(false);
    body->ApplyForceAt(Position(), Object().Forward() * forceDrop);
}

// ---- In the air

void OBThrowByZombie::ZombieThrow(IEnemyTarget* playerController) {
    player = playerController;
    targetObject = player ? &player->GetTransform() : nullptr;
    HasThrown = isActive = fast->isActive = true;
    isDead = false;
    if (markpoint) markpoint->SetActive(true);
}

void OBThrowByZombie::ZombieThrow(IEnemyTarget* playerController, Vec3 fromPoint, Vec3 toPoint,
                                  const Manner& manner) {
    ZombieThrow(playerController);
    KillTweens();
    cankill = true;
    numSmallStone = manner.numSmallStone;
    cacheFromPoint = fromPoint;
    cacheToPoint = toPoint;
    Object().SetParent(&ZombiePoolManager::Instance()->Object());
    SetPosition(fromPoint);
    obThrow->SetLocalTurn(cacheStartRot);
    obThrow->SetLocalScale(cacheObThrowScale * (manner.randomScale ? Random::Range(0.6f, 1.0f) : 1));
    Fly(fromPoint, toPoint + vectorOffset_Target + (useDOJump ? Vec3{} : obThrow->LocalPosition()));
    if (manner.showUI && _baseWeakpoint) ShowMarker();
    if (!IsOneOf(engine::Ref(this), CurActivated())) CurActivated().push_back(this);
}

// Tweens move this object straight to the goal. Meanwhile its child `obThrow` rises and falls, or swerves to
// the side.
void OBThrowByZombie::Fly(Vec3 fromPoint, Vec3 toPoint) {
    constexpr float kHuge = 5;  // times the usual size; such things fly twice as fast
    const Vec3 way = toPoint - fromPoint, landing = toPoint - Vec3::Up() * amouttYDown;
    const float metresPerSecond = Object().LocalScale().x >= kHuge ? 2 * speed : speed;
    const float usualTime = std::max(way.Length() / metresPerSecond, engine::Time::PhysicsStep());

    // Things that can't be shot down fly in half the time and half as high. The part in which they keep their
    // height is not shortened.
    const float timeFactor = isUnbreakable ? 0.5f : 1, time = usualTime * timeFactor;
    Arc arc = UsualArc(type, way, amountY, usualTime);
    arc.timeUp *= timeFactor;
    arc.timeDown *= timeFactor;
    arc.height *= timeFactor;

    const Vec3 rest = obThrow->LocalPosition();  // the place of the child before the flight
    const Vec3 side = Object().DirectionToLocal(Cross(useXLeft ? Vec3::Up() : -Vec3::Up(), way).Normalized());
    const auto fly = [=, this](float t) {
        SetPosition(Lerp(fromPoint, toPoint, t));
        // Things that can't be shot down only go through the first half of the curve.
        if (useXAxis)
            obThrow->SetLocalPosition(rest + side * (xAxisCurve.At(t * timeFactor) * xAmountMul));
        else if (!useDOJump)
            obThrow->SetPosition(obThrow->Position().Flat() +
                                 Vec3::Up() * arc.HeightAt(t * time, fromPoint.y, landing.y));
    };
    tweens.push_back(Tween::Run(*this, time, fly).Ease(Ease::Linear).OnEnd([this] { ReachPlayer(); }));
    if (useXAxis) return;
    if (useDOJump) {
        // The queen's blood balls fly higher the faster they wobble.
        const float power = jumpPower + (model == ZombieModel::Queen2024 ? RandomFrequenMove - 1 : 0);
        tweens.push_back(Tween::Jump(*obThrow, landing, power, /*jumps=*/1, time).Ease(Ease::Linear));
    }
    const Vec3 spin{0, Random::Value() * 720, 0};  // degrees; up to two turns
    tweens.push_back(Tween::TurnAngles(*obThrow, spin, time).Ease(Ease::Linear));
}

void OBThrowByZombie::ShowMarker() {
    DespawnLastWeakpoint();
    engine::SpawnPool& pool = *ZombiePoolManager::Instance()->Pool;
    _weakpoint = pool.Spawn(_baseWeakpoint)->Get<WeakpointUI>();
    _weakpoint->Init(/*zombie=*/nullptr, ZombiePart::Stone, pool);
    _weakpoint->Object().SetParent(customWeakpointParent ? customWeakpointParent.Get() : &Object());
    _weakpoint->Object().SetLocalScale(Vec3::One() * _weakpointScale);
}

void OBThrowByZombie::DespawnLastWeakpoint() {
    const auto marker = std::exchange(_weakpoint, nullptr);
    if (marker) ZombiePoolManager::Instance()->Pool->GiveBack(marker->Object());
}

void OBThrowByZombie::OnFrame() {
    if (!isActive || !HasThrown) return;
    // Whatever slows a boss also slows the things that he has thrown.
    if (zombie && zombie->IsBoss()) speedTweener = zombie->animSpeed;
    for (Tween& tween : tweens) tween.Speed(speedTweener);
    IEnemyTarget* target = Target();
    if (markpoint) {
        markpoint->SetPosition(fast->colliderNodes.front().GetWorldCenter());
        if (target && target->IsMain() && target->mainCamera)
            markpoint->SetTurn(engine::Rotation::Look(target->mainCamera->Object().Forward()));
    }
    if (_weakpoint) _weakpoint->SetPosition(posEffect->Position());
    const bool isNear = _useTrueDistance && target &&
                        Distance(obThrow->Position(), targetObject->Position()) < _minDistanceToReach;
    if (isNear) ReachPlayer();
}

// Lets the thing wobble along the ground. In the first two metres of the flight, it keeps the wobble of the
// start.
void OBThrowByZombie::OnLateFrame() {
    constexpr float kSteady = 2;  // metres
    const float whole = Distance(cacheFromPoint, cacheToPoint);
    if (RandomAmplitudeMove == kNoWobble || !HasThrown || whole <= 0) return;
    const float left = Distance(obThrow->Position(), cacheToPoint);
    const float progress = engine::Clamp01((whole - left - kSteady) / whole);
    const float swing = std::sin(RandomFrequenMove * engine::Time::Now());
    subObThrow->SetLocalPosition(originMoveVec.Flat() * (swing * RandomAffectedCurve.At(progress)));
}

// A random place up to one metre ahead of the target and one metre to the side, in steps of half a metre.
Vec3 OBThrowByZombie::RandomPos(Vec3 target, const engine::SceneObject& arena) {
    constexpr float kStep = 0.5f;  // metres
    const auto stepsAhead = static_cast<float>(Random::Range(0, 3));
    const auto stepsAside = static_cast<float>(Random::Range(-2, 3));
    return target + (arena.Forward() * stepsAhead + arena.Right() * stepsAside) * kStep;
}

// ---- Hit

void OBThrowByZombie::Behit(Vec3 pointHitFast, double damage, DamageType damageType, IShowDmgTarget* target,
                            bool powerFirstBullet) {
    if (!isActive) return;
    if (powerFirstBullet) {
        damage = GameHub::instance()->player->cardEquipment->TriggerPowerFirstBullet(damage, this);
        damageType = DamageType::DeathRose;
    }
    lastPointBeHit = pointHitFast;
    ShowHit(pointHitFast);
    if (!cankill || isUnbreakable || death) return;  // `death`: the thing ends in the next frame

    GuiManager::instance()->ShowDamage(damage, damageType, pointHitFast, /*toxic=*/false, /*recover=*/false,
                                       target ? target : this);
    currentHealth -= damage;
    constexpr float kNextFrame = 0;
    if (Destroyed())
        death = engine::Timer::After(
            kNextFrame, [this] { OBDead(); }, this);
    if (_weakpoint) _weakpoint->ShowWear(health - currentHealth, health);
}

void OBThrowByZombie::ShowHit(Vec3 point) {
    const auto& effects = ParticleEffects::instance();
    if (!effects || !IsOneOf(type, {ObjectThrowType::Container, ObjectThrowType::Stone})) return;
    EnvHitEff& effect = *(type == ObjectThrowType::Container ? effects->effBulletHitShield
                          : isUnbreakable                    ? effects->effBulletHitWall_Metal_Far
                                                             : effects->effBulletHitWall_01);
    effect.SetPosition(point);
    effect.Emit();
}

void OBThrowByZombie::Touch(engine::Collider& other) {
    constexpr double kLethal = 10000;  // damage
    const auto blocker =
        other.Object().Tag() == DDefine::ZombieObjectBlockerTag ? other.Get<ZombieObjectBlocker>() : nullptr;
    if (blocker && blocker->Type == ZombieObjectBlocker::BlockerType::Destroy && blocker->IsHit(Position()))
        Behit(Position(), kLethal, DamageType::Normal, /*target=*/nullptr, /*powerFirstBullet=*/false);
}

// ---- The end of a throw
//
// There are several ends. ReachPlayer and a lethal shot call OBDead. It calls DeadImmediate for a thing that
// flew, which then bursts or is knocked away. A thing that was destroyed in the hand only tells its thrower.
// End does what all ends have in common.

void OBThrowByZombie::ReachPlayer() {
    if (isDead || death || reach) return;
    reach = true;
    // An enemy who stands before an obstacle throws at it, and not at the player.
    const auto obstacle = zombie ? zombie->curObs : nullptr;
    if (!obstacle)
        HurtTarget();
    else if (obstacle->IsStanding())
        obstacle->AttackByZombie(damage);
    else
        zombie->curObs = nullptr;
    OBDead();
}

void OBThrowByZombie::ReachPlayerAndMakeDamage() {
    HurtTarget();
    reach = true;
    End();
    OnDead(*this);
}

void OBThrowByZombie::HurtTarget() {
    IEnemyTarget* target = Target();
    if (!target) return;
    target->BeHit(damage, model, zombie.Get(), /*isIgnoreArmor=*/false, cankill ? this : nullptr);
    if (type == ObjectThrowType::Stone && model == ZombieModel::RockyRaidboss &&
        GameHub::instance()->missiontype() == MissionType::RaidBoss)
        EffectPoolManager::instance()->SpawnFx(EffectID::RB_PlayerRockHit, nullptr, Position());
    OnHitTarget(*this);
}

void OBThrowByZombie::End() {
    isActive = false;
    isDead = true;
    death.Dispose();
    std::erase(CurActivated(), engine::Ref(this));
    if (markpoint) markpoint->SetActive(false);
    if (const auto& effects = ParticleEffects::instance()) effects->ResetEnvHitEff();
    BreakMarker();
}

void OBThrowByZombie::BreakMarker() {
    const auto marker = std::exchange(_weakpoint, nullptr);
    if (!marker) return;
    marker->Object().SetParent(&ZombiePoolManager::Instance()->Pool->Object());
    if (reach)
        marker->Disappear();
    else
        marker->Break();
}

void OBThrowByZombie::OBDead() {
    if (isActive && !reach && numSmallStone > 0) OnSplit(*this, numSmallStone);
    End();
    if (cankill)
        DeadImmediate();
    else if (zombie)
        zombie->OnWeaponCancel();
    PlayDeathSound();
    OnDead(*this);
}

void OBThrowByZombie::OBDead2() {
    End();
    PlayDeathSound();
    OnDead(*this);
}

void OBThrowByZombie::DeadImmediate() {
    End();
    KillTweens();
    // Containers are knocked away, but not close to the player. There they would tumble in front of his eyes
    // and make the picture flash.
    constexpr float kFar = 6;  // metres
    const bool isFar = !targetObject || Distance(obThrow->Position(), targetObject->Position()) > kFar;
    if (type == ObjectThrowType::Container && isFar) {
        DestroyByPhysic();
    } else {
        if (Object().IsActive()) ShowDestruction();
        Object().SetActive(false);
    }
    if (fast) fast->isActive = false;
    OnDead(*this);
}

void OBThrowByZombie::ShowDestruction() {
    EffectPoolManager& pool = *EffectPoolManager::instance();
    const bool wasShot = lastPointBeHit != Vec3{};
    const engine::TemplateRef ownEffect = std::exchange(_baseDestroyFx, nullptr);
    if (ownEffect)
        OnDestroyFxShow(*ZombiePoolManager::Instance()->Pool->Spawn(ownEffect, obThrow->Position()),
                        wasShot ? lastPointBeHit : posEffect->Position());
    if (!_baseDestroyFxStr.empty()) {
        const auto effect = pool.SpawnEff(_baseDestroyFxStr);
        if (effect) effect->SetPosition(obThrow->Position());
    }
    // The last effect can show blood, which the game doesn't show in Korea.
    if (nameEffectDestroyed.empty() || AutoDetectCountry::IsKR()) return;
    const auto splash = pool.SpawnEff(nameEffectDestroyed);
    if (!splash) return;
    splash->SetPosition(posEffect->Position());
    splash->SetLocalScale(Object().Scale());
}

void OBThrowByZombie::DestroyByPhysic() {
    const auto body = Body();
    if (!Target() || !body) return;
    Object().SetParent(&ZombiePoolManager::Instance()->Object());
    body->SetKinematic(false);
    const bool wasShot = lastPointBeHit != Vec3{};
    const Vec3 point = wasShot ? lastPointBeHit : Position();
    const Vec3 awayFromPlayer = (point - targetObject->Position()).Normalized();
    body->ApplyForceAt(point, awayFromPlayer * (wasShot ? forceDrop : forceDrop2));
}

void OBThrowByZombie::PlayDeathSound() {
    SoundManager& sounds = *SoundManager::instance();
    if (model == ZombieModel::Rocky2022) {
        sounds.PlayAudio2D(EffectID::Rock_Breaking);
    } else if (model == ZombieModel::Sailor2022) {
        sounds.PlayAudio2D(EffectID::Barrel_Explosion);
    } else if (reach && zombie && zombie->IsBoss()) {
        if (type == ObjectThrowType::Poison)
            sounds.PlayAudio2D("Sound/Crawler/Splash2");
        else
            BossFrame::SoundBlow();
    }
}

}  // namespace Orvale
