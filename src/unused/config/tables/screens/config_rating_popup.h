#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct RatingPopupRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string country;
    int sizeX = 0, sizeY = 0;
    float posX = 0, posY = 0;
    float rateBtnPosX = 0, rateBtnPosY = 0;
    float titlePosX = 0, titlePosY = 0;
    int titleSizeX = 0, titleSizeY = 0;
    std::string titleGradientBottom, titleGradientTop;
    float descPosX = 0, descPosY = 0;
    int descSizeX = 0, descSizeY = 0;
};

// The layout of the popup that asks for a rating, by country. No file comes with it.
class ConfigRatingPopup : public VAzaveziru::GConfigDataTable<RatingPopupRecord> {
public:
    RatingPopupRecord* GetCountry(std::string_view country) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
