#pragma once

#include "engine/scene/component.h"

namespace engine {
class Camera;
}

namespace Orvale {

class OBThrowByZombie;
class ZombieBase;
enum class ZombieModel : int;

// What enemies walk to and attack: a player, a beacon, or the turret or prism of a skill.
class IEnemyTarget {
public:
    virtual int Priority() const = 0;  // enemies attack the target with the highest priority
    virtual bool IsMain() const = 0;   // whether this is the user's own player
    virtual bool isDead() const = 0;
    virtual float behitRadius() const = 0;  // metres; nothing asks for this
    virtual engine::SceneObject& GetTransform() const = 0;
    // `dame` is the damage. `myModel` is the kind of enemy whose hit the player's view shows when `attacker`
    // is null. With `isIgnoreArmor`, armour takes nothing of the damage. `objThrow` is the thing that has
    // hit, if the enemy threw one.
    virtual void BeHit(double dame, ZombieModel myModel, ZombieBase* attacker = nullptr,
                       bool isIgnoreArmor = false, OBThrowByZombie* objThrow = nullptr) = 0;

    // The yaws in degrees between which the target can look. Enemies only attack from these directions. A
    // range through 0 has a maximum above 360: from 300 to 400 means from 300 to 40.
    float minimumX = -360, maximumX = 360;
    engine::Ref<engine::Camera> mainCamera;  // the eye of a player; may be null for other targets

protected:
    ~IEnemyTarget() = default;
};

}  // namespace Orvale
