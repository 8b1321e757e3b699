#include "meta/daily_bonus/item_daily_bonus.h"

#include "config/tables/rewards/config_daily_bonus.h"
#include "meta/daily_bonus/daily_bonus_gui.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/parts/ad_icon.h"
#include "ui/reward_received_manager.h"

namespace Orvale {

DESCRIBE(ItemDailyBonus, icon, day, num, reclaim, goGot, waitingObj, bgDay7, bgDay14, specialEffect,
         recievedIcon, Reclaim)

namespace {
constexpr int kWeek = 7, kFortnight = 14;
}

void ItemDailyBonus::Init(const DailyBonusConfig& gift, int giftIndex, bool isQuestTab) {
    const bool isToday = giftIndex == gift.day;
    config = &gift;
    downloadingStatus = DYNAMICLOADING_STATUS::NONE;
    if (isToday && !isQuestTab) DailyBonusManager::NoteShown(giftIndex);
    // Only cells of the quest screen have a button that doubles the gift. The popup has its own one.
    const bool hasDoubleButton = isToday && isQuestTab;
    reclaim->SetActive(hasDoubleButton &&
                       DailyBonusManager::CanReclaim(DailyBonusManager::instance()->Today()));
    ShowAdIcon(*reclaim, !*DailyBonusGui::ReclaimAds);
    ShowIcon();
    num->SetText("{0:N0}", DailyBonusManager::AmountOf(gift));
    day->SetTextId(SharedText::kDay, gift.day);
    Refresh(giftIndex, isQuestTab);
}

// The gifts that end the first and the second week have larger pictures.
void ItemDailyBonus::ShowIcon() {
    const auto show = [&](engine::Ref<engine::Picture> picture, float scale) {
        icon->SetPicture(picture);
        icon->Object().SetLocalScale(engine::Vec3::One() * scale);
    };
    if (config->day == kWeek) return show(GUIManager::instance()->GetSpriteBase("Icon_Gold3"), 1.2f);
    if (config->day == kFortnight) return show(GUIManager::instance()->GetSpriteRGBA("Icon_Gold5"), 1.5f);
    show(engine::Picture::Named(config->icon), 1);
}

void ItemDailyBonus::Refresh(int giftIndex, bool isQuestTab) {
    bgDay7->SetActive(config->day % kWeek == 0);
    bgDay14->SetActive(config->day % kFortnight == 0);
    specialEffect->SetActive(config->day % kWeek == 0);
    // In the quest screen, the gift at `giftIndex` has been claimed. In the popup the player is about to
    // claim it.
    recievedIcon->SetActive(isQuestTab ? config->day <= giftIndex : config->day < giftIndex);
    goGot->SetActive(config->day == giftIndex && !isQuestTab);
}

void ItemDailyBonus::RefreshDownloadStatus() {
    waitingObj->SetActive(downloadingStatus == DYNAMICLOADING_STATUS::WAITING);
}

void ItemDailyBonus::ShowPayment(const DailyBonusManager::Payment& payment) {
    if (!payment.gift || payment.times == 0) return;
    const int amount = payment.Amount();
    num->SetText("{0:N0}", amount);
    reclaim->SetActive(false);
    // With `pending`, the money flies at the next opportunity, without a call of ShowReward.
    RewardReceivedManager& flights = *RewardReceivedManager::instance();
    if (payment.gift->type == DailyBonusManager::kCashGift)
        flights.AddCash(amount, icon->Position(), /*pending=*/true);
    if (payment.gift->type == DailyBonusManager::kGoldGift)
        flights.AddGold(amount, icon->Position(), /*pending=*/true);
}

void ItemDailyBonus::Reclaim() {
    const int today = DailyBonusManager::instance()->Today();
    if (!DailyBonusManager::CanReclaim(today)) return;
    DailyBonusGui::WatchAdFor([today, cell = engine::Ref(this)] {
        const auto payment = DailyBonusManager::Claim(today, /*hasWatchedAd=*/true);
        if (cell) cell->ShowPayment(payment);
    });
}

}  // namespace Orvale
