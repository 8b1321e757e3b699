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

// Hands the contacts of a child's trigger to the thrown object.
class ZombieThrowHelper : public engine::Component {
    DESCRIBED(engine::Component)
    void OnTriggerEnter(engine::Collider& other) override {
        Object().GetAbove<OBThrowByZombie>()->Touch(other);
    }
};
DESCRIBE(ZombieThrowHelper)

namespace {

engine::PerRun<OBThrowByZombie::List> thrownObjects, flyingObjects;

// It rises, keeps its height, and falls.
struct Arc {
    float timeUp, timeStill, timeDown, height;

    float HeightAt(float time, float from, float to) const {
        if (time < timeUp) return from + height * time / timeUp;
        const float falling = timeDown > 0 ? engine::Clamp01((time - timeUp - timeStill) / timeDown) : 1;
        return engine::Lerp(from + height, to, Eased(Ease::InSine, falling));
    }
};

}  // namespace

OBThrowByZombie::List& OBThrowByZombie::obthrows() { return *thrownObjects; }
OBThrowByZombie::List& OBThrowByZombie::CurActivated() { return *flyingObjects; }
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
    const auto own = Get<engine::RigidBody>();
    return own ? own : obThrow->Get<engine::RigidBody>();
}

void OBThrowByZombie::KillTweens() {
    for (Tween& tween : std::exchange(tweens, {})) tween.Kill();
}

// ---- In the hand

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
    if (const float least = RandomAmplitudeMove - 1; RandomAmplitudeMove != -1)
        for (float* axis : {&originMoveVec.x, &originMoveVec.y, &originMoveVec.z})
            *axis = least + Random::Range(0.0f, least);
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

void OBThrowByZombie::Fly(Vec3 fromPoint, Vec3 toPoint) {
    const Vec3 way = toPoint - fromPoint, landing = toPoint - Vec3::Up() * amouttYDown;
    const float timeThrow = std::max(way.Length() / (Object().LocalScale().x >= 5 ? 2 * speed : speed),
                                     engine::Time::PhysicsStep());
    const float timeFactor = isUnbreakable ? 0.5f : 1, time = timeThrow * timeFactor;

    Arc arc{0.2f * timeThrow, 0, 0, amountY};
    if (IsOneOf(type, {ObjectThrowType::Container, ObjectThrowType::Stone}))
        arc = {0.25f * timeThrow, 0.25f * timeThrow, 0, way.Length() * amountY / 50};
    else if (-way.y < 2.5f)
        arc = {0.35f * timeThrow, 0, 0, 0.1f * way.Flat().Length() + way.y + amountY};
    arc = {arc.timeUp * timeFactor, arc.timeStill, (timeThrow - arc.timeUp - arc.timeStill) * timeFactor,
           arc.height * timeFactor};

    const Vec3 rest = obThrow->LocalPosition();
    const Vec3 side = Object().DirectionToLocal(Cross(useXLeft ? Vec3::Up() : -Vec3::Up(), way).Normalized());
    const auto fly = [=, this](float t) {
        SetPosition(Lerp(fromPoint, toPoint, t));
        if (useXAxis)
            obThrow->SetLocalPosition(rest + side * (xAxisCurve.At(t * timeFactor) * xAmountMul));
        else if (!useDOJump)
            obThrow->SetPosition(obThrow->Position().Flat() +
                                 Vec3::Up() * arc.HeightAt(t * time, fromPoint.y, landing.y));
    };
    tweens.push_back(Tween::Run(*this, time, fly).Ease(Ease::Linear).OnEnd([this] { ReachPlayer(); }));
    if (useXAxis) return;
    if (useDOJump) {
        const float power = jumpPower + (model == ZombieModel::Queen2024 ? RandomFrequenMove - 1 : 0);
        tweens.push_back(Tween::Jump(*obThrow, landing, power, 1, time).Ease(Ease::Linear));
    }
    tweens.push_back(Tween::TurnAngles(*obThrow, {0, Random::Value() * 720, 0}, time).Ease(Ease::Linear));
}

void OBThrowByZombie::ShowMarker() {
    DespawnLastWeakpoint();
    engine::SpawnPool& pool = *ZombiePoolManager::Instance()->Pool;
    _weakpoint = pool.Spawn(_baseWeakpoint)->Get<WeakpointUI>();
    _weakpoint->Init(nullptr, ZombiePart::Stone, pool);
    _weakpoint->Object().SetParent(customWeakpointParent ? customWeakpointParent.Get() : &Object());
    _weakpoint->Object().SetLocalScale(Vec3::One() * _weakpointScale);
}

void OBThrowByZombie::DespawnLastWeakpoint() {
    if (const auto marker = std::exchange(_weakpoint, nullptr))
        ZombiePoolManager::Instance()->Pool->GiveBack(marker->Object());
}

void OBThrowByZombie::OnFrame() {
    if (!isActive || !HasThrown) return;
    if (zombie && zombie->IsBoss()) speedTweener = zombie->animSpeed;
    for (Tween& tween : tweens) tween.Speed(speedTweener);
    IEnemyTarget* target = Target();
    if (markpoint) {
        markpoint->SetPosition(fast->colliderNodes.front().GetWorldCenter());
        if (target && target->IsMain() && target->mainCamera)
            markpoint->SetTurn(engine::Rotation::Look(target->mainCamera->Object().Forward()));
    }
    if (_weakpoint) _weakpoint->SetPosition(posEffect->Position());
    if (_useTrueDistance && target &&
        Distance(obThrow->Position(), targetObject->Position()) < _minDistanceToReach)
        ReachPlayer();
}

void OBThrowByZombie::OnLateFrame() {
    const float whole = Distance(cacheFromPoint, cacheToPoint);
    if (RandomAmplitudeMove == -1 || !HasThrown || whole <= 0) return;
    const float progress = engine::Clamp01((whole - Distance(obThrow->Position(), cacheToPoint) - 2) / whole);
    subObThrow->SetLocalPosition(originMoveVec.Flat() * (std::sin(RandomFrequenMove * engine::Time::Now()) *
                                                         RandomAffectedCurve.At(progress)));
}

Vec3 OBThrowByZombie::RandomPos(Vec3 target, const engine::SceneObject& arena) {
    const auto ahead = static_cast<float>(Random::Range(0, 3));
    const auto aside = static_cast<float>(Random::Range(-2, 3));
    return target + (arena.Forward() * ahead + arena.Right() * aside) * 0.5f;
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
    if (!cankill || isUnbreakable || death) return;

    GuiManager::instance()->ShowDamage(damage, damageType, pointHitFast, false, false,
                                       target ? target : this);
    currentHealth -= damage;
    if (Destroyed())
        death = engine::Timer::After(
            0, [this] { OBDead(); }, this);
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
    const auto blocker =
        other.Object().Tag() == DDefine::ZombieObjectBlockerTag ? other.Get<ZombieObjectBlocker>() : nullptr;
    if (blocker && blocker->Type == ZombieObjectBlocker::BlockerType::Destroy && blocker->IsHit(Position()))
        Behit(Position(), 10000, DamageType::Normal, nullptr, false);
}

// ---- Its end

void OBThrowByZombie::ReachPlayer() {
    if (isDead || death || std::exchange(reach, true)) return;
    if (const auto obstacle = zombie ? zombie->curObs : nullptr; !obstacle)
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
    target->BeHit(damage, model, zombie.Get(), false, cankill ? this : nullptr);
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
    reach ? marker->Disappear() : marker->Break();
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
    constexpr float kFar = 6;  // nearer, it would tumble before the eye and make the picture flash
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
    if (const engine::TemplateRef original = std::exchange(_baseDestroyFx, nullptr))
        OnDestroyFxShow(*ZombiePoolManager::Instance()->Pool->Spawn(original, obThrow->Position()),
                        lastPointBeHit == Vec3{} ? posEffect->Position() : lastPointBeHit);
    if (const auto effect = _baseDestroyFxStr.empty() ? nullptr : pool.SpawnEff(_baseDestroyFxStr))
        effect->SetPosition(obThrow->Position());
    if (const auto splash = nameEffectDestroyed.empty() || AutoDetectCountry::IsKR()
                                ? nullptr
                                : pool.SpawnEff(nameEffectDestroyed)) {
        splash->SetPosition(posEffect->Position());
        splash->SetLocalScale(Object().Scale());
    }
}

void OBThrowByZombie::DestroyByPhysic() {
    const auto body = Body();
    if (!Target() || !body) return;
    Object().SetParent(&ZombiePoolManager::Instance()->Object());
    body->SetKinematic(false);
    const bool wasShot = lastPointBeHit != Vec3{};
    const Vec3 point = wasShot ? lastPointBeHit : Position();
    body->ApplyForceAt(point,
                       (point - targetObject->Position()).Normalized() * (wasShot ? forceDrop : forceDrop2));
}

void OBThrowByZombie::PlayDeathSound() {
    SoundManager& sounds = *SoundManager::instance();
    if (model == ZombieModel::Rocky2022)
        sounds.PlayAudio2D(EffectID::Rock_Breaking);
    else if (model == ZombieModel::Sailor2022)
        sounds.PlayAudio2D(EffectID::Barrel_Explosion);
    else if (reach && zombie && zombie->IsBoss())
        type == ObjectThrowType::Poison ? void(sounds.PlayAudio2D("Sound/Crawler/Splash2"))
                                        : BossFrame::SoundBlow();
}

}  // namespace Orvale
