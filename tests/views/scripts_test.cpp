#include "engine/text/text.h"
#include "engine/ui/text_widget.h"
#include "event_log.h"
#include "screens.h"
#include "ui/framework/dialogs.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/ui_system.h"

namespace {

using PimLibs::UI::UISystem;

struct Scripts : Orvale::test::Screens {
    // Its lines stand between " / ".
    auto Run(std::string_view script) {
        const auto procedure = UISystem::GetAction().RunAction("test", engine::Split(script, " / "));
        game.Run(0.1f);
        return procedure;
    }
    std::string Result(const std::string& script) {
        return std::any_cast<std::string>(
            Run(script + " / ReadSession|sessionName=out;castType=String")->GetReturnObject());
    }
};

const std::string kKeepR = " / WriteSessionValue|sessionName=out;sessionValue=R";
std::string WriteOut(const std::string& text) {
    return "WriteSession|sessionName=out;valueType=String;sessionValue=" + text;
}
std::string WithOperands(const std::string& a, const std::string& b) {
    return "A= / { / " + a + " / } / B= / { / " + b + " / } / ";
}

TEST_F(Scripts, ComputeAndCompare) {
    const std::string cases[][4] = {
        {"(Number)7", "(NUMBER)10", "Sub|castType=Number", "-3"},
        {"(Number)7", "(Number)0", "Div|castType=Number", "0"},
        {"(Number)-2147483648", "(Number)-1", "Div|castType=String", "-2147483648"},
        {"(String)x", "(String)4", "Add|castType=Number", "4"},
        {"(String)apple", "(String)Banana", "ALessB", "True"},
        {"(Number)3", "(String)3", "ANotEqualB", "False"},
        {"(Boolean)TRUE", "(Boolean)no", "AGreaterB", "True"},
        {"(Number)0", "(Number)0", "(String)a$Semicolonb", "a;b"}};
    for (const auto& [a, b, operation, result] : cases)
        EXPECT_EQ(Result("R= / { / " + WithOperands(a, b) + operation + " / }" + kKeepR), result)
            << operation;
}

TEST_F(Scripts, BranchAndCall) {
    const std::string branches = "If / { / ALessB / } / Then / { / " + WriteOut("less") +
                                 " / } / Else / { / " + WriteOut("more") + " / } / End If";
    EXPECT_EQ(Result(WithOperands("(Number)1", "(Number)2") + branches), "less");
    EXPECT_EQ(Result(WithOperands("(Number)3", "(Number)2") + branches), "more");
    EXPECT_EQ(Result("Call|address=2 / Goto|address=5 / { / " + WriteOut("called") + " / }"), "called");
}

TEST_F(Scripts, ReadTheirLinesAndBlocks) {
    const std::string a = WriteOut("a"), b = WriteOut("b");
    const std::pair<std::string, std::string> cases[] = {
        {"{ / " + a + " / } / " + b, "a"},
        {a + " / { / } / " + b, "a"},
        {" " + b, "b"},
        {"now " + a + ";;loose;sessionValue=x=y|sessionValue=z", "a"},
        {"Goto|address=99 / " + WriteOut("a$Equalb$Comma"), "a=b,"},
        {a + " / If / { / (Boolean)true / } / Then / " + b + " / End If", "a"},
        {a + " / R= / { / }" + kKeepR, "a"},
        {a + " / R= / { / (Number)1 / } / Call|address=7 / Goto|address=9 / {" + kKeepR + " / }", "a"},
        {"R= / { / HaveSession|sessionName=out / }" + kKeepR, "True"},
        {"ClearSession|sessionName=out / R= / { / HaveSession|sessionName=out / }" + kKeepR, "False"},
        {"SaveTutorial|Key=k;Step=1 / SaveTutorial|Key=k;Step=1 / R= / { / "
         "ReadUserContext|contextName=k;castType=String / }" +
             kKeepR,
         R"(["1"])"},
        {"R= / { / ReadUserContext|contextName=none;castType=Number / }" + kKeepR, "0"}};
    for (const auto& [script, written] : cases) {
        EXPECT_TRUE(Run(script)->IsFinished()) << script;
        EXPECT_EQ(Result("{"), written) << script;
    }
}

TEST_F(Scripts, MayTakeTwoThousandStepsInAFrame) {
    const auto lines = [](int count) { return engine::Join(std::vector<std::string>(count, "{"), " / "); };
    EXPECT_TRUE(Run(lines(1999))->IsFinished());
    game.ExpectError("is not response");
    EXPECT_TRUE(Run(lines(2000))->IsError());
}

TEST_F(Scripts, OpenAndFillViews) {
    using Orvale::ViewLayerType;
    const std::string message = "UI/Message/Message", question = "UI/Question/Question";
    const std::pair<std::string, std::string> steps[] = {{"Push;view=" + message, message},
                                                         {"Change;view=" + question, question},
                                                         {"GoBackHistory", message},
                                                         {"Dance", message}};
    for (const auto& [action, shown] : steps) {
        Run("ViewAction|target=top;action=" + action);  // no layer's name
        EXPECT_EQ(views->GetCurrentView(ViewLayerType::Main)->GetPath(), shown) << action;
    }
    Run("BindData|view=Main;bindKey=message;value=07;valueType=Number");
    EXPECT_EQ(engine::FindObject("message")->Get<engine::Label>()->Text(), "7");
    Run("ViewAction|target=Main;action=Pop");
    EXPECT_EQ(views->GetViewCount(ViewLayerType::Main), 0);
}

TEST_F(Scripts, PostEventsAndTellWhatTheyWaitFor) {
    Orvale::test::EventLog log;
    Run("PostEvent|eventName=a;eventParam=x$Commay,z / PostEvent|eventName=b;eventParam= / "
        "WaitEvent|eventName=");
    EXPECT_EQ(log.Take(), "ViewGraph a(x,y)(z) ViewGraph b() ");
    Run("WaitEvent|eventName=c");
    EXPECT_TRUE(log.Take().starts_with("WaitEvent c WaitEvent c"));
}

TEST_F(Scripts, TakeCommandsOfOtherFactories) {
    using namespace PimLibs::UI::Action;
    struct Sum : CmdBase {
        bool Execute() override { return total += Address("by"), true; }
        int total = 0;
    };
    struct Factory : ICommandFactory {
        std::shared_ptr<CmdBase> GetCommand(const std::string& name) override {
            return name == "Sum" ? sum : nullptr;
        }
        std::shared_ptr<Sum> sum = std::make_shared<Sum>();
    } factory;
    UISystem::GetAction().RegisterCommandFactory(factory);
    game.ExpectError("it lacks the parameter by");
    Run("Sum|by=2 / Sum|by=3 / Sum");
    EXPECT_EQ(factory.sum->total, 5);
    UISystem::GetAction().UnRegisterCommandFactory(factory);
}

TEST_F(Scripts, ShowTheSessionsMessageAndGoOnWhenItIsClosedUnanswered) {
    UISystem::GetSession().SetSession("Message", std::string("Kept"));
    const auto script = Run("MessageAction|msg= ;view=UI/Message/Message");
    EXPECT_EQ(engine::FindObject("message")->Get<engine::Label>()->Text(), "Kept");
    EXPECT_EQ(std::any_cast<std::string>(UISystem::GetSession().GetSession("Message")), "");
    views->PopView(Orvale::ViewLayerType::Topmost);
    game.Run(0.1f);
    EXPECT_TRUE(script->IsFinished());
}

TEST_F(Scripts, StopAtAMistakeAndBlockNothing) {
    const std::pair<const char*, const char*> cases[] = {
        {"Dance", "error! Dance"},
        {"Goto|address=x", "error at: 0-> Goto"},
        {"Goto|address=0", "is not response"},
        {"If / { / (Boolean)false / } / End If", "Run keyword from 'test'"}};
    for (const auto& [script, error] : cases) {
        game.ExpectError(error);
        EXPECT_TRUE(Run(script)->IsError()) << script;
        EXPECT_FALSE(UISystem::GetAction().IsRun());
    }
}

TEST_F(Scripts, WaitForEventsOneAfterTheOther) {
    const auto waiting = Run("WaitEvent|eventName=a / WaitEvent|eventName=b");
    Run("PostEvent|eventName=b;eventParam=");
    Run("PostEvent|eventName=a;eventParam=");
    EXPECT_FALSE(waiting->IsOver());
    Run("PostEvent|eventName=b;eventParam=");
    EXPECT_TRUE(waiting->IsFinished());
}

TEST_F(Scripts, LetThePlayerAnswerTheirDialogs) {
    const auto asking =
        Run("{ / MessageAction|msg=Hello;view= / QuestionAction|msg=Sure?;view=;yes=-1;no=4 / } / { / " +
            WriteOut("no") + " / }");
    game.Play("wait 1 seconds\ntap OK\nwait 1 seconds");
    views->GetCurrentViewAs<PimLibs::UI::Question>(Orvale::ViewLayerType::Top)->No();
    game.Run(0.5f);
    EXPECT_TRUE(asking->IsFinished());
    EXPECT_EQ(std::any_cast<std::string>(UISystem::GetSession().GetSession("out")), "no");
}

}  // namespace
