#include "meta/spinner/unused/spin_reward_item.h"

#include "meta/spinner/unused/spin_sub_store.h"

namespace Orvale {

DESCRIBE(SpinRewardItem, NameLbl, receivedObj, iconSprt, scaleRatio, Select)
DESCRIBE(SpinRewardFxItem, HighlightPos, EffSprite, DurationEff)

void SpinRewardItem::SetData(const SpinRewardItemData& data, Callback onSelect) {
    Record = data.Record;
    Object().SetLocalScale(engine::Vec3::One() * (SpinSubStore::IsBigReward(Record) ? 0.8f : 0.7f));
    Object().SetLocalPosition(data.ShowPosition);
    Object().SetParent(data.Parent.Get());
    callback = std::move(onSelect);
}

void SpinRewardItem::Select() {
    if (callback) callback(Record);
}

void SpinRewardFxItem::ActiveHighlightEff(bool isActive) {
    HighlightPos->SetActive(isActive);
    EffSprite->SetActive(isActive);
    engine::Tween::Wait(*this, DurationEff).OnEnd([this] { DisableEff(); });
}

}  // namespace Orvale
