/*
 * Passes what is asked of an agent on to its Walker, which exists only from OnEnable to OnDisable.
 * Calls that need a place on the mesh go through GroundedWalker and fall back to a neutral answer
 * without one, while stopping or forgetting a path needs just the walker. Where the agent is
 * placed by hand, the walker goes first and the object then follows it.
 */
#include "engine/navigation/navigation_agent.h"

#include <cmath>

#include "engine/navigation/crowd.h"
#include "engine/navigation/navigation_link.h"
#include "engine/navigation/walker.h"

namespace engine {

DESCRIBE(NavigationAgent, agentType, areas, speed, acceleration, angularSpeed, stoppingDistance, baseOffset,
         radius, height, priority, avoidance, movesObject, turnsObject)

NavigationAgent::NavigationAgent() = default;
// Destroying the walker needs its complete type, which walker.h supplies here.
NavigationAgent::~NavigationAgent() = default;

void NavigationAgent::OnEnable() {
    walker = std::make_unique<Walker>(*this);
    Crowd::Join(*walker);
}
void NavigationAgent::OnDisable() {
    // The crowd was given a reference to the walker, so it has to let go before the walker is
    // destroyed.
    Crowd::Leave(*walker);
    walker.reset();
}

// Looks for the ground anew at each call, so the answer can change between two calls.
Walker* NavigationAgent::GroundedWalker() const {
    return walker && walker->FindGround() ? walker.get() : nullptr;
}

bool NavigationAgent::SetDestination(Vec3 point) { return walker && walker->GoTo(point); }
void NavigationAgent::ResetPath() {
    if (walker) walker->ForgetPath();
}
bool NavigationAgent::HasPath() const {
    const Walker* grounded = GroundedWalker();
    return grounded && grounded->status != PathStatus::None;
}
bool NavigationAgent::IsPathPending() const {
    const Walker* grounded = GroundedWalker();
    return grounded && grounded->isPending;
}
Vec3 NavigationAgent::Destination() const {
    // Either test succeeds only if there is a walker, so it can be dereferenced here.
    return HasPath() || IsPathPending() ? walker->destination : NextPosition();
}
NavigationPath NavigationAgent::Path() const {
    const Walker* grounded = GroundedWalker();
    return grounded ? grounded->Path() : NavigationPath();
}
// A pending path counts as none and gives infinity. For a partial path this is the length to its
// end, not to the destination.
float NavigationAgent::RemainingDistance() const {
    const NavigationPath path = IsPathPending() ? NavigationPath() : Path();
    return path ? path.Length() : kInfinity;
}

bool NavigationAgent::IsStopped() const { return walker && walker->isStopped; }
void NavigationAgent::SetStopped(bool stopped) {
    // The walker holds this state, so the call has no effect while the agent is disabled.
    if (walker) walker->isStopped = stopped;
}

bool NavigationAgent::IsOnMesh() const { return GroundedWalker(); }
Vec3 NavigationAgent::NextPosition() const {
    const Walker* grounded = GroundedWalker();
    // The object is `baseOffset` above the ground point: at height 3 with an offset of 1, the
    // result has height 2.
    return grounded ? grounded->InWorld() : Position() - Vec3::Up() * baseOffset;
}
void NavigationAgent::SetNextPosition(Vec3 point) {
    Walker* grounded = GroundedWalker();
    if (!grounded) return;
    grounded->MoveTo(point);
    grounded->TakeObjectAlong(/*seconds=*/0);
}

bool NavigationAgent::Warp(Vec3 point) {
    if (walker) {
        if (!walker->Warp(point)) return false;
        walker->TakeObjectAlong(/*seconds=*/0);
        return true;
    }
    // Without a walker the object itself is put on the nearest ground, raised by `baseOffset`. If
    // none is within reach, it stays where it is.
    const auto ground = Navigation::Nearest(point, NavigationMesh::kReach, {agentType, areas});
    if (ground) SetPosition(*ground + Vec3::Up() * baseOffset);
    return ground.has_value();
}

Vec3 NavigationAgent::Velocity() const {
    const Walker* grounded = GroundedWalker();
    return grounded ? grounded->SurfaceTurn() * grounded->velocity : Vec3();
}
void NavigationAgent::SetVelocity(Vec3 velocity) {
    // The squared length is also infinite for huge finite velocities, so these are ignored like
    // NaN.
    if (!walker || !std::isfinite(velocity.SquaredLength())) return;
    // A walker's velocity lies flat on the mesh, even if the agent walks on a wall (unfolding.h).
    const Rotation surface = GroundedWalker() ? walker->SurfaceTurn() : Rotation();
    // Measures the velocity along the surface's own axes and drops the part that points away from
    // it. On an unturned surface (3, 5, 4) becomes (3, 0, 4).
    walker->velocity = {Dot(velocity, surface * Vec3::Right()), 0, Dot(velocity, surface * Vec3::Forward())};
}

Ref<NavigationLink> NavigationAgent::Link() const {
    const Walker* grounded = GroundedWalker();
    return grounded ? grounded->link : nullptr;
}

void NavigationAgent::SetMovesObject(bool moves) {
    // Only the change from false to true brings the object to the walker, as the two may have been
    // apart until then.
    const bool beginsToMove = moves && !movesObject;
    movesObject = moves;
    if (!beginsToMove) return;
    Walker* grounded = GroundedWalker();
    if (grounded) grounded->TakeObjectAlong(/*seconds=*/0);
}

}  // namespace engine
