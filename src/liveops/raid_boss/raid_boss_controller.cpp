#include "liveops/raid_boss/raid_boss_controller.h"

#include "battle/gameplay.h"
#include "config/tables/liveops/config_raidboss.h"
#include "engine/core/time.h"
#include "engine/host/script_target.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/revive_ui_controller.h"
#include "ui/screens/hud/ui_battle_countdown.h"

namespace Orvale {

DESCRIBE(RaidBossController, selectedBossId, PlayTime, StartBattle)

namespace {

const engine::ScriptTarget squadInScripts([] { return &RaidBossController::Instance(); });

constexpr float kConnectionCheck = 60;  // seconds from one to the next

template <class Controller>
void ShowPanel(const std::string& name, bool isShown) {
    static engine::PerRun<engine::Ref<Controller>> panel;
    GuiManager& host = *GuiManager::instance();
    if (!isShown && !(*panel && (*panel)->guiObject)) return;  // a load destroys the screen
    if (!*panel) {
        *panel = host.Object().Add<Controller>();
        (*panel)->PrefabName = name;
        (*panel)->autoDestroyOnLoad = true;
    }
    isShown ? host.Show(*panel) : host.Hide(*panel);
}

}  // namespace

RaidBossController::RaidBossController() : raid(std::make_unique<RaidbossRecord>()) {}
RaidBossController::~RaidBossController() = default;

RaidBossController& RaidBossController::Instance() {
    static engine::PerRun<RaidBossController> controller;
    return *controller;
}

bool RaidBossController::IsInBattle() { return DSystem::instance()->missiontype() == MissionType::RaidBoss; }

// ---- The battle

void RaidBossController::ShowRevive(bool waits) { ShowPanel<ReviveUIController>("Raid/Revive", waits); }

void RaidBossController::Reset() {
    isPlaying = wasCounting = isDisconnectedDueToLock = startCheckingConnection = IsSurrender = false;
    totalhp = PlayTime = 0;
    grenadeCount = aidKitCount = droneCount = 0;
    connectCheckTime = kConnectionCheck;
}

void RaidBossController::BeginBattle(int mission) {
    Reset();
    for (const auto& info : *RaidbossPlayerInfo::raidbossPlayerInfoList) info->ResetStat();
    InitZombieHP(mission);
}

void RaidBossController::StopCountTime() {
    isPlaying = false;
    if (IsInBattle()) ShowRevive(false);
}

void RaidBossController::SetupPlayers() {
    for (const auto& player : DSystem::instance()->players) {
        player->SetupWindWallSkill();
        player->gun->CheckShowBrokenThor();
    }
}

void RaidBossController::Update() {
    if (isPlaying) PlayTime += engine::Time::UnscaledDelta();
    const bool isCounting = PlayTime == 0 || isDisconnectedDueToLock;
    if (isCounting != std::exchange(wasCounting, isCounting))
        ShowPanel<UIBattleCountdownController>("BattleCountdown", isCounting);
    if (connectCheckTime <= 0) return;  // no battle has begun yet
    connectCheckTime -= engine::Time::UnscaledDelta();
    if (connectCheckTime > 0) return;
    connectCheckTime = kConnectionCheck;
    DSystem::instance()->QuickCheckNetworkShell(GuiManager::instance()->Object(), [](bool isOnline) {
        if (!isOnline) GuiManager::instance()->ShowRaidbossDisconnectDialog();
    });
}

void RaidBossController::Surrender() {
    IsSurrender = true;
    DMessageBox::instance()->Hide();
    Gameplay::instance()->Lose("");
    MainUIEvent::Current()->ToggleDead(false);
}

}  // namespace Orvale
