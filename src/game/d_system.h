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

// The central object of the game: what the game is doing, which battle is chosen, and the player's record
// with the operations that change it. The first scene brings this object, and it stays for the whole run.
// Until then `instance()` is null. The first word of each heading below names the source file: the operations
// of "money" are in d_system_money.cpp. docs/terms.md explains the modes: the Outbreak, the hijack, the daily
// raid, the squad raid and the tower.
class DSystem : public SingletonMono<DSystem, GameHub> {
    DESCRIBED(SingletonMono)
public:
    static constexpr int kFrameOrder = -100;  // OnFrame runs before that of nearly all other components
    using Action = std::function<void()>;
    using Change = engine::Event<>;

    DSystem();
    ~DSystem() override;

    // ---- the frame (d_system.cpp)
    float sessionTimeCount = 0;         // seconds of this session; a long break begins a new one
    bool ShowWorldMap = false;          // the map has to be drawn anew, as the player has just come to it
    bool isFirstTimeWorldMap = true;    // the player has not been on the map in this run
    bool isOpenIntroNewZombie = false;  // only src/unused/ sets this
    // The last battle was a daily raid or a hijack. The map then opens the screen from which it was started.
    bool playedRaidBoss = false, playedFarmMode = false;
    bool simulateBackKey = false;  // Escape works like a phone's back key on other platforms, too
    engine::Ref<engine::SceneObject> paymentObj;  // no scene or prefab sets this

    // ---- start
    // The first scene sets this. Tests and tools leave it false: then this object only holds an empty record,
    // and no frame, login or save runs by itself.
    bool startsGame = false;
    void InitSDK();               // runs just before the logos show: starts analytics and the first downloads
    void CallEnterGameTrigger();  // runs in the first load
    void SuperMenuPlay();         // the Play button of the title screen
    void InitGraphicSettings() {}                 // does nothing
    static void CheckSystemInfo();                // chooses `supportedLODs` by the device's performance
    static std::string LoadVersion();             // the version of the game's data
    static std::string GetAndroidAdvertiserId();  // "GGGGG" when there is none
    std::string Get3rdId() const;   // the player's id at the mail service, else that of this install
    std::string GetUserId() const;  // the id that servers and the support know the player by
    // How detailed the models of enemies may be on this device. Nothing reads `defaultLODs`.
    static inline engine::PerRun<std::vector<ModelLOD>> supportedLODs{{ModelLOD::Hi}};
    static constexpr ModelLOD defaultLODs[] = {ModelLOD::Hi};
    static inline engine::PerRun<bool> afterFirstLoading;  // the first load of the map has begun
    bool isNewUser = false;                                // whether this device has never played before
    bool IsNewRegisterUser = false;  // like `isNewUser`, until the player loads a save from the cloud
    bool hadInitSystem = false;      // whether the tables have been read
    bool isClickPlay = false;        // from here on, labels use the language that the player has chosen
    // With `isShowFirstPlay`, new players begin with the tutorial. `isGameLogoShowing` is true until the
    // logos at the start have gone. Nothing reads `isAskedLoadData`.
    bool isShowFirstPlay = false, isGameLogoShowing = true, isAskedLoadData = false;
    bool TriggerLowMemory = false;  // the next load of the map frees memory
    bool UsesCheats() const;
    bool UseTestLevelDesign() const;    // the same as UsesCheats
    void SetUseCheat(bool on);          // has no effect in live builds. Always use this, not `isUseCheat`
    bool isUsedLogAsDebugging = false;  // the social network's events are marked as tests
    // The player has been asked for his consent to personalised ads, or doesn't need to be asked.
    static inline engine::PerRun<bool> isUserConsentRequested;
    float orginalAspect = 16.0f / 9;  // the screen's width divided by its height, at the start
    std::string advertisingId;

    // ---- pause: the pause of a battle, the game in the background, and the end of the process
    // PauseGame stops the time of the game, without the pause menu. ResumeGame lets the time go on.
    void PauseGame();
    void ResumeGame();
    Change OnGamePause, OnGameResume;
    // A soft pause only shows the box "Game paused" and stops sounds. The battle's time goes on.
    bool isSoftPauseGame = false, isPauseGameBoxShowing = false;
    void ShowGamePausedBox();
    void HideGamePausedBox();
    void AskToExitGame();
    void DoPreApplicationQuit();                       // saves, and ends the process a second later
    void ApplicationQuitWithoutSaveData(float delay);  // `delay`: seconds of real time
    // In spite of its name this only ends the process, `waitingTime` + 1 seconds later. The player has to
    // start the game again himself.
    void RestartGame(float waitingTime);

    // ---- server: the login, the time and the new day
    void AskServerAtBeginning();  // logs in, at once or as soon as the game is online
    // `then` runs only after a successful login. If the login fails, another service is asked for the time.
    void LoginToServer(std::function<void(const LoginResponse&)> then);
    void GetServerTimeOnly(Action then = {});          // asks for the time, without a login
    void InitWithServerTime(const std::string& time);  // begins the day, with its daily gift
    engine::Routine<> WaitServerTime();                // ends as soon as the server has told the time
    void CheckNewDayLocal();                           // sets IsNewDay
    bool IsNewDay = true;  // the player had not played yet today when this run began
    // The first time that the server ever told, and the time of the last visit to the map.
    std::int64_t serverTimeStartPlayingGame = 0, lastplayinglocaltime = 0;  // ticks

    // ---- network. If no server is configured, the game counts as online.
    bool isNetworkAvailable() const;  // the content server works, and this device has a network
    // Notes only whether the content server works.
    void SetIsNetworkAvailable(bool available) { isNetworkAvailable_private = available; }
    // QuickCheckNetwork asks the content server whether it works. Callers that are no routines use the
    // "shell".
    void QuickCheckNetworkShell(engine::Ref<engine::SceneObject> owner, std::function<void(bool)> then);
    engine::Routine<bool> QuickCheckNetwork();
    bool IsWorldMapEnable() const;  // the map is there, perhaps below other screens
    bool IsWorldMapActive() const;  // the map is there, no screen covers it, and the daily gift is unlocked
    // In spite of its name this is true on the title screen, and in each load that doesn't wait for a touch.
    bool IsFirstLoading() const;
    engine::Routine<> WaitWorldMap();  // waits for IsWorldMapActive
    engine::Routine<> WaitInternetOnFirstLoadingOrWorldMap();
    // StartSceneLoading and EndSceneLoading tell analytics how long a load takes.
    void StartSceneLoading();
    void EndSceneLoading();

    // ---- content: downloads of guns, skins, enemies and scenes. Bundles are named without their suffix,
    // except in parameters called `files`.
    using SkinArrived = std::function<void(const std::string& sprite)>;
    // The reason is -1 if the download has failed, 0 if the download already runs for another caller, and 1
    // if no download was started. RequestDownloadBundleFromCDNAndGetSprite also gives 0 while the game is
    // offline.
    using SkinFailed = std::function<void(int reason)>;
    using BundleNames = std::vector<std::string>;
    engine::Routine<> DownloadAndProcessFirstBundle();
    engine::Routine<> DownloadWeatherBundle();  // downloads nothing: the bundle comes with the game
    void RequestDownloadEquipedGun();           // downloads EquippedGunBundles
    bool IsEquippedGunCache() const;            // whether EquippedGunBundles are on this device
    std::string EquippedGunsText() const;       // both guns with the numbers of their skins: "AK47_0|M249_2"
    BundleNames EquippedGunBundles() const;     // the bundles of both guns and of their skins
    // Downloads a gun or a skin now. If that fails, DoDownloadSkinEarly tries again after the first bundles.
    void PushToWaitingDownloadEarly(const std::string& sprite, SkinArrived success = {},
                                    SkinFailed failure = {});
    void DoDownloadSkinEarly();
    // Downloads a gun or a skin. BundleUtil then has the bundle, the picture and the materials. With `silent`
    // the download is also tried while the game is offline.
    void RequestDownloadSkinFromCDN(const std::string& sprite, SkinArrived success = {},
                                    SkinFailed failure = {}, bool silent = false);
    // Downloads a bundle, and takes one picture from it.
    void RequestDownloadBundleFromCDNAndGetSprite(const std::string& bundle, const std::string& sprite,
                                                  SkinArrived success, SkinFailed failure,
                                                  bool silent = false);
    bool IsSkinInCache(const std::string& sprite) const;  // the skin's picture is in memory
    bool IsBasicGunLoaded(const std::string& gun) const;  // the gun comes with the game, or is loaded
    bool IsGunSkinLoaded(const std::string& skin) const;
    void CheckDownloadSkillBundle(const std::string& skin);  // loads the effects of the skin's own skill
    engine::Routine<> DownloadSkillBundle(std::string bundle);
    // Gives the bundles that are missing on this device, and puts those that are on it into `cached`. `first`
    // says that this is the player's next battle. Only then AllZbTypeInBattle changes.
    BundleNames GetZombieBunldeNeedDownload(const BattleConfig& battle, const ConfigMission& missions,
                                            BundleNames& cached, bool first);
    // Downloads nothing, and only adds the enemy's bundles to one of the two lists.
    void AddZombietoDownload(BundleNames& cached, BundleNames& missing, ZombieModel model) const;
    // Fills AllZbTypeInBattle with the enemies of the battle, but does nothing without `first`.
    void GetAllZbTypeInBattle(const BattleConfig& battle, const std::vector<ConfigMissionRecord*>& records,
                              bool first);
    void LoadCdnAnim();  // loads nothing, as no enemy needs additional animations
    bool IsCachedScene(SceneID scene) const;
    void LoadOrDownloadSceneFromMission(const std::string& scene);  // starts LoadSceneCoroutine
    void CheckUnloadCDNSceneInRam(const std::string& keep);  // frees the memory of all scenes but `keep`
    // Downloads one set of files at a time; a call for another set is ignored until the first set is
    // finished. The callback runs only if all files have come and `owner` still exists.
    void DownloadBundles(engine::Ref<engine::SceneObject> owner, const BundleNames& files, Action callback);
    std::string GetUrlEventBundle() const;       // a file's name, although the name says "URL"
    std::vector<ZombieModel> AllZbTypeInBattle;  // the kinds of enemies in the next battle
    engine::RoutineHandle LoadSceneCoroutine;    // runs while the next battle's scene is loaded
    std::int64_t downloadCDNCurrentProcess = 0;  // bytes that have come so far, for the progress display
    std::string downloadmanagerUrl;              // shown in the developers' panel
    bool downloading = false;                    // DownloadBundles is at work

    // ---- language. The player's record stores a `Language`. The language chooser and everything about
    // countries use the numbers of `CountryUseLanguages`.
    void SetLanguage();            // takes the stored language, else the device's, and loads its texts
    int langUseByCountry() const;  // the player's language, as a number of CountryUseLanguages
    void SetLangUseByCountry(int country);             // stores only the language
    void ChangeLang(int country);                      // stores the language and the country
    static PermissionLanguage getCrtSystemLanguage();  // the device's language
    // The same, but every kind of Chinese counts as simplified Chinese.
    static PermissionLanguage getCrtSystemLanguageByNativeCode();
    void ChooseLangClick();                                   // opens the language chooser
    void LangClick(engine::Ref<engine::SceneObject> button);  // called by a tap on a button of the chooser
    void RefreshAllLabelInGuiManager();                       // all labels of the game take their texts anew
    void ResetLang();  // takes the language of the detected country, if the player has no country yet
    void ResetLangByPhoneLang();                            // takes the device's language and country
    engine::Ref<engine::SceneObject> goLangChoose, goOver;  // the language chooser, and its highlight
    // The chooser's buttons, by CountryUseLanguages. The first button closes the chooser.
    std::vector<engine::Ref<engine::SceneObject>> arrLangOB;
    // Whether the save with the player's country has been read, and whether `countryAutoDetect` is known.
    bool isLoadedCountry = false, isAutoCountry = false;
    std::string countryAutoDetect;  // "KR"; empty until it is known

    // ---- notices
    void ShowNotify(const std::string& text);  // shows a line of text that fades by itself
    void CheckShowPopUp_AskPermissionNotification();
    void ShowGDPRPolicy(Action then);  // `then` runs after the answer, or at once if no question is due
    void OpenStoreToRate();
    static constexpr int MAX_DELAY_ACCEPT_POLICY = 5;  // at this showing the policy can only be accepted
    engine::Ref<engine::CanvasGroup> tweenAlpha;       // the line of ShowNotify, and its label
    engine::Ref<engine::Label> lbNotify;

    // ---- statistics
    void StartRecordFps();  // the frame rate is recorded until the battle ends
    void StopRecordFps() { IsRecordingFPS = false; }
    bool IsRecordingFPS = false;
    float AverageFPS = 0;
    // A "drop" is five slow frames in a row.
    int HighestFPS = 0, LowestFPS = 0, DropCountFPS = 0;
    std::int64_t playingTimeInMin = 0;  // minutes played in all runs together
    std::int64_t timeToPlayingGameRecordOnceAtBeginning = 0, battleEndlessLasttime = 0;  // only stored
    int playingTimeInDay = 0;          // days since the server first told the time
    int playingSession = 0;            // how often the game has been started
    int sessionPlayingGamePerDay = 0;  // only stored, like the next two numbers
    int battleEndlessPlayedPerDay = -1, popupRequestLoginFacebookTimelifeCounter = 0;
    // How many battles of the campaign or the Outbreak have begun in this run.
    static inline engine::PerRun<int> countStartMainBattleCurSession;
    int PlayedDay() const;            // days with a daily gift after the first one; missed days don't count
    int InstallDay() const;           // days since the first start
    int LastPurchasedDay() const;     // days since the last purchase; 0 for a player who has bought nothing
    float AveragePaidAmount() const;  // the money for an average purchase
    static std::int64_t GetFreeMemory();
    static SubCheckLoadDataState& checkingLoadDataState();  // only src/unused/ sets this

    // ---- save: see docs/saving.md
    void SaveGame();               // saves if `isGameResourceChanged` is set
    void SaveGameLocal();          // saves, unless KeepsRecord is false
    bool KeepsRecord() const;      // false before the second win, in the tutorial, and after a failed load
    bool LoadGameLocal();          // false if the save can't be read
    void ClearDataLocal();         // deletes everything that is saved, also the values of features
    void InitDataPlayerDefault();  // gives the record the values of a new player
    void OnChangeAllData();        // tells the screens that the whole record is another one
    void SaveDicMissionPos();      // saves the places of the battles on the map
    void SaveDailyQuestLocal();
    void SaveReceivedDailyRewards();
    // "CBD" stands for the places of the battle's buttons, which the player can change.
    void LoadCBD();
    void SaveCBD();
    void ShowLoadFailure();    // tells the player once, if the save could not be read, or only in part
    bool isDataLoadOK = true;  // false: the save could not be read, so this run never saves
    bool isGameResourceChanged = false;  // the record has a change that is neither saved nor in the cloud
    engine::Ref<CustomButtonsData> CBDDefault;  // the standard places of the battle's buttons

    // ---- money. A negative amount is spent. If the player has less than that, nothing is spent, and the
    // bank opens instead.
    std::int64_t gameMoney() const;              // cash, of the Outbreak while the player is in it
    std::int64_t payMoney() const;               // gold
    std::int64_t BaseGameMoney() const;          // cash outside the Outbreak
    std::int64_t SpecialSpaceGameMoney() const;  // cash in the Outbreak
    void SetGameMoney(std::int64_t cash);
    void SetPayMoney(std::int64_t gold);
    void SetDiamond(std::int64_t amount);  // no feature uses diamonds
    // `reason`, `itemId` and `contentIdLevel` are for analytics. AddGameMoney and AddPayMoney ignore
    // `isMuteLog`: analytics always get the amount. `spent` is a callback. It is called only for negative
    // amounts, and receives whether the player had enough cash.
    void AddGameMoney(std::int64_t value, TradeFeature reason, bool isMuteLog = false,
                      const std::function<void(bool)>& spent = {}, std::string_view itemId = {},
                      int contentIdLevel = 0);
    void AddPayMoney(std::int64_t value, TradeFeature reason, bool isMuteLog = false,
                     std::string_view itemId = {}, int contentIdLevel = 0);
    // AddGameMoneyInvi and AddPayMoneyInvi show no number that floats up, and never open the bank: the
    // balance stops at 0. With `isMuteLog`, neither analytics nor the player's totals count the amount.
    void AddGameMoneyInvi(std::int64_t value, TradeFeature reason, bool isMuteLog = false,
                          std::string_view itemId = {}, int contentIdLevel = 0);
    void AddPayMoneyInvi(std::int64_t value, TradeFeature reason, bool isMuteLog = false,
                         std::string_view itemId = {}, int contentIdLevel = 0);
    // AddBaseGameMoney adds cash for the game outside of the Outbreak, and AddSpecialSpaceGameMoney for the
    // Outbreak, wherever the player is. Both ignore negative amounts.
    void AddBaseGameMoney(int value, TradeFeature reason);
    void AddSpecialSpaceGameMoney(int value, TradeFeature reason);
    bool isSpentMoneySuccess = false, isSpentGoldSuccess = false;           // whether the last spend worked
    std::int64_t battleSpendCash = 0, battleSpendGold = 0;                  // nothing reads these sums
    ShopBankCategoryType select_ShopBankType = ShopBankCategoryType::NONE;  // the bank's tab
    static std::string& shopbank_ItemSKU();  // the product on which the bank opens
    // The two events with "Invi" belong to changes whose amount doesn't float up.
    Change GamemoneyChange, GamemoneyChangeInvi, PaymoneyChange, PaymoneyChangeInvi;

    // ---- tickets, and other things that are counted. A negative amount is spent. With `hidesNumber`, the
    // amount doesn't float up on the screen. `destroyTime` is how many seconds the floating number shows.
    // The Outbreak ("EST") has wheel tickets, coins and tokens of its own.
    void AddWheelTicket(int value, bool hidesNumber, TradeFeature reason);
    void AddESTCoin(int value, bool hidesNumber, TradeFeature reason);
    void AddESTToken(int value, bool hidesNumber, TradeFeature reason);
    void AddHijackTicket(int value, bool hidesNumber, TradeFeature reason, float destroyTime);
    void AddRaidBossTicket(int value, bool hidesNumber, TradeFeature reason, float destroyTime);
    void AddLuckySpinnerTicket(int value, bool hidesNumber, TradeFeature reason);
    // The older events ("lazy events") have two kinds of tokens, which are spent separately. With each event
    // token, the player also gains a redemption token ("redemp").
    void SetLazyEventTokens(int tokens);
    void AddLazyEventTokens(int value, bool hidesNumber);
    void AddRedempTokens(int value, bool hidesNumber);
    int GetRedempBoxAmount(int box) const;  // how many of these boxes the player has
    void AddRedempBox(int box, int value);
    void UpdateRedempBox(int box, int value, bool hidesNumber);  // AddRedempBox, and tells the screens
    void AddSkinPart(int gun, int skin, int number, bool hidesNumber);
    void AddSkinPartVisual(int gun, int skin, int number);  // only shows the number, and adds no parts
    void AddPassEXP(int) { AddQuestPassEXP(); }  // adds nothing, and only shows the points that were gained
    // These two belong to features that the game no longer has.
    void SetQuestCard(int cards);
    void SetLegacyCollectionMissionProgress(int missions);
    void AddUsedGiftCode(const std::string& code);
    bool CheckUsedGiftCode(std::string_view code) const;
    Change ESTWheelTicketChange, ESTCoinChange, ESTTokenChange, LuckySpinnerTicketChange, QuestCardChange;
    Change LazyEventTokensChange, RedempBoxChange, BattlePassBoxChange, SkinPartChange, AddQuestPassEXP;
    Change LegacyCollectionProgressChange, battlePassTierChange, MissionChange;
    // "ELO" stands for live events other than the Outbreak.
    Change ELOExchangeSpinCrystalChange, ELOWheelOfFortuneTicketChange;
    engine::Event<float> HijackTicketChange, RaidBossTicketChange;  // carry the seconds that the number shows
    void CallLazyEventTokensChange() { LazyEventTokensChange(); }
    void CallLegacyCollectionProgressChange() { LegacyCollectionProgressChange(); }
    void CallBattlePassTierChange() { battlePassTierChange(); }
    void CallMissionChange() { MissionChange(); }

    // ---- guns and their skins. `picName` is the name of a gun's picture ("AK47"), and `skinName` also has
    // the skin's number ("AK47_2"). Skin 0 is the gun's normal look. Of two guns, the one further down in the
    // shop counts as the stronger.
    bool CheckHaveGun(int gun) const;  // the player owns the gun
    // In spite of its name this tells whether the player owns the gun. UnlockItem only lets the shop sell a
    // gun.
    bool IsGunUnlock(int gun) const { return CheckHaveGun(gun); }
    bool IsGunUnlockV2(const ItemConfig*) const { return true; }  // only src/unused/ asks this
    bool IsItemUnlockWithCash(const ItemConfig* gun) const;  // the player's level is high enough for the gun
    // A skin can consist of several parts. The player owns it with the first part, and has it with all of
    // them.
    bool isOwnedGunSkin(std::string_view picName, int skin) const;
    bool isOwnedGunSkin(std::string_view skinName) const;
    bool HaveSkin(std::string_view picName, int skin) const;
    bool IsGunSale(int gun);     // the gun is reduced now; an offer that has expired is ended here
    int idGunSale() const;       // the gun that is reduced, or 0
    void SetIdGunSale(int gun);  // 0 ends the offer
    bool ShowInGunShop(const std::string& skinName) const;  // the shop shows the skin
    float GetCashBuffBySkin() const;               // the factor by which owned skins raise the player's cash
    int GetGunID(std::string_view picName) const;  // -1 for an unknown name
    // The skin's number at the end of the icon's name: 2 for "AK47_2", and -1 if there is none.
    int GetSkinIndex(std::string_view picName, std::string_view icon) const;
    std::string GetGloveName(int glove) const;
    void UnlockItem(int gun);  // the shop sells the gun from now on; the player doesn't get it
    // With `unlock` the player gets the gun. In any case `level` becomes the level of all his guns.
    void InventoryUpdate(int gun, int level, bool unlock);
    void UnlockGunByEvent(int gun, int skin, bool equip);       // grants a skin; skin 0 is the gun itself
    void UnlockGunByEvent(std::string_view picName, int skin);  // the same, without putting the skin on
    // Grants a skin. Unlike UnlockGunByEvent, this doesn't let the shop sell the gun.
    void UnlockGunSkinOnly(std::string_view picName, int skin, bool autoEquip);
    void UnlockAllGuns();      // a cheat: the shop then sells all guns
    void UnlockAllGunSkins();  // a cheat for developers
    void DeleteGun(int gun);   // takes the gun from the player, who can buy it again
    void DeleteSkin(std::string_view picName, int skin);
    void RemoveGun(int gun);                     // takes the gun from the player and out of the shop
    ItemConfig* GetDefaultGun(int slot) const;   // what new players have in the slot
    UpgradeWeaponRecord* GetDefaultGun() const;  // the default gun of slot 0, at level 1
    static engine::OrderedMap<std::string, SkinData> InitDefaultGunSkin();  // all guns, without any skin
    int GetIndexInshopFromId(int gun) const;  // the gun's place in the shop; 0 for an unknown gun
    int GetStrongerGun(int gun1, int gun2) const;
    UpgradeWeaponRecord* GetStrongerGun() const;      // the stronger equipped gun; null if there is none
    UpgradeWeaponRecord* GetStrongerGunCMv2() const;  // the same, but the crossbow is the weakest gun
    UpgradeWeaponRecord* GetStrongestGunInventory() const;  // the strongest owned gun, but never the crossbow
    UpgradeWeaponRecord* GetStrongestGunSuggestInMission() const;  // the best gun that a mission suggests
    int GetBestGunForSale() const;  // the stronger result of these last two functions; 0 for none
    // The strongest owned gun that isn't excluded. Here GunInfos::mapGunIds says which gun is stronger, and
    // not the shop.
    int GetStrongestGunIdInStock(const std::vector<int>& excluded) const;
    void QueryStrongestGun(std::string& picName, int& level) const;             // the stronger equipped gun
    void QueryStrongestGunInInventory(std::string& picName, int& level) const;  // the strongest owned gun
    // Sums of the special abilities' table. Branch 0 stands for the whole table.
    static void AddConfig(SkillSpAbConfig& total, const SkillSpAbConfig& node);  // adds `node` to `total`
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

    // ---- equipment: the two gun slots (0 and 1), ammunition and armour
    void EquipedItems(int slot, int gun);           // puts the gun into the slot
    void EquipGun(const UpgradeWeaponRecord* gun);  // puts the gun into slot 0
    bool HaveEquipGun(int gun) const;
    void SwitchItemsEquiped();  // the two guns change places
    // Like EquipGun, but the stronger of the two old guns stays, in slot 1.
    void CheckEquipIfNeed(int gun);
    UpgradeWeaponRecord* GetCurEquipedGun(int slot) const;  // null for an empty slot
    void FixedWrongEquipWeapon();                           // replaces guns that the player doesn't own
    void SetupEquipment() { FixedWrongEquipWeapon(); }
    void UndoGunToken();  // ends the loan of a gun, see GunTokenId
    void CallEquipedItemsChange() { EquipedItemsChange(); }
    std::string GetLogDetail_Weapons() const;  // both guns with their level: "AK47:12,empty:0"
    int GetCurBulletGun(int gun) const;        // the bullets that the player has for the gun
    void AddBulletGun(int gun, int bullets);
    // Sets the gun's bullets to `clipSize`, which is also the result. Ignores `currentBullet`.
    int ReloadAmmo(int currentBullet, int clipSize, int gun);
    void BuySomeBullet(int gun, bool isInBattle);  // adds a free clip; ignores `isInBattle`
    bool CheckCanBuySomeBullet(int gun) const;     // the player has the money for a clip
    bool CheckCanBuySomeBullet(const UpgradeWeaponRecord* gun) const;
    // Takes back bullets that an older version has lent for a battle.
    void RemoveSpecialBullet(int gun, int curSpecialBullet,
                             const std::function<void(int)>& setCurBullet = {});
    void AddArmor();             // gives the first armour, if the player's level is high enough
    void AutoUnlockInventory();  // unlocks nothing, and only loads the gun table
    void UpgradeCurrentArmor();  // only asks whether to upgrade, and never does it
    int GetColorArmor(std::string& hpShow) const;       // 0xRRGGBBAA; `hpShow` becomes "40/50"
    int GetCurArmorPriceUpgrade(int& typePrice) const;  // `typePrice` becomes a PriceType
    int GetCurArmorPriceRepair();
    // A gun token lends the player a gun for one battle. UndoGunToken gives back what the lent gun replaced.
    // No feature lends guns any more, so GunTokenId stays 0.
    int GunTokenId = 0;           // the lent gun, or 0
    int GunTokenSkinIndex = 0;    // the skin that the lent gun wears
    int GunTokenSkinRestore = 0;  // the skin that the player had chosen for the lent gun
    int GunTokenRestore = 0;      // the gun that was in the slot before
    int GunTokenSlotIndex = -1;   // the slot of the lent gun, or -1
    std::string GunTokenPic;      // the picture name of the lent gun
    Change EquipedItemsChange, ArmorItemChange, AmmoChange;

    // ---- missions
    RaidbossRecord* raidbossInfo = nullptr;    // the chosen raid
    MisssionInfo GetCurMissionSelect() const;  // what the player chose on the world map
    BattleConfig* GetCurBattleSelect() const;
    // A battle of the chosen mission type, or of `type`. Null for an unknown number. The daily raid, the
    // squad raid and the hijack have only one battle at a time: they ignore the number.
    BattleConfig* GetConfigByID(int battle) const;
    BattleConfig* GetConfigByID(int battle, MissionType type) const;
    BattleConfig* GetMainMissionBattleConfigById(int battle) const;
    ConfigZombie* GetConfigZombie() const;  // the table of enemies; raids have one of their own
    // The last real mission. After it the game repeats earlier ones with more health ("loop missions").
    int MaxNonLoopMission() const;
    int GetIDBattleTutorial() const { return 1; }
    int GetLowestMissionID() const;  // the lowest mission that the map offers or will offer next
    int GetHighestMissionID() const;
    int GetHighestMissionId_ForTracking() const;  // how far the player is, for analytics
    std::string GetDisplayMissions() const;       // the missions that the map shows: "12;13;"
    void RemoveMissionById(int battle);    // takes a mission that is won off the map, and counts the win
    void RemoveMission(int slot);          // takes the mission at this place off the map
    void RemoveAfterEndMission(int slot);  // removes nothing, and marks the mission as ended
    // Shows the next mission that waits for the place of a mission that was won.
    void CheckRemoveMission(int battle, std::optional<int> slot);
    void ReloadConfigMissions();  // sorts the shown missions by their places
    bool IsBossMission(int battle) const;
    static bool IsCentralBossMission(const BattleConfig* battle);   // the boss doesn't come in a wave
    bool IsWaveBasedBossMission(const BattleConfig* battle) const;  // any boss, in the waves or not
    ZombieRecord* GetFirstBossFromWaveBasedBossMission(const BattleConfig* battle) const;
    static bool IsBossType(ZombieModel type);  // false for bosses of the squad raid and the hijack
    // Whether the battle uses the second (V2) or the third (V3) of the three tables with waves of enemies.
    static bool IsUseZombieSpawnV2(const BattleConfig* battle);
    static bool IsUseZombieSpawnV3(const BattleConfig* battle);
    static bool IsScene(std::string_view bundleName);  // the bundle contains a scene
    double GetCurrentPowerSuggest() const;  // the power that the game recommends for the chosen battle
    double GetPowerSuggest(const BattleConfig* battle) const;  // the same for any battle; 0 for null
    double GetBossWeapointHpRate() const;  // the health of weak points is a multiple of this
    void SetInfoFCP(MissionType type, int mission, bool won);       // sets lastMissionId and isLastMissionWin
    void UpdateBattleResultForPromoTrigger(int mission, bool won);  // nothing reads the result
    std::vector<int> listCurPosMission;  // the places on the map where missions are offered
    int backupLastOneMissionId = -1;     // the highest open mission just before the last win
    // The last mission that ended, or -1 after battles of other modes. Nothing reads these two.
    int lastMissionId = 0;
    bool isLastMissionWin = false;
    engine::RoutineHandle FocusTowerCoroutine;  // points at the tower's icon on the map
    Change DicMissionChange;                    // makes the map draw its missions again

    // ---- battle
    void Init();                    // creates the player and shows the HUD
    PlayerAutoPlay& autoPlay();     // the bot, which does nothing until it is switched on
    void ActiveObjectNeeded();      // switches on the scene's objects that a battle needs
    void ActiveNavMesh();           // switches on the ground on which enemies find their way
    void ResetPlayerPos();          // moves the player to his place in the scene
    int GetPlayerPosIndex() const;  // the number of the player's place in the scene
    static float TimePlayZombieAppear(AppearanceType type);  // seconds that an enemy's entrance takes
    std::vector<engine::Ref<PlayerController>> GetPlayersInRange(engine::Vec3 point, float radius) const;
    // Classic walkers follow invisible agents. One pool holds these agents, the other the walkers' models.
    static engine::SpawnPool& explorerPool();
    static engine::SpawnPool& meshPool();
    static ComponentCache<IHittable>& ColliderCache();  // finds what a bullet hits, by its collider
    static void ClearColliderMapCache();
    engine::Ref<Orvale::BuffModifierController> BuffModifierController();  // created by the first call
    bool IsPlayLongRangeMap() const;    // auto-aim reaches less far in these scenes
    bool IsPlayLongRangeMapV2() const;  // IsPlayLongRangeMap's scenes and three more
    void LogDamage(int gun, double damage) { GunDamageRecord[gun] += damage; }
    engine::Ref<engine::Template> explorerPrefab, explorer_Player;  // the agents of enemies and of the player
    engine::Ref<engine::Component> BigTargetHp;  // the boss, beacon or Humvee whose health the big bar shows
    engine::Ref<InputManager> inputManager;
    engine::Ref<engine::SceneObject> sniperBullet;    // set while a sniper bullet flies
    engine::OrderedMap<int, double> GunDamageRecord;  // damage in this battle, by gun

    bool IsExitBattle = false;       // the player has left the battle in the pause menu
    bool checkShowCutScene = false;  // the battle's load is over
    DESCRIBED_NESTED_ENUM(BattleState, int, NONE = 0, START = 1, END = 2)
    static inline engine::PerRun<BattleState> battleState;
    float battleStart = 0;  // game time in seconds
    // `battleTimeScale` is the speed with which a battle begins. Nothing reads `curTimeScale`.
    float battleTimeScale = 1, curTimeScale = 1;
    // How many enemies were left at the end of the last battle, then the battle's number twice: nothing reads
    // `crtPassedMissionId`, and `lastBattleFinish` is for analytics.
    int zombieRemainInBattle = 0, crtPassedMissionId = -1, lastBattleFinish = 0;
    double totalZombie_HPLost = 0;  // health of all enemies killed in this battle
    short headShotPlusGold = 0;     // the cash that each headshot pays, in spite of the name
    // Developers can change these on the console. With `camFogDepend`, nothing is drawn behind the fog.
    bool cameraAnim = true, camFogDepend = false;
    // `BloodyBulletHoleType` is a BloodyBulletHole::MyType: how a bullet hole finds its place on an enemy.
    int BloodyBulletHoleType = 2, cheatHp = 0;  // `cheatHp`: the player's health, or 0 for the usual health
    std::vector<float> cheatGunBonus;           // replaces the bonuses of all gun skins
    std::vector<std::string> listSkillCheat;    // skills that developers try out
    std::string accuracyRate;                   // nothing reads this

    // What the result screen remembers of earlier battles.
    float percentLoseReward = 30;  // per cent of the reward that a lost battle pays
    int consWin = 0;               // wins in a row
    int countLose = 0, countLoseToSale = 0, countLoseToAd = 0;  // losses in this run; nothing reads them
    // A MissionType, and the last battle that was won. Nothing reads these two.
    int backupBattleType = -1, backupLastWinMission = 0;
    std::string lastMainMissionStatus = "N/A";  // "WIN" or "LOSE"; nothing reads this

    // ---- player: his level and his settings
    int level() const;
    void SetLevel(int level);
    int levelQuestMission() const;         // the main quests pay more at a higher level
    void SetLevelQuestMission(int level);  // also sets the player's level
    Change LevelChange;
    float GetSensitivity() const;
    void SetDataSensitivity(float sensitivity);
    float GetValueSliderSen() const;    // the sensitivity as a slider's value from 0 to 1
    void SetSensitivity(float slider);  // takes a slider's value from 0 to 1
    float minSensitivity = 0.1f, maxSensitivity = 3;
    ZombieQuality zombieQuality() const { return _zombieQuality; }
    void SetZombieQuality(ZombieQuality quality);   // loads the map again
    Change OnZombieQualityChanged;                  // nothing listens to this event
    static std::string ParseMinute(float seconds);  // "02" for 125 seconds
    static std::string ParseSecond(float seconds);  // "05" for 125 seconds

    // ---- purchases
    bool IsPaidUser() const;  // has ever bought something with real money
    // Not the opposite of IsPaidUser: for a player whose `userType` isn't 0, both can be false.
    bool IsFreeUser() const;
    int GetUserTypeLTV() const;  // 0 to 9: how much money the player has spent, for analytics
    // The products that the player has bought. "Trimmed" stands for the latest `limit` products.
    std::vector<std::string> GetPrevPurchasedArr() const;
    std::vector<std::string> GetTrimmedPrevPurchasedArr(int limit) const;
    std::string GetTrimmedPrevPurchase(int limit) const;
    bool UserBoughThisSKU(std::string_view sku) const;
    // The player already owns all guns and skins of the pack, so it is not offered.
    bool canSkipPromoPack(const RecommendPackRecord& pack, ConfigRecommendPackItem& items) const;
    bool IsOfferSkinExistFromUserStock(int id, ConfigRecommend& offers, ConfigRecommendPack& packs,
                                       ConfigRecommendPackItem& items) const;
    void SubscriptionAdsOffer_Register(int days);  // adds days without ads; 999,999 stands for ever
    void SubscriptionAdsOffer_UnRegister();        // shows ads again from now on
    bool IsSubscriptionAdsOffer();                 // the player sees no ads now
    void CheckStatusSubscriptionAdsOffer();        // begins or ends the time without ads, if that is due
    std::string prevPurchased;  // the ids of all products bought so far, each followed by ";"
    // The player has bought gold with real money, and has restored his purchases on this device.
    bool isPurchasedGold = false, isUsedRestoreNonConsumablePurchaseInThisDevice = false;
    // The shown special offer, or -1. "Form 2" is the second set of tables with such offers.
    int specialOfferCurrentId = -1, specialOfferForm2CurrentId = -1;
    float timeToCheckSkipPromoPack = 0;                             // nothing reads this
    static inline engine::PerRun<bool> showNotiForPromoPack{true};  // marks the promotion on the map with "!"

    // ---- Events for the map's notices. The Call… operations let other classes post them.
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
    // Which effects the map shows, and whether a bar on the map suggests quests.
    static constexpr bool useMapEffect_Snow = true, useMapEffect_Scanner = true;
    static constexpr bool useMapEffect_Cloud = false, useMapEffect_Flame = false;
    static constexpr bool useNoticePanelForQuest = false;
    // Nothing reads `isReadyToHandleChallengeMode`. `isFirstDailyQuest` marks the player's first day.
    // `isUserChooseRating`: the player has tapped a star in the popup that asks for a rating.
    bool isReadyToHandleChallengeMode = false, isFirstDailyQuest = false, isUserChooseRating = false;

    // ---- Retired features. Older screens still ask about them, and get fixed answers. Nothing posts these
    // events.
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
    static int GetOverHeatLevel(int, float& percentDam, float&) {
        percentDam = 10;
        return 3;
    }
    static void NotiChallenge(std::string_view) {}
    static int grenadesCount() { return 0; }
    static void UpdateGrenades(TradeFeature, int, bool) {}
    static void UpdateAidKit(TradeFeature, int, bool) {}
    static void AddBoostItems(TradeFeature, int /*itemId*/, int /*amount*/, bool /*hidesNumber*/) {}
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
    void InitSystem();     // reads the tables, in the first frame
    bool HandleBackKey();  // true if a tutorial or a screen has taken the key; the frame then ends here
    void ChangeState();
    std::optional<SceneID> SceneOfBattle() const;
    std::optional<engine::Vec3> StandPointOnGround() const;  // where a battle puts the player's feet
    void EnterMap();
    void EnterBattleLoad();
    void EnterBattle();

    bool CanPauseBattle() const;
    void SaveBeforeQuit();
    void WaitForApplicationQuit(float delay);  // real seconds
    void LoginAndStartDay();
    engine::Routine<> LoginOnceOnline();
    engine::Routine<> TellThatServerIsAway();  // once a day
    engine::Routine<> AfterServerTime(void (DSystem::*operation)());
    void StartAdsOffer();
    void SetAdsOfferEnd(std::int64_t time);
    void SettleAdsOffer();  // ends the time without ads, or lets it go on, by the server's clock

    engine::Routine<> DownloadSkin(std::string sprite);
    engine::Routine<> DownloadBundleAndGetSprite(std::string bundle, std::string sprite,
                                                 std::shared_ptr<SpriteAnswers> answers);
    engine::Routine<> LoadOrDownloadScene(std::string scene);
    void PrepareDownloadBundles(engine::Ref<engine::SceneObject> owner, const BundleNames& files,
                                Action callback);
    engine::Routine<> DownloadBundlesCoroutine(BundleNames files);

    void UpdateBuffer();  // records the frame rate
    void CalculateFPS();
    void CheckUpdateTimePlayingGame();
    void ClosePlayedMinutes();  // adds the time since the last call to playingTimeInMin
    bool IsInFirstPlay() const;
    void GiveDefaultGuns();
    void MendStraySlot() const;  // repairs the gun slots of a save from an older version
    void SetCash(std::int64_t& wallet, std::int64_t cash);
    // Adds the amount to the player's totals, and tells analytics.
    void CountTrade(VirtualCurrency currency, std::int64_t value, TradeFeature reason,
                    std::string_view itemId, int level);
    void OpenBank(ShopBankCategoryType tab);
    // Adds `value` to `count`. Without `hidesNumber` it also goes into `shown`, the number that floats up.
    void AddCounted(int& count, int value, bool hidesNumber, int& shown);
    void AddToWallet(std::int64_t& wallet, std::int64_t value);  // ignores negative amounts
    // The gun's row for the player's gun level, or for level 1 if he doesn't own the gun.
    UpgradeWeaponRecord* GunAsHeld(int gun) const;
    void GrantSkin(const ItemConfig& gun, int skin, int parts, bool equip);
    void GrantGun(const ItemConfig& gun, bool owned);  // without `owned`, the shop only sells the gun

    ZombieQuality _zombieQuality = ZombieQuality::High;
    bool isNetworkAvailable_private = false;
    bool hasLoadFailureToShow = false, savesAtEnd = true;
    float realTimeStartPlayingGame = 0;      // real time up to which the played minutes are counted
    float totalTime = 0;                     // seconds of the recorded frames
    int frameCount = 0, DropContinuous = 0;  // recorded frames, and slow frames in a row
    int _winInRow = 0;                       // only for UpdateBattleResultForPromoTrigger
    bool _triggered = false;                 // only for UpdateBattleResultForPromoTrigger
    std::shared_ptr<PlayerAutoPlay> bot;
    engine::Ref<Orvale::BuffModifierController> buffModifier;
    engine::OrderedMap<int, std::shared_ptr<SkillSpAbConfig>> dicSkillConfig;  // the sums, by branch
};

}  // namespace Orvale
