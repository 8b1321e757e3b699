#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/build_info.h"
#include "engine/core/describe.h"

namespace Orvale {

// The addresses and keys in assets/Utils/servers.json. The environment variable ORVALE_SERVERS can name
// another file. Players get the game with empty fields, so it sends nothing to any server (docs/server.md).
struct ServerSettings {
    DESCRIBED_RECORD()
    // The address of the game server for each build flavour, without a slash at the end.
    std::string SERVER_LOGIC_LIVE_NEW, SERVER_LOGIC_UAT_NEW, SERVER_LOGIC_BETA_NEW, SERVER_LOGIC_DEV_NEW;
    std::int32_t HASH_KEY_COMMAND = 0;  // the secret seed for the check values of commands (see Fhash)

    std::string CDN_SERVER;  // the content server, with "/" at the end; a build can name another one

    // A web service that tells the time if the game server doesn't. The address includes the key for the
    // service.
    std::string DATETIME_3RDPARTY_WEBSERVICE;
    std::string getCountryCodeURL;  // tells in which country the player is

    // The parts of the cloud functions' address, "https://REGION-PROJECT.DOMAIN.EXT/".
    std::string httpType = "https", region, ProjectID, domain, domainExt;

    std::string SERVER_LOGIC_BACKUP_URL, SERVER_CONVERSION_DATA_URL;  // older servers; the game asks neither

    // Who the player is at the services of the developers' builds.
    std::string account, accountName;  // at the games service, where players sign in
    std::string installId;  // at the attribution service, which tells where players have found the game

    std::string ANDROID_TIKTOK_APP_ID, ANDROID_APP_SECRET;  // the game's account at the short-video network

    // Web pages that buttons open, as whole addresses. A button whose address is empty is hidden.
    std::string STORE_URL;  // the game's page in the platform's store
    std::string FACEBOOK_FANPAGE, DISCORD_FANPAGE, PolicyPage, SupportEmail;
    std::string SocialAppStorePage, SocialShareLink;  // for the network on which players share pictures
};

// The addresses of all servers, and the names of files on them.
struct NetworkInfos {
    // No code reads the names up to EVENT_ROOT_FOLDER at present.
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

    static constexpr const char* kTimeFormat = "yyyy/MM/dd HH:mm:ss";  // in messages of the game server

    static ServerSettings& Servers();

    // Every address has to pass through this function before something is sent to it. It changes the address
    // to HTTPS. Only builds that are not live may use plain HTTP, and only to 127.0.0.1. If the result is
    // empty, there is no server, and nothing may be sent.
    static std::string SafeUrl(std::string_view address);

    // The content server as host and path, with "/" at the end. Empty if the game has none. The address comes
    // from the build, or else from ServerSettings. Tests can change it.
    static std::string& CdnServer();
    static bool HasCdnServer() { return !CdnServer().empty(); }
    static std::string CdnUrl(std::string_view path) { return SafeUrl(CdnServer()) + std::string(path); }
    // The folder on the content server that has the bundles for this version of the game.
    static std::string& CdnEventBundleOutputFolder();

    // The game server's address, and the address for scores in events. Both are empty if there is no server.
    static std::string ServerLogicUrlNew(std::string_view flavour = BuildInfo::BuildFlavor);
    static std::string ServerEventUrlNew(std::string_view flavour = BuildInfo::BuildFlavor);
    static bool HasGameServer() { return !ServerLogicUrlNew().empty(); }

    // ---- The hosts and ports of older servers, which the game never asks
    static std::string ServerLogicUrl() { return Servers().SERVER_LOGIC_BACKUP_URL; }
    static std::string ServerLogicPort() { return "8007"; }
    static std::string ServerLogicBackupUrl();
    static std::string ServerLogicBackupPort();
    static std::string ServerConversionDataUrl();
    static std::string ServerConversionDataPort();
};

}  // namespace Orvale
