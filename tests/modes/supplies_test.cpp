/*
 * Checks the boosters with their supply box, and the encyclopedia of enemies with its rewards.
 * Most booster tests claim through the box, then move time, start a battle or restart from a save,
 * and compare what BoosterManager reports, often as the one-line text from Stock. The encyclopedia
 * tests open its screen from the map and work on the cells and the detail panel of the current
 * view. Saves handed to ModesGame set the starting state, so they must be given before anything is
 * claimed or opened.
 */
#include <gmock/gmock.h>

#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_category.h"
#include "engine/data/settings_store.h"
#include "engine/render/display.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/model_view.h"
#include "game/save/time_shift.h"
#include "game/server_config_manager.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boosters/supply_box.h"
#include "meta/encyclopedia/zombie_category_controller.h"
#include "meta/encyclopedia/zombie_category_view.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "tests/modes/modes_game.h"
#include "tests/support/guide.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/host/older_gui_manager.h"
#include "ui/render_to_texture.h"

namespace Orvale::test {
namespace {

using enum BoosterType;

// Puts the whole state of a booster in one line, so that a single comparison also catches a change
// in a field the test did not aim at. "level 1+2" means level 1 with a progress of 2.
std::string Stock(BoosterType kind) {
    const Booster& booster = BoosterManager::Of(kind);
    return engine::Format("level {0}+{1}, {2} charges, {3} free, {4} ads", booster.Lv,
                          booster.UpgradeProgress, booster.RemainItems, booster.RemainFree,
                          booster.RemainAds);
}

// Call it only while the encyclopedia is the current view: the result of the cast is dereferenced
// at once. It looks the view up anew on each call, so nothing stale is kept after the screen is
// reopened.
ZombieCategoryView& Encyclopedia() {
    return *GUIManager::instance()->GetCurrentView().As<ZombieCategoryView>();
}

}  // namespace

TEST(Boosters, ThreeClaimsGainALevelAndTheNextDayBringsMore) {
    ModesGame game;
    game.Play("tap BuffIcon\nwait 1 seconds");
    // The first claim uses the free one and leaves 3 ads; the next two cost an ad each. The third
    // fills level 1, so progress goes 1, 2 and then back to 0 at level 2. Charges read 2 after
    // every claim instead of adding up.
    for (const char* expected : {"level 1+1, 2 charges, 0 free, 3 ads", "level 1+2, 2 charges, 0 free, 2 ads",
                                 "level 2+0, 2 charges, 0 free, 1 ads"}) {
        BoosterManager::Consume(Damage);
        SupplyBox::Instance->UpdateBooster();
        game.Play("tap DamageBooster/btnWatchAds\nwait 8 seconds");
        EXPECT_EQ(Stock(Damage), expected);
    }
    // The first back closes only the level-up panel and leaves the box open; the second leads to
    // the map.
    game.Play("wait for panelLevelUp\nback\nwait 0.5 seconds");
    EXPECT_TRUE(SupplyBox::IsOpen());
    game.Play("back\nwait 0.5 seconds");
    EXPECT_TRUE(GuiManager::instance()->CheckOnWorldMap());
    EXPECT_FLOAT_EQ(BoosterManager::ActiveValue(Damage), 0.12f);
    game.Play("call TimeService.PassDays 1\nwait 3 seconds");
    // A new day restores the free claim and the 3 ads and takes the unused charges away, but the
    // level stays.
    EXPECT_EQ(Stock(Damage), "level 2+0, 0 charges, 1 free, 3 ads");
}

TEST(Boosters, AnAdKeepsItsKindAndNeedsAClaimWhenItAnswers) {
    // The boosters are JSON text inside a JSON string, so the inner quotes need their backslashes
    // even in a raw literal. With one ad left for each kind, a credited claim shows as 0 ads.
    ModesGame game(
        R"({"dic_booster": "{\"Damage\": {\"RemainAds\": 1, \"NewDay\": \"2025-03-05\"}, \"Ammo\": {\"RemainAds\": 1, \"NewDay\": \"2025-03-05\"}}"})");
    SupplyBox::Claim(Damage);
    // This claim comes while the ad for Damage is still running. It must neither redirect that
    // ad's reward nor spend the ad of Ammo.
    SupplyBox::Claim(Ammo);
    game.Run(8);
    // A second answer with no claim waiting adds nothing: progress stays at 1 and does not reach
    // 2.
    SupplyBox::OnWatchAdsDone(Damage);
    EXPECT_EQ(Stock(Damage), "level 1+1, 2 charges, 0 free, 0 ads");
    EXPECT_EQ(Stock(Ammo), "level 1+0, 0 charges, 0 free, 1 ads");
}

TEST(Boosters, EachWorksInABattleForOneCharge) {
    struct Measured {
        double damage, clip, cash;
    };
    // Plays one whole battle in a fresh game and measures a shot, the clip and the cash earned.
    // The boosters have to be claimed before Begin, since the battle takes its charge from them.
    const auto measure = [](bool isBoosted) {
        GunBattle game("modes");
        if (isBoosted)
            for (const BoosterType kind : BoosterManager::kKinds) SupplyBox::Claim(kind);
        // Read before the battle, so that the difference at the end is only what the battle
        // brought.
        const auto cash = DSystem::instance()->gameMoney();
        game.Begin(3);
        const int clip = game.Bullets();
        const auto enemy = game.LineUp(1).front();
        const double health = enemy->CurTotalHP();
        game.Shoot();
        const double damage = health - enemy->CurTotalHP();
        RunBattle(game, [] {
            DSystem::instance()->zombilePool->KillAllActiveZombies(DSystem::instance()->player.Get());
        });
        LeaveResult(game);
        // Goes on from the last save written, so the charge count and the cash below are the
        // stored ones, not just those in memory. Of the 2 claimed charges one must be left.
        game.RestartFrom(game.Flushes().back());
        game.GoToMap();
        for (const BoosterType kind : BoosterManager::kKinds)
            EXPECT_EQ(BoosterManager::Of(kind).RemainItems, isBoosted ? 1 : 0);
        return Measured{damage, static_cast<double>(clip),
                        static_cast<double>(DSystem::instance()->gameMoney() - cash)};
    };
    const Measured plain = measure(false), boosted = measure(true);
    // At level 1 the bonuses are 10% for damage and 20% for clip and cash. The margin of 1 allows
    // for whole numbers: a clip of 31 would give 37.2, which no gun can hold.
    EXPECT_NEAR(boosted.damage / plain.damage, 1.1, 0.01);
    EXPECT_NEAR(boosted.clip, plain.clip * 1.2, 1);
    EXPECT_NEAR(boosted.cash, plain.cash * 1.2, 1);
}

TEST(Boosters, TheWindowEndsOnTimeAndStandsStillDuringAnAd) {
    ModesGame game;
    SupplyBox::Claim(Cash);
    EXPECT_NEAR(BoosterManager::Of(Cash).SecondsLeft(), 20 * 60, 1);
    // Takes 1195 of the 1200 seconds off, which leaves 5 to run.
    BoosterManager::Of(Cash).TimeDisappear =
        *BoosterManager::Of(Cash).TimeDisappear - engine::TimeSpan::FromSeconds(20 * 60 - 5);
    // The 8 seconds between freeze and extension are longer than the 5 left, so the booster
    // survives only if they are not counted. The 4 after them leave 1, and the last 2 use it up.
    BoosterManager::FreezeBoosterTime();
    game.Run(8);
    BoosterManager::ExtendBoosterTime();
    game.Run(4);
    EXPECT_GT(BoosterManager::ActiveValue(Cash), 0);
    game.Run(2);
    EXPECT_EQ(BoosterManager::ActiveValue(Cash), 0);
}

TEST(Boosters, OneThatPassedUnderAScreenIsOverAndOneThatRunsCountsToTheBattlesEnd) {
    ModesGame game;
    SupplyBox::Claim(Damage);
    SupplyBox::Claim(Cash);
    // Sets the time left, despite reading like a query. It counts from the server's clock, the one
    // the end of the window is measured by.
    const auto secondsLeft = [](BoosterType kind, double seconds) {
        BoosterManager::Of(kind).TimeDisappear =
            ServerConfigManager::instance()->Now() + engine::TimeSpan::FromSeconds(seconds);
    };
    game.OpenTower();  // it covers the map
    secondsLeft(Damage, 1);
    game.Run(2);
    EXPECT_EQ(BoosterManager::ActiveValue(Damage), 0);
    // The window closes after 3 seconds, inside the 4 that the battle runs. The booster was active
    // at OnStartGame and so holds until OnBackOnMap, whereas Damage, over before the start, is not
    // taken into the battle.
    secondsLeft(Cash, 3);
    BoosterManager::OnStartGame();
    EXPECT_FALSE(BoosterManager::IsInBattle(Damage));
    game.Run(4);
    EXPECT_GT(BoosterManager::ActiveValue(Cash), 0);
    BoosterManager::OnBackOnMap();
    EXPECT_EQ(BoosterManager::ActiveValue(Cash), 0);

    SupplyBox::Claim(Ammo);
    // With a single charge the start of the battle uses up the last one, and the effect must still
    // last until the return to the map.
    BoosterManager::Of(Ammo).RemainItems = 1;
    BoosterManager::OnStartGame();
    EXPECT_GT(BoosterManager::ActiveValue(Ammo), 0) << "the last charge";
    BoosterManager::OnBackOnMap();
    EXPECT_EQ(BoosterManager::ActiveValue(Ammo), 0);
}

TEST(Boosters, AClockThatWasAheadBlocksNoClaim) {
    ModesGame game(
        R"({"dic_booster": "{\"Damage\": {\"RemainAds\": 0, \"RemainFree\": 0, \"RemainItems\": 2, \"NewDay\": \"2031-03-05\", )"
        R"(\"TimeDisappear\": \"2031-03-05T10:00:00\"}}"})");
    // The stored end lies years ahead, but no more than one full window of 20 minutes may be left
    // after loading.
    EXPECT_LE(BoosterManager::Of(Damage).SecondsLeft(), 20 * 60);
    EXPECT_EQ(Stock(Damage), "level 1+0, 2 charges, 0 free, 0 ads") << "the clock gives no second day";
    // The next real day has to bring the daily claims, although the stored day was later than this
    // one.
    game.Play("call TimeService.PassDays 1\nwait 3 seconds");
    EXPECT_EQ(Stock(Damage), "level 1+0, 0 charges, 1 free, 3 ads");
}

TEST(Boosters, AStoredLevelStaysWithinTheTable) {
    // Progress 99 may not lift level 10 any further, while progress 5 at level 2 becomes level 3
    // with progress 0. The claimed rewards hold the text null instead of a list, and the game must
    // load that too.
    ModesGame game(
        R"({"dic_booster": "{\"Damage\": {\"Lv\": 10, \"UpgradeProgress\": 99}, \"Cash\": {\"Lv\": 2, \"UpgradeProgress\": 5}}",
                       "zombie_category_claimed_rewards": "null"})");
    EXPECT_EQ(BoosterManager::Of(Damage).Lv, 10);
    EXPECT_EQ(Stock(Cash), "level 3+0, 0 charges, 1 free, 3 ads");
}

TEST(Encyclopedia, ListsEveryEnemyOfTheMissionsWithAPictureAndPaysOnceForEach) {
    ModesGame game(R"({"BattleCompleted": "1|100|", "highestMissionWonId": 100})");
    game.Play("tap ZombieCategoryIcon\nwait 3 seconds");
    const auto gold = game.Player().payMoney();
    int promised = 0;
    // Holds the records by address, so a record shown in two cells fails the insert.
    std::set<const ZombieRecord*> listed;
    std::set<std::string> figures;  // some have a second row, with other numbers
    std::map<std::string, std::string> damage;
    for (int i = 0; i < Encyclopedia().allZombies.Count(); ++i) {
        ZombieCategoryCell& cell = Encyclopedia().allZombies[i];
        EXPECT_TRUE(cell.HasPicture()) << cell.zbRecord->name;
        EXPECT_TRUE(listed.insert(cell.zbRecord).second) << cell.zbRecord->name;
        figures.insert(cell.zbRecord->assetDatabasePath);
        promised += cell.unlockDataRecord->rewardGold;
        cell.OnButtonZombie();
        // Where the label is absent nothing is stored, and the enemy is simply left out of the
        // map.
        if (const auto value = engine::FindObject("txtStat2Value"))  // a boss has none
            damage[cell.zbRecord->name] = value->Get<engine::Label>()->Text();
        // The second tap must pay nothing; otherwise the gold would exceed the promised sum, which
        // counts each reward once.
        for (int tap = 0; tap < 2; ++tap) Encyclopedia().zombieDetail->OnButtonClaimReward();
    }
    EXPECT_EQ(game.Player().payMoney(), gold + promised);
    EXPECT_EQ(damage["Lurker"], "Extreme") << "he strikes but once";
    EXPECT_EQ(damage["Shark"], "Medium");

    // Compares by figure, not by record, because a mission may use another row of the same figure.
    // The names are gathered first, so a failure lists all the absent enemies at once. Waves whose
    // id has no record are skipped.
    std::set<std::string> missing;
    for (const ConfigMissionRecord* wave : *ConfigManager::instance()->configMission())
        if (const auto* enemy = ConfigManager::instance()->configZombie()->GetZombieRecord(wave->IDZombie))
            if (!figures.contains(enemy->assetDatabasePath) &&
                ZombieModel{enemy->zombieType} != ZombieModel::Humvee_1)
                missing.insert(enemy->name);
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(Encyclopedia, TheCardOfAMissionShowsTheHeadOfItsEnemy) {
    ModesGame game;
    const auto canvas = game.FromJson(
        R"({"Canvas": {}, "children": [{"size": [534, 390], "ModelView": {"frame": "Bust"}}]})");
    engine::ModelView& view = *canvas->GetBelow<engine::ModelView>();
    int count = 0;
    for (const auto* entry : *ConfigManager::instance()->configZombieCategory()) {
        const ZombieRecord& enemy = *ConfigManager::instance()->configZombie()->GetConfigByZombieModel(
            entry->ZombieModel, entry->Level);
        // Clears the previous figure first, so that a portrait that cannot be shown leaves none
        // behind to be measured.
        view.SetTemplate(nullptr);
        if (!ZombiePortrait::Show(view, enemy)) continue;  // not downloaded
        engine::Display::TakeScreenshot();
        const auto head = view.PlaceOf("Head");
        if (!head) continue;  // the many-headed snake
        // The place is measured from the middle of the box: with a height of 390 the head may be
        // less than 195 above or below it.
        EXPECT_LT(std::abs(head->y), view.Box().Height() / 2) << enemy.name;
        ++count;
    }
    // Entries are skipped in two places above, so without a lower bound the test could pass with
    // hardly a head checked.
    EXPECT_GT(count, 40);
}

TEST(Supplies, TheGuideLeadsToTheFirstEntryAndToTheCashBooster) {
    for (const bool hasClaimed : {false, true}) {
        // Doubled braces stand for single ones in the format; only {0} is filled in, with an empty
        // list or one claimed entry.
        ModesGame game(
            engine::Format(R"({{"BattleCompleted": "1|11|", "highestMissionWonId": 11, "skip_tutorial": 0,
                                           "zombie_category_claimed_rewards": "[{0}]"}})",
                           hasClaimed ? R"({\"Item1\": 1, \"Item2\": 1})" : ""));
        const auto tapped = FollowGuide(game);
        // The guide taps the first entry once in both cases, and exactly one reward is on record
        // after it. A reward claimed earlier is therefore not recorded a second time.
        EXPECT_EQ(std::ranges::count(tapped, "allZombies 1"), 1);
        EXPECT_EQ(ZombieCategoryController::Instance->ClaimedRewards.size(), 1u);
        EXPECT_EQ(BoosterManager::Of(Cash).RemainItems, 2);
        QuickTutorial::SetSkipTutorial(true);
        game.Play("tap ZombieCategoryIcon\nwait 1 seconds");
        EXPECT_TRUE(Encyclopedia().scrollRect->IsInteractable());
    }
}

TEST(Boosters, TheEventsSpaceHasASetOfItsOwnAndAnUnknownKindGetsNothing) {
    ModesGame game;
    SupplyBox::Claim(Damage);
    EXPECT_EQ(BoosterManager::DicBooster(Space::Event).at("Damage").RemainItems, 0);
    EXPECT_THAT(engine::SettingsStore::GetText("EST_dic_booster", ""), testing::HasSubstr("RemainFree"));
    EXPECT_EQ(BoosterManager::ToString(), "Damage 10% Ammo 20% Cash 20% ");
    const std::string stored = engine::SettingsStore::GetText("dic_booster", "");
    // A shift by nothing must leave the stored text exactly as it was, not merely equal in
    // meaning.
    BoosterManager::ShiftStoredTimes({}, Space::Normal);
    EXPECT_EQ(engine::SettingsStore::GetText("dic_booster", ""), stored);
    // The error has to be announced before the call that raises it.
    game.ExpectError("Miss buff type: None");
    SupplyBox::OnWatchAdsDone(None);
}

TEST(Boosters, TheBoxClosesAlsoByAPictureOfItAndOnTheWayToTheStore) {
    ModesGame game;
    game.Play("tap BuffIcon\nwait 1 seconds\ntap bannerRemoveAds\nwait 1 seconds");
    EXPECT_TRUE(game.IsOpen<Screen_ShopBankView>());
    EXPECT_FALSE(SupplyBox::IsOpen());
    game.Play("back\nwait 1 seconds");

    // Supplies the RenderToTexture instance whose texture the picture must show once the box is
    // closed through it.
    game.FromJson(R"({"Camera": {}, "RenderToTexture": {}})");
    const auto picture = game.FromJson(R"({"name": "Picture", "Image": {}})");
    SupplyBox::Instance->Screenshot = picture->Get<engine::Image>();
    game.Play("tap BuffIcon\nwait 1 seconds\ntap CloseSupplyBox\nwait 1 seconds");
    EXPECT_EQ(picture->Get<engine::Image>()->ShownPicture().Get(),
              RenderToTexture::Instance->renderTexture.Get());
    EXPECT_TRUE(GuiManager::instance()->CheckOnWorldMap());
}

TEST(Encyclopedia, OnlyTheLastRowScrollsAndALockedEntryTellsNothing) {
    ModesGame game;
    game.Play("tap ZombieCategoryIcon\nwait 1 seconds\ntap allZombies 2\nwait 0.5 seconds");
    // Scroll runs from 1 at the top to 0 at the bottom. Choosing an early entry leaves the list at
    // the top, and choosing the last one moves it right down.
    EXPECT_GT(Encyclopedia().scrollRect->Scroll().y, 0.99f);
    // Calls the cell's handler directly, so the cell need not be in sight.
    Encyclopedia().allZombies[Encyclopedia().allZombies.Count() - 1].OnButtonZombie();
    game.Run(0.5f);
    EXPECT_LT(Encyclopedia().scrollRect->Scroll().y, 0.01f);
    EXPECT_EQ(
        engine::FindNearestBelow(Encyclopedia().Object(), "txtZombieName")->Get<engine::Label>()->Text(),
        "???");
    EXPECT_FALSE(Encyclopedia().zombieDetail->btnClaim->IsActive());
    game.Play("tap btnBack\nwait 1 seconds");
    EXPECT_TRUE(GuiManager::instance()->CheckOnWorldMap());
    EXPECT_TRUE(GUIManager::IsHUBActive());
}

}  // namespace Orvale::test
