#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

struct ItemConfig;

// If the player wants to start a battle for which he is too weak, this popup opens instead and shows how he
// can get more power. In the popup of the missions, another button starts the battle nevertheless. The popup
// of the tower lacks this button.
class PopupIncreasePower : public View {
    DESCRIBED(View)
public:
    void PreRender() override;
    using View::Show;
    // `message` has the places {0} for the power that is required, and {1} for a line break.
    void Show(const std::string& message, double powerPlayer, double powerRequire);

    // Opens the shop where the player best gets more power: at the upgrade, at a new gun or at a skin.
    // Also tells analytics.
    static void GoShopToUpgradeWeapon() { ButtonUpgrade(); }
    static int TextOfNextWay();   // the number of the text for a button that opens the shop in this way
    static void ButtonUpgrade();  // the same as GoShopToUpgradeWeapon
    // Opens the shop in the same way, but doesn't tell analytics. With `withHand`, a hand points at what to
    // press there.
    static void ButtonUpgrade_2(bool withHand);
    // The cheapest gun that the player lacks. If he has all guns, the last one.
    static const ItemConfig* GetCheapestGun();
    static int GetRandomOwnedGunIDWithSkin();  // a gun of the player for which he can buy a skin

private:
    void ShowWays();
    void OnButtonExit();
    void OnButtonForceStart();  // starts the battle nevertheless
    void OnButtonBuyGun();
    void OnButtonBuySkin();
    void OnButtonUpgrade();                 // closes the popup and calls ButtonUpgrade
    void OnButtonUpgrade_2(bool withHand);  // closes the popup and calls ButtonUpgrade_2

    engine::Ref<engine::Label> txtRequire, txtPowerPlayer, txtPowerRequire;
    engine::Ref<engine::Button> btnNext;          // leads to the best way, see NextWay in the source file
    engine::Ref<engine::Button> btnGun, btnSkin;  // lead to the other ways
    engine::Ref<engine::SceneObject> others;      // holds `btnGun` and `btnSkin`
};

}  // namespace Orvale
