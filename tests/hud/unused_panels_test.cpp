// The panels and dialogs of battles that wait for a caller.
#include <gtest/gtest.h>

#include <set>

#include "battle/gameplay.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "engine/data/settings_store.h"
#include "game/helpers/game_text.h"
#include "game/helpers/utils.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "liveops/raid_boss/revive_raidboss_ui.h"
#include "terms/trade_feature.h"
#include "tests/config/table_rows.h"
#include "tests/support/gun_battle.h"
#include "ui/d_message_box.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/item_reward.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/screens/hud/revive_ui.h"
#include "ui/screens/hud/ui_battle_countdown.h"
#include "ui/screens/hud/widgets/skill_button_ui.h"
#include "unused/config/tables/rewards/config_endless_reward.h"
#include "unused/debug/test_panels.h"
#include "unused/ui/screens/hud/ar_score_ui.h"
#include "unused/ui/screens/hud/endless/boost_endless_element.h"
#include "unused/ui/screens/hud/endless/boost_hint.h"
#include "unused/ui/screens/hud/endless/wave_bonus_dialog.h"
#include "unused/ui/screens/hud/over_heat_ui_control.h"
#include "unused/ui/screens/hud/panels/group_boost_gui.h"
#include "unused/ui/screens/hud/panels/group_event_gui.h"
#include "unused/ui/screens/hud/panels/gui_spawn_zombie_event.h"
#include "unused/ui/screens/hud/panels/gui_wave_completed_event.h"
#include "unused/ui/screens/hud/perk_ingame_view.h"
#include "unused/ui/screens/hud/quad_radian_anim.h"
#include "unused/ui/screens/hud/sniper/gui_feed_back_sniper.h"
#include "unused/ui/screens/hud/sniper/zoom_slider.h"
#include "unused/ui/screens/hud/techs/hud_tech_ctrl.h"
#include "unused/ui/screens/hud/techs/in_game_hud.h"
#include "unused/ui/screens/hud/techs/tech_effect_ctrl.h"
#include "unused/ui/screens/loading/loading_tip_remove_interstitial_ad.h"
#include "unused/ui/screens/mission/challenge_introduce.h"
#include "unused/ui/screens/mission/enter_battle_warning.h"
#include "unused/ui/screens/mission/new_challenge_mode_component.h"
#include "unused/ui/screens/result/end_battle_video_ads_popup.h"

namespace Orvale::test {
namespace {

template <class T>
engine::Ref<T> MakePanel(RealGame& game) {
    const auto panel = game.Spawn<T>(std::string("Prefab/UI/Unused/") + T::DescribedType().name);
    game.Run(0.1f);
    return panel;
}

template <class T>
engine::Ref<T> MakeController(RealGame& game, const std::string& screen) {
    const auto controller = game.Add<T>();
    controller->PrefabName = screen;
    return controller;
}

auto Part(const engine::SceneObject& panel, std::string_view name) {
    return Utils::FindChildByName(&panel, name);
}

std::string TextOf(const engine::Component& panel, std::string_view label) {
    return Part(panel.Object(), label)->Get<engine::Label>()->Text();
}

TEST(Revive, IsPaidOrRefusedAndRunningOutLoses) {
    GunBattle game("mission11");
    DSystem::instance()->AddPayMoney(19, TradeFeature::VideoAds);
    game.Begin(11);
    const auto offer = MakePanel<ReviveUI>(game);
    offer->OkClick();
    EXPECT_EQ(DSystem::instance()->payMoney(), 9);
    offer->OkClick();
    EXPECT_EQ(DSystem::instance()->payMoney(), 9);
    DMessageBox::instance()->YesAction.Raise();
    EXPECT_TRUE(*ReviveUI::isNeedPauseZB);
    game.Run(4.5f);
    EXPECT_EQ(offer->raidbossUI->countdownLb->Text(), "6");
    EXPECT_NEAR(offer->raidbossUI->coutdowntSprite->Amount(), 0.55f, 0.01f);
    EXPECT_EQ(TextOf(*offer, "grenadeLb"), "8s");
    game.Run(6);
    EXPECT_EQ(offer->deadCound, 1);
}

TEST(PerkList, ClosesTheGapOfARowThatEnds) {
    GunBattle game("mission11");
    game.Begin(11);
    const auto list = MakePanel<PerkIngameView>(game);
    const auto act = [&](CardStat stat) {
        const auto activity = game.Add<CardActivity>();
        activity->SetEnabled(false);
        activity->MyCardStat = stat;
        activity->CurTimeLive = 5;
        list->OnPerkActivate(*activity);
        return activity;
    };
    act(CardStat::FireWall);
    act(CardStat::FireRate);  // no perk
    act(CardStat::HealHP);
    const auto again = act(CardStat::FireWall);
    ASSERT_EQ(list->dicActivePerk.size(), 2u);
    again->CurTimeLive = 0;
    game.Run(2);
    ASSERT_EQ(list->dicActivePerk.size(), 1u);
    const auto row = list->dicActivePerk[0];
    EXPECT_EQ(row->stat, CardStat::HealHP);
    EXPECT_EQ(row->CurAnchor->Name(), "anchors1");
    list->SetPositionRight();
    list->SetPositionLeft();
}

TEST(WaveBonus, TheStripKeepsItsSpacingAndStopsOnItsReward) {
    GunBattle game("mission11");
    game.Begin(11);
    const auto dialog = MakePanel<WaveBonusDialog>(game);
    const ConfigEndlessRewardRandomRecord reward{.Option = 3};
    dialog->curReward = &reward;
    dialog->CurState = WaveBonusDialog::SlotState::Start;
    game.RunUntil([&] { return dialog->CurState == WaveBonusDialog::SlotState::Stop; }, "the strip to stop",
                  6);
    EXPECT_NEAR(dialog->RewardRandomItems[2]->LocalPosition().y, 0, 3);
    EXPECT_NEAR(dialog->RewardRandomItems[3]->LocalPosition().y, -110, 3);
}

TEST(OlderPanels, ScoreRouletteSquareAndHint) {
    RealGame game("mission11");
    game.GoToMap();
    const auto score = MakePanel<ARScoreUI>(game);
    score->SetMulti(3);
    score->SetAppendScore(35);
    const auto roulette = MakePanel<BoostEndlessElement>(game);
    roulette->InitReward(BoostEndlessType::X2Cash);
    roulette->StartSpin(true);
    EXPECT_FALSE(roulette->_btnGet->IsInteractable());
    game.Run(1.5f);
    EXPECT_EQ(score->GetCurrentScore(), 105);
    score->SetAppendScore(35);
    game.Frame();
    EXPECT_EQ(score->Score->Text(), "115.5");
    EXPECT_TRUE(roulette->_btnGet->IsInteractable());
    EXPECT_EQ(roulette->_spinBoosts.back()->model, BoostEndlessType::X2Cash);
    EXPECT_TRUE(roulette->_spinBoosts.back()->_imgIcon->ShownPicture());
    EXPECT_NEAR(roulette->_spinBoosts.back()->Position().y, Part(roulette->Object(), "Window")->Position().y,
                1);

    const auto square = game.Add<QuadRadianAnim>();
    square->setCircleAngle(0.625f);
    square->setCircleAngle(2);
    EXPECT_NEAR((square->Outline().front() - engine::Vec2{1, 0}).Length(), 0, 1e-4);

    const auto challenge = MakePanel<NewChallengeModeComponent>(game);
    challenge->modeAvailable = true;
    challenge->CheckShowHint();
    challenge->HintPanel->Close();
    EXPECT_TRUE(challenge->HintP2Obj->IsActive());
    challenge->CheckShowHint();
    EXPECT_FALSE(challenge->HintP2Obj->IsActive() || challenge->HintPanel->IsActive());
}

TEST(WaveBonus, AFirstClearAddsItsCashToTheBattle) {
    GunBattle game("mission11");
    game.Begin(11);
    const auto dialog = MakePanel<WaveBonusDialog>(game);
    Gameplay::instance()->totalReward.clear();
    for (int wave : {1, 2}) dialog->ShowWaveBonus(wave, true, 0, 50);
    ASSERT_EQ(Gameplay::instance()->totalReward.size(), 1u);
    EXPECT_EQ(Gameplay::instance()->totalReward[0].number, 100);
    EXPECT_FALSE(Part(dialog->Object(), "Gold")->IsActive());
    dialog->StartRoutine(dialog->Hide(1));
    game.Run(2.5f);
    EXPECT_EQ(dialog->Object().GetBelow<engine::CanvasGroup>()->Alpha(), 0);
}

TEST(OlderPanels, ControllersMakeAndShowThem) {
    GunBattle game("mission11");
    GuiManager& host = *GuiManager::instance();
    const auto events = MakeController<GroupEventController>(game, "Unused/GroupEventGui");
    host.Show(events);
    DSystem::instance()->SetSubMapState(SubMapState::MAP_STATE_GROUP_EVENT);
    host.Hide(events);
    EXPECT_EQ(DSystem::instance()->subMapState(), SubMapState::MAP_STATE_NONE);
    const auto boosts = MakeController<GroupBoostController>(game, "Unused/GroupBoostGui");
    host.Show(boosts);
    EXPECT_FALSE(Part(*boosts->guiObject, "lbNoReload")->IsActive());
    host.Hide(boosts);
    EXPECT_FALSE(boosts->guiObject->IsActive());

    game.Begin(11);
    const auto wave = MakeController<GuiWaveCompletedController>(game, "Unused/GuiWaveCompletedEvent");
    host.Show(wave, {3});
    EXPECT_EQ(TextOf(*wave->guiObject->Get<GuiWaveCompletedEvent>(), "txtWaveCompleted"), "WAVE COMPLETED !");

    const auto countdown = MakeController<UIBattleCountdownController>(game, "BattleCountdown");
    RaidBossController::Instance().isDisconnectedDueToLock = true;
    host.Show(countdown);
    EXPECT_TRUE(countdown->isActive && RaidBossController::Instance().isPlaying)
        << "no count after a disconnection";
    game.Run(1.5f);
    host.Hide(countdown);
    EXPECT_FALSE(countdown->guiObject->IsActive());
}

TEST(OlderPanels, AnotherQualityEndsTheBattle) {
    GunBattle game("mission11");
    game.Begin(11);
    const auto dialog = MakePanel<GuiSpawnZombieEvent>(game);
    dialog->OnClick("BtnOK");
    game.Run(0.5f);
    EXPECT_EQ(DSystem::instance()->gameCurState, GameState::GAME_STATE_ACTION_PHRASE);
    dialog->OnClick("LowPoly");
    dialog->OnClick("BtnOK");
    EXPECT_EQ(DSystem::instance()->zombieQuality(), ZombieQuality::Low);
    game.GoToMap();
}

TEST(OlderPanels, ShowWhatTheyAreTold) {
    RealGame game("mission11");
    game.GoToMap();
    const auto heat = MakePanel<OverHeatUIControl>(game);
    heat->dicPercentProgress[10] = 1.5f;
    heat->RefreshInGame(10);
    EXPECT_EQ(heat->myProgress->Value(), 1);
    EXPECT_EQ(heat->lbPercentDecr->Text(), "-90% DMG");
    EXPECT_FLOAT_EQ(heat->GetPercentDamageIngame(10), 0.1f);

    const auto skill = MakePanel<SkillButtonUI>(game);
    skill->SetTime(65);
    EXPECT_EQ(TextOf(*skill, "timeLb"), "01 : 05");

    const auto reward = MakePanel<ItemReward>(game);
    reward->Init({"ItemGra", 1250, RewardType::Cash});
    EXPECT_EQ(reward->txt_RewardAmound->Text(), "2,000") << "twice as much by now, to the even thousand";
    reward->Init({.rewardAmount = 2500,
                  .rewardType = RewardType::Gold,
                  .width_ImgReward = 40,
                  .height_ImgReward = 30});
    EXPECT_EQ(reward->txt_RewardAmound->Text(), "2,500");

    const auto warning = MakePanel<EnterBattleWarning>(game);
    warning->Show(10);
    EXPECT_EQ(TextOf(*warning, "lbCaption"), DUtil::GetString(5263));
    warning->ShowWarningDownload();
    EXPECT_EQ(TextOf(*warning, "lbNo"), "YES");
    warning->OnBtnYes();
    EXPECT_FALSE(warning->IsActive());

    const auto offer = MakePanel<EndBattleVideoAdsPopup>(game);
    offer->ShowLostVideoAdsPopup(0, 70);
    EXPECT_FALSE(Part(offer->Object(), "lbgold")->IsActive());
    offer->ShowWinVideoAdsPopup(3, MissionType::Normal, false);
    EXPECT_EQ(TextOf(*offer, "lbtextbutton"), "WOW!");

    const auto hint = game.Spawn<BoostHint>("Prefab/UI/Unused/BoostHint");
    Part(hint->Object(), "Hint")->Get<engine::Label>()->SetText("NO RELOAD");
    const auto bubble = MakePanel<ChallengeIntroduce>(game);
    EXPECT_EQ(TextOf(*hint, "Hint"), "No reload");
    bubble->Show(hint->Object());
    EXPECT_NE(TextOf(*bubble, "DescLabel").find("<color=#DCB43A>"), std::string::npos);

    const auto zoom = MakePanel<ZoomSlider>(game);
    zoom->Zoom(true);
    zoom->SetZoomSide("x4");
    EXPECT_EQ(TextOf(*zoom, "zoomSide"), "x4");
}

TEST(LoadingTip, TellsATestGroupHowManyAdsAreLeft) {
    RealGame game("mission11");
    game.GoToMap();
    Fill<ConfigFeatureABTestRecord>(ConfigManager::instance()->configFeatureABTest, "FeatureName Variant",
                                    {"RVRemoveIV B"});
    engine::SettingsStore::SetInt("count_ad", 12);
    const auto tip = MakePanel<LoadingTipRemoveInterstitialAd>(game);
    std::set<bool> namesTheRest;
    for (int i = 0; i < 20; ++i) {
        tip->Object().SetActive(false);
        tip->Object().SetActive(true);
        namesTheRest.insert(TextOf(*tip, "txtLoadingTip").find("38") != std::string::npos);
    }
    EXPECT_EQ(namesTheRest, (std::set{false, true})) << "half the time it is the general tip";
}

TEST(SniperFeedback, IsRefusedByTheQueueAndTakesOneToFiveMarks) {
    RealGame game("mission11");
    game.GoToMap();
    const auto dialog = MakePanel<GuiFeedBackSniper>(game);
    dialog->BaseDialog->SetActive(false);
    dialog->Show();
    game.Run(1);
    EXPECT_FALSE(dialog->BaseDialog->IsActiveSelf());
    dialog->Open();
    EXPECT_TRUE(dialog->BaseDialog->IsActiveSelf());
    const auto row = dialog->Object().GetBelow<QuestionSniper>(true);
    for (const auto& [mark, score] : {std::pair("4", 4), {"6", 0}, {"1", 1}, {"", 0}}) {
        row->OnBtnUncheckClick(mark);
        EXPECT_EQ(row->score, score) << mark;
    }
    dialog->Hide();
    game.Run(1);
}

TEST(OlderReplay, BringsTheFirstWaveAgain) {
    GunBattle game("mission11");
    game.StartBattle(12);
    const auto hasCome = [] { return Gameplay::instance()->currZombieActive > 0; };
    game.RunUntil(hasCome, "the first wave", 20);
    for (int time = 0; time < 2; ++time) {
        UIReplay::ReplayClick();
        game.RunUntil(hasCome, "the first wave again", 20);
        EXPECT_EQ(Gameplay::instance()->currWaveBattle, 0);
    }
}

TEST(TechBadge, ItsHolderIsMadeOnceAndItsTimerRestsInAReload) {
    GunBattle game("mission11");
    game.Equip(0, "AK47");
    game.Begin(11);
    const auto hud = MakePanel<InGameHUD>(game);
    hud->Show();
    hud->Show();
    const auto holders = hud->Object().GetAllBelow<HUDTechCtrl>(true);
    ASSERT_EQ(holders.size(), 1u);
    EXPECT_TRUE(holders[0]->IsActive());

    const auto badge = MakePanel<TechEffectCtrl>(game);
    badge->SetItem("tech_1_1", 3, 1);
    badge->ShowEffect("+10%", 0, false, true);
    game.Run(2.5f);
    EXPECT_EQ(badge->_canvasGroup->Alpha(), 1) << "it persists";

    game.Shoot();
    badge->ShowEffect("+10%", 1, true, false);
    game.Run(0.3f);
    game.Play("call MainUIEvent.ReloadBtnOnClick");
    game.RunUntil([&] { return game.Gun().handStatus == TwoHandStatus::Reloading; }, "the reload", 1);
    game.WaitUntilReady();
    EXPECT_NEAR(badge->_timer->Amount(), 0.35f, 0.1f);
    game.Run(1);
    EXPECT_EQ(badge->_canvasGroup->Alpha(), 0);
    badge->HideEffect();
    game.Run(0.3f);
    EXPECT_FALSE(badge->IsActive());
}

}  // namespace
}  // namespace Orvale::test
