#include "ui/screens/result/hijack_detail.h"

#include "core/double_extensions.h"
#include "ui/screens/result/battle_texts.h"

namespace Orvale {

DESCRIBE(HijackDetail, _lbDamage, _lbHighestDamage, _lbTime, _lbAcc, thresHold)

void HijackDetail::ShowDetail(double damage, double highestdamage, int time, int shotbullet, int hitbullet) {
    float delay = 0;
    // `value` is a number and the text that follows it.
    const auto count = [&](const engine::Ref<engine::Label>& label, const std::pair<int, std::string>& value,
                           bool isTime = false) {
        const auto& [number, unit] = value;
        label->SetText("");
        delay += thresHold;
        StartRoutine(RunLikeGameZBK_HS(delay, number, label, unit, isTime));
    };
    count(_lbDamage, DoubleExtensions::GetNumberAndUnit(damage));
    count(_lbHighestDamage, DoubleExtensions::GetNumberAndUnit(highestdamage));
    count(_lbTime, {time, ""}, /*isTime=*/true);
    count(_lbAcc, {hitbullet, "/" + std::to_string(shotbullet)});
}

engine::Routine<> HijackDetail::RunLikeGameZBK_HS(float delay, int target, engine::Ref<engine::Label> label,
                                                  std::string extraText, bool isTime) {
    co_await engine::Seconds(delay);
    tweenNum.Complete();  // the counter before shows its result at once, if it hasn't finished
    tweenNum = BattleTexts::CountUp(*label, target, extraText, isTime);
}

}  // namespace Orvale
