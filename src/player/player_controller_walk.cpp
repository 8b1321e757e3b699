// Between waves the game may walk the player to another stand point. A navigation agent goes ahead, and a
// container object follows the agent smoothly. The player's object is below the container, so that he can
// look around while he walks.

#include "battle/gameplay.h"
#include "battle/level/zombie_destination_limit.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_player_moving.h"
#include "config/tables/battles/config_player_position.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/scene/template.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float kViewWhileWalking = 60;  // degrees to each side
// Metres from the new stand point. Within the first distance he turns to the view that the stand point has.
// Within the second he has arrived.
constexpr float kTurnWithin = 2.5f, kArrivedWithin = 0.1f;

}  // namespace

Vec3 PlayerController::GetNereastPosOnNav(Vec3 startPosition) {
    return Navigation::Nearest(startPosition, /*within=*/2).value_or(startPosition);
}

void PlayerController::MoveToNewPosition(std::vector<PlayerMovingRecord*> records) {
    _listMoveRecord = std::move(records);
    StartRoutine(WalkOn());
}

// Begins the next walk of the list, if there is one.
Routine<> PlayerController::WalkOn() {
    constexpr int kFramesBeforeWalk = 5;
    if (_listMoveRecord.empty()) co_return;
    // The places from which enemies attack him are off until he stands again.
    ZombieDestinationLimit::Instance()->Object().SetActive(false);
    for (int frame = 0; frame < kFramesBeforeWalk; ++frame) co_await NextFrame();
    if (_listMoveRecord.empty()) co_return;
    const PlayerMovingRecord* next = _listMoveRecord.front();
    _listMoveRecord.erase(_listMoveRecord.begin());
    MoveToNewPosition(*next);
}

void PlayerController::InitNavigation() {
    // The agent and the container are put below the battle's object, and so are removed with the battle.
    SceneObject* director = &Gameplay::instance()->Object();
    const Vec3 below = Position() - Vec3::Up() * PlayerStandHeight;
    const Vec3 feet = Navigation::Nearest(below, /*within=*/1).value_or(below);
    navAgent = DSystem::instance()->explorer_Player->Clone(feet, Turn(), director)->Get<NavigationAgent>();
    playerContainer = SceneObject::Create("PlayerMove", director);
}

void PlayerController::MoveToNewPosition(const PlayerMovingRecord& record) {
    const auto* point = ConfigManager::instance()->configPlayerPos()->GetConfigBySceneId(
        Index(DSystem::instance()->curSceneID), record.PlayerPos);
    BeginWalk(record, point, point ? Vec3{point->PosX, point->PosY, point->PosZ} : Vec3{});
}

void PlayerController::UpdateDelayedMove() {
    if (_delayStartMove <= 0) return;
    _delayStartMove -= Time::Delta();
    if (_delayStartMove <= 0 && _tmpMoveRecord) DoMove(*_tmpMoveRecord);
}

void PlayerController::DoMove(const PlayerMovingRecord& record) {
    if (!BeginWalk(record, _targetPos, _targetOnRoute)) return;
    PlayerMovePos = _targetPos->PlayerPosId;
    OnPlayerMovingState(ePlayerState::Move);
}

// `goal` is the place of the stand point `point`. Returns false if the walk does not begin. A walk without a
// speed or a complete path would never end, so it is skipped.
bool PlayerController::BeginWalk(const PlayerMovingRecord& record, const ConfigPlayerPositionRecord* point,
                                 Vec3 goal) {
    if (DSystem::instance()->IsGameEnd() || isDead()) return false;
    const Vec3 start = GetNereastPosOnNav(Position());
    const auto end = point ? Navigation::Nearest(goal, /*within=*/2) : std::nullopt;
    if (!end || record.Speed <= 0 || !Navigation::Path(start, *end).IsComplete()) {
        log::Error("there is no way to stand point " + std::to_string(record.PlayerPos));
        if (!isMoving) Stand();  // WalkOn has switched off the places from which enemies attack
        return false;
    }

    if (!navAgent) InitNavigation();
    _targetPos = point;
    _curMoveRecord = &record;
    _onNavPosition = *end;
    currentPlayerState = ePlayerState::Move;
    isMoving = true;
    navAgent->Object().SetActive(true);
    lastRotY = Object().Angles().y;
    navAgent->Warp(start);
    // The agent always looks to where it walks, even if the player walks backwards.
    navAgent->Object().SetAngles({0, lastRotY + (record.isMoveForward ? 0.0f : 180.0f), 0});
    navAgent->SetSpeed(record.Speed);
    navAgent->SetAcceleration(record.Speed * 10);  // the agent has its full speed after a tenth of a second
    navAgent->SetStopped(false);
    navAgent->SetDestination(_onNavPosition);

    // The container moves to the start without the player, and then takes him along.
    Object().SetParent(nullptr);
    playerContainer->SetPlace(start, Rotation::Euler(0, lastRotY, 0));
    Object().SetParent(playerContainer.Get());
    cameraAnim->PlayCamPlayerMove(record.Speed);
    isPlayCameraMove = true;
    timeupdatepos = Time::Now() + 1;
    return true;
}

void PlayerController::UpdatePlayerPos() {
    if (DSystem::instance()->IsGameEnd()) {
        cameraAnim->StopCamPlayerMove();
        currentPlayerState = ePlayerState::Nomal;
        isMoving = false;
        return;
    }
    // Once a second the enemies learn where he is now.
    if (Time::Now() > timeupdatepos) {
        timeupdatepos = Time::Now() + 1;
        ZombieDestinationLimit::Instance()->SetData(Object(), minimumX, maximumX, /*forceHeroPosition=*/true);
        ZombiePoolManager::Instance()->PlayerPositionChanged();
    }
    // The camera bobs with his steps only while the gun is idle. So his aim keeps still while he shoots.
    const bool isGunIdle = gun->handStatus == TwoHandStatus::Idle;
    if (isGunIdle != isPlayCameraMove) {
        isPlayCameraMove = isGunIdle;
        if (isGunIdle)
            cameraAnim->PlayCamPlayerMove(_curMoveRecord->Speed);
        else
            cameraAnim->StopCamPlayerMove();
    }

    playerContainer->SetPosition(SmoothDamp(playerContainer->Position(), navAgent->Position(), velocityDesPos,
                                            /*smoothTime=*/0.1f, /*maxSpeed=*/kInfinity, Time::Delta()));
    const float distanceLeft = Distance(playerContainer->Position(), _onNavPosition);
    TurnContainer(distanceLeft);
    if (distanceLeft < kArrivedWithin) Arrive();
}

// Turns the container in the direction of the walk. Near the end of the walk, the container turns to the view
// of the new stand point instead. The limits of the player's view, and `destinationRot`, turn with the
// container.
void PlayerController::TurnContainer(float distanceLeft) {
    SceneObject& container = *playerContainer;
    if (distanceLeft < kTurnWithin) {
        const float share = Clamp01(Time::Delta() * _curMoveRecord->rotateSpeed);
        container.SetAngles({0, LerpAngle(lastRotY, _targetPos->PlayerY, share), 0});
    } else if (_curMoveRecord->isMoveForward) {
        container.SetTurn(SmoothDamp(container.Turn(), navAgent->Turn(), velocityDesRot, /*smoothTime=*/0.2f,
                                     Time::Delta()));
    } else {
        container.SetTurn(Rotation::Look(-navAgent->Object().Forward()));
    }

    const float yaw = container.Angles().y;
    minimumX = Repeat(yaw - kViewWhileWalking, 360);
    maximumX = minimumX + 2 * kViewWhileWalking;
    const float turned = yaw - lastRotY;  // since the last frame
    lastRotY = yaw;
    destinationRot = Rotation::Euler(0, turned, 0) * destinationRot;
}

void PlayerController::Arrive() {
    navAgent->Object().SetActive(false);
    Object().SetParent(nullptr);
    minimumX = _targetPos->RotateMinX;
    maximumX = _targetPos->RotateMaxX;
    minimumY = _targetPos->RotateMinY;
    maximumY = _targetPos->RotateMaxY;
    cameraAnim->StopCamPlayerMove();
    currentPlayerState = ePlayerState::Nomal;
    isMoving = false;
    Stand();
}

// Lets enemies attack him from the places around his stand point, and begins the next walk, if there is one.
void PlayerController::Stand() {
    const auto& limit = ZombieDestinationLimit::Instance();
    limit->Object().SetActive(true);
    limit->SetData(Object(), minimumX, maximumX, /*forceHeroPosition=*/false, /*useGivenYaw=*/true,
                   _targetPos ? _targetPos->PlayerY : PlayerRotationDefaltY);
    ZombiePoolManager::Instance()->PlayerPositionChanged();
    StartRoutine(WalkOn());
}

}  // namespace Orvale
