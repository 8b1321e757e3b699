#pragma once

#include <functional>

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "ui/actions/gui_action_event.h"
#include "ui/view.h"

namespace Orvale {

class SkinPicture;

// A gun or a skin that the player has just got, with the button that takes it in hand.
class PopupReceiveWeaponItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const std::string& picName, int skinIndex, bool showParticle, std::function<void()> onEquip);
    void RefreshStatus();

    void ShowIcon(float seconds);
    void HideButtons();
    void ShowButtons(float seconds);  // after the power overlay has begun

private:
    void OnBtnEquipClick();
    void BuyGunToUnlockSkin();

    engine::Ref<SkinPicture> _iconWeapon;
    engine::Ref<engine::Label> _weaponName;
    engine::Ref<engine::SceneObject> _btnEquip, _btnBuyGun, _equippedGO;
    engine::Ref<engine::CanvasGroup> _groupButton;
    std::string _picName;
    int _skinIndex = 0;
    std::function<void()> _onEquip;
};

// Presents what the reward notice has: one thing large, several in a row.
class PopupReceiveWeapon : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<PopupReceiveWeapon> Instance;

    void Show() override;
    void Hide() override;
    void Render(UIState*) override { RefreshActiveItemStatus(); }  // also after each change of equipment
    std::string GetBackWarning() const override;
    void Close();
    // The choice of a slot has closed: a single gun has been dealt with.
    void CloseWithSlotChoice();

private:
    void OnCreate() override;
    void RefreshActiveItemStatus();
    void DoAnimShow();
    void HandleEquipBigItem();
    engine::Routine<> CloseSoon();

    engine::Ref<engine::CanvasGroup> _panelCanvasGroup;
    engine::Ref<PopupReceiveWeaponItem> _bigItem;
    engine::ListOf<PopupReceiveWeaponItem> _smallItems;
    engine::Ref<engine::SceneObject> _bigItemGroup, _smallItemGroup, _line, Overlay;
    engine::Ref<engine::Label> _title, _txtGunSkinName;
    engine::Ref<engine::CanvasParticles> _effect;
    std::vector<std::pair<std::string, int>> weaponInfos;
    bool isHUBShowing = false;  // it is hidden meanwhile
};

}  // namespace Orvale
