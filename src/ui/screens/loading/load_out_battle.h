#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/ui/model_view.h"
#include "engine/ui/widgets.h"
#include "terms/mission_type.h"

namespace Orvale {

struct ConfigAfterLoadingRecord;
struct ItemConfig;

// What a row of ConfigAfterLoading shows. Gun, GunSkin and GunSkinGold offer the item of the row, or if the
// player owns this item, another one that he lacks. ShowBuyGun always shows the gun of its row. Card shows
// only a card. All other types show a text, and ShowText also the enemy whom the text is about.
DESCRIBED_ENUM(LoadOutBattleType, int, Control = 0, Sensitive = 1, LeftRight = 2, Gun = 3, GunSkin = 4,
               GunSkinGold = 5, ShowText = 6, ShowDailyQuest = 7, ShowBank = 8, ShowBuyGun = 9,
               Show3Mission = 10, ControlNoChangeGun = 11, Card = 12, Rada = 13, InterstitialAd = 14,
               PosterBM3D = 15, XRay = 16)

struct LoadOutTypeGameobject {
    DESCRIBED_RECORD()
    LoadOutBattleType loadOutType = LoadOutBattleType::ShowText;
    engine::Ref<engine::SceneObject> gameObject;  // the panel for this type; several types can share a panel
};

// The loading screen after a battle. It shows a hint, a card, or a gun or skin that the player doesn't own
// yet.
class LoadOutBattle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows this row of ConfigAfterLoading. With 0 the screen shows the row of the battle that is over, or
    // the next row of a shuffled queue if the battle has none.
    void Show(int forcedConfigAfterLoading);
    void Hide() { Object().SetActive(false); }

private:
    // The next four functions return false if they have nothing to show, for example because the player owns
    // everything.
    bool ShowRecord(const ConfigAfterLoadingRecord& record);
    bool ShowGun(const ConfigAfterLoadingRecord& record);
    bool ShowCard(const ConfigAfterLoadingRecord& record);
    bool ShowSkin(const ConfigAfterLoadingRecord& record, bool isGold);  // `isGold` for GunSkinGold

    void ShowPanel(LoadOutBattleType type);
    void ShowEnemy(const ConfigAfterLoadingRecord& record);   // above the text, if the text is about an enemy
    void ShowItem(int nameText, const std::string& picture);  // `nameText` is the text id of the item's name
    std::vector<const ItemConfig*> GunsToWishFor() const;

    // Types that are not in this list use the first panel.
    std::vector<LoadOutTypeGameobject> loadOutTypeGameobjects;
    engine::Ref<engine::Label> description;
    engine::Ref<engine::Label> gunName;  // the name and the picture of a gun or a skin
    engine::Ref<engine::Image> gunPic;
    engine::Ref<engine::Image> emblem;  // the game's emblem, above a text that is about no enemy
    engine::Ref<engine::ModelView> enemy;
    engine::Ref<class LoadingCard> loadingCard;
    int MaxNumberScan = 5;  // from how many guns GunsToWishFor makes its list

    std::vector<int> listBattleInfoIDQueue;       // rows that suit any battle; those shown move to the end
    std::optional<MissionType> cacheMissionType;  // the kind of mission for which the queue was made
};

}  // namespace Orvale
