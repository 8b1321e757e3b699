#include "engine/navigation/crowd.h"

#include <DetourCommon.h>
#include <DetourObstacleAvoidance.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <vector>

#include "engine/core/frame_loop.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/navigation/walker.h"

// Detour has a crowd of its own, but there all agents count the same, push each other alike, and rush over
// links at twice their speed. This one is made of the same parts.
namespace engine {

namespace {

constexpr float kLongestStep = 0.05f;
constexpr float kSight = 3;            // others further away don't matter yet
constexpr std::size_t kSearches = 16;  // for a path, in a frame

struct CrowdState {
    CrowdState() : obstacles(dtAllocObstacleAvoidanceQuery()) { obstacles->init(6, 8); }

    std::vector<Walker*> walkers;  // as they were enabled
    unsigned joined = 0;
    std::size_t nextToSearch = 0;
    std::unique_ptr<dtObstacleAvoidanceQuery, Ground::Free<dtFreeObstacleAvoidanceQuery>> obstacles;
};
PerRun<CrowdState> crowd;

const FrameJob advanceCrowd(FramePart::Navigation, [] { Crowd::Advance(Time::Delta()); });

dtObstacleAvoidanceParams CareOf(Avoidance avoidance) {
    dtObstacleAvoidanceParams params{.velBias = 0.5f,
                                     .weightDesVel = 2,
                                     .weightCurVel = 0.75f,
                                     .weightSide = 0.75f,
                                     .weightToi = 2.5f,
                                     .horizTime = 2.5f,
                                     .gridSize = 33,
                                     .adaptiveDivs = 7,
                                     .adaptiveRings = 2,
                                     .adaptiveDepth = 3};
    if (avoidance <= Avoidance::Medium) {
        params.adaptiveDivs = 5;
        params.adaptiveDepth = avoidance == Avoidance::Low ? 1 : 2;
    }
    if (avoidance == Avoidance::High) params.adaptiveRings = 3;
    return params;
}

// Those who have waited longest come first.
void SearchPaths(const std::vector<Walker*>& walkers) {
    std::size_t searches = 0;
    const std::size_t first = crowd->nextToSearch;
    for (std::size_t i = 0; i < walkers.size() && searches < kSearches; ++i) {
        const std::size_t index = (first + i) % walkers.size();
        if (!walkers[index]->isPending) continue;
        walkers[index]->Search();
        crowd->nextToSearch = index + 1;
        ++searches;
    }
}

void Notice(Walker& walker, Walker& other, float distance) {
    auto& all = walker.neighbours;
    int place = walker.neighbourCount;
    if (place == static_cast<int>(all.size())) {
        if (distance >= all.back().distance) return;
        --place;
    } else {
        ++walker.neighbourCount;
    }
    for (; place > 0 && all[place - 1].distance > distance; --place) all[place] = all[place - 1];
    all[place] = {&other, distance};
}

void FindNeighbours(std::vector<Walker*> walkers) {
    for (Walker* walker : walkers) walker->neighbourCount = 0;
    std::ranges::stable_sort(walkers, {}, [](const Walker* walker) { return walker->position.z; });
    for (std::size_t i = 0; i < walkers.size(); ++i)
        for (std::size_t k = i + 1; k < walkers.size(); ++k) {
            Walker &one = *walkers[i], &other = *walkers[k];
            const Vec3 between = other.position - one.position;
            if (between.z > kSight) break;
            if (std::abs(between.x) > kSight || one.isCrossing || other.isCrossing) continue;
            if (between.y > one.agent.Height() || -between.y > other.agent.Height()) continue;
            const float distance = between.Flat().Length();
            if (distance > kSight) continue;
            Notice(one, other, distance);
            Notice(other, one, distance);
        }
}

// The velocity that comes nearest to what the walker wants and keeps it clear of those for whom it makes way.
Vec3 Avoid(Walker& walker) {
    if (!walker.Avoids() || walker.wish == Vec3()) return walker.wish;
    dtObstacleAvoidanceQuery& obstacles = *crowd->obstacles;
    obstacles.reset();
    for (int i = 0; i < walker.neighbourCount; ++i) {
        const Walker& other = *walker.neighbours[i].walker;
        if (other.agent.Priority() <= walker.agent.Priority())
            obstacles.addCircle(&other.position.x, other.agent.Radius(), &other.velocity.x, &other.wish.x);
    }
    if (obstacles.getObstacleCircleCount() == 0) return walker.wish;
    const dtLocalBoundary& walls = walker.Walls();
    for (int i = 0; i < walls.getSegmentCount(); ++i) {
        const float* wall = walls.getSegment(i);
        if (dtTriArea2D(&walker.position.x, wall, wall + 3) >= 0) obstacles.addSegment(wall, wall + 3);
    }
    const dtObstacleAvoidanceParams care = CareOf(walker.agent.GetAvoidance());
    Vec3 chosen;
    obstacles.sampleVelocityAdaptive(&walker.position.x, walker.agent.Radius(), walker.agent.Speed(),
                                     &walker.velocity.x, &walker.wish.x, &chosen.x, &care);
    return chosen;
}

// Two that overlap move apart. Whose priority has the lower number stays where it is; of equals both move.
Vec3 PushFromNeighbours(const Walker& walker) {
    Vec3 push;
    int count = 0;
    for (int i = 0; i < walker.neighbourCount; ++i) {
        const Walker& other = *walker.neighbours[i].walker;
        const int rank = walker.agent.Priority() - other.agent.Priority();
        if (rank < 0 || !other.Avoids()) continue;
        const Vec3 away = (walker.position - other.position).Flat();
        const float distance = away.Length();
        const float overlap = walker.agent.Radius() + other.agent.Radius() - distance;
        if (overlap <= 0) continue;
        // Two in the same place go to different sides.
        const Vec3 side = walker.agent.Id() < other.agent.Id() ? Vec3::Right() : -Vec3::Right();
        push += (distance > 1e-3f ? away / distance : side) * (overlap * (rank == 0 ? 0.35f : 0.7f));
        ++count;
    }
    return count ? push / static_cast<float>(count) : push;
}

void Step(const std::vector<Walker*>& walkers, float seconds) {
    FindNeighbours(walkers);
    for (Walker* walker : walkers) walker->Steer(seconds);

    std::vector<Vec3> plans(walkers.size());
    for (std::size_t i = 0; i < walkers.size(); ++i) plans[i] = Avoid(*walkers[i]);
    for (std::size_t i = 0; i < walkers.size(); ++i) {
        Walker& walker = *walkers[i];
        if (walker.isCrossing) {
            walker.CrossLink(seconds);
        } else {
            const float most = std::max(0.0f, walker.agent.Acceleration()) * seconds;
            walker.velocity += ClampLength(plans[i] - walker.velocity, most);
            // It may have been told nonsense.
            if (!std::isfinite(walker.velocity.SquaredLength())) walker.velocity = {};
            walker.position += walker.velocity * seconds;
        }
    }

    for (int round = 0; round < 3; ++round) {
        for (std::size_t i = 0; i < walkers.size(); ++i)
            plans[i] =
                walkers[i]->Avoids() && !walkers[i]->isCrossing ? PushFromNeighbours(*walkers[i]) : Vec3();
        for (std::size_t i = 0; i < walkers.size(); ++i) walkers[i]->position += plans[i];
    }
    for (Walker* walker : walkers)
        if (!walker->isCrossing) walker->Settle();
}

}  // namespace

void Crowd::Join(Walker& walker) {
    crowd->walkers.push_back(&walker);
    walker.steps = crowd->joined++;
}
void Crowd::Leave(Walker& walker) { std::erase(crowd->walkers, &walker); }

void Crowd::Advance(float seconds) {
    std::vector<Walker*> walkers;
    for (Walker* walker : crowd->walkers) {
        if (!walker->FindGround()) continue;
        walker->FollowObject();
        if (walker->isOnGround) walkers.push_back(walker);
    }
    if (walkers.empty()) return;
    SearchPaths(walkers);
    const int steps = ToInt(std::ceil(seconds / kLongestStep));
    for (int i = 0; i < steps; ++i) Step(walkers, seconds / static_cast<float>(steps));
    for (Walker* walker : walkers) walker->TakeObjectAlong(seconds);
}

}  // namespace engine
