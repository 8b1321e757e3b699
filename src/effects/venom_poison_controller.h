#pragma once

#include "core/singleton_mono.h"

namespace Orvale {

// Venom in the player's eyes. Each hit blurs his view a little more. As soon as the blur has reached its
// goal, the view begins to clear again.
class VenomPoisonController : public SingletonMono<VenomPoisonController> {
    DESCRIBED(SingletonMono)
public:
    void Setup();                                    // has to be called when venom hits the player
    float BlurAmount() const { return blurAmount; }  // 0 for a clear view, 1 for the full blur

private:
    void OnFrame() override;
    void OnDisable() override { Show(0); }
    static void Show(float amount);

    float speed = 0.6f;  // how much of the full blur comes or goes in a second
    float blurAmount = 0, targetBlur = 0;
    bool isUp = false;  // whether the blur grows
};

}  // namespace Orvale
