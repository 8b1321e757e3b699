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

// Calls an operation on the components of the object that plays the clip.
struct ClipEvent {
    DESCRIBED_RECORD()
    float at = 0;  // part of the clip's length
    std::string call;
    Value with;  // the argument
};

// One movement of a figure: how its bones stand over time, seen from their places at rest, so that figures of
// different build share it. docs/animation.md tells how to write one.
class Clip final : public Asset {
    DESCRIBED(Asset)
public:
    std::string Name() const { return name; }
    // A copy that takes another time, with events of its own: one reload for guns that are quick or slow.
    Ref<Clip> Stretched(float seconds) const;
    // One that holds `top` and the bones below it as they stand now in that figure.
    static Ref<Clip> Holding(SceneObject& figure, SceneObject& top, float seconds);
    float Length() const { return length; }
    bool Loops() const { return loops; }
    void SetLoops(bool loops) { this->loops = loops; }

    // How far the figure itself goes, in its own directions, while the clip is played `progress` times.
    Vec3 Travel(float progress) const;
    float ForwardSpeed() const { return Travel(1).z / length; }  // on average

    const std::vector<ClipEvent>& Events() const { return events; }
    void AddEvent(ClipEvent event) { events.push_back(std::move(event)); }  // for all who play the clip

    const std::vector<std::string>& Bones() const { return bones; }
    // `slots` says where in the pose each of these bones stands; all others are left alone.
    void Sample(float progress, std::span<const int> slots, Pose& pose) const;
    bool IsOptional(std::string_view bone) const;  // a figure may lack it
    // That a hand is at a place stands in a pose like a bone called "LeftHand@Grip": its y is 1 while the
    // hand is there, and less on the way.
    static constexpr char kHolds = '@';

    // What it says of an object besides its place. It holds for all that is drawn on and below that object.
    struct Showing {
        std::string object;
        std::optional<Gradient> colour;
        std::optional<Curve> alpha, light;
        std::vector<Vec2> on;  // from this moment on, 1 or 0
    };
    const std::vector<Showing>& Showings() const { return showings; }
    void Show(float progress, SceneObject& top) const;

protected:
    bool Load() override;

private:
    std::string name;
    float length = 1;
    float laps = 1;  // how often the showings are gone through; the samples repeat them already
    bool loops = false;
    std::vector<ClipEvent> events;
    Curve travel[3];  // along x, y and z
    std::vector<std::string> bones, optional;
    std::vector<Showing> showings;
    int rows = 1;                   // of samples over the length; one more stands at its end
    std::vector<BonePose> samples;  // row by row, each with all bones
};

}  // namespace engine
