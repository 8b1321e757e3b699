#include "zombies/kinds/humvee/parts/humvee_body_component.h"

#include "engine/audio/sound_source.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(HumveeBodyComponent, group_Eff_1, group_Eff_2, group_Eff_3, group_Eff_4)

void HumveeBodyComponent::SetPhaseDestroy(double hpThreshold) {
    HumveeComponent::SetPhaseDestroy(hpThreshold);
    // The numbers of the effects are not those of the phases: the first phase shows the effects 1 and 3.
    if (Current_DestroyPhase == 1) {
        group_Eff_3->SetActive(true);
        group_Eff_1->SetActive(true);
    }
    if (Current_DestroyPhase == 2) group_Eff_2->SetActive(true);
    if (Current_DestroyPhase == 3) group_Eff_4->SetActive(true);
}

void HumveeBodyComponent::SetPhaseExplosion(engine::Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    explosionEff->SetActive(true);
    ShowBroken();
    col->SetEnabled(false);
    constexpr float kForce = 4000, kLift = 2;  // larger values throw the wreck farther, and higher
    broken_Object->Get<engine::RigidBody>()->ApplyExplosion(exploPos, kForce, kBlastRadius, kLift);
    if (GameHub::instance()->userData->isEnableSoundEffect()) audSource->Play();
}

}  // namespace Orvale
