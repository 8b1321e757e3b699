#pragma once

#include <set>

#include "engine/scene/template.h"
#include "zombies/classic/zombie_walk_minion.h"

namespace Orvale {

// A classic walker that can shout. While she shouts, she stands still, and all enemies near her become
// stronger, and so does she. If she dies during a shout, she shouts to the end before she falls, unless the
// battle is decided. Her state for the shout is ZombieState::Howl.
class ZombieShouter : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
protected:
    virtual float shoutTime() const = 0;                  // seconds
    virtual void Strengthen(ZombieBase& zombie) = 0;      // what the shout does to an enemy
    virtual engine::Routine<> PlayShoutSoundAndFx() = 0;  // runs beside the shout

    void BuildUpdateInit() override;
    void InitStateMachine() override;
    void TriggerAnimator(ZombieState state) override;
    void CheckDead() override;
    bool IsShouting() const { return IsIn(ZombieState::Howl); }
    bool HasLostHerVoice() const;  // whether her shout must end at once
    bool hasDiedShouting = false;  // whether she died during a shout

private:
    void StateShout(StateMachine& machine, Phase phase);
    void Shout(ZombieBase& zombie);  // makes this enemy stronger, and gives him an aura

    engine::TemplateRef fxPrefab;                        // the aura of those whom she makes stronger
    float shoutCounter = 0;                              // seconds until the shout ends
    bool isStandShout = false;                           // the last second, in which she only stands
    std::set<engine::Ref<ZombieBase>> affectedZombies;   // all who have been near her during a shout
    std::vector<engine::Ref<ZombieBase>> markedZombies;  // enemies of affectedZombies who aren't stronger yet
};

}  // namespace Orvale
