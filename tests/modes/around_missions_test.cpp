#include <gmock/gmock.h>

#include "config/tables/system/config_feature_ab_test.h"
#include "engine/input/screen.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/canvas.h"
#include "tests/config/table_rows.h"
#include "tests/modes/modes_game.h"
#include "ui/screens/result/control_result.h"

namespace Orvale::test {
namespace {

// In parts of the screen.
engine::Vec2 MiddleOf(const engine::SceneObject& screen, const char* name) {
    engine::Canvas::LayoutNow();
    const engine::Vec2 middle =
        engine::FindNearestBelow(screen, name)->Get<engine::Box>()->AreaOnScreen().Centre();
    return {middle.x / engine::Screen::Size().x, middle.y / engine::Screen::Size().y};
}

void OpenLayout(RealGame& game) {
    GUIManager::instance()->ShowView<Screen_CustomButtonsView>();
    game.Run(1);
}

void DragFire(RealGame& game, engine::Vec2 to) {
    const engine::Vec2 from = MiddleOf(Screen_CustomButtonsView::Live()->Object(), "BtnFire");
    game.Play(engine::Format("drag {0} {1} {2} {3} 0.3\nwait 0.2 seconds", from.x, from.y, to.x, to.y));
}

}  // namespace

TEST(ButtonLayout, FollowsTheSideThatTheSettingsChoose) {
    GunBattle game("modes");
    game.Play(
        "tap settingBtn\nwait 1 seconds\ntap ControlsTab\ntap btnLeftHand\ntap btnSave\nwait 1 seconds");
    game.Begin(3);
    EXPECT_LT(MiddleOf(game.Hud().Object(), "BtnFire").x, 0.5f);
}

TEST(ButtonLayout, MovedAndMirroredItWorksInTheNextBattleAndAfterARestart) {
    GunBattle game("modes");
    OpenLayout(game);
    DragFire(game, {0.7f, 0.4f});
    game.Play("tap OnSwitchSideClick\ntap OnSaveClick\nwait 0.5 seconds\nback\nwait 0.5 seconds");
    for (int run = 0; run < 2; ++run) {
        game.Begin(3);
        EXPECT_LT(Distance(MiddleOf(game.Hud().Object(), "BtnFire"), engine::Vec2(0.3f, 0.4f)), 0.01f);
        EXPECT_GT(MiddleOf(game.Hud().Object(), "BtnChangeGun").x, 0.8f);
        const int bullets = game.Bullets();
        game.Play("drag 0.3 0.4 0.3 0.4 0.5");
        EXPECT_LT(game.Bullets(), bullets);
        game.Restart();
        game.GoToMap();
    }
}

TEST(ButtonLayout, AButtonStaysOnTheScreenAndUnsavedMovesGoHoweverItCloses) {
    ModesGame game;
    const auto usual = game.Player().userData->CBDCurrent;
    OpenLayout(game);
    DragFire(game, {0.001f, 0.001f});
    EXPECT_NEAR(MiddleOf(Screen_CustomButtonsView::Live()->Object(), "BtnFire").x, 93.0f / 1920, 0.002f);
    EXPECT_FALSE(game.Player().userData->CBDCurrent == usual);
    GUIManager::instance()->BackHandle(ViewLayerType::Main);
    game.Run(1);
    EXPECT_TRUE(game.Player().userData->CBDCurrent == usual);
}

TEST(ResultPanel, AnotherVariantShowsItAndItsAdPaysOnceAndSaves) {
    ModesGame game;
    Fill<ConfigFeatureABTestRecord>(ConfigManager::instance()->configFeatureABTest, "FeatureName Variant",
                                    {"Screen_Battle_Result B"});
    const auto cash = game.Player().gameMoney();
    game.StartBattle(23);
    game.WinAtOnce();
    game.Play("wait for panelBattleResult\nwait 4 seconds");
    EXPECT_FALSE(ControlResult::Instance->IsContentShowing());
    const int reward = ControlResult::Instance->rewardCash;
    EXPECT_EQ(game.Player().gameMoney(), cash + reward);
    game.Play(
        "tap btnMoreInfo\nwait 0.5 seconds\ntap OnButtonCloseMoreInfoClick\ntap btnWatchAds\nwait 8 seconds");
    ControlResult::Instance->GetWatchVideoRewardClick();
    game.Run(8);
    const auto afterAd = game.Flushes().back();
    game.Play("tap btnClaim\nwait for Popup_UnlockCard");  // which this mission brings
    game.RestartFrom(afterAd);
    game.GoToMap();
    EXPECT_EQ(game.Player().gameMoney(), cash + 2 * reward);
}

}  // namespace Orvale::test
