/*
 * Declares the popup's controller, whose state falls into two groups. The described fields, from
 * _title to _mask, are the parts and templates that it builds from. The rest, from _settings on,
 * belongs to one opening and fills up in steps: Open sets the request and the flags, and ShowLogic
 * makes the content and the buttons. The handlers below rely on that order, as most of them use
 * the buttons without a check.
 */
#pragma once

#include "engagement/rewarded/RewardedAdButton.h"
#include "engagement/rewarded/RewardedCancelButton.h"
#include "engagement/rewarded/RewardedPopupAnimation.h"
#include "engagement/rewarded/RewardedPopupContent.h"
#include "engagement/rewarded/RewardedPopupLayout.h"
#include "engagement/rewarded/RewardedSpecialButton.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::engagement {

// Offers a rewarded video, or says that there was none and waits for one. It is built anew for each opening, from the
// manager's current request.
class RewardedPopupVc : public ui::AbstractWindowViewController, public ui::IOpen<RewardedPopupVcSettings> {
public:
    // The keys "adButton" and "cancelButton" stand for the templates, not for _adButton and
    // _cancelButton, which are set while the popup is built. Nothing from _settings on is
    // described.
    static void Describe(auto& fields) {
        fields.template Class<RewardedPopupVc, ui::AbstractWindowViewController>();
        fields("title", &RewardedPopupVc::_title);
        fields("contentParent", &RewardedPopupVc::_contentParent);
        fields("noAdsContent", &RewardedPopupVc::_noAdsContent);
        fields("compositeContent", &RewardedPopupVc::_compositeContent);
        fields("spritePart", &RewardedPopupVc::_spritePart);
        fields("textPart", &RewardedPopupVc::_textPart);
        fields("adButton", &RewardedPopupVc::_adButtonTemplate);
        fields("cancelButton", &RewardedPopupVc::_cancelButtonTemplate);
        fields("adButtonParent", &RewardedPopupVc::_adButtonParent);
        fields("cancelButtonParent", &RewardedPopupVc::_cancelButtonParent);
        fields("specialButtonParent", &RewardedPopupVc::_specialButtonParent);
        fields("specialOnly", &RewardedPopupVc::_specialOnly);
        fields("bottomCancelButton", &RewardedPopupVc::_bottomCancelButton);
        fields("backgroundButton", &RewardedPopupVc::_backgroundButton);
        fields("configurator", &RewardedPopupVc::_configurator);
        fields("animation", &RewardedPopupVc::_animation);
        fields("mask", &RewardedPopupVc::_mask);
    }

    std::string ScreenId() const override { return "rewarded_popup"; }
    void Open(RewardedPopupVcSettings settings) override;
    void ForceAttempt() { _forceAttempt = true; }  // without an advert, it tries for one by itself

protected:
    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;
    // This covers a popup that is unloaded without having been hidden. After HideLogic it does
    // nothing.
    void OnUnload() override { LeaveRequest(); }

private:
    // Call this only while _rewarded is set, that is, after Open has accepted the request and
    // before LeaveRequest.
    const RewardedItem& Item() const { return _rewarded->Item(); }
    void ConfigureUi();
    void ConfigureContent();
    void ConfigureButtons();
    Routine ConfigureBackground();
    void ApplyMask();

    void OnAdClicked();
    void OnTryUsed();
    void OnCancelClick();
    void OnAdCallback(platform::AdState state);
    void OnAborted();
    void OnRewardedAcceptedBySpecial();
    void OnRequestFromButton(bool needLockAdsButton, bool needLockCancelButton);
    void LockOtherButtons(bool isLocked);
    void Close();
    void LeaveRequest();

    Ref<Text> _title;
    Ref<Node> _contentParent, _adButtonParent, _cancelButtonParent, _specialButtonParent;
    std::shared_ptr<Template> _noAdsContent, _compositeContent, _spritePart, _textPart;
    std::shared_ptr<Template> _adButtonTemplate, _cancelButtonTemplate;
    // These nodes are active only if the item has a special button.
    std::vector<Ref<Node>> _specialOnly;
    Ref<RewardedCancelButton> _bottomCancelButton;
    Ref<Button> _backgroundButton;
    Ref<RewardedUiConfigurator> _configurator;
    Ref<RewardedPopupAnimation> _animation;
    Ref<RewardedMask> _mask;

    RewardedPopupVcSettings _settings;
    Ref<RewardedManager> _rewarded;  // null once the popup has nothing more to do with a request
    // Null until ConfigureContent has run. OnUnsubscribe takes it as the sign that the buttons
    // exist too.
    Ref<RewardedPopupContentBase> _content;
    Ref<RewardedAdButtonBase> _adButton;
    // In a bottom popup this is _bottomCancelButton itself; otherwise it is a new instance under
    // _cancelButtonParent.
    Ref<RewardedCancelButton> _cancelButton;
    // Stays null if the item has no special button, so each use needs a check.
    Ref<RewardedSpecialButtonBase> _specialButton;
    RoutineHandle _maskRoutine;
    int _triesUsed = 0;
    // _isCompleted remembers that the advert was completed until the later closed state arrives.
    // _isClosing makes OnSubscribe close the popup instead of connecting its input.
    bool _isNoAd = false, _forceAttempt = false, _isCompleted = false, _isClosing = false;
};

}  // namespace vellicor::engagement
