#include "meta/guns/shop/power_increase_effect.h"

#include <cmath>

#include "core/double_extensions.h"
#include "effects/sound_manager.h"
#include "guns/gun_system.h"
#include "meta/boosters/booster_manager.h"
#include "meta/power/update_power_view.h"
#include "terms/effect_id.h"

namespace Orvale {

DESCRIBE(PowerIncreaseEffect, canvasGroup, txtMaxPower, txtPowerValue, txtIncreaseValue, imgArrowUp,
         fxUpgradeDamage, colIncrease, colDecrease, colPreview)

namespace {
constexpr int kPowerText = 3, kPowerPreviewText = 4;  // the numbers of two texts
// Writes large numbers with a unit: "1,235K".
constexpr auto PowerAsText = DoubleExtensions::ConvertNumericOutBattleWithOutDot;
}  // namespace

double PowerIncreaseEffect::ShownPower() {
    return GunSystem::instance()->GetFirePowerUI() * (1 + BoosterManager::ActiveValue(BoosterType::Damage));
}

engine::Vec2 PowerIncreaseEffect::HiddenPlace() const { return {-canvasGroup->Box().Width(), 0}; }

void PowerIncreaseEffect::ResetEffect() {
    sequenceIncrease.Kill();
    canvasGroup->SetAlpha(0);
    canvasGroup->Box().SetOffset(HiddenPlace());
    txtPowerValue->Object().SetLocalScale({1, 1, 1});
    txtIncreaseValue->Object().SetLocalScale({1, 1, 1});
    imgArrowUp->SetActive(false);
}

void PowerIncreaseEffect::PlayIncreasePowerEffect() {
    using engine::Ease, engine::Tween;
    const double power = ShownPower();
    const double before = std::exchange(oldGunPower, power);
    const bool isFirstCall = before == 0;
    const bool isInOutbreak = !Static_UpdatePowerView::IsApplyEffect();  // the Outbreak has no power panel
    if (isFirstCall || before == power || isInOutbreak) return;

    const double change = power - before;  // below 0 when a booster has ended, for example
    const bool hasGrown = change > 0;
    const std::string sign = hasGrown ? "+" : "-";
    const auto count = [=, this](float t) {  // `t` goes from 0 to 1
        const double remaining = change * (1 - t);
        txtIncreaseValue->SetText(sign + PowerAsText(std::abs(remaining)));
        txtPowerValue->SetText(PowerAsText(power - remaining));
    };
    // Enlarges a number for a moment.
    const auto punch = [](engine::Label& label) {
        return Tween::Punch(label.Object(), Tween::Of::Scale, {0.25f, 0.25f, 0.25f}, /*seconds=*/0.2f,
                            /*vibrato=*/0, /*elasticity=*/1);
    };
    ResetEffect();
    count(0);
    txtMaxPower->SetTextId(kPowerText);
    txtIncreaseValue->SetColour(hasGrown ? colIncrease : colDecrease);
    constexpr float kSlide = 0.4f, kCount = 0.5f;  // seconds
    // The panel slides in, counts, and slides out again.
    sequenceIncrease =
        engine::Sequence(*this)
            .Append(canvasGroup->FadeTo(1, kSlide))
            .Join(canvasGroup->Box().SlideTo({}, kSlide))
            .Append(punch(*txtIncreaseValue))
            .Append(Tween::Run(*this, kCount, count).Ease(Ease::InQuint))
            .Join(txtIncreaseValue->ColourTo(engine::Colour::White(), kCount).Ease(Ease::InCirc))
            .Append(punch(*txtPowerValue))
            .Append(canvasGroup->FadeTo(0, kSlide))
            .Join(canvasGroup->Box().SlideTo(HiddenPlace(), kSlide))
            .Play()
            .OnEnd([this] { ShowPreviewOrHide(); });
    if (hasGrown) fxUpgradeDamage->Play();
    SoundManager::instance()->PlayAudio2D(EffectID::TitTitTit);
}

void PowerIncreaseEffect::ShowPreview(double increase) {
    preview = increase;
    if (!sequenceIncrease.IsRunning()) ShowPreviewOrHide();
}

void PowerIncreaseEffect::HidePreview() {
    preview.reset();
    if (!sequenceIncrease.IsRunning()) ShowPreviewOrHide();
}

void PowerIncreaseEffect::ShowPreviewOrHide() {
    if (!preview || !Static_UpdatePowerView::IsApplyEffect()) return ResetEffect();
    canvasGroup->SetAlpha(1);
    canvasGroup->Box().SetOffset({});
    txtMaxPower->SetTextId(kPowerPreviewText);
    txtPowerValue->SetText(PowerAsText(oldGunPower));  // still the player's power
    txtIncreaseValue->SetText("+" + PowerAsText(*preview));
    txtIncreaseValue->SetColour(colPreview);
    imgArrowUp->SetActive(true);
}

}  // namespace Orvale
