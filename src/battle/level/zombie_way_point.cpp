#include "battle/level/zombie_way_point.h"

#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"

namespace Orvale {

DESCRIBE(ZombieWayPoint, ActionType, UseJumpLen, JumpRange, jumpRangeDefault, checkRange, layerMask1, Snap)

JumpPathInfo ZombieWayPoint::GetJumpPathInfo() const {
    const float length = UseJumpLen ? JumpRange : jumpRangeDefault;
    const engine::Vec3 forward = Object().Forward(), above = Position() + forward * length;
    const auto ground = engine::Physics::Raycast(above, -engine::Vec3::Up(), checkRange, layerMask1);
    constexpr float kSteepest = 20;  // degrees of ground that still counts as level
    const bool isTilted = ground && engine::Angle(ground->normal, engine::Vec3::Up()) > kSteepest;
    const engine::Vec3 landing = CheckJumpDesUnderground(ground ? ground->point : above, isTilted);
    const float drop = std::abs(above.y - landing.y);
    constexpr float kAlpha = 1.2f;          // how tightly the curve bends, see CatmullRomCurve
    constexpr float kFar = 10, kHigh = 10;  // metres
    return {
        JumpingCurveFactory::GetJumpCurve(forward, Position(), landing, kAlpha, length > kFar, drop > kHigh),
        length, drop};
}

engine::Vec3 ZombieWayPoint::CheckJumpDesUnderground(engine::Vec3 landing, bool isTilted) {
    const float width = isTilted ? 0.6f : 0.2f;  // metres of free room that the enemy needs; more on a slope
    while (!engine::Physics::OverlapBox(landing, {width, 0.1f, width}, {}, DDefine::WallLayerMask).empty())
        landing.y += 0.05f;
    return landing;
}

engine::Vec3 ZombieWayPoint::OnWalkableGround(engine::Vec3 point) {
    constexpr float kFarthest = 100;  // metres
    const engine::NavigationFilter walkable{{}, engine::AreaMask::Named("Humanoid")};
    return engine::Navigation::Nearest(point, kFarthest, walkable).value_or(point);
}

}  // namespace Orvale
