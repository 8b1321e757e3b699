// The short-time event has tables and player's data of its own. The tables come from the event's config
// bundle. If the bundle lacks a table, the event uses the normal one.
#include <algorithm>
#include <array>

#include "config/config_loader.h"
#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/liveops/config_est_spin_machine.h"
#include "config/tables/liveops/config_est_tokens.h"
#include "engine/core/contain.h"
#include "engine/data/settings_store.h"
#include "engine/render/picture_atlas.h"
#include "engine/scene/template.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/save/save_text.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_aside.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/daily_quest_panel.h"

namespace Orvale {

using engine::SettingsStore;
using VAzaveziru::ConfigLoader, VAzaveziru::ConfigSlot, VAzaveziru::ConfigSlotBase;

namespace {

// Ids of texts
constexpr int kWinMissionText = 101813, kBeatBossText = 102333, kMissionsWonText = 28316,
              kBossesBeatenText = 102335, kTokensText = 102565, kMissionsDesText = 101823,
              kBossesDesText = 102336, kTokensDesText = 102566, kTokenBoosterText = 102573;

// ---- Tables. ConfigManager has a slot for each table. While the player is in the event's space, the event's
// tables lie in the normal slots. Some tables have a second slot for the event instead, for example
// EST_configItem for the guns.

struct SpecialTable {
    const char* asset;
    ConfigSlotBase* slot;
};

// The tables that the event puts into the normal slots. `asset` is the name in the event's bundle.
std::vector<SpecialTable> BorrowedTables() {
    ConfigManager& tables = *ConfigManager::instance();
    return {{"ConfigSkinForSale", &tables.configSkinForSale},
            {"ConfigUpgradeDPS", &tables.configUpgradeDPS},
            {"ConfigUpgradeWeapon", &tables.configUpgradeItem},
            {"ConfigLuckySpinnerReward", &tables.configLuckySpinnerReward},
            {"ConfigBoxGachaGuarantee", &tables.configBoxGachaGuarantee},
            {"ConfigShopBankBoxItem", &tables.configShopBankBoxItem},
            {"ConfigShopBankCashItem", &tables.configShopBankCashItem},
            {"ConfigShopBankOfferItem", &tables.configShopbankOfferItem},
            {"ConfigShopBankView", &tables.configShopBankView},
            {"ConfigPromotionPacks", &tables._configPromotionPacks},
            {"ConfigPromotionPacksItems", &tables._configPromotionPacksItems},
            {"ConfigSupplyBox", &tables.configSupplyBox},
            {"ConfigWeaponSkinExtend", &tables.configItemSkinExtend},
            {"ConfigDailyQuest_0Default", &tables._configDailyQuest[0]},
            {"ConfigDailyQuest_1Easy", &tables._configDailyQuest[1]},
            {"ConfigDailyQuest_2Normal", &tables._configDailyQuest[2]},
            {"ConfigDailyQuest_3Hard", &tables._configDailyQuest[3]},
            {"ConfigAFKRewards", &tables.configAFKRewards},
            {"ConfigBeforeLoadingEST", &tables.configBeforeLoadingEST},
            {"ConfigESTTokenDrop", &tables.ConfigESTTokenDrop},
            {"ConfigESTHiddenObject", &tables.ConfigESTHiddenObject},
            {"ConfigESTSpinMachineRewardPattern", &tables.ConfigESTSpinMachineRewardPattern},
            {"ConfigESTSpinMachineLevel", &tables.ConfigESTSpinMachineLevel},
            {"ConfigESTSpinMachineRewardBase", &tables.ConfigESTSpinMachineRewardBase},
            {"ConfigESTTokenBooster", &tables.ConfigESTTokenBooster}};
}

// If the bundle's table can't be read, Contain logs the error, and the slot keeps the normal table.
void TakeTable(ConfigSlotBase& slot, const engine::ContentBundle& bundle, const char* asset) {
    engine::Contain(/*where=*/nullptr, [&] { ConfigLoader::LoadConfigDirect(slot, bundle, asset); });
}

// Fills the event's own slot of a table. If the bundle lacks the table, the slot gets the normal one.
template <class Table>
void TakeCopy(ConfigSlot<Table>& ofEvent, ConfigSlot<Table>& normal, const engine::ContentBundle& bundle,
              const char* asset) {
    ofEvent.Drop();
    TakeTable(ofEvent, bundle, asset);
    if (!ofEvent.Table()) ofEvent.Set(normal());
}

// The form of the current event, also while the player is in his normal game. FormInSpace() returns 0 there.
int FormOfCurrent() {
    const auto& event = EventShortTimeController::Instance;
    return event ? event->CurEvent.EventForm : 0;
}

// Gives these fields the values that they have in a new record.
template <class... Fields>
void Renew(DataNetworkTransfer::UserData& user, Fields DataNetworkTransfer::UserData::*... fields) {
    const DataNetworkTransfer::UserData fresh;
    ((user.*fields = fresh.*fields), ...);
}

}  // namespace

void EventShortTimeController::LoadSpecialTables() {
    ConfigManager& tables = *ConfigManager::instance();
    const engine::ContentBundle& bundle = *assetBundleConfig;
    for (const auto& [asset, slot] : BorrowedTables()) {
        slot->Drop();
        TakeTable(*slot, bundle, asset);
    }
    TakeCopy(tables.EST_configItem, tables.base_configItem, bundle, "ConfigWeapon");
    TakeCopy(tables.EST_ConfigBoxBaseStats, tables.configBoxBaseStats, bundle, "ConfigBoxBaseStats");
    TakeCopy(tables.EST_ConfigBoxDetail, tables.configBoxDetail, bundle, "ConfigBoxDetail");
    TakeCopy(tables.EST_ConfigCard, tables.Base_ConfigCard, bundle, "ConfigCard");
}

// Puts the normal tables back: an empty slot loads the table of its path when it is next used. Tables that
// only events have, such as those of the slot machine, have no path. They stay until the next event replaces
// them, because screens of the event may still be closing.
void EventShortTimeController::DropSpecialTables() {
    for (const auto& [asset, slot] : BorrowedTables())
        if (!slot->Path().empty()) slot->Drop();
}

// ---- The player's data

// Loads the quests that the player had when he left the event's space. On his first visit he gets new quests,
// and a quarter of an hour later they are replaced.
void EventShortTimeController::LoadSomeUserData() {
    constexpr bool kReplacesQuests = true;
    auto& user = *GameHub::instance()->userData;
    // "1:0:…": whether he has claimed the big reward, whether he has doubled it, and the quests
    const auto pieces = engine::Split(SettingsStore::GetText("EST_dailyQuestData"), ":");
    if (pieces.size() > 2) {
        user.EST_dailyQuestClaimedBigReward = pieces[0] == "1";
        user.EST_dailyQuestClaimedBigRewardX2 = pieces[1] == "1";
        user.EST_dailyQuestData.clear();
        SaveText::Read(pieces[2], user.EST_dailyQuestData);
    }
    if (user.EST_dailyQuestResetTime != 0) return;  // not the first visit
    user.EST_dailyQuestResetTime =
        ServerConfigManager::instance()->lServerTime() +
        DailyQuestPanel::MIN_TIME_RESET_SHORT_TIME_QUEST * engine::TimeSpan::kMinute;
    GameHub::instance()->dailyQuestManager->Init(kReplacesQuests);
}

// Removes everything that the player has in the event's space.
void EventShortTimeController::ClearDataEvent() {
    using User = DataNetworkTransfer::UserData;
    const SettingsStore::OneFlush oneFlush;  // saves all of these changes together, at the end
    CurEvent = {};
    // The player still gets the gold, the skins and the tickets that he has won but not yet received.
    OwedPrizes::KeepFromEvent();
    // A copy of his progress is kept, because a wrong clock can end an event too early.
    EventShortTimeAside::Put();

    User& user = *GameHub::instance()->userData;
    Renew(user, &User::EST_gameMoney, &User::EST_inventory, &User::EST_unlockinventory,
          &User::EST_equipedItems, &User::EST_rankLevel, &User::EST_gunSkinInfo, &User::EST_gunSkinData,
          &User::EST_gunAcquiredVisitStatus, &User::EST_gunAcquiredSecondaryVisitStatus,
          &User::EST_battleCompleted, &User::EST_highestMissionWonId, &User::EST_dicMission,
          &User::EST_backupList, &User::EST_dicMissionPos, &User::EST_completeBattle,
          &User::EST_dailyQuestData, &User::EST_dailyQuestClaimedBigReward,
          &User::EST_dailyQuestClaimedBigRewardX2, &User::EST_dailyQuestResetTime, &User::EST_afkRewardStored,
          &User::EST_afkStartTime, &User::EST_currentToken, &User::EST_totalToken, &User::EST_coin,
          &User::EST_WheelTicket, &User::EST_spinMachineLevel, &User::EST_NumOfBossKill,
          &User::EST_activeTokenBoost);
    user.EST_gunLevel = 1;  // in a new record it is 0, which is no level
    SettingsStore::Flush();
}

// ---- What depends on the event's form. The player reaches milestones in form 1 by winning higher battles,
// in form 2 by beating bosses, and in form 3 by collecting tokens.

int EventShortTimeController::GetMilestoneCount() {
    const auto& user = *GameHub::instance()->userData;
    return FormOfCurrent() == 2   ? user.EST_NumOfBossKill
           : FormOfCurrent() == 3 ? user.EST_totalToken
                                  : user.EST_battleCompleted.Max();
}

// "500+", "Bosses: 3" or "Win mission 12". Only the first of them shows the "+": the other texts have no
// place for a second value.
std::string EventShortTimeController::GetMilestoneText(int needed) const {
    if (CurEvent.EventForm == 3) return engine::Format("{0}{1}", needed, "+");
    return DUtil::ParseString(CurEvent.EventForm == 2 ? kBeatBossText : kWinMissionText, needed, "+");
}

// For example, "Bosses beaten"
int EventShortTimeController::GetMissionCompleteText() const {
    return CurEvent.EventForm == 2   ? kBossesBeatenText
           : CurEvent.EventForm == 3 ? kTokensText
                                     : kMissionsWonText;
}

// For example, "Every third battle has a boss. Beat them to reach the next reward."
int EventShortTimeController::GetMilestoneViewDes() const {
    return CurEvent.EventForm == 2   ? kBossesDesText
           : CurEvent.EventForm == 3 ? kTokensDesText
                                     : kMissionsDesText;
}

// Whether the spinner's icon has a red dot. The slot machine has a dot only if the player has more coins than
// a spin costs. If he has exactly the price, there is no dot, though he could spin.
bool EventShortTimeController::SpinAvailable() {
    if (!IsInSpecialSpace()) return false;
    const auto& user = *GameHub::instance()->userData;
    if (!HasTokens()) return user.EST_WheelTicket > 0;
    const auto* levels = ConfigManager::instance()->ConfigESTSpinMachineLevel();
    const auto* level = levels ? levels->GetConfigByMachineLevel(user.EST_spinMachineLevel) : nullptr;
    return level && user.EST_coin > level->SpinCost;
}

std::string EventShortTimeController::GetTokenBoosterDesString() {
    const auto* boosters = ConfigManager::instance()->ConfigESTTokenBooster();
    const auto* boost = boosters ? boosters->GetTokenBoostConfig() : nullptr;
    return DUtil::ParseString(kTokenBoosterText, boost ? engine::RoundToInt(boost->BoostValue) : 0);
}

// `PlayerGachaLevel` is the level of the player's card boxes.
int EventShortTimeController::GetSpinnerMultipliedCardCount(int cardCount) {
    constexpr bool kInEvent = true;  // uses the event's table of factors
    return BoxGachaManager::GetMultipliedCardCount(cardCount, BoxGachaManager::PlayerGachaLevel.Get(),
                                                   kInEvent);
}

// A player with a higher box level gets more cards. The cards for milestones go to the normal game. So this
// uses the normal game's table of factors (`inEvent` is false), and the level that the player had there when
// he first entered the event.
int EventShortTimeController::GetMilestoneRewardMultipliedCardCount(int cardCount) {
    return BoxGachaManager::GetMultipliedCardCount(cardCount, StartEventPlayerGachaLevel.Get(),
                                                   /*inEvent=*/false);
}

// ---- Pictures and templates

std::string EventShortTimeController::Themed(const std::string& name) const {
    return theme.empty() ? name : name + "_" + theme;
}

namespace {

// These two functions load something from the event's bundle, or from one of its atlases. They return null if
// the bundle or the atlas is not loaded yet, or if it lacks the name.
template <class T>
engine::Ref<T> OutOfEvent(const std::shared_ptr<const engine::ContentBundle>& bundle,
                          const std::string& name) {
    return bundle ? bundle->Load<T>(name) : nullptr;
}

engine::Ref<engine::Picture> OutOfAtlas(const engine::Ref<engine::PictureAtlas>& atlas,
                                        std::string_view name) {
    return atlas ? atlas->Find(name) : nullptr;
}

}  // namespace

engine::Ref<engine::Picture> EventShortTimeController::GetEventSpecialSprite(const std::string& name) {
    return Instance ? OutOfEvent<engine::Picture>(Instance->assetBundleConfig, name) : nullptr;
}
engine::Ref<engine::Template> EventShortTimeController::GetEventSpecialObject(const std::string& name) {
    return Instance ? OutOfEvent<engine::Template>(Instance->assetBundleConfig, name) : nullptr;
}
engine::Ref<engine::Picture> EventShortTimeController::GetSpriteRGB(std::string_view name) {
    return Instance ? OutOfAtlas(Instance->AtlasRGB, name) : nullptr;
}
engine::Ref<engine::Picture> EventShortTimeController::GetSpriteRGBA(std::string_view name) {
    return Instance ? OutOfAtlas(Instance->AtlasRGBA, name) : nullptr;
}

}  // namespace Orvale
