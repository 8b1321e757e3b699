/*
 * Plays a guided scroll list and a slider's sound frame by frame and checks what can be touched
 * meanwhile. The fixture builds the list from JSON, shows the top HUD and looks up the back
 * button. Its tests start a scroll, step a counted number of frames and read the scroll position,
 * the Moving flag and the interactable states. The frame counts go with the speeds given in the
 * JSON, so neither can change alone. The slider test uses a game of its own.
 */
#include "ui/parts/introductory_scroll.h"

#include "effects/sound_manager.h"
#include "engine/test/game.h"
#include "engine/ui/widgets.h"
#include "tests/views/screens.h"
#include "ui/parts/sound_procss_bar.h"
#include "ui/screens/wrappers/top_bars.h"
#include "ui/top_persistent_hud.h"

using engine::Ref, engine::SceneObject, Orvale::IntroductoryScroll;

namespace {

// Ten items of 200 in a list that shows four.
class GuidedScroll : public Orvale::test::Screens {
protected:
    GuidedScroll() {
        std::string items, names;
        for (int i = 0; i < 10; ++i) {
            const std::string name = "Item" + std::to_string(i), comma = i ? "," : "";
            items += comma + R"({"name": ")" + name + R"(", "Box": {"size": [200, 100]}, "Image": {}})";
            names += comma + R"("List/Content/)" + name + '"';
        }
        // The content is 2000 wide and the view 800, so a scroll position of 1 stands for 1200
        // hidden units.
        screen = game.FromJson(
            R"({"Canvas": {}, "IntroductoryScroll": {"ScrollRectRef": "List", "ListItem": [)" + names +
            R"(], "speedScrollForward": 0.1, "speedScrollBack": 0.05},
            "children": [{"name": "List", "Box": {"size": [800, 100]}, "ScrollView": {"sideways": true, "upDown": false},
              "children": [{"name": "Content", "Box": {"anchor": "Left"}, "RowLayout": {}, "children": [)" +
            items + "]}]}]}");
        gui->ShowView<Orvale::Top_HUDView>();
        Frames(2);
        back = engine::FindObject("backBtn")->Get<engine::Button>();
    }
    void Frames(int count) {
        for (int i = 0; i < count; ++i) game.Frame();
    }

    Ref<SceneObject> screen;
    Ref<engine::Button> back;
    Ref<IntroductoryScroll> scroll() { return screen->Get<IntroductoryScroll>(); }
    Ref<engine::ScrollView> view() { return screen->Find<engine::ScrollView>("List"); }
};

TEST_F(GuidedScroll, GoesBackToTheFirstItem) {
    scroll()->SetScrollTutorial();
    EXPECT_FLOAT_EQ(view()->Scroll().x, 1);
    EXPECT_TRUE(scroll()->Moving);
    EXPECT_FALSE(back->IsInteractable());
    EXPECT_FALSE(view()->IsInteractable());
    Frames(10);
    EXPECT_NEAR(view()->Scroll().x, 0.5f, 0.01f);
    Frames(10);
    EXPECT_NEAR(view()->Scroll().x, 0, 0.001f);
    EXPECT_TRUE(view()->IsInteractable());
    // The list itself can be touched again after 20 frames, but Moving and the blocked back button
    // last until frame 30. Frame 29 is therefore checked before the last one.
    Frames(9);
    EXPECT_TRUE(scroll()->Moving);
    EXPECT_FALSE(back->IsInteractable());
    Frames(1);
    EXPECT_FALSE(scroll()->Moving);
    EXPECT_TRUE(back->IsInteractable());
}

TEST_F(GuidedScroll, ShowsAnItemInTheMiddleFirst) {
    scroll()->SetupAutoScrollHorizontal(4, true);
    Frames(10);
    // Item 4 has its centre at 4 * 200 + 100 = 900. Less half the view, 400, that leaves 500 of
    // the 1200 hidden units, about 0.417.
    EXPECT_NEAR(view()->Scroll().x, (4 * 200 + 100 - 400) / 1200.0f, 0.01f);
    EXPECT_TRUE(scroll()->Moving);
    Frames(20);
    EXPECT_NEAR(view()->Scroll().x, 0, 0.001f);
    // The ten items end at index 9, so 10 is refused with an exception.
    EXPECT_THROW(scroll()->SetupAutoScrollHorizontal(10, true), std::exception);
}

TEST_F(GuidedScroll, AClosedScreenLeavesEverythingUsable) {
    for (const int frames : {5, 25}) {  // on the way, and right after it
        scroll()->SetScrollTutorial();
        Frames(frames);
        EXPECT_FALSE(back->IsInteractable());
        screen->SetActive(false);
        EXPECT_TRUE(back->IsInteractable());
        EXPECT_FALSE(scroll()->Moving);
        // Opening the screen again must not resume the move that closing it broke off.
        screen->SetActive(true);
        Frames(15);
        EXPECT_TRUE(view()->IsInteractable());
        EXPECT_FALSE(scroll()->Moving);
    }
}

TEST(SliderSound, ClicksOnceForAMove) {
    engine::test::Game game;
    const auto slider = game.FromJson(R"({"Canvas": {}, "children": [{"name": "Slider",
        "Slider": {"change": "OnSliderChange"}, "SoundProcssBar": {}}]})")
                            ->GetBelow<engine::Slider>();
    const auto sounds = [] { return engine::FindAll<engine::SoundSource>().size(); };
    for (int i = 1; i <= 17; ++i) {
        slider->SetValue(static_cast<float>(i) / 40);
        game.Frame();
    }
    // The 17 changes, one per frame, are silent. The click comes within 0.05 s after the last one,
    // and no second follows.
    EXPECT_EQ(sounds(), 0u);
    game.Run(0.05f);
    EXPECT_EQ(sounds(), 1u);
    game.Run(1);
    EXPECT_EQ(sounds(), 1u);
}

}  // namespace
