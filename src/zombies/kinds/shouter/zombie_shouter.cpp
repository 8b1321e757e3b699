#include "zombies/kinds/shouter/zombie_shouter.h"

#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "zombies/kinds/shouter/zombie_buff.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

DESCRIBE(ZombieShouter, fxPrefab)

void ZombieShouter::BuildUpdateInit() {
    affectedZombies.clear();
    markedZombies.clear();
    isStandShout = hasDiedShouting = false;
}

void ZombieShouter::InitStateMachine() {
    ZombieWalkMinion::InitStateMachine();
    sm->RegisterState(ZombieState::Howl, this, &ZombieShouter::StateShout);
}

void ZombieShouter::TriggerAnimator(ZombieState state) {
    ZombieWalkMinion::TriggerAnimator(state);
    if (state == ZombieState::Howl) FadeTo("Howl", 0.1f);
}

void ZombieShouter::CheckDead() {
    if (IsShouting() || IsIn(ZombieState::Dead) || !isDeadAlready) return;
    animator->SetInt("DeadType", curHeadHP <= 0 && !hasDiedShouting ? 1 : 0);
    ZombieWalkMinion::CheckDead();
}

bool ZombieShouter::HasLostHerVoice() const {
    return isDeadAlready && GameHub::instance()->IsOutcomeDecided();
}

void ZombieShouter::StateShout(StateMachine&, Phase phase) {
    constexpr float kRange = 5;          // metres
    constexpr float shoutBuffDelay = 2;  // seconds
    if (isDeadAlready) {
        hasDiedShouting = true;
        timeDead = engine::Time::Now();
    }
    if (phase == Phase::Enter) {
        shoutCounter = shoutTime();
        StartRoutine(PlayShoutSoundAndFx());
    }
    if (phase != Phase::Update) return;
    if ((shoutCounter -= engine::Time::Delta()) <= 0 || HasLostHerVoice()) return Trigger(ZombieState::Idle);
    if (shoutCounter < 1 && !std::exchange(isStandShout, true)) FadeTo("Stand", 0.1f);

    for (const auto& near : ZombiePoolManager::Instance()->GetZombieInRange(Position(), kRange))
        if (affectedZombies.insert(near).second) markedZombies.push_back(near);
    if (shoutCounter >= shoutTime() - shoutBuffDelay) return;
    for (const auto& marked : std::exchange(markedZombies, {}))
        if (marked && marked->IsLiving()) Shout(*marked);
}

void ZombieShouter::Shout(ZombieBase& zombie) {
    if (!zombie.CanBeShout()) return;
    ZombieBuff::instance()->AddFx(zombie, fxPrefab);
    Strengthen(zombie);
}

}  // namespace Orvale
