#pragma once

#include "engine/core/event.h"
#include "ui/framework/scripts/command.h"

namespace PimLibs::UI::Action {

// Runs the command scripts of views and tutorial flows; docs/hints.md tells their language. The view manager
// moves them on in each frame, and blocks all touches while one runs.
class Action final : public IEventReceiver {
public:
    static constexpr std::string_view CodeBegin = "{", CodeEnd = "}";

    Action();
    ~Action();
    static Action& GetInstance();

    std::shared_ptr<Procedure> RunAction(const std::string& name,
                                         const Codes& codes);  // from the next update on
    void UpdateAction();
    bool IsRun() const { return !listMainProc.empty(); }
    void BlockEvent(bool block) { isBlockEvent = block; }
    bool IsBlockEvent() const { return isBlockEvent; }

    // They are asked in this order, after the built-in one.
    void RegisterCommandFactory(ICommandFactory& factory);
    void UnRegisterCommandFactory(ICommandFactory& factory) { std::erase(listCommandFactory, &factory); }
    CommandFactory& GetCommandFactory() { return builtIn; }
    std::shared_ptr<CmdBase> GetCommand(Procedure& procedure,
                                        const std::string& line) const;  // none: it is no command

    // For texts that hold the signs of the language.
    static std::string EncodeString(std::string text);
    static std::string DecodeString(std::string text);

    // By name, for the scripts that wait for one. They may outlive this.
    const std::shared_ptr<engine::Event<std::string_view>> ViewGraphEvent =
        std::make_shared<engine::Event<std::string_view>>();

private:
    bool OnEvent(IEventSender* sender, UIEventType type, std::string_view name,
                 const EventParams& parameters) override;

    CommandFactory builtIn;
    std::vector<ICommandFactory*> listCommandFactory{&builtIn};
    std::vector<std::shared_ptr<Procedure>> listMainProc;
    bool isBlockEvent = true;
};

}  // namespace PimLibs::UI::Action
