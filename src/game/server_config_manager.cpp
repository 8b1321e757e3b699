#include "game/server_config_manager.h"

#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/math/numbers.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "net/messages/loginResponse.pb.h"
#include "net/network_infos.h"
#include "services/ads/native_ads_manager.h"

namespace Orvale {

DESCRIBE(ServerConfigManager, SkinShopSaleOffRate, SkinShopSaleOffMonth, HaveServerTime, servertime, IsLogged)

using engine::DateTime, engine::TimeKind, engine::TimeSpan;

// The clock shows the server's time as it is, without changing it to the player's time zone. But Now()
// changes the stored ticks from UTC to local time. So each time is labelled as local before it is stored:
// ToFileTime then changes it the other way, and both changes cancel each other out.

void ServerConfigManager::OnCreate() {
    Object().Root().Persist();
    const std::int64_t now = engine::WallClock::UtcNow().Ticks();
    const std::int64_t wholeSeconds = now - now % TimeSpan::kSecond;
    lServerTimeFromStartUp = DateTime(wholeSeconds, TimeKind::Local).ToFileTime();
    fTimeFromGetServerTime = engine::Time::RealNow();
}

std::optional<DateTime> ServerConfigManager::ParseDateTime(std::string_view text) {
    for (const char* form : {NetworkInfos::kTimeFormat, "yyyy-MM-dd HH:mm:ss", "yyyy.MM.dd HH:mm:ss"})
        if (const auto time = DateTime::Parse(text, form)) return time;
    return std::nullopt;
}

// In spite of its name this sets the clock, and asks no server.
void ServerConfigManager::GetServerTimeOnly(const std::string& data, const char* format) {
    // Developers who use cheats can move the game's time with the device's clock.
    const bool usesDevice = GameHub::instance() && GameHub::instance()->isUseCheat &&
                            engine::SettingsStore::GetText("use_device_time", "1") == "1";
    const std::string text =
        usesDevice ? engine::WallClock::UtcNow().ToText(NetworkInfos::kTimeFormat) : data;
    const bool isInServerForm = format || usesDevice;
    // The time is also read if it stands in quotation marks.
    const auto time = isInServerForm ? ParseDateTime(engine::Replace(text, "\"", "")) : DateTime::Parse(text);
    if (!time) return;
    servertime = isInServerForm ? text : time->ToText(NetworkInfos::kTimeFormat);
    currentServerTime = *time;
    lServerTimeFromStartUp = time->WithKind(TimeKind::Local).ToFileTime();
    fTimeFromGetServerTime = engine::Time::RealNow();
    HaveServerTime = true;
}

void ServerConfigManager::InitLoginDataFromServer(const LoginResponse& answer) {
    IsLogged = true;
    GetServerTimeOnly(answer.servertime(), NetworkInfos::kTimeFormat);
    IsEnableGiftCode = answer.enablegiftcode();
    StatusForceUpdate = answer.forceupdate();
    NativeAdsManager::ApplyRemoteConfig(answer.confignativeads());
}

void ServerConfigManager::LoginDataFail() {
    IsLogged = true;         // the login is over, although it has failed
    StatusForceUpdate = -1;  // not known
}

std::int64_t ServerConfigManager::lServerTime() const {
    const float secondsSinceSet = engine::Time::RealNow() - fTimeFromGetServerTime;
    return lServerTimeFromStartUp + engine::ToInt<std::int64_t>(secondsSinceSet) * TimeSpan::kSecond;
}

}  // namespace Orvale
