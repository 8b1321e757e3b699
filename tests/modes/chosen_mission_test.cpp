// A raid, a hijack and a floor of the tower are the same, whichever mission the player has chosen before.
#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "engine/text/format.h"
#include "tests/modes/modes_game.h"

namespace Orvale::test {
namespace {

struct OtherMode {
    const char *name, *start;
    double health;
};

class ChosenMission : public testing::TestWithParam<OtherMode> {};
INSTANTIATE_TEST_SUITE_P(
    Before, ChosenMission,
    testing::Values(OtherMode{"Raid", "tap RaidBossIcon\nwait 1 seconds\ntap startBtn", 150},
                    OtherMode{"Hijack", "tap Battle_FarmModeIcon\nwait 1 seconds\ntap btnStart", 150},
                    OtherMode{"Tower", "tap TowerModeIcon\nwait 1 seconds\ntap btnStart", 200}),
    [](const auto& mode) { return std::string(mode.param.name); });

TEST_P(ChosenMission, ChangesNothingInAnotherMode) {
    std::string first;
    for (const int mission : {3, 15, 44, 54}) {
        RealGame game("raid");
        game.GoToMap();
        DSystem& system = *DSystem::instance();
        system.curBattleIDSelect = mission;
        game.Play(GetParam().start);
        game.WaitForBattle();
        const Gameplay& battle = *Gameplay::instance();
        EXPECT_EQ(system.player->maxHP(), GetParam().health);
        EXPECT_EQ(battle.specialMissionType, SpecialMissionType::NONE);
        const std::string facts =
            engine::Format("{0} {1} {2} {3}", battle.currBattle->battleInfoID, battle.currBattle->gamemoney,
                           system.GetPlayerPosIndex(), engine::Index(system.curSceneID));
        if (first.empty()) first = facts;
        EXPECT_EQ(facts, first) << "after mission " << mission;
    }
}

}  // namespace
}  // namespace Orvale::test
