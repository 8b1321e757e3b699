#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/busy_view.h"

namespace Orvale {

class EventTimer;

// The screen of a live-ops event: its name, how long it still runs, and its rules. When the event ends, it
// says so and closes.
class EventScreen : public BusyView {
    DESCRIBED(BusyView)
public:
    static inline engine::PerRun<bool> IsFirstTime;  // that the screen of this event opens

protected:
    explicit EventScreen(int rulesText) : rulesText(rulesText) {}

    virtual void Refresh() = 0;  // whenever it shows or something has changed, but not while something turns
    void PreRender() override;
    void Render(UIState* state) final;
    void OnFrame() override;
    virtual int RulesText() const { return rulesText; }

private:
    void OnQuestionClick();

    const int rulesText;
    engine::Ref<EventTimer> timer;
    std::int64_t end = 0;  // 0 when he knows that it is over
};

}  // namespace Orvale
