#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/portals/portal_base.h"
#include "battle/portals/swallowed_zombies.h"
#include "engine/render/particle_system.h"

namespace Orvale {

class ChildCollision;
class ZombieBase;

// An entry of a portal. While it is open, it bites when an enemy steps into its trigger collider. The bite
// swallows all walking enemies within `BiteRadius` metres.
class PortalIn : public PortalBase {
    DESCRIBED(PortalBase)
public:
    void Init(float biteDelay);  // sets `delay`
    void ChildTrigger(const std::string& name) override;
    void SetState(PortalState state) override;
    void OnZombieInRange(engine::Collider& other);  // begins a bite
    void TriggerBite();                             // an animation event: the enemies disappear
    void TriggerBiteFx() { bite->Play(); }          // an animation event: the particles of the bite
    bool CanBeHide(ZombieBase& zombie) const;       // whether the entry can swallow the enemy
    void HideZombie(ZombieBase& zombie);            // swallows the enemy
    void Release();  // lets nobody out, but makes room for new enemies; PortalOut lets them out
    // The enemies whom this entry has swallowed since the last release.
    std::vector<engine::Ref<ZombieBase>> GetHidenZb() const { return hidenZombie.All(); }

    std::function<void(ZombieBase&)> OnBiteZb;  // takes a swallowed enemy away; Portal sets it

private:
    void OnFrame() override;

    float BiteRadius = 4;            // metres
    float delay = 0, countBite = 0;  // seconds, only for tools that show them; a bite doesn't wait for them
    int MaxZombie = 10;              // the most that the entry swallows between two releases
    engine::Ref<ChildCollision> childCollider;
    engine::Ref<engine::ParticleSystem> bite;
    // Only what this entry has swallowed. Portal has a list for all entries.
    SwallowedZombies hidenZombie;
};

}  // namespace Orvale
