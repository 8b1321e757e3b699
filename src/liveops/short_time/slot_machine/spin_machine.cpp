#include "liveops/short_time/slot_machine/spin_machine.h"

#include <algorithm>

#include "config/config_manager.h"
#include "engine/core/error.h"
#include "engine/core/random.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "meta/boxes/owed_prizes.h"

namespace Orvale {

namespace {

constexpr int kPremiumBox = 5, kUltraBox = 7;  // ids of card boxes

const ConfigESTSpinMachineLevel& MachineLevels() {
    return *ConfigManager::instance()->ConfigESTSpinMachineLevel();
}
// The number of the level. SpinMachine::Level returns the level's row in the table.
int& MachineLevel() { return DSystem::instance()->userData->EST_spinMachineLevel; }

}  // namespace

const SpinMachineLevelRecord& SpinMachine::Level() {
    const auto* level = MachineLevels().GetConfigByMachineLevel(MachineLevel());
    if (!level) throw engine::Error("the slot machine has no level " + std::to_string(MachineLevel()));
    return *level;
}

int SpinMachine::MaxLevel() { return MachineLevels().MaxLevel; }
bool SpinMachine::IsAtTop() { return MachineLevel() >= MaxLevel(); }
int SpinMachine::SlotCount() { return MachineLevels().GetConfigByMachineLevel(MaxLevel())->Slot; }

// The machine begins at level 0. For slots that are open from the beginning, this returns 1 and not 0. Nobody
// sees that, because only locked slots show their level.
int SpinMachine::RequiredLevel(int slot) {
    int level = 1;
    while (level < MaxLevel() && MachineLevels().GetConfigByMachineLevel(level)->Slot <= slot) ++level;
    return level;
}

const std::vector<SpinMachine::Pattern*>& SpinMachine::Patterns() {
    const auto* patterns =
        ConfigManager::instance()->ConfigESTSpinMachineRewardPattern()->GetConfigByMachineSlot(Level().Slot);
    if (!patterns) throw engine::Error("the slot machine has no patterns for its slots");
    return *patterns;
}

// A pattern with twice the rate comes twice as often.
const SpinMachine::Pattern& SpinMachine::Draw() {
    float total = 0, sum = 0;
    for (const Pattern* pattern : Patterns()) total += pattern->Rate;
    const float drawn = engine::Random::Range(0.0f, total);
    for (const Pattern* pattern : Patterns()) {
        sum += pattern->Rate;
        if (sum >= drawn) return *pattern;
    }
    return *Patterns().back();  // because of rounding, `sum` can end just below `drawn`
}

// The first slots show the symbol of the reward. Each of the other slots shows a different symbol, so that
// they don't look like a second win.
std::vector<SpinMachine::Type> SpinMachine::Stops(const Pattern& pattern) {
    const auto slots = static_cast<std::size_t>(Level().Slot);
    std::vector<Type> stops(std::min(pattern.RewardPattern.size(), slots), pattern.RewardType);
    std::vector<Type> others;
    for (int type = 0; type < static_cast<int>(Type::Count); ++type)
        if (Type{type} != pattern.RewardType) others.push_back(Type{type});
    while (stops.size() < slots) {
        const auto drawn = others.begin() + engine::Random::Range(0, static_cast<int>(others.size()));
        stops.push_back(*drawn);
        others.erase(drawn);
    }
    return stops;
}

int SpinMachine::Amount(Type type, float patternFactor) {
    const auto* base = ConfigManager::instance()->ConfigESTSpinMachineRewardBase()->GetDefaultConfig();
    return engine::RoundToInt(static_cast<float>(base->Amounts.at(type)) * patternFactor *
                              Level().RewardFactor);
}

Prize SpinMachine::PrizeOf(const Pattern& pattern) {
    Prize prize{.amount = Amount(pattern.RewardType, pattern.RewardFactor),
                .location = BoxEarnLocation::SPINMACHINE,
                .reason = TradeFeature::SpinMachine};
    switch (pattern.RewardType) {
        case Type::Cash:
            prize.kind = Prize::Kind::Cash;
            break;
        case Type::Gold:
            prize.kind = Prize::Kind::Gold;
            break;
        case Type::PremiumBox:
        case Type::UltraBox:
            prize.kind = Prize::Kind::Box;
            prize.id = pattern.RewardType == Type::PremiumBox ? kPremiumBox : kUltraBox;
            break;
        default:
            prize.kind = Prize::Kind::Cards;
            // The id of cards is their rarity. The types of cards are in the same order.
            prize.id = static_cast<int>(pattern.RewardType) - static_cast<int>(Type::CardCommon);
    }
    return prize;
}

bool SpinMachine::Pay(const Pattern& pattern, engine::Vec3 from) {
    const int cost = Level().SpinCost;
    DSystem& game = *DSystem::instance();
    return Trade{.allowed = [&] { return game.userData->EST_coin >= cost; }}.Make([&] {
        constexpr bool kHidesNumber = true;  // SpinMachineView has shown the price when the spin began
        game.AddESTCoin(-cost, kHidesNumber, TradeFeature::SpinMachine);
        OwedPrizes::Give(PrizeOf(pattern), from);
    });
}

bool SpinMachine::LevelUp() {
    const int cost = Level().LevelUpCost;
    DSystem& game = *DSystem::instance();
    return Trade{.allowed = [&] { return !IsAtTop() && game.userData->EST_currentToken >= cost; }}.Make([&] {
        ++MachineLevel();
        game.AddESTToken(-cost, /*hidesNumber=*/false, TradeFeature::SpinMachine);
    });
}

}  // namespace Orvale
