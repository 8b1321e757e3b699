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
    // Signs, such as warnings, are never too wide, and nothing close in front hides them (stays_whole.h).
    if (WholeEffects::Current().areSigns) {
        size = size * std::min(1.0f, WholeEffects::Widest(view, centre) / size.x);
        flat->Place(WholeEffects::Nearer(view.eye));
    }
    PlaceFlat(centre, turn);
    auto& corners = flat->Drawn().corners;
    const std::size_t first = corners.size();
    flat->Image(picture, {-size.x / 2, -size.y / 2, size.x, size.y}, colour);
    if (!addsLight) return;
    // The colours are already multiplied by their alpha, which is in the highest byte. Half the alpha leaves
    // the colour as bright as before, but covers only half as much of what is behind the picture.
    for (std::size_t i = first; i < corners.size(); ++i) {
        const std::uint32_t halfAlpha = corners[i].colour >> 25 << 24;
        corners[i].colour = (corners[i].colour & 0xFFFFFF) | halfAlpha;
    }
}

}  // namespace engine
