#include "ui/screens/hud/widgets/auto_aim_panel.h"

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(AutoAimPanel, listTarget)

void AutoAimPanel::SetColor(const engine::Colour& colour) {
    for (const auto& mark : listTarget) mark->SetColour(colour);
}

void AutoAimPanel::Flash(float seconds, std::optional<engine::Colour> colour) {
    const auto show = [this, colour](float faded) {
        const float strength = 1 - faded / 2;
        Object().SetLocalScale(engine::Vec3::One() * strength);
        if (colour) SetColor(colour->WithAlpha(strength));
    };
    if (colour) Object().SetLocalAngles({0, 0, engine::Random::Range(-3.5f, 3.5f)});
    show(0);
    Object().SetActive(true);
    flash.Kill();
    flash = engine::Tween::Run(*this, seconds, show).Ease(engine::Ease::InSine).OnEnd([this] {
        Object().SetActive(false);
    });
}

}  // namespace Orvale
