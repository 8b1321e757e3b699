#include "zombies/body/zombie_hieght_controller.h"

#include "engine/navigation/navigation_agent.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(ZombieHieghtController)

// Lifts the enemy again if something else than the zone has changed his height.
void ZombieHieghtController::ObjStay(float heightPlus) {
    const float height = Agent() ? Agent()->BaseOffset() : Position().y;
    const bool isThere = std::abs(height - heightPlus) <= 1e-5f;
    if (!isThere && !tweener.IsRunning()) MoveTo(heightPlus);
}

// An agent puts the enemy back to the ground in each frame. So for an enemy with an agent, the agent's
// offset is changed instead of his position.
void ZombieHieghtController::MoveTo(float height) {
    constexpr float kLift = 0.3f;  // seconds
    tweener.Kill();
    if (const auto agent = Agent())
        tweener = Tween::To(
            *this, [agent] { return agent->BaseOffset(); }, [agent](float at) { agent->SetBaseOffset(at); },
            height, kLift);
    else
        tweener = Tween::Move(Object(), {Position().x, height, Position().z}, kLift);
    tweener.Ease(engine::Ease::Linear);
}

engine::Ref<engine::NavigationAgent> ZombieHieghtController::Agent() const {
    const auto agent = Get<engine::NavigationAgent>();
    return agent && agent->IsEnabled() ? agent : nullptr;
}

}  // namespace Orvale
