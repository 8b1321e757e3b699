#include "liveops/raid_boss/raid_boss_qz2_view.h"

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/liveops/config_raidboss.h"
#include "core/double_extensions.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/scene/template.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/passes/pass_notifiers.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/raid_pass_flow.h"
#include "liveops/passes/screens/season_pass_view.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "services/ads/ad_video_manager.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "tutorial/tutorial_hand.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/parts/notification_dot.h"
#include "ui/screens/loading/place_backdrop.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/mission/battle_equipment.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/screens/mission/download_scene_ugui_ctrl.h"
#include "ui/screens/mission/try_buttons.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using engine::Tween, engine::Vec3;

DESCRIBE(RaidBoss_QZ2_View, txt_CountDown, txt_BossName, txt_RemainTicket, txt_HighestDamage_Value,
         txt_LastBattleDamage_Value, txt_RaidPass_Tier, txt_PassEventTime, startBtn, startBtnByTicket,
         startBtnByAds, outOfAttemptBtn, btn_SweepLock, btn_Sweep, btn_SweepTicket, btn_SweepAds,
         btn_SweepOutOfAttemp, picScene, picZB, battleEquipment, downloadCtrl, redNoti,
         raidBoss_MissionInfo_NoServerTime, raidBoss_MissionInfo_Group, go_GroupPass, go_RaidPassEXP,
         go_GroupPass_Icon, go_GroupPass_NoServerTime, effectExpIncrease, OnClickPlay, OnClickPlayByAds,
         OnClick_Sweep, OnClickSweepByAds, OnClick_OpenRaidPass, OnClickGetTicket, ShowPopUpRequirePass)

namespace {

constexpr int kNextBossText = 101755, kRaidGuideText = 101880, kGetTicketText = 102600;
constexpr EventID kRaidRoomPass = EventID::BATTLEPASS_RAIDBOSS;  // the pass that this screen shows
// The free tries of a day, and those for ads.
constexpr TryButtons::Limits kTriesADay{DDefine::RAIDBOSS_QZ2_LIMIT_PLAY_PERDAY,
                                        DDefine::RAIDBOSS_QZ2_LIMIT_PLAY_PERDAY};

// Whether the game knows when the seasons of the raid pass are.
bool HasRaidSeason() {
    const UserRaidPassData& pass = PassSystem::instance()->RaidPassData();
    return pass.startTimeInTick > 0 && pass.done_CheckDataEvent;
}

RaidBossManager_QZ2& Raid() { return *RaidBossManager_QZ2::instance(); }
bool IsTimeKnown() { return ServerConfigManager::instance()->HaveServerTime; }

// The guide explains the raid on the player's first visit, and points at the start button. TrackData reports
// these steps to analytics.
engine::Routine<> RaidLesson(QuickTutorial::Node start) {
    co_await QuickTutorial::Expect(engine::Until(
        [] { return RaidBoss_QZ2_View::Instance && RaidBoss_QZ2_View::Instance->Object().IsActive(); }));
    co_await QuickTutorial::ShowNPC(DUtil::GetString(kRaidGuideText));
    co_await QuickTutorial::TrackData(1, "RAIDBOSS");
    co_await QuickTutorial::ShowNode(start, /*onWorldMap=*/false);
    co_await QuickTutorial::TrackData(2, "RAIDBOSS");
}

// Shows an ad that pays a try. If the process is killed during the ad, the game owes the player this try and
// pays it on the next map.
void WatchForTry(SEGMENT_ID placement, std::function<void()> earned) {
    constexpr int kTries = 1;
    if (const auto& ads = AdVideoManager::Instance())
        ads->CacheRewardedAds(eTypeLuckyGift::RaidBossTicket, kTries);
    AdVideoManager::WatchFor(placement, std::move(earned));
}

}  // namespace

// ---- Opening and closing

void RaidBoss_QZ2_View::OnCreate() {
    View::OnCreate();
    Instance = this;
    redNoti->SetNotiContext<RaidPassNotifier>();
    Raid().action_SweepComplete = [] {
        if (Instance) Instance->SetUp_RaidBossMissionInfo();
    };
    GameDirector::Events().AddEventHandler<&RaidBoss_QZ2_View::Dispatch>(this);
}

void RaidBoss_QZ2_View::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&RaidBoss_QZ2_View::Dispatch>(this);
}

void RaidBoss_QZ2_View::OnEnable() {
    constexpr float kBlockWhileOpening = 0.5f, kHandDelay = 0.1f;  // seconds
    GuiManager::instance()->BlockRaycast->Block(kBlockWhileOpening);
    timeTutorial = engine::Time::UnscaledNow() + kHandDelay;
}

void RaidBoss_QZ2_View::OnDisable() {
    if (_tutorialHand) _tutorialHand->Object().SetActive(false);
}

bool RaidBoss_QZ2_View::IsInFront() {
    return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP &&
           GUIManager::instance()->IsCurrentView<Screen_RaidBossView>();
}

void RaidBoss_QZ2_View::Show() {
    Raid().Init();
    View::Show();
    DSystem::instance()->playedRaidBoss = false;  // after a raid, this flag has opened the screen on the map
}

// MAP_STATE_BATLE means that a screen from which a battle can start is open over the map.
void RaidBoss_QZ2_View::OnShowComplete() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_BATLE);
    downloadCtrl->Hide();
    ShowRaidBossInfo();
    ShowEffectEXPIncrease();
    View::OnShowComplete();
}

void RaidBoss_QZ2_View::Hide() {
    View::Hide();
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_BATLE) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    effectExpIncreaseTween.Kill();
}

// ---- The boss and the player's results

// If something must be downloaded first, the download shows, and Dispatch continues when it is done.
void RaidBoss_QZ2_View::ShowRaidBossInfo() {
    raidBoss_MissionInfo_Group->SetActive(false);
    MissingBundles missing{.scenes = RaidBossManager_QZ2::GetSceneToDownload()};
    missing.AddEquippedGuns();
    if (missing.scenes.empty() && missing.guns.empty())
        SetUp_RaidBossMissionInfo();
    else
        downloadCtrl->CheckDownloadScene(missing.scenes, Screen_RaidBossView::DescribedType(),
                                         RaidBossManager_QZ2::GetZombieToDownload(), missing.guns);
    // Begins the pass's next season if it is due.
    PassSystem::instance()->HasPassEvent(kRaidRoomPass, /*onSuccess=*/{});
}

// Other screens start downloads, too. `currentView` names the screen whose download has ended.
void RaidBoss_QZ2_View::Dispatch(const DownloadSceneActionEvent& event) {
    if (event.ActionType == DownloadSceneAction::DownloadDone &&
        Query::GetString("currentView", event.QueryStr) == Screen_RaidBossView::DescribedType().name)
        SetUp_RaidBossMissionInfo();
}

void RaidBoss_QZ2_View::SetUp_RaidBossMissionInfo() {
    battleEquipment->SetGunData();
    raidBoss_MissionInfo_Group->SetActive(true);
    txt_RemainTicket->SetText(DUtil::GetStringFormatNum(Raid().Tries().tickets));
    TryButtons{startBtn, startBtnByTicket, startBtnByAds, outOfAttemptBtn}.Show(
        Raid().Tries(), kTriesADay, /*freeText=*/SharedText::kStart, /*adText=*/SharedText::kStart);
    ShowBoss(*DSystem::instance()->raidbossInfo);
    using Numbers = DoubleExtensions;  // ConvertNumericOutBattleWithOutDot gives texts such as "1999K"
    txt_HighestDamage_Value->SetText(Numbers::ConvertNumericOutBattleWithOutDot(Raid().highestDamage));
    txt_LastBattleDamage_Value->SetText(Numbers::ConvertNumericOutBattleWithOutDot(Raid().lastBattleDamage));
    SetupSweepButtonInfo();
}

void RaidBoss_QZ2_View::ShowBoss(const RaidbossRecord& raid) {
    ConfigManager& tables = *ConfigManager::instance();
    const std::string& scene =
        tables.configRaidBossScene()->GetRaidBossSceneBy_SceneId(raid.sceneId).SceneNamePic;
    picScene->SetTemplate(engine::Template::Named("Prefab/Postcard/" + scene));
    const ZombieRecord* boss = tables.configZombieRaidBoss()->GetZombieRecord(raid.bossId);
    txt_BossName->SetText(boss ? engine::ToUpper(ZombiePortrait::NameOf(*boss)) : "");
    if (boss) ZombiePortrait::Show(*picZB, *boss);
}

// ---- Sweeping: the reward without a fight, for players with the raid pass

void RaidBoss_QZ2_View::SetupSweepButtonInfo() { SetSweepButtonState(FindSweepState()); }

RaidBoss_QZ2_View::SweepState RaidBoss_QZ2_View::FindSweepState() const {
    PassSystem& passes = *PassSystem::instance();
    if (passes.HasRunningRaidPass()) {
        const auto next = Raid().Tries().Next();
        if (!next) return SweepState::Unavailable;
        return next == DayTries::Payment::Ad ? SweepState::Available_Ads : SweepState::Available;
    }
    return HasRaidSeason() && passes.EventEnded(kRaidRoomPass) ? SweepState::Interval_Time : SweepState::Lock;
}

void RaidBoss_QZ2_View::SetSweepButtonState(SweepState state) {
    currentSweep_State = state;
    const TryButtons buttons{btn_Sweep, btn_SweepTicket, btn_SweepAds, btn_SweepOutOfAttemp};
    const bool isOpen = state != SweepState::Lock && state != SweepState::Interval_Time;
    if (isOpen)
        buttons.Show(Raid().Tries(), kTriesADay, /*freeText=*/SharedText::kSweep,
                     /*adText=*/SharedText::kSweep);
    else
        buttons.Hide();
    btn_SweepLock->SetActive(state == SweepState::Lock);
}

// ---- What changes while the screen is open

void RaidBoss_QZ2_View::OnFrame() {
    if (!IsActive()) return;
    UpdateHand();
    txt_CountDown->SetText(DUtil::ParseString(
        kNextBossText,
        IsTimeKnown() ? DUtil::TimeToStringFull(Raid().GetCurrentRemainTime_RaidBoss()) : "-- : -- : --"));
    raidBoss_MissionInfo_NoServerTime->SetActive(!IsTimeKnown());
    if (FirstShow.Get()) RunTutorial();
    UpdatePass();
}

// Shows the raid pass while one of its seasons runs and the guide has already introduced it.
void RaidBoss_QZ2_View::UpdatePass() {
    PassSystem& passes = *PassSystem::instance();
    const bool hasSeason = HasRaidSeason();
    const bool isPassShown = hasSeason && !passes.EventEnded(kRaidRoomPass) && !RaidPassFlow::FirstShow.Get();
    go_GroupPass->SetActive(isPassShown);
    go_RaidPassEXP->SetActive(isPassShown);
    if (!hasSeason) return;
    if (!isPassShown) return SetSweepButtonState(SweepState::Interval_Time);
    if (currentSweep_State == SweepState::Interval_Time) SetupSweepButtonInfo();
    txt_PassEventTime->SetText(passes.RemainText(kRaidRoomPass));
    go_GroupPass_NoServerTime->SetActive(!IsTimeKnown());
    txt_RaidPass_Tier->SetText("{0} {1}", DUtil::GetString(SharedText::kTier),
                               passes.RaidPassData().passTier);
}

// After a raid, an icon for the new experience flies to the button of the raid pass.
void RaidBoss_QZ2_View::ShowEffectEXPIncrease() {
    constexpr float kSeconds = 1, kDelay = 0.2f;
    effectExpIncreaseTween.Kill();
    const bool hasNewExperience = std::exchange(WaitingShowEffectEXPIncrease, false);
    const bool flies = hasNewExperience && go_GroupPass->IsActive();
    effectExpIncrease->SetActive(flies);
    if (!flies) return;
    effectExpIncrease->SetPosition(go_RaidPassEXP->Position());
    effectExpIncreaseTween = Tween::Move(*effectExpIncrease, go_GroupPass_Icon->Position(), kSeconds)
                                 .Delay(kDelay)
                                 .Ease(engine::Ease::InCubic)
                                 .OnEnd([icon = effectExpIncrease] { icon->SetActive(false); });
}

// If a hand has pointed at the raid on the map, it now points at the button that starts the raid.
void RaidBoss_QZ2_View::UpdateHand() {
    const auto& map = ControlMapView::instance();
    if (engine::Time::UnscaledNow() < timeTutorial || IsShowAnimPlaying || !map ||
        map->CurrentTypeTutorialHand != MissionType::RaidBoss_QZ2)
        return;
    if (!_tutorialHand) _tutorialHand = TutorialHand::Make(Object());
    // This function only tells whether the hand may appear now.
    if (!QuickTutorial::CheckPlayExtraTutorial(_tutorialHand->Object())) return;
    const auto& target = startBtnByTicket->IsActive() ? startBtnByTicket : startBtn;
    if (target->IsActive())
        // Above the button the hand would cover the player's guns. With the button itself as the second
        // argument, the hand is always on the button's right side.
        _tutorialHand->PlayAnimX(target->Object(), &target->Object());
    else
        _tutorialHand->Object().SetActive(false);
}

void RaidBoss_QZ2_View::RunTutorial() {
    QuickTutorial::Push([start = QZ2TutorialNode::On(startBtn->Object())] { return RaidLesson(start); },
                        TutorialPriority::Default, this);
    FirstShow.Set(false);
}

// ---- Buttons

void RaidBoss_QZ2_View::OnClickPlay() {
    DSystem& game = *DSystem::instance();
    game.SetMissiontype(MissionType::RaidBoss_QZ2);
    if (!Raid().StartRaidBossMission()) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
    BattleConfig& battle = *game.GetCurBattleSelect();
    PlaceBackdrop::Remember(*picScene, battle.strSetWeather);  // the loading screen shows this picture
    battle.bossID = game.raidbossInfo->bossId;
    constexpr bool kIsNextBattle = true;
    // Despite its name, this function returns nothing. It notes which kinds of enemies the battle has.
    game.GetAllZbTypeInBattle(
        battle, ConfigManager::instance()->configMissionRaidboss()->GetConfigByMission(battle.missionID),
        kIsNextBattle);
    ControlMapHelper::ShowBattleNotification();  // starts to load the battle
}

void RaidBoss_QZ2_View::OnClickPlayByAds() {
    WatchForTry(SEGMENT_ID::raid_boss, [] {
        // If the player has left the screen, he keeps the try for later.
        if (Raid().TakeAdTry() && IsInFront()) Instance->OnClickPlay();
    });
}

void RaidBoss_QZ2_View::OnClick_Sweep() {
    // A second tap must not sweep again while the popup shows the result.
    if (GUIManager::instance()->IsLastestView(Popup_SweepView::DescribedType())) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
    if (const auto next = Raid().Tries().Next(); next && next != DayTries::Payment::Ad)
        Raid().OnShowPopUpSweep(*next);
}

void RaidBoss_QZ2_View::OnClickSweepByAds() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
    WatchForTry(SEGMENT_ID::raid_boss_sweep, [] { Raid().OnShowPopUpSweep(DayTries::Payment::Ad); });
}

void RaidBoss_QZ2_View::ShowPopUpRequirePass() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
    GUIManager::instance()->ShowView<Popup_IntroducePassView>();
}

void RaidBoss_QZ2_View::OnClick_OpenRaidPass() { SeasonPassView::Open(kRaidRoomPass); }

void RaidBoss_QZ2_View::OnClickGetTicket() { DMessageBox::Tell(kGetTicketText); }

}  // namespace Orvale
