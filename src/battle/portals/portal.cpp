#include "battle/portals/portal.h"

#include <utility>

#include "battle/gameplay.h"
#include "battle/portals/portal_in.h"
#include "battle/portals/portal_out.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "game/helpers/c_debug.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(Portal::PortalConfig, HideZombieTime, MaxZombieHide)
DESCRIBE(Portal, BiteTime, HideZbTime, ReleaseTime, DelayBegin, MaxReleaseZb, portsIn, portOut, config, state,
         InitTestData)

void Portal::Init() {
    CDebug::Log(" PORTAL INIT ");
    for (const auto& entry : portsIn) {
        entry->Init(DelayBegin);
        entry->OnBiteZb = [this](ZombieBase& zombie) { Swallow(zombie); };
    }
    portOut->Init();
    portOut->OnShowZb = [this] { ReleaseZb(); };
    SwitchTo(PortalState::None);
}

void Portal::ActivePortal() {
    if (state == PortalState::None) SwitchTo(PortalState::Begin);
}

void Portal::Reset() {
    CDebug::Log("reset: portal");
    SwitchTo(PortalState::None);
}

void Portal::OnFrame() {
    using enum PortalState;
    if (state == None) return;
    timer -= engine::Time::Delta();
    const bool isFull = state == Bite && hidenZombie.Count() >= MaxReleaseZb;
    if (timer >= 0 && !isFull) return;
    const bool holdsAny = hidenZombie.Count() > 0;
    // When nobody is inside, Bite and Hide lead back to Begin.
    if (state == Begin)
        SwitchTo(Bite);
    else if (state == Bite && holdsAny)
        SwitchTo(Hide);
    else if (state == Hide && holdsAny)
        SwitchTo(Release);
    else
        SwitchTo(Begin);
}

void Portal::SwitchTo(PortalState next) {
    CDebug::Log(engine::Format("OnChangestate {0} {1} ", engine::ToText(next), engine::ToText(state)));
    state = next;
    timer = HideZbTime;
    if (next == PortalState::Bite) timer = BiteTime;
    if (next == PortalState::Release) timer = ReleaseTime;
    for (const auto& entry : portsIn) entry->SetState(next);
    portOut->SetState(next);
    if (next != PortalState::Release) return;
    CDebug::Log(" PORTAL RELEASE ");
    portOut->Release();
    for (const auto& entry : portsIn) entry->Release();
}

void Portal::Swallow(ZombieBase& zombie) {
    hidenZombie.Add(zombie);
    // The enemy waits far away from the map. When he comes out, he goes straight to the player.
    zombie.LockZombie(/*useStun=*/false, /*stunEffect=*/nullptr);
    zombie.SetPosition(Gameplay::ZOMBIE_HIDDEN_PLACE);
    zombie.SetWayPoint(nullptr);
}

void Portal::ReleaseZb() {
    countRagdoll = FORCE_RAGDOLL_DUR;
    for (const auto& zombie : hidenZombie.All()) {
        zombie->UnlockZombie();
        zombie->SetPosition(portOut->Position() + engine::Random::InsideUnitSphere().Flat());
        zombie->LookAtTarget();
        // Brings his navigation agent to him. PortalIn only swallows walking enemies.
        zombie.As<ZombieWalkingBase>()->CheckResetNavPos();
    }
    hidenZombie.Clear();
}

void Portal::CheckRemoveRagdoll() {
    if (countRagdoll <= 0) return;
    countRagdoll -= engine::Time::Delta();
    if (countRagdoll > 0) return;
    for (const auto& zombie : std::exchange(ragdollZb, {}))
        if (zombie && !zombie->isDead()) zombie->StartRoutine(zombie->RemoveRagdollDelay(0));
}

bool Portal::IsProtected(const ZombieBase& zombie) const {
    if (!hidenZombie.Contains(zombie)) return false;
    CDebug::Log("zb protected: " + zombie.Name());
    return true;
}

}  // namespace Orvale
