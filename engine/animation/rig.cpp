#include "engine/animation/rig.h"

#include <algorithm>

namespace engine {

namespace {

SceneObject* FindBone(const SceneObject& above, const std::string& name) {
    for (SceneObject* child : above.Children()) {
        if (child->Name() == name) return child;
        if (SceneObject* found = FindBone(*child, name)) return found;
    }
    return nullptr;
}

}  // namespace

std::vector<int> Rig::Add(const Clip& clip) {
    std::vector<int> slots;
    for (const std::string& name : clip.Bones()) {
        const auto known = std::ranges::find(names, name);
        slots.push_back(static_cast<int>(known - names.begin()));
        if (known == names.end()) names.push_back(name);
    }
    return slots;
}

void Skeleton::Bind(const SceneObject& figure, const Rig& rig) {
    const std::vector<Bone> known = std::exchange(bones, {});
    for (const std::string& name : rig.Names()) {
        SceneObject* const object = FindBone(figure, name);
        const auto same =
            std::ranges::find_if(known, [&](const Bone& bone) { return object && bone.object == object; });
        if (same != known.end())
            bones.push_back(*same);
        else if (object)
            bones.push_back({object, object->LocalPosition(), object->LocalScale(), object->LocalTurn()});
        else
            bones.push_back({});
    }
}

void Skeleton::Take(const Pose& pose) {
    for (std::size_t i = 0; i < bones.size(); ++i) {
        Bone& bone = bones[i];
        SceneObject* const object = bone.object.Get();
        if (!object) continue;
        object->SetLocalTurn(bone.turn * pose[i].turn);
        if (!(pose[i].move == bone.move))
            object->SetLocalPosition(bone.position + (bone.move = pose[i].move));
        if (!(pose[i].scale == bone.size)) object->SetLocalScale(bone.scale * (bone.size = pose[i].scale));
    }
}

std::vector<bool> Skeleton::Below(const std::vector<std::string>& names) const {
    std::vector<bool> below;
    for (const Bone& bone : bones) {
        const SceneObject* object = bone.object.Get();
        while (object && std::ranges::find(names, object->Name()) == names.end()) object = object->Parent();
        below.push_back(object != nullptr);
    }
    return below;
}

}  // namespace engine
