#pragma once

#include "engine/render/picture.h"
#include "engine/render/visual.h"

namespace engine {

// A flat picture in the world; without one that of its material ("_MainTex"), else a soft disc.
class Sprite final : public Visual {
    DESCRIBED(Visual)
public:
    const Ref<Picture>& Shown() const { return picture; }
    void SetPicture(Ref<Picture> next) { picture = std::move(next); }
    const engine::Colour& Colour() const { return colour; }
    void SetColour(const engine::Colour& next) { colour = next; }
    Vec2 Size() const { return size; }  // in metres, times the object's scale
    void SetSize(Vec2 next) { size = next; }

    void Draw(CameraShot& shot) override;

private:
    Ref<Picture> picture;
    engine::Colour colour;
    Vec2 size{1, 1};
    bool facesCamera = false;  // else it can be read by those who look along its object's forward direction
};

}  // namespace engine
