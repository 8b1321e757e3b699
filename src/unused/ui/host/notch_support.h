/*
 * Gives older layouts two extra amounts, both 0 unless HasNotch holds. Threshold and amounts sit
 * together in one described record. The screen is asked again on each call, so a changed edge
 * counts at once.
 */
#pragma once

#include "engine/math/rect.h"
#include "engine/scene/component.h"

namespace Orvale {

// How much further in older layouts begin beside a notch.
class NotchSupport : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct NotchSizeHandleData {
        DESCRIBED_RECORD()
        float safeAreaX = 0, additionalLeft = 0;
        int additionalLeftPadding = 0;
    };

    static engine::Rect ScreenRect();
    static bool IS_FULLY_RECTANGLE_DEVICE();
    float additionalLeft() const { return HasNotch() ? notchSizeHandleData.additionalLeft : 0; }
    int additionalLeftPadding() const { return HasNotch() ? notchSizeHandleData.additionalLeftPadding : 0; }

private:
    bool HasNotch() const;

    NotchSizeHandleData notchSizeHandleData;
};

}  // namespace Orvale
