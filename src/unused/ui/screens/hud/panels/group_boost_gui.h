#pragma once

#include "engine/ui/widgets.h"
#include "ui/host/panel_controller.h"

namespace Orvale {

// The boosts that the player has, a row each. It hides them all.
class GroupBoostGui : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe();
    void HideMe() { Object().SetActive(false); }
    void UpdateStatBoost();
    void ShowBoostX2Gold();
    void ShowBoostInfinityBullets();
    void ShowBoostNoReload();
    void ShowBoostUnbreakable();

private:
    engine::Ref<engine::Label> lbDoubelCash, lbInfinityBullets, lbNoReload, lbUnbreakable;  // each in its row
};

class GroupBoostController : public PanelController {
    DESCRIBED(PanelController)
    void Show(Params params) override;
    void Hide(Params params) override;
};

}  // namespace Orvale
