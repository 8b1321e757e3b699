#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

struct ItemConfig;

// A slot with its gun. A tap puts the waiting gun there, and the one that it replaces waits in its turn.
class EquippedItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ItemConfig* gun, int slot, int itemToChange);  // none: an empty slot
    // While a gun is lent, notes the one that returns to its slot afterwards.
    static void KeepTokenRestore(int slot, int gun);

private:
    void ChangeEquippedClick();

    engine::Ref<engine::Image> _gunPic;
    engine::Ref<engine::Label> _gunName;
    engine::Ref<engine::Button> _changeBtn;
    int _index = 0, _itemChangeTo = 0, _itemId = 0;
};

// Asks into which of the two slots a gun goes.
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
