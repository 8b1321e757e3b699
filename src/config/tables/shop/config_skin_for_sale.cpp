#include "config/tables/shop/config_skin_for_sale.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "core/util/dates.h"
#include "game/game_hub.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(SkinForSaleRecord, picName, skinIndex, price, pricesaleoff, group, strtimestart, strtimeend,
         strtimeforavailable, pricetype)
CONFIG_TABLE(ConfigSkinForSale)

using engine::DateTime, engine::TimeSpan;

void SkinForSaleRecord::ParseData() {
    const auto read = [](const std::string& text) {
        return DateTime::Parse(text, "d/M/yyyy HH:mm").value_or(DateTime());
    };
    datestart = read(strtimestart);
    dateend = read(strtimeend);
    dateforavailable = read(strtimeforavailable);
}

// The status depends on the group:
// - A: the skin is sold at any time, or from `dateforavailable` on.
// - C: the skin is "coming soon".
// - E: the skin belongs to an event. Afterwards it waits for `dateforavailable`, and is then sold like
//   any other skin. During one month, some months after the event, it is cheaper (AutoSaleOff).
// For any other group, `status` keeps its value.
void SkinForSaleRecord::InitStatus() {
    using enum GunSkinSaleStatus;
    AutoSaleOff = false;
    if (!ConfigManager::instance()->configItemSkin()->GetSkinRecord(picName, skinIndex)) {
        status = None;
        return;
    }
    if (IsOwned()) {
        status = UserOwned;
        return;
    }

    const auto& server = ServerConfigManager::instance();
    const DateTime now = server->Now();
    if (group == "A") {
        status = strtimeforavailable.empty() || now >= dateforavailable ? Available : WaitingForAvailable;
    } else if (group == "C") {
        status = Comingsoon;
    } else if (group == "E" && dateend >= now) {
        status = now < datestart ? NextEvent : InEvent;
    } else if (group == "E") {
        status = now >= dateforavailable ? Available : WaitingForAvailable;
        // Before the server's first answer, currentServerTime is in the year 1, so that no skin gets cheaper.
        const int monthsSinceEvent = DUtil::DiffMonth(datestart, server->currentServerTime);
        if (status == Available && monthsSinceEvent == server->SkinShopSaleOffMonth) {
            AutoSaleOff = true;
            AutoSaleOffPrice =
                static_cast<int>(price - std::int64_t{price} * server->SkinShopSaleOffRate / 100);
        }
    }
}

bool SkinForSaleRecord::IsOwned() const {
    const SkinData* skins = GameHub::instance()->userData->GunSkinData().Find(picName);
    return skins && skins->IsEnable(skinIndex);
}

GunSkinSaleStatus SkinForSaleRecord::SellStatus() {
    if (status == GunSkinSaleStatus::NA) InitStatus();
    return IsOwned() ? GunSkinSaleStatus::UserOwned : status;
}

TimeSpan SkinForSaleRecord::GetRemainTime() {
    using enum GunSkinSaleStatus;
    DateTime end;
    if (status == WaitingForAvailable)
        end = dateforavailable;
    else if (status == NextEvent)
        end = datestart;
    else if (status == InEvent)
        end = dateend;
    else
        return {};
    const TimeSpan left = end - ServerConfigManager::instance()->Now();
    // The time is over, so the skin gets its next status. This call still returns a negative time, but the
    // next call uses the new status.
    if (left < TimeSpan()) InitStatus();
    return left;
}

// ---- The table

void ConfigSkinForSale::OnDataLoaded() {
    _isRemove = false;
    ParseRecords();
}

void ConfigSkinForSale::RemoveUnusedRecord() {
    if (std::exchange(_isRemove, true)) return;
    std::erase_if(records, [](const SkinForSaleRecord* sale) { return sale->pricetype < 0; });
}

void ConfigSkinForSale::InitStatusAll() {
    for (SkinForSaleRecord* sale : records) sale->InitStatus();
}

SkinForSaleRecord* ConfigSkinForSale::GetRecordByPicName(std::string_view picname, int skinindex) {
    RemoveUnusedRecord();
    return FindFirst(
        [&](const auto& sale) { return sale.picName == picname && sale.skinIndex == skinindex; });
}

std::vector<SkinForSaleRecord*> ConfigSkinForSale::GetRecordsByPicName(std::string_view picname) {
    RemoveUnusedRecord();
    return FindAll([&](const auto& sale) { return sale.picName == picname; });
}

namespace {
bool IsReduced(SkinForSaleRecord* sale) {
    return sale->SellStatus() == GunSkinSaleStatus::Available && sale->SaleOffPrice() < sale->price;
}
}  // namespace

bool ConfigSkinForSale::HasSaleOff(std::string_view picname) {
    return std::ranges::any_of(GetRecordsByPicName(picname), IsReduced);
}

bool ConfigSkinForSale::HasSaleOff() {
    RemoveUnusedRecord();
    return std::ranges::any_of(records, IsReduced);
}

}  // namespace Orvale
