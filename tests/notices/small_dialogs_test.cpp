// The dialogs of the older host, each through its controller.
#include <gtest/gtest.h>

#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "meta/daily_bonus/daily_bonus_gui.h"
#include "player/player_controller.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/d_message_box.h"
#include "ui/host/older_gui_manager.h"
#include "unused/meta/daily_bonus/daily_bonus_gui_controller.h"
#include "unused/ui/host/capture_ui_controller.h"
#include "unused/ui/host/compare_data_event.h"
#include "unused/ui/host/dialog_daily_pack.h"
#include "unused/ui/host/dialog_drone_part_box.h"
#include "unused/ui/host/dialog_error.h"
#include "unused/ui/host/dialog_not_enough_controller.h"
#include "unused/ui/host/dialog_raidboss_condition.h"
#include "unused/ui/host/new_feature_popup.h"
#include "unused/ui/host/older_cloud_panels.h"
#include "unused/ui/screens/hud/panels/buy_arrow_ui_controller.h"

namespace Orvale::test {
namespace {

struct SmallDialogs : OnMap {
    template <class Controller>
    engine::Ref<Controller> Add(const std::string& screen = "") {
        const auto controller =
            engine::SceneObject::Create(Controller::DescribedType().name)->template Add<Controller>();
        controller->PrefabName = "Unused/" + screen;
        return controller;
    }
    template <class Controller>
    engine::Ref<Controller> Show(const std::string& screen = "", const GuiManager::Params& params = {}) {
        const auto controller = Add<Controller>(screen);
        GuiManager::instance()->Show(controller, params);
        return controller;
    }
};

TEST_F(SmallDialogs, OnlyADisconnectFreezesTheBattle) {
    game.StartBattle(11);
    const auto controller = Show<DialogErrorController>("DialogError", {"Error", "Try again"});
    EXPECT_TRUE(Shows(*controller->guiObject, "Try again"));
    EXPECT_FALSE(DSystem::instance()->player->isPaused);
    DSystem::instance()->players = {DSystem::instance()->player};
    GuiManager::instance()->Show(controller, {DUtil::GetString(8034), "The line is dead"});
    EXPECT_TRUE(DSystem::instance()->player->isPaused);
    controller->dialog->BtnCancel();
    GuiManager::instance()->Hide(controller);
    EXPECT_FALSE(controller->guiObject->IsActive());
}

TEST_F(SmallDialogs, TheRaidAsksForAConnectionBeforeAnAccount) {
    for (const bool isOnline : {true, false}) {
        ServerConfigManager::instance()->HaveServerTime = isOnline;
        const auto controller = Show<DialogRaidbossConditionController>("DialogRaidbossCondition");
        EXPECT_EQ(Shows(*controller->guiObject, "No login"), isOnline);
        EXPECT_EQ(Shows(*controller->guiObject, "No internet"), !isOnline);
    }
}

TEST_F(SmallDialogs, TheComparisonHasNoDataAndAsksToWait) {
    const auto controller = Show<CompareDataController>("CompareDataEvent");
    EXPECT_FALSE(Shows(*controller->guiObject, "Data lines"));
    controller->compareDataEvent->BtnSaveLoadClick();
    EXPECT_TRUE(Shows(DMessageBox::instance()->Object(), "Please wait"));
    EXPECT_EQ(DSystem::checkingLoadDataState(), SubCheckLoadDataState::CHECKLOADDATA_STATE_LOADDATA);
}

TEST_F(SmallDialogs, ThoseWithLittleOrNoScreenShowAndHide) {
    GuiManager& host = *GuiManager::instance();
    host.Hide(Show<DialogDailyPackController>("DialogDailyPack", {1}));
    host.Hide(Show<BuyArrowUIController>("BuyArrowUI"));
    host.Hide(Show<DialogDronePartBoxController>());
    host.Hide(Show<DialogNotEnoughController>());
    host.Hide(Show<GiftCodeController>("GiftCodeEvent"));
    host.Hide(Show<SyncDataController>("SyncDataGui"));
    const auto capture = Show<CaptureUIController>();
    capture->val = 9.5f;
    capture->OnValidate();
    EXPECT_EQ(capture->test, "09:50");
    game.Run(1);
}

TEST_F(SmallDialogs, TheCalendarWaitsForAFreeMap) {
    const auto controller = Add<DailyBonusGuiController>();
    controller->dailyBonusGui =
        game.Spawn("UI/Popup_DailyLogin/Popup_DailyLogin")->GetBelow<DailyBonusGui>(true);
    int showings = 0;
    controller->OnShowUI.Add([&](bool isShown) { showings += isShown; });
    DMessageBox::instance()->ShowNotice("", "In the way");
    GuiManager::instance()->Show(controller);
    game.Run(1);
    EXPECT_EQ(showings, 0);
    DMessageBox::instance()->Hide();
    game.Run(1);
    EXPECT_EQ(showings, 1);
    GuiManager::instance()->Hide(controller);
    controller->Reset({});
    EXPECT_EQ(controller->DayGetRealTime(), 0);
}

TEST_F(SmallDialogs, ANewFeatureRecordsTheChoiceAndGoes) {
    const auto popup =
        Show<NewFeaturePopupController>("NewFeaturePopup", {1})->guiObject->Get<NewFeaturePopup>();
    game.Run(0.5f);
    EXPECT_TRUE(Shows(popup->Object(), "Endless mode"));
    EXPECT_TRUE(popup->Banner->Get<engine::Image>()->ShownPicture());
    game.Play("tap Go\nwait 0.5 seconds");
    EXPECT_TRUE(popup->willopenendless);
    EXPECT_FALSE(popup->goContent->IsActive());
}

}  // namespace
}  // namespace Orvale::test
