/*
 * Declares a popup whose two Show methods fill the same labels, so whichever ran last decides what
 * is seen.
 */
#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/mission_type.h"

namespace Orvale {

// The older form of the result's offer to multiply the cash for an ad.
class EndBattleVideoAdsPopup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowWinVideoAdsPopup(int factor, MissionType crtType, bool isInteractable);
    void ShowLostVideoAdsPopup(int numofgold, int numofcash);
    // Static, as the text hangs only on the factor and on DSystem's subscription offer, which goes
    // first.
    static std::string GetTextDes(int factor);
    static void SetInteractable(engine::Button& button, bool isInteractable) {
        button.SetInteractable(isInteractable);
    }
    // Only deactivates the object, so its widgets remain for another showing.
    void OnCloseClick() { Object().SetActive(false); }
    void OnWatchVideoClick();

private:
    engine::Ref<engine::Label> title, des, lbgold, lbcash, lbtextbutton;
    engine::Ref<engine::SceneObject> groupwin, grouplose;
    engine::Ref<engine::Button> btnWatchAd;
};

}  // namespace Orvale
