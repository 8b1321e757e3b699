/*
 * Plays a tech module's effect as one sequence of tweens, kept in `playing` so that a new showing
 * or a hide can stop it. SetItem chooses the glow's colour and whether reloading matters,
 * ShowEffect builds the sequence, and OnFrame pauses it while the player reloads, for the icons
 * that ask for it.
 */
#include "unused/ui/screens/hud/techs/tech_effect_ctrl.h"

#include <array>

#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "unused/meta/guns/tech_inventory_view.h"

namespace Orvale {

DESCRIBE(TechEffectCtrl, _canvasGroup, _techItem, _lbValue, _timer, _mask, _glow, _glowRect, SetItem,
         ShowEffect, HideEffect)

void TechEffectCtrl::SetItem(const std::string& icon, int rarity, int) {
    constexpr std::array<std::uint32_t, 5> rarityColorGlow{0xC0C0C0, 0x00FF00, 0x00FFFF, 0xFF40FF, 0xFFD040};
    // Rarity 1 reads index 0 and 5 reads index 4; `at` throws for anything outside that range.
    _glow->SetColour(engine::Colour::Hex(rarityColorGlow.at(rarity - 1)));
    _checkPauseWhenReload = icon == "tech_1_1" || icon == "tech_2_1";
}

engine::Tween TechEffectCtrl::Resize(engine::Box& box, engine::Vec2 from, engine::Vec2 to, float seconds) {
    // Set at once, so the box doesn't keep its old size until the tween's first step. The tween
    // holds the box by reference, so the box must outlive it.
    box.SetSize(from);
    return engine::Tween::Run(box, seconds,
                              [&box, from, to](float t) { box.SetSize(from + (to - from) * t); });
}

void TechEffectCtrl::ShowEffect(const std::string& value, float seconds, bool isShowTimer,
                                bool isPersistant) {
    constexpr engine::Vec2 kStrip{500, 40};
    // Two sequences would fight over the same widgets, and a hide still fading would switch the
    // object off at its end.
    playing.Kill();
    Object().SetActive(true);
    _canvasGroup->SetAlpha(1);
    _lbValue->SetText(value);
    _timer->SetAmount(0);
    engine::Sequence all(*this);
    if (isShowTimer) {
        // Fill, mask and fade share the full time, while the glow spreads within the first second.
        // The cubic ease fades late: halfway through, alpha is still 1 - 0.125 = 0.875.
        all.Append(_timer->FillTo(1, seconds).Ease(engine::Ease::Linear))
            .Join(Resize(*_mask, kStrip, {kStrip.x, 0}, seconds).Ease(engine::Ease::Linear))
            .Join(Resize(*_glowRect, {0, kStrip.y}, kStrip, 1).Ease(engine::Ease::OutCirc))
            .Join(_canvasGroup->FadeTo(0, seconds).Ease(engine::Ease::InCubic));
    } else {
        // An earlier showing may have left the mask flat and the glow faded. This branch lasts a
        // fixed 2 seconds and doesn't use `seconds`.
        _mask->SetSize(kStrip);
        _glow->SetAlpha(1);
        all.Append(Resize(*_glowRect, {100, kStrip.y}, kStrip, 2).Ease(engine::Ease::OutCirc))
            .Join(_glow->FadeTo(0, 2));
        // A persistent effect skips this fade and stays up until HideEffect.
        if (!isPersistant) all.Join(_canvasGroup->FadeTo(0, 2).Ease(engine::Ease::InCubic));
    }
    playing = all.Play();
    // The new sequence is running, so if a reload is under way the next frame sees a change and
    // pauses it.
    _isPause = false;
}

void TechEffectCtrl::HideEffect() {
    playing.Kill();
    playing = _canvasGroup->FadeTo(0, 0.25f).OnEnd([this] { Object().SetActive(false); });
}

void TechEffectCtrl::OnFrame() {
    const auto& player = GameHub::instance()->player;
    if (!player || !_checkPauseWhenReload) return;
    const bool isReloading = player->gun->handStatus == TwoHandStatus::Reloading;
    // The exchange stores the new state and returns the old one, so Pause is called just when a
    // reload starts or ends.
    if (std::exchange(_isPause, isReloading) != isReloading) playing.Pause(isReloading);
}

}  // namespace Orvale
