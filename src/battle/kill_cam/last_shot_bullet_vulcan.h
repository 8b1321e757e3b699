#pragma once

#include <algorithm>
#include <vector>

#include "battle/kill_cam/last_shot_bullet.h"
#include "engine/core/error.h"
#include "engine/core/random.h"

namespace Orvale {

// The Vulcan's bullets in a kill-cam. The first one flies in the middle. Each other bullet starts at a random
// barrel of the gun.
class LastShotBulletVulcan final : public LastShotBullet {
    DESCRIBED(LastShotBullet)
public:
    void Init(GunController& gunController) override;  // hides bullets for which the gun has no barrel

    // `n` random items of `source`, each at most once.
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
    // A template only has to list the first bullet. OnCreate copies it until there are `numberBullet`.
    std::vector<engine::Ref<engine::SceneObject>> ListBullets;
};

}  // namespace Orvale
