#include "ui/parts/reward_item.h"

#include "game/helpers/numbers.h"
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
void RewardItem::ShowRewardToken(int tokens) {
    Show(GUIManager::instance()->GetSpriteRGBA("Icon_Token"), tokens);
}

void RewardItem::ShowRewardGachaBox(const BoxItemData& box, bool isOpened) {
    const auto opened = isOpened ? CardSystemController::GetSpriteRGBA(box.boxImage + "_OPEN") : nullptr;
    Show(opened ? opened : CardSystemController::GetSpriteRGBA(box.boxImage), 1);
}

void RewardItem::SkipAnim(float timeScale) {
    if (count.IsRunning()) count.Speed(timeScale);
}

}  // namespace Orvale
