#include "zombies/kinds/his_view.h"

#include <algorithm>

#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

using engine::Physics, engine::Rotation, engine::Vec3;

namespace {

// The layers of all things that hide an enemy or take up his room.
constexpr engine::LayerMask kSolid =
    DDefine::WallLayerMask | GlobalLayersMask::StaticObjectMask | GlobalLayersMask::DynamicObjectMask;

// "He" is the player in all names of this file.
const PlayerController& Him() { return *GameHub::instance()->player; }
float YawOf(Vec3 direction) { return Rotation::Look(direction.Flat()).EulerAngles().y; }
float HisYaw() { return YawOf(Him().Object().Forward()); }

// The place `metres` from the player in the direction `yaw`, at the height of his feet.
Vec3 FromHim(float yaw, float metres) {
    return Him().Position() - Vec3::Up() * PlayerController::PlayerStandHeight +
           Rotation::Euler(0, yaw, 0).Forward() * metres;
}

// The width of the view as a part of its usual width. It is less than 1 while the player looks through sights
// or a scope.
float WidthOfView() {
    const auto width = [](float degrees) { return std::tan(degrees / 2 / engine::kDegreesPerRadian); };
    const float usual = Him().gun->CameraController->DefaultCameraFov();
    return std::min(width(Him().mainCamera->FieldOfView()) / width(usual), 1.0f);
}

// Whether an enemy can break out of the ground here. The street must be as high as at the player's feet, so
// that the place is not on a pavement, and nothing solid may stand there.
bool IsOpenStreet(Vec3 place) {
    constexpr float kKerb = 0.08f;               // metres; a pavement is higher than this
    constexpr float kHigh = 1.3f, kWide = 1.4f;  // metres; the box in which nothing may stand
    const float heightOfHisFeet = BesideHisAim(0, 0).y;
    if (std::abs(place.y - heightOfHisFeet) > kKerb) return false;
    const Vec3 middleOfBox = place + Vec3::Up() * (kKerb + kHigh / 2);
    return Physics::OverlapBox(middleOfBox, {kWide, kHigh, kWide}, {}, kSolid).empty();
}

// Whether the player sees the place, and an enemy has room there. `mostRight` is how many degrees to the
// right of his aim the place may be: farther right the gun hides it. `width` is that of his view
// (WidthOfView).
bool IsFree(Vec3 place, float mostRight, float width) {
    constexpr float kMostLeft = -24;      // degrees; farther left the HUD hides the place
    constexpr float kApart = 1.4f;        // metres to the next enemy
    constexpr float kAboveGround = 0.3f;  // metres; the sight must be free down to this height
    const Vec3 eyes = Him().Position(), sight = place + Vec3::Up() * kAboveGround - eyes;
    // Through a scope, the HUD and the gun also hide places that are closer to the aim. So the angle is
    // enlarged as the scope enlarges the view.
    const float aside = engine::DeltaAngle(HisYaw(), YawOf(sight)) / width;
    return aside > kMostLeft && aside < mostRight && !Physics::Raycast(eyes, sight, sight.Length(), kSolid) &&
           !ZombiePoolManager::Instance()->IsZombieNearThisPos(place, kApart) && IsOpenStreet(place);
}

}  // namespace

// ClampRotate returns the closest yaw to which the player can turn. The first call limits the left end of the
// spare degrees, and the second call their right end.
float WithinHisTurn(float yaw, float spare) {
    const float leftmost = Him().ClampRotate(yaw - spare);
    return Him().ClampRotate(leftmost + 2 * spare) - spare;
}

Vec3 BesideHisAim(float degrees, float metres) { return FromHim(HisYaw() + degrees, metres); }

bool IsFreeInHisView(Vec3 place) {
    // An enemy's own spawn point counts only if it is well clear of the gun. Otherwise FreeSpotInHisView
    // finds him a better place.
    constexpr float kMostRight = 4;  // degrees
    return IsFree(place, kMostRight, WidthOfView());
}

std::optional<Vec3> FreeSpotInHisView(int turn) {
    // Degrees to the right of the player's aim, and metres from him. The best places come first. The last two
    // are close to the gun.
    constexpr engine::Vec2 kSpots[] = {{-14, 6},   {-10, 6}, {-18, 6}, {-6, 6}, {-1, 6}, {-14, 7.5f},
                                       {-8, 7.5f}, {-22, 6}, {-12, 9}, {-4, 9}, {4, 6},  {8, 6}};
    constexpr float kMostRight = 10;         // degrees
    constexpr float kFarthestGround = 0.8f;  // metres from a spot to the navigation mesh
    const int count = std::ssize(kSpots);
    // If no spot is free in the narrow view through a scope, those of the usual view are tried.
    for (const float width : {WidthOfView(), 1.0f}) {
        for (int i = 0; i < count; ++i) {
            const auto [aside, metres] = kSpots[(turn + i) % count];
            const float yaw = WithinHisTurn(HisYaw() + aside * width);
            const auto ground = engine::Navigation::Nearest(FromHim(yaw, metres), kFarthestGround);
            if (ground && IsFree(*ground, kMostRight, width)) return ground;
        }
    }
    return std::nullopt;
}

}  // namespace Orvale
