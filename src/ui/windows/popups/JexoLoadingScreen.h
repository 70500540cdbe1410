#pragma once

#include "engine/ui/Button.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::ui {

// All callbacks may be empty.
struct JexoLoadingScreenData {
    Action OnBackButtonClick = {};  // the button or the back key
    Action OnClose = {};            // at every hide
    Action OnShow = {};
    Action OnSubscribe = {}, OnUnsubscribe = {};
    std::string ScreenId = "jexo_loading_screen";
    bool OverrideSorting = false;  // without it the screen keeps the order that it had
    int SortingOrder = 0;
    bool NeedBackInvokeOnBackButtonClick = true;  // else the caller decides whether a back press closes the screen
};

class JexoLoadingScreenView : public AbstractWindowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoLoadingScreenView, AbstractWindowView>();
        fields("backButton", &JexoLoadingScreenView::_backButton);
    }

    void OnSubscribe(Action onBackButtonPressed) { _backButton->Clicked.AddCall(this, std::move(onBackButtonPressed)); }

protected:
    void OnUnsubscribe() override { _backButton->Clicked.RemoveAll(this); }

private:
    Ref<Button> _backButton;
};

// Covers the screen while a module fetches what it will show next, and tells that module of each step of its life.
class JexoLoadingScreenController : public AbstractWindowController<JexoLoadingScreenView>,
                                    public IOpen<JexoLoadingScreenData> {
public:
    std::string ScreenId() const override { return _data.ScreenId; }
    void Open(JexoLoadingScreenData data) override;

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;

private:
    void OnBackButtonPressed();

    JexoLoadingScreenData _data;
};

}  // namespace vellicor::ui
