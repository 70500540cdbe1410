/*
 * Fills the award views of the finish and reward popups from an event or from page data, and
 * leaves them alone if the event or the data can't be found.
 */
#include "liveops/events/postcards/popups/PostcardPopupContents.h"

#include "liveops/events/postcards/screen/StageUi.h"

namespace vellicor::postcards {

void PostcardAwardView::TryShowAward(events::StageEvent& event) {
    // Stage ids start at 0: with three stages, ids 0 to 2 show and id 3 hides before any award is
    // asked for.
    GetNode()->SetActive(_stageId < event.Progress().StageCount());
    if (!GetNode()->ActiveSelf()) return;
    _isFromPackage ? _picture->ShowPicture(event.GetCustomAward(_stageId))
                   : _picture->ShowAward(event.Awards().Id(_stageId));
    if (_crown) _crown->Show(StageUi::Of(event).PlaceOf(event, _stageId));
}

float PostcardFinishPopupContentWin::ShowAndGetHeight() {
    if (const auto event = StageUi::FindEvent(_eventType, EventId)) {
        for (const Ref<PostcardAwardView>& view : _awardViews) view->TryShowAward(*event);
    }
    return _height;
}

void PostcardEventRewardSliderPageAward::Show(const std::any& specificData) {
    // The pointer form of any_cast gives null for another type instead of throwing.
    const auto* data = std::any_cast<PostcardAwardPageData>(&specificData);
    if (!data) return;
    _award->ShowAward(data->AwardId);
    if (_crown) _crown->Show(data->Place);
}

void PostcardInProcessText::EventInitialize(uint32_t eventType, uint32_t eventId) {
    const auto event = StageUi::FindEvent(eventType, eventId);
    if (event && !event->IsComplete())
        Ref(Get<events::CommonSliderPage>())->LocalizationKey = _localizationKeyInProcess;
}

}  // namespace vellicor::postcards
