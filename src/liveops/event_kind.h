#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "config/config_data_table.h"
#include "config/config_loader.h"
#include "engine/math/colour.h"
#include "liveops/config_event_live_ops_record.h"
#include "liveops/event_live_ops_single_data.h"
#include "liveops/event_offer.h"
#include "terms/item_type.h"

namespace Orvale {

// The tables of an event, out of its own bundle, and what only they can tell. A kind's tables derive from it:
//     Orvale::ConfigELOQuest* ConfigELOQuest = Table();    // without rows when the bundle lacks it
class ELOConfig {
public:
    using Bundle = std::shared_ptr<const engine::ContentBundle>;

    explicit ELOConfig(Bundle bundle) : bundle(std::move(bundle)) {}
    virtual ~ELOConfig() = default;

    // Where the rows name skins, such as "AK47_30". The list of events shows the first three.
    virtual std::vector<std::string*> Skins() const { return {}; }
    struct Share {
        std::int64_t done = 0, all = 0;
    };
    virtual Share Progress(const EventLiveOpsSingleData&) const { return {}; }  // nothing of nothing: no bar
    // What a product gives, by the names of the event and the product; none for one that is not its own.
    virtual std::optional<EventOffer> OfferOf(const std::string&, const std::string&) const { return {}; }

protected:
    class TableInBundle {  // turns into the table for which it is asked
    public:
        explicit TableInBundle(const engine::ContentBundle& bundle) : bundle(bundle) {}
        template <class T>
        operator T*() const {
            VAzaveziru::ConfigSlot<T> slot;
            VAzaveziru::ConfigLoader::LoadConfigDirect(slot, bundle, engine::ShortTypeName(typeid(T).name()));
            if (!slot.Get()) slot.NewTable().LeaveEmpty();
            return slot.Get();
        }

    private:
        const engine::ContentBundle& bundle;
    };
    TableInBundle Table() const { return TableInBundle(*bundle); }

    // The cells of a column that holds a skin where the row's Type says so.
    template <class Row>
    static std::vector<std::string*> SkinsIn(const VAzaveziru::GConfigDataTable<Row>& table,
                                             std::string Row::*column) {
        std::vector<std::string*> skins;
        for (Row* row : table)
            if (row->Type == ItemType::WEAPON_SKIN) skins.push_back(&(row->*column));
        return skins;
    }

    const Bundle bundle;
};

// A kind of live-ops event. Its folder registers this record; nothing else in the game lists the kinds.
// docs/events.md writes one.
struct EventKind {
    enum class Skins { Anybodys, OfEvent, ExclusiveLater };  // later the store's exclusive deal sells them

    EventID id = EventID::NONE;
    std::vector<int> titles;  // texts, for its bundles …_1, …_2 and so on; the last is for all others
    const char* picture = "";
    engine::Colour colour;
    const engine::TypeInfo& (*screen)() = nullptr;    // the wrapper that opens it
    const engine::TypeInfo& (*progress)() = nullptr;  // an EventLiveOpsSingleData
    std::shared_ptr<ELOConfig> (*tables)(ELOConfig::Bundle bundle) = nullptr;
    Skins skins = Skins::OfEvent;
    void (*trackEnter)() = nullptr;
    void (*announce)() = nullptr;  // whenever the map finds events
    // An event that a new player is given, once. Such a kind is not in the calendar.
    std::optional<ConfigEventLiveOpsRecord> (*gift)() = nullptr;

    int TitleOf(std::string_view bundle) const;

    template <class Tables>
    static std::shared_ptr<ELOConfig> Load(ELOConfig::Bundle bundle) {
        return std::make_shared<Tables>(std::move(bundle));
    }

    static bool Register(EventKind kind);
    static const std::vector<EventKind>& All();                   // by their ids
    static const EventKind* Of(EventID id);                       // none for what is no live-ops event
    static std::optional<int> NumberOf(std::string_view bundle);  // 3 for "ELO_LuckyWheel_3.qzobj"
};

}  // namespace Orvale
