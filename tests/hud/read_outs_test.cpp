// The floating numbers, and the read-outs and dialogs that wait for a caller.
#include <gtest/gtest.h>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/rewards/config_endless_reward.h"
#include "effects/hole_bullet_eff.h"
#include "effects/par_num_controler.h"
#include "effects/text_change_eff.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "tests/support/gun_battle.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/parts/hint_arrow.h"
#include "ui/screens/hud/revive_ui.h"
#include "ui/screens/hud/unused/boost_roulette.h"
#include "ui/screens/hud/unused/mode_read_outs.h"
#include "ui/screens/hud/unused/perk_ingame_view.h"
#include "ui/screens/hud/unused/wave_bonus_dialog.h"
#include "ui/screens/hud/weakpoint_ui.h"
#include "ui/screens/hud/widgets/gun_hud.h"
#include "ui/screens/loading/loading_card.h"
#include "ui/screens/mission/unused/challenge_mode_panel.h"

namespace Orvale::test {
namespace {

template <class T>
engine::Ref<T> MakePanel(RealGame& game) {
    const auto panel = game.Spawn<T>(std::string("Prefab/UI/Unused/") + T::DescribedType().name);
    game.Run(0.1f);
    return panel;
}

std::vector<std::string> FloatingNumbers() {
    std::vector<std::string> texts;
    for (const auto& notice : engine::FindAll<TextChangeEff>())
        if (notice->textlb) texts.push_back(notice->textlb->Text());
    return texts;
}

TEST(FloatingNumbers, ComeOneAfterTheOtherAndGo) {
    RealGame game("mission11", R"({"payMoney": "100"})");
    game.GoToMap();
    game.Run(3);
    DSystem::instance()->AddGameMoney(-150, TradeFeature::BuyGun);
    DSystem::instance()->AddPayMoney(-5, TradeFeature::BuyGun);
    DSystem::instance()->AddGameMoneyInvi(70, TradeFeature::VideoAds);
    game.Run(0.3f);
    EXPECT_EQ(FloatingNumbers(), std::vector<std::string>{"-150"});
    game.Run(0.4f);
    EXPECT_EQ(FloatingNumbers().size(), 2u);
    game.Run(3);
    EXPECT_TRUE(FloatingNumbers().empty());
}

TEST(FloatingNumbers, AreParticlesInABattle) {
    GunBattle game("mission11");
    game.Begin(11);
    DSystem::instance()->AddGameMoney(-50, TradeFeature::BuyGun);
    game.Run(0.2f);
    EXPECT_TRUE(FloatingNumbers().empty());
    EXPECT_EQ(engine::FindAll<ParNumControler>().size(), 1u);
}

TEST(HintArrow, StandsBesideOneTargetUntilThatGoes) {
    RealGame game("mission11");
    game.GoToMap();
    const auto target = engine::SceneObject::Create("Target", GUIManager::instance()->OverlayCanvas().Get())->GetOrAdd<engine::Box>();
    target->SetSize({200, 100});
    const auto hint = GUIManager::instance()->hintArrow();
    EXPECT_TRUE(hint->ShowHint(*target, HintArrow::Side::Left, 10));
    EXPECT_FALSE(hint->ShowHint2(*target, 0));
    game.Run(0.5f);
    const engine::Vec3 way = hint->Object().Find("Arrow")->Position() - target->Position();
    EXPECT_LT(way.x, -100 * target->Object().Scale().x);
    EXPECT_NEAR(way.y, 0, 1);
    target->Object().SetActive(false);
    game.Run(0.1f);
    EXPECT_FALSE(hint->IsActive());
}

TEST(LoadingCard, HasAPictureAndANameForEveryCard) {
    RealGame game("mission11");
    game.GoToMap();
    const auto card = game.Spawn("UI/Static_NewLoading/Static_NewLoading")->GetAllBelow<LoadingCard>(true).at(0);
    for (const ConfigCardRecord* row : *ConfigManager::instance()->ConfigCard()) {
        card->Init(*row);
        EXPECT_TRUE(card->CardImage->ShownPicture()) << row->Image;
        EXPECT_NE(card->CardName->Text(), "") << row->Image;
    }
}

TEST(BulletHole, InAScreenGoesAfterItsTime) {
    RealGame game("mission11");
    game.GoToMap();
    HoleBulletEff::ShowMeAuto({}, 50, 1);
    game.Run(0.5f);
    EXPECT_EQ(engine::FindAll<HoleBulletEff>().size(), 1u);
    game.Run(1);
    EXPECT_TRUE(engine::FindAll<HoleBulletEff>().empty());
}

TEST(GunSelector, NeitherShowsNorGivesWithoutCheats) {
    GunBattle game("mission11");
    game.Begin(11);
    const auto selector = game.Spawn<GunHUD>("Prefab/UI/Hud/GunHUD");
    game.Run(0.1f);
    EXPECT_FALSE(selector->IsActive());
    selector->ForceEquipGun(11, -1);
    EXPECT_FALSE(DSystem::instance()->CheckHaveGun(11));

    DSystem::instance()->isUseCheat = true;
    selector->Show();
    selector->BackGun();  // from the table's first to its last
    game.Run(2);
    EXPECT_EQ(game.Player().gun->gunConfig->idItem, 14);
}

TEST(WeakpointMarker, TurnsRedCracksAndGoesBackASecondAfterItBroke) {
    GunBattle game("mission11");
    game.Begin(11);
    engine::SpawnPool& pool = engine::SpawnPool::Named("Markers");
    const auto marker = pool.Spawn(engine::Template::Named("Prefab/Battle/Weakpoint"))->Get<WeakpointUI>();
    marker->Init(WeakpointUI::kForEver, WeakpointUI::kForEver, nullptr, ZombiePart::Stone, pool);
    using enum WeakpointUI::State;
    for (const auto& [damage, frame, state] : {std::tuple(99, 1, Green), {149, 2, Green}, {150, 2, Yellow}, {299, 3, Yellow}, {300, 4, Red}}) {
        marker->ShowWear(damage, 300);
        EXPECT_EQ(marker->breakFrame, frame) << damage;
        EXPECT_EQ(marker->CurrentState(), state) << damage;
    }
    marker->Break();
    game.Run(0.9f);
    EXPECT_TRUE(pool.IsSpawned(marker->Object()));
    game.Run(0.2f);
    EXPECT_FALSE(pool.IsSpawned(marker->Object()));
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
    game.Run(10.5f);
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
    ASSERT_EQ(list->shown.size(), 2u);
    again->CurTimeLive = 0;
    game.Run(2);
    ASSERT_EQ(list->shown.size(), 1u);
    EXPECT_EQ(list->shown[0]->stat, CardStat::HealHP);
}

TEST(WaveBonus, TheStripKeepsItsSpacingAndStopsOnItsReward) {
    GunBattle game("mission11");
    game.Begin(11);
    const auto dialog = MakePanel<WaveBonusDialog>(game);
    const ConfigEndlessRewardRandomRecord reward{.Option = 3};
    for (int i = 0; i < 4; ++i) (dialog->RewardRandomItems[i] = game.Add<BoostItemID>()->Object())->SetLocalPosition({0, -110.0f * i, 0});
    dialog->curReward = &reward;
    dialog->CurState = WaveBonusDialog::SlotState::Start;
    game.RunUntil([&] { return dialog->CurState == WaveBonusDialog::SlotState::Stop; }, "the strip to stop", 6);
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
    EXPECT_TRUE(roulette->_btnGet->IsInteractable());
    EXPECT_EQ(roulette->_spinBoosts.back()->model, BoostEndlessType::X2Cash);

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

}  // namespace
}  // namespace Orvale::test
