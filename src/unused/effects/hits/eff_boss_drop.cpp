/*
 * Moves a drop in two phases that share one timer: a straight flight to a random spot, then a
 * drift and fade led by two curves. SetInitPosition chooses the path and starts the flight, and
 * Setvalue resets the timer and the text. While there is a text, the object is turned to the
 * player each frame.
 */
#include "unused/effects/hits/eff_boss_drop.h"

#include "core/util/markup.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite.h"
#include "engine/render/world_text.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(Eff_BossDrop, Origin, Destination, TimeMove, valueText, image, particle, AlphaCurve, DisappearCurve,
         disappearSpeedY, disappearTime)

void Eff_BossDrop::SetInitPosition(engine::Vec3 origin, const std::string& value) {
    Origin = origin;
    // The spot lies up to 2 units either way from where the object is now, not from the origin.
    Destination =
        Position() + engine::Vec3{engine::Random::Range(-2.0f, 2.0f), 0, engine::Random::Range(-2.0f, 2.0f)};
    // The flight begins 3 units above the origin.
    originY = origin.y + 3;
    _isMoving = true;
    Setvalue(value);
}

void Eff_BossDrop::Setvalue(const std::string& value) {
    _timeMove = 0;
    if (valueText) {
        value == "1" ? valueText->SetText("") : DUtil::MapText(*valueText, value, DamageType::Heal);
        // Read after the text is set up and kept as the base that the fade changes in alpha alone.
        textColor = valueText->Colour();
    }
    FacePlayer();
}

void Eff_BossDrop::OnFrame() {
    _isMoving ? Fly() : Disappear();
    if (valueText) FacePlayer();
}

void Eff_BossDrop::Fly() {
    // With the default TimeMove, 0.25 seconds is half the way. A time of zero goes straight to the
    // destination and avoids the division.
    SetPosition(Lerp(engine::Vec3{Origin.x, originY, Origin.z}, Destination,
                     TimeMove > 0 ? _timeMove / TimeMove : 1));
    _timeMove += engine::Time::Delta();
    if (_timeMove <= TimeMove) return;
    // The second phase counts from zero again.
    _timeMove = 0;
    _isMoving = false;
}

void Eff_BossDrop::Disappear() {
    // Without keys in this curve the drop stays where it landed and does not fade.
    if (DisappearCurve.Keys().empty()) return;
    _timeMove += engine::Time::Delta();
    const float way = _timeMove / disappearTime;
    Object().SetLocalPosition(Object().LocalPosition() +
                              engine::Vec3::Up() * (DisappearCurve.At(way) * disappearSpeedY));
    if (!image) return;
    image->SetColour(image->Colour().WithAlpha(AlphaCurve.At(way)));
    if (valueText) valueText->SetColour(textColor.WithAlpha(AlphaCurve.At(way)));
}

void Eff_BossDrop::FacePlayer() {
    if (GameHub::instance() && GameHub::instance()->player)
        Object().LookAt(GameHub::instance()->player->Position());
}

}  // namespace Orvale
