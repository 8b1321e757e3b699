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

DESCRIBED_ENUM(LoadOutBattleType, int, Control = 0, Sensitive = 1, LeftRight = 2, Gun = 3, GunSkin = 4,
               GunSkinGold = 5, ShowText = 6, ShowDailyQuest = 7, ShowBank = 8, ShowBuyGun = 9,
               Show3Mission = 10, ControlNoChangeGun = 11, Card = 12, Rada = 13, InterstitialAd = 14,
               PosterBM3D = 15, XRay = 16)

struct LoadOutTypeGameobject {
    DESCRIBED_RECORD()
    LoadOutBattleType loadOutType = LoadOutBattleType::ShowText;
    engine::Ref<engine::SceneObject> gameObject;  // types may share a panel
};

// The screen after a battle: a hint, or a gun or skin that the player does not have yet.
class LoadOutBattle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // A row of the table; 0: the battle's own, else the next in turn.
    void Show(int forcedConfigAfterLoading);
    void Hide() { Object().SetActive(false); }

private:
    bool ShowRecord(const ConfigAfterLoadingRecord& record);  // false when it has nothing to show
    void ShowPanel(LoadOutBattleType type);
    bool ShowGun(const ConfigAfterLoadingRecord& record);
    void ShowEnemy(const ConfigAfterLoadingRecord& record);  // whom the text is about
    bool ShowCard(const ConfigAfterLoadingRecord& record);
    bool ShowSkin(const ConfigAfterLoadingRecord& record, bool isGold);
    void ShowItem(int nameText, const std::string& picture);
    std::vector<const ItemConfig*> GunsToWishFor() const;

    std::vector<LoadOutTypeGameobject> loadOutTypeGameobjects;  // the first is for all other types
    engine::Ref<engine::Label> description, gunName;
    engine::Ref<engine::Image> gunPic;  // also of skins
    engine::Ref<engine::Image> emblem;
    engine::Ref<engine::ModelView> enemy;
    engine::Ref<class LoadingCard> loadingCard;
    int MaxNumberScan = 5;

    std::vector<int> listBattleInfoIDQueue;
    std::optional<MissionType> cacheMissionType;
};

}  // namespace Orvale
