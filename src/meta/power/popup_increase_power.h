#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

struct ItemConfig;

// Opens in place of a battle that is too hard, and shows the ways to more power. The tower's form of it has
// no button that starts all the same.
class PopupIncreasePower : public View {
    DESCRIBED(View)
public:
    void PreRender() override;
    using View::Show;
    void Show(const std::string& message, double powerPlayer, double powerRequire);

    // Into the shop, to what helps next and can be paid: a level or rank, else a gun, else a skin.
    static void GoShopToUpgradeWeapon() { ButtonUpgrade(); }
    static int TextOfNextWay();  // for the button that leads there
    static void ButtonUpgrade();
    static void ButtonUpgrade_2(bool withHand);
    static const ItemConfig* GetCheapestGun();  // of those that he lacks, else the last
    static int GetRandomOwnedGunIDWithSkin();   // of those that he can buy one for

private:
    void ShowWays();
    void OnButtonExit();
    void OnButtonForceStart();
    void OnButtonBuyGun();
    void OnButtonBuySkin();
    void OnButtonUpgrade();
    void OnButtonUpgrade_2(bool withHand);

    engine::Ref<engine::Label> txtRequire, txtPowerPlayer, txtPowerRequire;
    engine::Ref<engine::Button> btnNext, btnGun, btnSkin;
    engine::Ref<engine::SceneObject> others;
};

}  // namespace Orvale
