#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/busy_view.h"

namespace Orvale {

class EventTimer;

// What the screens of all live events have in common: the event's title, the time that is left, and a button
// that shows the rules. When the event ends, the screen tells the player so and closes.
class EventScreen : public BusyView {
    DESCRIBED(BusyView)
public:
    // Whether the player has opened the screen of the present event for the first time.
    static inline engine::PerRun<bool> IsFirstTime;

protected:
    explicit EventScreen(int rulesText) : rulesText(rulesText) {}  // the number of a text

    // Shows the present state of the event. Called when the screen opens and after each change, but not while
    // a wheel turns (isSpinning), because the screen would show the prize too early.
    virtual void Refresh() = 0;
    void PreRender() override;
    void Render(UIState* state) final;
    void OnFrame() override;
    virtual int RulesText() const { return rulesText; }  // for events that don't always have the same rules

private:
    void OnQuestionClick();  // shows the rules

    const int rulesText;
    engine::Ref<EventTimer> timer;
    std::int64_t end = 0;  // the event's last second; 0 if the player has already been told that it is over
};

}  // namespace Orvale
