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
    ShowAt(Owner, player->gun->OBFire().Position());
    State = MyState::Move;
}

void CardActivity_ExplosiveHead::MyUpdate(float dt) {
    if (CameraSlowMotion::IsRunning()) return;  // it waits while a kill is shown in slow motion
    CardActivity::MyUpdate(dt);
    ZombieBase* zombie = zombieBase.Get();
    if (State == MyState::Move) {
        if (zombie) des = AimPoint(*zombie, TargetPart);
        if (FlyTowards(*Owner, des, Speed * dt)) Explosive();
    } else if (std::exchange(State, MyState::None) == MyState::Done && zombie && !zombie->IsBoss()) {
        CardSystemController::ActiveCardAwaken(CardStat::ExplosiveHead, Player(), zombie);
    }
}

void CardActivity_ExplosiveHead::ExplodeAtOnce() {
    if (State == MyState::Move) Explosive();
}

void CardActivity_ExplosiveHead::Explosive() {
    Hide(Owner);
    if (ZombieBase* struck = std::exchange(zombieBase, {}).Get(); struck && struck->isDead())
        struck->Despawn(true);
    for (const auto& zombie : InBall(des, Output0)) {
        zombieBase = zombie.Get();
        FlinchAndHit(Player(), *zombie, Damage(Output1));
    }
    SetReach(*Target, Output0);
    ShowAt(Target, des);
    PlaySoundFX();
    State = MyState::Done;
}

// ---- What is thrown

void ThrownCardActivity::Init(PlayerController* player, ZombieBase*) {
    const Ref<ZombieBase> target = player ? NearestInView(*player) : nullptr;
    isFlying = static_cast<bool>(target);
    if (!isFlying) return End();
    StandAtPlayer();
    CurTimeLive = kEndless;
    const Vec3 launch = NextLaunchPoint();
    ShowAt(Target, launch);
    arc->CalculateJumpTo(launch, GroundBelow(target->Position()));
    arc->Play(launch, GroundBelow(target->GetExtimatePositionByTime(arc->timeJump)));
    if (GameHub::instance()->userData->isEnableSoundEffect()) FireSource->Play();
}

void ThrownCardActivity::MyUpdate(float dt) {
    CardActivity::MyUpdate(dt);
    if (!isFlying || arc->IsEnabled()) return;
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

// It only gives the wall's form, and stops no shot.
void CardActivity_FireWall::OnCreate() { MyCollider->SetEnabled(false); }

void CardActivity_FireWall::Land() {
    counter = 0;
    isDyingDown = false;
}

void CardActivity_FireWall::MyUpdate(float dt) {
    ThrownCardActivity::MyUpdate(dt);
    if (isFlying) return;
    if (CurTimeLive <= 1.5f && !std::exchange(isDyingDown, true)) AudioSource->PlayOnce(dyingDown);
    if ((counter -= dt) > 0) return;
    counter += Interval;
    Burn();
}

void CardActivity_FireWall::Burn() {
    const double damage = Damage(Output0);
    for (const auto& zombie : All()) {
        if (!MyCollider->Contains(zombie->Position()) || !CardStrikes::Hit(Player(), *zombie, damage))
            continue;
        if (CardAwakenActivity_FireWall::IsBurning(*zombie)) continue;
        if (const auto burn =
                CardSystemController::ActiveCardAwaken(CardStat::FireWall, Player(), zombie.Get()))
            burn->Output0 *= damage;
    }
}

void CardActivity_GravityField::Land() {
    for (const auto& zombie : InBall(Owner->Position(), Radius)) {
        if (!zombie->IsJumping()) Holds::Begin(*zombie, {.kind = Hold::Stun, .seconds = Output1}, Player());
        const bool isCrushed = !zombie->IsBoss() && CardSystemController::ActiveCardAwaken(
                                                        CardStat::GravityField, Player(), zombie.Get());
        CardStrikes::Hit(Player(), *zombie, isCrushed ? kLethal : Damage(Output0));
    }
}

// ---- The rocket

void CardActivity_UltraRocket::Init(PlayerController* player, ZombieBase* zombie) {
    if (!player || !zombie) return End();
    StandAtPlayer();
    ShowAt(Target, Object().ToWorld({Random::Range(-3.0f, 3.0f), 3, -1}));
    des = zombie->Position();
    CurTimeLive = kEndless;
    PlaySoundFX();
}

void CardActivity_UltraRocket::MyUpdate(float dt) {
    constexpr float kBlastLasts = 3;  // seconds
    constexpr float kRagdollForce = 20000;
    CardActivity::MyUpdate(dt);
    if (!Target->IsActiveSelf()) return;
    ZombieBase* struck = IsAffectable(zombieBase.Get()) ? zombieBase.Get() : nullptr;
    if (struck) des = AimPoint(*struck);
    if (!FlyTowards(*Target, des, Speed * dt)) return;

    CurTimeLive = kBlastLasts;
    Hide(Target);
    ShowAt(Owner, des);
    SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
    Zombies reached = InBall(des, Range);
    if (struck && std::ranges::find(reached, Ref(struck)) == reached.end()) reached.push_back(struck);
    for (const auto& zombie : reached) FlinchAndHit(Player(), *zombie, Damage(Output0), kRagdollForce);
}

// ---- The strike from the sky

void CardActivity_StrikeRandomZombie::Init(PlayerController* player, ZombieBase* zombie) {
    time = counter = 0;
    if (!player || !zombie) return End();
    StandAtPlayer();
    Zombies candidates = Spawned();
    std::erase_if(candidates, [&](const auto& other) {
        return Distance(other->Position(), zombie->Position()) >= Radius;
    });
    const Ref<ZombieBase> picked =
        candidates.empty() ? Ref(zombie) : ListExtensions::RandomElement(candidates);
    Target->SetPosition(picked->Position());
    Strike();
    if (const auto repeats =
            CardSystemController::ActiveCardAwaken(CardStat::StrikeRandomZombie, player, picked.Get())) {
        time = static_cast<float>(repeats->Output0);
        delay = static_cast<float>(repeats->Output1);
        CurTimeLive = TimeLive * time;
    }
}

void CardActivity_StrikeRandomZombie::MyUpdate(float dt) {
    CardActivity::MyUpdate(dt);
    if ((counter += dt) < delay || time <= 0) return;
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
    if (IsDone()) return Object().SetActive(false), false;

    const bool isFlying = myState == MyState::Move;
    if (!FlyTowards(*Par, AimPoint(*zombie), isFlying ? Speed * dt : kInfinity)) return false;
    if (!isFlying) Counter -= dt;
    myState = MyState::StunTarget;
    if (!zombie->IsBoss() && !zombie->IsJumping())
        zombie->PlayAnimBehitNoneCutStateBehit(ZombiePart::None, AnimSkill::Electric);
    return isFlying;
}

void CardActivity_ElectricShot::Init(PlayerController* player, ZombieBase* zombie) {
    constexpr float kAwakenedRange = 100;  // metres
    if (!player || !IsAffectable(zombie)) return End();
    StandAtPlayer();
    Attach(Owner, player->gun->OBFire());
    Show(Owner);
    hasSpread = false;
    ListElectricShot.Show(std::array{zombie}, [this](ElectricShot& bolt, ZombieBase* first) {
        bolt.Init(first, Owner->Position(), Output0);
    });
    const double awakened = CardSystemController::ActiveCardAwaken(CardStat::ElectricShot);
    chainLimit = awakened != 0 ? awakened : Output1;
    checkRange = awakened != 0 ? kAwakenedRange : Range;
    PlaySoundFX();
}

void CardActivity_ElectricShot::MyUpdate(float dt) {
    bool isOver = true;
    for (int i = 0; i < ListElectricShot.Count(); ++i) {
        if (ListElectricShot[i].Advance(dt) && !std::exchange(hasSpread, true))
            return Spread(*zombieBase.Get());
        isOver &= ListElectricShot[i].IsDone();
    }
    if (isOver) CurTimeLive = 0;
}

void CardActivity_ElectricShot::Spread(ZombieBase& first) {
    const Vec3 from = AimPoint(first);
    Zombies chain{first};
    for (const auto& other : InBall(from, checkRange))
        if (other != &first && static_cast<double>(chain.size()) < std::min<double>(chainLimit, bolts - 1))
            chain.push_back(other);
    ListElectricShot.Show(chain, [&](ElectricShot& bolt, const Ref<ZombieBase>& zombie) {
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
    Object().SetActive(false);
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

void ReflectZombie::SetWidth() { line->SetWidth(Curve::Constant(curve.At(counter))); }

void CardActivity_ReflectZombie::Init(PlayerController* player, ZombieBase* zombie) {
    time = 0;
    if (!player || !zombie || zombie->GetZombieType() == ZombieModel::Boomer ||
        zombie->GetZombieType() == ZombieModel::Toad)
        return End();
    StandAtPlayer();
    time = 1;
    if (const auto more = CardSystemController::ActiveCardAwaken(CardStat::ReflectZombie, player, zombie)) {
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
    if ((counter += dt) >= delay && time >= 1) Reflect();
}

void CardActivity_ReflectZombie::Reflect() {
    counter = 0;
    ReflectZombie& beam = *ListReflectZombie[--time];
    ZombieBase* attacker = zombieBase.Get();
    if (!IsAffectable(attacker)) return;
    // From below the eye, or the beam would fill the screen.
    beam.Init(NextLaunchPoint() - Vec3::Up() * 0.7f, AimPoint(*attacker, TargetPart), attacker);
    PlaySoundFX();
    double damage = Damage(Output0);
    if (GameHub::instance()->missiontype() != MissionType::RaidBoss_QZ2)
        damage = std::min(damage, attacker->CurTotalHP() - 1);
    if (damage > 1) CardStrikes::Hit(Player(), *attacker, damage);
    attacker->PlayAnimBehitNoneCutStateBehit(ZombiePart::None, AnimSkill::Fire);
}

void CardActivity_ReflectZombie::Despawn() {
    ListExtensions::DisableAll(ListReflectZombie);
    CardActivity::Despawn();
}

}  // namespace Orvale
