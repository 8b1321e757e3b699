/*
 * Checks how a performance class is measured, chosen, stored and applied to frame rate, picture
 * size and scene objects. The fixture starts a bare game, and Start spawns the optimize panel,
 * whose controller takes the class from SettingsStore or falls back to the measured one. From
 * there the class reaches Display::Settings, which the tests read back, and OnBattleLoaded applies
 * what concerns battles only. Stored settings and the window size must therefore be in place
 * before the step that reads them.
 */
#include "engine/data/settings_store.h"
#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "engine/test/game.h"
#include "game/performance/fps_controller.h"
#include "game/performance/graphics_controller.h"
#include "game/performance/optimize_controller.h"
#include "game/performance/performance_controller.h"
#include "game/performance/resolution_controller.h"
#include "unused/game/performance/adapt_to_device_performance.h"

using engine::Display, engine::SettingsStore;
using Orvale::OptimizeController, Orvale::PerformanceType, Orvale::Resolution, Orvale::ResolutionController;

namespace {

// Start is called by each test instead of by the fixture's set-up, because some tests must store a
// setting first and one needs a scene without a controller.
class DevicePerformance : public testing::Test {
protected:
    void Start() {
        controller = game.Spawn<OptimizeController>("UI/OptimizePanel");
        game.Frame();
    }
    engine::test::Game game;
    engine::Ref<OptimizeController> controller;
};

TEST(DeviceRating, IsTheClassThatTwoAgreeOn) {
    // Each row holds memory, processor, graphics and the expected class. Where two agree, their
    // class wins, and where all three differ the middle one does: 0, 1, 2 gives 1.
    const int cases[][4] = {{1, 1, 2, 1}, {0, 2, 2, 2}, {0, 1, 2, 1},
                            {2, 0, 0, 0}, {1, 0, 1, 1}, {2, 2, 2, 2}};
    for (const auto& [memory, processor, graphics, rating] : cases)
        EXPECT_EQ(Orvale::AgreedClass(memory, processor, graphics), rating)
            << memory << processor << graphics;
}

TEST_F(DevicePerformance, TheFirstStartKeepsWhatWasMeasured) {
    Start();
    const int measured = engine::Index(controller->AutoPerformanceType);
    // The default of -1 is no valid class, so a key that was never written can't pass for class 0.
    EXPECT_EQ(SettingsStore::GetInt(OptimizeController::PrefResoulutionIndex, -1), measured);
    EXPECT_EQ(OptimizeController::GetCurPerformance(), controller->AutoPerformanceType);
}

TEST_F(DevicePerformance, TheChoiceOfThePlayerCounts) {
    // Index 0 is LOW. It has to be stored before Start, since the controller takes the choice up
    // when it starts.
    SettingsStore::SetInt(OptimizeController::PrefResoulutionIndex, 0);
    Start();
    EXPECT_EQ(OptimizeController::GetCurPerformance(), PerformanceType::LOW);
    EXPECT_EQ(Display::Settings().frameRate, 30);
    EXPECT_FALSE(Display::Settings().hurriesToAim);
    // Changing the measured class moves only defaultProfile in the tracking text; the player's
    // choice stays the current profile.
    controller->AutoPerformanceType = PerformanceType::HIGH;
    EXPECT_EQ(controller->GetStructTrackingPerformance(),
              R"({"defaultProfile":"HIGH","currentProfile":"LOW"})");
    // A new index takes effect at once, without another start: class 1 raises the frame rate from
    // 30 to 60.
    controller->SetCurIndexResoulution(1, false);
    EXPECT_EQ(Display::Settings().frameRate, 60);
    EXPECT_TRUE(Display::Settings().hurriesToAim);
}

TEST_F(DevicePerformance, ADamagedChoiceGivesWayToWhatWasMeasured) {
    // Valid indexes run from 0 to 2. A stored 7 is replaced quietly by the measured class, while
    // the same kind of value passed by a caller, 3 or -1, throws.
    SettingsStore::SetInt(OptimizeController::PrefResoulutionIndex, 7);
    Start();
    EXPECT_EQ(OptimizeController::GetCurPerformance(), controller->AutoPerformanceType);
    controller->OnBattleLoaded();
    EXPECT_THROW(controller->SetCurIndexResoulution(3), engine::Error);
    EXPECT_THROW(controller->SetCurIndexResoulution(-1), engine::Error);
}

TEST_F(DevicePerformance, OnlyLargePicturesAreScaled) {
    // With a minimum height of 900, a ratio of 0.75 would give 810 lines, so the height is held at
    // 900 and the width follows: 2400 * 900 / 1080 = 2000. At 0.9 the height of 972 is above the
    // minimum and stands. A window of 720 lines is already below it and stays whole, as does the
    // large one at 0.6.
    const struct {
        engine::Vec2 window;
        const char* ratios;
        Resolution expected;
    } cases[] = {{{2400, 1080}, "[0.6, 1, 1]", {2400, 1080}},
                 {{2400, 1080}, "[0.75, 1, 1]", {2000, 900}},
                 {{2400, 1080}, "[0.9, 1, 1]", {2160, 972}},
                 {{1280, 720}, "[0.7, 1, 1]", {1280, 720}}};
    for (const auto& [window, ratios, expected] : cases) {
        engine::Screen::SetSize(window);
        // Only the first ratio and the first minimum height matter here, because front() is the
        // resolution of the lowest class.
        const auto panel = game.FromJson(
            R"({"OptimizeController": {"greybox": true, "Root": ".", "resoulutionController": "Resolution"},
                "children": [{"name": "Resolution", "ResolutionController": {"greybox": true,
                "minHeightResolutionRange": [900, 0, 0], "resolutionsRatio": )" +
            std::string(ratios) + "}}]}");
        EXPECT_EQ(panel->GetBelow<ResolutionController>(true)->Resolutions().front(), expected);
        // The panel goes before the next round, so that two controllers never exist side by side.
        panel->DestroyNow();
    }
}

TEST_F(DevicePerformance, BattlesAreDrawnAsChosenAndMenusInFull) {
    engine::Screen::SetSize({1920, 1080});
    Start();
    controller->SetCurIndexResoulution(0, false);
    // Choosing a class in the menu doesn't touch the scale yet; it changes when a battle is loaded
    // and returns to 1 when the battle ends.
    EXPECT_EQ(Display::Settings().pictureScale, 1);
    controller->OnBattleLoaded();
    EXPECT_NEAR(Display::Settings().pictureScale, 0.7f, 0.001f);
    controller->OnBattleEnded();
    EXPECT_EQ(Display::Settings().pictureScale, 1);
    // Only the drawn picture is scaled. The window keeps its size throughout.
    EXPECT_EQ(engine::Screen::Size(), engine::Vec2(1920, 1080));

    // The scale is worked out anew at each battle from the current window, so the 0.7 of the
    // previous battle must not be carried over.
    engine::Screen::SetSize({1000, 600});  // the player made the window smaller
    controller->OnBattleLoaded();
    EXPECT_EQ(Display::Settings().pictureScale, 1);
}

TEST_F(DevicePerformance, ObjectsAdaptWhenTheBattleBegins) {
    Start();
    // LOW meets the first object's condition but not that of the second, which names HIGH. The
    // second must outlive this battle and go only when one begins at HIGH.
    controller->SetPerformanceType(PerformanceType::LOW);
    const auto low = game.FromJson(R"({"AdaptToDevicePerformance": {"adaptType": "Disable"}})");
    const auto high = game.FromJson(
        R"({"AdaptToDevicePerformance": {"adaptType": "Destroy", "targetPerformanceType": "HIGH"}})");
    controller->OnBattleLoaded();
    EXPECT_FALSE(low->IsActive());
    EXPECT_TRUE(high->IsActive());
    controller->SetPerformanceType(PerformanceType::HIGH);
    controller->OnBattleLoaded();
    // The reference turns false once its object is destroyed, which tells Destroy apart from
    // Disable.
    EXPECT_FALSE(high);
}

TEST_F(DevicePerformance, SlowMachinesGoWithoutWhatOnlyAdornsABlast) {
    Start();
    for (const auto level : {PerformanceType::LOW, PerformanceType::HIGH}) {
        controller->SetPerformanceType(level);
        // The blast is spawned after the class is set, and a frame passes so that its parts can
        // adapt.
        const auto blast = game.Spawn("Prefab/Effect/Blast");
        game.Frame();
        EXPECT_TRUE(blast->Find("Balls")->IsActive());
        EXPECT_EQ(blast->Find("Smoke")->IsActive(), level != PerformanceType::LOW);
    }
}

TEST_F(DevicePerformance, ObjectsStayAsTheyAreInScenesWithoutAController) {
    // Start is left out on purpose: with no controller in the scene there is no class to compare
    // with, and the object must stay active.
    EXPECT_TRUE(
        game.FromJson(R"({"AdaptToDevicePerformance": {"targetPerformanceType": "HIGH"}})")->IsActive());
}

TEST_F(DevicePerformance, TheSettingsScreenOnlyProposes) {
    Start();
    controller->SetPerformanceType(PerformanceType::MEDIUM);
    const auto choice =
        game.FromJson(R"({"GraphicsController": {"greybox": true}})")->Get<Orvale::GraphicsController>();
    game.Frame();
    // The screen opens on the class in force, MEDIUM being index 1. The tap moves only indexSave,
    // and the controller keeps MEDIUM.
    EXPECT_EQ(choice->indexSave, 1);
    game.Play("tap toggles3");
    EXPECT_EQ(choice->indexSave, 2);
    EXPECT_FALSE(choice->Object().Find<engine::Toggle>("Greybox/Content/Columns/Column1/toggles2")->IsOn());
    EXPECT_EQ(OptimizeController::GetCurPerformance(), PerformanceType::MEDIUM);
}

TEST_F(DevicePerformance, DevelopersSeeTheFrameRate) {
    Start();
    controller->OnCheat();
    // At an interval of 0.5 seconds, 1.1 seconds cover two whole intervals, so the lowest rate has
    // been measured by then.
    game.Run(1.1f);
    // A label that isn't found gives an empty text, so the comparison fails with a readable
    // message.
    const auto label = [&](const char* name) {
        for (const auto& found : controller->Object().GetAllBelow<engine::Label>())
            if (found->Name() == name) return found->Text();
        return std::string();
    };
    EXPECT_EQ(label("TxtInterval"), "0.5");
    EXPECT_EQ(label("TxtFPSMin"), "60");
    game.Play("tap ChangeTargetFrameRate");
    EXPECT_EQ(label("TxtTargetFrameRate"), "120");
    EXPECT_EQ(Display::Settings().frameRate, 120);
}

}  // namespace
