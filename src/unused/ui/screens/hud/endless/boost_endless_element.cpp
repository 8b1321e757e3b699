/*
 * Runs a strip of boosts as a roulette whose result is fixed beforehand. InitReward stores the
 * prize and fills the cells, StartSpin slides the strip to its last cell, and the end of the slide
 * calls UpdateButtonStatus. The claim button is off from InitReward until then.
 */
#include "unused/ui/screens/hud/endless/boost_endless_element.h"

#include "core/list_extensions.h"
#include "effects/sound_manager.h"
#include "engine/core/timer.h"
#include "terms/effect_id.h"

namespace Orvale {

DESCRIBE(BoostEndlessElement, _btnGet, _btnItem, _spinBoosts, _rtfSpin, InitReward, StartSpin, OnBtnGet)

namespace {

// In and out, swinging a little back at both ends.
float SpinShape(float t) {
    constexpr float kOvershoot = 0.5f * 1.525f;
    // Dips below 0 near the start: at t = 0.1, x is 0.2 and the result about -0.008. The mirrored
    // half gives about 1.008 at t = 0.9.
    const auto in = [](float x) { return x * x * ((kOvershoot + 1) * x - kOvershoot) / 2; };
    return t < 0.5f ? in(2 * t) : 1 - in(2 - 2 * t);
}

}  // namespace

void BoostEndlessElement::OnSceneStart() {
    _btnItem->SetClick([this] {
        if (OnClickItem && _btnGet->IsInteractable()) OnClickItem(model, _btnItem->Box());
    });
}

void BoostEndlessElement::InitReward(BoostEndlessType type) {
    _btnGet->SetInteractable(false);
    _btnGet->SetText("GET");
    model = type;
    if (_randomBoosts.empty())
        for (int kind = 0; kind <= static_cast<int>(BoostEndlessType::RefillRage); ++kind)
            _randomBoosts.push_back(BoostEndlessType{kind});
    ListExtensions::Shuffle(_randomBoosts);
    // Cells before the last take shuffled kinds, so the 15 kinds serve at most 16 cells; at()
    // throws beyond that.
    for (std::size_t i = 0; i < _spinBoosts.size(); ++i)
        _spinBoosts[i]->Init(i + 1 < _spinBoosts.size() ? _randomBoosts.at(i) : model);
}

void BoostEndlessElement::StartSpin(bool isAdsAvailable) {
    _btnGet->SetInteractable(false);
    _rtfSpin->SetOffset({});
    const float height = _rtfSpin->Height();
    // With 5 cells and a height of 500, the strip ends at 500 - 100 = 400.
    _rtfSpin->SlideTo({0, height - height / static_cast<float>(_spinBoosts.size())}, 1)
        .Shape(SpinShape)
        .OnEnd([=, this] {
            UpdateButtonStatus(isAdsAvailable);
            engine::Timer::After(
                0.2f, [] { SoundManager::instance()->PlayAudio2D(EffectID::Spin); }, this);
        });
}

void BoostEndlessElement::UpdateButtonStatus(bool isAdsAvailable) {
    constexpr int kNoAdText = 5254;
    _btnGet->SetInteractable(isAdsAvailable);
    isAdsAvailable ? _btnGet->SetText("GET") : _btnGet->SetTextId(kNoAdText);
}

}  // namespace Orvale
