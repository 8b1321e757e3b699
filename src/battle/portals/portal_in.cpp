#include "battle/portals/portal_in.h"

#include "battle/parts/child_collision.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "game/helpers/c_debug.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(PortalIn, BiteRadius, MaxZombie, childCollider, bite, countBite, TriggerBite, TriggerBiteFx)

void PortalIn::Init(float biteDelay) {
    delay = countBite = biteDelay;
    childCollider->onTrigger = [this](engine::Collider& other) { OnZombieInRange(other); };
}

void PortalIn::OnFrame() { countBite -= engine::Time::Delta(); }

// Lets nobody out: the entry forgets whom it has swallowed, and so has room for new enemies.
void PortalIn::Release() {
    hidenZombie.Clear();
    countBite = delay;
}

void PortalIn::ChildTrigger(const std::string& name) {
    if (name == "TriggerBite") TriggerBite();
    if (name == "TriggerBiteFx") TriggerBiteFx();
}

// After a Bite that caught nobody, the portal goes back to Begin. The entries then stay above the ground, but
// they don't bite.
void PortalIn::SetState(PortalState state) {
    State = state;
    if (state == PortalState::Bite) ShowPortal();
    if (state == PortalState::Hide) HidePortal();
}

void PortalIn::OnZombieInRange(engine::Collider& other) {
    CDebug::Log("go in portal: " + other.Name());
    const auto zombie = other.Get<ZombieBase>();
    if (State == PortalState::Bite && zombie && CanBeHide(*zombie)) anim->SetTrigger("Bite");
}

void PortalIn::TriggerBite() {
    for (const auto& zombie :
         ZombiePoolManager::Instance()->GetZombieInHorizontalRange(Position(), BiteRadius))
        if (CanBeHide(*zombie)) HideZombie(*zombie);
}

bool PortalIn::CanBeHide(ZombieBase& zombie) const {
    return zombie.IsWalkingKind() && !zombie.IsBossType() && !zombie.isDead() &&
           hidenZombie.Count() < MaxZombie;
}

void PortalIn::HideZombie(ZombieBase& zombie) {
    if (hidenZombie.Contains(zombie)) return;
    hidenZombie.Add(zombie);
    OnBiteZb(zombie);
}

}  // namespace Orvale
