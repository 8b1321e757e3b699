// Hints on the real screens and in a real battle, with rows of the tests' own.
#include "battle/gameplay.h"
#include "config/tables/screens/config_tutorial.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "shop/shop_button_ctrl.h"
#include "tests/config/table_rows.h"
#include "tests/support/arena.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/fire_btn_event.h"
#include "ui/screens/map/control_map_helper.h"
#include "unused/tutorial/hints/simple_tutorial_node_obui.h"
#include "unused/tutorial/hints/tutorial_node_new.h"

namespace {

using namespace Orvale;

// One row, so the sequence is over when its hint ends.
void MakeCurrent(int step, int id) {
    // The row's useCount is 2, so one counted click leaves the hint alive with useCount 1 for a
    // test to read, and the second one ends it.
    const std::string row = engine::Format("{0} {1} 2", step, id);
    test::Fill<TutorialConfig>(ConfigManager::instance()->configTutorial, "step idControl useCount", {row});
    // The saved step has to equal the step of the row, because a hint whose step has not come
    // counts no clicks.
    DSystem::instance()->userData->tutorialStep = step;
}

// Uses the id as the step too, which works because the table holds this one row. It throws if no
// screen has a node with the id, so a renamed or removed hint fails here and not in a later check.
engine::Ref<TutorialNode> ShowHint(int id) {
    MakeCurrent(id, id);
    for (const auto& node : engine::FindAll<TutorialNode>(true))
        if (node->idControl == id) {
            node->InitNode();
            node->ShowMe();
            return node;
        }
    throw engine::Error("no screen has this hint");
}

TEST(HintOnAScreen, CountsEachClickOnceThatTheMapAndTheTopBarForward) {
    test::RealGame game;
    game.GoToMap();
    for (const int id : {40, 12}) {
        const auto onShop = ShowHint(id);
        // Called directly and not by a tap, so the count below must come from what the map
        // forwards to the hint.
        ControlMapHelper::OpenShop();
        game.Run(1);
        EXPECT_EQ(onShop->useCount, 1);
        // Both hints count the click, but the shop opens under hint 12 and stays closed under hint
        // 40.
        EXPECT_EQ(WeaponShopView::Instance && WeaponShopView::Instance->IsActive(), id == 12);
        // One of the two clicks is still to come, so the hint would not go by itself before the
        // next one is shown.
        onShop->DestroyNow();
    }
    const auto onBack = ShowHint(20);
    game.Play("tap backBtn\nwait 1 seconds");
    EXPECT_EQ(onBack->useCount, 1);
    EXPECT_TRUE(GuiManager::instance()->CheckOnWorldMap());
}

TEST(HintOnAScreen, HearsOfAGunThatTheShopEquips) {
    constexpr int kGun = 10, kHint = 33;
    test::RealGame game;
    game.GoToMap();
    DSystem& system = *DSystem::instance();
    system.InventoryUpdate(kGun, 1, true);
    // With nothing equipped, the tap on EquipGun has a gun to put on.
    system.userData->EquipedItems().clear();
    GuiManager::instance()->ShowWeaponShop(kGun, false);
    game.Run(1);
    // The node must exist with its id before ShowHint, which finds it by that id.
    TutorialNode::AddTo(WeaponShopView::Instance->_btnBuySecondary->Object(), kHint)->isToldOfClicks = true;
    const auto node = ShowHint(kHint);
    game.Play("tap EquipGun");
    EXPECT_EQ(node->useCount, 1);
}

struct HintInBattle : testing::Test {
    test::Arena game;

    // Puts the hint on a touch area that fills a canvas of its own, so the test does not depend on
    // a control of the battle screen. Step and id are separate here because hints 3, 22, 5 and 23
    // are all asked for at step 3.
    engine::Ref<TutorialNodeNew> Ask(int step, int id) {
        MakeCurrent(step, id);
        const auto control =
            game.FromJson(R"({"Canvas": {"order": 650}, "children": [{"anchor": "Fill", "TouchArea": {}}]})");
        const auto node = TutorialNode::AddTo<TutorialNodeNew>(*control->Children()[0], id);
        node->ShowMe();
        return node.As<TutorialNodeNew>();
    }
    // A reference, so that a test can set the wave as well as read it.
    static int& Wave() { return Gameplay::instance()->currWaveBattle; }
};

TEST_F(HintInBattle, WaitsForItsWave) {
    for (const auto& [id, wave] : {std::pair{3, 1}, {22, 1}, {5, 2}, {23, 2}}) {
        Wave() = wave - 1;
        const auto node = Ask(3, id);
        // For hint 3 this runs 1.5 seconds at wave 0. Then the wave becomes 1, and the hint has
        // 1.1 seconds to notice it.
        game.Run(1.5f);
        EXPECT_FALSE(node->isShowing) << id;
        Wave() = wave;
        game.Run(1.1f);
        EXPECT_TRUE(DTutorialManager::IsShowTutorialNode()) << id;
        node->DestroyNow();
    }
    // The loop has left the wave at 2, the one that hint 5 waits for, so nothing but the skip can
    // keep it hidden.
    const auto skipped = Ask(3, 5);
    skipped->OnSkipTutorial();
    game.Run(2);
    EXPECT_FALSE(skipped->isShowing);
}

TEST_F(HintInBattle, AboutGrenadesComesLateOrAfterAMagazineWasEmptied) {
    Wave() = 3;
    auto node = Ask(7, 7);
    // Nothing at 19.5 seconds and the hint at 20.5 put its own time between the two.
    game.Run(19.5f);
    EXPECT_FALSE(node->isShowing);
    game.Run(1);
    EXPECT_TRUE(node->isShowing);
    node->DestroyNow();

    node = Ask(7, 7);
    game.Run(8);
    game.PullTrigger(true);
    // The 8 seconds already run and the limit of 11 make 19, less than the 19.5 that showed
    // nothing above, so the emptied magazine must have brought the hint.
    game.RunUntil([&] { return node->isShowing; }, "the hint", 11);
    // The hint has to wait until the reload is over.
    EXPECT_NE(game.Gun().handStatus, TwoHandStatus::Reloading);
}

TEST_F(HintInBattle, AboutAimingCountsOnlyRestsOnAnEnemy) {
    const auto enemy = game.Stand(5);
    const auto node = Ask(1, 1);
    game.AimAtTheSky();
    // The drag and the tap are the same gestures that could count on an enemy, but here the aim
    // rests on the sky.
    game.Play("drag 0.4 0.5 0.5 0.5 0.2\ntap 0.5 0.5\nwait 2 seconds");
    EXPECT_EQ(node->useCount, 0);

    game.AimAt(enemy->bodyPart->Position());
    game.Play("drag 0.4 0.5 0.5 0.5 0.2\nwait 2 frames");
    EXPECT_EQ(node->useCount, 1) << "at the drag's end";
    EXPECT_FALSE(*DTutorialManager::moveAtStep1);
    game.Run(1);
    // The aim still rests on him, which counts a second time. That reaches the row's 2, and the
    // hint is gone.
    EXPECT_FALSE(node) << "a second after the aim came onto him";
}

TEST_F(HintInBattle, AboutTheFirstShotLetsTheOthersCome) {
    Gameplay::instance()->LimitForNewTutorial = true;
    const auto node = Ask(2, 2);
    node->HideAfterTutor = true;
    node->EndShow();
    EXPECT_FALSE(Gameplay::instance()->LimitForNewTutorial);
    // The control is hidden by a scale of zero.
    EXPECT_EQ(node->Object().LocalScale(), engine::Vec3{});
}

TEST_F(HintInBattle, AnIntroductionGivesTheBattleItsSpeedBack) {
    const auto enemy = game.Enter(1, 12);
    game.Run(3);
    // The inner assignment gives 2 to the battle's own speed as well, so both agree before the
    // introduction stops the time.
    TimeScaleManager::SetTimeScale(DSystem::instance()->battleTimeScale = 2);
    game.Spawn<SimpleTutorialNodeOBUI>("Prefab/UI/Tutorial/SimpleTutorialNodeOBUI")
        ->Init(*engine::FindFirst<FireBtnEvent>()->Get<engine::Box>(),
               {SimpleTutorial::CryoBullet, SimpleTutorial::DogIntroduce});
    const engine::Vec3 place = enemy->Position();
    // Two pages take two taps. The first tap turns the page, so the enemy must still stand where
    // he stood after 4 more seconds.
    game.Play("wait 4 seconds\ntap covercollider\nwait 4 seconds");
    EXPECT_EQ(enemy->Position(), place);
    game.Play("tap covercollider\nwait 1 seconds");
    // The speed goes back to the battle's 2 and not to the usual 1.
    EXPECT_EQ(engine::Time::Scale(), 2);
    EXPECT_GT(Distance(enemy->Position(), place), 0.3f);
}

}  // namespace
