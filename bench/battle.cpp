// What a frame of a real battle costs without the drawing: game, physics and navigation, while the enemies
// come and then claw. The yardstick is the battle with one of them; bench_figures shows bare walking figures.
#include <benchmark/benchmark.h>

#include <chrono>

#include "battle/gameplay.h"
#include "bench/dense_crowd.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_weapon.h"
#include "debug/bot/player_auto_play.h"
#include "meta/cards/card_system_controller.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

using namespace Orvale;

namespace {

constexpr int kMission = 11;

double SecondsSince(std::chrono::steady_clock::time_point begin) {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

void Enemies(benchmark::State& state) {
    bench::GameRun game;
    game.LoadCrowd(kMission, static_cast<int>(state.range(0)));
    game.Run(3);
    for (auto _ : state) game.Frame();
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

// Missions that between them have the five places and the four weathers. The load is a counter.
void Places(benchmark::State& state) {
    bench::GameRun game;
    const auto begin = std::chrono::steady_clock::now();
    game.LoadCrowd(static_cast<int>(state.range(0)), 20);
    state.counters["loadSeconds"] = SecondsSince(begin);
    game.Run(3);
    for (auto _ : state) game.Frame();
    state.SetLabel(engine::ToText(DSystem::instance()->curSceneID));
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

// Eight kinds on four skeletons. The load is a counter.
void MixedEnemies(benchmark::State& state) {
    bench::GameRun game;
    const auto begin = std::chrono::steady_clock::now();
    game.LoadCrowd(kMission, 60, {9, 6, 7, 100, 104, 140, 170, 212});
    state.counters["loadSeconds"] = SecondsSince(begin);
    game.Run(3);
    for (auto _ : state) game.Frame();
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

// Each boss in his own mission, when his escort is there.
void Bosses(benchmark::State& state) {
    bench::GameRun game;
    game.LoadBattle(static_cast<int>(state.range(0)));
    CheatManager::instance()->SetIsImmortal(true);
    game.Run(20);
    for (auto _ : state) game.Frame();
    state.SetLabel(engine::ToText(DSystem::instance()->boss()->GetZombieType()));
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

// All cards at their last awakening, each as often as it may. The enemies outlast them.
void EnemiesAndAllCards(benchmark::State& state) {
    bench::GameRun game;
    game.Run(1);
    CardSystemController& cards = *CardSystemController::Instance();
    for (const ConfigCardRecord* card : *ConfigManager::instance()->ConfigCard())
        cards.DicActiveCard()[card->ID] = {.Level = 30};
    cards.IsCheat = true;
    game.LoadCrowd(kMission, 60);
    game.Run(3);
    CheatManager::instance()->SetBotFights(true);
    for (auto _ : state) {
        bench::GameRun::KeepAlive();
        game.Frame();
    }
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

// Four skills of gun skins on one gun, each set off anew as soon as it may. The enemies outlast them.
void EnemiesAndFourSkills(benchmark::State& state, const char* skills) {
    bench::GameRun game;
    game.Run(1);
    game.EquipSkills(skills);
    game.LoadCrowd(kMission, 60);
    game.Run(3);
    CheatManager::instance()->SetBotFights(true);
    for (auto _ : state) {
        bench::GameRun::KeepAlive();
        game.Frame();
    }
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

constexpr const char* kSpecialGuns[] = {"FlameThrower",   "McMilanCS5",    "Minigun",  "SoundBreaker",
                                        "RocketLauncher", "MultiRayLaser", "ChainSaw", "BrokenThor",
                                        "SmokingHorizon", "Vulcan",        "Bee",      "Pinwheel",
                                        "StaticBow"};

// A gun with a mechanic of its own at full fire: 2 ms at most.
void EnemiesAndGun(benchmark::State& state) {
    const char* gun = kSpecialGuns[state.range(0)];
    bench::GameRun game;
    game.Run(1);
    DSystem& system = *DSystem::instance();
    const int id = ConfigManager::instance()->configItem()->GetConfigByName(gun)->idItem;
    system.InventoryUpdate(id, system.userData->GunLevel(), true);
    system.EquipedItems(0, id);
    game.LoadCrowd(kMission, 60);
    game.Run(3);
    CheatManager::instance()->SetBotFights(true);
    for (auto _ : state) {
        bench::GameRun::KeepAlive();
        game.Frame();
    }
    state.SetLabel(gun);
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

// Sixty enemies and one skill, from so many seconds after its beginning on.
void CrowdAndSkill(benchmark::State& state, const char* gun, int skin, DamageType kind, float after) {
    bench::DenseCrowd game(gun, skin, 60);
    game.SetOff(kind);
    game.Run(after);
    game.Measure(state);
}

// The player's frame would run it; here it runs by itself between the frames.
void BotStep(benchmark::State& state) {
    bench::GameRun game;
    game.LoadCrowd(kMission, 20);
    game.Run(3);
    PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
    for (auto _ : state) {
        game.Frame();
        bot.SetAutoPlayBattle(true);
        const auto begin = std::chrono::steady_clock::now();
        bot.UpdateAutoInBattle();
        state.SetIterationTime(SecondsSince(begin));
        bot.SetAutoPlayBattle(false);
    }
    state.counters["alive"] = Gameplay::instance()->currZombieAlive;
}

BENCHMARK(Enemies)->Arg(1)->Arg(15)->Arg(30)->Arg(60)->Arg(120)->Iterations(1500)->Unit(
    benchmark::kMillisecond);
BENCHMARK(Places)->Arg(11)->Arg(12)->Arg(13)->Arg(14)->Arg(32)->Iterations(1500)->Unit(
    benchmark::kMillisecond);
BENCHMARK(Bosses)->DenseRange(15, 80, 5)->Arg(78)->Iterations(1500)->Unit(benchmark::kMillisecond);
BENCHMARK(MixedEnemies)->Iterations(1500)->Unit(benchmark::kMillisecond);
BENCHMARK(EnemiesAndAllCards)->Iterations(1500)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(EnemiesAndFourSkills, Mixed,
                  "YokaiStrength:100:1:1|Devotion:100:1:3|ZeroGravity:100:1:5|fireworkdamage:0.1:1")
    ->Iterations(1500)
    ->Unit(benchmark::kMillisecond);
// Cards, two dozen stones, twenty spirits and twenty bats: 2 ms at most.
BENCHMARK_CAPTURE(EnemiesAndFourSkills, Thrown,
                  "PokerRework:100:1:6|ChaosDemonRework:100:1:6|Muertos:100:1:10|Nightshade:100:1:10")
    ->Iterations(1500)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(EnemiesAndGun)
    ->DenseRange(0, std::size(kSpecialGuns) - 1)
    ->Iterations(900)
    ->Unit(benchmark::kMillisecond);
// In the longest frame most of the snakes' balls burst: 16 ms at most.
BENCHMARK_CAPTURE(CrowdAndSkill, SerpentsGaze, "Magnum", 41, DamageType::SerpentsGaze, 1)
    ->Iterations(240)
    ->Unit(benchmark::kMillisecond);
// A king and his four doubles whirl: 2 ms at most.
BENCHMARK_CAPTURE(CrowdAndSkill, MonkeyKing, "AK47", 40, DamageType::MonkeyKing, 8.5f)
    ->Iterations(180)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(BotStep)->Iterations(600)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
