#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The game's two social pages. The first visit to each brings a little gold.
class SocialInteractiveController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateStatus();
    void OpenFacebookFanpage();
    void OpenDiscordFanpage();
    void OnOpenFacebookFanpageSuccess();
    void OpenDiscordFanpageSuccess();

private:
    void OnEnable() override;
    void Visit(std::string address);
    void RewardOnce(bool& isRewarded, const char* key, const engine::SceneObject& button);
    engine::Routine<> OpenPage(std::string address);

    engine::Ref<engine::SceneObject> goFacebookBtn, goDiscordBtn, goFacebookRewarded, goDiscordRewarded;
    engine::Ref<engine::Label> lbFacebookReward, lbDiscordReward;
};

}  // namespace Orvale
