/*
 * Tests the manager from opening a window to unloading it: how controllers and views are made and
 * kept, how templates are chosen by class, device and orientation, and how back key, language,
 * turns and touch settings reach the windows. Most tests fill the fixture's tables, initialise the
 * manager and read the outcome from Seen, the diary or a controller's hooks. Two ask the template
 * settings directly, without opening anything. Where nodes are destroyed, a frame is run before
 * the screen's children are counted.
 */
#include "engine/assets/ComponentRegistry.h"
#include "tests/support/ExpectLogged.h"
#include "tests/ui/windows/WindowsFixture.h"
#include "ui/windows/core/UiSceneSettingsLazy.h"

namespace vellicor::ui {

// View and controller in one: it has its own ScreenId and is opened by its own type, from the
// ViewControllers table instead of Windows.
class OwnView : public AbstractWindowViewController {
public:
    static void Describe(auto& fields) { fields.template Class<OwnView, AbstractWindowViewController>(); }
    std::string ScreenId() const override { return "own"; }
};
// Derived from OwnView, to see when a request for one class may be answered with the other.
class SpecialView : public OwnView {
public:
    static void Describe(auto& fields) { fields.template Class<SpecialView, OwnView>(); }
};
class NeedsArgument : public TestWindow<7> {
public:
    // This constructor suppresses the default one, so the manager has no way to make the window by
    // itself.
    explicit NeedsArgument(int) {}
};

using WindowsManagerTest = WindowsTest;

TEST_F(WindowsManagerTest, MakesEachWindowOnce) {
    ExpectLogged("NeedsArgument hasn't public parameterless constructor");
    ExpectLogged("No prefab of type: TestView<1>");
    Add<0>();
    templates.ViewControllers = {TemplateOf<OwnView>()};
    Initialize();
    IWindowController* window = manager->Open<A>(false);
    manager->Open<OwnView>(false);
    manager->Back();
    // Back has closed the window but kept its controller, so opening it again gives the same
    // object.
    EXPECT_EQ(manager->Open<A>(true), window);
    EXPECT_EQ(manager->GetController<A>(), window);
    EXPECT_EQ(manager->GetController<OwnView>()->GetView()->Parent(), Screen());

    // What can't be made isn't remembered as such.
    EXPECT_EQ(manager->Open<B>(false), nullptr);
    EXPECT_EQ(errors, "[JexoUI] No prefab of type: TestView<1> for orientation: Portrait");
    // The same request succeeds once a template is there, so the failure before mustn't have left
    // a null controller behind.
    manager->AddUiSceneSettings(
        std::make_shared<UiSceneSettings>(DeviceTemplates{.Windows = {TemplateOf<TestView<1>>()}}));
    EXPECT_NE(manager->Open<B>(false), nullptr);
    errors.clear();
    EXPECT_EQ(manager->Open<NeedsArgument>(false), nullptr);
    EXPECT_EQ(errors, "[JexoUI] IWindowController: NeedsArgument hasn't public parameterless constructor");
}

// A lazy table says what its templates hold, and may be wrong.
TEST_F(WindowsManagerTest, ATemplateWithoutItsWindowIsReported) {
    ExpectLogged("has no SpecialView on its root");
    ExpectLogged("No prefab of type: SpecialView");
    app->GetAssets().Registry().Add<SpecialView>();
    auto lazy = std::make_shared<UiSceneSettingsLazy>();
    // The table promises a SpecialView while the template's root holds an OwnView. That comes out
    // when the template is used, hence two messages: the broken promise and the missing window.
    tests::FieldOf<DeviceTemplatesLazy>(lazy.get(), "phone").ViewControllers = {
        {.TypeStr = "SpecialView", .Replacement = TemplateOf<OwnView>()}};
    manager->Initialize(lazy, language.get());
    EXPECT_EQ(manager->Open<SpecialView>(false), nullptr);
}

// A module that goes takes the windows along that came from its templates, and no others.
TEST_F(WindowsManagerTest, WindowsGoWithTheirTemplates) {
    ExpectLogged("No prefab of type: TestView<1>");
    Add<0>();
    Initialize();
    DeviceTemplates own{.Windows = {TemplateOf<TestView<1>>()}, .ViewControllers = {TemplateOf<SpecialView>()}};
    auto module = std::make_shared<UiSceneSettings>(own);
    manager->AddUiSceneSettings(module);
    // Added twice on purpose: the single removal below must still take it out completely.
    manager->AddUiSceneSettings(module);
    manager->Open<A>(false);
    manager->Open<OwnView>(true);  // the module's is of a derived class
    manager->Open<B>(true);
    EXPECT_EQ(Screen()->ChildCount(), 3);
    manager->RemoveSceneSettings(module);
    // Destroyed nodes leave the screen with the next frame; counting before it could still find
    // them.
    Frame();
    EXPECT_EQ(Screen()->ChildCount(), 1);
    EXPECT_TRUE(manager->IsOpened<A>());
    EXPECT_FALSE(manager->IsOpened<OwnView>());
    // The window isn't just closed: with its template gone it can't be made again, which is the
    // message expected above.
    EXPECT_EQ(manager->Open<B>(false), nullptr);
}

TEST_F(WindowsManagerTest, BackKeyLeadsBackUnlessOverridden) {
    AddAll();
    manager->Open<A>(false);
    manager->Open<B>(false);
    int escapes = 0;
    manager->SetOnEscape([&] { ++escapes; });
    auto pressBack = [&] { Screen()->Get<IBackButtonListener>()->BackClick(); };
    pressBack();
    // While the handler is set, presses go to it alone and B stays where it is.
    pressBack();
    EXPECT_EQ(escapes, 2);
    EXPECT_EQ(Seen(), "[B]");
    manager->Open<P>(true);  // every request clears it
    pressBack();
    // The first press closes the popup P, this one closes B and brings A back.
    pressBack();
    EXPECT_EQ(Seen(), "[A]");
    pressBack();
    // With no window left, a further press changes nothing.
    pressBack();
    EXPECT_EQ(Seen(), "");
}

// One controller, a view for each way of holding the screen.
TEST_F(WindowsManagerTest, FollowsTheScreensTurns) {
    Add<0>({.Orientation = JexoScreenOrientation::Portrait});
    Add<0>({.Orientation = JexoScreenOrientation::Landscape});
    Add<1>();
    Initialize();
    manager->Open<B>(false);
    manager->Open<A>(false);
    // Opening gives the controller under its base type; the cast reaches the view and its
    // identity, which the turns are checked by.
    auto* window = dynamic_cast<A*>(manager->GetTop());
    TestView<0>* upright = &window->View();
    Vec2 size = Screen()->GetRectangle()->Size();
    // Drops the entries from opening, so that the next Take holds the turn alone.
    Diary().Take();

    auto turn = [&](int width, int height) {
        app->GetWindow().Resize(width, height);
        Frames(3);
    };
    turn(2532, 1170);
    // The manager's turn reaches the controller first, then the view is exchanged, and then the
    // new one goes through hide, show and subscribe.
    EXPECT_EQ(Diary().Take(), "Landscape A.ViewChange A.Hide A.Show A.Subscribe");
    EXPECT_NE(&window->View(), upright);
    EXPECT_EQ(Seen(), "[A]");
    // The canvas scale follows the turn as well, so the new width equals the old height.
    EXPECT_FLOAT_EQ(Screen()->GetRectangle()->Size().x, size.y);
    // A different size that is still landscape must not exchange views.
    turn(2400, 1170);
    EXPECT_EQ(Diary().Take(), "");
    turn(1170, 2532);
    // The first view was kept while the other was shown, so turning back makes no third one.
    EXPECT_EQ(&window->View(), upright);
    // B lies under A and has to stay hidden through the turns.
    EXPECT_EQ(manager->GetView<TestView<1>>()->GetNode()->Active(), false);

    manager->Unload();
    Frame();
    EXPECT_EQ(Screen()->ChildCount(), 0);  // the other view, too
    EXPECT_EQ(manager->GetTop(), nullptr);
}

// Whoever hears of the turn first may close a window that hears of it next.
TEST_F(WindowsManagerTest, ATurnBringsNoClosedWindowBack) {
    Add<0>({.Orientation = JexoScreenOrientation::Portrait});
    Add<0>({.Orientation = JexoScreenOrientation::Landscape});
    Initialize();
    // Closes everything from within the turn's notification. It is an Object held by a shared
    // pointer because the event is given the listener along with its method.
    struct Closer : Object {
        WindowsManager* Manager;
        explicit Closer(WindowsManager* manager) : Manager(manager) {}
        void OnTurned(JexoScreenOrientation) { Manager->CloseAll(); }
    };
    auto closer = std::make_shared<Closer>(manager);
    // Subscribed before the window exists, so it hears of the turn before the window does.
    manager->OrientationChanged.Add(closer, &Closer::OnTurned);
    manager->Open<A>(false);
    app->GetWindow().Resize(2532, 1170);
    Frames(3);
    EXPECT_EQ(Seen(), "");
}

TEST_F(WindowsManagerTest, WindowsLiveInOrder) {
    AddAll({.IsOneOff = true});
    manager->Open<B>(false);
    // Asking for the controller makes it before it is opened. The shared pointer keeps it alive
    // after the manager lets go, so its hooks can still be read.
    auto window = std::dynamic_pointer_cast<A>(manager->GetController(ControllerType::Of<A>()));
    manager->Open<A>(false);
    language->Set("ar");
    // Arabic mirrors the whole view by a negative x scale, and another language has to undo that.
    EXPECT_EQ(window->GetView()->Scale().x, -1);
    language->Set("de");
    EXPECT_EQ(window->GetView()->Scale().x, 1);
    // The window is one-off, so going back unloads it instead of keeping it for the next time.
    manager->Back();
    Frame();
    // The language is told once before the first show, so texts are in place when the window
    // appears. Later changes reach it while it is open.
    std::vector<std::string> life{"OnInit",
                                  "OnLanguageChanged en",
                                  "AfterShow",
                                  "OnSubscribe",
                                  "OnLanguageChanged ar",
                                  "OnLanguageChanged de",
                                  "OnUnsubscribe",
                                  "AfterHide",
                                  "OnUnload",
                                  "OnFinalize"};
    EXPECT_EQ(window->Hooks, life);
    // Unloading a second time runs no hook again.
    window->Unload();
    EXPECT_EQ(window->Hooks, life);
}

TEST_F(WindowsManagerTest, SetsFingersForTheWindowOnTop) {
    Add<0>({.MultiTouch = JexoUiMultiTouch::Disabled});
    Add<1>({.MultiTouch = JexoUiMultiTouch::Enabled});
    Add<2>();
    Initialize();
    // Both starting values are tried, because with one alone a fixed setting could pass for a
    // restored one.
    for (bool before : {true, false}) {
        app->GetInput().SetMultiTouch(before);
        manager->Open<A>(false);
        EXPECT_FALSE(app->GetInput().MultiTouch());
        manager->Open<B>(true);
        EXPECT_TRUE(app->GetInput().MultiTouch());
        manager->Open<C>(false);
        // C has no wish of its own, so the value from before the windows must return. Starting
        // from true the input reads false, true, true, true; starting from false it reads false,
        // true, false, false.
        EXPECT_EQ(app->GetInput().MultiTouch(), before);
        manager->CloseAll();
        EXPECT_EQ(app->GetInput().MultiTouch(), before);
    }
}

TEST_F(WindowsManagerTest, FindsTemplatesByDeviceAndOrientation) {
    constexpr auto Portrait = JexoScreenOrientation::Portrait, Landscape = JexoScreenOrientation::Landscape;
    const ClassInfo &a = ClassOf<TestView<0>>(), &b = ClassOf<TestView<1>>();
    auto upright = TemplateOf<TestView<0>>({.Orientation = Portrait});
    auto wide = TemplateOf<TestView<0>>({.Orientation = Landscape});
    auto tabletWide = TemplateOf<TestView<1>>({.Orientation = Landscape});
    // The first list is for phones, the second for tablets. The null entry has to be skipped, and
    // the landscape template stands first so that taking the first match would fail.
    UiSceneSettings settings({.Windows = {nullptr, wide, upright}}, {.Windows = {tabletWide}});
    EXPECT_EQ(settings.GetView(a, false, Portrait), upright);
    EXPECT_EQ(settings.GetView(a, false, Landscape), wide);
    EXPECT_EQ(settings.GetView(a, true, Landscape), wide);        // phones help out
    EXPECT_EQ(settings.GetView(b, false, Portrait), tabletWide);  // better than none
    // A base class may be asked for; a template of a derived class answers, and orientation still
    // decides which.
    EXPECT_EQ(settings.GetView(ClassOf<AbstractWindowView>(), false, Portrait), upright);
    EXPECT_EQ(settings.GetView(ClassOf<TestView<2>>(), false, Portrait), nullptr);
    // The flag picks the table. TestView<1> is listed for tablets alone, so there is nothing to
    // replace among the phones.
    EXPECT_FALSE(settings.ReplaceView(b, upright, false));
    EXPECT_TRUE(settings.ReplaceView(b, upright, true));
    // The tablet entry now holds a TestView<0>, so nothing answers to TestView<1> any more.
    EXPECT_EQ(settings.GetView(b, true, Portrait), nullptr);
}

// Lists of names answer without loading a template; a base of what is asked for doesn't do.
TEST_F(WindowsManagerTest, FindsNamedTemplatesByTheirClass) {
    // The tables name classes as text, and the registry is what turns a name into a class whose
    // bases can be compared.
    app->GetAssets().Registry().Add<OwnView, SpecialView>();
    auto own = TemplateOf<OwnView>(), special = TemplateOf<SpecialView>();
    UiSceneSettingsLazy settings;
    auto table = [&](const char* name) -> DeviceTemplatesLazy& {
        // A reference into the settings object, so assigning through it changes the table itself.
        return tests::FieldOf<DeviceTemplatesLazy>(&settings, name);
    };
    table("phone").ViewControllers = {{.TypeStr = "OwnView", .Replacement = own}};
    table("tablet").ViewControllers = {{.TypeStr = "SpecialView", .Replacement = special}};
    const ClassInfo &ownType = ClassOf<OwnView>(), &specialType = ClassOf<SpecialView>();
    EXPECT_EQ(settings.GetViewController(ownType, false), own);
    // On a tablet a SpecialView counts as an OwnView, and the device's own table comes before the
    // other one.
    EXPECT_EQ(settings.GetViewController(ownType, true), special);
    // The phone table has only the base class, which won't do for a SpecialView, so the search
    // goes on to the tablet table.
    EXPECT_EQ(settings.GetViewController(specialType, false), special);
    EXPECT_EQ(settings.GetViewController(ClassOf<DefaultBackButtonListener>(), false), nullptr);
}

TEST_F(WindowsManagerTest, CentresBetweenBorders) {
    Node* parent = AddBox(Screen(), {}, {300, 600});
    auto* top = AddBox(parent, {}, {300, 100}, "top")->GetRectangle();
    auto* bottom = AddBox(parent, {}, {300, 40}, "bottom")->GetRectangle();
    top->SetInsetAndSize(Edge::Top, 0, 100);
    bottom->SetInsetAndSize(Edge::Bottom, 0, 40);
    Node* panel = AddBox(parent, {7, 0}, {50, 50});
    auto* centre = panel->Add<CenterRectTransform>();
    // Without borders the panel stays where it was put.
    Frame();
    EXPECT_EQ(panel->GetRectangle()->AnchoredPosition(), Vec2(7, 0));
    tests::SetField(centre, "topBorder", top);
    tests::SetField(centre, "bottomBorder", bottom);
    Frame();
    // Between the borders are the heights from 40 to 500, with their middle at 270. The parent's
    // middle is at 300, so the panel goes to -30, and its x of 7 is left alone.
    EXPECT_EQ(panel->GetRectangle()->AnchoredPosition(), Vec2(7, -30));
}

}  // namespace vellicor::ui
