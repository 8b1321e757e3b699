#include "ui/screens/hud/revive_ui.h"

#include "battle/gameplay.h"
#include "battle/level/beacon_manager.h"
#include "config/tables/battles/config_battle.h"
#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/server_config_manager.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "liveops/raid_boss/revive_raidboss_ui.h"
#include "meta/quests/main_quest_helper.h"
#include "player/player_controller.h"
#include "terms/shared_text.h"
#include "terms/trade_feature.h"
#include "ui/d_message_box.h"
#include "ui/host/older_gui_manager.h"
#include "ui/loss_question.h"
#include "ui/screens/result/ui_result_control.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(ReviveUI, priceSP, lbTime, grenadeLb, timeBack, grenadeIcon, lbRemaining, goBtnOk, goBtnCancel,
         goBtnVideo, aid, grenade, normalUI, raidbossUI, timeAlive, maxWid, OkClick, CancleClick,
         SurrenderClick, BackClick, SetAutoDie)

namespace {

constexpr int kReviveLacksGold = 8003, kSurrenderQuestion = 8028;
// For these seconds nothing hurts the player after he has got a new life in a squad raid.
constexpr int kRaidImmortalSeconds = 3;

bool IsSquadRaid() { return DSystem::instance()->missiontype() == MissionType::RaidBoss; }

}  // namespace

void ReviveUI::OnSceneStart() {
    price = ServerConfigManager::instance()->battleRespawnPrice;
    priceSP->SetText(price);
    isUsingAdsRevive = false;
    curShow = deadCound;
    ShowGrant();
    // This button offers a new life for an ad. Players who have paid to see no ads get a check mark there.
    if (const auto icon = goBtnVideo ? goBtnVideo->Find<engine::Image>("VideoIcon") : nullptr)
        icon->SetPicture(DSystem::instance()->IsSubscriptionAdsOffer() ? "Icons/Check" : "Icons/Play");
}

void ReviveUI::Show() {
    Object().SetActive(true);
    currTime = GetTotalTime();
    normalUI->SetActive(!IsSquadRaid());
    if (IsSquadRaid())
        raidbossUI->Show(/*isPause=*/false);  // the same list of players also shows in a pause
    else
        raidbossUI->Hide();
}

void ReviveUI::ShowGrant() {
    const ServerConfigManager& server = *ServerConfigManager::instance();
    grenadeIcon->SetPicture(server.isReSpawnUsingGrenades ? "Icons/Grenade" : "Icons/Heart");
    if (server.isReSpawnUsingGrenades) return grenadeLb->SetText("1");
    constexpr float kLeftOfIcon = -48;  // where there is room for a text such as "8s"
    grenadeLb->Box().SetOffset({kLeftOfIcon, grenadeLb->Box().Offset().y});
    grenadeLb->SetText("{0}s", IsSquadRaid() ? kRaidImmortalSeconds : server.respawnTimeImmortal);
}

void ReviveUI::CalculateRevive() { priceSP->SetText(DUtil::GetStringFormatNum(price)); }

float ReviveUI::GetTotalTime() const {
    return IsSquadRaid() ? RaidbossPlayerInfo::Of(DSystem::instance()->player->id).RespawnTime : timeAlive;
}

void ReviveUI::OnFrame() {
    const bool isRunning = (isCheckAutoDie || IsSquadRaid()) && !isRaidbossPause;
    if (!isRunning) return;
    lbTime->SetText(engine::ToInt(currTime) + 1);
    currTime -= engine::Time::Delta();
    const float shareLeft = engine::Clamp01(currTime / GetTotalTime());
    timeBack->Box().SetWidth(std::trunc(shareLeft * maxWid));
    raidbossUI->UpdateCountdown(lbTime->Text(), shareLeft);
    if (currTime > 0) return;
    CancleClick();                    // gives up, except in a squad raid: there the player lives again
    DMessageBox::instance()->Hide();  // the message that the player lacks gold can still be there
}

// ---- Living again

void ReviveUI::OkClick() {
    const bool isUseGrenades = ServerConfigManager::instance()->isReSpawnUsingGrenades && !IsSquadRaid();
    ReSpawn(isUseGrenades, /*isFree=*/false);
}

void ReviveUI::ReSpawn(bool isUseGrenades, bool isFree) {
    DSystem& game = *DSystem::instance();
    if (!game.player) return;
    isCheckAutoDie = false;
    *isNeedPauseZB = false;
    *isUsingRevive = true;
    if (!isFree) {
        if (game.payMoney() < price) return RefuseForLackOfGold();  // `payMoney` is the gold
        game.AddPayMoney(-price, TradeFeature::Respawn);
    }
    if (!IsSquadRaid()) {  // in a squad raid, PlayerController counts the time and begins the new life
        ResumeAllZombie();
        game.player->Revive(isUseGrenades);
    }
    *isUsingRevive = false;
    // Pylon: a battle in which the player defends beacons.
    if (game.SubMissionType == SubMissionType::Pylon) BeaconManager::instance()->Revive();
}

// Tells the player that he lacks gold. When he has closed the message, the time runs on.
void ReviveUI::RefuseForLackOfGold() {
    const auto goOn = [self = engine::Ref(this)] {
        if (self) self->isCheckAutoDie = true;
        *isNeedPauseZB = true;
        *isUsingRevive = false;
        DMessageBox::instance()->Hide();
    };
    DMessageBox::instance()->Show(DMessageType::OKBtnOnly, DUtil::GetString(SharedText::kWarning),
                                  DUtil::GetString(kReviveLacksGold), goOn, /*noAction=*/{},
                                  engine::Align::Centre,
                                  /*showItem=*/false, /*showCloseBtn=*/true);
    DMessageBox::instance()->CloseAction = goOn;
}

void ReviveUI::PauseAllZombie() {
    for (const auto& zombie : ZombiePoolManager::Instance()->zombiesSpawned)
        if (zombie->Object().IsActive()) zombie->SetSlowMotion(0);
}

void ReviveUI::ResumeAllZombie() {
    for (const auto& zombie : ZombiePoolManager::Instance()->zombiesSpawned)
        if (zombie->Object().IsActive()) zombie->ResumeSlowMotion();
}

// ---- Giving up

// The battle is lost. The result screen opens, quests learn of the defeat, and BattleEvent ends everything
// that lasts for one battle, such as skills.
void ReviveUI::CancleClick() {
    DSystem& game = *DSystem::instance();
    if (IsSquadRaid() || !game.player) return;
    isCheckAutoDie = false;
    game.player->CameraLose();
    ++deadCound;
    GuiManager::instance()->Show(GuiManager::instance()->uiResultControl);

    const BattleConfig& battle = *game.GetCurBattleSelect();
    const MissionType type = game.missiontype();
    if (IsOneOf(type, {MissionType::Normal, MissionType::EventShortTime, MissionType::Extreme})) {
        // In spite of the name, the player has lost this mission.
        game.crtPassedMissionId = battle.battleInfoID;
        MainQuestHelper::PushMissionFail(battle.battleInfoID);
    }
    // Nothing reads what SetInfoFCP and UpdateBattleResultForPromoTrigger note.
    game.SetInfoFCP(type, battle.battleInfoID, /*won=*/false);
    if (!IsOneOf(type, {MissionType::Endless, MissionType::AR}))
        game.UpdateBattleResultForPromoTrigger(battle.missionID, /*won=*/false);
    DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::End});
}

void ReviveUI::SurrenderClick() {
    const auto surrender = [self = engine::Ref(this)] {
        if (self) self->CancleClick();  // has no effect in a squad raid
        RaidBossController::Instance().Surrender();
    };
    AskAboutLoss("Confirm", DUtil::GetString(kSurrenderQuestion), surrender);
}

}  // namespace Orvale
