/*
 * Connects the navigation stack with the controllers and views that it shows. Requests to open or
 * go back pass to the stack, and the window it returns is announced to the listeners.
 * GetController supplies a cached controller or builds one, with its view made from the first
 * fitting template in the settings. What each settings asset supplied is recorded, so that
 * removing the asset can also unload its windows. Initialize must come first, because Stack throws
 * while there is no stack.
 */
#include "ui/windows/core/WindowsManager.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/drawing/Canvas.h"
#include "engine/ui/Layout.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/core/BackButtonListener.h"
#include "ui/windows/core/CanvasScalerUtil.h"
#include "ui/windows/core/NavigationStack.h"

namespace vellicor::ui {

namespace {

// Obtained from the application, not from a manager, so listeners can hear of windows without
// knowing which manager opens them.
struct EventsOfAll {
    Event<IWindowController*, IWindowsManager*> OpenWindow, WindowClosed;
    Event<JexoScreenOrientation> OrientationChanged;
};

}  // namespace

Event<IWindowController*, IWindowsManager*>& WindowsManager::OpenWindowStatic() {
    return App().Shared<EventsOfAll>().OpenWindow;
}
Event<IWindowController*, IWindowsManager*>& WindowsManager::WindowClosedStatic() {
    return App().Shared<EventsOfAll>().WindowClosed;
}
Event<JexoScreenOrientation>& WindowsManager::OrientationChangedStatic() {
    return App().Shared<EventsOfAll>().OrientationChanged;
}

// ---- Start ----

void WindowsManager::Initialize(ILocalizationListener* localization) {
    Initialize(_settings, localization);
}

void WindowsManager::Initialize(std::shared_ptr<UiSceneSettingsBase> settings, ILocalizationListener* localization) {
    Initialize(SettingsList{std::move(settings)}, localization);
}

void WindowsManager::Initialize(SettingsList settings, ILocalizationListener* localization) {
    Initialize(std::move(settings), std::make_shared<DeviceTypeProvider>(), localization);
}

void WindowsManager::Initialize(SettingsList settings, std::shared_ptr<IDeviceTypeProvider> deviceTypeProvider,
                                ILocalizationListener* localization, std::shared_ptr<INavigationStack> stack) {
    // The default stack gets this manager as its factory for controllers.
    if (!stack) stack = std::make_shared<NavigationStack>(this);
    Initialize(std::move(settings), std::move(deviceTypeProvider), localization, std::move(stack),
               Get<CanvasScalerUtil>(), Get<IBackButtonListener>());
}

void WindowsManager::Initialize(SettingsList settings, std::shared_ptr<IDeviceTypeProvider> deviceTypeProvider,
                                ILocalizationListener* localization, std::shared_ptr<INavigationStack> stack,
                                CanvasScalerUtil* canvasScalerUtil, IBackButtonListener* backButtonListener) {
    // Must run before the fields below are replaced, since it unloads through the old stack and
    // the old lists. On the first call it does nothing.
    Unload();
    _orientation = ScreenOrientationNow();
    _settings = std::move(settings);
    _stack = std::move(stack);
    _deviceTypeProvider = std::move(deviceTypeProvider);
    _localizationProvider = localization;
    _canvasScalerUtil = canvasScalerUtil;
    _windowControllers.clear();
    _viewTypesPerSettings.clear();
    // Unload leaves views whose class no cached controller uses, such as those made by GetView
    // alone, so this list has to be emptied separately.
    _windowViews.clear();
    _stack->WindowClosed.Add(this, &WindowsManager::OnWindowClosed);
    _backButtonListener = backButtonListener;
    // Either helper may be null: without this listener the manager hears no back clicks, and
    // without the scaler OnResized skips that step.
    if (_backButtonListener) {
        _backButtonListener->BackClick = WhileAlive(this, &WindowsManager::OnBackClick);
    }
    _isInitialized = true;
}

Canvas* WindowsManager::GetCanvas() {
    if (!_canvas) _canvas = Get<Canvas>();
    return _canvas.Get();
}

// ---- Opening and closing ----

INavigationStack& WindowsManager::Stack() const {
    if (!_stack) throw NoneError("INavigationStack");  // nobody has initialised the windows
    return *_stack;
}

// Announces a window and passes it through. Null means that nothing was opened, and raises no
// event. Back and BackToSelectWindow end here too, so the window they return is announced in the
// same way as a new one.
IWindowController* WindowsManager::Opened(IWindowController* controller) {
    if (!controller) return nullptr;
    // A listener may close and unload it.
    auto* object = dynamic_cast<Object*>(controller);
    // Holds the controller through both events, since the second one and the caller still use the
    // pointer.
    std::shared_ptr<Object> keep = object ? object->weak_from_this().lock() : nullptr;
    Contain([&] { OpenWindow(controller); });
    Contain([&] { OpenWindowStatic()(controller, this); });
    return controller;
}

void WindowsManager::OnWindowClosed(IWindowController* controller) {
    Contain([&] { WindowClosed(controller); });
    Contain([&] { WindowClosedStatic()(controller, this); });
}

IWindowController* WindowsManager::Open(const ControllerType& type, OpenCall value, Transition transition,
                                        bool isPopup) {
    // Checked before anything changes, so a wrong type throws and leaves the escape action and the
    // stack as they were.
    if (!type.IsController()) {
        throw std::invalid_argument("[JexoUI] " + type.Name() + " not implements IWindowController");
    }
    // The escape action belongs to the window that was on top. It is cleared before the stack
    // moves, not after, because the new window may set its own during Push, as
    // WaitingWindowController does in Subscribe.
    _onEscape = nullptr;
    return Opened(Stack().Push(type, std::move(value), isPopup, std::move(transition)));
}

IWindowController* WindowsManager::Back(Transition transition) {
    _onEscape = nullptr;
    // With no window on top, this returns null and raises no event.
    return GetTop() ? Opened(_stack->Pop(std::move(transition), true)) : nullptr;
}

IWindowController* WindowsManager::Back(int count, Transition transition) {
    _onEscape = nullptr;
    return GetTop() ? Opened(_stack->Pop(count, std::move(transition))) : nullptr;
}

IWindowController* WindowsManager::BackToSelectWindow(const ControllerType& type, Transition transition) {
    _onEscape = nullptr;
    return Opened(Stack().BackToSelectedWindow(type, std::move(transition)));
}

bool WindowsManager::Close(const ControllerType& type, bool withOpenPrevious) {
    _onEscape = nullptr;
    return Stack().Close(type, withOpenPrevious);
}

bool WindowsManager::CloseTopmost(bool withOpenPrevious) {
    _onEscape = nullptr;
    // Like Close, this doesn't go through Opened, so the manager raises no OpenWindow event even
    // if the previous window is shown again.
    return Stack().Pop(nullptr, withOpenPrevious) != nullptr;
}

void WindowsManager::CloseAll() {
    _onEscape = nullptr;
    Stack().CloseAll();
}

// An escape action replaces going back entirely. The click doesn't clear it, so it answers further
// clicks until it is replaced or a navigation through the manager drops it.
void WindowsManager::OnBackClick() {
    if (_onEscape) {
        Action escape = _onEscape;  // it may set another
        escape();
    } else {
        Back();
    }
}

// ---- Orientation ----

JexoScreenOrientation WindowsManager::ScreenOrientationNow() {
    return ScreenUtils::IsLandscape() ? JexoScreenOrientation::Landscape : JexoScreenOrientation::Portrait;
}

void WindowsManager::OnResized() {
    JexoScreenOrientation orientation = ScreenOrientationNow();
    // Most resizes end here: going from 1000 by 600 to 1200 by 600 is landscape both times, so
    // nobody is told.
    if (orientation == _orientation) return;
    _orientation = orientation;
    if (!_isInitialized) return;
    // The order matters: the canvas scale comes first, the layout is rebuilt with it, and only
    // then do the listeners hear of the change.
    if (_canvasScalerUtil) _canvasScalerUtil->ApplyReferenceResolution();
    App().GetLayout().RebuildNow(GetNode());  // listeners see final sizes
    OrientationChanged(orientation);
    OrientationChangedStatic()(orientation);
}

// ---- Controllers ----

void WindowsManager::Keep(const ControllerType& type, const std::shared_ptr<IWindowController>& controller) {
    _windowControllers.emplace_back(&type, controller);
}

// Types are compared by address, and each has at most one cached controller, so opening a window
// again reuses its controller and view. A type with a component class is built from a template
// that is controller and view at once; others are created as plain objects and given a view.
// Returns null if neither is possible.
std::shared_ptr<IWindowController> WindowsManager::GetController(const ControllerType& type) {
    for (const auto& [known, controller] : _windowControllers) {
        if (known == &type) return controller;
    }
    if (type.ComponentClass()) return CreateViewController(type);
    if (type.CanCreate()) return CreateController(type);
    LogError("[JexoUI] IWindowController: " + type.Name() + " hasn't public parameterless constructor");
    return nullptr;
}

std::shared_ptr<IWindowController> WindowsManager::CreateViewController(const ControllerType& type) {
    const ClassInfo& wanted = *type.ComponentClass();
    auto found =
        FindTemplate(wanted, [&](const UiSceneSettingsBase& s) { return s.GetViewController(wanted, IsTablet()); });
    if (!found) {
        LogError("[JexoUI] No prefab of type: " + wanted.name);
        return nullptr;
    }
    Node* node = found->Instantiate(GetNode());
    for (const auto& component : node->Components()) {
        if (!component->Type().Class->Is(wanted)) continue;
        std::shared_ptr<IWindowController> controller = std::dynamic_pointer_cast<IWindowController>(component);
        // The component is its own view, so none is passed. It is cached only after Init, so a
        // controller whose Init throws is not handed out later.
        controller->Init(this, nullptr, _localizationProvider.Get());
        Keep(type, controller);
        return controller;
    }
    return nullptr;
}

std::shared_ptr<IWindowController> WindowsManager::CreateController(const ControllerType& type) {
    std::shared_ptr<IWindowController> controller = type.Create();
    const ClassInfo& viewType = controller->ViewType();
    // Reuses a view of this class that is already there for the current orientation, and creates
    // one only if there is none.
    AbstractWindowView* view = FindView(viewType, _orientation);
    if (!view) {
        std::shared_ptr<Template> found = FindViewTemplate(viewType);
        // FindViewTemplate has logged the reason. Nothing is cached, so the next request tries
        // again.
        if (!found) return nullptr;
        view = CreateView(viewType, *found);
    }
    controller->Init(this, view, _localizationProvider.Get());
    Keep(type, controller);
    return controller;
}

void WindowsManager::UnloadController(IWindowController* controller) {
    auto cached = std::find_if(_windowControllers.begin(), _windowControllers.end(),
                               [&](const auto& entry) { return entry.second.get() == controller; });
    // The cache may hold the last reference. Without this one, erasing the entry could destroy the
    // controller before its view type is read and Unload is called.
    std::shared_ptr<IWindowController> keep;
    if (cached != _windowControllers.end()) {
        keep = cached->second;
        // A separate view is recognised by its node and forgotten, so that FindView doesn't give
        // it to a later controller. A controller that is its own view has no entry in that list.
        if (!dynamic_cast<IWindowViewController*>(controller)) {
            Node* node = controller->GetView();
            auto view = std::find_if(_windowViews.begin(), _windowViews.end(), [&](const WindowViewInstance& known) {
                return known.Instance && known.Instance->GetNode() == node;
            });
            if (view != _windowViews.end()) _windowViews.erase(view);
        }
        _windowControllers.erase(cached);
        for (auto& [settings, types] : _viewTypesPerSettings) types.erase(&controller->ViewType());
    }
    // Also reached by a controller that was not in the cache.
    Contain([&] { controller->Unload(); });
}

// ---- Views ----

AbstractWindowView* WindowsManager::FindView(const ClassInfo& type, JexoScreenOrientation orientation) const {
    for (const WindowViewInstance& known : _windowViews) {
        // The class must be exactly the one the view was created for, while one common orientation
        // bit is enough. A view recorded as portrait therefore serves a request that covers both
        // orientations.
        if (known.Type == &type && known.Instance && SharesBit(known.Orientation, orientation)) {
            return known.Instance.Get();
        }
    }
    return nullptr;
}

AbstractWindowView* WindowsManager::CreateView(const ClassInfo& type, const Template& asset) {
    Node* node = asset.Instantiate(GetNode());
    auto* view = node->Get<AbstractWindowView>();
    view->Init();
    // Recorded under the class that was asked for, not the one on the root, and under the screen's
    // current orientation, not the template's. FindView must be asked in the same terms.
    _windowViews.push_back({&type, view, _orientation});
    return view;
}

AbstractWindowView* WindowsManager::GetView(const ClassInfo& type) {
    std::shared_ptr<Template> found = FindViewTemplate(type);
    if (!found) throw std::runtime_error("no view " + type.name);
    const Component* view = FindOnRoot(found.get(), type);
    // FindTemplate has made sure that the root holds this class, so the component isn't null. The
    // class must be a window view, or the cast gives null.
    auto madeFor = dynamic_cast<const AbstractWindowView*>(view)->Orientation();
    AbstractWindowView* known = FindView(type, madeFor);
    return known ? known : CreateView(type, *found);
}

// Asks the settings in order and takes the first template that really has the class on its root;
// one that hasn't is logged, and the search goes on. Both the wanted and the actual class are
// recorded for the settings, so RemoveSceneSettings recognises a controller by either.
std::shared_ptr<Template> WindowsManager::FindTemplate(const ClassInfo& type, const FindCall& find) {
    for (const auto& settings : _settings) {
        std::shared_ptr<Template> found = settings ? find(*settings) : nullptr;
        if (!found) continue;
        const Component* window = FindOnRoot(found.get(), type);
        if (!window) {  // a lazy table knows its templates only by what they should hold
            LogError("[JexoUI] The template " + found->Name() + " has no " + type.name + " on its root");
            continue;
        }
        // A component of a derived class goes by its own.
        _viewTypesPerSettings[settings.get()].insert({&type, window->Type().Class});
        return found;
    }
    return nullptr;
}

std::shared_ptr<Template> WindowsManager::FindViewTemplate(const ClassInfo& type) {
    auto found =
        FindTemplate(type, [&](const UiSceneSettingsBase& s) { return s.GetView(type, IsTablet(), _orientation); });
    if (!found) {
        LogError("[JexoUI] No prefab of type: " + type.name + " for orientation: " + EnumName(_orientation));
    }
    return found;
}

// ---- Templates ----

void WindowsManager::AddUiSceneSettings(const std::shared_ptr<UiSceneSettingsBase>& settings) {
    // Null and repeated settings are ignored. New ones go to the end, so those already listed win
    // when both have a template.
    if (settings && std::find(_settings.begin(), _settings.end(), settings) == _settings.end()) {
        _settings.push_back(settings);
    }
}

void WindowsManager::RemoveSceneSettings(const std::shared_ptr<UiSceneSettingsBase>& settings) {
    auto listed = std::find(_settings.begin(), _settings.end(), settings);
    if (!settings || listed == _settings.end()) return;
    // The argument may refer to the very list element that is erased next, so a copy is used from
    // here on.
    std::shared_ptr<UiSceneSettingsBase> keep = settings;
    _settings.erase(listed);
    // Taken out before the loop, because UnloadController removes classes from the recorded sets
    // as it goes.
    std::set<const ClassInfo*> types = std::move(_viewTypesPerSettings[keep.get()]);
    _viewTypesPerSettings.erase(keep.get());
    // Loops over a copy, since UnloadController erases from the cache. The copy also keeps each
    // controller alive through both calls.
    for (const auto& [type, controller] : std::vector(_windowControllers)) {
        if (!types.contains(&controller->ViewType())) continue;
        // The stack lets go of the controller first, before it is unloaded.
        _stack->Unload(controller.get());
        UnloadController(controller.get());
    }
}

bool WindowsManager::Replace(ReplaceCall replace, const ClassInfo& type, const std::shared_ptr<Template>& by,
                             bool isTablet) {
    bool replaced = false;
    // Goes through all settings without stopping at a success, so that no later one still offers
    // the old template. Only templates change; windows that already exist stay as they are.
    for (const auto& settings : _settings) {
        if (settings && (settings.get()->*replace)(type, by, isTablet)) replaced = true;
    }
    return replaced;
}

// ---- End ----

void WindowsManager::Unload() {
    if (!_isInitialized) return;
    std::set<const ClassInfo*> viewTypes;
    // Collected now, because the cache is emptied before the views are chosen.
    for (const auto& [type, controller] : _windowControllers) viewTypes.insert(&controller->ViewType());
    _stack->Unload();
    // The cache is emptied before the first call, so code that reaches back into the manager
    // during an Unload finds no controller that is on its way out.
    for (const auto& [type, controller] : std::exchange(_windowControllers, {})) {
        Contain([&] { controller->Unload(); });
    }
    // The views for the other way of holding the screen, too.
    std::vector<WindowViewInstance> views = _windowViews;
    // The list is cleared of these views before they are unloaded from the copy. Views of other
    // classes stay.
    std::erase_if(_windowViews, [&](const WindowViewInstance& view) { return viewTypes.contains(view.Type); });
    for (const WindowViewInstance& view : views) {
        // The instance may already be gone, for example because its controller took it along
        // above.
        if (viewTypes.contains(view.Type) && view.Instance) view.Instance->Unload();
    }
    // The settings, the stack and the initialised state remain, so windows can be opened again,
    // and a repeated call finds little left to do.
    _viewTypesPerSettings.clear();
}

void WindowsManager::OnDestroyed() {
    // The listener isn't owned by the manager and may outlive it, so the callback is taken back.
    if (_backButtonListener) _backButtonListener->BackClick = nullptr;
}

}  // namespace vellicor::ui
