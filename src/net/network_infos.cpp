#include "net/network_infos.h"

#include <cstdlib>

#include "engine/core/contain.h"
#include "engine/core/per_run.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/text/text.h"
#include "liveops/event_statics.h"

namespace Orvale {

DESCRIBE(ServerSettings, SERVER_LOGIC_LIVE_NEW, SERVER_LOGIC_UAT_NEW, SERVER_LOGIC_BETA_NEW,
         SERVER_LOGIC_DEV_NEW, HASH_KEY_COMMAND, CDN_SERVER, DATETIME_3RDPARTY_WEBSERVICE, getCountryCodeURL,
         httpType, region, ProjectID, domain, domainExt, SERVER_LOGIC_BACKUP_URL, SERVER_CONVERSION_DATA_URL,
         account, accountName, installId, ANDROID_TIKTOK_APP_ID, ANDROID_APP_SECRET, STORE_URL,
         FACEBOOK_FANPAGE, DISCORD_FANPAGE, PolicyPage, SupportEmail, SocialAppStorePage, SocialShareLink)

namespace {

// Reads the settings when something first needs them. If the file is missing or faulty, the log says so, and
// all addresses stay empty.
struct StoredServerSettings : ServerSettings {
    StoredServerSettings() {
        engine::Contain(nullptr, [this] {
            const char* const file = std::getenv("ORVALE_SERVERS");
            const auto text = file ? engine::ReadFile(file) : engine::Resources::Text("Utils/servers");
            if (!text) throw engine::Error("there is no file " + std::string(file ? file : "servers.json"));
            engine::FromJson<ServerSettings>(*this, *text);
        });
    }
};

struct ContentServer {
    std::string address{engine::Trim(BuildInfo::CdnServer.empty() ? NetworkInfos::Servers().CDN_SERVER
                                                                  : BuildInfo::CdnServer)};
};

engine::PerRun<StoredServerSettings> serverSettings;
engine::PerRun<ContentServer> contentServer;
engine::PerRun<std::string> contentFolder{"Data_v4"};  // DSystem replaces this with the name for this version

// Null for a flavour that doesn't exist.
const std::string* GameServerOf(std::string_view flavour) {
    const ServerSettings& servers = NetworkInfos::Servers();
    return flavour == "live"   ? &servers.SERVER_LOGIC_LIVE_NEW
           : flavour == "uat"  ? &servers.SERVER_LOGIC_UAT_NEW
           : flavour == "beta" ? &servers.SERVER_LOGIC_BETA_NEW
           : flavour == "dev"  ? &servers.SERVER_LOGIC_DEV_NEW
                               : nullptr;
}

// In live builds, the settings for events (EventStatics) can replace an address.
std::string InLiveBuilds(const std::string& fromEvents, const std::string& usual) {
    return BuildInfo::BuildFlavor == "live" && !fromEvents.empty() ? fromEvents : usual;
}

}  // namespace

ServerSettings& NetworkInfos::Servers() { return *serverSettings; }
std::string& NetworkInfos::CdnServer() { return contentServer->address; }
std::string& NetworkInfos::CdnEventBundleOutputFolder() { return *contentFolder; }

std::string NetworkInfos::SafeUrl(std::string_view address) {
    constexpr std::string_view kAfterScheme = "://";
    address = engine::Trim(address);
    const bool mayBePlain = BuildInfo::AllowsCheats() && address.starts_with("http://127.0.0.1:");
    if (address.empty() || mayBePlain) return std::string(address);
    const std::size_t schemeEnd = address.find(kAfterScheme);
    const std::size_t hostBegin = schemeEnd == address.npos ? 0 : schemeEnd + kAfterScheme.size();
    return "https://" + std::string(address.substr(hostBegin));
}

// For a flavour that doesn't exist, the next two functions give servers on this machine.

std::string NetworkInfos::ServerLogicUrlNew(std::string_view flavour) {
    const std::string* const server = GameServerOf(flavour);
    return SafeUrl(server ? *server : "http://127.0.0.1:8081");
}

std::string NetworkInfos::ServerEventUrlNew(std::string_view flavour) {
    const std::string* const server = GameServerOf(flavour);
    if (!server) return SafeUrl("http://127.0.0.1:8091");
    return SafeUrl(server->empty() ? "" : *server + "/event");
}

std::string NetworkInfos::ServerLogicBackupUrl() {
    return InLiveBuilds(*EventStatics::dynamicLogicServerUrl, Servers().SERVER_LOGIC_BACKUP_URL);
}
std::string NetworkInfos::ServerLogicBackupPort() {
    return InLiveBuilds(*EventStatics::dynamicLogicServerPort, "8007");
}
std::string NetworkInfos::ServerConversionDataUrl() {
    return BuildInfo::BuildFlavor == "live" ? *EventStatics::dynamicAppsflyerUrl
                                            : Servers().SERVER_CONVERSION_DATA_URL;
}
std::string NetworkInfos::ServerConversionDataPort() {
    return BuildInfo::BuildFlavor == "live" ? *EventStatics::dynamicAppsflyerPort : "8087";
}

}  // namespace Orvale
