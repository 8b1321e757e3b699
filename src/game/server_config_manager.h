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
//
// This class also keeps the result of the login, tells for which players an offer is meant, and holds some
// settings.
class ServerConfigManager : public SingletonMono<ServerConfigManager> {
    DESCRIBED(SingletonMono)
public:
    engine::DateTime Now() const { return engine::DateTime::FromFileTime(lServerTime()); }
    std::int64_t lServerTime() const;  // the time of Now(), in ticks since 1601

    bool HaveServerTime = false;
    engine::DateTime currentServerTime;  // the server's last answer; DateTime() before any answer has come

    bool IsAlienBlood = false;  // green blood for all players
    std::string servertime;     // currentServerTime as text
    static engine::DateTime FromFileTime(std::int64_t ticks) { return engine::DateTime::FromFileTime(ticks); }
    // Reads a time in one of the server's three forms.
    static std::optional<engine::DateTime> ParseDateTime(std::string_view text);
    // In spite of its name this sets the clock to the time in `data`. If `format` is null, the time can have
    // any usual form. If `format` is a text, whichever it is, the time must have one of the server's three
    // forms. If `data` can't be read, the clock stays as it is.
    void GetServerTimeOnly(const std::string& data, const char* format);

    // ---- The login
    void InitLoginDataFromServer(const LoginResponse& answer);
    void LoginDataFail();   // notes that the login has failed
    bool IsLogged = false;  // the login has ended, with success or not
    bool IsEnableGiftCode = false;
    // Whether the player has to update the game: 0 for no, 1 for recommended, 2 for required, -1 for not
    // known.
    int StatusForceUpdate = -1;

    // ---- Whether an offer is meant for this player (server_config_manager_segments.cpp). "ALL" means all
    // players. For IsValidPaymentSegment and IsValidRegisterUser, an empty text also means all players.
    static bool IsValidCountries(std::string_view countries);     // "DE;FR"
    static bool IsValidPaymentSegment(std::string_view segment);  // "PAID" or "FREE"
    static bool IsValidRegisterUser(std::string_view segment);    // "NEW" or "OLD"
    static bool IsValidPlatform(std::string_view platform);       // "ANDROID", "IOS" or "WP"
    // Reads "countries*payment*registered*suffix". For "DE;FR*PAID*NEW*_sale" the result is "_sale" if the
    // player belongs to all three groups, else none.
    static std::optional<std::string> SuffixOfSegment(std::string_view segment);

    // ---- Settings that came from the server once, and now always have these values. Only IsEnableMailBox
    // can become false, if the game is offline when the player comes in.
    bool IsEnableMailBox = true, IsEnablePopupRating = false;
    // With `isReSpawnUsingGrenades`, a grenade explodes in front of the player when he revives.
    bool isSaleOffEventEnable = false, isReSpawnUsingGrenades = false;
    // Special offers have two sets of tables. "Form 2" is the second set.
    bool hasSpecialOfferFromServer = false, hasSpecialOfferForm2FromServer = false;
    int battleRespawnPrice = 10;  // gold for a revival in a battle
    int respawnTimeImmortal = 8;  // seconds after a revival in which nothing can hurt the player
    // An event's skin is reduced during one month, which is counted from the event's beginning.
    int SkinShopSaleOffRate = 20;  // the reduction in per cent
    int SkinShopSaleOffMonth = 6;  // which month; 0 is the month in which the event began

private:
    void OnCreate() override;

    // In spite of their names, both values are moments and no durations. The clock adds the seconds that have
    // passed since it was last set.
    std::int64_t lServerTimeFromStartUp = 0;  // the time to which the clock was set, in ticks since 1601
    float fTimeFromGetServerTime = 0;  // when the clock was set, in real seconds since the start of the game
};

}  // namespace Orvale
