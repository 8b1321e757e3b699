// How a player fares in real missions: whether he wins, in how many seconds, with what share of his health,
// how often he was hit, and for how much of the time three enemies were in view and two near (CrowdWatch).
//
// bench_fights 3 < jobs    so many at a time, for tools/street.py and tools/boss_fights.py. A job is a line:
// mission,
//                          gun, player (Person or SlowPerson), how many times the power that the card asks
//                          for he has, first and last seed
//
// With ORVALE_FIGHT_PICTURES=FOLDER it keeps a picture of each ten seconds there.
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <iostream>
#include <sstream>

#include "battle/gameplay.h"
#include "bench/game_run.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "debug/bot/player_auto_play.h"
#include "engine/core/random.h"
#include "engine/input/screen.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "tests/support/crowd_watch.h"
#include "ui/screens/mission/battle_needs.h"

using namespace Orvale;

namespace {

const char* const pictures = std::getenv("ORVALE_FIGHT_PICTURES");
// Whoever follows it has them before a boss.
constexpr int kCardsOfTheGuide[] = {1, 2, 3, 4, 5, 12, 14, 16, 18, 19, 20, 21};

struct Job {
    int mission = 11;
    std::string gun = "AK47", player = "Person";
    float lead = 1;
    int firstSeed = 1, lastSeed = 1;
};

void Begin(bench::GameRun& game, const Job& job) {
    DSystem& system = *DSystem::instance();
    ConfigManager& tables = *ConfigManager::instance();
    BattleConfig& battle = *system.GetMainMissionBattleConfigById(job.mission);
    const double asked = RequiredPower(battle, MissionType::Normal);
    if (battle.bossID != 0)
        for (const int card : kCardsOfTheGuide) CardSystemController::Instance()->GetNewCard(card, 1);
    int& level = system.userData->GunLevel();
    for (level = 1; tables.configUpgradeDPS()->GetConfigByLevel(level + 1)->dps < job.lead * asked;) ++level;
    const int gun = tables.configItem()->GetConfigByName(job.gun)->idItem;
    if (!system.CheckHaveGun(gun)) system.InventoryUpdate(gun, level, true);
    system.EquipedItems(0, gun);
    CheatManager::instance()->SetPowerRatio(job.lead);
    system.autoPlay().SetProfile(job.player == "Person" ? AutoPlayProfile::Person()
                                                        : AutoPlayProfile::SlowPerson());
    game.LoadBattle(job.mission);
    if (pictures) return engine::Screen::SetSize({960, 540});
    for (const auto& canvas : engine::FindAll<engine::Canvas>())
        canvas->SetEnabled(false);  // a third of the work
}

// Whoever needs four minutes has lost.
std::string Fight(bench::GameRun& game, const Job& job, int seed) {
    constexpr float kLongest = 240;
    GameHub& system = *GameHub::instance();
    engine::Random::Seed(seed);
    system.random = engine::RandomSource(seed);
    CheatManager::instance()->SetBotFights(true);
    test::CrowdWatch watch;
    int hits = 0, nextPicture = 10;
    while (!system.IsGameEnd() && watch.Seconds() < kLongest) {
        game.Frame();
        watch.Look();
        hits = std::max(hits, Gameplay::instance()->CountPlayerBehit);
        if (pictures && watch.Seconds() >= static_cast<float>(nextPicture)) {
            engine::Display::SaveScreenshot(
                engine::Format("{0}/{1}-{2:D3}.png", pictures, job.mission, nextPicture));
            nextPicture += 10;
        }
    }
    const double health = std::max(system.player->CurrentHpRate(), 0.0);
    return engine::Format("{0}\t{1}\t{2}\t{3}\t{4}\t{5:F0}\t{6:F0}\t{7}\t{8:F0}\t{9:F0}\n", job.mission,
                          job.gun, job.player, seed, system.IsWin() ? 1 : 0, watch.Seconds(), health * 100,
                          hits, watch.ShareInView() * 100, watch.ShareNear() * 100);
}

}  // namespace

int main(int argc, char** argv) {
    const int atOnce = argc > 1 ? std::atoi(argv[1]) : 2;
    bench::GameRun game;
    game.Run(1);
    if (argc < 2)
        std::cout << "mission\tgun\tplayer\tseed\twon\tseconds\thealth %\thits\tthree in view %\ttwo near %"
                  << std::endl;
    std::istringstream usual("3 AK47 Person 2.5\n18 AK47 Person 1\n33 AK47 Person 0.93\n");
    std::istream& jobs = argc > 1 ? std::cin : usual;
    int running = 0;
    for (std::string line; std::getline(jobs, line);) {
        Job job;
        std::istringstream(line) >> job.mission >> job.gun >> job.player >> job.lead >> job.firstSeed >>
            job.lastSeed;
        for (int seed = job.firstSeed; seed <= job.lastSeed; ++seed, ++running) {
            if (running >= atOnce) wait(nullptr);
            game.Apart([&] {
                Begin(game, job);
                const std::string result = Fight(game, job, seed);
                if (write(STDOUT_FILENO, result.data(), result.size()) < 0) _exit(1);
            });
        }
    }
    while (wait(nullptr) > 0) {
    }
    _exit(0);  // the run needs no end
}
