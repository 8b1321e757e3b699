#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// Of too little power, or of a download, where the button "no" says yes.
class EnterBattleWarningCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int gun);
    void ShowWarningDownload();
    void Hide() { Object().SetActive(false); }
    void OnBtnBack() { Hide(); }
    void OnBtnBackOnly() { Hide(); }

private:
    enum class WarningType { Power, Download };

    void OnCreate() override;
    void OnBtnYes();
    void OnBtnNo();

    engine::Ref<engine::Label> lbTitle, lbCaption, lbYes, lbNo;
    engine::Ref<engine::Button> yesBtn, noBtn, backBtn;
    WarningType warningtype = WarningType::Power;
    int _gunid = 0;
};

}  // namespace Orvale
