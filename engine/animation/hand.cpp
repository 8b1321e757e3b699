#include "engine/animation/hand.h"

#include "engine/scene/bones.h"

namespace engine {

DESCRIBE(Hand, among, rest, sleeve, elbow, sleeveLength)

void Hand::OnLateFrame() {
    Vec3 position;
    Rotation turn;
    float total = 0;
    const auto add = [&](const std::string& name, float share) {
        const SceneObject* place = share > 0 ? FindBone(*among, name, false) : nullptr;
        if (!place) return;
        total += share;
        position = Lerp(position, place->Position(), share / total);
        turn = Slerp(turn, place->Turn(), share / total);
    };
    for (const auto& [name, share] : shares) add(name, share);
    add(rest, 1 - total);
    if (total > 0) Object().SetPlace(position, turn);
    if (!sleeve) return;
    sleeve->LookAt(elbow->Position(), among->Up());
    if (sleeveLength > 0)
        sleeve->SetLocalScale({1, 1, Distance(sleeve->Position(), elbow->Position()) / sleeveLength});
}

}  // namespace engine
