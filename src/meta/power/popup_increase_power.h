#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// Opens in place of a battle that is too hard, and shows the ways to more power. The tower's form of it has
// no button that starts all the same.
class PopupIncreasePower : public View {
    DESCRIBED(View)
public:
    void PreRender() override;

    // Into the shop, to what helps next: a level, else a gun, else a skin.
    static void GoShopToUpgradeWeapon() { ButtonUpgrade(); }
    static void ButtonUpgrade();
    static void ButtonUpgrade_2(bool withHand);
    static int GetRandomOwnedGunID();

private:
    void OnButtonExit();
    void OnButtonForceStart();
    void OnButtonBuyGun();
    void OnButtonBuySkin();
    void OnButtonUpgrade();
    void OnButtonUpgrade_2(bool withHand);

    engine::Ref<engine::Label> txtRequire, txtPowerPlayer, txtPowerRequire;
};

}  // namespace Orvale
