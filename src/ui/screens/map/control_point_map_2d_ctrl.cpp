#include "ui/screens/map/control_point_map_2d_ctrl.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_special_mission.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "loading/download_manager.h"
#include "meta/farm/farm_mode_flow.h"
#include "meta/tower/tower_mode_flow.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/parts/download.h"
#include "ui/parts/notification_dot.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/flows/map_flows.h"
#include "ui/screens/map/mission_look.h"

namespace Orvale {

DESCRIBE(ControlPointMap2DCtrl, button, pic, highlight, iconspecialmission, text, txtMission, numR, goMission,
         goName, goPylonMission, notifier, blueNotifier, imgHalo, goNoServerTime, WaitingObj, Download,
         redDiff, orangeDiff, bonusDiff, ucDiff, _defaultIconSize, _defaultBossIconSize, OnClick)

namespace {

// The mission's number has the colour of the mission's icon, but paler. With 1 both colours would be the
// same, and with 0 the number would be grey.
constexpr float kLabelSaturation = 0.75f;
constexpr int kNoMissionToTrack = -1;  // for analytics

bool Mentions(std::string_view funcName, std::string_view word) {
    return funcName.find(word) != funcName.npos;
}

// The name by which analytics knows a feature that has to be downloaded. Empty for other features.
std::string_view DownloadFeature(std::string_view funcName) {
    return funcName == "CardSystem"  ? "CARD"
           : funcName == "RaidBoss"  ? "RAID"
           : funcName == "TowerMode" ? "TOWER"
                                     : "";
}

EffectID ClickSoundOf(std::string_view funcName) {
    if (Mentions(funcName, "Battle") && funcName != "Battle_FarmMode") return EffectID::N_Start_Mission;
    return Mentions(funcName, "Shop") ? EffectID::N_Select_Gun : EffectID::ClickNormal;
}

}  // namespace

// While the map was switched off, the player may have chosen another language.
void ControlPointMap2DCtrl::OnEnable() { ShowMissionLabel(); }

void ControlPointMap2DCtrl::OnDestroy() {
    if (DSystem::instance()) RemoveListener();
}

void ControlPointMap2DCtrl::SetUp(const Look& look, engine::Ref<ControlMapView> receiver) {
    MissionInfoId = engine::ParseInt(look.strMission).value_or(kNoMission);
    scriptToInvoke = std::move(receiver);
    funcName = look.funcName;
    idMark = look.idMark;
    // The scripts in `tours/` tap the icon by this name, for example with "tap QuestIcon".
    pic->Object().SetName(look.strMission.empty() ? funcName + "Icon" : "Mission " + look.strMission);
    // In a battle of type "C" the player defends beacons, which some names call pylons. A tap on its icon
    // chooses MissionType::Extreme, which is also the type of the tower.
    const bool hasBeacons = look.special_mission == "C";
    missiontype = hasBeacons ? MissionType::Extreme : look.type;
    goPylonMission->SetActive(hasBeacons);

    // The tables have no icons with the names "IconMapEndless", "IconChallenge", "IconBattleBonus" and
    // "IconMapTrial" any more.
    const bool isEndless = look.iconName == "IconMapEndless" && funcName == "Battle";
    const bool isDisabled = isEndless || (look.iconName == "IconChallenge" && funcName == "Challenge");
    if (isEndless) ControlMapView::haveEndlessIconOnMap = false;
    pic->SetPicture(MissionLook::Sprite(look.iconName + (isDisabled ? "_disable" : "")));
    pic->SetNaturalSize();
    if (Mentions(look.iconName, "Map_btn")) pic->Box().SetSize(_defaultIconSize);
    if (highlight && !look.highlight.empty()) {
        highlight->SetPicture(MissionLook::Sprite(look.highlight));
        highlight->Box().SetOffset(look.highlightAt);
    }
    ShowSpecialMission(look);
    ShowName(look);
    ShowMission(look);
    RegisterListener();
    PrepareDownloads();
    AttachMapFlows(*this);
}

// Battles with a special rule have a badge on their icon.
void ControlPointMap2DCtrl::ShowSpecialMission(const Look& look) {
    const auto* special =
        look.special_mission.empty()
            ? nullptr
            : ConfigManager::instance()->configSpecialMission()->GetConfigById(look.special_mission);
    isspecialmission = special != nullptr;
    iconspecialmission->SetActive(isspecialmission);
    if (!special) return;
    iconspecialmission->SetPicture(MissionLook::Sprite(special->icon));
    iconspecialmission->Box().SetOffset(
        {iconspecialmission->Box().Offset().x, static_cast<float>(look.special_mission_y)});
}

void ControlPointMap2DCtrl::ShowName(const Look& look) {
    const bool hasName = look.nameText != 0 && look.nameText != kBossText;
    goName->SetActive(hasName);
    if (hasName) text->SetTextId(look.nameText);
    const bool isBonus = look.iconName == "IconBattleBonus" || look.iconName == "IconMapTrial";
    if (Mentions(funcName, "Battle"))
        text->SetColour(isBonus ? bonusDiff : redDiff);
    else
        text->SetColour(Mentions(funcName, "Underconstruction") ? ucDiff : orangeDiff);
}

void ControlPointMap2DCtrl::ShowMission(const Look& look) {
    const bool isBoss = look.nameText == kBossText;
    const bool isMission = !look.strMission.empty() && !goName->IsActiveSelf();
    const MissionLook* difficulty = MissionLook::Of(look.difficultInfo);
    goMission->SetActive(isMission);
    // The icon of a feature keeps its own picture. Only without one it gets a picture here.
    if (!isMission && pic->ShownPicture()) return;
    if (isBoss || difficulty)
        pic->SetPicture(MissionLook::Sprite(isBoss ? "btn_battle_boss" : difficulty->icon));
    pic->Box().SetSize(isBoss ? _defaultBossIconSize : _defaultIconSize);
    missionColour = engine::Colour::Hex(difficulty ? difficulty->colour : 0xFFFFFF);
    ShowMissionLabel();
}

void ControlPointMap2DCtrl::ShowMissionLabel() {
    const float brightness = std::max({missionColour.r, missionColour.g, missionColour.b});
    const engine::Colour grey{brightness, brightness, brightness, 1};
    const engine::Colour paler = missionColour * kLabelSaturation + grey * (1 - kLabelSaturation);
    // The first six digits of the colour are its red, green and blue. The opacity follows them.
    txtMission->SetText("{0} <B><I><SIZE=60><COLOR=#{1}>{2}</COLOR></SIZE></I></B>",
                        DUtil::GetString(SharedText::kMission), paler.ToHex().substr(0, 6), MissionInfoId);
}

void ControlPointMap2DCtrl::PrepareDownloads() {
    std::vector<std::string> bundles;
    if (funcName == "CardSystem") bundles = {"CardSystem", "CardAwakenSystem"};
    if (funcName == "RaidBoss") bundles = RaidBossManager_QZ2::GetListBundleNames();
    if (!EventShortTimeController::IsInSpecialSpace()) {
        if (funcName == "Battle_FarmMode") bundles = FarmModeFlow::GetListBundleToDownload();
        if (funcName == "TowerMode" && TowerModeFlow::IsUnlock())
            bundles = TowerModeFlow::GetListBundleToDownload();
    }
    if (bundles.empty()) return Download->Disable();
    for (std::string& bundle : bundles) bundle += ".qzobj";
    Download->DownloadBundle(bundles, [this, bundles] { HandleDownloadDone(funcName, bundles); });
}

void ControlPointMap2DCtrl::HandleDownloadDone(const std::string& feature,
                                               const std::vector<std::string>& bundles) {
    if (!DownloadFeature(feature).empty())
        AppsflyerEventTracking::TrackEventDownloadEnd(kNoMissionToTrack, DownloadFeature(feature),
                                                      DownloadManager::Instance()->GetTotalSize(bundles));
}

void ControlPointMap2DCtrl::OnClick() {
    // The main tutorial may be waiting for this click.
    if (const auto node = pic->Get<QZ2TutorialNode>()) node->Click();
    const bool isForDownload = Download->OnDownloadClick(/*showsOfflineNotice=*/true);
    if (isForDownload) {
        if (!DownloadFeature(funcName).empty())
            AppsflyerEventTracking::TrackEventDownloadStart(kNoMissionToTrack, DownloadFeature(funcName));
        return;
    }
    SoundManager::instance()->PlayAudio2D(ClickSoundOf(funcName));
    const int mission = funcName == "Battle" ? MissionInfoId : kNoMissionToTrack;
    AppsflyerEventTracking::TrackEventLobbyInteract(funcName, mission);
    if (Mentions(funcName, "Battle") || Mentions(funcName, "RaidBoss"))
        DSystem::instance()->SetMissiontype(missiontype);
    // The action can destroy this icon, so it gets a copy of the name.
    if (scriptToInvoke)
        scriptToInvoke->RunIconAction(std::string(funcName), MissionInfoId);
    else
        engine::log::Warning("Null script to invoke");
}

// ---- Notices on the icon. The red and blue dots are not set here: flows/map_flows.cpp gives each dot its
// reasons, and the dot checks them by itself.

void ControlPointMap2DCtrl::RegisterListener() {
    DSystem& system = *DSystem::instance();
    RemoveListener();
    if (funcName == "Achievement") listenedTo = {&system.AchievementComplete};
    if (funcName == "Quest")
        listenedTo = {&system.QuestComplete, &system.UnlockDailyQuest, &system.ResetDailyQuest};
    if (funcName == "Shop") listenedTo = {&system.idGunSaleChange};
    for (engine::Event<>* change : listenedTo)
        change->Add(this, &ControlPointMap2DCtrl::DetectNotificationShow);
    DetectNotificationShow();
}

void ControlPointMap2DCtrl::RemoveListener() {
    for (engine::Event<>* change : std::exchange(listenedTo, {}))
        change->Remove(this, &ControlPointMap2DCtrl::DetectNotificationShow);
}

// Only the shop has such a notice. The events of achievements and quests change nothing here any more.
void ControlPointMap2DCtrl::DetectNotificationShow() {
    if (funcName != "Shop") return;
    auto& data = *DSystem::instance()->userData;
    const bool hasSale = data.idGunSale != 0 && !data.Inventory().contains(data.idGunSale);
    ShowReadOut(hasSale ? "Sale" : "");
}

void ControlPointMap2DCtrl::ShowReadOut(std::string_view text) {
    if (numR->Text() != text) numR->SetText(text);
    imgHalo->SetActive(!text.empty());
}

void ControlPointMap2DCtrl::ActiveWaitingObj(bool active) {
    isWaitingObjActive = active;
    WaitingObj->SetActive(active);
}

}  // namespace Orvale
