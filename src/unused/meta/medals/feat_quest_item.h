#pragma once

#include "engine/ui/widgets.h"
#include "unused/config/tables/progress/config_medal.h"

namespace Orvale {

// A feat's quest, with the buttons that lead to it and claim its gold.
class FeatQuestItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowQuest(int /*feat*/) {}
    void Claim();  // pays once
    void Go();

    const FeatRecord* feat = nullptr;

private:
    engine::Ref<engine::Label> _lbGo;
};

}  // namespace Orvale
