#include "ui/screens/hud/weakpoint_ui.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/math/numbers.h"
#include "engine/scene/scene_object.h"
#include "game/game_hub.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace Orvale {

DESCRIBE(WeakpointUI, _root, _breakRen, _cracks, _main, _sub, _impacts, _partHit, _colorOverTime,
         _shakeStrengh)

void WeakpointUI::Init(float effectDur, float actualDur, ZombieBase* zombie, ZombiePart part,
                       engine::SpawnPool& pool) {
    _root->SetActive(false);
    framesHidden = 2;
    _colorStype = effectDur < kForEver && actualDur < kForEver ? ColorStype::Time : ColorStype::Hp;
    _state = State::Green;
    SetParticleDur(effectDur);
    SetStartColor(0);
    _timer = 0;
    _delayTimer = 0;
    _timerSection = effectDur / 3;
    _timerDur = actualDur;
    EnableWaitingImpact();
    SetBreak(/*frame=*/1);
    _isActive = true;
    if (_partHit) {
        _partHit->SetZombie(zombie);
        _partHit->part = part;
        _partHit->SetEnabled(true);
    }
    _isDespawned = false;
    _pool = pool;
}

// Particles change their colour and size over their life. Those that live for ever keep what they begin with.
void WeakpointUI::SetParticleDur(float seconds) {
    _main->SetLife({seconds, seconds});
    for (const auto& sub : _sub) sub->SetLife({seconds, seconds});
}

void WeakpointUI::SetState(State state) {
    const bool hasChanged = _state != state;
    _state = state;
    if (hasChanged) EnableWaitingImpact();
}

// Chooses the burst in the colour of the present state.
void WeakpointUI::EnableWaitingImpact() {
    for (std::size_t i = 0; i < _impacts.size(); ++i) {
        const bool isOfState = i == static_cast<std::size_t>(_state);
        _impacts[i]->Object().SetActive(isOfState);
        if (isOfState) _waitingImpact = _impacts[i];
    }
}

void WeakpointUI::SetStartColor(float progress) {
    if (_colorStype == ColorStype::Time) return;
    progress = std::min(progress, 1.0f);
    const engine::Colour colour = _colorOverTime.At(progress);
    _main->Clear();
    _main->SetColours(colour, colour);
    for (const auto& sub : _sub) {
        sub->SetColours(colour, colour);
        sub->Object().SetActive(true);
    }
    SetState(State{engine::ToInt(2 * progress)});  // yellow from half of the damage on, and red at the end
    _main->Play();
}

void WeakpointUI::SetBreak(int frame) {
    breakFrame = frame;
    _breakRen->SetPicture(_cracks.at(std::clamp(frame, 1, static_cast<int>(_cracks.size())) - 1));
    Behit();
}

void WeakpointUI::ShowWear(double damage, double maxHp) {
    SetBreak(engine::ToInt(std::floor(damage / (maxHp / 3)) + 1));  // new cracks after each third
    SetStartColor(static_cast<float>(damage / maxHp));
}

void WeakpointUI::Behit() {
    if (_cacheShake.IsRunning()) return;
    _root->SetLocalPosition({});
    _cacheShake =
        engine::Tween::Shake(*_root, engine::Tween::Of::Position, engine::Vec3::One() * _shakeStrengh, 0.1f);
}

void WeakpointUI::Break() {
    if (_isActive && _waitingImpact) _waitingImpact->Play();
    Disappear();
}

void WeakpointUI::Disappear() {
    if (!std::exchange(_isActive, false)) return;
    _root->SetActive(false);
    if (_partHit) _partHit->SetEnabled(false);
    Despawn();
}

void WeakpointUI::OnFrame() {
    if (GameHub::instance()->isGamePaused) return;
    if (_isActive && framesHidden > 0) {
        --framesHidden;
        if (framesHidden == 0) {
            _root->SetActive(true);
            _main->Play();
        }
    }
    const float dt = engine::Time::Delta();
    const bool isTimed = _colorStype == ColorStype::Time;
    if (isTimed && _isActive) {
        _timer += dt;
        SetState(State{engine::ToInt(_timer / _timerSection)});
    }
    if (_delayTimer > 0) {
        _delayTimer -= dt;
        if (_delayTimer <= 0) DoDespawn();
    }
    if (isTimed) {
        _timerDur -= dt;
        if (_timerDur <= 0) DoDespawn();
    }
}

void WeakpointUI::DoDespawn() {
    if (std::exchange(_isDespawned, true)) return;
    _delayTimer = 0;
    if (_pool && _pool->IsSpawned(Object()))
        _pool->GiveBack(Object());
    else
        Object().Destroy();
}

}  // namespace Orvale
