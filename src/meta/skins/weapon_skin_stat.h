#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct WeaponSkinRecord;

// A line that says what wearing a skin adds: "Clip size +5".
class WeaponSkinStat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class MyType {
        clipSizeExt,
        criticalRateBonus,
        headShotRate,
        fireRateBonus,
        accuracyRateBonus,
        iceBulletRate,
        penetrateBonus,
        damageBonus,
        reloadBonus
    };

    void Init(MyType type, float value);
    // Shows a line for each bonus of the skin.
    static void Stack(engine::ListOf<WeaponSkinStat>& lines, const WeaponSkinRecord* skin);

    // What owning a look adds to the power: "+1,200" or "+2.5%"; empty for nothing.
    static std::string OwnedDamageText(int gun, int skin);
    static void ExplainEquipEffect();
    static void ExplainOwnEffect();

    engine::Ref<engine::Label> Des, Val;
};

}  // namespace Orvale
