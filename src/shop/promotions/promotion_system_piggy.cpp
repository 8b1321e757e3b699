// The piggy bank: how full it is, and its offer. It fills with main missions; a purchase opens it.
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
    PiggyOwner().piggyBank_PigLevel = std::min(level, PiggyLevels().count());
    DSystem::instance()->SaveGameLocal();
}

std::int64_t TicksIn(std::int64_t seconds) {
    return engine::WallClock::Now().Ticks() + seconds * engine::TimeSpan::kSecond;
}

}  // namespace

bool PromotionSystem::UnlockPiggyBank() const { return PiggyOwner().newUserVersion >= 0; }

bool PromotionSystem::HasPiggyBankPack() {
    return UnlockPiggyBank() && std::ranges::any_of(Dic_PromoPacksUnlocked(), [](const auto& pack) {
               return ConfigManager::instance()->configPromotionPacks()->GetConfigPromoPigguBankBySku(
                   pack.first);
           });
}

bool PromotionSystem::IsPiggyBankFull() const {
    return PiggyOwner().piggyBank_CurStep >= std::ssize(PiggyLevels().OfPlayer().ShowingSteps);
}

bool PromotionSystem::IsPiggyOfThisLevel(std::string_view sku) {
    const ConfigPiggyBankRecord* level = PiggyLevels().GetPiggyBankInfoBySku(sku);
    return level && level->PigLevel == PiggyOwner().piggyBank_PigLevel;
}

void PromotionSystem::SetPiggyBankCountDown() {
    PiggyOwner().piggyBank_ExpirationTime = TicksIn(PiggyLevels().OfPlayer().ExpirationTime);
    DSystem::instance()->SaveGameLocal();
}

void PromotionSystem::PurchasePiggyBank(const std::function<void()>& onBought) {
    PaymentController::purchaseItemClick(PiggyLevels().OfPlayer().Sku, 0, onBought);
}

void PromotionSystem::OnPurchasePiggyBankComplete() {
    SetPigLevel(PiggyOwner().piggyBank_PigLevel + 1);
    ResetPiggyBank_Progress();
}

void PromotionSystem::ResetPiggyBank_Progress() {
    PiggyOwner().piggyBank_CurStep = 1;
    PiggyOwner().piggyBank_ExpirationTime = 0;
    PiggyOwner().piggyBank_ResetPacingMissionWhenFull = false;
    DSystem::instance()->SaveGameLocal();
}

// ---- For developers

void PromotionSystem::CheatResetAll_PiggyBank() {
    PiggyOwner().piggyBank_PigLevel = 1;
    ResetPiggyBank_Progress();
}

void PromotionSystem::Cheat_PiggyBankAddLevel(int level) { SetPigLevel(level); }

void PromotionSystem::Cheat_PiggyBankStep(int step) {
    PiggyOwner().piggyBank_CurStep = step;
    DSystem::instance()->SaveGameLocal();
}

void PromotionSystem::Cheat_PiggyBankLastChance(std::int64_t seconds) {
    PiggyOwner().piggyBank_CurStep = PiggyLevels().OfPlayer().ShowingSteps.back();
    PiggyOwner().piggyBank_ExpirationTime = TicksIn(seconds);
    DSystem::instance()->SaveGameLocal();
}

}  // namespace Orvale
