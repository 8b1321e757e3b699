#include "core/random_generator.h"

#include <numeric>

namespace Orvale::RandomGenerator {

int Choose(std::span<const float> weights) {
    const int count = static_cast<int>(weights.size());
    float roll = engine::Random::Value() * std::accumulate(weights.begin(), weights.end(), 0.0f);
    for (int i = 0; i < count; ++i) {
        if (roll < weights[i]) return i;
        roll -= weights[i];
    }
    return count - 1;
}

std::vector<int> ChooseSetWithDiffPercent(int count, const std::vector<int>& pool, float changeProbability) {
    std::vector<int> chosen(std::max(count, 0)), unused;
    for (int i = count - 1; i >= 0; --i) {
        const bool hasNext = i < count - 1;
        if (hasNext && engine::Random::Value() >= changeProbability) {
            chosen[i] = chosen[i + 1];
            continue;
        }
        if (unused.empty()) unused = pool;
        const int drawn = engine::Random::Range(0, static_cast<int>(unused.size()));
        chosen[i] = unused.at(drawn);
        unused.erase(unused.begin() + drawn);
    }
    return chosen;
}

}  // namespace Orvale::RandomGenerator
