#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct WeaponSkinRecord;

// A line that says what a gun gains while it wears a skin, such as "Clip size +5". Other effects of a skin
// count as soon as the player owns it, even if no gun wears it (OwnedDamageText).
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

    // What the gun (skin 0) or the skin adds to the power of all guns when the player owns it: "+1,200" or
    // "+2.5%". Empty if it adds nothing.
    static std::string OwnedDamageText(int gun, int skin);
    // Explain in a message box the effects of a worn skin, and those of an owned one.
    static void ExplainEquipEffect();
    static void ExplainOwnEffect();

    engine::Ref<engine::Label> Des, Val;  // "Clip size" and "+5"
};

}  // namespace Orvale
