#include "game/d_system.h"

#include <algorithm>
#include <iterator>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "core/event_manager.h"
#include "engine/core/per_run.h"
#include "engine/data/wall_clock.h"
#include "game/misssion_info.h"
#include "game/user_data.h"
#include "terms/zombie_model.h"

namespace Orvale {

DESCRIBE(DSystem, SubMissionType, curBattleIDSelect, battleTimeScale, isUseCheat, countryAutoDetect,
         missiontype, SetMissiontype)

namespace {
engine::PerRun<EventManager> gameEvents;

int DaysSince(std::int64_t ticks) {
    return ticks < 1 ? 0 : engine::TimeSpan(engine::WallClock::Now().Ticks() - ticks).Days();
}
}  // namespace

DSystem::DSystem() : userData(std::make_unique<DataNetworkTransfer::UserData>()) {}
DSystem::~DSystem() = default;

EventManager& DSystem::Events() { return *gameEvents; }

void DSystem::AddGameMoney(std::int64_t value, TradeFeature, bool, const std::function<void(bool)>&,
                           std::string_view, int) {
    if (userData->GameMoney() + value >= 0) userData->GameMoney() += value;
}

void DSystem::AddPayMoney(std::int64_t value, TradeFeature, bool, std::string_view, int) {
    if (userData->payMoney + value >= 0) userData->payMoney += value;
}

bool DSystem::IsPaidUser() const { return userData->purchasedCount >= 1 || userData->purchasedMoney > 0; }

float DSystem::AveragePaidAmount() const {
    if (userData->purchasedMoney <= 0 || userData->purchasedCount <= 0) return 0;
    return userData->purchasedMoney / static_cast<float>(userData->purchasedCount);
}

int DSystem::LastPurchasedDay() const { return DaysSince(userData->lasttime_purchased); }
int DSystem::InstallDay() const { return DaysSince(userData->firstStartTime); }

bool DSystem::CheckHaveGun(int id) const { return userData->Inventory().contains(id); }

bool DSystem::IsBossType(ZombieModel type) {
    using enum ZombieModel;
    static constexpr ZombieModel kBosses[] = {Rocky,      Troll,     Butcher,        Chief,      Queen,
                                              GiantSnake, Sailor,    BossSurgeon,    RipperBoss, Sailor2022,
                                              Rocky2022,  Chief2023, RipperBoss2023, Queen2024};
    return std::ranges::find(kBosses, type) != std::end(kBosses);
}

void DSystem::SetMissiontype(MissionType type) {
    missionType = type;
    if (type == MissionType::Normal) SubMissionType = SubMissionType::None;
}

void DSystem::OnCreate() {}
void DSystem::OnSceneStart() {}
void DSystem::OnFrame() {}
void DSystem::OnDestroy() {}
void DSystem::OnPause(bool) {}
void DSystem::OnFocus(bool) {}

MisssionInfo DSystem::GetCurMissionSelect() const { return MisssionInfo(curBattleIDSelect); }

BattleConfig* DSystem::GetConfigByID(int battle) const {
    ConfigBattle* battles = ConfigManager::instance()->configBattle();
    return battles ? battles->GetConfigByID(battle, MissionType::Normal) : nullptr;
}

}  // namespace Orvale
