#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/singleton_mono.h"
#include "engine/data/date_time.h"

class LoginResponse;

namespace Orvale {

// The clock that all days and offers of the game go by: the server's, so that setting the device's clock
// moves nothing. Until the server has told the time it is the device's, in UTC. It advances in whole seconds
// of real time.
class ServerConfigManager : public SingletonMono<ServerConfigManager> {
    DESCRIBED(SingletonMono)
public:
    engine::DateTime Now() const { return engine::DateTime::FromFileTime(lServerTime()); }
    std::int64_t lServerTime() const;  // the same as ticks since 1601

    bool HaveServerTime = false;
    engine::DateTime currentServerTime;  // what the server said last; the earliest date until then

    bool IsAlienBlood = false;  // blood is green for everybody
    std::string servertime;     // currentServerTime as text
    static engine::DateTime FromFileTime(std::int64_t ticks) { return engine::DateTime::FromFileTime(ticks); }
    static std::optional<engine::DateTime> ParseDateTime(std::string_view text);  // the server's three forms
    // Sets the clock. With a format the text is the server's, else any usual one; nothing for what is
    // neither.
    void GetServerTimeOnly(const std::string& data, const char* format);

    // ---- The login
    void InitLoginDataFromServer(const LoginResponse& answer);
    void LoginDataFail();
    bool IsLogged = false;  // it has had an outcome
    bool IsEnableGiftCode = false;
    int StatusForceUpdate = -1;  // 0: none, 1: recommended, 2: required; -1: not known

    // ---- Whom an offer is meant for (server_config_manager_segments.cpp). "ALL" is everybody.
    static bool IsValidCountries(std::string_view countries);     // "DE;FR"
    static bool IsValidPaymentSegment(std::string_view segment);  // "PAID", "FREE"; empty is everybody, too
    static bool IsValidRegisterUser(std::string_view segment);    // "NEW", "OLD"; the same
    static bool IsValidPlatform(std::string_view platform);       // "ANDROID", "IOS", "WP"
    // "DE;FR*PAID*NEW*_sale" gives "_sale" to those whom it fits, and none to others.
    static std::optional<std::string> SuffixOfSegment(std::string_view segment);

    // ---- Switches that no server sets any more
    bool IsEnableMailBox = true, IsEnablePopupRating = false;
    bool isSaleOffEventEnable = false, isReSpawnUsingGrenades = false;
    bool hasSpecialOfferFromServer = false, hasSpecialOfferForm2FromServer = false;
    int battleRespawnPrice = 10, respawnTimeImmortal = 8;
    int SkinShopSaleOffRate = 20;  // per cent that a skin gets cheaper
    int SkinShopSaleOffMonth = 6;  // as many months after its event began

private:
    void OnCreate() override;

    std::int64_t lServerTimeFromStartUp = 0;
    float fTimeFromGetServerTime = 0;
};

}  // namespace Orvale
