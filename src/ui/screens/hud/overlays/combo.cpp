#include "ui/screens/hud/overlays/combo.h"

#include <limits>

#include "battle/gameplay.h"

namespace Orvale {

DESCRIBE(Combo, kills, killsSub, plusGold, timeCombo)

void Combo::OnSceneStart() {
    for (const auto& text : {kills, killsSub, plusGold}) text->SetAlpha(0);
    currentTimeCombo = std::numeric_limits<float>::lowest();
}

std::pair<int, int> Combo::GetComboReward(int comboCount) {
    const int bias = Gameplay::instance()->GetBiasReward();
    return {comboCount * bias, bias};
}

}  // namespace Orvale
