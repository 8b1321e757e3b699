#pragma once

#include <utility>

#include "engine/ui/text_widget.h"

namespace Orvale {

// The counter of kills in quick succession. The game gives nothing for those, so it stays hidden.
class Combo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlusCombo() {}
    void EndCombo() { currentTimeCombo = timeCombo; }
    static std::pair<int, int> GetComboReward(int comboCount);  // the reward, and what one kill adds to it

    int maxCombo = 0, currentCombo = 0;

private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> kills, killsSub, plusGold;
    float timeCombo = 0, currentTimeCombo = 0;
};

}  // namespace Orvale
