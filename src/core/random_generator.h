#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "engine/core/random.h"

namespace Orvale {

// Choices by the game's shared chance.
namespace RandomGenerator {

int Choose(std::span<const float> weights);  // an index; the last one when nothing has a weight

// So many different ones, in their order.
template <class T>
std::vector<T> ChooseSet(int count, const std::vector<T>& candidates) {
    std::vector<T> chosen(count);
    for (int left = static_cast<int>(candidates.size()); left > 0 && count > 0; --left)
        if (engine::Random::Value() <= static_cast<float>(count) / static_cast<float>(left))
            chosen[--count] = candidates[left - 1];
    return chosen;
}

// Each is the same as its neighbour, unless a change is rolled. None comes again before the pool is used up.
std::vector<int> ChooseSetWithDiffPercent(int count, const std::vector<int>& pool, float changeProbability);

}  // namespace RandomGenerator

namespace Extensions {

template <class T>
std::vector<T>& AddRangeUnique(std::vector<T>& list, const std::vector<T>& source) {
    for (const T& item : source)
        if (std::ranges::find(list, item) == list.end()) list.push_back(item);
    return list;
}

// Swaps each with any other, which likes some orders better.
template <class T>
void Shuffle(std::vector<T>& list, engine::RandomSource& random) {
    for (T& item : list) std::swap(item, list[random.Range(0, static_cast<int>(list.size()))]);
}

// All orders alike.
template <class T>
void Shuffle(engine::RandomSource& random, std::vector<T>& list) {
    for (int left = static_cast<int>(list.size()); left > 1; --left)
        std::swap(list[left - 1], list[random.Range(0, left)]);
}

}  // namespace Extensions
}  // namespace Orvale
