#pragma once

#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/animation/hand.h"
#include "engine/scene/component.h"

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

// Remembers how the bones of its object stood before anything moved them. Players add it by themselves; it
// stays when they go, so that the next one begins from the same places.
class BonesAtRest final : public Component {
    DESCRIBED(Component)
public:
    struct Bone {
        DESCRIBED_RECORD()
        Ref<SceneObject> object;
        Vec3 position;
        Rotation turn;
        Vec3 scale;
    };
    const Bone& Of(SceneObject& object);
    // Its own object rests where it stands now: a pool has put it somewhere else.
    void TakeNewPlace();
    int TimesPlaced() const { return timesPlaced; }

private:
    std::vector<Bone> bones;
    int timesPlaced = 0;
};

// The scene objects that are a figure's bones: the first ones of each name below the figure's own object, and
// that itself as ".". Bones that it lacks are left out.
class Skeleton {
public:
    void Bind(SceneObject& figure, const Rig& rig);
    void Take(const Pose& pose);
    // By slot, whether the bone is one of these or below one.
    std::vector<bool> Below(const std::vector<std::string>& names) const;

private:
    struct Bone {
        BonesAtRest::Bone rest;
        Vec3 move, scale;  // as last written
    };
    struct Hold {
        std::size_t slot;
        Ref<Hand> hand;
        std::string place;
    };
    void FindRest();

    std::vector<Bone> bones;  // by slot
    std::vector<Hold> holds;
    Ref<BonesAtRest> atRest;
    int timesPlaced = 0;
};

}  // namespace engine
