#include "debug/harness/balance_harness.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/gear/config_player_armor.h"
#include "config/tables/guns/config_weapon.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/popup_controller.h"

namespace Orvale {

DESCRIBE(BalanceHarness, goContent, goSettup, goProgress, goResult, bntShow, inputMissionFrom, inputMissionTo,
         inputLoop, inputGunLevel, inputLimitRange, inputDroneLevel, inputArmorLevel, popuplistAI,
         popuplistGun, popuplistGunSkin, popuplistDrone, popuplistGlove, toggleImmortal, toggleInstantAim,
         toggleNoreload, toggleDamage, toggleFirerate, toggleCritical, slots, lberror, lbMissionProgress,
         lbLoopMission, lbProgressOutput, lbResult, profiles, Show, Hide, UpdateFromMission, UpdateToMission,
         UpdateLoop, UpdateMaxRange, UpdatePowerRatio, StartAutoPlay, Stop, Finish, ExportTableData,
         ExportRawData)

bool BalanceHarness::IsAllowed() {
    return DSystem::instance()->isUseCheat && DSystem::instance()->UseTestLevelDesign();
}

void BalanceHarness::StartAutoPlay() {
    if (!IsAllowed() || !isInit) return;
    const AutoPlayPreset& preset = GetCurrentPreset();
    DSystem& game = *DSystem::instance();
    if (!IsOlder()) {
        CheatManager::Instance()->SetAuto(false);  // the harness switches the bot on itself, with LetBotPlay
        CheatManager::Instance()->SetIsImmortal(preset.BoostImmortal);
        QuickTutorial::SetSkipTutorial(true);
    }
    PopupController::Instance()->RemoveAllPopups();
    Hide();
    SetUpLoadout();
    const AutoPlayProfile& profile =
        profiles.at(std::clamp(preset.AIIndex, 0, static_cast<int>(profiles.size()) - 1));
    UseProfile(profile);
    matchedProfileByDiff = profile.name == "Match Difficulty";
    game.userData->autoPlayPreset[curPresetIndex] = preset.ToJsonString();
    game.SaveGameLocal();

    lberror->SetText("everything ok");
    lbMissionProgress->SetText("Test level design in progress");
    lbLoopMission->SetText("Loop: {0}", preset.Loop);
    curMission = std::min(preset.FromMission, preset.ToMission);
    lastMission = std::max(preset.FromMission, preset.ToMission);
    curloop = plus = 1;
    numofdot = 0;
    progress.clear();
    logdatas.clear();
    currentstate = kRunning;
    startTime = engine::Time::RealNow();
    ShowPage();
    BeginBattle();
    LetBotPlay(true);
    if (!IsOlder()) StartAutoTestCommand->Raise();
}

// Equips the player with the gun, the skin and the armour of the preset. The older panel doesn't change the
// gun, but takes the drone away.
void BalanceHarness::SetUpLoadout() {
    const AutoPlayPreset& preset = GetCurrentPreset();
    auto& record = *DSystem::instance()->userData;
    if (IsOlder())
        record.equippedDrone = -1;  // none
    else
        record.EquipedItems()[DataPlayerDefault::Default_SlotEqui1] = preset.Gun;

    const std::string gun = ConfigManager::instance()->configItem()->GetPicNameFromID(preset.Gun);
    if (preset.GunSkin >= 1)
        DSystem::instance()->UnlockGunSkinOnly(gun, preset.GunSkin, /*autoEquip=*/true);
    else if (record.GunSkinData().contains(gun))
        record.GunSkinData()[gun].CurrentIndex = 0;

    constexpr int kArmour = 1;  // the id of the only armour that the harness uses
    const ConfigPlayerArmorRecord* armour = nullptr;
    if (preset.ArmorLevel >= 1)
        armour = ConfigManager::instance()->configPlayerArmor()->FindFirst(
            [](const auto& row) { return row.ID == kArmour; });
    if (armour) record.armor[kArmour] = {preset.ArmorLevel, armour->GetTotalArmor(preset.ArmorLevel)};
    record.curArmor = armour ? kArmour : 0;
}

void BalanceHarness::UseProfile(const AutoPlayProfile& profile) {
    DSystem::instance()->autoPlay().SetProfile(profile);
    if (IsOlder()) return;
    CheatManager::Instance()->AccuracyRatio = static_cast<float>(profile.AccuracyRatio) / 100;
    CheatManager::Instance()->HeadshotRatio = static_cast<float>(profile.HeadshotRatio) / 100;
}

void BalanceHarness::SetProfileByDiff(int diff) {
    if (diff >= 0 && diff < std::ssize(profiles)) UseProfile(profiles[diff]);
}

void BalanceHarness::LetBotPlay(bool plays) {
    PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
    bot.SetAutoProcessMission(plays);
    bot.SetAutoPlayBattle(plays);
    bot.CheckNewAction();
}

void BalanceHarness::BeginBattle() {
    FastPlay::SetMission(curMission);
    curdata = {.mission = curMission, .loop = curloop};
    if (!IsOlder()) SetUpDamageScale(curMission);
}

// Scales the player's damage, so that he has the chosen part of the power that the mission suggests.
void BalanceHarness::SetUpDamageScale(int mission) {
    const AutoPlayPreset& preset = GetCurrentPreset();
    CheatManager& cheats = *CheatManager::Instance();
    GunSystem::instance()->ReCalculatePower();
    constexpr bool kOnlyRowsOfFile = true;  // missions beyond the table would be computed otherwise
    if (const BattleConfig* battle = ConfigManager::instance()->configBattle()->GetConfigByID(
            mission, kOnlyRowsOfFile, MissionType::Normal)) {
        cheats.SetPowerInBattle(GunSystem::instance()->GetFirePowerUI(), battle->suggestGunPower);
        cheats.SetPowerRatio(static_cast<float>(preset.PowerRatio) / 100);
    } else {
        cheats.ClearPower();
        lberror->SetText("mission {0} has no battle record: it runs unscaled", mission);
    }
    auto& record = *DSystem::instance()->userData;
    record.Inventory()[preset.Gun] = record.GunLevel();  // from now on the player owns the gun
}

// The same mission comes again until it has been played `Loop` times. Then the next mission follows.
void BalanceHarness::FinishOne() {
    progress = curdata.Line() + progress;
    logdatas.push_back(curdata);
    if (curloop < GetCurrentPreset().Loop) {
        ++curloop;
    } else if (curMission < lastMission) {
        ++curMission;
        curloop = 1;
    } else {
        if (!IsOlder())
            engine::log::Info(
                engine::Format("=====TIME: {0}s", engine::ToInt(engine::Time::RealNow() - startTime)));
        return Stop();
    }
    BeginBattle();
}

void BalanceHarness::Stop() {
    currentstate = kShowsResult;
    std::string lines;
    for (const TestLevelDesignLogData& record : logdatas) lines += record.Line();
    lbResult->SetText(lines);
    bntShow->SetText(oldfLbButtonText);
    ShowPage();
    LetBotPlay(false);
    FastPlay::SetMission(0);  // no battle is forced any more
    if (!IsOlder()) CheatManager::Instance()->ClearPower();
}

void BalanceHarness::Finish() {
    if (currentstate == kRunning) Stop();
    currentstate = kSetUp;
    ShowPage();
}

void BalanceHarness::OnFrame() {
    constexpr float kSecondsBetweenUpdates = 0.5f;
    constexpr int kMostDots = 4;
    if (currentstate != kRunning || engine::Time::Now() <= nextupdatetime) return;
    nextupdatetime = engine::Time::Now() + kSecondsBetweenUpdates;
    lbProgressOutput->SetText("mission {0} loop {1} in progress{2}\n{3}", curMission, curloop,
                              std::string(numofdot, '.'), progress);
    numofdot += plus;
    if (numofdot < 1 || numofdot > kMostDots) plus = -plus;  // the dots come and go, to show that it runs
    bntShow->SetText("Mission {0}", curMission);
}

// ---- The exported files

HarnessExport BalanceHarness::Export() {
    const AutoPlayPreset& preset = GetCurrentPreset();
    return {.gun = Guns.NameOf(preset.Gun),
            .level = inputGunLevel->Text(),  // despite its name, this field contains the power ratio
            .skin = GunSkins.NameOf(preset.GunSkin),
            .glove = Gloves.NameOf(preset.Glove),
            .drone = Drones.NameOf(preset.Drone),
            .profile = Profiles.NameOf(preset.AIIndex),
            .records = logdatas};
}

void BalanceHarness::ExportTableData() { Write("TestLevelDesign_", Export().Table()); }
void BalanceHarness::ExportRawData() { Write("Log_", Export().Report(IsOlder() ? "level" : "power ratio")); }

void BalanceHarness::Write(std::string_view prefix, const std::string& text) {
    const std::string path = engine::Format("{0}/{1}{2}.txt", exportFolder, prefix,
                                            engine::WallClock::Now().ToText("MMMM_d_yyyy_h_mm_tt"));
    try {
        engine::WriteFile(path, text);
        lberror->SetText(path);
    } catch (const std::exception& error) {
        lberror->SetText(error.what());
    }
}

}  // namespace Orvale
