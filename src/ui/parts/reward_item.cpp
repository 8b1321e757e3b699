#include "ui/parts/reward_item.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_est_tokens.h"
#include "game/d_system.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "meta/boxes/box_item_data.h"
#include "meta/cards/card_system_controller.h"
#include "ui/gui_manager.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(RewardItem, imgIcon, txtAmount)

void RewardItem::Show(const engine::Ref<engine::Picture>& picture, int amount) {
    count.Kill();
    Object().SetActive(true);
    imgIcon->SetPicture(picture);
    txtAmount->SetText(DUtil::GetStringFormatNum(amount));
}

void RewardItem::ShowRewardCash(int cash, int boost, float delay) {
    const auto countBetween = [this](double from, double to) {
        return Tween::Run(*this, 0.75f, [=, this](float share) {
            txtAmount->SetText(DUtil::GetStringFormatNum(engine::ToInt(from + (to - from) * share)));
        });
    };
    Show(engine::Assets::Load<engine::Picture>("Icons/Loot/CashPile"), 0);
    engine::Sequence steps(*this);
    steps.AppendWait(delay).Append(countBetween(0, cash - boost));
    if (boost > 0)
        steps.Append(countBetween(cash - boost, cash))
            .Join(Tween::Punch(imgIcon->Object(), Tween::Of::Scale, {0.2f, 0.2f, 0}, 0.5f));
    count = steps.Play();
}

void RewardItem::ShowRewardGold(int gold) {
    Show(engine::Assets::Load<engine::Picture>("Icons/Loot/Gold"), gold);
}

void RewardItem::ShowRewardToken(int tokens, bool isHiddenObjectDestroyed) {
    Show(GUIManager::instance()->GetSpriteRGBA("Icon_Token"), tokens);
    txtAmount->SetText(TokenText(tokens, isHiddenObjectDestroyed));
}

std::string RewardItem::TokenText(int tokens, bool isHiddenObjectDestroyed) {
    const auto boostOf = [&](const TokenBoosterRecord* booster) {
        return booster
                   ? std::max(engine::RoundToInt(booster->BoostValue / 100 * static_cast<float>(tokens)), 0)
                   : 0;
    };
    const ConfigESTTokenBooster& boosters = *ConfigManager::instance()->ConfigESTTokenBooster();
    if (DSystem::instance()->userData->EST_activeTokenBoost)
        tokens += boostOf(boosters.GetTokenBoostConfig());
    const int extra = isHiddenObjectDestroyed ? boostOf(boosters.GetHiddenObjectBoosterConfig()) : 0;
    return extra > 0 ? engine::Format("{0}+<color=#75FC0C>{1}</color>", tokens, extra)
                     : std::to_string(tokens);
}

void RewardItem::ShowRewardGachaBox(const BoxItemData& box, bool isOpened) {
    const auto opened = isOpened ? CardSystemController::GetSpriteRGBA(box.boxImage + "_OPEN") : nullptr;
    Show(opened ? opened : CardSystemController::GetSpriteRGBA(box.boxImage), box.boxAmount);
}

void RewardItem::SkipAnim(float timeScale) {
    if (count.IsRunning()) count.Speed(timeScale);
}

}  // namespace Orvale
