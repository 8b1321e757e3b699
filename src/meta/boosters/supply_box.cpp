#include "meta/boosters/supply_box.h"

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "meta/boosters/booster_level_up.h"
#include "meta/boosters/booster_ui.h"
#include "meta/boosters/supply_box_flow.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/tracked_event.h"
#include "shop/remove_ads_banners.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/host/older_gui_manager.h"
#include "ui/render_to_texture.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

DESCRIBE(SupplyBox, panel, sheet, dim, Screenshot, bannerRemoveAds, txtSupplyBoxDesc, btnCheat,
         groupNoMoreAds, titleText, boosters, panelLevelUp, Show, Hide, HideLevelUp, ResetAds)

namespace {

constexpr int kSupplyTitleText = 102475, kSupplyEventTitleText = 102476, kSupplyGuideText = 101926;
constexpr int kSupplyDescTexts[] = {102101, 102102};
constexpr float kSupplyDim = 0.75f;  // opacity of the dark layer behind the panel

// The icon of the supplies on the map, or null.
engine::SceneObject* SupplyIcon() { return ControlMapView::cacheSupplyBox->Get(); }

// The reward that an ad for this booster promises.
eTypeLuckyGift GiftOf(BoosterType kind) {
    if (kind == BoosterType::Damage) return eTypeLuckyGift::BoosterDamage;
    return kind == BoosterType::Ammo ? eTypeLuckyGift::BoosterAmmo : eTypeLuckyGift::BoosterCash;
}

void TrackEventSupplyBox() {
    const DSystem& game = *DSystem::instance();
    const auto flow = SupplyIcon() ? SupplyIcon()->Get<SupplyBoxFlow>() : nullptr;
    TrackedEvent("af_boost_ads_offer")
        .With("af_mission_id", game.GetHighestMissionID())
        .With("af_session_count", game.userData->sessionPerday)
        .With("af_available_box", game.userData->supplyBox_Count_PerDay)
        .With("af_available_box_by", flow ? flow->supplyBoxAppear_Type : SupplyBoxAppear_Type::BeginSession)
        .With("af_available_boost", BoosterManager::ToString())
        .Send();
}

}  // namespace

void SupplyBox::OnCreate() { Instance = this; }

// ---- Coming and going

void SupplyBox::Show() {
    zoom.Complete();
    const bool isEvent = EventShortTimeController::IsInSpecialSpace();
    panel->SetActive(true);
    sheet->SetActive(true);
    if (Screenshot) Screenshot->SetActive(false);
    bannerRemoveAds->SetActive(!isEvent && BannerRemoveAds::IsWanted());
    panelLevelUp->Object().SetActive(false);
    btnCheat->SetActive(DSystem::instance()->isUseCheat);
    dim->SetAlpha(kSupplyDim);
    titleText->SetTextId(isEvent ? kSupplyEventTitleText : kSupplyTitleText);
    titleText->SetColour(isEvent ? engine::Palette::Coral : engine::Palette::Gold);
    UpdateBooster();
    if (SupplyIcon()) zoom = GUIManager::instance()->DoAnimShow(*sheet, *SupplyIcon(), /*onEnd=*/{});
}

void SupplyBox::Hide() {
    if (!IsOpen() || isClosing) return;
    zoom.Complete();
    isClosing = true;
    StopAllRoutines();
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    SetupHide();
}

// If the template has a `Screenshot`, a picture of the panel shrinks into the icon. Otherwise the panel
// itself does.
void SupplyBox::SetupHide() {
    if (!Screenshot || !RenderToTexture::Instance) return ShrinkIntoIcon(*sheet);
    RenderToTexture::Instance->TakeScreenshot([self = engine::Ref(this)] {
        if (self) self->BeginHide();
    });
}

void SupplyBox::BeginHide() {
    Screenshot->SetPicture(RenderToTexture::Instance->renderTexture);
    Screenshot->SetActive(true);
    sheet->SetActive(false);
    ShrinkIntoIcon(Screenshot->Object());
}

void SupplyBox::ShrinkIntoIcon(engine::SceneObject& shown) {
    zoom = GUIManager::instance()->DoAnimHide(shown, SupplyIcon(), [self = engine::Ref(this)] {
        if (self) self->HidePanel();
    });
    zoom.OnUpdate([dim = dim, shown = engine::Ref(&shown)] {
        if (shown) dim->SetAlpha(kSupplyDim * shown->LocalScale().x);
    });
}

void SupplyBox::HidePanel() {
    isClosing = false;
    panel->SetActive(false);
}

void SupplyBox::OnFrame() {
    if (!IsOpen()) return;
    if (!GuiManager::instance()->IsWorldMapActive()) return HidePanel();
    if (!FirstShow.Get()) return;
    QuickTutorial::Push([this] { return TutorialSteps(); }, TutorialPriority::Default, this);
    FirstShow.Set(false);
}

// The guide recommends the cash booster, and a hand points at its button. For analytics these are steps 3 and
// 4: the first two are in SupplyBoxFlow.
engine::Routine<> SupplyBox::TutorialSteps() {
    const auto& cashBooster = boosters.back();
    co_await QuickTutorial::ShowNPC(DUtil::GetString(kSupplyGuideText));
    co_await QuickTutorial::TrackData(3, SupplyBoxFlow::kTrack);
    co_await QuickTutorial::ShowNode(QZ2TutorialNode::On(cashBooster->btnWatchAds->Object()),
                                     /*onWorldMap=*/false);
    co_await QuickTutorial::TrackData(4, SupplyBoxFlow::kTrack);
}

void SupplyBox::UpdateBooster() {
    for (const int line : {0, 1}) txtSupplyBoxDesc[line]->SetTextId(kSupplyDescTexts[line]);
    for (const auto& cell : boosters) cell->UpdateData();
    const auto hasClaim = [](BoosterType kind) { return BoosterManager::Of(kind).HasClaim(); };
    groupNoMoreAds->SetAlpha(std::ranges::any_of(BoosterManager::kKinds, hasClaim) ? 0 : 1);
}

void SupplyBox::HideLevelUp() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    panelLevelUp->Object().SetActive(false);
}

void SupplyBox::ResetAds() {
    if (!DSystem::instance()->isUseCheat) return;
    BoosterManager::ResetAds();
    UpdateBooster();
}

// ---- Claims

void SupplyBox::Claim(BoosterType kind) {
    const Booster& booster = BoosterManager::Of(kind);
    if (booster.IsFull() || !booster.HasClaim()) return;
    if (booster.RemainFree > 0) return Grant(kind, BoosterManager::Payment::Free);
    const auto& ads = AdVideoManager::Instance();
    if (!ads || ads->AdDisplaying()) return;
    // If the game is closed during the ad, the player is offered this booster on the next start.
    ads->CacheRewardedAds(GiftOf(kind), /*value=*/1);  // boosters ignore the value
    const bool isEvent = EventShortTimeController::IsInSpecialSpace();
    AdVideoManager::WatchFor(
        isEvent ? SEGMENT_ID::reward_support_fr_event : SEGMENT_ID::reward_support_fr_cago,
        [kind] { OnWatchAdsDone(kind); });
}

void SupplyBox::OnWatchAdsDone(BoosterType kind) { Grant(kind, BoosterManager::Payment::Ad); }

// Counts the claim, and celebrates it if the panel is open.
void SupplyBox::Grant(BoosterType kind, BoosterManager::Payment payment) {
    if (!BoosterManager::Has(kind)) return engine::log::Error(engine::Format("Miss buff type: {0}", kind));
    const Booster before = BoosterManager::Of(kind);
    if (!BoosterManager::Claim(kind, payment)) return;
    TrackEventSupplyBox();
    if (!IsOpen() || Instance->isClosing) return;
    const int level = BoosterManager::Of(kind).Lv;
    const int newLevel = level > before.Lv ? level : kNoNewLevel;
    Instance->StartRoutine(Instance->Celebrate(kind, before.IsAtLastLevel(), newLevel));
}

// Fills the booster's bar, and then shows the new level, if there is one. Until the new level is shown, no
// booster can be claimed. UpdateBooster enables the buttons, so they have to be disabled again after it.
engine::Routine<> SupplyBox::Celebrate(BoosterType kind, bool wasAtLastLevel, int newLevel) {
    constexpr float kPauseBeforeLevelUp = 0.5f;  // seconds
    const auto disableButtons = [this] {
        for (const auto& cell : boosters) cell->btnWatchAds->SetInteractable(false);
    };
    if (newLevel != kNoNewLevel) disableButtons();
    for (const auto& cell : boosters)
        if (cell->boosterType == kind) co_await cell->PlayUpgradeAnim(wasAtLastLevel);
    UpdateBooster();
    if (newLevel == kNoNewLevel) co_return;
    disableButtons();
    co_await engine::Seconds(kPauseBeforeLevelUp);
    UpdateBooster();
    panelLevelUp->Show(kind, newLevel);
}

}  // namespace Orvale
