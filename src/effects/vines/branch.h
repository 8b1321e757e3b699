#pragma once

#include "engine/animation/curve.h"
#include "engine/render/tube.h"
#include "engine/scene/component.h"

namespace engine {
class Material;
class Solids;
}  // namespace engine

namespace Orvale {

using IvyNode = engine::Tube::Node;

// One vine. It grows along its nodes and retreats again; its growth runs from MIN, hidden, to MAX, whole.
class Branch : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr auto AMOUNT = "_Amount", RADIUS = "_Radius";
    static constexpr float MAX = 0.5f, MIN = -1;

    // Nodes are places in the world, for a branch whose object stands at its origin.
    void Init(std::vector<IvyNode> branchNodes, float branchRadius, engine::Ref<engine::Material> material,
              engine::Curve speedCurve, float speed);
    void UpdateVine(std::vector<IvyNode> nodes);  // as many as before

    void BeginMove(float speed);                            // from hidden
    void Hide();                                            // from whole, four times as fast
    void Retreat() { startAnimate = MoveBackward = true; }  // from where it stands

    float CurrentAmount() const { return _currentAmount; }
    float Progress() const { return (_currentAmount - MIN) / (MAX - MIN); }  // goes a little beyond 1
    bool StartAnimate() const { return startAnimate; }

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void OnDestroy() override;
    void SetCurrentAmount(float amount) { Show(_currentAmount = amount); }
    void Show(float amount);

    engine::Tube tube;
    engine::Ref<engine::Solids> shown;
    engine::Ref<engine::Material> original;
    engine::Curve speedCurve;  // how fast the vine is seen to grow; CurrentAmount() grows evenly
    float growthSpeed = 0.5f, SpeedMul = 1;
    float _currentAmount = 0, toSetProp = 0, countTime = 0, shownAmount = MAX;
    bool startAnimate = false, MoveBackward = false;
};

}  // namespace Orvale
