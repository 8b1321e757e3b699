#pragma once

#include <optional>

#include "engine/ui/widgets.h"
#include "ui/parts/tool_tip_format.h"

namespace Orvale {

class ItemCardInfo;

// What a box of cards holds.
class GachaBoxToolTip : public ToolTipFormat {
    DESCRIBED(ToolTipFormat)
public:
    void Refresh(int boxId, std::optional<bool> inEvent = {});

private:
    engine::Ref<engine::Label> _txtBoxName, txt_TotalCardAmount;
    engine::Ref<engine::Image> img_boxIcon;
    engine::ListOf<ItemCardInfo> lst_ItemCardInfo;
};

}  // namespace Orvale
