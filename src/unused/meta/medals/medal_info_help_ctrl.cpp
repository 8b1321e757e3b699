#include "unused/meta/medals/medal_info_help_ctrl.h"

#include "engine/text/text.h"
#include "game/helpers/game_text.h"

namespace Orvale {

DESCRIBE(MedalInfoHelpCtrl, _lbFirst, _lbSecond, _lbThird, _lbTier)

void MedalInfoHelpCtrl::OnSceneStart() {
    const auto write = [](engine::Label& label, int text) {
        label.SetTextId(8347, "", engine::ToUpper(DUtil::GetString(text)));
    };
    write(*_lbFirst, 5194);
    write(*_lbSecond, 1007);
    write(*_lbThird, 1005);
    _lbTier->SetTextId(5663, 3);
}

}  // namespace Orvale
