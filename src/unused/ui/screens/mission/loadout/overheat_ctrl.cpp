/*
 * Fills a heat gauge and then repeats a pulse over it. Init resets the parts and fills the base,
 * the end of that fill calls PlayAnim, and PlayAnim calls itself again at the end of its sequence.
 * Apart from this, OnFrame counts the cooldown down.
 */
#include "unused/ui/screens/mission/loadout/overheat_ctrl.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(OverheatCtrl, _base, _lightFx, _maxFx, _statName, _countDownText, _countDownTextColorFrom,
         _animSpeed)

void OverheatCtrl::Init(const std::string& statName, const std::vector<float>& statsData, float delay) {
    // A list of any other length leaves the gauge as it was.
    if (statsData.size() != 3) return;
    ResetData();
    _statName->SetText(statName);
    const bool isAtMax = engine::ToInt(statsData[0]) == 1;
    _initSequence =
        _base->FillTo(statsData[0], _animSpeed).Delay(delay).Ease(engine::Ease::OutQuad).OnEnd([=, this] {
            PlayAnim(isAtMax);
        });
}

void OverheatCtrl::ResetData() {
    // Both tweens are killed first, so that a running one can't write over the values set below.
    _statSequence.Kill();
    _initSequence.Kill();
    _base->SetAmount(0);
    _lightFx->SetActive(false);
    _lightFx->SetAlpha(1);
    _lightFx->Object().SetLocalScale({0, 1, 1});
    _maxFx->SetActive(false);
    _maxFx->SetColour(_colorGreen.WithAlpha(0));
    _countDownText->SetColour(engine::Colour::White());
}

void OverheatCtrl::PlayAnim(bool isAtMax) {
    using engine::Ease, engine::Tween;
    _maxFx->SetActive(isAtMax);
    _lightFx->SetActive(true);
    _lightFx->SetAlpha(1);
    _lightFx->Object().SetLocalScale({0, 1, 1});
    // The lengths are multiples of _animSpeed, so a larger value makes the pulse slower. At 1, the
    // light takes 1 to grow, and its fade, put in at 0.25, lasts 1.5.
    _statSequence =
        engine::Sequence(*this)
            .Append(Tween::Scale(_lightFx->Object(), engine::Vec3::One(), _animSpeed).Ease(Ease::OutQuad))
            .Insert(0.25f * _animSpeed, _lightFx->FadeTo(0, 1.5f * _animSpeed).Ease(Ease::InQuad))
            .Append(_countDownText->ColourTo(_countDownTextColorFrom, _animSpeed / 2)
                        .Loops(2, Tween::Loop::BackAndForth))
            .AppendWait(3.25f * _animSpeed)
            .Append(_maxFx->FadeTo(1, _animSpeed / 3).Loops(2, Tween::Loop::BackAndForth))
            .AppendWait(3 * _animSpeed)
            .Play()
            .OnEnd([=, this] { PlayAnim(isAtMax); });
}

void OverheatCtrl::OnFrame() {
    // Once less than a second remains, no time is gathered.
    if (_timeRemainCoolDown < 1 || (_timeRemainCoolDownUpdate += engine::Time::UnscaledDelta()) <= 1) return;
    // Taking off 1 instead of clearing keeps the rest: 0.99 plus a frame of 0.03 leaves 0.02 for
    // the next second.
    --_timeRemainCoolDownUpdate;
    --_timeRemainCoolDown;
}

}  // namespace Orvale
