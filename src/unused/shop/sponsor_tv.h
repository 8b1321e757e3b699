#pragma once

#include <vector>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

namespace Orvale {

struct ConfigSponsorTVItem;

// A row of gifts for watching, five at a time, by the rows of ConfigSponsorTV. Nobody counts what was
// watched.
class SponsorGiftItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh(const std::string& number, const std::string& picture, int value, bool isReceived,
                 bool isNeedGray);

    engine::Ref<engine::Label> lbStt, lbRwValue;
    engine::Ref<engine::Image> sprRwImg;
    engine::Ref<engine::SceneObject> objCheck;
};

class SponsorTVGui : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int MAX_REWARDS = 5;  // on a page
    static inline engine::PerRun<bool> IsShowing;

    void RenderContents(int crtCounter);     // the page of this gift, the next one
    static bool ClaimRewards(int claimIdx);  // false for one that there isn't
    void DisableButtons(float seconds);
    void DelayHide();
    void HideMe();
    void ShowOfferNoAds();

    engine::Ref<engine::Image> progress;
    std::vector<engine::Ref<SponsorGiftItem>> giftItems;

private:
    void SetButtons(bool areUsable);

    engine::Ref<engine::Button> buttonAdsOffer, buttonClaim;
};

class SponsorTVController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Hide(Params params) override;

    engine::Ref<SponsorTVGui> sponsortvGui;
};

}  // namespace Orvale
