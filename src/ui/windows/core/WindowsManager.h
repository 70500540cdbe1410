#pragma once

#include <map>
#include <set>
#include <vector>

#include "core/screen/ScreenUtils.h"
#include "ui/windows/core/INavigationStack.h"
#include "ui/windows/core/UiSceneSettingsBase.h"

namespace vellicor::engine {
class Canvas;
}  // namespace vellicor::engine

namespace vellicor::ui {

class CanvasScalerUtil;
class IBackButtonListener;

// Manages the windows of the canvas on its node. Each scene has one manager, and the loading window has its own. It
// keeps one controller of each class, created on first use, and the views that it created from templates.
class WindowsManager : public Component,
                       public IWindowsManager,
                       public IDeviceTypeProvider,
                       public IControllersFactory {
public:
    using SettingsList = std::vector<std::shared_ptr<UiSceneSettingsBase>>;

    static void Describe(auto& fields) {
        fields.template Class<WindowsManager, Component>();
        fields("settings", &WindowsManager::_settings);
    }

    // ---- Events of all managers ----
    static Event<IWindowController*, IWindowsManager*>& OpenWindowStatic();
    static Event<IWindowController*, IWindowsManager*>& WindowClosedStatic();
    static Event<JexoScreenOrientation>& OrientationChangedStatic();

    // ---- Initialisation. A second call unloads everything first; omitted arguments get defaults. ----
    void Initialize(ILocalizationListener* localization);
    void Initialize(std::shared_ptr<UiSceneSettingsBase> settings, ILocalizationListener* localization);
    void Initialize(SettingsList settings, ILocalizationListener* localization);
    void Initialize(SettingsList settings, std::shared_ptr<IDeviceTypeProvider> deviceTypeProvider,
                    ILocalizationListener* localization, std::shared_ptr<INavigationStack> stack = nullptr);
    void Initialize(SettingsList settings, std::shared_ptr<IDeviceTypeProvider> deviceTypeProvider,
                    ILocalizationListener* localization, std::shared_ptr<INavigationStack> stack,
                    CanvasScalerUtil* canvasScalerUtil, IBackButtonListener* backButtonListener);
    bool IsInitialized() const { return _isInitialized; }

    Canvas* GetCanvas();
    bool IsTablet() override { return _deviceTypeProvider->IsTablet(); }
    bool IsTopPopup() const { return _stack && _stack->IsTopPopup(); }

    // ---- Windows ----
    using IWindowsManager::Back;
    using IWindowsManager::BackToSelectWindow;
    using IWindowsManager::Close;
    using IWindowsManager::GetView;
    using IWindowsManager::IsOpened;
    using IWindowsManager::Open;

    JexoScreenOrientation Orientation() const override { return _orientation; }
    const Action& OnEscape() const override { return _onEscape; }
    void SetOnEscape(Action action) override { _onEscape = std::move(action); }
    bool IsOpened(const ControllerType& type) const override { return _stack && _stack->IsOpened(type); }
    bool IsOpened(const IWindowController* controller) const override { return _stack && _stack->IsOpened(controller); }
    IWindowController* GetTop() const override { return _stack ? _stack->GetTop() : nullptr; }
    IWindowController* Open(const ControllerType& type, OpenCall value, Transition transition, bool isPopup) override;
    IWindowController* Back(Transition transition = nullptr) override;
    IWindowController* Back(int count, Transition transition = nullptr) override;
    IWindowController* BackToSelectWindow(const ControllerType& type, Transition transition) override;
    bool Close(const ControllerType& type, bool withOpenPrevious) override;
    bool CloseTopmost(bool withOpenPrevious) override;
    void CloseAll();

    // ---- Controllers and views ----
    template <class T>
    T* GetController() {
        return dynamic_cast<T*>(GetController(ControllerType::Of<T>()).get());
    }
    std::shared_ptr<IWindowController> GetController(const ControllerType& type) override;
    void UnloadController(IWindowController* controller) override;
    AbstractWindowView* GetView(const ClassInfo& type) override;

    // ---- Templates; those listed first win ----
    void AddUiSceneSettings(const std::shared_ptr<UiSceneSettingsBase>& settings) override;
    void RemoveSceneSettings(const std::shared_ptr<UiSceneSettingsBase>& settings) override;
    // Replaces the template in every asset that has one of class T. Returns false if no asset has one.
    template <class T>
    bool ReplaceTemplate(const std::shared_ptr<Template>& by, bool isTablet) {
        return Replace(&UiSceneSettingsBase::ReplaceTemplate, ClassOf<T>(), by, isTablet);
    }
    template <class T>
    bool ReplaceView(const std::shared_ptr<Template>& by, bool isTablet) {
        return Replace(&UiSceneSettingsBase::ReplaceView, ClassOf<T>(), by, isTablet);
    }
    template <class T>
    bool ReplaceViewController(const std::shared_ptr<Template>& by, bool isTablet) {
        return Replace(&UiSceneSettingsBase::ReplaceViewController, ClassOf<T>(), by, isTablet);
    }

    void Unload() override;

    void OnResized() override;
    void OnDestroyed() override;

private:
    struct WindowViewInstance {
        const ClassInfo* Type;  // that was asked for
        Ref<AbstractWindowView> Instance;
        JexoScreenOrientation Orientation;  // of the screen, when it was made
    };
    using ReplaceCall = bool (UiSceneSettingsBase::*)(const ClassInfo&, const std::shared_ptr<Template>&, bool);
    using FindCall = std::function<std::shared_ptr<Template>(const UiSceneSettingsBase&)>;

    bool Replace(ReplaceCall replace, const ClassInfo& type, const std::shared_ptr<Template>& by, bool isTablet);
    std::shared_ptr<Template> FindTemplate(const ClassInfo& type, const FindCall& find);
    std::shared_ptr<Template> FindViewTemplate(const ClassInfo& type);
    AbstractWindowView* CreateView(const ClassInfo& type, const Template& view);
    AbstractWindowView* FindView(const ClassInfo& type, JexoScreenOrientation orientation) const;
    std::shared_ptr<IWindowController> CreateViewController(const ControllerType& type);
    std::shared_ptr<IWindowController> CreateController(const ControllerType& type);
    void Keep(const ControllerType& type, const std::shared_ptr<IWindowController>& controller);

    INavigationStack& Stack() const;
    IWindowController* Opened(IWindowController* controller);
    void OnWindowClosed(IWindowController* controller);
    void OnBackClick();
    static JexoScreenOrientation ScreenOrientationNow();

    SettingsList _settings;
    Ref<Canvas> _canvas;
    std::vector<std::pair<const ControllerType*, std::shared_ptr<IWindowController>>> _windowControllers;
    std::map<const UiSceneSettingsBase*, std::set<const ClassInfo*>> _viewTypesPerSettings;  // taken from each
    std::vector<WindowViewInstance> _windowViews;
    Ref<CanvasScalerUtil> _canvasScalerUtil;
    std::shared_ptr<INavigationStack> _stack;
    std::shared_ptr<IDeviceTypeProvider> _deviceTypeProvider;
    Ref<ILocalizationListener> _localizationProvider;
    Ref<IBackButtonListener> _backButtonListener;
    Action _onEscape;
    bool _isInitialized = false;
    JexoScreenOrientation _orientation = JexoScreenOrientation::Portrait;
};

}  // namespace vellicor::ui
