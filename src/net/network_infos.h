#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/build_info.h"
#include "engine/core/describe.h"

namespace Orvale {

// What assets/Utils/servers.json says, or the file that ORVALE_SERVERS names: addresses, keys, and whom the
// local services take the player for. All of it is empty in what ships, so that the game asks nobody
// (docs/server.md).
struct ServerSettings {
    DESCRIBED_RECORD()
    // The game server of each build flavour, without a slash at the end.
    std::string SERVER_LOGIC_LIVE_NEW, SERVER_LOGIC_UAT_NEW, SERVER_LOGIC_BETA_NEW, SERVER_LOGIC_DEV_NEW;
    std::int32_t HASH_KEY_COMMAND = 0;  // the seed of its check values

    std::string CDN_SERVER;  // of the content, when the build names none: ends in "/"

    std::string DATETIME_3RDPARTY_WEBSERVICE;  // tells the time when the game server doesn't: with its key
    std::string getCountryCodeURL;

    // The cloud functions: "https://REGION-PROJECT.DOMAIN.EXT/".
    std::string httpType = "https", region, ProjectID, domain, domainExt;

    std::string SERVER_LOGIC_BACKUP_URL, SERVER_CONVERSION_DATA_URL;  // hosts that only older tools ask

    std::string account, accountName;  // at the games service
    std::string installId;             // at the attribution service

    std::string ANDROID_TIKTOK_APP_ID, ANDROID_APP_SECRET;  // the game at the short-video network

    // What buttons open, as whole addresses. A button without one isn't there.
    std::string STORE_URL;  // the game's page in the store
    std::string FACEBOOK_FANPAGE, DISCORD_FANPAGE, PolicyPage, SupportEmail;
    std::string SocialAppStorePage, SocialShareLink;  // of the network to which pictures go
};

// Where the servers are.
struct NetworkInfos {
    static constexpr std::string_view OBJ_FILE_EXTENSION = ".qzobj";
    static constexpr std::string_view CDN_FILE_FIRST_BUNDLE = "FirstBundle.qzobj";
    static constexpr std::string_view CDN_FILE_ABTEST_2024_BUNDLE = "ABTest2024.qzobj";
    static constexpr std::string_view CDN_FILE_EVENT_BUNDLE = "EventBundles.qzobj";
    static constexpr std::string_view CDN_FILE_LEGACY_COLLECTION_EVENT_BUNDLE = "LegacyCollection.qzobj";
    static constexpr std::string_view CDN_FILE_OFFERCAMPAIGN_EVENT_BUNDLE = "OfferCampaignEvent.qzobj";
    static constexpr std::string_view CDN_FILE_WEATHER_BUNDLE = "EnvironmentFx.qzobj";
    static constexpr std::string_view CDN_FILE_POPUP_IMAGE = "PopupImage";
    static constexpr std::string_view CDN_DATA_BUNDLE_ROOT_FOLDER = "BundleData";
    static constexpr std::string_view EVENT_ROOT_FOLDER = "EventData";

    static constexpr const char* kTimeFormat = "yyyy/MM/dd HH:mm:ss";  // of the game server

    static ServerSettings& Servers();

    // The one way out. An address as it may be asked: always HTTPS, except that builds which are not live
    // take "http://" before a loopback address. Empty for none: then nothing is to be sent.
    static std::string SafeUrl(std::string_view address);

    // Host and path, ending in "/": the build's, else the file's, unless a test names its own. Empty: the
    // game has no content server.
    static std::string& CdnServer();
    static bool HasCdnServer() { return !CdnServer().empty(); }
    static std::string CdnUrl(std::string_view path) { return SafeUrl(CdnServer()) + std::string(path); }
    static std::string& CdnEventBundleOutputFolder();  // of this version's bundles on the content server

    static std::string ServerLogicUrlNew(std::string_view flavour = BuildInfo::BuildFlavor);
    static std::string ServerEventUrlNew(std::string_view flavour = BuildInfo::BuildFlavor);
    static bool HasGameServer() { return !ServerLogicUrlNew().empty(); }

    // ---- Older servers: hosts and ports
    static std::string ServerLogicUrl() { return Servers().SERVER_LOGIC_BACKUP_URL; }
    static std::string ServerLogicPort() { return "8007"; }
    static std::string ServerLogicBackupUrl();
    static std::string ServerLogicBackupPort();
    static std::string ServerConversionDataUrl();
    static std::string ServerConversionDataPort();
};

}  // namespace Orvale
