#include <gmock/gmock.h>

#include <ranges>

#include "engine/input/screen.h"
#include "engine/render/paint_list.h"
#include "engine/test/game.h"
#include "engine/ui/screen_flaws.h"
#include "engine/ui/texts.h"
#include "engine/ui/widgets.h"

namespace formtest {

using engine::Ref, engine::SceneObject, engine::test::Game;

class Sheet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnTab(int number) { tabs.push_back(number); }
    void OnGo() { ++gone; }

    Ref<engine::Label> title, power;
    std::vector<Ref<engine::Image>> stars;
    engine::ListOf<engine::Button> rows;
    std::vector<int> tabs;
    int gone = 0;
};
DESCRIBE(Sheet, title, power, stars, rows, OnTab, OnGo)

bool isGerman = false;

class ScreenForm : public testing::Test {
protected:
    ScreenForm() {
        isGerman = false;
        engine::Screen::SetSize({1920, 1080});
        engine::Texts::SetSource([](int id) -> std::optional<std::string> {
            if (id == 1) return isGerman ? "Straße" : "Street";
            if (id == 2) return isGerman ? "{0:N0} Wellen" : "{0:N0} waves";
            return std::nullopt;
        });
    }
    ~ScreenForm() override { engine::Texts::SetSource(nullptr); }

    Ref<SceneObject> Show(const std::string& children) {
        const auto top = game.FromJson(R"({"Sheet": {}, "Canvas": {}, "children": [)" + children + "]}");
        game.Run(0.5f);
        return top;
    }
    static std::size_t PaintedCorners() {
        engine::Painter painter;
        painter.Begin(engine::Screen::Size());
        engine::Canvas::PaintAll(painter);
        return painter.Drawn().corners.size();
    }

    Game game;
};

TEST_F(ScreenForm, FieldsFindTheirWidgetsInsidePiecesOfTheKit) {
    const auto top = Show(R"({"use": "Popup", "title": "@title", "children": [
        {"name": "power", "use": "Amount", "text": "7"},
        {"name": "stars", "row": [{"use": "Icon"}, {"use": "Icon"}]},
        {"name": "rows", "use": "Button"},
        {"row": [{"use": "Button", "click": "Close"}, {"use": "Button Go", "click": "OnGo", "grow": 2}]}]})");
    Sheet& sheet = *top->Get<Sheet>();
    EXPECT_TRUE(sheet.title);
    EXPECT_EQ(sheet.power->Text(), "7");
    EXPECT_EQ(sheet.stars.size(), 2u);
    const auto widthOf = [](const char* name) {
        return engine::FindObject(name)->Get<engine::Box>()->Width();
    };
    EXPECT_FLOAT_EQ(widthOf("OnGo"), 2 * widthOf("Close"));

    const std::vector numbers{1, 2, 3};
    sheet.rows.Show(numbers | std::views::filter([](int n) { return n != 2; }),
                    [&](engine::Button& row, int n) { row.SetClick([&, n] { sheet.OnTab(n); }); });
    game.Play("tap panel/rows 2\ntap OnGo\ntap Close\nwait 0.5 seconds");
    EXPECT_EQ(sheet.tabs, std::vector{3});
    EXPECT_EQ(sheet.gone, 1);
    EXPECT_FALSE(sheet.title->IsActive());
}

TEST_F(ScreenForm, MistakesAreToldAtLoading) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"use": "Buton"})", "the kit has no \"Buton\""},
        {R"({"use": "Well", "captoin": 1})", "captoin"},
        {R"({"use": "Button Goo"})", "\"Goo\" is not a colour, place or style"},
        {R"({"Image": {"colour": "Mintt"}})", "is not a colour"},
        {R"({"use": "Button", "click": "OnGoo"})", "nothing can do \"OnGoo\""},
        {R"({"Label": "Value", "text": 3})", "there is no text 3"},
        {R"({"Image": {}, "text": "x"})", "has a field \"text\""},
        {R"({"name": "title", "Image": {}})", "Sheet.title: the object of this name has no Label"}};
    for (const auto& [child, error] : cases) {
        game.ExpectError(error);
        Show(child);
    }
}

TEST_F(ScreenForm, TextsFollowTheLanguageWhileTheScreenIsOpen) {
    Sheet& sheet = *Show(R"({"name": "title", "Label": "Value", "text": 1}, {"name": "power", "Label": {}})")
                        ->Get<Sheet>();
    sheet.power->SetTextId(2, 1200);
    game.Frame();
    EXPECT_EQ(sheet.power->Text(), "1,200 waves");
    const float width = sheet.power->Box().Width();
    isGerman = true;
    engine::Texts::Changed();
    game.Frame();
    EXPECT_GT(sheet.power->Box().Width(), width);
    EXPECT_EQ(sheet.title->Text(), "Straße");
    sheet.title->SetText("Mine");
    engine::Texts::Changed();
    EXPECT_EQ(sheet.title->Text(), "Mine");
}

TEST_F(ScreenForm, TheSweepFindsEachKindOfFlaw) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Label": "Caption Wrapped", "text": "Power ★ →"})", ""},
        {R"({"Label": "Body", "width": 300, "text": "Geschwindigkeitsbonus"})", ""},
        {R"({"Label": "Body", "width": 100, "text": "Geschwindigkeitsbonus"})", "does not fit"},
        {R"({"Label": {}, "text": "One"}, {"Label": {}, "text": "Two"})", "overlaps"},
        {R"({"Label": {}, "text": "\ue123"})", "no font has"},
        {R"({"Image": "Panel", "size": 400, "offset": [900, 0]})", "is off the screen"},
        {R"({"Button": {}, "size": 40})", "smaller than a fingertip"},
        {R"({"Button": {}, "size": 90}, {"Image": {}})", "is covered"},
        {R"({"Button": {}, "size": 90, "children": [{"offset": [0, 90], "Label": {}, "text": "Shop"}]})",
         "goes to nothing"},
        {R"({"Button": {}, "size": 90, "children": [{"offset": [0, 60], "Label": {}, "text": "Shop"}]},
            {"Button": {}, "size": 90, "offset": [0, 110]})",
         "goes to"}};
    for (const auto& [children, flaw] : cases) {
        const auto top = Show(children);
        if (*flaw)
            EXPECT_THAT(engine::FindScreenFlaws(*top), testing::ElementsAre(testing::HasSubstr(flaw)));
        else
            EXPECT_THAT(engine::FindScreenFlaws(*top), testing::IsEmpty());
        top->DestroyNow();
    }
}

TEST_F(ScreenForm, ClearShapesStillDrawTheirRimOrGradient) {
    for (const char* style : {"Frame", "Shade"}) {
        const auto top = Show(engine::Format(R"({{"Image": "{0}"}})", style));
        EXPECT_GT(PaintedCorners(), 0u) << style;
        top->DestroyNow();
    }
}

TEST_F(ScreenForm, SpacedCapitalsAndTagsInCapitalsTakeOnlyTheRoomOfTheirLetters) {
    const auto sizeOf = [&](const char* text) {
        const auto top = Show(engine::Format(R"({{"Label": "Caption Wrapped", "text": "{0}"}})", text));
        return top->GetBelow<engine::Label>()->Box().Size();
    };
    EXPECT_EQ(sizeOf("Power").y, sizeOf("P").y);
    EXPECT_EQ(sizeOf("Straße"), sizeOf("STRASSE"));
    EXPECT_EQ(sizeOf("<COLOR=#66fb13>100</COLOR>"), sizeOf("100"));
}

TEST_F(ScreenForm, AButtonLooksAsItsGroupLetsItBeUsed) {
    const auto coloursOf = [&](const char* children) {
        const auto top = Show(children);
        engine::Painter painter;
        painter.Begin(engine::Screen::Size());
        engine::Canvas::PaintAll(painter);
        std::vector<std::uint32_t> colours;
        for (const auto& corner : painter.Drawn().corners) colours.push_back(corner.colour);
        top->DestroyNow();
        return colours;
    };
    const auto inGroup =
        coloursOf(R"({"CanvasGroup": {"interactable": false}, "row": [{"use": "Button Go", "width": 300}]})");
    EXPECT_EQ(inGroup, coloursOf(R"({"use": "Button Go", "width": 300, "Button": {"interactable": false}})"));
    EXPECT_NE(inGroup, coloursOf(R"({"use": "Button Go", "width": 300})"));
}

TEST_F(ScreenForm, ASizeBesideAPieceTakesThePlaceOfItsOwn) {
    const auto sizeOf = [&](const char* child) {
        return Show(child)->GetBelow<engine::Button>()->Box().Size();
    };
    EXPECT_EQ(sizeOf(R"({"use": "Button", "size": 72})"), engine::Vec2(72, 72));
    EXPECT_EQ(sizeOf(R"({"use": "Button", "anchor": "Fill"})"), engine::Vec2(1920, 1080));
}

TEST_F(ScreenForm, AClosedPopupIsGoneAtOnceAndItsPictureFades) {
    const auto top = Show(R"({"use": "Popup", "title": "Hello"})");
    engine::Painter painter;
    const auto paint = [&] {
        painter.Begin(engine::Screen::Size());
        engine::Canvas::PaintAll(painter);
        return painter.Mark();
    };
    const int whole = paint();
    top->DestroyNow();
    game.Frame();
    EXPECT_EQ(paint(), whole);
    game.Run(0.3f);
    EXPECT_EQ(paint(), 0);
}

TEST_F(ScreenForm, OnlyTheTabThatGoesOnCallsItsHandler) {
    const auto top = Show(R"({"use": "Tabs", "width": 600, "children": [
        {"use": "Tab", "on": true, "change": {"call": "OnTab", "with": 0}},
        {"name": "B", "use": "Tab", "change": {"call": "OnTab", "with": 1}}]})");
    game.Play("tap B");
    EXPECT_EQ(top->Get<Sheet>()->tabs, std::vector{1});
}

TEST_F(ScreenForm, APagerComesToRestOnAPage) {
    const auto top =
        Show(R"({"size": [900, 400], "ScrollView": {"sideways": true, "upDown": false, "pages": true},
        "children": [{"anchor": "FillLeft", "gap": 0, "row": [{"width": 900}, {"name": "Second", "width": 900}, {"width": 900}]}]})");
    const auto pager = top->GetBelow<engine::ScrollView>();
    game.Play("drag 0.6 0.5 0.55 0.5 1\nwait 1 seconds");
    EXPECT_EQ(pager->Page(), 0) << "a short, slow drag goes back";
    game.Play("drag 0.6 0.5 0.45 0.5 0.1\nwait 1 seconds");
    EXPECT_EQ(pager->Page(), 1);
    EXPECT_NEAR(engine::FindObject("Second")->Get<engine::Box>()->AreaOnScreen().Centre().x, 960, 1);
}

TEST_F(ScreenForm, ACutOutLetsOnlyItsHoleBeTouched) {
    const auto top = Show(R"({"name": "Go", "Button": {}, "size": 90, "click": "OnGo"},
        {"Button": {}, "size": 90, "offset": [480, 0], "click": "OnGo"}, {"anchor": "Fill", "CutOut": {"hole": "../Go"}})");
    game.Play("tap 0.75 0.5\ntap Go");
    EXPECT_EQ(top->Get<Sheet>()->gone, 1);
}

TEST_F(ScreenForm, ACountingLabelRunsUpInItsOwnPattern) {
    const auto label =
        Show(R"({"name": "power", "Label": "Value Counting", "text": "+1,200 XP"})")->Get<Sheet>()->power;
    const auto shown = [&] {
        PaintedCorners();
        std::string text;
        for (const auto& letter : label->PaintedLetters().Letters()) text += static_cast<char>(letter.sign);
        return text;
    };
    EXPECT_EQ(shown(), "+0 XP\n");
    game.Run(1);
    EXPECT_EQ(shown(), "+1,200 XP\n");
}

}  // namespace formtest
