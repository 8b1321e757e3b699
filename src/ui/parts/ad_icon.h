#pragma once

#include "engine/render/picture.h"
#include "engine/ui/button.h"

namespace Orvale {

// The sign on a button that an ad comes before its reward.
inline void ShowAdIcon(engine::Button& button, bool hasAd) {
    button.SetIcon(hasAd ? engine::Picture::Named("Icons/Play") : engine::Ref<engine::Picture>());
}

}  // namespace Orvale
