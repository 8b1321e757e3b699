#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

class NotificationDot;
struct ConfigSkinCollectionRecord;

// A skin in a cell of SkinCollectionItem. A tap on it opens the skin in the shop.
class SkinItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int collection, const std::string& skin);

private:
    void OnClickMe();

    engine::Ref<engine::Image> SkinIcon;
    engine::Ref<engine::Label> SkinName;
    engine::Ref<engine::SceneObject> Activated;  // the mark of an owned skin
    engine::Ref<engine::SceneObject> lacksGun;   // the mark of a skin whose gun the player doesn't own
    std::string skinName;
    int collectionId = 0;
};

// A collection in the list of SkinCollectionView. It stays empty until it first comes into sight, because its
// pictures may have to be downloaded.
class SkinCollectionItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The player still lacks skins or guns, can claim the collection, or has claimed it.
    enum class MyState { Inprogress, Enable, Activated };

    void Init(const ConfigSkinCollectionRecord& collection);
    int ID() const;
    MyState State() const;
    // The share of the collection's skins that the player owns, from 0 to 1.
    static float CompleteRate(const ConfigSkinCollectionRecord& collection);

private:
    void OnLateFrame() override;
    void Build();  // draws everything except the skins
    void OnBtnClaimClick();

    engine::ListOf<SkinItem> ListSkinItem;
    engine::Ref<engine::SceneObject> Dummy;  // the whole content of the cell
    engine::Ref<engine::Image> BG;
    std::vector<engine::Colour> BGColor;  // for a collection in progress, and for a complete one
    engine::Ref<engine::Label> TxtProgress, TxtName;
    // The bonus of the collection. There is a label for each state, and only the one of the present state
    // shows.
    std::vector<engine::Ref<engine::Label>> Values;
    engine::Ref<engine::Button> BtnClaim;
    engine::Ref<NotificationDot> notiDot;
    const ConfigSkinCollectionRecord* row = nullptr;
    bool isBuilt = false;
};

}  // namespace Orvale
