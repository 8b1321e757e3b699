#include <vector>

#include "engine/scene/scene_object.h"

namespace Orvale {

// Keeps each bone of `bone2` at its distance from that of `bone1`, whatever the clips do.
class ZombieFixBone : public engine::Component {
    DESCRIBED(engine::Component)
    void OnLateFrame() override {
        for (std::size_t i = 0; i < bone1.size(); ++i) {
            const engine::Vec3 from = bone1[i]->Position();
            bone2.at(i)->SetPosition(from + (bone2[i]->Position() - from).Normalized() * distance.at(i));
        }
    }

    std::vector<engine::Ref<engine::SceneObject>> bone1, bone2;
    std::vector<float> distance;
};
DESCRIBE(ZombieFixBone, bone1, bone2, distance)

}  // namespace Orvale
