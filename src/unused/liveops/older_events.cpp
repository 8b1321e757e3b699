/*
 * Keeps the helpers of older events: it stores and restores the last event's form, code and name,
 * reads colours and product lists out of texts, and carries lucky wheel progress over from an old
 * save. The list readers share Part and Number, which raise an error for a missing key, so a list
 * comes back whole or not at all. The settings and product lists are shared static state, so a
 * call can change what later ones see.
 */
#include "unused/liveops/older_events.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/lucky_wheel/lucky_wheel_event.h"
#include "liveops/real_time_controller.h"

namespace Orvale {

using engine::SettingsStore, engine::Value;

DESCRIBE(DiamondDealerUserData, iCurrentEventCode, eUserLtvType, lstPackBought, lstFreePack, spinCount,
         spinDate, eventRemainTime, isAlreadyOffer, eventOfferTime, isEventReady, userRank)
DESCRIBE(EventFirstShowPopUp, txt_FirstTimeShow)

DiamondDealerUserData::DiamondDealerUserData() {
    // The data can be built before there is a GameHub; userRank then keeps its default.
    if (GameHub::instance()) userRank = GameHub::instance()->userData->level;
}

namespace {

constexpr auto kFormKey = "crtEvtForm", kCodeKey = "crtEvtCodeNumber", kNameKey = "crtEvtCodeName";
constexpr int kFirstVersionWithManyWheels = 68;

// Raises an error where Find would give null, so callers can use the result at once. The reference
// points into element and lasts as long as the parsed JSON does.
const Value& Part(const Value& element, std::string_view name) {
    if (const Value* const part = element.Find(name)) return *part;
    throw engine::Error("there is no " + std::string(name));
}
int Number(const Value& element, std::string_view name) {
    return static_cast<int>(Part(element, name).AsInteger());
}

// Made anew on each call because its default depends on the player: version 67 counts as old and
// 68 does not. The default holds until SetIsOldELOData stores a value.
StoredInt OldDataFlag() {
    return {{"is_old_elo_data", Space::Normal},
            GameHub::instance()->userData->newUserVersion < kFirstVersionWithManyWheels};
}

}  // namespace

// ---- The last event

void OlderEvents::LoadDefaultConfigFromDB() {
    *Form = SettingsStore::GetInt(kFormKey, *Form);
    *currentEventCodeNumer = SettingsStore::GetInt(kCodeKey, *currentEventCodeNumer);
    *currentEventCodeName = SettingsStore::GetText(kNameKey, *currentEventCodeName);
}

// Writes the same three keys that LoadDefaultConfigFromDB reads, so they must change together.
// Loading passes the present value as the fallback, so a key that was not saved leaves its field
// alone.
void OlderEvents::SaveEventStaticInfoDB() {
    SettingsStore::SetInt(kFormKey, *Form);
    SettingsStore::SetInt(kCodeKey, *currentEventCodeNumer);
    SettingsStore::SetText(kNameKey, *currentEventCodeName);
}

// ---- Texts

engine::Colour OlderEvents::GetColorFromName(std::string_view name) {
    using engine::Colour;
    constexpr std::pair<std::string_view, Colour> kNames[] = {{"BLUE", {0, 0, 1, 1}},
                                                              {"CYAN", {0, 1, 1, 1}},
                                                              {"MAGENTA", {1, 0, 1, 1}},
                                                              {"BLACK", {0, 0, 0, 1}},
                                                              {"RED", {1, 0, 0, 1}},
                                                              {"GREEN", {0, 1, 0, 1}},
                                                              {"GREY", {0.5f, 0.5f, 0.5f, 1}},
                                                              {"GRAY", {0.5f, 0.5f, 0.5f, 1}},
                                                              {"YELLOW", {1, 0.92156863f, 0.015686275f, 1}}};
    // Compares the exact name, capitals included, so "red" is not found and gives white like an
    // unknown name.
    const auto found = std::ranges::find(kNames, name, &std::pair<std::string_view, Colour>::first);
    return found == std::end(kNames) ? Colour::White() : found->second;
}

// Reads a plain number or a fraction, with or without quote marks: "128/255" gives about 0.502 and
// "0.5" is divided by 1. A missing or unreadable part counts as 1, so text that is no number gives
// 1 and not an error.
float OlderEvents::GetFloat(std::string_view text) {
    const auto parts = engine::Split(engine::Replace(std::string(text), "\"", ""), "/");
    const auto number = [&](std::size_t part) {
        return part < parts.size() ? static_cast<float>(engine::ParseReal<double>(parts[part]).value_or(1))
                                   : 1;
    };
    return number(0) / number(1);
}

engine::Colour OlderEvents::GetColorFromComplexStr(std::string_view r, std::string_view g,
                                                   std::string_view b) {
    // The parts are on a scale from 0 to 1, so a channel out of 255 has to be written as a
    // fraction, such as "51/255" for 0.2. The colour is fully opaque.
    return {GetFloat(r), GetFloat(g), GetFloat(b), 1};
}

std::vector<EventBundleIAPInfo> OlderEvents::ConvertStringToListEventIAPInfo(std::string_view json,
                                                                             bool printDebug) {
    std::vector<EventBundleIAPInfo> products;
    // Kept in a variable because the loop and iap refer into it; the products take copies that
    // outlive it.
    const Value elements = Value::ParseJson(json);
    for (const Value& element : elements.AsList()) {
        const std::string& iap = Part(element, "iap").AsText();
        const auto price = static_cast<float>(Part(element, "price").AsNumber());
        if (printDebug) engine::log::Info(engine::Format("Key {0} : {1}", iap, price));
        products.push_back(
            {Number(element, "index"), iap, price, Part(element, "type").AsText(), Number(element, "value")});
    }
    return products;
}

std::vector<MiniEventInfo> OlderEvents::ConvertStringToListEventTicketInfo(std::string_view json) {
    std::vector<MiniEventInfo> events;
    const Value elements = Value::ParseJson(json);
    // The braces fill MiniEventInfo by position and the four values are alike, so reordering its
    // fields would mix them up without an error.
    for (const Value& element : elements.AsList())
        events.push_back({Number(element, "ticketperday"), Number(element, "maxtimebuy"),
                          Number(element, "price"), Number(element, "ticketonetimebuy")});
    return events;
}

std::vector<EventBundleIAPInfoLite> OlderEvents::ConvertStringToListEventIAPInfoLite(std::string_view json) {
    std::vector<EventBundleIAPInfoLite> products;
    const Value elements = Value::ParseJson(json);
    for (const Value& element : elements.AsList()) {
        engine::log::Info(engine::Format("Key {0} : ", Part(element, "key").AsText()));
        // An index of -1 marks an entry to leave out. Its newiap is not read and may be missing,
        // but its key is needed for the log line above.
        if (Number(element, "index") != -1)
            products.push_back({Number(element, "index"), Part(element, "newiap").AsText()});
    }
    return products;
}

// ---- Products

const EventBundleIAPInfoLite* OlderEvents::GetIAPDynamicProduct(std::string_view askIap) {
    // The pointer leads into dynamicIapInfos itself, so it must not be kept past a change to that
    // list. An unknown product gives null.
    const auto found = std::ranges::find(*dynamicIapInfos, askIap, &EventBundleIAPInfoLite::iap);
    return found == dynamicIapInfos->end() ? nullptr : &*found;
}

std::vector<std::string> OlderEvents::GetListStringOfIAPInfos() {
    std::vector<std::string> products;
    for (const EventBundleIAPInfo& info : *EventStatics::iapInfos) products.push_back(info.iap);
    return products;
}

// ---- Progress

bool OlderEvents::IsOldELOData() { return OldDataFlag().Get() == 1; }
void OlderEvents::SetIsOldELOData(bool isOld) { OldDataFlag().Set(isOld); }

// Turns the old save into the new form for the lucky wheel that is running now, and drops the
// other events in it. The empty text means there was nothing to carry over.
std::string OlderEvents::ConvertOldData(const std::string& text) {
    constexpr int kSecondsOfDay = 86'400;
    const auto& running = EventLiveOpsController::Instance->ListEventLiveOpsActivated;
    const auto wheel = std::ranges::find_if(running, [](const auto& event) {
        return event.EventName.find("Default_LuckyWheel_New_User_") != std::string::npos;
    });
    // The order matters: wheel may be used after the test against end. Looking for the name in the
    // raw text saves parsing a save that does not mention this wheel.
    if (text.empty() || wheel == running.end() || text.find(wheel->EventName) == std::string::npos) return {};
    const Value old = Value::ParseJson(text);
    for (const Value& event : Part(old, "Events").AsList()) {
        const Value* const data = event.Find("LuckyWheelData");
        // The wheel's data is tested first, so an entry of another kind is passed over even if it
        // has no EventName.
        if (!data || Part(event, "EventName").AsText() != wheel->EventName) continue;
        const auto record = std::make_shared<EventLiveOpsLuckyWheelData>();
        record->EventName = wheel->EventName;
        record->EventLiveOpsType = EventID::EVENT_LUCKY_WHEEL;
        record->IsShowed = record->IsRemind = true;
        // Whole days since the clock's zero, less one, so the wheel counts as last played
        // yesterday: 180,000 seconds make day 2, and 1 is stored.
        record->LastDayPlayed = static_cast<int>(RealTimeController::Seconds() / kSecondsOfDay) - 1;
        record->MaxBattleCompleted = GameHub::instance()->userData->battleCompleted.Max();
        // A missing list, or a value that is no list, leaves the ids empty and the rest of the
        // record is still carried over.
        if (const Value* const won = data->Find("ListIDCollected"); won && won->IsList())
            for (const Value& id : won->AsList())
                record->ListIDCollected.push_back(static_cast<int>(id.AsInteger()));
        // Returns at the first match, so a second entry with the same name would be ignored.
        return EventProgress::Write({record});
    }
    return {};
}

}  // namespace Orvale
