#pragma once

#include "ui/actions/action_event.h"

// Orders for the screens that lead into a battle.
namespace Orvale {

DESCRIBED_ENUM(MissionInfoViewAction, int, DownloadScene, StartMission)
using MissionInfoActionEvent = ActionEvent<MissionInfoViewAction>;

DESCRIBED_ENUM(DownloadSceneAction, int, DownloadDone)
using DownloadSceneActionEvent = ActionEvent<DownloadSceneAction>;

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

enum class CashMissionUIAction : int;  // no screen takes any
using CashMissionUIActionEvent = ActionEvent<CashMissionUIAction>;

}  // namespace Orvale
