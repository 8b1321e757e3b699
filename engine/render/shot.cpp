/*
 * Places `flat` in the world, with detail that falls with distance from the eye.
 */
#include "engine/render/shot.h"

#include <algorithm>

namespace engine {

void Shot::PlaceFlat(Vec3 position, const Rotation& turn, Vec3 scale) const {
    // Closer than 0.1 metres counts as 0.1, so a place at the eye doesn't divide by zero.
    flat->SetDetail(view.PixelsPerMetre() / std::max(0.1f, Distance(position, view.eye)));
    flat->Place(Matrix::Place(position, turn, scale));
}

}  // namespace engine
