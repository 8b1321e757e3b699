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
constexpr int kPowerText = 3, kPowerPreviewText = 4;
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
    const double power = ShownPower(), before = std::exchange(oldGunPower, power);
    if (before == 0 || before == power || !Static_UpdatePowerView::IsApplyEffect()) return;

    const double change = power - before;  // below 0 when a booster has ended, for example
    const bool hasGrown = change > 0;
    const std::string sign = hasGrown ? "+" : "-";
    const auto count = [=, this](float t) {
        const double left = change * (1 - t);
        txtIncreaseValue->SetText(sign + PowerAsText(std::abs(left)));
        txtPowerValue->SetText(PowerAsText(power - left));
    };
    const auto punch = [](engine::Label& label) {
        return Tween::Punch(label.Object(), Tween::Of::Scale, {0.25f, 0.25f, 0.25f}, 0.2f, 0, 1);
    };
    ResetEffect();
    count(0);
    txtMaxPower->SetTextId(kPowerText);
    txtIncreaseValue->SetColour(hasGrown ? colIncrease : colDecrease);
    sequenceIncrease = engine::Sequence(*this)
                           .Append(canvasGroup->FadeTo(1, 0.4f))
                           .Join(canvasGroup->Box().SlideTo({}, 0.4f))
                           .Append(punch(*txtIncreaseValue))
                           .Append(Tween::Run(*this, 0.5f, count).Ease(Ease::InQuint))
                           .Join(txtIncreaseValue->ColourTo(engine::Colour::White(), 0.5f).Ease(Ease::InCirc))
                           .Append(punch(*txtPowerValue))
                           .Append(canvasGroup->FadeTo(0, 0.4f))
                           .Join(canvasGroup->Box().SlideTo(HiddenPlace(), 0.4f))
                           .Play()
                           .OnEnd([this] { ShowAsItShouldRest(); });
    if (hasGrown) fxUpgradeDamage->Play();
    SoundManager::instance()->PlayAudio2D(EffectID::TitTitTit);
}

void PowerIncreaseEffect::ShowPreview(double increase) {
    preview = increase;
    if (!sequenceIncrease.IsRunning()) ShowAsItShouldRest();
}

void PowerIncreaseEffect::HidePreview() {
    preview.reset();
    if (!sequenceIncrease.IsRunning()) ShowAsItShouldRest();
}

void PowerIncreaseEffect::ShowAsItShouldRest() {
    if (!preview || !Static_UpdatePowerView::IsApplyEffect()) return ResetEffect();
    canvasGroup->SetAlpha(1);
    canvasGroup->Box().SetOffset({});
    txtMaxPower->SetTextId(kPowerPreviewText);
    txtPowerValue->SetText(PowerAsText(oldGunPower));
    txtIncreaseValue->SetText("+" + PowerAsText(*preview));
    txtIncreaseValue->SetColour(colPreview);
    imgArrowUp->SetActive(true);
}

}  // namespace Orvale
