/*
 * Names the layout columns, indexes the rows by id and finds a country's layout. The country must
 * match exactly, case included, and the first such row is taken.
 */
#include "unused/config/tables/screens/config_rating_popup.h"

namespace Orvale {

DESCRIBE(RatingPopupRecord, id, country, sizeX, sizeY, posX, posY, rateBtnPosX, rateBtnPosY, titlePosX,
         titlePosY, titleSizeX, titleSizeY, titleGradientBottom, titleGradientTop, descPosX, descPosY,
         descSizeX, descSizeY)

void ConfigRatingPopup::OnDataLoaded() { RebuildIndexField("id"); }

RatingPopupRecord* ConfigRatingPopup::GetCountry(std::string_view country) const {
    return FindFirst([&](const RatingPopupRecord& record) { return record.country == country; });
}

}  // namespace Orvale
