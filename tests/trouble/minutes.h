#pragma once

#include <chrono>
#include <cstdint>
#include <cstdlib>
#include <iostream>
#include <optional>
#include <string>
#include <string_view>

namespace Orvale::test {

// The seeds that a test of random play takes. `./test` plays a few, other ones for the commits of another
// day; ORVALE_TROUBLE=5 goes on until this folder has taken five minutes, and ORVALE_TROUBLE_SEED=123 plays
// that one alone. Each is printed before it is played, so it is known after a crash.
class TroubleSeeds {
public:
    // Instances of a test that share its seeds, so that each process of `./test` has some:
    // INSTANTIATE_TEST_SUITE_P(All, Fights, testing::Range(0, TroubleSeeds::kLanes));
    static constexpr int kLanes = 4;

    TroubleSeeds(std::string_view what, int lane, int usual) : what(what), next(lane), usual(usual) {
        const std::string day = Setting("ORVALE_SWEEP_DAY"), minutes = Setting("ORVALE_TROUBLE");
        first = (day.empty() ? 1 : std::stoull(day)) * 100'000;
        if (!minutes.empty()) seconds = std::stod(minutes) * 60 / kTests;
    }

    // Nothing when it is time to end.
    std::optional<std::uint64_t> Next() {
        std::uint64_t seed = first + static_cast<std::uint64_t>(next);
        if (const std::string only = Setting("ORVALE_TROUBLE_SEED"); !only.empty()) {
            if (next != 0) return {};
            seed = std::stoull(only);
        } else if (seconds > 0 ? Clock::now() - start > std::chrono::duration<double>(seconds)
                               : played == usual) {
            return {};
        }
        next += kLanes;
        ++played;
        std::cout << what << ": ORVALE_TROUBLE_SEED=" << seed << std::endl;
        return seed;
    }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr int kTests = 2;  // the fights, and the presses outside of them

    static std::string Setting(const char* name) {
        const char* value = std::getenv(name);
        return value ? value : "";
    }

    std::string what;
    std::uint64_t first = 0;
    int next = 0, usual = 0, played = 0;
    double seconds = 0;
    Clock::time_point start = Clock::now();
};

}  // namespace Orvale::test
