#include "liveops/short_time/event_short_time_hidden_object.h"

#include "engine/core/time.h"
#include "engine/render/solids.h"
#include "engine/render/sprite.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Rotation, engine::Vec3;

DESCRIBE(EventShortTimeHiddenObject, _rotateSpeed, _renderer, _spriteRenderer, _alphaCurve)

void EventShortTimeHiddenObject::Init(engine::SceneObject& target, float lifeTime, float warningTime,
                                      std::function<void()> onDispose) {
    _target = target;
    _lifeTime = lifeTime;
    _warningTime = warningTime;
    _onDispose = std::move(onDispose);
    _timer = 0;
    SetAlpha(1);
    OnLateFrame();  // puts the object in its place at once
}

// This runs late in the frame, when the enemy has already moved.
void EventShortTimeHiddenObject::OnLateFrame() {
    constexpr float kHeight = 0.5f;  // metres above the head
    if (!_onDispose) return;
    if (!_target || _timer >= _lifeTime) return Dispose();
    SetTurn(Rotation::AngleAxis(_rotateSpeed * engine::Time::Delta(), Vec3::Up()) * Turn());
    SetPosition(_target->Position() + Vec3::Up() * kHeight);
    const Vec3 toPlayer = GameHub::instance()->player->Position() - Position();
    if (_spriteRenderer) _spriteRenderer->SetTurn(Rotation::Look(toPlayer));
    if (_timer > _warningTime) SetAlpha(_alphaCurve.At((_timer - _warningTime) / (_lifeTime - _warningTime)));
    _timer += engine::Time::Delta();
}

void EventShortTimeHiddenObject::SetAlpha(float alpha) {
    const engine::Colour colour = _renderer->OwnMaterial().Colour("_Color").WithAlpha(alpha);
    _renderer->OwnMaterial().Set("_Color", colour);
    if (_spriteRenderer) _spriteRenderer->SetColour(colour);
}

void EventShortTimeHiddenObject::Dispose() {
    SetAlpha(0);
    const auto onDispose = std::exchange(_onDispose, nullptr);
    if (onDispose) onDispose();
}

}  // namespace Orvale
