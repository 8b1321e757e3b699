#pragma once

#include <functional>

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "ui/actions/gui_action_event.h"
#include "ui/view.h"

namespace Orvale {

class SkinPicture;

// Shows a gun or a skin that the player has just got, with a button to equip it.
class PopupReceiveWeaponItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `picName` names the gun, such as "AK47". With `skinIndex` 0 the gun itself is new, else this skin of
    // it. `showParticle` adds the glow that some skins have.
    void Init(const std::string& picName, int skinIndex, bool showParticle, std::function<void()> onEquip);
    void RefreshStatus();  // shows the button that fits: equip, or buy the gun first

    void ShowIcon(float seconds);  // lets the picture slide in
    void HideButtons();
    // Fades the buttons in. If the player's power has risen, the display of his new power begins before that.
    void ShowButtons(float seconds);

private:
    void OnBtnEquipClick();
    void BuyGunToUnlockSkin();  // the player has the skin, but not its gun

    engine::Ref<SkinPicture> _iconWeapon;
    engine::Ref<engine::Label> _weaponName;
    engine::Ref<engine::SceneObject> _btnEquip, _btnBuyGun, _equippedGO;
    engine::Ref<engine::CanvasGroup> _groupButton;
    std::string _picName;
    int _skinIndex = 0;
    std::function<void()> _onEquip;
};

// Presents the guns and skins that the player has just got. A single one is shown large, and several in a
// row.
class PopupReceiveWeapon : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<PopupReceiveWeapon> Instance;

    void Show() override;
    void Hide() override;
    // Also called whenever the player has equipped another gun.
    void Render(UIState*) override { RefreshActiveItemStatus(); }
    std::string GetBackWarning() const override;
    void Close();
    // PopupEquipped calls this when it closes. A popup with a single gun then closes, too.
    void CloseWithSlotChoice();

private:
    void OnCreate() override;
    void RefreshActiveItemStatus();
    void DoAnimShow();
    void HandleEquipBigItem();      // called after the player has equipped the single gun or skin
    engine::Routine<> CloseSoon();  // closes the popup after two frames

    engine::Ref<engine::CanvasGroup> _panelCanvasGroup;
    engine::Ref<PopupReceiveWeaponItem> _bigItem;
    engine::ListOf<PopupReceiveWeaponItem> _smallItems;
    engine::Ref<engine::SceneObject> _bigItemGroup, _smallItemGroup, _line, Overlay;
    engine::Ref<engine::Label> _title, _txtGunSkinName;
    engine::Ref<engine::CanvasParticles> _effect;
    std::vector<std::pair<std::string, int>> weaponInfos;  // the gun's picture name, and the skin or 0
    bool isHUBShowing = false;  // whether the top bar was visible before this popup hid it
};

}  // namespace Orvale
