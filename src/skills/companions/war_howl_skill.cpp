// A howling warrior drops on the enemy who was hit. He slashes around himself, then twice down the street,
// leaps on somebody, and falls back from there with a blast that throws up the crowd.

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
    float sizeMul = 1;
    int amount = 1;  // warriors, one a second
    float damageMultiplier = 2, range = 3;
    float slashDamageMultiplier = 2.5f, timelife = 5;  // how long he slashes around himself
    float longSlashDamageMultiplier = 10;              // 0: he leaves before
    float slowMultiplier = 0.5f, slowTime = 3;
    float axeDamageMultiplier = 12, axeRange = 2, rangeFindingZb = 7;
    bool isUlti = true;  // he also leaps
    float ultiExploseDamage = 20, ultiExploseRange = 5;
};
DESCRIBE(WarHowlSkillSet, sizeMul, amount, damageMultiplier, range, slashDamageMultiplier, timelife,
         longSlashDamageMultiplier, slowMultiplier, slowTime, axeDamageMultiplier, axeRange, rangeFindingZb,
         isUlti, ultiExploseDamage, ultiExploseRange)

class WarHowlItem : public SkillItemWith<WarHowlSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kDrops = 0.2f, kHigh = 4, kAppears = 1.5f;
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        Dissolve(Object(), 0, 0);
        body->Get<Figure>()->Begin("Hologram");  // so the player knows a friend
        Animate("Idle");
        body->SetLocalPosition({0, kHigh, 0});
        Tween::MoveLocal(*body, {}, kDrops).Ease(Ease::InQuad);
        co_await Seconds(kDrops);
        Strike(landFx, Position(), set.range, set.damageMultiplier, &shakeLand);
        co_await Seconds(kAppears);
        co_await SlashAround();
        if (set.longSlashDamageMultiplier > 0) {
            co_await SlashFar();
            if (set.isUlti) co_await LeapAndFall();
        }
        Effect::Play(leaveFx, Position());
        Dissolve(Object(), 1, 1);
        co_await Seconds(1);
    }

    // Two slashes, again and again.
    Routine<> SlashAround() {
        constexpr float kFirst = 0.5f, kSecond = 1.2f, kAgain = 2.5f;
        Animate("Slash");
        float age = 0;
        for (int slash = 0;; ++slash) {
            const float next = kAgain * static_cast<float>(slash / 2) + (slash % 2 == 0 ? kFirst : kSecond);
            if (next >= set.timelife) break;
            co_await Seconds(next - std::exchange(age, next));
            Strike(slashFx, Position(), set.range, set.slashDamageMultiplier);
        }
        co_await Seconds(set.timelife - age);
    }

    Routine<> SlashFar() {
        static constexpr float kSlashes[] = {0.5f, 0.8f};  // seconds before each
        constexpr float kFar = 22, kAngle = 28, kEye = 1.7f;
        Contacts slowed;
        Animate("LongSlash");
        LookAtSomebody(kFar);
        for (const float pause : kSlashes) {
            co_await Seconds(pause);
            Effect::Play(longSlashFx, Position(), Turn());
            const Vec3 eye = Position() + Vec3::Up() * kEye;
            Targets::Zombies before = Targets::InCone(eye, Object().Forward(), kFar, kAngle);
            std::erase_if(before, [&](const auto& enemy) { return enemy->isBehindWall(eye); });
            Hit(before, set.longSlashDamageMultiplier);
            for (const auto& enemy : slowed.New(before))
                launch->Hold(*enemy,
                             {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
        }
    }

    Routine<> LeapAndFall() {
        constexpr float kRests = 1.5f, kCrouches = 0.3f, kInTheAir = 4.5f, kAstray = 3;
        const Vec3 home = Position();
        Animate("Idle");
        co_await Seconds(kRests);
        const ZombieHandle prey = LookAtSomebody(set.rangeFindingZb);
        Animate("Axe");
        co_await Seconds(kCrouches);
        const Vec3 goal = prey.IsAlive() ? Targets::GroundPoint(prey->Position())
                                         : home + Random::InsideUnitSphere().Flat() * kAstray;
        co_await Leap(goal);
        Strike(axeFx, Position(), set.axeRange, set.axeDamageMultiplier, &shakeAxe);
        Animate("Idle");
        co_await Seconds(kRests);
        Effect::Play(aimFx, home);  // there he will fall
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
        constexpr float kSeconds = 0.5f, kHigh = 2.5f;
        Face(to);
        Tween::Jump(Object(), to, kHigh, 1, kSeconds);
        co_await Seconds(kSeconds);
        SetPosition(to);
    }

    // Gives whom it has reached.
    Targets::Zombies Strike(const TemplateRef& effect, Vec3 place, float radius, float factor,
                            const ShakeCameraData* shake = nullptr) const {
        Effect::Play(effect, place, Turn());
        if (shake) shake->Play(launch->Gun());
        const Targets::Zombies reached = Targets::InDisc(place, radius);
        Hit(reached, factor);
        return reached;
    }

    ZombieHandle LookAtSomebody(float radius) {
        const ZombieHandle found = ListExtensions::RandomElement(Targets::InDisc(Position(), radius));
        if (found) Face(found->Position());
        return found;
    }
    void Face(Vec3 place) {
        if (const Vec3 way = (place - Position()).Flat(); way.Length() > 0) SetTurn(Rotation::Look(way));
    }
    void Animate(const char* state) const { body->Get<Animator>()->CrossFade(state, 0.1f); }

    Ref<SceneObject> body;
    TemplateRef landFx, slashFx, longSlashFx, axeFx, aimFx, fallFx, leaveFx;
    ShakeCameraData shakeLand, shakeAxe, shakeFall;
};
DESCRIBE(WarHowlItem, body, landFx, slashFx, longSlashFx, axeFx, aimFx, fallFx, leaveFx, shakeLand, shakeAxe,
         shakeFall)

class WarHowlSkill : public SkillFamily<DamageType::WarHowl, WarHowlSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        StartRoutine(SendWarriors(Targets::GroundPoint(hit.zombie->Position()), currentSkillSet));
    }
    Routine<> SendWarriors(Vec3 centre, WarHowlSkillSet set) {
        constexpr float kApart = 3;
        DUtil::Points places = DUtil::GenerateCirclePoints(centre, set.amount - 1, kApart);
        places.insert(places.begin(), centre);
        for (const Vec3 place : places) {
            launch->Spawn<WarHowlItem>(_skillItem, Targets::GroundPoint(place), set);
            co_await Seconds(1);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(WarHowlSkill, _skillSets, _skillItem)

}  // namespace Orvale
