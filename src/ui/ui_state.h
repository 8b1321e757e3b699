#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/scene/scene_object.h"
#include "game/misssion_info.h"
#include "game/records/info_armor.h"
#include "game/records/skin_data.h"
#include "terms/mission_type.h"
#include "ui/dialogs/message_box_popup_data.h"

namespace Orvale {

class ConfigDailyBonus;
struct ConfigPiggyBankRecord;
struct DailyBonusConfig;
struct DroneConfig;
struct ItemConfig;
enum class EventID : int;

// ---- What is prepared for each screen. The screens know these as their `Data`.

struct LoadingViewData {
    float ProgressValue = 0;  // percent
    std::string ProgressMessage, ProgressCaption;
    int TipId = -1;  // from 1
    bool ShowRaidBoss = false;
};

struct WeaponShopViewData {
    std::vector<ItemConfig*> ItemConfigs;
    engine::OrderedMap<int, int> AmmoInventory, Inventory, EquippedItems;
    engine::OrderedMap<std::string, SkinData> GunSkinData;
    int SelectedWpId = 0;
};

struct WorldMapViewData {
    int MissionTrialId = 0;
    engine::OrderedMap<int, MisssionInfo> dicMission;
    int raidbossIconStep = 0;
    int level = 0;
    int newUserVersion = 0;
    bool isFeedBackSniper = false;
    int CurMissionSniper = 0;
};

struct BattlePreparationViewData {
    engine::OrderedMap<int, int> equipedItems, inventoryBoostItem;
    engine::OrderedMap<int, InfoArmor> armor;
    int curArmor = 0, curHandSkin = 0, equippedDrone = 0;
};

struct MissionInfoViewData {
    Orvale::MissionType MissionType = Orvale::MissionType::Normal;
    int IdMark = 0;
    engine::OrderedMap<int, int> equipedItems;
    bool ReadForPlay = false;
};

DESCRIBED_ENUM(EPopupInfo, int, NONE, MEDAL_SYSTEM_COMING_SOON, MEDAL_SYSTEM_HELP, PROMOTE_SYSTEM_HELP)

// The one record from which screens draw themselves. Whoever opens a screen fills its entry first; entries
// keep their values until the next time. It tells nobody of a change: the "Render" event does.
class UIState {
public:
    using Action = std::function<void()>;

    void Init();
    UIState Clone() const { return *this; }

    // ---- From the save record
    void UpdateWeaponShopData(int selectedWeaponId = -1, bool showChallengeIntro = false);  // -1: as before
    void UpdateBattlePreparationData();
    void UpdateLevelData();
    void UpdateMissionInfoData(MissionType type, int idMark);
    void UpdateWorldMapViewData();
    void UpdatePopupEquipment(int itemIdToChange);

    LoadingViewData LoadingData;
    WeaponShopViewData WeaponShopData;
    WorldMapViewData WMViewData;
    BattlePreparationViewData BattlePreparationData;
    MissionInfoViewData MissionInfoData;
    struct {
        std::vector<ItemConfig*> ItemConfigs;
        int ItemIdToChange = 0;
    } PopupEquippedData;
    struct {
        int PlayerLevel = 0;
    } LevelData;
    struct {
        ConfigDailyBonus* Configs = nullptr;
    } PopupDailyRewardsData;
    struct {
        std::vector<DroneConfig*> DroneRecords;
        int NormalTickets = 0, VipTickets = 0;
    } DroneShopData;
    struct {
        const ConfigPiggyBankRecord* Config = nullptr;
    } PopupBiggyBankData;

    // ---- From the opener

    MessageBoxPopupData MessagePopupData;

    struct {
        EPopupInfo popupType{};
        std::string title;
        Action okAction;
    } PopupInfoData;
    void UpdatePopupInfoData(EPopupInfo popupType, const std::string& title, const Action& okAction) {
        PopupInfoData = {popupType, title, okAction};
    }

    struct {
        std::string title;
        int gunid = 0;
    } PopupUnlockGunData;
    void UpdatePopupUnlockGunData(const std::string& title, int gunid) {
        PopupUnlockGunData = {title, gunid};
    }

    struct {
        engine::Vec3 popupPosition;
        std::int16_t featId = 0;
    } PopupFeatQuestData;
    void UpdatePopupFeatQuest(engine::Vec3 popupPosition, std::int16_t featId) {
        PopupFeatQuestData = {popupPosition, featId};
    }

    struct {
        std::string PicName;
        int SkinId = 0;
    } WeaponSkinData;
    void UpdateWeaponSkinData(const std::string& picName, int skinId) { WeaponSkinData = {picName, skinId}; }

    struct {
        engine::Ref<engine::SceneObject> btnOnWM;
    } piggyBankData;
    void UpdatePiggyBankData(const engine::Ref<engine::SceneObject>& btnOnWM) { piggyBankData = {btnOnWM}; }

    struct {
        int curTab = 0;
    } promoteSystemShopData;
    void UpdatePromoteSystemShopData(int curTab) { promoteSystemShopData = {curTab}; }

    struct {
        int itemId = 0;
        int amount = 0;
    } popupExchangeModuleData;
    void UpdatePopupExchangeModuleData(int itemId, int amount) { popupExchangeModuleData = {itemId, amount}; }

    struct {
        int itemId = 0;
        int needMoreFragment = 0;
    } popupNotEnoughModuleData;
    void UpdatePopupNotEnoughModuleData(int itemId, int needMoreFragment) {
        popupNotEnoughModuleData = {itemId, needMoreFragment};
    }

    struct {
        int itemId = 0;
    } popupConvertModuleData;
    void UpdatePopupConvertModuleData(int itemId) { popupConvertModuleData = {itemId}; }

    struct {
        int techid = 0;
        int techrare = 0;
        int techlevel = 0;
    } popupExchangeTechData;
    void UpdatePopupExchangeTechData(int techid, int techrare, int techlevel) {
        popupExchangeTechData = {techid, techrare, techlevel};
    }

    struct {
        int gunId = 0;
        int gunLevel = 0;
        int techSlot = 0;
        int techSelectedId = 0;
        bool isTechEquiped = false;
        int fusionPrice = 0;
    } techInventoryViewData;
    void UpdateTechInventoryViewData(int gunId, int gunLevel, int techSlot, int techSelectedId,
                                     bool isTechEquiped, int fusionPrice) {
        techInventoryViewData = {gunId, gunLevel, techSlot, techSelectedId, isTechEquiped, fusionPrice};
    }

    struct {
        int techId = 0;
        int techRare = 0;
    } popupTechInfoData;
    void UpdatePopupTechInfoData(int techId, int techRare) { popupTechInfoData = {techId, techRare}; }

    struct {
        std::string boxname;
    } popupGachaInfoData;
    void UpdatePopupGachaInfoData(const std::string& boxname) { popupGachaInfoData = {boxname}; }

    struct {
        std::string title;
        std::vector<int> listSkinId;
    } popupLegacyCollection;
    void UpdatePopupLegacyCollection(const std::string& title, const std::vector<int>& listSkinId) {
        popupLegacyCollection = {title, listSkinId};
    }

    struct {
        EventID eventId{};
    } purchasePassViewData;
    void UpdatePurchasePassViewData(EventID eventId) { purchasePassViewData = {eventId}; }

    struct {
        EventID eventId{};
    } passRuleData;
    void UpdatePassRuleData(EventID eventId) { passRuleData = {eventId}; }

    struct {
        std::string Message;
        double PowerPlayer = 0;
        double PowerRequire = 0;
    } PopupIncreasePowerData;
    void UpdateIncreasePowerData(const std::string& message, double powerPlayer, double powerRequire) {
        PopupIncreasePowerData = {message, powerPlayer, powerRequire};
    }

    struct {
        const DailyBonusConfig* Reward = nullptr;
    } PopupConfirmReceiveGiftData;

    struct {
        std::string title;
        bool forP2P = false;
    } popupRewardRecieveData;

    struct {
        std::string sku;
    } popupPromotionPacksData;

    struct {
        std::vector<std::pair<std::string, int>> WeaponInfos;
        bool ShowAnim = false;
    } PopupReceiveWeaponData;
};

}  // namespace Orvale
