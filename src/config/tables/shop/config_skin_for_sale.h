#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "engine/data/date_time.h"

namespace Orvale {

DESCRIBED_ENUM(GunSkinSaleStatus, int, Available = 0, Comingsoon = 1, InEvent = 2, NextEvent = 3, None = 4,
               WaitingForAvailable = 5, NA = 6, UserOwned = 7)

// When a skin is sold, and for how much.
struct SkinForSaleRecord {
    DESCRIBED_RECORD()
    std::string picName;  // of the gun
    int skinIndex = 0;
    int price = 0;
    int pricesaleoff = 0;
    std::string group;         // "A": from a date on. "C": not yet. "E": in an event, later for everybody
    std::string strtimestart;  // of the event; "24/12/2023 08:00"
    std::string strtimeend;
    std::string strtimeforavailable;
    int pricetype = 0;  // a PriceType; below 0: not sold

    engine::DateTime datestart, dateend, dateforavailable;
    GunSkinSaleStatus status = GunSkinSaleStatus::NA;
    bool AutoSaleOff = false;  // cheaper because its event was long ago
    int AutoSaleOffPrice = 0;

    void ParseData();
    void InitStatus();  // works it out afresh
    GunSkinSaleStatus SellStatus();
    engine::TimeSpan GetRemainTime();  // until the status changes
    int SaleOffPrice() const { return AutoSaleOff ? AutoSaleOffPrice : pricesaleoff; }

private:
    bool IsOwned() const;
};

// The skin shop. What is not sold leaves the table with the first look-up.
class ConfigSkinForSale : public VAzaveziru::GConfigDataTable<SkinForSaleRecord> {
public:
    void RemoveUnusedRecord();
    void InitStatusAll();

    SkinForSaleRecord* GetRecordByPicName(std::string_view picname, int skinindex);
    std::vector<SkinForSaleRecord*> GetRecordsByPicName(std::string_view picname);
    bool HasSaleOff(std::string_view picname);  // a skin of this gun can be had for less
    bool HasSaleOff();                          // any skin can

private:
    void OnDataLoaded() override;
    bool _isRemove = false;
};

}  // namespace Orvale
