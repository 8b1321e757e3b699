/*
 * Turns a box's number or a skin's packed detail string into words for a popup, with empty words
 * for a number it does not know.
 */
#include "unused/meta/boxes/box_detail_helper.h"

#include <vector>

#include "engine/text/text.h"
#include "game/helpers/game_text.h"

namespace Orvale {

BoxDetailHelper::Info BoxDetailHelper::GetSupplyStationBoxInfo(int boxId) {
    const Info boxes[] = {{"Supply Box", "Supply Box Des", "supply_box"},
                          {"Supperior Box", "Supperior Box Des", "suppervior_box"},
                          {"Ultimate Box", "Ultimate Box Des", "ultimate_box"}};
    // Ids count from 0, so 2 is the last box; -1 or 3 gives an Info of empty strings.
    return boxId >= 0 && boxId < std::ssize(boxes) ? boxes[boxId] : Info();
}

std::string BoxDetailHelper::GetSkinDetail(std::string_view detail) {
    auto pieces = engine::Split(detail, ";");
    // An empty piece, as after a closing ";", would otherwise count as the last one and leave a
    // line break at the end.
    std::erase(pieces, "");
    std::string lines;
    for (const auto& piece : pieces) {
        const auto parts = engine::Split(piece, ":");
        if (parts.size() != 2) continue;
        // "FF8000:2045" becomes "[FF8000]", text 2045 and "[-]". A number that cannot be read
        // counts as text 0. The last piece is told by its address, so a repeated piece is not
        // mistaken for it.
        lines += engine::Format("[{0}]{1}[-]{2}", parts[0],
                                DUtil::GetString(engine::ParseInt(parts[1]).value_or(0)),
                                &piece == &pieces.back() ? "" : "\n");
    }
    return lines;
}

}  // namespace Orvale
