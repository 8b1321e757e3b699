#pragma once

#include "engine/ui/widgets.h"
#include "terms/event_id.h"
#include "ui/view.h"

namespace Orvale {

class PassLastReward;
class PassTrack;

// The base class of the screens about a season of a pass. When the season ends, the screen closes. If a popup
// is open over it, the popup closes first.
class SeasonView : public View {
    DESCRIBED(View)
protected:
    // Opens the screen if a season of the pass runs. Otherwise a message comes.
    static void OpenIn(EventID pass, const engine::TypeInfo& screen);
    static void TellThatNoneRuns();  // the message that comes if no season runs
    void Watch(EventID pass);        // notes the season that the screen is about; call this in PreRender
    void OnFrame() override;
    virtual bool IsOver() const;  // whether the screen must close

    EventID eventId{};

private:
    int season = 0;  // the season that Watch has noted; 0 if none ran
};

// The screen of the quest pass or the raid pass. Here the player sees the rewards of all tiers and claims
// them.
class SeasonPassView : public SeasonView {
    DESCRIBED(SeasonView)
public:
    static void Open(EventID pass);  // if no season runs, a message comes instead
    void PreRender() override;
    void Show() override;
    void Render(UIState* state) override;

protected:
    explicit SeasonPassView(EventID pass) { eventId = pass; }

private:
    void OnFrame() override;
    void ReportVisit();  // to analytics
    void RefreshEXP();
    void SetStatusPremium();  // shows whether the player has bought the pass
    void OnClick_OpenPurchasePassView();

    engine::Ref<PassTrack> track;
    engine::Ref<PassLastReward> lastReward;
    engine::Ref<engine::Label> txt_Title, txt_CurrentEXP, txtEndTime;  // txtEndTime: the time that is left
    engine::Ref<engine::Image> img_EXP_ProgressValue, img_CurrentPass;
    // The first group shows when the player has bought the pass, the second group before that.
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
