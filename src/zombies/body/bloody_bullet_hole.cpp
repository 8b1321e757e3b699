#include "zombies/body/bloody_bullet_hole.h"

#include "core/is_one_of.h"
#include "effects/mesh_raycast.h"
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

void BloodyBulletHole::Create(const PlayerRef& player, ZombiePartDetectOnHit* part, Vec3 hitPoint) {
    constexpr float kLifetime = 8;  // seconds
    // Korean players see no gore (IsKR), and slow devices save the time for it.
    if (!player || !part || !IsOneOf(player->lastAct, {LastAction::FireNormal, LastAction::FireShotGun}) ||
        AutoDetectCountry::IsKR() || OptimizeController::GetCurPerformance() == PerformanceType::LOW)
        return;
    const Vec3 direction = (hitPoint - player->mainCamera->Position()).Normalized();
    if (MyType{DSystem::instance()->BloodyBulletHoleType} == MyType::MeshRaycast) {
        // `hitPoint` lies on a simple collider. The skin is looked for within a metre before and behind it.
        const std::optional<Vec3> skin = RaycastSkinnedMesh(hitPoint - direction, direction, /*range=*/2);
        if (!skin) return;
        hitPoint = *skin + direction * subDistance;
    }

    Hits.resize(static_cast<std::size_t>(max));
    Mark& oldest = Hits[index % Hits.size()];
    ++index;
    if (!oldest.object) oldest.object = mark->Clone();
    oldest.object->SetParent(&part->Object());
    oldest.object->SetPlace(hitPoint, engine::Rotation::Look(-direction));
    oldest.object->SetActive(true);
    oldest.timelive = kLifetime;
}

std::optional<Vec3> BloodyBulletHole::RaycastSkinnedMesh(Vec3 from, Vec3 direction, float range) {
    const bool isSecondCallInFrame = cacheFrameCount == engine::Time::Frame();
    cacheFrameCount = engine::Time::Frame();
    if (isSecondCallInFrame) return {};
    std::optional<Vec3> nearest;
    for (const auto& skin : Get<ZombieBase>()->replaceSkinMesh) {
        if (!skin || !skin->IsActive()) continue;
        const auto hit = MeshRaycast::Raycast(from, direction, skin->Posed());
        if (!hit || hit->distance >= range) continue;
        range = hit->distance;
        nearest = hit->point;
    }
    return nearest;
}

// Removes all marks. The name comes from the first call, when the enemy starts a new life.
void BloodyBulletHole::StartAction() {
    for (const Mark& each : std::exchange(Hits, {}))
        if (each.object) each.object->Destroy();
}

void BloodyBulletHole::OnLateFrame() {
    if (Hits.empty()) return;
    if (const auto zombie = Get<ZombieBase>(); !zombie->IsActing() || zombie->isDissolve)
        return StartAction();
    for (Mark& each : Hits) {
        if (!each.object) continue;
        each.timelive -= engine::Time::Delta();
        if (each.timelive <= 0) each.object->SetActive(false);
    }
}

}  // namespace Orvale
