/*
 * Dresses the frame of the screen and runs its opening and closing. InitializeView has to come
 * first, since the later steps read the stored data: the countdown takes the event, and the cover
 * takes the fade settings. With the fade on, the content appears before the cover lifts and goes
 * only after the cover is back, so neither change is seen.
 */
#include "liveops/events/kit/ui/MovesScreenView.h"

#include "ui/controls/NestedSorting.h"

namespace vellicor::events {

void MovesScreenView::InitializeView(const MovesScreenData& data) {
    _data = data;
    data.Skin->Dress(*GetNode());
    BindToEvent(*GetNode(), data.Ev->Info().Id, data.Ev->EventId());
    Ref(Get<ui::NestedSorting>())->SetupSortingOrder(data.Sorting.IsOverride, data.Sorting.Index);
}

void MovesScreenView::OnSubscribe(Action onBack, Action onInfo, Action onCurrencyClick) {
    // Dropping the old handlers first keeps a second subscription from calling them twice.
    OnUnsubscribe();
    _backButton->Clicked.AddCall(this, std::move(onBack));
    _infoButton->Clicked.AddCall(this, std::move(onInfo));
    Moves->Subscribe(std::move(onCurrencyClick));
}

void MovesScreenView::OnUnsubscribe() {
    for (const auto& button : {_backButton, _infoButton}) button->Clicked.RemoveAll(this);
    Moves->Unsubscribe();
}

void MovesScreenView::ShowLogic(Action onComplete) {
    // The base gets an empty action, so that onComplete runs only after the countdown has started.
    AbstractWindowView::ShowLogic({});
    _timer->OnShow(*_data.Ev);
    Call(onComplete);
}

void MovesScreenView::HideLogic(Action onComplete) {
    _timer->OnHide();
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void MovesScreenView::PlayShow(Action showLogic, Action onComplete) {
    Call(showLogic);
    // The action is taken out of the data, so that showing again with the same data does not
    // repeat it.
    Action done = [onComplete = std::move(onComplete), onAnimationDone = std::exchange(_data.OnAnimationDone, {})] {
        Call(onComplete);
        Call(onAnimationDone);
    };
    if (!_data.Settings->UseOpenFade) return done();
    _cover->FadeOut(_data.Settings->OpenFadeDuration, _data.Settings->OpenFadeEase)->OnComplete(std::move(done));
}

void MovesScreenView::PlayHide(Action hideLogic, Action onComplete) {
    Action done = [hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    };
    if (!_data.Settings->UseOpenFade) return done();
    _cover->FadeIn(_data.Settings->OpenFadeDuration, _data.Settings->OpenFadeEase)->OnComplete(std::move(done));
}

}  // namespace vellicor::events
