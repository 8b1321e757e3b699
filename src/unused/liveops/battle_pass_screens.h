/*
 * Declares four small battle pass components that open and close by setting their own object
 * active or inactive. The longer bodies, with texts and sub map state, are in the source file; the
 * rest are inline here.
 */
#pragma once

#include <string_view>

#include "engine/ui/widgets.h"

// What the first battle pass sold. Nothing opens these, and their lists of packs are empty.
namespace Orvale {

class BattlePass35 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show() { Object().SetActive(true); }
    void Hide();

private:
    engine::Ref<engine::SceneObject> Container, PromoPackTemplate;
    engine::Ref<engine::Button> btnBack;
};

class BattlePassPopupSuccess : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    void ReceiveRewards() { Hide(); }
};

class BattlePassX2Token : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void Hide();

private:
    // Opens the same box that Show sets from firstTimeShowX2Token, so the next Show overrides a
    // choice made here.
    void ShowInfo() { goInfo->SetActive(true); }
    void HideInfo() { goInfo->SetActive(false); }

    engine::Ref<engine::SceneObject> goInfo, Container;  // the packs
    engine::Ref<engine::Label> lbInfo, lbNote;
};

class UpgradeBattlePassPopup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowPopup(std::string_view message);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::Label> lbMessage;
};

}  // namespace Orvale
