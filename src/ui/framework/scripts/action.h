#pragma once

#include "engine/core/event.h"
#include "ui/framework/scripts/command_factory.h"

namespace PimLibs::UI::Action {

// Runs the scripts of views and tutorials. docs/hints.md explains their language. In each frame, the view
// manager calls UpdateAction, and blocks all touches if IsRun and IsBlockEvent are true.
//
// A script is a list of lines. The class Procedure runs it, or a part of it.
class Action final : public IEventReceiver {
public:
    static constexpr std::string_view CodeBegin = "{", CodeEnd = "}";

    Action();
    ~Action();
    static Action& GetInstance();

    // Starts a script. It begins to run with the next call of UpdateAction. `name` appears in error messages.
    std::shared_ptr<Procedure> RunAction(const std::string& name, const Codes& codes);
    void UpdateAction();
    bool IsRun() const { return !listMainProc.empty(); }  // whether any script is running
    // Whether touches are blocked while a script runs. A script that shows a dialog switches this off until
    // the dialog closes.
    void BlockEvent(bool block) { isBlockEvent = block; }
    bool IsBlockEvent() const { return isBlockEvent; }

    // A factory makes the command for a name. The built-in factory is asked first, and then the registered
    // ones in their order.
    void RegisterCommandFactory(ICommandFactory& factory);
    void UnRegisterCommandFactory(ICommandFactory& factory) { std::erase(listCommandFactory, &factory); }
    CommandFactory& GetCommandFactory() { return builtIn; }
    // Returns the line's command with its parameters set, or null if the line is no command. `procedure` runs
    // the block that contains the line, and `root` runs the whole script.
    std::shared_ptr<CmdBase> GetCommand(Procedure& procedure, const std::string& line, Procedure& root) const;

    // A parameter can't contain signs of the language, such as ";". EncodeString replaces each sign by a
    // name, such as "$Semicolon", and DecodeString turns the names into the signs again.
    static std::string EncodeString(std::string text);
    static std::string DecodeString(std::string text);

    // Calls the handler with the name of each event for which scripts can wait (UIEventType::ViewGraph).
    engine::Subscription HearViewGraph(std::function<void(std::string_view)> handler);

private:
    bool OnEvent(IEventSender* sender, UIEventType type, std::string_view name,
                 const EventParams& parameters) override;

    using NameEvent = engine::Event<std::string_view>;
    // Shared with the subscriptions, because a script that holds a subscription may live longer than this
    // object.
    std::shared_ptr<NameEvent> viewGraphEvent = std::make_shared<NameEvent>();
    CommandFactory builtIn;
    std::vector<ICommandFactory*> listCommandFactory{&builtIn};
    std::vector<std::shared_ptr<Procedure>> listMainProc;  // the scripts that are running
    bool isBlockEvent = true;
};

}  // namespace PimLibs::UI::Action
