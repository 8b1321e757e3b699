#include "tests/support/leap_watch.h"

#include <algorithm>
#include <utility>

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/elsewhere.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"
#include "terms/d_layer.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {

namespace {

using engine::Solids, engine::Vec3;

constexpr float kLeap = 1;     // metres, beyond what the speed before and after explains
constexpr float kTooMuch = 0.5f;  // of a figure, to come or go in one frame

float ShareShown(const engine::Ref<Solids>& solids) {
    const auto& material = solids->SharedMaterial();
    if (!solids->IsActive() || !solids->Shown()) return 0;
    return material ? 1 - material->Number("_DissolveThreshold") : 1;
}

std::vector<Vec3> BonesOf(Solids& solids) {
    std::vector<Vec3> bones;
    for (const auto& bone : solids.Bones())
        bones.push_back(bone->IsActive() ? bone->Position() : Vec3::One() * engine::kInfinity);
    return bones;
}

}  // namespace

bool LeapWatch::IsInSight(Vec3 point) const {
    const Vec3 spot = eye->ToScreen(point), way = point - from;
    const engine::Vec2 size = engine::Screen::Size();
    return spot.z > 0 && spot.x > 0 && spot.x < size.x && spot.y > 0 && spot.y < size.y &&
           !engine::Physics::Raycast(from, way, way.Length() - 0.2f, engine::LayerMask::Of(DLayer::Ground));
}

bool LeapWatch::IsInSight(const Bones& bones) const {
    const auto isSeen = [this](Vec3 bone) { return IsInSight(bone); };
    return 2 * std::ranges::count_if(bones, isSeen) > std::ssize(bones);
}

void LeapWatch::Look() {
    eye = nullptr;
    for (const auto& camera : engine::Camera::AllActive())
        if (!camera->Target()) eye = camera;  // the last covers those before it
    if (!eye) return figures.clear();
    from = engine::Elsewhere::Of(eye->Object()).eye;

    std::map<std::uint64_t, Figure> seen;
    for (const auto& enemy : ZombiePoolManager::Instance()->zombiesSpawned) {
        if (Distance(enemy->Position(), from) > eye->Far()) continue;  // it waits for its turn
        Figure& figure = seen[enemy->Id()] = std::move(figures[enemy->Id()]);
        figures.erase(enemy->Id());
        figure.who = enemy->Name();
        figure.state = engine::Format("{0} {1} {2}", enemy->uuid, enemy->isDead() ? "dead" : "", enemy->isInRagdoll ? "ragdoll" : "");
        const auto body = std::ranges::max_element(enemy->replaceSkinMesh, {}, ShareShown);
        const bool isThere = body != enemy->replaceSkinMesh.end() && ShareShown(*body) > 0;
        Follow(figure, isThere ? ShareShown(*body) : 0, isThere ? BonesOf(**body) : Bones());
    }
    for (auto& [id, figure] : figures) Follow(figure, 0, {});
    figures = std::move(seen);
}

void LeapWatch::Follow(Figure& figure, float shown, Bones bones) {
    const float before = std::exchange(figure.shown, shown);
    if (shown - before > kTooMuch && IsInSight(bones)) Tell(figure, "is there all at once", bones[0]);
    if (before - shown > kTooMuch && IsInSight(figure.was[0]))
        Tell(figure, "is gone all at once", figure.was[0][0]);
    std::ranges::rotate(figure.was, figure.was.end() - 1);
    figure.was[0] = std::move(bones);
    FindLeap(figure);
}

void LeapWatch::FindLeap(const Figure& figure) {
    const auto& [now, after, before, first] = figure.was;
    if (now.size() != first.size() || now.size() != after.size() || now.size() != before.size()) return;
    for (std::size_t i = 0; i < now.size(); ++i) {
        const float way = Distance(before[i], after[i]),
                    explained = std::max(Distance(first[i], before[i]), Distance(after[i], now[i]));
        if (!(way - explained > kLeap && way < engine::kInfinity)) continue;  // no number: it is hidden
        if (!IsInSight(before[i]) && !IsInSight(after[i])) continue;
        const auto T = [](Vec3 v) { return engine::Format("({0:F1} {1:F1} {2:F1})", v.x, v.y, v.z); };
        return Tell(figure, engine::Format("leaps {0:F1} m bone {1} from {2} to {3} before {4:F2} after {5:F2} scale {6:F2}", way, static_cast<int>(i), T(before[i]), T(after[i]), Distance(first[i], before[i]), Distance(after[i], now[i]), engine::Time::Scale()), after[i]);
    }
}

void LeapWatch::Tell(const Figure& figure, const std::string& what, Vec3 where) {
    found.push_back({figure.who, engine::Format("{0:F1} s: {1} {4} {2}, {3:F0} m away", engine::Time::Now(),
                                                figure.who, what, Distance(where, from), figure.state)});
}

}  // namespace Orvale::test
