// Two snakes rise beside the player.
//
// 1. The left snake looks at all enemies who are not behind a wall. They are hurt, and hardly move for a
//    while. Those who die in this time explode and hurt their neighbours.
// 2. At the same time, the right snake spits a ball of poison at each of these enemies.
// 3. Two seconds later both snakes look at the enemies. Now the left snake's look hurts them again and again,
//    and that of the right snake poisons them.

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
    int amount = 2;  // how often the left snake looks; if that is more than once, the right snake looks once
    // What a look and the explosion of an enemy deal, times the damage of the hit that has set off the skill.
    float damageMultiplier = 5, exploseDamageMultiplier = 5;
    float hitDelay = 1;       // seconds from the start of a look to its effect
    float freezeTime = 3;     // seconds that enemies hardly move
    bool isExplosive = true;  // whether enemies explode if they die in this time
    bool isBurning = false;   // whether a look deals its damage each second, in ten small hits, and not once
    float timeToxic = 0;      // seconds that enemies are poisoned; 0 for a look that slows them down instead
    float dmgRateToxicPerSecond = 0;  // the poison's damage a second, times the damage of the same hit
};
DESCRIBE(SerpentsGazeSkillSet, amount, damageMultiplier, exploseDamageMultiplier, hitDelay, freezeTime,
         isExplosive, isBurning, timeToxic, dmgRateToxicPerSecond)

// A snake keeps its place beside the player: when he turns, it moves around him. So he always looks out
// between the two snakes.
class SerpentsGazeSnake : public SkillItem {
    DESCRIBED(SkillItem)
public:
    static constexpr float kReady = 1;  // seconds from the snake's start until it attacks
    Vec3 Mouth() const { return firePos->Position(); }

private:
    Routine<> Live() override {
        constexpr float kFade = 0.1f;  // seconds
        // The animator's states, and for how many seconds each is shown.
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

    Ref<SceneObject> firePos;  // the mouth
    Vec3 place;                // `place` and `turn` are relative to the player
    Rotation turn;
};
DESCRIBE(SerpentsGazeSnake, firePos)

// A look of a snake. It acts `hitDelay` seconds after its start, on all enemies who are not behind a wall
// then.
class SerpentsGazeItem : public SkillItemWith<SerpentsGazeSkillSet> {
    DESCRIBED(SkillItem)
public:
    // Each look has a record of its own. But how long enemies hardly move, and whether they explode, always
    // comes from the record of the skill, `ofSkill`.
    void Init(const SerpentsGazeSkillSet& record, const SerpentsGazeSkillSet& ofSkill,
              const Ref<const SerpentsGazeSnake>& looking) {
        set = record;
        common = ofSkill;
        snake = looking;
    }

private:
    static constexpr float kTick = 0.1f;  // seconds from one small hit to the next, if `isBurning` is set

    Routine<> Live() override {
        constexpr float kFades = 0.25f;  // seconds
        constexpr int kShown = 5;        // each fifth tick shows damage numbers
        _lines->SetLocalScale({});
        co_await Seconds(set.hitDelay);
        Tween::Scale(*_lines, Vec3::One(), kFades);
        const Targets::Zombies visible = Targets::Visible(*launch->player);
        seen.assign(visible.begin(), visible.end());
        for (const auto& enemy : visible) {
            if (!set.isBurning) Hit(*enemy, set.damageMultiplier, {.flinches = false});
            if (enemy->isDead()) continue;
            if (set.timeToxic > 0)
                Poison(*enemy);
            else
                Enthral(*enemy);
        }
        for (Rhythm tick(kTick, std::max(set.timeToxic, set.freezeTime)); !tick.IsOver();
             co_await NextFrame())
            for (; tick.IsDue(); ++tick)
                if (set.isBurning) Burn(tick.IsEach(kShown));
        Tween::Scale(*_lines, /*scale=*/{}, kFades);
        co_await Seconds(kFades);
    }

    void OnLateFrame() override {
        if (snake && snake->IsOut()) Object().SetPlace(snake->Mouth(), snake->Turn());
    }

    // A small hit for each enemy. With `isSeen`, it shows its damage number, and the enemy stays slow for
    // longer.
    void Burn(bool isSeen) {
        for (const ZombieHandle& enemy : seen) {
            if (!enemy.IsAlive()) continue;
            Hit(*enemy, set.damageMultiplier * kTick, {.flinches = false, .shows = isSeen});
            if (isSeen) Enthral(*enemy);
        }
    }

    void Poison(ZombieBase& enemy) const {
        constexpr int kTicksOfPoison = 2;  // in a second
        // With a share of 0, each tick does this fixed damage, whatever health the enemy has.
        enemy.CrystalToxicEffect(launch->player, launch->damage * set.dmgRateToxicPerSecond / kTicksOfPoison,
                                 set.timeToxic, /*sharePerSecond=*/0);
    }

    // The enemy hardly moves for some seconds, and has a mark above his head. If he dies in this time, he
    // explodes.
    void Enthral(ZombieBase& enemy) const {
        constexpr float kBurst = 3;            // metres that the explosion reaches
        constexpr double kAlmostStill = 0.02;  // times his usual speed
        const bool isHeld = launch->Hold(enemy, {.kind = Hold::Slow,
                                                 .seconds = common.freezeTime,
                                                 .strength = kAlmostStill,
                                                 .look = "Petrified"});
        if (!isHeld || !common.isExplosive) return;
        if (const auto present = launch->MarkOn(enemy)) return present->Renew(common.freezeTime);
        launch->Mark(
            enemy, mark,
            [by = launch, factor = common.exploseDamageMultiplier, blast = blast, shake = shake](
                Vec3 place, ZombieBase* alive) {
                if (alive) return;  // the time of the mark is over
                Effect::Play(blast, place);
                by->Hit(Targets::InDisc(place, kBurst), factor, {.from = place});
                shake.Play(by->Gun());
            },
            common.freezeTime);
    }

    SerpentsGazeSkillSet common;  // the record of the skill
    Ref<const SerpentsGazeSnake> snake;
    std::vector<ZombieHandle> seen;  // the enemies on whom the look acts
    Ref<SceneObject> _lines;         // the rays from the snake's eyes
    TemplateRef mark, blast;
    ShakeCameraData shake;
};
DESCRIBE(SerpentsGazeItem, _lines, mark, blast, shake)

// A ball of poison that flies at its enemy, ever faster. If he dies, the ball flies straight on. It bursts at
// the first enemy on its way, or after three seconds.
class SerpentsGazePoisonItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& target) { enemy = target; }

private:
    Routine<> Live() override {
        constexpr float kGrows = 0.5f, kLives = 3, kFades = 0.125f;  // seconds
        constexpr float kArrives = 0.5f, kFar = 40;                  // metres
        constexpr float kSpeed = 15;                                 // metres a second at first
        constexpr float kMostHaste = 3;                              // times the first speed
        const float end = Time::Now() + kLives;
        Object().SetLocalScale({});
        Tween::Scale(Object(), Vec3::One(), kGrows).Ease(Ease::OutBack);
        co_await Seconds(kGrows);
        if (!enemy.IsAlive()) enemy = ListExtensions::RandomElement(Targets::All());
        for (float haste = 1; Time::Now() < end; haste = std::min(haste + Time::Delta() / 2, kMostHaste)) {
            const Vec3 goal =
                enemy.IsAlive() ? Targets::AimPoint(*enemy) : Position() + Object().Forward() * kFar;
            if (Distance(Position(), goal) < kArrives || MeetsSomebody()) break;
            Object().LookAt(goal);
            SetPosition(MoveTowards(Position(), goal, kSpeed * haste * Time::Delta()));
            co_await NextFrame();
        }
        Burst();
        Tween::Scale(Object(), /*scale=*/{}, kFades);
        co_await Seconds(kFades);
    }

    bool MeetsSomebody() const {
        constexpr float kNear = 0.4f;   // metres to the side
        constexpr float kChest = 1.2f;  // metres from an enemy's feet, at which the ball flies
        return !Targets::InColumn(Position() - Vec3::Up() * kChest, kNear, 2 * kChest).empty();
    }

    // Hurts and poisons all enemies around. Only the ball's own enemy shows a damage number, because many
    // balls may burst at the same place.
    void Burst() {
        constexpr float kReach = 2;      // metres
        constexpr float kPoisoned = 10;  // seconds
        constexpr float kFactor = 5;     // times the damage of the gun's hit
        // Times the same damage, for each tick of the poison. There are two ticks a second.
        constexpr float kPoisonTick = 0.05f;
        Effect::Play(blast, Position());
        shake.Play(launch->Gun());
        for (const auto& near : Targets::InDisc(Position(), kReach)) {
            Hit(*near, kFactor, {.shows = near == enemy.Get()});
            if (!near->isDead())
                near->CrystalToxicEffect(launch->player, launch->damage * kPoisonTick, kPoisoned,
                                         /*sharePerSecond=*/0);
        }
    }

    ZombieHandle enemy;  // at whom the ball flies
    TemplateRef blast;
    ShakeCameraData shake;
};
DESCRIBE(SerpentsGazePoisonItem, blast, shake)

class SerpentsGazeSkill : public SkillFamily<DamageType::SerpentsGaze, SerpentsGazeSkillSet> {
    DESCRIBED(BaseSkill)
    // Indices in `_skillSets`: the records of the left snake's later looks, and of the right snake's look.
    static constexpr std::size_t kOfLaterLooks = 3, kOfToxicLook = 4;

    // The player's double (hologram) has no snakes.
    bool MayStart(const ZombieBehitEvent& hit) const override {
        return !hit.player->isHologram && !Targets::All().empty();
    }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        constexpr float kLeft = -3, kRight = 2.5f;  // metres from the gun
        StartRoutine(Attack(Raise(freezeSnake, kLeft), Raise(poisonSnake, kRight)));
    }

    // Puts a snake a little behind the player's gun and `aside` metres to the right. It leans towards the
    // middle, so that the player sees its head.
    Ref<SerpentsGazeSnake> Raise(const TemplateRef& snake, float aside) const {
        constexpr float kLeansIn = 18;  // degrees
        const SceneObject& eye = player->IsMain() ? player->mainCamera->Object() : player->Object();
        const Vec3 place =
            gunController->gunModel->Position() + eye.Right() * aside - eye.Forward() - Vec3::Up();
        const Rotation turn = Rotation::Look(player->Object().Forward().Flat()) *
                              Rotation::Euler(0, aside < 0 ? kLeansIn : -kLeansIn, 0);
        return launch->Spawn<SerpentsGazeSnake>(snake, {place, turn});
    }

    Routine<> Attack(Ref<SerpentsGazeSnake> freeze, Ref<SerpentsGazeSnake> poison) {
        constexpr float kBetween = 2;  // seconds
        const SerpentsGazeSkillSet now = currentSkillSet;
        co_await Seconds(SerpentsGazeSnake::kReady);
        SendGaze(gaze, *freeze, now);
        for (const auto& enemy : Targets::Visible(*player))
            launch->Spawn<SerpentsGazePoisonItem>(bullet, poison->Mouth(), ZombieHandle(enemy));
        for (int look = 1; look < now.amount; ++look) {
            co_await Seconds(kBetween);
            SendGaze(gaze, *freeze, _skillSets.at(kOfLaterLooks));
            if (look == 1) SendGaze(toxicGaze, *poison, _skillSets.at(kOfToxicLook));
        }
    }
    void SendGaze(const TemplateRef& look, const SerpentsGazeSnake& snake,
                  const SerpentsGazeSkillSet& record) const {
        launch->Spawn<SerpentsGazeItem>(look, {snake.Mouth(), snake.Turn()}, record, currentSkillSet,
                                        Ref<const SerpentsGazeSnake>(&snake));
    }

    TemplateRef freezeSnake, poisonSnake, gaze, toxicGaze, bullet;
};
DESCRIBE(SerpentsGazeSkill, _skillSets, freezeSnake, poisonSnake, gaze, toxicGaze, bullet)

}  // namespace Orvale
