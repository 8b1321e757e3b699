#pragma once

#include <DetourLocalBoundary.h>
#include <DetourPathCorridor.h>

#include <array>

#include "engine/navigation/navigation_agent.h"
#include "engine/navigation/navigation_mesh.h"

namespace engine {

// What the crowd knows of an enabled NavigationAgent: its place on the mesh, its path, and its movement.
class Walker {
public:
    explicit Walker(NavigationAgent& agent);
    Walker(const Walker&) = delete;

    // Makes sure that the walker has a valid place on the mesh as it is now. False if there is no ground near
    // its object.
    bool FindGround();

    bool GoTo(Vec3 point);  // sets the destination; false if there is no ground near it or near the walker
    void ForgetPath();
    void Search();                // finds the path to the destination
    NavigationPath Path() const;  // the part that lies ahead
    bool Warp(Vec3 point);        // jumps to the ground nearest to the point; false if there is none
    // Slides along the ground towards the point. If the point is on another part of the mesh, the walker
    // jumps there. False if the walker could not get there.
    bool MoveTo(Vec3 point);

    // ---- The crowd calls these in each frame, in this order.
    void FollowObject();                  // goes to where something else has moved the object
    void Steer(float seconds);            // chooses the velocity that leads along the path
    void CrossLink(float seconds);        // in place of a step on the ground
    void Settle();                        // puts the walker back onto the ground after its step
    void TakeObjectAlong(float seconds);  // moves and turns the object; with 0 seconds, only moves it

    const dtLocalBoundary& Walls();  // the walls near the walker, for avoiding others

    Vec3 InWorld() const { return isCrossing ? position : mesh->Unfolded().ToWorld(position); }
    Rotation SurfaceTurn() const { return isCrossing ? Rotation() : mesh->Unfolded().TurnAt(position); }

    bool Avoids() const { return agent.GetAvoidance() != Avoidance::None; }

    NavigationAgent& agent;
    // The place on the mesh, which on walls differs from that in the world (unfolding.h). While the walker
    // crosses a link, this is its place in the world.
    Vec3 position;
    Vec3 velocity, wish;  // `wish` is the velocity that the walker would have without other agents
    Vec3 destination;     // a point of the world
    PathStatus status = PathStatus::None;
    bool isOnGround = false, isStopped = false;
    bool isPending = false;    // whether Search has to be called
    bool isCrossing = false;   // whether the walker is on a link
    Ref<NavigationLink> link;  // the link that the walker crosses

    struct Neighbour {
        Walker* walker;
        float distance;
    };
    std::array<Neighbour, 6> neighbours;  // the other walkers nearby, the nearest first
    int neighbourCount = 0;
    // Counts calls of Steer. After certain numbers of calls, Steer looks for a better path. Each walker
    // begins with a different number, so that not all walkers look for one in the same frame.
    unsigned steps = 0;

private:
    Vec3 GroundBelowObject() const { return agent.Position() - up * agent.BaseOffset(); }
    bool TakeMesh();
    void StandAt(const NavigationMesh::Spot& spot);  // on the mesh; the walker then needs a new path

    NavigationMesh* mesh = nullptr;
    std::uint64_t version = 0;  // the version of the mesh for which `corridor` is valid
    dtQueryFilter filter;
    dtPathCorridor corridor;  // Detour's record of the walker's place and the polygons ahead
    dtLocalBoundary walls;
    Vec3 linkEnd;          // a point of the world
    Vec3 up = Vec3::Up();  // points away from the ground or wall on which the walker stands
    Vec3 objectAt;         // where the walker left its object
    Vec3 noGroundAt;       // the latest point at which no ground was found
    bool hasDestination = false;
};

}  // namespace engine
