#pragma once

#include "app/common/Constants.h"
#include "app/loading/LoadingTextView.h"
#include "app/loading/LoadingWindow.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/ui/Button.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/core/BrokenWindow.h"

namespace vellicor::app {

// The loading window itself; everybody else reaches it through LoadingWindow.
class LoadingWindowViewController : public ui::AbstractWindowViewController,
                                    public ui::IOpen<LoadingWindowSettings>,
                                    public ui::IOwesAnswer {
public:
    static void Describe(auto& fields) {
        fields.template Class<LoadingWindowViewController, AbstractWindowViewController>();
        fields("buttonBack", &LoadingWindowViewController::_buttonBack);
        fields("canvasGroup", &LoadingWindowViewController::_canvasGroup);
        fields("loadingTextView", &LoadingWindowViewController::_loadingTextView);
        fields("loadingText", &LoadingWindowViewController::_loadingText);
        fields("signs", &LoadingWindowViewController::_signs);
        fields("scene", &LoadingWindowViewController::_scene);
    }

    std::string ScreenId() const override { return Constants::Windows::Loading; }
    void Open(LoadingWindowSettings settings) override;
    void AnswerAsClosed() override { TellReady(); }  // what waits for the window goes on without it
    void ApplySettings(LoadingWindowSettings settings);  // while it is open
    void PlayTextAnimation(const std::string& title, const std::string& description, Action onComplete);
    void Back();
    void Fade(float fromAlpha, float toAlpha, float duration, Action endCallback);

protected:
    void ShowLogic(Action onComplete) override;
    void AfterHide() override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;

private:
    void Take(LoadingWindowSettings settings);
    void GetReady();
    void TellReady();
    void ShowSigns();

    Ref<Button> _buttonBack;
    Ref<CanvasGroup> _canvasGroup;
    Ref<LoadingTextView> _loadingTextView;  // may be null
    Ref<Node> _loadingText;                 // shown while there are no texts
    Ref<CanvasGroup> _signs;                // say that it takes a while
    Ref<CanvasGroup> _scene;                // the part of it that the splash doesn't have
    bool _wasShown = false;
    LoadingWindowSettings _settings;
    std::shared_ptr<Sequence> _fadeSequence;
};

}  // namespace vellicor::app
