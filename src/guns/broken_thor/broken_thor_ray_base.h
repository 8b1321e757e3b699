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

// A ray of the lightning gun: a line that is drawn anew in each frame, with a glow at its end. By itself it
// wanders over what is near; with a target it lashes him.
class BrokenThorRayBase {
public:
    using Vec3 = engine::Vec3;

    BrokenThorRayBase(BrokenThorController& thor, const engine::TemplateRef& original);
    virtual ~BrokenThorRayBase() = default;

    void Show(bool shown) { obj->SetActive(shown); }
    bool IsShown() const { return obj->IsActiveSelf(); }
    void SetupDamTime(float offset);  // seconds from now, beyond one interval, until it may strike

    ZombieHandle zombie;  // whom it lashes
    Vec3 CollisionPoint;

protected:
    static constexpr float kReach = 4;         // metres
    static constexpr float kHandOverRate = 5;  // a second

    // Where a wandering ray bends and ends.
    struct Probe {
        Vec3 middle, end;
    };
    virtual Probe Wander(Vec3 start) = 0;
    virtual void Randomize() = 0;  // picks where it wanders to next
    void UpdateDir(bool forced);
    void FreeUpdate(Vec3 start);

    bool TakeStrike();  // true once in each interval of the gun
    engine::Ref<ZombiePartDetectOnHit> PickPart();
    engine::Ref<ZombiePartDetectOnHit> Lash(Vec3 origin, bool strikes);
    void Strike(Vec3 origin, ZombiePartDetectOnHit& part, bool isFocused, bool powerFirstBullet) const;

    void DrawCurve(Vec3 from, Vec3 middle, Vec3 to);
    void DrawPath(const std::vector<Vec3>& path);
    Vec3 CalMidPoint(Vec3 origin, Vec3 end, float height);

    // From where the ray ended before to where it ends now.
    void DrawTransition(Vec3 startFrom, Vec3 startTo);
    float HandOver() const { return easeAction(engine::Clamp01(transitionTime)); }
    void CheckTransition();
    static float EaseInCirc(float x);
    static float EaseOutCirc(float x);

    float Any(float from, float to) { return chance.Range(from, to); }
    float Sign() { return chance.Range(0, 2) == 0 ? -1.0f : 1.0f; }
    Vec3 AnyShake() { return {Any(-1, 1), Any(-1, 1), Any(-1, 1)}; }

    BrokenThorController& thor;
    engine::Ref<engine::SceneObject> obj, pointGlow;
    engine::Ref<engine::Line> lineRenderer;
    engine::RandomSource chance;  // its own, so that what is only seen changes nothing else

    Vec3 firstDir, firstTargetDir, secondDir;
    float dist = kReach;
    std::optional<Vec3> lastOrigin;  // where it wanders from, while that holds

    bool isTransition = false;
    float transitionTime = 0;
    Vec3 endPointTransitionStart;
    std::optional<Vec3> endPointTransitionEnd;
    float (*easeAction)(float) = EaseInCirc;

private:
    float nextTimeCauseDmg = 0;
};

}  // namespace Orvale
