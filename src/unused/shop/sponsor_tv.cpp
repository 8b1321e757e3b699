/*
 * Shows a page of numbered gifts around a counter that the caller hands in, and pays single gifts
 * out through Trade. The rows are read from ConfigSponsorTV on each call, and ValueOf gives the
 * amount both for the label and for the payment, so the two agree. The counter isn't kept here,
 * and a claim doesn't redraw the page: the caller calls RenderContents for that. Closing goes
 * through HideMe, at once or half a second later.
 */
#include "unused/shop/sponsor_tv.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/rewards/config_sponsor_tv.h"
#include "engine/core/timer.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "ui/gui_manager.h"
#include "ui/host/older_dialogs.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(SponsorGiftItem, lbStt, lbRwValue, sprRwImg, objCheck)
DESCRIBE(SponsorTVGui, progress, giftItems, buttonAdsOffer, buttonClaim, DelayHide, HideMe, ShowOfferNoAds)
DESCRIBE(SponsorTVController)

namespace {

enum SponsorGift { kCashByLevel, kPlainGold };

const ConfigSponsorTV& SponsorGifts() { return *ConfigManager::instance()->configSponsorTV(); }

int ValueOf(const ConfigSponsorTVItem& gift) {
    // At level 7 a kCashByLevel gift of 200 is worth 1400; a kPlainGold one stays as in the table.
    return gift.type == kCashByLevel ? gift.value * DSystem::instance()->level() : gift.value;
}

}  // namespace

void SponsorGiftItem::Refresh(const std::string& number, const std::string& picture, int value,
                              bool isReceived, bool isNeedGray) {
    lbStt->SetText(number);
    sprRwImg->SetPicture(GUIManager::instance()->GetSpriteRGBA(picture));
    sprRwImg->SetColour(isNeedGray ? engine::Colour{0.5f, 0.5f, 0.5f, 1} : engine::Colour::White());
    lbRwValue->SetText(value);
    objCheck->SetActive(isReceived);
}

// A count that ends a page stays on it.
void SponsorTVGui::RenderContents(int crtCounter) {
    // With 12 gifts and a counter of 7, current is 6 and place 1: the page holds 6 to 10, the bar
    // stands at 2/5, gift 6 is ticked, 7 is plain, and 8 to 10 are grey. A counter of 0 gives
    // place -1, thus gifts 1 to 5, an empty bar and all of them grey.
    const int total = SponsorGifts().GetTotalRecords(), current = std::min(total, crtCounter) - 1;
    const int place = current % MAX_REWARDS, first = current - place + 1, last = first + MAX_REWARDS - 1;
    progress->SetAmount(static_cast<float>(place + 1) / MAX_REWARDS);
    for (int i = 0; i < std::ssize(giftItems); ++i) {
        const ConfigSponsorTVItem* gift = SponsorGifts().GetConfigById(first + i);
        // Ids without a row, as 13 to 15 of 12, leave their widgets switched off.
        giftItems[i]->Object().SetActive(gift != nullptr);
        if (!gift) continue;
        const bool goesOn = first + i == last && last != total;
        giftItems[i]->Refresh(std::to_string(gift->id) + (goesOn ? "+" : ""), gift->icon, ValueOf(*gift),
                              i<place, i> place);
    }
}

bool SponsorTVGui::ClaimRewards(int claimIdx) {
    const ConfigSponsorTVItem* gift = SponsorGifts().GetConfigById(claimIdx);
    // Other types are refused before the trade, since inside it whatever isn't kCashByLevel is
    // paid as gold.
    if (!gift || (gift->type != kCashByLevel && gift->type != kPlainGold)) return false;
    return Trade{}.Make([&] {
        DSystem& game = *DSystem::instance();
        gift->type == kCashByLevel ? game.AddGameMoney(ValueOf(*gift), TradeFeature::SponsorTv)
                                   : game.AddPayMoney(ValueOf(*gift), TradeFeature::SponsorTv);
    });
}

void SponsorTVGui::SetButtons(bool areUsable) {
    buttonAdsOffer->SetInteractable(areUsable);
    buttonClaim->SetInteractable(areUsable);
}

void SponsorTVGui::DisableButtons(float seconds) {
    SetButtons(false);
    engine::Timer::After(
        seconds, [this] { SetButtons(true); }, this);
}

void SponsorTVGui::DelayHide() {
    constexpr float kPause = 0.5f;
    engine::Timer::After(
        kPause, [this] { HideMe(); }, this);
}

void SponsorTVGui::HideMe() {
    IsShowing = false;
    ControlMapHelper::ToggleMainMenu(true);
}

void SponsorTVGui::ShowOfferNoAds() { ControlMapHelper::TryOpenRecommendPackNoAdsOffer(); }

engine::Ref<engine::SceneObject> SponsorTVController::Init() {
    sponsortvGui = OlderDialogs::Make<SponsorTVGui>(*this);
    return GuiController::Init();
}

void SponsorTVController::Hide(Params params) {
    sponsortvGui->HideMe();
    GuiController::Hide(params);
}

}  // namespace Orvale
