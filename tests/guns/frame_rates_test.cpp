// A fast screen or a slow machine makes nobody stronger or weaker.
#include "engine/core/frame_loop.h"
#include "loading/device_info.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using test::Arena, test::SkillBattle;

struct Harm {
    const char* name;
    const char* gun;
    int skin;
    float seconds;
    double tolerance;  // the share by which one strike more or less changes it, or chance does
    void (*begin)(SkillBattle& battle, ZombieBase& enemy);
};
void PrintTo(const Harm& harm, std::ostream* out) { *out << harm.name; }

void Fire(SkillBattle& battle, ZombieBase& enemy) {
    battle.AimAt(enemy.bodyPart->Position());
    battle.PullTrigger(true);
}

const Harm kHarms[] = {
    {"Fire", "AK47", 0, 5.5f, 0.12,
     [](SkillBattle& battle, ZombieBase& enemy) {
         enemy.SetZombieOnFire(battle.Player(), 100, 5, true, ZombiePart::None);
     }},
    {"Poison", "AK47", 0, 20.5f, 0.03,
     [](SkillBattle& battle, ZombieBase& enemy) { enemy.CrystalToxicEffect(battle.Player(), 100, 20, 0); }},
    {"Lightning", "BrokenThor", 0, 12, 0.07, Fire},
    {"Saws", "Pinwheel", 0, 20, 0.2, Fire},
    {"Spirits", "P90", 80, 13, 0.1, [](SkillBattle& battle, ZombieBase& enemy) { battle.SetOff(enemy); }},
};

class AtAnyFrameRate : public testing::TestWithParam<Harm> {};

TEST_P(AtAnyFrameRate, HurtsAsMuch) {
    const Harm& harm = GetParam();
    const auto lost = [&](int rate) {
        SkillBattle battle(harm.gun, harm.skin, DamageType::Muertos);
        const std::vector crowd{battle.Stand(8), battle.Stand(9, 1.5f), battle.Stand(9, -1.5f)};
        harm.begin(battle, *crowd.front());
        const int frames = static_cast<int>(harm.seconds * static_cast<float>(rate));
        for (int frame = 0; frame < frames; ++frame) engine::FrameLoop::Step(1 / static_cast<float>(rate));
        double sum = 0;
        for (const auto& enemy : crowd) sum += enemy->TotalHP() - enemy->CurTotalHP();
        return sum;
    };
    const double usual = lost(60);
    EXPECT_GT(usual, 0);
    for (const int rate : {20, 110, 240})
        EXPECT_NEAR(lost(rate) / usual, 1, harm.tolerance) << rate << " pictures a second";
}

INSTANTIATE_TEST_SUITE_P(All, AtAnyFrameRate, testing::ValuesIn(kHarms),
                         [](const auto& one) { return std::string(one.param.name); });

// A push lasts for a step of physics, so with longer steps its shots were faster, and flew through who is near.
TEST(WeakMachine, HasSoundBreakersThatHitNearAndFar) {
    Arena game({1}, "SoundBreaker", [] {
        DeviceInfo::instance()->performanceLevel = DeviceInfo::PerformanceLevel::Low;
        DSystem::CheckSystemInfo();
    });
    for (const float metres : {2, 3, 5, 15}) {
        const auto enemy = game.Stand(metres);
        game.AimAt(enemy->bodyPart->Position());
        game.Shoot();
        EXPECT_LT(enemy->CurTotalHP(), enemy->TotalHP()) << metres << " m";
        ZombiePoolManager::Instance()->DeSpawnZombie(enemy->Object());
    }
}

}  // namespace
