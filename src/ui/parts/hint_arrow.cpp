#include "ui/parts/hint_arrow.h"

#include "engine/input/input.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(HintArrow, _arrow, bobSeconds)

bool HintArrow::ShowHint(engine::Box& target, Side side, int offset) {
    // For each Side, the degrees by which the arrow has to turn to point at the target.
    constexpr float kTurns[] = {-90, 180, 90, 0};
    const bool isUpright = side == Side::Up || side == Side::Down;
    return Begin(target, kTurns[engine::Index(side)], isUpright, static_cast<float>(offset));
}

// The distance is always that for an arrow left or right of the target, whatever the angle.
bool HintArrow::ShowHint2(engine::Box& target, float degrees) {
    return Begin(target, degrees, /*isUpright=*/false, /*gap=*/0);
}

bool HintArrow::Begin(engine::Box& target, float degrees, bool isUpright, float gap) {
    if (std::exchange(_isShow, true)) return false;
    _rectTarget = target;
    Object().SetActive(true);
    _arrow->Object().SetActive(false);
    StartRoutine(Place(degrees, isUpright, gap));
    return true;
}

engine::Routine<> HintArrow::Place(float degrees, bool isUpright, float gap) {
    engine::SceneObject& arrow = _arrow->Object();
    // If the screen has just opened, the target gets its place in the next frames.
    constexpr int kFramesForLayout = 2;
    for (int frame = 0; frame < kFramesForLayout; ++frame) co_await engine::NextFrame();
    arrow.SetActive(true);
    co_await engine::EndOfFrame();
    if (!_rectTarget) co_return;
    arrow.SetPosition(_rectTarget->Object().ToWorld(engine::Vec3(_rectTarget->Area().Centre())));
    arrow.SetLocalAngles({0, 0, degrees});
    const float length = _arrow->Height();
    const float sizeOfTarget = isUpright ? _rectTarget->Height() : _rectTarget->Width();
    const engine::Vec3 away = arrow.LocalTurn().Up() * -1;  // from the target
    const engine::Vec3 start = arrow.LocalPosition() + away * ((length + sizeOfTarget) / 2 + gap);
    TweenEffect(start, start + away * (length / 4));
}

void HintArrow::TweenEffect(engine::Vec3 from, engine::Vec3 to) {
    _arrowTweener.Kill();
    _arrow->Object().SetLocalPosition(from);
    _arrowTweener = engine::Tween::MoveLocal(_arrow->Object(), to, bobSeconds);
    _arrowTweener.Ease(engine::Ease::InOutSine).Loops(-1, engine::Tween::Loop::BackAndForth).Unscaled();
}

void HintArrow::Hide() {
    _isShow = false;
    _arrowTweener.Kill();
    Object().SetActive(false);
}

void HintArrow::OnFrame() {
    // GuiManager shows the message boxes. It is another class than GUIManager.
    if (GuiManager::instance()->IsMessageBoxShowing() || *waits) return;
    const bool isTouched = std::ranges::any_of(engine::Input::Touches(), &engine::Touch::Began);
    if (isTouched || !_rectTarget || !_rectTarget->IsActive()) Hide();
}

}  // namespace Orvale
