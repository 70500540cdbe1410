#include "screens/main/tooltips/TooltipsController.h"

namespace vellicor::screens {

void TooltipRoot::Show(const TooltipShowSettings& settings, Action onClosed) {
    _fullScreenButton->SetShown(true);
    _onClosed = std::move(onClosed);
    for (const TooltipSettings& entry : settings.TooltipsSettings) {
        if (!entry.Parent) continue;
        _tooltips.push_back(_tooltipTemplate->Instantiate<TooltipView>(entry.Parent->GetNode()));
        _tooltips.back()->Show(entry, WhileAlive(this, &TooltipRoot::OnShow), WhileAlive(this, &TooltipRoot::Hide));
    }
    CloseIfEmpty();  // or it would block the screen for good
}

// A tap counts only once a tooltip has arrived, so that a double tap does not end it unread.
void TooltipRoot::OnShow() {
    if (_fullScreenButton->Clicked().Empty()) _fullScreenButton->Clicked().Add(this, &TooltipRoot::Hide);
}

void TooltipRoot::Hide() {
    _fullScreenButton->Clicked().Clear();
    std::erase(_tooltips, nullptr);
    for (const Ref<TooltipView>& tooltip : _tooltips) tooltip->Hide(WhileAlive(this, [this, tooltip] { OnHide(tooltip); }));
    CloseIfEmpty();
}

void TooltipRoot::OnHide(const Ref<TooltipView>& tooltip) {
    tooltip->GetNode()->Destroy();
    std::erase(_tooltips, nullptr);
    CloseIfEmpty();
}

// A tooltip goes with its place, and then nothing else would close the layer.
void TooltipRoot::OnUpdate() {
    if (std::erase(_tooltips, nullptr) > 0) CloseIfEmpty();
}

void TooltipRoot::CloseIfEmpty() {
    if (!_tooltips.empty()) return;
    _fullScreenButton->SetShown(false);
    GetNode()->Destroy();
    Call(std::exchange(_onClosed, {}));
}

void TooltipsController::Show(const TooltipShowSettings& settings, Action onClose) {
    _currentRoot = _rootTemplate->Instantiate<TooltipRoot>(settings.SafeArea->GetNode()->Parent());
    _currentRoot->Show(settings, std::move(onClose));
}

void TooltipsController::Hide() {
    if (_currentRoot) _currentRoot->Hide();
}

}  // namespace vellicor::screens
