/*
 * Lays out the cards of an event in a pager, keeps track of the shown one and tells the cards when
 * it changes. Show creates the cards, and the pager's Moved and Arrived events then drive Focus
 * and the pending callback. A turn asked for in code and a swipe both end in Focus, which reads
 * the page index from the pager and so must run after the pager has moved.
 */
#include "liveops/events/postcards/views/PostcardViewer.h"

#include "core/screen/ScreenUtils.h"

namespace vellicor::postcards {

void PostcardViewer::OnCreated() {
    _pager->Moved.Add(this, &PostcardViewer::OnSwiped);
    _pager->Arrived.Add(this, &PostcardViewer::Arrive);
}

float PostcardViewer::CardSpace() const {
    return ScreenUtils::IsTablet() ? _cardSpaceTablet : _cardSpacePhone;
}

PostcardStageView* PostcardViewer::StageView(int index) const {
    return index >= 0 && index < Count() ? _stageViews[index].Get() : nullptr;
}

// ---- The cards ----

PostcardLevelView* PostcardViewer::Show(const CardContext& context, float cardSize) {
    // The list is emptied before the first card is destroyed, so nothing can reach a dying card
    // through it.
    for (const Ref<PostcardStageView>& card : std::exchange(_stageViews, {})) card->GetNode()->Destroy();
    _event = context.Ev;
    _cardSize = cardSize;
    _onArrived = {};
    const auto count = static_cast<int>(context.Ev->Progress().StageCount());
    _pager->Gap = CardSpace();
    _pager->GetRectangle()->SetSize({cardSize, cardSize});
    _pager->SetPages(count, cardSize);

    PostcardLevelView* selected = nullptr;
    for (int stage = 0; stage < count; ++stage) {
        auto* card = Ref(context.StageView.get())->Instantiate<PostcardStageView>(_pager->Strip()->GetNode());
        _stageViews.push_back(card);
        // Placing comes first because Initialize may already fit cells to the card's size.
        _pager->Place(*card->GetRectangle(), stage);
        // Once a level is selected, later cards stay locked. If stage 1 is current but finished,
        // stage 2 opens and supplies the selection, and stage 3 is locked.
        card->Initialize(context, stage, selected != nullptr);
        if (!selected) selected = card->GetNextLevelView();
    }
    return selected;
}

void PostcardViewer::SetCardSize(float cardSize) {
    if (std::exchange(_cardSize, cardSize) == cardSize) return;
    // The index is read before the pages are laid out anew, so that the same card can be brought
    // back afterwards.
    const int shown = SelectedSlideIndex();
    _pager->GetRectangle()->SetSize({cardSize, cardSize});
    _pager->SetPages(Count(), cardSize);
    for (int stage = 0; stage < Count(); ++stage) {
        _pager->Place(*_stageViews[stage]->GetRectangle(), stage);
        _stageViews[stage]->Resize();
    }
    _pager->MoveContentToSlideIndex(shown, false, true);
    Arrive();
}

// ---- Turning ----

void PostcardViewer::MoveContentToSlideIndex(int index, bool withAnimation, Action onComplete) {
    // Arrive empties _onArrived before calling it, so a callback that starts another turn is not
    // run twice.
    Arrive();
    if (_stageViews.empty()) return;
    // With 5 cards, index 5 leads to 0, 7 to 2 and -1 to 0. The empty check above prevents a
    // modulo by zero, and in that case onComplete is dropped.
    _pager->MoveContentToSlideIndex(std::max(index, 0) % Count(), withAnimation, true);
    Focus(withAnimation);
    _onArrived = std::move(onComplete);
    if (!withAnimation) Arrive();
}

void PostcardViewer::OnSwiped(int from, int to) {
    // A swipe that springs back to the same card makes no click, yet still raises Swiped.
    if (from != to && _event) _event->Sounds().Click();
    Focus(true);
    Swiped();
}

void PostcardViewer::Focus(bool withAnimation) {
    for (int stage = 0; stage < Count(); ++stage) {
        PostcardStageView& card = *_stageViews[stage];
        const bool isShown = stage == SelectedSlideIndex();
        if (_alphaForSlides) card.SetUpAlpha(isShown);
        if (_alphaForSlidesCounters) card.Counter->SetupAlphaToCounter(isShown, withAnimation);
        card.SetupAnimation(isShown);
    }
}

}  // namespace vellicor::postcards
