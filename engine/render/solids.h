#pragma once

#include "engine/render/model.h"
#include "engine/render/visual.h"

namespace engine {

// Shows a model. Its solids sit on the objects below this one that are named like its bones; they are hidden
// while their bone is switched off, and sit on this object when there is no such bone.
class Solids final : public Visual {
    DESCRIBED(Visual)
public:
    const Ref<Model>& Shown() const { return model; }
    void SetModel(Ref<Model> next);

    void Prepare(Shot& shot) override;
    void Draw(Shot& shot) override;

private:
    void OnHide() override;
    void OnDestroy() override;
    void BindBones();

    Ref<Model> model;
    // Part of the street: all its light and shade are worked out once. It must not move, and has no bones.
    bool still = false;
    bool castsShadow = true;

    std::vector<Ref<SceneObject>> bones;  // by the model's number
};

}  // namespace engine
