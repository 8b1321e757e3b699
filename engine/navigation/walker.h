#pragma once

#include <DetourLocalBoundary.h>
#include <DetourPathCorridor.h>

#include <array>

#include "engine/navigation/navigation_agent.h"
#include "engine/navigation/navigation_mesh.h"

namespace engine {

// An enabled agent: its place on the mesh and its way from there. The crowd moves it.
class Walker {
public:
    explicit Walker(NavigationAgent& agent);
    Walker(const Walker&) = delete;

    // Looks for a place when there is none yet, or when the mesh has changed.
    bool FindGround();

    bool GoTo(Vec3 point);
    void ForgetPath();
    void Search();
    NavigationPath Path() const;  // from here on
    bool Warp(Vec3 point);
    // Along the ground as far as it goes, or with a leap when the point is elsewhere on the mesh. False when
    // that didn't lead there.
    bool MoveTo(Vec3 point);

    // ---- The parts of a frame
    void FollowObject();        // where something else has moved it
    void Steer(float seconds);  // what it would like to do
    void CrossLink(float seconds);
    void Settle();  // on the ground again
    void TakeObjectAlong(float seconds);
    const dtLocalBoundary& Walls();

    Vec3 InWorld() const { return isCrossing ? position : mesh->Unfolded().ToWorld(position); }
    Rotation SurfaceTurn() const { return isCrossing ? Rotation() : mesh->Unfolded().TurnAt(position); }

    bool Avoids() const { return agent.GetAvoidance() != Avoidance::None; }

    NavigationAgent& agent;
    // On the mesh, where walls that can be walked on lie flat (unfolding.h). On a link: in the world.
    Vec3 position;
    Vec3 velocity, wish;
    Vec3 destination;
    PathStatus status = PathStatus::None;
    bool isOnGround = false, isStopped = false, isPending = false;
    bool isCrossing = false;  // a link
    Ref<NavigationLink> link;

    struct Neighbour {
        Walker* walker;
        float distance;
    };
    std::array<Neighbour, 6> neighbours;  // the nearest ones
    int neighbourCount = 0;
    unsigned steps = 0;  // begins with another number for each, so that not all look for a better way at once

private:
    Vec3 GroundBelowObject() const { return agent.Position() - up * agent.BaseOffset(); }
    bool TakeMesh();
    void StandAt(const NavigationMesh::Spot& spot);

    NavigationMesh* mesh = nullptr;  // as long as it has this version
    std::uint64_t version = 0;
    dtQueryFilter filter;
    dtPathCorridor corridor;
    dtLocalBoundary walls;
    Vec3 linkEnd;
    Vec3 up = Vec3::Up();  // of what it stands on
    Vec3 objectAt;         // where this left it
    Vec3 noGroundAt;       // looked there in vain
    bool hasDestination = false;
};

}  // namespace engine
