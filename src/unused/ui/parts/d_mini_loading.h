#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// A small bar for a download.
class DMiniLoading : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetValueTotal(float fv);  // only the first counts
    void SetRunningValue(float fv) { fRunningValue = fv; }
    void SetFValueOnly(float fv) { foreground->SetAmount(fv); }
    void SetDes(std::string_view str) { des->SetText(str); }
    void RequestShowLoading() { isRequestShowLoading = true; }  // follows the two values until it is full
    void ResetCurrent();

private:
    void OnSceneStart() override { SetFValueOnly(0); }
    void OnFrame() override;

    engine::Ref<engine::Image> foreground;
    engine::Ref<engine::Label> des;
    float fValueTotal = 0, fRunningValue = 0;
    bool isRequestShowLoading = false;
};

}  // namespace Orvale
