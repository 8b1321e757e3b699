// The piggy bank collects gold while the player plays missions of the campaign, step by step. He gets the
// gold when he buys the piggy bank. After each purchase a larger piggy bank follows (`piggyBank_PigLevel`).
#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "shop/payment_controller.h"
#include "shop/promotions/promotion_system.h"

namespace Orvale {

namespace {

DataNetworkTransfer::UserData& PiggyOwner() { return *DSystem::instance()->userData; }

const ConfigPiggyBankInfo& PiggyLevels() { return *ConfigManager::instance()->configPiggyBankInfo(); }

void SetPigLevel(int level) {
    // After the last level, the same piggy bank comes again.
    PiggyOwner().piggyBank_PigLevel = std::min(level, PiggyLevels().count());
    DSystem::instance()->SaveGameLocal();
}

std::int64_t TicksAfter(std::int64_t seconds) {  // the time when so many seconds have passed from now
    return engine::WallClock::Now().Ticks() + seconds * engine::TimeSpan::kSecond;
}

}  // namespace

// Always true, as no version is negative.
bool PromotionSystem::UnlockPiggyBank() const { return PiggyOwner().newUserVersion >= 0; }

bool PromotionSystem::HasPiggyBankPack() {
    return UnlockPiggyBank() && std::ranges::any_of(Dic_PromoPacksUnlocked(), [](const auto& pack) {
               return ConfigManager::instance()->configPromotionPacks()->GetConfigPromoPigguBankBySku(
                   pack.first);
           });
}

// Nothing uses this function. It compares the step with the number of entries in `ShowingSteps`, which is 3,
// so it returns true before the piggy bank is full.
bool PromotionSystem::IsPiggyBankFull() const {
    return PiggyOwner().piggyBank_CurStep >= std::ssize(PiggyLevels().OfPlayer().ShowingSteps);
}

bool PromotionSystem::IsPiggyOfThisLevel(std::string_view sku) {
    const ConfigPiggyBankRecord* level = PiggyLevels().GetPiggyBankInfoBySku(sku);
    return level && level->PigLevel == PiggyOwner().piggyBank_PigLevel;
}

void PromotionSystem::SetPiggyBankCountDown() {
    // The `ExpirationTime` of a level is a number of seconds, but that of the player is a date in ticks.
    PiggyOwner().piggyBank_ExpirationTime = TicksAfter(PiggyLevels().OfPlayer().ExpirationTime);
    DSystem::instance()->SaveGameLocal();
}

void PromotionSystem::PurchasePiggyBank(const std::function<void()>& onBought) {
    constexpr float kIgnoredPrice = 0;  // the store knows the price
    PaymentController::purchaseItemClick(PiggyLevels().OfPlayer().Sku, kIgnoredPrice, onBought);
}

void PromotionSystem::OnPurchasePiggyBankComplete() {
    SetPigLevel(PiggyOwner().piggyBank_PigLevel + 1);
    ResetPiggyBank_Progress();
}

void PromotionSystem::ResetPiggyBank_Progress() {
    PiggyOwner().piggyBank_CurStep = 1;
    PiggyOwner().piggyBank_ExpirationTime = 0;                  // no end until the piggy bank is full
    PiggyOwner().piggyBank_ResetPacingMissionWhenFull = false;  // only saved; nothing reads this flag
    DSystem::instance()->SaveGameLocal();
}

// ---- For developers

void PromotionSystem::CheatResetAll_PiggyBank() {
    PiggyOwner().piggyBank_PigLevel = 1;
    ResetPiggyBank_Progress();
}

// Sets the level, in spite of the name.
void PromotionSystem::Cheat_PiggyBankAddLevel(int level) { SetPigLevel(level); }

void PromotionSystem::Cheat_PiggyBankStep(int step) {
    PiggyOwner().piggyBank_CurStep = step;
    DSystem::instance()->SaveGameLocal();
}

void PromotionSystem::Cheat_PiggyBankLastChance(std::int64_t seconds) {
    PiggyOwner().piggyBank_CurStep = PiggyLevels().OfPlayer().ShowingSteps.back();
    PiggyOwner().piggyBank_ExpirationTime = TicksAfter(seconds);
    DSystem::instance()->SaveGameLocal();
}

}  // namespace Orvale
