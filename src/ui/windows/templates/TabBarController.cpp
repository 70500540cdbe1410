/*
 * Builds a row of tabs from the templates for phones or tablets, spreads them over the bar and
 * marks the active one. SetButtons fills the row that layout, marking and input share; while it is
 * empty, the layout does nothing. A click goes from the tab to OnButtonClick, which moves the mark
 * and then calls what Subscribe was given. The layout runs again on a new size and, while
 * subscribed, on a new language.
 */
#include "ui/windows/templates/TabBarController.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "core/screen/ScreenUtils.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::ui {

void TabBarController::SetButtons(const std::vector<TabBarButtonType>& buttons, TabBarButtonType activeButton) {
    std::string missing;
    if (buttons.size() != _buttons.size()) {
        // The bar leaves the language event and joins again after the new tabs are made, so that
        // it stays behind their labels there.
        if (_isSubscribed) StopListening();
        missing = CreateButtons(buttons);
        if (_isSubscribed) Listen();
        UpdateLayout();
    }
    SetActiveButton(activeButton);
    // The others work.
    if (!missing.empty()) throw std::invalid_argument("The tab bar has no button" + missing);
}

std::string TabBarController::CreateButtons(const std::vector<TabBarButtonType>& buttons) {
    std::string missing;
    for (const Ref<TabBarButton>& old : std::exchange(_buttons, {})) old->GetNode()->Destroy();
    const auto& templates = ScreenUtils::IsTablet() ? _buttonsTemplatesTablet : _buttonsTemplatesPhone;
    for (TabBarButtonType type : buttons) {
        auto found = std::ranges::find(templates, type, [](const auto& button) { return button->ButtonType; });
        if (found == templates.end()) {
            missing += " " + EnumName(type);
            continue;
        }
        auto* button = (*found)->GetNode()->Copy(_buttonsParent->GetNode())->Get<TabBarButton>();
        button->Initialize();
        _buttons.push_back(button);
    }
    return missing;
}

void TabBarController::SetActiveButton(TabBarButtonType type) {
    for (const Ref<TabBarButton>& button : _buttons) {
        button->SetState(button->ButtonType == type);
        if (button->State()) _actualButton = button;
    }
}

// ---- Input ----

void TabBarController::Subscribe(std::function<void(TabBarButtonType)> onClick, Action onPlaySound) {
    // A second call while subscribed is ignored together with its callbacks; new ones need an
    // Unsubscribe first.
    if (std::exchange(_isSubscribed, true)) return;
    _onClick = std::move(onClick);
    _onPlaySound = std::move(onPlaySound);
    Listen();
}

void TabBarController::Unsubscribe() {
    if (!std::exchange(_isSubscribed, false)) return;
    _onClick = {};
    _onPlaySound = {};
    StopListening();
}

// The labels subscribed to the language before the bar does, so they have their new texts when it measures them.
void TabBarController::Listen() {
    for (const auto& button : _buttons) button->OnSubscribe(WhileAlive(this, &TabBarController::OnButtonClick));
    if (auto* localization = presentation::LocalizationControllerBase::Instance()) {
        localization->OnLanguageChange.Add(this, &TabBarController::UpdateLayout);
    }
}

void TabBarController::StopListening() {
    for (const auto& button : _buttons) button->OnUnsubscribe();
    if (auto* localization = presentation::LocalizationControllerBase::Instance()) {
        localization->OnLanguageChange.RemoveAll(this);
    }
}

void TabBarController::OnButtonClick(TabBarButtonType type) {
    // Compared before SetActiveButton moves the mark. A click on the active tab is silent but
    // still reported.
    bool isAnotherTab = !_actualButton || _actualButton->ButtonType != type;
    if (isAnotherTab && _onPlaySound) _onPlaySound();
    SetActiveButton(type);
    // A copy, since the screen usually leaves, and unsubscribes, inside the call.
    if (auto onClick = _onClick) onClick(type);
}

// ---- Layout ----

void TabBarController::Show() {
    _contentParent->SetHeight(GetPreferredHeight());
    _contentParent->GetNode()->SetActive(true);
    UpdateLayout();
}

void TabBarController::Hide() {
    _contentParent->GetNode()->SetActive(false);
}

float TabBarController::GetPreferredHeight() const {
    return ScreenUtils::IsTablet() ? _heightTablets : _heightPhones;
}

void TabBarController::UpdateLayout() {
    constexpr float LeastWidth = 0.01f;
    // Before the bar has a width there is nothing to divide; OnResized brings the layout later.
    if (_buttons.empty() || _buttonsParent->Size().x < LeastWidth) return;
    bool isTablet = ScreenUtils::IsTablet();
    float room = _buttonsParent->Size().x, count = static_cast<float>(_buttons.size());
    // Phones share the full width; tablets stop at the maximum and centre the row. A room of 1000
    // with four tabs and a maximum of 200 gives tabs of 200 at 100, 300, 500 and 700.
    float width = isTablet ? std::min(room / count, _tabletMaxButtonWidth) : room / count;
    float x = (room - width * count) / 2;
    for (const Ref<TabBarButton>& button : _buttons) {
        button->Place(x, width);
        if (isTablet) button->UpdateLayoutForTablet();
        x += width;
    }
    // Comes after Place, as the size that fits depends on the width of the tab.
    if (!isTablet) SelectMinimumFontSize();
}

// All labels get the size that the tightest one needs.
void TabBarController::SelectMinimumFontSize() {
    float size = std::numeric_limits<float>::max();
    for (const Ref<TabBarButton>& button : _buttons) {
        // An earlier run left a fixed size, so fitting is switched on again before the size is
        // read; otherwise labels could not grow back. Fitted sizes of 14, 11 and 13 make all three
        // 11.
        button->Text->SetAutoSize(true);
        size = std::min(size, button->Text->FontSize());
    }
    for (const Ref<TabBarButton>& button : _buttons) {
        button->Text->SetAutoSize(false);
        button->Text->SetFontSize(size);
    }
}

}  // namespace vellicor::ui
