#include "tests/support/ExpectLogged.h"
#include "tests/ui/windows/WindowsFixture.h"

namespace vellicor::ui {

struct NavigationTest : WindowsTest {
    void Run(const std::string& steps) {
        for (char step : steps) {
            if (step == 'A') manager->Open<A>(false);
            if (step == 'B') manager->Open<B>(false);
            if (step == 'C') manager->Open<C>(false);
            if (step == 'P') manager->Open<P>(true);
            if (step == 'Q') manager->Open<Q>(true);
            if (step == '<') manager->Back();
            if (step == '3') manager->Back(3);
            if (step == 'a') manager->BackToSelectWindow<A>();
            if (step == 'b') manager->Close<B>(true);
            if (step == 'x') manager->CloseTopmost(false);
            if (step == '0') manager->CloseAll();
            if (step == '.') HeldAnimation::FinishAll();
        }
    }
};

// How windows come and go, and whether they are unloaded each time.
struct NavigationLooksTest : NavigationTest, testing::WithParamInterface<Looks> {};
INSTANTIATE_TEST_SUITE_P(Looks, NavigationLooksTest,
                         testing::Values(Looks{}, Looks{.IsOneOff = true}, Looks{.IsAnimated = true},
                                         Looks{.IsOneOff = true, .IsAnimated = true}),
                         [](const auto& looks) {
                             return std::string(looks.param.IsOneOff ? "OneOff" : "Kept") +
                                    (looks.param.IsAnimated ? "Animated" : "");
                         });

// Each case stands for a way through the windows; what is seen in the end, and what takes input.
TEST_P(NavigationLooksTest, ShowsWhatIsOpen) {
    AddAll(GetParam());
    struct Case {
        const char* Steps;
        const char* Seen;
    } cases[] = {
        {"A", "[A]"},     {"AB", "[B]"},   {"AB<", "[A]"},     {"AP", "A[P]"},   {"AP<", "[A]"},   {"APQ", "AP[Q]"},
        {"APQ<", "A[P]"}, {"APB", "[B]"},  {"APB<", "A[P]"},   {"ABCP3", "[A]"}, {"ABCPa", "[A]"}, {"ABPa", "[A]"},
        {"A<", ""},       {"Ax", ""},      {"ABP0", ""},       {"ABx", ""},      {"ABPb", "[P]"},  {"AA<", "[A]"},
        {"PP<", "[P]"},   {"ABxC", "[C]"}, {"APQB<", "AP[Q]"}, {"AB0C<", ""},    {"APP<<", "[A]"}, {"ABab", "[A]"},
    };
    for (const Case& c : cases) {
        manager->CloseAll();
        for (const char* step = c.Steps; *step; ++step) {
            Run({*step, '.'});
            Frame();
        }
        EXPECT_EQ(Seen(), c.Seen) << c.Steps;
        EXPECT_EQ(manager->GetTop() != nullptr, *c.Seen != 0) << c.Steps;
    }
}

// Windows that take their time: whatever comes in between, the end is the same.
TEST_P(NavigationLooksTest, ChangesMayOvertakeEachOther) {
    AddAll({.IsOneOff = GetParam().IsOneOff, .IsAnimated = true});
    struct Case {
        const char* Steps;
        const char* Seen;
    } cases[] = {
        {"A.B.", "[B]"},       {"A.BC.", "[C]"},
        {"A.BP.", "B[P]"},                          // a popup opened while its window is still on the way
        {"A.P.<P.", "A[P]"},                        // reopened while it goes
        {"A.B.0C.", "[C]"},    {"A.P<.<.", "[A]"},  // a back step during a change does nothing
        {"A.B.C.a0B.", "[B]"}, {"AP.", "A[P]"},
        {"A.P.B<.<.", "A[P]"}, {"A.Ba.", "[A]"},    // back to a window that is still on its way out
        {"APBC.", "[C]"},      {"B.PCQ.", "C[Q]"},  // what a popup left in sight goes in the end
        {"PQ.P.", "Q[P]"},                          // a popup that lay under another one comes up
    };
    for (const Case& c : cases) {
        manager->CloseAll();
        HeldAnimation::FinishAll();
        Run(c.Steps);
        Frame();
        EXPECT_EQ(Seen(), c.Seen) << c.Steps;
    }
}

TEST_F(NavigationTest, TellsWhatOpensAndCloses) {
    AddAll({.IsAnimated = true});
    struct Reader : Object {
        void OnOpened(IWindowController* window) { Diary().Write("+" + window->ScreenId()); }
        void OnClosed(IWindowController* window) { Diary().Write("-" + window->ScreenId()); }
        void OnAnyOpened(IWindowController* window, IWindowsManager*) { Diary().Write("*" + window->ScreenId()); }
    };
    auto reader = std::make_shared<Reader>();
    manager->OpenWindow.Add(reader, &Reader::OnOpened);
    manager->WindowClosed.Add(reader, &Reader::OnClosed);
    WindowsManager::OpenWindowStatic().Add(reader, &Reader::OnAnyOpened);
    Run("A.");
    EXPECT_EQ(Diary().Take(), "+A *A A.Show A.Subscribe");
    Run("B.");
    EXPECT_EQ(Diary().Take(), "+B *B A.Hide -A B.Show B.Subscribe");
    Run("P.");
    EXPECT_EQ(Diary().Take(), "B.Hide +P *P P.Show P.Subscribe");
    Run("<.");
    EXPECT_EQ(Diary().Take(), "B.Show +B *B P.Hide -P B.Subscribe");
    Run("<");
    EXPECT_EQ(manager->Back(), nullptr);
    Run(".");
    EXPECT_EQ(Diary().Take(), "+A *A B.Hide -B A.Show A.Subscribe");
    Run("<.");
    EXPECT_EQ(Diary().Take(), "A.Hide -A");
    Run("APA");
    HeldAnimation::FinishAll();
    Diary().Take();
    Run("0");
    EXPECT_EQ(Diary().Take(), "A.Hide -A P.Hide -P");
}

TEST_F(NavigationTest, LeadsBackToWindowsAsTheyWereOpened) {
    Add<0>({.IsOneOff = true}), Add<1>(), Add<15>();
    Initialize();
    IWindowController* first = manager->Open<A>(std::string("one"), false);
    EXPECT_EQ(manager->Open<A>(std::string("two"), false), first);  // it is on top: nothing happens
    manager->Open<B>(std::string("three"), false);
    EXPECT_EQ(Diary().Take(), "A=one A.Show A.Subscribe B=three A.Hide A.Unload B.Show B.Subscribe");
    manager->Back();
    EXPECT_EQ(dynamic_cast<A*>(manager->GetTop())->Value, "one");
    // The same popup twice, with a window in between.
    manager->Open<P>(std::string("lower"), true);
    manager->Open<B>(false);
    manager->Open<P>(std::string("upper"), true);
    manager->Back();
    manager->Back();
    EXPECT_EQ(dynamic_cast<P*>(manager->GetTop())->Value, "lower");
    EXPECT_EQ(Seen(), "A[P]");
}

// Whoever opens a window over itself gets the one that is there, also when the first went with that.
TEST_F(NavigationTest, GiveTheWindowThatIsThere) {
    ExpectLogged("Attempt to return to the top window");
    AddAll({.IsOneOff = true});
    for (int i = 0; i < 2; ++i) {
        IWindowController* window = manager->Open<A>(false);
        EXPECT_EQ(window, manager->GetTop());
        EXPECT_TRUE(window->IsSubscribed());
    }
    EXPECT_EQ(manager->BackToSelectWindow<A>(), manager->GetTop());
    EXPECT_EQ(manager->Back(), manager->GetTop());
    EXPECT_EQ(Seen(), "[A]");
}

TEST_F(NavigationTest, ReportsWhatCannotBe) {
    ExpectLogged("Attempt to return to the top window");
    ExpectLogged("No window in navigation stack");
    ExpectLogged("Pop with count error");
    AddAll();
    struct Plain : Object {};
    EXPECT_THROW(manager->Open(ControllerType::Of<Plain>(), false), std::invalid_argument);
    EXPECT_THROW(manager->Open<A>(12, false), std::logic_error);
    EXPECT_EQ(Seen(), "");
    Run("A3");
    EXPECT_EQ(errors, "[NavigationStack] Pop with count error : count in list : 1, count : 3");
    errors.clear();
    EXPECT_EQ(manager->BackToSelectWindow<B>(), nullptr);
    EXPECT_EQ(errors, "No window in navigation stack");
    errors.clear();
    EXPECT_EQ(manager->BackToSelectWindow<A>(), manager->GetTop());
    EXPECT_EQ(errors, "Attempt to return to the top window");
    EXPECT_EQ(Seen(), "[A]");
}

// A transition moves both windows; the old one is hidden when it ends.
TEST_F(NavigationTest, TransitionsTakeOver) {
    AddAll();
    struct Held : IWindowTransition {
        Action End;
        void Transition(Node*, Node*, Action onComplete) override { End = std::move(onComplete); }
    };
    auto transition = std::make_shared<Held>();
    Run("A");
    Diary().Take();
    manager->Open<B>(transition, false);
    EXPECT_EQ(manager->Back(), nullptr);
    EXPECT_EQ(Diary().Take(), "B.Show");
    transition->End();
    EXPECT_EQ(Diary().Take(), "A.Hide B.Subscribe");
    EXPECT_EQ(Seen(), "[B]");
    manager->Back(transition);
    EXPECT_EQ(Seen(), "BA");
    transition->End();
    EXPECT_EQ(Seen(), "[A]");
    manager->Open<A>(transition, false);  // over itself
    transition->End();
    EXPECT_EQ(Seen(), "[A]");
    manager->Open<B>(transition, false);
    Run("0A");  // the old window has been opened anew by the time that the transition would hide it
    transition->End();
    EXPECT_EQ(Seen(), "[A]");
}

// Whatever throws while windows come and go: the player gets on.
TEST_P(NavigationLooksTest, FaultyWindowsTrapNobody) {
    ExpectLogged("faulty");
    AddAll(GetParam());
    struct Case {
        const char* Hook;
        const char* Steps;
        const char* Seen;
    } cases[] = {
        // What can't be shown or take input goes by itself, unless nothing lies beneath it.
        {"P.OnLanguageChanged en", "AP", "[A]"},
        {"B.OnLanguageChanged en", "AB", "[A]"},
        {"P.OnSubscribe", "AP", "[A]"},
        {"B.OnSubscribe", "APB", "A[P]"},
        {"A.OnSubscribe", "AP<", "[A]"},
        // A smaller fault leaves the window open.
        {"P.AfterShow", "AP<", "[A]"},
        {"B.AfterShow", "AB<", "[A]"},
        {"P.OnUnsubscribe", "AP<", "[A]"},
        {"A.OnUnsubscribe", "AB", "[B]"},
        {"A.AfterHide", "AB", "[B]"},
        {"P.AfterHide", "AP<", "[A]"},
        {"B.OnUnload", "ABC<<", "[A]"},
    };
    for (const Case& c : cases) {
        manager->CloseAll();
        FaultyHooks() = {c.Hook};
        for (const char* step = c.Steps; *step; ++step) {
            Run({*step});
            for (int i = 0; i < 4; ++i) Run("."), Frame();
        }
        FaultyHooks().clear();
        EXPECT_EQ(Seen(), c.Seen) << c.Hook << " " << c.Steps;
        Run("C");
        for (int i = 0; i < 4; ++i) Run("."), Frame();
        EXPECT_EQ(Seen(), "[C]") << c.Hook << " " << c.Steps;
    }
}

// The tweens of its way out would go on fading it. Only its show animation ends them.
TEST_F(NavigationTest, AWindowThatIsNeededWhileItLeavesComesBackWithItsAnimation) {
    AddAll({.IsAnimated = true});
    Run("A.P.");
    IWindowController* popup = manager->GetTop();
    popup->Hide(false, true, {});
    popup->Show(false, {});
    EXPECT_EQ(HeldAnimation::Held().size(), 2u);
    HeldAnimation::FinishAll();
    popup->Hide(false, true, {});
    HeldAnimation::FinishAll();
    popup->Show(false, {});
    EXPECT_TRUE(HeldAnimation::Held().empty());
}

// An animation that fails or is killed halfway never tells of its end.
TEST_F(NavigationTest, GoesOnWithoutAnAnimationThatBroke) {
    AddAll({.IsAnimated = true});
    for (const char* steps : {"A", "P", "<", "B", "<"}) {
        Run(steps);
        for (int i = 0; i < 4; ++i) HeldAnimation::Held().clear(), Frame();
    }
    EXPECT_EQ(Seen(), "[A]");
}

// The window that was on its way is gone: the back key works on.
TEST_F(NavigationTest, UnloadedWindowsHoldNothingUp) {
    Add<0>({.IsAnimated = true}), Add<1>({.IsAnimated = true});
    Initialize();
    auto more =
        std::make_shared<UiSceneSettings>(DeviceTemplates{.Windows = {TemplateOf<TestView<2>>({.IsAnimated = true})}});
    manager->AddUiSceneSettings(more);
    Run("A.B.C.");
    Run("<");
    manager->RemoveSceneSettings(more);  // C was still going
    HeldAnimation::FinishAll();
    EXPECT_EQ(Seen(), "[B]");
    manager->AddUiSceneSettings(more);
    Run("C");
    manager->RemoveSceneSettings(more);  // C was still to come
    HeldAnimation::FinishAll();
    EXPECT_EQ(manager->GetTop(), nullptr);
    Run("A.");
    EXPECT_EQ(Seen(), "[A]");
    Run("<.");
    EXPECT_NE(manager->GetTop(), nullptr);
}

}  // namespace vellicor::ui
