#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

struct ItemConfig;

// One of the two slots in PopupEquipped. A tap puts the waiting gun into this slot. The popup then asks for
// the slot of the gun that was replaced.
class EquippedItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `gun` is in the slot now, and null for an empty slot. `itemToChange` is the id of the waiting gun.
    void Init(const ItemConfig* gun, int slot, int itemToChange);
    // A gun token lends the player a gun for one battle. This notes which of his own guns returns to the slot
    // of the lent gun after the battle. No feature lends guns any more.
    static void KeepTokenRestore(int slot, int gun);

private:
    void ChangeEquippedClick();

    engine::Ref<engine::Image> _gunPic;
    engine::Ref<engine::Label> _gunName;
    engine::Ref<engine::Button> _changeBtn;
    int _index = 0;         // the number of the slot, 0 or 1
    int _itemChangeTo = 0;  // the waiting gun
    int _itemId = 0;        // the gun in the slot; 0 if it is empty
};

// Asks the player into which of his two slots a gun should go.
class PopupEquipped : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;
    void Hide() override;

private:
    void OnButtonCloseClick();

    engine::Ref<EquippedItem> left, right;
    engine::Ref<engine::Image> waitingPic;
    engine::Ref<engine::Label> waitingName;
};

}  // namespace Orvale
