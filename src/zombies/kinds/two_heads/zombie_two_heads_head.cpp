#include "zombies/kinds/two_heads/zombie_two_heads_head.h"

#include "effects/effect_pool_manager.h"
#include "engine/core/time.h"
#include "engine/render/material.h"
#include "engine/render/solids.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/body/bloody_bullet_hole.h"
#include "zombies/kinds/two_heads/zombie_two_heads.h"

namespace Orvale {

using engine::Animator;

DESCRIBE(ZombieTwoHeads_Head, HeadTop, HeadScale, detector, MyIndex)

void ZombieTwoHeads_Head::OnCreate() { animator = Get<Animator>(); }

ZombieTwoHeads& ZombieTwoHeads_Head::Owner() const { return *Object().GetAbove<ZombieTwoHeads>(); }

void ZombieTwoHeads_Head::Init(double health) {
    MaxHP = health;
    SetMyState(MyState::Live);
}

void ZombieTwoHeads_Head::SetMyState(MyState state) {
    CurState = state;
    counter = 0;
    HeadScale->SetActive(!IsDead());
    Get<engine::Solids>()->SetEnabled(!IsDead());  // or a missing head would show again as the body dissolves
    SetGrown(IsLive() ? 1 : 0);
    if (!IsLive()) return;
    CurHP = MaxHP;
    Get<engine::Solids>()->OwnMaterial().Set("_Burned", 0.0f);
}

void ZombieTwoHeads_Head::SetGrown(float share) {
    Get<engine::Solids>()->OwnMaterial().Set("_DissolveThreshold", 1 - share);
}

void ZombieTwoHeads_Head::Behit(DamageType damageType, double damage, bool showsNumber) {
    constexpr double kLeastHealth = 1;  // a head with less is shot off
    CurHP -= damage;
    if (CurHP < kLeastHealth) CurHP = 0;
    if (CurHP == 0 && !IsDead()) Dead();
    animator->SetBool(DAnimParam::IsBehit, true);
    if (showsNumber) GuiManager::instance()->ShowDamage(damage, damageType, HeadTop->Position());
    EffectPoolManager::instance()->ShowHPBarZB(*HeadTop, static_cast<float>(CurHP / MaxHP),
                                               ShowHPType::Total);
}

void ZombieTwoHeads_Head::Dead() {
    SetMyState(MyState::Dead);
    Owner().HeadDead(*this);
}

void ZombieTwoHeads_Head::StartBehit(bool bodyPlayBehit) {
    if (bodyPlayBehit) Owner().SetBool(DAnimParam::IsBehit, true);
}

void ZombieTwoHeads_Head::CreateBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* part,
                                                 engine::Vec3 point) {
    if (const auto holes = Owner().Get<BloodyBulletHole>()) holes->Create(player, part, point);
}

void ZombieTwoHeads_Head::Sync(engine::NameHash state, float normalizedTime) {
    const float fadeSeconds = 0.1f * animator->State().length;
    animator->CrossFade(state, fadeSeconds, normalizedTime);
}

// The animators of both heads call this. Only the head that is missing grows.
void ZombieTwoHeads_Head::CreateHead(float seconds) {
    if (!IsDead() || Owner().isDead()) return;
    const bool isMissingHead = animator->GetFloat(DAnimParam::HeadType) == static_cast<float>(MyIndex);
    if (!isMissingHead) return;
    Owner().CreateHead();
    timeSpawn = seconds;
    SetMyState(MyState::Spawn);
}

void ZombieTwoHeads_Head::OnFrame() {
    if (CurState != MyState::Spawn) return;
    counter += engine::Time::Delta();
    if (counter < timeSpawn)
        SetGrown(counter / timeSpawn);
    else
        SetMyState(MyState::Live);
}

// ---- The states of a head's animator

// The head flinches. In the first half of the clip, other hits can't begin the clip anew.
class OnHeadBehit : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void OnFrame(Animator& animator, float progress) override {
        if (!animator.IsFading()) animator.SetBool(DAnimParam::IsLockBehit, progress < 0.5f);
    }
    void OnExit(Animator& animator) override {
        animator.SetBool(DAnimParam::IsBehit, false);
        animator.SetBool(DAnimParam::IsLockBehit, false);
    }
};
DESCRIBE(OnHeadBehit)

// On the states in which the head may begin to bite.
class OnHeadCanAttack : public ZombieStateBehaviour<ZombieTwoHeads_Head> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        if (!IsFading()) zombie->CanAttack = true;
    }
    void Exit() override { zombie->CanAttack = false; }
};
DESCRIBE(OnHeadCanAttack)

// A missing head grows back in the rest of the clip.
class OnHeadCreateHead : public ZombieStateBehaviour<ZombieTwoHeads_Head> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalizedTime))
            zombie->CreateHead(State().length * (1 - normalizedTime));
    }

    float normalizedTime = 0.5f;  // the part of the clip after which the head begins to grow
};
DESCRIBE(OnHeadCreateHead, normalizedTime)

}  // namespace Orvale
