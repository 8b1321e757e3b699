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

// Ends a thing. If its object has an Effect, the component is only switched off. The effect then fades, and
// gives the object back to the pool.
void Fade(SkillItem& item) {
    const auto effect = item.Get<Effect>();
    if (!effect || !item.IsOut()) return item.End();
    item.SetEnabled(false);
    Tween::KillAllBelow(item.Object());
    effect->Finish();
    item.StopAllRoutines();
}

}  // namespace

// ---- The life of a thing

Routine<> SkillItem::Run() {
    try {
        co_await Live();
    } catch (const std::exception& error) {
        ReportError(this, error);  // the thing ends after an error, too, or it would stay there for ever
    }
    Fade(*this);
}

Routine<> SkillItem::EndWithBattle() {
    // A film can show the last enemy's fall before the battle is over. Things that fight beside the player
    // could then hide this enemy, so they already end when the film begins. Such things have an animator.
    const bool fightsBesidePlayer = static_cast<bool>(Get<Animator>());
    co_await Until([fightsBesidePlayer] {
        return GameHub::instance()->IsGameEnd() || (fightsBesidePlayer && FallFilm::IsRunning());
    });
    OnBattleEnd();
    if (fightsBesidePlayer)
        End();
    else
        Fade(*this);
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

// Runs once for each life of the thing: at End, or when something switches the component off.
void SkillItem::Leave() {
    if (!std::exchange(isOut, false)) return;
    OnEnd();
    Holds::EndAllOf(*this);
}

// ---- What a thing does to enemies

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

// `onWay` is where the thing would be without its arc. In each frame, this point moves on first. Then the
// height of the arc is added.
Routine<ZombieHandle> SkillItem::FlyAfter(LastPlace to, ZombieHandle enemy, Flight how) {
    constexpr float kArrives = 0.05f;  // metres
    const Vec3 start = Position();
    const float length = std::max(Distance(start, to.Get()), kArrives);
    Vec3 onWay = start;
    for (float age = 0; age < how.maxSeconds; age += Time::Delta()) {
        how.speed *= 1 + how.gains * Time::Delta();
        const float step = how.speed * Time::Delta();
        const Vec3 goal = to.Get();
        if (how.turns > 0 && Distance(onWay, goal) > step) {
            const Rotation wish = Rotation::Look(goal - onWay);
            SetTurn(RotateTowards(Turn(), wish, how.turns * Time::Delta()));
            onWay += Object().Forward() * step;
        } else {
            onWay = MoveTowards(onWay, goal, step);
        }
        const float left = Clamp01(Distance(onWay, goal) / length);  // the part of the way that is left
        const float rise = 4 * how.height * left * (1 - left);       // `height` in the middle, 0 at both ends
        const Vec3 next = onWay + Vec3::Up() * rise;
        const Vec3 from = Position();
        if (how.turns <= 0 && Distance(next, from) > 0) {
            const Vec3 ahead = next + next - from;
            Object().LookAt(ahead);
        }
        SetPosition(next);
        if (const auto met = how.touchRadius > 0 ? Targets::FirstOnWay(from, next, how.touchRadius) : nullptr)
            co_return met;
        if (Distance(onWay, goal) <= kArrives) co_return enemy.IsAlive() ? enemy : ZombieHandle();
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
    feet.Refresh();
    if (enemy) SetPosition(enemy->ZombieStick()->Position());
}

void SkillMark::Burst() {
    if (!IsOut()) return;
    const auto action = std::exchange(then, nullptr);
    const Vec3 place = feet.Get();
    ZombieBase* const alive = enemy.IsAlive() ? enemy.Get() : nullptr;
    // OnBurst and `action` may hit the enemy. Such a hit must not burst this mark a second time.
    enemy = {};
    OnBurst(place, alive);
    End();
    if (action) action(place, alive);
}

}  // namespace Orvale
