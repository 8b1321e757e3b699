#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/render/particle_system.h"

namespace Orvale {

// A portal opens its entries, which swallow the classic walkers that come near; then it closes them, and its
// exit spits them out. The moments of swallowing and spitting are events of the ends' clips.

class ChildAnimEventListener;
class ChildCollision;
class ZombieBase;

DESCRIBED_ENUM(PortalState, int, None = 0, Begin = 1, Bite = 2, Hide = 3, Release = 4)

// Enemies in their present life: one who dies or goes back to the pool is out.
class SwallowedZombies {
public:
    void Add(ZombieBase& zombie);
    bool Contains(const ZombieBase& zombie) const;
    std::vector<engine::Ref<ZombieBase>> All() const;
    int Count() const { return static_cast<int>(All().size()); }
    void Clear() { entries.clear(); }

private:
    std::vector<std::pair<engine::Ref<ZombieBase>, int>> entries;  // and the number of that life
};

class PortalBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void ChildTrigger(const std::string& name) = 0;
    virtual void SetState(PortalState state) { State = state; }
    void ShowPortal();
    void HidePortal();

protected:
    void OnCreate() override;
    void MovePortal(engine::Vec3 to);

    engine::Ref<ChildAnimEventListener> animListener;
    engine::Ref<engine::Animator> anim;
    engine::Ref<engine::SceneObject> model, idleFx;
    engine::Vec3 showPos, hidePos;  // of the model
    float moveDur = 0.2f;
    PortalState State = PortalState::None;
};

class PortalIn : public PortalBase {
    DESCRIBED(PortalBase)
public:
    void Init();
    void ChildTrigger(const std::string& name) override;
    void SetState(PortalState state) override;
    void OnZombieInRange(engine::Collider& other);
    void TriggerBite();
    void TriggerBiteFx() { bite->Play(); }
    bool CanBeHide(ZombieBase& zombie) const;
    void HideZombie(ZombieBase& zombie);
    void Release() { hidenZombie.Clear(); }
    std::vector<engine::Ref<ZombieBase>> GetHidenZb() const { return hidenZombie.All(); }

    std::function<void(ZombieBase&)> OnBiteZb;

private:
    float BiteRadius = 4;
    int MaxZombie = 10;
    engine::Ref<ChildCollision> childCollider;
    engine::Ref<engine::ParticleSystem> bite;
    SwallowedZombies hidenZombie;
};

class PortalOut : public PortalBase {
    DESCRIBED(PortalBase)
public:
    void Init() { HidePortal(); }
    void ChildTrigger(const std::string& name) override;
    void Release();
    void TriggerRelease() { OnShowZb(); }
    void TriggerPuke() { puke->Play(); }
    void TriggerEnd() { HidePortal(); }

    std::function<void()> OnShowZb;

private:
    engine::Ref<engine::ParticleSystem> puke;
};

class Portal : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void ActivePortal();
    void Reset();
    bool IsProtected(const ZombieBase& zombie) const;
    void ReleaseZb();

    PortalState state = PortalState::None;
    SwallowedZombies hidenZombie;

private:
    void OnFrame() override;
    void SwitchTo(PortalState next);
    void Swallow(ZombieBase& zombie);

    float BiteTime = 10;   // the longest that the entries stay open
    float HideZbTime = 1;  // before they open, and after they have closed
    float ReleaseTime = 1;
    int MaxReleaseZb = 5;  // with so many inside they close at once
    std::vector<engine::Ref<PortalIn>> portsIn;
    engine::Ref<PortalOut> portOut;
    float timer = 0;
};

}  // namespace Orvale
