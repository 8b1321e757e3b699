/*
 * Tests the card collection outside the fight: how it is stored and loaded, what upgrades cost and
 * bring, what its cash cards pay, and how its screens behave. Most tests start a game from a
 * stored profile, give cards or open boxes, and then compare the controller's state with the text
 * in the settings store. Several restart the game or enter the event space, to see that what was
 * earned is kept and stays in its own space.
 */
#include <set>
#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/cards/config_card.h"
#include "engine/animation/spline.h"
#include "engine/data/settings_store.h"
#include "engine/render/picture.h"
#include "engine/scene/world.h"
#include "guns/gun_system.h"
#include "meta/cards/screens/card_info_view.h"
#include "meta/cards/video/video_view.h"
#include "shop/vip_subscription_controller.h"
#include "tests/cards/luck.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::test {
namespace {

using engine::SettingsStore;

constexpr int kHeavyRounds = 2;  // common: its levels cost 3, 6, 9, 12 … and it awakens at the fifth
// Needs a started game and an id that the table has. The row is constant, but what it points to,
// such as its rarity, can still be changed through it.
const ConfigCardRecord& Row(int id) { return *ConfigManager::instance()->ConfigCard()->GetConfigById(id); }

TEST(CardCollection, KeepsItsStoredFormAndCardsThatTheTableLacks) {
    // No row has the id 900. Such a card must come through loading and saving with every field as
    // it was.
    const std::string unknown = R"("900":{"NewOpen":false,"NewSelect":true,"Level":3,"Quantity":5})";
    LuckyGame game(engine::Value(engine::Value::Members{{"dic_active_card", "{" + unknown + "}"}}).ToJson());
    // 2 copies and then 1 more make Quantity 3 at Level 1, just the price of the next level, so
    // one card can be upgraded. The unknown one has 5 copies but isn't counted.
    game.Cards().GetNewCard(kHeavyRounds, 2);
    game.Cards().GetNewCard(kHeavyRounds, 1);
    EXPECT_EQ(SettingsStore::GetText("dic_active_card"),
              "{" + unknown + R"(,"2":{"NewOpen":true,"NewSelect":true,"Level":1,"Quantity":3}})");
    EXPECT_FLOAT_EQ(game.Cards().CardPowerBonusPercent(), 0.002f);
    EXPECT_EQ(game.Cards().CountUpgradable(), 1);
}

// The stored text breaks off in the middle of a name. It must be copied unchanged to a second key,
// and the collection starts empty, so the card that comes next is the single one in it.
TEST(CardCollection, ADamagedOneIsKeptAside) {
    RealGame game("mission11", R"({"dic_active_card": "{\"2\":{\"Lev"})");
    game.ExpectError("dic_active_card is damaged");
    game.GoToMap();
    CardSystemController::Instance()->GetNewCard(1, 1);
    EXPECT_EQ(SettingsStore::GetText("dic_active_card_damaged"), R"({"2":{"Lev)");
    EXPECT_EQ(CardSystemController::Instance()->DicActiveCard().size(), 1u);
}

TEST(CardCollection, CardsThatComeWhileItIsLockedAreKeptButDoNothing) {
    RealGame game("mission3");
    game.GoToMap();
    BoxGachaManager::OpenAtOnce(BoxGachaManager::GenerateNewBoxData(1, 0, BoxEarnLocation::PASS, 0));
    game.Play("wait 1 seconds\ntap go_ButtonOpenFull\nwait 1 seconds");
    EXPECT_FALSE(Popup_BoxGachaView::Live());
    // The box has brought cards, yet Power adds nothing to 100 as long as the collection is
    // locked.
    EXPECT_EQ(CardSystemController::ActiveCard(CardStat::Power, 100), 0);
    game.Restart();
    game.GoToMap();
    // Counted after the restart, so the 8 copies come from the store and not from memory.
    EXPECT_EQ(LuckyGame::Copies(), 8);
}

TEST(CardCollection, AfterAFailedLoadNothingOfItIsWritten) {
    LuckyGame game;
    // Opening still works in memory, as the free box that is used up shows. But no key may be
    // written, or a profile that failed to load would be replaced by an almost empty one.
    DSystem::instance()->isDataLoadOK = false;
    BoxGachaManager::OpenAtOnce(BoxGachaManager::NextBoxFromStock());
    EXPECT_EQ(BoxGachaManager::FreeBoxes.Left(), 1);
    for (const char* key :
         {"dic_active_card", "player_current_free_open", "player_gacha_current_exp", "box_open_count_dic"})
        EXPECT_FALSE(SettingsStore::Has(key)) << key;
}

TEST(CardCollection, AskingWhatAnUpgradeWouldBringChangesNothing) {
    LuckyGame game;
    // 31 copies pay for 3 + 6 + 9 + 12 = 30 and leave 1. That makes four levels, from 1 to 5,
    // where the card awakens.
    game.Cards().GetNewCard(kHeavyRounds, 31);
    const double power = GunSystem::instance()->GetFirePowerUI();
    // The flag decides how far to look: one level leads to 2, which changes nothing, while all
    // that can be paid lead to 5.
    EXPECT_FALSE(CardSystemController::WillChangeAwakenLevelNextUpgrade(Row(kHeavyRounds), false));
    EXPECT_TRUE(CardSystemController::WillChangeAwakenLevelNextUpgrade(Row(kHeavyRounds), true));
    // The question must not leave a trial level behind, which would show in the power.
    EXPECT_EQ(GunSystem::instance()->GetFirePowerUI(), power);

    EXPECT_EQ(game.Cards().BuyLevels(Row(kHeavyRounds), true), 4);
    EXPECT_EQ(game.Copies(), 1);
    EXPECT_GT(GunSystem::instance()->GetFirePowerUI(), power);
}

TEST(CardCollection, ALevelThatCostsNothingIsTheHighest) {
    LuckyGame game;
    game.Cards().GetNewCard(kHeavyRounds, 100);
    // Changes the table in memory so that a later level has no price. Three levels are bought and
    // the card ends at 4, though 100 copies would pay for far more than the 30 that four levels
    // usually cost.
    Row(kHeavyRounds).configRarity->paramCardUpgrade2 = -1;
    EXPECT_EQ(game.Cards().BuyLevels(Row(kHeavyRounds), true), 3);
}

TEST(CardCollection, TheEventHasItsOwn) {
    LuckyGame game;
    game.Cards().GetNewCard(kHeavyRounds, 1);
    // From here on the same calls work on the event's collection, which starts empty although the
    // normal one has a copy.
    game.EnterEventSpace(1);
    EXPECT_EQ(game.Copies(), 0);
    BoxGachaManager::OpenAtOnce(BoxGachaManager::NextBoxFromStock());
    EXPECT_EQ(game.Copies(), 8);
    // The event writes under its own prefix, so the total of the normal game stays unwritten, and
    // its free boxes and its card are still there.
    EXPECT_FALSE(SettingsStore::Has("player_total_common_card"));
    EXPECT_TRUE(SettingsStore::Has("EST_dic_active_card"));
    EXPECT_EQ(BoxGachaManager::FreeBoxes.count.Get(Space::Normal), 2);
    EXPECT_TRUE(game.Cards().DicActiveCard(Space::Normal).contains(kHeavyRounds));
}

TEST(CardCollection, TheMissionsCardPromisesTheCashThatACardAdds) {
    LuckyGame game;
    game.Cards().GetNewCard(
        ConfigManager::instance()->ConfigCard()->GetCardByStat(CardStat::CashInMainMission)->ID, 1);
    // At level 1 the card adds three percent: 10050 gives 301.5, and the fraction is dropped.
    EXPECT_EQ(MissionInfoView::CalculateBonusCash(10'050), 301);
}

TEST(CardCollection, AWinPaysTheCashThatTheMissionsCardHasPromised) {
    LuckyGame game;
    const int payday =
        ConfigManager::instance()->ConfigCard()->GetCardByStat(CardStat::CashInMainMission)->ID;
    game.Cards().GetNewCard(payday, 1);
    VIPSubscriptionController::OnSubscribed();
    game.StartBattle(12);
    Gameplay::instance()->DoWin();
    // The result screen must exist and have worked out its reward before its calculation can be
    // called again below.
    game.RunUntil([] { return ControlResult::Instance && ControlResult::Instance->rewardCash > 0; },
                  "the reward");
    // The level is a reference into the collection, so raising it raises the player's card itself.
    // Ten levels with a hundred missions each make the two calculations round many different sums,
    // where a difference of 1 would show.
    for (int& level = game.Cards().DicActiveCard()[payday].Level; level <= 10; ++level)
        for (int mission = 1; mission <= 100; ++mission) {
            const int cash = DSystem::instance()->GetMainMissionBattleConfigById(mission)->gamemoney;
            int booster, card, vip;
            // Fills in booster, card and vip, which have no value before the call.
            const int paid = ControlResult::Instance->CalculateCash(cash, booster, card, vip);
            EXPECT_GT(card, 0);
            EXPECT_GT(vip, 0);
            EXPECT_EQ(paid, cash + MissionInfoView::CalculateBonusCash(cash))
                << "mission " << mission << ", level " << level;
        }

    // In these missions the card for main missions must add nothing. The share appears once the
    // card that belongs to the mission is owned.
    for (const auto& [type, stat] : {std::pair(MissionType::Extreme, CardStat::CashInTower),
                                     {MissionType::RaidBoss_QZ2, CardStat::CashInBoss}}) {
        DSystem::instance()->SetMissiontype(type);
        int booster, card, vip;
        ControlResult::Instance->CalculateCash(1000, booster, card, vip);
        EXPECT_EQ(card, 0);
        game.Cards().GetNewCard(ConfigManager::instance()->ConfigCard()->GetCardByStat(stat)->ID, 1);
        ControlResult::Instance->CalculateCash(1000, booster, card, vip);
        EXPECT_GT(card, 0);
    }
}

TEST(CardTable, EachCardHasItsOwnPictureAndMissionAndAllItsWords) {
    LuckyGame game;
    std::set<engine::Picture*> pictures;
    std::set<int> missions;
    for (const ConfigCardRecord* card : *ConfigManager::instance()->ConfigCard()) {
        // Inserting tells whether the picture is new, so a second card with the same one fails.
        EXPECT_TRUE(pictures.insert(CardSystemController::GetSpriteCard(card->Image).Get()).second)
            << card->Image;
        // 0 is exempt, as several cards may share it.
        EXPECT_TRUE(card->MissionUnlock == 0 || missions.insert(card->MissionUnlock).second) << card->Image;
        const std::string words = ConfigManager::instance()->ConfigCard()->GetDesc(card->ID, 1);
        // A brace that is left over means that a value wasn't filled into the text.
        EXPECT_TRUE(!words.empty() && words.find('{') == words.npos) << card->Image;
    }
}

TEST(CardScreen, AnUpgradeThatAnotherPopupHasInterruptedCanStillBeLeft) {
    LuckyGame game;
    // 9 copies would pay for two levels, 3 and 6. One is bought, so the card must end at level 2,
    // neither without its upgrade nor with a second.
    game.Cards().GetNewCard(kHeavyRounds, 9);
    game.Play("tap CardSystemIcon\nwait 1 seconds\ntap btnUpgrade\nwait 3 frames");
    // The upgrade is still being shown after 3 frames and blocks the back key. The popup that
    // opens now interrupts it, and the block must be gone once both are closed.
    EXPECT_TRUE(GUIManager::BlockBack());
    GUIManager::instance()->ShowView<Popup_BoxGacha_InfoNextLevelView>();
    game.Play("tap OnClickClose\ntap btnExit\nwait 1 seconds");
    EXPECT_FALSE(Popup_UpgradeCardView::Live() || GUIManager::BlockBack());
    EXPECT_EQ(game.Cards().GetCardInfoByID(kHeavyRounds).Level, 2);
}

TEST(CardScreen, AnArrowLeadsToAnotherValue) {
    LuckyGame game;
    game.Play("tap CardSystemIcon\nwait 1 seconds");
    CardStatUI& stats = *engine::FindAll<CardStatUI>().front();
    for (const ConfigCardRecord* card : *ConfigManager::instance()->ConfigCard())
        for (const int level : {1, 9, 39, 40, 60}) {
            // One panel is filled again for every card and level, so an arrow left over from the
            // card before would be caught too.
            stats.UpdateData(card, level);
            for (const auto& row : stats.Object().GetAllBelow<CardUpgradeValue>(false)) {
                const auto text = [&](const char* label) {
                    return row->Object().Find(label)->Get<engine::Label>()->Text();
                };
                if (row->Object().Find("Arrow")->IsActive())
                    EXPECT_NE(text("ValueCur"), text("ValueNext")) << card->Image << level << text("Desc");
            }
        }
}

TEST(CardScreen, TheBackKeyLeavesANewCardOverAnyScreen) {
    LuckyGame game;
    bool hasGoneOn = false;
    game.Play("tap ShopIcon\nwait 1 seconds");
    // The card is shown over the shop, not over its own screen. Leaving it with the back key must
    // still call what was to happen next.
    GuiManager::instance()->ShowUnlockCardView(
        *ConfigManager::instance()->ConfigCard()->GetConfigById(kHeavyRounds), [&] { hasGoneOn = true; });
    game.Play("wait 3 seconds\nback\nwait 1 seconds\nwait for Upgrade");
    EXPECT_TRUE(hasGoneOn);
}

TEST(CardScreen, EveryVideoPlaysAndLeavesNothingBehind) {
    LuckyGame game;
    for (const int card : {10, 19, 27}) {
        VideoView::Open(VideoView::MyType::Card, std::to_string(card), "");
        game.Play("wait until CardVideoPanel.IsPlaying\nwait 4.3 seconds\nback\nwait 1 seconds");
        // Looked at after leaving: the stage that the video was played on and the paths in it have
        // to be gone, or each video would add more.
        EXPECT_TRUE(engine::FindAll<engine::Stage>().empty());
        EXPECT_TRUE(engine::FindAll<engine::Spline>().empty());
    }
    VideoView::Open(VideoView::MyType::GunSkin, "AK47_1", "");
    game.Play("wait for gunSkinVideoPanel\ntap OnCloseClick");
}

// What the tour leaves must be what was stored: cards, power, money and boxes are all read after a
// restart.
TEST(CardTour, EndsWithWhatItShowedAlsoAfterARestart) {
    RealGame game(RealGame::ProfileOfTour("cards"));
    game.PlayTour("cards");
    const std::string cards = SettingsStore::GetText("dic_active_card");
    const double power = GunSystem::instance()->GetFirePowerUI();
    game.Restart();
    game.GoToMap();
    EXPECT_EQ(SettingsStore::GetText("dic_active_card"), cards);
    EXPECT_EQ(GunSystem::instance()->GetFirePowerUI(), power);
    // 172 in all: 200 at the start, 40 spent on the way and 12 earned.
    EXPECT_EQ(DSystem::instance()->payMoney(), 200 - 40 + 12) << "the battles pay 12";
    EXPECT_EQ(BoxGachaManager::FreeBoxes.Left() + BoxGachaManager::AdsBoxes.Left(), 4);
}

}  // namespace
}  // namespace Orvale::test
