#pragma once

#include <vector>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/event_id.h"
#include "ui/view.h"

namespace Orvale {

class RewardCell;

// A pass on a banner, and the best that it brings.
class PassBannerOffer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Content {
        int name;  // a text
        std::string picture;
        std::vector<Prize> prizes;
    };
    void Show(const Content& content);

private:
    engine::Ref<engine::Label> txtName;
    engine::Ref<engine::Image> imgPass;
    engine::ListOf<RewardCell> imgSkin;
};

// Greets the player on the map with a pass that he hasn't bought, and leads to it.
class PassBanner : public View {
    DESCRIBED(View)
public:
    void PreRender() override;

protected:
    virtual std::vector<PassBannerOffer::Content> Offers() const = 0;
    virtual engine::Routine<> GoToPass() const = 0;  // runs on when the banner is gone
    virtual std::string Heading() const = 0;

    engine::Ref<engine::Label> txtSeason;

private:
    void OnButtonClose();
    void OnButtonGoToPass();

    engine::ListOf<PassBannerOffer> offers;
};

// One of a season's pass shows how long the season still runs.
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

// Each season has a colour of its own, and the later ones share the last.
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
    static inline engine::PerRun<int> DisplayPhase{1};  // of the tower

private:
    std::vector<PassBannerOffer::Content> Offers() const override;
    engine::Routine<> GoToPass() const override;
    std::string Heading() const override;
};

}  // namespace Orvale
