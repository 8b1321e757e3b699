#pragma once

#include "engine/ui/widgets.h"
#include "terms/event_id.h"
#include "ui/view.h"

namespace Orvale {

class PassLastReward;
class PassTrack;

// A screen about a season of a pass. It closes with that season, after whatever is open over it.
class SeasonView : public View {
    DESCRIBED(View)
protected:
    static void OpenIn(EventID pass, const engine::TypeInfo& screen);  // in its season, else a notice comes
    static void TellThatNoneRuns();
    void Watch(EventID pass);  // to be called in PreRender: notes the season that the screen is about
    void OnFrame() override;
    virtual bool IsOver() const;

    EventID eventId{};

private:
    int season = 0;
};

// The screen of a season's pass: what its tiers give, what he can claim, and what the pass itself would add.
class SeasonPassView : public SeasonView {
    DESCRIBED(SeasonView)
public:
    static void Open(EventID pass);  // a notice takes its place while no season is known to run
    void PreRender() override;
    void Show() override;
    void Render(UIState* state) override;

protected:
    explicit SeasonPassView(EventID pass) { eventId = pass; }

private:
    void OnFrame() override;
    void ReportVisit();
    void RefreshEXP();
    void SetStatusPremium();
    void OnClick_OpenPurchasePassView();

    engine::Ref<PassTrack> track;
    engine::Ref<PassLastReward> lastReward;
    engine::Ref<engine::Label> txt_Title, txt_CurrentEXP, txtEndTime;
    engine::Ref<engine::Image> img_EXP_ProgressValue, img_CurrentPass;
    engine::Ref<engine::SceneObject> go_GroupUnlock, go_GroupLock_Pass;
};

class QuestPassView : public SeasonPassView {
    DESCRIBED(SeasonPassView)
public:
    QuestPassView() : SeasonPassView(EventID::BATTLEPASS_DAILY) {}
};

class RaidPassView : public SeasonPassView {
    DESCRIBED(SeasonPassView)
public:
    RaidPassView() : SeasonPassView(EventID::BATTLEPASS_RAIDBOSS) {}
};

}  // namespace Orvale
