#include <functional>
#include <set>

#include "battle/camera_slow_motion.h"
#include "battle/slowmotion_controller.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/commands/command.h"
#include "debug/overlays/box_logs.h"
#include "engine/animation/animator.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/visual.h"
#include "engine/scene/scene.h"
#include "engine/services/device_services.h"
#include "engine/services/service_panel.h"
#include "game/helpers/game_text.h"
#include "game/performance/optimize_controller.h"
#include "game/records/daily_quest_data.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/passes/pass_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/real_time_controller.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "meta/tower/tower_info_view.h"
#include "services/ads/ad_video_manager.h"
#include "shop/promotions/basic_packs_promotion_system.h"
#include "shop/promotions/promotion_system.h"
#include "terms/shared_text.h"
#include "tests/console/console_game.h"
#include "tests/support/outbreak.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"
#include "zombies/body/shadow_controller.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {
namespace {

using engine::SettingsStore, test::ConsoleGame;

// Each starts from what those before it have left. An answer that ends in "…" is its beginning.
struct CommandCase {
    std::string line, answer;
    std::function<bool()> hasWorked = {};
};
#define THEN(...) [] { return static_cast<bool>(__VA_ARGS__); }

DSystem& Sys() { return *DSystem::instance(); }
DataNetworkTransfer::UserData& Save() { return *Sys().userData; }
PassSystem& Passes() { return *PassSystem::instance(); }
RaidBossSaveData_QZ2& Raid() { return RaidBossManager_QZ2::instance()->current_SaveData_RaidBoss_QZ2; }
CardCollection& Deck() { return CardSystemController::Instance()->DicActiveCard(); }
Booster& DamageBooster() { return BoosterManager::Of(BoosterType::Damage); }
ZombieBase& FirstEnemy() { return *Sys().zombilePool->Zombies().front(); }
AdVideoManager& AdManager() { return *AdVideoManager::Instance(); }
engine::Notifications& Reminders() { return engine::Notifications::Current(); }
bool WasLogged(std::string_view text) {
    return FastPlay::instance()->logWindow->strConsoleLogs.find(text) != text.npos;
}

bool IsQueued(PopupController::POPUP_NAME name) {
    return std::ranges::any_of(PopupController::Instance()->PopupList,
                               [name](const auto& popup) { return popup->PopupName == name; });
}

const std::vector<CommandCase> kOnMap{
    {"-ADDCASH 5", "Command not found! (-ADDCASH)"},
    {"12", " Force mission 12",
     THEN(FastPlay::missionID() == 12 && SettingsStore::GetInt("saveMission") == 12)},
    {"-5", " Remove force mission ", THEN(FastPlay::missionID() == 0)},

    {"-addcash 2147483647", "Add 2147483647 cash"},
    {"-addcash 2147483647", "Add 2147483647 cash", THEN(Sys().gameMoney() > 4'000'000'000)},
    {"-resetcash", "Reset cash", THEN(Sys().gameMoney() == 0)},
    {"-addcash  100", "Add 0 cash", THEN(Sys().gameMoney() == 0)},
    {"-resetgold", "Reset gold", THEN(Sys().payMoney() == 0)},
    {"-addgold 7", "Add 7 gold", THEN(Sys().payMoney() == 7)},
    {"-addcoin -1", "", THEN(Save().EST_coin == 0)},
    {"-addcoin 3", "Add est coin: 3", THEN(Save().EST_coin == 3)},
    {"-addtoken 4", "Add est token: 4", THEN(Save().EST_currentToken == 4)},
    {"-addhijackticket 50", "Add hijack ticket: 50", THEN(Save().hijackTicket >= 50)},
    {"-addraidbossticket x", "Add raidboss ticket: 0"},
    {"-addluckyspinnerticket 2", "Add lucky spinner ticket: 2", THEN(Save().luckySpinnerTicket == 2)},
    {"-addwheeloffortuneticket 3", "Add lucky spinner ticket: 3", THEN(Save().luckySpinnerTicket == 5)},
    {"-add_spinner_ads -2", "", THEN(LuckySpinnerManager::AdsSpins.Left() == 3)},
    {"-add_spinner_free -9", "", THEN(LuckySpinnerManager::FreeSpins.Left() == 0)},
    {"-add_spinner_free 1", "", THEN(LuckySpinnerManager::FreeSpins.Left() == 1)},
    {"-afkadd 5 5", ""},
    {"-afkadd -1", "Afk reward added more -1 mins", THEN(Save().AFKStartTime() >= 600'000'000)},
    {"-db 100000", "daily bonus day 100000", THEN(Save().countLastDayGift < 0)},
    {"-db -100000", "daily bonus day -100000"},
    {"-lcp 70", "Legacy collection progress increase 70",
     THEN(Save().legacyCollectionMainMissionCompleted >= 70)},
    {"-completequest", "", THEN(Save().dailyQuestData().at(0).status == DailyQuestStatus::DONE)},
    {"-addboost 5", "Wrong params!"},
    {"-addboost 5 1", "There is no boost item GunToken yet"},
    {"-addbox 1 1", "There is no raid box High yet"},
    {"-gachalv 7", "Gacha Level Now: 7", THEN(BoxGachaManager::PlayerGachaLevel.Get() == 7)},
    {"-boxguarantee", "…"},
    {"-supplybox get 1", "Get booster Damage", THEN(DamageBooster().RemainItems > 0)},
    {"-supplybox clear 1", "Clear 1 booster Damage"},
    {"-supplybox clearall", "Clear all booster", THEN(DamageBooster().RemainItems == 0)},
    {"-supplybox clear 1", "Fail! No booster Damage left", THEN(DamageBooster().RemainItems == 0)},
    {"-supplybox lv 1 2", "Set booster Damage to level 2", THEN(DamageBooster().Lv == 2)},
    {"-supplybox resetads 1", "Reset ads booster Damage", THEN(DamageBooster().RemainAds > 0)},

    {"-addgun 999", "Fail! gun Id wrong params!"},
    {"-addgun 9", "Add gun id 9", THEN(Save().Unlockinventory().contains(9))},
    {"-removegun 9", "Remove gun id 9", THEN(!Save().Unlockinventory().contains(9))},
    {"-allgun", "", THEN(Save().Unlockinventory().contains(9))},
    {"-addlv 0", "Fail! The gun level must be from 1 to 900"},
    {"-addlv 6", "Add level Success! 6", THEN(Save().GunLevel() == 6)},
    {"-rank -1", "Fail! The rank must be…", THEN(Save().RankLevel() == 0)},
    {"-rank 2", "Up Rank To: 2", THEN(Save().RankLevel() == 2)},
    {"-pr 11 1e30", "", THEN(Save().GunLevel() == 170 && Save().rankLevel > 0)},
    {"-pr 11 0.001", "", THEN(Save().GunLevel() == 1 && Save().rankLevel == 0)},
    {"-power 1", "Updated 0 lv, 0 gun, 0 rank"},
    {"-power much", "Cannot parse float much"},
    {"-power 20000", "Updated…", THEN(GunSystem::instance()->GetFirePowerUI() >= 20000)},
    {"-allskin", "Unlock all gun skin success!"},
    {"-unhide_skin", "Show All Skin In Gun Shop", THEN(FastPlay::UnhideSkin())},
    {"-gun -id 10", "Fail! Reset level gun wrong params!"},
    {"-gun -id 999 -lv 5", "GunId 999 not found in inventory"},
    {"-gun -lv 901 -id 10", "Fail! The gun level must be from 1 to 900"},
    {"-gun -lv 5 -id 10", "Reset GunId 10 level 5",
     THEN(Save().GunLevel() == 5 && Save().Inventory()[10] == 5)},
    {"-zb_kill 10 77", " Add Gun Kill…", THEN(Save().GunKillZb[10] == 77)},
    {"-gunbonus 1.5", "Dmg: 1.5, Firerate: 0, Clipsize: 0, Crit: 0, Pen: 0, Acc: 0"},
    {"-gunbonus 1/2/3.5/4/5/6", "Wrong param. Some value is not float!",
     THEN(Sys().cheatGunBonus.at(0) == 1.5f)},
    {"-gunbonus 1/2/3", "Wrong param. Only 3 inputs. Need 6 inputs!"},
    {"-gunbonus off", "Turn off gun bonus cheat", THEN(Sys().cheatGunBonus.empty())},
    {"-deleteallcards", "Delete all cards", THEN(Deck().empty())},
    {"-cheatcard 1 20", "Add card 1; amount: 20", THEN(Deck()[1].Quantity == 20)},
    {"-cheatcardlv 1 4", "Cheat card 1 to lv 4", THEN(Deck()[1].Level == 4)},
    {"-resetcardslv", "Reset all cards level", THEN(Deck()[1].Level == 1)},
    {"-deletecard 1", "Delete card 1;", THEN(Deck().empty())},
    {"-unlockallcards", "Unlock all cards", THEN(*CardSystemController::CheatUnlockAllCards)},

    {"-mission 14", "Force mission 14",
     THEN(FastPlay::missionID() == 14 && Save().HighestMissionWonId() == 14)},
    {"-mission 0", "Remove force mission ", THEN(FastPlay::missionID() == 0)},
    {"-skip 20", "Force mission 20", THEN(FastPlay::missionID() == 0 && Save().HighestMissionWonId() == 20)},
    {"-find_zb unicorn", "Cannot parse unicorn"},
    {"-find_zb 64000", "Zombie 64000 spawns in no mission", THEN(Save().HighestMissionWonId() == 20)},
    {"-find_zb 144", "Zombie 144 spawn at mission 21"},
    {"-find_zb dog 2", "Zombie Dog spawn at mission 5", THEN(Save().HighestMissionWonId() == 4)},
    {"-complete_tutorial", "",
     THEN(Save().HighestMissionWonId() == 3 && Sys().CheckHaveGun(Save().EquipedItems()[0]))},
    {"-removegun 10", "Fail! Gun id 10 is equipped", THEN(Sys().CheckHaveGun(10))},
    {"-towermode 0", "Cheat TowerMode to level 0", THEN(TowerInfoView::CurTower() == 1)},
    {"-fm_lv x", " Add FarmMode Level1"},
    {"-fm_lv 20", " Add FarmMode Level20", THEN(FarmModeManager::Instance()->LevelToOpen() == 20)},
    {"-fm_limit x", " Add FarmMode Limit3", THEN(SettingsStore::Has("farmmode_data"))},
    {"-fm_limit_ad 2", " Add FarmMode Limit2"},
    {"-eventbosskill 4", "Set event boss killed = 4", THEN(Save().EST_NumOfBossKill == 4)},
    {"-hp 500", "set player hp 500", THEN(Sys().cheatHp == 500)},
    {"-lsonoff 0", "lsonoff 0", THEN(!Save().isEnableXRay)},
    {"-zombie_pool_size 07", "Change zombie pool size = 07", THEN(ZombiePoolManager::PoolSize() == 7)},
    {"-camset 1", "Set Camera Depend On Fog Weather True", THEN(Sys().camFogDepend)},
    {"-cachemesh 2", "use cache original mesh: 2", THEN(FastPlay::instance()->useCacheOriginalMesh)},
    {"-bbh 1", "", THEN(Sys().BloodyBulletHoleType == 1)},
    {"-opt1 settingBtn", "", THEN(!engine::FindObject("settingBtn"))},
    {"-opt1 settingBtn", "", THEN(engine::FindObject("settingBtn"))},

    {"-log", "", THEN(FastPlay::instance()->logWindow->isShowLogBoard())},
    {"-log", "", THEN(!FastPlay::instance()->logWindow->isShowLogBoard())},
    {"-logoff", ""},
    {"-viewmanager_topmost", "List Topmost = {…", THEN(!WasLogged("List Topmost"))},
    {"-logon", ""},
    {"-viewmanager_main", "List Main = {…", THEN(WasLogged("--> gui: List Main = {"))},
    {"-popupcontroller_current", "PopupController.Intance.CurPopup = …"},
    {"-popupcontroller_list", "PopupController.Intance.PopupList = {…"},
    {"-fps on", "show fps", THEN(FastPlay::instance()->showFps)},
    {"-fps maybe", "Fail! Wrong params!"},
    {"-hudfps", "", THEN(FastPlay::instance()->hudFps->IsActive())},
    {"-graph", "", THEN(FastPlay::instance()->frameGraph->IsActive())},
    {"-logfps 1", ""},
    {"-fpstool", ""},
    {"-console", "", THEN(FastPlay::instance()->IsShown())},
    {"-memory", "", THEN(!FastPlay::instance()->IsShown())},
    {"-maplog on", "The map's UI log is on", THEN(ControlMapHelper::IsLog())},
    {"-lang de", "Not found lang de!"},
    {"-nextlang", "Change lang…",
     THEN(Save().countryCode == "DE" && DUtil::GetString(SharedText::kClaim) == "Abholen")},
    {"-lang US", "Change lang…", THEN(Save().countryCode == "US")},
    {"-lowmem", "Trigger low memory", THEN(Sys().TriggerLowMemory)},
    {"-bundle_version", ""},
    {"-clearab", ""},
    {"-localconfig", "", THEN(FastPlay::localConfig())},
    {"-getpref i cheatLocalResource", "1"},
    {"-getpref i nothing", "Don't have key nothing"},
    {"-variant /no/such.txt", "Fail! There is no file /no/such.txt"},
    {"-variant tours/profiles/cheater.json", "", THEN(SettingsStore::Has("config variant: cheater.json"))},
    {"-rbd a", "Wrong params!!!"},
    {"-rbd a b", "Replace bundle a with b", THEN(FastPlay::instance()->cheatBundleNames["a"] == "b")},
    {"-devicetime 0", "Used server time - plz restart",
     THEN(SettingsStore::GetText("use_device_time") == "0")},
    {"-fakenetstate 1", "Net available!", THEN(SettingsStore::GetText("fakeNetworkState") == "1")},
    {"-usefakenet 1", "Used fake network - plz restart",
     THEN(SettingsStore::GetText("usefakeNetwork") == "1")},
    {"-dfx on", "", THEN(SettingsStore::GetInt("ppDebug") == 1)},
    {"-loaddata other", "Load data\nFail!…", THEN(Save().ggid != "other")},

    {"-init_max", "Init Ads Mediation"},
    {"-load_rv", "Start load Rewarded Ads Video"},
    {"-no_fill_rv on", "set rv no fill", THEN(AdManager().rewardedAdController->SimulateNoFill)},
    {"-no_fill_rv off", "set rv default", THEN(!AdManager().rewardedAdController->SimulateNoFill)},
    {"-no_fill_iv x", "Fail! Wrong params!"},
    {"-no_fill_tier_rv 2", "set rv no fill for first 2 tiers"},
    {"-no_fill_tier_iv", "Fail! Wrong params!"},
    {"-show_rv RAID_BOSS", ""},
    {"-show_rv 25", "Show rewarded ads SEGMENT_ID raid_boss"},
    {"-close_rv", "Close rewarded ads current SEGMENT_ID =…"},
    {"-count_ad -1", ""},
    {"-count_ad 12", "", THEN(AdManager().AdCountEndBattle() == 12)},
    {"-debugnativeads 1", "Active native ads debugger", THEN(engine::FindObject("autoChange"))},
    {"-debugnativeads 0", "Deactive native ads debugger", THEN(!engine::FindObject("autoChange"))},
    {"-noti 7 5178 x", ""},
    {"-noti 7 5178 60", "Push Test Notifications", THEN(Reminders().scheduled.back().id == 7)},
    {"-noti_all all 5178 60", "Push Test Notifications all",
     THEN(Reminders().Count() == 3 && Reminders().scheduled.back().text.ends_with(" 03"))},
    {"-noti_daily_01 x 5178 5", "Push Test Notifications Daily 1", THEN(Reminders().Count() == 3)},
    {"-noti_daily_02 x 5178 5", "Push Test Notifications Daily 2",
     THEN(Reminders().scheduled.back().id == 1)},
    {"-noti_daily_03 x 5178 5", "Push Test Notifications Daily 3",
     THEN(Reminders().scheduled.back().id == 2)},
    {"-gga_show_panel", "", THEN(engine::FindObject("achievements 21"))},
    {"-gga_hide_panel", "", THEN(!engine::FindObject("achievements 21"))},
    {"-gga_display", ""},
    {"-gga_unlock firstspin", ""},
    {"-gga_unlock FirstSpin", "", THEN(SettingsStore::GetInt("ga_unlocked_first_spin") == 1)},
    {"-gga_increase 1 3", "", THEN(SettingsStore::GetInt("ga_steps_zombie_hunter") == 3)},
    {"-aflid", "", THEN(engine::Sharing::Current().mailed.body.starts_with("MailID:"))},
    {"-display_remote_config", "", THEN(WasLogged("--> remote config: iv_show_delay : 10"))},
    {"-abtest 1 A", "", THEN(!Save().abTestUserData.contains(1))},

    {"-getbox 5", "Get box ", THEN(!Deck().empty())},
    {"-resetboxopencount", "Reset box open count",
     THEN(BoxGachaManager::GetBoxOpenCount(BoxType::UPPER) == 0)},
    {"-opt", "", THEN(OptimizeController::Instance()->IsActive())},
    {"-gui", "Show GUI!", THEN(engine::FindObject("Open Popup_RatingView"))},
    {"-dmessagebox_fail", "DMessageBox show"},
    {"-dmessagebox_blank", "DMessageBox show"},
    {"-adtestsuite", "Ads Mediation integration test suite launched",
     THEN(engine::ServicePanel::IsAnyOpen())},
    {"-restart", ""},

    {"-piggystep 3", "PIGGYBANK STEP: 3"},
    {"-piggylevel 99", "PIGGYBANK LEVEL: 3", THEN(Save().piggyBank_PigLevel == 3)},
    {"-piggyend 60", "PIGGYBANK LAST TIME ",
     THEN(Save().piggyBank_CurStep == 9 && Save().piggyBank_ExpirationTime > 0)},
    {"-piggyreset", "PIGGYBANK RESET ALL!!!",
     THEN(Save().piggyBank_PigLevel == 1 && Save().piggyBank_CurStep == 1)},
    {"-promoshow", "Re-Show All Promo", THEN(PromotionSystem::instance()->Dic_PromoPacksUnlocked().empty())},
    {"-cashgoldpromoremain 90", "Cash gold promotion remaining time: 90s",
     THEN(BasicPacksPromotionSystem::RemainingTime(PriceType::PriceTypePay) > 0)},
    {"-resetcashgoldpromo", "Reset cash gold promotion",
     THEN(BasicPacksPromotionSystem::RemainingTime(PriceType::PriceTypePay) == 0)},
    {"-ccb_time 5", "Combo card box pack time: 5 minutes",
     THEN(SettingsStore::GetInt("cheatComboCardBoxPackLimitedTime") == 5)},
    {"-ccb_time -1", "Remove cheat combo card box pack time"},
    {"-qpasslastsale_time 5", "Daily pass last sale pack time: 5 minutes"},

    {"-qpass_exp perhaps", "Add EXP QuestPass Failed!!! "},
    {"-qpass_exp 300", "Add EXP QuestPass: 300", THEN(Passes().DailyPassData().passTier == 2)},
    {"-rpass_exp 0", "Add EXP RaidPass: 0",
     [] {
         Passes().RaidPassData().startTimeInTick = engine::DateTime(2025, 3, 3).Ticks();
         return true;
     }},
    {"-qpass_remain 90", "Cheat daily pass remaining time: 90 second",
     THEN(Passes().RemainTime_DailyPass() <= 90 * engine::TimeSpan::kSecond)},
    {"-qpass_remain 0", "Turn off cheat daily pass remaining time",
     THEN(Passes().RemainTime_DailyPass() > engine::TimeSpan::kDay)},
    {"-qpass_season 1", "Only cheat future season"},
    {"-qpass_season 4", "Cheat daily pass season 4", THEN(Passes().DailyPassData().seasonId == 3)},
    {"-rpass_update_remain", "Update Remain time:…"},
    {"-rpass_set_start then 12:00", "Wrong format !!! "},
    {"-rpass_set_duration long", ""},
    {"-rpass_set_interval long", ""},
    {"-rpass_set_end 2025-04-01", ""},
    {"-rpass_set_end soon", "Wrong format !!! "},
    {"-qpass_reset", "", THEN(Passes().DailyPassData().passTier == 1)},
    {"-rpass_reset", "", THEN(Passes().RaidPassData().startTimeInTick == 0)},
    {"-set_elo_local Spring", "Cannot find config Spring"},
    {"-elo_gacha_box_lv 3", ""},
    {"-elo_gacha_box_rate 1 2 x 4 5", ""},
    {"-elo_gacha_box_rate 1 2 3 4 5.5", "Set rate gacha box 1;2;3;4;5.5"},
    {"-time 60", " Current Cheat 60 | Timestamp Cheat …",
     THEN(RealTimeController::Instance->GetCheatTime() == "60")},
    {"-time 0", " Current Cheat 0 | Timestamp Cheat …"},
    {"-rb_gen", " Generate new boss  "},
    {"-rb_gen_index 1", " Generate new boss by index 1", THEN(Raid().current_Boss_Index == 1)},
    {"-rb_addlm 2", " Add RaidBoss Limit 2"},
    {"-rb_addlm_ads 1001", "Fail! Tries must be…"},

    {"-fundpopup", "Growth Fund Reset PopUp! ", THEN(IsQueued(PopupController::POPUP_NAME::GROWTH_FUND))},
    {"-flashsale", "", THEN(IsQueued(PopupController::POPUP_NAME::ONETIMEOFFER))},

    {"-insert_leaderboard Nora 5 US pay", ""},
    {"-addrange_leaderboard 3 Nora 1-9 US free", ""},
    {"-rpass_log_config", ""},
    {"-eshorttime_log_config", ""},
};

const std::vector<CommandCase> kInBattle{
    {"-sm100 1", "sm100 1", THEN(SlowmotionController::Instance()->AlwaysActive)},
    {"-ls100 1", "ls100 1", THEN(CameraSlowMotion::instance()->LastShot100)},
    {"-timescale -1", "Fail! The timescale must be from 0 to 100"},
    {"-timescale 0.5", "Set timescale 0.5", THEN(engine::Time::Scale() == 0.5f)},
    {"-logZombie", "", THEN(WasLogged("=======Zombie: "))},
    {"-agent 0", "", THEN(FirstEnemy().GetNavMeshAgent()->GetAvoidance() == engine::Avoidance::Low)},
    {"-bone 1", ""},
    {"-onoffScene 0", ""},
    {"-onoffShadow 0", "", THEN(!FirstEnemy().Object().GetBelow<ShadowController>())},
    {"-onoffMesh 0", "", THEN(!FirstEnemy().Object().GetBelow<engine::Visual>()->IsEnabled())},
    {"-onoffAnimator 0", "", THEN(!FirstEnemy().GetAnimator()->IsEnabled())},
    {"-onoffZombie 0", "", THEN(!FirstEnemy().Object().IsActive())},
    {"-onoffZombie 1", "", THEN(FirstEnemy().Object().IsActive())},
    {"-autoplay perhaps", ""},
    {"-autoplay on", "Auto-play is : ON", THEN(CheatManager::Instance()->BotFights())},
    {"-autoplay off", "Auto-play is : OFF", THEN(!CheatManager::Instance()->BotFights())},
};

void Check(ConsoleGame& game, const std::vector<CommandCase>& cases) {
    constexpr std::string_view kAndSoOn = "…";
    for (const auto& [line, answer, hasWorked] : cases) {
        SCOPED_TRACE(line);
        game.Run(0.1f);  // the one before may answer late
        const std::string given = game.Enter(line);
        if (answer.ends_with(kAndSoOn))
            EXPECT_TRUE(!given.empty() &&
                        given.starts_with(answer.substr(0, answer.size() - kAndSoOn.size())))
                << given;
        else
            EXPECT_EQ(given, answer);
        EXPECT_TRUE(!hasWorked || hasWorked());
    }
}

void MeetEnemies(ConsoleGame& game) {
    game.StartBattle(11);
    game.RunUntil([] { return Sys().zombilePool->NumOfActiveZombie() > 0; }, "an enemy");
}

TEST(Commands, WorkOnTheMap) {
    ConsoleGame game;
    Check(game, kOnMap);
    game.RunUntil(engine::FrameLoop::WantsToQuit, "the restart");
}

TEST(Commands, WorkInABattle) {
    ConsoleGame game;
    MeetEnemies(game);
    Check(game, kInBattle);
}

TEST(Commands, TellOfTheShortTimeEvent) {
    ConsoleGame game;
    test::WaitForOutbreak(game, EventShortTimeController::MyState::InNormalSpaceEvent);
    EXPECT_EQ(game.Enter("-insert_leaderboard Nora 0 US pay"), "Input user data error");
    game.Enter("-eshorttime_log_config");
    game.Run(0.5f);
    const std::string answer = FastPlay::instance()->commandRespStatus->Text();
    EXPECT_NE(answer.find("Event name: Outbreak_Sprint"), std::string::npos) << answer;
}

TEST(Commands, EachHasACaseAndAWordOfItsOwn) {
    std::set<std::string, std::less<>> untaken;
    for (const auto* cases : {&kOnMap, &kInBattle})
        for (const CommandCase& one : *cases) untaken.insert(one.line.substr(0, one.line.find(' ')));
    for (const Commands::Command& command : Commands::All())
        EXPECT_EQ(untaken.erase(std::string(command.word)), 1u) << command.word;
}

// A command may fail, with an error of the console's. Nothing else may, then or later.
void SweepArguments(ConsoleGame& game) {
    std::string line;
    engine::log::SetFilter([&](engine::log::Level level, std::string_view text) {
        const bool isOfConsole = text.find("FastPlay") != text.npos || text == "Invalid mission";
        EXPECT_TRUE(level != engine::log::Level::Error || isOfConsole) << line << ": " << text;
        return true;
    });
    for (const Commands::Command& command : Commands::All()) {
        if (command.word == "-restart") continue;
        for (const char* arguments : {"", " x y z", " nan 1e38", " -2147483648 -2147483648", " 0 0",
                                      " 1 2147483647", " 2147483647", " 2147483647 2147483647", " 9999"}) {
            game.Enter(line = std::string(command.word) + arguments);
            if (command.arguments.empty() && command.word != "-gun") break;
        }
    }
    line = "afterwards";
    game.Run(3);
    Sys().SaveGameLocal();
    game.Restart();
    game.GoToMap();
    EXPECT_TRUE(Sys().isDataLoadOK);
    game.StartBattle(11);
    game.Run(3);
    engine::log::SetFilter(nullptr);
}

TEST(Commands, SurviveAnyArgumentsOnTheMap) {
    ConsoleGame game;
    SweepArguments(game);
}

TEST(Commands, SurviveAnyArgumentsInABattle) {
    ConsoleGame game;
    MeetEnemies(game);
    SweepArguments(game);
}

}  // namespace
}  // namespace Orvale
