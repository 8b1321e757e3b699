#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// A ghost that floats beside the player for the whole battle. When a hit sets off the skill, the ghost hunts:
// it bites one enemy after another for some seconds, and then comes back.
class Ghost : public SkillItem {
    DESCRIBED(SkillItem)
public:
    // How many ghosts of the player are hunting. He has only one, so this is 1 or 0.
    static int GetActiveGhost(const PlayerController& player);

private:
    engine::Routine<> Live() override;
    void Launched() override;  // begins a hunt
    void OnLateFrame() override;
    engine::Routine<> Hunt();
    void Bite(ZombieBase& enemy);
    void FlyTowards(engine::Vec3 place);
    bool IsHunting() const { return hunt.IsRunning(); }

    // ---- Values from the template
    float maxspeed = 20, accelerate = 20;    // metres a second, and what each second adds to the speed
    float reach = 1;                         // metres from an enemy's head at which the ghost bites
    engine::TemplateRef blood;               // the effect of a bite
    engine::Ref<engine::SceneObject> trail;  // only seen when the ghost is some metres from the player

    // ---- The present state
    float speed = 0;                        // metres a second
    engine::Ref<engine::SceneObject> home;  // the ghost's place beside the player
    engine::RoutineHandle hunt;
};

}  // namespace Orvale
