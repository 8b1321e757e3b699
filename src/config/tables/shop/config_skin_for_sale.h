#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "engine/data/date_time.h"

namespace Orvale {

// Whether a player can buy a skin. Comingsoon, NextEvent (before the skin's event), InEvent and
// WaitingForAvailable (after the event) mean "not yet". None is for a skin that doesn't exist, and NA for a
// status that InitStatus hasn't computed yet.
DESCRIBED_ENUM(GunSkinSaleStatus, int, Available = 0, Comingsoon = 1, InEvent = 2, NextEvent = 3, None = 4,
               WaitingForAvailable = 5, NA = 6, UserOwned = 7)

// When a skin is sold, and for how much.
struct SkinForSaleRecord {
    DESCRIBED_RECORD()
    std::string picName;  // the gun
    int skinIndex = 0;    // which skin of this gun
    int price = 0;
    int pricesaleoff = 0;  // the reduced price; the same as `price` if the skin is not reduced
    // "A": always sold, or from a date on. "C": coming soon. "E": first in an event, later for everybody.
    std::string group;
    // When the event begins and ends, and when the usual sale begins: "24/12/2023 08:00".
    std::string strtimestart;
    std::string strtimeend;
    std::string strtimeforavailable;
    int pricetype = 0;  // what the player pays with, as a PriceType; below 0: the skin is not sold

    engine::DateTime datestart, dateend, dateforavailable;  // the three dates, converted by ParseData
    GunSkinSaleStatus status = GunSkinSaleStatus::NA;       // use SellStatus() instead
    bool AutoSaleOff = false;  // whether AutoSaleOffPrice replaces `pricesaleoff`
    int AutoSaleOffPrice = 0;

    void ParseData();
    void InitStatus();                 // computes `status` again
    GunSkinSaleStatus SellStatus();    // `status`, or UserOwned as soon as the player has the skin
    engine::TimeSpan GetRemainTime();  // the time until `status` changes; 0 if it doesn't change by itself
    int SaleOffPrice() const { return AutoSaleOff ? AutoSaleOffPrice : pricesaleoff; }

private:
    bool IsOwned() const;
};

// Which skins are sold. The first search in the table removes all rows that are not sold.
class ConfigSkinForSale : public VAzaveziru::GConfigDataTable<SkinForSaleRecord> {
public:
    void RemoveUnusedRecord();  // removes rows with a `pricetype` below 0
    void InitStatusAll();       // computes `status` again for all rows

    SkinForSaleRecord* GetRecordByPicName(std::string_view picname, int skinindex);
    std::vector<SkinForSaleRecord*> GetRecordsByPicName(std::string_view picname);
    bool HasSaleOff(std::string_view picname);  // whether a skin of this gun has a reduced price now
    bool HasSaleOff();                          // the same for the skins of all guns

private:
    void OnDataLoaded() override;
    bool _isRemove = false;  // whether RemoveUnusedRecord has run
};

}  // namespace Orvale
