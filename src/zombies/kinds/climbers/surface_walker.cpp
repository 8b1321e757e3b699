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
    myState = MyState::None;
    const bool hasStarted = BurstingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
    navMeshLink = nullptr;
    jump->SetEnabled(false);
    jump->JumpEndStep = ZombieNormalNewJump::EndStep::None;
    SetMyState(MyState::OnNavmesh);
    return hasStarted;
}

void SurfaceWalker::SetMyState(MyState state) {
    if (std::exchange(myState, state) == state || state != MyState::OnNavmesh) return;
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

// ---- Its route

engine::NavigationFilter SurfaceWalker::Surfaces() const { return {.agentType = NewAgent->Type()}; }

// A point counts as the nearest one of the surfaces, so that one route serves in every scene.
void SurfaceWalker::SetAction(const std::string& strAction) {
    constexpr float kFarthestSurface = 5;  // metres
    ZombieBase::SetAction({});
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

Vec3 SurfaceWalker::GetDestination() {
    if (Destinations.size() > 1 && Distance(Position(), Destinations.front()) <= 0.1f)
        Destinations.erase(Destinations.begin());
    if (!Destinations.empty()) DesPosition = Destinations.front();
    return DesPosition;
}

void SurfaceWalker::UpdateDestination() {
    if (!NewAgent->IsOnMesh()) return;
    if (const Vec3 destination = GetDestination(); NewAgent->Destination() != destination)
        NewAgent->SetDestination(destination);
}

// It jumps along links only, so a way point is just a place to pass. Who has a route follows that instead.
void SurfaceWalker::UpdateIsTargetReached() {
    if (!WayPointPath) return BurstingZombie::UpdateIsTargetReached();
    if (Destinations.empty() && !IsTargetReached(false)) return;
    WayPointPath = nullptr;
    curDistanceToTarget = kFarAway;
}

// ---- How it stands

void SurfaceWalker::ResetCache() {
    _cacheAxis = Object().Up();
    _currentSpeedToRotate = 0;
    _currentVelocity = {};
    _currentRotate = Turn();
}

void SurfaceWalker::StandOnSurface() {
    constexpr float kOtherSurface = 30;  // degrees
    Vec3 forward = NewAgent->Velocity().Normalized();
    if (Angle(_cacheAxis, Object().Up()) > kOtherSurface) {
        if (forward != Vec3{}) ResetCache();
        return;
    }
    if (forward != Vec3{} && !NewAgent->Link()) {
        if (Dot(_currentVelocity, forward) < 0.8f) {
            _currentSpeedToRotate = 0;
            _currentVelocity = forward;
        }
        NavMeshUtil::CalculateForwardAndAxis(forward, _cacheAxis, Position(), Surfaces());
        _currentSpeedToRotate += 2 * Time::Delta();
        _currentRotate =
            Lerp(_currentRotate, Rotation::Look(forward, _cacheAxis), engine::Clamp01(_currentSpeedToRotate));
        jump->cacheQuaternion = _currentRotate;
    }
    SetTurn(_currentRotate);
}

void SurfaceWalker::UpdateLookAtTarget(bool, float counter, bool) {
    if (myState == MyState::Jump || myState == MyState::Hanging) return;
    const Vec3 up = Object().Up(), way = GetTargetPosition() - Position();
    SetTurn(_currentRotate =
                Lerp(Turn(), Rotation::Look(way - up * Dot(way, up), up), engine::Clamp01(counter)));
    _currentSpeedToRotate = 0;  // its next steps turn it back as smoothly
}

// ---- Jumps

void SurfaceWalker::UpdateNavMeshLink() {
    const auto link = NewAgent->Link();
    if (!link) jump->cacheQuaternion = Turn();
    if (!link || link == navMeshLink || jump->JumpEndStep == ZombieNormalNewJump::EndStep::WaitingEnd) return;
    SetBool(DAnimParam::Jump, true);
    navMeshLink = link;
    NewAgent->SetEnabled(false);
    myState = MyState::Jump;
}

// It has just stepped onto the link, so it is at the nearer end.
const engine::SceneObject& SurfaceWalker::LandingOfLink() const {
    const engine::SceneObject &start = navMeshLink->StartObject(), &end = navMeshLink->EndObject();
    return Distance(Position(), start.Position()) < Distance(Position(), end.Position()) ? end : start;
}

void SurfaceWalker::JumpTo(Vec3 place, const Rotation& turn, engine::Vec2 moments, float seconds,
                           float gravity) {
    const float flight = std::max(std::sqrt(2 * Distance(Position(), place) / gravity), Time::PhysicsStep());
    SetAgentEnable(false);
    jump->SetData(*this, moments.x, moments.y, place, turn, seconds / flight);
}

void SurfaceWalker::JumpEnd() {
    SetBool(DAnimParam::Jump, false);
    SetFloat(DAnimParam::JumpSpeed, 1);
    jump->cacheQuaternion = Turn();
    SetMyState(MyState::OnNavmesh);
}

// ---- The states of their animators

class OnSpiderMove : public Walking<> {
    DESCRIBED(engine::StateBehaviour)
protected:
    float multiplier = 1;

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

class OnBeelteMove : public OnGeckoMove {
    DESCRIBED(OnGeckoMove)
};
DESCRIBE(OnBeelteMove)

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
        if (zombie->myState != SurfaceWalker::MyState::Jump || jump.IsEnabled() ||
            jump.JumpEndStep != EndStep::None)
            return;
        jump.JumpEndStep = EndStep::WaitingEnd;
        zombie->JumpEnd();
    }
    void Exit() override { zombie->jump->JumpEndStep = EndStep::End; }

    float timeStartJump = 0.2f, timeEndJump = 0.85f, speed = 10;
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
