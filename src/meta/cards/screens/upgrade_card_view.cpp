#include "meta/cards/screens/upgrade_card_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_awaken.h"
#include "effects/sound_manager.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "game/helpers/decimals.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/card_tracking.h"
#include "meta/power/update_power_view.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/tween_util.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardPresentation, fxSlamCard, btnExit, OnCloseClick)
DESCRIBE(CardUpgradeInfo, Card, txtFromLv, txtToLv, nextLevel, imgFlare, fxFlare, lightning, swell)
DESCRIBE(UpgradeCardView, upgrade1Card, upgradeAllCards, rootPanel, panelCard, cardStatUI, cardsUI, scroller,
         txtFromPower, txtToPower, txtAwakened, newPower)
DESCRIBE(UnlockCardView, rootPanel, canvasGroupUP, descGraphic, Card, txtDesc, txtName)

namespace {

std::string CardBonusText() {
    return DUtil::PercentText(CardSystemController::Instance()->CardPowerBonusPercent() * 100.0);
}

// Opens the popup `Wrapper`, whose content is the view `Presentation`.
template <class Wrapper, class Presentation>
Presentation& OpenPresentation(std::function<void()> onNext) {
    GUIManager::instance()->ShowView<Wrapper>();
    Presentation& view = *Wrapper::Live()->DView().template As<Presentation>();
    view.OnNext = std::move(onNext);
    return view;
}

}  // namespace

// ---- Functions of other classes that open these popups. GuiManager shows the older screens, and GUIManager
// the newer ones.

void GuiManager::ShowUpgradeCardView(int idCard, std::function<void()> onNext) {
    if (const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetConfigById(idCard))
        ShowUpgradeCardView(*card, std::move(onNext));
}

void GuiManager::ShowUpgradeCardView(const ConfigCardRecord& card, std::function<void()> onNext) {
    if (!Popup_UpgradeCardView::Live())
        OpenPresentation<Popup_UpgradeCardView, UpgradeCardView>(std::move(onNext))
            .SetUpgrade({&card}, /*upgradeAll=*/false);
}

void GuiManager::ShowUpgradeCardView(const std::vector<const ConfigCardRecord*>& cards,
                                     std::function<void()> onNext) {
    if (!Popup_UpgradeCardView::Live())
        OpenPresentation<Popup_UpgradeCardView, UpgradeCardView>(std::move(onNext))
            .SetUpgrade(cards, /*upgradeAll=*/true);
}

void GuiManager::ShowUnlockCardView(const ConfigCardRecord& card, std::function<void()> onNext) {
    OpenPresentation<Popup_UnlockCardView, UnlockCardView>(std::move(onNext)).Init(card);
}

bool CardSystemController::ShowCardUnlockedAt(int mission, std::function<void()> onNext) {
    if (!IsOpen()) return false;
    for (const ConfigCardRecord* card :
         ConfigManager::instance()->ConfigCard()->GetCardsUnlockAtMission(mission))
        if (!Instance()->DicActiveCard().contains(card->ID)) {
            GuiManager::instance()->ShowUnlockCardView(*card, std::move(onNext));
            return true;
        }
    return false;
}

// ---- What both popups do

void CardPresentation::Present() {
    isWaitingToPlay = true;
    if (IsActive()) Show();
}

void CardPresentation::Show() {
    View::Show();
    StopAllRoutines();
    isLeaving = false;
    BlockClose(isWaitingToPlay);
    const bool plays = std::exchange(isWaitingToPlay, false);
    if (plays)
        StartRoutine(PlayAndFree());
    else
        ShowEnd();
}

Routine<> CardPresentation::PlayAndFree() {
    co_await Play();
    ShowEnd();
    BlockClose(false);
}

void CardPresentation::BlockClose(bool blocks) {
    // BlockBack belongs to all screens, so this popup only changes it together with its own state.
    if (blockClose != blocks) GUIManager::BlockBack() = blocks;
    blockClose = blocks;
    btnExit->SetActive(!blocks);
}

void CardPresentation::OnDisable() {
    if (std::exchange(blockClose, false)) GUIManager::BlockBack() = false;
}

// The screen manager must not close this popup by itself, because nobody would call OnNext then. Only
// OnCloseClick closes it. The back key presses the exit button, too.
std::string CardPresentation::GetBackWarning() const {
    return std::string(isLeaving ? "" : GUIManager::CAN_NOT_BACK);
}

void CardPresentation::OnCloseClick() {
    if (blockClose || isWaitingToPlay || isLeaving) return;
    isLeaving = true;
    const auto next = std::exchange(OnNext, {});
    GUIManager::instance()->BackInner(ViewLayerType::Topmost);  // unlike BackHandle, never refuses to close
    if (next) next();
}

void CardPresentation::Slam(SceneObject& panel) {
    SoundManager::instance()->PlayAudio2D(EffectID::Drop_Down);
    fxSlamCard->Play();
    constexpr float kSlideSeconds = 1, kSwellSeconds = 0.5f;  // the panel's place and its size shake
    // `vibrato` is the number of swings.
    Tween::Shake(panel, Tween::Of::Position, {30, 30, 0}, kSlideSeconds);
    Tween::Shake(panel, Tween::Of::Scale, Vec3::One() * 0.05f, kSwellSeconds, /*vibrato=*/1);
}

// ---- How a card rises

void CardUpgradeInfo::UpdateInfoStartUpgrade(const CardUpgrade& next) {
    upgrade = next;
    Card->UpdateInfo(upgrade.card, upgrade.before);
    Card->HideTagNew();
    txtFromLv->SetText(CardFace::LevelText(upgrade.before.Level));
    txtToLv->SetText(CardFace::LevelText(upgrade.after.Level));
    nextLevel->SetAlpha(0);
    imgFlare->SetAlpha(0);
}

void CardUpgradeInfo::Strike() {
    if (upgrade.Awakens()) lightning->Play();
}

Routine<> CardUpgradeInfo::PlayUpgradeAnim() {
    // The card grows and shrinks again.
    Tween::Scale(Card->Object(), Vec3::One() * swell, 0.2f).Loops(2, Tween::Loop::BackAndForth);
    imgFlare->FadeTo(1, 0.19f).Ease(Ease::InQuart);
    co_await Seconds(0.2f);
    UpdateInfoEndUpgrade();
    co_await Seconds(0.2f);
    fxFlare->Play();
}

void CardUpgradeInfo::UpdateInfoEndUpgrade() {
    Card->UpdateInfo(upgrade.card, upgrade.after);
    Card->HideTagNew();
    Card->SetShining(upgrade.Awakens());
    nextLevel->SetAlpha(1);
    imgFlare->FadeTo(0, 0.2f);
}

// ---- The upgrade

void UpgradeCardView::SetUpgrade(const std::vector<const ConfigCardRecord*>& cards, bool upgradeAll) {
    upgrade1Card->SetActive(!upgradeAll);
    upgradeAllCards->SetActive(upgradeAll);
    txtFromPower->SetText(CardBonusText());
    Static_UpdatePowerView::CacheOldPower();  // ShowRise will begin to count at this power
    upgrades = CardSystemController::Instance()->BuyLevels(cards, upgradeAll);
    txtToPower->SetText(CardBonusText());
    // Cards that awaken with this upgrade come first, the highest awakening before all others.
    std::ranges::stable_sort(upgrades, std::greater(), [](const CardUpgrade& up) {
        return up.Awakens() ? CardSystemController::AwakenLevel(up.card->ID, up.after.Level) : 0;
    });

    if (upgradeAll) {
        constexpr std::size_t kCardsWithoutScrolling = 6;
        constexpr float kScrollingHeight = 690;
        const bool fits = upgrades.size() <= kCardsWithoutScrolling;
        scroller->Box().SetHeight(fits ? Box::kContent : kScrollingHeight);
        cardsUI.Show(upgrades, [](CardUpgradeInfo& widget, const CardUpgrade& upgrade) {
            widget.UpdateInfoStartUpgrade(upgrade);
        });
    } else if (!upgrades.empty()) {
        const auto& [card, before, after] = upgrades.front();
        const auto* awakening =
            ConfigManager::instance()->ConfigCardAwaken()->GetCurrentConfigByCardIDAndLevel(card->ID,
                                                                                            after.Level);
        panelCard->UpdateInfoStartUpgrade(upgrades.front());
        cardStatUI->UpdateData(card, before.Level);
        txtAwakened->SetText(upgrades.front().Awakens() ? awakening->Description() : "");
        // Only upgrades of a single card are reported to analytics, and not "upgrade all".
        CardTracking::TrackCardSpend(card->ID, before.Quantity - after.Quantity);
    }
    Present();
}

std::vector<Ref<CardUpgradeInfo>> UpgradeCardView::Widgets() {
    std::vector<Ref<CardUpgradeInfo>> widgets;
    for (int i = 0; i < std::ssize(upgrades); ++i)
        widgets.push_back(upgradeAllCards->IsActiveSelf() ? Ref(cardsUI[i]) : panelCard);
    return widgets;
}

// Lightning strikes the cards that awaken. Then all cards rise at the same time. If one has awakened, the
// panel shakes. At the end, the popup for several cards shows the new bonus.
Routine<> UpgradeCardView::Play() {
    const bool awakens = std::ranges::any_of(upgrades, &CardUpgrade::Awakens);
    newPower->SetAlpha(0);
    txtAwakened->SetAlpha(0);
    co_await Seconds(0.2f);
    for (const auto& widget : Widgets()) widget->Strike();
    if (awakens) co_await Seconds(0.4f);
    for (const auto& widget : Widgets()) widget->StartRoutine(widget->PlayUpgradeAnim());
    co_await Seconds(0.4f);
    SoundManager::instance()->PlayAudio2D(EffectID::N_Upgrade);
    if (awakens) Slam(*rootPanel);
    if (upgradeAllCards->IsActiveSelf()) {
        newPower->FadeTo(1, 0.6f);
        co_await Seconds(0.6f);
    }
    // The display of the player's new power covers the cards. So it appears some time later, or when the
    // player closes the popup before that.
    constexpr float kSecondsToLookAtCards = 1.5f;
    const auto showRise = [isShown = std::make_shared<bool>()] {
        if (!std::exchange(*isShown, true)) Static_UpdatePowerView::ShowRise();
    };
    Timer::After(kSecondsToLookAtCards, showRise, this);
    OnNext = [showRise, next = OnNext] {
        showRise();
        if (next) next();
    };
}

void UpgradeCardView::ShowEnd() {
    for (const auto& widget : Widgets()) widget->UpdateInfoEndUpgrade();
    newPower->SetAlpha(1);
    txtAwakened->SetAlpha(1);
}

// ---- The unlocked card

void UnlockCardView::Init(const ConfigCardRecord& card) {
    description = ConfigManager::instance()->ConfigCard()->GetDesc(card.ID, /*cardLevel=*/1);
    txtName->SetText(CardSystemController::NameOf(card));
    Card->UpdateInfo(&card);
    Card->HideProgress();
    Present();
}

Routine<> UnlockCardView::Play() {
    constexpr int kLettersPerSecond = 100;
    constexpr float kStartScale = 5, kFallSeconds = 0.3f;  // the card falls onto the panel
    txtDesc->SetText("");
    descGraphic->SetAlpha(0);
    canvasGroupUP->SetAlpha(0);
    canvasGroupUP->Object().SetLocalScale(Vec3::One() * kStartScale);
    canvasGroupUP->FadeTo(1, kFallSeconds).Ease(Ease::InCirc);
    Tween::Scale(canvasGroupUP->Object(), Vec3::One(), kFallSeconds).Ease(Ease::InCirc);
    co_await Seconds(kFallSeconds);
    Slam(*rootPanel);
    descGraphic->FadeTo(1, 1);
    // The description appears letter by letter.
    const Tween typing = TweenUtil::TweenText(*txtDesc, description, kLettersPerSecond);
    co_await Seconds(1);  // until `descGraphic` has faded in
    while (typing.IsRunning()) co_await NextFrame();
}

void UnlockCardView::ShowEnd() {
    canvasGroupUP->SetAlpha(1);
    canvasGroupUP->Object().SetLocalScale(Vec3::One());
    descGraphic->SetAlpha(1);
    txtDesc->SetText(description);
}

}  // namespace Orvale
