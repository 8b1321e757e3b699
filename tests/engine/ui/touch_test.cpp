/*
 * Builds small screens of widgets from JSON, feeds them touches, wheel turns and keys through
 * Input or scripts through Game::Play, and checks which handlers were called and where lists
 * stand. The handlers belong to a Listener on the canvas, which writes each call into the shared
 * string `heard`; ShowWidgets and TapAt empty it first. Input is handed over between frames, so a
 * test gives its touches, runs frames and only then looks. Places are pixels of a 1920 by 1080
 * screen, with y pointing up.
 */
#include "engine/input/screen.h"
#include "engine/test/game.h"
#include "engine/text/text.h"
#include "engine/ui/widgets.h"

using engine::Button, engine::Input, engine::Ref, engine::SceneObject, engine::Vec2;
using engine::test::Game;

namespace {

// Each call adds a word and a space, so one comparison checks which calls came, how often and in
// what order.
std::string heard;

// Notes down which of its operations widgets call.
class Listener : public engine::Component {
    DESCRIBED(Component)
public:
    void OnClick() { heard += "click "; }
    void OnTab(int tab) { heard += "tab" + std::to_string(tab) + " "; }
    void OnSwitch(bool on) { heard += on ? "on " : "off "; }
    void OnSlide(float value) { heard += engine::ToText(value, "0.##") + " "; }
    void OnText(const std::string& text) { heard += text + " "; }
};
DESCRIBE(Listener, OnClick, OnTab, OnSwitch, OnSlide, OnText)

Ref<SceneObject> ShowWidgets(Game& game, std::string_view children) {
    heard.clear();
    engine::Screen::SetSize({1920, 1080});
    const auto top =
        game.FromJson(R"({"Canvas": {}, "Listener": {}, "children": [)" + std::string(children) + "]}");
    game.Frame();
    return top;
}

// Press and release both come before the next frame, as in the shortest of taps. Two frames then
// run, so a release that is dealt with a frame after its press still counts.
std::string TapAt(Game& game, Vec2 place) {
    heard.clear();
    Input::Press(0, place);
    Input::Release(0);
    game.Frame();
    game.Frame();
    return heard;
}

constexpr Vec2 kMiddle{960, 540};

}  // namespace

TEST(Touches, GoToWhatLiesInFront) {
    struct Case {
        const char* covers;  // the middle of the button
        const char* expected;
    };
    // `covers` is a later sibling of the button and so lies in front: "click " means that the
    // touch went through, "" that it did not. Both masked images of 900 reach the middle; the
    // first mask spans -5 to 5 around it and leaves the image there, the second spans -55 to -45
    // and cuts it off. The turned box becomes 900 wide and 20 high, from -250 to 650 across, and
    // so covers the middle, which it would miss upright.
    const Case cases[] = {
        {R"({"Image": {}})", ""},
        {R"({"Image": {"colour": "#00000000"}})", ""},
        {R"({"Image": {"isSolid": false}})", "click "},
        {R"({"Label": {"text": "Words take no touches"}})", "click "},
        {R"({"active": false, "Image": {}})", "click "},
        {R"({"Image": {}, "CanvasGroup": {"blocksTouches": false}})", "click "},
        {R"({"Image": {}, "CanvasGroup": {"alpha": 0}})", ""},
        {R"({"Image": {}, "Canvas": {"ownOrder": true, "order": -1}})", "click "},
        {R"({"Button": {"click": {"call": "OnTab", "with": 2}}})", "tab2 "},
        {R"({"Button": {"click": "OnTab", "interactable": false}})", ""},
        {R"({"CanvasGroup": {"interactable": false}, "children": [{"Button": {"click": "OnClick"}}]})", ""},
        {R"({"Box": {"size": 10}, "Mask": {}, "children": [{"Box": {"size": 900, "offset": [0, 440]},
             "Image": {}}]})",
         ""},
        {R"({"Box": {"size": 10, "offset": [0, -50]}, "Mask": {}, "children": [{"Box": {"size": 900},
             "Image": {}}]})",
         "click "},
        {R"({"turn": [0, 0, 90], "Box": {"size": [20, 900], "offset": [200, 0]}, "Image": {}})", ""},
    };
    for (const Case& one : cases) {
        Game game;
        ShowWidgets(game, R"({"Box": {"size": [300, 100]}, "Button": {"click": "OnClick"}}, )" +
                              std::string(one.covers));
        EXPECT_EQ(TapAt(game, kMiddle), one.expected) << one.covers;
    }
}

TEST(Touches, CanvasesLieInTheirOrder) {
    Game game;
    const auto front = ShowWidgets(game, R"({"Button": {"click": {"call": "OnTab", "with": 1}}})");
    // Neither canvas sets an order, so the later one lies in front until the first is raised to 1.
    const auto back = ShowWidgets(game, R"({"Button": {"click": {"call": "OnTab", "with": 2}}})");
    EXPECT_EQ(TapAt(game, kMiddle), "tab2 ");
    front->Get<engine::Canvas>()->SetOrder(1);
    EXPECT_EQ(TapAt(game, kMiddle), "tab1 ");
}

TEST(Touches, AButtonIsTappedWhereItWasPressed) {
    Game game;
    ShowWidgets(game, R"({"Box": {"size": [300, 100]}, "Button": {"click": "OnClick"}})");
    Input::Press(0, kMiddle);
    game.Frame();
    // This is 360 above the middle, and the button reaches up by 50. The frame that follows lets
    // it see the finger leave, so coming back before the release makes no tap.
    Input::Move(0, {960, 900});
    game.Frame();
    Input::Move(0, kMiddle);
    Input::Release(0);
    game.Frame();
    EXPECT_EQ(heard, "");
    EXPECT_EQ(TapAt(game, kMiddle), "click ");
    EXPECT_EQ(TapAt(game, {960, 600}), "");

    Input::Press(0, {960, 900});  // and on the button before the frame is over
    Input::Move(0, kMiddle);
    Input::Release(0);
    game.Frame();
    game.Frame();
    EXPECT_EQ(heard, "");
}

TEST(Touches, AnAreaHearsOfTheWholeWay) {
    Game game;
    const auto top = ShowWidgets(game, R"({"Box": {"size": 100}, "TouchArea": {}})");
    Vec2 way;
    top->GetBelow<engine::TouchArea>()->dragged.Add([&](const engine::Touch& touch) { way += touch.moved; });
    Input::Press(0, kMiddle);
    // A small step comes before a long one that leaves the box. Together they must still give the
    // whole way from the press, so the first 8 may not get lost.
    Input::Move(0, kMiddle + Vec2{8, 0});
    game.Frame();
    Input::Move(0, kMiddle + Vec2{200, 30});
    game.Frame();
    EXPECT_EQ(way, (Vec2{200, 30}));
}

TEST(Touches, OfTheWorldAreThoseThatNoWidgetTook) {
    Game game;
    ShowWidgets(game, R"({"Box": {"size": 100}, "Image": {}})");
    Input::Press(0, kMiddle);
    Input::Press(1, {10, 10});
    game.Frame();
    ASSERT_EQ(Input::WorldTouches().size(), 1u);
    EXPECT_EQ(Input::WorldTouches()[0].finger, 1);
}

TEST(Touches, ADraggedListScrollsAndTapsNothing) {
    Game game;
    const auto top = ShowWidgets(game, R"({"Box": {"size": [400, 300]}, "ScrollView": {}, "children": [
        {"name": "Content", "Box": {"anchor": "FillTop"}, "ColumnLayout": {}, "children": [
            {"name": "First", "Box": {"size": ["content", 300]}, "Button": {"click": "OnClick"}},
            {"name": "Last", "Box": {"size": ["content", 300]}, "Button": {"click": "OnClick"}}]}]})");
    const Ref<engine::ScrollView> list = top->GetBelow<engine::ScrollView>();
    // Scroll y is 1 at the top and 0 at the bottom. Two buttons of 300 in a window of 300 leave
    // 300 pixels to travel.
    EXPECT_EQ(list->Scroll().y, 1);
    // Places are fractions of the screen: up by 0.1 is 108 pixels, 0.36 of the travel, which
    // brings y to about 0.64.
    game.Play("drag 0.5 0.5 0.5 0.6 0.2");
    EXPECT_EQ(heard, "");
    EXPECT_LT(list->Scroll().y, 0.8f);

    game.Play("drag 0.5 0.5 0.5 0.1 0.1\nwait 2 seconds");  // beyond its end it comes back
    EXPECT_FLOAT_EQ(list->Scroll().y, 1);
    game.Play("drag 0.5 0.5 0.5 0.55 0.1");
    const float gliding = list->Scroll().y;
    game.Run(0.05f);
    EXPECT_LT(list->Scroll().y, gliding);
    Input::Press(0, kMiddle);
    game.Frame();
    const float held = list->Scroll().y;
    game.Run(0.2f);
    EXPECT_EQ(list->Scroll().y, held) << "a finger stops it, also on a button";
    Input::Release(0);
    game.Frame();

    heard.clear();
    game.Play("tap Last");  // a script scrolls to it
    EXPECT_EQ(heard, "click ");
    EXPECT_EQ(list->Scroll().y, 0);
}

TEST(Touches, AListKnowsTheWayToACellWhileItsScreenGrowsFromNothing) {
    Game game;
    const auto top = ShowWidgets(game, R"({"name": "Screen", "Box": {"anchor": "Fill"}, "children": [
        {"Box": {"size": [400, 300]}, "ScrollView": {}, "children": [
            {"name": "Content", "Box": {"anchor": "FillTop"}, "ColumnLayout": {}, "children": [
                {"Box": {"size": ["content", 500]}}, {"name": "Cell", "Box": {"size": ["content", 100]}},
                {"Box": {"size": ["content", 500]}}]}]}]})");
    const Ref<engine::ScrollView> list = top->GetBelow<engine::ScrollView>();
    const engine::Box& cell = *list->Find<engine::Box>("Content/Cell");
    // The content is 500 + 100 + 500 = 1100 high and the cell's middle lies at 550, so it is
    // centred at 0.5. At size 0 all places on the screen fall together, so the answer has to come
    // from the unscaled layout.
    for (const float size : {1.0f, 0.3f, 0.0f}) {
        top->Find("Screen")->SetLocalScale({size, size, size});
        cell.Object().SetLocalScale({size, size, size});
        EXPECT_FLOAT_EQ(list->ScrollFor(cell).y, 0.5f) << size;
    }
}

TEST(Touches, TheWheelLeadsOnwardInEachSortOfList) {
    struct Case {
        const char* outer;
        const char* inner;
        Vec2 turned;
        Vec2 expected;  // how far the outer and the inner list get on, from 0 to 1
    };
    const char* const page = R"("ScrollView": {})";
    const char* const sideways = R"("ScrollView": { "sideways": true, "upDown": false })";
    const char* const pages = R"("ScrollView": { "sideways": true, "upDown": false, "pages": true })";
    const char* const map = R"("ScrollView": { "sideways": true })";
    const char* const none = R"("Image": {})";
    const Vec2 down{0, -99}, right{99, 0};
    // Where both lists go the way of the turn, the inner one gets it. A list that only goes
    // sideways also follows a wheel turned down, unless an outer list goes up and down: {page,
    // sideways, down} moves the outer, {sideways, sideways, down} the inner.
    const Case cases[] = {
        {none, page, down, {0, 1}},      {none, page, right, {0, 0}},    {none, sideways, down, {0, 1}},
        {none, sideways, right, {0, 1}}, {none, pages, down, {0, 1}},    {none, pages, right, {0, 1}},
        {none, map, down, {0, 1}},       {none, map, right, {0, 1}},     {page, sideways, down, {1, 0}},
        {page, sideways, right, {0, 1}}, {page, pages, down, {1, 0}},    {page, page, down, {0, 1}},
        {sideways, page, right, {1, 0}}, {sideways, page, down, {0, 1}}, {sideways, sideways, down, {0, 1}},
    };
    // A window of 400 onto 800, with `first` at its upper left and another child at its lower right.
    const auto list = [](const char* name, const char* widget, const std::string& first) {
        std::string text =
            R"({"name": "NAME", WIDGET, "Box": {"size": 400, "anchor": "TopLeft", "pivot": [0, 1]},
            "children": [{"name": "Content", "Box": {"size": 800, "anchor": "TopLeft", "pivot": [0, 1]},
                "children": [FIRST, {"Box": {"size": 400, "anchor": "BottomRight", "pivot": [1, 0]}, "Image": {}}]}]})";
        text = engine::Replace(engine::Replace(text, "NAME", name), "WIDGET", widget);
        return engine::Replace(text, "FIRST", first);
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(std::string(one.outer) + " around " + one.inner +
                     (one.turned == down ? " down" : " right"));
        Game game;
        const std::string child =
            R"({"Box": {"size": 400, "anchor": "TopLeft", "pivot": [0, 1]}, "Image": {}})";
        const auto top = ShowWidgets(game, list("Outer", one.outer, list("Inner", one.inner, child)));
        // A list starts at x 0 and y 1, so the larger of x and 1 - y tells how far it has got
        // either way: at y 0 it gives 1.
        const auto progress = [&](std::string_view path) {
            const Ref<engine::ScrollView> view = top->Find(path)->Get<engine::ScrollView>();
            return view ? std::max(view->Scroll().x, 1 - view->Scroll().y) : 0;
        };
        const auto turn = [&](Vec2 by) {
            Input::Move(0, {200, 880});
            Input::TurnWheel(by);
            game.Run(1);
            return Vec2{progress("Outer"), progress("Outer/Content/Inner")};
        };
        EXPECT_EQ(turn(one.turned), one.expected);
        // An outer list that moved has carried the inner one out from under the pointer, and must
        // still take the turn back.
        EXPECT_EQ(turn(Vec2{} - one.turned), Vec2{}) << "and back";
    }
}

TEST(Widgets, TellWhatWasSet) {
    Game game;
    const auto top = ShowWidgets(game, R"(
        {"name": "Slider", "Box": {"size": [248, 60]}, "Slider": {"most": 10, "whole": true, "change": "OnSlide"}},
        {"name": "Name", "Box": {"size": [300, 80], "offset": [0, 200]},
         "TextField": {"longest": 5, "submit": "OnText"}})");
    // The drag goes 768 to the right, far past the slider's end at 124. The values between 5 and
    // 10 hang on the frames, so only the first and last are checked.
    game.Play("drag 0.5 0.5 0.9 0.5 0.1");
    EXPECT_TRUE(heard.starts_with("5 ")) << heard;
    EXPECT_TRUE(heard.ends_with(" 10 ")) << heard;
    EXPECT_EQ(top->GetBelow<engine::Slider>()->Value(), 10);

    heard.clear();
    Input::Type("lost");
    game.Play("tap Name");
    // These five characters, though six bytes in UTF-8, fill the field, so "yz" finds no room.
    // Backspace takes the x, and "Zoë " with the Listener's own space ends in two spaces.
    Input::Type("Zoë x");
    Input::Type("yz");
    game.Frame();
    Input::PressKey("Backspace");
    game.Frame();
    Input::PressKey("Return");
    game.Frame();
    EXPECT_EQ(heard, "Zoë  ");
    EXPECT_FALSE(top->GetBelow<engine::TextField>()->IsSelected());
}

TEST(Widgets, OneToggleOfAGroupIsOn) {
    Game game;
    const auto top =
        ShowWidgets(game, R"({"name": "Tabs", "Box": {"size": [900, 100]}, "RowLayout": {}, "children": [
        {"name": "A", "Toggle": {"text": "A", "isOn": true, "group": ".."}},
        {"name": "B", "Toggle": {"text": "B", "group": "..", "change": "OnSwitch"}}]})");
    const auto a = top->Find<engine::Toggle>("Tabs/A"), b = top->Find<engine::Toggle>("Tabs/B");
    // The second tap must neither switch B off nor call its handler again, hence a single "on ".
    game.Play("tap B\ntap B");
    EXPECT_FALSE(a->IsOn());
    EXPECT_TRUE(b->IsOn());
    EXPECT_EQ(heard, "on ");

    top->Find("Tabs")->SetActive(false);
    a->SetOn(true);
    EXPECT_FALSE(b->IsOn()) << "also while nobody sees them";
}

TEST(Widgets, AHandlerMayTakeItsButtonAway) {
    Game game;
    const auto top = ShowWidgets(game, R"({"name": "It", "Button": {"click": "OnClick"}})");
    const Ref<Button> button = top->Find<Button>("It");
    // The object is gone before its handler returns, so whoever called it may not use the button
    // afterwards.
    button->SetClick([button] { button->Object().DestroyNow(); });
    game.Play("tap It");
    EXPECT_FALSE(button);
}
