#include "skills/frame/thrown_item.h"

#include "core/global_layers_mask.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/rhythm.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Stroke, hitDelay, range, damageMultiplier, isSparing, stunTime, freezeTime, tossTime, fearTime,
         slowTime, slowMultiplier, takesTurns, prey, burnTime, hitDuration, damageBurnMultiplier, showsEach,
         flinches, look, blast, tickBlast, shake, tickShake)
DESCRIBE(ThrownThing, item, sizeMul, moveSpeed, strokes, endTime)
DESCRIBE(ThrownTier::Throw, thing, pause)
DESCRIBE(ThrownTier, throws)
DESCRIBE(ThrownItem, body, fire)

namespace {

// A cache of what GroundOrWaterBelow has found in the frame with the number `frame`. PerRun makes a new one
// for each run of the game, as in tests.
struct GroundsOfFrame {
    std::int64_t frame = -1;
    std::map<ZombieHandle, Vec3> points;
};
PerRun<GroundsOfFrame> groundsOfFrame;

// The asset of a look has the name of the enumeration's value. The text is a constant and never freed.
const char* LookOf(Stroke::Look look) {
    return look == Stroke::Look::None ? nullptr : DescribedEnum(look).NameOf(Index(look)).data();
}

void ShowBlast(const TemplateRef& effect, Vec3 place, const std::optional<ShakeCameraData>& shake,
               GunController& gun) {
    if (effect) Effect::Play(effect, place);
    if (shake) shake->Play(gun);
}

}  // namespace

// ---- Where the thing lies

Vec3 ThrownItem::GroundOrWaterAt(Vec3 point) {
    constexpr float kDeepest = 10;  // metres
    const Vec3 ground = Targets::StandingPoint(point);
    const auto water =
        Physics::Raycast(point + Vec3::Up(), -Vec3::Up(), kDeepest, GlobalLayersMask::WaterMask);
    return water && water->point.y > ground.y ? Vec3{ground.x, water->point.y, ground.z} : ground;
}

Vec3 ThrownItem::GroundOrWaterBelow(ZombieBase& enemy) {
    const bool isNewFrame = groundsOfFrame->frame != Time::Frame();
    if (isNewFrame) groundsOfFrame->points.clear();
    groundsOfFrame->frame = Time::Frame();
    const auto [entry, isNew] = groundsOfFrame->points.try_emplace(&enemy);
    if (isNew) entry->second = GroundOrWaterAt(enemy.Position());
    return entry->second;
}

void ThrownItem::Lay(SkillLaunch& launch, const ThrownThing& thing, const ZombieHandle& enemy) {
    constexpr float kAhead = 4;  // metres in front of the player, where he sees the thing
    if (enemy) return LayAt(launch, thing, GroundOrWaterBelow(*enemy), enemy);
    const PlayerController& player = *launch.player;
    const Vec3 ahead = player.Position() + player.Object().Forward().Flat().Normalized() * kAhead;
    LayAt(launch, thing, GroundOrWaterAt(ahead), enemy);
}

// The thing turns towards the player, so that he sees its front.
void ThrownItem::LayAt(SkillLaunch& launch, const ThrownThing& thing, Vec3 place, const ZombieHandle& enemy) {
    const Rotation turn = Rotation::Look((launch.player->Position() - place).Flat());
    launch.Spawn<ThrownItem>(thing.item, {place, turn, Vec3::One() * thing.sizeMul}, thing, enemy);
}

void ThrownItem::Follow() {
    if (!target.IsAlive()) return;
    const Vec3 goal = GroundOrWaterBelow(*target);
    const Vec3 toGoal = (goal - Position()).Flat();
    if (toGoal.Length() > 0) SetTurn(Rotation::Look(toGoal));
    SetPosition(MoveTowards(Position(), goal, thing.moveSpeed * Time::Delta()));
}

// ---- The life of the thing

void ThrownItem::Init(const ThrownThing& record, const ZombieHandle& enemy) {
    thing = record;
    target = enemy;
    stroke = 0;
    wornSince = 0;
    struck.clear();
    if (body) body->SetActive(true);
    if (fire) fire->SetActive(false);
}

// An ordinary thing is laid where it strikes. Things that fall, walk or fly there override this.
Routine<> ThrownItem::Arrive() { co_return; }

Routine<> ThrownItem::Live() {
    co_await Arrive();
    for (stroke = 0; !IsSpent(); ++stroke) {
        if (CurrentStroke().hitDelay > 0) co_await Seconds(CurrentStroke().hitDelay);
        Strike();
        if (CurrentStroke().burnTime > 0) co_await WearDown();
    }
    if (body) body->SetActive(false);
    co_await Seconds(thing.endTime);
}

// ---- A blow, with which each stroke begins

Targets::Zombies ThrownItem::Reached() const { return Targets::InDisc(Position(), CurrentStroke().range); }

// Strikes everybody in reach, or the enemies of the last stroke if this one has no range.
void ThrownItem::Strike() {
    const Stroke& current = CurrentStroke();
    ShowBlast(current.blast, Position(), current.shake, launch->Gun());
    if (body && current.damageMultiplier) body->SetActive(false);
    worn.clear();
    if (current.prey != Stroke::Prey::Struck) return;  // such a stroke finds its enemies in WearDown
    if (current.range > 0) {
        const Targets::Zombies reached = Reached();
        struck.assign(reached.begin(), reached.end());
    }
    for (std::size_t i = 0; i < struck.size(); ++i)
        if (struck[i].IsAlive()) Strike(*struck[i], i);
}

// Hits and holds one enemy. `number` is his index among those whom the blow strikes.
void ThrownItem::Strike(ZombieBase& enemy, std::size_t number) {
    const Stroke& current = CurrentStroke();
    if (current.damageMultiplier) {
        const bool isShown = !current.isSparing || ShowsNumber(number, struck.size());
        Hit(enemy, *current.damageMultiplier, {.shows = isShown && *current.damageMultiplier > 0});
    }
    if (enemy.isDead()) return;

    const bool isEverySecond = number % 2 == 1;
    // Only the skill NewDawn uses `takesTurns`, and its strokes hold enemies by freezing them.
    const bool onlyFreezes = current.takesTurns && isEverySecond;
    const char* const look = onlyFreezes ? "Frozen" : LookOf(current.look);
    if (current.burnTime > 0 && !onlyFreezes) {
        worn.emplace_back(&enemy);
        Hold(enemy, {.kind = Hold::Look, .look = look});
    }
    // Unlike the look above, these holds last for their own time, even if the thing ends before.
    const auto hold = [&](Hold::Kind kind, float seconds, double strength = 0) {
        if (seconds > 0)
            launch->Hold(enemy, {.kind = kind, .seconds = seconds, .strength = strength, .look = look});
    };
    if (!current.takesTurns || onlyFreezes) {
        hold(Hold::Stun, current.stunTime);
        hold(Hold::Freeze, current.freezeTime);
        hold(Hold::Toss, current.tossTime);
        hold(Hold::Slow, current.slowTime, current.slowMultiplier);
    }
    StrikeDone(enemy);
}

// A skill sets `onStruck` if it wants to do more to the enemies whom its things strike.
void ThrownItem::StrikeDone(ZombieBase& enemy) {
    if (launch->onStruck) launch->onStruck(enemy);
}

// ---- Wearing down: the second half of a stroke, in which enemies take damage again and again

Routine<> ThrownItem::WearDown() {
    const Stroke& current = CurrentStroke();
    wornSince = Time::Now();
    touched = Contacts();
    if (fire) {
        fire->SetActive(false);  // starts the fire anew if it has gone out in an earlier stroke
        fire->SetActive(true);
    }
    for (Rhythm tick(current.hitDuration, current.burnTime); !tick.IsOver(); co_await NextFrame()) {
        if (current.prey != Stroke::Prey::Struck) UpdatePrey();
        for (; tick.IsDue(); ++tick) {
            ShowBlast(current.tickBlast, Position(), current.tickShake, launch->Gun());
            for (const ZombieHandle& enemy : worn)
                if (enemy.IsAlive())
                    Tick(*enemy, {.flinches = current.flinches, .shows = tick.IsEach(current.showsEach)});
        }
    }
    if (fire) fire->Get<Effect>()->Finish();
    wornSince = 0;
    Holds::EndAllOf(*this);  // the looks and slows that this thing has given to enemies
}

// Prey::Inside: exactly the enemies that are in reach now are worn down. Prey::Touched: an enemy that comes
// into reach is hit once, and is worn down from then on, even if he leaves the reach.
void ThrownItem::UpdatePrey() {
    const Stroke& current = CurrentStroke();
    const Targets::Zombies there = Reached();
    if (current.prey == Stroke::Prey::Inside) {
        worn.assign(there.begin(), there.end());
        Holds::Keep(there, {.kind = Hold::Look, .look = LookOf(current.look)}, this);
        if (current.slowMultiplier > 0) Holds::Keep(there, WhileInside(), this);
        return;
    }
    for (const auto& enemy : touched.New(there)) {
        if (current.damageMultiplier) Hit(*enemy, *current.damageMultiplier);
        Hold(*enemy, {.kind = Hold::Look, .look = LookOf(current.look)});
        worn.emplace_back(enemy);
    }
}

Hold ThrownItem::WhileInside() const {
    return {.kind = Hold::Slow, .strength = CurrentStroke().slowMultiplier};
}

// `damageBurnMultiplier` is damage a second, and a tick stands for `hitDuration` seconds.
void ThrownItem::Tick(ZombieBase& enemy, const HitOptions& how) {
    Hit(enemy, CurrentStroke().damageBurnMultiplier * CurrentStroke().hitDuration, how);
}

}  // namespace Orvale
