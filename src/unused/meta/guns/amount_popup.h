#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// A popup in which an amount from 1 to a most is stepped through, by ones and by tens.
class AmountPopup : public View {
    DESCRIBED(View)
public:
    void Next1() { Step(1); }
    void Next10() { Step(10); }
    void Pre1() { Step(-1); }
    void Pre10() { Step(-10); }
    virtual void UpdateAmount();
    void OnCloseClick();

    int _amount = 1, _price = 0, _max = 1;

protected:
    // A step stops at an end, and from there goes round to the other one.
    virtual int Stepped(int by) const;

    engine::Ref<engine::Label> _lbAmount, _lbPrice;

private:
    void Step(int by);
};

}  // namespace Orvale
