#include "liveops/short_time/slot_machine/spin_machine_reward.h"

#include <algorithm>

#include "engine/ui/palette.h"
#include "game/helpers/numbers.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/cards/card_system_controller.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(SpinMachineReward, _icon, _iconFakeTop, _iconFakeBottom, _amount, _alphaRealCurve, _alphaFakeCurve)
DESCRIBE(SpinMachineLevelDisplay, _levels)

namespace {

engine::Ref<engine::Picture> SymbolOf(SpinMachine::Type type) {
    using enum SpinMachineRewardType;
    switch (type) {
        case None:  // any symbol, in the list of rewards
            return EventShortTimeController::GetSpriteRGBA("EST_SpinMachine_Anything");
        case Cash:
            return EventShortTimeController::GetSpriteRGBA("Icon_Money0");
        case Gold:
            return GUIManager::instance()->GetSpriteBase("Icon_Gold1");
        case PremiumBox:
            return CardSystemController::GetSpriteRGBA("BOX_PREMIUM");
        case UltraBox:
            return CardSystemController::GetSpriteRGBA("BOX_LEGENDARY");
        default:
            constexpr const char* kCards[] = {"icon_CARD_WHITE", "icon_CARD_GREEN", "icon_CARD_BLUE",
                                              "icon_CARD_YELLOW"};
            return CardSystemController::GetSpriteRGBA(
                kCards[static_cast<int>(type) - static_cast<int>(CardCommon)]);
    }
}

}  // namespace

void SpinMachineReward::Init(SpinMachine::Type type) {
    constexpr float kBoxSize = 1.2f;  // pictures of boxes fill less of their frame than the others
    shown = type;
    const bool isBox = type == SpinMachine::Type::PremiumBox || type == SpinMachine::Type::UltraBox;
    for (const auto& image : {_icon, _iconFakeTop, _iconFakeBottom}) {
        image->SetPicture(SymbolOf(type));
        image->Object().SetLocalScale(engine::Vec3::One() * (isBox ? kBoxSize : 1.0f));
    }
    _amount->SetActive(false);
    FakeRollEffect(0);
}

void SpinMachineReward::ShowAmount(float patternFactor) {
    _amount->SetActive(true);
    _amount->SetText(DUtil::GetStringFormatNum(SpinMachine::Amount(shown, patternFactor)));
}

void SpinMachineReward::FakeRollEffect(float factor) {
    constexpr float kCopyAbove = 20, kCopyBelow = 25;  // distances at full blur, in units of the layout
    constexpr float kLeastBlur = 0.01f;                // below this, the copies are hidden
    factor = engine::Clamp01(factor);
    _icon->SetAlpha(_alphaRealCurve.At(factor));
    const engine::Vec2 place = _icon->Box().Offset();
    for (const auto& [copy, distance] :
         {std::pair(_iconFakeTop, kCopyAbove), std::pair(_iconFakeBottom, -kCopyBelow)}) {
        copy->SetActive(factor > kLeastBlur);
        copy->SetAlpha(_alphaFakeCurve.At(factor));
        copy->Box().SetOffset(place + engine::Vec2{0, distance * factor});
    }
}

void SpinMachineLevelDisplay::SetLevel(int level, int maxLevel) {
    // Only the length of this vector matters: it is the number of marks.
    _levels.Show(std::vector<int>(std::max(level, maxLevel)), [&](engine::Image& mark, int, int index) {
        mark.SetColour(index < level ? engine::Palette::Gold : engine::Palette::Plain);
    });
}

}  // namespace Orvale
