#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"
#include "engine/render/visual.h"

namespace engine {

// The common base of Line and Trail: a band that faces the eye. Width and colour can change over its length.
class Band : public Visual {
    DESCRIBED(Visual)
public:
    void SetWidth(const Curve& next) { width = next; }
    const Gradient& Colours() const { return colours; }
    void SetColours(const Gradient& next) { colours = next; }

protected:
    void DrawThrough(CameraShot& shot, const std::vector<Vec3>& points) const;  // the points are in the world

    Curve width = Curve::Constant(0.05f);  // in metres, multiplied by the object's scale
    Gradient colours;

private:
    float hardness = 0.4f;  // the part of the width that has the full colour; the rest fades to both sides
    float core = 0;         // the part of the width that glows white, whatever the colours and the tint are
};

// A line through points, or to an object: a laser, a rope, a bolt.
class Line final : public Band {
    DESCRIBED(Band)
public:
    const std::vector<Vec3>& Points() const { return points; }
    void SetPoints(std::vector<Vec3> next) { points = std::move(next); }
    void SetPoint(std::size_t index, Vec3 point);  // makes the list longer if it has no such point yet

    void Draw(CameraShot& shot) override;

private:
    std::vector<Vec3> Jagged(const std::vector<Vec3>& straight) const;  // the points of a bolt

    std::vector<Vec3> points;
    bool inWorld = true;  // whether the points are places in the world; if not, they move with the object
    Ref<SceneObject> to;  // if set, the line goes from its own object to this one, and `points` is ignored
    float jagged = 0;     // above 0, the line is a bolt, whose middle jumps so many metres to the sides
};

}  // namespace engine
