#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The buttons for the game's two pages in social networks. For his first visit to each page, the player gets
// some gold.
class SocialInteractiveController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateStatus();         // shows for which pages the player has got the gold
    void OpenFacebookFanpage();  // opens the page, and pays for the first visit
    void OpenDiscordFanpage();   // the same for the other page
    // These two functions only pay the gold for the first visit. Nothing checks whether the page has opened.
    void OnOpenFacebookFanpageSuccess();
    void OpenDiscordFanpageSuccess();

private:
    void OnEnable() override;
    void Visit(std::string address);
    // `isRewarded` and the value in the settings store under `key` both remember the reward.
    void RewardOnce(bool& isRewarded, const char* key, const engine::SceneObject& button);
    engine::Routine<> OpenPage(std::string address);

    engine::Ref<engine::SceneObject> goFacebookBtn, goDiscordBtn, goFacebookRewarded, goDiscordRewarded;
    engine::Ref<engine::Label> lbFacebookReward, lbDiscordReward;
};

}  // namespace Orvale
