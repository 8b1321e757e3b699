#include <algorithm>
#include <cmath>

#include "engine/core/time.h"
#include "engine/render/figure.h"
#include "skills/frame/burst.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

using namespace engine;

// A fire that spreads. It begins with the two enemies who are the nearest to the hit. When one of them dies,
// the fire leaps to the two nearest enemies who don't burn yet, and does twice the damage there. If one of
// these dies too, the fire leaps once more.
class HeatWave : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr int maxZobmie = 8;     // how many enemies can burn because of one trigger
    static constexpr int kGenerations = 3;  // the first fires, and those after one and two leaps
    static constexpr int kNewFires = 2;     // the enemies whom one leap sets on fire
    static constexpr float kLasts = 5;      // seconds that an enemy burns
    static constexpr float kTick = 1;       // seconds between two losses of health
    struct Burning {
        ZombieHandle enemy;
        LastPlace place;                // where the enemy is, or has died
        int generation = 1;             // 1 for the first fires, 2 after a leap, 3 after two
        float until = 0, nextTick = 0;  // game time
    };

    Routine<> Live() override {
        burning.clear();
        count = 0;
        Leap(launch->place, 1);
        while (!burning.empty()) {
            std::vector<Burning> over;  // handled after the loop, because Leap adds fires to `burning`
            for (Burning& fire : burning) {
                fire.place.Refresh();
                if (fire.enemy.IsAlive() && Time::Now() >= fire.nextTick) {
                    fire.nextTick = Time::Now() + kTick;
                    const float factor = std::exp2(static_cast<float>(fire.generation));  // 2, 4 or 8
                    Hit(*fire.enemy, factor);
                }
                if (IsOver(fire)) over.push_back(fire);
            }
            std::erase_if(burning, IsOver);
            for (Burning& fire : over) {
                Cool(fire);
                if (!fire.enemy.IsAlive() && fire.generation < kGenerations)
                    Leap(fire.place.Get(), fire.generation + 1);
            }
            co_await NextFrame();
        }
    }
    static bool IsOver(const Burning& fire) { return !fire.enemy.IsAlive() || Time::Now() > fire.until; }

    // Of the enemies who don't burn yet, sets the two nearest to `from` on fire.
    void Leap(Vec3 from, int generation) {
        Targets::Zombies nearest = Targets::All();
        std::erase_if(nearest, [&](const Ref<ZombieBase>& enemy) {
            return std::ranges::any_of(burning,
                                       [&](const Burning& fire) { return fire.enemy.Get() == enemy.Get(); });
        });
        std::ranges::sort(nearest, {}, [&](const auto& enemy) { return Distance(enemy->Position(), from); });
        if (nearest.size() > kNewFires) nearest.resize(kNewFires);
        for (const auto& enemy : nearest) {
            if (count >= maxZobmie) return;
            ++count;
            burning.push_back({.enemy = enemy,
                               .place = LastPlace(enemy),
                               .generation = generation,
                               .until = Time::Now() + kLasts,
                               .nextTick = Time::Now()});
            if (const auto figure = enemy->Get<Figure>()) figure->Begin("Burning");
            if (generation > 1) StartRoutine(SendSpark(from + Vec3::Up(), LastPlace(enemy)));
        }
    }
    // Shows how the fire leaps from a dead enemy to the next one.
    Routine<> SendSpark(Vec3 from, LastPlace to) const {
        constexpr float kFlies = 0.33f;  // seconds
        Effect::Play(splash, from);
        const Ref<Effect> spark = Effect::Play(link, from);
        for (float age = 0; age < kFlies; age += Time::Delta()) {
            co_await NextFrame();
            spark->SetPosition(Lerp(from, to.Get() + Vec3::Up(), Clamp01(age / kFlies)));
        }
    }
    // Takes the look of the fire off the enemy.
    static void Cool(const Burning& fire) {
        if (const auto figure = fire.enemy ? fire.enemy->Get<Figure>() : nullptr) figure->End("Burning");
    }
    void OnEnd() override { std::ranges::for_each(burning, Cool); }

    std::vector<Burning> burning;
    int count = 0;             // enemies whom this fire has reached so far
    TemplateRef link, splash;  // the spark that flies, and what shows where it starts
};
DESCRIBE(HeatWave, link, splash)

}  // namespace Orvale
