#include "liveops/short_time/slot_machine/spin_machine_column.h"

#include <algorithm>
#include <cmath>

#include "core/random_generator.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "liveops/short_time/slot_machine/spin_machine_reward.h"
#include "terms/effect_id.h"

namespace Orvale {

DESCRIBE(SpinMachineColumn, _rollObject, _lockGO, _requireLevelDisplay, _rewards, _rewardHeight)

namespace {

constexpr int kSymbols = static_cast<int>(SpinMachineRewardType::Count);

}  // namespace

void SpinMachineColumn::Init(int requireLevel) {
    order.clear();
    for (int type = 0; type < kSymbols; ++type) order.push_back(SpinMachine::Type{type});
    Extensions::Shuffle(order, engine::Random::Shared());
    std::vector<SpinMachine::Type> strip = order;
    strip.insert(strip.end(), order.begin(), order.end());
    _rewards.Show(strip, [&](SpinMachineReward& symbol, SpinMachine::Type type, int index) {
        symbol.Init(type);
        symbol.Get<engine::Box>()->SetOffset({0, _rewardHeight * static_cast<float>(index)});
    });
    _rollObject->SetOffset({});
    _requireLevelDisplay->SetLevel(requireLevel, requireLevel);  // all marks are gold
}

void SpinMachineColumn::SetStatus(bool isLocked) {
    _rollObject->Object().SetActive(!isLocked);
    _lockGO->SetActive(isLocked);
}

// At the start of a lap, the window shows the second symbol of the strip. So to bring `type` into the window,
// the strip goes down by one symbol less than the place of `type`. The first symbol comes into the window
// only at the end of a lap, as its copy in the upper half.
void SpinMachineColumn::Roll(int rollTimes, SpinMachine::Type type, float initSpeed) {
    const int place = static_cast<int>(std::ranges::find(order, type) - order.begin());
    _stopIndex = (place == 0 ? kSymbols : place) - 1;
    _rollTimes = rollTimes;
    _rollCount = 0;
    _speed = initSpeed;
    _fakeRollFactor = 0;
    _rolling = true;
}

// The strip runs down. After each whole turn (lap) it goes back up by one lap. Nobody sees that, because the
// upper half of the strip is the same as the lower half.
void SpinMachineColumn::OnFrame() {
    constexpr float kBrakingLaps = 1.2f;  // the strip slows down during its last 1.2 laps
    constexpr float kLeastSpeed = 0.4f;   // the slowest speed, as a part of the full one
    constexpr float kBlurSpeed = 5;       // the blur is at its full strength after a fifth of a second
    if (!_rolling) return;
    const float lap = _rewardHeight * kSymbols, stop = _rewardHeight * static_cast<float>(_stopIndex);
    float y = _rollObject->Offset().y;  // from 0 at the beginning of a lap to `-lap` at its end
    const float wayLeft = y + stop + static_cast<float>(_rollTimes - _rollCount) * lap;
    const float pace = wayLeft / (lap * kBrakingLaps);  // above 1 until the strip slows down
    const float symbolBefore = std::floor(-y / _rewardHeight);
    y -= _speed * std::clamp(pace, kLeastSpeed, 1.0f) * engine::Time::Delta();
    if (std::floor(-y / _rewardHeight) > symbolBefore) Tick();
    const bool isBlurGrowing = _rollCount < 2;  // later the blur fades as the strip slows down
    _fakeRollFactor =
        engine::Clamp01(isBlurGrowing ? _fakeRollFactor + kBlurSpeed * engine::Time::Delta() : pace);
    const bool isLastLap = _rollCount >= _rollTimes;
    if (isLastLap) {
        if (-y > stop) {
            SoundManager::instance()->PlayAudio2D(EffectID::SpinEnd);
            return CancelRoll();  // puts the strip exactly on its symbol
        }
    } else if (-y > lap) {
        y += lap;
        ++_rollCount;
    }
    _rollObject->SetOffset({0, y});
    SetBlur(_fakeRollFactor);
}

// On a fast strip, not every symbol makes a sound: so many sounds would turn into a buzz.
void SpinMachineColumn::Tick() {
    constexpr float kLeastPause = 0.06f;  // seconds between two sounds
    if (engine::Time::Now() < _lastTick + kLeastPause) return;
    _lastTick = engine::Time::Now();
    SoundManager::instance()->PlayAudio2D(EffectID::Spin);
}

void SpinMachineColumn::CancelRoll() {
    if (!std::exchange(_rolling, false)) return;
    _rollObject->SetOffset({0, -_rewardHeight * static_cast<float>(_stopIndex)});
    SetBlur(0);
}

void SpinMachineColumn::SetBlur(float factor) {
    for (int i = 0; i < _rewards.Count(); ++i) _rewards[i].FakeRollEffect(factor);
}

}  // namespace Orvale
