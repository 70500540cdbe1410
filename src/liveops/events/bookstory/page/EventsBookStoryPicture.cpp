/*
 * Draws a chapter's picture under covers, and lifts them as steps are finished. SetInProgressState
 * sets covers, numbers and bar to a starting progress, and CreateProgressAnimation carries on from
 * there, filling the bar up to each step that opens a piece and then revealing it. All reveals
 * share one mask, EventsBookStoryPagePictureAnimation, which moves to the cover whose turn it is.
 * The size and flare animations belong to the end of the chapter.
 */
#include "liveops/events/bookstory/page/EventsBookStoryPicture.h"

#include "ui/controls/Curves.h"

namespace vellicor::bookstory {

// ---- The reveal of a piece ----

void EventsBookStoryPagePictureAnimation::SetPictureSprite(std::shared_ptr<Sprite> sprite) {
    _maskedImage->SetSprite(std::move(sprite));
    // The mask stays hidden until a reveal puts it over a cover.
    GetNode()->SetActive(false);
}

Sequence::Pointer EventsBookStoryPagePictureAnimation::CreateSequence(Image& cover, float delay, float duration) {
    constexpr float StartAlpha = 0.3f;
    const auto settle = WhileAlive(this, [this](float done) {
        Ref(Get<CanvasGroup>())->SetAlpha(Lerp(StartAlpha, 1.f, done));
        const float scale = Lerp(StartScale, 1.f, done);
        GetNode()->SetScale({scale, scale, 1});
    });
    return Sequence::Make()
        ->AppendInterval(delay)
        ->AppendCallback(this, [this, piece = Ref(&cover)] { TakePlaceOf(*piece); })
        ->Append(Tween::Value(0.f, 1.f, duration, settle)->SetEase(ui::Curves::Default()))
        ->AppendCallback(this, [this, piece = Ref(&cover)] {
            piece->GetNode()->SetActive(false);
            GetNode()->SetActive(false);
        });
}

void EventsBookStoryPagePictureAnimation::TakePlaceOf(const Image& cover) {
    const Rectangle& target = *cover.GetRectangle();
    Rectangle& mask = *GetRectangle();
    // An anchored position is relative to the anchors and the pivot, so these are copied first.
    // The cover must share the mask's parent for the values to mean the same place.
    mask.SetAnchors(target.AnchorMin(), target.AnchorMax());
    mask.SetPivot(target.Pivot());
    mask.SetSizeDelta(target.SizeDelta());
    mask.SetAnchoredPosition(target.AnchoredPosition());
    Ref(Get<Image>())->SetSprite(cover.GetSprite());

    // At a scale of 1, the picture behind the mask lies exactly over the page's own.
    const Area whole = GetNode()->Parent()->GetRectangle()->Local();
    _maskedImage->GetRectangle()->SetSize(whole.Size());
    // Cancels the mask's own offset: with the parent's center at (0, 0) and the mask at (100,
    // -50), the picture goes to (-100, 50).
    _maskedImage->GetNode()->SetPosition(Vec3(whole.Center()) - GetNode()->Position());
    GetNode()->SetActive(true);
}

// ---- The picture ----

bool EventsBookStoryPicture::IsDataValid(std::string& error) const {
    // An empty error means valid. Other methods rely on this check, such as PlaceFlare, which
    // takes the first piece.
    const bool isWhole = std::ssize(_picturePieces) == PicturePiecesCount;
    error = _picturePieces.empty() ? "picture_pieces_null" : isWhole ? "" : "wrong_picture_pieces_count";
    return error.empty();
}

void EventsBookStoryPicture::ShowPicture(const EventsBookStoryPageData& page, bool isInProgress) {
    GetRectangle()->SetHeight(isInProgress ? InProgressHeight : FinishedHeight);
    _pictureImage->SetSprite(page.PictureSprite);
    // The mask needs the same sprite as the page, or a revealed piece would not match its
    // surroundings.
    _pictureAnimation->SetPictureSprite(page.PictureSprite);
    _progressBar->GetNode()->SetActive(isInProgress);
    _flare->GetNode()->SetActive(false);
}

void EventsBookStoryPicture::SetFinishedState(const EventsBookStoryPageData& page) {
    ShowPicture(page, false);
    for (const Piece& piece : _picturePieces) piece.Cover->GetNode()->SetActive(false);
}

void EventsBookStoryPicture::SetInProgressState(const EventsBookStoryPageData& page, PageProgress progress,
                                                LevelsMode mode) {
    ShowPicture(page, true);
    const bool isPaid = mode == LevelsMode::Currency;
    for (const ProgressInfo& step : page.Steps()) {
        if (!step.OpenPiece) continue;
        const Piece& piece = PieceOf(step);
        // Steps count from 0, so with 2 done, the pieces of steps 0 and 1 are open and that of
        // step 2 is covered.
        piece.Cover->GetNode()->SetActive(step.ProgressInChapter >= progress.Steps);
        // A paid piece carries its price within the chapter, any other the number of its step,
        // counted from 1.
        piece.Number->SetText(std::to_string(isPaid ? step.CurrencyInChapter : uint32_t(step.ProgressInChapter) + 1));
    }
    _progressBar->Configure(EventScreenHelper::GetProgressBarPercents(page.Steps(), progress.Steps, progress.Item, mode,
                                                                      page.Chapter.Currency),
                            !isPaid);
}

// The bar stops at each piece that opens.
Sequence::Pointer EventsBookStoryPicture::CreateProgressAnimation(const EventsBookStoryPageData& page,
                                                                  const PageGain& gain, LevelsMode mode, bool isFast) {
    // The bar's unit is a step, or a unit of currency on a paid page, where part of a step can
    // move it too.
    const auto onBar = [&](PageProgress progress) {
        if (mode != LevelsMode::Currency) return progress.Steps;
        return static_cast<int>(EventScreenHelper::GetCurrency(page.Steps(), progress.Steps, progress.Item));
    };
    const Sequence::Pointer whole = Sequence::Make()->AppendInterval(isFast ? 0 : 0.2f);
    // Where the bar stands after the legs added so far, so that each one starts where the last
    // ended.
    int shown = onBar(gain.From);
    const auto fillTo = [&](int value) {
        whole->Append(_progressBar->CreateAnimation(shown, value, onBar({page.StepsCount(), 0}), isFast));
        shown = value;
    };

    for (int index = gain.From.Steps; index < gain.To.Steps; ++index) {
        const ProgressInfo& step = page.Steps()[index];
        if (!step.OpenPiece) continue;
        // Finishing step index means index + 1 steps are done. From 1 step to 4, with a piece at
        // index 2, the bar fills to 3, the piece opens, and the bar goes on to 4.
        fillTo(onBar({index + 1, 0}));
        Image& cover = *PieceOf(step).Cover;
        // When fast, the piece opens while the bar fills. Otherwise it follows the bar after a
        // pause of 0.5 s.
        isFast ? whole->Join(_pictureAnimation->CreateSequence(cover, 0, 0.3f))
               : whole->Append(_pictureAnimation->CreateSequence(cover, 0.5f, 0.7f));
    }
    // What lies beyond the last piece. Nothing is added if the bar is already there.
    if (shown < onBar(gain.To)) fillTo(onBar(gain.To));
    return whole;
}

Sequence::Pointer EventsBookStoryPicture::CreateContainerSizeAnimation(float duration, float fadeDuration) {
    return Sequence::Make()
        ->Append(Tween::HeightTo(this, FinishedHeight, duration))
        ->Join(_progressBar->CreateHideAnimation(fadeDuration))
        ->SetEase(Ease::OutCubic);
}

Sequence::Pointer EventsBookStoryPicture::CreateFlareAnimation() {
    constexpr float Start = -407;
    const auto sweep = WhileAlive(this, [this](float x) {
        _flare->SetAnchoredPosition({x, _flare->AnchoredPosition().y});
    });
    return Sequence::Make()
        ->AppendCallback(this, &EventsBookStoryPicture::PlaceFlare)
        ->Append(Tween::Value(Start, 0.f, 1, sweep))
        ->AppendCallback(this, [this] { _flare->GetNode()->SetActive(false); });
}

// It has nothing to shine on before the first piece has opened.
void EventsBookStoryPicture::PlaceFlare() {
    const Node& first = *_picturePieces.front().Cover->GetNode();
    // If the first piece is still covered, the sweep runs its full time unseen, so the length of
    // the sequence stays the same.
    _flare->GetNode()->SetActive(!first.ActiveSelf());
}

}  // namespace vellicor::bookstory
