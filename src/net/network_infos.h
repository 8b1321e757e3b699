#pragma once

#include <string>
#include <string_view>

namespace Orvale {

// Where the servers are.
struct NetworkInfos {
    static constexpr std::string_view FACEBOOK_FANPAGE = "https://example.com/orvale/page";
    static constexpr std::string_view DISCORD_FANPAGE = "https://example.com/orvale/chat";

    // Host and path, ending in "/": the build's, unless a test names its own. Empty: the game has no server.
    static std::string& CdnServer();
    static bool HasCdnServer() { return !CdnServer().empty(); }
    // Always HTTPS, except that builds which are not live take "http://" before a loopback address.
    static std::string CdnUrl(std::string_view path);
    static std::string& CdnEventBundleOutputFolder();  // of this version's bundles on the content server
};

}  // namespace Orvale
