/*
 * Declares a gauge that fills and then pulses until it is reset, beside a cooldown counter that
 * others may set.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

// A gauge of a gun's heat, which fills and then pulses.
class OverheatCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const std::string& statName, const std::vector<float>& statsData, float delay);
    void ResetData();

    // OnFrame lowers it by at most 1 a frame and stops at 0.
    std::int64_t _timeRemainCoolDown = 0;  // seconds

private:
    void OnFrame() override;
    void PlayAnim(bool isAtMax);

    engine::Ref<engine::Image> _base, _lightFx, _maxFx;
    engine::Ref<engine::Label> _statName, _countDownText;
    engine::Colour _countDownTextColorFrom = engine::Colour::Hex(0xFF8000),
                   _colorGreen = engine::Colour::Hex(0x2DBC3E);
    // The first is a length of time, not a rate; the second gathers the part of a second not yet
    // counted.
    float _animSpeed = 1, _timeRemainCoolDownUpdate = 0;
    engine::Tween _statSequence, _initSequence;
};

}  // namespace Orvale
