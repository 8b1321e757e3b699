#include "ui/screens/result/hijack_detail.h"

#include "game/helpers/numbers.h"
#include "ui/screens/result/battle_texts.h"

namespace Orvale {

DESCRIBE(HijackDetail, txtDamage, txtHighestDamage, txtTime, txtHits)

void HijackDetail::ShowDetail(double damage, double highestDamage, int seconds, int bulletsShot, int bulletsHit) {
    txtDamage->SetText(DUtil::GetStringFormatNum(engine::ToInt<std::int64_t>(damage)));
    txtHighestDamage->SetText(DUtil::GetStringFormatNum(engine::ToInt<std::int64_t>(highestDamage)));
    txtTime->SetText(BattleTexts::Clock(seconds));
    txtHits->SetText("{0} / {1}", bulletsHit, bulletsShot);
}

}  // namespace Orvale
