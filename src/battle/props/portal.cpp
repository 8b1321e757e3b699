#include "battle/props/portal.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "battle/parts/child_anim_event_listener.h"
#include "battle/parts/child_collision.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"
#include "game/helpers/c_debug.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

DESCRIBE(PortalBase, animListener, anim, model, idleFx, showPos, hidePos, moveDur)
DESCRIBE(PortalIn, BiteRadius, MaxZombie, childCollider, bite, TriggerBite, TriggerBiteFx)
DESCRIBE(PortalOut, puke, TriggerRelease, TriggerPuke, TriggerEnd)
DESCRIBE(Portal, BiteTime, HideZbTime, ReleaseTime, MaxReleaseZb, portsIn, portOut, state)

void SwallowedZombies::Add(ZombieBase& zombie) { entries.emplace_back(&zombie, zombie.uuid); }

std::vector<engine::Ref<ZombieBase>> SwallowedZombies::All() const {
    std::vector<engine::Ref<ZombieBase>> all;
    for (const auto& [zombie, life] : entries)
        if (zombie && zombie->uuid == life && !zombie->isDespawned && !zombie->isDead())
            all.push_back(zombie);
    return all;
}

bool SwallowedZombies::Contains(const ZombieBase& zombie) const {
    return std::ranges::any_of(All(), [&](const auto& one) { return one.Get() == &zombie; });
}

// ---- The ends

void PortalBase::OnCreate() {
    animListener->AnimTrigger = [this](const std::string& name) { ChildTrigger(name); };
}

void PortalBase::MovePortal(engine::Vec3 to) {
    engine::Tween::KillAllOf(*model);
    engine::Tween::MoveLocal(*model, to, moveDur);
}

void PortalBase::ShowPortal() {
    MovePortal(showPos);
    idleFx->SetActive(true);
}

void PortalBase::HidePortal() {
    MovePortal(hidePos);
    idleFx->SetActive(false);
}

void PortalIn::Init() {
    childCollider->onTrigger = [this](engine::Collider& other) { OnZombieInRange(other); };
}

void PortalIn::ChildTrigger(const std::string& name) {
    if (name == "TriggerBite") TriggerBite();
    if (name == "TriggerBiteFx") TriggerBiteFx();
}

void PortalIn::SetState(PortalState state) {
    State = state;
    if (state == PortalState::Bite) ShowPortal();
    if (state == PortalState::Hide) HidePortal();
}

void PortalIn::OnZombieInRange(engine::Collider& other) {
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

void PortalOut::ChildTrigger(const std::string& name) {
    if (name == "TriggerRelease") TriggerRelease();
    if (name == "TriggerPuke") TriggerPuke();
    if (name == "TriggerEnd") TriggerEnd();
}

void PortalOut::Release() {
    ShowPortal();
    anim->SetTrigger("Release");
}

// ---- The cycle

void Portal::Init() {
    for (const auto& entry : portsIn) {
        entry->Init();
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
    if (timer >= 0 && (state != Bite || hidenZombie.Count() < MaxReleaseZb)) return;
    const bool holdsAny = hidenZombie.Count() > 0;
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
    state = next;
    timer = next == PortalState::Bite ? BiteTime : next == PortalState::Release ? ReleaseTime : HideZbTime;
    for (const auto& entry : portsIn) entry->SetState(next);
    portOut->SetState(next);
    if (next != PortalState::Release) return;
    portOut->Release();
    for (const auto& entry : portsIn) entry->Release();
}

void Portal::Swallow(ZombieBase& zombie) {
    hidenZombie.Add(zombie);
    zombie.LockZombie(false, nullptr);
    zombie.SetPosition(Gameplay::ZOMBIE_HIDDEN_PLACE);
    zombie.SetWayPoint(nullptr);
}

void Portal::ReleaseZb() {
    for (const auto& zombie : hidenZombie.All()) {
        zombie->UnlockZombie();
        zombie->SetPosition(portOut->Position() + engine::Random::InsideUnitSphere().Flat());
        zombie->LookAtTarget();
        zombie.As<ZombieWalkingBase>()->CheckResetNavPos();
    }
    hidenZombie.Clear();
}

bool Portal::IsProtected(const ZombieBase& zombie) const {
    if (!hidenZombie.Contains(zombie)) return false;
    CDebug::Log("zb protected: " + zombie.Name());
    return true;
}

}  // namespace Orvale
