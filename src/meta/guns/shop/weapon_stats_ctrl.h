#pragma once

#include <array>
#include <limits>
#include <optional>

#include "engine/ui/widgets.h"

namespace Orvale {

struct UpgradeWeaponRecord;

// The values of a gun, in the order of the entries in UpgradeWeaponRecord::progressShow. The gun shop shows
// the first four. Nothing uses the others, not even the second `Clipsize`.
enum class GunAttribute { Dmg, ClipSize, Rate, Reload, Fatal, Durability, Clipsize };

// A bar in the gun shop, such as the damage of the selected gun, with its name and value.
class WeaponStatsCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // How the bar is divided: the value now, what the next upgrade adds, and the rest up to the maximum.
    using Parts = std::array<int, 3>;
    // As `statToShow`, this value shows no number.
    static constexpr double kNoValue = std::numeric_limits<double>::lowest();

    // Reads the parts from the table of guns. Without an entry there, the bar is full.
    static Parts GetItemStatsData(GunAttribute attribute, const UpgradeWeaponRecord* gun);

    // Shows "120 +30". The 120 is `statToShow`, increased by the share `buffStatToShow` (0.2 for 20 %). The
    // 30 is `skinBuffToShow`, and is left out if it is 0. If the parts have changed, the bar fills anew after
    // `delay` seconds.
    void Init(const std::string& statsName, const Parts& statsData, float delay, double statToShow,
              double buffStatToShow, double skinBuffToShow);
    // Shows "1.8 s (-0.2)". `seconds` already contains `bySkin`, which is below 0.
    void InitSeconds(const std::string& statsName, const Parts& statsData, float delay, double seconds,
                     double bySkin);

    engine::Ref<engine::Label> _upgradeText;  // in spite of its name, the value: "120 +30"

private:
    void OnDisable() override { ResetData(); }
    void ResetData();
    void Fill(const Parts& parts, float delay);
    void PlayAnim(bool isMax);  // `isMax` stands for a full bar

    engine::Ref<engine::Label> _statName;
    // `_base` is filled up to the value now, and `_upgradeFx` up to the value after the next upgrade. `_max`
    // replaces `_base` in a full bar. `_lightFx` and `_maxFx` are only for the animation.
    engine::Ref<engine::Image> _base, _max, _upgradeFx, _lightFx, _maxFx;
    bool _simpleUI = false;       // shows the value at once, without animation and without the next upgrade
    float _animSpeed = 1;         // in spite of its name the seconds that the bar takes to fill
    std::optional<Parts> shown;   // none while the bar is empty
    engine::Tween _initSequence;  // fills the bar
    engine::Tween _statSequence;  // then makes it shine and blink
};

}  // namespace Orvale
