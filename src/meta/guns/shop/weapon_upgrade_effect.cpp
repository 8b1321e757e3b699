#include "meta/guns/shop/weapon_upgrade_effect.h"

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "game/user_data.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "terms/effect_id.h"
#include "ui/game_director.h"

namespace Orvale {

DESCRIBE(WeaponUpgradeEffect, _black, _star, _spline1, _spline2, _upgradeFinish, _upgradeProcess1,
         _upgradeProcess2, txt_UpgradeLevel, txt_Damage, txt_Damage_NewColor, _timeProcessUpgrade,
         UpdateEffectProcessing, PlayStarEffect, FinishUpgradeRank)

void WeaponUpgradeEffect::OnCreate() {
    _black->SetActive(false);
    _star->SetActive(false);
    _startOriginalPosition = _star->LocalPosition();
}

void WeaponUpgradeEffect::Celebrate() {
    // Brings the music back to its full volume when the fanfare is over.
    if (GameHub::instance()->userData->isEnableSoundEffect())
        SoundManager::instance()->SetBackSoundVolume(/*volume=*/1, /*delay=*/0.75f);
    const std::string fanfare = DUtil::GetPathEffByID(EffectID::UpgradeSuccess);
    SoundManager::instance()->StopAudio2D(fanfare);  // else several would sound at once after quick upgrades
    SoundManager::instance()->PlayAudio2D(fanfare);
    _upgradeFinish->Play();
}

void WeaponUpgradeEffect::StartPlayEffectUpgrade(WeaponShopUIAction action) {
    using engine::Tween;
    constexpr float kBlocked = 0.15f, kPunch = 0.5f;            // seconds
    constexpr float kLevelGrowth = 1.4f, kDamageGrowth = 1.5f;  // factors of the usual text size
    seqUpgrade.Complete();
    Celebrate();
    GameDirector::Events().HandleEvent(WeaponShopUIActionEvent(action));

    const auto setDone = [](bool isDone) {
        if (WeaponShopView::Instance) WeaponShopView::Instance->doneUpgrade = isDone;
    };
    setDone(false);
    // Changes the size of the text and not the scale of the label, so that the rest of the line moves.
    const auto grow = [](engine::Label& label, float usualSize, float from, float to) {
        return Tween::Run(label, kBlocked,
                          [=, &label](float t) { label.SetTextSize(usualSize * engine::Lerp(from, to, t)); });
    };
    const float levelSize = txt_UpgradeLevel->TextHeight(), damageSize = txt_Damage->TextHeight();
    _black->SetActive(true);
    txt_Damage->SetColour(txt_Damage_NewColor);
    seqUpgrade =
        engine::Sequence(*this)
            .AppendWait(kBlocked)
            .AppendCall([this] { _black->SetActive(false); })
            .AppendWait(kBlocked)
            .AppendCall([this] { txt_Damage->SetColour(engine::Colour::White()); })
            .Insert(0, Tween::Punch(txt_Damage->Object(), Tween::Of::Scale, {0.5f, 0.5f, 0.5f}, kPunch,
                                    /*vibrato=*/0, /*elasticity=*/1))
            .Insert(0, grow(*txt_UpgradeLevel, levelSize, 1, kLevelGrowth))
            .Insert(kBlocked, grow(*txt_UpgradeLevel, levelSize, kLevelGrowth, 1))
            .Insert(0, grow(*txt_Damage, damageSize, 1, kDamageGrowth))
            .Insert(kBlocked, grow(*txt_Damage, damageSize, kDamageGrowth, 1))
            .Play()
            .OnEnd([=] { setDone(true); });
}

// Moves the spark along the children of `path`, at the same speed everywhere.
engine::Tween WeaponUpgradeEffect::RunAlong(engine::CanvasParticles& spark, const engine::SceneObject& path) {
    float length = 0;
    for (int i = 1; i < path.ChildCount(); ++i)
        length += Distance(path.Child(i - 1).LocalPosition(), path.Child(i).LocalPosition());
    engine::Sequence run(*this);
    engine::Vec3 from = spark.Object().LocalPosition();
    for (const engine::SceneObject* point : path.Children()) {
        const engine::Vec3 to = point->LocalPosition();
        const float share = length > 0 ? Distance(from, to) / length : 0;
        from = to;
        run.Append(engine::Tween::MoveLocal(spark.Object(), to, share * _timeProcessUpgrade)
                       .Ease(engine::Ease::Linear));
    }
    spark.Play();
    return run.AppendCall([&spark] { spark.Stop(); }).Play();
}

void WeaponUpgradeEffect::UpdateEffectProcessing() {
    RunAlong(*_upgradeProcess1, *_spline1);
    RunAlong(*_upgradeProcess2, *_spline2).OnEnd([this] { Celebrate(); });
}

void WeaponUpgradeEffect::PlayStarEffect() {
    _star->SetActive(true);
    _star->SetLocalPosition(_starStartUpgradePos);
    _star->SetLocalScale({25, 25, 25});
    engine::Tween::Scale(*_star, {1, 1, 1}, StarEffectTime).Ease(engine::Ease::Linear);
    engine::Tween::MoveLocal(*_star, _startOriginalPosition, StarEffectTime)
        .Ease(engine::Ease::Linear)
        .OnEnd([this] { Celebrate(); });
}

}  // namespace Orvale
