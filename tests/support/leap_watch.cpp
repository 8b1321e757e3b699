#include "tests/support/leap_watch.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/film/entrance_film.h"
#include "battle/portals/portal_base.h"
#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/elsewhere.h"
#include "engine/render/solids.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "loading/transition_manager.h"
#include "terms/d_layer.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale::test {

namespace {

using engine::Solids, engine::Vec3;

constexpr float kLeap = 1;       // metres, beyond what the speed before and after explains
constexpr float kAtOnce = 0.5f;  // the share of a figure that may not come or go in one frame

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

// What hides that somebody comes or goes in one frame.
struct Cover {
    const char* what;
    bool (*hides)(ZombieBase&, Vec3 where);
};
constexpr Cover kCovers[] = {
    {"his death bursts him", [](ZombieBase& enemy, Vec3) { return enemy.traits->bursts && enemy.isDead(); }},
    {"he comes out of the water",
     [](ZombieBase& enemy, Vec3) { return enemy.ZOMBIE_TYPE() == ZombieModel::Piranhas; }},
    {"a portal swallows or releases him",
     [](ZombieBase&, Vec3 where) {
         constexpr float kReach = 3;
         return std::ranges::any_of(engine::FindAll<PortalBase>(), [where](const auto& portal) {
             return Distance(portal->Position(), where) < kReach;
         });
     }},
    {"his likeness stays for the film",
     [](ZombieBase& enemy, Vec3) { return bool(engine::FindObject(enemy.Name() + " (likeness)")); }},
    {"the view flies to a boss who enters", [](ZombieBase&, Vec3) { return EntranceFilm::IsRunning(); }},
};

// Whose rules want them elsewhere.
constexpr std::initializer_list<ZombieModel> kLeapers = {ZombieModel::Worm};  // its mound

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
    const auto lastEye = std::exchange(eye, nullptr);
    for (const auto& camera : engine::Camera::AllActive())
        if (!camera->Target()) eye = camera;  // the last covers those before it
    if (!eye || TransitionManager::instance()->IsBusy()) return figures.clear();
    from = engine::Elsewhere::Of(eye->Object()).eye;
    hasCut = eye != lastEye;

    std::map<std::uint64_t, Figure> seen;
    for (const auto& enemy : ZombiePoolManager::Instance()->zombiesSpawned) {
        if (Distance(enemy->Position(), from) > eye->Far()) continue;  // he waits for his turn
        Figure& figure = seen[enemy->Id()] = std::move(figures[enemy->Id()]);
        figures.erase(enemy->Id());
        figure.whose = enemy;
        const auto body = std::ranges::max_element(enemy->replaceSkinMesh, {}, ShareShown);
        const float shown = body == enemy->replaceSkinMesh.end() ? 0 : ShareShown(*body);
        Follow(figure, shown, shown > 0 ? BonesOf(**body) : Bones());
    }
    for (auto& [id, figure] : figures)
        if (figure.whose) Follow(figure, 0, {});
    figures = std::move(seen);
}

void LeapWatch::Follow(Figure& figure, float shown, Bones bones) {
    const float before = std::exchange(figure.shown, shown);
    const Bones& last = figure.was[0];
    const Bones& seen = shown > before ? bones : last;
    if (std::abs(shown - before) > kAtOnce && !hasCut && IsInSight(seen) &&
        std::ranges::none_of(kCovers,
                             [&](const Cover& cover) { return cover.hides(*figure.whose, seen[0]); }))
        Tell(figure, shown > before ? "is there all at once" : "is gone all at once", seen[0]);
    std::ranges::rotate(figure.was, figure.was.end() - 1);
    figure.was[0] = std::move(bones);
    if (!IsOneOf(figure.whose->ZOMBIE_TYPE(), kLeapers)) FindLeap(figure);
}

void LeapWatch::FindLeap(const Figure& figure) {
    const auto& [now, after, before, first] = figure.was;
    if (now.size() != after.size() || now.size() != before.size() || now.size() != first.size()) return;
    // The first is the root, which shows nothing and follows a body that lies elsewhere.
    for (std::size_t i = 1; i < now.size(); ++i) {
        const float way = Distance(before[i], after[i]),
                    explained = std::max(Distance(first[i], before[i]), Distance(after[i], now[i]));
        if (!(way - explained > kLeap && way < engine::kInfinity)) continue;  // no number: it is hidden
        if (IsInSight(before[i]) || IsInSight(after[i]))
            return Tell(figure, engine::Format("leaps by {0:F1} m", way), after[i]);
    }
}

void LeapWatch::Tell(const Figure& figure, const std::string& what, Vec3 where) {
    found.push_back(engine::Format("{0:F1} s: {1}{2} {3}, {4:F0} m away", engine::Time::Now(),
                                   figure.whose->Name(), figure.whose->isDead() ? ", dead," : "", what,
                                   Distance(where, from)));
}

}  // namespace Orvale::test
