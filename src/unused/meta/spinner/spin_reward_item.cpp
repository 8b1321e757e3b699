/*
 * Fills a cell with a reward's name, picture, size and place, and hands that reward to the
 * callback when the cell is selected.
 */
#include "unused/meta/spinner/spin_reward_item.h"

#include "ui/gui_manager.h"
#include "unused/config/tables/rewards/config_mystery_reward.h"
#include "unused/meta/spinner/spin_sub_store.h"

namespace Orvale {

DESCRIBE(SpinRewardItem, NameLbl, receivedObj, iconSprt, scaleRatio, Select)

void SpinRewardItem::SetData(const SpinRewardItemData& data, Callback onSelect) {
    Record = data.Record;
    Object().SetLocalScale(engine::Vec3::One() * (SpinSubStore::IsBigReward(Record) ? 0.8f : 0.7f));
    Object().SetLocalPosition(data.ShowPosition);
    Object().SetParent(data.Parent.Get());
    callback = std::move(onSelect);
    // Without a record the cell is still placed and keeps the new callback, but its old name and
    // picture stay.
    if (!Record) return;
    NameLbl->SetText(Record->name);
    GUIManager::instance()->GetCDNImage(*iconSprt, "AllUI1", Record->picName, false);
}

void SpinRewardItem::Select() {
    if (callback) callback(Record);
}

}  // namespace Orvale
