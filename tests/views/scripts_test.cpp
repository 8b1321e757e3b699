#include "engine/text/text.h"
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
