#include "game/user_data.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_recommend.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace DataNetworkTransfer {

namespace {
bool UsesEventCopies() { return Orvale::EventShortTimeController::IsInSpecialSpace(); }
}  // namespace

UserData::UserData() = default;
UserData::~UserData() = default;

void UserData::SetCurPromoRepeat(int repeat) {
    curPromoRepeat_ = repeat;
    Orvale::ConfigManager* tables = Orvale::ConfigManager::instance();
    for (auto* starters : {&tables->configRecommend_Starter_FUser, &tables->configRecommend_Starter_PUser})
        if (starters->Get()) starters->Get()->ResetLifeTime();
}

std::int64_t& UserData::GameMoney() { return UsesEventCopies() ? EST_gameMoney : gameMoney; }

int& UserData::GunLevel() { return UsesEventCopies() ? EST_gunLevel : gunLevel; }

int UserData::RankLevel() const { return UsesEventCopies() ? 0 : rankLevel; }

Orvale::BattleCompleted& UserData::BattleCompletedVal() {
    return UsesEventCopies() ? EST_battleCompleted : battleCompleted;
}

int& UserData::HighestMissionWonId() {
    return UsesEventCopies() ? EST_highestMissionWonId : highestMissionWonId;
}

engine::OrderedMap<int, int>& UserData::Inventory() { return UsesEventCopies() ? EST_inventory : inventory; }

engine::OrderedMap<std::string, Orvale::SkinData>& UserData::GunSkinData() {
    return UsesEventCopies() ? EST_gunSkinData : gunSkinData;
}

}  // namespace DataNetworkTransfer
