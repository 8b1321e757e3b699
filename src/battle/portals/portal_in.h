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

// An entry. While it is open, an enemy who steps into its trigger makes it bite.
class PortalIn : public PortalBase {
    DESCRIBED(PortalBase)
public:
    void Init(float biteDelay);
    void ChildTrigger(const std::string& name) override;
    void SetState(PortalState state) override;
    void OnZombieInRange(engine::Collider& other);
    void TriggerBite();
    void TriggerBiteFx() { bite->Play(); }
    bool CanBeHide(ZombieBase& zombie) const;
    void HideZombie(ZombieBase& zombie);
    void Release();
    std::vector<engine::Ref<ZombieBase>> GetHidenZb() const { return hidenZombie.All(); }

    std::function<void(ZombieBase&)> OnBiteZb;

private:
    void OnFrame() override;

    float BiteRadius = 4;
    float delay = 0, countBite = 0;  // only shown: a bite does not wait for it
    int MaxZombie = 10;
    engine::Ref<ChildCollision> childCollider;
    engine::Ref<engine::ParticleSystem> bite;
    SwallowedZombies hidenZombie;
};

}  // namespace Orvale
