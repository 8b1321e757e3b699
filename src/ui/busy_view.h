#pragma once

#include "ui/view.h"

namespace Orvale {

// A screen that can't be left while something turns or plays on it.
class BusyView : public View {
    DESCRIBED(View)
public:
    std::string GetBackWarning() const override;

    bool isSpinning = false;

protected:
    virtual void SetSpinning(bool spins);
    void OnFrame() override;
    void OnDisable() override;
};

}  // namespace Orvale
