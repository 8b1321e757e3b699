#include "battle/level/raven_spline_manager.h"

namespace Orvale {

DESCRIBE(RavenAppearPath, appearSpline, moveSpline, numEndNodes, val, alpha)
DESCRIBE(RavenSplineManager)

float RavenAppearPath::PlaceOfEndNode(int number) const {
    return engine::Repeat(val + alpha / moveSpline->Length() * static_cast<float>(number), 1);
}

void RavenAppearPath::Calculate() {
    const auto& nodes = appearSpline->nodes;
    if (std::ssize(nodes) < numEndNodes) return;
    for (int i = 0; i < numEndNodes; ++i)
        nodes[nodes.size() - numEndNodes + i]->SetPosition(moveSpline->PositionAt(PlaceOfEndNode(i)));
}

void RavenSplineManager::OnCreate() {
    ManualSingletonMono::OnCreate();
    ravenAppearPaths = Object().GetAllBelow<RavenAppearPath>();
    if (Object().ChildCount() > 1) ravenMovePaths = Object().Child(1).GetAllBelow<engine::Spline>();
}

engine::Ref<RavenAppearPath> RavenSplineManager::GetRavenAppearPathByIndex(std::size_t index) const {
    return ravenAppearPaths.at(index < ravenAppearPaths.size() ? index : 0);
}

engine::Ref<engine::Spline> RavenSplineManager::GetRavenMovePathByIndex(std::size_t index) const {
    return ravenMovePaths.at(index < ravenMovePaths.size() ? index : 0);
}

}  // namespace Orvale
