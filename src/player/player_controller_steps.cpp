#include "player/player_controller.h"

#include "battle/level/point_stand_on_scene.h"
#include "engine/core/time.h"
#include "engine/scene/scene.h"

namespace Orvale {

// With the functions StepLeft, StepFoward and so on, the player walks from one point of a grid to the next.
// Only the test scene Yard has such a grid (PointStandOnScene). The rest of this file moves or turns any
// object smoothly.

using engine::Rotation, engine::Routine, engine::SceneObject, engine::Vec3;

namespace {

// Moves and turns `target` from the first to the second value of each pair, within `time` seconds.
Routine<> Glide(engine::Ref<SceneObject> target, std::optional<std::pair<Vec3, Vec3>> move,
                std::optional<std::pair<Rotation, Rotation>> turn, float time) {
    for (float progress = 0; progress < 1;) {
        progress += engine::Time::Delta() / time;
        // In the last frame, `progress` can be more than 1. Lerp limits it by itself.
        if (move) target->SetPosition(Lerp(move->first, move->second, progress));
        if (turn) target->SetTurn(Slerp(turn->first, turn->second, engine::Clamp01(progress)));
        co_await engine::NextFrame();
    }
}

}  // namespace

engine::Ref<PointStandOnScene> PlayerController::FindPointStandOnScene() {
    const auto grid = engine::FindObject("PositionCharaterStand");
    return grid ? grid->Get<PointStandOnScene>() : nullptr;
}

// Does nothing at the edge of the grid. Line 0 is the front line.
void PlayerController::Step(int lines, int colums) {
    if (!pointStandOnScene) pointStandOnScene = FindPointStandOnScene();
    const auto& grid = pointStandOnScene;
    const int line = lineStand + lines, colum = columStand + colums;
    if (!grid || line < 0 || line >= grid->maxLine || colum < 0 || colum >= grid->maxColum) return;
    SetDefaultStandPos(line, colum);  // remembers the point to which he now walks
    UpdateMainPlayerStand(grid->GetPosStandByIndex(line, colum));
}

// Lets the player glide to `position`, at the height where his eye is now.
void PlayerController::UpdateMainPlayerStand(Vec3 position) {
    tweener.Complete();  // if the last step still runs, he is at its end at once
    position.y = Position().y;
    tweener = engine::Tween::Move(Object(), position, Distance(Position(), position) / speedPlayerMove)
                  .Ease(engine::Ease::Linear);
}

Routine<> PlayerController::MoveObject(engine::Ref<SceneObject> target, Vec3 startPos, Vec3 endPos,
                                       float time) {
    return Glide(target, std::pair(startPos, endPos), {}, time);
}

Routine<> PlayerController::RotateObject(engine::Ref<SceneObject> target, Rotation startRot, Rotation endRot,
                                         float time) {
    return Glide(target, {}, std::pair(startRot, endRot), time);
}

Routine<> PlayerController::MoveAndRotateObject(engine::Ref<SceneObject> target, Vec3 startPos, Vec3 endPos,
                                                Rotation startRot, Rotation endRot, float time) {
    return Glide(target, std::pair(startPos, endPos), std::pair(startRot, endRot), time);
}

}  // namespace Orvale
