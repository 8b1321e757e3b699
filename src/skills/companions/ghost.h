#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// Floats beside its player. Set off, it goes for one enemy after another and bites, until its time is over.
class Ghost : public SkillItem {
    DESCRIBED(SkillItem)
public:
    static int GetActiveGhost(const PlayerController& player);  // how many are hunting

private:
    engine::Routine<> Live() override;
    void Launched() override;
    void OnLateFrame() override;
    engine::Routine<> Hunt();
    void Bite(ZombieBase& enemy);
    void FlyTowards(engine::Vec3 place);
    bool IsHunting() const { return hunt.IsRunning(); }

    // Of its template
    float maxspeed = 20, accelerate = 20, reach = 1;
    engine::TemplateRef blood;
    engine::Ref<engine::SceneObject> trail;

    float speed = 0;
    engine::Ref<engine::SceneObject> home;
    engine::RoutineHandle hunt;
};

}  // namespace Orvale
