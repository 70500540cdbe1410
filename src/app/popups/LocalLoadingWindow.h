#pragma once

#include <optional>

#include "ui/controls/InAppOfferLoading.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::app {

struct LocalLoadingWindowSettings {
    Action OnShown;                       // once the window is fully shown
    Action OnComplete;                    // once it has finished closing
    std::optional<float> CloseAfterTime;  // real seconds after it was shown
};

class LocalLoadingWindowView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        fields.template Class<LocalLoadingWindowView, AbstractWindowView>();
        fields("loader", &LocalLoadingWindowView::_loader);
    }

    void Initialize() { _loader->Initialize(); }
    void CancelShow();  // stops the fade where it is; the window then counts as shown
    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

protected:
    void OnUnsubscribe() override {}

private:
    Ref<ui::InAppOfferLoading> _loader;
    Action _onShown;
};

// A spinner over the current screen, which a flow opens as a popup while it waits for an answer.
class LocalLoadingWindowController : public ui::AbstractWindowController<LocalLoadingWindowView>,
                                     public ui::IOpen<LocalLoadingWindowSettings> {
public:
    std::string ScreenId() const override { return "local_loading_window"; }
    void Open(LocalLoadingWindowSettings settings) override { _settings = std::move(settings); }
    // The opener closes it with this call, because the windows manager ignores requests while a window is appearing.
    void Close();

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void AfterShow() override;
    void OnSubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;

private:
    LocalLoadingWindowSettings _settings;
    Tween::Pointer _closeTimer;
    bool _isClosing = false;
};

}  // namespace vellicor::app
