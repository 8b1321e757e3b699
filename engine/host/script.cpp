#include "engine/host/script.h"

#include <array>
#include <cmath>
#include <memory>
#include <set>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/there_are.h"
#include "engine/core/time.h"
#include "engine/host/script_target.h"
#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "engine/scene/asset.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_field.h"

// The component ScriptPlayer carries out the commands in a routine (routine.h), each at the end of a frame,
// when the picture is complete. Waits count real seconds, because a script also has to go on while the game's
// time stands still.
namespace engine {

namespace {

// A command fails after so many seconds. The first limit is for "wait for" and for blocked input, the second
// for "wait until", and the third for touching a widget that is out of reach.
constexpr float kLongestWait = 60, kLongestWaitUntil = 300, kLongestWaitToTap = 10;

// The script uses three fingers, so that it can tap and drag while another finger is held down.
enum ScriptFinger { kTapping = 0, kHolding = 1, kDragging = 2 };

// ---- Reading commands

struct CommandForm {
    std::string_view verb;
    std::size_t least, most;  // how many words may follow the verb
    std::string_view form;    // what the error message for a wrong command suggests
};
constexpr std::size_t kAnyNumber = 1000;
constexpr std::array kForms{
    CommandForm{"wait", 2, kAnyNumber,
                "wait 60 frames, wait 2.5 seconds, wait for NAME, wait until Type.field >= 3"},
    CommandForm{"profile", 0, 1, "profile NAME, in the first line"},
    CommandForm{"key", 1, kAnyNumber, "key M"},
    CommandForm{"type", 1, kAnyNumber, "type TEXT"},
    CommandForm{"tap", 1, kAnyNumber, "tap NAME, tap 0.5 0.5"},
    CommandForm{"hold", 1, kAnyNumber, "hold NAME, hold 0.5 0.5, hold key N"},
    CommandForm{"release", 0, kAnyNumber, "release, release key N"},
    CommandForm{"drag", 5, kAnyNumber, "drag 0.5 0.5 0.6 0.4 0.3"},
    CommandForm{"back", 0, 0, "back"},
    CommandForm{"set", 2, kAnyNumber, "set Type.field VALUE"},
    CommandForm{"call", 1, kAnyNumber, "call Type.Operation ARGUMENT"},
    CommandForm{"print", 1, 1, "print Type.field"},
    CommandForm{"shot", 1, kAnyNumber, "shot FILE.png"},
    CommandForm{"quit", 0, 0, "quit"},
};

// Whether "hold" or "release" is meant for a key, as in "hold key N", and not for a finger.
bool NamesKey(const Script::Command& command) {
    return command.words.size() > 1 && command.words[0] == "key";
}

// The text that follows the command's first `count` words.
std::string_view SkipWords(const Script::Command& command, std::size_t count) {
    std::string_view text = command.rest;
    for (std::size_t i = 0; i < count; ++i) text = Trim(text.substr(command.words[i].size()));
    return text;
}

bool IsWellFormed(const Script::Command& command, const CommandForm& form) {
    const auto& words = command.words;
    const auto isNumber = [](const std::string& word) { return ParseReal(word).has_value(); };
    if (words.size() < form.least || words.size() > form.most) return false;
    if (command.verb == "release") return words.empty() || NamesKey(command);
    if (command.verb == "wait") {
        if (words[0] == "until") return words[1].find('.') != std::string::npos;
        if (words[0] == "for") return true;
        const bool hasUnit = words[1] == "frames" || words[1] == "seconds";
        return words.size() == 2 && isNumber(words[0]) && hasUnit;
    }
    if (command.verb == "drag") {
        const bool arePointsAndSeconds = words.size() % 2 == 1;  // x and y of each point, then the seconds
        return arePointsAndSeconds && std::ranges::all_of(words, isNumber);
    }
    if (command.verb == "set" || command.verb == "call" || command.verb == "print")
        return words[0].rfind('.') != std::string::npos;
    return true;
}

// ---- Finding what a finger shall touch

// Scripts give points in parts of the screen, from 0 to 1.
Vec2 ToScreen(float x, float y) { return Vec2{x, y} * Screen::Size(); }

bool IsOnScreen(Vec2 point) { return Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(point); }

// Says why a finger can't touch the box now. The text is empty if a finger can.
std::string FindObstacle(const Box& box) {
    const Vec2 middle = box.AreaOnScreen().Centre();
    const SceneObject& object = box.Object();
    if (!IsOnScreen(middle)) return object.Path() + " is not on the screen";
    const Ref<ScrollView> list = object.GetAbove<ScrollView>();
    if (list && !list->Get<Box>()->AreaOnScreen().Contains(middle))
        return object.Path() + " is scrolled out of sight";
    const Ref<Widget> front = Canvas::WidgetAt(middle);
    if (!front) return object.Path() + " takes no touches";
    // The front widget can be a part of the object, or a button that contains the object.
    const bool belongsToBox = front->Object().IsBelow(object) || object.IsBelow(front->Object());
    if (belongsToBox) return {};
    return object.Path() + " is covered by " + front->Object().Path();
}

std::vector<std::string> NamesToTap() {
    std::set<std::string> names;
    for (const Ref<Widget>& widget : FindAll<Widget>())
        if (widget->ListensTo(Widget::Gesture::Press)) names.insert(widget->Name());
    return {names.begin(), names.end()};
}

// The point on the screen at which a finger touches the widget of this name. The name can begin with objects
// above the widget, as in "Shop/Close". If several widgets have the name, such as the "Close" of several
// screens, the first one that a finger can reach is meant. A list is scrolled until the widget shows.
Vec2 FindPlace(const std::string& name) {
    std::vector<Ref<Box>> boxes = FindAll<Box>();
    const std::string end = name.starts_with('/') ? name : "/" + name;  // of the widget's path
    std::erase_if(boxes, [&](const Ref<Box>& box) { return !("/" + box->Object().Path()).ends_with(end); });
    // ThereAre lists the widgets that a script can tap, unless there are too many.
    if (boxes.empty()) throw Error("there is no \"" + name + "\" on any canvas now" + ThereAre(NamesToTap()));
    Canvas::LayoutNow();  // so that all boxes have their right places on the screen
    std::string firstObstacle;
    for (const Ref<Box>& box : boxes) {
        std::string obstacle = FindObstacle(*box);
        const Ref<ScrollView> list =
            obstacle.empty() ? Ref<ScrollView>() : box->Object().GetAbove<ScrollView>();
        if (list) {
            list->ScrollTo(*box, /*seconds=*/0).Complete();
            obstacle = FindObstacle(*box);
        }
        if (obstacle.empty()) return box->AreaOnScreen().Centre();
        if (firstObstacle.empty()) firstObstacle = obstacle;
    }
    throw Error(firstObstacle);
}

// The point on the screen that a command means: "tap 0.5 0.9" names the point itself, "tap NAME" a widget.
Vec2 FindTarget(const Script::Command& command) {
    if (command.words.size() == 2) {
        const auto x = ParseReal(command.words[0]), y = ParseReal(command.words[1]);
        if (x && y) return ToScreen(*x, *y);
    }
    return FindPlace(command.rest);
}

// ---- Reading and changing the game's objects

// A described field or operation that a script names as "Type.member", with the object to which it belongs.
struct LiveMember {
    const TypeInfo& type;
    std::string name;
    void* object = nullptr;  // null while the game has no such object; static fields need no object

    // Prefers an active component to one that is switched off.
    explicit LiveMember(const std::string& path)
        : type(TypeInfo::Named(path.substr(0, path.rfind('.')))), name(path.substr(path.rfind('.') + 1)) {
        object = ScriptTarget::Of(type);
        if (object || !type.IsA(Component::DescribedType())) return;
        object = FindFirst(type);
        if (!object) object = FindFirst(type, /*withInactive=*/true);
    }
    void* Owner() const {
        if (!object) throw Error("there is no " + type.name + " now");
        return object;
    }
    const Field& FindField() const {
        if (const Field* field = type.FindField(name)) return *field;
        throw Error(type.name + " has no field \"" + name + "\"" + ThereAreFields(type));
    }
    void* AddressOfField() const {
        const Field& field = FindField();
        return field.In(field.staticAddress ? nullptr : Owner());
    }
    bool CanBeRead() const {
        if (object) return true;
        const bool isOperation = type.FindOperation(name) != nullptr;
        return !isOperation && FindField().staticAddress;
    }
    // An operation without parameters can be read like a field: the value is what it returns.
    Value Read() const {
        if (type.FindOperation(name)) return CallOperation(Owner(), type, name, {});
        return FindField().type->write(AddressOfField());  // writes the field's value as JSON
    }
};

// Reads numbers, "true", lists and other JSON as what they are. Any other text stays a text, so that scripts
// need no quotes.
Value ToValue(std::string_view text) {
    try {
        return Value::ParseJson(text);
    } catch (const Error&) {
        return text;
    }
}

// With several parameters each word is an argument. A single parameter gets the whole text after the name,
// spaces included. If there is no such operation, CallOperation raises an error.
void CallLive(const Script::Command& command) {
    const LiveMember member(command.words[0]);
    const Operation* operation = member.type.FindOperation(member.name);
    std::vector<Value> arguments;
    if (operation && operation->parameters > 1) {
        for (std::size_t i = 1; i < command.words.size(); ++i) arguments.push_back(ToValue(command.words[i]));
    } else if (command.words.size() > 1) {
        arguments.push_back(ToValue(SkipWords(command, 1)));
    }
    CallOperation(member.Owner(), member.type, member.name, arguments);
}

void SetLive(const Script::Command& command) {
    const LiveMember member(command.words[0]);
    const std::string_view text = SkipWords(command, 1);
    // `read` fills the field from the text. AssetFinder loads an asset if the text names one.
    member.FindField().type->read(member.AddressOfField(), ToValue(text), &AssetFinder());
}

void PrintLive(const std::string& path) {
    const Value value = LiveMember(path).Read();
    std::printf("%s = %s\n", path.c_str(), value.IsText() ? value.AsText().c_str() : value.ToJson().c_str());
    std::fflush(stdout);
}

// The condition of "wait until". It has three forms: "Type.field" waits for true, "Type.field VALUE" for this
// value, and "Type.field >= VALUE" for a comparison, which can also be !=, <, <= or >.
class AwaitedValue {
public:
    explicit AwaitedValue(const Script::Command& command) : path(command.words[1]) {
        const auto& words = command.words;
        const bool hasRelation = words.size() > 3 && words[2].find_first_not_of("<>=!") == std::string::npos;
        if (hasRelation) relation = words[2];
        if (words.size() > 2) wanted = ToValue(SkipWords(command, hasRelation ? 3 : 2));
    }

    bool IsReached() {
        const LiveMember member(path);
        if (!member.CanBeRead()) return false;  // the game may create the object later
        seen = member.Read();
        const bool areNumbers = seen.IsNumber() && wanted.IsNumber();
        // For texts, every relation except "!=" means "equal".
        if (!areNumbers) return (seen == wanted) != (relation == "!=");
        const double difference = seen.AsNumber() - wanted.AsNumber();
        if (relation == "!=") return difference != 0;
        if (difference == 0) return relation.empty() || relation.ends_with('=');
        return relation.starts_with(difference < 0 ? '<' : '>');
    }
    // The error message for a wait that took too long.
    std::string Complaint() const { return path + " is still " + seen.ToJson(); }

private:
    std::string path;
    std::string relation;  // empty for "equal"
    Value wanted = true;
    Value seen;  // the member's value when it was last read
};

// ---- Carrying out the commands

struct ScriptPlan {
    std::vector<Script::Command> commands;
    std::string name;
    std::function<void(bool succeeded)> onEnd;
};

class ScriptPlayer final : public Component {
    DESCRIBED(Component)
public:
    // Ends with the last command, or with the first one that fails.
    Routine<> Play(std::shared_ptr<ScriptPlan> plan) {
        co_await EndOfFrame();
        for (const Script::Command& command : plan->commands) {
            std::string error;
            try {
                co_await CarryOut(&command);
            } catch (const std::exception& raised) {
                error = raised.what();
            }
            if (!error.empty()) {
                log::Error(plan->name + ":" + std::to_string(command.line) + ": " + error);
                End(*plan, /*succeeded=*/false);
                co_return;
            }
        }
        End(*plan, /*succeeded=*/true);
    }

private:
    void End(const ScriptPlan& plan, bool succeeded) {
        Object().Destroy();
        plan.onEnd(succeeded);
    }

    Routine<> CarryOut(const Script::Command* command) {
        const auto& [verb, words, rest, line] = *command;
        const bool needsInput = verb == "tap" || verb == "hold" || verb == "drag" || verb == "back" ||
                                verb == "key" || verb == "type";
        if (needsInput) co_await WaitForInput();
        // "profile" has no case here, because the host applies the profile before the script starts.
        if (verb == "wait") {
            co_await Pause(command);
        } else if (verb == "tap") {
            co_await Press(kTapping, command);
            Input::Release(kTapping);
            // The game sees the press in the next frame, and the release in the frame after that.
            co_await EndOfFrame();
            co_await EndOfFrame();
        } else if (verb == "hold" && NamesKey(*command)) {
            Input::PressKey(SkipWords(*command, 1));
            co_await EndOfFrame();
        } else if (verb == "release" && NamesKey(*command)) {
            Input::ReleaseKey(SkipWords(*command, 1));
            co_await EndOfFrame();
        } else if (verb == "hold") {
            co_await Press(kHolding, command);
            co_await EndOfFrame();
        } else if (verb == "release") {
            Input::Release(kHolding);
            co_await EndOfFrame();
        } else if (verb == "drag") {
            co_await Drag(command);
        } else if (verb == "back" || verb == "key") {
            const std::string_view key = verb == "key" ? std::string_view(rest) : "Escape";
            Input::PressKey(key);
            Input::ReleaseKey(key);
            co_await EndOfFrame();
        } else if (verb == "type") {
            if (!TextField::IsTyping()) throw Error("no text field is selected: tap one first");
            Input::Type(rest);
            co_await EndOfFrame();
        } else if (verb == "set") {
            SetLive(*command);
        } else if (verb == "call") {
            CallLive(*command);
        } else if (verb == "print") {
            PrintLive(words[0]);
        } else if (verb == "shot") {
            Display::SaveScreenshot(rest);
        } else if (verb == "quit") {
            FrameLoop::Quit();
            co_await EndOfFrame();  // the run ends before this wait is over, so no further command follows
        }
    }

    // Waits while Input::Block is in force, since the game would ignore the command.
    Routine<> WaitForInput() {
        const double end = Time::ExactUnscaledNow() + kLongestWait;
        while (Input::IsBlocked()) {
            if (Time::ExactUnscaledNow() > end) throw Error("the game has accepted no input for a minute");
            co_await EndOfFrame();
        }
    }

    // Puts the finger down on the target. A widget that is still moving in, or that an animation covers, gets
    // some seconds to come within reach.
    Routine<> Press(ScriptFinger finger, const Script::Command* command) {
        const double end = Time::ExactUnscaledNow() + kLongestWaitToTap;
        while (true) {
            try {
                if (!Input::IsBlocked()) co_return Input::Press(finger, FindTarget(*command));
            } catch (const Error&) {
                if (Time::ExactUnscaledNow() > end) throw;
            }
            co_await EndOfFrame();
            co_await WaitForInput();
        }
    }

    // Carries out the four forms of "wait".
    Routine<> Pause(const Script::Command* command) {
        const auto& words = command->words;
        if (words[0] == "until") {
            AwaitedValue value(*command);
            const double end = Time::ExactUnscaledNow() + kLongestWaitUntil;
            while (!value.IsReached()) {
                if (Time::ExactUnscaledNow() > end) throw Error("after five minutes " + value.Complaint());
                co_await EndOfFrame();
            }
        } else if (words[0] == "for") {
            const std::string name(SkipWords(*command, 1));
            const double end = Time::ExactUnscaledNow() + kLongestWait;
            while (!FindObject(name)) {
                if (Time::ExactUnscaledNow() > end)
                    throw Error("after " + std::to_string(ToInt(kLongestWait)) + " s there is still no \"" +
                                name + "\"");
                co_await EndOfFrame();
            }
        } else if (words[1] == "frames") {
            for (int frames = ToInt(*ParseReal(words[0])); frames > 0; --frames) co_await EndOfFrame();
        } else {
            constexpr double kRoundingError = 1e-4;  // seconds; it must not make the wait a frame longer
            const double end = Time::ExactUnscaledNow() + *ParseReal(words[0]) - kRoundingError;
            while (Time::ExactUnscaledNow() < end) co_await EndOfFrame();
        }
    }

    // The finger goes along straight legs from point to point. All legs take the same time.
    Routine<> Drag(const Script::Command* command) {
        const auto& words = command->words;
        std::vector<Vec2> points;
        for (std::size_t i = 0; i + 1 < words.size(); i += 2)
            points.push_back(ToScreen(*ParseReal(words[i]), *ParseReal(words[i + 1])));
        const float seconds = *ParseReal(words.back());
        const auto legs = static_cast<float>(points.size() - 1);
        Input::Press(kDragging, points[0]);
        co_await EndOfFrame();
        const double start = Time::ExactUnscaledNow();
        float progress = 0;  // from 0 to 1
        while (progress < 1) {
            co_await EndOfFrame();
            const auto passed = static_cast<float>(Time::ExactUnscaledNow() - start);
            progress = seconds > 0 ? std::min(passed / seconds, 1.0f) : 1;
            const float leg = std::min(std::floor(progress * legs), legs - 1);
            const auto from = static_cast<std::size_t>(leg);
            Input::Move(kDragging, Lerp(points[from], points[from + 1], progress * legs - leg));
        }
        Input::Release(kDragging);
        co_await EndOfFrame();
    }
};
DESCRIBE(ScriptPlayer)

}  // namespace

Script::Script(std::string_view text, std::string name) : name(std::move(name)) {
    int lineNumber = 0;
    for (const std::string& line : Split(text, "\n")) {
        ++lineNumber;
        // " # " begins a comment behind a command.
        const std::string_view content = Trim(std::string_view(line).substr(0, line.find(" # ")));
        if (content.empty() || content.starts_with('#')) continue;
        Command command;
        command.words = Split(content, " ", EmptyParts::Drop);
        command.verb = command.words.front();
        command.words.erase(command.words.begin());
        command.rest = Trim(content.substr(command.verb.size()));
        command.line = lineNumber;

        const auto form = std::ranges::find(kForms, command.verb, &CommandForm::verb);
        const std::string place = this->name + ":" + std::to_string(lineNumber) + ": ";
        if (form == kForms.end()) throw Error(place + "there is no command \"" + command.verb + "\"");
        const bool isLateProfile = command.verb == "profile" && !commands.empty();
        if (!IsWellFormed(command, *form) || isLateProfile)
            throw Error(place + "write " + std::string(form->form));
        commands.push_back(std::move(command));
    }
}

std::optional<std::string> Script::Profile() const {
    if (commands.empty() || commands.front().verb != "profile") return std::nullopt;
    return commands.front().rest;
}

void Script::Play(std::function<void(bool)> onEnd) const {
    const Ref<ScriptPlayer> player = SceneObject::Create("Script of the host")->Add<ScriptPlayer>();
    player->Object().Persist();  // the script goes on when the scene changes
    const auto plan = std::make_shared<ScriptPlan>(ScriptPlan{commands, name, std::move(onEnd)});
    player->StartRoutine(player->Play(plan));
}

}  // namespace engine
