#pragma once

#include <optional>

#include "engine/animation/curve.h"
#include "engine/render/environment.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;
class StaticBowArrow;

// The view rides after a steered arrow, and glides back. Until then it has the player's camera, HUD, health
// bars and sensitivity, and the fog.
class StaticBowRide {
public:
    bool IsRiding() const { return state == State::Rides; }
    bool IsAtRest() const { return state == State::Rests; }

    void ModifyCamera(GunController& source, const engine::Ref<StaticBowArrow>& arrow,
                      const engine::Curve& way);
    enum class Return { Glide, Jump };  // Jump: at once, but zoomed in, so that the arrow looks no smaller
    void ResetCamera(GunController& source, Return how = Return::Glide);
    void Update();  // late in each frame
    void End();     // at once

private:
    enum class State { Rests, Rides, Returns };

    engine::Vec3 RestPlace() const;
    void Follow();
    void LeaveHands() const;
    float UnblockedDepth(float wish);
    void Steer() const;
    void UpdateFog();
    void GlideBack();
    void GiveBack();
    static void OverrideHealthBarScale(float scale);
    void HideUI() const;
    void ShowHiddenUI() const;

    State state = State::Rests;
    engine::Ref<GunController> gun;
    engine::Ref<StaticBowArrow> newArrow;
    engine::Curve way;
    float age = 0;
    float startFov = 0;
    engine::Vec3 startPlace;  // of the way back

    std::optional<float> cameraPostitionZCorrected;  // what stood in the way has pulled it there
    float voidCounter = 0;                           // seconds without ground below the arrow
    float fogShare = 0, fogDistance = 1;
    engine::Air clear;  // as it was
};

}  // namespace Orvale
