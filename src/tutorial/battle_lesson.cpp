#include "tutorial/battle_lesson.h"

#include <algorithm>

#include "debug/cheats/cheat_manager.h"
#include "engine/input/mouse_aim.h"
#include "engine/scene/scene.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/guide/qz2_tutorial_node_ob.h"

namespace Orvale {

DESCRIBE(BattleLesson)

bool BattleLesson::AnyPointsAt(const engine::SceneObject& control) {
    return std::ranges::any_of(engine::FindAll<BattleLesson>(),
                               [&](const auto& lesson) { return lesson->pointedAt.Get() == &control; });
}

bool BattleLesson::IsDueAfter(int missionsWon) {
    return !EventShortTimeController::IsInSpecialSpace() &&
           std::max(GameHub::instance()->userData->HighestMissionWonId(), 0) == missionsWon;
}

void BattleLesson::OnCreate() {
    // `Auto` means that a bot plays, which needs no lessons.
    if (!GameHub::instance() || CheatManager::instance()->Auto()) return SetEnabled(false);
    StartRoutine(WaitBattleStart());
}

engine::Routine<> BattleLesson::WaitBattleStart() {
    do co_await engine::NextFrame();
    while (!GameHub::instance()->isGameStarted);
    RunTutorial();
}

void BattleLesson::OnFrame() {
    if (GameHub::instance()->isGameEnded) Object().SetActive(false);
}

void BattleLesson::OnDisable() {
    engine::Tween::KillAllBelow(Object());
    hold.Release();
    pointedAt = nullptr;
}

void BattleLesson::PointAt(engine::SceneObject& control, engine::SceneObject& hint, Tip tip) {
    pointedAt = &control;
    hint.SetActive(true);
    const int text = engine::MouseAim::IsOn() ? tip.mouse : tip.finger;
    // The lesson darkens the screen itself, so the spotlight (QZ2TutorialNodeOB) doesn't.
    hint.GetBelow<QZ2TutorialNodeOB>()->Surround(*QZ2TutorialNode::On(control),
                                                 {.tip = DUtil::GetString(text), .dims = false});
}

}  // namespace Orvale
