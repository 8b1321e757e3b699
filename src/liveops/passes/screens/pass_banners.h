#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "meta/boxes/owed_prizes.h"
#include "terms/event_id.h"
#include "ui/view.h"

namespace Orvale {

class RewardCell;

// What a banner advertises: one pass, and the best that it brings.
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

// Greets the player on the map with a pass that he hasn't bought, and leads to it. The kinds say what is on it and which
// way leads there.
class PassBanner : public View {
    DESCRIBED(View)
public:
    void PreRender() override;

protected:
    virtual std::vector<PassBannerOffer::Content> Offers() = 0;
    virtual engine::Routine<> GoToPass() = 0;  // after the banner has closed

    engine::Ref<engine::Label> txtSeason, txtRemainTime;

private:
    void OnButtonClose();
    void OnButtonGoToPass();

    engine::ListOf<PassBannerOffer> offers;
};

// Each season has a colour of its own, and the later ones share the last.
class PopupQuestPassBanner : public PassBanner {
    DESCRIBED(PassBanner)
public:
    void PreRender() override;

private:
    void OnFrame() override;
    std::vector<PassBannerOffer::Content> Offers() override;
    engine::Routine<> GoToPass() override;

    engine::Ref<engine::Image> head;
};

class PopupRaidPassBanner : public PassBanner {
    DESCRIBED(PassBanner)
private:
    void OnFrame() override;
    std::vector<PassBannerOffer::Content> Offers() override;
    engine::Routine<> GoToPass() override;
};

class PopupTowerPassBanner : public PassBanner {
    DESCRIBED(PassBanner)
public:
    static inline engine::PerRun<int> DisplayPhase{1};  // of the tower

private:
    std::vector<PassBannerOffer::Content> Offers() override;
    engine::Routine<> GoToPass() override;
};

}  // namespace Orvale
