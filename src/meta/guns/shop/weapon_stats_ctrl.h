#pragma once

#include <array>
#include <limits>
#include <optional>

#include "engine/ui/widgets.h"

namespace Orvale {

struct UpgradeWeaponRecord;

enum class GunAttribute { Dmg, ClipSize, Rate, Reload, Fatal, Durability, Clipsize };

// One of a gun's bars, with its name and value.
class WeaponStatsCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Parts = std::array<int, 3>;  // what it has, what the next upgrade adds, what is left above
    static constexpr double kNoValue = std::numeric_limits<double>::lowest();

    static Parts GetItemStatsData(GunAttribute attribute, const UpgradeWeaponRecord* gun);

    // The bar fills anew, after the delay, when its parts are others than before.
    void Init(const std::string& statsName, const Parts& statsData, float delay, double statToShow,
              double buffStatToShow, double skinBuffToShow);
    void InitSeconds(const std::string& statsName, const Parts& statsData, float delay, double seconds,
                     double bySkin);

    engine::Ref<engine::Label> _upgradeText;

private:
    void OnDisable() override { ResetData(); }
    void ResetData();
    void Fill(const Parts& parts, float delay);
    void PlayAnim(bool isMax);

    engine::Ref<engine::Label> _statName;
    engine::Ref<engine::Image> _base, _max, _upgradeFx, _lightFx, _maxFx;
    bool _simpleUI = false;  // without animation
    float _animSpeed = 1;
    std::optional<Parts> shown;
    engine::Tween _initSequence, _statSequence;
};

}  // namespace Orvale
