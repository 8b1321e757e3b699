#pragma once

#include <vector>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/event_id.h"
#include "ui/view.h"

namespace Orvale {

class RewardCell;

// Shows a pass and its best rewards on a banner.
class PassBannerOffer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Content {
        int name;  // the id of a text
        std::string picture;
        std::vector<Prize> prizes;
    };
    void Show(const Content& content);

private:
    engine::Ref<engine::Label> txtName;
    engine::Ref<engine::Image> imgPass;
    engine::ListOf<RewardCell> imgSkin;  // the best rewards, not only skins
};

// A banner that advertises a pass on the map. Its button leads to the pass. BattlePassBannerManager decides
// when a banner is due. Each banner has a wrapper, such as Popup_QuestPassBannerView, by
// whose type it is opened.
class PassBanner : public View {
    DESCRIBED(View)
public:
    void PreRender() override;

protected:
    virtual std::vector<PassBannerOffer::Content> Offers() const = 0;  // the passes that the banner shows
    virtual engine::Routine<> GoToPass() const = 0;  // opens the pass's screen, after the banner has closed
    virtual std::string Heading() const = 0;         // for txtSeason

    engine::Ref<engine::Label> txtSeason;

private:
    void OnButtonClose();
    void OnButtonGoToPass();

    engine::ListOf<PassBannerOffer> offers;
};

// The banner of a pass with seasons also shows when the season ends.
class SeasonPassBanner : public PassBanner {
    DESCRIBED(PassBanner)
protected:
    explicit SeasonPassBanner(EventID pass) : pass(pass) {}
    std::string Heading() const override;
    void OnFrame() override;

    const EventID pass;

private:
    engine::Ref<engine::Label> txtRemainTime;
};

// The banner's stripe has another colour in each of the first four seasons. All later seasons share a fifth
// colour.
class PopupQuestPassBanner : public SeasonPassBanner {
    DESCRIBED(SeasonPassBanner)
public:
    PopupQuestPassBanner() : SeasonPassBanner(EventID::BATTLEPASS_DAILY) {}
    void PreRender() override;

private:
    std::vector<PassBannerOffer::Content> Offers() const override;
    engine::Routine<> GoToPass() const override;

    engine::Ref<engine::Image> Stripe;
};

class PopupRaidPassBanner : public SeasonPassBanner {
    DESCRIBED(SeasonPassBanner)
public:
    PopupRaidPassBanner() : SeasonPassBanner(EventID::BATTLEPASS_RAIDBOSS) {}

private:
    std::vector<PassBannerOffer::Content> Offers() const override;
    engine::Routine<> GoToPass() const override;
};

class PopupTowerPassBanner : public PassBanner {
    DESCRIBED(PassBanner)
public:
    // Which passes the banner offers: those for floors 1 to 50 (1), or those for the floors above (2).
    static inline engine::PerRun<int> DisplayPhase{1};

private:
    std::vector<PassBannerOffer::Content> Offers() const override;
    engine::Routine<> GoToPass() const override;
    std::string Heading() const override;
};

}  // namespace Orvale
