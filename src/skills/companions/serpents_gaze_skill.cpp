// Two snakes rise beside the player. The left one looks at all whom he sees: they hardly move, and who dies
// of that bursts and may set off his neighbours. The right one spits a ball of poison at each.

#include "core/list_extensions.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/camera.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct SerpentsGazeSkillSet {
    DESCRIBED_RECORD()
    int amount = 2;  // looks of the left snake; with more than one the right one looks, too
    float damageMultiplier = 5, exploseDamageMultiplier = 5;
    float hitDelay = 1;    // seconds from the snake's mouth to the eyes
    float freezeTime = 3;  // for so long they hardly move
    bool isExplosive = true;
    bool isBurning = false;  // many small hits in place of one
    float timeToxic = 0, dmgRateToxicPerSecond = 0;
};
DESCRIBE(SerpentsGazeSkillSet, amount, damageMultiplier, exploseDamageMultiplier, hitDelay, freezeTime,
         isExplosive, isBurning, timeToxic, dmgRateToxicPerSecond)

// Turns with the player, who so looks between the two wherever he looks.
class SerpentsGazeSnake : public SkillItem {
    DESCRIBED(SkillItem)
public:
    static constexpr float kReady = 1;  // seconds until it attacks
    Vec3 Mouth() const { return firePos->Position(); }

private:
    Routine<> Live() override {
        constexpr float kFade = 0.1f;
        static constexpr std::pair<const char*, float> kPoses[] = {
            {"Appear", kReady / 2}, {"Idle", kReady / 2}, {"Attack", 1}, {"Idle", 8}, {"Disappear", 1}};
        const Rotation back = Ahead().Inverse();
        place = back * (Position() - launch->player->Position());
        turn = back * Turn();
        for (const auto& [pose, seconds] : kPoses) {
            Get<Animator>()->CrossFade(pose, kFade);
            co_await Seconds(seconds);
        }
    }

    Rotation Ahead() const { return Rotation::Look(launch->player->Object().Forward().Flat()); }
    void OnLateFrame() override {
        if (IsOut()) Object().SetPlace(launch->player->Position() + Ahead() * place, Ahead() * turn);
    }

    Ref<SceneObject> firePos;
    Vec3 place;  // seen from the player
    Rotation turn;
};
DESCRIBE(SerpentsGazeSnake, firePos)

// One look, at all whom the player sees when it arrives.
class SerpentsGazeItem : public SkillItemWith<SerpentsGazeSkillSet> {
    DESCRIBED(SkillItem)
public:
    // How it holds and bursts them is that of the skill, whatever its own record says.
    void Init(const SerpentsGazeSkillSet& record, const SerpentsGazeSkillSet& ofSkill,
              const Ref<const SerpentsGazeSnake>& looking) {
        set = record, common = ofSkill, snake = looking;
    }

private:
    static constexpr float kTick = 0.1f;  // seconds

    Routine<> Live() override {
        constexpr float kFades = 0.25f;
        _lines->SetLocalScale({});
        co_await Seconds(set.hitDelay);
        Tween::Scale(*_lines, Vec3::One(), kFades);
        const Targets::Zombies visible = Targets::Visible(*launch->player);
        seen.assign(visible.begin(), visible.end());
        for (const auto& enemy : visible) {
            if (!set.isBurning) Hit(*enemy, set.damageMultiplier, {.flinches = false});
            if (enemy->isDead()) continue;
            set.timeToxic > 0 ? Poison(*enemy) : Enthral(*enemy);
        }
        for (Rhythm tick(kTick, std::max(set.timeToxic, set.freezeTime)); !tick.IsOver();
             co_await NextFrame())
            for (; tick.IsDue(); ++tick)
                if (set.isBurning) Burn(tick.IsEach(5));
        Tween::Scale(*_lines, {}, kFades);
        co_await Seconds(kFades);
    }

    void OnLateFrame() override {
        if (snake && snake->IsOut()) Object().SetPlace(snake->Mouth(), snake->Turn());
    }

    void Burn(bool isSeen) {
        for (const ZombieHandle& enemy : seen) {
            if (!enemy.IsAlive()) continue;
            Hit(*enemy, set.damageMultiplier * kTick, {.flinches = false, .shows = isSeen});
            if (isSeen) Enthral(*enemy);
        }
    }

    void Poison(ZombieBase& enemy) const {
        enemy.CrystalToxicEffect(launch->player, launch->damage * set.dmgRateToxicPerSecond / 2,
                                 set.timeToxic, 0);
    }

    void Enthral(ZombieBase& enemy) const {
        constexpr float kBurst = 3;
        const bool isHeld = launch->Hold(
            enemy, {.kind = Hold::Slow, .seconds = common.freezeTime, .strength = 0.02, .look = "Petrified"});
        if (!isHeld || !common.isExplosive) return;
        if (const auto known = launch->MarkOn(enemy)) return known->Renew(common.freezeTime);
        launch->Mark(
            enemy, mark,
            [by = launch, factor = common.exploseDamageMultiplier, blast = blast, shake = shake](
                Vec3 place, ZombieBase* alive) {
                if (alive) return;
                Effect::Play(blast, place);
                by->Hit(Targets::InDisc(place, kBurst), factor, {.from = place});
                shake.Play(by->Gun());
            },
            common.freezeTime);
    }

    SerpentsGazeSkillSet common;
    Ref<const SerpentsGazeSnake> snake;
    std::vector<ZombieHandle> seen;
    Ref<SceneObject> _lines;
    TemplateRef mark, blast;
    ShakeCameraData shake;
};
DESCRIBE(SerpentsGazeItem, _lines, mark, blast, shake)

// Flies ever faster at its enemy. When he dies it flies on, and it bursts on the first whom it meets.
class SerpentsGazePoisonItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& target) { enemy = target; }

private:
    Routine<> Live() override {
        constexpr float kGrows = 0.5f, kLives = 3, kSpeed = 15, kArrives = 0.5f, kFar = 40, kFades = 0.125f;
        const float end = Time::Now() + kLives;
        Object().SetLocalScale({});
        Tween::Scale(Object(), Vec3::One(), kGrows).Ease(Ease::OutBack);
        co_await Seconds(kGrows);
        if (!enemy.IsAlive()) enemy = ListExtensions::RandomElement(Targets::All());
        for (float haste = 1; Time::Now() < end; haste = std::min(haste + Time::Delta() / 2, 3.0f)) {
            const Vec3 goal =
                enemy.IsAlive() ? Targets::AimPoint(*enemy) : Position() + Object().Forward() * kFar;
            if (Distance(Position(), goal) < kArrives || MeetsSomebody()) break;
            Object().LookAt(goal);
            SetPosition(MoveTowards(Position(), goal, kSpeed * haste * Time::Delta()));
            co_await NextFrame();
        }
        Burst();
        Tween::Scale(Object(), {}, kFades);
        co_await Seconds(kFades);
    }

    bool MeetsSomebody() const {
        constexpr float kNear = 0.4f, kChest = 1.2f;
        return !Targets::InColumn(Position() - Vec3::Up() * kChest, kNear, 2 * kChest).empty();
    }

    // Where many burst, each shows only its own enemy's number.
    void Burst() {
        constexpr float kReach = 2, kFactor = 5, kPoisonTick = 0.05f, kPoisoned = 10;
        Effect::Play(blast, Position());
        shake.Play(launch->Gun());
        for (const auto& near : Targets::InDisc(Position(), kReach)) {
            Hit(*near, kFactor, {.shows = near == enemy.Get()});
            if (!near->isDead())
                near->CrystalToxicEffect(launch->player, launch->damage * kPoisonTick, kPoisoned, 0);
        }
    }

    ZombieHandle enemy;
    TemplateRef blast;
    ShakeCameraData shake;
};
DESCRIBE(SerpentsGazePoisonItem, blast, shake)

class SerpentsGazeSkill : public SkillFamily<DamageType::SerpentsGaze, SerpentsGazeSkillSet> {
    DESCRIBED(BaseSkill)
    static constexpr std::size_t kOfLaterLooks = 3, kOfToxicLook = 4;  // records

    bool MayStart(const ZombieBehitEvent& hit) const override {
        return !hit.player->isHologram && !Targets::All().empty();
    }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        StartRoutine(Attack(Raise(freezeSnake, -3), Raise(poisonSnake, 2.5f)));
    }

    // A little behind the player's gun. It leans in, so that he sees its head.
    Ref<SerpentsGazeSnake> Raise(const TemplateRef& snake, float aside) const {
        constexpr float kLeansIn = 18;
        const SceneObject& eye = player->IsMain() ? player->mainCamera->Object() : player->Object();
        const Vec3 place =
            gunController->gunModel->Position() + eye.Right() * aside - eye.Forward() - Vec3::Up();
        const Rotation turn = Rotation::Look(player->Object().Forward().Flat()) *
                              Rotation::Euler(0, aside < 0 ? kLeansIn : -kLeansIn, 0);
        return launch->Spawn<SerpentsGazeSnake>(snake, {place, turn});
    }

    Routine<> Attack(Ref<SerpentsGazeSnake> freeze, Ref<SerpentsGazeSnake> poison) {
        constexpr float kBetween = 2;
        const SerpentsGazeSkillSet now = currentSkillSet;
        co_await Seconds(SerpentsGazeSnake::kReady);
        Look(gaze, *freeze, now);
        for (const auto& enemy : Targets::Visible(*player))
            launch->Spawn<SerpentsGazePoisonItem>(bullet, poison->Mouth(), ZombieHandle(enemy));
        for (int look = 1; look < now.amount; ++look) {
            co_await Seconds(kBetween);
            Look(gaze, *freeze, _skillSets.at(kOfLaterLooks));
            if (look == 1) Look(toxicGaze, *poison, _skillSets.at(kOfToxicLook));
        }
    }
    void Look(const TemplateRef& look, const SerpentsGazeSnake& snake,
              const SerpentsGazeSkillSet& record) const {
        launch->Spawn<SerpentsGazeItem>(look, {snake.Mouth(), snake.Turn()}, record, currentSkillSet,
                                        Ref<const SerpentsGazeSnake>(&snake));
    }

    TemplateRef freezeSnake, poisonSnake, gaze, toxicGaze, bullet;
};
DESCRIBE(SerpentsGazeSkill, _skillSets, freezeSnake, poisonSnake, gaze, toxicGaze, bullet)

}  // namespace Orvale
