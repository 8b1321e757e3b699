#include "core/build_info.h"
#include "core/util/dates.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/net/web_request.h"
#include "engine/services/time_service.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "loading/download_manager.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "net/game_server_commands.h"
#include "net/json_answer.h"
#include "net/messages/getServerTimeResponse.pb.h"
#include "net/messages/loginResponse.pb.h"
#include "net/network_infos.h"
#include "shop/bank/shop_bank_view.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/popup_controller.h"

namespace Orvale {

namespace {
constexpr int kDayLimitedPopups = 5;     // popups that the player can hide for the rest of the day
constexpr float kTimeServiceLimit = 60;  // seconds

// Asks another service for the time, because the game server has not answered. If no address of such a
// service is configured, the engine's TimeService answers. With `beginsDay`, the daily gift then uses this
// time.
void AskTimeService(bool beginsDay) {
    const auto take = [beginsDay](const std::string& time) {
        ServerConfigManager& server = *ServerConfigManager::instance();
        server.GetServerTimeOnly(time, /*format=*/nullptr);  // sets the clock; null allows any form of time
        if (beginsDay) DSystem::instance()->InitWithServerTime(server.servertime);
    };
    const std::string url = NetworkInfos::SafeUrl(NetworkInfos::Servers().DATETIME_3RDPARTY_WEBSERVICE);
    if (url.empty())
        return engine::TimeService::Current().Ask([take](std::optional<engine::DateTime> time) {
            if (time) take(time->ToText(NetworkInfos::kTimeFormat));
        });
    engine::WebRequests::Send({.url = url, .timeout = kTimeServiceLimit},
                              [take](const engine::WebRequest& request) {
                                  if (!request.Succeeded()) return;
                                  const engine::Value answer = ReadJsonAnswer(request.Body());
                                  const engine::Value* time = answer.Find("formatted");
                                  if (time && time->IsText()) take(time->AsText());
                              });
}

}  // namespace

void DSystem::AskServerAtBeginning() {
    if (isNetworkAvailable())
        return LoginToServer([this](const LoginResponse& answer) {
            InitWithServerTime(ServerConfigManager::instance()->servertime);
            ShopBankView::SetHideCategories(answer.shopbankhidecategories());
        });
    if (!QZ2TutorialController::IsRunning()) StartRoutine(TellThatServerIsAway());
    StartRoutine(LoginOnceOnline());
}

void DSystem::LoginAndStartDay() {
    LoginToServer(
        [this](const LoginResponse&) { InitWithServerTime(ServerConfigManager::instance()->servertime); });
}

engine::Routine<> DSystem::LoginOnceOnline() {
    co_await WaitInternetOnFirstLoadingOrWorldMap();
    // If the server's list of bundles is still missing, it is fetched before the login.
    if (DownloadManager::Instance()->isFailToLoadOrDownloadBMData)
        DownloadManager::Instance()->Init([this] { LoginAndStartDay(); });
    else
        LoginAndStartDay();
}

// The player is told once a day, and not if the server has answered in the meantime.
engine::Routine<> DSystem::TellThatServerIsAway() {
    co_await WaitWorldMap();
    if (ServerConfigManager::instance()->HaveServerTime || !IsNewDay) co_return;
    while (QuickTutorial::IsPlaying() || !GuiManager::instance()->CheckOnWorldMap())
        co_await engine::EndOfFrame();
    DMessageBox::Tell(SharedText::kServerIsAway);
    PopupController::Instance()->ClearPopup();  // drops the popups that wait for their turn
    SaveGameLocal();
}

void DSystem::LoginToServer(std::function<void(const LoginResponse&)> then) {
    // Callers pass `then` to begin the day with the server's time. If the login fails, AskTimeService does
    // that.
    const bool beginsDay = then != nullptr;
    LoginCommand(BuildInfo::BuildVersion).SendCommand([=](int code, const LoginResponse& answer) {
        if (code != HttpCommands::kAnswered) {
            ServerConfigManager::instance()->LoginDataFail();
            return AskTimeService(beginsDay);
        }
        ServerConfigManager::instance()->InitLoginDataFromServer(answer);
        if (then) then(answer);
    });
}

// Asks the server for the time, without a login.
void DSystem::GetServerTimeOnly(Action then) {
    GetServerTimeCommand().SendCommand([then](int code, const GetServerTimeResponse& answer) {
        if (code != HttpCommands::kAnswered) return AskTimeService(/*beginsDay=*/then != nullptr);
        ServerConfigManager::instance()->GetServerTimeOnly(answer.servertime(), NetworkInfos::kTimeFormat);
        if (then) then();
    });
}

// Begins the day: the daily gift needs the server's time. `time` can also come from AskTimeService.
void DSystem::InitWithServerTime(const std::string& time) {
    const engine::DateTime now = engine::DateTime::Parse(time).value_or(engine::DateTime());
    if (serverTimeStartPlayingGame == 0) serverTimeStartPlayingGame = now.Ticks();
    playingTimeInDay = engine::TimeSpan(now.Ticks() - serverTimeStartPlayingGame).Days();
    DailyBonusManager& bonus = *DailyBonusManager::instance();
    bonus.realDateTime = now;
    bonus.timegetservertime = engine::ToInt(engine::Time::RealNow());  // seconds since the game started
    bonus.dayGetRealTime = DUtil::GetNumberOfDayFromMilestoneFMaster(now);
    bonus.isConnectingSV = true;  // the server has told the date
}

engine::Routine<> DSystem::WaitServerTime() {
    co_await engine::Until([] { return ServerConfigManager::instance()->HaveServerTime; });
}

// Notes whether the player has not played yet today. Popups that he has hidden for a day then show again.
void DSystem::CheckNewDayLocal() {
    const std::int64_t now = ServerConfigManager::instance()->Now().Ticks();
    // A time in the future comes from a clock that was wrong.
    userData->lastLocalTimePlaying = std::min(userData->lastLocalTimePlaying, now);
    IsNewDay = now / engine::TimeSpan::kDay > userData->lastLocalTimePlaying / engine::TimeSpan::kDay;
    if (!IsNewDay) return;
    for (int popup = 0; popup < kDayLimitedPopups; ++popup)
        for (const char* key : {"skiptoday_eventpopup", "specialpopupLimitTime", "specialpopupCrtDay"})
            engine::SettingsStore::Delete(key + std::to_string(popup));
}

}  // namespace Orvale
