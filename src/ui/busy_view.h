#pragma once

#include "ui/view.h"

namespace Orvale {

// A screen that the player can't leave while something spins on it, such as a wheel of prizes.
class BusyView : public View {
    DESCRIBED(View)
public:
    std::string GetBackWarning() const override;  // forbids closing the screen while `isSpinning` is true

    bool isSpinning = false;

protected:
    virtual void SetSpinning(bool spins);  // also switches the top bar's buttons off and on
    void OnFrame() override;
    void OnDisable() override;
};

}  // namespace Orvale
