#pragma once

#include "engine/core/event.h"
#include "ui/framework/scripts/command_factory.h"

namespace PimLibs::UI::Action {

// Runs the command scripts of views and tutorial flows; docs/hints.md tells their language. The view manager
// moves them on in each frame, and blocks all touches while one runs.
class Action final : public IEventReceiver {
public:
    static constexpr std::string_view CodeBegin = "{", CodeEnd = "}";

    Action();
    ~Action();
    static Action& GetInstance();

    // From the next update on.
    std::shared_ptr<Procedure> RunAction(const std::string& name, const Codes& codes);
    void UpdateAction();
    bool IsRun() const { return !listMainProc.empty(); }
    void BlockEvent(bool block) { isBlockEvent = block; }
    bool IsBlockEvent() const { return isBlockEvent; }

    // They are asked in this order, after the built-in one.
    void RegisterCommandFactory(ICommandFactory& factory);
    void UnRegisterCommandFactory(ICommandFactory& factory) { std::erase(listCommandFactory, &factory); }
    CommandFactory& GetCommandFactory() { return builtIn; }
    // Ready to be executed; none for a line that is no command.
    std::shared_ptr<CmdBase> GetCommand(Procedure& procedure, const std::string& line, Procedure& root) const;

    // For texts that hold the signs of the language.
    static std::string EncodeString(std::string text);
    static std::string DecodeString(std::string text);

    // The names of the events that scripts may wait for.
    engine::Subscription HearViewGraph(std::function<void(std::string_view)> handler);

private:
    bool OnEvent(IEventSender* sender, UIEventType type, std::string_view name,
                 const EventParams& parameters) override;

    using NameEvent = engine::Event<std::string_view>;
    std::shared_ptr<NameEvent> viewGraphEvent = std::make_shared<NameEvent>();  // a script may outlive this
    CommandFactory builtIn;
    std::vector<ICommandFactory*> listCommandFactory{&builtIn};
    std::vector<std::shared_ptr<Procedure>> listMainProc;
    bool isBlockEvent = true;
};

}  // namespace PimLibs::UI::Action
