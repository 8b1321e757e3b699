#pragma once

#include <vector>

#include "battle/portals/portal_base.h"
#include "battle/portals/swallowed_zombies.h"

namespace Orvale {

class PortalIn;
class PortalOut;

// A portal swallows enemies at its entries and spits them out at its exit. It goes round and round through
// the states Begin (closed), Bite (the entries are open and swallow walking enemies that come near), Hide
// (closed again) and Release (the exit lets them out). Animation events of the entries and the exit tell the
// moments at which enemies disappear and appear.
class Portal : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct PortalConfig {  // see `config`
        DESCRIBED_RECORD()
        int HideZombieTime = 0, MaxZombieHide = 0;
    };

    void Init();  // connects the entries and the exit; the portal is stopped then
    void InitTestData() { config = {.HideZombieTime = 10, .MaxZombieHide = 2}; }
    void ActivePortal();  // starts the portal if it is stopped
    void Reset();         // stops the portal; enemies that are inside stay there
    // Whether the enemy is inside, where nothing can hit him.
    bool IsProtected(const ZombieBase& zombie) const;
    void ReleaseZb();  // lets all enemies out at the exit

    // To be called in each frame: lets the enemies in `ragdollZb` get up two seconds after a release. A
    // release throws nobody down, so the portal itself doesn't call this.
    void CheckRemoveRagdoll();

    PortalState state = PortalState::None;
    SwallowedZombies hidenZombie;                    // the enemies inside
    std::vector<engine::Ref<ZombieBase>> ragdollZb;  // see CheckRemoveRagdoll

private:
    static constexpr float FORCE_RAGDOLL_DUR = 2;  // seconds, see CheckRemoveRagdoll

    void OnFrame() override;
    void SwitchTo(PortalState next);
    void Swallow(ZombieBase& zombie);

    // Seconds that each state lasts: `HideZbTime` is for Begin and Hide.
    float BiteTime = 10, HideZbTime = 1, ReleaseTime = 1;
    float DelayBegin = 2;  // seconds, only passed on to the entries
    int MaxReleaseZb = 5;  // Bite ends at once when this many enemies are inside
    std::vector<engine::Ref<PortalIn>> portsIn;
    engine::Ref<PortalOut> portOut;
    PortalConfig config;     // only for tools that show it; the portal uses the fields above instead
    float timer = 0;         // seconds until the state ends
    float countRagdoll = 0;  // seconds until CheckRemoveRagdoll lets enemies get up
};

}  // namespace Orvale
