#include "liveops/raid_boss/revive_raidboss_ui.h"

namespace Orvale {

DESCRIBE(ReviveRaidbossUI, countdownLb, coutdowntSprite)

void ReviveRaidbossUI::UpdateCountdown(std::string_view text, float shareLeft) {
    countdownLb->SetText(text);
    coutdowntSprite->SetAmount(shareLeft);
}

}  // namespace Orvale
