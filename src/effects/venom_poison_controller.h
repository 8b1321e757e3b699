#pragma once

#include "core/singleton_mono.h"

namespace Orvale {

// Venom in the player's eyes: each hit blurs his view a little more, and it clears at once.
class VenomPoisonController : public SingletonMono<VenomPoisonController> {
    DESCRIBED(SingletonMono)
public:
    void Setup();
    float BlurAmount() const { return blurAmount; }

private:
    void OnFrame() override;
    void OnDisable() override { Show(0); }
    static void Show(float amount);

    float speed = 0.6f;  // a second
    float blurAmount = 0, targetBlur = 0;
    bool isUp = false;
};

}  // namespace Orvale
