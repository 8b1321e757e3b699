// What is of home neither opens nor pays in the Outbreak, and isn't lost by it.
#include <gmock/gmock.h>

#include <set>

#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "services/ads/ad_video_manager.h"
#include "shop/offer_popups.h"
#include "tests/support/outbreak.h"
#include "ui/d_message_box.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/mission/lost_mission.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

using PopupName = PopupController::POPUP_NAME;

// Of so many visits, each with room for two.
std::set<PopupName> Greetings(RealGame& game, int visits) {
    std::set<PopupName> names;
    auto& map = ControlMapView::instance()->Object();
    for (int visit = 0; visit < visits; ++visit) {
        map.SetActive(false);
        engine::SettingsStore::Delete("day_of_last_offer");
        game.Frame();
        map.SetActive(true);
        game.Run(3);
        for (int popup = 0; popup < 4 && PopupController::Instance()->CurPopup; ++popup) {
            names.insert(PopupController::Instance()->CurPopup->PopupName);
            game.Play("back\nwait 1.5 seconds");
        }
    }
    return names;
}

void TakeLostPrize(RealGame& game) {
    game.RunUntil([] { return DMessageBox::instance()->IsMessageBoxShowing(); }, "the offer", 20);
    game.Play("wait 0.6 seconds\ntap OKBackkey\nwait 0.6 seconds");
}

}  // namespace

TEST(HomeFromThere, ItsOffersWaitUntilHeIsBack) {
    OutbreakGame game(1, R"({"playingSession": 5, "count_extreme_battle": 7, "CurTower": 8,
               "first_time_unlock_tower_pass": 0})");
    game.Enter();
    engine::SettingsStore::SetInt("skip_offers", 0);
    const auto there = Greetings(game, 5);
    for (const PopupName name : there) EXPECT_EQ(name, PopupName::PROMOTION) << engine::ToText(name);
    engine::SettingsStore::Delete("day_of_last_offer");
    OfferPopups::EndVisit();
    game.Play("tap BackBtn\nwait 1 seconds\ntap OnBtnLeaveClick\nwait 2 seconds");
    EXPECT_TRUE(PopupController::Instance()->CurPopup) << "on the way back";
    EXPECT_TRUE(PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost));
    const auto atHome = Greetings(game, 5);
    using enum PopupController::POPUP_NAME;
    for (const PopupName name : {BATTLEPASSBANNER, GROWTH_FUND, DOUBLE_REWARD})
        EXPECT_TRUE(atHome.contains(name)) << engine::ToText(name);
}

// What he claims there would go into the Outbreak's purse.
TEST(HomeFromThere, ItsScreensCloseOnTheWayIn) {
    OutbreakGame game;
    game.Enter();
    game.Leave();
    const engine::TypeInfo* const screens[] = {
        &Screen_TowerPassView::DescribedType(),      &Screen_TowerInfoView::DescribedType(),
        &Screen_LuckySpinnerView::DescribedType(),   &Screen_DailyQuestView::DescribedType(),
        &Screen_ShopBankView::DescribedType(),       &Screen_MailBoxView::DescribedType(),
        &Popup_TowerPassBannerView::DescribedType(), &Popup_GrowthFundView::DescribedType(),
        &Popup_DailyLoginView::DescribedType(),      &Popup_GiftCodeView::DescribedType()};
    for (const auto* screen : screens) {
        SCOPED_TRACE(screen->name);
        GUIManager::instance()->ShowView(*screen);
        game.Run(0.5f);
        ASSERT_TRUE(GUIManager::instance()->IsCurrentView(*screen));
        game.Event().SetMyState(OutbreakGame::State::InSpecialSpaceEvent);
        game.Run(1);
        EXPECT_TRUE(GuiManager::instance()->CheckOnWorldMap());
        EXPECT_FALSE(PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost));
        game.Event().SetMyState(OutbreakGame::State::InNormalSpaceEvent);
        game.Run(1);
    }
}

TEST(HomeFromThere, NoOfferOpensOverTheWayIn) {
    OutbreakGame game;
    game.Play("tap 17/EventIcon\nwait 0.5 seconds");
    OfferPopups::Show(PopupName::GROWTH_FUND, Popup_GrowthFundView::DescribedType());
    game.Run(2);
    EXPECT_FALSE(Popup_GrowthFundView::Live());
    game.Play("tap OnBtnCloseClick\nwait 2 seconds");
    EXPECT_TRUE(Popup_GrowthFundView::Live());
}

// The queue waits for as long as one of its popups is open.
TEST(HomeFromThere, ItsOffersComeAlsoWhenTheEventEndsAsHeLooksForEnergy) {
    OutbreakGame game;
    game.Enter();
    EventShortTimeEnergyController::instance()->StartBattle();
    game.Play("wait 1.1 seconds\ntap AddEnergy\nwait 1 seconds");
    ASSERT_TRUE(PopupController::Instance()->CurPopup);
    game.SkipTime();
    game.Play("tap OKBackkey\nwait 1 seconds");
    OfferPopups::Show(PopupName::GROWTH_FUND, Popup_GrowthFundView::DescribedType());
    game.Run(2);
    EXPECT_TRUE(Popup_GrowthFundView::Live());
}

// Whose card would open on the map by itself.
TEST(HomeFromThere, AMissionThatHeHasLostWaitsAtHome) {
    OutbreakGame game;
    auto& map = ControlMapView::instance()->Object();
    map.SetActive(false);
    game.Frame();
    LostMission::Note(31, false);
    map.SetActive(true);
    game.Run(0.45f);
    game.Event().OnEventIconClick();
    game.Run(1);
    game.Event().OnBtnExploreClick();
    game.Run(3);
    EXPECT_FALSE(GUIManager::instance()->IsCurrentView<Screen_MissionInfoView>());
    game.Event().SetMyState(OutbreakGame::State::InNormalSpaceEvent);
    game.Run(2);
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_MissionInfoView>());
}

// He closes the game during an ad in one of them, and then during one in the other.
TEST(HomeFromThere, EachOwesWhatItsOwnAdsPromised) {
    using enum SEGMENT_ID;
    const auto& user = []() -> const auto& { return *DSystem::instance()->userData; };
    for (const bool isFirstThere : {true, false}) {
        SCOPED_TRACE(isFirstThere ? "there first" : "at home first");
        OutbreakGame game;
        const auto closeDuringAd = [&](bool isThere) {
            if (isThere) game.Event().SetMyState(OutbreakGame::State::InSpecialSpaceEvent);
            game.Play("wait 5 seconds\nset Ads.seconds 30");  // until one has been fetched
            AdVideoManager::Instance()->CacheRewardedAds(eTypeLuckyGift::GameMoney, isThere ? 700 : 500);
            AdVideoManager::WatchFor(isThere ? battle_result_x2_event : battle_result_x2_ca, [] {});
            game.Run(1);
            game.RestartFrom(game.Flushes().back());
        };
        closeDuringAd(isFirstThere);
        game.Arrive();
        closeDuringAd(!isFirstThere);
        game.Arrive();
        const auto atHome = user().gameMoney;
        TakeLostPrize(game);
        EXPECT_EQ(user().gameMoney, atHome + 500);
        game.Event().SetMyState(OutbreakGame::State::InSpecialSpaceEvent);
        TakeLostPrize(game);
        EXPECT_EQ(user().EST_gameMoney, 700);
        EXPECT_EQ(user().gameMoney, atHome + 500);
    }
}

// Once both were kept in one place.
TEST(HomeFromThere, AnOldSaveOwesWhatAnAdThereHasPromised) {
    OutbreakGame game;
    auto store = game.StoreIfClosed();
    store["ads_pending"] = "battle_result_x2_event";
    store["cache_rewarded_ads_type"] = "GameMoney";
    store["cache_rewarded_ads_value"] = 700;
    game.RestartFrom(store);
    game.Arrive();
    game.Run(3);
    EXPECT_FALSE(DMessageBox::instance()->IsMessageBoxShowing());
    game.Event().SetMyState(OutbreakGame::State::InSpecialSpaceEvent);
    TakeLostPrize(game);
    EXPECT_EQ(DSystem::instance()->userData->EST_gameMoney, 700);
}

}  // namespace Orvale::test
