#include "ui/parts/reward_item.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_est_tokens.h"
#include "game/game_hub.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/box_item_data.h"
#include "meta/cards/card_system_controller.h"
#include "ui/gui_manager.h"
#include "ui/tween_util.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(RewardItem, imgReward, txtAmount, boostEffect, canvasGroup)

void RewardItem::OnEnable() {
    constexpr float kUnfoldSeconds = 0.5f;
    if (boostEffect) boostEffect->SetAlpha(0);
    if (!canvasGroup) return;
    rewardItemSeq.Kill();
    canvasGroup->Object().SetLocalScale({0, 1, 1});
    canvasGroup->SetAlpha(0);
    rewardItemSeq = engine::Sequence(*this)
                        .Append(Tween::Scale(canvasGroup->Object(), engine::Vec3::One(), kUnfoldSeconds))
                        .Join(canvasGroup->FadeTo(1, kUnfoldSeconds))
                        .Play();
}

void RewardItem::Show(const engine::Ref<engine::Picture>& picture, const std::string& amount) {
    typing.Kill();
    boostDelay.Kill();
    Object().SetActive(true);
    imgReward->SetPicture(picture);
    txtAmount->SetText(amount);
}

// With a boost, the cell first shows the cash without it, and the whole cash after the delay.
void RewardItem::ShowRewardCash(int cash, int boost, float delayAnim) {
    Show(GUIManager::instance()->GetSpriteBase("Icon_Money1"), DUtil::GetStringFormatNum(cash));
    if (boost < 1) return;
    TypeAmount(cash - boost);
    boostDelay = Tween::Wait(*this, delayAnim).Unscaled().OnEnd([this, cash] {
        if (boostEffect) PlayBoostEffect();
        TypeAmount(cash);
    });
}

void RewardItem::TypeAmount(int amount) {
    constexpr int kLettersPerSecond = 40;
    typing.Kill();
    typing = TweenUtil::TweenText(*txtAmount, engine::Format("{0:N0}", amount), kLettersPerSecond);
}

// The effect rises and becomes visible, and disappears at the top.
void RewardItem::PlayBoostEffect() {
    constexpr float kSeconds = 1, kHeight = 100;
    Tween::KillAllOf(*boostEffect);
    Tween::Run(*boostEffect, kSeconds, [effect = boostEffect](float share) {
        effect->SetAlpha(share < 1 ? share : 0);
        effect->Box().SetOffset({0, kHeight * share});
    });
}

void RewardItem::ShowRewardGold(int gold) {
    Show(GUIManager::instance()->GetSpriteBase("Icon_Gold1"), DUtil::GetStringFormatNum(gold));
}

void RewardItem::ShowRewardToken(int tokens, bool isHiddenObjectDestroyed) {
    using Event = EventShortTimeController;
    Show(Event::GetEventSpecialSprite(Event::Instance->EST_TOKEN_SPRITE_NAME_THEME()),
         TokenText(tokens, isHiddenObjectDestroyed));
}

// Such as "120+<color=#75FC0C>12</color>". The first number contains the bonus of an active booster. The
// second one, in green, is the bonus for a hidden object that the player has destroyed in the battle.
std::string RewardItem::TokenText(int tokens, bool isHiddenObjectDestroyed) {
    const ConfigESTTokenBooster& boosters = *ConfigManager::instance()->ConfigESTTokenBooster();
    const int extra = isHiddenObjectDestroyed
                          ? ConfigESTTokenBooster::BonusOf(boosters.GetHiddenObjectBoosterConfig(), tokens)
                          : 0;
    if (GameHub::instance()->userData->EST_activeTokenBoost)
        tokens += ConfigESTTokenBooster::BonusOf(boosters.GetTokenBoostConfig(), tokens);
    return extra > 0 ? engine::Format("{0}+<color=#75FC0C>{1}</color>", tokens, extra)
                     : std::to_string(tokens);
}

void RewardItem::ShowRewardGachaBox(const BoxItemData& box, bool isOpened) {
    const auto opened = isOpened ? CardSystemController::GetSpriteRGBA(box.boxImage + "_OPEN") : nullptr;
    Show(opened ? opened : CardSystemController::GetSpriteRGBA(box.boxImage), std::to_string(box.boxAmount));
}

// Skips nothing: the cell only unfolds faster.
void RewardItem::SkipAnim(float timeScale) {
    if (rewardItemSeq.IsRunning()) rewardItemSeq.Speed(timeScale);
}

}  // namespace Orvale
