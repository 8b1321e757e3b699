#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// Before a battle: the gun is too weak, or content has to be fetched first.
class EnterBattleWarning : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class WarningType { Power, Download };

    void Show(int gunId);
    void ShowWarningDownload();  // its "no" button says yes
    void Hide() { Object().SetActive(false); }
    void OnBtnYes();
    void OnBtnNo();
    void OnBtnBack() { Hide(); }
    void OnBtnBackOnly() { Hide(); }

private:
    void Open(WarningType type, int caption);

    engine::Ref<engine::Label> lbTitle, lbCaption, lbYes, lbNo;
    int _gunid = 0;
    WarningType warningtype = WarningType::Power;
};

}  // namespace Orvale
