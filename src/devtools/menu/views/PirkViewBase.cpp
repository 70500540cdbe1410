/*
 * Carries a view through its life: Initialize once, then Show and Hide in turn, and Unload at the
 * end. While the view is shown, a routine updates the banner value and calls OnRefresh at a fixed
 * interval. The banner value exists only between Show and Hide, and the overridable hooks run at
 * fixed points of these steps.
 */
#include "devtools/menu/views/PirkViewBase.h"

#include "devtools/menu/views/PirkView.h"
#include "engine/drawing/CanvasGroup.h"

namespace vellicor::devtools {

void PirkViewBase::Initialize(PirkView* host, Action dataChanged) {
    if (_host) return;
    // Set before OnInitialize, whose overrides use Host() and Data(); it also marks the view as
    // initialized, so a second call does nothing.
    _host = host;
    _dataChanged = std::move(dataChanged);
    OnInitialize();
}

void PirkViewBase::Show() {
    if (std::exchange(_isShown, true)) return;
    GetNode()->SetActive(true);
    _hasBanner = std::make_shared<PirkExternalValue<bool>>(PirkMessages::IsHasBanner, false);
    _hasBanner->OnChangedCallback([this](const bool& hasBanner, bool) { ApplyBannerSpace(hasBanner); });
    RefreshBannerSpace();
    OnShow();
    // OnShow may open another view, which hides this one; the routine must not start then, since
    // _hasBanner is already gone.
    if (_isShown) _refreshing = StartRoutine(RefreshRegularly());
}

void PirkViewBase::Hide() {
    if (!std::exchange(_isShown, false)) return;
    // Stopped before _hasBanner is reset, because the routine uses it without a test.
    _refreshing.Stop();
    _hasBanner.reset();
    GetNode()->SetActive(false);
    OnHide();
}

// Does not hide the view; PirkView calls Hide before it.
void PirkViewBase::Unload() {
    OnUnload();
    _dataChanged = nullptr;
    GetNode()->Destroy();
}

void PirkViewBase::OpenMainView() {
    PirkController::OpenFullView();
}

void PirkViewBase::OpenTinyView() {
    PirkController::OpenMinimalView();
}

void PirkViewBase::OpenSmallView() {
    PirkController::OpenCompactView();
}

PirkView& PirkViewBase::Host() const {
    return *_host;
}

ViewData& PirkViewBase::Data() const {
    return _host->Data();
}

void PirkViewBase::SetAlpha(float alpha, float minAlpha) {
    Get<CanvasGroup>()->SetAlpha(std::clamp(alpha, minAlpha, 1.0f));
}

void PirkViewBase::RefreshBannerSpace() {
    if (!_hasBanner) return;
    _hasBanner->ResetGetterDataCache();
    ApplyBannerSpace(_hasBanner->GetValue());
}

bool PirkViewBase::TryConsumeItemsRevision() {
    const int revision = Host().Items().Revision();
    // Stores the new revision and compares it with the old one, so several changes between two
    // calls count as one: from 3 to 5 gives true once, then false.
    return std::exchange(_itemsRevision, revision) != revision;
}

Routine PirkViewBase::RefreshRegularly() {
    while (true) {
        _hasBanner->Update();
        OnRefresh();
        co_await WaitReal(UpdateInterval);
    }
}

void PirkViewBase::ApplyBannerSpace(bool hasBanner) {
    Rectangle* rectangle = Rt();
    if (!rectangle) return;
    // Depending on the setting, either the reported banner or the tester's own switch decides; the
    // gap is then BannerHeight at the bottom.
    const bool isWanted = Data().BannerSpaceWrappersControl ? hasBanner : Data().AddBannerSpace;
    rectangle->Stretch();
    rectangle->SetOffsetMin({0, isWanted ? static_cast<float>(Data().BannerHeight) : 0});
}

}  // namespace vellicor::devtools
