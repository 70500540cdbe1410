/*
 * Animates a banner's scale and alpha through one sequence at a time, kept in _sequence so that
 * DoFinalize can complete it before the next begins. Show and Hide both end in ShowEnd, which sets
 * the final pose whether or not an animation ran.
 */
#include "ui/controls/elements/DefaultBannerAnimation.h"

namespace vellicor::ui::elements {

DefaultBannerAnimation::DefaultBannerAnimation(Node* banner, CanvasGroup* canvasGroup)
    : _banner(banner), _canvasGroup(canvasGroup ? canvasGroup : banner->GetInChildren<CanvasGroup>(true)) {}

std::shared_ptr<Sequence> DefaultBannerAnimation::StartSequence() {
    return _sequence = Sequence::Make()->SetUnscaled()->SetLink(_banner)->SetId(_banner);
}

void DefaultBannerAnimation::ShowEnd(bool isShown) {
    _banner->SetActive(isShown);
    if (isShown) _banner->SetScale(1);
    if (!_canvasGroup) return;
    _canvasGroup->SetAlpha(isShown);
    // Show and Hide turn this off while they animate; it is restored after a hide too.
    _canvasGroup->SetBlocksInput(true);
}

void DefaultBannerAnimation::Show(bool animated, Action callback) {
    constexpr float StartScale = 1.3f;
    DoFinalize();
    Action finish = WhileAlive(this, [this, callback] {
        ShowEnd(true);
        Call(callback);
    });
    // An active banner gets its final pose without animation. A hide that was still running has
    // just been completed by DoFinalize, so the banner is inactive here and animates in again.
    if (!animated || _banner->ActiveSelf()) return finish();

    _banner->SetActive(true);
    std::shared_ptr<Sequence> show = StartSequence()->SetEase(Ease::InOutQuad)->OnComplete(finish);
    Vec3 scale = _banner->Scale();
    show->Append(Tween::ScaleTo(_banner, scale, AnimationShowBanner)->From(Vec3(StartScale, StartScale, StartScale)));
    if (!_canvasGroup) return;
    _canvasGroup->SetBlocksInput(false);
    show->Join(Tween::FadeTo(_canvasGroup, 1, AnimationShowBanner)->From(0));
}

void DefaultBannerAnimation::Hide(bool animated, Action callback) {
    DoFinalize();
    Action finish = WhileAlive(this, [this, callback] {
        ShowEnd(false);
        Call(callback);
    });
    // Without a group there is nothing to fade.
    if (!animated || !_banner->ActiveSelf() || !_canvasGroup) return finish();

    _canvasGroup->SetBlocksInput(false);
    StartSequence()
        ->SetEase(Ease::InOutQuad)
        ->Append(Tween::FadeTo(_canvasGroup, 0, AnimationHideLoadingBanner)->From(1))
        ->OnComplete(finish);
}

void DefaultBannerAnimation::ChangeView(Node* from, Node* to, Action activateToObject, Action callback) {
    // The views are already swapped: activateToObject is not called, and a running animation goes
    // on.
    if (to->ActiveSelf() && !from->ActiveSelf()) return Call(callback);
    DoFinalize();
    auto swap = [from = Ref(from), to = Ref(to), activateToObject] {
        from->SetActive(false);
        to->SetActive(true);
        Call(activateToObject);
    };
    // The swap comes after 0.8 seconds, at alpha 0, so it is not seen; the whole change takes 1.6.
    StartSequence()
        ->Append(Tween::FadeTo(_canvasGroup, 0, AnimationHideLoadingBanner)->From(1)->OnComplete(swap))
        ->Append(Tween::FadeTo(_canvasGroup, 1, AnimationShowBanner))
        ->OnComplete([callback] { Call(callback); });
}

}  // namespace vellicor::ui::elements
