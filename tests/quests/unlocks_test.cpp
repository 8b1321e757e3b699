#include <gtest/gtest.h>

#include <map>
#include <set>

#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/support/real_game.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"

namespace Orvale::test {
namespace {

const std::map<std::string, int> kMissionOfIcon = {
    {"Quest", 4}, {"CardSystem", 6}, {"TimingGift", 8},      {"ZombieCategory", 9},
    {"Buff", 11}, {"TowerMode", 15}, {"Battle_FarmMode", 22}};

std::set<std::string> FeatureIconsShown() {
    std::set<std::string> shown;
    for (const auto& icon : engine::FindAll<ControlPointMap2DCtrl>())
        if (icon->Object().IsActive() && kMissionOfIcon.contains(icon->funcName))
            shown.insert(icon->funcName);
    return shown;
}

std::set<std::string> FeatureIconsEarned() {
    std::set<std::string> earned;
    for (const auto& [icon, mission] : kMissionOfIcon)
        if (mission <= DSystem::instance()->userData->HighestMissionWonId()) earned.insert(icon);
    return earned;
}

TEST(Unlocks, EachIconComesAtItsMissionAndNotAFrameEarlier) {
    RealGame game("mission3");
    const auto watch = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            game.Frame();
            for (const std::string& icon : FeatureIconsShown())
                ASSERT_TRUE(FeatureIconsEarned().contains(icon)) << icon << " in frame " << frame;
        }
        EXPECT_EQ(FeatureIconsShown(), FeatureIconsEarned());
    };
    game.GoToMap();
    for (int won = 3; won <= 22; ++won) {
        SCOPED_TRACE(won);
        ControlMapView::instance()->CheatMission(won);
        watch(30);
        if (won != 3 && won != 10 && won != 21) continue;
        DSystem::instance()->SwitchState(GameState::GAME_STATE_LOADING_MAP);  // as after a battle
        watch(300);
        game.GoToMap();
    }
}

}  // namespace
}  // namespace Orvale::test
