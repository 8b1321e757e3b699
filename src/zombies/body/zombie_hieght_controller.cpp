#include "zombies/body/zombie_hieght_controller.h"

#include "engine/navigation/navigation_agent.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(ZombieHieghtController)

void ZombieHieghtController::ObjStay(float heightPlus) {
    const float height = Agent() ? Agent()->BaseOffset() : Position().y;
    if (std::abs(height - heightPlus) > 1e-5f && !tweener.IsRunning()) MoveTo(heightPlus);
}

// An agent would hold him on the ground, so it takes the height along.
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
