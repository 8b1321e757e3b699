#include "ui/reward_received_manager.h"

#include <utility>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "effects/text_change_eff.h"
#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_energy_view.h"
#include "shop/payment_controller.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/top_persistent_hud.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(RewardReceivedManager)

namespace {

constexpr float kSecondsToGain = 0.8f;   // until the icons have nearly reached the top bar
constexpr float kNoticeSeconds = 1.8f;   // how long the amount then floats there
constexpr float kEnergyTextSeconds = 2;  // the same for energy

// Lets the next floating amount appear at this counter of the top bar.
void FloatGainAt(const engine::Ref<engine::SceneObject>& counter) {
    TextChangeEff::Slots().isShowAtPos = true;
    if (counter) TextChangeEff::Slots().posShow = counter->LocalPosition();
}

bool IsGunName(std::string_view picName) {
    return ConfigManager::instance()->configItem()->GetConfigByName(picName) != nullptr;
}

}  // namespace

void RewardReceivedManager::AddCash(std::int64_t amount, engine::Vec3 from, bool pending) {
    cashAmount = amount;
    cashPosition = from;
    waitingToShow |= pending;
}

void RewardReceivedManager::AddGold(std::int64_t amount, engine::Vec3 from, bool pending) {
    goldAmount = amount;
    goldPosition = from;
    waitingToShow |= pending;
}

void RewardReceivedManager::AddEnergy(int amount, engine::Vec3 from, bool pending) {
    energyAmount = amount;
    energyPosition = from;
    waitingToShow |= pending;
}

void RewardReceivedManager::ShowLastPurchaseReward(engine::Vec3 cashFrom, engine::Vec3 goldFrom) {
    for (const PurchaseRewardResult& reward : PaymentController::LastRewardResult()) {
        if (reward.Type == PurchaseRewardType::Cash) AddCash(reward.Value, cashFrom, /*pending=*/false);
        if (reward.Type == PurchaseRewardType::Gold) AddGold(reward.Value, goldFrom, /*pending=*/false);
        if (reward.Type == PurchaseRewardType::Weapon) AddWeapon(reward.Id);
        if (reward.Type == PurchaseRewardType::WeaponSkin) AddWeaponSkin(reward.Id);
    }
    ShowReward();
}

// Guns and skins are presented first. When their screen has closed, cash, gold and energy fly into the top
// bar.
void RewardReceivedManager::OnLateFrame() {
    // Usually the screen resets `IsShowing` when it hides. But it may also have been destroyed.
    if (IsShowing && !Screen_ReceiveWeaponView::Live()) IsShowing = false;
    ShowBalancesWithoutRewards();
    if (!MayGoOn() || GUIManager::instance()->IsCurrentView<Popup_UnlockCardView>()) return;
    if (!WeaponIds.empty() || !WeaponSkinIds.empty()) {
        // A single gun is presented alone, and a skin that came with it waits for the next time.
        const bool areSeveral = WeaponIds.size() > 1 || WeaponSkinIds.size() > 1;
        return PresentWeapons(/*withSkins=*/areSeveral || WeaponIds.empty());
    }
    // The player is opening a box of cards.
    if (GUIManager::instance()->IsCurrentView<Popup_BoxGachaView>()) return;
    if (QZ2TutorialController::IsRunning()) return DropCurrencies();

    // The icons fly when this line has been reached in DELAY_FRAME frames without a gap.
    const std::int64_t frame = engine::Time::Frame();
    const bool hasGap = lastCountedFrame != frame - 1;
    lastCountedFrame = frame;
    if (hasGap) delayFrameCounter = 0;
    if (delayFrameCounter < DELAY_FRAME) {
        ++delayFrameCounter;
        return;
    }
    delayFrameCounter = 0;
    waitingToShow = false;
    FlyCurrencies();
}

// The rewards have been added to the player's money already. The top bar leaves them out until they fly in.
void RewardReceivedManager::ShowBalancesWithoutRewards() const {
    const auto& bar = TopPersistentHUD::Instance();
    if (!bar) return;
    if (cashAmount > 0) bar->SetFakeCash(DSystem::instance()->gameMoney() - cashAmount);
    if (goldAmount > 0) bar->SetFakeGold(DSystem::instance()->payMoney() - goldAmount);
    if (energyAmount > 0) bar->SetFakeEnergy(EventShortTimeEnergyView::CurEnergy() - energyAmount);
}

bool RewardReceivedManager::MayGoOn() const {
    if (!DSystem::instance()) return false;
    const GameState state = DSystem::instance()->gameCurState;
    // In a battle, rewards are only shown during the main tutorial, and then even without ShowReward.
    if (state == GameState::GAME_STATE_ACTION_PHRASE) return QZ2TutorialController::IsRunning();
    return state == GameState::GAME_STATE_MAP && waitingToShow && !IsShowing;
}

// Opens the screen that shows new guns and skins, and marks them as new in the gun shop: a red dot leads to
// each entry of the two "visit status" lists that is 0. The second list is for skins of guns that the player
// doesn't have yet.
void RewardReceivedManager::PresentWeapons(bool withSkins) {
    DSystem& game = *DSystem::instance();
    DataNetworkTransfer::UserData& user = *game.userData;
    std::vector<std::pair<std::string, int>> weaponInfos;  // each gun's name, and a skin (0: the gun itself)
    for (const std::string& gun : std::exchange(WeaponIds, {})) {
        if (!IsGunName(gun)) {
            engine::log::Warning("A received gun is unknown: " + gun);
            continue;
        }
        weaponInfos.emplace_back(gun, 0);
        // A gun that comes during the main tutorial counts as seen, and gets no red dot.
        user.GunAcquiredVisitStatus()[gun] = QZ2TutorialController::IsRunning();  // 1: seen, 0: new
    }
    std::vector<std::string> skins;
    if (withSkins) skins = std::exchange(WeaponSkinIds, {});
    for (const std::string& skin : skins) {
        const auto parts = engine::Split(skin, "_");
        const auto index = parts.size() > 1 ? engine::ParseInt(parts[1]) : std::nullopt;
        if (!index || *index < 0 || !IsGunName(parts[0])) {
            engine::log::Warning("A received skin has a malformed id: " + skin);
            continue;
        }
        weaponInfos.emplace_back(parts[0], *index);
        if (game.CheckHaveGun(game.GetGunID(parts[0]))) {
            user.GunAcquiredVisitStatus()[skin] = 0;
        } else {
            user.GunAcquiredSecondaryVisitStatus()[skin] = 0;
            user.GunAcquiredSecondaryVisitStatus()[parts[0]] = 0;
        }
    }
    if (weaponInfos.empty()) return;
    game.isGameResourceChanged = true;
    game.SaveGame();
    GUIManager::UIState()->PopupReceiveWeaponData = {.WeaponInfos = std::move(weaponInfos), .ShowAnim = true};
    IsShowing = true;
    GUIManager& gui = *GUIManager::instance();
    const bool hasRun = engine::Contain(this, [&] { gui.ShowView<Screen_ReceiveWeaponView>(); });
    if (hasRun && gui.IsLastestView(Screen_ReceiveWeaponView::DescribedType())) return;
    engine::log::Warning("The screen for received guns did not open");
    IsShowing = false;  // no icon of the map could be introduced as long as this is true
}

// During the main tutorial nothing flies: the top bar shows the new balances at once.
void RewardReceivedManager::DropCurrencies() {
    waitingToShow = false;
    cashAmount = goldAmount = 0;
    energyAmount = delayFrameCounter = 0;
    if (const auto& bar = TopPersistentHUD::Instance()) {
        bar->UpdateGoldAndCash();
        bar->SetFakeEnergy(TopPersistentHUD::kTrueEnergy);
    }
}

bool RewardReceivedManager::IsMoneyArriving() const {
    return (waitingToShow && MayGoOn()) || engine::Time::UnscaledNow() < endOfArrival;
}

// Lets the icons fly. When they arrive, this writes each amount into a slot of TextChangeEff and raises the
// event that lets the amount float up.
void RewardReceivedManager::FlyCurrencies() {
    const auto& bar = TopPersistentHUD::Instance();
    if (!bar) return;
    if (cashAmount > 0 || goldAmount > 0 || energyAmount > 0)
        endOfArrival = engine::Time::UnscaledNow() + kSecondsToGain + kNoticeSeconds;
    const GUIManager& gui = *GUIManager::instance();
    const auto onArrival = [this](std::function<void()> action) {  // runs `action` when the icons arrive
        engine::Tween::Wait(*this, kSecondsToGain).OnEnd(std::move(action));
    };
    if (const std::int64_t cash = std::exchange(cashAmount, 0); cash > 0) {
        bar->ShowCashEffect(cashPosition.XY(), cash, gui.GetSpriteRGBA("Icon_Money0"));
        onArrival([this, cash, counter = bar->CashPos] {
            TextChangeEff::Slots().gamemoney = cash;
            FloatGainAt(counter);
            GamemoneyChange();
        });
    }
    if (const std::int64_t gold = std::exchange(goldAmount, 0); gold > 0) {
        // Cash looks different in the Outbreak, an event with money of its own. Gold is the same everywhere.
        bar->ShowGoldEffect(goldPosition.XY(), gold, gui.GetSpriteRGBA("Icon_Gold0", /*checkEvent=*/false));
        onArrival([this, gold, counter = bar->GoldPos] {
            TextChangeEff::Slots().paymoney = gold;
            FloatGainAt(counter);
            PaymoneyChange();
        });
    }
    if (const int energy = std::exchange(energyAmount, 0); energy > 0) {
        bar->ShowEnergyEffect(energyPosition.XY(), energy, gui.GetSpriteBase("Icon_Energy"));
        onArrival([this, energy, counter = bar->EnergyPos] {
            TextChangeEff::Slots().energy = energy;
            FloatGainAt(counter);
            EnergyChange(kEnergyTextSeconds);
        });
    }
}

}  // namespace Orvale
