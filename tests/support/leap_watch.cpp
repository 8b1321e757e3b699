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

constexpr float kLeap = 1;       // metres in one frame that the speed before and after doesn't explain
constexpr float kAtOnce = 0.5f;  // the share of a body that may appear or vanish in one frame

// How much of a body shows, from 0 to 1. Bodies appear and vanish by dissolving.
float ShareShown(const engine::Ref<Solids>& solids) {
    const auto& material = solids->SharedMaterial();
    if (!solids->IsActive() || !solids->Shown()) return 0;
    return material ? 1 - material->Number("_DissolveThreshold") : 1;
}

// Where the bones are. A hidden bone is at infinity.
std::vector<Vec3> BonesOf(Solids& solids) {
    std::vector<Vec3> bones;
    for (const auto& bone : solids.Bones())
        bones.push_back(bone->IsActive() ? bone->Position() : Vec3::One() * engine::kInfinity);
    return bones;
}

// The reasons for which an enemy may appear or vanish in one frame. `where` is the place at which he does.
struct Cover {
    const char* why;
    bool (*hides)(ZombieBase&, Vec3 where);
};
constexpr Cover kCovers[] = {
    {"his death bursts him", [](ZombieBase& enemy, Vec3) { return enemy.traits->bursts && enemy.isDead(); }},
    {"he comes out of the water",
     [](ZombieBase& enemy, Vec3) { return enemy.ZOMBIE_TYPE() == ZombieModel::Piranhas; }},
    {"a portal swallows or releases him",
     [](ZombieBase&, Vec3 where) {
         constexpr float kReach = 3;  // metres
         return std::ranges::any_of(engine::FindAll<PortalBase>(), [where](const auto& portal) {
             return Distance(portal->Position(), where) < kReach;
         });
     }},
    // A likeness is a copy of the enemy's body, which a film shows in his place.
    {"his likeness stays for the film",
     [](ZombieBase& enemy, Vec3) { return bool(engine::FindObject(enemy.Name() + " (likeness)")); }},
    {"the view flies to a boss who enters", [](ZombieBase&, Vec3) { return EntranceFilm::IsRunning(); }},
};

// Enemies that jump because the rules of the game say so. The Worm's mound of earth comes up at another
// place.
constexpr std::initializer_list<ZombieModel> kLeapers = {ZombieModel::Worm};

}  // namespace

bool LeapWatch::IsInSight(Vec3 point) const {
    constexpr float kSkin = 0.2f;  // metres: ground that is so close to the point doesn't hide it
    const Vec3 spot = eye->ToScreen(point);
    const Vec3 toPoint = point - from;
    const engine::Vec2 size = engine::Screen::Size();
    return spot.z > 0 && spot.x > 0 && spot.x < size.x && spot.y > 0 && spot.y < size.y &&
           !engine::Physics::Raycast(from, toPoint, toPoint.Length() - kSkin,
                                     engine::LayerMask::Of(DLayer::Ground));
}

bool LeapWatch::IsInSight(const Bones& bones) const {
    const auto isSeen = [this](Vec3 bone) { return IsInSight(bone); };
    return 2 * std::ranges::count_if(bones, isSeen) > std::ssize(bones);
}

void LeapWatch::Look() {
    const auto lastEye = eye;
    eye = nullptr;
    for (const auto& camera : engine::Camera::AllActive())
        if (!camera->Target()) eye = camera;  // the last camera without a target draws over all others
    if (!eye || TransitionManager::instance()->IsBusy()) return figures.clear();
    // A film can let the camera look from another place than its own.
    from = engine::Elsewhere::Of(eye->Object()).eye;
    hasCut = eye != lastEye;

    std::map<std::uint64_t, Figure> seen;
    for (const auto& enemy : ZombiePoolManager::Instance()->zombiesSpawned) {
        const bool waitsFarAway =
            Distance(enemy->Position(), from) > eye->Far();  // enemies wait there until they may appear
        if (waitsFarAway) continue;
        Figure& figure = seen[enemy->Id()];
        figure = std::move(figures[enemy->Id()]);
        figures.erase(enemy->Id());
        figure.enemy = enemy;
        // Of an enemy's meshes, the one that shows most counts.
        const auto body = std::ranges::max_element(enemy->replaceSkinMesh, {}, ShareShown);
        const float shown = body == enemy->replaceSkinMesh.end() ? 0 : ShareShown(*body);
        Follow(figure, shown, shown > 0 ? BonesOf(**body) : Bones());
    }
    // The figures that are left belong to enemies who have gone since the last frame.
    for (auto& [id, figure] : figures)
        if (figure.enemy) Follow(figure, 0, {});
    figures = std::move(seen);
}

void LeapWatch::Follow(Figure& figure, float shown, Bones bones) {
    const float before = figure.shown;
    figure.shown = shown;
    // A body that vanishes was seen in the last frame.
    const Bones& seen = shown > before ? bones : figure.last[0];
    const auto mayChangeAtOnce = [&] {
        return std::ranges::any_of(kCovers,
                                   [&](const Cover& cover) { return cover.hides(*figure.enemy, seen[0]); });
    };
    if (std::abs(shown - before) > kAtOnce && !hasCut && IsInSight(seen) && !mayChangeAtOnce())
        Tell(figure, shown > before ? "is there all at once" : "is gone all at once", seen[0]);
    std::ranges::rotate(figure.last, figure.last.end() - 1);
    figure.last[0] = std::move(bones);
    if (!IsOneOf(figure.enemy->ZOMBIE_TYPE(), kLeapers)) FindLeap(figure);
}

// Looks for a leap between the second and the third of the last four frames: the bone moves much farther than
// in the steps before and after.
void LeapWatch::FindLeap(const Figure& figure) {
    const auto& [now, after, before, first] = figure.last;
    if (now.size() != after.size() || now.size() != before.size() || now.size() != first.size()) return;
    // Bone 0 is the root. It shows nothing, and may be away from a dead body.
    for (std::size_t i = 1; i < now.size(); ++i) {
        const float moved = Distance(before[i], after[i]);
        const float explained = std::max(Distance(first[i], before[i]), Distance(after[i], now[i]));
        // Hidden bones are at infinity, where `moved` may be no number. Then the comparison is false.
        const bool isLeap = moved - explained > kLeap && moved < engine::kInfinity;
        if (!isLeap) continue;
        if (IsInSight(before[i]) || IsInSight(after[i]))
            return Tell(figure, engine::Format("leaps by {0:F1} m", moved), after[i]);
    }
}

void LeapWatch::Tell(const Figure& figure, const std::string& what, Vec3 where) {
    found.push_back(engine::Format("{0:F1} s: {1}{2} {3}, {4:F0} m away", engine::Time::Now(),
                                   figure.enemy->Name(), figure.enemy->isDead() ? ", dead," : "", what,
                                   Distance(where, from)));
}

}  // namespace Orvale::test
