#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"
#include "game/game_hub.h"
#include "terms/model_lod.h"
#include "terms/permission_language.h"
#include "terms/shop_bank_category_type.h"
#include "terms/sub_check_load_data_state.h"

class LoginResponse;
namespace engine {
class SpawnPool;
class CanvasGroup;
class Label;
class Template;
}  // namespace engine

namespace Orvale {

class BuffModifierController;
class ConfigMission;
class ConfigRecommend;
class ConfigRecommendPack;
class ConfigRecommendPackItem;
class ConfigZombie;
class CustomButtonsData;
class IHittable;
class InputManager;
class PlayerAutoPlay;
struct BattleConfig;
struct BattleEvent;
struct ConfigMissionRecord;
struct ItemConfig;
struct MisssionInfo;
struct RaidbossRecord;
struct RecommendPackRecord;
struct SkillSpAbConfig;
struct SkinData;
struct SpriteAnswers;
struct UpgradeWeaponRecord;
struct ZombieRecord;
template <class T>
class ComponentCache;
enum class AppearanceType : int;
enum class ZombieModel : int;
enum class TradeFeature : int;
enum class VirtualCurrency : int;

// The hub of the game: what it is doing, which battle is chosen, and the player's record with all that may be
// done to it. It stands in the first scene and stays for the whole run; before that, `instance` is absent.
// Each heading below names the source file, `d_system_*.cpp`.
class DSystem : public SingletonMono<DSystem, GameHub> {
    DESCRIBED(SingletonMono)
public:
    static constexpr int kFrameOrder = -100;
    using Action = std::function<void()>;
    using Change = engine::Event<>;

    DSystem();
    ~DSystem() override;

    // ---- the frame (d_system.cpp)
    float sessionTimeCount = 0;
    bool ShowWorldMap = false, isFirstTimeWorldMap = true, isOpenIntroNewZombie = false;
    bool playedRaidBoss = false, playedFarmMode = false;
    bool simulateBackKey = false;  // also on other platforms than a phone
    engine::Ref<engine::SceneObject> paymentObj;

    // ---- start
    // Set in the first scene. Without it this only holds a blank record, as tests and tools want it.
    bool startsGame = false;
    void InitSDK();               // after the logo
    void CallEnterGameTrigger();  // in the first load
    void SuperMenuPlay();         // Play on the splash
    void InitGraphicSettings() {}
    static void CheckSystemInfo();
    static std::string LoadVersion();
    static std::string GetAndroidAdvertiserId();  // "GGGGG" when there is none
    std::string Get3rdId() const;
    std::string GetUserId() const;  // for servers and support
    static inline engine::PerRun<std::vector<ModelLOD>> supportedLODs{{ModelLOD::Hi}};
    static constexpr ModelLOD defaultLODs[] = {ModelLOD::Hi};
    static inline engine::PerRun<bool> afterFirstLoading;
    bool isNewUser = false, IsNewRegisterUser = false, hadInitSystem = false, isClickPlay = false;
    bool isShowFirstPlay = false, isGameLogoShowing = true, isAskedLoadData = false;
    bool TriggerLowMemory = false;
    bool UsesCheats() const;
    bool UseTestLevelDesign() const;
    void SetUseCheat(bool on);          // the only way to set it: in a live build it stays off
    bool isUsedLogAsDebugging = false;  // the social network's events are marked as tests
    static inline engine::PerRun<bool> isUserConsentRequested;  // nobody needs to ask for it any more
    float orginalAspect = 16.0f / 9;
    std::string advertisingId;

    // ---- pause: standing still, the background, and the end
    void PauseGame();
    void ResumeGame();
    Change OnGamePause, OnGameResume;
    bool isSoftPauseGame = false, isPauseGameBoxShowing = false;
    void ShowGamePausedBox();
    void HideGamePausedBox();
    void AskToExitGame();
    void DoPreApplicationQuit();  // saves, and ends a second later
    void ApplicationQuitWithoutSaveData(float delay);
    void RestartGame(float waitingTime);  // ends; the player starts it again

    // ---- server: the login and the day
    void AskServerAtBeginning();
    void LoginToServer(std::function<void(const LoginResponse&)> then);
    void GetServerTimeOnly(Action then = {});
    void InitWithServerTime(const std::string& time);
    engine::Routine<> WaitServerTime();
    void CheckNewDayLocal();
    bool IsNewDay = true;
    std::int64_t serverTimeStartPlayingGame = 0, lastplayinglocaltime = 0;  // ticks

    // ---- network. A game without a server counts as online.
    bool isNetworkAvailable() const;
    void SetIsNetworkAvailable(bool available) { isNetworkAvailable_private = available; }
    void QuickCheckNetworkShell(engine::Ref<engine::SceneObject> owner, std::function<void(bool)> then);
    engine::Routine<bool> QuickCheckNetwork();
    bool IsWorldMapEnable() const;
    bool IsWorldMapActive() const;  // and nothing lies over it
    bool IsFirstLoading() const;
    engine::Routine<> WaitWorldMap();
    engine::Routine<> WaitInternetOnFirstLoadingOrWorldMap();
    void StartSceneLoading();
    void EndSceneLoading();

    // ---- content: bundles by their names without suffix, unless they are called files
    using SkinArrived = std::function<void(const std::string& sprite)>;
    // -1: it won't come, 0: it is on its way, 1: no request made.
    using SkinFailed = std::function<void(int)>;
    using BundleNames = std::vector<std::string>;
    engine::Routine<> DownloadAndProcessFirstBundle();
    engine::Routine<> DownloadWeatherBundle();
    void RequestDownloadEquipedGun();
    bool IsEquippedGunCache() const;
    std::string EquippedGunsText() const;    // "AK47_0|M249_2"
    BundleNames EquippedGunBundles() const;  // with those of their skins
    void PushToWaitingDownloadEarly(const std::string& sprite, SkinArrived success = {},
                                    SkinFailed failure = {});
    void DoDownloadSkinEarly();
    // A gun or a skin: afterwards BundleUtil has its bundle, its picture and its materials.
    void RequestDownloadSkinFromCDN(const std::string& sprite, SkinArrived success = {},
                                    SkinFailed failure = {}, bool silent = false);
    void RequestDownloadBundleFromCDNAndGetSprite(const std::string& bundle, const std::string& sprite,
                                                  SkinArrived success, SkinFailed failure,
                                                  bool silent = false);
    bool IsSkinInCache(const std::string& sprite) const;
    bool IsBasicGunLoaded(const std::string& gun) const;
    bool IsGunSkinLoaded(const std::string& skin) const;
    void CheckDownloadSkillBundle(const std::string& skin);
    engine::Routine<> DownloadSkillBundle(std::string bundle);
    BundleNames GetZombieBunldeNeedDownload(const BattleConfig& battle, const ConfigMission& missions,
                                            BundleNames& cached, bool first);
    void AddZombietoDownload(BundleNames& cached, BundleNames& missing, ZombieModel model) const;
    void GetAllZbTypeInBattle(const BattleConfig& battle, const std::vector<ConfigMissionRecord*>& records,
                              bool first);
    void LoadCdnAnim();
    bool IsCachedScene(SceneID scene) const;
    void LoadOrDownloadSceneFromMission(const std::string& scene);
    void CheckUnloadCDNSceneInRam(const std::string& keep);
    // One set at a time. The callback runs when all files have come and the owner is still there.
    void DownloadBundles(engine::Ref<engine::SceneObject> owner, const BundleNames& files, Action callback);
    std::string GetUrlEventBundle() const;
    std::vector<ZombieModel> AllZbTypeInBattle;
    engine::RoutineHandle LoadSceneCoroutine;
    std::int64_t downloadCDNCurrentProcess = 0;  // bytes
    std::string downloadmanagerUrl;
    bool downloading = false;  // a set of bundles

    // ---- language. The chooser and the country speak in CountryUseLanguages, the record in Language.
    void SetLanguage();  // the stored one, else the device's; loads its texts
    int langUseByCountry() const;
    void SetLangUseByCountry(int country);
    void ChangeLang(int country);
    static PermissionLanguage getCrtSystemLanguage();
    static PermissionLanguage getCrtSystemLanguageByNativeCode();
    void ChooseLangClick();
    void LangClick(engine::Ref<engine::SceneObject> button);
    void RefreshAllLabelInGuiManager();
    void ResetLang();
    void ResetLangByPhoneLang();
    engine::Ref<engine::SceneObject> goLangChoose, goOver;
    std::vector<engine::Ref<engine::SceneObject>> arrLangOB;  // by country; the first closes the chooser
    bool isLoadedCountry = false, isAutoCountry = false;
    std::string countryAutoDetect;  // "KR"; empty until it is known

    // ---- notices
    void ShowNotify(const std::string& text);  // a line that fades
    void CheckShowPopUp_AskPermissionNotification();
    void ShowGDPRPolicy(Action then);
    void OpenStoreToRate();
    static constexpr int MAX_DELAY_ACCEPT_POLICY = 5;
    engine::Ref<engine::CanvasGroup> tweenAlpha;
    engine::Ref<engine::Label> lbNotify;

    // ---- statistics
    void StartRecordFps();
    void StopRecordFps() { IsRecordingFPS = false; }
    bool IsRecordingFPS = false;
    float AverageFPS = 0;
    int HighestFPS = 0, LowestFPS = 0, DropCountFPS = 0;
    std::int64_t playingTimeInMin = 0, timeToPlayingGameRecordOnceAtBeginning = 0, battleEndlessLasttime = 0;
    int playingTimeInDay = 0, playingSession = 0, sessionPlayingGamePerDay = 0;
    int battleEndlessPlayedPerDay = -1, popupRequestLoginFacebookTimelifeCounter = 0;
    static inline engine::PerRun<int> countStartMainBattleCurSession;
    int PlayedDay() const;
    int InstallDay() const;  // days since the first start, and since the last purchase; 0 without such a day
    int LastPurchasedDay() const;
    float AveragePaidAmount() const;
    static std::int64_t GetFreeMemory();
    static SubCheckLoadDataState& checkingLoadDataState();

    // ---- save: docs/saving.md
    void SaveGame();           // only after a change
    void SaveGameLocal();      // nothing while the record is not kept
    bool KeepsRecord() const;  // not before the second win, in the tutorial, or after a failed load
    bool LoadGameLocal();
    void ClearDataLocal();
    void InitDataPlayerDefault();
    void OnChangeAllData();
    void SaveDicMissionPos();
    void SaveDailyQuestLocal();
    void SaveReceivedDailyRewards();
    void LoadCBD();
    void SaveCBD();
    void ShowLoadFailure();  // once, after a failed load, as soon as there is a screen for it
    bool isDataLoadOK = true, isGameResourceChanged = false;
    engine::Ref<CustomButtonsData> CBDDefault;

    // ---- money. A spend is a negative amount; one beyond what the player has opens the bank instead.
    std::int64_t gameMoney() const;  // cash
    std::int64_t payMoney() const;   // gold
    std::int64_t BaseGameMoney() const;
    std::int64_t SpecialSpaceGameMoney() const;
    void SetGameMoney(std::int64_t cash);
    void SetPayMoney(std::int64_t gold);
    void SetDiamond(std::int64_t amount);
    void AddGameMoney(std::int64_t value, TradeFeature reason, bool isMuteLog = false,
                      const std::function<void(bool)>& spent = {}, std::string_view itemId = {},
                      int contentIdLevel = 0);
    void AddPayMoney(std::int64_t value, TradeFeature reason, bool isMuteLog = false,
                     std::string_view itemId = {}, int contentIdLevel = 0);
    void AddGameMoneyInvi(std::int64_t value, TradeFeature reason, bool isMuteLog = false,
                          std::string_view itemId = {}, int contentIdLevel = 0);
    void AddPayMoneyInvi(std::int64_t value, TradeFeature reason, bool isMuteLog = false,
                         std::string_view itemId = {}, int contentIdLevel = 0);
    void AddBaseGameMoney(int value, TradeFeature reason);
    void AddSpecialSpaceGameMoney(int value, TradeFeature reason);
    bool isSpentMoneySuccess = false, isSpentGoldSuccess = false;
    std::int64_t battleSpendCash = 0, battleSpendGold = 0;
    ShopBankCategoryType select_ShopBankType = ShopBankCategoryType::NONE;
    static std::string& shopbank_ItemSKU();  // the product on which the bank opens
    Change GamemoneyChange, GamemoneyChangeInvi, PaymoneyChange, PaymoneyChangeInvi;

    // ---- tickets, and other things that are counted. `invi`: without the floating number.
    void AddWheelTicket(int value, bool invi, TradeFeature reason);
    void AddESTCoin(int value, bool invi, TradeFeature reason);
    void AddESTToken(int value, bool invi, TradeFeature reason);
    void AddHijackTicket(int value, bool invi, TradeFeature reason, float destroyTime);
    void AddRaidBossTicket(int value, bool invi, TradeFeature reason, float destroyTime);
    void AddLuckySpinnerTicket(int value, bool invi, TradeFeature reason);
    void SetLazyEventTokens(int tokens);
    void AddLazyEventTokens(int value, bool invi);
    void AddRedempTokens(int value, bool invi);
    int GetRedempBoxAmount(int box) const;
    void AddRedempBox(int box, int value);
    void UpdateRedempBox(int box, int value, bool invi);
    void AddSkinPart(int gun, int skin, int number, bool invi);
    void AddSkinPartVisual(int gun, int skin, int number);
    void AddPassEXP(int) { AddQuestPassEXP(); }
    void SetQuestCard(int cards);
    void SetLegacyCollectionMissionProgress(int missions);
    void AddUsedGiftCode(const std::string& code);
    bool CheckUsedGiftCode(std::string_view code) const;
    Change ESTWheelTicketChange, ESTCoinChange, ESTTokenChange, LuckySpinnerTicketChange, QuestCardChange;
    Change LazyEventTokensChange, RedempBoxChange, BattlePassBoxChange, SkinPartChange, AddQuestPassEXP;
    Change LegacyCollectionProgressChange, battlePassTierChange, MissionChange;
    Change ELOExchangeSpinCrystalChange, ELOWheelOfFortuneTicketChange;
    engine::Event<float> HijackTicketChange, RaidBossTicketChange;  // how long the number shows
    void CallLazyEventTokensChange() { LazyEventTokensChange(); }
    void CallLegacyCollectionProgressChange() { LegacyCollectionProgressChange(); }
    void CallBattlePassTierChange() { battlePassTierChange(); }
    void CallMissionChange() { MissionChange(); }

    // ---- guns and their skins. A gun further on in the shop is the stronger one.
    bool CheckHaveGun(int gun) const;
    bool IsGunUnlock(int gun) const { return CheckHaveGun(gun); }
    bool IsGunUnlockV2(const ItemConfig*) const { return true; }
    bool IsItemUnlockWithCash(const ItemConfig* gun) const;
    bool isOwnedGunSkin(std::string_view picName, int skin) const;
    bool isOwnedGunSkin(std::string_view skinName) const;  // "AK47_2"
    bool HaveSkin(std::string_view picName, int skin) const;
    bool IsGunSale(int gun);
    int idGunSale() const;
    void SetIdGunSale(int gun);
    bool ShowInGunShop(const std::string& skinName) const;
    float GetCashBuffBySkin() const;
    int GetGunID(std::string_view picName) const;  // -1 for an unknown one
    int GetSkinIndex(std::string_view picName, std::string_view icon) const;
    std::string GetGloveName(int glove) const;
    void UnlockItem(int gun);
    void InventoryUpdate(int gun, int level, bool unlock);
    void UnlockGunByEvent(int gun, int skin, bool equip);
    void UnlockGunByEvent(std::string_view picName, int skin);
    void UnlockGunSkinOnly(std::string_view picName, int skin, bool autoEquip);
    void UnlockAllGuns();
    void UnlockAllGunSkins();
    void DeleteGun(int gun);
    void DeleteSkin(std::string_view picName, int skin);
    void RemoveGun(int gun);
    ItemConfig* GetDefaultGun(int slot) const;
    UpgradeWeaponRecord* GetDefaultGun() const;
    static engine::OrderedMap<std::string, SkinData> InitDefaultGunSkin();
    int GetIndexInshopFromId(int gun) const;
    int GetStrongerGun(int gun1, int gun2) const;
    UpgradeWeaponRecord* GetStrongerGun() const;      // of the two equipped ones; none without any
    UpgradeWeaponRecord* GetStrongerGunCMv2() const;  // the same, gun 18 being the weakest of all
    UpgradeWeaponRecord* GetStrongestGunInventory() const;
    UpgradeWeaponRecord* GetStrongestGunSuggestInMission() const;
    int GetBestGunForSale() const;
    int GetStrongestGunIdInStock(const std::vector<int>& excluded) const;
    void QueryStrongestGun(std::string& picName, int& level) const;
    void QueryStrongestGunInInventory(std::string& picName, int& level) const;
    static void AddConfig(SkillSpAbConfig& total, const SkillSpAbConfig& node);
    SkillSpAbConfig& GetTotalSkillByBranch(int branch);
    const SkillSpAbConfig& GetTotalSkill() { return GetTotalSkillByBranch(0); }
    const SkillSpAbConfig& GetTotalFireSkill() { return GetTotalSkillByBranch(1); }
    const SkillSpAbConfig& GetTotalIceSkill() { return GetTotalSkillByBranch(2); }
    const SkillSpAbConfig& GetTotalLightningSkill() { return GetTotalSkillByBranch(3); }
    const SkillSpAbConfig& GetTotalFireEnvirSkill() { return GetTotalSkillByBranch(4); }
    const SkillSpAbConfig& GetTotalFireMiniGrenadeSkill() { return GetTotalSkillByBranch(5); }
    const SkillSpAbConfig& GetTotalFireSpecialSkill() { return GetTotalSkillByBranch(6); }
    const SkillSpAbConfig& GetTotalWildLotusSkill() { return GetTotalSkillByBranch(13); }
    const SkillSpAbConfig& GetDecimatorSkill() { return GetTotalSkillByBranch(15); }
    Change InventoryChange, idGunSaleChange;

    // ---- equipment: the two gun slots, ammunition and armour
    void EquipedItems(int slot, int gun);
    void EquipGun(const UpgradeWeaponRecord* gun);
    bool HaveEquipGun(int gun) const;
    void SwitchItemsEquiped();
    void CheckEquipIfNeed(int gun);                         // makes it the first gun
    UpgradeWeaponRecord* GetCurEquipedGun(int slot) const;  // none for an empty slot
    void FixedWrongEquipWeapon();
    void SetupEquipment() { FixedWrongEquipWeapon(); }
    void UndoGunToken();
    void CallEquipedItemsChange() { EquipedItemsChange(); }
    std::string GetLogDetail_Weapons() const;
    int GetCurBulletGun(int gun) const;
    void AddBulletGun(int gun, int bullets);
    int ReloadAmmo(int currentBullet, int clipSize, int gun);
    void BuySomeBullet(int gun, bool isInBattle);
    bool CheckCanBuySomeBullet(int gun) const;
    bool CheckCanBuySomeBullet(const UpgradeWeaponRecord* gun) const;
    void RemoveSpecialBullet(int gun, int curSpecialBullet,
                             const std::function<void(int)>& setCurBullet = {});
    void AddArmor();
    void AutoUnlockInventory();
    void UpgradeCurrentArmor();
    int GetColorArmor(std::string& hpShow) const;  // 0xRRGGBBAA
    int GetCurArmorPriceUpgrade(int& typePrice) const;
    int GetCurArmorPriceRepair();
    // A gun that is lent for one battle, and what it replaced.
    int GunTokenId = 0, GunTokenSkinIndex = 0, GunTokenSkinRestore = 0, GunTokenRestore = 0;
    int GunTokenSlotIndex = -1;
    std::string GunTokenPic;
    Change EquipedItemsChange, ArmorItemChange, AmmoChange;

    // ---- missions
    RaidbossRecord* raidbossInfo = nullptr;
    MisssionInfo GetCurMissionSelect() const;  // what the player chose on the world map
    BattleConfig* GetCurBattleSelect() const;
    BattleConfig* GetConfigByID(int battle) const;  // of the current type; none for an unknown one
    BattleConfig* GetConfigByID(int battle, MissionType type) const;
    BattleConfig* GetMainMissionBattleConfigById(int battle) const;
    ConfigZombie* GetConfigZombie() const;
    int MaxNonLoopMission() const;
    int GetIDBattleTutorial() const { return 1; }
    int GetLowestMissionID() const;  // of those on offer and queued
    int GetHighestMissionID() const;
    int GetHighestMissionId_ForTracking() const;
    std::string GetDisplayMissions() const;
    void RemoveMissionById(int battle);  // it is won
    void RemoveMission(int slot);
    void RemoveAfterEndMission(int slot);
    void CheckRemoveMission(int battle, std::optional<int> slot);
    void ReloadConfigMissions();
    bool IsBossMission(int battle) const;
    static bool IsCentralBossMission(const BattleConfig* battle);
    bool IsWaveBasedBossMission(const BattleConfig* battle) const;
    ZombieRecord* GetFirstBossFromWaveBasedBossMission(const BattleConfig* battle) const;
    static bool IsBossType(ZombieModel type);
    static bool IsUseZombieSpawnV2(const BattleConfig* battle);
    static bool IsUseZombieSpawnV3(const BattleConfig* battle);
    static bool IsScene(std::string_view bundleName);
    double GetCurrentPowerSuggest() const;
    double GetPowerSuggest(const BattleConfig* battle) const;  // 0 without a battle
    double GetBossWeapointHpRate() const;
    void SetInfoFCP(MissionType type, int mission, bool won);
    void UpdateBattleResultForPromoTrigger(int mission, bool won);
    std::vector<int> listCurPosMission;
    int backupLastOneMissionId = -1, lastMissionId = 0;
    bool isLastMissionWin = false;
    engine::RoutineHandle FocusTowerCoroutine;
    Change DicMissionChange;

    // ---- battle
    void Init();                 // makes the player and shows the HUD
    PlayerAutoPlay& autoPlay();  // the bot; it does nothing until it is switched on
    void ActiveObjectNeeded();
    void ActiveNavMesh();
    void ResetPlayerPos();
    int GetPlayerPosIndex() const;
    static float TimePlayZombieAppear(AppearanceType type);
    std::vector<engine::Ref<PlayerController>> GetPlayersInRange(engine::Vec3 point, float radius) const;
    static engine::SpawnPool& explorerPool();           // of the unseen agents that classic walkers follow
    static engine::SpawnPool& meshPool();               // of their models
    static ComponentCache<IHittable>& ColliderCache();  // what can be hit behind a collider
    static void ClearColliderMapCache();
    engine::Ref<Orvale::BuffModifierController> BuffModifierController();
    bool IsPlayLongRangeMap() const;
    bool IsPlayLongRangeMapV2() const;
    void LogDamage(int gun, double damage) { GunDamageRecord[gun] += damage; }
    engine::Ref<engine::Template> explorerPrefab, explorer_Player;
    engine::Ref<engine::Component> BigTargetHp;  // the boss or beacon whose health the big bar shows
    engine::Ref<InputManager> inputManager;
    engine::Ref<engine::SceneObject> sniperBullet;  // while one flies
    engine::OrderedMap<int, double> GunDamageRecord;

    bool IsExitBattle = false;
    bool checkShowCutScene = false;  // the battle's load is over
    DESCRIBED_NESTED_ENUM(BattleState, int, NONE = 0, START = 1, END = 2)
    static inline engine::PerRun<BattleState> battleState;
    float battleStart = 0;
    float battleTimeScale = 1, curTimeScale = 1;  // applied again after pauses and slow motions
    int zombieRemainInBattle = 0, crtPassedMissionId = -1, lastBattleFinish = 0;
    double totalZombie_HPLost = 0;
    short headShotPlusGold = 0;
    bool cameraAnim = true, camFogDepend = false;
    int BloodyBulletHoleType = 2, cheatHp = 0;
    std::vector<float> cheatGunBonus;
    std::vector<std::string> listSkillCheat;  // skills that developers try out
    std::string accuracyRate;

    // What results remember of earlier ones.
    float percentLoseReward = 30;
    int consWin = 0, countLose = 0, countLoseToSale = 0, countLoseToAd = 0;
    int backupBattleType = -1, backupLastWinMission = 0;
    std::string lastMainMissionStatus = "N/A";

    // ---- player: his level and his settings
    int level() const;
    void SetLevel(int level);
    int levelQuestMission() const;
    void SetLevelQuestMission(int level);
    Change LevelChange;
    float GetSensitivity() const;
    void SetDataSensitivity(float sensitivity);
    float GetValueSliderSen() const;  // the same as a slider's 0 to 1
    void SetSensitivity(float slider);
    float minSensitivity = 0.1f, maxSensitivity = 3;
    ZombieQuality zombieQuality() const { return _zombieQuality; }
    void SetZombieQuality(ZombieQuality quality);  // loads the map again
    Change OnZombieQualityChanged;
    static std::string ParseMinute(float seconds);  // "02" and "05" of 125
    static std::string ParseSecond(float seconds);

    // ---- purchases
    bool IsPaidUser() const;  // has ever bought something with real money
    bool IsFreeUser() const;
    int GetUserTypeLTV() const;
    std::vector<std::string> GetPrevPurchasedArr() const;
    std::vector<std::string> GetTrimmedPrevPurchasedArr(int limit) const;
    std::string GetTrimmedPrevPurchase(int limit) const;
    bool UserBoughThisSKU(std::string_view sku) const;
    bool canSkipPromoPack(const RecommendPackRecord& pack, ConfigRecommendPackItem& items) const;
    bool IsOfferSkinExistFromUserStock(int id, ConfigRecommend& offers, ConfigRecommendPack& packs,
                                       ConfigRecommendPackItem& items) const;
    void SubscriptionAdsOffer_Register(int days);  // more days without ads, up to 999,999: for ever
    void SubscriptionAdsOffer_UnRegister();
    bool IsSubscriptionAdsOffer();
    void CheckStatusSubscriptionAdsOffer();
    std::string prevPurchased;  // product ids, each followed by ";"
    bool isPurchasedGold = false, isUsedRestoreNonConsumablePurchaseInThisDevice = false;
    int specialOfferCurrentId = -1, specialOfferForm2CurrentId = -1;
    float timeToCheckSkipPromoPack = 0;
    static inline engine::PerRun<bool> showNotiForPromoPack{true};

    // ---- What the map's notices listen to
    Change QuestComplete, UnlockDailyQuest, ResetDailyQuest, CheckPromoNotification, SkinSaleOffChange;
    Change CheckWorldMapEquipmentNotification, CheckSaleOffEventNotification, DoneToLoadGameData;
    Change CheckShopShowNoticeProgressionPack, CheckShowNoticeOnIconProgressionPack;
    Change DownloadingMission, FirstChallengeMission;
    void CallQuestComplete() { QuestComplete(); }
    void CallUnlockDailyQuest() { UnlockDailyQuest(); }
    void CallResetDailyQuest() { ResetDailyQuest(); }
    void CallCheckPromoNotification() { CheckPromoNotification(); }
    void CallSkinSaleOffChange() { SkinSaleOffChange(); }
    void CallCheckWorldMapEquipmentNotification() { CheckWorldMapEquipmentNotification(); }
    void CallCheckSaleOffEventNotification() { CheckSaleOffEventNotification(); }
    void CallCheckShopShowNoticeProgressionPack() { CheckShopShowNoticeProgressionPack(); }
    void CallCheckShowNoticeOnIconProgressionPack() { CheckShowNoticeOnIconProgressionPack(); }
    void CallMissionDownloadUpdateStatus() { DownloadingMission(); }
    void CallFirstChallengeMissionComplete() { FirstChallengeMission(); }
    void CallDoneToLoadGameData();
    static constexpr bool useMapEffect_Snow = true, useMapEffect_Scanner = true;
    static constexpr bool useMapEffect_Cloud = false, useMapEffect_Flame = false;
    static constexpr bool useNoticePanelForQuest = false;
    bool isReadyToHandleChallengeMode = false, isFirstDailyQuest = false, isUserChooseRating = false;

    // ---- Retired features, which older screens still ask about. Nothing raises these lists.
    Change ResetEventQuest, ActivityNotifications, NewFriendNotifications, AchievementComplete;
    Change FirstEndlessMission, InventoryBoostItemChange, BoostItemChange, GunModuleTokensChange;
    Change TechTokensChange, XPChange, GrenadesCountChange, AidKitCountChange, OnRaidbossBoxChange;
    Change BattlePassHOWBoxChange, BattlePassCybernetikBoxChange, BattlePassNormalBoxChange;
    Change BattlePassVipBoxChange, BattlePassHQBoxChange;
    engine::Event<const std::string&> ChallengeNoti;
    static bool IsBeaconMode() { return false; }
    static bool IsEndlessUnlock() { return false; }
    static bool IsRaidbossUnlock() { return false; }
    static bool IsInTrialSkinMode() { return false; }
    static bool IsChinaTownMap() { return false; }
    static bool IsSpecialMission(const BattleConfig*) { return false; }
    static bool IsOwnGlove(std::string_view) { return false; }
    static bool HaveAnyFragments() { return false; }
    static int GetFragments(int) { return 0; }
    static bool SubFragment(int, int amount, bool) { return amount < 1; }
    static float factorAnimationTutorialSpeed() { return 1; }
    static int GetOverHeatLevel(int, float& percentDam, float&) { return percentDam = 10, 3; }
    static void NotiChallenge(std::string_view) {}
    static int grenadesCount() { return 0; }
    static void UpdateGrenades(TradeFeature, int, bool) {}
    static void UpdateAidKit(TradeFeature, int, bool) {}
    static void AddBoostItems(TradeFeature, int /*itemId*/, int /*amount*/, bool /*invi*/) {}
    static void AddRaidboxBoxAmount(int, int) {}
    static void CheckToShowRatingPopup(int) {}
    static void CheckReStoreBoostIfUnused() {}
    static void RepairCurrentArmor() {}

private:
    void OnCreate() override;
    void OnSceneStart() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnPause(bool paused) override;
    void OnFocus(bool focused) override;
    void OnQuit();
    void OnLowMemory();
    void OnBattleEvent(const BattleEvent& event);

    void NoteFirstStart();
    void InitSystem();
    bool HandleBackKey();  // true ends the frame
    void ChangeState();
    std::optional<SceneID> SceneOfBattle() const;
    std::optional<engine::Vec3> StandPointOnGround() const;
    void EnterMap();
    void EnterBattleLoad();
    void EnterBattle();

    bool CanPauseBattle() const;
    void SaveBeforeQuit();
    void WaitForApplicationQuit(float delay);  // real seconds
    void LoginAndStartDay();
    engine::Routine<> LoginOnceOnline();
    engine::Routine<> TellThatServerIsAway();
    engine::Routine<> AfterServerTime(void (DSystem::*operation)());
    void StartAdsOffer();
    void SetAdsOfferEnd(std::int64_t time);
    void EndAdsOfferIfOver();

    engine::Routine<> DownloadSkin(std::string sprite);
    engine::Routine<> DownloadBundleAndGetSprite(std::string bundle, std::string sprite,
                                                 std::shared_ptr<SpriteAnswers> answers);
    engine::Routine<> LoadOrDownloadScene(std::string scene);
    void PrepareDownloadBundles(engine::Ref<engine::SceneObject> owner, const BundleNames& files,
                                Action callback);
    engine::Routine<> DownloadBundlesCoroutine(BundleNames files);

    void UpdateBuffer();
    void CalculateFPS();
    void CheckUpdateTimePlayingGame();
    void ClosePlayedMinutes();
    bool IsInFirstPlay() const;
    void GiveDefaultGuns();
    void SetCash(std::int64_t& wallet, std::int64_t cash);
    void CountTrade(VirtualCurrency currency, std::int64_t value, TradeFeature reason,
                    std::string_view itemId, int level);
    void OpenBank(ShopBankCategoryType tab);
    void AddCounted(int& count, int value, bool invi, int& shown);
    void AddToWallet(std::int64_t& wallet, std::int64_t value);
    UpgradeWeaponRecord* GunAsHeld(int gun) const;
    void GrantSkin(const ItemConfig& gun, int skin, int parts, bool equip);
    void GrantGun(const ItemConfig& gun, bool owned);

    ZombieQuality _zombieQuality = ZombieQuality::High;
    bool isNetworkAvailable_private = false;
    bool hasLoadFailureToShow = false, savesAtEnd = true;
    float realTimeStartPlayingGame = 0, totalTime = 0;
    int frameCount = 0, DropContinuous = 0;
    int _winInRow = 0;
    bool _triggered = false;
    std::shared_ptr<PlayerAutoPlay> bot;
    engine::Ref<Orvale::BuffModifierController> buffModifier;
    engine::OrderedMap<int, std::shared_ptr<SkillSpAbConfig>> dicSkillConfig;
};

}  // namespace Orvale
