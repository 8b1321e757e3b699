#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// Tells how the challenge mode changes a mission's cash.
class ChallengeModeCashChangeCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int oldCash, int newCash);
    void Hide() { Object().SetActive(false); }

private:
    void OnCreate() override;

    engine::Ref<engine::Label> lbTitle, lbCaption;
    engine::Ref<engine::Button> yesBtn, backBtn;
};

}  // namespace Orvale
