#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene.h"

// The arrows of a crossbow. No gun shoots them yet. To see one, run `ORVALE_BUILD=dev ./play --scene
// Workbench` with a script that contains `call Arrow.Launch`.

namespace engine {
class Spline;
}

namespace Orvale {

class GunController;

// An arrow that is stuck in a wall, the ground or an enemy. It vanishes after some seconds.
class ArrowInEnv : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(bool showsEffects, float scale);  // `scale` is 1 for an arrow of the usual size

private:
    void OnFrame() override;

    float lifeTime = 5, secondsLeft = 0;       // seconds
    engine::Ref<engine::SceneObject> effects;  // shown unless the arrow is stuck in an enemy
};

// The picture of a flying arrow. It follows a line and spins, but hits nothing.
class ArrowFX : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Launch();                 // starts the flight from the beginning of the line
    void ActiveTween(bool turns);  // switches the arrow's spin on or off

protected:
    // Called before each step of the flight. False ends the flight there.
    virtual bool Pass(engine::Vec3 /*from*/, engine::Vec3 /*to*/) { return true; }

private:
    engine::Routine<> Fly();

    engine::Ref<engine::Spline> line;
    engine::Ref<engine::SceneObject> view;  // shown while the arrow flies
    float speed = 14, spin = 720;           // metres and degrees a second
    engine::RoutineHandle flight;
};

// An arrow that hits the first thing on its way, and leaves a stuck arrow there.
class Arrow : public ArrowFX {
    DESCRIBED(ArrowFX)
public:
    // Makes a stuck arrow with the direction of `arrow`. It moves with the object `on`; without one it stays
    // where it is. With `isInZombie`, the arrow doesn't lean aside and shows no effects.
    static void CreateArrowInEnv(const engine::SceneObject& arrow, engine::Vec3 at, engine::SceneObject* on,
                                 float scale, bool isInZombie);
    // Does the same for an arrow in an enemy. `on` is the part of his body. `scale` is multiplied by the size
    // of arrows in the gun's table.
    static void CreateArrow(GunController& gun, engine::SceneObject& arrow, engine::Vec3 at,
                            engine::SceneObject& on, float scale);
    static void RemoveAllArrow(engine::SceneObject& on);  // the arrows that are stuck in `on`
    static void RemoveAllArrowInEnv();                    // all stuck arrows, also in enemies

    // All components of a type in the loaded scenes, and those that stay when scenes change. This has nothing
    // to do with arrows, and nothing calls it.
    template <class T>
    static std::vector<engine::Ref<T>> FindObjectsOfTypeAll(bool includeInactive) {
        return engine::FindAll<T>(includeInactive);
    }

private:
    bool Pass(engine::Vec3 from, engine::Vec3 to) override;
};

}  // namespace Orvale
