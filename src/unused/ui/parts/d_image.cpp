/*
 * Looks up a picture by name in the atlas and gives it to the image when either of the two
 * changes.
 */
#include "unused/ui/parts/d_image.h"

namespace Orvale {

DESCRIBE(DImage, mAtlas, mSpriteName, SetSpriteName)

void DImage::SetAtlas(const engine::Ref<engine::PictureAtlas>& next) {
    if (std::exchange(mAtlas, next) != next) Apply();
}

void DImage::SetSpriteName(const std::string& next) {
    if (std::exchange(mSpriteName, next) != next) Apply();
}

void DImage::OnSceneStart() {
    // A picture that the image already shows is kept at the start.
    if (!Get<engine::Image>()->ShownPicture()) Apply();
}

void DImage::Apply() {
    if (mAtlas) Get<engine::Image>()->SetPicture(mAtlas->Find(mSpriteName));
}

}  // namespace Orvale
