#include "effects/scenery/spline_riders.h"

#include "engine/core/time.h"
#include "engine/physics/rigid_body.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(SplineRunner, Play, Spline, Particle, Trail, Duration, sortingLayer)
DESCRIBE(BorderFx, Delay)
DESCRIBE(TestSpline, loop, playOnAwake, delay, PlayEF, StopEF)
DESCRIBE(SplineAnimatorCamera, spline, speed, targetOffSet, passedTime, wrapMode)
DESCRIBE(SplineAnimatorGravity, spline, gravityConstant, iterations)

void SplineRunner::OnSceneStart() {
    Trail->SetOrder(sortingLayer);
    Particle->SetOrder(sortingLayer);
}

bool SplineRunner::Run() {
    if (progress == 0) Particle->Play();
    const bool goesOn = (progress += Time::Delta() / Duration) <= 1;
    Trail->SetGrowing(goesOn);
    if (!goesOn) {
        progress = 0;
        Trail->Clear();
        Particle->Stop();
    }
    Particle->SetPosition(Spline->PositionAt(progress));
    return goesOn;
}

void BorderFx::OnFrame() {
    if (Play)
        Play = Run();
    else if ((timeDelayCount += Time::Delta()) > Delay)
        Play = true, timeDelayCount = 0;
}

void TestSpline::OnSceneStart() {
    SplineRunner::OnSceneStart();
    if (playOnAwake) PlayEF();
}

void TestSpline::PlayEF() {
    progress = 0;
    Play = true;
    startEffectTime = Time::Now() + delay;
}

void TestSpline::StopEF() {
    if (Particle) Particle->Stop(), Particle->Clear();
    startEffectTime = Time::Now() + delay;
}

void TestSpline::OnFrame() {
    if (!Play || Time::Now() <= startEffectTime || Run()) return;
    Play = loop;
    startEffectTime = Time::Now() + delay;
}

void SplineAnimatorCamera::OnFrame() {
    const engine::WrapMode mode = wrapMode == engine::WrapMode::Default ? engine::WrapMode::Loop : wrapMode;
    passedTime += Time::Delta() * speed;
    SetPosition(spline->PositionAt(Wrap(passedTime, 1, mode)) + Vec3::Up());
    Object().LookAt(spline->PositionAt(Wrap(passedTime + targetOffSet, 1, mode)));
}

void SplineAnimatorGravity::OnPhysicsStep() {
    const auto body = Get<engine::RigidBody>();
    if (!body || !spline) return;
    const Vec3 way = spline->PositionAt(spline->NearestPlace(Position(), iterations)) - Position();
    if (way == Vec3{}) return;
    body->ApplyForce(way.Normalized() * (gravityConstant * body->Mass() / way.SquaredLength()));
}

}  // namespace Orvale
