/*
 * Draws techs, their slots and the inventory, and takes a fusion from payment to effect.
 * SetSelectedTech finds a visible cell and keeps it in _lastItemSelect, and FuseBtnClick pays for
 * that cell and starts the effect with its two ids. The effect sends the FuseTech event once,
 * whether it plays out or is skipped, and whoever handles that event makes the new tech. Show and
 * Hide take and give back the sub map state, and going back is refused while the effect is on.
 */
#include "unused/meta/guns/tech_inventory_view.h"

#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "core/util/markup.h"
#include "effects/sound_manager.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "terms/effect_id.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(TechItemDisplay, _bgSprite, _iconSprite, _slots, _stars, _lbAmount)
DESCRIBE(TechItemDisplayUGUI, OnItemClick)
DESCRIBE(TechItemSimpleDisplayUGUI, _bg, _icon)
DESCRIBE(TechPropertyCtrl)
DESCRIBE(TechInventoryItem, _goSelect, _goEquiped, _fuseIcon)
DESCRIBE(TechSlotDisplay, _lbSlotName, GoToInventory)
DESCRIBE(TechFuseEffectCtrl, _techItem1, _techItem2, _techItemFinal, _techProperty, _lbTouch, PlayEffect,
         SkipEffect)
DESCRIBE(TechInventoryView, _lbTittle, _items, _slots, _slotSelects, _goTechInfo, _fuseEffect, EquipBtnClick,
         FuseBtnClick, MoreTech, OnTabChange)
DESCRIBE(PopupExchangeTech, Exchange)
DESCRIBE(PopupTechInfo)
DESCRIBE(TechShopCtrl)
DESCRIBE(TechShopItem)
DESCRIBE(TechSystemHelpCtrl, _lbText1, _lbText2)

namespace {

constexpr int kHighestTechLevel = 10;

// Rarity counts from 1, so rare 1 takes the first colour. A rarity of 0 or above the table's size
// makes at() throw.
void ShowTechOn(engine::Image& back, engine::Image& picture, std::string_view icon, int rare) {
    picture.SetPicture(GUIManager::instance()->GetSpriteBase(icon));
    back.SetColour(DUtil::HexToColor(TechItemDisplay::rareColors.at(rare - 1)));
}

}  // namespace

// ---- Widgets

void TechItemDisplay::SetItem(std::string_view icon, int rare, int slot, int amount, int level) {
    ShowTechOn(*_bgSprite, *_iconSprite, icon, rare);
    // Slots count from 1: slot 2 lights _slots[1], and 0 lights none.
    for (int i = 0; i < std::ssize(_slots); ++i) _slots[i]->SetActive(slot == i + 1);
    // One star for each level: level 3 lights the first three, and stars beyond it are turned off
    // again for a reused cell.
    for (int i = 0; i < std::ssize(_stars); ++i) _stars[i]->SetActive(i < level);
    _lbAmount->SetText(amount);
    _lbAmount->SetActive(amount > 0);
}

void TechItemSimpleDisplayUGUI::SetItem(std::string_view icon, int rare) {
    ShowTechOn(*_bg, *_icon, icon, rare);
}

// A cell can stand for several techs, so a search has to ask for any of its ids, not just one.
bool TechInventoryItem::ContainTechId(int tech) const { return IsOneOf(tech, _techids); }

void TechInventoryItem::SetTargetTechFuseId(int tech) {
    _targetTechFuseId = tech;
    // A tech at level 10 can rise no further, so the mark is not turned on for it.
    if (_level < kHighestTechLevel) _fuseIcon->SetActive(true);
}

// The partner for a fusion: a target set from outside comes first, then the second tech of this
// cell, else -1. With ids 7 and 9 and no target it gives 9; with 7 alone, -1; with target 12, 12.
int TechInventoryItem::FuseTechId() const {
    return _targetTechFuseId != -1 ? _targetTechFuseId : _techids.size() > 1 ? _techids[1] : -1;
}

void TechSlotDisplay::Init(int slotId, int levelUnlock) {
    _slotId = slotId;
    _levelUnlock = levelUnlock;
    _lbSlotName->SetText(slotId);
}

void TechSlotDisplay::GoToInventory() {
    UIState& state = *GUIManager::UIState();
    state.UpdateTechInventoryViewData(state.WeaponShopData.SelectedWpId,
                                      GameHub::instance()->userData->GunLevel(), _slotId, _techid, false, 0);
    SoundManager::instance()->PlayAudio2D(EffectID::TechClick);
}

void TechSystemHelpCtrl::OnSceneStart() {
    const auto text = [](int id) { return DUtil::GetString(id); };
    _lbText1->SetText("<size=30>1</size>\n{0}<b><color=#FFEA80> {1}</color></b>\n{2}", text(10467),
                      text(10468), text(10469));
    _lbText2->SetText("<size=30>2</size>\n{0}<b> {1}</b>\n{2}\n{3}<b> {4}</b>.", text(10470), text(10471),
                      text(10472), text(10473), text(10474));
}

// ---- The fusion

void TechFuseEffectCtrl::OnSceneStart() {
    // Pulses without end, so it is started once with the scene and not on each effect.
    _lbTouch->FadeTo(0.5f, 0.75f).Loops(-1, engine::Tween::Loop::BackAndForth);
}

// The two sources and the result are never on together. PlayEffect starts with false, and
// TweenDone turns to true.
void TechFuseEffectCtrl::ShowResult(bool isFused) {
    _lbTouch->SetText(isFused ? "TOUCH TO CONTINUE" : "TOUCH TO SKIP");
    _techItem1->SetActive(!isFused);
    _techItem2->SetActive(!isFused);
    _techItemFinal->SetActive(isFused);
    _techProperty->SetActive(isFused);
}

void TechFuseEffectCtrl::PlayEffect() {
    // Arms TellOnce again for this fusion. The resets after it undo what an earlier shake may have
    // left on the object.
    fused = false;
    Object().SetLocalPosition({});
    Object().SetLocalAngles({});
    ShowResult(false);
    // The two techs start 300 to either side and meet in the middle after half a second.
    _techItem1->SetLocalPosition({-300, 0, 0});
    _techItem2->SetLocalPosition({300, 0, 0});
    engine::Tween::MoveLocal(*_techItem2, {}, 0.5f).Ease(engine::Ease::InCubic);
    // Only one of the two equal moves carries the end call, so TweenDone runs once.
    engine::Tween::MoveLocal(*_techItem1, {}, 0.5f).Ease(engine::Ease::InCubic).OnEnd([this] {
        TweenDone();
    });
}

void TechFuseEffectCtrl::TweenDone() {
    engine::Tween::Shake(Object(), engine::Tween::Of::Position, {15, 15, 0}, 0.5f, 30);
    engine::Tween::Shake(Object(), engine::Tween::Of::Angles, {0, 0, 3}, 0.5f, 10);
    ShowResult(true);
    TellOnce();
}

void TechFuseEffectCtrl::TellOnce() {
    // exchange gives back the old value, so the first call sends the event and later ones do not.
    // Skipping after the techs have met therefore fuses nothing twice.
    if (!std::exchange(fused, true))
        GameDirector::Events().HandleEvent(TechInventoryUIActionEvent(TechInventoryUIAction::FuseTech));
}

void TechFuseEffectCtrl::SkipEffect() {
    // Told first, because the moves cut off below no longer reach TweenDone, and the paid fusion
    // must still happen.
    TellOnce();
    engine::Tween::KillAllOf(*_techItem1);
    engine::Tween::KillAllOf(*_techItem2);
    // The shakes are completed, not killed, so the object is not left in mid-swing.
    engine::Tween::CompleteAllOf(Object());
    Object().SetActive(false);
}

// ---- The inventory

std::string TechInventoryView::ConvertTechNameFull(const std::string& name, int rare) {
    // The colour is argument 2 but stands before the rarity's name, argument 1. Rare 2 reads entry
    // 1 of both tables.
    return engine::Format("{0} <color={2}><size=10>{1}</size></color>", name,
                          DUtil::GetString(rareNames.at(rare - 1)),
                          TechItemDisplay::rareColorsSaturated.at(rare - 1));
}

void TechInventoryView::OnCreate() {
    View::OnCreate();
    // An effect left on would make GetBackWarning refuse to let the player leave.
    _fuseEffect->Object().SetActive(false);
    _lbTittle->SetText("<size=80>{0}</size>\n<size=35> {1} </size>", DUtil::GetString(10465),
                       DUtil::GetString(10466));
}

void TechInventoryView::Show() {
    View::Show();
    GameHub& game = *GameHub::instance();
    // The state is taken only when free, and Hide gives it back only if it is still this one.
    // Opened over another sub map state, the view leaves that state alone.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_TECH_INVENTORY);
}

void TechInventoryView::Hide() {
    View::Hide();
    GameHub& game = *GameHub::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_TECH_INVENTORY)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

std::string TechInventoryView::GetBackWarning() const {
    // Keeps the player here between paying and the end of the effect; SkipEffect turns the object
    // off and so frees the way back.
    return std::string(_fuseEffect->Object().IsActiveSelf() ? GUIManager::CAN_NOT_BACK : "");
}

void TechInventoryView::InitSlots() {
    // Slots are set up on the first call only. They get ids from 1, and the view needs at least as
    // many slots as the table has entries, or at() throws.
    if (std::exchange(_isInitSlot, true)) return;
    for (int i = 0; i < std::ssize(TechSlotDisplay::STARS_PROMOTE_HAVE_SLOT); ++i)
        _slots.at(i)->Init(i + 1, TechSlotDisplay::STARS_PROMOTE_HAVE_SLOT[i]);
}

// Cells that are off are passed over even if they match. The first match wins, and null means
// none. The result points into _items, so it is good only while that cell exists.
TechInventoryItem* TechInventoryView::FindShown(
    const std::function<bool(const TechInventoryItem&)>& matches) const {
    for (int i = 0; i < _items.Count(); ++i)
        if (_items[i].Object().IsActiveSelf() && matches(_items[i])) return &_items[i];
    return nullptr;
}

// After a fusion he stays with that kind for as long as it can fuse.
void TechInventoryView::SetSelectedTech(int techid, int lastfusetechcode) {
    _goTechInfo->SetActive(techid != -1);
    // Every mark is cleared first, so at most one cell ends up selected.
    for (int i = 0; i < _items.Count(); ++i) _items[i].SetSelect(false);
    if (techid == -1) return;
    // Passing -1 as lastfusetechcode skips this search, and the cell that holds techid is taken
    // below.
    _lastItemSelect = FindShown([&](const auto& cell) {
        return lastfusetechcode != -1 && cell.SameType(lastfusetechcode) && cell.CanFuse();
    });
    if (!_lastItemSelect)
        _lastItemSelect = FindShown([&](const auto& cell) { return cell.ContainTechId(techid); });
    if (!_lastItemSelect) return;
    _lastItemSelect->SetSelect(true);
    // Taken from the cell, since it may differ from the techid asked for, as when the kind last
    // fused was preferred.
    techSelectedId = _lastItemSelect->TechId();
}

void TechInventoryView::RefreshSlotSelect(int slotid) {
    for (std::size_t i = 0; i < _slots.size(); ++i)
        _slotSelects.at(i)->SetActive(_slots[i]->SlotId() == slotid);
    // An existing choice is kept. Otherwise the first visible tech that is not equipped is taken,
    // and if there is none the id stays as it is.
    if (techSelectedId > 0) return;
    if (const auto* free = FindShown([](const auto& cell) { return !cell.IsEquiped(); }))
        techSelectedId = free->TechId();
}

void TechInventoryView::FuseBtnClick() {
    // Guards the last line too, which uses _lastItemSelect without a test of its own.
    const auto hasPair = [this] { return _lastItemSelect && _lastItemSelect->FuseTechId() != -1; };
    // The trade's own action is empty, as the fusion follows later with the FuseTech event. The
    // effect starts only if the trade went through.
    if (Trade{.price = Price::Gold(fusionPrice), .reason = TradeFeature::TechFusion, .allowed = hasPair}.Make(
            [] {}))
        _fuseEffect->ShowFuseEffect(_lastItemSelect->TechId(), _lastItemSelect->FuseTechId());
}

}  // namespace Orvale
