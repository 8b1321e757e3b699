#pragma once

#include <optional>
#include <vector>

#include "engine/core/random.h"
#include "engine/render/line.h"
#include "engine/scene/template.h"
#include "skills/frame/zombie_handle.h"

namespace Orvale {

class BrokenThorController;
class ZombiePartDetectOnHit;

// A ray of the lightning gun (BrokenThorController). The ray is a line with a glow at its end, and gets a new
// shape in each frame. Without a target it wanders over the walls and the ground nearby. With a target it
// strikes that enemy.
class BrokenThorRayBase {
public:
    using Vec3 = engine::Vec3;

    BrokenThorRayBase(BrokenThorController& thor, const engine::TemplateRef& original);
    virtual ~BrokenThorRayBase() = default;

    void Show(bool shown) { obj->SetActive(shown); }
    bool IsShown() const { return obj->IsActiveSelf(); }
    // The ray strikes next after one interval of the gun and `offset` seconds. `offset` can be negative.
    void SetupDamTime(float offset);

    ZombieHandle zombie;  // the target, if there is one
    Vec3 CollisionPoint;  // where the ray ended last

protected:
    static constexpr float kReach = 4;           // metres; the most for `dist`
    static constexpr float kTransitionRate = 5;  // a transition takes a fifth of a second

    // Where a wandering ray bends and ends.
    struct Probe {
        Vec3 middle, end;
    };
    virtual Probe Wander(Vec3 start) = 0;
    virtual void Randomize() = 0;  // chooses the directions in which the ray wanders next
    // Turns the wandering ray a little towards its next direction. When the ray gets there, or with `forced`,
    // it chooses another one.
    void UpdateDir(bool forced);
    void FreeUpdate(Vec3 start);  // draws a wandering ray

    bool TakeStrike();                              // true once in each interval of the gun
    engine::Ref<ZombiePartDetectOnHit> PickPart();  // a random part of the target that can be hit, or null
    // Draws the ray to a part of the target and returns that part. With `strikes` the target is hurt.
    engine::Ref<ZombiePartDetectOnHit> Lash(Vec3 origin, bool strikes);
    // Hurts the enemy. `isFocused` only matters for the sound.
    void Strike(Vec3 origin, ZombiePartDetectOnHit& part, bool isFocused, bool powerFirstBullet) const;

    void DrawCurve(Vec3 from, Vec3 middle, Vec3 to);
    void DrawPath(const std::vector<Vec3>& path);
    Vec3 CalMidPoint(Vec3 origin, Vec3 end, float height);  // a random point that bends a ray

    // ---- Transitions. When the ray's task changes, its end moves smoothly from its old place to its new
    // one.
    void DrawTransition(Vec3 startFrom, Vec3 startTo);  // the start of the ray moves, too
    float TransitionShare() const { return easeAction(engine::Clamp01(transitionTime)); }
    void CheckTransition();  // moves the transition on, or ends it
    static float EaseInCirc(float x);
    static float EaseOutCirc(float x);

    float AnyBetween(float from, float to) { return random.Range(from, to); }
    float Sign() { return random.Range(0, 2) == 0 ? -1.0f : 1.0f; }
    Vec3 AnyShake() { return {AnyBetween(-1, 1), AnyBetween(-1, 1), AnyBetween(-1, 1)}; }

    BrokenThorController& thor;
    engine::Ref<engine::SceneObject> obj, pointGlow;
    engine::Ref<engine::Line> lineRenderer;
    // The ray's own random numbers. So the looks of the rays do not change the random numbers of the battle.
    engine::RandomSource random;

    // A wandering ray looks for a wall along `firstDir`, which turns towards `firstTargetDir`. If there is no
    // wall, the ray looks along `secondDir`.
    Vec3 firstDir, firstTargetDir;
    Vec3 secondDir;
    float dist = kReach;             // metres that the ray looks along `firstDir`
    std::optional<Vec3> lastOrigin;  // where the ray looks from until it chooses other directions

    bool isTransition = false;
    float transitionTime = 0;      // from 0 to 1; below 0 the transition has not begun yet
    Vec3 endPointTransitionStart;  // where the ray ended before
    // Where the ray will end; empty until the first frame of the transition chooses a place.
    std::optional<Vec3> endPointTransitionEnd;
    float (*easeAction)(float) = EaseInCirc;

private:
    float nextTimeCauseDmg = 0;  // seconds since the scene was loaded
};

}  // namespace Orvale
