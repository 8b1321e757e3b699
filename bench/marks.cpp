// What skills cost that mark or burn a whole crowd: a frame of the battle without the drawing. The yardstick
// is the same crowd without them.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "bench/game_run.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/navigation/navigation_agent.h"
#include "game/events/zombie_events.h"
#include "player/player_controller.h"
#include "skills/marks/burns.h"
#include "skills/skill_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

using namespace Orvale;
using engine::Vec3;

namespace {

// Enemies who stand close together and outlast everything, and a player with a skin that has the skill.
class DenseCrowd : public bench::GameRun {
public:
    DenseCrowd(const std::string& gun, int enemies) {
        constexpr int kSkin = 60, kMission = 11;
        Run(1);
        DSystem& system = *DSystem::instance();
        const int id = ConfigManager::instance()->configItem()->GetConfigByName(gun)->idItem;
        if (!system.CheckHaveGun(id)) system.InventoryUpdate(id, system.userData->GunLevel(), true);
        system.UnlockGunSkinOnly(gun, kSkin, true);
        system.EquipedItems(0, id);
        LoadCrowd(kMission, enemies);
        Run(6);
        Gather();
        Run(0.5f);
    }

    void SetOff(DamageType kind) {
        PlayerController& player = *DSystem::instance()->player;
        ZombieBase& hit = *ZombiePoolManager::Instance()->ZombiesActive().front();
        player.skillMng->FailToInitSkill(kind);  // however short ago the last one was
        player.skillMng->InitSkill(
            kind, {.player = player, .zombie = hit, .damage = 100, .pointHit = hit.Position()});
    }

private:
    static void Gather() {
        constexpr int kInRow = 6;
        constexpr float kApart = 0.7f, kNearest = 8;
        const PlayerController& player = *DSystem::instance()->player;
        int place = 0;
        for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive()) {
            const Vec3 spot{kApart * static_cast<float>(place % kInRow) - 2,
                            -PlayerController::PlayerStandHeight,
                            kNearest + kApart * static_cast<float>(place / kInRow)};
            ++place;
            enemy->SetOriginalSpeed(0);
            enemy->SetMoveSpeed(0);
            enemy->Get<engine::NavigationAgent>()->Warp(
                player.Position() + engine::Rotation::Euler(0, player.PlayerRotationDefaltY, 0) * spot);
            enemy->SetCurTotalHP(enemy->totalHP = enemy->curHeadHP = enemy->curBodyHP = 1e9);
        }
    }
};

// From the first mark to the last burst. What counts is the longest frame.
void AllMarksBurst(benchmark::State& state, const char* gun, DamageType kind) {
    using Clock = std::chrono::steady_clock;
    DenseCrowd game(gun, 30);
    game.SetOff(kind);
    std::chrono::duration<double, std::milli> longest{};
    for (auto _ : state) {
        const auto begin = Clock::now();
        game.Frame();
        longest = std::max<decltype(longest)>(longest, Clock::now() - begin);
    }
    state.counters["longestMs"] = longest.count();
}

void Fires(benchmark::State& state) {
    DenseCrowd game("Blaster", 20);
    if (state.range(0) > 0) game.SetOff(DamageType::Phosgene);
    game.Run(2.5f);  // the bomb has burst
    state.counters["burning"] = static_cast<double>(Burns::Count());
    for (auto _ : state) game.Frame();
}

BENCHMARK_CAPTURE(AllMarksBurst, SpookyClown, "M1911", DamageType::SpookyClown)
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AllMarksBurst, Entropic, "M4A1", DamageType::Entropic)
    ->Iterations(800)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(Fires)->ArgName("fires")->Arg(0)->Arg(1)->Iterations(330)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
