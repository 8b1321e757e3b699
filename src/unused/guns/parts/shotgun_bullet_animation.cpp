/*
 * Flies the child objects of its object as shotgun shells, moved by hand frame by frame. OnCreate
 * records each child with its resting local position and turn, Play scatters them and draws their
 * speeds and spins, and OnFrame moves them until the time is up. Stop then puts them back from the
 * recorded values, so these must stay untouched while the shells fly.
 */
#include "unused/guns/parts/shotgun_bullet_animation.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ShotgunBulletAnimation, bulletRadius, randomPositionOffset, randomInitialRotation,
         randomRotationAngle, spreadAngleRange, bulletSpeedRange, duration, gravity, rotationSpeedRange,
         randomRotationAxis, Play, Stop)

namespace {

float Within(Vec2 range) { return Random::Range(range.x, range.y); }
Vec3 AnglesWithin(float most) {
    return {Within({-most, most}), Within({-most, most}), Within({-most, most})};
}

}  // namespace

void ShotgunBulletAnimation::OnCreate() {
    for (SceneObject* shell : Object().Children())
        bullets.push_back({shell, shell->LocalPosition(), shell->LocalTurn(), {}, {}, 0});
}

// So far apart that they don't touch, where that is possible.
std::vector<Vec3> ShotgunBulletAnimation::StartPlaces() const {
    constexpr int kTries = 50;
    std::vector<Vec3> places;
    for (const BulletData& bullet : bullets) {
        Vec3 place;
        // Reads place by reference, so each call judges the latest try. With nothing placed yet
        // all_of is true, and the first shell takes its first try.
        const auto isFree = [&] {
            return std::ranges::all_of(
                places, [&](Vec3 other) { return Distance(place, other) >= 2 * bulletRadius; });
        };
        // After 50 failed tries the last one is kept, overlap or not, so there is a place for
        // every bullet and Play can index both lists alike.
        for (int left = kTries; left > 0; --left) {
            place = bullet.originalLocalPosition + Random::InsideUnitSphere() * randomPositionOffset;
            if (isFree()) break;
        }
        places.push_back(place);
    }
    return places;
}

void ShotgunBulletAnimation::Play() {
    const std::vector<Vec3> places = StartPlaces();
    for (std::size_t i = 0; i < bullets.size(); ++i) {
        BulletData& bullet = bullets[i];
        SceneObject& shell = *bullet.transform;
        shell.SetLocalPosition(places[i]);
        shell.SetLocalTurn(bullet.originalLocalRotation *
                           Rotation::Euler(AnglesWithin(randomInitialRotation ? randomRotationAngle : 0)));
        // The drawn spread is a limit, not the angle itself: with 20 drawn, pitch and yaw each
        // fall anywhere from -20 to 20 degrees.
        const float spread = Within(spreadAngleRange);
        const Vec3 way =
            (Object().Turn() * Rotation::Euler({Within({-spread, spread}), Within({-spread, spread}), 0}))
                .Forward();
        bullet.velocity = way * Within(bulletSpeedRange);
        bullet.rotationAxis = randomRotationAxis ? Random::OnUnitSphere() : Vec3::Up();
        bullet.rotationSpeed = Within(rotationSpeedRange);
        shell.SetTurn(shell.Turn() * Rotation::Look(way));
    }
    isPlaying = true;
    playStartTime = Time::Now();
}

void ShotgunBulletAnimation::OnFrame() {
    if (!isPlaying) return;
    for (BulletData& bullet : bullets) {
        SceneObject& shell = *bullet.transform;
        // Speed changes before position, so gravity counts in the same frame: at 9.8 and a step of
        // 0.1 s a resting shell gains -0.98 and moves down 0.098.
        bullet.velocity.y -= gravity * Time::Delta();
        shell.SetPosition(shell.Position() + bullet.velocity * Time::Delta());
        shell.SetTurn(Rotation::AngleAxis(bullet.rotationSpeed * Time::Delta(), bullet.rotationAxis) *
                      shell.Turn());
    }
    if (Time::Now() - playStartTime >= duration) Stop();
}

void ShotgunBulletAnimation::Stop() {
    isPlaying = false;
    for (const BulletData& bullet : bullets) {
        bullet.transform->SetLocalPosition(bullet.originalLocalPosition);
        bullet.transform->SetLocalTurn(bullet.originalLocalRotation);
    }
}

}  // namespace Orvale
