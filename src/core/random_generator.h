#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "engine/core/random.h"

namespace Orvale {

// Random choices. All of them use the random source that the whole game shares.
namespace RandomGenerator {

// Gives a random index; twice the weight makes an index twice as likely. If all weights are 0, the last index
// is the result.
int Choose(std::span<const float> weights);

// Picks `count` different candidates and keeps their order. If there are fewer candidates than that, the
// result begins with empty values.
template <class T>
std::vector<T> ChooseSet(int count, const std::vector<T>& candidates) {
    std::vector<T> chosen(count);
    for (int left = static_cast<int>(candidates.size()); left > 0 && count > 0; --left) {
        // This probability leads to exactly `count` items: it rises to 1 when all that are left are needed.
        const float probability = static_cast<float>(count) / static_cast<float>(left);
        if (engine::Random::Value() > probability) continue;
        --count;
        chosen[count] = candidates[left - 1];
    }
    return chosen;
}

// Fills a list of `count` values from its end to its beginning. Each value is drawn from the pool with the
// probability `changeProbability` (0 to 1). Otherwise it is the same as the value after it. A drawn value is
// not drawn again before the whole pool has been used.
std::vector<int> ChooseSetWithDiffPercent(int count, const std::vector<int>& pool, float changeProbability);

}  // namespace RandomGenerator

namespace Extensions {

// Adds the items of `source` that the list does not contain yet.
template <class T>
std::vector<T>& AddRangeUnique(std::vector<T>& list, const std::vector<T>& source) {
    for (const T& item : source)
        if (std::ranges::find(list, item) == list.end()) list.push_back(item);
    return list;
}

// Beware: there are two functions with this name, which differ in the order of their arguments. This one
// makes some orders a little more likely than others, because it swaps each item with any item of the list.
template <class T>
void Shuffle(std::vector<T>& list, engine::RandomSource& random) {
    for (T& item : list) std::swap(item, list[random.Range(0, static_cast<int>(list.size()))]);
}

// Here all orders are equally likely.
template <class T>
void Shuffle(engine::RandomSource& random, std::vector<T>& list) {
    for (int left = static_cast<int>(list.size()); left > 1; --left)
        std::swap(list[left - 1], list[random.Range(0, left)]);
}

}  // namespace Extensions
}  // namespace Orvale
