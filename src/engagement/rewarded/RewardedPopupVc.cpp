/*
 * Runs one popup for the manager's current request and reports its end back to that manager. Open
 * takes the settings and the request, ShowLogic builds the content, buttons, height and mask,
 * OnSubscribe connects the input, and HideLogic or OnUnload lets go of the request. A click on the
 * ad button goes to the manager, whose states come back through OnAdCallback and either close the
 * popup or unlock its buttons for another try. _rewarded is null if Open turned the request down,
 * and again after LeaveRequest, so code that can run at those times has to check it before it
 * calls Item.
 */
#include "engagement/rewarded/RewardedPopupVc.h"

#include "engine/Log.h"
#include "engine/drawing/Canvas.h"

namespace vellicor::engagement {

using platform::AdState;

namespace {

constexpr int FramesUntilLaidOut = 3;

void LogPopupStep(const std::string& step) {
    LogInfo("[Rewarded][Popup] " + step);
}

template <class T>
T* InstantiateStretched(const Template& source, const Ref<Node>& parent) {
    T* made = source.Instantiate<T>(&*parent);
    made->GetRectangle()->Stretch();
    return made;
}

}  // namespace

void RewardedPopupVc::Open(RewardedPopupVcSettings settings) {
    _settings = std::move(settings);
    // A full window that covers the popup ends its request, but the navigation brings the popup back afterwards.
    _isClosing = !_settings.Manager || !_settings.Manager->IsOpening(_settings.Opening);
    // Returning here leaves _rewarded and _content null. ShowLogic then builds nothing,
    // OnSubscribe closes the popup and OnUnsubscribe has nothing to undo.
    if (_isClosing) return;
    _rewarded = _settings.Manager;
    _isNoAd = _rewarded->Reason() == OpenReason::no_ads;
    // Opening for lack of adverts already counts as one try. With FreeAfter at 3, such a popup
    // completes on the second call of OnTryUsed, and an ordinary one on the third.
    _triesUsed = _isNoAd ? 1 : 0;
    _forceAttempt = _rewarded->NeedForceAttempt();
    _animation->SetIsBottom(Item().IsBottomPopup);
    _rewarded->OnAborted.Add(this, &RewardedPopupVc::OnAborted);
    _rewarded->SendAnalyticsPopupOpen();
}

// ---- Building ----

void RewardedPopupVc::ShowLogic(Action onComplete) {
    if (!_rewarded) return Call(onComplete);
    AbstractWindowViewController::ShowLogic({});  // first, so that the buttons can wait and the texts have fonts
    ConfigureUi();
    Call(onComplete);
    _rewarded->InvokePopupShown();
}

void RewardedPopupVc::ConfigureUi() {
    const bool isBottom = Item().IsBottomPopup;
    _configurator->ConfigureWidth(isBottom);
    _maskRoutine = StartRoutine(ConfigureBackground());
    if (auto* canvas = Get<Canvas>(); canvas && _settings.OverrideSorting) {
        canvas->SetOverrideSorting(true);
        canvas->SetSortingOrder(_settings.SortingOrder);
    }
    ConfigureContent();
    ConfigureButtons();
    std::optional<float> titleHeight;
    _title->GetNode()->SetActive(_settings.IsTitleEnabled);
    if (_settings.IsTitleEnabled) {
        ShowRewardedText(*_title, _isNoAd ? RewardedLocalizationKeys::NoAdsTitle : Item().TitleKey);
        titleHeight = _title->PreferredHeight();
    }
    // The height comes last, because it depends on the finished content, on whether there is a
    // special button, and on the title's height, which stays unset while the title is off.
    _configurator->ConfigureHeight(*_content->GetRectangle(), _content->GetHeight(), static_cast<bool>(_specialButton),
                                   titleHeight, isBottom);
}

void RewardedPopupVc::ConfigureContent() {
    const RewardedItem& item = Item();
    std::shared_ptr<Template> source = _compositeContent;
    std::shared_ptr<Object> data;
    // A lack of adverts outranks dynamic content, which outranks custom content. An item that asks
    // for custom content but has no template gets the composite one.
    if (_isNoAd) {
        source = _noAdsContent;
    } else if (item.IsDynamicContent) {
        source = _rewarded->ContentData()->Template;
        data = _rewarded->ContentData()->Data;
    } else if (item.IsCustomContent && item.CustomContent) {
        source = item.CustomContent;
    }
    _content = InstantiateStretched<RewardedPopupContentBase>(*source, _contentParent);
    // Only the composite template is put together from parts. A graphic popup gets the sprite, and
    // the text too if WithDescription is set. Any other gets the text if WithDescription or a
    // description key is set, and otherwise neither part.
    if (source == _compositeContent) {
        if (item.IsGraphicPopup) _spritePart->Instantiate(_content->GetNode());
        if (item.WithDescription || (!item.IsGraphicPopup && !item.DescriptionLocalizationKey.empty())) {
            _textPart->Instantiate(_content->GetNode());
        }
    }
    _content->Setup(_rewarded.Get(), data);
}

void RewardedPopupVc::ConfigureButtons() {
    const RewardedItem& item = Item();
    // The custom template needs both the item's flag and a template that isn't null; otherwise the
    // standard one is used.
    auto choose = [](bool isCustom, const auto& custom, const auto& standard) -> const Template& {
        return isCustom && custom ? *custom : *standard;
    };
    _adButton = InstantiateStretched<RewardedAdButtonBase>(
        choose(item.IsCustomAdButton, item.CustomOkAdButton, _adButtonTemplate), _adButtonParent);
    _adButton->Show(_isNoAd, _forceAttempt, _rewarded.Get());

    _bottomCancelButton->GetNode()->SetActive(item.IsBottomPopup);
    _cancelButton = item.IsBottomPopup
                        ? _bottomCancelButton.Get()
                        : InstantiateStretched<RewardedCancelButton>(
                              choose(item.IsCustomCancelButton, item.CustomCancelButton, _cancelButtonTemplate),
                              _cancelButtonParent);
    _cancelButton->Show(_isNoAd, _rewarded.Get(), item.IsBottomPopup);

    for (const Ref<Node>& node : _specialOnly) node->SetActive(item.SpecialButton != nullptr);
    if (!item.SpecialButton) return;
    _specialButton = InstantiateStretched<RewardedSpecialButtonBase>(*item.SpecialButton, _specialButtonParent);
    _specialButton->RewardedAccepted.Add(this, &RewardedPopupVc::OnRewardedAcceptedBySpecial);
    _specialButton->RequestFromButton.Add(this, &RewardedPopupVc::OnRequestFromButton);
    _specialButton->Show(_isNoAd, _rewarded.Get());
}

// The first pass masks at once. The second follows three frames later, because the target may have
// moved while the layout settled.
Routine RewardedPopupVc::ConfigureBackground() {
    ApplyMask();
    for (int frame = 0; frame < FramesUntilLaidOut; ++frame) co_await NextFrame();
    ApplyMask();
}

void RewardedPopupVc::ApplyMask() {
    // _rewarded is tested first, since Item would dereference null if the waiting routine resumed
    // after LeaveRequest.
    const bool hasHole = _rewarded && Item().IsBottomPopup && _settings.MaskTargetGetter;
    _mask->UpdateBackground(hasHole ? _settings.MaskTargetGetter() : nullptr);
}

void RewardedPopupVc::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowViewController::OnOrientationChanged(orientation);
    // A routine that is still waiting would otherwise go on beside the new one.
    _maskRoutine.Stop();
    if (IsActive()) _maskRoutine = StartRoutine(ConfigureBackground());
}

// ---- Input ----

void RewardedPopupVc::OnSubscribe() {
    if (_isClosing) return Close();
    _manager->SetOnEscape(_settings.BackAction);
    _adButton->Subscribe(WhileAlive(this, &RewardedPopupVc::OnAdClicked),
                         WhileAlive(this, &RewardedPopupVc::OnTryUsed));
    _cancelButton->Subscribe(WhileAlive(this, &RewardedPopupVc::OnCancelClick), _settings.ClickCrossAction);
    if (_specialButton) _specialButton->OnSubscribe();
    if (Item().CloseByBackgroundClick) _backgroundButton->Clicked.Add(this, &RewardedPopupVc::OnCancelClick);
    _content->OnSubscribe();
    // This comes last, so that the click finds its handlers and the other buttons ready.
    if (_isNoAd && _forceAttempt) _adButton->AutomaticClick();
}

void RewardedPopupVc::OnUnsubscribe() {
    if (!_content) return;
    _adButton->Unsubscribe();
    _cancelButton->Unsubscribe();
    if (_specialButton) _specialButton->OnUnsubscribe();
    _backgroundButton->Clicked.RemoveAll(this);
    _content->OnUnsubscribe();
}

void RewardedPopupVc::LockOtherButtons(bool isLocked) {
    _cancelButton->SetInteractable(!isLocked);
    _backgroundButton->SetInteractable(!isLocked);
    if (_specialButton) _specialButton->SetLockState(isLocked);
}

void RewardedPopupVc::OnAdClicked() {
    LogPopupStep("OnAdClicked");
    LockOtherButtons(true);
    _rewarded->ShowReward(WhileAlive(this, &RewardedPopupVc::OnAdCallback));
}

void RewardedPopupVc::OnTryUsed() {
    ++_triesUsed;
    // NeverFree is tested before the comparison, so that its own value is never taken for a number
    // of tries.
    if (Item().FreeAfter == RewardedItem::NeverFree || _triesUsed < Item().FreeAfter) {
        return _adButton->UnlockAndSetActual();
    }
    _rewarded->InvokeCompleted(false, true, false);
    Close();
}

void RewardedPopupVc::OnCancelClick() {
    _adButton->Lock();
    LockOtherButtons(true);
    Close();
}

// The states shown, completed, closed end in Close. Shown and then closed, without completed,
// unlocks the buttons for another try, unless the popup opened for lack of adverts: then closed is
// enough to close it. The state noads unlocks the buttons in either case.
void RewardedPopupVc::OnAdCallback(AdState state) {
    LogPopupStep("OnAdCallback. state: " + EnumName(state));
    if (state == AdState::shown) _adButton->LockAndSetStub();
    if (state == AdState::completed) _isCompleted = true;
    if (state == AdState::closed && (_isCompleted || _isNoAd)) {
        Close();
    } else if (state == AdState::closed || state == AdState::noads) {
        LockOtherButtons(false);
        _adButton->UnlockAndSetActual();
    }
}

void RewardedPopupVc::OnAborted() {
    // Open subscribes to the abort before ShowLogic has made the buttons, so both may still be
    // null here.
    if (_adButton) _adButton->Abort();
    if (_specialButton) _specialButton->Cancel();
    Close();
}

void RewardedPopupVc::OnRewardedAcceptedBySpecial() {
    LogPopupStep("OnRewardedAcceptedBySpecial");
    // Both buttons are locked before the manager is asked, because its answer arrives in
    // OnAdCallback, which may unlock them again.
    OnRequestFromButton(true, true);
    if (_rewarded) _rewarded->ShowBySpecial(WhileAlive(this, &RewardedPopupVc::OnAdCallback));
}

void RewardedPopupVc::OnRequestFromButton(bool needLockAdsButton, bool needLockCancelButton) {
    needLockAdsButton ? _adButton->Lock() : _adButton->UnlockAndSetActual();
    _cancelButton->SetInteractable(!needLockCancelButton);
}

// ---- Closing ----

// The navigation refuses to close a window that is still coming in, so OnSubscribe asks again.
void RewardedPopupVc::Close() {
    _isClosing = true;
    if (IsStillOpen()) Call(_settings.CloseAction);
}

void RewardedPopupVc::HideLogic(Action onComplete) {
    AbstractWindowViewController::HideLogic(std::move(onComplete));
    LeaveRequest();
}

void RewardedPopupVc::LeaveRequest() {
    // The field is cleared before the manager is told, so a second call, such as OnUnload after
    // HideLogic, finds null and doesn't report the closing twice.
    const Ref<RewardedManager> rewarded = std::exchange(_rewarded, nullptr);
    if (!rewarded) return;
    rewarded->OnAborted.RemoveAll(this);
    rewarded->InvokePopupClosed();
}

}  // namespace vellicor::engagement
