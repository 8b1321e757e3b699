// Fails when a battle's middle frame, or a load, takes three times what it took when its share was written
// down. Machines differ and are noisy, so what counts is the processor's time, and its ratio to a fixed piece
// of work in the same run.
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <numeric>

#include "bench/game_run.h"

using Orvale::bench::GameRun;

namespace {

constexpr double kMost = 3;  // times its share

double MsOf(auto work) {
    const auto now = [] {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
    };
    const double before = now();
    work();
    return now() - before;
}

double MiddleOf(int times, auto work) {
    std::vector<double> each(times);
    for (double& ms : each) ms = MsOf(work);
    std::ranges::nth_element(each, each.begin() + times / 2);
    return each[times / 2];
}

// Like the game's own it jumps through memory, compares, and makes small texts.
void DoFixedWork() {
    std::vector<std::pair<unsigned, std::string>> rows(20'000);
    unsigned number = 1;
    for (auto& [key, text] : rows) text = std::to_string(key = number = number * 1664525 + 1013904223);
    std::ranges::sort(rows);
    const std::size_t letters =
        std::accumulate(rows.begin(), rows.end(), std::size_t(0),
                        [](std::size_t sum, const auto& row) { return sum + row.second.size(); });
    if (letters == 0) std::abort();
}

}  // namespace

int main() {
    const double yardstick = MiddleOf(21, DoFixedWork);
    bool isFine = true;
    const auto check = [&](const char* name, double ms, double share) {
        const double ratio = ms / yardstick;
        std::printf("%-24s %8.2f ms  %6.3f of the fixed work, usually %.3f\n", name, ms, ratio, share);
        if (ratio > kMost * share)
            std::printf("%s takes more than %.0f times as long as it did\n", name, kMost), isFine = false;
    };
    GameRun game;
    game.LoadMap();  // the first loads also fill what later ones find
    game.LoadBattle(11);
    game.LoadMap();
    check("there and back", MiddleOf(3, [&] { game.LoadBattle(11), game.LoadMap(); }), 18);
    check("load of a battle", MsOf([&] { game.LoadCrowd(11, 60); }), 23);
    game.Run(3);
    check("frame with 60 enemies", MiddleOf(301, [&] { game.Frame(); }), 0.3);
    return isFine ? 0 : 1;
}
