#include "ui/parts/hint_arrow.h"

#include "engine/input/input.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(HintArrow, _arrow, bobSeconds)

bool HintArrow::ShowHint(engine::Box& target, Side side, int offset) {
    constexpr float kTurns[] = {-90, 180, 90, 0};
    return Begin(target, kTurns[engine::Index(side)], side == Side::Up || side == Side::Down,
                 static_cast<float>(offset));
}

bool HintArrow::ShowHint2(engine::Box& target, float degrees) { return Begin(target, degrees, false, 0); }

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
    for (int i = 0; i < 2; ++i) co_await engine::NextFrame();  // until the target has its place
    arrow.SetActive(true);
    co_await engine::EndOfFrame();
    if (!_rectTarget) co_return;
    arrow.SetPosition(_rectTarget->Object().ToWorld(engine::Vec3(_rectTarget->Area().Centre())));
    arrow.SetLocalAngles({0, 0, degrees});
    const float length = _arrow->Height(), across = isUpright ? _rectTarget->Height() : _rectTarget->Width();
    const engine::Vec3 back = arrow.LocalTurn().Up() * -1;
    const engine::Vec3 start = arrow.LocalPosition() + back * ((length + across) / 2 + gap);
    TweenEffect(start, start + back * (length / 4));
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
    if (GuiManager::instance()->IsMessageBoxShowing() || *waits) return;
    const bool isTouched = std::ranges::any_of(engine::Input::Touches(), &engine::Touch::Began);
    if (isTouched || !_rectTarget || !_rectTarget->IsActive()) Hide();
}

}  // namespace Orvale
