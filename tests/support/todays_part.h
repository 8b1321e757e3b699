#pragma once

#include <cstdlib>
#include <string>
#include <vector>

namespace Orvale::test {

// Sweeps over all content grow with it. Of a long one, `./test` takes about a hundred cases, other ones for
// the commits of another day; without that day in ORVALE_SWEEP_DAY, as in `.ci/run`, all are taken.
template <class Case>
std::vector<Case> TodaysPart(const std::vector<Case>& all) {
    constexpr std::size_t kCases = 100;
    const char* day = std::getenv("ORVALE_SWEEP_DAY");
    if (!day || !*day || all.size() <= kCases) return all;
    const std::size_t parts = (all.size() + kCases - 1) / kCases, first = std::stoul(day) % parts;
    std::vector<Case> part;
    for (std::size_t i = first; i < all.size(); i += parts) part.push_back(all[i]);
    return part;
}

}  // namespace Orvale::test
