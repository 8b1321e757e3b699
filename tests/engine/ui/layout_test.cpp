#include "engine/input/screen.h"
#include "engine/test/game.h"
#include "engine/ui/widgets.h"

using engine::Box, engine::Canvas, engine::Rect, engine::Ref, engine::SceneObject, engine::Vec2;
using engine::test::Game;

namespace {

// In pixels of the screen.
std::string AreaOf(const Ref<SceneObject>& top, std::string_view path = ".") {
    const Rect area = top->Find<Box>(path)->AreaOnScreen();
    return engine::Format("{0:0} {1:0} {2:0} {3:0}", area.x, area.y, area.width, area.height);
}

Ref<SceneObject> Show(Game& game, std::string_view children) {
    const auto top = game.FromJson(R"({"Canvas": {}, "children": [)" + std::string(children) + "]}");
    Canvas::LayoutNow();
    return top;
}

}  // namespace

TEST(Layout, BoxesHoldOnToTheirParent) {
    struct Case {
        const char* box;
        const char* area;
    };
    const Case cases[] = {
        {R"({"size": [100, 50]})", "910 515 100 50"},
        {R"({"anchor": "TopRight", "offset": [-24, -24], "size": [320, 80]})", "1576 976 320 80"},
        {R"({"anchor": "Fill", "margin": [10, 20, 30, 40]})", "10 20 1880 1020"},
        {R"({"anchor": "FillTop", "size": ["content", 100]})", "0 980 1920 100"},
        {R"({"anchor": "FillBottom", "size": [-200, 60]})", "100 0 1720 60"},
        {R"({"anchor": [0.25, 0.5], "pivot": [0, 0], "size": 10})", "480 540 10 10"},
        {R"({"anchor": [0, 0, 0.5, 1], "size": 0})", "0 0 960 1080"},
    };
    Game game;
    engine::Screen::SetSize({1920, 1080});
    for (const Case& one : cases)
        EXPECT_EQ(AreaOf(Show(game, R"({"name": "It", "Box": )" + std::string(one.box) + "}"), "It"),
                  one.area)
            << one.box;
}

TEST(Layout, OtherScreensShowAtLeastTheReferenceSize) {
    Game game;
    const auto top = Show(game, R"({"name": "It", "Box": {"anchor": "TopLeft", "size": 90}})");
    engine::Screen::SetSize({1280, 720});
    game.Frame();
    EXPECT_EQ(AreaOf(top, "It"), "0 660 60 60");
    engine::Screen::SetSize({1280, 1440});
    game.Frame();
    EXPECT_EQ(AreaOf(top, "It"), "0 1380 60 60");
    EXPECT_EQ(top->Get<Box>()->Height(), 2160);
}

TEST(Layout, GroupsPlaceTheirMembers) {
    Game game;
    engine::Screen::SetSize({1920, 1080});
    const auto top = Show(game, R"({
        "name": "Column", "Box": {"anchor": "TopLeft", "size": [600, "content"]},
        "ColumnLayout": {"padding": 10, "gap": 20},
        "children": [
            {"name": "Row", "RowLayout": {"gap": 5}, "children": [
                {"name": "A", "Box": {"size": [100, 40]}},
                {"name": "B", "Box": {"size": [0, 60], "grow": 1}},
                {"name": "Hidden", "active": false, "Box": {"size": 500}},
                {"name": "C", "Box": {"size": [50, "content"], "grow": 3}}]},
            {"name": "Grid", "GridLayout": {"cell": [200, 100], "gap": [10, 10]},
             "children": [{"name": "1"}, {"name": "2"}, {"name": "3"}]},
            {"name": "Free", "Box": {"inLayout": false, "anchor": "BottomRight", "size": 30}}]})");
    EXPECT_EQ(AreaOf(top, "Column"), "0 770 600 310");
    EXPECT_EQ(AreaOf(top, "Column/Row"), "10 1010 580 60");
    EXPECT_EQ(AreaOf(top, "Column/Row/A"), "10 1030 100 40");
    EXPECT_EQ(AreaOf(top, "Column/Row/B"), "115 1010 105 60");
    EXPECT_EQ(AreaOf(top, "Column/Row/C"), "225 1010 365 60");
    EXPECT_EQ(AreaOf(top, "Column/Grid/2"), "220 890 200 100");
    EXPECT_EQ(AreaOf(top, "Column/Grid/3"), "10 780 200 100");
    EXPECT_EQ(AreaOf(top, "Column/Free"), "570 770 30 30");

    // Code that has to know sees the change at once.
    top->Find("Column/Row/B")->SetActive(false);
    Canvas::LayoutNow();
    EXPECT_EQ(AreaOf(top, "Column/Row/C"), "115 1030 475 40");
    top->Find("Column/Grid/3")->SetPlaceAmongSiblings(0);
    Canvas::LayoutNow();
    EXPECT_EQ(AreaOf(top, "Column/Grid/3"), "10 910 200 100");
}

TEST(Layout, FollowsTexts) {
    Game game;
    const auto top = Show(game, R"({"name": "Row", "RowLayout": {}, "Box": {"size": "content"}, "children": [
        {"name": "Words", "Label": {"text": "Short"}}, {"name": "After", "Box": {"size": 10}}]})");
    const float before = top->Find<Box>("Row")->Width();
    top->Find<engine::Label>("Row/Words")->SetText("Much longer than before");
    game.Frame();
    EXPECT_GT(top->Find<Box>("Row")->Width(), before + 100);
}

TEST(Layout, TagsAreNoPartOfATextInCapitals) {
    Game game;
    const auto top = Show(game, R"({"name": "Plain", "Label": {"text": "SOLD OUT"}},
        {"name": "Tagged", "Label": {"text": "<color=#FFCB45>Sold</color> out", "capitals": true}})");
    EXPECT_EQ(top->Find<Box>("Tagged")->Width(), top->Find<Box>("Plain")->Width());
}

TEST(Layout, MovingAnObjectMovesItsBoxFromTheAnchor) {
    Game game;
    engine::Screen::SetSize({1920, 1080});
    const auto top = Show(game, R"({"name": "It", "Box": {"anchor": "Left", "size": 100}})");
    const Ref<SceneObject> it = top->Find("It");
    it->SetLocalPosition(it->LocalPosition() + engine::Vec3{30, 0, 0});
    engine::Screen::SetSize({1920, 1200});
    game.Frame();
    EXPECT_EQ(AreaOf(top, "It"), "30 550 100 100");
}

TEST(Layout, WhatGoesToAnotherParentStaysWhereItIs) {
    Game game;
    const auto top = Show(game, R"({"name": "Row", "Box": {"anchor": "Left", "size": [600, 100]},
        "RowLayout": {"align": "Left"}, "children": [{"Box": {"size": 100}}, {"name": "InRow", "Box": {"size": 100}}]},
        {"name": "Panel", "Box": {"anchor": "TopRight", "size": 400},
         "children": [{"name": "InCorner", "Box": {"anchor": "TopRight", "size": 100}}]})");
    for (const char* path : {"Row/InRow", "Panel/InCorner"}) {
        const Ref<SceneObject> it = top->Find(path);
        const engine::Vec3 place = it->Position();
        for (const Ref<SceneObject>& parent : {top, top->Find("Panel")}) {
            it->SetParent(parent.Get());
            game.Frame();
            EXPECT_LT(Distance(it->Position(), place), 0.01f) << path;
        }
    }
    const Ref<SceneObject> loose = top->Find("Row")->Child(0);
    loose->SetParent(nullptr);
    EXPECT_TRUE(std::isfinite(loose->Get<Box>()->Offset().x));
}

TEST(ListOf, CopiesItsOriginalBesideIt) {
    Game game;
    const auto top = Show(game, R"({"name": "Column", "ColumnLayout": {},
        "children": [{"name": "Row", "Button": {}}, {"name": "Below"}]})");
    engine::ListOf<engine::Button> rows;
    struct Finder final : engine::ReferenceFinder {
        engine::Referable* found;
        engine::Referable* Find(std::string_view, const engine::TypeInfo&) override { return found; }
    } finder;
    finder.found = top->Find<engine::Button>("Column/Row").Get();
    ReadValue(rows, "Row", &finder);

    const auto show = [&](const std::vector<int>& numbers) {
        rows.Show(numbers, [](engine::Button& row, int number) { row.SetText(number); });
        std::string shown;
        for (const SceneObject* child : top->Find("Column")->Children())
            if (child->IsActive())
                shown +=
                    (child->Get<engine::Button>() ? child->Get<engine::Button>()->Text() : "below") + " ";
        return shown;
    };
    EXPECT_EQ(show({1, 2, 3}), "1 2 3 below ");
    EXPECT_EQ(show({4}), "4 below ");
    EXPECT_EQ(show({5, 6}), "5 6 below ");
    EXPECT_THROW(rows[2], engine::Error);
}
