#include "engine/animation/rig.h"

#include <algorithm>

#include "engine/scene/bones.h"

namespace engine {

std::vector<int> Rig::Add(const Clip& clip) {
    std::vector<int> slots;
    for (const std::string& name : clip.Bones()) {
        const auto found = std::ranges::find(names, name);
        slots.push_back(static_cast<int>(found - names.begin()));
        if (found == names.end()) names.push_back(name);
    }
    return slots;
}

DESCRIBE(BonesAtRest::Bone, object, position, turn, scale)
DESCRIBE(BonesAtRest, bones)

const BonesAtRest::Bone& BonesAtRest::Of(SceneObject& object) {
    const auto found = std::ranges::find(bones, &object, [](const Bone& bone) { return bone.object.Get(); });
    if (found != bones.end()) return *found;
    return bones.emplace_back(Bone{object, object.LocalPosition(), object.LocalTurn(), object.LocalScale()});
}

void BonesAtRest::TakeNewPlace() {
    const auto erased =
        std::erase_if(bones, [this](const Bone& bone) { return bone.object.Get() == &Object(); });
    if (erased == 0) return;  // no clip moves the figure's own object
    Of(Object());             // stores its new place
    ++timesPlaced;
}

void Skeleton::Bind(SceneObject& figure, const Rig& rig) {
    atRest = figure.GetOrAdd<BonesAtRest>();
    bones.clear();
    holds.clear();
    for (const std::string& name : rig.Names()) {
        const std::size_t mark = name.find(Clip::kHolds);
        const bool isHold = mark != name.npos;
        SceneObject* const object = FindBone(figure, name.substr(0, mark));
        if (object && isHold) {
            const std::size_t slot = bones.size();
            holds.push_back({slot, object->GetAbove<Hand>(), name.substr(mark + 1)});
            if (holds.back().hand) holds.back().hand->LetGo();  // forgets the places of earlier clips
        }
        bones.emplace_back().rest.object = isHold ? nullptr : object;
    }
    FindRest();
}

void Skeleton::FindRest() {
    // This value differs from every other one, so Apply writes the first pose in any case.
    constexpr float kNever = std::numeric_limits<float>::quiet_NaN();
    timesPlaced = atRest->TimesPlaced();
    for (Bone& bone : bones)
        if (bone.rest.object) bone = {atRest->Of(*bone.rest.object), {kNever, 0, 0}, {kNever, 0, 0}};
}

void Skeleton::Apply(const Pose& pose) {
    if (atRest && atRest->TimesPlaced() != timesPlaced) FindRest();
    for (const auto& [slot, hand, place] : holds)
        if (hand) hand->Hold(place, /*share=*/pose[slot].move.y);
    for (std::size_t i = 0; i < bones.size(); ++i) {
        auto& [rest, move, scale] = bones[i];
        SceneObject* const object = rest.object.Get();
        if (!object) continue;
        // The turn is written in every frame, but position and scale only when the clip changes them. Until
        // then they stay as other code has set them.
        object->SetLocalTurn(rest.turn * pose[i].turn);
        if (!(pose[i].move == move)) {
            move = pose[i].move;
            object->SetLocalPosition(rest.position + move);
        }
        if (!(pose[i].scale == scale)) {
            scale = pose[i].scale;
            object->SetLocalScale(rest.scale * scale);
        }
    }
}

std::vector<bool> Skeleton::Below(const std::vector<std::string>& names) const {
    std::vector<bool> below;
    for (const Bone& bone : bones) {
        const SceneObject* object = bone.rest.object.Get();
        while (object && std::ranges::find(names, object->Name()) == names.end()) object = object->Parent();
        below.push_back(object != nullptr);
    }
    return below;
}

}  // namespace engine
