#include "meta/afk/popup_afk_rewards.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_lucky_spinner_reward.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "engine/ui/layout_group.h"
#include "game/helpers/game_text.h"
#include "meta/afk/afk_icon.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(PopupAFKRewards, _btnClaim, _goNone, _goFull, _goLight, _gridRewards, _noti, _items, _itemsPerMin,
         OnClaimRewards, OnExitBtnClick)

namespace {

constexpr int kAfkMinuteText = 102315, kAfkMinutesText = 102316;
constexpr int kAfkFramesAfterBox = 30;  // frames from the last box until the money flies into the top bar
constexpr std::size_t kAfkMostLargeCells = 6;  // more rewards than this get smaller cells
constexpr float kAfkStepSeconds = 0.25f;       // the pause before each box; also how long the popup shrinks

// False while a box is shown, because its popup covers this one.
bool IsAfkPopupOnTop() {
    return PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost).Get() ==
           Popup_AFKRewardView::Live().Get();
}

}  // namespace

void PopupAFKRewards::Show() {
    View::Show();
    isLeaving = false;
    _noti->SetNotiContext<AFKRewardNotifier>();
    InitItemsPerMin();
    UpdateRewards();
}

std::string PopupAFKRewards::GetBackWarning() const {
    return std::string(isPresenting ? GUIManager::CAN_NOT_BACK : "");
}

void PopupAFKRewards::OnFrame() {
    if (engine::Time::Now() > timeupdate) UpdateRewards();
    if (isPresenting && engine::Time::Now() >= timeOfNextStep && IsAfkPopupOnTop()) PresentNext();
}

// Lists the rates, such as "1 /60 mins". In spite of the name, most of them are for more than one minute.
void PopupAFKRewards::InitItemsPerMin() {
    std::vector<const AFKRewardRecord*> listed;
    for (const AFKRewardRecord* row : ConfigManager::instance()->configAFKRewards()->records)
        if (row->show == 1) listed.push_back(row);
    _itemsPerMin.Show(listed, [](GameItemDisplay& cell, const AFKRewardRecord* row) {
        const std::string unit = DUtil::GetString(row->Mins == 1 ? kAfkMinuteText : kAfkMinutesText);
        cell.ShowItem(row->RewardType, row->Amount,
                      engine::Format("<color=White>/{0} {1}</color>", row->Mins, unit));
    });
}

void PopupAFKRewards::UpdateRewards() {
    constexpr float kSecondsBetweenUpdates = 1;
    timeupdate = engine::Time::Now() + kSecondsBetweenUpdates;
    const std::vector<GameItem> rewards = AFKRewards::GetCurrentRewards();
    _goNone->SetActive(rewards.empty());
    _goLight->SetActive(!rewards.empty());
    _btnClaim->SetInteractable(!rewards.empty());
    _goFull->SetActive(AFKRewards::ElapsedSeconds() >= AFKRewards::MAX_SECONDS_REWARD);
    _items.Show(rewards, [](GameItemDisplay& cell, const GameItem& item) {
        cell.ShowItem(item.ItemType, item.Amount);
    });
    const bool isCrowded = rewards.size() > kAfkMostLargeCells;
    _gridRewards->SetCell(isCrowded ? engine::Vec2{150, 150} : engine::Vec2{200, 200});
    _gridRewards->SetGap(isCrowded ? engine::Vec2{20, 20} : engine::Vec2{30, 30});
}

engine::Ref<GameItemDisplay> PopupAFKRewards::FindItemByType(SpinnerRewardType type) const {
    for (int index = 0; index < _items.Count(); ++index)
        if (_items[index].ItemType == type) return _items[index];
    return nullptr;
}

engine::Vec3 PopupAFKRewards::PlaceOfCell(SpinnerRewardType first, SpinnerRewardType last) const {
    for (int type = engine::Index(first); type <= engine::Index(last); ++type)
        if (const auto cell = FindItemByType(static_cast<SpinnerRewardType>(type))) return cell->Position();
    return _gridRewards->Position();
}

void PopupAFKRewards::OnClaimRewards() {
    using enum SpinnerRewardType;
    if (isPresenting || isLeaving) return;
    if (AFKIcon::Instance) AFKIcon::Instance->WriteLastDayNoti();
    AFKRewards::Receipt receipt = AFKRewards::Claim();
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    // PresentNext shows the money after the boxes.
    if (receipt.cash > 0) notices.AddCash(receipt.cash, PlaceOfCell(Cash1, CashJackpot), /*pending=*/false);
    if (receipt.gold > 0) notices.AddGold(receipt.gold, PlaceOfCell(Gold1, GoldJackpot), /*pending=*/false);
    unseen = std::move(receipt.openings);
    framesBeforeNotice = unseen.empty() ? 0 : kAfkFramesAfterBox;
    isPresenting = true;
    timeOfNextStep = engine::Time::Now() + kAfkStepSeconds;
    UpdateRewards();
}

// Each call shows the next box. After the last box, this function is called in every frame, and shows the
// money when `framesBeforeNotice` frames have passed.
void PopupAFKRewards::PresentNext() {
    if (!unseen.empty()) {
        const AFKRewards::Opening opening = std::move(unseen.front());
        unseen.erase(unseen.begin());
        timeOfNextStep = engine::Time::Now() + kAfkStepSeconds;
        opening.Show();
    } else if (framesBeforeNotice > 0) {
        --framesBeforeNotice;
    } else {
        isPresenting = false;
        RewardReceivedManager::instance()->ShowReward();
    }
}

// The panel shrinks into the icon from which it was opened. Then it goes back to its place for the next time.
void PopupAFKRewards::OnExitBtnClick() {
    if (isPresenting || isLeaving) return;
    isLeaving = true;
    const engine::Vec3 home = panel->LocalPosition();
    engine::Tween::Move(*panel, FromIcon.value_or(panel->Position()), kAfkStepSeconds);
    engine::Tween::Scale(*panel, /*scale=*/{}, kAfkStepSeconds).OnEnd([this, home] {
        panel->SetLocalPosition(home);
        if (IsAfkPopupOnTop()) GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    });
}

}  // namespace Orvale
