// What can be broken on a boss counts as long as it is seen: also in its last moment, and then the blow is
// off.
#include <sys/wait.h>
#include <unistd.h>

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
};
void PrintTo(const Boss& boss, std::ostream* out) { *out << boss.name; }

struct Course {
    float gone = 0, struck = 0;  // seconds until the sign has gone, and until the player is hurt
};

class LastMoment : public PhaseBosses, public testing::WithParamInterface<Boss> {
protected:
    // What comes if nobody does anything. A copy of the game plays it.
    static Course Foresee(Arena& game, const ZombieBase& boss, ZombiePart sign) {
        int ends[2];
        if (pipe(ends) != 0) throw engine::Error("there is no pipe");
        Course course;
        const pid_t copy = fork();
        if (copy == 0) try {
                for (float time = 0; time < 30 && course.struck == 0; time += engine::Time::Delta()) {
                    game.Frame();
                    if (course.gone == 0 && !IsOpen(boss, sign)) course.gone = time;
                    if (game.Player().CurrentHpRate() < 1) course.struck = time;
                }
                _exit(write(ends[1], &course, sizeof course) == sizeof course ? 0 : 1);
            } catch (...) {
                _exit(1);
            }
        close(ends[1]);
        EXPECT_EQ(read(ends[0], &course, sizeof course), static_cast<ssize_t>(sizeof course));
        close(ends[0]);
        waitpid(copy, nullptr, 0);
        return course;
    }
};

TEST_P(LastMoment, OfASignCounts) {
    constexpr float kMoment = 0.05f;
    const auto& [name, row, ahead, breaks, battle] = GetParam();
    Arena game{{row}, "AK47", [battle = battle] { Prepare(battle); }};
    const Enemy boss = game.Enter(row, ahead);
    Await(
        game, [&] { return !boss->isImmune(); }, "the fight");
    if (boss->ZOMBIE_TYPE() == ZombieModel::Queen) boss->protector->BreakImmediate();
    Await(
        game, [&] { return !boss->GetWeakpointParts().empty(); }, "a sign", 90);
    const ZombiePart sign = boss->GetWeakpointParts().front();
    const Course course = Foresee(game, *boss, sign);
    ASSERT_GT(course.gone, 1);
    ASSERT_GE(course.struck, course.gone) << "it shows longer than it helps";

    game.Run(course.gone - kMoment);
    ASSERT_TRUE(IsOpen(*boss, sign));
    for (const ZombiePart part : boss->GetWeakpointParts()) game.Hit(*boss, part, boss->totalHP * breaks);
    game.Run(course.struck - course.gone + 0.4f);
    EXPECT_EQ(game.Player().CurrentHpRate(), 1);
}

INSTANTIATE_TEST_SUITE_P(, LastMoment,
                         testing::Values(Boss{"Troll", 319, 20, 0.11}, Boss{"Surgeon", 332, 10, 0.07},
                                         Boss{"Queen", 324, 20, 0.11}, Boss{"Ripper", 342, 12, 0.02},
                                         Boss{"VineRipper", 350, 12, 0.02, "15;0;3"},
                                         Boss{"BloodQueen", 352, 20, 0.2, "15;0;0;0;0"},
                                         Boss{"Rocky", 344, 12, 0.2, "18;0;0"},
                                         Boss{"Sailor", 343, 12, 0.2, "16;0;0"},
                                         Boss{"Chief", 347, 12, 0.2, "15;0;0"}),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Orvale::test
