#include "meta/equipment/popup_equipped.h"

#include "config/tables/guns/config_weapon.h"
#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "meta/equipment/popup_receive_weapon.h"
#include "meta/guns/gun_deals.h"
#include "terms/effect_id.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(EquippedItem, _gunPic, _gunName, _changeBtn, ChangeEquippedClick)
DESCRIBE(PopupEquipped, left, right, waitingPic, waitingName, OnButtonCloseClick)

namespace {

constexpr int kEmptySlotText = 101730;

// Shows the gun with the skin that it wears.
void ShowGunAsWorn(engine::Image& picture, engine::Label& name, int gun) {
    GUIManager::instance()->LoadSpriteGunOrSkin(
        picture, GunSkinManager::GetSpriteName(gun, GunSkinManager::kWornSkin));
    name.SetTextId(GunSkinManager::GetNameID(gun, GunSkinManager::kWornSkin));
}

}  // namespace

void EquippedItem::Init(const ItemConfig* gun, int slot, int itemToChange) {
    const DSystem& game = *DSystem::instance();
    _index = slot;
    _itemChangeTo = itemToChange;
    _itemId = gun ? gun->idItem : 0;
    const bool isLent = game.GunTokenId >= 1 && slot == game.GunTokenSlotIndex;
    _changeBtn->SetInteractable(!isLent);
    if (gun) return ShowGunAsWorn(*_gunPic, *_gunName, _itemId);
    _gunPic->SetActive(false);
    _gunName->SetTextId(kEmptySlotText);
}

void EquippedItem::KeepTokenRestore(int slot, int gun) {
    DSystem& game = *DSystem::instance();
    const int lentSlot = game.GunTokenSlotIndex;  // -1 if no gun is lent
    if (slot == lentSlot) {
        game.GunTokenRestore = gun;
        return;
    }
    if (lentSlot != 0 && lentSlot != 1) return;
    // The gun that is about to be replaced in the other slot returns to the slot of the lent gun.
    const int* other = game.userData->EquipedItems().Find(1 - lentSlot);
    if (other) game.GunTokenRestore = *other;
}

void EquippedItem::ChangeEquippedClick() {
    const int replaced = _itemId;
    KeepTokenRestore(_index, _itemChangeTo);
    if (!GunDeals::PutInSlot(_index, _itemChangeTo)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Equip_Gun);
    // With the replaced gun as the waiting one, this opens the popup again.
    if (replaced)
        GameDirector::Events().HandleEvent(
            GUIActionEvent(UIAction::ChangeEquipment, {engine::Format("changeItemId={0}", replaced)}));
    else
        GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void PopupEquipped::Render(UIState* state) {
    // `guns` are those in the two slots, and `waiting` is the id of the gun that needs a slot.
    const auto& [guns, waiting] = state->PopupEquippedData;
    if (guns.size() < 2) return;
    left->Init(guns[0], 0, waiting);
    right->Init(guns[1], 1, waiting);
    ShowGunAsWorn(*waitingPic, *waitingName, waiting);
}

void PopupEquipped::OnButtonCloseClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Submit_Yes);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void PopupEquipped::Hide() {
    View::Hide();
    // The popup that presents a new gun may lie below this one. If so, both close together.
    if (PopupReceiveWeapon::Instance) PopupReceiveWeapon::Instance->CloseWithSlotChoice();
}

}  // namespace Orvale
