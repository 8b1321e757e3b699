#include "zombies/kinds/climbers/surface_walker.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "core/paths/nav_mesh_util.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

using engine::Navigation, engine::Rotation, engine::Time, engine::Vec3;

DESCRIBE(SurfaceWalker)

namespace {

// Reads "x,y,z". The result is empty if the text is no point.
std::optional<Vec3> RoutePoint(std::string_view text) {
    const auto numbers = engine::Split(text, ",");
    if (numbers.size() != 3) return {};
    const auto x = engine::ParseReal<float>(numbers[0]), y = engine::ParseReal<float>(numbers[1]),
               z = engine::ParseReal<float>(numbers[2]);
    return x && y && z ? std::optional(Vec3{*x, *y, *z}) : std::nullopt;
}

}  // namespace

void SurfaceWalker::OnCreate() {
    BurstingZombie::OnCreate();
    jump = Get<ZombieNormalNewJump>();
}

bool SurfaceWalker::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                                float zombieRotate) {
    myState = MyState::None;  // so that SetMyState below begins anew
    const bool hasStarted = BurstingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
    navMeshLink = nullptr;
    jump->SetEnabled(false);  // an earlier life may have ended in the middle of a jump
    jump->JumpEndStep = ZombieNormalNewJump::EndStep::None;
    SetMyState(MyState::OnNavmesh);
    return hasStarted;
}

void SurfaceWalker::SetMyState(MyState state) {
    const bool isNew = state != myState;
    myState = state;
    if (!isNew || state != MyState::OnNavmesh) return;  // on a surface, the agent moves the enemy again
    ResetCache();
    SetAgentEnable(true);
    SetAgentIsStopped(false);
    UpdateDestination();
}

void SurfaceWalker::SetAgentEnable(bool value) {
    NewAgent->SetEnabled(value);
    NewAgent->SetMovesObject(value);
    NewAgent->SetTurnsObject(value);
    if (!NewAgent->IsOnMesh()) return;
    NewAgent->ResetPath();
    ResetCheckPositionAvailable();
}

void SurfaceWalker::OnFrame() {
    BurstingZombie::OnFrame();
    if (IsLiving()) UpdateMyState();
}

void SurfaceWalker::UpdateMyState() {
    if (myState == MyState::OnNavmesh) UpdateNavMeshLink();
}

void SurfaceWalker::OnLateFrame() {
    BurstingZombie::OnLateFrame();
    if (IsLiving()) LateUpdateMyState();
}

void SurfaceWalker::LateUpdateMyState() {
    if (myState == MyState::OnNavmesh) StandOnSurface();
}

// ---- The route of a climber

engine::NavigationFilter SurfaceWalker::Surfaces() const { return {.agentType = NewAgent->Type()}; }

// Each point of the text is moved to the nearest place on a surface. So a mission can use the same route in
// several scenes. "0" means that there is no route.
void SurfaceWalker::SetAction(const std::string& strAction) {
    constexpr float kFarthestSurface = 5;  // metres; points farther from all surfaces are left out
    ZombieBase::SetAction({});  // for other enemies the text is a list of actions, so none is passed on
    Destinations.clear();
    if (strAction.empty() || strAction == "0") return;
    for (const auto& text : engine::Split(strAction, "|")) {
        const std::optional<Vec3> point = RoutePoint(text);
        if (!point) {
            Destinations.clear();
            return engine::log::Error(engine::Format(
                "--> zombie: row {0} of the missions has no route in \"{1}\"", IDInMission, strAction));
        }
        if (const auto place = Navigation::Nearest(*point, kFarthestSurface, Surfaces()))
            Destinations.push_back(*place);
    }
}

void SurfaceWalker::EndRouteAtPlayer() {
    Destinations.push_back(GameHub::instance()->player->Position() -
                           Vec3::Up() * PlayerController::PlayerStandHeight);
}

// The next point of the route. The last point stays in the list when the enemy has reached it.
Vec3 SurfaceWalker::GetDestination() {
    constexpr float kReached = 0.1f;  // metres
    if (Destinations.size() > 1 && Distance(Position(), Destinations.front()) <= kReached)
        Destinations.erase(Destinations.begin());
    if (!Destinations.empty()) DesPosition = Destinations.front();
    return DesPosition;
}

void SurfaceWalker::UpdateDestination() {
    if (!NewAgent->IsOnMesh()) return;
    if (const Vec3 destination = GetDestination(); NewAgent->Destination() != destination)
        NewAgent->SetDestination(destination);
}

// Other enemies jump from the way point of their spawn point (`WayPointPath`). A climber jumps only along
// links of the navigation mesh, so for him the way point is a place to pass. If he has a route, he skips the
// way point.
void SurfaceWalker::UpdateIsTargetReached() {
    if (!WayPointPath) return BurstingZombie::UpdateIsTargetReached();
    if (Destinations.empty() && !IsTargetReached(/*raycast=*/false)) return;
    WayPointPath = nullptr;
    curDistanceToTarget = kFarAway;  // until the next frame measures it
}

// ---- How a climber stands on a surface

void SurfaceWalker::ResetCache() {
    _cacheAxis = Object().Up();
    _currentSpeedToRotate = 0;
    _currentVelocity = {};
    _currentRotate = Turn();
}

// Turns the body so that it stands on the surface below it and faces the way that the agent goes. The turn is
// smooth, and begins anew whenever the agent takes another direction.
void SurfaceWalker::StandOnSurface() {
    constexpr float kOtherSurface = 30;     // degrees; only another function turns the body that far
    constexpr float kSameDirection = 0.8f;  // cosine of the angle between the old and the new direction
    constexpr float kTurnSpeed = 2;         // a turn is complete after half a second
    Vec3 forward = NewAgent->Velocity().Normalized();
    if (Angle(_cacheAxis, Object().Up()) > kOtherSurface) {
        if (forward != Vec3{}) ResetCache();
        return;
    }
    if (forward != Vec3{} && !NewAgent->Link()) {
        if (Dot(_currentVelocity, forward) < kSameDirection) {
            _currentSpeedToRotate = 0;
            _currentVelocity = forward;
        }
        // Fits `forward` and `_cacheAxis` to the surface below the enemy.
        NavMeshUtil::CalculateForwardAndAxis(forward, _cacheAxis, Position(), Surfaces());
        _currentSpeedToRotate += kTurnSpeed * Time::Delta();
        _currentRotate =
            Lerp(_currentRotate, Rotation::Look(forward, _cacheAxis), engine::Clamp01(_currentSpeedToRotate));
        jump->cacheQuaternion = _currentRotate;  // a jump begins with this rotation
    }
    SetTurn(_currentRotate);
}

// Turns the body to the target, but keeps it on its surface. `counter` is the part of the turn that is made
// now, from 0 to 1. The two flags matter only to enemies who walk on the ground.
void SurfaceWalker::UpdateLookAtTarget(bool, float counter, bool) {
    if (myState == MyState::Jump || myState == MyState::Hanging) return;
    const Vec3 up = Object().Up(), toTarget = GetTargetPosition() - Position();
    const Vec3 alongSurface = toTarget - up * Dot(toTarget, up);
    _currentRotate = Lerp(Turn(), Rotation::Look(alongSurface, up), engine::Clamp01(counter));
    SetTurn(_currentRotate);
    _currentSpeedToRotate = 0;  // when the enemy walks on, StandOnSurface turns him smoothly again
}

// ---- Jumps

// A link is a connection of the navigation mesh between two surfaces. When the agent enters a link, the enemy
// jumps. The parameter `Jump` leads his animator to the state OnSpiderJump below, which carries him across.
// He never jumps along the same link twice in a row.
void SurfaceWalker::UpdateNavMeshLink() {
    const auto link = NewAgent->Link();
    if (!link) jump->cacheQuaternion = Turn();
    if (!link || link == navMeshLink || jump->JumpEndStep == ZombieNormalNewJump::EndStep::WaitingEnd) return;
    SetBool(DAnimParam::Jump, true);
    navMeshLink = link;
    NewAgent->SetEnabled(false);
    myState = MyState::Jump;
}

// The enemy has just reached the link, so he is at its nearer end and lands at the other.
const engine::SceneObject& SurfaceWalker::LandingOfLink() const {
    const engine::SceneObject &start = navMeshLink->StartObject(), &end = navMeshLink->EndObject();
    return Distance(Position(), start.Position()) < Distance(Position(), end.Position()) ? end : start;
}

void SurfaceWalker::JumpTo(Vec3 place, const Rotation& turn, engine::Vec2 moments, float seconds,
                           float gravity) {
    // The seconds of a free fall over this distance. The lower limit avoids a division by 0.
    const float flight = std::max(std::sqrt(2 * Distance(Position(), place) / gravity), Time::PhysicsStep());
    const float speedOfClip = seconds / flight;
    SetAgentEnable(false);
    jump->SetData(*this, moments.x, moments.y, place, turn, speedOfClip);
}

void SurfaceWalker::JumpEnd() {
    SetBool(DAnimParam::Jump, false);
    SetFloat(DAnimParam::JumpSpeed, 1);
    jump->cacheQuaternion = Turn();
    SetMyState(MyState::OnNavmesh);
}

// ---- Two states of the climbers' animators: crawling and jumping. Spider, gecko and beetle have controllers
// of their own with different names for these states. So each state has three classes here.

class OnSpiderMove : public Walking<> {
    DESCRIBED(engine::StateBehaviour)
protected:
    float multiplier = 1;  // the speed of the clip for each metre a second that the enemy walks

private:
    void Enter() override {
        ReleaseAgent();
        BeginSteps();
        Frame(0);
    }
    void Frame(float) override {
        zombie->SetAgentSpeed();
        zombie->UpdateDestination();
        zombie->SetFloat(DAnimParam::AnimMoveMultiplier, zombie->moveSpeed * multiplier);
    }
};
DESCRIBE(OnSpiderMove)

class OnGeckoMove : public OnSpiderMove {
    DESCRIBED(OnSpiderMove)
public:
    OnGeckoMove() { multiplier = 1.75f; }
};
DESCRIBE(OnGeckoMove)

class OnBeelteMove : public OnGeckoMove {  // for the beetle, whose controller spells the name like this
    DESCRIBED(OnGeckoMove)
};
DESCRIBE(OnBeelteMove)

// Carries the enemy along a link. ZombieNormalNewJump moves him, and switches itself off when he has landed.
class OnSpiderJump : public ZombieStateBehaviour<SurfaceWalker> {
    DESCRIBED(engine::StateBehaviour)
    using EndStep = ZombieNormalNewJump::EndStep;

    void Enter() override {
        const engine::SceneObject& landing = zombie->LandingOfLink();
        zombie->JumpTo(landing.Position(), landing.Turn(), {timeStartJump, timeEndJump}, State().length,
                       speed);
    }
    void Frame(float) override {
        ZombieNormalNewJump& jump = *zombie->jump;
        const bool hasLanded = !jump.IsEnabled() && jump.JumpEndStep == EndStep::None;
        if (zombie->myState != SurfaceWalker::MyState::Jump || !hasLanded) return;
        // Until this state is left, the enemy must not begin another jump.
        jump.JumpEndStep = EndStep::WaitingEnd;
        zombie->JumpEnd();
    }
    void Exit() override { zombie->jump->JumpEndStep = EndStep::End; }

    float timeStartJump = 0.2f, timeEndJump = 0.85f;  // take-off and landing, as parts of the clip
    float speed = 10;                                 // the gravity for JumpTo, in metres per second squared
};
DESCRIBE(OnSpiderJump, timeStartJump, timeEndJump, speed)

class OnGeckoJump : public OnSpiderJump {
    DESCRIBED(OnSpiderJump)
};
DESCRIBE(OnGeckoJump)

class OnBeelteJump : public OnSpiderJump {
    DESCRIBED(OnSpiderJump)
};
DESCRIBE(OnBeelteJump)

}  // namespace Orvale
