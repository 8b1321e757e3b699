#include "battle/level/victim.h"
#include "battle/props/obstacle_base.h"
#include "core/global_layers_mask.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "player/i_enemy_target.h"
#include "zombies/body/eyes.h"
#include "zombies/body/zombie_sound_palette.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Time, engine::Vec3;

namespace {

// One of the attacks from the first to the last, at random.
AnimAttackType AnyAttack(AnimAttackType first, AnimAttackType last) {
    return AnimAttackType{engine::Random::Range(engine::Index(first), engine::Index(last) + 1)};
}

// An attack with an arm that the enemy still has, or else a bite.
AnimAttackType AttackByArms(const ZombieBase& zombie) {
    using enum AnimAttackType;  // the two attacks of the left arm come before those of the right arm
    if (zombie.CanAttackByStick()) return RightHandStick;
    const bool hasLeft = zombie.curLArmHP > 0, hasRight = zombie.curRArmHP > 0;
    if (!hasLeft && !hasRight) return Bite;
    return AnyAttack(hasLeft ? LeftHandDown : RightHandDown, hasRight ? RightHandUp : LeftHandUp);
}

// Enemies who crawl have one attack for each arm. Here LeftHandDown stands for the left arm, and LeftHandUp,
// in spite of its name, for the right arm.
AnimAttackType CrawlersAttack(const ZombieBase& zombie) {
    using enum AnimAttackType;
    if (zombie.curLArmHP <= 0) return LeftHandUp;
    if (zombie.curRArmHP <= 0) return LeftHandDown;
    return AnyAttack(LeftHandDown, LeftHandUp);
}

AnimAttackType ClassicAttack(const ZombieBase& zombie) {
    using enum AnimAttackType;
    using Style = ZombieStateManager::Style;
    switch (zombie.stateManager->style) {
        case Style::Walk:
            return AttackByArms(zombie);
        case Style::Crawl:
            return CrawlersAttack(zombie);
        case Style::Boss:
            return AnyAttack(LeftHandDown, LeftHandUp);
        case Style::Butcher:
            return AnyAttack(Knife1, Knife2);
        case Style::Dog:
        case Style::Boomer:
        case Style::Toad:
            return DogBite;
        case Style::Scientist:
            return AnyAttack(Gun2, Throw_Poison);
        case Style::Athlete:
            return zombie.rushAttack ? RushAttack : AttackByArms(zombie);
        default:
            return LeftHandDown;
    }
}

}  // namespace

// ---- Attacks

void ZombieBase::Attack(const ObjectRef&, ZombieModel model) {
    attackCooldown = 1;
    hasAttackPlayer = true;
    if (stateManager) stateManager->Attack(ClassicAttack(*this));
    SoundManager::instance()->ZombieAttack(*this, model);
}

// The blow hits an obstacle in the enemy's way, else the bystander whom his script names, else his target.
void ZombieBase::AttackDone() {
    hasAttackPlayer = false;
    if (curObs && curObs->IsStanding()) {
        curObs->AttackByZombie(damage);
    } else if (curObs) {
        const engine::Ref<ObstacleBase> fallen = std::exchange(curObs, nullptr);
        fallen->RemoveFromStuckList(*this);
    } else if (curBehavior == ZombieBehavior::Attack && curVictim) {
        curVictim->DecreaseHP(damage);
    } else if (targetPlayer()) {
        OnTargetHit();
    }
}

// Once the target is dead, the enemy looks for another one.
void ZombieBase::OnTargetHit() {
    IEnemyTarget& target = *targetPlayer();
    if (!isDead()) target.BeHit(damage, ZombieModel::None, this);
    if (target.isDead()) ShuffledDestination();
}

void ZombieBase::CheckAttackSpeed() {
    if (attackTimer > 0) attackTimer -= Time::Delta();
    if (stateManager && IsReadyForAttack()) stateManager->UnLock(AnimLock::Attacking);
}

bool ZombieBase::CanAttackByStick() const {
    return zombieEquipment && zombieEquipment->HoldsStick(hasPumpkin);
}

// An enemy who has come too near steps back, so that he does not stand inside the player.
void ZombieBase::CheckNearTarget() {
    constexpr float kBackingSpeed = 2;  // metres a second
    constexpr float kTooNear = 0.9f;    // times the range of the enemy's attack
    if (!targetPlayer() || Distance(Position(), targetObject->Position()) >= kTooNear * GetAttackRange())
        return;
    const bool canStepBack = IsInBattle() && !isDead() && !IsBoss() && !beingFrozen;
    if (canStepBack && !GameHub::instance()->endBattle)
        OnNearTargetOffset(GetHorizontalDir(targetObject->Position()) *
                           (-kBackingSpeed * animSpeed * Time::Delta()));
}

// ---- Clips that the state manager of a classic enemy plays. Other enemies have none, and do nothing here.

void ZombieBase::Idle() {
    if (stateManager) stateManager->Idle();
}

void ZombieBase::Move() {
    if (stateManager) stateManager->Move();
}

void ZombieBase::Jump() {
    if (stateManager) stateManager->Jump();
}

void ZombieBase::Appear(AnimAppearType type) {
    curAppearType = type;
    if (!stateManager) return;
    stateManager->Appear(type);
    Object().SetPlace(zombieStartPos, engine::Rotation::Euler(0, zombieRotateY, 0));
}

// The clips of Throw and Buff need some type of attack, and always get LeftHandDown.
void ZombieBase::Throw() {
    if (stateManager) stateManager->Throw(AnimAttackType::LeftHandDown);
}

void ZombieBase::Buff() {
    if (stateManager) stateManager->Buff(AnimAttackType::LeftHandDown);
}

bool ZombieBase::CanThrow() {
    constexpr float kFarthest = 10;  // metres
    return CanBuff() && Distance(Position(), GetTargetPosition()) < kFarthest;
}

void ZombieBase::UnlockBeHit() {
    if (stateManager) stateManager->UnLock(AnimLock::BeHitting);
}

// At the end of a push, the enemy flinches as if he were hit on the chest.
void ZombieBase::ResetAfterPushing() {
    if (stateManager) {
        stateManager->UnLock(AnimLock::All);
        stateManager->nextState = ZombieState::None;
        stateManager->BeHit(ZombiePart::BodyUpper, AnimSkill::None, /*isExplode=*/false);
    }
    isAnimPause = stopbyobstacle = false;
}

void ZombieBase::PlayShieldAnimation(ShieldAnimation anim, float speed) {
    if (zombieEquipment && zombieEquipment->shield) zombieEquipment->PlayShieldAnimation(anim, speed);
}

bool ZombieBase::Equipped(EquipmentTypeNew type) const {
    return zombieEquipmentNew && zombieEquipmentNew->Equipped(type);
}

// ---- Speed

float ZombieBase::ClampSpeed(float speed) const {
    return std::max(minAnimSpeed, std::min(speed, maxAnimSpeed));
}

// An enemy who charges keeps his speed. The state manager gets the new speed all the same, for the clips.
void ZombieBase::SetMoveSpeed(float newSpeed) {
    if (!IsInitialized()) return;
    if (!rushAttack) moveSpeed = ClampSpeed(newSpeed);
    if (stateManager) stateManager->SetMoveSpeed(newSpeed);
    OnSpeedChanged();
}

void ZombieBase::ResetAnimationSpeed() {
    if (stateManager) stateManager->SetAnimationSpeed(1);
}

// Enemies with a loudspeaker make others faster. The eyes of a faster enemy are red.
void ZombieBase::BuffMoveSpeed(float multiplier) {
    moveSpeedBuff = multiplier;
    if (Eyes) Eyes->ShowRedEyes();
}

void ZombieBase::StopBuffMoveSpeed() {
    moveSpeedBuff = 1;
    if (Eyes) Eyes->HideRedEyes();
}

void ZombieBase::EquipmentBuffMoveSpeed(EquipmentTypeNew type) {
    if (zombieEquipmentNew) zombieEquipmentNew->EquipmentBuffMoveSpeed(type);
}

// ---- Pulled by a skill

void ZombieBase::SetMoveToPosition(Vec3 point, float speed, bool useCollision) {
    if (isDead()) return;
    speedTween.Kill();
    IsMoveToPosition = true;
    collideMovingLock = isBraking = false;
    targetPosition = point;
    moveToSpeed = speed;
    useCollideMoving = useCollision;
    Idle();
}

// The speed of the pull grows from 0 to its full value within some seconds.
void ZombieBase::SetMoveToZombie(const engine::Ref<ZombieBase>& zombie, float speed, bool useCollision) {
    constexpr float kSpeedsUp = 3;  // seconds
    targetMoveToZb = zombie;
    if (isDead() || !zombie || zombie == this || zombie->isDead()) return;
    SetMoveToPosition(zombie->Position(), /*speed=*/0, useCollision);
    speedTween = engine::Tween::Run(*this, kSpeedsUp, [this, speed](float t) {
                     moveToSpeed = speed * t;
                 }).Ease(engine::Ease::OutQuint);
}

void ZombieBase::UpdateMoveToPosition() {
    constexpr float kArrived = 0.2f;  // metres from the goal
    if (!IsMoveToPosition) return;
    if (useCollideMoving) IfCanKeepMove();
    if (!collideMovingLock) SetPosition(MoveTowards(Position(), targetPosition, moveToSpeed * Time::Delta()));
    if (Distance(Position(), targetPosition) < kArrived) StopMoveToPosition();
}

// Ends the pull if its target, another enemy, has gone. Lets this enemy wait (`collideMovingLock`) if
// somebody stands close in front of him.
void ZombieBase::IfCanKeepMove() {
    constexpr float kLooksAhead = 10;  // metres
    collideMovingLock = false;
    if (!targetMoveToZb || targetMoveToZb == this || targetMoveToZb->isDead() || !targetMoveToZb->IsLiving())
        return StopMoveToPosition();
    const Vec3 from = Position() + Vec3::Up();
    auto hits = engine::Physics::RaycastAll(from, targetPosition - Position(), kLooksAhead,
                                            GlobalLayersMask::ZombieMask);
    std::erase_if(hits, [this](const engine::RaycastHit& hit) { return hit.collider == colliderZb; });
    if (hits.empty()) return;
    const auto ahead = std::ranges::min(hits, {}, &engine::RaycastHit::distance).collider->Get<ZombieBase>();
    collideMovingLock = ahead && ahead->IsLiving() && LossyRadius > Distance(Position(), ahead->Position());
}

// At the goal, UpdateMoveToPosition calls this function in every frame. The braking must not begin anew each
// time.
void ZombieBase::StopMoveToPosition() {
    if (IsMoveToPosition && !(isBraking && speedTween.IsRunning())) StopMovePosition();
}

void ZombieBase::StopMovePosition() {
    speedTween.Kill();
    isBraking = true;
    constexpr float kBraking = 0.1f;  // seconds
    speedTween = engine::Tween::Run(*this, kBraking, [this, from = moveToSpeed](float t) {
                     moveToSpeed = from * (1 - t);
                 }).OnEnd([this] { IsMoveToPosition = collideMovingLock = isBraking = false; });
}

engine::Routine<> ZombieBase::StartMoveAgain() {
    co_await engine::Seconds(8);
    IsMoveToPosition = true;
}

// ---- Sounds

// Plays a sound of the enemy's own palette. The sound comes from the place of his target, and not from his
// own. Returns the channel of the sound, or -1 if the enemy has no palette.
int ZombieBase::PlaySound(const std::string& name, float pitch, bool loop, float fadeDuration, float volume,
                          int priority, bool forcePlay, float delay) {
    constexpr int kNoChannel = -1;
    if (!SoundCtrl) return kNoChannel;
    return SoundCtrl->Playsound(name, GetTargetPosition(), pitch, loop, fadeDuration, volume, priority,
                                forcePlay, delay);
}

void ZombieBase::StopSound(const std::string& name, float fadeDuration) {
    if (SoundCtrl) SoundCtrl->StopSound(name, fadeDuration);
}

void ZombieBase::Sound(EffectID id, float addPitch, float volume, float delay) {
    SoundManager::instance()->PlayAudio3D(DUtil::GetPathEffByID(id), delay, volume, addPitch, Object(),
                                          /*attach=*/false, /*loop=*/false);
}

void ZombieBase::StopSound(int channel, float fadeDuration) {
    if (SoundCtrl) SoundCtrl->StopSound(channel, fadeDuration);
}

}  // namespace Orvale
