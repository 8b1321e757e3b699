#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

// A label for texts that code writes itself. Each is translated by the table of static texts, and again when
// the label shows in another language. Small East Asian letters are neither bold nor slanted.
class DLabel final : public engine::Label {
    DESCRIBED(engine::Label)

private:
    void OnEnable() override;
    std::string Adopt(std::string next) override;

    std::string orginalText;
    int curLang = 0;  // a CountryUseLanguages
    bool isCanChangeFont = false;
};

}  // namespace Orvale
