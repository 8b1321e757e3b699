#pragma once

#include <string>

#include "engine/render/text_layout.h"
#include "engine/render/visual.h"

namespace engine {

// A text that stands in the world: a name above a head, a number that rises from a hit.
class WorldText final : public Visual {
    DESCRIBED(Visual)
public:
    const std::string& Text() const { return text; }
    void SetText(std::string next);
    const engine::Colour& Colour() const { return colour; }
    void SetColour(const engine::Colour& next);
    float Size() const { return size; }  // the font size, in metres
    void SetSize(float metres);

    void Draw(CameraShot& shot) override;

private:
    std::string text;
    engine::Colour colour = engine::Colour::Hex(0xFFF3DC);
    float size = 0.25f;  // metres
    bool slanted = false;
    bool hasEdge = true;      // whether the letters have an outline
    bool facesCamera = true;  // else the text turns with its object
    TextLayout layout;
    bool isLaidOut = false;  // whether `layout` fits the fields above
};

}  // namespace engine
