#include "engine/render/solids.h"

#include "engine/render/shot.h"
#include "engine/render/still_solids.h"
#include "engine/scene/bones.h"

namespace engine {

DESCRIBE(Solids, model, skeleton, still, castsShadow)

void Solids::SetModel(Ref<Model> next) {
    OnDestroy();
    model = std::move(next);
    bones.clear();
}

void Solids::SetSkeleton(Ref<SceneObject> next) {
    skeleton = std::move(next);
    bones.clear();
}

const std::vector<Ref<SceneObject>>& Solids::Bones() {
    if (!bones.empty() || !model) return bones;
    for (const std::string& name : model->Bones()) {
        SceneObject* bone = name.empty() ? nullptr : FindBone(Skeleton(), name);
        bones.push_back(bone ? *bone : Object());
    }
    return bones;
}

void Solids::Prepare(Shot& shot) {
    if (still && model) shot.still->Show(Id(), *model, Object().ToWorldMatrix(), Object().Layer());
}

void Solids::Draw(Shot& shot) {
    if (still || !model) return;
    constexpr Matrix kHidden{{}};
    std::vector<Matrix> places;
    places.reserve(model->Bones().size());
    for (const Ref<SceneObject>& bone : Bones())
        places.push_back(bone && bone->IsActive() ? bone->ToWorldMatrix() : kHidden);
    places.resize(model->Bones().size(), kHidden);
    const Colour flash = Flash();
    shot.moving.Add(model, places, shot.lamps,
                    {Tint(), wash.Under(flash, flash, flash.a, 1), Dissolved(), castsShadow, IsInFront(),
                     SharedMaterial().Get()});
    if (!castsShadow || IsInFront()) return;
    // Where it touches the ground hardly any light comes.
    const float reach = bones.size() > 1 ? 0.45f * Object().Scale().x : model->Reach() * 0.7f;
    shot.ground.OnGround(shot.view, Position() + Vec3{0, 0.02f, 0}, {reach, reach * 0.8f},
                         {0.04f, 0.02f, 0.1f, 0.62f}, EffectList::Blend::Paint);
}

void Solids::OnHide() {
    if (still) StillSolids::Current().Hide(Id());
}

void Solids::OnDestroy() {
    if (still) StillSolids::Current().Remove(Id());
}

}  // namespace engine
