// What can be broken on a boss counts as long as it is seen: also in its last moment, and then the blow is
// off.
#include "tests/zombies/first_blow.h"
#include "tests/zombies/phase_bosses.h"
#include "zombies/gear/protector.h"

namespace Orvale::test {
namespace {

struct Boss {
    const char* name;
    int row;
    float ahead;
    double breaks;  // a sign, and no more than that: a share of his health
    const char* battle = "15;0;0";
    ZombiePart sign = ZombiePart::None;  // none: the first that he shows
};
void PrintTo(const Boss& boss, std::ostream* out) { *out << boss.name; }

class LastMoment : public PhaseBosses, public testing::WithParamInterface<Boss> {
protected:
    // His sign has just opened.
    struct Fight {
        Arena game;
        Enemy boss;
        ZombiePart sign{};

        explicit Fight(const Boss& which)
            : game({which.row}, "AK47", [&] { Prepare(which.battle); }),
              boss(game.Enter(which.row, which.ahead)) {
            Await(
                game, [&] { return !boss->isImmune(); }, "the fight");
            const bool isQueen = boss->ZOMBIE_TYPE() == ZombieModel::Queen;
            if (isQueen || boss->ZOMBIE_TYPE() == ZombieModel::BossSurgeon) AwaitFirstBlow(game);
            if (isQueen) boss->protector->BreakImmediate();
            const auto shows = [&] {
                return which.sign == ZombiePart::None ? !boss->GetWeakpointParts().empty()
                                                      : PhaseBosses::IsOpen(*boss, which.sign);
            };
            Await(game, shows, "a sign", 90);
            sign = boss->GetWeakpointParts().front();
        }
        bool IsOpen() const { return PhaseBosses::IsOpen(*boss, sign); }
    };
    // In seconds: until the sign has gone, and until the player is hurt, if nobody does anything.
    struct Course {
        float gone = 0, struck = 0;
    };
    static Course Foresee(const Boss& which) {
        Fight fight(which);
        Course course;
        for (float time = 0; time < 30 && course.struck == 0; time += engine::Time::Delta()) {
            fight.game.Frame();
            if (course.gone == 0 && !fight.IsOpen()) course.gone = time;
            if (fight.game.Player().CurrentHpRate() < 1) course.struck = time;
        }
        return course;
    }
};

TEST_P(LastMoment, OfASignCounts) {
    constexpr float kMoment = 0.05f;
    const Course course = Foresee(GetParam());
    ASSERT_GT(course.gone, 1);
    ASSERT_GE(course.struck, course.gone) << "it shows longer than it helps";

    Fight fight(GetParam());  // the same once more
    ZombieBase& boss = *fight.boss;
    fight.game.Run(course.gone - kMoment);
    ASSERT_TRUE(fight.IsOpen());
    for (const ZombiePart part : boss.GetWeakpointParts())
        fight.game.Hit(boss, part, boss.totalHP * GetParam().breaks);
    fight.game.Run(course.struck - course.gone + 0.4f);
    EXPECT_EQ(fight.game.Player().CurrentHpRate(), 1);
}

INSTANTIATE_TEST_SUITE_P(, LastMoment,
                         testing::Values(Boss{"Troll", 319, 20, 0.11}, Boss{"Surgeon", 332, 10, 0.07},
                                         Boss{"Queen", 324, 20, 0.11}, Boss{"Ripper", 342, 12, 0.02},
                                         Boss{"VineRipper", 350, 12, 0.02, "15;0;3"},
                                         Boss{"BloodQueen", 352, 20, 0.2, "15;0;0;0;0"},
                                         Boss{"Rocky", 344, 12, 0.2, "18;0;0", ZombiePart::BodyBelow},
                                         Boss{"Sailor", 343, 12, 0.2, "16;0;0"},
                                         Boss{"Chief", 347, 12, 0.8, "15;0;0"}),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Orvale::test
