#pragma once

#include "ui/actions/action_event.h"

// Actions for the screens from which the player starts a battle. Only the first two enumerations are in use.
// The screens of the others are in src/unused.
namespace Orvale {

// With these actions, the bot in src/debug/bot presses the buttons of a mission. DownloadScene loads what the
// mission needs.
DESCRIBED_ENUM(MissionInfoViewAction, int, DownloadScene, StartMission)
using MissionInfoActionEvent = ActionEvent<MissionInfoViewAction>;

DESCRIBED_ENUM(DownloadSceneAction, int, DownloadDone)
using DownloadSceneActionEvent = ActionEvent<DownloadSceneAction>;

// A gun token lends the player a gun for one battle. UnUseGunToken says that he has replaced this gun before
// the battle, so the token isn't used up.
DESCRIBED_ENUM(BattlePreparationUIAction, int, UpdateBoost, RefreshShow, Close, EnterBattle, RaibossCheck,
               AutoUseBoost, RemoveDroneNotice, UpdateRBTicket, ShowBoostBonus, UpdateGlove, UnUseGunToken,
               OnPlayClick, UpdateDroneUI, P2PBattle, UpdateAvatar, CheckPlayerName)
using BattlePreparationUIActionEvent = ActionEvent<BattlePreparationUIAction>;

DESCRIBED_ENUM(EnlessViewAction, int, KeepMissionType)
using EndlessViewActionEvent = ActionEvent<EnlessViewAction>;

DESCRIBED_ENUM(RaidbossSelectionUIAction, int, BossClick, UpdateRaidbossTicket, Refresh)
using RaidbossSelectionUIActionEvent = ActionEvent<RaidbossSelectionUIAction>;

DESCRIBED_ENUM(InGameHudAction, int, ActiveMedalHUD)
using InGameHudActionEvent = ActionEvent<InGameHudAction>;

enum class CashMissionUIAction : int;  // has no values: no screen handles such an action
using CashMissionUIActionEvent = ActionEvent<CashMissionUIAction>;

}  // namespace Orvale
