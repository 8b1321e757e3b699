// What templates can put into a view: animations, binders and the small display components.
#include "engine/data/resources.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/test/game.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_widget.h"
#include "ui/framework/binding/binders.h"
#include "ui/framework/presenters/progress_bar.h"
#include "ui/framework/utilities.h"
#include "unused/ui/framework/animation/animation_behavior.h"
#include "unused/ui/framework/display_components.h"

namespace {

using namespace PimLibs::UI;
using Animation::AnimationControl;

// GoogleTest builds a new fixture object for every test, so each test starts with a game of its
// own.
struct FrameworkParts : testing::Test {
    engine::test::Game game;
};

TEST_F(FrameworkParts, EachKindOfAnimationMovesItsListedAndCollectedObjects) {
    // The rotation and the graphic animation list their objects by name. The scale animation
    // collects its own: MaxEntity is 2, so of the three children with a TransformAnimationEntity
    // only A and B are scaled, and C keeps its scale of one.
    const auto object = game.FromJson(R"({"AnimationControl": {},
        "RotationAnimation": {"function": "Linear", "animationDuration": 1, "entities": [
            {"TransformObject": "A", "AnimationTemplate": "FromRotation", "RotationOffset": [0, 0, -40]}]},
        "ScaleAnimation": {"entitiesPlugin": "."},
        "ScaleEntityAnimation": {"MaxEntity": 2, "AnimationTemplate": "ToScale", "TargetScale": [2, 3]},
        "UIGraphicAnimation": {"entities": [{"UIGraphic": "C", "GraphicColor": "#00000000"}]},
        "children": [{"name": "A", "TransformAnimationEntity": {}}, {"name": "B", "TransformAnimationEntity": {}},
            {"name": "C", "TransformAnimationEntity": {}, "Image": {}}]})");
    object->Get<AnimationControl>()->Play();
    // Read before any frame has run: Play itself must put the start colour on, or the picture
    // would flash at full strength first.
    EXPECT_LT(object->Find("C")->Get<engine::Image>()->Colour().a, 0.3f);
    game.Run(0.5f);
    // Half of one linear second takes -40 to -20. The remainder by 360 makes an angle reported as
    // 340 compare as -20 too, and it would expose a turn the long way round.
    EXPECT_NEAR(std::remainder(object->Find("A")->LocalAngles().z, 360), -20, 2) << "the short way";
    game.Run(1);
    // TargetScale gives only two numbers, so z stays at 1.
    EXPECT_EQ(object->Find("B")->LocalScale(), engine::Vec3(2, 3, 1));
    EXPECT_EQ(object->Find("C")->LocalScale(), engine::Vec3::One());
    EXPECT_EQ(object->Find("C")->Get<engine::Image>()->Colour().a, 1);
}

TEST_F(FrameworkParts, AnAnimationRunsBackwardsAndInALoop) {
    const auto control = game.Add<AnimationControl>();
    const auto linear = Animation::EasingFunctionAnimation(Animation::EasingFunction::Ease::Linear);
    control->Add(Animation::TransformAnimation::Position(control->Object(), {100, 0, 0}, {1, linear}));
    Animation::MultiAnimationWait wait;
    wait.Add(control.Get());
    control->SetInverseMode(true);
    control->SetLoopMode(true);
    control->Play();
    // Two whole rounds of one second and a quarter of the third: a quarter of the way from 100 to
    // 0 is 75, while a run in the other direction would stand at 25. The tolerance of 6 allows for
    // 0.06 seconds of frame steps.
    game.Run(2.25f);
    EXPECT_NEAR(control->Position().x, 75, 6);
    EXPECT_TRUE(wait.IsPlaying());
    control->Stop();
    // A loop has no end of its own, so the wait can only finish because of Stop, and it must
    // notice that without another frame.
    EXPECT_TRUE(wait.IsFinish());
}

TEST_F(FrameworkParts, EachBinderTakesItsKindOfValueAndIgnoresOthers) {
    engine::Resources::Mount("Loot.json", R"({"Images": [{"Name": "cash", "Sprite": "Icons/Loot/Cash"}]})");
    const auto list = Utilities::Utilities::GetInstance().LoadImageList("loot", "Loot");
    const auto owner = game.FromJson(R"({"children": [
        {"name": "Tint", "Image": {}, "BindColor": {"key": "it"}},
        {"name": "Icon", "Image": {}, "BindImage": {"key": "it"}},
        {"name": "Slider", "Slider": {}, "BindSlider": {"key": "it"}},
        {"name": "Bar", "Image": {}, "ProgressBar": {"ImageProgressBar": "."}, "BindProgressBar": {"key": "it"}},
        {"name": "Move", "AnimationControl": {}, "BindAnimation": {"key": "it"},
         "PositionAnimation": {"entities": [{"TransformObject": ".", "PositionOffset": [9, 0]}]}},
        {"name": "Copy", "Label": {}, "BindProperty": {"source": "/Slider", "sourceProperty": "value",
            "destination": ".", "destinationProperty": "text"}}]})");
    DataBindContext context(*owner);
    int changes = 0;
    context.contextChanged.Add([&](const std::string&) { ++changes; });
    // Every binder listens to the same key and so sees all five values. Each must keep what it
    // took from its own kind of value when the later ones arrive, the empty one included; the
    // checks below read the widgets only after the last Set.
    for (const std::any& value : std::vector<std::any>{Utilities::Color{1, 0, 0, 1}, *list->GetImage("cash"),
                                                       0.5f, std::string("Play"), std::any()})
        context.Set("it", value);
    // No frame has run since the slider was set, so the copy from its value to the label's text is
    // asked for by hand.
    context.UpdateBindProperty();
    EXPECT_EQ(changes, 4);
    EXPECT_EQ(owner->Find("Tint")->Get<engine::Image>()->Colour().g, 0);
    EXPECT_EQ(owner->Find("Icon")->Get<engine::Image>()->ShownPicture()->Path(), "Icons/Loot/Cash");
    EXPECT_EQ(owner->Find("Copy")->Get<engine::Label>()->Text(), "0.5");
    EXPECT_TRUE(owner->Find("Move")->Get<AnimationControl>()->IsPlaying());
    game.Run(2);
    EXPECT_EQ(owner->Find("Bar")->Get<engine::Image>()->Amount(), 0.5f);
}

TEST_F(FrameworkParts, APanelKeepsClearOfTheNotchAndTouchesPassAShapesCorners) {
    engine::Screen::SetSize({1920, 1080});
    engine::Screen::SetUnsafeEdges({80, 0, 30, 0});
    const auto canvas = game.FromJson(R"({"Canvas": {}, "children": [
        {"name": "Panel", "anchor": "Fill", "PinToSafeArea": {"Enable": true}},
        {"name": "Coin", "size": 400, "Image": {"picture": "Icons/Shield", "isSolid": true}, "CustomShapeImage": {}}]})");
    game.Run(0.1f);
    // 1920 - 80 = 1840: the 30 is not taken off the width.
    EXPECT_EQ(canvas->Find("Panel")->Get<engine::Box>()->Size().x, 1840);
    EXPECT_TRUE(engine::Canvas::WidgetAt({960, 540}));
    // The coin is 400 wide around the middle, so this point lies 3 units inside the corner of its
    // square. Only the custom shape lets the touch through there.
    EXPECT_FALSE(engine::Canvas::WidgetAt({960 + 197, 540 + 197}));
}

TEST_F(FrameworkParts, APanelInTheWorldGrowsWithItsDistance) {
    const auto camera = game.FromJson(R"({"tag": "MainCamera", "Camera": {}})");
    const auto panel = game.FromJson(R"({"WorldSpaceCanvas": {"scale": 0.5}})");
    // The scale is the distance along the camera's view times 0.5, so 8 gives 4. The 3 to the side
    // must not count: the straight distance of about 8.54 would give 4.27.
    panel->SetPosition(camera->Forward() * 8 + engine::Vec3(3, 0, 0));
    game.Frame();
    EXPECT_EQ(panel->LocalScale().x, 4);
}

TEST(DevicePerformance, OfTheMiddleTierGoesByItsFigures) {
    using enum PerformanceLevel;
    // The first row names the tuple type and the others convert to it. From the top row, less
    // memory alone costs one level, and so do the slower processor and fewer cores together; both
    // make it Low. A speed of 900 is Low whatever the cores and the memory are.
    for (const auto& [speed, cores, memory, level] : {std::tuple{2000, 8, 4096, High},
                                                      {2000, 8, 511, Medium},
                                                      {1400, 4, 4096, Medium},
                                                      {1400, 4, 511, Low},
                                                      {900, 8, 4096, Low}}) {
        const engine::Device device{
            .memory = memory, .cores = cores, .processorSpeed = speed, .graphicsMemory = 1024};
        EXPECT_EQ(DevicePerformance::EstimatePerformanceLevel(DevicePerformance::GraphicsTier::Middle, device,
                                                              1080),
                  level)
            << speed;
    }
}

}  // namespace
