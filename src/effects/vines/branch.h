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

// One vine of a boss. It grows along its nodes, and later retreats. Its growth is a number from MIN, where
// the vine is hidden, to MAX, where it has its full length.
class Branch : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr auto AMOUNT = "_Amount", RADIUS = "_Radius";  // numbers of the material
    static constexpr float MAX = 0.5f, MIN = -1;

    // The nodes are places in the space of this object. `speed` is the growth in a second. If `material` is
    // absent, the vine gets a plain one.
    void Init(std::vector<IvyNode> branchNodes, float branchRadius, engine::Ref<engine::Material> material,
              engine::Curve speedCurve, float speed);
    void UpdateVine(std::vector<IvyNode> nodes);  // moves the vine; there must be as many nodes as before

    void BeginMove(float speed);                            // lets the hidden vine grow
    void Hide();                                            // lets the whole vine retreat, four times as fast
    void Retreat() { startAnimate = MoveBackward = true; }  // lets the vine retreat from its present length

    float CurrentAmount() const { return _currentAmount; }
    // The growth from 0 to 1. It can end a little above 1, because the last step isn't cut.
    float Progress() const { return (_currentAmount - MIN) / (MAX - MIN); }
    bool StartAnimate() const { return startAnimate; }  // whether the vine grows or retreats at the moment

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void OnDestroy() override;
    void SetCurrentAmount(float amount) { Show(_currentAmount = amount); }
    void Show(float amount);

    engine::Tube tube;
    engine::Ref<engine::Solids> shown;
    engine::Ref<engine::Material> original;  // as given to Init; the vine shows a copy with its own numbers
    engine::Curve speedCurve;  // a factor for the speed of the visible growth, over the whole growth
    float growthSpeed = 0.5f, SpeedMul = 1;
    float _currentAmount = 0;   // the growth at an even speed, which decides when the vine is whole
    float toSetProp = 0;        // the growth with `speedCurve`
    float countTime = 0;        // the growth since the last start; in spite of its name, not a time
    float shownAmount = MAX;    // the growth that is visible
    bool startAnimate = false;  // whether the vine grows or retreats
    bool MoveBackward = false;  // whether the vine retreats
};

}  // namespace Orvale
