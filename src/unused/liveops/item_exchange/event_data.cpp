/*
 * Reads the definition of an exchange event from JSON text and decides whether a battle drops one
 * of its items. The constructor fills the fields and works out isActive from the server's time;
 * DropEventItem relies on that flag, the dates and the rate. A missing key or an unreadable number
 * or date raises an error, so no half-read event comes into being.
 */
#include "unused/liveops/item_exchange/event_data.h"

#include "engine/core/error.h"
#include "engine/core/random.h"
#include "engine/data/value.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"

namespace Orvale {

namespace {

// The reference points into node, so it must not outlive the parsed JSON.
const std::string& TextAt(const engine::Value& node, const char* key) {
    const engine::Value* text = node.Find(key);
    if (!text) throw engine::Error(std::string("the event has no ") + key);
    return text->AsText();
}

int IntAt(const engine::Value& node, const char* key) {
    const auto number = engine::ParseInt(TextAt(node, key));
    if (!number) throw engine::Error(std::string("no number: ") + key);
    return *number;
}

engine::DateTime DateAt(const engine::Value& node, const char* key) {
    const auto date = engine::DateTime::Parse(TextAt(node, key), "yyyy/MM/dd");
    if (!date) throw engine::Error(std::string("no date: ") + key);
    return date->WithKind(engine::TimeKind::Local);
}

}  // namespace

EventData::EventData(std::string_view definition) {
    std::string text(engine::Trim(definition));
    // The size test keeps a lone quote mark, which both starts and ends the text, from being taken
    // for a pair.
    if (text.starts_with('"') && text.ends_with('"') && text.size() > 1)
        text = text.substr(1, text.size() - 2);
    if (text.empty() || text == "noevent") return;
    const engine::Value event = engine::Value::ParseJson(text);
    const engine::Value* const needed = event.Find("requirelist");
    if (!needed) throw engine::Error("an event needs its requirelist");
    for (const engine::Value& entry : needed->AsList()) {
        // Overwritten on each pass, so after the loop it names the item of the last entry, and
        // that is the one DropEventItem counts up.
        currentIdEventItem = TextAt(entry, "eventitemid");
        // The letter tells apart rewards that cost the same item: with the id "7", the first entry
        // becomes "7A" and the third "7C".
        requireList.push_back({currentIdEventItem,
                               currentIdEventItem + static_cast<char>('A' + requireList.size()),
                               IntAt(entry, "eventitemamout"), eEventReward{IntAt(entry, "rewarditemid")},
                               IntAt(entry, "rewarditemamout")});
    }
    mapIcon = TextAt(event, "mapicon");
    eventItemIcon = TextAt(event, "eventitemicon");
    startDate = DateAt(event, "startdate");
    endDateItemDropping = DateAt(event, "enddateitemdropping");
    endDateExchangingItem = DateAt(event, "enddateexchangingitem");
    droppingRate = static_cast<float>(engine::ParseReal(TextAt(event, "droppingrate")).value());
    const std::int64_t now = ServerConfigManager::instance()->lServerTime();
    isActive = startDate.ToFileTime() <= now && now <= endDateExchangingItem.ToFileTime();
}

// Const for the event, yet it raises the player's own count. With a rate of 25, a draw of 30 gives
// nothing and a draw of 20 gives an item.
bool EventData::DropEventItem() const {
    if (!isActive || ServerConfigManager::instance()->lServerTime() > endDateItemDropping.ToFileTime() ||
        engine::Random::Range(0.0f, 100.0f) > droppingRate)
        return false;
    ++GameHub::instance()->userData->eventItems[currentIdEventItem];
    return true;
}

}  // namespace Orvale
