#pragma once

#include <vector>

#include "battle/portals/portal_base.h"
#include "battle/portals/swallowed_zombies.h"

namespace Orvale {

class PortalIn;
class PortalOut;

// A portal opens its entries, which swallow the classic walkers that come near; then it closes them, and its
// exit spits them out. The moments of swallowing and spitting are events of the ends' clips.
class Portal : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct PortalConfig {
        DESCRIBED_RECORD()
        int HideZombieTime = 0, MaxZombieHide = 0;
    };

    void Init();
    void InitTestData() { config = {.HideZombieTime = 10, .MaxZombieHide = 2}; }
    void ActivePortal();
    void Reset();  // who is inside stays there
    bool IsProtected(const ZombieBase& zombie) const;
    void ReleaseZb();

    // For one frame: lets those of `ragdollZb` get up two seconds after a release. The cycle throws nobody
    // down, and so does without it.
    void CheckRemoveRagdoll();

    PortalState state = PortalState::None;
    SwallowedZombies hidenZombie;
    std::vector<engine::Ref<ZombieBase>> ragdollZb;

private:
    static constexpr float FORCE_RAGDOLL_DUR = 2;

    void OnFrame() override;
    void SwitchTo(PortalState next);
    void Swallow(ZombieBase& zombie);

    float BiteTime = 10;   // the longest that the entries stay open
    float HideZbTime = 1;  // before they open, and after they have closed
    float ReleaseTime = 1, DelayBegin = 2;
    int MaxReleaseZb = 5;  // with so many inside they close at once
    std::vector<engine::Ref<PortalIn>> portsIn;
    engine::Ref<PortalOut> portOut;
    PortalConfig config;  // shown by tools; the portal goes by the fields above
    float timer = 0, countRagdoll = 0;
};

}  // namespace Orvale
