/*
 * Moves an object along a chain of arcs laid through scene points. ParabolaFly collects the points
 * below a root, and each arc takes three of them, sharing its last with the next arc.
 * FollowParabola computes arcs and durations from the current positions, then OnFrame advances the
 * time and sets the position. An arc in space is a flat curve over the straight line from its
 * start to its end.
 */
#include "unused/core/paths/parabol_motion.h"

#include <algorithm>
#include <numeric>

#include "engine/core/error.h"
#include "engine/core/time.h"

namespace Orvale {

using engine::Vec2, engine::Vec3;

DESCRIBE(ParabolMotion, Speed, ParabolaRoot, Autostart, Animation)

namespace {

// Larger than any real duration, so a finished flight doesn't count as running.
constexpr float kNoFlight = std::numeric_limits<float>::max();

// Signed by which of two points is higher.
float Rise(float distance, float from, float to) { return to >= from ? distance : -distance; }

}  // namespace

// ---- The flat arc

ParabolMotion::Parabola2D::Parabola2D(float a, float b, float c, float length)
    : a(a), b(b), c(c), Length(length) {
    setMetadata();
}

ParabolMotion::Parabola2D::Parabola2D(Vec2 A, Vec2 B, Vec2 C) : Length(Distance(A, C)) {
    double xA = A.x, xB = B.x, xC = C.x;
    // Equal x values would divide by zero below.
    if (xA == xB || xA == xC || xB == xC) {  // moved apart a little
        xA += 0.00001;
        xB += 0.00002;
        xC += 0.00003;
    }
    const double slopeAB = (double{B.y} - A.y) / (xB - xA);
    const double slopeBC = (double{C.y} - B.y) / (xC - xB);
    // The change between the two slopes gives the bend. Through (0,0), (1,1) and (2,0) the slopes
    // are 1 and -1, so bend is -1, slope is 2 and the curve is 2x - x².
    const double bend = (slopeBC - slopeAB) / (xC - xA);
    const double slope = slopeAB - bend * (xA + xB);
    a = static_cast<float>(bend);
    b = static_cast<float>(slope);
    c = static_cast<float>(A.y - slope * xA - bend * xA * xA);
    setMetadata();
}

void ParabolMotion::Parabola2D::setMetadata() {
    // The place where the derivative 2ax + b is zero; it needs an `a` other than 0.
    const float x = -b / (2 * a);
    E = {x, f(x)};
}

// ---- The arc in space

void ParabolMotion::Parabola3D::Set(Vec3 A, Vec3 B, Vec3 C) {
    this->A = A;
    this->B = B;
    this->C = C;
    // The two straight legs, not the curve itself; durations are reckoned from this.
    Length = Distance(A, B) + Distance(B, C);
    // Almost straight up or down: the way over ground is too short to serve as the axis of the
    // curve.
    tooClose = (B - A).Flat().Length() < 0.1f && (C - B).Flat().Length() < 0.1f;
    const float chord = Distance(A, C);
    if (tooClose) {
        // Here x runs from 0 to 2 over the whole flight. With A and C at height 0 and B 3 above
        // them, the curve passes (1, 3) halfway.
        const Vec3 middle = (A + C) * 0.5f;
        // Its height over the straight way, so that it ends in C.
        parabola2D = Parabola2D({0, 0}, {1, Rise(Distance(middle, B), middle.y, B.y)}, {2, 0});
        h = Vec3::Up();
        return;
    }
    const Vec3 direction = (C - A).Normalized();
    // The point of the line A to C that is nearest to B. For A (0,0,0), B (2,3,0) and C (4,0,0) it
    // is (2,0,0), so the flat curve goes through (0,0), (2,3) and (4,0).
    const Vec3 foot = A + direction * Dot(B - A, direction);
    const float height = Distance(B, foot);
    parabola2D = Parabola2D({0, 0}, {Distance(A, foot), height}, {chord, 0});
    // Points from the line towards B, so an arc can bend sideways too. With B on the line there is
    // no bend, and the zero vector avoids a division by zero.
    h = height > 0 ? (B - foot) / height * parabola2D.E.y : Vec3();
}

Vec3 ParabolMotion::Parabola3D::GetPositionAtLength(float length) const {
    // An arc without length stays at its start. The part isn't clamped, so a length beyond the end
    // runs on past C.
    const float part = Length > 0 ? length / Length : 0;
    if (tooClose) return {A.x, LerpUnclamped(A, C, part).y + parabola2D.f(2 * part), A.z};
    return LerpUnclamped(A, C, part) + h.Normalized() * parabola2D.f(part * Distance(A, C));
}

Vec3 ParabolMotion::Parabola3D::getHighestPoint() const {
    if (tooClose) return GetPositionAtLength(parabola2D.E.x / 2 * Length);
    // The rise of the line adds to that of the curve and shifts the peak: with a = -1 and b = 2, a
    // line slope of 0.5 moves x from 1 to 1.25.
    const float slope = (C.y - A.y) / parabola2D.Length + parabola2D.b;
    const float x = -slope / (2 * parabola2D.a);
    const Vec3 onChord = LerpUnclamped(A, C, x / parabola2D.Length);
    return {onChord.x, A.y + slope * x + parabola2D.a * x * x + parabola2D.c, onChord.z};
}

// ---- The flight

ParabolMotion::ParabolaFly::ParabolaFly(const engine::SceneObject& root) {
    const auto collect = [this](const engine::SceneObject& parent, const auto& again) -> void {
        for (engine::SceneObject* child : parent.Children()) {
            // Skips everything below an inactive child as well.
            if (!child->IsActive()) continue;
            Points.push_back(child);
            again(*child, again);
        }
    };
    collect(root, collect);
    // Arcs share their ends: 5 points make the arcs 0-1-2 and 2-3-4. No points at all is an even
    // number and throws too.
    if (Points.size() % 2 == 0) throw engine::Error("ParabolaRoot needs odd number of points");
    // Names are compared as text, so "P10" comes before "P2". Points of equal name keep the order
    // in which they were collected.
    std::ranges::stable_sort(Points, {}, [](const auto& point) { return point->Name(); });
}

// Takes the positions as they are now; points that move later count only after another call. A
// speed of 0 or less is treated as 1.
void ParabolMotion::ParabolaFly::RefreshTransforms(float speed) {
    parabolas.clear();
    partDuration.clear();
    for (std::size_t i = 0; i + 2 < Points.size(); i += 2) {
        parabolas.emplace_back(Points[i]->Position(), Points[i + 1]->Position(), Points[i + 2]->Position());
        partDuration.push_back(parabolas.back().Length / (speed > 0 ? speed : 1));
    }
    completeDuration = std::accumulate(partDuration.begin(), partDuration.end(), 0.0f);
}

int ParabolMotion::ParabolaFly::GetParabolaIndexAtTime(float time, float& timeInside) const {
    std::size_t index = 0;
    // With durations 1 and 2, time 2.5 gives index 1 and 1.5 inside it. The last arc keeps all
    // time left over, even beyond its own duration.
    for (timeInside = time; index + 1 < partDuration.size() && timeInside > partDuration[index]; ++index)
        timeInside -= partDuration[index];
    return static_cast<int>(index);
}

Vec3 ParabolMotion::ParabolaFly::GetPositionAtTime(float time) const {
    if (parabolas.empty()) throw engine::Error("the flight has no way yet");
    float inside = 0;
    const int index = GetParabolaIndexAtTime(time, inside);
    return parabolas[index].GetPositionAtLength(inside / partDuration[index] * parabolas[index].Length);
}

// ---- The motion

ParabolMotion::ParabolaFly& ParabolMotion::Fly() const {
    if (!parabolaFly) throw engine::Error(Object().Path() + ": there is no flight");
    return *parabolaFly;
}

void ParabolMotion::OnSceneStart() {
    parabolaFly = std::make_unique<ParabolaFly>(*ParabolaRoot);
    if (Autostart) FollowParabola();
}

void ParabolMotion::RefreshTransforms(float speed) { Fly().RefreshTransforms(speed); }

void ParabolMotion::FollowParabola() {
    // Has to come before the first frame of the flight, since a position can't be given without
    // arcs.
    RefreshTransforms(Speed);
    animationTime = 0;
    SetPosition(Fly().Points[0]->Position());
    Animation = true;
}

void ParabolMotion::StopFollow() {
    // A time past the end makes the next OnFrame clear Animation; the object stays where it is.
    if (parabolaFly) animationTime = GetDuration() + 1;
}

void ParabolMotion::OnFrame() {
    // Cleared first, so it is true only for the frame in which the flight passes into another arc.
    nextParbola = false;
    if (!Animation || !parabolaFly) return;
    if (animationTime < GetDuration()) {
        float inside = 0;
        const int before = parabolaFly->GetParabolaIndexAtTime(animationTime, inside);
        animationTime += engine::Time::Delta();
        SetPosition(GetPositionAtTime(animationTime));
        nextParbola = parabolaFly->GetParabolaIndexAtTime(animationTime, inside) != before;
    } else {
        animationTime = kNoFlight;
        Animation = false;
    }
}

float ParabolMotion::DistanceToLine(const Ray& ray, Vec3 point) {
    // Equals the distance only for a direction of length 1.
    return Cross(ray.direction, point - ray.origin).Length();
}

Vec3 ParabolMotion::ClosestPointInLine(const Ray& ray, Vec3 point) {
    // Needs a direction of length 1 too. The result can lie behind the origin, as the ray is taken
    // as an endless line.
    return ray.origin + ray.direction * Dot(point - ray.origin, ray.direction);
}

}  // namespace Orvale
