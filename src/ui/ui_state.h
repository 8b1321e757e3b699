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

// ---- The data of single screens

// Only for an older loading screen, which is in src/unused.
struct LoadingViewData {
    float ProgressValue = 0;  // percent
    std::string ProgressMessage, ProgressCaption;
    int TipId = -1;             // the number of the tip, from 1; -1 for none
    bool ShowRaidBoss = false;  // shows the boss of a raid
};

// The maps in these records are copies of the player's data (game/user_data.h): `Inventory` has the level of
// each gun, `AmmoInventory` its bullets, and `EquippedItems` the gun in each of the two slots.

struct WeaponShopViewData {
    std::vector<ItemConfig*> ItemConfigs;
    engine::OrderedMap<int, int> AmmoInventory, Inventory, EquippedItems;
    engine::OrderedMap<std::string, SkinData> GunSkinData;
    int SelectedWpId = 0;  // the id of the gun that is selected in the shop; 0 for none
};

struct WorldMapViewData {  // nothing reads these values at present
    int MissionTrialId = 0;
    engine::OrderedMap<int, MisssionInfo> dicMission;
    int raidbossIconStep = 0;
    int level = 0;
    int newUserVersion = 0;
    bool isFeedBackSniper = false;
    int CurMissionSniper = 0;
};

struct BattlePreparationViewData {  // only a screen in src/unused reads these values
    engine::OrderedMap<int, int> equipedItems, inventoryBoostItem;
    engine::OrderedMap<int, InfoArmor> armor;
    int curArmor = 0, curHandSkin = 0, equippedDrone = 0;  // ids; the "hand skin" is a pair of gloves
};

struct MissionInfoViewData {
    Orvale::MissionType MissionType = Orvale::MissionType::Normal;
    int IdMark = 0;  // the id of the mission (`battleInfoID`)
    engine::OrderedMap<int, int> equipedItems;
    bool ReadForPlay = false;  // whether everything that the mission needs has been downloaded
};

// What an information popup tells. Only screens in src/unused have such a popup.
DESCRIBED_ENUM(EPopupInfo, int, NONE, MEDAL_SYSTEM_COMING_SOON, MEDAL_SYSTEM_HELP, PROMOTE_SYSTEM_HELP)

// The data from which the older screens draw themselves. Newer screens get parameters instead (see
// docs/screens.md). The code that opens an older screen first writes into the screen's entry, usually with
// one of the Update functions. A change here redraws nothing. To redraw all screens, GUIManager sends them
// the event "Render".
//
// Many entries belong to features that the game no longer has. Only screens in src/unused read them, or
// nothing does.
class UIState {
public:
    using Action = std::function<void()>;

    void Init();  // updates the entries of the gun shop, the battle preparation and the player's level
    UIState Clone() const { return *this; }

    // ---- Entries that are copied from the player's data

    // With -1, the shop keeps its selected gun. `showChallengeIntro` has no effect.
    void UpdateWeaponShopData(int selectedWeaponId = -1, bool showChallengeIntro = false);
    void UpdateBattlePreparationData();
    void UpdateLevelData();
    void UpdateMissionInfoData(MissionType type, int idMark);  // `idMark` is the id of the mission
    void UpdateWorldMapViewData();
    void UpdatePopupEquipment(int itemIdToChange);  // the id of the gun for which the player chooses a slot

    LoadingViewData LoadingData;
    WeaponShopViewData WeaponShopData;
    WorldMapViewData WMViewData;
    BattlePreparationViewData BattlePreparationData;
    MissionInfoViewData MissionInfoData;
    struct {
        std::vector<ItemConfig*> ItemConfigs;  // the guns in the two slots; null for an empty slot
        int ItemIdToChange = 0;                // the gun for which the player chooses a slot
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
    } PopupBiggyBankData;  // the name means the piggy bank

    // ---- Entries that the code which opens the screen fills itself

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
        std::int16_t featId = 0;  // the id of a quest for medals
    } PopupFeatQuestData;
    void UpdatePopupFeatQuest(engine::Vec3 popupPosition, std::int16_t featId) {
        PopupFeatQuestData = {popupPosition, featId};
    }

    struct {
        std::string PicName;  // the name of the gun
        int SkinId = 0;       // the number of the skin; 0 for the gun's own look
    } WeaponSkinData;
    void UpdateWeaponSkinData(const std::string& picName, int skinId) { WeaponSkinData = {picName, skinId}; }

    // ---- The game no longer has the screens of the entries from here to popupLegacyCollection.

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

    // ---- Further entries that the code which opens the screen fills itself

    struct {
        EventID eventId{};  // the event that the pass belongs to
    } purchasePassViewData;
    void UpdatePurchasePassViewData(EventID eventId) { purchasePassViewData = {eventId}; }

    struct {
        EventID eventId{};  // the event whose pass the popup explains
    } passRuleData;
    void UpdatePassRuleData(EventID eventId) { passRuleData = {eventId}; }

    struct {
        std::string Message;      // in this text, "{0}" stands for the power that is needed
        double PowerPlayer = 0;   // the player's power
        double PowerRequire = 0;  // the power that the mission needs
    } PopupIncreasePowerData;
    void UpdateIncreasePowerData(const std::string& message, double powerPlayer, double powerRequire) {
        PopupIncreasePowerData = {message, powerPlayer, powerRequire};
    }

    struct {
        const DailyBonusConfig* Reward = nullptr;
    } PopupConfirmReceiveGiftData;

    struct {
        std::string title;
        bool forP2P = false;  // nothing reads this value
    } popupRewardRecieveData;

    struct {
        std::string sku;  // the id of the pack in the platform's store
    } popupPromotionPacksData;

    struct {
        // Each gun's name, and a skin (0: the gun itself).
        std::vector<std::pair<std::string, int>> WeaponInfos;
        bool ShowAnim = false;  // whether the guns are new; false on the way back from another screen
    } PopupReceiveWeaponData;
};

}  // namespace Orvale
