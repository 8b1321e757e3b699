#pragma once

#include <vector>

#include "engine/scene/template.h"

namespace engine {
class Material;
}

// Small parts of templates that nothing wears at present.
namespace Orvale {

// Makes an effect below itself, once, after a while.
class PlayEF : public engine::Component {
    DESCRIBED(engine::Component)
    void OnSceneStart() override;

    engine::TemplateRef Effect;
    float DelayPlay = 0;
    bool RandomPlay = false;  // the delay lies between the next two
    float RandomFrom = 0, RandlomTo = 0;
};

// Plays the particles beside it again and again.
class PlayParticle : public engine::Component {
    DESCRIBED(engine::Component)
    void OnSceneStart() override;
    engine::Routine<> Repeat();

    float delayFrom = 2.5f, delayTo = 7.5f;
};

// Switches its object off some time after it was switched on.
class InactiveObjTimed : public engine::Component {
    DESCRIBED(engine::Component)
    void OnEnable() override { count = InactiveObjTime; }
    void OnFrame() override;

    float InactiveObjTime = 0, count = 0;
};

// Destroys its object, however slowly the game's time runs.
class DestroyIgnoreTimeScale : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetupTime(float seconds);

private:
    void OnCreate() override { SetupTime(10); }
    void OnFrame() override;

    std::int64_t curTime = 0;  // when, in the game's milliseconds
};

// Lets a gun glow up and down.
class StandardShaderControl : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    engine::Ref<engine::SceneObject> meshGun;
};

// Tells a surface where some objects are, seen from the camera: "_pos0", "_pos1" and so on.
class PositionTextureUpdater : public engine::Component {
    DESCRIBED(engine::Component)
    void OnLateFrame() override;

    std::vector<engine::Ref<engine::SceneObject>> targets;
    engine::Ref<engine::Material> mat;
};

// Lets a ship, its sail, its flag and its captain appear one after another, and vanish together.
class PirateDissolve : public engine::Component {
    DESCRIBED(engine::Component)
    void OnSceneStart() override;

    std::vector<engine::Ref<engine::SceneObject>> parts;
};

// Plays the first clip beside it at a pace of its own. With `isDelay` an object hides after each round, and
// comes back with the next one.
class speedController : public engine::Component {
    DESCRIBED(engine::Component)
    void OnSceneStart() override;
    engine::Routine<> DelayPlay();
    engine::Routine<> HideObject(float after) const;

    float AnimSpeed = 0.5f, percentStart = 0, timeDelay = 0;
    float ScaleX = 1, ScaleY = 1, ScaleZ = 1;  // with `IsScale`
    bool IsLoop = false, IsRandomStart = false, IsScale = false, isDelay = false;
    engine::Ref<engine::SceneObject> objReference;
};

// Marks where somebody may jump to.
class sailorJumpPoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<engine::SceneObject>> SpawnPoint;
};

}  // namespace Orvale
