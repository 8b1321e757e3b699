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
    _requireLevelDisplay->SetLevel(requireLevel, requireLevel);
}

void SpinMachineColumn::SetStatus(bool isLocked) {
    _rollObject->Object().SetActive(!isLocked);
    _lockGO->SetActive(isLocked);
}

// Its window shows the symbol above the one at which the strip stands.
void SpinMachineColumn::Roll(int rollTimes, SpinMachine::Type type, float initSpeed) {
    const int place = static_cast<int>(std::ranges::find(order, type) - order.begin());
    _stopIndex = (place == 0 ? kSymbols : place) - 1;
    _rollTimes = rollTimes;
    _rollCount = 0;
    _speed = initSpeed;
    _fakeRollFactor = 0;
    _rolling = true;
}

// The strip runs down. It brakes over its last laps, and is back at its top after each.
void SpinMachineColumn::OnFrame() {
    constexpr float kBlurSpeed = 5, kLeastSpeed = 0.4f;  // a second; of its full speed
    constexpr float kBrakingLaps = 1.2f;
    if (!_rolling) return;
    const float lap = _rewardHeight * kSymbols, stop = _rewardHeight * static_cast<float>(_stopIndex);
    float y = _rollObject->Offset().y;
    const float way = y + stop + static_cast<float>(_rollTimes - _rollCount) * lap,
                pace = way / (lap * kBrakingLaps);
    const float symbolBefore = std::floor(-y / _rewardHeight);
    y -= _speed * std::clamp(pace, kLeastSpeed, 1.0f) * engine::Time::Delta();
    if (std::floor(-y / _rewardHeight) > symbolBefore) Tick();
    _fakeRollFactor =
        engine::Clamp01(_rollCount < 2 ? _fakeRollFactor + kBlurSpeed * engine::Time::Delta() : pace);
    if (_rollCount >= _rollTimes) {
        if (-y > stop) {
            SoundManager::instance()->PlayAudio2D(EffectID::SpinEnd);
            return CancelRoll();
        }
    } else if (-y > lap) {
        y += lap;
        ++_rollCount;
    }
    _rollObject->SetOffset({0, y});
    SetBlur(_fakeRollFactor);
}

// For each symbol, but not so often that it buzzes.
void SpinMachineColumn::Tick() {
    constexpr float kLeastPause = 0.06f;  // seconds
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
