/*
 * Follows the guides that introduce the skin collections, from the gun shop to the collection page
 * and to the claim of a free skin. Stored flags such as FirstShowSkinCollection say whether an
 * introduction is still to come: a test raises one, lets the game run, taps where the guide points
 * and then sees the flag down. Guides share one QuickTutorial, so one that is still playing has to
 * be finished or skipped before another is tried.
 */
#include "ui/screens/map/flows/skin_collection_flow.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_skin_collection.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "meta/skins/skin_collection_controller.h"
#include "tests/support/guide.h"
#include "tests/support/real_game.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {

TEST(SkinCollectionFlow, LeadsFromTheGunShopToTheCollections) {
    // The save keeps the tutorial switched on and has a skin activated, and the next check makes
    // sure that the collections are unlocked for this player.
    RealGame game("mission11", R"({"skip_tutorial": 0, "skin_activated": "1"})");
    game.Play("wait for BtnPlay\ntap BtnPlay\nwait for imgIcon");
    ASSERT_TRUE(SkinCollectionController::Instance->IsUnlocked());
    FollowGuide(game);
    SkinCollectionFlow::FirstShowSkinCollection.Set(true);  // the free skin's guide has been through the shop
    game.Run(1);
    FollowGuide(game);
    // The flag must still be up here: on the map alone the introduction doesn't start, it waits
    // for the gun shop.
    EXPECT_TRUE(SkinCollectionFlow::FirstShowSkinCollection.Get());

    GuiManager::instance()->ShowWeaponShop(25, false);
    std::vector<std::string> tapped;
    // Ten rounds of a second each give the guide time to move on between taps. The names are
    // collected, as "Collections" has to be tapped exactly once and not again after the page is
    // open.
    for (int second = 0; second < 10; ++second) {
        game.Run(1);
        tapped.push_back(TapWherePointed(game));
    }
    EXPECT_EQ(std::ranges::count(tapped, "Collections"), 1) << testing::PrintToString(tapped);
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_SkinCollectionView>());
    EXPECT_FALSE(QuickTutorial::IsPlaying());
    EXPECT_FALSE(SkinCollectionFlow::FirstShowSkinCollection.Get());
}

TEST(SkinCollectionFlow, ThePageOpensOnTheActiveOnesWhenNoneIsLeft) {
    RealGame game("mission11");
    game.GoToMap();
    // The page is opened before the row is marked as activated, so in every round at least one
    // collection is left and the page shows that side. With the last row pushed none is left, and
    // only the opening after the loop may show the activated ones.
    for (const auto& row : *ConfigManager::instance()->ConfigSkinCollection()) {
        GUIManager::instance()->ShowView<Screen_SkinCollectionView>();
        game.Run(1);
        EXPECT_TRUE(engine::FindObject("markSkinCombo"));
        game.Play("back\nwait 1 seconds");
        SkinCollectionController::Instance->ListSkinActivated.push_back(row->ID);
    }
    GUIManager::instance()->ShowView<Screen_SkinCollectionView>();
    game.Run(1);
    EXPECT_TRUE(engine::FindObject("markActivatedCombo"));
}

TEST(SkinCollectionFlow, ItsOwnGuideToAFreeSkinLeadsToTheClaim) {
    RealGame game("mission11", R"({"dic_tutorial_get_free_skin": "{\"Blaster_1\": true}"})");
    game.GoToMap();
    EXPECT_FALSE(SkinCollectionFlow::CheckStartTutorialGetFreeSkin()) << "the tables don't sell its skin";
    // A reference into the loaded table, so the changes take effect at once for whatever reads the
    // record. With skinIndex 8 and a price of 0 the check that failed a moment ago passes.
    SkinForSaleRecord& sale =
        *ConfigManager::instance()->configSkinForSale()->GetRecordByPicName("Blaster", 3);
    sale.skinIndex = 8, sale.price = 0;
    EXPECT_TRUE(SkinCollectionFlow::CheckStartTutorialGetFreeSkin());
    // The index goes back to 3 while the price stays 0. Any guide under way is then skipped, and
    // the skip setting is lowered again so that the flow started by hand can play.
    sale.skinIndex = 3;
    QuickTutorial::Instance()->OnButtonSkipTutorial();
    QuickTutorial::SetSkipTutorial(false);
    engine::FindAll<SkinCollectionFlow>().front()->RunTutorialGetFreeSkin();
    const auto tapped = FollowGuide(game);
    EXPECT_EQ(std::ranges::count(tapped, "Blaster_1"), 1) << testing::PrintToString(tapped);
    // Tapping the skin is not enough: the guide has to end in the claim, so the player owns it and
    // the flag for the first time is down.
    EXPECT_TRUE(DSystem::instance()->isOwnedGunSkin("Blaster_1"));
    EXPECT_FALSE(SkinCollectionFlow::FirstTimeGetFreeSkin.Get());
}

}  // namespace Orvale::test
