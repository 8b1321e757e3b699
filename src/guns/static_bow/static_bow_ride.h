#pragma once

#include <optional>

#include "engine/animation/curve.h"
#include "engine/render/environment.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;
class StaticBowArrow;

// Lets the view ride after a steered arrow and glide back. During the ride the HUD is hidden, the health bars
// are gone, and the player turns more slowly. Where the world ends, fog closes in.
class StaticBowRide {
public:
    bool IsRiding() const { return state == State::Rides; }
    bool IsAtRest() const { return state == State::Rests; }

    // Begins a ride. During the ride, `way` tells how near the view is to the arrow: 0 is the player's place,
    // and 1 the arrow's.
    void ModifyCamera(GunController& source, const engine::Ref<StaticBowArrow>& arrow,
                      const engine::Curve& way);
    // ResetCamera ends the ride. With `Glide` the view comes back gradually. With `Jump` it is back at once,
    // but zoomed in, so that the arrow looks as large as before.
    enum class Return { Glide, Jump };
    void ResetCamera(GunController& source, Return how = Return::Glide);
    void Update();  // to be called late in each frame
    void End();     // puts the view back at once

private:
    enum class State { Rests, Rides, Returns };

    engine::Vec3 RestPlace() const;
    void Follow();            // moves the view after the arrow
    void LeaveHands() const;  // keeps the gun and the hands at the player's place
    float UnblockedDepth(float wish);
    void Steer() const;  // turns the player by touches
    void UpdateFog();
    void GlideBack();
    void GiveBack();  // shows the HUD again, and lets the player turn as usual
    static void OverrideHealthBarScale(float scale);  // 0 hides the health bars, and 1 shows them
    void HideUI() const;
    void ShowHiddenUI() const;

    State state = State::Rests;
    engine::Ref<GunController> gun;
    engine::Ref<StaticBowArrow> newArrow;
    engine::Curve way;
    float age = 0;            // seconds since the ride or the way back began
    float startFov = 0;       // degrees
    engine::Vec3 startPlace;  // where the way back began

    std::optional<float> cameraPostitionZCorrected;  // the depth to which a wall has pushed the view
    float voidCounter = 0;                           // seconds without ground below the arrow
    float fogShare = 0;                              // from 0 for the usual air to 1 for the thickest fog
    float fogDistance = 1;                           // metres from the view to the arrow
    engine::Air clear;                               // the air before the ride
};

}  // namespace Orvale
