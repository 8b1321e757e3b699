#pragma once

#include <memory>
#include <optional>
#include "engine/render/hole.h"
#include "engine/render/model.h"
#include "engine/render/visual.h"
#include "engine/render/wash.h"

namespace engine {

// Shows a model. Its solids sit on the objects that are named like its bones; they are hidden while their
// bone is switched off, and sit on this object when there is no such bone.
class Solids final : public Visual {
    DESCRIBED(Visual)
public:
    const Ref<Model>& Shown() const { return model; }
    void SetModel(Ref<Model> next);
    // Looks for the bones below another object: clothes are shown on the bones of the figure that wears them.
    void SetSkeleton(Ref<SceneObject> next);
    const std::vector<Ref<SceneObject>>& Bones();  // as the model names them
    void SetBones(std::vector<Ref<SceneObject>> next) { bones = std::move(next); }
    SceneObject& Skeleton() const { return skeleton ? *skeleton : Object(); }
    void SetWash(const Wash& next) { wash = next; }  // a Figure above it does this
    void SetCastsShadow(bool casts) { castsShadow = casts; }

    void SetThroughMask(std::shared_ptr<const HoleMask> next) { throughMask = std::move(next); }
    // The model's mesh in regions as it stands now, in the world.
    Mesh Posed();

    void Prepare(CameraShot& shot) override;
    void Draw(CameraShot& shot) override;

private:
    std::vector<Matrix> Places();  // of the bones; all zero for one that is hidden
    Solids& Wearer();
    Vec3 LowestPlace();
    std::optional<Vec3> Foot();  // where its shadow begins
    void OnHide() override;
    void OnDestroy() override { RemoveFromStreet(); }
    void RemoveFromStreet();

    Ref<Model> model;
    Ref<SceneObject> skeleton;  // none: this object
    // Part of the street: all its light and shade are worked out once. It must not move, and has no bones.
    bool still = false;
    bool castsShadow = true;

    std::vector<Ref<SceneObject>> bones;
    Wash wash;
    std::shared_ptr<const HoleMask> throughMask;
    struct {
        Vec3 below = Vec3::One() * kInfinity;
        std::optional<float> height;
    } ground;  // as it was asked for last
};

}  // namespace engine
