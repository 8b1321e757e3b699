#pragma once

#include <set>

#include "engine/scene/template.h"
#include "zombies/classic/zombie_walk_minion.h"

namespace Orvale {

// A minion with one more state, Howl: it stands and shouts, and all who come near meanwhile are the stronger
// for it. A death during the shout waits for its end, unless it ends the battle.
class ZombieShouter : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
protected:
    virtual float shoutTime() const = 0;
    virtual void Strengthen(ZombieBase& zombie) = 0;
    virtual engine::Routine<> PlayShoutSoundAndFx() = 0;

    void BuildUpdateInit() override;
    void InitStateMachine() override;
    void TriggerAnimator(ZombieState state) override;
    void CheckDead() override;
    bool IsShouting() const { return IsIn(ZombieState::Howl); }
    bool HasLostHerVoice() const;  // the battle is over, and she lies there
    bool hasDiedShouting = false;

private:
    void StateShout(StateMachine& machine, Phase phase);
    void Shout(ZombieBase& zombie);

    engine::TemplateRef fxPrefab;
    float shoutCounter = 0;
    bool isStandShout = false;
    std::set<engine::Ref<ZombieBase>> affectedZombies;
    std::vector<engine::Ref<ZombieBase>> markedZombies;  // were near, and wait for the shout to take hold
};

}  // namespace Orvale
