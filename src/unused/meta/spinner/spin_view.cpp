/*
 * Shows the mystery event's board and runs a highlight across it until it settles on the reward
 * the store has already drawn. Buttons go out as actions through Send, and the store comes back
 * through PreRender and Spin. OnFrame drives the run: StepRun moves the highlight while isSpin is
 * set, then isShowReward lets the clock run on to totalSpinTime, where Reveal takes over. Both
 * phases share countTotalTime, and Focus adds the effect and sound after a further delay.
 */
#include "unused/meta/spinner/spin_view.h"

#include <algorithm>
#include <utility>

#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "debug/cheats/cheats_only.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "game/helpers/durations.h"
#include "game/server_config_manager.h"
#include "terms/effect_id.h"
#include "ui/assets/asset_manager.h"
#include "ui/game_director.h"
#include "ui/host/older_gui_manager.h"
#include "unused/config/tables/rewards/config_mystery_reward.h"
#include "unused/meta/spinner/spin_reward_fx_item.h"
#include "unused/meta/spinner/spin_reward_item.h"
#include "unused/ui/parts/d_image.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SpinView, showPos, effs, cdnSprites, rewardContainer, lbEventName, lbEventInfo, lbprice,
         limitCountDown, trialBtn, cheatBtn, purchaseBtn, infoBtn, killTrakHolder, animSpinCurve,
         splitPerRewardTime, totalSpinTime, timeOffsetShowReward, delayShowResult)

void SpinView::OnCreate() {
    View::OnCreate();
    const CoreAssetRef cell{.Pref = Template::Named("Prefab/UI/Unused/SpinRewardItem")};
    // BuildCells asks the pool for this prefab by name, so it has to be loaded before a board is
    // filled.
    GameDirector::Instance()->AssetManager()->LoadPoolObjs(
        {AssetManager::LoadAssetAsync<ObjectToPool>(&cell)});
}

void SpinView::OnSceneStart() {
    purchaseBtn->clicked.Add([this] { Send(SpinAction::Purchase); });
    infoBtn->clicked.Add([this] { Send(SpinAction::ShowInfo); });
    trialBtn->clicked.Add([this] { EnterTrialSkinMap(); });
    cheatBtn->clicked.Add([this] { CheatReset(); });
}

void SpinView::Send(SpinAction action) const {
    const SpinViewData data = _data;  // the store's answer draws the view again
    GameDirector::Events().HandleEvent(SpinActionEvent(Query::Create(action, {}), data));
}

void SpinView::PreRender() {
    Init();
    for (const auto& effect : effs) effect->FakeSelectEff(false);
    cheatBtn->SetActive(AreCheatsOn());
    lbEventName->SetText(_data.EventName);
    trialBtn->SetActive(_data.CanTry);
}

void SpinView::Show() {
    View::Show();
    GuiManager::instance()->TrackShowPopup(this);
}

void SpinView::Hide() {
    // During a run the request is dropped, not postponed, so the view stays until the result is
    // out and the player asks again.
    if (!IsSpinning()) Send(SpinAction::Hide);
}

// ---- The board

void SpinView::Init() {
    Render();
    if (_data.Atlas) ApplyAtlas();
    BuildCells();
    UpdatePrice();
    SetupKillTrak();
}

void SpinView::ApplyAtlas() {
    // Works on a copy, because adding the places' images to the member would make it longer with
    // each Init.
    std::vector<Ref<DImage>> sprites = cdnSprites;
    for (const auto& place : showPos)
        sprites.insert(sprites.end(),
                       {place->Get<DImage>(), place->Find<DImage>("Highlight"), place->Find<DImage>("Eff")});
    for (const auto& sprite : sprites)
        if (sprite) sprite->SetAtlas(_data.Atlas);
}

void SpinView::BuildCells() {
    // Comes before the config check, so a missing config leaves an empty board, and building twice
    // does not double the cells.
    ReleaseCells();
    if (!_data.Config) return;
    // A reward without a slot stands with the one before it.
    SpinRewardItemData item{.Parent = rewardContainer};
    for (const Reward reward : _data.Config->records) {
        item.Record = reward;
        // Parent carries over from row to row: a row without a slot that follows one in slot 0
        // also goes to showPos[0]. Before the first valid slot it is rewardContainer.
        if (IsSlot(reward->slotId)) item.Parent = showPos[reward->slotId]->Object();
        const auto cell = GameDirector::Instance()
                              ->AssetManager()
                              ->GetPoolObject("SpinRewardItem", *rewardContainer)
                              .As<SpinRewardItem>();
        cell->SetData(item, [this](Reward tapped) { SelectReward(tapped); });
        // SetData sets the position before it changes the parent, so the cell is put on its new
        // parent's origin here.
        cell->Object().SetLocalPosition({});
        dicUIItems[reward->id] = cell;
        Grey(reward->slotId, IsReceived(reward->id));
    }
}

void SpinView::ReleaseCells() {
    // The map is emptied before the cells go back, so no released cell can be found through it.
    for (const auto& [id, cell] : std::exchange(dicUIItems, {})) cell->SelfDespawn();
}

void SpinView::SelectReward(Reward reward) { Highlight(reward->slotId, true); }

void SpinView::UpdatePrice() {
    purchaseBtn->SetInteractable(_data.CanPurchase);
    lbprice->SetText(_data.CurrentPrice);
}

void SpinView::CheatReset() {
    if (!AreCheatsOn()) return;
    spinIndex = 0;
    UpdatePrice();
    // Changes only the look. ReceivedRewards stays as it is, so RandomSlotBut still skips those
    // rewards and the next BuildCells greys them again.
    for (const auto& [id, cell] : dicUIItems) Grey(cell->Record->slotId, false);
    purchaseBtn->SetInteractable(true);
}

void SpinView::OnFrame() {
    // An event that is not valid also halts a run in progress, as neither clock advances.
    if (!_data.IsEventValid) return;
    if (isSpin) StepRun();
    if (isShowReward && (countTotalTime += Time::Delta()) >= totalSpinTime) Reveal();
    ShowEventTime();
}

void SpinView::ShowEventTime() {
    // At ten million ticks a second this is 259201 seconds, one more than three days. The text is
    // green from there up and red below.
    constexpr std::int64_t kMoreThanThreeDays = 2'592'010'000'000;
    const std::int64_t left = _data.EndMysteryEvent.Ticks() - ServerConfigManager::instance()->Now().Ticks();
    lbEventInfo->SetColour(Colour::Hex(left >= kMoreThanThreeDays ? 0x00FF00 : 0xFF0000));
    lbEventInfo->SetText(left < 0 ? "Ended" : DUtil::TimeToStringFull(left));
}

// ---- The run across the board

void SpinView::Spin() {
    isSpin = true;
    // With at most one reward left there is nothing to run across, so the clock is put at its end
    // and the next OnFrame of a valid event reveals the result.
    if (_data.AvailableRewardNum > 1) return;
    isShowReward = true;
    countTotalTime = totalSpinTime;
}

void SpinView::StepRun() {
    countTime += Time::Delta();
    countTotalTime += Time::Delta();
    // The curve stretches the time between steps: with a splitPerRewardTime of 0.1, a curve value
    // of 1 moves the highlight after 0.1 seconds and a value of 3 after 0.3.
    if (countTime < animSpinCurve.At(countTotalTime / totalSpinTime) * splitPerRewardTime) return;
    countTime = 0;
    // With a totalSpinTime of 5 and an offset of 1, the first step after 4 seconds is the last.
    const bool isLast = countTotalTime > totalSpinTime - timeOffsetShowReward;
    Highlight(spinIndex, false);
    spinIndex = RandomSlotBut(isLast ? _data.RewardGeneratedIndex : spinIndex);
    Highlight(spinIndex, true);
    // Hands over to the wait in OnFrame; the highlight rests where it is until Reveal moves it to
    // the drawn reward.
    if (isLast) isSpin = false, isShowReward = true;
}

void SpinView::Reveal() {
    isSpin = isShowReward = false;
    // Both clocks go back to zero here because Spin does not reset them for a normal run.
    countTime = countTotalTime = 0;
    Highlight(spinIndex, false);
    if (const auto chosen = dicUIItems.find(_data.RewardGeneratedIndex); chosen != dicUIItems.end())
        Highlight(spinIndex = chosen->second->Record->slotId, true);
    const Reward reward = _data.RewardRecord;
    if (!reward) return;
    OnSpinDone();
    // The reward is captured by itself, since _data may hold another one when the delay is over.
    Timer::After(
        delayShowResult, [this, reward] { Focus(reward); }, this);
    UpdatePrice();
}

void SpinView::Focus(Reward reward) {
    // Checked again because the board may have been rebuilt during the delay.
    if (!dicUIItems.contains(reward->id) || !IsSlot(reward->slotId)) return;
    effs[reward->slotId]->ActiveHighlightEff(true);
    Grey(reward->slotId, true);
    SoundManager::instance()->PlayAudio2D(SpinSubStore::IsBigReward(reward) ? EffectID::Mystery_Win_Bigest
                                          : reward->rarity == "sr"          ? EffectID::Mystery_Win_Big
                                                                            : EffectID::Mystery_Win);
}

int SpinView::RandomSlotBut(int excluded) const {
    std::vector<int> slots;
    for (const auto& [id, cell] : dicUIItems)
        if (const int slot = cell->Record->slotId; slot != excluded && IsSlot(slot) && !IsReceived(id))
            slots.push_back(slot);
    // A slot is listed once for each reward in it that is not yet received, so a place with two of
    // them is twice as likely. -1 means no slot is left to move to.
    return slots.empty() ? -1 : slots[Random::Range(0, static_cast<int>(slots.size()))];
}

bool SpinView::IsReceived(int id) const { return IsOneOf(id, _data.ReceivedRewards); }

void SpinView::Highlight(int slot, bool isOn) {
    if (!IsSlot(slot)) return;
    effs[slot]->FakeSelectEff(isOn);
    SoundManager::instance()->PlayAudio2D(EffectID::Spin);
}

void SpinView::Grey(int slot, bool isGrey) {
    if (IsSlot(slot)) showPos[slot]->SetAlpha(isGrey ? 0.5f : 1);
}

// ---- The stock

void SpinView::SetupKillTrak() {
    if (_data.RemainKillTrak == 0) killTrakHolder->SetActive(false);
    if (!_data.IsKillTrakAvailaible) return;
    killTrakHolder->SetActive(true);
    const int block = _data.IndexOfTotalSale, last = _data.LastRemainKillTrakShown;
    // Only the table index is limited; block keeps the real half day for SoldIn. After 140 hours
    // block is 11 while an 11-entry table ends at 10, so the last speed applies: 10 sales times a
    // share of 0.67 gives 6 sold.
    _data.IndexOfTotalSale = std::min(block, static_cast<int>(_data.TotalSalePer12Hour.size()) - 1);
    stock.sales = _data.TotalSalePer12Hour;
    // Must come before SoldIn, which multiplies by perSecond.
    stock.perSecond = stock.SpeedIn(_data.IndexOfTotalSale);
    const int left = _data.RemainKillTrak - stock.SoldIn(block, _data.CurrentKillTrakDayInHour);
    // Takes the lower number so that the stock does not rise between two looks: 900 left with 870
    // shown last gives 870. A negative last value means there is none to compare with.
    stock.atOpening = _data.LastRemainKillTrakShown = last < 0 ? left : std::min(left, last);
    // Count writes the label only after its first tick, so the opening number is set here.
    limitCountDown->SetText(stock.Text());
    // Count keeps one item back and so needs a stock above 0. A routine that is still running is
    // kept, as a second one would change the same counters.
    if (stock.atOpening > 0 && stock.IsWorthWatching() && !stockCount.IsRunning())
        stockCount = StartRoutine(stock.Count(limitCountDown, false));
}

}  // namespace Orvale
