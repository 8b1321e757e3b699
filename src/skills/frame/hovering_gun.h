#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// A gun that hangs in the air for a while, goes for the nearest enemy, and shoots him from above. Its
// animator has the bool "Shoot"; as long as that is set, a clip calls `FireLeft` or `FireRight` for each
// shot.
class HoveringGun : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(float hover) { height = hover; }
    // So high, or 2 metres less where anything is overhead.
    static float HeightOver(engine::Vec3 place, float height);

protected:
    virtual void Fire(engine::SceneObject& muzzle);
    virtual engine::Routine<> AfterHunt() { co_return; }
    bool IsHunting() const { return hunt.IsRunning(); }
    void SetShooting(bool isOn);
    void LookAtTarget();

    void FireLeft() { Fire(*_firePosLeft); }
    void FireRight() { Fire(*_firePosRight); }

    ZombieHandle target;
    float height = 4;  // over his head

    // Of its template
    float factor = 2;                    // of the damage, a shot
    float lifeTime = 10;                 // seconds, with the first one, in which it only appears
    float speed = 7;                     // metres a second
    float startsWithin = 6, loses = 10;  // metres to its place above him, and to himself
    engine::Vec3 sways;                  // metres a second at most
    engine::Ref<engine::SceneObject> _firePosLeft, _firePosRight;
    engine::TemplateRef shot, fxBulletHit;  // from the muzzle to him, and on him

private:
    engine::Routine<> Live() override;
    engine::Routine<> Hunt();

    engine::RoutineHandle hunt;
};

}  // namespace Orvale
