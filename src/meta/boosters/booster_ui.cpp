#include "meta/boosters/booster_ui.h"

#include "config/tables/gear/config_supply_box.h"
#include "effects/sound_manager.h"
#include "engine/ui/palette.h"
#include "game/helpers/durations.h"
#include "game/server_config_manager.h"
#include "meta/boosters/booster_look.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boosters/supply_box.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"

namespace Orvale {

DESCRIBE(BoosterUI, boosterType, imgBG, imgBooster, imgProgress, txtLevel, txtDesc, txtValue,
         txtUpgradeProgress, txtStatus, remainTime, txtRemainTime, txtRemainAds, goNoServerTime, btnWatchAds,
         btnOutOfBooster, txtOutOfBooster, rays, particle, OnButtonWatchAdsClick)

namespace {

constexpr int kNoChargesText = 102109, kChargesText = 102110, kOutOfBoosterText = 102105;
// If a level takes at most this many claims, its bar has one part for each claim. Otherwise the bar is whole,
// and a text such as "3/8" lies on it.
constexpr int kMostCuts = 5;

// How much of the way to the next level is done, from 0 to 1.
float ProgressOf(const Booster& booster) {
    return static_cast<float>(booster.UpgradeProgress) / static_cast<float>(booster.Row().UpgradePoints);
}

}  // namespace

void BoosterUI::UpdateData() {
    const Booster& booster = BoosterManager::Of(boosterType);
    const int points = booster.Row().UpgradePoints;
    const bool isLast = booster.IsAtLastLevel();
    const bool hasCharges = booster.RemainItems > 0;
    txtDesc->SetTextId(BoosterLook::Of(boosterType).name);
    imgBooster->SetPicture(BoosterLook::Of(boosterType).picture);
    txtLevel->SetText("Lv.{0}", booster.Lv);
    BoosterLook::ShowBonus(*txtValue, booster.Value);

    imgProgress->SetAmount(isLast ? 1 : ProgressOf(booster));
    const bool isLong = points > kMostCuts;
    imgProgress->SetCuts(isLast || isLong ? 0 : points);  // 0 for a whole bar
    std::string progressText;
    if (isLast) {
        progressText = "MAX";
    } else if (isLong) {
        progressText = engine::Format("{0}/{1}", booster.UpgradeProgress, points);
    }
    txtUpgradeProgress->SetText(progressText);

    imgBG->SetColour(hasCharges ? engine::Palette::Easy : engine::Palette::Plain);
    rays->SetActive(hasCharges);
    txtStatus->SetTextId(hasCharges ? kChargesText : kNoChargesText, booster.RemainItems);
    txtStatus->SetColour(hasCharges ? engine::Palette::Mint : engine::Palette::QuietText);
    txtRemainAds->SetText("{0}/{1}", booster.RemainAds, booster.Row().MaxPerDay);
    ShowButton();
    ShowTimeLeft();
}

void BoosterUI::ShowButton() {
    const Booster& booster = BoosterManager::Of(boosterType);
    const bool isFree = booster.RemainFree > 0;
    btnOutOfBooster->SetActive(!booster.HasClaim());
    txtOutOfBooster->SetTextId(kOutOfBoosterText);
    btnWatchAds->SetActive(booster.HasClaim());
    btnWatchAds->SetInteractable(!booster.IsFull());
    btnWatchAds->SetColour(isFree ? engine::Palette::Mint : engine::Palette::Gold);
    btnWatchAds->SetTextId(isFree ? SharedText::kFree : SharedText::kClaim);
    btnWatchAds->SetIcon(isFree ? nullptr : engine::Assets::Load<engine::Picture>("Icons/Play"));
}

void BoosterUI::ShowTimeLeft() {
    const int seconds = BoosterManager::Of(boosterType).SecondsLeft();
    remainTime->SetActive(seconds > 0);
    goNoServerTime->SetActive(!ServerConfigManager::instance()->HaveServerTime);
    if (seconds > 0) txtRemainTime->SetText(DUtil::TimeToString(seconds, /*whenOver=*/""));
}

void BoosterUI::OnButtonWatchAdsClick() { SupplyBox::Claim(boosterType); }

// When this animation begins, the claim has been counted already, but the bar still shows the progress from
// before the claim.
engine::Routine<> BoosterUI::PlayUpgradeAnim(bool wasAtLastLevel) {
    constexpr float kFillSeconds = 0.6f, kPauseAfterFill = 0.05f;
    btnWatchAds->SetInteractable(false);
    if (wasAtLastLevel) co_return;
    const float progress = ProgressOf(BoosterManager::Of(boosterType));
    const bool hasLevelled = progress == 0;  // a new level begins without claims
    imgProgress->FillTo(hasLevelled ? 1 : progress, kFillSeconds).Ease(engine::Ease::InCubic);
    SoundManager::instance()->PlayAudio2D(EffectID::N_Upgrade, /*delay=*/kFillSeconds / 2);
    co_await engine::Seconds(kFillSeconds + kPauseAfterFill);
    if (!hasLevelled) co_return;
    particle->Play();
    SoundManager::instance()->PlayAudio2D(EffectID::GiftReiceve);
}

}  // namespace Orvale
