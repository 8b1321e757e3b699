#pragma once

#include <algorithm>
#include <vector>

#include "battle/kill_cam/last_shot_bullet.h"
#include "engine/core/error.h"
#include "engine/core/random.h"

namespace Orvale {

// Beside the first bullet, one from each of some other barrels.
class LastShotBulletVulcan final : public LastShotBullet {
    DESCRIBED(LastShotBullet)
public:
    void Init(GunController& gunController) override;  // those for which there is no barrel are hidden

    // So many different items, in the order in which they were drawn.
    template <class T>
    static std::vector<T> PickNSmall(std::vector<T> source, int n) {
        const int count = static_cast<int>(source.size());
        if (n < 0 || n > count) throw engine::Error("argument out of range: n");
        for (int i = 0; i < n; ++i) std::swap(source[i], source[engine::Random::Range(i, count)]);
        source.resize(n);
        return source;
    }

private:
    void OnCreate() override;

    int numberBullet = 1;
    std::vector<engine::Ref<engine::SceneObject>> ListBullets;  // data need give only the first
};

}  // namespace Orvale
