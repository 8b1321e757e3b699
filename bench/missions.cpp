// How long three real missions take with a gun, and for how much of that the trigger is held: what a gun, and
// the skill of its skin, is worth there. The player can't fall.
//
// bench_missions               each gun, without a pause in its fire
// bench_missions 3 < jobs      so many at a time, for tools/weigh_skins.py. A job is a line: gun, skin,
// mission, the
//                              skin's skills as in ConfigWeaponSkinExtend (or -), first and last seed, how
//                              many times the usual damage, and for how many seconds of six he fires: two, so
//                              that a crowd forms as it does for people
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <iostream>
#include <sstream>

#include "battle/gameplay.h"
#include "bench/game_run.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "guns/gun_system.h"
#include "player/firing_data.h"
#include "player/player_controller.h"

using namespace Orvale;
using engine::Time;

namespace {

constexpr float kWithoutCards = 0.71f;  // of the power that a mission asks for

struct Job {
    std::string gun = "AK47", skills = "-";
    int skin = 0, mission = 18, firstSeed = 1, lastSeed = 2;
    float power = 1, fires = 2;
};

// Many skills strike with the gun's own damage, which the cheat's power ratio leaves alone. So the gun's
// level stands for what the mission asks for.
void SetGunPower(double power) {
    const int level = DSystem::instance()->userData->GunLevel();
    ConfigManager::instance()->configUpgradeDPS()->GetConfigByLevel(level)->dps *=
        power / GunSystem::instance()->GetFirePowerUI();
}

void Begin(bench::GameRun& game, const Job& job) {
    DSystem& system = *DSystem::instance();
    ConfigManager& tables = *ConfigManager::instance();
    if (job.skills != "-") {
        WeaponSkinExtendRecord& skin = *tables.configItemSkinExtend()->GetSkinRecord(job.gun, job.skin);
        static_cast<SkinSkills&>(skin) = {};
        skin.extend = job.skills;
        skin.ParseData();
        tables.configItemSkin()->GetSkinRecord(job.gun, job.skin)->damageBonus = 0;  // the job's power has it
    }
    const auto equip = [&](int slot, const std::string& gun, int skin) {
        const int id = tables.configItem()->GetConfigByName(gun)->idItem;
        if (!system.CheckHaveGun(id)) system.InventoryUpdate(id, system.userData->GunLevel(), true);
        if (skin > 0) system.UnlockGunSkinOnly(gun, skin, true);
        system.EquipedItems(slot, id);
    };
    equip(0, job.gun, job.skin);
    equip(1, job.gun == "AK47" ? "Blaster" : "AK47", 0);
    SetGunPower(kWithoutCards * job.power *
                system.GetMainMissionBattleConfigById(job.mission)->suggestGunPower);
    game.LoadBattle(job.mission);
    CheatManager::instance()->SetIsImmortal(true);
    for (const auto& canvas : engine::FindAll<engine::Canvas>())
        canvas->SetEnabled(false);  // a third of the work
}

struct Seconds {
    float battle = 0, fire = 0;
};

// No two seeds begin alike or need the same number of bullets for an enemy. Pauses pass in longer frames.
Seconds Fight(bench::GameRun& game, const Job& job, int seed) {
    constexpr float kLongest = 600, kBeat = 6;
    GameHub& system = *GameHub::instance();
    engine::Random::Seed(seed);
    system.random = engine::RandomSource(seed);
    const float aside = 0.02f * static_cast<float>(1 + (seed - 1) / 2 % 3);
    CheatManager::instance()->SetPowerRatio(kWithoutCards * job.power * (seed % 2 ? 1 + aside : 1 - aside));
    Seconds passed;
    float frame = 0;
    const float start = std::fmod(1.1f * static_cast<float>(seed), kBeat);
    for (float time = start; !system.IsGameEnd() && time < kLongest; time += frame) {
        const bool fires = std::fmod(time, kBeat) < job.fires;
        if (!fires)
            system.player->SetPlayerRotation(system.player->Turn());  // and looks on where he has looked
        frame = fires ? game.kFrame : 2 * game.kFrame;
        CheatManager::instance()->SetBotFights(fires);
        game.Frame(frame);
        if (Gameplay::instance()->currZombieAlive > 0) passed.battle += Time::Delta();
        if (system.player->firingData->isFireBtnPressed) passed.fire += Time::Delta();
    }
    return passed;
}

void Play(bench::GameRun& game, const Job& job) {
    Begin(game, job);
    for (int seed = job.firstSeed; seed <= job.lastSeed; ++seed) {
        game.Apart([&] {
            const Seconds passed = Fight(game, job, seed);
            const std::string line =
                engine::Format("{0}\t{1}\t{2}\t{3}\t{4}\t{5}\t{6:F1}\t{7:F1}\n", job.gun, job.skin,
                               job.mission, job.skills, seed, job.power, passed.battle, passed.fire);
            if (write(STDOUT_FILENO, line.data(), line.size()) < 0) _exit(1);
        });
        wait(nullptr);
    }
}

}  // namespace

int main(int argc, char** argv) {
    const int atOnce = argc > 1 ? std::atoi(argv[1]) : 2;
    bench::GameRun game;
    game.Run(1);
    std::stringstream all;
    for (const auto* gun : *ConfigManager::instance()->configItem())
        for (const int mission : {18, 26, 34}) all << gun->picName << " 0 " << mission << " - 1 1 1 6\n";
    if (argc < 2) std::cout << "gun\tskin\tmission\tskills\tseed\tdamage\tseconds\tof fire" << std::endl;
    std::istream& jobs = argc > 1 ? std::cin : all;
    int running = 0;
    for (std::string line; std::getline(jobs, line); ++running) {
        Job job;
        std::istringstream(line) >> job.gun >> job.skin >> job.mission >> job.skills >> job.firstSeed >>
            job.lastSeed >> job.power >> job.fires;
        if (running >= atOnce) wait(nullptr);
        game.Apart([&] { Play(game, job); });
    }
    while (wait(nullptr) > 0) {
    }
    _exit(0);  // the run needs no end
}
