#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

struct DailyBonusConfig;

// One day of the older calendar, PopupDailyRewards. `giftIndex` is today's place in the cycle.
class ItemDailyCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void ShowPage(engine::ListOf<ItemDailyCtrl>& cells, int giftIndex, bool isQuestTab);
    void Init(const DailyBonusConfig& gift, int giftIndex, bool isQuestTab);
    void Refresh(int giftIndex, bool isQuestTab);
    void GiveGift();  // the caller saves
    static std::string GetBoostItemsName(int itemID);

    const DailyBonusConfig* Config() const { return _config; }

private:
    engine::Ref<engine::Image> _itemBg, _itemIcon;
    engine::Ref<engine::Label> _day, _num;
    engine::Ref<engine::SceneObject> _goGot, _recievedIcon;
    const DailyBonusConfig* _config = nullptr;
};

}  // namespace Orvale
