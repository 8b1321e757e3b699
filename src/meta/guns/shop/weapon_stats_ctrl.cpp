#include "meta/guns/shop/weapon_stats_ctrl.h"

#include "config/tables/guns/config_upgrade_weapon.h"
#include "core/double_extensions.h"
#include "engine/text/text.h"

namespace Orvale {

using engine::Ease, engine::Tween;

DESCRIBE(WeaponStatsCtrl, _statName, _upgradeText, _base, _max, _upgradeFx, _lightFx, _maxFx, _simpleUI,
         _animSpeed)

namespace {
// What a skin adds has another colour.
std::string AsSkinShare(const std::string& text) { return "<color=Mint> " + text + "</color>"; }
}  // namespace

// `progressShow` has an entry with three parts for each attribute, such as "45:0:55;15:0:85".
WeaponStatsCtrl::Parts WeaponStatsCtrl::GetItemStatsData(GunAttribute attribute,
                                                         const UpgradeWeaponRecord* gun) {
    Parts parts{1, 0, 0};  // a full bar
    auto entries = engine::Split(gun ? gun->progressShow : "", ";");
    std::erase(entries, "");
    const auto index = static_cast<std::size_t>(attribute);
    const auto numbers = engine::Split(index < entries.size() ? entries[index] : "", ":");
    if (numbers.size() != parts.size()) return parts;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const auto number = engine::ParseInt(numbers[i]);
        parts[i] = number.value_or(0);
        if (!number) break;  // a part that can't be read is 0, and so are the parts after it
    }
    return parts;
}

void WeaponStatsCtrl::Init(const std::string& statsName, const Parts& statsData, float delay,
                           double statToShow, double buffStatToShow, double skinBuffToShow) {
    const auto compact = DoubleExtensions::ConvertNumericOutBattleWithOutDot;  // such as "1,235K"
    std::string text = statToShow == kNoValue ? "" : compact(statToShow + statToShow * buffStatToShow);
    if (skinBuffToShow > 0) {
        const bool needsDecimal = skinBuffToShow < 1;
        text += AsSkinShare("+" +
                            (needsDecimal ? engine::ToText(skinBuffToShow, "N1") : compact(skinBuffToShow)));
    }
    _statName->SetText(statsName);
    _upgradeText->SetText(text);
    Fill(statsData, delay);
}

void WeaponStatsCtrl::InitSeconds(const std::string& statsName, const Parts& statsData, float delay,
                                  double seconds, double bySkin) {
    constexpr double kLeastShown = -0.1;  // a smaller gain would read as 0.0
    _statName->SetText(statsName);
    std::string text = engine::Format("{0:N1} s", seconds);
    if (bySkin < 0) text += AsSkinShare(engine::Format("({0:N1})", std::min(bySkin, kLeastShown)));
    _upgradeText->SetText(text);
    Fill(statsData, delay);
}

void WeaponStatsCtrl::ResetData() {
    _initSequence.Kill();
    _statSequence.Kill();
    shown.reset();
    for (const auto& bar : {_base, _max, _upgradeFx}) bar->SetAmount(0);
    _upgradeFx->SetAlpha(1);
    _lightFx->SetActive(false);
    _maxFx->SetActive(false);
}

void WeaponStatsCtrl::Fill(const Parts& parts, float delay) {
    if (shown == parts) return;
    ResetData();
    shown = parts;
    const auto [now, gain, rest] = parts;
    const bool isMax = rest == 0;
    const auto total = static_cast<float>(std::max(now + gain + rest, 1));
    _base->SetActive(!isMax);
    _max->SetActive(isMax);
    if (_simpleUI) {
        _base->SetAmount(static_cast<float>(now) / total);
        _max->SetAmount(1);
        return;
    }
    _initSequence =
        engine::Sequence(*this)
            .AppendWait(delay)
            .Append(_base->FillTo(static_cast<float>(now) / total, _animSpeed).Ease(Ease::OutQuad))
            .Join(_max->FillTo(1, _animSpeed).Ease(Ease::OutQuad))
            .Join(_upgradeFx->FillTo(static_cast<float>(now + gain) / total, _animSpeed).Ease(Ease::OutQuad))
            .Play()
            .OnEnd([this, isMax] { PlayAnim(isMax); });
}

// A light runs along the bar. Then the number, the next upgrade's part and the mark of a full bar blink one
// after another. This repeats until ResetData.
void WeaponStatsCtrl::PlayAnim(bool isMax) {
    const float u = _animSpeed;  // all times below are multiples of it
    const auto blink = [](Tween tween) {
        return tween.Ease(Ease::OutQuad).Loops(2, Tween::Loop::BackAndForth);
    };
    _maxFx->SetActive(isMax);
    _maxFx->SetAlpha(0);
    _lightFx->SetActive(true);
    _lightFx->SetAmount(0);
    _lightFx->SetAlpha(0.7f);
    _statSequence = engine::Sequence(*this)
                        .Append(_lightFx->FillTo(isMax ? 1 : _base->Amount(), u).Ease(Ease::OutQuad))
                        .Insert(0.25f * u, _lightFx->FadeTo(0, 1.5f * u).Ease(Ease::InQuad))
                        .Append(blink(_upgradeText->ColourTo(engine::Colour::White(), u / 2)))
                        .AppendWait(2 * u)
                        .Append(blink(_upgradeFx->FadeTo(0.5f, u / 2)))
                        .AppendWait(u / 4)
                        .Append(blink(_maxFx->FadeTo(1, u / 3)))
                        .AppendWait(3 * u)
                        .Play()
                        .OnEnd([this, isMax] { PlayAnim(isMax); });
}

}  // namespace Orvale
