#include "meta/cards/battle/striking_cards.h"

#include <algorithm>

#include "battle/camera_slow_motion.h"
#include "core/list_extensions.h"
#include "core/paths/oblique_throwing.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "meta/cards/battle/awakened_cards.h"
#include "meta/cards/battle/card_strikes.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "terms/zombie_model.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;
using namespace CardStrikes;
using namespace Targets;

DESCRIBE(CardActivity_ExplosiveHead, Speed)
DESCRIBE(ThrownCardActivity, arc, Explosive, FireSource)
DESCRIBE(CardActivity_FireWall, Interval, MyCollider, dyingDown)
DESCRIBE(CardActivity_GravityField, Radius)
DESCRIBE(CardActivity_UltraRocket, Speed, Range)
DESCRIBE(CardActivity_StrikeRandomZombie, Radius)
DESCRIBE(ElectricShot, Speed, Par)
DESCRIBE(CardActivity_ElectricShot, ListElectricShot, bolts, Range)
DESCRIBE(ReflectZombie, line, Hit, curve, speed)
DESCRIBE(CardActivity_ReflectZombie, ListReflectZombie)

// ---- The exploding head

void CardActivity_ExplosiveHead::Init(PlayerController* player, ZombieBase* zombie) {
    State = MyState::None;
    if (!player || !zombie) return End();
    des = AimPoint(*zombie, TargetPart);
    ShowAt(Owner, player->gun->OBFire().Position());  // at the muzzle
    State = MyState::Move;
}

void CardActivity_ExplosiveHead::MyUpdate(float dt) {
    if (CameraSlowMotion::IsRunning()) return;  // the shot waits while a kill is shown in slow motion
    CardActivity::MyUpdate(dt);
    ZombieBase* zombie = zombieBase.Get();
    if (State == MyState::Move) {
        if (zombie) des = AimPoint(*zombie, TargetPart);
        const bool hasArrived = FlyTowards(*Owner, des, Speed * dt);
        if (hasArrived) Explosive();
        return;
    }
    const bool hasJustExploded = State == MyState::Done;
    State = MyState::None;
    // Explosive has set `zombieBase` to the last enemy whom the blast reached. Awakening can blow him up,
    // too.
    if (hasJustExploded && zombie && !zombie->IsBoss())
        CardSystemController::ActiveCardAwaken(CardStat::ExplosiveHead, Player(), zombie);
}

void CardActivity_ExplosiveHead::ExplodeAtOnce() {
    if (State == MyState::Move) Explosive();
}

void CardActivity_ExplosiveHead::Explosive() {
    Hide(Owner);
    ZombieBase* struck = std::exchange(zombieBase, {}).Get();
    if (struck && struck->isDead())
        struck->Despawn(/*force=*/true);  // the body dissolves now, not seconds later; `force` is ignored
    for (const auto& zombie : InBall(des, Output0)) {
        zombieBase = zombie.Get();  // MyUpdate uses the last one
        FlinchAndHit(Player(), *zombie, Damage(Output1));
    }
    SetReach(*Target, Output0);
    ShowAt(Target, des);
    PlaySoundFX();
    State = MyState::Done;
}

// ---- Thrown cards: the wall of fire and the gravity field

void ThrownCardActivity::Init(PlayerController* player, ZombieBase*) {
    const Ref<ZombieBase> target = player ? NearestInView(*player) : nullptr;
    isFlying = static_cast<bool>(target);
    if (!isFlying) return End();
    StandAtPlayer();
    CurTimeLive = kEndless;
    const Vec3 launch = NextLaunchPoint();
    ShowAt(Target, launch);
    // The first call only finds out how long the throw takes. The throw itself goes to where the enemy will
    // be by then.
    arc->CalculateJumpTo(launch, GroundBelow(target->Position()));
    arc->Play(launch, GroundBelow(target->GetExtimatePositionByTime(arc->timeJump)));
    if (GameHub::instance()->userData->isEnableSoundEffect()) FireSource->Play();
}

void ThrownCardActivity::MyUpdate(float dt) {
    CardActivity::MyUpdate(dt);
    const bool hasJustLanded = isFlying && !arc->IsEnabled();  // the arc switches itself off when it ends
    if (!hasJustLanded) return;
    isFlying = false;
    CurTimeLive = Output1;
    const Vec3 spot = Target->Position();
    Hide(Target);
    Owner->SetTurn(Rotation::Look((Player()->Position() - spot).Flat()));
    ShowAt(Owner, spot);
    ShowAt(Explosive, spot);
    PlaySoundFX();
    Land();
}

void ThrownCardActivity::Despawn() {
    arc->Despawn();
    Hide(Explosive);
    CardActivity::Despawn();
}

// The collider only describes the place that burns. While it is switched off, shots fly through the wall.
void CardActivity_FireWall::OnCreate() { MyCollider->SetEnabled(false); }

void CardActivity_FireWall::Land() {
    counter = 0;
    isDyingDown = false;
}

void CardActivity_FireWall::MyUpdate(float dt) {
    ThrownCardActivity::MyUpdate(dt);
    if (isFlying) return;
    constexpr float kDyingDownSeconds = 1.5f;
    if (CurTimeLive <= kDyingDownSeconds && !isDyingDown) {
        isDyingDown = true;
        AudioSource->PlayOnce(dyingDown);
    }
    counter -= dt;
    if (counter > 0) return;
    counter += Interval;
    Burn();
}

void CardActivity_FireWall::Burn() {
    const double damage = Damage(Output0);
    for (const auto& zombie : All()) {
        if (!MyCollider->Contains(zombie->Position()) || !CardStrikes::Hit(Player(), *zombie, damage))
            continue;
        if (CardAwakenActivity_FireWall::IsBurning(*zombie)) continue;
        // After an awakening, the enemy goes on burning outside the wall. Output0 begins as a share of the
        // wall's damage, and becomes the damage itself here.
        const auto burn = CardSystemController::ActiveCardAwaken(CardStat::FireWall, Player(), zombie.Get());
        if (burn) burn->Output0 *= damage;
    }
}

void CardActivity_GravityField::Land() {
    for (const auto& zombie : InBall(Owner->Position(), Radius)) {
        if (!zombie->IsJumping()) Holds::Begin(*zombie, {.kind = Hold::Stun, .seconds = Output1}, Player());
        // For each enemy, a random number decides whether the awakened effect kills him. After the first
        // kill, the cooldown of this effect saves the others.
        const bool diesAtOnce = !zombie->IsBoss() && CardSystemController::ActiveCardAwaken(
                                                         CardStat::GravityField, Player(), zombie.Get());
        CardStrikes::Hit(Player(), *zombie, diesAtOnce ? kLethal : Damage(Output0));
    }
}

// ---- The rocket

void CardActivity_UltraRocket::Init(PlayerController* player, ZombieBase* zombie) {
    if (!player || !zombie) return End();
    StandAtPlayer();
    // The rocket starts 3 metres above the player's feet, a little behind him and at a random place to his
    // side.
    ShowAt(Target, Object().ToWorld({Random::Range(-3.0f, 3.0f), 3, -1}));
    des = zombie->Position();
    CurTimeLive = kEndless;
    PlaySoundFX();
}

void CardActivity_UltraRocket::MyUpdate(float dt) {
    constexpr float kBlastLasts = 3;        // seconds
    constexpr float kRagdollForce = 20000;  // throws the dead far, unlike the usual force of 1
    CardActivity::MyUpdate(dt);
    const bool isFlying = Target->IsActiveSelf();
    if (!isFlying) return;
    ZombieBase* struck = IsAffectable(zombieBase.Get()) ? zombieBase.Get() : nullptr;
    if (struck) des = AimPoint(*struck);
    if (!FlyTowards(*Target, des, Speed * dt)) return;

    CurTimeLive = kBlastLasts;
    Hide(Target);
    ShowAt(Owner, des);
    SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
    // The struck enemy is hit in any case. The position of a large one can lie outside the blast.
    Zombies reached = InBall(des, Range);
    if (struck && std::ranges::find(reached, Ref(struck)) == reached.end()) reached.push_back(struck);
    for (const auto& zombie : reached) FlinchAndHit(Player(), *zombie, Damage(Output0), kRagdollForce);
}

// ---- The blast near a headshot

void CardActivity_StrikeRandomZombie::Init(PlayerController* player, ZombieBase* zombie) {
    time = 0;
    counter = 0;
    if (!player || !zombie) return End();
    StandAtPlayer();
    Zombies candidates = Spawned();  // all enemies, in any state
    std::erase_if(candidates, [&](const auto& other) {
        return Distance(other->Position(), zombie->Position()) >= Radius;
    });
    const Ref<ZombieBase> picked =
        candidates.empty() ? Ref(zombie) : ListExtensions::RandomElement(candidates);
    Target->SetPosition(picked->Position());
    Strike();
    const auto repeats =
        CardSystemController::ActiveCardAwaken(CardStat::StrikeRandomZombie, player, picked.Get());
    if (repeats) {
        time = static_cast<float>(repeats->Output0);
        delay = static_cast<float>(repeats->Output1);
        CurTimeLive = TimeLive * time;  // long enough for all strikes
    }
}

void CardActivity_StrikeRandomZombie::MyUpdate(float dt) {
    CardActivity::MyUpdate(dt);
    counter += dt;
    if (counter < delay || time <= 0) return;
    counter = 0;
    --time;
    Strike();
}

void CardActivity_StrikeRandomZombie::Strike() {
    SetReach(*Target, Output0);
    Show(Target);
    for (const auto& zombie : InBall(Target->Position(), Output0))
        FlinchAndHit(Player(), *zombie, Damage(Output1));
    PlaySoundFX();
}

// ---- Lightning

void ElectricShot::Init(ZombieBase* zombie, Vec3 start, float seconds) {
    zombieBase = zombie;
    Counter = seconds;
    myState = MyState::Move;
    SetPosition(start);
    Par->SetPosition(start);
}

bool ElectricShot::Advance(float dt) {
    ZombieBase* zombie = zombieBase.Get();
    if (!zombie || !zombie->IsLiving() || Counter <= 0) myState = MyState::Done;
    if (IsDone()) {
        Object().SetActive(false);
        return false;
    }

    // After its arrival the bolt stays at the enemy, however fast he moves.
    const bool isFlying = myState == MyState::Move;
    const float step = isFlying ? Speed * dt : kInfinity;
    const bool isThere = FlyTowards(*Par, AimPoint(*zombie), step);
    if (!isThere) return false;
    if (!isFlying) Counter -= dt;
    myState = MyState::StunTarget;
    // The stun is only the animation of an electric shock, which begins again whenever it has ended.
    if (!zombie->IsBoss() && !zombie->IsJumping())
        zombie->PlayAnimBehitNoneCutStateBehit(ZombiePart::None, AnimSkill::Electric);
    return isFlying;
}

void CardActivity_ElectricShot::Init(PlayerController* player, ZombieBase* zombie) {
    constexpr float kAwakenedRange = 100;  // metres, which is practically everywhere
    if (!player || !IsAffectable(zombie)) return End();
    StandAtPlayer();
    Attach(Owner, player->gun->OBFire());  // to the muzzle
    Show(Owner);
    hasSpread = false;
    // The first bolt flies to the enemy who was hit. When it arrives, Spread sends out the others.
    ListElectricShot.Show(std::array{zombie}, [this](ElectricShot& bolt, ZombieBase* first) {
        bolt.Init(first, Owner->Position(), Output0);
    });
    // How many enemies the awakened effect may stun. 0 if the effect doesn't start.
    const double awakened = CardSystemController::ActiveCardAwaken(CardStat::ElectricShot);
    chainLimit = awakened != 0 ? awakened : Output1;
    checkRange = awakened != 0 ? kAwakenedRange : Range;
    PlaySoundFX();
}

void CardActivity_ElectricShot::MyUpdate(float dt) {
    bool isOver = true;
    for (int i = 0; i < ListElectricShot.Count(); ++i) {
        const bool hasArrived = ListElectricShot[i].Advance(dt);
        if (hasArrived && !hasSpread) {
            hasSpread = true;
            return Spread(*zombieBase.Get());
        }
        isOver &= ListElectricShot[i].IsDone();
    }
    if (isOver) CurTimeLive = 0;
}

void CardActivity_ElectricShot::Spread(ZombieBase& first) {
    const Vec3 from = AimPoint(first);
    const double limit = std::min<double>(chainLimit, bolts - 1);
    Zombies stunned{first};
    for (const auto& other : InBall(from, checkRange))
        if (other != &first && static_cast<double>(stunned.size()) < limit) stunned.push_back(other);
    // The first enemy gets a new bolt, too, so that all of them are stunned equally long.
    ListElectricShot.Show(stunned, [&](ElectricShot& bolt, const Ref<ZombieBase>& zombie) {
        bolt.Init(zombie.Get(), from, Output0);
    });
}

void CardActivity_ElectricShot::Despawn() {
    ListElectricShot.Clear();
    CardActivity::Despawn();
}

// ---- Striking back

void ReflectZombie::Init(Vec3 start, Vec3 end, ZombieBase* followed) {
    zombieBase = followed;
    counter = 0;
    Object().SetActive(false);  // off and on again, so that the sparks start from their beginning
    SetPosition(start);
    Hit->SetPlace(end, Rotation::Look(start - end));
    Object().SetActive(true);
    SetWidth();
}

void ReflectZombie::OnFrame() {
    if (ZombieBase* zombie = zombieBase.Get()) Hit->SetPosition(AimPoint(*zombie));
    counter += Time::Delta() * speed;
    SetWidth();
}

// The beam has the same width from end to end.
void ReflectZombie::SetWidth() { line->SetWidth(Curve::Constant(curve.At(counter))); }

void CardActivity_ReflectZombie::Init(PlayerController* player, ZombieBase* zombie) {
    time = 0;
    if (!player || !zombie) return End();
    // A Boomer and a Bursting Toad die when they hurt the player, so nobody would be left to strike. The
    // other toads are spared, too.
    const ZombieModel model = zombie->GetZombieType();
    if (model == ZombieModel::Boomer || model == ZombieModel::Toad) return End();
    StandAtPlayer();
    time = 1;
    const auto more = CardSystemController::ActiveCardAwaken(CardStat::ReflectZombie, player, zombie);
    if (more) {
        time += ToInt(more->Output0);
        delay = static_cast<float>(more->Output1);
        CurTimeLive = TimeLive * static_cast<float>(time);
    }
    while (std::ssize(ListReflectZombie) < time)
        ListReflectZombie.push_back(
            SceneObject::Clone(ListReflectZombie.front()->Object(), &Object())->Get<ReflectZombie>());
    Reflect();
}

void CardActivity_ReflectZombie::MyUpdate(float dt) {
    CardActivity::MyUpdate(dt);
    counter += dt;
    if (counter >= delay && time >= 1) Reflect();
}

void CardActivity_ReflectZombie::Reflect() {
    counter = 0;
    --time;
    ReflectZombie& beam = *ListReflectZombie[time];
    ZombieBase* attacker = zombieBase.Get();
    if (!IsAffectable(attacker)) return;
    // A beam that starts at the eye would fill the screen.
    constexpr float kBelowEye = 0.7f;  // metres
    beam.Init(NextLaunchPoint() - Vec3::Up() * kBelowEye, AimPoint(*attacker, TargetPart), attacker);
    PlaySoundFX();
    // The beam leaves the attacker one point of health. RaidBoss_QZ2 is the daily raid, whose boss can't die
    // in any case.
    double damage = Damage(Output0);
    if (GameHub::instance()->missiontype() != MissionType::RaidBoss_QZ2)
        damage = std::min(damage, attacker->CurTotalHP() - 1);
    if (damage > 1) CardStrikes::Hit(Player(), *attacker, damage);
    attacker->PlayAnimBehitNoneCutStateBehit(ZombiePart::None, AnimSkill::Fire);  // flinches as from fire
}

void CardActivity_ReflectZombie::Despawn() {
    ListExtensions::DisableAll(ListReflectZombie);
    CardActivity::Despawn();
}

}  // namespace Orvale
