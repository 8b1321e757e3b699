#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/animation/wrap_mode.h"
#include "engine/scene/scene_object.h"
#include "guns/gun_anim_idx.h"

namespace Orvale {

struct GunConfigRecord;
struct GunFullModelAnimationRecord;

struct GunAnimData {
    engine::Ref<engine::Clip> clip;  // absent when its file is missing
    engine::WrapMode wrapMode = engine::WrapMode::Default;
    std::vector<engine::Ref<engine::Clip>> clips;  // further ones, of guns with animations of their own

    void AddClip(const engine::Ref<engine::Clip>& further);
    bool ClipContains(std::string_view name) const;
};

// The model and the clips of one gun, for one battle. The clips are its own copies: those of the hands get an
// event near their end, on which the gun's status changes.
class GunLoader {
public:
    using Table = std::map<GunAnimIdx, GunAnimData>;

    GunLoader(int id, bool formainplayer);  // else for a figure that is seen as a whole

    void ShowGun();
    void HideGun(engine::SceneObject& keeper);  // out of the hands, where their clips can't find its parts
    void DestroyModels();
    static engine::Ref<engine::Clip> LoadAnim(const std::string& animName);
    void AddEventForClip(GunAnimIdx animIdx, bool isUsedIncreaseFireSpeed30Boost,
                         const engine::Ref<engine::Clip>& clip, engine::WrapMode wrapMode) const;

    int gunID = 0;
    bool Loaded = false;         // not without its model
    bool isShoot3Steps = false;  // fires with a start, a loop and an end
    std::string FlashEffect;
    const GunConfigRecord* configAnim = nullptr;
    const GunFullModelAnimationRecord* fullModelAnimRecord = nullptr;
    engine::Ref<engine::SceneObject> gunModel, gunModelL;
    Table handAnim, gunAnim, grenadeAnim, camAnim;

private:
    bool LoadModels();
    void LoadHandClips();
    void LoadBodyClips();
    void LoadGunClips();
    void LoadCameraClips();
    void Add(Table& table, std::initializer_list<std::pair<GunAnimIdx, std::string_view>> files) const;
    GunAnimData LoadAnimData(const std::string& clipFileName, GunAnimIdx animIdx) const;
    float EndEventTime(GunAnimIdx animIdx, float length) const;
};

}  // namespace Orvale
