#pragma once

#include <unistd.h>

#include <string>

#include "config/config_manager.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/data/files.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/host/profile.h"
#include "engine/navigation/navigation.h"
#include "engine/render/display.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"
#include "loading/transition_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale::bench {

// The real game from its first scene to the map, for a player who taps the moment he can. It has a window
// only if that has a size.
class GameRun {
public:
    static constexpr float kFrame = 1.0f / 60;

    explicit GameRun(const std::string& profile = "mission11", std::string_view entries = "{}",
                     engine::Vec2 window = {}) {
        engine::UserFiles::SetFolder(playerData.Path());
        engine::FrameLoop::Start(1);
        if (window.x > 0) engine::Display::Open("Benchmark", window);
        engine::log::SetLeast(engine::log::Level::Error);
        engine::WallClock::Set(engine::WallClock::UtcNow());
        engine::ApplyProfile(profile);
        engine::SettingsStore::SetEntries(engine::Value::ParseJson(entries));
        engine::Scenes::Load(0);
        WaitFor(GameState::GAME_STATE_MAP);
    }
    ~GameRun() { engine::FrameLoop::End(); }

    void Frame(float seconds = kFrame) {
        engine::WallClock::Advance(engine::TimeSpan::FromSeconds(seconds));
        engine::FrameLoop::Step(seconds);
    }
    void Run(float seconds) {
        for (float time = 0; time < seconds; time += kFrame) Frame();
    }

    // In a process of its own: what has been loaded serves them all.
    template <class Action>
    void Apart(const Action& action) {
        // Another thread may still make the meshes, and a copy has no such thread.
        for (int type = 0; type < std::ssize(engine::Navigation::AgentTypes()); ++type)
            engine::Navigation::Nearest({}, 1, {.agentType = type});
        if (fork() != 0) return;
        alarm(600);
        action();
        _exit(0);
    }

    // A gun with these in place of the skills of its skin.
    void EquipSkills(const char* skills) {
        constexpr const char* kGun = "AK47";
        constexpr int kSkin = 11;
        DSystem& system = *DSystem::instance();
        ConfigManager& tables = *ConfigManager::instance();
        WeaponSkinExtendRecord& skin = *tables.configItemSkinExtend()->GetSkinRecord(kGun, kSkin);
        skin.extend = skills;
        skin.ParseData();
        system.UnlockGunSkinOnly(kGun, kSkin, true);
        system.EquipedItems(0, tables.configItem()->GetConfigByName(kGun)->idItem);
    }
    // Whoever is here outlasts everything.
    static void KeepAlive() {
        for (const auto& enemy : ZombiePoolManager::Instance()->zombiesSpawned)
            if (enemy->IsLiving() && enemy->totalHP < 1e6)
                enemy->SetCurTotalHP(enemy->totalHP = enemy->curHeadHP = enemy->curBodyHP = 1e9);
    }

    void LoadMap() { Go(GameState::GAME_STATE_LOADING_MAP, GameState::GAME_STATE_MAP); }
    void LoadBattle(int mission) {
        DSystem& system = *DSystem::instance();
        system.userData->DicMission()[0] = MisssionInfo(mission);
        system.SetMissiontype(MissionType::Normal);
        system.curBattleIDSelect = mission;
        Go(GameState::GAME_STATE_LOADING_SENCE, GameState::GAME_STATE_ACTION_PHRASE);
    }
    // The mission as one wave of so many, of these rows of the enemy table in turn, who all enter at once.
    // The player can't die.
    void LoadCrowd(int mission, int enemies, const std::vector<int>& kinds = {1, 2, 3}) {
        const auto rows = ConfigManager::instance()->configMission()->GetConfigByMission(mission);
        const int count = static_cast<int>(rows.size());
        for (int i = 0; i < count; ++i) {
            ConfigMissionRecord& row = *rows[i];
            row.Wave = row.spawnImmediately = 1;
            row.IDZombie = kinds[i % kinds.size()];
            row.Position = i % 8;
            row.strAction.clear();
            row.Number = (enemies + count - 1 - i) / count;
        }
        LoadBattle(mission);
        CheatManager::instance()->SetIsImmortal(true);
    }

    double SecondsOfLastLoad() const {
        return frames * kFrame;
    }  // in a window each frame waits for the screen

private:
    void Go(GameState load, GameState goal) {
        DSystem::instance()->SwitchState(load);
        WaitFor(goal);
    }
    void WaitFor(GameState goal) {
        LoadingManager& loading = *LoadingManager::instance();
        TransitionManager& cover = *TransitionManager::instance();
        for (frames = 0; frames == 0 || DSystem::instance()->gameCurState != goal || cover.IsBusy();
             ++frames) {
            if (frames * kFrame > 60) throw engine::Error("the load does not end");
            if (cover.BtnPlay->IsActive()) cover.OnBtnPlayClick();
            if (loading.IsWaitingForTouch()) loading.OnTouchToPlay();
            Frame();
        }
    }

    const engine::TemporaryFolder playerData;
    int frames = 0;
};

}  // namespace Orvale::bench
