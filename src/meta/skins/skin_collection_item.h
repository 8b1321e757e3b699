#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

class NotificationDot;
struct ConfigSkinCollectionRecord;

// A skin of a collection. A tap shows it in the shop.
class SkinItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int collection, const std::string& skin);

private:
    void OnClickMe();

    engine::Ref<engine::Image> SkinIcon;
    engine::Ref<engine::Label> SkinName;
    engine::Ref<engine::SceneObject> Activated, lacksGun;
    std::string skinName;
    int collectionId = 0;
};

// A collection in the list. It is filled when it first comes into sight, since its pictures may have to be
// downloaded.
class SkinCollectionItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class MyState { Inprogress, Enable, Activated };

    void Init(const ConfigSkinCollectionRecord& collection);
    int ID() const;
    MyState State() const;
    static float CompleteRate(const ConfigSkinCollectionRecord& collection);

private:
    void OnLateFrame() override;
    void Build();
    void OnBtnClaimClick();

    engine::ListOf<SkinItem> ListSkinItem;
    engine::Ref<engine::SceneObject> Dummy;
    engine::Ref<engine::Image> BG;
    std::vector<engine::Colour> BGColor;  // in progress, complete
    engine::Ref<engine::Label> TxtProgress, TxtName;
    std::vector<engine::Ref<engine::Label>> Values;  // by state, each in a group of its own
    engine::Ref<engine::Button> BtnClaim;
    engine::Ref<NotificationDot> notiDot;
    const ConfigSkinCollectionRecord* row = nullptr;
    bool isBuilt = false;
};

}  // namespace Orvale
