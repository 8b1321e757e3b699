#pragma once

#include <map>
#include <vector>

#include "engine/core/random.h"

namespace Orvale {

// Hands out the rows of a scene in random order, each once before any comes again.
template <class Row>
class RandomPositions {
public:
    // `all` are the scene's rows; `isSame` tells which others go with the one that is drawn.
    template <class IsSame>
    Row* Draw(int scene, const std::vector<Row*>& all, engine::RandomSource& random, IsSame isSame) {
        std::vector<Row*>& left = leftInScene[scene];
        if (left.empty()) left = all;
        if (left.empty()) return nullptr;
        // The last one waits until it is alone.
        Row* row = left[random.Range(0, static_cast<int>(left.size()) - 1)];
        std::erase_if(left, [&](const Row* other) { return isSame(*row, *other); });
        return row;
    }
    void Clear() { leftInScene.clear(); }

private:
    std::map<int, std::vector<Row*>> leftInScene;
};

}  // namespace Orvale
