#include "zombies/kinds/shouter/zombie_shouter.h"

#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "zombies/kinds/shouter/zombie_buff.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

DESCRIBE(ZombieShouter, fxPrefab)

// ZombieWalkMinion::BuildUpdateInit isn't called, because it would take over the agent type of the template.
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

// Lets her fall once she is dead, but not before her shout has ended.
void ZombieShouter::CheckDead() {
    constexpr int kUsualDeath = 0, kDeathByHeadshot = 1;
    if (IsShouting() || IsIn(ZombieState::Dead) || !isDeadAlready) return;
    const bool fallsByHeadshot = curHeadHP <= 0 && !hasDiedShouting;
    animator->SetInt("DeadType", fallsByHeadshot ? kDeathByHeadshot : kUsualDeath);
    ZombieWalkMinion::CheckDead();
}

// True if she is dead and the battle is decided. Then her shout ends at once.
bool ZombieShouter::HasLostHerVoice() const {
    return isDeadAlready && GameHub::instance()->IsOutcomeDecided();
}

// In the first two seconds of a shout, the enemies near her are only marked. After that all marked ones
// become stronger, and so does everybody who comes near until the shout ends.
void ZombieShouter::StateShout(StateMachine&, Phase phase) {
    constexpr float kRange = 5;          // metres
    constexpr float shoutBuffDelay = 2;  // seconds
    constexpr float kStandsAtEnd = 1;    // seconds
    if (isDeadAlready) {
        hasDiedShouting = true;
        timeDead = engine::Time::Now();  // otherwise the body would vanish before the shout has ended
    }
    if (phase == Phase::Enter) {
        shoutCounter = shoutTime();
        StartRoutine(PlayShoutSoundAndFx());
    }
    if (phase != Phase::Update) return;
    shoutCounter -= engine::Time::Delta();
    if (shoutCounter <= 0 || HasLostHerVoice()) return Trigger(ZombieState::Idle);
    if (shoutCounter < kStandsAtEnd && !isStandShout) {
        isStandShout = true;
        FadeTo("Stand", 0.1f);
    }

    for (const auto& near : ZombiePoolManager::Instance()->GetZombieInRange(Position(), kRange)) {
        const bool isNew = affectedZombies.insert(near).second;
        if (isNew) markedZombies.push_back(near);
    }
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
