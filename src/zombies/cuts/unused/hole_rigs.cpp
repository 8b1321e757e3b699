#include "zombies/cuts/unused/hole_rigs.h"

#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(TestScript, renderer, holeCap, bulletSize)
DESCRIBE(TestScriptDetail, listRenderer, bulletSize)

namespace {

constexpr float kRigHoleDepth = 10;

struct BodyClick {
    std::size_t body;
    CacheMeshCollider::SurfacePoint hit;
    Vec3 direction;
};

// The nearest of the bodies under a finger that has just come down.
std::optional<BodyClick> ClickOn(const std::vector<engine::Ref<engine::Solids>>& bodies) {
    const auto& touches = engine::Input::Touches();
    if (touches.empty() || !touches.front().Began()) return {};
    const engine::Camera& camera = *engine::Camera::Main();
    const Vec3 direction = camera.DirectionAt(touches.front().position);
    std::optional<BodyClick> nearest;
    for (std::size_t body = 0; body < bodies.size(); ++body) {
        const float reach = nearest ? Distance(camera.Position(), nearest->hit.point) : engine::kInfinity;
        if (const auto hit =
                CacheMeshCollider::Raycast(bodies[body]->Posed(), camera.Position(), direction, reach))
            nearest = {body, *hit, direction};
    }
    return nearest;
}

}  // namespace

void TestScript::OnFrame() {
    const auto click = ClickOn({renderer});
    if (!click) return;
    const auto& [body, hit, direction] = *click;
    listHistPos.push_back(hit.point);
    ZURDecalsProjector::Project(hit.point, direction, *renderer, hit.bone, *mask, bulletSize / 2,
                                kRigHoleDepth);
    const auto rim = HoleCap::GetHits(renderer->Posed(), bulletSize, hit.point, direction);
    if (rim.empty()) return;
    holeCap->Object().SetActive(true);
    holeCap->Hit(*renderer, bulletSize, direction, hit, rim);
}

void TestScriptDetail::OnFrame() {
    const auto click = ClickOn(listRenderer);
    if (!click) return;
    const auto& [body, hit, direction] = *click;
    ZURDecalsProjector::Mask& mask = listTexture[body];
    if (!mask) listRenderer[body]->SetThroughMask(mask = ZURDecalsProjector::instance()->GetNewTexture());
    ZURDecalsProjector::Project(hit.point, direction, *listRenderer[body], hit.bone, *mask, bulletSize / 2,
                                kRigHoleDepth);
}

void TestScriptDetail::OnDestroy() {
    for (const auto& mask : listTexture)
        if (mask) mask->clear();
}

}  // namespace Orvale
