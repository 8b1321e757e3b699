#pragma once

#include <functional>
#include <string>

#include "ui/popup_controller.h"

namespace Orvale {

// Which offers greet the player on the map: one on a day's first visit, with a second that he has never seen,
// and then one after six battles. Every offer that is due says so here, and of all of them the visit takes
// the one that he hasn't seen for longest. A profile with "skip_offers": 1 sees none.
class OfferPopups {
public:
    using Name = PopupController::POPUP_NAME;
    using Screen = engine::TypeInfo;  // of a wrapper: Popup_GrowthFundView::DescribedType()

    struct Offer {
        Name name;  // a visit brings one of each
        std::reference_wrapper<const Screen> screen;
        std::function<bool()> prepare = {};  // as it opens; false when it is no longer wanted
        std::string kind = {};               // of several that share a screen
        bool isOnlyChance = false;  // it won't be due again: the first time it also comes during the rest
    };
    static void Suggest(Offer offer);
    // By the player's own wish: it counts for nothing. A second tap brings no second one.
    static void Show(Name name, const Screen& screen, std::function<bool()> prepare = {});
    static bool HasGreeted();  // in this visit
    static void EndVisit();    // the map is left
    static void OnBattleOver();

    // ---- Closing. However an offer closes, the next one in the queue may then open.
    static void Close();
    // The screen shrinks into the store's icon on the map.
    static void CloseIntoStore(engine::SceneObject& content, std::function<void()> then = {});

private:
    static void Choose();
    static void Greet(const Offer& offer);
    static void Queue(Name name, const Screen& screen, std::function<bool()> prepare);
};

}  // namespace Orvale
