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

constexpr float kSecondsToGain = 0.8f;  // the icons are about to land
constexpr float kEnergyTextSeconds = 2, kNoticeSeconds = 1.8f;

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
        if (reward.Type == PurchaseRewardType::Cash) AddCash(reward.Value, cashFrom, false);
        if (reward.Type == PurchaseRewardType::Gold) AddGold(reward.Value, goldFrom, false);
        if (reward.Type == PurchaseRewardType::Weapon) AddWeapon(reward.Id);
        if (reward.Type == PurchaseRewardType::WeaponSkin) AddWeaponSkin(reward.Id);
    }
    ShowReward();
}

void RewardReceivedManager::OnLateFrame() {
    if (IsShowing && !Screen_ReceiveWeaponView::Live()) IsShowing = false;  // it went without hiding
    ShowBalancesWithoutRewards();
    if (!MayGoOn() || GUIManager::instance()->IsCurrentView<Popup_UnlockCardView>()) return;
    if (!WeaponIds.empty() || !WeaponSkinIds.empty()) {
        const bool areSeveral = WeaponIds.size() > 1 || WeaponSkinIds.size() > 1;
        return PresentWeapons(areSeveral || WeaponIds.empty());
    }
    if (GUIManager::instance()->IsCurrentView<Popup_BoxGachaView>()) return;
    if (QZ2TutorialController::IsRunning()) return DropCurrencies();

    // Only frames that follow each other count.
    const std::int64_t frame = engine::Time::Frame();
    if (std::exchange(lastCountedFrame, frame) != frame - 1) delayFrameCounter = 0;
    if (delayFrameCounter++ < DELAY_FRAME) return;
    delayFrameCounter = 0;
    waitingToShow = false;
    FlyCurrencies();
}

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
    if (state == GameState::GAME_STATE_ACTION_PHRASE) return QZ2TutorialController::IsRunning();
    return state == GameState::GAME_STATE_MAP && waitingToShow && !IsShowing;
}

void RewardReceivedManager::PresentWeapons(bool withSkins) {
    DSystem& game = *DSystem::instance();
    DataNetworkTransfer::UserData& user = *game.userData;
    std::vector<std::pair<std::string, int>> weaponInfos;
    for (const std::string& gun : std::exchange(WeaponIds, {})) {
        if (!IsGunName(gun)) {
            engine::log::Warning("A received gun is unknown: " + gun);
            continue;
        }
        weaponInfos.emplace_back(gun, 0);
        user.GunAcquiredVisitStatus()[gun] = QZ2TutorialController::IsRunning();
    }
    for (const std::string& skin :
         withSkins ? std::exchange(WeaponSkinIds, {}) : std::vector<std::string>()) {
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
    GUIManager::UIState()->PopupReceiveWeaponData = {std::move(weaponInfos), true};
    IsShowing = true;
    GUIManager& gui = *GUIManager::instance();
    const bool hasRun = engine::Contain(this, [&] { gui.ShowView<Screen_ReceiveWeaponView>(); });
    if (hasRun && gui.IsLastestView(Screen_ReceiveWeaponView::DescribedType())) return;
    engine::log::Warning("The screen for received guns did not open");
    IsShowing = false;  // every introduction waits for this
}

void RewardReceivedManager::DropCurrencies() {
    waitingToShow = false;
    cashAmount = goldAmount = energyAmount = delayFrameCounter = 0;
    if (const auto& bar = TopPersistentHUD::Instance()) {
        bar->UpdateGoldAndCash();
        bar->SetFakeEnergy(-1);
    }
}

bool RewardReceivedManager::IsMoneyArriving() const {
    return (waitingToShow && MayGoOn()) || engine::Time::UnscaledNow() < endOfArrival;
}

void RewardReceivedManager::FlyCurrencies() {
    const auto& bar = TopPersistentHUD::Instance();
    if (!bar) return;
    if (cashAmount > 0 || goldAmount > 0 || energyAmount > 0)
        endOfArrival = engine::Time::UnscaledNow() + kSecondsToGain + kNoticeSeconds;
    const GUIManager& gui = *GUIManager::instance();
    const auto onArrival = [this](std::function<void()> action) {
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
        bar->ShowGoldEffect(goldPosition.XY(), gold, gui.GetSpriteRGBA("Icon_Gold0", false));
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
