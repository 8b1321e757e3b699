#pragma once

#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/animation/hand.h"
#include "engine/scene/component.h"

namespace engine {

// All bones that a group of clips moves. The index of a bone in Names() is its slot: its index in a Pose.
class Rig {
public:
    // Adds the clip's bones, and returns their slots in the order of the clip.
    std::vector<int> Add(const Clip& clip);

    const std::vector<std::string>& Names() const { return names; }

private:
    std::vector<std::string> names;
};

// Remembers how the bones of a figure stood before any clip moved them. Animators and clip players add this
// component by themselves. BonesAtRest stays when they are removed, so the next animator starts from the same
// places.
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
    const Bone& Of(SceneObject& object);  // the first call for an object stores its present place
    // A pool, which uses figures again, calls this after it has put the figure somewhere else. The new place
    // is then the place at rest of the figure's own object.
    void TakeNewPlace();
    int TimesPlaced() const { return timesPlaced; }  // how often TakeNewPlace has changed something

private:
    std::vector<Bone> bones;
    int timesPlaced = 0;
};

// Finds a figure's bones by their names among the objects below the figure, and moves them. The figure's own
// object is the bone ".". Bones that the figure lacks are ignored.
class Skeleton {
public:
    void Bind(SceneObject& figure, const Rig& rig);  // finds the bones
    void Apply(const Pose& pose);                    // moves the bones
    // For each slot, whether the bone has one of these names or is below such a bone.
    std::vector<bool> Below(const std::vector<std::string>& names) const;

private:
    struct Bone {
        BonesAtRest::Bone rest;  // has no object if the slot is a Hold, or if the figure lacks the bone
        Vec3 move, scale;        // the values that Apply last wrote
    };
    // A slot that says where a hand is (Clip::kHolds) instead of moving a bone.
    struct Hold {
        std::size_t slot;
        Ref<Hand> hand;
        std::string place;
    };
    void FindRest();  // reads the places at rest of all bones

    std::vector<Bone> bones;  // the index is the slot
    std::vector<Hold> holds;
    Ref<BonesAtRest> atRest;
    int timesPlaced = 0;  // TimesPlaced() of `atRest` when FindRest last read the places
};

}  // namespace engine
