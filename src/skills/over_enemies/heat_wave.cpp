#include <algorithm>
#include <cmath>

#include "engine/core/time.h"
#include "engine/render/figure.h"
#include "skills/frame/burst.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

using namespace engine;

// Burns an enemy and his neighbour. Who dies of it passes it on, twice as hot.
class HeatWave : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr int maxZobmie = 8, kGenerations = 3;
    struct Burning {
        ZombieHandle enemy;
        LastPlace place;
        int generation = 1;
        float until = 0, nextTick = 0;
    };

    Routine<> Live() override {
        burning.clear();
        count = 0;
        Leap(launch->place, 1);
        while (!burning.empty()) {
            std::vector<Burning> over;
            for (Burning& one : burning) {
                one.place.Get();
                if (one.enemy.IsAlive() && Time::Now() >= one.nextTick) {
                    one.nextTick = Time::Now() + 1;
                    Hit(*one.enemy, std::exp2(static_cast<float>(one.generation)));
                }
                if (!one.enemy.IsAlive() || Time::Now() > one.until) over.push_back(one);
            }
            std::erase_if(burning,
                          [](const Burning& one) { return !one.enemy.IsAlive() || Time::Now() > one.until; });
            for (Burning& one : over) {
                Cool(one);
                if (!one.enemy.IsAlive() && one.generation < kGenerations)
                    Leap(one.place.Get(), one.generation + 1);
            }
            co_await NextFrame();
        }
    }
    // To the two nearest who don't burn yet.
    void Leap(Vec3 from, int generation) {
        Targets::Zombies near = Targets::All();
        std::erase_if(near, [&](const Ref<ZombieBase>& enemy) {
            return std::ranges::any_of(burning,
                                       [&](const Burning& one) { return one.enemy.Get() == enemy.Get(); });
        });
        std::ranges::sort(near, {}, [&](const auto& enemy) { return Distance(enemy->Position(), from); });
        for (std::size_t i = 0; i < std::min<std::size_t>(near.size(), 2) && count < maxZobmie;
             ++i, ++count) {
            burning.push_back({near[i], LastPlace(near[i]), generation, Time::Now() + 5, Time::Now()});
            if (const auto figure = near[i]->Get<Figure>()) figure->Begin("Burning");
            if (generation > 1) StartRoutine(SendSpark(from + Vec3::Up(), LastPlace(near[i])));
        }
    }
    Routine<> SendSpark(Vec3 from, LastPlace to) const {
        constexpr float kFlies = 0.33f;
        Effect::Play(splash, from);
        const Ref<Effect> spark = Effect::Play(link, from);
        for (float age = 0; age < kFlies; age += Time::Delta()) {
            co_await NextFrame();
            spark->SetPosition(Lerp(from, to.Get() + Vec3::Up(), Clamp01(age / kFlies)));
        }
    }
    static void Cool(const Burning& one) {
        if (const auto figure = one.enemy ? one.enemy->Get<Figure>() : nullptr) figure->End("Burning");
    }
    void OnEnd() override { std::ranges::for_each(burning, Cool); }

    std::vector<Burning> burning;
    int count = 0;
    TemplateRef link, splash;
};
DESCRIBE(HeatWave, link, splash)

}  // namespace Orvale
