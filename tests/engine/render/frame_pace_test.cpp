// A pretended screen, and a game whose frames take so long.
#include "engine/render/frame_pace.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <random>

#include "engine/render/display.h"

using engine::Display, engine::FramePace;

namespace {

// Only the defaults of the next two fields read the rate. Play() takes the reported rate for what
// the pace is told, and the driver's for how long a refresh really lasts.
struct PretendedScreen {
    int rate = 60;
    // Follows the rate unless it is given. This needs the rate to be declared before it, as
    // members are initialised in that order.
    int reported = rate;
    int countedByDriver = rate;  // a slower one's
    bool queues = false;         // the game goes on while a frame waits to be shown
    int frames = 60;             // that the game wants a second
};

// Runs on a clock of its own, in seconds, without waiting for anything. Clock and pace live on
// from one Play() to the next, so a test can first give the pace a past and then measure.
class PretendedGame {
public:
    explicit PretendedGame(const PretendedScreen& screen) : screen(screen) {}

    void Aim(bool aims) { pace.SetHurry(aims); }
    // The pace is not told. It can notice the change only by the numbers that Play() hands it.
    void MoveTo(const PretendedScreen& another) { screen = another; }

    // The frames a second for so long. They take so many milliseconds, more or less by a part of that, and
    // then the graphics card.
    double Play(double seconds, double work, double unevenness = 0, double card = 0) {
        // At 144 Hz and 60 wanted frames this is 2 refreshes, which gives 72 frames a second.
        const int usual = Display::RefreshesPerFrame(screen.reported, screen.frames);
        const double refresh = 1.0 / screen.countedByDriver, until = now + seconds;
        std::uniform_real_distribution share(1 - unevenness, 1 + unevenness);
        int frames = 0;
        for (; now < until; ++frames) {
            const int refreshes = pace.Refreshes(usual);
            // A frame begins no sooner than 0.97 of its refreshes after the last one began: 2
            // refreshes at 144 Hz make about 13.5 ms. A game that is later than that begins at
            // once.
            begun = now = std::max(now, begun + 0.97 * refreshes / screen.reported);  // as the host lets it
            now += work / 1000 * share(chance);
            const double done = now + card / 1000;
            if (pace.WaitsForCard()) now = done;
            const double drawn = now, before = shown, free = std::max(done, before);
            // A picture appears on a whole refresh: the first one at which it is ready, but not
            // before the interval since the last one has passed. With the last at refresh 10 and
            // an interval of 1, a picture ready at 10.4 appears at 11 and one ready at 11.2 at 12.
            // The 1e-6 keeps a rounding error from costing a whole refresh.
            shown = refresh * std::max(std::ceil(free / refresh - 1e-6),
                                       std::round(before / refresh) + pace.Interval(refreshes));
            jolts += std::abs(shown - before - usual * refresh) > refresh / 2;
            // Without a queue the game stands still until its picture is shown. With one it goes
            // on as soon as the picture before is shown and the card is done.
            now = screen.queues ? free : shown;
            // Both times are in refreshes of the reported rate: the whole frame since the last
            // return, then the part of it spent waiting.
            pace.Note((now - returned) * screen.reported, (now - drawn) * screen.reported, usual);
            returned = now;
        }
        return frames / seconds;
    }

    int jolts = 0;  // frames that were shown for longer or shorter than usual

private:
    PretendedScreen screen;
    FramePace pace;
    // The fixed seed gives two games the same row of uneven frames, so that they can be compared.
    std::mt19937 chance{1};
    double now = 0, begun = 0, returned = 0, shown = 0;
};

TEST(FramePace, GivesAHurriedGameEachRefreshThatItCanMake) {
    constexpr double kWork[] = {3, 5, 8, 12, 20};
    // A frame takes the next whole number of refreshes. At 144 Hz one lasts 6.9 ms, so 3 and 5 ms
    // fit into one (144), 8 and 12 ms into two (72) and 20 ms into three (48).
    const struct {
        int rate;
        double frames[std::size(kWork)];
    } screens[] = {{60, {60, 60, 60, 60, 30}},      {75, {75, 75, 75, 75, 37.5}},
                   {120, {120, 120, 120, 60, 40}},  {144, {144, 144, 72, 72, 48}},
                   {165, {165, 165, 82, 82, 41.2}}, {240, {240, 120, 120, 80, 48}}};
    for (const auto& [rate, frames] : screens)
        for (std::size_t i = 0; i < std::size(kWork); ++i) {
            PretendedGame game({.rate = rate});
            game.Aim(true);
            // These two seconds let the pace settle and are not measured.
            game.Play(2, kWork[i]);
            EXPECT_NEAR(game.Play(10, kWork[i]), frames[i], 0.5) << rate << " Hz, " << kWork[i] << " ms";
        }
}

TEST(FramePace, NeverGivesFewerFramesInAHurry) {
    for (const int rate : {59, 60, 75, 120, 144, 165, 240})
        for (const int reported : {rate, rate - 1, 60})
            for (const double work : {3, 5, 8, 12, 20})
                for (const double unevenness : {0.0, 0.3, 0.8})
                    for (const bool queues : {false, true}) {
                        const PretendedScreen screen{.rate = rate, .reported = reported, .queues = queues};
                        PretendedGame calm(screen), hurried(screen);
                        hurried.Aim(true);
                        EXPECT_GT(hurried.Play(20, work, unevenness), 0.99 * calm.Play(20, work, unevenness))
                            << rate << " Hz, said to be " << reported << ", " << work << " ms +- "
                            << unevenness << (queues ? ", with a queue" : "");
                    }
}

TEST(FramePace, BeginsAnewWhenTheMouseIsCaughtAgain) {
    PretendedGame game({.rate = 144});
    EXPECT_NEAR(game.Play(5, 3), 72, 1) << "on the map";
    game.Aim(true);
    // About three frames, too few for the pace to give up the full rate.
    game.Play(0.1, 30);
    EXPECT_NEAR(game.Play(5, 3), 144, 1) << "the battle began with a few slow frames";
    // 10 ms never fit into a refresh of 6.9 ms. After 3 s of this the pace stays at two refreshes,
    // even when the work is quick again, until the hurry is switched off and on or the screen
    // changes.
    game.Play(3, 10);
    EXPECT_NEAR(game.Play(5, 3), 72, 1) << "it was late for long";
    game.Aim(false);
    EXPECT_NEAR(game.Play(5, 3), 72, 1) << "in the pause";
    game.Aim(true);
    EXPECT_NEAR(game.Play(5, 3), 144, 1) << "after it";
    game.MoveTo({.rate = 60});
    EXPECT_NEAR(game.Play(5, 3), 60, 1) << "on another screen";
    game.MoveTo({.rate = 240});
    EXPECT_NEAR(game.Play(5, 3), 240, 1) << "on a third one";
}

TEST(FramePace, HoldsBesideASlowerScreen) {
    for (const int rate : {75, 120, 144, 165, 240})
        for (const double work : {1, 5, 12}) {
            SCOPED_TRACE(testing::Message() << rate << " Hz, " << work << " ms");
            // At 144 Hz the usual two refreshes would be 30 frames a second if the driver counted
            // them at 60 Hz. The pace has to see this from the times and ask for fewer.
            PretendedGame game({.rate = rate, .countedByDriver = 60});
            game.Play(3, work);
            EXPECT_NEAR(game.Play(5, work), 60, 1);
            game.Aim(true);
            EXPECT_NEAR(game.Play(5, work), 60, 1);
            game.Aim(false);
            EXPECT_NEAR(game.Play(5, work), 60, 1);
        }
}

TEST(FramePace, IsEvenAgainOnceTheCardIsQuickEnough) {
    for (const int frames : {30, 60})
        for (const int rate : {60, 75, 120, 144, 165, 240})
            for (const double slow : {20, 40, 70}) {
                PretendedGame game({.rate = rate, .frames = frames});
                game.Play(3, 3, 0, slow);
                game.Play(1, 3, 0, 2);
                // The slow time and the second after it, in which the pace may still be changing,
                // do not count.
                game.jolts = 0;
                game.Play(10, 3, 0, 2);
                EXPECT_EQ(game.jolts, 0) << frames << " frames at " << rate << " Hz after " << slow << " ms";
            }
}

}  // namespace
