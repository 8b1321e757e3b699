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

struct GroundsOfFrame {
    std::int64_t frame = -1;
    std::map<ZombieHandle, Vec3> points;
};
PerRun<GroundsOfFrame> groundsOfFrame;

// The text stays as long as the program runs.
const char* LookOf(Stroke::Look look) {
    return look == Stroke::Look::None ? nullptr : DescribedEnum(look).NameOf(Index(look)).data();
}

void ShowBlast(const TemplateRef& effect, Vec3 place, const std::optional<ShakeCameraData>& shake,
               GunController& gun) {
    if (effect) Effect::Play(effect, place);
    if (shake) shake->Play(gun);
}

}  // namespace

// ---- Where it lies

Vec3 ThrownItem::GroundAt(Vec3 point) {
    constexpr float kDeepest = 10;
    const Vec3 ground = Targets::GroundPoint(point);
    const auto water =
        Physics::Raycast(point + Vec3::Up(), -Vec3::Up(), kDeepest, GlobalLayersMask::WaterMask);
    return water && water->point.y > ground.y ? Vec3{ground.x, water->point.y, ground.z} : ground;
}

Vec3 ThrownItem::GroundOf(ZombieBase& enemy) {
    if (std::exchange(groundsOfFrame->frame, Time::Frame()) != Time::Frame()) groundsOfFrame->points.clear();
    const auto [known, isNew] = groundsOfFrame->points.try_emplace(&enemy);
    if (isNew) known->second = GroundAt(enemy.Position());
    return known->second;
}

void ThrownItem::Lay(SkillLaunch& launch, const ThrownThing& thing, const ZombieHandle& enemy) {
    constexpr float kInSight = 4;  // metres before his feet
    const PlayerController& player = *launch.player;
    LayAt(launch, thing,
          enemy ? GroundOf(*enemy)
                : GroundAt(player.Position() + player.Object().Forward().Flat().Normalized() * kInSight),
          enemy);
}

// So that he sees its face.
void ThrownItem::LayAt(SkillLaunch& launch, const ThrownThing& thing, Vec3 place, const ZombieHandle& enemy) {
    const Rotation turn = Rotation::Look((launch.player->Position() - place).Flat());
    launch.Spawn<ThrownItem>(thing.item, {place, turn, Vec3::One() * thing.sizeMul}, thing, enemy);
}

void ThrownItem::Follow() {
    if (!target.IsAlive()) return;
    const Vec3 goal = GroundOf(*target), way = (goal - Position()).Flat();
    if (way.Length() > 0) SetTurn(Rotation::Look(way));
    SetPosition(MoveTowards(Position(), goal, thing.moveSpeed * Time::Delta()));
}

// ---- Its life

void ThrownItem::Init(const ThrownThing& record, const ZombieHandle& enemy) {
    thing = record;
    target = enemy;
    stroke = 0;
    wornSince = 0;
    struck.clear();
    if (body) body->SetActive(true);
    if (fire) fire->SetActive(false);
}

Routine<> ThrownItem::Arrive() { co_return; }

Routine<> ThrownItem::Live() {
    co_await Arrive();
    for (stroke = 0; !IsSpent(); ++stroke) {
        if (Now().hitDelay > 0) co_await Seconds(Now().hitDelay);
        Strike();
        if (Now().burnTime > 0) co_await WearDown();
    }
    if (body) body->SetActive(false);
    co_await Seconds(thing.endTime);
}

// ---- A blow

Targets::Zombies ThrownItem::Reached() const { return Targets::InDisc(Position(), Now().range); }

void ThrownItem::Strike() {
    const Stroke& now = Now();
    ShowBlast(now.blast, Position(), now.shake, launch->Gun());
    if (body && now.damageMultiplier) body->SetActive(false);
    worn.clear();
    if (now.prey != Stroke::Prey::Struck) return;
    if (now.range > 0) {
        const Targets::Zombies reached = Reached();
        struck.assign(reached.begin(), reached.end());
    }
    for (std::size_t i = 0; i < struck.size(); ++i)
        if (struck[i].IsAlive()) Strike(*struck[i], i);
}

void ThrownItem::Strike(ZombieBase& enemy, std::size_t place) {
    constexpr std::size_t kCrowd = 11;
    const Stroke& now = Now();
    if (now.damageMultiplier) {
        const bool isShown = !now.isSparing || struck.size() < kCrowd || place % 3 == 0;
        Hit(enemy, *now.damageMultiplier, {.shows = isShown && *now.damageMultiplier > 0});
    }
    if (enemy.isDead()) return;

    const bool isSecond = place % 2 == 1, onlyFreezes = now.takesTurns && isSecond;
    const char* const look = onlyFreezes ? "Frozen" : LookOf(now.look);
    if (now.burnTime > 0 && !onlyFreezes) {
        worn.emplace_back(&enemy);
        Hold(enemy, {.kind = Hold::Look, .look = look});
    }
    const auto hold = [&](Hold::Kind kind, float seconds, double strength = 0) {
        if (seconds > 0)
            launch->Hold(enemy, {.kind = kind, .seconds = seconds, .strength = strength, .look = look});
    };
    if (!now.takesTurns || onlyFreezes) {
        hold(Hold::Stun, now.stunTime);
        hold(Hold::Freeze, now.freezeTime);
        hold(Hold::Toss, now.tossTime);
        hold(Hold::Slow, now.slowTime, now.slowMultiplier);
    }
    Struck(enemy);
}

void ThrownItem::Struck(ZombieBase& enemy) {
    if (launch->onStruck) launch->onStruck(enemy);
}

// ---- Wearing down

Routine<> ThrownItem::WearDown() {
    const Stroke& now = Now();
    wornSince = Time::Now();
    touched = Contacts();
    if (fire) fire->SetActive(false), fire->SetActive(true);  // the last one may have gone out
    for (Rhythm tick(now.hitDuration, now.burnTime); !tick.IsOver(); co_await NextFrame()) {
        if (now.prey != Stroke::Prey::Struck) Touch();
        for (; tick.IsDue(); ++tick) {
            ShowBlast(now.tickBlast, Position(), now.tickShake, launch->Gun());
            for (const ZombieHandle& enemy : worn)
                if (enemy.IsAlive())
                    Tick(*enemy, {.flinches = now.flinches, .shows = tick.IsEach(now.showsEach)});
        }
    }
    if (fire) fire->Get<Effect>()->Finish();
    wornSince = 0;
    Holds::EndAllOf(*this);
}

void ThrownItem::Touch() {
    const Stroke& now = Now();
    const Targets::Zombies there = Reached();
    if (now.prey == Stroke::Prey::Inside) {
        worn.assign(there.begin(), there.end());
        Holds::Keep(there, {.kind = Hold::Look, .look = LookOf(now.look)}, this);
        if (now.slowMultiplier > 0) Holds::Keep(there, WhileInside(), this);
        return;
    }
    for (const auto& enemy : touched.New(there)) {
        if (now.damageMultiplier) Hit(*enemy, *now.damageMultiplier);
        Hold(*enemy, {.kind = Hold::Look, .look = LookOf(now.look)});
        worn.emplace_back(enemy);
    }
}

Hold ThrownItem::WhileInside() const { return {.kind = Hold::Slow, .strength = Now().slowMultiplier}; }

void ThrownItem::Tick(ZombieBase& enemy, const HitOptions& how) {
    Hit(enemy, Now().damageBurnMultiplier * Now().hitDuration, how);
}

}  // namespace Orvale
