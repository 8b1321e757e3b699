// The map's small widgets, and the dialogs with which it greets the player.
#include <gtest/gtest.h>

#include "engine/data/settings_store.h"
#include "engine/scene/scene.h"
#include "engine/services/analytics.h"
#include "engine/services/games_service.h"
#include "engine/ui/motion.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "meta/power/update_power_view.h"
#include "shop/promotions/cash_gold_promotion_world_map.h"
#include "tests/support/real_game.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/map/control_map_view.h"
#include "unused/meta/power/popup_update_power_view.h"
#include "unused/ui/screens/map/event_icon_on_map_ctrl.h"
#include "unused/ui/screens/map/rank_icon_ctrl.h"

namespace Orvale::test {
namespace {

using engine::TimeSpan;

struct MapWidgets : testing::Test {
    RealGame game{"mission11"};

    MapWidgets() { game.GoToMap(); }
};

TEST_F(MapWidgets, TheStoresIconCountsDownTheBetterPrice) {
    const auto widget = engine::FindAll<CashGoldPromotionWorldMap>().at(0);
    const auto offer = [](const std::string& money, bool isOn, int minutes) {
        const auto end = ServerConfigManager::instance()->lServerTime() + minutes * TimeSpan::kMinute;
        engine::SettingsStore::SetInt(money + "_pack_promotion_IsActive", isOn);
        engine::SettingsStore::SetText(money + "_pack_promotion_EndTime", std::to_string(end));
    };
    const auto before = ServerConfigManager::instance()->lServerTime();
    while (ServerConfigManager::instance()->lServerTime() == before) game.Frame();  // a second has just begun
    for (const auto& [cash, gold, text] :
         {std::tuple(false, false, ""), {false, true, "00:02:00"}, {true, true, "01:00:00"}}) {
        offer("cash", cash, 60);
        offer("gold", gold, 2);
        game.Frame();
        EXPECT_EQ(widget->_content->IsActive() ? widget->_txtRemainingTime->Text() : "", text);
    }
}

TEST_F(MapWidgets, AnEventsIconGoesWithItsExchange) {
    const auto icon = game.Spawn<EventIconOnMapCtrl>("Prefab/UI/Unused/EventIconOnMapCtrl");
    const auto end = ServerConfigManager::instance()->Now() + TimeSpan::FromSeconds(3.5);
    icon->eventData = std::make_shared<EventData>();
    icon->eventData->endDateExchangingItem = end;
    icon->eventData->isActive = true;
    game.Run(1);
    EXPECT_EQ(icon->labTime->Text(), "00 : 02");
    game.Run(4);
    EXPECT_FALSE(icon->IsActive() || icon->eventData->isActive);
}

TEST_F(MapWidgets, ABadgeGrowsIntoTheMiddleAndComesBack) {
    const auto badge = game.Spawn<RankIconCtrl>("Prefab/UI/Unused/RankIconCtrl");
    const engine::Vec2 home = badge->goScale->Offset();
    badge->InitIcon(7);
    EXPECT_EQ(badge->nameIcon, "Icons/StarIcons/StarEEE");
    badge->MoveAllOut();
    game.Run(3.5f);
    EXPECT_EQ(badge->canvasGroup->Alpha(), 0);
    EXPECT_EQ(badge->goScale->Object().LocalScale().x, 1);
    badge->MoveAllIn();
    EXPECT_EQ(badge->goScale->Offset(), home);
}

TEST_F(MapWidgets, ThePowersPopupCountsUpAndRemovesItself) {
    GUIManager::instance()->ShowView<Popup_UpdatePowerView>({100.0, 250.0});
    game.Run(3.2f);
    EXPECT_EQ(Popup_UpdatePowerView::Live()->Object().GetBelow<PowerCounter>()->txtUserPower->Text(), "250");
    game.Run(2);
    EXPECT_FALSE(Popup_UpdatePowerView::Live());
}

TEST_F(MapWidgets, ATapHastensThePowersOverlayUntilItsNextShowing) {
    Static_UpdatePowerView& overlay = *Static_UpdatePowerView::Live();
    const auto entrance = overlay.Object().GetBelow<PowerCounter>(true)->Get<engine::Motion>();
    overlay.PlayEffect(100, 250);
    game.Run(0.1f);
    overlay.OnButtonSpeedUp(4);
    game.Run(0.2f);
    EXPECT_NEAR(entrance->Age(), 0.9f, 0.1f);
    game.Run(0.8f);
    EXPECT_FALSE(overlay.IsShowing());
    overlay.PlayEffect(250, 300);
    game.Run(0.2f);
    EXPECT_NEAR(entrance->Age(), 0.2f, 0.05f);
}

TEST_F(MapWidgets, TheBackupReminderSignsInAndTellsOfAFailure) {
    for (const std::string account : {"", "somebody"}) {
        engine::GamesService::Current().account = account;
        ControlMapView::AskToSyncData();
        DMessageBox::instance()->YesAction.Raise();
        game.Run(2);
        EXPECT_EQ(DMessageBox::instance()->IsMessageBoxShowing(), account.empty());
        EXPECT_EQ(engine::GamesService::Current().UserId(), account);
    }
}

TEST(EnteringTheMap, ALoadThatNeverEndedIsReportedOnce) {
    RealGame game("mission11");
    const std::pair<const char*, bool> cases[] = {
        {R"({"af_mission_id": "7", "af_mission_type": "TOWER", "af_loading_start_type": "START BATTLE"})",
         true},
        {"{ torn", false}};
    for (const auto& [note, isReported] : cases) {
        RealGame::Store store = game.Flushes().back();
        store["start_loading_info"] = note;
        game.RestartFrom(store);
        game.GoToMap();
        EXPECT_FALSE(engine::SettingsStore::Has("start_loading_info"));
        int reports = 0;
        for (const auto& event : engine::Analytics::Current().events)
            for (const auto& [name, value] : event.parameters)
                reports += name == "af_mission_type" && value == "TOWER";
        EXPECT_EQ(reports, isReported);
    }
}

TEST(EnteringTheMap, AForcedUpdateHoldsUntilTheServerTakesItBack) {
    RealGame game("mission11");
    for (const auto& [answer, isAsked] : {std::pair(2, true), {-1, true}, {0, false}, {-1, false}}) {
        game.GoToMap();
        ServerConfigManager::instance()->IsLogged = true;
        ServerConfigManager::instance()->StatusForceUpdate = answer;
        DMessageBox::instance()->Hide();
        ControlMapView::IsForceUpdate->reset();
        DSystem::instance()->StartRoutine(ControlMapView::CheckUpdateGame());
        game.Run(0.5f);
        EXPECT_EQ(DMessageBox::instance()->IsMessageBoxShowing(), isAsked) << answer;
        DMessageBox::instance()->Hide();
    }
}

}  // namespace
}  // namespace Orvale::test
