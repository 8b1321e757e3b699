/*
 * Checks tree searches, text parsing, box, image and material helpers, tweens and atlas loading on
 * small scenes built in code. Every test but the one on text parsing makes a Game first, and steps
 * with Frame or Run let results that take time come about. Errors that a call logs are announced
 * with ExpectError ahead of that call, while thrown ones are caught with EXPECT_THROW.
 */
#include <gmock/gmock.h>

#include "core/atlas_loader.h"
#include "core/material_helper.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/test/game.h"
#include "engine/ui/text_widget.h"
#include "game/d_system.h"
#include "game/helpers/extensions.h"
#include "game/helpers/utils.h"
#include "ui/tween_util.h"
#include "unused/core/custom_extension.h"
#include "unused/core/data_asset_extension.h"
#include "unused/core/graphic_extensions.h"
#include "unused/core/transform_extensions.h"
#include "unused/debug/tool_copy_script.h"

using engine::Ref, engine::SceneObject;
using engine::test::Game;
using testing::ElementsAre;
using namespace Orvale;
using VAzaveziru::StringMatchOptions, VAzaveziru::SetParentOptions;

namespace {

// Keeps the order of the list, so a match with ElementsAre also checks the order in which a search
// met the objects.
std::vector<std::string> NamesOf(const std::vector<Ref<SceneObject>>& objects) {
    std::vector<std::string> names;
    for (const auto& object : objects) names.push_back(object->Name());
    return names;
}

// Stands for a tween that is a part of a screen.
struct ItemTween {
    Ref<SceneObject> object = SceneObject::Create("Item");
    float delay = -1;

    SceneObject& Object() { return *object; }
    float Duration() const { return 2; }
    void SetDelay(float seconds) { delay = seconds; }
    void ResetToBeginning() {}
    void PlayForward() {}
};

}  // namespace

TEST(Utils, FindThingsInTrees) {
    Game game;
    const auto world = game.FromJson(R"({ "children": [
        { "name": "EnemyHead", "children": [{ "name": "Bone_L" }] }, { "name": "bone_l" }, { "name": "Enemy" } ] })",
                                     "World");
    const auto find = [&](const char* name, StringMatchOptions options) {
        return NamesOf(Utils::FindChildrenByName(world.Get(), name, options));
    };
    // Depth first: Bone_L, the child of EnemyHead, comes before EnemyHead's next sibling, and the
    // root itself is not in the list.
    EXPECT_THAT(NamesOf(Utils::GetChildrenRecursive(world.Get())),
                ElementsAre("EnemyHead", "Bone_L", "bone_l", "Enemy"));
    EXPECT_THAT(find("enemy", StringMatchOptions::StartWith | StringMatchOptions::IgnoreCase),
                ElementsAre("EnemyHead", "Enemy"));
    EXPECT_THAT(find("_L", StringMatchOptions::EndWith | StringMatchOptions::IgnoreCase),
                ElementsAre("Bone_L", "bone_l"));
    EXPECT_THAT(find("enemy", StringMatchOptions::Full), ElementsAre());
    EXPECT_FALSE(Utils::FindChildByName(world.Get(), "World"));
    EXPECT_FALSE(Utils::FindChildByName(nullptr, "World"));

    const auto bone = Utils::FindChildByName(world.Get(), "Bone_L");
    EXPECT_EQ(Utils::GetGameObjectFullName(bone.Get()), "/World/EnemyHead/Bone_L");
    EXPECT_EQ(Utils::GetGameObjectRelativeName(bone.Get(), world.Get()), "EnemyHead/Bone_L");
    // When the second object is not above the first, the path runs to the top of the tree and
    // keeps its leading slash; a path below the given ancestor has none.
    EXPECT_EQ(Utils::GetGameObjectRelativeName(world.Get(), bone.Get()), "/World");
    EXPECT_EQ(Utils::GetGameObjectRelativeName(bone.Get(), bone.Get()), "");
    EXPECT_EQ(Utils::GetObjectFullName(bone->Add<engine::Light>().Get()), "/World/EnemyHead/Bone_L|Light");

    world->SetLayer(5);
    const auto item = SceneObject::Create("Item");
    item->SetLocalPosition({1, 0, 0});
    world->SetPosition({10, 0, 0});
    // The item got x = 1 before it had a parent. Keeping the local transform makes that an offset
    // from the world object at x = 10, which gives 11; the second flag hands down layer 5.
    Utils::SetParent(world.Get(), *item,
                     SetParentOptions::PreserveLocalTransform | SetParentOptions::SetParentLayer);
    EXPECT_EQ(item->Position(), engine::Vec3(11, 0, 0));
    EXPECT_EQ(item->Layer(), 5);

    Utils::DestroyAllChildrenByName(*world, "Item");
    game.Frame();
    EXPECT_EQ(world->ChildCount(), 3);
    Utils::DestroyAllChildren(*world);
    game.Frame();
    EXPECT_EQ(world->ChildCount(), 0);
}

TEST(Utils, ReadTexts) {
    using Utils::ParseStringToValue;
    for (const auto& [text, value] :
         {std::pair(" 1 ", true), {"TRUE", true}, {" true", true}, {"yes", false}, {"0", false}, {"", false}})
        EXPECT_EQ(Utils::ParseAsBool(text), value) << text;
    EXPECT_EQ(ParseStringToValue<int>("12"), 12);
    EXPECT_EQ(ParseStringToValue<float>("1.5"), 1.5f);
    EXPECT_EQ(ParseStringToValue<MaterialPropertyEnum>("Noise"), MaterialPropertyEnum::Noise);
    // There are two kinds of failure: an empty text and the vector give nullopt, while text that
    // doesn't fit an int or an enum throws. Enum names must match in case.
    EXPECT_EQ(ParseStringToValue<std::string>(""), std::nullopt);
    EXPECT_EQ(ParseStringToValue<engine::Vec3>("1 2 3"), std::nullopt);
    EXPECT_THROW(ParseStringToValue<int>("1.5"), engine::Error);
    EXPECT_THROW(ParseStringToValue<MaterialPropertyEnum>("noise"), engine::Error);

    // The highest byte is the alpha: 0x80 is 128, so alpha is 128 / 255, and the next byte, 0xFF,
    // gives full red.
    const engine::Colour colour = Utils::ColorFromInt(0x80FF0000);
    EXPECT_TRUE(Utils::ColorEqual(colour, engine::Colour{1, 0, 0, 128 / 255.0f}));
    EXPECT_TRUE(Utils::ColorEqual(colour, Utils::ColorFromBytes(255, 0, 0, 128)));
    EXPECT_EQ(Utils::BitFieldDisplay({true, false, true}), "101");
    // Each line ends in one escaped break and the carriage return is dropped. A last line without
    // a break gets its mark too.
    EXPECT_EQ(Utils::EscapeTextForJavascript("a\r\nb\n"), "a\\nb\\n");
    EXPECT_EQ(Utils::EscapeTextForJavascript("a"), "a\\n");
}

TEST(Utils, ChainItemsOfLists) {
    Game game;
    game.Add<DSystem>()->countryAutoDetect = "KR";
    EXPECT_TRUE(Utils::is_KR() && Utils::is_JP_KR() && !Utils::isThailand());

    ItemTween tween;
    // The item starts after 1 second, lasts 2 and is followed by a gap of 0.5, so the next one
    // gets 1 + 2 + 0.5 = 3.5.
    EXPECT_EQ(Utils::UpdateTweenerDelay(tween, 1, 0.5f, true), 3.5f);
    EXPECT_EQ(tween.delay, 1);
    // An inactive item takes no time in the chain: 7 comes back as it went in, and the old delay
    // of 1 stays.
    tween.object->SetActive(false);
    EXPECT_EQ(Utils::UpdateTweenerDelay(tween, 7, 0.5f, true), 7);
    EXPECT_EQ(tween.delay, 1);
}

TEST(Extensions, CompareBoxes) {
    Game game;
    const auto canvas = game.FromJson(R"({ "Canvas": {}, "children": [
        { "name": "A", "Box": { "size": [100, 50] } }, { "name": "B", "Box": { "size": [100, 50] } } ] })");
    game.Frame();
    const auto a = canvas->Find<engine::Box>("A"), b = canvas->Find<engine::Box>("B");
    for (const auto& [x, overlaps] :
         {std::pair(0.0f, true), {99.0f, true}, {101.0f, false}, {-101.0f, false}}) {
        TransformExtensions::SetLocalPositionX(b->Object(), a->Object().LocalPosition().x + x);
        EXPECT_EQ(Extensions::Overlaps(*a, *b), overlaps) << x;
    }
    EXPECT_TRUE(Extensions::OverlapsLocal(*a, a->Object().LocalPosition()));
    EXPECT_FALSE(Extensions::OverlapsLocal(*a, a->Object().LocalPosition() + engine::Vec3(0, 50, 0)));

    TransformExtensions::SetLocalPositionX(b->Object(), a->Object().LocalPosition().x);
    // A negative scale swaps the box's left and right edges, so the plain comparison fails
    // although both boxes share one place. The last argument makes it allow for mirrored boxes.
    TransformExtensions::SetLocalScaleX(b->Object(), -1);
    EXPECT_FALSE(Extensions::Overlaps(*a, *b));
    EXPECT_TRUE(Extensions::Overlaps(*a, *b, true));
    EXPECT_EQ(Extensions::GetTransformPath(a->Object()), "/Object/A");

    Extensions::SetupCutoffUI(*canvas, {Ref<SceneObject>(), a->Object()});
    EXPECT_FALSE(a->Object().IsActive());
}

TEST(Extensions, KeepTheFirstBundleOfAnAddress) {
    Game game;
    const auto bundle = [](const char* name) {
        return std::make_shared<const engine::ContentBundle>(name, engine::ContentBundle::BytesByName());
    };
    std::weak_ptr<const engine::ContentBundle> first = Extensions::assetBundle("a", bundle("First"));
    // The address is already taken, so this bundle isn't stored and nothing owns it once the
    // statement ends. The weak pointers own nothing themselves, so the first bundle lives only
    // through the helper's store until UnloadBundle.
    std::weak_ptr<const engine::ContentBundle> second = Extensions::assetBundle("a", bundle("Second"));
    EXPECT_FALSE(first.expired());
    EXPECT_TRUE(second.expired());
    Extensions::UnloadBundle();
    EXPECT_TRUE(first.expired());
}

TEST(GraphicExtensions, KeepThePicturesShape) {
    Game game;
    const auto image = game.Add<engine::Image>();
    image->SetPicture("Icons/Gold");
    const engine::Vec2 native = image->ShownPicture()->Size();
    GraphicExtensions::SetNativeSizeScaleByWidth(*image, 100);
    game.Frame();
    EXPECT_EQ(image->Box().Size(), engine::Vec2(100, 100 * native.y / native.x));
    GraphicExtensions::SetOpacity(*image, 0.5f);
    EXPECT_EQ(image->Colour(), engine::Colour::White().WithAlpha(0.5f));
}

TEST(CustomExtension, RemembersPositions) {
    Game game;
    const auto object = SceneObject::Create("A");
    object->SetPosition({1, 2, 3});
    CustomExtension::CachePosition(*object, "start");
    object->SetPosition({});
    // A key in use can't be overwritten. Had this call worked, it would have stored the origin in
    // place of (1, 2, 3).
    EXPECT_THROW(CustomExtension::CachePosition(*object, "start"), engine::Error);
    CustomExtension::RetrievePosition(*object, "start");
    EXPECT_EQ(object->Position(), engine::Vec3(1, 2, 3));
    game.ExpectError("Cannot find key end");
    CustomExtension::RetrievePosition(*object, "end");
    EXPECT_EQ(CustomExtension::MapSizeToWidth({200, 50}, 100), engine::Vec2(100, 25));
}

TEST(CustomExtension, ObservedTweensWaitForListeners) {
    Game game;
    const auto object = SceneObject::Create("A");
    std::string heard;
    const auto play = [&] {
        return CustomExtension::PlayAsObservable(
            engine::Tween::MoveLocal(*object, {1, 0, 0}, 0.1f).OnEnd([&] { heard += "own "; }));
    };
    // Nothing moves yet: the tween is held until someone subscribes, so 0.2 seconds, twice its
    // length, pass without effect.
    auto observed = play();
    game.Run(0.2f);
    EXPECT_EQ(object->Position(), engine::Vec3());
    observed.Subscribe([&] { heard += "first "; });
    // Joins the run that the first subscription began, so the tween's own end callback is heard
    // once, ahead of both listeners.
    observed.Subscribe([&] { heard += "second "; });
    game.Run(0.2f);
    EXPECT_EQ(heard, "own first second ");

    auto disposed = play().Subscribe([&] { heard += "never"; });
    // Disposing stops the tween itself and not just this listener, as its own end callback would
    // otherwise be heard again.
    disposed.Dispose();
    game.Run(0.2f);
    EXPECT_EQ(heard, "own first second ");
}

TEST(Copies, HaveFieldsOfTheirOwn) {
    Game game;
    const auto original = engine::Assets::Make<engine::Material>();
    MaterialHelper::SetFloat(*original, MaterialPropertyEnum::ZombieDissolve, 0.5f);
    const auto copy = DataAssetExtension::Clone(original);
    // Both enum names reach the same material value, so what was written as ZombieDissolve is read
    // as TreeDissolveThreshold.
    EXPECT_EQ(MaterialHelper::GetFloat(*copy, MaterialPropertyEnum::TreeDissolveThreshold), 0.5f);
    MaterialHelper::SetFloat(*copy, MaterialPropertyEnum::ZombieDissolve, 1);
    EXPECT_EQ(MaterialHelper::GetFloat(*original, MaterialPropertyEnum::ZombieDissolve), 0.5f);
    EXPECT_EQ(MaterialHelper::GetTextureScale(*copy, MaterialPropertyEnum::MainTex), engine::Vec2(1, 1));
    EXPECT_EQ(MaterialHelper::ConvertToString(MaterialPropertyEnum(19)), "");
    // Cloning an empty reference reports an error and still returns an object, so the result
    // doesn't show that anything failed.
    game.ExpectError("Material");
    EXPECT_TRUE(DataAssetExtension::Clone(Ref<engine::Material>()));

    const auto camera = game.Add<engine::Camera>();
    camera->SetFar(77);
    const auto other = SceneObject::Create("Other");
    EXPECT_EQ(ToolCopyScript::CopyComponent<engine::Camera>(*camera, *other)->Far(), 77);
    EXPECT_FALSE(ToolCopyScript::CopyComponent<engine::Light>(*camera, *other));
}

TEST(TweenUtil, WritesTextsLetterByLetter) {
    Game game;
    const auto label = game.Add<engine::Label>();
    label->SetText("before");
    auto tween = TweenUtil::TweenText(*label, "<b>äb</b>cdefgh < i", 20);
    EXPECT_EQ(label->Text(), "");
    // An even pace keeps a frame from bringing two letters at once, which would skip an entry of
    // the list below.
    tween.Ease(engine::Ease::Linear);
    std::vector<std::string> seen;
    while (tween.IsRunning()) {
        game.Frame();
        if (seen.empty() || seen.back() != label->Text()) seen.push_back(label->Text());
    }
    // A tag is no step of its own but arrives whole with the next visible letter: the opening one
    // with ä, the closing one with c. A "less than" sign that opens no tag counts as a letter.
    EXPECT_THAT(seen, ElementsAre("", "<b>ä", "<b>äb", "<b>äb</b>c", "<b>äb</b>cd", "<b>äb</b>cde",
                                  "<b>äb</b>cdef", "<b>äb</b>cdefg", "<b>äb</b>cdefgh", "<b>äb</b>cdefgh ",
                                  "<b>äb</b>cdefgh <", "<b>äb</b>cdefgh < ", "<b>äb</b>cdefgh < i"));
}

TEST(TweenUtil, CountsUp) {
    Game game;
    const auto label = game.Add<engine::Label>();
    TweenUtil::TweenNum(*label, "+{0}", 0, 2'000'000, 0.5f);
    game.Run(0.1f);
    EXPECT_TRUE(label->Text().starts_with('+') && label->Text() != "+2,000K") << label->Text();
    game.Run(0.5f);
    EXPECT_EQ(label->Text(), "+2,000K");
}

TEST(AtlasLoader, BringsWhatTheContentHas) {
    Game game;
    const auto make = [](const char* tag) {
        const auto atlas = engine::Assets::Make<engine::PictureAtlas>();
        atlas->SetTag(tag);
        return atlas;
    };
    const auto cards = make("Decks"), tower = make("Spire");
    const auto loader = game.Add<AtlasLoader>();
    AtlasLoader::CacheAtlasCDN(cards);
    AtlasLoader::CacheAtlasCDN(cards);
    EXPECT_THAT(AtlasLoader::listAtlasWaitLoad(), ElementsAre(cards));

    // Looking the name up is what takes the atlas out of the waiting list; it is found by its tag
    // after the UAtlas/ prefix.
    EXPECT_EQ(engine::PictureAtlas::Named("UAtlas/Decks"), cards);
    EXPECT_THAT(AtlasLoader::listAtlasWaitLoad(), ElementsAre());
    EXPECT_FALSE(engine::PictureAtlas::Named("UAtlas/Spire"));
    AtlasLoader::CacheAtlasCDN(tower);
    EXPECT_EQ(engine::PictureAtlas::Named("UAtlas/Spire"), tower);
}
