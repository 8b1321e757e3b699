#pragma once

#include <functional>
#include <string>

#include "ui/popup_controller.h"

namespace Orvale {

// Decides which offers open by themselves when the player comes to the map, so that he doesn't get too many:
// - On his first visit each day he gets one offer. A second offer follows if it is new to him.
// - Later that day he gets one offer after every six battles.
// The code of each offer calls Suggest when the offer is due. Of all these offers, the player gets the one
// that he hasn't seen for the longest time. A saved game with "skip_offers": 1 gets no offers; the tours in
// tours/ start from such games.
class OfferPopups {
public:
    using Name = PopupController::POPUP_NAME;
    using Screen = engine::TypeInfo;  // the type of a popup, such as Popup_GrowthFundView::DescribedType()

    struct Offer {
        Name name;  // two offers with the same name never wait at the same time
        std::reference_wrapper<const Screen> screen;
        // Runs just before the popup opens. If it returns false, the popup doesn't open.
        std::function<bool()> prepare = {};
        // The game remembers by this text which offers the player has seen. If several offers use the same
        // screen, each needs a text of its own. An empty text stands for the name of the screen.
        std::string kind = {};
        // The offer is due only for a short time, such as until the next victory. So if the player has never
        // seen this offer, it may come even when no other offer may, for example before he has won against
        // the first boss.
        bool isOnlyChance = false;
    };
    static void Suggest(Offer offer);  // call this when an offer is due; see above
    // Opens an offer that the player has asked for. It doesn't count as one of the visit's offers, and a
    // second tap doesn't open it twice. `prepare` means the same as in Offer.
    static void Show(Name name, const Screen& screen, std::function<bool()> prepare = {});
    static bool HasGreeted();    // whether an offer has come by itself since the player came to the map
    static void EndVisit();      // the player leaves the map
    static void OnBattleOver();  // counts the battles until the next offer may come

    // ---- Closing. In whatever way an offer closes, the next popup in the queue can then open.
    static void Close();  // closes the popup that is on top
    // Shrinks `content` into the shop's icon on the map, closes the popup, and then calls `then`.
    static void CloseIntoStore(engine::SceneObject& content, std::function<void()> then = {});

private:
    static void Choose();                   // picks from the suggested offers those that come in this visit
    static void Greet(const Offer& offer);  // opens one of these offers when its turn comes
    // Adds a popup to the queue of PopupController. Greet and Show both use this function.
    static void Queue(Name name, const Screen& screen, std::function<bool()> prepare);
};

}  // namespace Orvale
