#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/singleton_mono.h"
#include "engine/data/date_time.h"

class LoginResponse;

namespace Orvale {

// The clock for everything that depends on days and times, such as offers and daily rewards. It shows the
// server's time, so that a player gains nothing by changing his device's clock. Until the server has
// answered, it shows the device's time in UTC. The clock advances in whole seconds.
class ServerConfigManager : public SingletonMono<ServerConfigManager> {
    DESCRIBED(SingletonMono)
public:
    engine::DateTime Now() const { return engine::DateTime::FromFileTime(lServerTime()); }
    std::int64_t lServerTime() const;  // the same time in ticks since 1601

    bool HaveServerTime = false;
    engine::DateTime currentServerTime;  // the server's last answer; the earliest date before the first

    bool IsAlienBlood = false;  // green blood for all players
    std::string servertime;     // currentServerTime as text
    static engine::DateTime FromFileTime(std::int64_t ticks) { return engine::DateTime::FromFileTime(ticks); }
    // Reads a time in one of the server's three forms.
    static std::optional<engine::DateTime> ParseDateTime(std::string_view text);
    // Sets the clock. With any `format`, `data` has to be in one of the server's three forms. With null it
    // can be in any usual form. A text that can't be read changes nothing.
    void GetServerTimeOnly(const std::string& data, const char* format);

    // ---- The login
    void InitLoginDataFromServer(const LoginResponse& answer);
    void LoginDataFail();
    bool IsLogged = false;  // the login has ended, with success or not
    bool IsEnableGiftCode = false;
    // Whether the player has to update the game: 0 for no, 1 for recommended, 2 for required, -1 for not
    // known.
    int StatusForceUpdate = -1;

    // ---- Whether an offer is meant for this player (server_config_manager_segments.cpp). "ALL" means all
    // players. In the two operations with a `segment`, so does an empty text.
    static bool IsValidCountries(std::string_view countries);     // "DE;FR"
    static bool IsValidPaymentSegment(std::string_view segment);  // "PAID" or "FREE"
    static bool IsValidRegisterUser(std::string_view segment);    // "NEW" or "OLD"
    static bool IsValidPlatform(std::string_view platform);       // "ANDROID", "IOS" or "WP"
    // Reads "countries*payment*registered*suffix". For "DE;FR*PAID*NEW*_sale" the result is "_sale" if the
    // player belongs to all three groups, else none.
    static std::optional<std::string> SuffixOfSegment(std::string_view segment);

    // ---- Settings that came from the server once, and now always have these values
    bool IsEnableMailBox = true, IsEnablePopupRating = false;
    bool isSaleOffEventEnable = false, isReSpawnUsingGrenades = false;
    bool hasSpecialOfferFromServer = false, hasSpecialOfferForm2FromServer = false;
    int battleRespawnPrice = 10, respawnTimeImmortal = 8;
    // So many months after the event of a skin began, the skin gets cheaper by so many per cent.
    int SkinShopSaleOffRate = 20;  // per cent
    int SkinShopSaleOffMonth = 6;

private:
    void OnCreate() override;

    std::int64_t lServerTimeFromStartUp = 0;  // the time when the clock was last set, in ticks since 1601
    float fTimeFromGetServerTime = 0;  // the real time at that moment, in seconds since the start of the game
};

}  // namespace Orvale
