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
constexpr int kRaidImmortalSeconds = 3;

bool IsOlderRaid() { return DSystem::instance()->missiontype() == MissionType::RaidBoss; }

}  // namespace

void ReviveUI::OnSceneStart() {
    priceSP->SetText(price = ServerConfigManager::instance()->battleRespawnPrice);
    isUsingAdsRevive = false;
    curShow = deadCound;
    ShowGrant();
    if (const auto icon = goBtnVideo ? goBtnVideo->Find<engine::Image>("VideoIcon") : nullptr)
        icon->SetPicture(DSystem::instance()->IsSubscriptionAdsOffer() ? "Icons/Check" : "Icons/Play");
}

void ReviveUI::Show() {
    Object().SetActive(true);
    currTime = GetTotalTime();
    normalUI->SetActive(!IsOlderRaid());
    IsOlderRaid() ? raidbossUI->Show(false) : raidbossUI->Hide();
}

void ReviveUI::ShowGrant() {
    const ServerConfigManager& server = *ServerConfigManager::instance();
    grenadeIcon->SetPicture(server.isReSpawnUsingGrenades ? "Icons/Grenade" : "Icons/Heart");
    if (server.isReSpawnUsingGrenades) return grenadeLb->SetText("1");
    grenadeLb->Box().SetOffset({-48, grenadeLb->Box().Offset().y});
    grenadeLb->SetText("{0}s", IsOlderRaid() ? kRaidImmortalSeconds : server.respawnTimeImmortal);
}

void ReviveUI::CalculateRevive() { priceSP->SetText(DUtil::GetStringFormatNum(price)); }

float ReviveUI::GetTotalTime() const {
    return IsOlderRaid() ? RaidbossPlayerInfo::Of(DSystem::instance()->player->id).RespawnTime : timeAlive;
}

void ReviveUI::OnFrame() {
    if ((!isCheckAutoDie && !IsOlderRaid()) || isRaidbossPause) return;
    lbTime->SetText(engine::ToInt(currTime) + 1);
    currTime -= engine::Time::Delta();
    const float shareLeft = engine::Clamp01(currTime / GetTotalTime());
    timeBack->Box().SetWidth(std::trunc(shareLeft * maxWid));
    raidbossUI->UpdateCountdown(lbTime->Text(), shareLeft);
    if (currTime > 0) return;
    CancleClick();
    DMessageBox::instance()->Hide();
}

// ---- Coming back

void ReviveUI::OkClick() {
    ReSpawn(ServerConfigManager::instance()->isReSpawnUsingGrenades && !IsOlderRaid(), false);
}

void ReviveUI::ReSpawn(bool isUseGrenades, bool isFree) {
    DSystem& game = *DSystem::instance();
    if (!game.player) return;
    isCheckAutoDie = *isNeedPauseZB = false;
    *isUsingRevive = true;
    if (!isFree) {
        if (game.payMoney() < price) return RefuseForLackOfGold();
        game.AddPayMoney(-price, TradeFeature::Respawn);
    }
    if (!IsOlderRaid()) {
        ResumeAllZombie();
        game.player->Revive(isUseGrenades);
    }
    *isUsingRevive = false;
    if (game.SubMissionType == SubMissionType::Pylon) BeaconManager::instance()->Revive();
}

void ReviveUI::RefuseForLackOfGold() {
    const auto goOn = [self = engine::Ref(this)] {
        if (self) self->isCheckAutoDie = true;
        *isNeedPauseZB = true;
        *isUsingRevive = false;
        DMessageBox::instance()->Hide();
    };
    DMessageBox::instance()->Show(DMessageType::OKBtnOnly, DUtil::GetString(SharedText::kWarning),
                                  DUtil::GetString(kReviveLacksGold), goOn, {}, engine::Align::Centre, false,
                                  true);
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

void ReviveUI::CancleClick() {
    DSystem& game = *DSystem::instance();
    if (IsOlderRaid() || !game.player) return;
    isCheckAutoDie = false;
    game.player->CameraLose();
    ++deadCound;
    GuiManager::instance()->Show(GuiManager::instance()->uiResultControl);

    const BattleConfig& battle = *game.GetCurBattleSelect();
    const MissionType type = game.missiontype();
    if (IsOneOf(type, {MissionType::Normal, MissionType::EventShortTime, MissionType::Extreme}))
        MainQuestHelper::PushMissionFail(game.crtPassedMissionId = battle.battleInfoID);
    game.SetInfoFCP(type, battle.battleInfoID, false);
    if (!IsOneOf(type, {MissionType::Endless, MissionType::AR}))
        game.UpdateBattleResultForPromoTrigger(battle.missionID, false);
    DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::End});
}

void ReviveUI::SurrenderClick() {
    const auto surrender = [self = engine::Ref(this)] {
        if (self) self->CancleClick();
        RaidBossController::Instance().Surrender();
    };
    AskAboutLoss("Confirm", DUtil::GetString(kSurrenderQuestion), surrender);
}

}  // namespace Orvale
