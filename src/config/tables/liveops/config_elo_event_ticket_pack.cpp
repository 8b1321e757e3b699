/*
 * Finds a ticket pack by the store's product name in two steps: ConfigSKU gives the product's id,
 * and the index over the column SKU gives the pack. A name that ConfigSKU does not know ends in
 * null.
 */
#include "config/tables/liveops/config_elo_event_ticket_pack.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_sku.h"

namespace Orvale {

DESCRIBE(ConfigELOEventTicketPackRecord, SKU, PackName, Price, Value)
CONFIG_TABLE(ConfigELOEventTicketPack)

ConfigELOEventTicketPackRecord* ConfigELOEventTicketPack::GetConfigBySku(std::string_view sku) const {
    const ConfigSKURecord* product = ConfigManager::instance()->configSKU()->GetRecordBySKU(sku);
    return product ? FindRecordByIndex("SKU", product->id) : nullptr;
}

}  // namespace Orvale
