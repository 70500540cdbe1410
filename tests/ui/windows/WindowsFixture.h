/*
 * Gives the window tests an app with a WindowsManager on its screen, windows that record what
 * happens to them, and animations that wait. A test fills the template tables with Add, calls
 * Initialize, and then opens windows by their controller types A, B, C, P and Q. Controllers write
 * into a diary shared through the app, while Seen reads the result from the screen's nodes.
 * HeldAnimation keeps the endings of shows and hides until FinishAll, so a test can act in
 * between.
 */
#pragma once

#include <set>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "tests/engine/ui/InterfaceFixture.h"
#include "tests/support/Fields.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/core/BackButtonListener.h"
#include "ui/windows/core/CanvasScalerUtil.h"
#include "ui/windows/core/CenterRectTransform.h"
#include "ui/windows/core/UiSceneSettings.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::ui {

// What happened to windows, as text: "A.Show A.Subscribe".
struct WindowsDiary {
    std::string Text;
    void Write(const std::string& what) { Text += (Text.empty() ? "" : " ") + what; }
    // Empties the diary too, so a test can drop what happened during its setup and read only what
    // follows.
    std::string Take() { return std::exchange(Text, {}); }
};
inline WindowsDiary& Diary() {
    return App().Shared<WindowsDiary>();
}

// Hooks of windows that throw, such as "A.AfterShow".
inline std::set<std::string>& FaultyHooks() {
    return App().Shared<std::set<std::string>>();
}

// An animation that ends when the test says so.
class HeldAnimation : public Component, public IShowAnimation, public IHideAnimation {
public:
    static void Describe(auto& fields) { fields.template Class<HeldAnimation, Component>(); }

    static std::vector<Action>& Held() { return App().Shared<std::vector<Action>>(); }
    static void FinishAll() {
        // An ending may start further animations, so the list is swapped out before it is run and
        // the loop goes on until nothing new was held. Running the list in place would break when
        // an ending adds to it.
        while (!Held().empty()) {
            std::vector<Action> held = std::exchange(Held(), {});
            for (const Action& finish : held) Contain(finish);  // as a tween does
        }
    }

    void PlayShow(Action showLogic, Action onComplete) override {
        // The window appears at once and only the completion is held.
        showLogic();
        Held().push_back(std::move(onComplete));
    }
    void PlayHide(Action hideLogic, Action onComplete) override {
        // For a hide both parts are held, in this order, so the window stays as it is until the
        // test lets it go.
        Held().push_back([hideLogic, onComplete] {
            hideLogic();
            onComplete();
        });
    }
};

// Windows A, B, C… by number; their controllers keep a diary.
template <int Number>
class TestView : public AbstractWindowView {
public:
    static void Describe(auto& fields) { fields.template Class<TestView, AbstractWindowView>(); }

protected:
    void OnUnsubscribe() override {}
};

template <int Number>
class TestWindow : public AbstractWindowController<TestView<Number>>, public IOpen<std::string> {
public:
    // The number counts from A: 0 gives "A" and 15 gives "P".
    static std::string Name() { return std::string(1, static_cast<char>('A' + Number)); }

    std::string Value;
    std::vector<std::string> Hooks;  // all of them, for the order of a window's life

    std::string ScreenId() const override { return Name(); }
    // Stores the value and writes it in one go, such as "A=text".
    void Open(std::string value) override { Diary().Write(Name() + "=" + (Value = value)); }
    TestView<Number>& View() { return *this->_view; }

protected:
    void Note(const std::string& hook) {
        // Recorded before the throw, so a faulty hook still shows in Hooks. The throw also skips
        // the diary entry in those hooks that write one after Note.
        Hooks.push_back(hook);
        if (FaultyHooks().contains(Name() + "." + hook)) throw std::runtime_error("faulty " + hook);
    }
    void OnInit() override { Note("OnInit"); }
    // The code is part of the name, so a fault has to be asked for as "A.OnLanguageChanged en".
    void OnLanguageChanged(const std::string& code) override { Note("OnLanguageChanged " + code); }
    void AfterShow() override { Note("AfterShow"), Diary().Write(Name() + ".Show"); }
    void OnSubscribe() override { Note("OnSubscribe"), Diary().Write(Name() + ".Subscribe"); }
    void OnUnsubscribe() override { Note("OnUnsubscribe"); }
    void AfterHide() override { Note("AfterHide"), Diary().Write(Name() + ".Hide"); }
    void OnUnload() override { Note("OnUnload"), Diary().Write(Name() + ".Unload"); }
    // Goes past Note, so FaultyHooks can't make this one throw.
    void OnFinalize() override { Hooks.push_back("OnFinalize"); }
    void OnViewChange(TestView<Number>*, TestView<Number>*) override { Diary().Write(Name() + ".ViewChange"); }
    void OnOrientationChanged(JexoScreenOrientation orientation) override { Diary().Write(EnumName(orientation)); }
};

using A = TestWindow<0>;
using B = TestWindow<1>;
using C = TestWindow<2>;
using P = TestWindow<15>;
using Q = TestWindow<16>;

struct FakeLanguage : Object, ILocalizationListener {
    std::string Code = "en";
    std::string GetLanguageCode() const override { return Code; }
    std::string GetDefaultLanguageCode() const override { return "en"; }
    bool IsArabic() const override { return Code == "ar"; }
    void Set(std::string code) {
        // The code is changed before listeners are told, because they may ask for it while they
        // are being called.
        Code = std::move(code);
        LocalizationChanged(Code);
    }
};

// Named initialisers keep tests short: Add<0>({.IsOneOff = true}) changes one setting and leaves
// the rest at these defaults.
struct Looks {
    bool IsOneOff = false;
    bool IsAnimated = false;
    JexoUiMultiTouch MultiTouch = JexoUiMultiTouch::Ignore;
    JexoScreenOrientation Orientation = JexoScreenOrientation::Everything;
};

struct WindowsTest : engine::InterfaceTest {
    WindowsManager* manager = nullptr;
    // The manager gets a bare pointer to this in Initialize; the fixture is what keeps it alive.
    std::shared_ptr<FakeLanguage> language = std::make_shared<FakeLanguage>();
    DeviceTemplates templates;
    std::string errors;

    void SetUp() override { Begin("phone"); }
    // The manager is a component of the screen and isn't owned here, so the pointer is only
    // dropped.
    void TearDown() override { manager = nullptr; }
    void Begin(const char* device) {
        Start(DeviceProfile::Named(device));
        app->GetLog().SetQuiet(true);
        // Texts of whatever kind are joined without a separator. Tests that compare the whole
        // string clear it first if something was logged before.
        app->GetLog().Listen([this](const std::string& text, const std::string&, LogKind) { errors += text; });
        Screen()->Add<CanvasScalerUtil>();
        Screen()->Add<DefaultBackButtonListener>();
        // Added after the scaler and the back button listener, so both are on the screen when the
        // manager arrives.
        manager = Screen()->Add<WindowsManager>();
        app->GetMainThread().Open();  // no scene does it here
    }

    template <class View>
    static std::shared_ptr<Template> TemplateOf(Looks looks = {}) {
        std::shared_ptr<Node> node = Node::Make(ClassOf<View>().name);
        node->SetActive(false);
        node->Add<Rectangle>()->Stretch();
        node->Add<Canvas>();
        auto* view = node->Add<View>();
        tests::SetField(view, "isOneOff", looks.IsOneOff);
        tests::SetField(view, "multiTouch", looks.MultiTouch);
        // Decided at compile time, so that this also builds for views that don't come from
        // AbstractWindowView, such as those that are their own controller.
        if constexpr (std::is_base_of_v<AbstractWindowView, View>) view->SetOrientation(looks.Orientation);
        if (looks.IsAnimated) node->Add<HeldAnimation>();
        return std::make_shared<Template>(node);
    }
    template <int Number>
    void Add(Looks looks = {}) {
        // Only fills the table; the manager hears of it through Initialize, so add the templates
        // first.
        templates.Windows.push_back(TemplateOf<TestView<Number>>(looks));
    }
    void Initialize() { manager->Initialize(std::make_shared<UiSceneSettings>(templates), language.get()); }
    // Windows A, B, C and popups P, Q.
    void AddAll(Looks looks = {}) {
        Add<0>(looks), Add<1>(looks), Add<2>(looks), Add<15>(looks), Add<16>(looks);
        Initialize();
    }

    // Windows that are seen, from the lowest to the topmost; the one that takes input in brackets.
    std::string Seen() {
        std::string seen;
        for (int i = 0; i < Screen()->ChildCount(); ++i) {
            Node* node = Screen()->Child(i);
            if (!node->Active()) continue;
            // Nodes are named after their view class, such as "TestView<15>". The text after '<'
            // starts with 15, atoi stops at '>', and 'A' + 15 gives "P". Use it where the screen's
            // active children are TestView windows, since other names hold no number to read.
            std::string number = node->Name().substr(node->Name().find('<') + 1);
            std::string name(1, static_cast<char>('A' + std::atoi(number.c_str())));
            // A window takes input when its canvas accepts raycasts, so two visible windows may
            // read "A[P]".
            seen += node->Get<Canvas>()->Raycasts() ? "[" + name + "]" : name;
        }
        return seen;
    }
};

}  // namespace vellicor::ui
