#include "debug/commands/command.h"
#include "engine/data/wall_clock.h"
#include "engine/services/device_services.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "net/network_infos.h"
#include "services/account/google_achievement_control_panel.h"
#include "services/account/google_achievement_manager.h"
#include "services/ads/ad_video_manager.h"
#include "services/ads/native_ads_manager.h"
#include "services/analytics/ab_test_manager.h"
#include "services/analytics/firebase_manager.h"
#include "services/analytics/firebase_remote_config.h"
#include "services/local_notification_manager.h"
#include "ui/d_message_box.h"

namespace Orvale::Commands {

using engine::Format;

namespace {

constexpr auto kWrongParameters = "Fail! Wrong params!";

AdVideoManager& ServedAds() { return *AdVideoManager::Instance(); }

// Returns the value of the enumeration whose name or number the word is.
template <class Enum>
std::optional<Enum> Named(const std::string& word) {
    for (const auto& [name, number] : DescribedEnum(Enum{}).members)
        if (name == word || std::to_string(number) == word) return static_cast<Enum>(number);
    return std::nullopt;
}

// ---- Ads
// "rv" in commands and answers stands for ads that pay a reward, and "iv" for those between two screens.

// The mediation chooses the ads from several ad networks.
Answer StartMediation(const Line&) {
    ServedAds().InitializeSdk();
    return "Init Ads Mediation";
}

Answer LoadRewardedAd(const Line&) {
    ServedAds().rewardedAdController->LoadAd();
    return "Start load Rewarded Ads Video";
}

// The argument is a SEGMENT_ID: the place in the game that shows the ad.
Answer ShowRewardedAd(const Line& line) {
    const auto placement = Named<SEGMENT_ID>(line.Text(1));
    if (!placement) return {};
    ServedAds().TestShowAds(*placement);
    return Format("Show rewarded ads SEGMENT_ID {0}", *placement);
}

Answer CloseRewardedAd(const Line&) {
    const std::optional<SEGMENT_ID> placement = ServedAds().CurSegment();
    ServedAds().rewardedAdController->Close();
    return "Close rewarded ads current SEGMENT_ID = " +
           (placement ? std::string(engine::ToText(*placement)) : "");
}

// "No fill" means that the ad network has no ad to show.
Answer SwitchFill(AdController& ads, const char* tag, const Line& line) {
    if (!line.Flag()) return kWrongParameters;
    ads.SimulateNoFill = *line.Flag();
    return Format("set {0} {1}", tag, *line.Flag() ? "no fill" : "default");
}

// The game first asks for the ads that pay most, then for cheaper ones. With "2", the first two of these
// requests get no ad.
Answer EmptyTiers(AdController& ads, const char* tag, const Line& line) {
    ads.SimulateNoFillTiers = line.Int();
    return Format("set {0} no fill for first {1} tiers", tag, line.Int());
}

// Sets how many ads the player has watched on the results of battles.
Answer CountAds(const Line& line) {
    if (line.Int() >= 0) ServedAds().SetAdCountEndBattle(line.Int());
    return {};
}

Answer OpenTestSuite(const Line&) {
    ServedAds().LaunchTestSuite();
    return "Ads Mediation integration test suite launched";
}

Answer SwitchNativeAds(const Line& line) {
    const bool isShown = line.Int() >= 1;
    NativeAdsManager::Instance->ShowDebugger(isShown);
    return isShown ? "Active native ads debugger" : "Deactive native ads debugger";
}

// ---- Reminders: notifications of the device while the game is closed
// Their commands have three arguments: the id, the number of the text, and the
// seconds until the notification.

// `mark` is added to the text.
void Remind(int id, int text, const char* mark, int seconds) {
    LocalNotificationManager::PushNotification(
        id, DUtil::GetString(text) + mark, engine::WallClock::Now() + engine::TimeSpan::FromSeconds(seconds));
}

Answer RemindOnce(const Line& line) {
    Remind(line.Int(1), line.Int(2), /*mark=*/"", line.Int(3));
    return "Push Test Notifications";
}

// Sends three notifications with the same text and different marks. All earlier ones are cancelled.
Answer RemindOfAll(const Line& line) {
    engine::Notifications::Current().CancelAll();
    constexpr const char* kMarks[] = {" 01", " 02", " 03"};
    for (int id = 0; id < std::ssize(kMarks); ++id) Remind(id, line.Int(2), kMarks[id], line.Int(3));
    return "Push Test Notifications all";
}

// Uses the id of one of the daily reminders, and ignores the first argument.
template <NotificationID id>
Answer RemindDaily(const Line& line) {
    Remind(engine::Index(id), line.Int(2), /*mark=*/"", line.Int(3));
    return Format("Push Test Notifications Daily {0}", engine::Index(id) + 1);
}

// ---- Achievements

void TellOutcome(bool hasWorked) {
    DMessageBox::instance()->ShowNotice("Test google achievement", Format("Result = {0}", hasWorked));
}

Answer UnlockAchievement(const Line& line) {
    if (const auto achievement = Named<AchievementName>(line.Text(1)))
        GoogleAchievementManager::Unlock(*achievement, TellOutcome);
    return {};
}

Answer IncreaseAchievement(const Line& line) {
    if (const auto achievement = Named<AchievementName>(line.Text(1)))
        GoogleAchievementManager::Increment(*achievement, line.Int(2), TellOutcome);
    return {};
}

// ---- The player's install, remote values and variants

// Opens a mail to the support, with the player's id at the mail service. If he has none, the mail contains
// the id of this install.
Answer MailInstallId(const Line&) {
    engine::Sharing::Current().Mail(
        {.to = NetworkInfos::Servers().SupportEmail, .body = "MailID:" + DSystem::instance()->Get3rdId()});
    return {};
}

Answer LogRemoteValues(const Line&) {
    FirebaseManager::Instance->remoteConfigController->DisplayData();
    return {};
}

// Moves the player to another group of an A/B test: "-abtest 14 B".
Answer ChangeVariant(const Line& line) {
    ABTestManager::ChangABTestVariant(line.Int(1), line.Text(2));
    return {};
}

}  // namespace

Family Services() {
    using enum Rule;
    using enum Count;
    using enum NotificationID;
    return {
        {"-init_max", {}, StartMediation},
        {"-load_rv", {}, LoadRewardedAd},
        {"-show_rv", {Text}, ShowRewardedAd, AtLeast},
        {"-close_rv", {}, CloseRewardedAd},
        {"-no_fill_rv",
         {Text},
         [](const Line& line) { return SwitchFill(*ServedAds().rewardedAdController, "rv", line); }},
        {"-no_fill_iv",
         {Text},
         [](const Line& line) { return SwitchFill(*ServedAds().interstitialAdController, "iv", line); }},
        {"-no_fill_tier_rv",
         {Guarded},
         [](const Line& line) { return EmptyTiers(*ServedAds().rewardedAdController, "rv", line); },
         AtLeast,
         kWrongParameters},
        {"-no_fill_tier_iv",
         {Guarded},
         [](const Line& line) { return EmptyTiers(*ServedAds().interstitialAdController, "iv", line); },
         AtLeast,
         kWrongParameters},
        {"-count_ad", {Guarded}, CountAds},
        {"-adtestsuite", {}, OpenTestSuite},
        {"-debugnativeads", {Lenient}, SwitchNativeAds, AtLeast},
        {"-noti", {Guarded, Guarded, Guarded}, RemindOnce, AtLeast},
        {"-noti_all", {Text, Guarded, Guarded}, RemindOfAll, AtLeast},
        {"-noti_daily_01", {Text, Guarded, Guarded}, RemindDaily<DAILY_NOTIFICATION_01>, AtLeast},
        {"-noti_daily_02", {Text, Guarded, Guarded}, RemindDaily<DAILY_NOTIFICATION_02>, AtLeast},
        {"-noti_daily_03", {Text, Guarded, Guarded}, RemindDaily<DAILY_NOTIFICATION_03>, AtLeast},
        {"-gga_show_panel", {}, Quietly<GoogleAchievementControlPanel::Show>},
        {"-gga_hide_panel", {}, Quietly<GoogleAchievementControlPanel::Hide>},
        {"-gga_display", {}, Quietly<GoogleAchievementManager::ShowAchievementsUI>},
        {"-gga_unlock", {Text}, UnlockAchievement},
        {"-gga_increase", {Text, Guarded}, IncreaseAchievement},
        {"-aflid", {}, MailInstallId},
        {"-display_remote_config", {}, LogRemoteValues},
        {"-abtest", {Strict, Text}, ChangeVariant, AtLeast},
    };
}

}  // namespace Orvale::Commands
