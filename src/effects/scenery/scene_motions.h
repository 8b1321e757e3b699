#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/animation/curve.h"
#include "engine/core/random.h"
#include "engine/scene/template.h"

namespace Orvale {

// Small components that move, light or sequence the objects of a scene.

// Bobs up and down.
class YAnimator : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { normalPosition = Position(); }
    void OnFrame() override;

    float yOffset = 0, speed = 1, passedTime = 0;
    engine::Vec3 normalPosition;
};

// Sways like a camera in a hand.
class CameraShake : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { cameraPosition = Position(), cameraRotation = Turn(); }
    void OnFrame() override;

    float frequency = 1, amplitudePosition = 0, amplitudeRotation = 0;  // the last in radians
    engine::Vec3 cameraPosition;
    engine::Rotation cameraRotation;
};

// The image on its object takes another colour ten times a second.
class RandomizeColor : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    float count = 0;
    engine::RandomSource chance{0};
};

// The light on its object follows a curve over the time since its start, in twenty steps a second.
class SC_EF_LightAnim_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float getCurrTime() const { return currTime; }

private:
    void OnFrame() override;

    engine::Curve LightAnimCurve;
    float DelayLight = 0, currTime = 0, demAnim = 0;
};

// Each time that `batAanim` is set: a clip, two effects and an object that goes off, each after its own
// delay.
class SC_EF_LoadEF_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool batAanim = false;

private:
    using Part = engine::Ref<engine::SceneObject>;

    void OnSceneStart() override { batAanim = false; }
    void OnFrame() override;

    Part DoiTuongPlayAnimation, PosEffect1, PosEffect2, DoiTuongDeactive;
    std::string TenAnimation;
    engine::TemplateRef Effect1, Effect2;
    engine::Vec3 RandomPosEf;  // how far the first effect may lie from its parent
    float DelayAnimation = 0, DelayEffect1 = 0, DelayEffect2 = 0, DelayDeactive = 0;
    bool shrinks = false;  // its own object vanishes as the first effect comes
};

// Puts an object back just above the ground ten times a second; with `isOneTime`, in its first frame at most.
class ThuCaiviTri : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Ref<engine::SceneObject> cucBox;
    bool isOneTime = false;
    float limitTime = 0;
};

// Lifts the pieces of an explosion above where its clip has put them.
class RemapExplosionPosition : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Reset() { anim->BeginAnew(); }

private:
    void OnLateFrame() override;

    std::vector<engine::Ref<engine::SceneObject>> animObjs;
    float heightOffset = 0, time = 0;
    engine::Ref<engine::Animator> anim;
};

// Tells developers when its object goes on and off.
class Log : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace Orvale
