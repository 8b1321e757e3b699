#pragma once

#include "engine/scene/component.h"

namespace engine {
class Camera;
}

namespace Orvale {

class OBThrowByZombie;
class ZombieBase;
enum class ZombieModel : int;

// What enemies walk to and attack: a player, a beacon, a turret.
class IEnemyTarget {
public:
    virtual int Priority() const = 0;
    virtual bool IsMain() const = 0;
    virtual bool isDead() const = 0;
    virtual float behitRadius() const = 0;
    virtual engine::SceneObject& GetTransform() const = 0;
    // `myModel` chooses the reaction when there is no attacker.
    virtual void BeHit(double dame, ZombieModel myModel, ZombieBase* attacker = nullptr,
                       bool isIgnoreArmor = false, OBThrowByZombie* objThrow = nullptr) = 0;

    // The yaws between which it looks, and so those from which enemies attack. A maximum of 360 or more wraps
    // through 0.
    float minimumX = -360, maximumX = 360;
    engine::Ref<engine::Camera> mainCamera;

protected:
    ~IEnemyTarget() = default;
};

}  // namespace Orvale
