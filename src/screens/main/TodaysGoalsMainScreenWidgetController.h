#pragma once

#include "liveops/goals/ui/TodaysGoalsWidgetController.h"
#include "screens/main/MainWindowServices.h"
#include "ui/banners/ClientBannersController.h"

namespace vellicor::screens {

// Keeps the widget of today's goals below the gallery's banners. It stands on the node that holds them both.
class TodaysGoalsMainScreenWidgetController : public Component, public ITodaysGoalsMainScreenWidget {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsMainScreenWidgetController, Component>();
        fields("tdgWidget", &TodaysGoalsMainScreenWidgetController::_tdgWidget);
        fields("clientBannersController", &TodaysGoalsMainScreenWidgetController::_clientBannersController);
    }

    void Init() override;  // starts the module if nobody has yet
    void Show() override;
    void Hide() override;
    void ShowWidget() { _tdgWidget->Show(); }
    void HideWidget() { _tdgWidget->Hide(); }
    void Subscribe() override { _tdgWidget->Subscribe(); }
    void Unsubscribe() override;
    void OnOrientationChanged() override { _tdgWidget->OnOrientationChanged(); }
    void UpdateLayout() override;

private:
    void StopRelaying();

    Ref<goals::TodaysGoalsWidgetController> _tdgWidget;
    Ref<ui::banners::ClientBannersController> _clientBannersController;
};

}  // namespace vellicor::screens
