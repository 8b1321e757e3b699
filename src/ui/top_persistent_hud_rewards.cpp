#include "ui/top_persistent_hud.h"

#include "engine/core/random.h"
#include "game/d_system.h"
#include "game/helpers/numbers.h"
#include "liveops/short_time/event_short_time_energy_view.h"

namespace Orvale {

namespace {

using engine::Tween;

constexpr int kFlyingIcons = 30;
constexpr float kFlightTime = 0.9f;  // seconds

Tween PunchOnArrival(engine::SceneObject& icon, float seconds, int times) {
    icon.SetLocalScale(engine::Vec3::One());
    return Tween::Punch(icon, Tween::Of::Scale, engine::Vec3::One() * 0.5f, seconds)
        .Loops(times)
        .Delay(kFlightTime);
}

}  // namespace

void TopPersistentHUD::FillIconPool() {
    _effectPrefab->SetActive(false);
    for (int i = 0; i < kFlyingIcons; ++i)
        _poolEffect.push_back(
            {engine::SceneObject::Clone(_effectPrefab->Object(), &PoolEffectContainer->Object())
                 ->Get<engine::Image>()});
}

// The icons take turns: when all are in flight, the oldest starts again.
void TopPersistentHUD::Fly(Arrival& arrival, engine::Vec2 start, const engine::SceneObject& goal, int count,
                           const Sprite& sprite, float scale) {
    arrival.isOn = true;
    PoolEffectContainer->SetOwnOrder(true);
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
        const auto scatter = [&] {
            return static_cast<float>(engine::Random::Range(-10 * count, 10 * count));
        };
        const engine::Vec2 aside{scatter(), scatter()};
        const auto land = [icon = engine::Ref(icon)] {
            if (icon) icon->SetActive(false);
        };
        flight =
            engine::Sequence(*this)
                .Append(Tween::Move(icon, engine::Vec3(start + aside), 0.1f).Ease(engine::Ease::InOutCirc))
                .AppendWait(engine::Random::Range(0.01f, 0.02f))
                .Append(Tween::Move(icon, goal.Position(), 0.8f).Ease(engine::Ease::InSine))
                .Join(Tween::Scale(icon, engine::Vec3::One() * scale / 2, 0.8f).Ease(engine::Ease::InSine))
                .Play()
                .OnEnd(land)
                .OnKill(land);
        arrival.flights.push_back(flight);
    }
}

void TopPersistentHUD::CountUp(Arrival& arrival, engine::Label& label, engine::SceneObject& icon,
                               std::int64_t balance, std::int64_t gain) {
    const std::int64_t base = balance - gain;
    label.SetText(DUtil::GetStringFormatNum(base));
    arrival.count.Kill();
    arrival.count =
        Tween::Run(label, 1, [&label, base, gain](float share) {
            label.SetText(DUtil::GetStringFormatNum(base + std::lround(static_cast<double>(gain) * share)));
        }).Delay(kFlightTime);
    arrival.punch.Kill();
    arrival.punch = PunchOnArrival(icon, 0.15f, 6);
}

void TopPersistentHUD::ShowCashEffect(engine::Vec2 start, std::int64_t cashValue, Sprite sprite) {
    CashCanvas->SetOwnOrder(true);
    Fly(cashArrival, start, *CashIconPos, cashValue <= 10'000 ? 5 : cashValue < 50'000 ? 7 : 12, sprite, 1);
    CountUp(cashArrival, *lbcash, *CashIconPos, DSystem::instance()->gameMoney(), cashValue);
}

void TopPersistentHUD::ShowGoldEffect(engine::Vec2 start, std::int64_t goldValue, Sprite sprite) {
    GoldCanvas->SetOwnOrder(true);
    const int icons = goldValue >= 1000 ? 12 : static_cast<int>(std::clamp<std::int64_t>(goldValue, 0, 7));
    Fly(goldArrival, start, *GoldIconPos, icons, sprite, 1);
    CountUp(goldArrival, *lbgold, *GoldIconPos, DSystem::instance()->payMoney(), goldValue);
}

void TopPersistentHUD::ShowEnergyEffect(engine::Vec2 start, int energyValue, Sprite sprite) {
    const int base = EventShortTimeEnergyView::CurEnergy() - energyValue,
              icons = std::clamp(energyValue, 0, 10);
    SetFakeEnergy(base);
    EnergyCanvas->SetOwnOrder(true);
    Fly(energyArrival, start, *EnergyIconPos, icons, sprite, 0.5f);
    engine::Sequence steps(*this);
    steps.AppendWait(kFlightTime);
    for (int i = 1; i <= icons; ++i)
        steps.AppendCall([this, shown = base + i] { SetFakeEnergy(shown); }).AppendWait(0.1f);
    energyArrival.count.Kill();
    energyArrival.count = steps.AppendWait(0.5f).Play();
    energyArrival.punch.Kill();
    if (icons > 0) energyArrival.punch = PunchOnArrival(*EnergyIconPos, 0.1f, icons);
}

bool TopPersistentHUD::Arrival::HasJustEnded() {
    std::erase_if(flights, [](const Tween& flight) { return !flight.IsRunning(); });
    return flights.empty() && !count.IsRunning() && !punch.IsRunning() && std::exchange(isOn, false);
}

void TopPersistentHUD::EndArrivals() {
    const auto hasEnded = [](Arrival& arrival, engine::Canvas& canvas, engine::SceneObject& icon) {
        if (!arrival.HasJustEnded()) return false;
        canvas.SetOwnOrder(false);
        icon.SetLocalScale(engine::Vec3::One());
        return true;
    };
    if (hasEnded(cashArrival, *CashCanvas, *CashIconPos)) ShowCash();
    if (hasEnded(goldArrival, *GoldCanvas, *GoldIconPos)) ShowGold();
    if (hasEnded(energyArrival, *EnergyCanvas, *EnergyIconPos)) SetFakeEnergy(-1);
}

}  // namespace Orvale
