#include "core/build_info.h"
#include "core/stuck_report.h"
#include "debug/cheats/fast_play.h"
#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/services/device_services.h"
#include "engine/text/text.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/user_data.h"
#include "net/network_infos.h"
#include "services/analytics/ab_test_manager.h"
#include "services/analytics/firebase_analytics.h"

namespace Orvale {

using engine::Format, engine::SettingsStore;

namespace {

// The report is empty if none is stored, or if the stored text can't be read.
StuckReport StoredStuckReport() {
    StuckReport report;
    const std::string text = SettingsStore::GetText(StuckReport::KEY);
    if (!text.empty()) engine::Contain(/*where=*/nullptr, [&] { engine::FromJson(report, text); });
    return report;
}

std::string LinesOf(const StuckReport& report) {
    std::string lines;
    for (const BattleStuckInfo& battle : report.Battles) {
        std::vector<std::string> zombies;
        for (const ZombieStuckInfo& zombie : battle.Zombies)
            zombies.push_back(Format(" ({0}) {1}", zombie.Index, zombie.Name));
        if (!zombies.empty()) lines += Format("{0}: {1}\n", battle.MissionID, engine::Join(zombies, ", "));
    }
    return lines.empty() ? "Have no mission is stucked!!!" : lines;
}

}  // namespace

// Facts about the build, the player and his A/B tests, which the console shows when it opens.
std::string FastPlay::InfoText() {
    DSystem& system = *DSystem::instance();
    const auto& user = *system.userData;
    // "new user version" is the version for players who start now, and below it the one with which this
    // player started.
    std::string text =
        Format("** ServerInfo **\nbuildflavor: {0}\nbuildVersion: {1}\nserverUrl: {2}\ncdnurl: {3}\n\n",
               BuildInfo::BuildFlavor, BuildInfo::BuildVersion, NetworkInfos::ServerLogicUrlNew(),
               system.downloadmanagerUrl);
    text += Format("** BuildInfo **\nnew user version: {0}\n\n", DataPlayerDefault::CUR_NEW_USER_VERSION);
    text += Format("** UserInfo **\nnew user version: {0}\ncountry: {1}\ninstallDay: {2}\nusertype: {3}\n",
                   user.newUserVersion, system.countryAutoDetect, system.InstallDay(),
                   user.userType == 1 ? "PayingUser" : "FreeUser");
    // "ltv" is the lifetime value: how much money the player brings in.
    text += Format("userltvtype: {0}\npurchaseMoney: {1}\nlastpPurchaseDate: {2}\navgPaidAmount: {3}\n",
                   static_cast<User_LTVType>(system.GetUserTypeLTV()), user.purchasedMoney,
                   system.LastPurchasedDay(), system.AveragePaidAmount());
    text += Format("IsSubscriptionVAds: {0}\n\n", system.IsSubscriptionAdsOffer());
    // The advertising through which the player found the game.
    text += Format("** UserInfo segment ltv **\nmediasource: {0}\nisfirstlaunch: {1}\nafstatus: {2}\n",
                   user.appsflyerMediaSource, user.appsflyerIsFirstLaunch, user.appsflyerStatus);
    text += Format("campaignName: {0}\ncampaignID: {1}\n\nsiteID: {2}\n\n", user.appsflyerCampaignName,
                   user.appsflyerCampaignID, user.appsflyerSiteID);
    // These three events are long over, so they have no codes any more.
    text += "** EventInfos **\ncrtBattlePassCode: N/A\ncrtCrossbowCode: N/A\ncrtMysteryCode: N/A\n\n";
    return text + "** ABTest Info **\n" + ABTestManager::ToDebugLog() + "\n\n";
}

void FastPlay::CheckStuckReportCommand() {
    StuckReportContainerGO->SetActive(!StoredStuckReport().Battles.empty());
}

void FastPlay::CloseStuckReport() { StuckReportGO->SetActive(false); }

void FastPlay::ClearStuckReport() {
    SettingsStore::SetText(StuckReport::KEY, "");
    CheckStuckReportCommand();
}

void FastPlay::ExportReportStuck() {
    const std::string stored = SettingsStore::GetText(StuckReport::KEY);
    if (stored.empty()) return;
    StuckReportTxt->SetText(LinesOf(StoredStuckReport()));
    StuckReportGO->SetActive(true);

    const std::string file = Format("Stuck Report {0:yyyy-MM-dd HH-mm-ss}.txt", engine::WallClock::Now());
    engine::UserFiles::Write(file, stored);
    const std::string path = engine::UserFiles::Path(file);
    engine::log::Info("path: " + path);
    // The developer fills in the address himself, so `to` is empty.
    engine::Sharing::Current().Mail(
        {.to = "", .subject = "Please check!", .body = "A report from Orvale: " + path});
}

}  // namespace Orvale
