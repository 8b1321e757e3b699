/*
 * Looks for layout flaws on a crowded map in several screen shapes, and checks that the arrows
 * beside long lists scroll them.
 */
#include <gmock/gmock.h>

#include "debug/look/screen_samples.h"
#include "engine/text/format.h"
#include "engine/ui/screen_flaws.h"
#include "engine/ui/widgets.h"
#include "tests/support/outbreak.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {

// With all that stands there after 45 missions, while both events run.
TEST(Clicks, EachNameTimeAndBadgeBelongsToItsIcon) {
    OutbreakGame game(1, R"({"BattleCompleted": "1|45|", "highestMissionWonId": 45})");
    game.Run(2);
    engine::SceneObject& map = Screen_WorldMapView::Live()->Object();
    // An empty map would have no flaws, so the number of buttons is checked first.
    EXPECT_GE(map.GetAllBelow<engine::Button>().size(), 18u);
    for (const Look::ScreenShape& shape : Look::kScreenShapes) {
        // The new shape needs a frame to lay the map out before it is searched.
        Look::TakeShape(shape);
        game.Frame();
        EXPECT_THAT(engine::FindScreenFlaws(map), testing::IsEmpty()) << shape.name;
    }
}

TEST(Clicks, TheArrowsBesideAListLeadOn) {
    // Holds the player profile, the way from the map to the list, and the arrow to tap. The
    // distance is used below because the lists need not scroll along the same axis.
    const std::array<const char*, 3> cases[] = {
        {"modes", "tap TowerModeIcon\nwait 1 seconds\ntap btnRewards", "btnRight"},
        {"thrown", "tap ZombieCategoryIcon", "redNotiScrollDown/Dot"}};
    for (const auto& [profile, way, arrow] : cases) {
        RealGame game(profile);
        game.GoToMap();
        game.Play(std::string(way) + "\nwait 2 seconds");
        const auto list = engine::FindObject("scrollRect")->Get<engine::ScrollView>();
        const engine::Vec2 before = list->Scroll();
        game.Play(engine::Format("tap {0}\nwait 1 seconds", arrow));
        EXPECT_GT(Distance(list->Scroll(), before), 0.1f) << arrow;
    }
}

}  // namespace Orvale::test
