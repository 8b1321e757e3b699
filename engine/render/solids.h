#pragma once

#include <memory>
#include <optional>
#include "engine/render/hole.h"
#include "engine/render/model.h"
#include "engine/render/visual.h"
#include "engine/render/wash.h"

namespace engine {

// Shows a model. Each solid of the model moves with the object below this one that has the name of its bone.
// If there is no such object, the solid moves with this object. While the bone's object is switched off, its
// solids are hidden.
class Solids final : public Visual {
    DESCRIBED(Visual)
public:
    const Ref<Model>& Shown() const { return model; }  // the model
    void SetModel(Ref<Model> next);
    // Looks for the bones below another object: clothes are shown on the bones of the figure that wears them.
    void SetSkeleton(Ref<SceneObject> next);
    const std::vector<Ref<SceneObject>>& Bones();  // in the order of Model::Bones()
    void SetBones(std::vector<Ref<SceneObject>> next) { bones = std::move(next); }
    SceneObject& Skeleton() const { return skeleton ? *skeleton : Object(); }
    void SetWash(const Wash& next) { wash = next; }  // called by the Figure above this object
    void SetCastsShadow(bool casts) { castsShadow = casts; }

    // Holes that are cut into the solids, in addition to those of the material.
    void SetThroughMask(std::shared_ptr<const HoleMask> next) { throughMask = std::move(next); }
    // The model's mesh in its present pose and in places of the world, with the regions along which it can be
    // cut apart.
    Mesh Posed();

    void Prepare(CameraShot& shot) override;
    void Draw(CameraShot& shot) override;

private:
    std::vector<Matrix> Places();  // where the bones are; a hidden bone has a matrix of zeros
    Solids& Wearer();              // the figure that wears or holds this thing, or this thing itself
    Vec3 LowestPlace();            // below the middle of the bones
    std::optional<Vec3> Foot();    // where the shadow begins, or nothing if there is no ground for a shadow
    void OnHide() override;
    void OnDestroy() override { RemoveFromStreet(); }
    void RemoveFromStreet();  // removes a still thing from StillSolids

    Ref<Model> model;
    Ref<SceneObject> skeleton;  // null: this object
    // The thing belongs to the street, and never moves. Its light and shadows are calculated only once. It
    // can't have bones.
    bool still = false;
    bool castsShadow = true;

    std::vector<Ref<SceneObject>> bones;
    Wash wash;
    std::shared_ptr<const HoleMask> throughMask;
    // The last answer of ShadowGround::heightBelow, and the place that it was for. The ground is looked for
    // again when the thing has moved.
    struct {
        Vec3 below = Vec3::One() * kInfinity;
        std::optional<float> height;
    } ground;
};

}  // namespace engine
