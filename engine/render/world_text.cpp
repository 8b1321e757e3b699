#include "engine/render/world_text.h"

#include "engine/render/camera_shot.h"
#include "engine/render/painter.h"
#include "engine/render/rich_text.h"

namespace engine {

DESCRIBE(WorldText, text, colour, size, slanted, hasEdge, facesCamera)

void WorldText::SetText(std::string next) {
    text = std::move(next);
    isLaidOut = false;
}

void WorldText::SetColour(const engine::Colour& next) {
    colour = next;
    isLaidOut = false;
}

void WorldText::SetSize(float metres) {
    size = metres;
    isLaidOut = false;
}

void WorldText::Draw(CameraShot& shot) {
    if (text.empty()) return;
    if (!std::exchange(isLaidOut, true)) {
        constexpr float kEdge = 0.08f;  // the width of the outline, as a part of the text's size
        const TextStyle style{
            .size = size, .slanted = slanted, .colour = colour, .edge = hasEdge ? size * kEdge : 0};
        layout = TextLayout(ParseTags(text, style), /*maxWidth=*/kInfinity, TextAlign::Centre);
    }
    // `flat` paints texts and pictures in the world. `kept` undoes the changes to it when this function ends.
    const auto kept = shot.flat->Keep();
    shot.PlaceFlat(Position(), facesCamera ? shot.view.turn : Turn(), Object().Scale());
    const engine::Colour tint = Tint();
    shot.flat->Fade(tint.a);  // the text has a colour of its own, so only the tint's alpha counts
    shot.flat->Text(layout, {-layout.Size().x / 2, layout.Size().y / 2});  // centred on Position()
}

}  // namespace engine
