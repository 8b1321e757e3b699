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

// The crowd that comes with the library Detour can't be used, because its agents have no priorities and cross
// links at twice their speed. This crowd uses the same parts of Detour for paths and for avoiding others.
namespace engine {

namespace {

constexpr float kLongestStep = 0.05f;          // seconds; a longer frame is divided into several steps
constexpr float kSight = 3;                    // metres; agents ignore others who are further away
constexpr std::size_t kSearchesPerFrame = 16;  // how many agents may look for a path, as that takes long

struct CrowdState {
    CrowdState() : obstacles(dtAllocObstacleAvoidanceQuery()) {
        constexpr int kMostNeighbours = 6, kMostWalls = 8;  // as many as a Walker knows
        obstacles->init(kMostNeighbours, kMostWalls);
    }

    std::vector<Walker*> walkers;  // in the order in which they were enabled
    unsigned joined = 0;           // how many walkers have ever joined
    std::size_t nextToSearch = 0;  // the index at which the next search for paths begins
    // Detour's search for a velocity that leads neither into other agents nor into walls.
    std::unique_ptr<dtObstacleAvoidanceQuery, Ground::Free<dtFreeObstacleAvoidanceQuery>> obstacles;
};
PerRun<CrowdState> crowd;

const FrameJob advanceCrowd(FramePart::Navigation, [] { Crowd::Advance(Time::Delta()); });

// With better avoidance, Detour tries more velocities (`adaptive…`) before it chooses one. The weights say
// how bad a velocity is if it differs from the wish or from the velocity so far, passes others on the wrong
// side, or soon leads into an obstacle. The values set first are for Avoidance::Good.
dtObstacleAvoidanceParams AvoidanceParams(Avoidance avoidance) {
    dtObstacleAvoidanceParams params{.velBias = 0.5f,  // the search begins at half the wished velocity
                                     .weightDesVel = 2,
                                     .weightCurVel = 0.75f,
                                     .weightSide = 0.75f,
                                     .weightToi = 2.5f,
                                     .horizTime = 2.5f,  // how many seconds agents look ahead
                                     .gridSize = 33,     // not used by the adaptive search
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

// Searches the paths of the walkers that wait for one. If there are too many for one frame, the next frame
// goes on with the walker after the last one that got a path.
void SearchPaths(const std::vector<Walker*>& walkers) {
    std::size_t searches = 0;
    const std::size_t first = crowd->nextToSearch;
    for (std::size_t i = 0; i < walkers.size() && searches < kSearchesPerFrame; ++i) {
        const std::size_t index = (first + i) % walkers.size();
        if (!walkers[index]->isPending) continue;
        walkers[index]->Search();
        crowd->nextToSearch = index + 1;
        ++searches;
    }
}

// Puts `other` into the walker's list of neighbours, the nearest first. When the list is full, the furthest
// neighbour drops out.
void AddNeighbour(Walker& walker, Walker& other, float distance) {
    auto& neighbours = walker.neighbours;
    int place = walker.neighbourCount;
    const bool isFull = place == static_cast<int>(neighbours.size());
    if (isFull) {
        if (distance >= neighbours.back().distance) return;
        --place;
    } else {
        ++walker.neighbourCount;
    }
    for (; place > 0 && neighbours[place - 1].distance > distance; --place)
        neighbours[place] = neighbours[place - 1];
    neighbours[place] = {&other, distance};
}

// Sorts its own copy of the list by z, so that each walker has to be compared only with the next ones.
void FindNeighbours(std::vector<Walker*> walkers) {
    for (Walker* walker : walkers) walker->neighbourCount = 0;
    std::ranges::stable_sort(walkers, {}, [](const Walker* walker) { return walker->position.z; });
    for (std::size_t i = 0; i < walkers.size(); ++i)
        for (std::size_t k = i + 1; k < walkers.size(); ++k) {
            Walker &walker = *walkers[i], &other = *walkers[k];
            const Vec3 toOther = other.position - walker.position;
            if (toOther.z > kSight) break;
            if (std::abs(toOther.x) > kSight || walker.isCrossing || other.isCrossing) continue;
            const bool isOneAboveOther =
                toOther.y > walker.agent.Height() || -toOther.y > other.agent.Height();
            if (isOneAboveOther) continue;
            const float distance = toOther.Flat().Length();
            if (distance > kSight) continue;
            AddNeighbour(walker, other, distance);
            AddNeighbour(other, walker, distance);
        }
}

// The velocity that comes closest to the walker's wish without leading into anybody. The walker makes way for
// neighbours of the same or a higher priority. Neighbours of a lower priority make way for the walker.
Vec3 Avoid(Walker& walker) {
    if (!walker.Avoids() || walker.wish == Vec3()) return walker.wish;
    dtObstacleAvoidanceQuery& obstacles = *crowd->obstacles;
    obstacles.reset();
    for (int i = 0; i < walker.neighbourCount; ++i) {
        const Walker& other = *walker.neighbours[i].walker;
        const bool makesWay = other.agent.Priority() <= walker.agent.Priority();  // 0 is the highest priority
        if (makesWay)
            obstacles.addCircle(&other.position.x, other.agent.Radius(), &other.velocity.x, &other.wish.x);
    }
    if (obstacles.getObstacleCircleCount() == 0) return walker.wish;
    const dtLocalBoundary& walls = walker.Walls();
    for (int i = 0; i < walls.getSegmentCount(); ++i) {
        const float *start = walls.getSegment(i), *end = start + 3;
        const bool isSeenFromFront = dtTriArea2D(&walker.position.x, start, end) >= 0;
        if (isSeenFromFront) obstacles.addSegment(start, end);  // a wall's front faces the ground
    }
    const dtObstacleAvoidanceParams params = AvoidanceParams(walker.agent.GetAvoidance());
    Vec3 chosen;
    obstacles.sampleVelocityAdaptive(&walker.position.x, walker.agent.Radius(), walker.agent.Speed(),
                                     &walker.velocity.x, &walker.wish.x, &chosen.x, &params);
    return chosen;
}

// The step with which a walker gets away from neighbours that it overlaps. Of two walkers, only the one with
// the lower priority moves. If both have the same priority, each goes half the way.
Vec3 PushFromNeighbours(const Walker& walker) {
    // The part of an overlap by which a walker moves in one round of pushing, alone or when both move.
    constexpr float kAlone = 0.7f, kWhenBothMove = 0.35f;
    Vec3 push;
    int count = 0;
    for (int i = 0; i < walker.neighbourCount; ++i) {
        const Walker& other = *walker.neighbours[i].walker;
        const int rank = walker.agent.Priority() - other.agent.Priority();  // below 0 the walker comes first
        if (rank < 0 || !other.Avoids()) continue;
        const Vec3 away = (walker.position - other.position).Flat();
        const float distance = away.Length();
        const float overlap = walker.agent.Radius() + other.agent.Radius() - distance;
        if (overlap <= 0) continue;
        // If two walkers are at the same place, one goes to the right and the other to the left.
        const Vec3 side = walker.agent.Id() < other.agent.Id() ? Vec3::Right() : -Vec3::Right();
        const Vec3 direction = distance > 1e-3f ? away / distance : side;
        push += direction * (overlap * (rank == 0 ? kWhenBothMove : kAlone));
        ++count;
    }
    return count ? push / static_cast<float>(count) : push;
}

// Moves all walkers for some seconds: each chooses a velocity and follows it, walkers that overlap then move
// apart, and at the end all are put back onto the ground.
void Step(const std::vector<Walker*>& walkers, float seconds) {
    FindNeighbours(walkers);
    for (Walker* walker : walkers) walker->Steer(seconds);

    std::vector<Vec3> velocities(walkers.size());
    for (std::size_t i = 0; i < walkers.size(); ++i) velocities[i] = Avoid(*walkers[i]);
    for (std::size_t i = 0; i < walkers.size(); ++i) {
        Walker& walker = *walkers[i];
        if (walker.isCrossing) {
            walker.CrossLink(seconds);
        } else {
            const float largestChange = std::max(0.0f, walker.agent.Acceleration()) * seconds;
            walker.velocity += ClampLength(velocities[i] - walker.velocity, largestChange);
            // The agent's speed may have been set to NaN or infinity.
            if (!std::isfinite(walker.velocity.SquaredLength())) walker.velocity = {};
            walker.position += walker.velocity * seconds;
        }
    }

    constexpr int kRoundsOfPushing = 3;
    std::vector<Vec3> pushes(walkers.size());
    for (int round = 0; round < kRoundsOfPushing; ++round) {
        for (std::size_t i = 0; i < walkers.size(); ++i) {
            const bool isPushed = walkers[i]->Avoids() && !walkers[i]->isCrossing;
            pushes[i] = isPushed ? PushFromNeighbours(*walkers[i]) : Vec3();
        }
        for (std::size_t i = 0; i < walkers.size(); ++i) walkers[i]->position += pushes[i];
    }
    for (Walker* walker : walkers)
        if (!walker->isCrossing) walker->Settle();
}

}  // namespace

void Crowd::Join(Walker& walker) {
    crowd->walkers.push_back(&walker);
    walker.steps = crowd->joined;  // a different number for each walker; see Walker::steps
    ++crowd->joined;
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
