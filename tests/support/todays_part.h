#pragma once

#include <cstdlib>
#include <string>
#include <vector>

namespace Orvale::test {

// Some tests try all content of the game: each gun, each card, each text. To keep `./test` quick, a long list
// of cases is divided into parts of about a hundred, and each day has its part. `./test` puts the number of
// the day into ORVALE_SWEEP_DAY. Without this variable, as in `.ci/run`, all cases are taken.
template <class Case>
std::vector<Case> TodaysPart(const std::vector<Case>& all) {
    constexpr std::size_t kCases = 100;
    const char* day = std::getenv("ORVALE_SWEEP_DAY");
    if (!day || !*day || all.size() <= kCases) return all;
    const std::size_t parts = (all.size() + kCases - 1) / kCases;
    const std::size_t first = std::stoul(day) % parts;  // each day takes every `parts`-th case
    std::vector<Case> part;
    for (std::size_t i = first; i < all.size(); i += parts) part.push_back(all[i]);
    return part;
}

}  // namespace Orvale::test
