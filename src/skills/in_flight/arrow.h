#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene.h"

// The arrows of a crossbow. No gun shoots them yet: `ORVALE_BUILD=dev ./play --scene Workbench` does, by
// `call Arrow.Launch`.

namespace engine {
class Spline;
}

namespace Orvale {

class GunController;

// One that is stuck in something, for a while.
class ArrowInEnv : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(bool showsEffects, float scale);

private:
    void OnFrame() override;

    float lifeTime = 5, left = 0;  // seconds
    engine::Ref<engine::SceneObject> effects;
};

// What is seen of a flying one: it follows a line and turns about itself.
class ArrowFX : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Launch();
    void ActiveTween(bool turns);

protected:
    virtual bool Pass(engine::Vec3 /*from*/, engine::Vec3 /*to*/) { return true; }  // false: it ends there

private:
    engine::Routine<> Fly();

    engine::Ref<engine::Spline> line;
    engine::Ref<engine::SceneObject> view;  // shown while it flies
    float speed = 14, spin = 720;           // metres and degrees a second
    engine::RoutineHandle flight;
};

// One that strikes what it meets, and stays in it.
class Arrow : public ArrowFX {
    DESCRIBED(ArrowFX)
public:
    // `on`: what it is stuck in and goes with.
    static void CreateArrowInEnv(const engine::SceneObject& arrow, engine::Vec3 at, engine::SceneObject* on,
                                 float scale, bool isInZombie);
    static void CreateArrow(GunController& gun, engine::SceneObject& arrow, engine::Vec3 at,
                            engine::SceneObject& on, float scale);
    static void RemoveAllArrow(engine::SceneObject& on);
    static void RemoveAllArrowInEnv();

    // Everything of a kind in all loaded scenes, with what outlives them.
    template <class T>
    static std::vector<engine::Ref<T>> FindObjectsOfTypeAll(bool includeInactive) {
        return engine::FindAll<T>(includeInactive);
    }

private:
    bool Pass(engine::Vec3 from, engine::Vec3 to) override;
};

}  // namespace Orvale
