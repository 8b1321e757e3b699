#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// A gun that flies about for some seconds. It goes to the nearest enemy and shoots him from above.
//
// Its animator needs a parameter "Shoot" of the type bool. While the parameter is true, a clip must play that
// calls `FireLeft` or `FireRight` for each shot.
class HoveringGun : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(float hover) { height = hover; }
    // How high a gun should hang over `place`: `height`, but 2 metres less if there is a ceiling or a roof.
    static float HeightOver(engine::Vec3 place, float height);

protected:
    virtual void Fire(engine::SceneObject& muzzle);
    virtual engine::Routine<> AfterHunt() { co_return; }  // runs before the gun vanishes
    bool IsHunting() const { return hunt.IsRunning(); }   // until `lifeTime` is over
    void SetShooting(bool isOn);                          // sets the animator's parameter "Shoot"
    void LookAtTarget();

    void FireLeft() { Fire(*_firePosLeft); }
    void FireRight() { Fire(*_firePosRight); }

    ZombieHandle target;
    float height = 4;  // metres from the target up to the place where the gun shoots

    // ---- Set in the template
    float factor = 2;        // the damage of a shot, as a multiple of the skill's damage
    float lifeTime = 10;     // seconds; in the first second, the gun only appears
    float speed = 7;         // metres a second
    float startsWithin = 6;  // metres from the place above the target at which the gun begins to shoot
    float loses = 10;        // metres from the target at which the gun stops shooting and follows him
    engine::Vec3 sways;      // metres a second at most that the gun sways to and fro
    engine::Ref<engine::SceneObject> _firePosLeft, _firePosRight;
    engine::TemplateRef shot;         // an effect from the muzzle to the target
    engine::TemplateRef fxBulletHit;  // an effect on the target

private:
    engine::Routine<> Live() override;
    engine::Routine<> Hunt();

    engine::RoutineHandle hunt;
};

}  // namespace Orvale
