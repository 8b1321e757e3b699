#pragma once

#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/scene/scene_object.h"

namespace engine {

// The bones that a group of clips moves, each with its slot in a pose.
class Rig {
public:
    // Where the clip's bones stand in a pose, in the clip's order.
    std::vector<int> Add(const Clip& clip);

    const std::vector<std::string>& Names() const { return names; }

private:
    std::vector<std::string> names;
};

// The scene objects that are a figure's bones: the first ones of each name below the figure's own object.
// Bones that it lacks are left out.
class Skeleton {
public:
    // Bones that were bound before keep their place at rest.
    void Bind(const SceneObject& figure, const Rig& rig);
    // Writes only what the clips move.
    void Take(const Pose& pose);
    // By slot, whether the bone is one of these or below one.
    std::vector<bool> Below(const std::vector<std::string>& names) const;

private:
    struct Bone {
        Ref<SceneObject> object;
        Vec3 position, scale;  // at rest
        Rotation turn;
        Vec3 move, size = Vec3::One();  // as last written
    };
    std::vector<Bone> bones;  // by slot
};

}  // namespace engine
