/*
 * Joins the window framework to the awards content. Open stores the caller's data, which is read
 * later: the button type when the screen is shown, and the transition when it closes. The screen
 * itself keeps no award data; that is left to AwardsWindowContent and the manager.
 */
#pragma once

#include "liveops/awards/ui/AwardsWindowContent.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::awards {

// Both members have defaults, so a caller may pass an empty value and get a done button and the
// standard transition.
struct AwardsScreenData {
    bool IsBackButtonType = false;                         // else the header has a done button
    ui::IWindowsManager::Transition CloseTransition = {};  // by default the screen slides down
};

class AwardsHeaderPanel : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsHeaderPanel, Component>();
        fields("backButton", &AwardsHeaderPanel::_backButton);
        fields("doneButton", &AwardsHeaderPanel::_doneButton);
    }

    // Exactly one of the two buttons is active afterwards, whatever the template had.
    void Setup(bool useBackButton) {
        _backButton->SetActive(useBackButton);
        _doneButton->SetActive(!useBackButton);
    }

private:
    Ref<Node> _backButton, _doneButton;
};

// The awards as a window of their own.
class AwardsScreenVc : public ui::AbstractWindowViewController, public ui::IOpen<AwardsScreenData> {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsScreenVc, AbstractWindowViewController>();
        fields("headerPanel", &AwardsScreenVc::_headerPanel);
        fields("awardsWindowContent", &AwardsScreenVc::_awardsWindowContent);
    }

    std::string ScreenId() const override { return "awards_screen"; }
    // Has to come before ShowLogic, which sets up the header from this data and does not look at
    // it again.
    void Open(AwardsScreenData data) override { _data = std::move(data); }

private:
    void OnInit() override;
    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;
    void OnUnload() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnDoneClick();

    Ref<AwardsHeaderPanel> _headerPanel;
    Ref<AwardsWindowContent> _awardsWindowContent;

    // The awards' own manager, set in OnInit; the inherited _manager handles windows.
    Ref<AwardsManager> _awardManager;
    AwardsScreenData _data;
};

}  // namespace vellicor::awards
