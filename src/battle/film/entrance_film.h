#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// A boss comes on: once in a battle the view goes to him, and he towers before it with his name. A new touch
// ends that. On the player's camera.
class EntranceFilm final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<EntranceFilm> Current();  // absent without a battle
    static bool IsRunning();

    void Offer(ZombieBase& boss);  // in each frame from his first on
    void End();

private:
    void OnFrame() override;
    static bool IsPictureLit();
    static bool WouldCostTime();

    engine::Ref<ZombieBase> boss;
    float left = 0;          // seconds before him
    engine::Vec3 head, way;  // his, and from it to the eye
    bool isShown = false;    // stays set: no second one in this battle
};

}  // namespace Orvale
