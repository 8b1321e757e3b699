/*
 * Plays battles of the whole game to their end and checks what is booked, stored and shown after a
 * win or a loss. Most tests begin a battle, which notes the money and the prize, end it through
 * Gameplay, let frames run until the reward is booked, and compare what was earned with the prize.
 * Several restart the game from a store taken along the way, so that what was written down counts
 * and not what is in memory. Others read the brightness or the lowest point of screenshots to
 * judge what the player sees. The money has to be noted before the battle ends, or the reward
 * would be missed.
 */
#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "engine/core/frame_loop.h"
#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "engine/scene/bones.h"
#include "engine/ui/button.h"
#include "engine/ui/model_view.h"
#include "game/d_system.h"
#include "game/misssion_info.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/boosters/booster_manager.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "player/player_controller.h"
#include "services/ads/ad_promise.h"
#include "shop/promotions/promotion_system.h"
#include "terms/zombie_model.h"
#include "tests/config/table_rows.h"
#include "tests/support/real_game.h"
#include "ui/screens/hud/main_ui_end_mission_animation.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/loading/load_in_battle.h"
#include "ui/screens/loading/new_loading.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/result/last_fall.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/view.h"
#include "zombies/zombie_base.h"

namespace Orvale {
namespace {

DSystem& System() { return *DSystem::instance(); }
// There is a result to refer to only from the end of a battle until the map is back; WaitForMap
// checks that it has gone by then.
ControlResult& Result() { return *ControlResult::Instance; }

class ResultTest : public testing::Test {
protected:
    // The money is read after the start, so that whatever the start itself costs or gives stays
    // out of Earned. The prize is a copy, and a test that later changes the battle's table row
    // doesn't change it.
    void Begin(int mission) {
        game.StartBattle(mission);
        cashBefore = System().gameMoney();
        prize = System().GetCurBattleSelect()->gamemoney;
    }
    // Waits for a reward above zero, so it suits only battles that pay something.
    void WaitUntilBooked() {
        game.RunUntil([] { return Result().rewardCash > 0; }, "the reward");
    }
    void WaitForMap() {
        game.GoToMap();
        EXPECT_FALSE(ControlResult::Instance);
    }
    // The starting sum lives in the test and not in the game, so this also holds after a restart,
    // when it compares with what was read back from the store.
    std::int64_t Earned() const { return System().gameMoney() - cashBefore; }

    test::RealGame game;
    std::int64_t cashBefore = 0;
    int prize = 0;
};

TEST_F(ResultTest, AWinPaysOnceHoweverTheScreenIsClosed) {
    const std::function<void()> ways[] = {
        [&] { game.Play("wait for Continue\ntap Continue"); },
        [&] { WaitUntilBooked(), Result().OnCloseClick(), game.Frame(), Result().OnCloseClick(); },
        [&] { Result().Close(), Result().Close(); },  // before it has even come up
    };
    // Each way of closing gets a mission of its own, 3, 4 and 5, so the highest mission won has to
    // rise with every round.
    int mission = 3;
    for (const auto& close : ways) {
        Begin(mission);
        Gameplay::instance()->DoWin();
        close();
        WaitForMap();
        EXPECT_EQ(Earned(), prize) << mission;
        EXPECT_EQ(System().userData->HighestMissionWonId(), mission);
        // A win slows time down, and a screen closed early could leave it slow on the map.
        EXPECT_EQ(engine::Time::Scale(), 1);
        ++mission;
    }
}

TEST_F(ResultTest, AKillLeavesTheMissionWonAndPaidOrNeither) {
    Begin(3);
    // Collects the store as it stood at each flush between the win and its booking. Each is then
    // loaded as if the game had been killed at that moment: mission and money must both be there,
    // or both be missing.
    const auto stores = game.FlushesDuring([&] { Gameplay::instance()->DoWin(), WaitUntilBooked(); });
    for (const auto& store : stores) {
        game.RestartFrom(store);
        game.GoToMap();
        EXPECT_EQ(Earned(), System().userData->battleCompleted.Contains(3) ? prize : 0);
    }
    // The game now runs from the last of those stores, so this says that the win and its pay were
    // complete on disk when the reward was booked.
    EXPECT_EQ(Earned(), prize);
}

TEST_F(ResultTest, WhoeverLeavesDuringItsFilmHasWon) {
    Begin(3);
    Gameplay::instance()->DoWin();
    game.Run(0.5f);
    EXPECT_TRUE(MainUIEvent::Current()->endMissionAnim->isEndSlowMotion);
    // The game goes to the background and comes back while the film runs, which must not open the
    // pause screen.
    engine::FrameLoop::TellPause(true), engine::FrameLoop::TellPause(false);
    EXPECT_FALSE(Popup_PauseGameView::Live()) << "there is nothing to give up any more";
    // Takes what would be stored if the game closed now. The result hasn't been waited for, so win
    // and prize have to be written before the film is over.
    game.RestartFrom(game.StoreIfClosed());
    game.GoToMap();
    EXPECT_TRUE(System().userData->battleCompleted.Contains(3));
    EXPECT_EQ(Earned(), prize);
}

TEST_F(ResultTest, ABattleWithoutARecordPaysNothingAndLetsThePlayerGo) {
    Begin(3);
    Gameplay::instance()->DoWin();
    constexpr int kUnknown = -999;
    // The win has begun with a real mission; only then are the player's first mission and the
    // selected battle pointed at a number that has no record. The reward can't be looked up, and
    // the screen must still offer its button.
    System().userData->DicMission().begin()->second = MisssionInfo(kUnknown);
    System().curBattleIDSelect = kUnknown;
    game.Play("wait for Continue\ntap Continue");
    WaitForMap();
    EXPECT_EQ(Earned(), 0);
}

TEST_F(ResultTest, ComesUpAtFullSpeedWhenTheSlowMotionBreaksOff) {
    Begin(3);
    Gameplay::instance()->DoWin();
    game.RunUntil([] { return engine::Time::Scale() < 1; }, "the slow motion");
    // Stops the routine that would have brought time back to normal, so the result has to do this
    // itself. The prize must be booked as well.
    MainUIEvent::Current()->endMissionAnim->StopAllRoutines();
    game.Run(0.2f);
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_EQ(Earned(), prize);
}

TEST_F(ResultTest, ALossPaysByKillsOrByTime) {
    Begin(3);
    Gameplay::instance()->Lose();
    WaitUntilBooked();
    EXPECT_EQ(Earned(), Result().rewardCash);
    EXPECT_FALSE(System().userData->battleCompleted.Contains(3));

    // A reference into the game's table, so the round sums set here are what the calculations
    // below work with.
    BattleConfig& battle = *System().GetCurBattleSelect();
    battle.gamemoney = 1000;
    battle.paymoney = 100;
    Gameplay::instance()->totalZombie = 100;
    // Of 1000, 40 kills in 100 make 400, and 30 percent of that is 120. Ten kills would give 30 in
    // the same way, but 130 seconds of battle give 150, and the larger counts. The ad's multiplier
    // shrinks as kills rise: 4 up to 33 kills, 3 at 40 and 2 at 76.
    const struct {
        int kills;
        float seconds;
        int cash, multiplier;
    } cases[] = {{40, 50, 120, 3}, {10, 130, 150, 4}, {0, 14.4f, 3, 4}, {33, 14.5f, 99, 4}, {76, 0, 228, 2}};
    for (const auto& lost : cases) {
        (*ControlResult::zombieKilled)[ZombieModel::Homeless] = lost.kills;
        System().battleDuration = lost.seconds;
        int cash, gold, booster, cards, vip;
        Result().CalculateCashGoldReward(cash, gold);
        EXPECT_EQ(Result().CalculateCash(cash, booster, cards, vip), lost.cash) << lost.kills;
        // The gold is the same in all five cases, whatever the kills and the time.
        EXPECT_EQ(Result().CalculateGold(gold), 6);
        EXPECT_TRUE(Result().CheckAndComputeAdsCoefficient(battle));
        EXPECT_EQ(Result().adsRewardConefficient, lost.multiplier) << lost.kills;
    }
}

TEST_F(ResultTest, ALossToABossPaysForTheHealthItHasLost) {
    constexpr int kMission = 15;
    constexpr double kLost = 0.75;
    Begin(kMission);
    game.RunUntil([] { return static_cast<bool>(System().boss()); }, "the boss", 30);
    // Leaves the boss a quarter of his health. The kills don't matter here: with a prize of 1000
    // and a losing share of 30 percent, the 0.75 he has lost would pay 225. One coin of rounding
    // is allowed.
    System().boss()->SetCurTotalHP((1 - kLost) * System().boss()->TotalHP());
    Gameplay::instance()->Lose();
    WaitUntilBooked();
    EXPECT_NEAR(static_cast<double>(Earned()), kLost * prize * System().percentLoseReward / 100, 1);
}

TEST_F(ResultTest, TheSubscriptionIsOffered) {
    game.GoToMap();
    System().userData->battleCompleted.Init({1, 7});
    Begin(8);
    Gameplay::instance()->DoWin();
    // The offer is looked for two seconds after the ad's button has come, when the screen has had
    // time to bring up the rest.
    game.Play("wait for btnDoubleReward\nwait 2 seconds");
    EXPECT_TRUE(std::ranges::any_of(engine::FindAll<engine::Button>(), [](const auto& button) {
        return button->Name() == "btnVIPSubscription";
    }));
}

TEST_F(ResultTest, AnAdDoublesTheCashOnce) {
    Begin(4);
    Gameplay::instance()->DoWin();
    game.Play("wait for btnDoubleReward\nwait 1 seconds\ntap btnDoubleReward");
    // A second click while the first ad is still under way, and another below once it has paid.
    // Neither may pay again.
    Result().GetWatchVideoRewardClick();
    game.RunUntil([&] { return Earned() > prize; }, "the ad's cash");
    Result().GetWatchVideoRewardClick();
    // Gives a wrongly started second ad the time to pay. The restart after it shows that the
    // doubled sum is in the store and that nothing is paid once more on loading.
    game.Run(10);
    game.Restart();
    game.GoToMap();
    EXPECT_EQ(Earned(), 2 * prize);
}

TEST_F(ResultTest, AnAdDuringWhichTheGameClosesPaysWhatItsButtonPromised) {
    // The booster has to be claimed before the battle, so that the win itself carries a bonus and
    // differs from the plain prize.
    BoosterManager::Claim(BoosterType::Cash, BoosterManager::Payment::Free);
    Begin(4);
    Gameplay::instance()->DoWin();
    // The ad is made to last a minute, so the restart falls into the middle of it.
    game.Play(
        "wait for btnDoubleReward\nwait 1 seconds\nset Ads.seconds 60\ntap btnDoubleReward\nwait 1 seconds");
    ASSERT_GT(Result().cashBonusByBooster, 0);
    // The win and its bonus are booked by now, so the difference below is the ad's share alone.
    const std::int64_t before = System().gameMoney();
    game.Restart();
    game.GoToMap();
    const auto promise = AdPromise::Stored();
    ASSERT_TRUE(promise);
    // The promise was stored and outlives the restart. It pays the prize without the booster's
    // bonus; the check above that there was a bonus keeps the two from being equal by chance.
    promise->Pay();
    EXPECT_EQ(System().gameMoney(), before + prize);
}

TEST_F(ResultTest, AnAdAfterALossPaysAtOnceAndAlsoWhenTheScreenHasGone) {
    for (const bool leaves : {false, true}) {
        Begin(3);
        // Set after the start and before the loss, because the pay is worked out from it. With
        // hardly a kill the ad's multiplier is 4.
        System().battleDuration = 200;
        Gameplay::instance()->Lose();
        game.Play("wait for btnDoubleReward");
        const std::int64_t base = Earned();
        ASSERT_GT(base, 0);
        Result().GetWatchVideoRewardClick();
        // In the second round the screen closes while the ad is still running, and the cash must
        // come all the same.
        if (leaves) Result().Close();
        const auto stores =
            game.FlushesDuring([&] { game.RunUntil([&] { return Earned() > base; }, "the ad's cash"); });
        game.Run(2);
        // The base is part of the multiplied sum: a loss that paid 50 gets 150 more from the ad,
        // 200 in all.
        EXPECT_EQ(Earned(), 4 * base);
        ASSERT_FALSE(stores.empty());
        // The last flush before the cash was seen must already hold it, so a kill right after the
        // payment loses nothing.
        game.RestartFrom(stores.back());
        game.GoToMap();
        EXPECT_EQ(Earned(), 4 * base);
    }
}

TEST_F(ResultTest, EachMissionFillsThePiggyBankByAStep) {
    game.GoToMap();
    ConfigManager& tables = *ConfigManager::instance();
    // One level of 100 gold a step and 200 at most, so it is full after two steps.
    test::Fill<ConfigPiggyBankRecord>(tables.configPiggyBankInfo,
                                      "PigLevel GoldPerStep GoldMax strShowingSteps ExpirationTime",
                                      {"1 100 200 1|2 60"});
    test::Fill<ConfigPromotionPacksRecord>(tables._configPromotionPacks,
                                           "id sku priceDisplay strPackFormat strPackType",
                                           {"1 pig 1 FORMAT_1 PIGGYBANK"});
    int mission = 3;
    for (const auto& [step, gold, isOnOffer] :
         {std::tuple(1, "100", false), {2, "200", true}, {2, "200", true}}) {
        Begin(mission++);
        // Indexing alone puts an entry for the pack into the dictionary, which makes it count as
        // unlocked.
        PromotionSystem::instance()->Dic_PromoPacksUnlocked()["pig"];
        Gameplay::instance()->DoWin();
        game.Play("wait for Continue");
        // The third mission finds the bank full and leaves it at step 2 with 200. The time of the
        // offer starts only when the bank is full, so it is still unset after the first mission.
        EXPECT_EQ(System().userData->piggyBank_CurStep, step);
        EXPECT_EQ(engine::FindObject("txt_RewardAmount")->Get<engine::Label>()->Text(), gold);
        EXPECT_EQ(System().userData->piggyBank_ExpirationTime > 0, isOnOffer);
        Result().Close();
        WaitForMap();
    }
}

// The plain mean of the three colour bytes over all pixels, from 0 for black to 255 for white. The
// fourth byte is left out.
float Brightness() {
    const engine::Pixels picture = engine::Display::TakeScreenshot();
    float sum = 0;
    for (const std::uint32_t pixel : picture.data)
        sum += static_cast<float>((pixel & 255) + (pixel >> 8 & 255) + (pixel >> 16 & 255)) / 3;
    return sum / static_cast<float>(picture.data.size());
}

// What dims the picture behind the banner goes as the result comes.
TEST_F(ResultTest, ComesWithoutAFlashOfLight) {
    for (const bool hasPanel : {false, true}) {
        Begin(3);
        if (hasPanel)
            test::Fill<ConfigFeatureABTestRecord>(ConfigManager::instance()->configFeatureABTest,
                                                  "FeatureName Variant", {"Screen_Battle_Result B"});
        // Every frame below is read back and summed pixel by pixel, which a picture of 96 by 54
        // keeps short.
        engine::Screen::SetSize({96, 54});
        Gameplay::instance()->DoWin();
        game.RunUntil([] { return MainUIEvent::Current()->endMissionAnim->isEndSlowMotion; }, "the film");
        float before = 0, most = 0;
        // Measures each picture as long as the HUD is active, so what remains is the brightness of
        // the last one before the result takes over.
        for (; MainUIEvent::Current()->Object().IsActive(); game.Frame()) before = Brightness();
        // The brightest of the next 20 pictures may exceed that by less than 15 of 255. A dimmer
        // that went before the result had covered the battle would show as a peak here.
        for (int frame = 0; frame < 20; ++frame, game.Frame()) most = std::max(most, Brightness());
        EXPECT_LT(most, before + 15) << hasPanel;
        Result().Close();
        WaitForMap();
    }
}

// No banner has dimmed the picture before this one.
TEST(RaidResult, FadesInAfterALoss) {
    for (const char* form : {"Screen_Battle_Result Base", "Screen_Battle_Result B"}) {
        test::RealGame game("raid");
        game.GoToMap();
        game.Play("tap RaidBossIcon\nwait 1 seconds\ntap startBtn");
        game.WaitForBattle();
        game.RunUntil([] { return RaidBossManager_QZ2::instance()->startCountDown; }, "the boss", 30);
        test::Fill<ConfigFeatureABTestRecord>(ConfigManager::instance()->configFeatureABTest,
                                              "FeatureName Variant", {form});
        engine::Screen::SetSize({96, 54});
        Gameplay::instance()->Lose();
        float before = Brightness(), darker = 0;
        for (int frame = 0; frame < 300; ++frame, game.Frame()) {
            const float now = Brightness();
            // Keeps the largest drop from one picture to the next. A fade that takes 60 away over
            // ten frames drops by 6 each time and passes; the same 60 at once would not.
            darker = std::max(darker, before - now);
            before = now;
        }
        EXPECT_FALSE(System().isWin);
        EXPECT_LT(darker, 15) << form;
    }
}

// A card that grows out of its icon was there as a whole for one picture, and hid all other icons.
TEST_F(ResultTest, AfterALossTheMissionsCardFadesIn) {
    Begin(3);
    Gameplay::instance()->Lose();
    WaitUntilBooked();
    Result().Close();
    WaitForMap();
    // Asks for the live card each time instead of keeping it, since it isn't there yet when the
    // wait begins.
    const auto card = [] { return Screen_MissionInfoView::Live(); };
    game.RunUntil([&] { return bool(card()); }, "the card");
    for (float last = 0; last < 1; game.Frame()) {
        const float alpha = card()->DView()->CanvasGroup().Alpha();
        // Starting from 0, the first picture must already be below 0.3, which a card shown whole
        // would fail. After that the alpha may rise by less than 0.3 a frame and must not fall
        // back.
        EXPECT_LT(alpha, last + 0.3f);
        EXPECT_GE(alpha, last);
        last = std::max(last, alpha);
    }
}

// The lowest point of what stands before white, in parts of the screen's height.
float LowestSeen() {
    const engine::Pixels picture = engine::Display::TakeScreenshot();
    const auto isWhite = [](std::uint32_t pixel) { return (pixel & 255) > 160; };
    // Goes through the pixels from the end, which is the bottom of the picture, to the first that
    // isn't white. In 480 by 270, that is 129600 pixels, a stop after 31104 gives 0.24. A picture
    // that is white throughout gives 1.
    const auto lowest = std::ranges::find_if_not(picture.data.rbegin(), picture.data.rend(), isWhite);
    return static_cast<float>(lowest - picture.data.rbegin()) / static_cast<float>(picture.data.size());
}

// Behind the result and on the loading screen: the low ones once hung there as high as a car's roof. Beasts
// have the thighs of a human, and stood on their snouts as he sits down.
TEST_F(ResultTest, EachEnemyStandsAndEndsOnTheGround) {
    game.GoToMap();
    engine::Screen::SetSize({480, 270});
    // The canvas lies above all others and is filled with white, so whatever isn't white belongs
    // to the figure.
    const auto canvas = game.FromJson(R"({"Canvas": {"order": 9000}, "children": [
        {"anchor": "Fill", "Image": {"colour": "#FFFFFF"}}, {"name": "figure", "size": [900, 1080], "ModelView": {}}]})");
    engine::ModelView& view = *canvas->Find<engine::ModelView>("figure");
    const auto result = engine::Template::Named("Prefab/UI/Result/LastFall");
    const auto loading = NewLoading::Instance()->Find("loadInBattle/figure");
    int beasts = 0;
    for (const bool falls : {true, false}) {
        // Takes over the camera and place of the figure from the real screen, first the result's
        // and then the loading screen's, so the heights measured are those the player gets.
        view.ShowAs(*(falls ? result->Content() : *loading).Get<engine::ModelView>());
        for (const ZombieRecord* row : *ConfigManager::instance()->configZombie()) {
            const auto enemy = row->bundleName.empty() ? LoadInBattle::PortraitOf(*row) : nullptr;
            // Passes over enemies without a portrait here, and over winged ones while they stand,
            // since those needn't touch the ground.
            if (!enemy || (!falls && engine::FindBone(enemy->Content(), "WingL"))) continue;
            ASSERT_TRUE(ZombiePortrait::Show(view, *row));
            if (falls) {
                LastFall::Fell(view, enemy->Content());
                engine::Display::TakeScreenshot();  // only what is looked at falls
                game.Run(3);
            }
            // The two screens put the ground at different heights, so a fallen enemy is measured
            // against 0.24 and a standing one against 0.14.
            const float ground = falls ? 0.24f : 0.14f;
            EXPECT_NEAR(LowestSeen(), ground, 0.08f) << row->name << (falls ? " falls" : " stands");
            const auto head = view.PlaceOf("Head"), pelvis = view.PlaceOf("Pelvis");
            // What follows is for fallen bodies without a left foot bone, and only where both head
            // and pelvis can be placed in the view.
            if (!falls || engine::FindBone(enemy->Content(), "FootL") || !head || !pelvis) continue;
            const engine::Vec2 body = *head - *pelvis;
            // A body that lies may rise from pelvis to head by at most 1.3 times its width: 100
            // across allows just under 130 up. One that stands on its snout is far steeper.
            EXPECT_LT(std::abs(body.y), 1.3f * std::abs(body.x)) << row->name;
            ++beasts;
        }
    }
    // The loop skips a good deal, so this makes sure that enough beasts really came as far as the
    // check of their posture.
    EXPECT_GT(beasts, 12);
}

TEST_F(ResultTest, ASubscriptionOnTheScreenPaysItsBonusOnce) {
    Begin(4);
    Gameplay::instance()->DoWin();
    game.Play("wait for Continue");
    Result().OnSubscribeVIP();
    Result().OnSubscribeVIP();
    // The bonus is a fifth of the prize, cut to a whole number, so 104 would bring 20. The second
    // call must add nothing.
    EXPECT_EQ(Earned(), prize + prize / 5);
}

}  // namespace
}  // namespace Orvale
