#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Material;
}

namespace Orvale {

class ZombieBase;

// Lets an enemy fall to dust, and then sends him back to his pool.
class ZombieDissolve : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Dissolve();

private:
    void OnFrame() override;

    engine::Ref<ZombieBase> zombieRoot;
    float m_fDestruktionSpeed = 0.4f;

    std::vector<engine::Ref<engine::Material>> m_Mat;
    float m_fTime = 0;
    bool isNeedUpdate = false;
};

}  // namespace Orvale
