// A fruit that lies in front of an enemy. It bursts when the player shoots it, when an enemy touches it, or
// when its time is over.

#include <algorithm>

#include "engine/core/enum_info.h"
#include "engine/physics/collider.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_launch.h"
#include "skills/pickups/gun_pickup.h"
#include "terms/damage_type.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// How one kind of fruit looks, in four phases: it appears (Start), waits (Loop), bursts (Exp) and crumbles
// (Destroy).
class FruitItem4Phase : public Component {
    DESCRIBED(Component)
public:
    DESCRIBED_NESTED_ENUM(Fruit4Phase, int, Start = 0, Loop = 1, Exp = 2, Destroy = 3)
    void Begin() { Play(Fruit4Phase::Start, /*seconds=*/1, Fruit4Phase::Loop); }
    void Explode() { Play(Fruit4Phase::Exp, /*seconds=*/0.1f, Fruit4Phase::Destroy); }

private:
    // Shows the first phase for some seconds, and then the second one.
    void Play(Fruit4Phase first, float seconds, Fruit4Phase second) {
        playing.Stop();
        playing = StartRoutine(ShowBoth(first, seconds, second));
    }
    Routine<> ShowBoth(Fruit4Phase first, float seconds, Fruit4Phase second) {
        Show(first);
        co_await Seconds(seconds);
        Show(second);
    }
    void Show(Fruit4Phase phase) const {
        Core->SetActive(phase <= Fruit4Phase::Loop);
        StartObj->SetActive(phase == Fruit4Phase::Start);
        LoopObj->SetActive(phase == Fruit4Phase::Loop);
        ExplodeObj->SetActive(phase >= Fruit4Phase::Exp);
        DestroyObj->SetActive(phase == Fruit4Phase::Destroy);
    }

    // Core is shown until the burst, and the others as Show says.
    Ref<SceneObject> Core, StartObj, LoopObj, ExplodeObj, DestroyObj;
    RoutineHandle playing;
};
DESCRIBE(FruitItem4Phase, Core, StartObj, LoopObj, ExplodeObj, DestroyObj)

class FruitItem : public GunPickup {
    DESCRIBED(GunPickup)
public:
    FruitItem() : GunPickup(DamageType::Fruit) {}
    void BeHit() override {
        if (!IsOut() || hasBurst) return;
        hasBurst = true;
        StartRoutine(Burst());
    }

private:
    void Expire() override { BeHit(); }        // a fruit bursts, even if nobody has shot it
    static constexpr float EFFECT_RADIUS = 5;  // metres
    static constexpr float DELAY_DESPAWN = 2;  // seconds after the burst
    static constexpr float MIN_APPEAR = 1;     // seconds before enemies can make the fruit burst

    // A fruit that lies far away is larger, so that the player can hit it. Up to 5 m away, it has MIN_SCALE.
    // From there, its scale grows over the next 15 m to MAX_SCALE.
    static constexpr float MIN_DISTANCE_SCALE = 5, MAX_DISTANCE_SCALE = 15;  // metres
    static constexpr float MIN_SCALE = 2, MAX_SCALE = 5;

    void Appear(int type) override {
        skillType = FruitSkillType{type};
        hasBurst = false;
        for (const auto& look : item4Phase) look->Object().SetActive(look == item4Phase.at(type));
        item4Phase.at(type)->Begin();
        Get<Collider>()->SetEnabled(true);
        const float beyond = Distance(Position(), launch->player->Position()) - MIN_DISTANCE_SCALE;
        const float size = MIN_SCALE + beyond * (MAX_SCALE - MIN_SCALE) / MAX_DISTANCE_SCALE;
        Object().SetLocalScale(Vec3::One() * std::clamp(size, MIN_SCALE, MAX_SCALE));
        StartRoutine(BurstWhenTouched());
    }

    Routine<> BurstWhenTouched() {
        co_await Seconds(MIN_APPEAR);
        co_await Until([this] {
            const float size = Object().LocalScale().x;
            return !Targets::InColumn(Position(), reach * size, size).empty();
        });
        BeHit();
    }

    Routine<> Burst() {
        for (const auto& enemy : Targets::InBall(Position(), EFFECT_RADIUS)) Strike(*enemy);
        Get<Collider>()->SetEnabled(false);
        launch->player->CameraGrenadesExplose();  // only shakes the view
        item4Phase.at(Index(skillType))->Explode();
        ShowBadge();
        co_await Seconds(DELAY_DESPAWN);
        Despawn();
    }

    void Strike(ZombieBase& enemy) const {
        constexpr float kFlees = 2, kBurns = 3;  // seconds
        constexpr float kFirstFlame = 0.05f;     // the first flame's part of the damage; the fire then grows
        const GunSkills& gun = launch->gunSkills;
        const float factor = gun.FruitXDamageRate;
        using enum FruitSkillType;
        // Only the watermelon throws dead bodies away.
        const float push = skillType == Watermelon_Orange ? 10000.0f : 0;
        launch->Hit(enemy, factor, {.from = Position(), .push = push});
        switch (skillType) {
            case Grape_Fear_Red:
                launch->Hold(enemy, {.kind = Hold::Fear, .seconds = kFlees});
                Effect::Play(fearFx, enemy.HeadPosition());
                break;
            case Watermelon_Orange:
                launch->Hold(enemy, {.kind = Hold::Burn,
                                     .seconds = kBurns,
                                     .strength = launch->damage * factor * kFirstFlame});
                break;
            case Coconu_Blue:
                launch->Hold(enemy,
                             {.kind = Hold::Freeze, .seconds = gun.FruitAffectedTime, .look = "Frozen"});
                break;
            case PipeApple_Violet:
                launch->Hold(enemy, {.kind = Hold::Stun, .seconds = gun.FruitAffectedTime});
                break;
        }
    }

    FruitSkillType skillType{};
    bool hasBurst = false;

    // Values of the template
    std::vector<Ref<FruitItem4Phase>> item4Phase;  // the look of each kind, in the order of FruitSkillType
    TemplateRef fearFx;
    float reach = 0.4f;  // metres within which an enemy touches the fruit, at size 1
};
DESCRIBE(FruitItem, item4Phase, fearFx, reach)

}  // namespace Orvale
