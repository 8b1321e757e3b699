#include "engine/animation/rig.h"

#include <algorithm>

#include "engine/scene/bones.h"

namespace engine {

std::vector<int> Rig::Add(const Clip& clip) {
    std::vector<int> slots;
    for (const std::string& name : clip.Bones()) {
        const auto known = std::ranges::find(names, name);
        slots.push_back(static_cast<int>(known - names.begin()));
        if (known == names.end()) names.push_back(name);
    }
    return slots;
}

DESCRIBE(BonesAtRest::Bone, object, position, turn, scale)
DESCRIBE(BonesAtRest, bones)

const BonesAtRest::Bone& BonesAtRest::Of(SceneObject& object) {
    const auto known = std::ranges::find(bones, &object, [](const Bone& bone) { return bone.object.Get(); });
    if (known != bones.end()) return *known;
    return bones.emplace_back(Bone{object, object.LocalPosition(), object.LocalTurn(), object.LocalScale()});
}

void BonesAtRest::TakeNewPlace() {
    if (std::erase_if(bones, [this](const Bone& bone) { return bone.object.Get() == &Object(); }) == 0)
        return;
    Of(Object());
    ++timesPlaced;
}

void Skeleton::Bind(SceneObject& figure, const Rig& rig) {
    atRest = figure.GetOrAdd<BonesAtRest>();
    bones.clear();
    holds.clear();
    for (const std::string& name : rig.Names()) {
        const std::size_t mark = name.find(Clip::kHolds);
        SceneObject* const object = FindBone(figure, name.substr(0, mark));
        if (object && mark != name.npos) {
            holds.push_back({bones.size(), object->GetAbove<Hand>(), name.substr(mark + 1)});
            if (holds.back().hand) holds.back().hand->LetGo();
        }
        bones.emplace_back().rest.object = mark == name.npos ? object : nullptr;
    }
    FindRest();
}

void Skeleton::FindRest() {
    constexpr float kNever = std::numeric_limits<float>::quiet_NaN();  // differs from whatever comes first
    timesPlaced = atRest->TimesPlaced();
    for (Bone& bone : bones)
        if (bone.rest.object) bone = {atRest->Of(*bone.rest.object), {kNever, 0, 0}, {kNever, 0, 0}};
}

void Skeleton::Take(const Pose& pose) {
    if (atRest && atRest->TimesPlaced() != timesPlaced) FindRest();
    for (const auto& [slot, hand, place] : holds)
        if (hand) hand->Hold(place, pose[slot].move.y);
    for (std::size_t i = 0; i < bones.size(); ++i) {
        auto& [rest, move, scale] = bones[i];
        SceneObject* const object = rest.object.Get();
        if (!object) continue;
        object->SetLocalTurn(rest.turn * pose[i].turn);
        if (!(pose[i].move == move)) object->SetLocalPosition(rest.position + (move = pose[i].move));
        if (!(pose[i].scale == scale)) object->SetLocalScale(rest.scale * (scale = pose[i].scale));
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
