#pragma once

#include "engine/render/picture.h"
#include "engine/render/visual.h"

namespace engine {

// Shows something flat in the world: its picture, or else the picture "_MainTex" of its material. Without
// either, it is a soft disc, or a ring if the material has "_Fill".
class Sprite final : public Visual {
    DESCRIBED(Visual)
public:
    const Ref<Picture>& Shown() const { return picture; }
    void SetPicture(Ref<Picture> next) { picture = std::move(next); }
    const engine::Colour& Colour() const { return colour; }
    void SetColour(const engine::Colour& next) { colour = next; }
    Vec2 Size() const { return size; }  // in metres, before the object's scale
    void SetSize(Vec2 next) { size = next; }

    void Draw(CameraShot& shot) override;

private:
    Ref<Picture> picture;
    engine::Colour colour;
    Vec2 size{1, 1};
    // true: turned towards the camera. false: turned as its object is, so that it can be read by those who
    // look in the object's forward direction.
    bool facesCamera = false;
};

}  // namespace engine
