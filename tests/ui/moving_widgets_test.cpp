// The small components that move, colour and write the widgets of a screen.
#include "engine/test/game.h"
#include "engine/ui/widgets.h"
#include "game/game_hub.h"
#include "ui/parts/texts/text_typer.h"
#include "ui/parts/tongle_button.h"
#include "unused/ui/parts/d_touch_action.h"
#include "unused/ui/parts/motion/tween_loop_delay.h"
#include "unused/ui/parts/texts/text_change_effect.h"
#include "unused/ui/parts/texts/tween_text_matrix.h"
#include "unused/ui/parts/ui_check_box.h"

namespace Orvale {
namespace {

using engine::Ref, engine::SceneObject, engine::test::Game;

// The components are pasted into the JSON object after its name, so one string can carry several
// of them, separated by commas, and a "children" list as well.
Ref<SceneObject> WidgetWith(Game& game, const std::string& components) {
    return game.FromJson(R"({"Canvas": {}, "children": [{"name": "Thing", )" + components + "}]}")
        ->Find("Thing");
}
std::string TextOf(const Ref<SceneObject>& widget) { return widget->Get<engine::Label>()->Text(); }

TEST(MovingWidgets, AreWhereTheirTimesSay) {
    using Measure = float (*)(SceneObject&);
    const Measure scale = [](SceneObject& it) { return it.LocalScale().x; };
    const Measure offset = [](SceneObject& it) { return it.Get<engine::Box>()->Offset().x; };
    const Measure place = [](SceneObject& it) { return it.Find("Line")->LocalPosition().x; };
    const Measure red = [](SceneObject& it) { return it.Get<engine::Image>()->Colour().r; };
    // Degrees are divided by 100 to fit the tolerance of 0.06 that the cases share: an expected
    // 0.5 means 50 degrees, give or take 6.
    const Measure turn = [](SceneObject& it) { return it.LocalTurn().EulerAngles().z / 100; };
    const std::string grows = R"("MyTweenScale": {"From": [0, 0, 0], "To": [1, 1, 1], )";
    const std::string fades = R"("TweenColorHelper": {"from": "#000000", "to": "#FF0000")";
    // Times count from the start of the game. With a Delay of 0.5 the widget still has its own
    // scale of 1 at 0.4 s, not the From of 0, and at 1 s it is halfway through a run of one
    // second. In the PingPong of 2 s, 3.5 s is 1.5 s into the way back, which leaves 0.25.
    // ShinyLineEffect moves for 1 s and rests for its _interval of 2, so 3.25 s is a quarter into
    // the next run.
    const struct {
        std::string components;
        Measure measure;
        std::vector<std::pair<float, float>> valuesAtSeconds;
    } cases[] = {
        {grows + R"("Delay": 0.5})", scale, {{0.4f, 1}, {1, 0.5f}, {3, 1}}},
        {grows + R"("Duration": 2, "playType": "PingPong"})", scale, {{1.5f, 0.75f}, {3.5f, 0.25f}}},
        {grows + R"("playType": "Loop"})", scale, {{1.25f, 0.25f}}},
        {grows + R"("Delay": 0.5}, "TweenLoopDelay": {"tween": "."})",
         scale,
         {{1.9f, 1}, {2.8f, 0.25f}, {3.8f, 0.25f}}},
        {R"("MyTweenAnchoredPosition": {"Rect": ".", "To": [1, 0]})", offset, {{0.5f, 0.5f}}},
        {R"("MyTweenColor": {"Graphic": ".", "From": "#000000", "To": "#FF0000"})", red, {{0.5f, 0.5f}}},
        {fades + "}", red, {{0.5f, 0.5f}, {1.75f, 1}}},
        {fades + R"(, "hasLoop": true, "loopType": "Yoyo"})", red, {{1.75f, 0.25f}}},
        {R"("ShinyLineEffect": {"_line": ".", "_endAnchorPos": [1, 0], "_interval": 2})",
         offset,
         {{0.5f, 0.5f}, {2, 1}, {3.25f, 0.25f}}},
        {R"("ShinyLineEffect3D": {"_line": "Line", "_endlocalPosition": [1, 0, 0], "_delayStart": 0.7},
            "children": [{"name": "Line"}])",
         place,
         {{0.5f, 0.5f}, {1.5f, 1}}},
        {R"("SyncedPingPongScaleAnim": {"duration": 1, "end": 2})", scale, {{0.25f, 1.25f}, {1.25f, 1.75f}}},
        {R"("RotateIcon": {"rotateDir": 2})", turn, {{0.5f, 0.5f}}},
    };
    for (const auto& [components, measure, valuesAtSeconds] : cases) {
        Game game;
        const auto widget = WidgetWith(game, R"("Box": {}, "Image": {}, )" + components);
        for (float now = 0; const auto& [seconds, value] : valuesAtSeconds) {
            // std::exchange stores the new time and hands back the previous one, so Run gets the
            // difference: 0.4, 1 and 3 become steps of 0.4, 0.6 and 2. The times of a case must
            // therefore rise.
            game.Run(seconds - std::exchange(now, seconds));
            EXPECT_NEAR(measure(*widget), value, 0.06f) << components << " at " << seconds;
        }
    }
}

TEST(MovingWidgets, ATweenThatChangesNothingTellsItsEnd) {
    Game game;
    int ends = 0;
    // This tween has no value to show, so its finished event is what callers wait for. It is due
    // at 0.5 s: the check at 0.4 s finds no call, the one at 1.4 s exactly one.
    TweenCallFunction::Begin(*SceneObject::Create("Timer"), 0.5f)->finished.Add([&] { ++ends; });
    game.Run(0.4f);
    EXPECT_EQ(ends, 0);
    game.Run(1);
    EXPECT_EQ(ends, 1);
}

TEST(MovingTexts, AreRevealedBehindATail) {
    Game game;
    const auto widget = WidgetWith(game, R"("Label": {}, "TweenTextMatrix": {"numTextEff": 0})");
    TweenTextMatrix& effect = *widget->Get<TweenTextMatrix>();
    int ends = 0;
    effect.OnComplete = [&] { ++ends; };
    effect.PlayEffText("broken off");
    // The second call replaces the first text before a frame has run. The text that was broken off
    // reports no end, which is why ends is 1 below and not 2.
    effect.PlayEffText("Öde");
    // One letter comes per frame, counted in characters and not in bytes: Ö takes two bytes in
    // UTF-8 but appears whole.
    for (const char* shown : {"Ö_", "Öd_", "Öde"}) {
        game.Frame();
        EXPECT_EQ(TextOf(widget), shown);
    }
    EXPECT_EQ(ends, 1);
    effect.PlayEffText("");
    game.Run(0.1f);
    EXPECT_EQ(ends, 2) << "nobody may wait for ever for an empty text";
}

TEST(MovingTexts, AreTypedButNotInThePause) {
    Game game;
    const auto widget = WidgetWith(game, R"("Label": {"text": "old"}, "TextTyper": {})");
    // Ten letters a second give three in 0.3 s. The second that runs at time scale 0 adds none,
    // and the rest follows once the scale is 1 again.
    widget->Get<TextTyper>()->StartTyper("Größe", 10);
    game.Run(0.3f);
    engine::Time::SetScale(0);
    game.Run(1);
    EXPECT_EQ(TextOf(widget), "Grö");
    engine::Time::SetScale(1);
    game.Run(1);
    EXPECT_EQ(TextOf(widget), "Größe");
}

TEST(MovingTexts, FlipOnceToTheLastText) {
    Game game;
    const auto widget = WidgetWith(game, R"("Label": {"text": "1"}, "TextChangeEffect": {"targetOB": "."})");
    // Both texts arrive before a frame has run. The label keeps the old text while it begins to
    // turn, and the flip ends on the later one.
    for (const char* text : {"2", "3"}) widget->Get<TextChangeEffect>()->SetText(text);
    game.Run(0.05f);
    EXPECT_EQ(TextOf(widget), "1");
    EXPECT_GT(Angle(widget->LocalTurn(), {}), 10);
    game.Run(0.3f);
    EXPECT_EQ(TextOf(widget), "3");
    // A text that is already shown starts no flip, so the widget stays unturned.
    widget->Get<TextChangeEffect>()->SetText("3");
    game.Run(0.05f);
    EXPECT_LT(Angle(widget->LocalTurn(), {}), 0.1f);
}

TEST(MovingTexts, DotsComeAndBeginAgain) {
    Game game;
    const auto widget = WidgetWith(game, R"("Label": {"text": "Loading"}, "TextAnim": {})");
    std::vector<std::string> seen;
    // The limit of 100 frames ends the loop even if the dots stop changing. A text is recorded
    // when it differs from the one before, so frames that repeat it add nothing.
    for (int frame = 0; frame < 100 && seen.size() < 5; ++frame) {
        game.Frame();
        if (TextOf(widget) != (seen.empty() ? "Loading" : seen.back())) seen.push_back(TextOf(widget));
    }
    EXPECT_EQ(seen, (std::vector<std::string>{"Loading .", "Loading ..", "Loading ...", "Loading ....",
                                              "Loading ."}));
}

TEST(Toggles, ShowTheirState) {
    Game game;
    const auto widget = WidgetWith(game, R"("UICheckBox": {"CheckSprite": "Tick"},
        "TongleButton": {"normalMode": "Grey", "hilightMode": "Bright"},
        "children": [{"name": "Tick"}, {"name": "Grey"}, {"name": "Bright"}])");
    game.Frame();
    EXPECT_FALSE(widget->Find("Tick")->IsActive());
    widget->Get<UICheckBox>()->OnClick();
    EXPECT_TRUE(widget->Find("Tick")->IsActive());

    TongleButton& star = *widget->Get<TongleButton>();
    // A picture is put out of sight by a quarter turn, which leaves it edge-on. Tongle turns Grey
    // away; OnUpdateHighligh(false) turns Bright away but leaves the mode as it was, so the
    // picture and the mode can differ.
    star.Tongle();
    EXPECT_NEAR(Angle(widget->Find("Grey")->LocalTurn(), {}), 90, 0.1f);
    star.OnUpdateHighligh(false);
    EXPECT_NEAR(Angle(widget->Find("Bright")->LocalTurn(), {}), 90, 0.1f);
    EXPECT_TRUE(star.IsHilightMode());
}

TEST(TouchCatcher, HidesAndCallsTheLatestAction) {
    Game game;
    const auto widget = WidgetWith(game, R"("Label": {}, "DTouchAction": {"txt": "."})");
    DTouchAction& catcher = *widget->Get<DTouchAction>();
    game.Frame();
    EXPECT_FALSE(widget->IsActive());
    std::string called;
    catcher.Show("First", [&] { called += "first"; });
    // A second Show replaces the action as well as the text, so the touch runs one action and then
    // hides the widget.
    catcher.Show("Touch", [&] { called += "second"; });
    EXPECT_EQ(TextOf(widget), "Touch");
    catcher.OnTouch();
    EXPECT_EQ(called, "second");
    EXPECT_FALSE(widget->IsActive());
}

}  // namespace
}  // namespace Orvale
