#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"
#include "engine/render/visual.h"

namespace engine {

// What lines and trails share: a band that faces the eye. Widths and colours run over its length.
class Band : public Visual {
    DESCRIBED(Visual)
public:
    void SetWidth(const Curve& next) { width = next; }
    const Gradient& Colours() const { return colours; }
    void SetColours(const Gradient& next) { colours = next; }

protected:
    void DrawThrough(CameraShot& shot, const std::vector<Vec3>& points) const;

    Curve width = Curve::Constant(0.05f);  // in metres, times the object's scale
    Gradient colours;

private:
    float hardness = 0.4f;  // the part of its width that is full
    float core = 0;         // the part that is white-hot, whatever the tint
};

// A line through points, or to an object: a laser, a rope, a bolt.
class Line final : public Band {
    DESCRIBED(Band)
public:
    const std::vector<Vec3>& Points() const { return points; }
    void SetPoints(std::vector<Vec3> next) { points = std::move(next); }
    void SetPoint(std::size_t index, Vec3 point);  // adds points up to that one

    void Draw(CameraShot& shot) override;

private:
    std::vector<Vec3> Jagged(const std::vector<Vec3>& straight) const;

    std::vector<Vec3> points;
    bool inWorld = true;  // points are places in the world, else they go with the object
    Ref<SceneObject> to;  // in place of points: from its own object to that one
    float jagged = 0;     // metres that it jumps to the sides, twenty times a second
};

}  // namespace engine
