#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

// The label of most screens. In Chinese, Japanese and Korean, small texts in it are neither bold nor slanted.
class DLabel final : public engine::Label {
    DESCRIBED(engine::Label)

private:
    void OnEnable() override;
    std::string Adopt(std::string next) override;  // returns what the label shows for a new text

    std::string orginalText;       // the last text that code has set
    int curLang = 0;               // the CountryUseLanguages in which the label was shown last; 0 before that
    bool isCanChangeFont = false;  // not used
};

}  // namespace Orvale
