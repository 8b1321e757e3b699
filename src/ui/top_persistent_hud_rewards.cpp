#include "ui/top_persistent_hud.h"

#include "engine/core/random.h"
#include "game/d_system.h"
#include "game/helpers/numbers.h"
#include "liveops/short_time/event_short_time_energy_view.h"

// How rewards fly into the top bar: icons burst out of a point of the screen and fly to the counter of their
// currency, which then counts up to the new balance.
namespace Orvale {

namespace {

using engine::Tween;

constexpr int kFlyingIcons = 30;  // the most that can be in the air at the same time
constexpr float kScatterTime = 0.1f, kApproachTime = 0.8f;  // seconds
constexpr float kFlightTime = 0.9f;                         // the sum of both

// When the first icon arrives, the icon on the bar begins to grow and shrink. It does so `times` times, each
// time for so many seconds.
Tween PunchOnArrival(engine::SceneObject& icon, float seconds, int times) {
    constexpr float kGrowth = 0.5f;  // as a part of the icon's size
    icon.SetLocalScale(engine::Vec3::One());
    return Tween::Punch(icon, Tween::Of::Scale, engine::Vec3::One() * kGrowth, seconds)
        .Loops(times)
        .Delay(kFlightTime);
}

// The number of icons that fly for this amount.
int CashIconsFor(std::int64_t cash) {
    if (cash <= 10'000) return 5;
    return cash < 50'000 ? 7 : 12;
}

}  // namespace

void TopPersistentHUD::FillIconPool() {
    _effectPrefab->SetActive(false);
    for (int i = 0; i < kFlyingIcons; ++i)
        _poolEffect.push_back(
            {engine::SceneObject::Clone(_effectPrefab->Object(), &PoolEffectContainer->Object())
                 ->Get<engine::Image>()});
}

// Lets `count` icons fly from `start` to `goal`. If all icons of the pool are in the air already, those that
// have flown longest start again.
void TopPersistentHUD::Fly(Arrival& arrival, engine::Vec2 start, const engine::SceneObject& goal, int count,
                           const Sprite& sprite, float scale) {
    arrival.isOn = true;
    PoolEffectContainer->SetOwnOrder(true);  // puts the icons in front of all screens
    for (int i = 0; i < count; ++i) {
        _poolEffect.push_back(std::move(_poolEffect.front()));
        _poolEffect.pop_front();
        auto& [image, flight] = _poolEffect.back();
        engine::SceneObject& icon = image->Object();
        flight.Kill();
        icon.SetActive(true);
        image->SetPicture(sprite);
        image->SetNaturalSize();
        icon.SetPosition(engine::Vec3(start));
        icon.SetLocalScale(engine::Vec3::One() * scale);
        const auto scatter = [&] {  // pixels; the more icons there are, the farther they scatter
            return static_cast<float>(engine::Random::Range(-10 * count, 10 * count));
        };
        const engine::Vec2 aside{scatter(), scatter()};
        const float pause = engine::Random::Range(0.01f, 0.02f);  // keeps the icons from arriving all at once
        const auto land = [icon = engine::Ref(icon)] {
            if (icon) icon->SetActive(false);
        };
        flight = engine::Sequence(*this)
                     .Append(Tween::Move(icon, engine::Vec3(start + aside), kScatterTime)
                                 .Ease(engine::Ease::InOutCirc))
                     .AppendWait(pause)
                     .Append(Tween::Move(icon, goal.Position(), kApproachTime).Ease(engine::Ease::InSine))
                     .Join(Tween::Scale(icon, engine::Vec3::One() * scale / 2, kApproachTime)
                               .Ease(engine::Ease::InSine))
                     .Play()
                     .OnEnd(land)
                     .OnKill(land);
        arrival.flights.push_back(flight);
    }
}

// `balance` contains `gain` already. The number on the bar begins without `gain`.
void TopPersistentHUD::CountUp(Arrival& arrival, engine::Label& label, engine::SceneObject& icon,
                               std::int64_t balance, std::int64_t gain) {
    constexpr float kCountSeconds = 1, kPunchSeconds = 0.15f;
    constexpr int kPunches = 6;
    const std::int64_t base = balance - gain;
    label.SetText(DUtil::GetStringFormatNum(base));
    arrival.count.Kill();
    arrival.count =
        Tween::Run(label, kCountSeconds, [&label, base, gain](float share) {
            label.SetText(DUtil::GetStringFormatNum(base + std::lround(static_cast<double>(gain) * share)));
        }).Delay(kFlightTime);
    arrival.punch.Kill();
    arrival.punch = PunchOnArrival(icon, kPunchSeconds, kPunches);
}

void TopPersistentHUD::ShowCashEffect(engine::Vec2 start, std::int64_t cashValue, Sprite sprite) {
    CashCanvas->SetOwnOrder(true);  // puts the counter in front of all screens until EndArrivals
    Fly(cashArrival, start, *CashIconPos, CashIconsFor(cashValue), sprite, /*scale=*/1);
    CountUp(cashArrival, *lbcash, *CashIconPos, DSystem::instance()->gameMoney(), cashValue);
}

void TopPersistentHUD::ShowGoldEffect(engine::Vec2 start, std::int64_t goldValue, Sprite sprite) {
    GoldCanvas->SetOwnOrder(true);
    // One icon for each piece of gold, up to 7 icons. If the player gets 1,000 gold or more, there are 12.
    const int icons = goldValue >= 1000 ? 12 : static_cast<int>(std::clamp<std::int64_t>(goldValue, 0, 7));
    Fly(goldArrival, start, *GoldIconPos, icons, sprite, /*scale=*/1);
    CountUp(goldArrival, *lbgold, *GoldIconPos, DSystem::instance()->payMoney(), goldValue);
}

// Energy goes up by 1 with each icon. If the player gets more than there are icons, EndArrivals adds the
// rest.
void TopPersistentHUD::ShowEnergyEffect(engine::Vec2 start, int energyValue, Sprite sprite) {
    constexpr int kMostIcons = 10;
    constexpr float kStepSeconds = 0.1f, kPauseAfterwards = 0.5f;
    const int base = EventShortTimeEnergyView::CurEnergy() - energyValue;
    const int icons = std::clamp(energyValue, 0, kMostIcons);
    SetFakeEnergy(base);
    EnergyCanvas->SetOwnOrder(true);
    Fly(energyArrival, start, *EnergyIconPos, icons, sprite, /*scale=*/0.5f);
    engine::Sequence steps(*this);
    steps.AppendWait(kFlightTime);
    for (int i = 1; i <= icons; ++i)
        steps.AppendCall([this, shown = base + i] { SetFakeEnergy(shown); }).AppendWait(kStepSeconds);
    energyArrival.count.Kill();
    energyArrival.count = steps.AppendWait(kPauseAfterwards).Play();
    energyArrival.punch.Kill();
    if (icons > 0) energyArrival.punch = PunchOnArrival(*EnergyIconPos, kStepSeconds, icons);
}

bool TopPersistentHUD::Arrival::HasJustEnded() {
    std::erase_if(flights, [](const Tween& flight) { return !flight.IsRunning(); });
    const bool isMoving = !flights.empty() || count.IsRunning() || punch.IsRunning();
    if (isMoving) return false;
    return std::exchange(isOn, false);
}

// When a reward has arrived completely, its counter shows the true balance and goes back into the bar.
void TopPersistentHUD::EndArrivals() {
    const auto hasEnded = [](Arrival& arrival, engine::Canvas& canvas, engine::SceneObject& icon) {
        if (!arrival.HasJustEnded()) return false;
        canvas.SetOwnOrder(false);
        icon.SetLocalScale(engine::Vec3::One());
        return true;
    };
    if (hasEnded(cashArrival, *CashCanvas, *CashIconPos)) ShowCash();
    if (hasEnded(goldArrival, *GoldCanvas, *GoldIconPos)) ShowGold();
    if (hasEnded(energyArrival, *EnergyCanvas, *EnergyIconPos)) SetFakeEnergy(kTrueEnergy);
}

}  // namespace Orvale
