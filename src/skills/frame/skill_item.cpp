#include "skills/frame/skill_item.h"

#include <algorithm>

#include "battle/film/fall_film.h"
#include "engine/animation/animator.h"
#include "engine/core/contain.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "engine/scene/scene.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SkillItem)
DESCRIBE(SkillMark)

namespace {

// It ends. If it has an effect, that fades, and then takes it back to the pool.
void Fade(SkillItem& item) {
    const auto look = item.Get<Effect>();
    if (!look || !item.IsOut()) return item.End();
    item.SetEnabled(false);
    Tween::KillAllBelow(item.Object());
    look->Finish();
    item.StopAllRoutines();
}

}  // namespace

// ---- Its life

Routine<> SkillItem::Run() {
    try {
        co_await Live();
    } catch (const std::exception& error) {
        ReportError(this, error);  // and it ends, or it would stay there for good
    }
    Fade(*this);
}

Routine<> SkillItem::EndWithBattle() {
    // Somebody who fights beside the player would stand before whom the last film shows.
    const bool isSomebody = static_cast<bool>(Get<Animator>());
    co_await Until(
        [isSomebody] { return GameHub::instance()->IsGameEnd() || (isSomebody && FallFilm::IsRunning()); });
    OnBattleEnd();
    isSomebody ? End() : Fade(*this);
}

void SkillItem::End() {
    if (!isOut) return;
    Leave();
    SpawnPool& pool = GunController::spawnPool();
    Object().SetParent(&pool.Object());
    pool.GiveBack(Object());
}

void SkillItem::EndAllOf(const PlayerController& player) {
    for (const auto& item : FindAll<SkillItem>())
        if (item->IsOut() && item->launch->player == &player) item->End();
}

void SkillItem::Leave() {
    if (!std::exchange(isOut, false)) return;
    OnEnd();
    Holds::EndAllOf(*this);
}

// ---- What it does

bool SkillItem::Hit(ZombieBase& enemy, float factor, HitOptions how) const {
    if (!how.from) how.from = Position();
    return launch->Hit(enemy, factor, how);
}

void SkillItem::Hit(const Targets::Zombies& enemies, float factor, HitOptions how) const {
    if (!how.from) how.from = Position();
    launch->Hit(enemies, factor, how);
}

// ---- Flight

Routine<ZombieHandle> SkillItem::Fly(Vec3 to, Flight how) { return FlyAfter(LastPlace(to), {}, how); }
Routine<ZombieHandle> SkillItem::Fly(ZombieHandle to, Flight how) { return FlyAfter(LastPlace(to), to, how); }

Routine<ZombieHandle> SkillItem::FlyAfter(LastPlace to, ZombieHandle enemy, Flight how) {
    constexpr float kArrives = 0.05f;
    const Vec3 start = Position();
    const float length = std::max(Distance(start, to.Get()), kArrives);
    Vec3 ground = start;  // without the arc
    for (float age = 0; age < how.most; age += Time::Delta()) {
        how.speed *= 1 + how.gains * Time::Delta();
        const float step = how.speed * Time::Delta();
        const Vec3 goal = to.Get();
        if (how.turns > 0 && Distance(ground, goal) > step) {
            const Rotation wish = Rotation::Look(goal - ground);
            SetTurn(RotateTowards(Turn(), wish, how.turns * Time::Delta()));
            ground += Object().Forward() * step;
        } else {
            ground = MoveTowards(ground, goal, step);
        }
        const float left = Clamp01(Distance(ground, goal) / length);
        const Vec3 next = ground + Vec3::Up() * (4 * how.height * left * (1 - left));
        const Vec3 from = Position();
        if (how.turns <= 0 && Distance(next, from) > 0) Object().LookAt(next + next - from);
        SetPosition(next);
        if (const auto met = how.meets > 0 ? Targets::FirstOnWay(from, next, how.meets) : nullptr)
            co_return met;
        if (Distance(ground, goal) <= kArrives) co_return enemy.IsAlive() ? enemy : ZombieHandle();
        co_await NextFrame();
    }
    co_return ZombieHandle();
}

// ---- Marks

void SkillMark::Init(const ZombieHandle& marked, const SkillLaunch::MarkEnds& action, float seconds) {
    enemy = marked;
    then = action;
    Renew(seconds);
    feet = LastPlace(marked);
    OnLateFrame();
}

void SkillMark::Renew(float seconds) { until = seconds > 0 ? Time::Now() + seconds : kInfinity; }

bool SkillMark::IsDue() const { return !enemy.IsAlive() || Time::Now() >= until; }

Routine<> SkillMark::Live() {
    co_await Until([this] { return IsDue(); });
    Burst();
}

float SkillMark::Left() const { return until - Time::Now(); }

void SkillMark::OnLateFrame() {
    feet.Get();
    if (enemy) SetPosition(enemy->ZombieStick()->Position());
}

void SkillMark::Burst() {
    if (!IsOut()) return;
    const auto action = std::exchange(then, nullptr);
    const Vec3 place = feet.Get();
    ZombieBase* const alive = enemy.IsAlive() ? enemy.Get() : nullptr;
    enemy = {};  // so that its own blow does not burst it again
    OnBurst(place, alive);
    End();
    if (action) action(place, alive);
}

}  // namespace Orvale
