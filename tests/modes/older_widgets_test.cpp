/*
 * Checks small interface parts on trees that are written as JSON in the tests themselves. Tree
 * builds such a tree, Row makes a scrolling list from it, and Order reads back how its items
 * stand. Most tests need only the bare engine game; the skins need the whole one. A test lets time
 * run after building, so that layouts are measured before positions are read or anything is
 * dragged.
 */
#include <gmock/gmock.h>

#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/scene/template.h"
#include "engine/scene/tree_tools.h"
#include "tests/modes/modes_game.h"
#include "ui/parts/image_cdn_helper.h"
#include "ui/render_to_texture.h"
#include "unused/ui/host/manual_scale.h"
#include "unused/ui/parts/layout_widgets.h"
#include "unused/ui/parts/scroll_rect_extensions.h"
#include "unused/ui/parts/scrollbar_auto_hide.h"
#include "unused/ui/parts/snap_to_closest_item.h"

namespace Orvale::test {
namespace {

using engine::Box, engine::Ref, engine::SceneObject, engine::ScrollView;

// The top is switched off while the tree is read and on again afterwards, so no part is active in
// a half-built tree.
Ref<SceneObject> Tree(const std::string& json) {
    const auto top = SceneObject::Create("Test");
    top->SetActive(false);
    engine::ReadTree(*top, engine::Value::ParseJson(json), "test");
    top->SetActive(true);
    return top;
}

// A row of items "1", "2", … of 200 each, in a window that is `width` wide. `beside` are more components of
// it.
Ref<ScrollView> Row(int items, int width, bool pages, const std::string& beside) {
    std::string children;
    // A comma goes before every item but the first, so the list stays valid JSON for any count,
    // also for none.
    for (int item = 1; item <= items; ++item)
        children += (item > 1 ? "," : "") +
                    (R"({"Box": {"size": [200, 99]}, "name": ")" + std::to_string(item) + "\"}");
    // The text of beside is followed directly by the key "children", so it has to be empty or end
    // with a comma.
    return Tree(R"({"Canvas": {}, "children": [{"name": "View", "Box": {"size": [)" + std::to_string(width) +
                R"(, 99]}, "ScrollView": {"sideways": true, "upDown": false, "pages": )" +
                (pages ? "true}," : "false},") + beside +
                R"("children": [{"Box": {"anchor": "Left"}, "RowLayout": {}, "children": [)" + children +
                "]}]}]}")
        ->GetBelow<ScrollView>();
}

// Joins the names in their present order, such as "612345" after the last item moved to the front.
// Names of one digit keep the result unambiguous.
std::string Order(const ScrollView& view) {
    std::string order;
    for (const SceneObject* item : view.Content().Object().Children()) order += item->Name();
    return order;
}

}  // namespace

TEST(OlderWidgets, ASkinComesFromTheLoaderAndAFailureEndsTheWaiting) {
    ModesGame game;
    // The same skin is asked for twice, each time for a new image, and has to arrive both times.
    // The third one does not exist.
    for (const auto& [skin, comes] : {std::pair("AK47_1", true), {"AK47_1", true}, {"AK47_999", false}}) {
        const auto image = Tree(R"({"Image": {}})")->Get<engine::Image>();
        int successes = 0, failures = 0;
        ImageCDNHelper::DownloadGunSkin(
            *image, skin, [&] { ++successes; }, [&] { ++failures; });
        game.RunUntil([&] { return successes + failures > 0; }, "the skin");
        // Compares a count with a bool, so a success must be reported exactly once and a failure
        // must report none.
        EXPECT_EQ(successes, comes) << skin;
        EXPECT_EQ(bool(image->ShownPicture()), comes);
        // The waiting sign goes in either case; the failure sign stays only where nothing came.
        EXPECT_FALSE(image->Object().Find(ImageCDNHelper::kWaitingObj));
        EXPECT_EQ(!image->Object().Find(ImageCDNHelper::kFailedObj), comes);
    }
}

TEST(OlderWidgets, ACaptureAnswersOnceWithoutAWindow) {
    engine::test::Game game;
    const auto capture =
        Tree(R"({"Camera": {}, "RenderToTexture": {"ImageScaleRate": 0.5}})")->Get<RenderToTexture>();
    int answers = 0;
    capture->TakeScreenshot([&] { ++answers; });
    // The answer may not come from within the call itself, only while the game runs on.
    EXPECT_EQ(answers, 0);
    game.Run(0.1f);
    EXPECT_EQ(answers, 1);
}

TEST(OlderWidgets, ARowIsCentredAndAWideBoxIsHeldIn) {
    engine::test::Game game;
    const auto screen = Tree(R"({"Canvas": {}, "children": [
        {"name": "Row", "AlignMultiItems": {"items": ["A", "B"]}, "children": [{"name": "A", "Box": {"size": [100, 9]}}, {"name": "B", "Box": {"size": [50, 9]}}]},
        {"name": "Wide", "Box": {"anchor": "Fill"}, "StretchWithMaxWidth": {"maxWidth": 500}},
        {"name": "Narrow", "Box": {"size": [100, 99]}, "StretchWithMaxWidth": {"maxWidth": 5000, "stretch": 10}},
        {"ScrollBackGround": {"item": "Clouds", "length": 10, "speed": -4}, "children": [{"name": "Clouds"}]}]})");
    game.Run(1);
    // The widths 100 and 50 with a gap of 10 take 160, from -80 to 80. A then has its middle at
    // -30 and B at 55.
    EXPECT_EQ(screen->Find("Row/A")->Get<Box>()->Offset().x, -30);
    EXPECT_EQ(screen->Find("Row/B")->Get<Box>()->Offset().x, 55);
    EXPECT_EQ(screen->Find("Wide")->Get<Box>()->Width(), 500);
    // The maximum of 5000 is out of reach here, so the box fills the screen except for 10 on
    // either side.
    EXPECT_EQ(screen->Find("Narrow")->Get<Box>()->Width(), screen->Get<Box>()->Width() - 20);
    // One second at speed -4 leads from 0 to -4, which comes round by the length of 10 to 6.
    EXPECT_NEAR(engine::FindNearestBelow(*screen, "Clouds")->LocalPosition().x, 6, 0.2);
}

TEST(OlderWidgets, PagesTurnByButtonAndByFinger) {
    engine::test::Game game;
    const auto pages = Row(3, 200, true, R"("SnapToClosestItem": {},)")->Get<SnapToClosestItem>();
    game.Run(0.1f);
    // A digit is added for each page that was snapped to and a dash where a drag begins. "321-2"
    // is thus three turns by call, then one by finger.
    std::string visited;
    pages->OnSnapToItem.Add([&](SceneObject& item) { visited += item.Name(); });
    pages->OnItemBeginDrag.Add([&](const engine::Touch&) { visited += "-"; });
    // A second passes after each turn, so one movement ends before the next begins.
    for (const int direction : {-1, 1, -1}) pages->SnapToItemWithoutDrag(direction), game.Run(1);
    game.Play("drag 0.54 0.5 0.48 0.5 0.2\nwait 1 seconds");
    EXPECT_EQ(visited, "321-2");
    EXPECT_EQ(pages->FindClosestItemToSnapTarget()->Name(), "2");
}

TEST(OlderWidgets, AnItemIsScrolledToItsTargetAsFarAsTheListGoes) {
    engine::test::Game game;
    const auto view = Row(5, 400, false, "");
    game.Run(0.1f);
    const auto item = [&](int index) { return view->Content().Object().Child(index).Get<Box>(); };
    // Five items of 200 are 1000 wide, so a window of 400 can scroll by 600. Centring the middle
    // item needs 300, which is 0.5. The last would need 700 and the first -100, so they stop at 1
    // and 0.
    for (const auto& [index, scroll] : {std::pair(2, 0.5f), {4, 1.0f}, {0, 0.0f}}) {
        int arrivals = 0;
        ScrollRectExtensions::ScrollItemToTarget(*view, item(index), view->Box(), 0.2f,
                                                 [&](SceneObject&) { ++arrivals; });
        game.Run(0.4f);
        // The callback comes once per request, also when the target can't be fully reached.
        EXPECT_EQ(arrivals, 1);
        EXPECT_NEAR(view->Scroll().x, scroll, 1e-3);
    }
    // The list stands at 0 after the last row. No time runs before the check, so this call has to
    // scroll at once.
    ScrollRectExtensions::ScrollToCenter(*view, *item(2), ScrollRectExtensions::Axis::Horizontal);
    EXPECT_NEAR(view->Scroll().x, 0.5, 1e-3);
}

TEST(OlderWidgets, OnlyALongListComesRound) {
    // Both rows are wider than the window, but five items keep their order. With six, the drag to
    // the right brings the last one round to the front.
    for (const auto& [items, order] : {std::pair(5, "12345"), {6, "612345"}}) {
        engine::test::Game game;
        const auto view = Row(items, 400, false, R"("ScrollRectLoop": {},)");
        game.Run(0.1f);
        game.Play("drag 0.5 0.5 0.52 0.5 0.2");
        EXPECT_EQ(Order(*view), order);
    }
}

TEST(OlderWidgets, AScreenIsToldByItsShape) {
    engine::test::Game game;
    // Width divided by height is about 2.17, 1.6 and 1.33, and each of the three shapes sets
    // exactly one flag.
    const struct {
        engine::Vec2 size;
        bool isScale, isIphoneX, is8x5;
    } cases[] = {{{2436, 1125}, false, true, false},
                 {{1280, 800}, false, false, true},
                 {{1024, 768}, true, false, false}};
    for (const auto& [size, isScale, isIphoneX, is8x5] : cases) {
        engine::Screen::SetSize(size);
        const auto shape = game.Add<ManualScale>();
        // Measured by hand, after the screen has its new size.
        shape->Measure();
        EXPECT_EQ(std::tie(shape->isScale, shape->isIphoneX, shape->is8x5),
                  std::tie(isScale, isIphoneX, is8x5));
    }
}

TEST(OlderWidgets, ABarShowsForItsSeconds) {
    engine::test::Game game;
    const auto screen =
        Tree(R"({"Canvas": {}, "ScrollbarAutoHide": {"scrollRect": "View", "slider": "Bar", "handle": "Grip"},
        "children": [{"name": "View", "ScrollView": {}}, {"name": "Bar", "Slider": {}}, {"name": "Grip", "Image": {}}]})");
    // The seconds add up over the calls: the grip is looked at 0.9 and then 1.4 seconds after it
    // was asked to show for one second.
    const auto alphaAfter = [&](float seconds) {
        game.Run(seconds);
        return screen->Find("Grip")->Get<engine::Image>()->Colour().a;
    };
    EXPECT_EQ(alphaAfter(0.1f), 0);
    screen->Get<ScrollbarAutoHide>()->ShowInSeconds(1);
    EXPECT_EQ(alphaAfter(0.9f), 1);
    EXPECT_EQ(alphaAfter(0.5f), 0);
}

}  // namespace Orvale::test
