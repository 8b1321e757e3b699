#pragma once

#include <string>

#include "unused/ui/screens/mission/challenge_hint_panel.h"

namespace Orvale {

// The two pages that explain the challenge mode once on a device, on the mission's card and in the loadout.
class ChallengeHints : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kChallengeName = 5730;  // a text
    static std::string Highlighted(int text);

    void ShowHintPanel() { HintPanel->Object().SetActive(true); }
    void OnHintPanelClose();
    void OnCloseHint();
    void Close() { OnCloseHint(); }

    bool modeAvailable = false;
    engine::Ref<ChallengeHintPanel> HintPanel;
    engine::Ref<engine::SceneObject> HintP2Obj;  // the second page

protected:
    void OnCreate() override;
    static bool WasHintClosed();
    void ShowHintIfNew();
};

}  // namespace Orvale
