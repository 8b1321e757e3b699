#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"
#include "engine/animation/pose.h"
#include "engine/scene/asset.h"

namespace engine {

class SceneObject;

// Calls a function of the components on the object that plays the clip.
struct ClipEvent {
    DESCRIBED_RECORD()
    float at = 0;      // the moment, from 0 for the clip's beginning to 1 for its end
    std::string call;  // the function's name
    Value with;        // the argument of the call
};

// One movement of a figure, such as a step: how each bone moves and turns over time. All values start from
// the bone's place at rest, so that figures of different build can share a clip. docs/animation.md shows how
// to write one.
class Clip final : public Asset {
    DESCRIBED(Asset)
public:
    std::string Name() const { return name; }
    // A copy that takes `seconds`. Quick and slow guns share one movement for reloading in this way. Events
    // that are added to the copy don't belong to this clip.
    Ref<Clip> Stretched(float seconds) const;
    // A clip without movement: it keeps `top` and all bones below it as they stand in `figure` now. Only
    // their scale returns to the one at rest.
    static Ref<Clip> Holding(SceneObject& figure, SceneObject& top, float seconds);
    float Length() const { return length; }
    bool Loops() const { return loops; }
    void SetLoops(bool loops) { this->loops = loops; }

    // How far the whole figure goes while the clip plays `progress` times: metres to its right, up and
    // forward.
    Vec3 Travel(float progress) const;
    float ForwardSpeed() const { return Travel(1).z / length; }  // on average, in metres a second

    const std::vector<ClipEvent>& Events() const { return events; }
    // Whatever plays this clip calls the event from now on.
    void AddEvent(ClipEvent event) { events.push_back(std::move(event)); }

    // The names of the bones that this clip moves, and names such as "LeftHand@Grip" (see kHolds).
    const std::vector<std::string>& Bones() const { return bones; }
    // Writes into `pose` how the bones stand at `progress`. `slots` has the index in `pose` of each of
    // Bones(). All other parts of the pose stay as they are.
    void Sample(float progress, std::span<const int> slots, Pose& pose) const;
    // Whether a figure may lack this bone. Also takes the function of an event, which a figure may lack, too.
    bool IsOptional(std::string_view bone) const;
    // Clips also say where on a gun a hand is. They store this as the movement of a made-up bone, whose name
    // consists of the hand, this sign and the place, such as "LeftHand@Grip". The `move.y` of this bone is 1
    // while the hand is at the place, 0 while it is elsewhere, and in between while it is on its way.
    static constexpr char kHolds = '@';

    // What the clip changes on an object besides its place. Colour, alpha and light apply to everything that
    // is drawn on and below the object.
    struct Showing {
        std::string object;
        std::optional<Gradient> colour;
        std::optional<Curve> alpha, light;
        std::vector<Vec2> on;  // x: a moment; y: whether the object is on (1) or off (0) from then on
    };
    const std::vector<Showing>& Showings() const { return showings; }
    // Applies Showings() at `progress` to the objects below `top`.
    void Show(float progress, SceneObject& top) const;

protected:
    bool Load() override;

private:
    std::string name;
    float length = 1;
    float laps = 1;  // how often `showings` repeat within the length; `samples` contain all laps already
    bool loops = false;
    std::vector<ClipEvent> events;
    Curve travel[3];  // along x, y and z
    std::vector<std::string> bones, optional;
    std::vector<Showing> showings;
    int rows = 1;  // steps into which the length is divided
    // A pose of each bone at the beginning of every step, and at the end of the clip.
    std::vector<BonePose> samples;
};

}  // namespace engine
