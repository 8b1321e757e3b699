/*
 * Parses what a server sent about events, ads and popups, and checks an event line against the
 * player and the clock. The constructors do the parsing. For events and popup rules, missing
 * basics make them return early with the defaults in place and isParseValid or isInited still
 * false, so callers look at those flags first. The checks read shared state from
 * ServerConfigManager and DSystem, so the same segment can pass at one moment and fail at another.
 * SpecialPopupSignal parses nothing: it works out a file name and the time left from its own
 * fields.
 */
#include "unused/shop/event_segments.h"

#include "core/util/countries.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"
#include "game/server_config_manager.h"
#include "unused/shop/server_words.h"

namespace Orvale {

using engine::DateTime;

namespace {

int IntegerOr(std::string_view text, int missing) { return engine::ParseInt(text).value_or(missing); }

// A plain search for a piece of text, not for a whole entry between commas.
bool Holds(std::string_view list, std::string_view word) { return list.find(word) != list.npos; }

}  // namespace

// ---- Events

MonkeyEventSegment::MonkeyEventSegment(std::string_view line) {
    const auto fields = engine::Split(line, ";");
    // Fields past the tenth are ignored. Nothing is assigned before this check and that of the
    // dates, so a rejected line leaves only defaults.
    if (fields.size() < 10) return;
    const auto start = DateTime::Parse(fields[0], "d/M/yyyy"), end = DateTime::Parse(fields[1], "d/M/yyyy");
    if (!start || !end) return;
    timeStart = *start;
    timeEnd = *end;
    formId = IntegerOr(fields[2], 0);
    sellingType = IntegerOr(fields[3], 0);
    platform = fields[4];
    // "ALL,VN,TH" becomes "ALL" in countriesValid and "VN,TH," in countriesIgnored. A bare "ALL"
    // or a list such as "VN,TH" is kept as it is, with nothing ignored.
    const bool isAllBut = fields[5].starts_with("ALL,");
    countriesValid = isAllBut ? "ALL" : fields[5];
    if (isAllBut) countriesIgnored = fields[5].substr(4) + ",";
    paymentSegment = fields[6];
    isForNewRegisterUser = engine::EqualsIgnoringCase(fields[7], "yes");
    // New players take precedence: with "yes" in field 7, field 8 is not read at all. A number of
    // days that can't be read counts as 0.
    isForReturnUser = !isForNewRegisterUser && !engine::EqualsIgnoringCase(fields[8], "none");
    if (isForReturnUser) returnAfterDay = IntegerOr(fields[8], 0);
    if (!fields[9].ends_with("default") && !fields[9].ends_with("none")) suffix_bundle = fields[9];
    isParseValid = true;
}

bool MonkeyEventSegment::IsSegmentValid() const {
    return isParseValid && IsValidTime() && IsValidPlatform() && IsValidCountries() &&
           ServerConfigManager::IsValidPaymentSegment(paymentSegment) && IsValidTimelifeUser();
}

bool MonkeyEventSegment::IsValidTime() const {
    const DateTime& now = ServerConfigManager::instance()->currentServerTime;
    // The end is exclusive: at timeEnd itself the event is already over.
    return timeStart <= now && now < timeEnd;
}

bool MonkeyEventSegment::IsValidPlatform() const { return ServerConfigManager::IsValidPlatform(platform); }

bool MonkeyEventSegment::IsValidCountries() const {
    const std::string& own = DSystem::instance()->countryAutoDetect;
    return engine::EqualsIgnoringCase(countriesValid, "all") ? !Holds(countriesIgnored, own)
                                                             : Holds(countriesValid, own);
}

bool MonkeyEventSegment::IsValidTimelifeUser() const {
    const DSystem& game = *DSystem::instance();
    if (isForNewRegisterUser) return game.IsNewRegisterUser;
    const std::int64_t last = game.lastplayinglocaltime;
    // Without a recorded last play the absence counts as 0 days. That passes when returnAfterDay
    // is 0, as it is for segments not aimed at returning players, but fails a segment that asks
    // for 30. Part days count too, so 29.5 days are not enough for 30.
    const double daysAway =
        last < 1 ? 0 : (ServerConfigManager::instance()->Now() - DateTime(last)).TotalDays();
    return daysAway >= returnAfterDay;
}

// ---- Ads

AdsRule::AdsRule(std::string_view rule) {
    const auto parts = engine::Split(rule, ";");
    if (parts.size() < 2) return;
    // "3,5,8;2" gives the times 3, 5 and 8 and the coefficient 2. Empty entries are dropped, while
    // an unreadable one stays in the list as 0.
    for (const std::string& count : engine::Split(parts[0], ",", engine::EmptyParts::Drop))
        times.push_back(IntegerOr(count, 0));
    COEFFICIENT = IntegerOr(parts[1], 1);
}

// ---- Popups

std::optional<SpecialPopupRules::Rectangle> SpecialPopupRules::getXYWH(std::string_view text) {
    const auto parts = engine::Split(text, ";");
    Rectangle rectangle{};
    // All or nothing: three or five parts, or one that is no number, give no rectangle rather than
    // a half-filled one.
    if (parts.size() != rectangle.size()) return std::nullopt;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const auto number = engine::ParseInt(parts[i]);
        if (!number) return std::nullopt;
        rectangle[i] = *number;
    }
    return rectangle;
}

SpecialPopupRules::SpecialPopupRules(const engine::ContentBundle* bundle) {
    const auto text = bundle ? bundle->Text("staticconfigs") : std::nullopt;
    const auto rules = text ? DUtil::JsonIn(*text) : std::nullopt;
    if (!rules) return;
    const auto word = [&](std::string_view member) { return ServerWords::WordIn(*rules, member); };
    // The fallback of -1 equals the defaults of the number fields in the header.
    const auto number = [&](std::string_view member) { return ServerWords::NumberIn(*rules, member, -1); };
    const auto colour = [&](std::string_view member) {
        return engine::Colour::Parse(word(member)).value_or(engine::Colour::White());
    };
    bannerInfo = getXYWH(word("BANNER_XYWH"));
    titleStringInfo = getXYWH(word("TITLE_STRING_XYWH"));
    desStringInfo = getXYWH(word("DES_STRING_XYWH"));
    titleStringID = number("TITLE_STRING_ID");
    desStringID = number("DES_STRING_ID");
    buttonStringID = number("BUTTON_STRING_ID");
    maxTimeDisplayPerDay = number("MAX_TIME_DISPLAY_PER_DAY");
    titleStringColor = colour("TITLE_STRING_COLOR");
    desStringColor = colour("DES_STRING_COLOR");
    linkAction = word("LINK_ACTION");
    // This says that the JSON was read, not that each member was there. A rectangle can still be
    // empty, so test each one before use.
    isInited = true;
}

bool SpecialPopupSignal::IsValidCountriesForSpecialPopup() const {
    return ServerConfigManager::IsValidCountries(countriesForPopup);
}

std::int64_t SpecialPopupSignal::GetRemainTicksOfCurrentSpecialPopup() const {
    constexpr std::int64_t kTicksInMillisecond = engine::TimeSpan::kSecond / 1000;
    // The milliseconds are turned into ticks before being added to the start. The result is
    // negative once the time is up.
    return beginSpecialPopupTimer.Ticks() + specialPopupRemainTimeInMilliseconds * kTicksInMillisecond -
           engine::WallClock::Now().Ticks();
}

std::string SpecialPopupSignal::GetCountryCode4Popup() const {
    // An index of 2 with the country "de" gives "PopupImage2_de.qzobj". An index of 0 without a
    // country gives "PopupImage.qzobj", since the underscore goes along with the country.
    const std::string number = popupIndex < 1 ? "" : std::to_string(popupIndex);
    const std::string_view country = DUtil::GetUniqueCountryCode(DSystem::instance()->langUseByCountry());
    return baseName + number + (country.empty() ? "" : "_" + std::string(country)) + ".qzobj";
}

}  // namespace Orvale
