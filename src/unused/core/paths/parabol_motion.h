#pragma once

#include <memory>
#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Flies its object through points that a designer has placed: one arc through every three of them, the last
// of one being the first of the next.
class ParabolMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Ray {
        engine::Vec3 origin, direction;
    };

    // y = a x² + b x + c
    class Parabola2D {
    public:
        Parabola2D() = default;
        Parabola2D(float a, float b, float c, float length);
        Parabola2D(engine::Vec2 A, engine::Vec2 B, engine::Vec2 C);  // through three points

        float f(float x) const { return a * x * x + b * x + c; }
        void setMetadata();  // finds the vertex again

        float a = 0, b = 0, c = 0;
        engine::Vec2 E;  // the vertex
        float Length = 0;
    };

    // An arc from A through B to C.
    class Parabola3D {
    public:
        Parabola3D() = default;
        Parabola3D(engine::Vec3 A, engine::Vec3 B, engine::Vec3 C) { Set(A, B, C); }
        void Set(engine::Vec3 A, engine::Vec3 B, engine::Vec3 C);

        engine::Vec3 GetPositionAtLength(float length) const;
        engine::Vec3 getHighestPoint() const;

        float Length = 0;  // |AB| + |BC|
        engine::Vec3 A, B, C;
        Parabola2D parabola2D;
        engine::Vec3 h;         // where the arc bulges
        bool tooClose = false;  // the points stand above each other
    };

    class ParabolaFly {
    public:
        // Raises an error for an even number of points.
        explicit ParabolaFly(const engine::SceneObject& root);

        void RefreshTransforms(float speed);
        int GetParabolaIndexAtTime(float time, float& timeInside) const;
        engine::Vec3 GetPositionAtTime(float time) const;
        float GetDuration() const { return completeDuration; }
        engine::Vec3 getHighestPoint(int index) const { return parabolas.at(index).getHighestPoint(); }

        std::vector<engine::Ref<engine::SceneObject>> Points;
        std::vector<Parabola3D> parabolas;
        std::vector<float> partDuration;
        float completeDuration = 0;
    };

    void FollowParabola();  // from the first point
    void StopFollow();      // at the next frame
    void RefreshTransforms(float speed);
    engine::Vec3 GetPositionAtTime(float time) const { return Fly().GetPositionAtTime(time); }
    float GetDuration() const { return Fly().GetDuration(); }
    const std::vector<engine::Ref<engine::SceneObject>>& getPoints() const { return Fly().Points; }
    engine::Vec3 getHighestPoint(int parabolaIndex) const { return Fly().getHighestPoint(parabolaIndex); }

    static float DistanceToLine(const Ray& ray, engine::Vec3 point);
    static engine::Vec3 ClosestPointInLine(const Ray& ray, engine::Vec3 point);

    float Speed = 1;
    engine::Ref<engine::SceneObject> ParabolaRoot;  // above the points, which are taken by name
    bool Autostart = true;
    bool Animation = true;
    bool nextParbola = false;  // this frame led into the next arc

private:
    void OnSceneStart() override;
    void OnFrame() override;
    ParabolaFly& Fly() const;

    std::unique_ptr<ParabolaFly> parabolaFly;
    float animationTime = std::numeric_limits<float>::max();  // the largest one: nothing flies
};

}  // namespace Orvale
