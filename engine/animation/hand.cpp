#include "engine/animation/hand.h"

#include "engine/scene/bones.h"

namespace engine {

DESCRIBE(Hand, among, rest, sleeve, elbow, sleeveLength)

void Hand::OnLateFrame() {
    Vec3 position;
    Rotation turn;
    float total = 0;
    const auto add = [&](const std::string& name, float share) {
        if (share <= 0) return;
        const SceneObject* place = FindBone(*among, name, /*withInactive=*/false);
        if (!place) return;
        // The average of all places so far, weighted by their shares.
        total += share;
        position = Lerp(position, place->Position(), share / total);
        turn = Slerp(turn, place->Turn(), share / total);
    };
    for (const auto& [name, share] : shares) add(name, share);
    add(rest, 1 - total);
    if (total > 0) Object().SetPlace(position, turn);
    if (!sleeve) return;
    sleeve->LookAt(elbow->Position(), among->Up());
    if (sleeveLength <= 0) return;
    const float toElbow = Distance(sleeve->Position(), elbow->Position());
    sleeve->SetLocalScale({1, 1, toElbow / sleeveLength});
}

}  // namespace engine
