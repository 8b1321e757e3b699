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

constexpr engine::LayerMask kSolid =
    DDefine::WallLayerMask | GlobalLayersMask::StaticObjectMask | GlobalLayersMask::DynamicObjectMask;

const PlayerController& Him() { return *GameHub::instance()->player; }
float YawOf(Vec3 way) { return Rotation::Look(way.Flat()).EulerAngles().y; }
float HisYaw() { return YawOf(Him().Object().Forward()); }

Vec3 FromHim(float yaw, float metres) {
    return Him().Position() - Vec3::Up() * PlayerController::PlayerStandHeight +
           Rotation::Euler(0, yaw, 0).Forward() * metres;
}

// Through sights and scopes he sees less to both sides.
float WidthOfView() {
    const auto width = [](float degrees) { return std::tan(degrees / 2 / engine::kDegreesPerRadian); };
    const float usual = Him().gun->CameraController->DefaultCameraFov();
    return std::min(width(Him().mainCamera->FieldOfView()) / width(usual), 1.0f);
}

// Where the street breaks is neither pavement nor kerb, car or wall.
bool IsOpenStreet(Vec3 place) {
    constexpr float kKerb = 0.08f, kHigh = 1.3f, kWide = 1.4f;  // metres
    if (std::abs(place.y - BesideHisAim(0, 0).y) > kKerb) return false;
    return Physics::OverlapBox(place + Vec3::Up() * (kKerb + kHigh / 2), {kWide, kHigh, kWide}, {}, kSolid)
        .empty();
}

// Between the HUD on the left and so many degrees to the right of his aim, in a view of that width.
bool IsFree(Vec3 place, float mostRight, float width) {
    constexpr float kLeft = -24;    // degrees
    constexpr float kApart = 1.4f;  // metres
    const Vec3 eyes = Him().Position(), sight = place + Vec3::Up() * 0.3f - eyes;
    const float aside = engine::DeltaAngle(HisYaw(), YawOf(sight)) / width;
    return aside > kLeft && aside < mostRight && !Physics::Raycast(eyes, sight, sight.Length(), kSolid) &&
           !ZombiePoolManager::Instance()->IsZombieNearThisPos(place, kApart) && IsOpenStreet(place);
}

}  // namespace

float WithinHisTurn(float yaw, float spare) {
    const float leftmost = Him().ClampRotate(yaw - spare);
    return Him().ClampRotate(leftmost + 2 * spare) - spare;
}

Vec3 BesideHisAim(float degrees, float metres) { return FromHim(HisYaw() + degrees, metres); }

bool IsFreeInHisView(Vec3 place) { return IsFree(place, 4, WidthOfView()); }

std::optional<Vec3> FreeSpotInHisView(int turn) {
    constexpr engine::Vec2 kSpots[] = {{-14, 6},    {-10, 6},   {-18, 6}, {-6, 6},  {-1, 6},
                                       {-14, 7.5f}, {-8, 7.5f}, {-22, 6}, {-12, 9}, {-4, 9},
                                       {4, 6},      {8, 6}};  // the last ones beside the gun
    const int count = std::ssize(kSpots);
    for (const float width : {WidthOfView(), 1.0f}) {  // beside a scope rather than nowhere
        for (int i = 0; i < count; ++i) {
            const auto [aside, metres] = kSpots[(turn + i) % count];
            const float yaw = WithinHisTurn(HisYaw() + aside * width);
            const auto ground = engine::Navigation::Nearest(FromHim(yaw, metres), 0.8f);
            if (ground && IsFree(*ground, 10, width)) return ground;
        }
    }
    return std::nullopt;
}

}  // namespace Orvale
