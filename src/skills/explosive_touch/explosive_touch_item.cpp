#include "skills/explosive_touch/explosive_touch_item.h"

#include "engine/core/time.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ExplosiveTouchItem, tick, faces, tickCurve, turns)

void ExplosiveTouchItem::Init(const HeldZombie& marked, const SkillLaunch::MarkEnds& then, float seconds,
                              int face) {
    age = 0;
    lasts = seconds;
    for (int i = 0; i < static_cast<int>(faces.size()); ++i) faces[i]->SetActive(i == face);
    SkillMark::Init(marked, then, seconds);
}

void ExplosiveTouchItem::OnFrame() {
    age += Time::Delta();
    tick->SetLocalTurn(Rotation::Euler(0, 360 * turns * tickCurve.At(Clamp01(age / lasts)), 0));
}

void ExplosiveTouchItem::OnLateFrame() {
    constexpr float kAbove = 0.5f, kAboveBoss = 0.8f;
    if (ZombieBase* const enemy = Enemy().Get())
        SetPosition(enemy->HeadPosition() + Vec3::Up() * (enemy->IsBoss() ? kAboveBoss : kAbove));
}

}  // namespace Orvale
