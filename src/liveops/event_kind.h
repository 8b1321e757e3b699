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

// The tables of one live event, and what the rest of the game asks about them. (ELO stands for "event live
// ops", a live event.) The tables come from the event's own bundle. Each kind of event derives a class from
// this one, which has a member for each table:
//     Orvale::ConfigELOQuest* ConfigELOQuest = Table();
// If the bundle lacks a table, the member is an empty table. `Orvale::` is necessary because the member has
// the same name as its type.
class ELOConfig {
public:
    using Bundle = std::shared_ptr<const engine::ContentBundle>;

    explicit ELOConfig(Bundle bundle) : bundle(std::move(bundle)) {}
    virtual ~ELOConfig() = default;

    // Returns pointers to all cells that contain the name of a skin, such as "AK47_30". Through the
    // pointers, the built-in schedule can replace the skins. The list of events shows the first three skins.
    virtual std::vector<std::string*> Skins() const { return {}; }
    // How much of the event the player has completed, such as 3 of 8 prizes. If `all` is 0, the list of
    // events shows no bar.
    struct Share {
        std::int64_t done = 0, all = 0;
    };
    virtual Share Progress(const EventLiveOpsSingleData&) const { return {}; }
    // What the player gets for the store's product `sku`. Empty if this event doesn't sell the product.
    virtual std::optional<EventOffer> OfferOf(const std::string& /*eventName*/,
                                              const std::string& /*sku*/) const {
        return {};
    }

protected:
    // Table() returns such an object. When the object is converted to a pointer to a table, it loads the
    // table of that type from the bundle.
    class TableInBundle {
    public:
        explicit TableInBundle(const engine::ContentBundle& bundle) : bundle(bundle) {}
        template <class T>
        operator T*() const {
            VAzaveziru::ConfigSlot<T> slot;
            VAzaveziru::ConfigLoader::LoadConfigDirect(slot, bundle, engine::ShortTypeName(typeid(T).name()));
            if (!slot.Get()) slot.NewTable().LeaveEmpty();
            return slot.Get();  // tables live until the game ends, also without their slot
        }

    private:
        const engine::ContentBundle& bundle;
    };
    TableInBundle Table() const { return TableInBundle(*bundle); }

    // A helper for Skins(): the cells of `column` in the rows whose Type is a skin.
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

// A kind of live event, such as the lucky wheel. The folder of each kind registers one such record, and the
// rest of the game finds all kinds through these records. docs/events.md shows how to write a new kind.
struct EventKind {
    // Anybodys: the shop shows the skins whether the event runs or not.
    // OfEvent: the shop shows the skins only while the event runs.
    // ExclusiveLater: like OfEvent, but after the event the shop sells the skins in its exclusive deal.
    enum class Skins { Anybodys, OfEvent, ExclusiveLater };

    EventID id = EventID::NONE;
    // The numbers of the texts with the event's title. The first belongs to the bundle whose name ends with
    // _1, the second to _2, and so on. The last one is for all other bundles.
    std::vector<int> titles;
    const char* picture = "";  // the picture and the colour of the event's row in the list of events
    engine::Colour colour;
    const engine::TypeInfo& (*screen)() = nullptr;    // the screen's type, such as Screen_ELO_GachaBoxView
    const engine::TypeInfo& (*progress)() = nullptr;  // the type of the progress (EventLiveOpsSingleData)
    std::shared_ptr<ELOConfig> (*tables)(ELOConfig::Bundle bundle) = nullptr;  // loads the event's tables
    Skins skins = Skins::OfEvent;
    void (*trackEnter)() = nullptr;  // tells analytics that the player opens the event's screen
    // Announces running events of this kind with a popup. Called each time that live events have been loaded.
    void (*announce)() = nullptr;
    // Creates the event that each new player gets once, and returns nothing for players who have had it. The
    // server is not asked for events of a kind with such a gift.
    std::optional<ConfigEventLiveOpsRecord> (*gift)() = nullptr;

    int TitleOf(std::string_view bundle) const;  // the number of the text with the title

    template <class Tables>  // Load<Tables> is the usual value of the field `tables`
    static std::shared_ptr<ELOConfig> Load(ELOConfig::Bundle bundle) {
        return std::make_shared<Tables>(std::move(bundle));
    }

    static bool Register(EventKind kind);        // returns true, so that a static variable can call this
    static const std::vector<EventKind>& All();  // sorted by their ids
    static const EventKind* Of(EventID id);  // nullptr if `id` is not a live event, but a pass, for example
    static std::optional<int> NumberOf(std::string_view bundle);  // 3 for "ELO_LuckyWheel_3.qzobj"
};

}  // namespace Orvale
