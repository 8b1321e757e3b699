// Whoever stands there until he falls can do so again and again.
#include "meta/boxes/owed_prizes.h"
#include "tests/modes/modes_game.h"
#include "tests/support/outbreak.h"

namespace Orvale::test {
namespace {

// One row of the suite. start hands over a game whose battle is already running, and costsTry only
// loosens the check for boxes.
struct Loss {
    const char* name;
    std::unique_ptr<RealGame> (*start)();  // where a win pays most gold
    bool costsTry = false;                 // then it may pay a box

    // The test library prints a parameter with this operator, so a failure shows the mode's name.
    friend std::ostream& operator<<(std::ostream& out, const Loss& loss) { return out << loss.name; }
};

// A mission is started directly by its number. The other modes are reached from the map by their
// icons, after a gun has been unlocked, and the raid's start button has a name of its own.
template <MissionType mode>
std::unique_ptr<RealGame> StartMode() {
    auto game = std::make_unique<ModesGame>(
        R"({"GunLevel": 90, "current_tower": 5, "first_time_open_raid_boss": 0, "first_time_unlock_raid_boss": 0,
            "BattleCompleted": "1|25|", "highestMissionWonId": 25})");
    // The comma makes this an expression and not a plain variable, so the pointer would not be
    // moved by itself; without std::move it would be a forbidden copy.
    if (mode == MissionType::Normal) return game->StartBattle(79), std::move(game);
    game->Player().UnlockGunByEvent("AK47", 0);
    if (mode == MissionType::FarmMode)
        game->OpenFarm(4);
    else
        game->Play(mode == MissionType::Extreme ? "tap TowerModeIcon\nwait 1 seconds"
                                                : "tap RaidBossIcon\nwait 1 seconds");
    game->Start(mode == MissionType::RaidBoss_QZ2 ? "startBtn" : "btnStart");
    return game;
}

std::unique_ptr<RealGame> StartInOutbreak() {
    auto game = std::make_unique<OutbreakGame>();
    game->Enter();
    game->StartNextBattle();
    return game;
}

class LostBattle : public testing::TestWithParam<Loss> {};
INSTANTIATE_TEST_SUITE_P(InEachMode, LostBattle,
                         testing::Values(Loss{"mission", StartMode<MissionType::Normal>},
                                         Loss{"tower", StartMode<MissionType::Extreme>},
                                         Loss{"hijack", StartMode<MissionType::FarmMode>},
                                         Loss{"raid", StartMode<MissionType::RaidBoss_QZ2>, true},
                                         Loss{"outbreak", StartInOutbreak, true}));

}  // namespace

TEST_P(LostBattle, PaysNoGoldAndABoxOnlyWhereItCostsATry) {
    const auto game = GetParam().start();
    // Read when the battle already runs, so the comparison covers the fight and its result but
    // nothing that happened at the start.
    const auto gold = DSystem::instance()->payMoney();
    // No callback is passed, so nothing here helps him to win.
    EXPECT_FALSE(RunBattle(*game).isWin);
    LeaveResult(*game);
    EXPECT_EQ(DSystem::instance()->payMoney(), gold);
    // Where a try is spent, a box is allowed but not demanded; in the other modes the list must be
    // empty.
    EXPECT_TRUE(GetParam().costsTry || OwedPrizes::All().empty());
}

}  // namespace Orvale::test
