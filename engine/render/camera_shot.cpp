#include "engine/render/camera_shot.h"

#include <algorithm>

#include "engine/render/paint_list.h"
#include "engine/render/stays_whole.h"

namespace engine {

void CameraShot::PlaceFlat(Vec3 position, const Rotation& turn, Vec3 scale) const {
    flat->SetDetail(view.PixelsPerMetre() / std::max(0.1f, Distance(position, view.eye)));
    flat->Place(Matrix::Place(position, turn, scale));
}

void CameraShot::AddPicture(const Picture& picture, Vec3 centre, const Rotation& turn, Vec2 size,
                            const Colour& colour, bool addsLight) const {
    const auto kept = flat->Keep();
    if (WholeEffects::Current().areSigns) {
        size = size * std::min(1.0f, WholeEffects::Widest(view, centre) / size.x);
        flat->Place(WholeEffects::Nearer(view.eye));
    }
    PlaceFlat(centre, turn);
    auto& corners = flat->Drawn().corners;
    const std::size_t first = corners.size();
    flat->Image(picture, {-size.x / 2, -size.y / 2, size.x, size.y}, colour);
    // Colours are premultiplied: with half their alpha they hide only half of what they add.
    for (std::size_t i = first; addsLight && i < corners.size(); ++i)
        corners[i].colour = (corners[i].colour & 0xFFFFFF) | (corners[i].colour >> 25 << 24);
}

}  // namespace engine
