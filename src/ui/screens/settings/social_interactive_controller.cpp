#include "ui/screens/settings/social_interactive_controller.h"

#include "effects/sound_manager.h"
#include "engine/data/settings_store.h"
#include "engine/host/open_link.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"
#include "net/network_infos.h"
#include "terms/effect_id.h"
#include "terms/trade_feature.h"
#include "ui/reward_received_manager.h"

namespace Orvale {

DESCRIBE(SocialInteractiveController, goFacebookBtn, goDiscordBtn, goFacebookRewarded, goDiscordRewarded,
         lbFacebookReward, lbDiscordReward, OpenFacebookFanpage, OpenDiscordFanpage)

void SocialInteractiveController::OnEnable() {
    constexpr int kRewardText = 102492;  // "+{0}"
    goFacebookBtn->SetActive(!NetworkInfos::Servers().FACEBOOK_FANPAGE.empty());
    goDiscordBtn->SetActive(!NetworkInfos::Servers().DISCORD_FANPAGE.empty());
    for (const auto& label : {lbFacebookReward, lbDiscordReward})
        label->SetTextId(kRewardText, DDefine::SOCIAL_INTERACTIVE_GOLD_REWARDS);
    UpdateStatus();
}

void SocialInteractiveController::UpdateStatus() {
    const auto& record = *DSystem::instance()->userData;
    goFacebookRewarded->SetActive(record.IsReceiveFacebookReward);
    goDiscordRewarded->SetActive(record.IsReceiveDiscordReward);
}

void SocialInteractiveController::OpenFacebookFanpage() {
    Visit(NetworkInfos::Servers().FACEBOOK_FANPAGE);
    OnOpenFacebookFanpageSuccess();
}

void SocialInteractiveController::OpenDiscordFanpage() {
    Visit(NetworkInfos::Servers().DISCORD_FANPAGE);
    OpenDiscordFanpageSuccess();
}

void SocialInteractiveController::OnOpenFacebookFanpageSuccess() {
    RewardOnce(DSystem::instance()->userData->IsReceiveFacebookReward, "IsReceiveFacebookReward",
               *goFacebookBtn);
}

void SocialInteractiveController::OpenDiscordFanpageSuccess() {
    RewardOnce(DSystem::instance()->userData->IsReceiveDiscordReward, "IsReceiveDiscordReward",
               *goDiscordBtn);
}

void SocialInteractiveController::Visit(std::string address) {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    StartRoutine(OpenPage(std::move(address)));
}

void SocialInteractiveController::RewardOnce(bool& isRewarded, const char* key,
                                             const engine::SceneObject& button) {
    constexpr int kGold = DDefine::SOCIAL_INTERACTIVE_GOLD_REWARDS;
    if (std::exchange(isRewarded, true)) return;
    DSystem::instance()->AddPayMoney(kGold, TradeFeature::SocialInteractive);
    engine::SettingsStore::SetInt(key, 1);
    DSystem::instance()->SaveGameLocal();  // writes the gold and the two marks together
    // The gold flies from the button into the top bar.
    RewardReceivedManager::instance()->AddGold(kGold, button.Position(), /*pending=*/true);
    UpdateStatus();
}

// The browser opens after this frame, when the reward has been booked.
engine::Routine<> SocialInteractiveController::OpenPage(std::string address) {
    co_await engine::EndOfFrame();
    engine::OpenLink(address);
}

}  // namespace Orvale
