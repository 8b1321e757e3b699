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

// Lets scripts such as tours/squad.txt use the members that DESCRIBE lists.
const engine::ScriptTarget squadInScripts([] { return &RaidBossController::Instance(); });

constexpr float kConnectionCheck = 60;  // seconds between two checks

// Shows or hides a panel over the battle. Its controller is made when the panel is shown for the first time.
// GuiManager has the panels over a battle. The newer screens belong to another class, GUIManager.
template <class Controller>
void ShowPanel(const std::string& name, bool isShown) {
    static engine::PerRun<engine::Ref<Controller>> panel;
    GuiManager& host = *GuiManager::instance();
    const bool exists = *panel && (*panel)->guiObject;  // loading a scene destroys guiObject
    if (!isShown && !exists) return;
    if (!*panel) {
        *panel = host.Object().Add<Controller>();
        (*panel)->PrefabName = name;
        (*panel)->autoDestroyOnLoad = true;
    }
    if (isShown)
        host.Show(*panel);
    else
        host.Hide(*panel);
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

// Some skins bring something into the battle that must be started: a wall of wind, or the rays of the gun
// Broken Thor.
void RaidBossController::SetupPlayers() {
    for (const auto& player : DSystem::instance()->players) {
        player->SetupWindWallSkill();
        player->gun->CheckShowBrokenThor();
    }
}

void RaidBossController::Update() {
    if (isPlaying) PlayTime += engine::Time::UnscaledDelta();
    // The countdown panel shows before the fight. At its end it calls StartCountTime, and PlayTime begins to
    // grow.
    const bool isCounting = PlayTime == 0 || isDisconnectedDueToLock;
    if (isCounting != wasCounting) {
        wasCounting = isCounting;
        ShowPanel<UIBattleCountdownController>("BattleCountdown", isCounting);
    }
    if (connectCheckTime <= 0) return;  // Reset hasn't run yet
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
    Gameplay::instance()->Lose();
    // The player may be dead at this moment, which hides the controls. This call brings them back.
    MainUIEvent::Current()->ToggleDead(false);
}

}  // namespace Orvale
