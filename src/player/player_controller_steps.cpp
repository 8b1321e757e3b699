#include "player/player_controller.h"

#include "battle/level/point_stand_on_scene.h"
#include "engine/core/time.h"
#include "engine/scene/scene.h"

namespace Orvale {

// Steps on a place's grid of stand points, and glides.

using engine::Rotation, engine::Routine, engine::SceneObject, engine::Vec3;

namespace {

constexpr float kStepSpeed = 3;

Routine<> Glide(float time, std::function<void(float)> pose) {
    for (float way = 0; way < 1;) {
        way += engine::Time::Delta() / time;
        pose(engine::Clamp01(way));
        co_await engine::NextFrame();
    }
}

}  // namespace

engine::Ref<PointStandOnScene> PlayerController::FindPointStandOnScene() {
    const auto grid = engine::FindObject("PositionCharaterStand");
    return grid ? grid->Get<PointStandOnScene>() : nullptr;
}

void PlayerController::Step(int lines, int colums) {
    const auto grid = FindPointStandOnScene();
    const int line = lineStand + lines, colum = columStand + colums;
    if (!grid || line < 0 || line >= grid->maxLine || colum < 0 || colum >= grid->maxColum) return;
    SetDefaultStandPos(line, colum);
    UpdateMainPlayerStand(grid->GetPosStandByIndex(line, colum));
}

void PlayerController::UpdateMainPlayerStand(Vec3 position) {
    tweener.Complete();
    position.y = Position().y;
    tweener = engine::Tween::Move(Object(), position, Distance(Position(), position) / kStepSpeed).Ease(engine::Ease::Linear);
}

Routine<> PlayerController::MoveObject(engine::Ref<SceneObject> target, Vec3 startPos, Vec3 endPos, float time) {
    return Glide(time, [=](float t) { target->SetPosition(Lerp(startPos, endPos, t)); });
}

Routine<> PlayerController::RotateObject(engine::Ref<SceneObject> target, Rotation startRot, Rotation endRot, float time) {
    return Glide(time, [=](float t) { target->SetTurn(Slerp(startRot, endRot, t)); });
}

Routine<> PlayerController::MoveAndRotateObject(engine::Ref<SceneObject> target, Vec3 startPos, Vec3 endPos, Rotation startRot, Rotation endRot, float time) {
    return Glide(time, [=](float t) { target->SetPlace(Lerp(startPos, endPos, t), Slerp(startRot, endRot, t)); });
}

}  // namespace Orvale
