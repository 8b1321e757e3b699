#pragma once

#include <optional>

#include "engine/ui/widgets.h"
#include "ui/parts/tool_tip_format.h"

namespace Orvale {

class ItemCardInfo;

// The tooltip of a box. It tells how many cards the box contains, and which of them are guaranteed.
class GachaBoxToolTip : public ToolTipFormat {
    DESCRIBED(ToolTipFormat)
public:
    // `inEvent` tells whether the box opens in the Outbreak event or in the normal game. Without a value, it
    // opens in the game that the player is in.
    void Refresh(int boxId, std::optional<bool> inEvent = {});

private:
    engine::Ref<engine::Label> _txtBoxName, txt_TotalCardAmount;
    engine::Ref<engine::Image> img_boxIcon;
    engine::ListOf<ItemCardInfo> lst_ItemCardInfo;
};

}  // namespace Orvale
