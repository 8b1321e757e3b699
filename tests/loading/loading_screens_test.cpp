/*
 * Takes a whole game to the map and checks what the loading screens show before and after a
 * battle; a progress bar is tried alone in a bare game. Most tests first change config rows or the
 * selected battle and then call one of the load methods, since the choice of a row is made in that
 * call. What came of it is read back from the screen's objects by their paths. The rows are edited
 * in place, so a change holds for all later loads of the same test.
 */
#include <gmock/gmock.h>

#include <set>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/loading/config_after_loading.h"
#include "config/tables/loading/config_before_loading.h"
#include "engine/render/display.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "loading/ui_loading_controller.h"
#include "tests/support/real_game.h"
#include "ui/screens/loading/load_in_battle.h"
#include "ui/screens/loading/load_out_battle.h"
#include "ui/screens/loading/new_loading.h"
#include "ui/screens/loading/place_backdrop.h"

using namespace Orvale;

namespace {

class LoadingScreens : public testing::Test {
protected:
    LoadingScreens() { game.GoToMap(); }

    static NewLoading& Screens() { return *NewLoading::Instance(); }
    static bool IsShown(const std::string& path) { return Screens().Find(path)->IsActive(); }
    static std::string TextOf(const std::string& path) { return Screens().Find<engine::Label>(path)->Text(); }
    static ConfigAfterLoading& Rows() { return *ConfigManager::instance()->ConfigAfterLoading(); }

    // Shows the given row and gives the last part of its picture's path, which is the item's name.
    // It runs the game a little first, and gives an empty string when the picture is hidden or
    // there is none.
    std::string ItemOfRow(int row) {
        Screens().ForcedLoadOutBattle(row);
        game.Run(0.2f);
        const auto picture = Screens().Find<engine::Image>("loadOutBattle/Item/gunPic");
        if (!picture->IsActive() || !picture->ShownPicture()) return "";
        return engine::Split(picture->ShownPicture()->Path(), "/").back();
    }

    test::RealGame game{"mission11"};
};

}  // namespace

TEST_F(LoadingScreens, EveryRowAfterABattleShowsWhatItNames) {
    for (ConfigAfterLoadingRecord* row : Rows()) {
        // The row is forced so that it is shown itself, whatever the player has.
        row->IsForce = 1;
        const LoadOutBattleType type{row->LoadOutBattleType};
        const bool isCard = type == LoadOutBattleType::Card, isText = type == LoadOutBattleType::ShowText;
        // Rows with a card or only a text show no item; a text row that names a picture shows it
        // as the enemy instead.
        EXPECT_EQ(ItemOfRow(row->BattleInfoID), isCard || isText ? "" : row->PicName);
        EXPECT_EQ(IsShown("loadOutBattle/Hint/enemy"), isText && !row->PicName.empty()) << row->BattleInfoID;
        EXPECT_EQ(IsShown("loadOutBattle/loadingCard"), isCard) << row->BattleInfoID;
        EXPECT_EQ(TextOf("loadOutBattle/description"), DUtil::GetString(row->KeyResourceString));
    }
}

TEST_F(LoadingScreens, WhatThePlayerHasMakesWayForSomethingHeLacks) {
    DSystem& system = *DSystem::instance();
    const auto& guns = *ConfigManager::instance()->configItem();
    // Looking the item up with [] is enough to add it, so the player now has an AK47.
    system.userData->Inventory()[guns.GetConfigByName("AK47")->idItem];
    system.userData->GunSkinData()["AK47"].SetPart(1, 1);
    // Ten rounds, because the replacement may differ from one load to the next and none of them
    // may be something the player has.
    for (int i = 0; i < 10; ++i) {
        const ItemConfig* gun = guns.GetConfigByName(ItemOfRow(4));
        ASSERT_TRUE(gun);
        EXPECT_FALSE(system.userData->Inventory().contains(gun->idItem));
        // Skins are named by gun and number, as AK47_1 is, so the underscore tells a skin from a
        // gun. The one just given must not come up.
        EXPECT_THAT(ItemOfRow(16), testing::AllOf(testing::HasSubstr("_"), testing::Ne("AK47_1")));
    }
}

TEST_F(LoadingScreens, RowsComeInTurnAndThoseWithNothingToShowArePassedOver) {
    DSystem::instance()->curBattleIDSelect = 50;
    std::set<std::string> texts, shown;
    for (ConfigAfterLoadingRecord* row : Rows()) {
        // The texts are gathered before the names are overwritten, as afterwards no row would have
        // an empty one. From then on only these rows, which had no picture name, are expected to
        // come up.
        if (row->PicName.empty() && row->IsRandom) texts.insert(DUtil::GetString(row->KeyResourceString));
        row->PicName = "Nothing";
    }
    // There are as many loads as texts, so the two sets can be equal only if no text came twice.
    for (std::size_t i = 0; i < texts.size(); ++i) {
        Screens().LoadOutBattle();
        shown.insert(TextOf("loadOutBattle/description"));
    }
    EXPECT_EQ(shown, texts);

    // Now no row has anything to show; the hint still appears, with an empty description, and the
    // search must come to an end.
    for (ConfigAfterLoadingRecord* row : Rows()) row->LoadOutBattleType = 3;
    Screens().LoadOutBattle();
    EXPECT_TRUE(IsShown("loadOutBattle/Hint"));
    EXPECT_EQ(TextOf("loadOutBattle/description"), "");
}

// Their battles are no missions, and the row of the last one, or of the first, would be about that.
TEST_F(LoadingScreens, TheRaidAndTheHijackHaveOnlyRowsThatAreForAnyBattle) {
    std::set<std::string> forAny;
    for (ConfigAfterLoadingRecord* row : Rows()) {
        // With no picture and the text type every row can be shown, so a wrong choice would be
        // seen in its text and not be passed over.
        row->PicName.clear();
        row->LoadOutBattleType = engine::Index(LoadOutBattleType::ShowText);
        if (row->IsRandom) forAny.insert(DUtil::GetString(row->KeyResourceString));
    }
    for (const MissionType type : {MissionType::RaidBoss_QZ2, MissionType::FarmMode})
        for (const int mission : {0, 1, 13}) {
            DSystem::instance()->SetMissiontype(type);
            DSystem::instance()->curBattleIDSelect = mission;
            Screens().LoadOutBattle();
            EXPECT_TRUE(forAny.contains(TextOf("loadOutBattle/description")))
                << engine::ToText(type) << " " << mission;
        }
}

TEST_F(LoadingScreens, EachLoadOfABattleTellsTheNextPointOfItsEnemy) {
    DSystem::instance()->curBattleIDSelect = 1;
    // The method takes no battle, so the selected one has to be set first. The reference is to the
    // row itself, and the change further down reaches the next load.
    ConfigBeforeLoadingRecord& row = *LoadInBattle::GetConfigBeforeLoadingRecord();
    // Each load moves on by one point, and after the fourth the first comes again.
    for (const int point : {0, 1, 2, 3, 0}) {
        Screens().LoadInBattle();
        game.Run(0.3f);
        // The row says on which side a point stands: the right side has labels ending in 2, the
        // left in 1.
        const std::string side = row.GetLeftOrRightByIndex(point) ? "Right/" : "Left/";
        const std::string number = row.GetLeftOrRightByIndex(point) ? "2" : "1";
        const std::string path = "loadInBattle/ViewZombie/" + side;
        EXPECT_EQ(TextOf(path + "Description" + number),
                  DUtil::GetString(row.GetKeyResourceStringByIndex(point)));
        // Points 1 and 3 are those that mark the weak points.
        EXPECT_EQ(IsShown(path + "WeakPoints" + number), point % 2 == 1);
        Screens().Hide();
    }

    // A number here sends the load before a battle to the screen used after one.
    row.UseConfigAfterLoading = 5;
    Screens().LoadInBattle();
    EXPECT_FALSE(IsShown("loadInBattle"));
    EXPECT_TRUE(IsShown("loadOutBattle"));
}

TEST_F(LoadingScreens, ABattleWithoutACardShowsItsPlaceToo) {
    Screens().LoadInBattle();
    const auto photo = Screens().Object().GetBelow<PlaceBackdrop>()->Find("photo");
    // The photo is off until the place has been drawn, so it must not be looked for straight after
    // the load.
    EXPECT_FALSE(photo->IsActive());
    for (int i = 0; i < 2; ++i) {
        engine::Display::TakeScreenshot();  // only what is looked at is drawn
        game.Frame();
    }
    EXPECT_TRUE(photo->IsActive());
}

TEST(ProgressBarOfALoad, FollowsAValueByHandAndTellsItsEndOnce) {
    engine::test::Game game;
    const auto bar = game.FromJson(R"({"UILoadingController": {"isManualProcess": true}, "children": [
        {"name": "progress", "Image": {"amount": 0}}, {"name": "caption", "Label": {}}]})")
                         ->Get<UILoadingController>();
    int ends = 0;
    bar->onManualDownloadFinish = [&] { ++ends; };
    // At 0.5 nothing is told, at 1.5 the end is told, and at 2.0 it is not told again. The
    // comparison is with a bool, so the count has to be 0 and then stay at 1.
    for (const float value : {0.5f, 1.5f, 2.0f}) {
        bar->SetManualProcess(value);
        bar->UpdateAll();
        EXPECT_EQ(ends, value >= 1);
    }
    // The last value was 2, but the bar stops at full.
    EXPECT_EQ(bar->Find<engine::Image>("progress")->Amount(), 1);
}
