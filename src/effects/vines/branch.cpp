#include "effects/vines/branch.h"

#include "effects/vines/mesh_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/solids.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Branch)

void Branch::Init(std::vector<IvyNode> branchNodes, float branchRadius, Ref<Material> material, Curve curve,
                  float speed) {
    original = std::move(material);
    if (!original) {
        original = Assets::Make<Material>();
        original->SetShader(Shader::Named("Specular"));
    }
    constexpr int kSides = 8;
    tube = {std::move(branchNodes),
            branchRadius,
            kSides,
            {original->Colour(MeshGroupRenderer::COLOR), original->Colour(MeshGroupRenderer::COLOREND)}};
    speedCurve = std::move(curve);
    growthSpeed = speed;
    countTime = toSetProp = 0;

    shown = Object().GetOrAdd<Solids>();
    shown->SetMaterial(original);
    shown->OwnMaterial().Set("_NoiseOffset", Random::Value());
    shown->OwnMaterial().Set(RADIUS, branchRadius);
    shown->SetModel(Assets::Make<Model>()->RigidWith(tube.Whole()));
    Show(MAX);
}

// Usually BeginMove has been called before, so the vine is still hidden here.
void Branch::OnSceneStart() { Show(_currentAmount); }

void Branch::OnDestroy() { MeshManager::instance()->Forget(Object()); }

void Branch::UpdateVine(std::vector<IvyNode> nodes) {
    if (tube.nodes.empty()) return;
    tube.nodes = std::move(nodes);
    Show(shownAmount);
}

void Branch::Show(float amount) {
    shownAmount = amount;
    if (!shown) return;
    shown->OwnMaterial().Set(AMOUNT, amount);
    tube.Grow(shown->Shown()->Edit(), InverseLerp(MIN, MAX, amount));
}

void Branch::BeginMove(float speed) {
    startAnimate = true;
    MoveBackward = false;
    SpeedMul = 1;
    growthSpeed = speed;
    toSetProp = MIN;
    SetCurrentAmount(MIN);
}

void Branch::Hide() {
    startAnimate = true;
    MoveBackward = true;
    SpeedMul = 4;
    toSetProp = MAX;
    SetCurrentAmount(MAX);
}

void Branch::OnFrame() {
    if (!startAnimate) return;
    const float step = Time::Delta() * growthSpeed * SpeedMul * (MoveBackward ? -1.0f : 1.0f);
    countTime += step;
    _currentAmount += step;
    toSetProp += step * speedCurve.At(countTime / (MAX - MIN));
    Show(MoveBackward ? _currentAmount : toSetProp);  // `speedCurve` only applies while the vine grows
    const bool isWhole = _currentAmount >= MAX, isGone = MoveBackward && _currentAmount <= MIN;
    if (!isWhole && !isGone) return;
    if (isWhole) {
        Show(MAX);
        MeshManager::instance()->addMesh(Object(), shown->Shown(), *original);
    }
    startAnimate = false;
    countTime = 0;
}

}  // namespace Orvale
