#pragma once

#include "engine/render/picture.h"
#include "engine/ui/button.h"

namespace Orvale {

// Marks a button whose reward comes only after an ad.
inline void ShowAdIcon(engine::Button& button, bool hasAd) {
    button.SetIcon(hasAd ? engine::Picture::Named("Icons/Play") : engine::Ref<engine::Picture>());
}

}  // namespace Orvale
