#include "zombies/body/bloody_bullet_hole.h"

#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "game/d_system.h"
#include "game/performance/optimize_controller.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(BloodyBulletHole, mark, max, subDistance)

namespace {

// How far along the ray; none when it passes by.
std::optional<float> MeetTriangle(Vec3 from, Vec3 direction, Vec3 a, Vec3 b, Vec3 c) {
    const Vec3 across = Cross(direction, c - a), back = Cross(from - a, b - a);
    const float area = Dot(b - a, across);
    if (std::abs(area) < 1e-9f) return {};
    const float u = Dot(from - a, across) / area, v = Dot(direction, back) / area,
                far = Dot(c - a, back) / area;
    return u >= 0 && v >= 0 && u + v <= 1 && far >= 0 ? std::optional(far) : std::nullopt;
}

}  // namespace

void BloodyBulletHole::Create(const PlayerRef& player, ZombiePartDetectOnHit* part, Vec3 hitPoint) {
    constexpr float kLifetime = 8;
    if (!player || !part || !IsOneOf(player->lastAct, {LastAction::FireNormal, LastAction::FireShotGun}) ||
        AutoDetectCountry::IsKR() || OptimizeController::GetCurPerformance() == PerformanceType::LOW)
        return;
    const Vec3 direction = (hitPoint - player->mainCamera->Position()).Normalized();
    if (MyType{DSystem::instance()->BloodyBulletHoleType} == MyType::MeshRaycast) {
        const std::optional<Vec3> skin = RaycastSkinnedMesh(hitPoint - direction, direction, 2);
        if (!skin) return;
        hitPoint = *skin + direction * subDistance;
    }

    Hits.resize(static_cast<std::size_t>(max));
    Mark& next = Hits[index++ % Hits.size()];
    if (!next.object) next.object = mark->Clone();
    next.object->SetParent(&part->Object());
    next.object->SetPlace(hitPoint, engine::Rotation::Look(-direction));
    next.object->SetActive(true);
    next.timelive = kLifetime;
}

std::optional<Vec3> BloodyBulletHole::RaycastSkinnedMesh(Vec3 from, Vec3 direction, float range) {
    if (std::exchange(cacheFrameCount, engine::Time::Frame()) == engine::Time::Frame()) return {};
    float nearest = range;
    for (const auto& skin : Get<ZombieBase>()->replaceSkinMesh) {
        if (!skin || !skin->IsActive()) continue;
        const engine::Mesh mesh = skin->Posed();
        for (std::size_t first = 0; first < mesh.triangles.size(); first += 3) {
            const auto corner = [&](std::size_t i) {
                return mesh.vertices[mesh.triangles[first + i]].position;
            };
            nearest = std::min(
                nearest, MeetTriangle(from, direction, corner(0), corner(1), corner(2)).value_or(range));
        }
    }
    return nearest < range ? std::optional(from + direction * nearest) : std::nullopt;
}

void BloodyBulletHole::StartAction() {
    for (Mark& each : Hits) {
        each.timelive = 0;
        if (each.object) each.object->SetActive(false);
    }
}

void BloodyBulletHole::OnLateFrame() {
    if (Hits.empty()) return;
    if (const auto zombie = Get<ZombieBase>(); !zombie->IsActing() || zombie->isDissolve)
        return StartAction();
    for (Mark& each : Hits)
        if (each.object && (each.timelive -= engine::Time::Delta()) <= 0) each.object->SetActive(false);
}

}  // namespace Orvale
