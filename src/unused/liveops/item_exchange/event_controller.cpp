/*
 * Lets the player claim event rewards for collected items. EventController fills a row per entry
 * of its requirement list, EventItemController shows an entry's progress and makes the claim, and
 * EventDialog then pops up with the reward. Counts and claim marks live together in the user data,
 * so after a claim the row is simply filled again from there. ShowEvent and HideEvent also take
 * and release the sub map state.
 */
#include "unused/liveops/item_exchange/event_controller.h"

#include <algorithm>
#include <array>

#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "terms/sub_map_state.h"
#include "terms/trade_feature.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(EventItemController, iconReward, iconEventItem, progressBar, numberReward, numberEventItem,
         buttonChange, BtnChangeClick)
DESCRIBE(EventDialog, sprite, number, BtnExit)
DESCRIBE(EventItemDropController, particle)
DESCRIBE(EventController, listEventItems, numberItemsCollected, dropItemIn, iconItem, eventDialog,
         numberEventItemCollected, ShowEvent, HideEvent)

namespace {

// One container holds two kinds of values: under idEventItem the number collected, under
// vitualIDEventItem a mark that is 1 once the reward is claimed. The result is a reference, so
// writing to it changes the user data.
int& ExchangeCount(const std::string& key) { return DSystem::instance()->userData->eventItems[key]; }

engine::Ref<engine::Picture> PictureOf(eEventReward reward) {
    // Follows the order of eEventReward, whose value is the index here; at() throws for a value
    // past the ten names.
    constexpr std::array kPictures{"Icon_Gold0", "ItemAID",  "ItemGra",    "InfiBullet",  "50Dam",
                                   "DoubleCash", "NoReload", "30Firerate", "DoubleFatal", "NeverRepair"};
    return GUIManager::instance()->GetSpriteRGBA(kPictures.at(engine::Index(reward)));
}

}  // namespace

void EventItemController::UpdateValue(EventController& screen, const EventItemData& entry) {
    eventController = screen;
    data = entry;
    iconReward->SetPicture(PictureOf(entry.rewardType));
    numberReward->SetText(entry.numberReward);
    numberEventItem->SetText(entry.numberEventItem);
    const bool isClaimed = ExchangeCount(entry.vitualIDEventItem) == 1;
    // 30 collected of 20 gives 1.5: the bar is capped at 1, and the button asks the uncapped
    // share. 15 of 20 gives 0.75 and a disabled button.
    const float share =
        static_cast<float>(ExchangeCount(entry.idEventItem)) / static_cast<float>(entry.numberEventItem);
    progressBar->SetAmount(std::min(share, 1.0f));
    buttonChange->SetInteractable(share >= 1 && !isClaimed);
    if (isClaimed) buttonChange->SetText("received");
    if (screen.IconEventSprite()) iconEventItem->SetPicture(screen.IconEventSprite());
}

// The items are not used up. Only gold is still a thing of the game.
void EventItemController::BtnChangeClick() {
    // The condition reads the claim mark itself, not the button, and the action sets that mark,
    // which is what keeps a reward from being claimed twice.
    const bool isTaken =
        Trade{.allowed = [this] { return ExchangeCount(data.vitualIDEventItem) == 0; }}.Make([this] {
            ExchangeCount(data.vitualIDEventItem) = 1;
            if (data.rewardType == eEventReward::PayMoney)
                DSystem::instance()->AddPayMoney(data.numberReward, TradeFeature::EventF1F2);
        });
    if (!isTaken || !eventController) return;
    eventController->eventDialog->Show(PictureOf(data.rewardType), data.numberReward);
    UpdateValue(*eventController, data);
}

void EventDialog::Show(const engine::Ref<engine::Picture>& picture, int amount) {
    sprite->SetPicture(picture);
    number->SetText(amount);
    Object().SetActive(true);
    ScaleTo(0, 1);
}

void EventDialog::Hide() {
    // Switched off after the tween, as the shrinking would not be seen on an inactive object.
    ScaleTo(1, 0).OnEnd([this] { Object().SetActive(false); });
}

engine::Tween& EventDialog::ScaleTo(float from, float to) {
    constexpr float kSeconds = 0.2f;
    // An older tween still running would pull the scale against the new one.
    tweenScale.Kill();
    Object().SetLocalScale(engine::Vec3::One() * from);
    return tweenScale = engine::Tween::Scale(Object(), engine::Vec3::One() * to, kSeconds);
}

// ---- The screen

void EventController::ShowEvent() {
    eventDialog->Object().SetActive(false);
    if (!isActive()) return;
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_EVENT);
    int& collected = ExchangeCount(eventData->currentIdEventItem);
    // collected is a reference into the user data, so this also overwrites the stored count; 0
    // leaves the stored one standing.
    if (numberEventItemCollected != 0) collected = numberEventItemCollected;
    numberItemsCollected->SetText(collected);
    UpdateRequireList();
}

void EventController::UpdateRequireList() {
    listEventItems.Show(eventData->requireList, [this](EventItemController& row, const EventItemData& entry) {
        row.UpdateValue(*this, entry);
    });
}

void EventController::SetIconEvent(const engine::Ref<engine::Picture>& icon) {
    iconEventSprite = icon;
    iconItem->SetPicture(icon);
    // The rows take their icon from the screen while they are filled, so a new icon means filling
    // them again.
    if (isActive()) UpdateRequireList();
}

void EventController::HideEvent() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_EVENT) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void EventController::OnFrame() {
    if (isActive())
        dropItemIn->SetText(DUtil::TimeToString(eventData->endDateItemDropping.ToFileTime() -
                                                ServerConfigManager::instance()->lServerTime()));
}

}  // namespace Orvale
