/*
 * Draws the reward of a paid spin by weight and publishes everything the view needs. Dispatch
 * receives the view's actions; UpdateData copies the members into _spinData, then into the shared
 * State(), and has the view render. A purchase passes through a question box to DoPurchase, which
 * stores the drawn reward before the view starts its run. InitGroupWeight has to run after config
 * is set and before a draw, because the draw looks weights up with at().
 */
#include "unused/meta/spinner/spin_sub_store.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/helpers/game_text.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/host/older_gui_manager.h"
#include "unused/config/tables/rewards/config_mystery_reward.h"
#include "unused/meta/spinner/kill_trak_stock.h"
#include "unused/meta/spinner/spin_view.h"

namespace Orvale {

using namespace engine;

namespace {

// 10000 is also the sum of KillTrakStock::kSales.
constexpr StoredInt kLastKillTrakShown{{SpinSubStore::LastRemainKillTrakShownKey, Space::Normal}, 10000};
constexpr int kMysteryGunSkin = 10;
PerRun<SpinViewData> spinState;

}  // namespace

SpinViewData& SpinSubStore::State() { return *spinState; }

SpinSubStore::SpinSubStore(Ref<SpinView> view) : _spinView(std::move(view)) {
    // Replaces whatever an earlier store left in the shared state. The event's fields are filled
    // in later and get there with the next UpdateData.
    State() = _spinData;
    GameDirector::Events().AddEventHandler<&SpinSubStore::Dispatch>(this);
}

// The handler holds a plain pointer to this store, so it must be removed before the store is gone.
SpinSubStore::~SpinSubStore() { GameDirector::Events().RemoveEventHandler<&SpinSubStore::Dispatch>(this); }

void SpinSubStore::Dispatch(const SpinActionEvent& action) {
    if (action.UIActionType == SpinAction::Purchase) Purchase();
    if (action.UIActionType == SpinAction::Reset && _spinView) _spinView->PreRender();
    // Runs after any action, even one without a branch above, so the view is drawn again each
    // time.
    UpdateData();
}

void SpinSubStore::UpdateData() {
    _spinData.Config = config;
    _spinData.ReceivedRewards = ReceivedRewards;
    // Counts SSR rewards that are still held back too, so it can be higher than the size of
    // GetAvailableListRewards.
    _spinData.AvailableRewardNum = static_cast<int>(
        std::ranges::count_if(Rows(), [this](Reward reward) { return !IsReceived(reward); }));
    _spinData.HighestRewardNotReceive = FindHighestNotReceivedReward();
    _spinData.PricesList = pricesList;
    _spinData.LastRemainKillTrakShown = LastRemainKillTrakShown();
    State() = _spinData;
    if (_spinView) _spinView->Render();
}

// ---- The draw

std::vector<SpinSubStore::Reward> SpinSubStore::Rows() const {
    return config ? std::vector<Reward>(config->records.begin(), config->records.end())
                  : std::vector<Reward>();
}

bool SpinSubStore::IsReceived(Reward reward) const { return IsOneOf(reward->id, ReceivedRewards); }
bool SpinSubStore::IsBigReward(Reward reward) {
    return reward && reward->rarity == DDefine::MYSTERY_SSR_RARITY;
}

void SpinSubStore::InitGroupWeight() {
    for (const Reward reward : Rows()) idTotalWeight[reward->id] = reward->typeWeight * reward->weight;
}

std::vector<SpinSubStore::Reward> SpinSubStore::GetAvailableListRewards() const {
    std::vector<Reward> rewards = Rows();
    // An SSR reward stays out until two rewards have been received. If nothing else is left before
    // that, the list is empty and Purchase asks nothing.
    std::erase_if(rewards, [this](Reward reward) {
        return IsReceived(reward) ||
               (IsBigReward(reward) && std::ssize(ReceivedRewards) < kMinSSRRewardAvailable);
    });
    return rewards;
}

int SpinSubStore::GetTypeWeightBonus(const std::string& rarity) const {
    int freed = 0, left = 0;
    for (const Reward reward : Rows())
        if (reward->rarity == rarity) IsReceived(reward) ? freed += idTotalWeight.at(reward->id) : ++left;
    // Received weight is shared evenly within its rarity. With weights 30, 20 and 10 and the 30
    // received, the other two gain 15 each and weigh 35 and 25, still 60 together. The division
    // drops any remainder, and a rarity with nothing left gets 0 instead of a division by zero.
    return left > 0 ? freed / left : 0;
}

int SpinSubStore::GenerateRewardID() const {
    const std::vector<Reward> rewards = GetAvailableListRewards();
    // A single candidate is returned without a draw, so it can be won even with a weight of 0.
    if (rewards.size() == 1) return rewards.front()->id;
    std::vector<int> totals;
    int total = 0;
    for (const Reward reward : rewards)
        totals.push_back(total += GetTypeWeightBonus(reward->rarity) + idTotalWeight.at(reward->id));
    // The totals are running sums, and the first one above the drawn number wins. Weights 35 and
    // 25 give totals 35 and 60: a draw of 34 picks the first reward, 35 the second. An empty list
    // has a total of 0 and gives -1.
    return total < 1
               ? -1
               : rewards[std::ranges::upper_bound(totals, Random::Range(0, total)) - totals.begin()]->id;
}

SpinSubStore::Reward SpinSubStore::FindHighestNotReceivedReward() const {
    const std::vector<Reward> rewards = Rows();
    Reward highest = rewards.empty() ? nullptr : rewards.back();
    for (const Reward reward : rewards)
        if (reward->price > highest->price && !IsReceived(reward)) highest = reward;
    return highest;
}

// ---- Paying

void SpinSubStore::InitPrices() {
    pricesList.clear();
    for (const Reward reward : Rows()) pricesList.push_back(reward->price);
    // Sorted from low to high, so a position in this list no longer matches a row of the table.
    std::ranges::sort(pricesList);
    _spinData.CurrentPrice.clear();
    _spinData.CanPurchase = false;
}

void SpinSubStore::Purchase() {
    if (GetAvailableListRewards().empty()) return;
    _spinData.CurrentPrice.clear();
    // The callback keeps a pointer to this store, which has to be alive when the player answers.
    DMessageBox::instance()->Ask(DUtil::GetString(SharedText::kAreYouSure), DUtil::ParseString(5745, price),
                                 [this] { DoPurchase(); });
}

void SpinSubStore::DoPurchase() {
    // The order matters: SpenDiamond publishes the drawn reward, and the view's run ends on it.
    if (SpenDiamond() && _spinView) _spinView->Spin();
}

bool SpinSubStore::SpenDiamond() {
    const int id = GenerateRewardID();
    // A missing config has no rows and so gives id -1, which keeps config from being dereferenced
    // here.
    const Reward reward =
        id == -1 || !DSystem::instance()->isSpentGoldSuccess ? nullptr : config->GetConfigById(id);
    if (!reward) return false;
    _spinData.RewardGeneratedIndex = id;
    _spinData.RewardRecord = reward;
    UpdateData();
    return true;
}

// ---- The limited gun

int SpinSubStore::LastRemainKillTrakShown() { return kLastKillTrakShown.Get(); }

void SpinSubStore::SetLastRemainKillTrakShown(int count) {
    // A negative count is ignored and the stored one stays.
    if (count >= 0) kLastKillTrakShown.Set(count);
}

void SpinSubStore::InitKillTrakData(const DateTime& start) {
    _spinData.StartDate = start;
    _spinData.TotalSalePer12Hour = KillTrakStock().sales;
    _spinData.CurrentKillTrakDayInHour = KillTrakStock::HoursSince(start);
    // Whole half days: 30 hours give index 2. It can run past the end of the sales table, so
    // SpinView::SetupKillTrak limits it before looking up a speed.
    _spinData.IndexOfTotalSale = _spinData.CurrentKillTrakDayInHour / 12;
}

void SpinSubStore::CheckKillTrakLogic(const std::optional<DateTime>& startOfEventWithOne) {
    // Without a date only the flag below changes, and the figures of an earlier start stay.
    if (startOfEventWithOne) InitKillTrakData(*startOfEventWithOne);
    _spinData.IsHaveKillTrak = startOfEventWithOne.has_value();
}

// ---- Messages

void SpinSubStore::ShowInfo() {
    DMessageBox::instance()->ShowNotice(DUtil::GetString(5743), DUtil::GetString(5744));
}

std::vector<GiftRewardData> SpinSubStore::PrepairGift(const ConfigMysteryRewardRecord& reward) const {
    // The reward's type must have an entry in MapMysteryRewardType, because at() throws for one
    // that is missing.
    return {{MapMysteryRewardType.at(reward.type), reward.num, reward.subId, reward.picName}};
}

void SpinSubStore::ShowMessageReceivedReward(const ConfigMysteryRewardRecord& reward) {
    // The gifts are built now and moved into the callback, so it does not need the store 1.5
    // seconds later. The reward is held by reference and must still exist then.
    Timer::After(
        1.5f, [&reward, gifts = PrepairGift(reward)] { TellOfReward(reward, gifts); },
        DSystem::instance().Get());
}

void SpinSubStore::TellOfReward(const ConfigMysteryRewardRecord& reward,
                                const std::vector<GiftRewardData>& gifts) {
    // -1 stands for no gun; confirming then only hides the box.
    const int gun = reward.type == kMysteryGunSkin ? DSystem::instance()->GetGunID(reward.picName) : -1;
    const auto confirm = [gun] {
        DMessageBox::instance()->Hide();
        if (gun != -1) GuiManager::instance()->ShowWeaponShop(gun, false);
    };
    DMessageBox::instance()->ShowMultiRewards("CONGRATULATION!", DUtil::GetString(5610), confirm, gifts);
}

}  // namespace Orvale
