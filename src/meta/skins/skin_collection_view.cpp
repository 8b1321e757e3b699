#include "meta/skins/skin_collection_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_skin_collection.h"
#include "effects/sound_manager.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "guns/gun_skin_manager.h"
#include "meta/guns/gun_notifiers.h"
#include "meta/skins/skin_collection_controller.h"
#include "meta/skins/skin_collection_item.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(SkinCollectionView, ListSkinCombo, ScrollSkinCombo, NoCombo, markSkinCombo, markActivatedCombo,
         TotalVal, TxtActivatedNumber, fxClaimCollection, OnBtnSkinComboClick, OnBtnActivatedCombo)
DESCRIBE(BtnSkinCollection, TotalVal, notiDot)

namespace {

// What the screen has to remember after it was closed.
struct CollectionScreenMemory {
    // The numbers that the screen has shown last. At the next visit they count up from there.
    float totalPercent = 0, activatedNumber = 0;
    // Where the player left the screen to see a skin: the tab, and the id of the collection.
    std::optional<std::pair<SkinCollectionView::Tab, int>> returnTo;
};
engine::PerRun<CollectionScreenMemory> collectionScreen;

SkinCollectionController& Collections() { return *SkinCollectionController::Instance; }

// Lets the number on the label run from `shown` to `next`, and updates `shown`. Returns false if both look
// the same: then the number stands still.
bool CountTo(engine::Label& label, const char* pattern, float& shown, float next) {
    constexpr float kSeconds = 1;
    const float from = shown;
    shown = next;
    engine::Tween::CompleteAllOf(label);
    label.SetText(pattern, from);
    if (engine::RoundToEven(from) == engine::RoundToEven(next)) return false;
    const auto showAt = [=, &label](float t) { label.SetText(pattern, from + (next - from) * t); };
    engine::Tween::Run(label, kSeconds, showAt);
    return true;
}

}  // namespace

void SkinCollectionView::OnCreate() {
    View::OnCreate();
    Instance = this;
    Collections().ListSkinActivatedChange.Add(this, &SkinCollectionView::RefreshTotals);
}

void SkinCollectionView::OnDestroy() {
    if (SkinCollectionController::Instance)
        Collections().ListSkinActivatedChange.Remove(this, &SkinCollectionView::RefreshTotals);
}

void SkinCollectionView::Show() {
    View::Show();
    const auto returnTo = std::exchange(collectionScreen->returnTo, std::nullopt);
    ShowTab(returnTo ? returnTo->first : Tab::SkinCombo);
    const bool isNothingLeft = ListSkinCombo.Count() == 0;  // no collection to complete or to claim
    if (!returnTo && isNothingLeft) ShowTab(Tab::ActivatedCombo);
    if (!returnTo) return;
    for (int i = 0; i < ListSkinCombo.Count(); ++i)
        if (ListSkinCombo[i].ID() == returnTo->second)
            ScrollSkinCombo->SetScroll(ScrollSkinCombo->ScrollFor(*ListSkinCombo[i].Get<engine::Box>()));
}

void SkinCollectionView::ChooseTab(Tab next) {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_Tab_InShop);
    if (next != tab) ShowTab(next);
}

void SkinCollectionView::ShowTab(Tab next) {
    tab = next;
    markSkinCombo->SetActive(tab == Tab::SkinCombo);
    markActivatedCombo->SetActive(tab == Tab::ActivatedCombo);
    RefreshTotals();
    ListSkinCombo.Show(RowsOfTab(), [](SkinCollectionItem& cell, const ConfigSkinCollectionRecord* row) {
        cell.Init(*row);
    });
    NoCombo->SetActive(ListSkinCombo.Count() == 0);
    engine::Canvas::LayoutNow();
    ScrollSkinCombo->SetScroll({0, 1});  // to the top
}

std::vector<const ConfigSkinCollectionRecord*> SkinCollectionView::RowsOfTab() const {
    const ConfigSkinCollection& table = *ConfigManager::instance()->ConfigSkinCollection();
    std::vector<const ConfigSkinCollectionRecord*> rows;
    if (tab == Tab::ActivatedCombo) {
        for (const int id : Collections().ListSkinActivated) rows.push_back(table.GetConfigById(id));
        return rows;
    }
    const auto isInShop = [](const std::string& skin) { return DSystem::instance()->ShowInGunShop(skin); };
    for (const ConfigSkinCollectionRecord* row : table)
        if (!Collections().IsActivated(row->ID) && std::ranges::all_of(row->SkinRequired, isInShop))
            rows.push_back(row);
    // Collections that can be claimed come first, then those of which the player owns the largest part.
    std::ranges::sort(rows, {}, [](const ConfigSkinCollectionRecord* row) {
        return std::tuple(!Collections().CanClaim(*row), -SkinCollectionItem::CompleteRate(*row), row->ID);
    });
    return rows;
}

void SkinCollectionView::RefreshTotals() {
    using engine::Tween;
    CountTo(*TxtActivatedNumber, "{0:N0}", collectionScreen->activatedNumber,
            static_cast<float>(Collections().ListSkinActivated.size()));
    Tween::CompleteAllOf(TotalVal->Object());  // an earlier pulse ends
    if (!CountTo(*TotalVal, "{0:N0}%", collectionScreen->totalPercent, Collections().TotalBonus() * 100))
        return;
    SoundManager::instance()->PlayAudio2D(EffectID::TitTitTit);
    constexpr float kHalfPulse = 0.5f;  // seconds
    for (Tween pulse : {Tween::Scale(TotalVal->Object(), {1.5f, 1.5f, 1.5f}, kHalfPulse),
                        TotalVal->ColourTo(engine::Palette::Mint, kHalfPulse)})
        pulse.Ease(engine::Ease::OutQuad).Loops(2, Tween::Loop::BackAndForth);
}

bool SkinCollectionView::IsInSight(const engine::Box& cell) const {
    const engine::Rect list = ScrollSkinCombo->Box().AreaOnScreen(), area = cell.AreaOnScreen();
    return area.y < list.y + list.height && area.y + area.height > list.y;
}

void SkinCollectionView::PlayClaimEffect(const engine::Box& cell) {
    fxClaimCollection->SetPosition({cell.AreaOnScreen().Centre().x, cell.AreaOnScreen().Centre().y, 0});
    fxClaimCollection->SetAround(cell.Size() / 2);  // the particles start anywhere on the cell
    fxClaimCollection->Play();
}

void SkinCollectionView::LeaveFor(const std::string& skin, int combo) {
    // The shop is below this screen, and selects the skin when this screen has closed.
    const auto [gun, index] = GunSkinManager::GunAndSkinOf(skin);
    collectionScreen->returnTo = {tab, combo};
    GetState()->UpdateWeaponShopData(DSystem::instance()->GetGunID(gun));
    GetState()->UpdateWeaponSkinData(gun, index);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);  // closes this screen
}

// ---- The shop's button

void BtnSkinCollection::OnCreate() {
    curTotalVal = Collections().TotalBonus() * 100;
    Collections().ListSkinActivatedChange.Add(this, &BtnSkinCollection::Refresh);
    notiDot->SetNotiContext<SkinCollectionNotifier>();
}

void BtnSkinCollection::OnDestroy() {
    if (SkinCollectionController::Instance)
        Collections().ListSkinActivatedChange.Remove(this, &BtnSkinCollection::Refresh);
}

void BtnSkinCollection::Refresh() {
    if (IsActive()) CountTo(*TotalVal, "{0:N0}%", curTotalVal, Collections().TotalBonus() * 100);
}

}  // namespace Orvale
