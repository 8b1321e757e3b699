#pragma once

#include <utility>

#include "engine/ui/text_widget.h"

namespace Orvale {

// A counter for kills in quick succession. The game gives no reward for them, so the counter never shows and
// PlusCombo, which is called for each kill, does nothing.
class Combo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlusCombo() {}
    void EndCombo() { currentTimeCombo = timeCombo; }
    // The reward, and what one kill adds to it. Nothing calls this.
    static std::pair<int, int> GetComboReward(int comboCount);

    int maxCombo = 0, currentCombo = 0;  // always 0

private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> kills, killsSub, plusGold;
    float timeCombo = 0, currentTimeCombo = 0;  // seconds; nothing reads `currentTimeCombo`
};

}  // namespace Orvale
