#include <algorithm>
#include <chrono>
#include <cstdio>

#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/physics/physics.h"
#include "engine/physics/simulation.h"
#include "engine/scene/template.h"

// What figures cost that can be hit: they walk and swing their limbs, a physics step takes their forms along,
// and rays look for them. Beside it, the bare library does the same with the same forms, whose places it is
// handed ready.
using namespace engine;

namespace {

constexpr int kFrames = 300, kRays = 100;

double Microseconds(const auto& work) {
    const auto begin = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - begin).count();
}

struct Figure {
    Ref<SceneObject> object;
    std::vector<const physics::SimulatedCollider*> parts;
    btCompoundShape compound;
    btCollisionObject bare;
};

struct Street {
    explicit Street(int count) : figures(static_cast<std::size_t>(count)) {
        const auto original = Template::Named("Prefab/Street/Skeleton");
        for (Figure& figure : figures) {
            figure.object = original->Clone(Place());
            for (const physics::SimulatedCollider* part : physics::Simulation::Current().solids) {
                if (!part->object.IsBelow(*figure.object)) continue;
                figure.parts.push_back(part);
                figure.compound.addChildShape(part->Place(), part->shape.get());
            }
            figure.bare.setCollisionShape(&figure.compound);
            world.addCollisionObject(&figure.bare);
        }
        world.setForceUpdateAllAabbs(false);
    }
    ~Street() {
        for (Figure& figure : figures) {
            world.removeCollisionObject(&figure.bare);
            figure.object->DestroyNow();
        }
    }

    static Vec3 Place() { return {Random::Range(-8.0f, 8.0f), 0, Random::Range(0.0f, 40.0f)}; }

    void Walk() {
        for (Figure& figure : figures) {
            figure.object->SetPosition(figure.object->Position() + Vec3(0, 0, 0.02f));
            for (const physics::SimulatedCollider* part : figure.parts)
                part->object.SetLocalTurn(Rotation::Euler(Random::Range(-30.0f, 30.0f), 0, 0));
        }
    }

    void MoveBare(const std::vector<btTransform>& places) {
        auto place = places.begin();
        for (Figure& figure : figures) {
            const btTransform root = *place++;
            const btTransform back = root.inverse();
            for (int i = 0; i < figure.compound.getNumChildShapes(); ++i)
                figure.compound.updateChildTransform(i, back * *place++, false);
            figure.compound.recalculateLocalAabb();
            figure.bare.setWorldTransform(root);
            world.updateSingleAabb(&figure.bare);
        }
    }

    // Also makes the objects work their places out, which is no cost of the physics.
    std::vector<btTransform> Places() const {
        std::vector<btTransform> places;
        for (const Figure& figure : figures) {
            places.push_back(physics::PlaceOf(*figure.object));
            for (const physics::SimulatedCollider* part : figure.parts) places.push_back(part->Place());
        }
        return places;
    }

    std::vector<Figure> figures;
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btCollisionWorld world{&dispatcher, &broadphase, &configuration};
};

double Middle(std::vector<double> times) {
    std::ranges::nth_element(times, times.begin() + static_cast<long>(times.size() / 2));
    return times[times.size() / 2];
}

void Measure(int count) {
    Street street(count);
    std::vector<double> step, bareStep, ray, bareRay;
    int hits = 0, bareHits = 0;
    for (int frame = 0; frame < kFrames; ++frame) {
        street.Walk();
        const std::vector<btTransform> places = street.Places();
        step.push_back(Microseconds([] { physics::Simulation::Current().Step(0.02f); }));
        bareStep.push_back(Microseconds([&] { street.MoveBare(places); }));

        std::vector<Vec3> targets;
        for (int i = 0; i < kRays; ++i) targets.push_back(Street::Place() + Vec3(0, 1.2f, 5));
        const Vec3 eye(0, 1.6f, -5);
        ray.push_back(Microseconds([&] {
            for (const Vec3 target : targets) hits += Physics::Raycast(eye, target - eye, 60).has_value();
        }));
        bareRay.push_back(Microseconds([&] {
            for (const Vec3 target : targets) {
                const btVector3 from = physics::ToBullet(eye),
                                to = physics::ToBullet(eye + (target - eye).Normalized() * 60);
                btCollisionWorld::ClosestRayResultCallback nearest(from, to);
                street.world.rayTest(from, to, nearest);
                bareHits += nearest.hasHit();
            }
        }));
    }
    std::printf("%7d %9.3f ms %9.3f ms %9.2f us %9.2f us   %d%% and %d%%\n", count, Middle(step) / 1000,
                Middle(bareStep) / 1000, Middle(ray) / kRays, Middle(bareRay) / kRays,
                hits * 100 / kRays / kFrames, bareHits * 100 / kRays / kFrames);
}

}  // namespace

int main() {
    FrameLoop::Start(1);
    std::printf("figures         step         bare          ray         bare   hits\n");
    for (const int count : {15, 30, 60, 120}) Measure(count);
    FrameLoop::End();
}
