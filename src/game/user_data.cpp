#include "game/user_data.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/i_item_config.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "config/tables/shop/config_recommend.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "engine/data/settings_store.h"
#include "engine/host/script_target.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/events/user_data_events.h"
#include "game/helpers/d_define.h"
#include "game/save/save_text.h"
#include "game/save/time_shift.h"
#include "game/server_config_manager.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/quest_manager.h"
#include "ui/game_director.h"

namespace DataNetworkTransfer {

using namespace Orvale;
using engine::SettingsStore;

DESCRIBE(UserData, gameMoney, payMoney, level, gunLevel, rankLevel, highestMissionWonId, losingStack,
         sessionId, langUse, sensitivity, totalCashEarn, totalCashSpend, isEnableSoundBG, isEnableSoundEffect,
         EST_coin, EST_currentToken, EST_totalToken)

namespace {

// Scripts can read and change the fields of the DESCRIBE list.
const engine::ScriptTarget recordInScripts([] {
    return DSystem::instance() ? DSystem::instance()->userData.get() : nullptr;
});

// Chooses the value of the campaign that the player is in. "Special space" is another name of the Outbreak.
template <class T>
T& InSpace(T& normal, T& ofOutbreak) {
    return EventShortTimeController::IsInSpecialSpace() ? ofOutbreak : normal;
}

}  // namespace

UserData::UserData() = default;
UserData::UserData(const UserData&) = default;
UserData& UserData::operator=(const UserData&) = default;
UserData::~UserData() = default;

// ---- Values that the Outbreak has, too

auto UserData::GameMoney() -> std::int64_t& { return InSpace(gameMoney, EST_gameMoney); }
auto UserData::GunLevel() -> int& { return InSpace(gunLevel, EST_gunLevel); }
auto UserData::HighestMissionWonId() -> int& { return InSpace(highestMissionWonId, EST_highestMissionWonId); }
auto UserData::Inventory() -> ById<int>& { return InSpace(inventory, EST_inventory); }
auto UserData::Unlockinventory() -> ById<int>& { return InSpace(unlockinventory, EST_unlockinventory); }
auto UserData::EquipedItems() -> ById<int>& { return InSpace(equipedItems, EST_equipedItems); }
auto UserData::DicMissionPos() -> ById<int>& { return InSpace(dicMissionPos, EST_dicMissionPos); }
auto UserData::DicMission() -> ById<MisssionInfo>& { return InSpace(dicMission, EST_dicMission); }
auto UserData::BackupList() -> ById<std::vector<MisssionInfo>>& {
    return InSpace(backupList, EST_backupList);
}
auto UserData::BattleCompletedVal() -> BattleCompleted& {
    return InSpace(battleCompleted, EST_battleCompleted);
}
// How older versions stored skins. GunSkinData has them now.
auto UserData::GunSkinInfo() -> ByName<int>& { return InSpace(gunSkinInfo, EST_gunSkinInfo); }
auto UserData::GunAcquiredVisitStatus() -> ByName<int>& {
    return InSpace(gunAcquiredVisitStatus, EST_gunAcquiredVisitStatus);
}
auto UserData::GunAcquiredSecondaryVisitStatus() -> ByName<int>& {
    return InSpace(gunAcquiredSecondaryVisitStatus, EST_gunAcquiredSecondaryVisitStatus);
}
auto UserData::dailyQuestData() -> std::vector<DailyQuestData>& {
    return InSpace(dailyQuestDataMain, EST_dailyQuestData);
}
auto UserData::dailyQuestClaimedBigReward() -> bool& {
    return InSpace(dailyQuestClaimedBigRewardMain, EST_dailyQuestClaimedBigReward);
}
auto UserData::dailyQuestClaimedBigRewardX2() -> bool& {
    return InSpace(dailyQuestClaimedBigRewardX2Main, EST_dailyQuestClaimedBigRewardX2);
}

auto UserData::GunSkinData() -> ByName<SkinData>& {
    if (!EventShortTimeController::IsInSpecialSpace()) return gunSkinData;
    if (EST_gunSkinData.empty()) EST_gunSkinData = DSystem::InitDefaultGunSkin();
    return EST_gunSkinData;
}

// The Outbreak has no ranks.
int UserData::RankLevel() const { return EventShortTimeController::IsInSpecialSpace() ? 0 : rankLevel; }
void UserData::SetRankLevel(int rank) { InSpace(rankLevel, EST_rankLevel) = rank; }

// While the player is away ("AFK"), he collects rewards in the Outbreak.

void UserData::SetAFKRewardStored(ById<int> rewards) {
    EST_afkRewardStored = std::move(rewards);
    SettingsStore::SetText("EST_afkRewardStored", SaveText::Of(EST_afkRewardStored));
}

void UserData::SetAFKStartTime(std::int64_t time) {
    EST_afkStartTime = time;
    SettingsStore::SetText("EST_afkStartTime", std::to_string(time));
}

// ---- Settings

void UserData::SetIsEnableSoundBG(bool on) {
    if (on != _isEnableSoundBG)
        GameDirector::Events().HandleEvent(
            SoundChangeEvent{.SoundBg = on, .SoundEffect = _isEnableSoundEffect});
    _isEnableSoundBG = on;
}

void UserData::SetIsEnableSoundEffect(bool on) {
    if (on != _isEnableSoundEffect)
        GameDirector::Events().HandleEvent(SoundChangeEvent{.SoundBg = _isEnableSoundBG, .SoundEffect = on});
    _isEnableSoundEffect = on;
}

// ---- Missions

MisssionInfo UserData::GetDicByBattleId(int battle) {
    for (const auto& [slot, mission] : DicMission())
        if (mission.battleInfoID == battle) return mission;
    for (const auto& [slot, queue] : BackupList())
        for (const MisssionInfo& mission : queue)
            if (mission.battleInfoID == battle) return mission;
    constexpr int kFirstBattle = 1;
    return MisssionInfo(kFirstBattle);
}

// How many missions the map shows, or will show when others are won.
int UserData::TotalAppearMission() {
    std::size_t missions = DicMission().size();
    for (const auto& [slot, queue] : BackupList()) missions += queue.size();
    return static_cast<int>(missions);
}

// ---- Gear

// Takes back the special bullets that an older version lent the player for a battle. The note about them is
// "amount;gun".
void UserData::CheckSpecialBullet() {
    const auto amountAndGun = engine::Split(SettingsStore::GetText(specialBulletKey), ";");
    if (amountAndGun.size() != 2) return;
    const int amount = engine::ParseInt(amountAndGun[0]).value_or(0);
    if (amount < 1) return;
    const int gun = engine::ParseInt(amountAndGun[1]).value_or(0);
    DSystem::instance()->RemoveSpecialBullet(gun, amount);
}

void UserData::RemoveSpecialBullet() { SettingsStore::SetText(specialBulletKey, ""); }

// The number of the skin that the drone wears.
int UserData::GetDroneDataIndex(const IItemConfig* drone) const {
    const SkinData* skins = drone ? droneSkinData.Find(drone->PicName()) : nullptr;
    return skins ? skins->CurrentIndex : -1;
}

void UserData::RemoveNewDroneNotification() {
    constexpr int kNoticeIsOver = 4;
    currentDroneSession = kNoticeIsOver;
    SettingsStore::SetInt("currentDroneSession", currentDroneSession);
}

// ---- Offers and notices

// The stored number can be too large if the table has become shorter. Without any offers the result is -1.
int UserData::curPromo() const {
    return std::min(curPromo_, ConfigManager::instance()->configRecommend_Starter()->GetNumOfPromos() - 1);
}

// When the series of starter offers begins anew, the time of each offer begins anew, too. The tables are for
// players who have never paid ("FUser") and for those who have ("PUser").
void UserData::SetCurPromoRepeat(int repeat) {
    curPromoRepeat_ = repeat;
    ConfigManager* tables = ConfigManager::instance();
    for (auto* starters : {&tables->configRecommend_Starter_FUser, &tables->configRecommend_Starter_PUser})
        if (starters->Get()) starters->Get()->ResetLifeTime();
}

// Each step of the piggy bank adds gold, up to the limit of its level.
int UserData::piggyBank_CurGoldAmount() const {
    const auto* pig =
        ConfigManager::instance()->configPiggyBankInfo()->GetPiggyBankInfoByLevel(piggyBank_PigLevel);
    return pig ? std::min(piggyBank_CurStep * pig->GoldPerStep, pig->GoldMax) : 0;
}

// The next three functions give the short texts beside the map's icons; empty if there is nothing to say.

std::string UserData::GetQuestNoticeString() {
    const DSystem& game = *DSystem::instance();
    const int unclaimedQuests =
        game.questManager->CounterQuestDone() + game.dailyQuestManager->CountFinishedQuestButNotClaimed();
    return unclaimedQuests ? std::to_string(unclaimedQuests) : "";
}

std::string UserData::GetWeaponNoticeText() {
    if (idGunSale && !Inventory().contains(idGunSale)) return "Sale";
    for (const GUNID released : DDefine::NewGunRelease) {
        const int gun = static_cast<int>(released);
        if (!Orvale::IsOneOf(gun, showGunInShop) && !Inventory().contains(gun)) return "New";
    }
    return "";
}

std::string UserData::GetStoreNoticeText() const {
    if (curPromo() >= 0 && *DSystem::showNotiForPromoPack) return "!";
    const bool isSale = ConfigManager::instance()->configSkinForSale()->HasSaleOff() ||
                        ServerConfigManager::instance()->isSaleOffEventEnable;
    return isSale ? "Sale" : "";
}

// ---- The layout of older saves. Version 0 stores times of the local time zone, and version 1 stores UTC.

void UserData::CheckBreakChangeData() {
    const bool hasPlayedBefore = enterGameCounter > 0;
    if (breakChangeDataVersion < 1 && hasPlayedBefore) {
        const TimeShift shift{engine::LocalTimeZone::BaseOffset().ticks};
        if (shift.Apply(lastLocalTimePlaying))
            SettingsStore::SetText("lastLocalTimePlaying", std::to_string(lastLocalTimePlaying));
        shift.ApplyToFeatures();
    }
    breakChangeDataVersion = DataPlayerDefault::BREAKCHANGE_USERDATA_VERSION;
    SettingsStore::SetInt("breakChangeDataVersion", breakChangeDataVersion);
}

}  // namespace DataNetworkTransfer
