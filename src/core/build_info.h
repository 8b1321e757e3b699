#pragma once

#include <string_view>

namespace Orvale {

// What this build is.
struct BuildInfo {
    static const std::string_view CdnServer;  // of the content: host and path, ending in "/"
    static constexpr int BuildNumber = 247019267;
    static constexpr std::string_view BuildVersion = "1.47.1";
    static constexpr std::string_view StorePage = "https://example.com/store/orvale";  // of this game
    static constexpr std::string_view SupportEmail = "support@example.com";
    static constexpr std::string_view PolicyPage = "https://example.com/orvale/privacy";

    // The social network to which pictures go: its app, where to get it, and where it takes them.
    static constexpr std::string_view SocialAppPackage = "com.example.social";
    static constexpr std::string_view SocialAppStorePage = "https://example.com/store/social";
    static constexpr std::string_view SocialShareLink = "https://example.com/share";

    static const std::string_view BuildFlavor;  // "live" for players; also "uat", "beta" and "dev"
    // The one gate before every cheat and the bot.
    static bool AllowsCheats() { return BuildFlavor != "live"; }
};

}  // namespace Orvale
