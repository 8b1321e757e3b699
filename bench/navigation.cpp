// What a frame of 15 to 120 walking agents costs, beside Detour's own crowd on the same street.
#include <DetourCommon.h>
#include <DetourCrowd.h>
#include <benchmark/benchmark.h>

#include <memory>

#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/navigation/navigation_mesh.h"
#include "engine/navigation/navigation_surface.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

namespace {

using engine::NavigationAgent, engine::NavigationMesh, engine::Random, engine::Ref, engine::SceneObject,
    engine::Vec3;

constexpr float kFrame = 1 / 60.0f;
constexpr int kFramesBefore = 900;  // until the crowd has spread and met

// 14 by 90 metres with cars on it. Everybody walks from one end to the other and back.
void BuildStreet() {
    engine::FrameLoop::Start(1);
    const Ref<SceneObject> street = SceneObject::CreateInert("Street");
    engine::ReadTree(*street, engine::Value::ParseJson(R"({
        "NavigationSurface": { "obstacles": [9] },
        "children": [
            { "name": "Road", "at": [0, -0.5, 0], "BoxCollider": { "size": [14, 1, 90] } },
            { "name": "A", "at": [-2.7, 0.7, -20], "layer": 9, "turn": [0, 20, 0], "BoxCollider": { "size": [2, 1.4, 4.2] } },
            { "name": "B", "at": [3, 0.7, -8], "layer": 9, "turn": [0, -13, 0], "BoxCollider": { "size": [2, 1.4, 4.2] } },
            { "name": "C", "at": [-1, 0.7, 6], "layer": 9, "turn": [0, 70, 0], "BoxCollider": { "size": [2, 1.4, 4.2] } },
            { "name": "D", "at": [2.6, 0.7, 22], "layer": 9, "turn": [0, 40, 0], "BoxCollider": { "size": [2, 1.4, 4.2] } } ]
    })"),
                     "the street");
    SceneObject::Clone(*street);
    engine::FrameLoop::Step(kFrame);
}

Vec3 PlaceAt(int end) {
    return {Random::Range(-6.0f, 6.0f), 0, (end ? 1.0f : -1.0f) * Random::Range(30.0f, 44.0f)};
}
Vec3 AnyPlace() { return {Random::Range(-6.0f, 6.0f), 0, Random::Range(-44.0f, 44.0f)}; }

void Agents(benchmark::State& state) {
    BuildStreet();
    struct Person {
        Ref<NavigationAgent> agent;
        int end;
    };
    std::vector<Person> people;
    for (int i = 0; i < state.range(0); ++i) {
        const Ref<NavigationAgent> agent = SceneObject::Create("Agent")->Add<NavigationAgent>();
        agent->Warp(AnyPlace());
        people.push_back({agent, i % 2});
    }
    const auto frame = [&] {
        for (Person& person : people)
            if (!person.agent->IsPathPending() &&
                (!person.agent->HasPath() ||
                 Distance(person.agent->NextPosition(), person.agent->Destination()) < 1))
                person.agent->SetDestination(PlaceAt(person.end ^= 1));
        engine::FrameLoop::Step(kFrame);
    };
    for (int i = 0; i < kFramesBefore; ++i) frame();
    for (auto _ : state) frame();
    people.clear();
    engine::FrameLoop::End();
}

void BareCrowd(benchmark::State& state) {
    BuildStreet();
    const dtNavMeshQuery& query = NavigationMesh::Of(0)->Query();
    const int count = static_cast<int>(state.range(0));
    const std::unique_ptr<dtCrowd, engine::Ground::Free<dtFreeCrowd>> crowd(dtAllocCrowd());
    crowd->init(count, 0.35f, const_cast<dtNavMesh*>(query.getAttachedNavMesh()));
    dtObstacleAvoidanceParams care = *crowd->getObstacleAvoidanceParams(0);
    care.velBias = 0.5f;
    care.adaptiveDivs = 7;
    care.adaptiveRings = 2;
    care.adaptiveDepth = 3;
    crowd->setObstacleAvoidanceParams(0, &care);

    dtCrowdAgentParams params{};
    params.radius = 0.35f;
    params.height = 1.8f;
    params.maxSpeed = 1.5f;
    params.maxAcceleration = 8;
    params.collisionQueryRange = 3;
    params.pathOptimizationRange = 10;
    params.updateFlags = DT_CROWD_OBSTACLE_AVOIDANCE | DT_CROWD_OPTIMIZE_VIS | DT_CROWD_OPTIMIZE_TOPO;
    for (int i = 0; i < count; ++i) {
        const Vec3 place = AnyPlace();
        crowd->addAgent(&place.x, &params);
    }

    std::vector<int> ends;
    for (int i = 0; i < count; ++i) ends.push_back(i % 2);
    const auto frame = [&] {
        for (int i = 0; i < count; ++i) {
            const dtCrowdAgent& agent = *crowd->getAgent(i);
            if (agent.targetState != DT_CROWDAGENT_TARGET_NONE && dtVdist2D(agent.npos, agent.targetPos) > 1)
                continue;
            const Vec3 goal = PlaceAt(ends[i] ^= 1);
            dtPolyRef polygon = 0;
            Vec3 point;
            query.findNearestPoly(&goal.x, crowd->getQueryHalfExtents(), crowd->getFilter(0), &polygon,
                                  &point.x);
            crowd->requestMoveTarget(i, polygon, &point.x);
        }
        crowd->update(kFrame, nullptr);
    };
    for (int i = 0; i < kFramesBefore; ++i) frame();
    for (auto _ : state) frame();
    engine::FrameLoop::End();
}

// How long a scene takes until it can be walked on.
void Baking(benchmark::State& state) {
    BuildStreet();
    const auto surface = engine::FindFirst<engine::NavigationSurface>();
    for (auto _ : state) surface->Bake();
    engine::FrameLoop::End();
}

BENCHMARK(Agents)->Arg(15)->Arg(30)->Arg(60)->Arg(120)->Unit(benchmark::kMicrosecond);
BENCHMARK(BareCrowd)->Arg(15)->Arg(30)->Arg(60)->Arg(120)->Unit(benchmark::kMicrosecond);
BENCHMARK(Baking)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
