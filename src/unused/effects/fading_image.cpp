/*
 * Starts the fade on enabling; disabling stops it and restores white, so the next one starts
 * afresh.
 */
#include "unused/effects/fading_image.h"

namespace Orvale {

DESCRIBE(FadingImage, image, duration)

void FadingImage::OnEnable() { fade = image->FadeTo(0, duration).Ease(engine::Ease::InCirc); }

void FadingImage::OnDisable() {
    fade.Kill();
    if (image) image->SetColour(engine::Colour::White());
}

}  // namespace Orvale
