// A warrior drops from above on the enemy who was hit, and fights in these steps:
//
// 1. SlashAround: he slashes at the enemies around him for some seconds.
// 2. SlashFar: two long slashes hurt and slow down the enemies before him.
// 3. LeapAndFall: he leaps on an enemy, and then back. His landing there throws enemies into the air.
//
// "Howl" is also the name of another skill, which makes guns stronger. The two have nothing in common.

#include "core/list_extensions.h"
#include "core/util/geometry.h"
#include "effects/dissolving.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "engine/render/figure.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct WarHowlSkillSet {
    DESCRIBED_RECORD()
    // Times are in seconds and distances in metres. The damage values are multiplied with the damage of the
    // gun's hit that has set off the skill.
    float sizeMul = 1;
    int amount = 1;              // how many warriors come, one each second
    float damageMultiplier = 2;  // the damage of a warrior's first landing
    float range = 3;             // the radius of this landing, and of the slashes around him
    float slashDamageMultiplier = 2.5f;
    float timelife = 5;                    // how long the warrior slashes around himself
    float longSlashDamageMultiplier = 10;  // with 0 the warrior leaves after the slashes around him
    // The part of his speed that an enemy keeps after a long slash, and for how long he is slow.
    float slowMultiplier = 0.5f, slowTime = 3;
    float axeDamageMultiplier = 12, axeRange = 2;        // damage and radius of the leap on an enemy
    float rangeFindingZb = 7;                            // how far away this enemy may be
    bool isUlti = true;                                  // whether the warrior leaps at all
    float ultiExploseDamage = 20, ultiExploseRange = 5;  // damage and radius of the leap back
};
DESCRIBE(WarHowlSkillSet, sizeMul, amount, damageMultiplier, range, slashDamageMultiplier, timelife,
         longSlashDamageMultiplier, slowMultiplier, slowTime, axeDamageMultiplier, axeRange, rangeFindingZb,
         isUlti, ultiExploseDamage, ultiExploseRange)

// The warrior.
class WarHowlItem : public SkillItemWith<WarHowlSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kDrops = 0.2f, kAfterLanding = 1.5f, kVanishes = 1;  // seconds
        constexpr float kHigh = 4;                                           // metres
        constexpr float kVisible = 0, kInvisible = 1;                        // for Dissolve
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        Dissolve(Object(), kVisible, /*seconds=*/0);  // a warrior from the pool is still invisible
        body->Get<Figure>()->Begin("Hologram");       // so that the player doesn't take him for an enemy
        Animate("Idle");
        body->SetLocalPosition({0, kHigh, 0});
        Tween::MoveLocal(*body, /*position=*/{}, kDrops).Ease(Ease::InQuad);
        co_await Seconds(kDrops);
        Strike(landFx, Position(), set.range, set.damageMultiplier, &shakeLand);
        co_await Seconds(kAfterLanding);
        co_await SlashAround();
        if (set.longSlashDamageMultiplier > 0) {
            co_await SlashFar();
            if (set.isUlti) co_await LeapAndFall();
        }
        Effect::Play(leaveFx, Position());
        Dissolve(Object(), kInvisible, kVanishes);
        co_await Seconds(kVanishes);
    }

    // The clip "Slash" repeats itself. It shows two slashes, and the enemies are hit at these moments.
    Routine<> SlashAround() {
        constexpr float kFirst = 0.5f, kSecond = 1.2f;  // seconds from the clip's start to each slash
        constexpr float kClip = 2.5f;                   // seconds that the clip lasts
        Animate("Slash");
        float age = 0;
        for (int slash = 0;; ++slash) {
            const auto clipsBefore = static_cast<float>(slash / 2);
            const float next = kClip * clipsBefore + (slash % 2 == 0 ? kFirst : kSecond);
            if (next >= set.timelife) break;
            co_await Seconds(next - age);
            age = next;
            Strike(slashFx, Position(), set.range, set.slashDamageMultiplier);
        }
        co_await Seconds(set.timelife - age);
    }

    Routine<> SlashFar() {
        static constexpr float kPauses[] = {0.5f, 0.8f};  // seconds before each slash
        constexpr float kFar = 22, kEye = 1.7f;           // metres
        constexpr float kAngle = 28;                      // degrees to each side
        Contacts slowed;  // so that the second slash doesn't slow the same enemies again
        Animate("LongSlash");
        LookAtSomebody(kFar);
        for (const float pause : kPauses) {
            co_await Seconds(pause);
            Effect::Play(longSlashFx, Position(), Turn());
            const Vec3 eye = Position() + Vec3::Up() * kEye;
            Targets::Zombies reached = Targets::InCone(eye, Object().Forward(), kFar, kAngle);
            std::erase_if(reached, [&](const auto& enemy) { return enemy->isBehindWall(eye); });
            Hit(reached, set.longSlashDamageMultiplier);
            for (const auto& enemy : slowed.New(reached))
                launch->Hold(*enemy,
                             {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
        }
    }

    Routine<> LeapAndFall() {
        constexpr float kRests = 1.5f, kCrouches = 0.3f, kInTheAir = 4.5f;  // seconds
        constexpr float kWithoutPrey = 3;  // metres at most; if nobody is near, he leaps to a random place
        const Vec3 home = Position();
        Animate("Idle");
        co_await Seconds(kRests);
        const ZombieHandle prey = LookAtSomebody(set.rangeFindingZb);
        Animate("Axe");
        co_await Seconds(kCrouches);
        const Vec3 goal = prey.IsAlive() ? Targets::StandingPoint(prey->Position())
                                         : home + Random::InsideUnitSphere().Flat() * kWithoutPrey;
        co_await Leap(goal);
        Strike(axeFx, Position(), set.axeRange, set.axeDamageMultiplier, &shakeAxe);
        Animate("Idle");
        co_await Seconds(kRests);
        Effect::Play(aimFx, home);  // shows players where he will land
        co_await Seconds(kRests);
        Animate("Axe");
        co_await Seconds(kCrouches);
        co_await Leap(home);
        for (const auto& enemy :
             Strike(fallFx, home, set.ultiExploseRange, set.ultiExploseDamage, &shakeFall))
            launch->Hold(*enemy, {.kind = Hold::Toss, .seconds = kInTheAir});
        Animate("Idle");
        co_await Seconds(kRests);
    }

    Routine<> Leap(Vec3 to) {
        constexpr float kSeconds = 0.5f;
        constexpr float kHigh = 2.5f;  // metres
        Face(to);
        Tween::Jump(Object(), to, kHigh, /*jumps=*/1, kSeconds);
        co_await Seconds(kSeconds);
        SetPosition(to);
    }

    // Hurts all enemies in a circle, and returns them. Without `shake`, the camera stays still.
    Targets::Zombies Strike(const TemplateRef& effect, Vec3 place, float radius, float factor,
                            const ShakeCameraData* shake = nullptr) const {
        Effect::Play(effect, place, Turn());
        if (shake) shake->Play(launch->Gun());
        const Targets::Zombies reached = Targets::InDisc(place, radius);
        Hit(reached, factor);
        return reached;
    }

    // Turns the warrior to a random enemy in this radius, and returns the enemy.
    ZombieHandle LookAtSomebody(float radius) {
        const ZombieHandle found = ListExtensions::RandomElement(Targets::InDisc(Position(), radius));
        if (found) Face(found->Position());
        return found;
    }
    void Face(Vec3 place) {
        if (const Vec3 way = (place - Position()).Flat(); way.Length() > 0) SetTurn(Rotation::Look(way));
    }
    void Animate(const char* state) const {
        constexpr float kFade = 0.1f;  // seconds
        body->Get<Animator>()->CrossFade(state, kFade);
    }

    Ref<SceneObject> body;
    TemplateRef landFx, slashFx, longSlashFx, axeFx, aimFx, fallFx, leaveFx;
    ShakeCameraData shakeLand, shakeAxe, shakeFall;
};
DESCRIBE(WarHowlItem, body, landFx, slashFx, longSlashFx, axeFx, aimFx, fallFx, leaveFx, shakeLand, shakeAxe,
         shakeFall)

class WarHowlSkill : public SkillFamily<DamageType::WarHowl, WarHowlSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        StartRoutine(SendWarriors(Targets::StandingPoint(hit.zombie->Position()), currentSkillSet));
    }
    Routine<> SendWarriors(Vec3 centre, WarHowlSkillSet set) {
        constexpr float kApart = 3;    // metres
        constexpr float kBetween = 1;  // second
        // The first warrior comes at the enemy, the others on a circle around this place.
        DUtil::Points places = DUtil::GenerateCirclePoints(centre, set.amount - 1, kApart);
        places.insert(places.begin(), centre);
        for (const Vec3 place : places) {
            launch->Spawn<WarHowlItem>(_skillItem, Targets::StandingPoint(place), set);
            co_await Seconds(kBetween);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(WarHowlSkill, _skillSets, _skillItem)

}  // namespace Orvale
