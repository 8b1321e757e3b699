#include "engine/render/solids.h"

#include "engine/render/shot.h"
#include "engine/render/still_solids.h"

namespace engine {

DESCRIBE(Solids, model, skeleton, still, castsShadow)

namespace {

SceneObject* FindBelow(SceneObject& above, std::string_view name) {
    for (SceneObject* child : above.Children()) {
        if (child->Name() == name) return child;
        if (SceneObject* found = FindBelow(*child, name)) return found;
    }
    return nullptr;
}

}  // namespace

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
        SceneObject* bone = name.empty() ? nullptr : FindBelow(skeleton ? *skeleton : Object(), name);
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
    shot.moving.Add(model, places, shot.lamps, {Tint(), Flash(), Dissolved(), castsShadow});
    if (!castsShadow) return;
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
