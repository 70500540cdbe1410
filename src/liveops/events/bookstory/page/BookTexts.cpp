/*
 * Fills and lays out the texts of a page, and fades them in or out. The story and the points are
 * set first and measured afterwards, because the size of the scrolled content or of the plate
 * follows from the text. Setting either of them also undoes what its animation did to alpha or
 * position, so the same components serve page after page.
 */
#include "liveops/events/bookstory/page/BookTexts.h"

#include <fmt/format.h>

#include "core/extensions/TextMask.h"
#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "presentation/localization/TextFieldExt.h"
#include "ui/controls/TextPill.h"

namespace vellicor::bookstory {

namespace {

// SetText shapes the line itself once the mask is filled, so Fix is off here.
constexpr events::TextOptions UnshapedOrGeneral{.Fix = false, .General = true};

}  // namespace

std::string StoryTextName(int pageIndex) {
    return fmt::format("story_text_{}", pageIndex + 1);
}

// ---- The story ----

void EventsBookStoryTextContainer::SetFinishedState(const events::EventTexts& texts, int pageIndex,
                                                    float scrollPosition) {
    GetNode()->SetActive(true);
    Ref(Get<CanvasGroup>())->SetAlpha(1);
    // Undoes the offset of an appearance that was cut short.
    _scroll->GetRectangle()->SetAnchoredPosition({});
    ui::PrepareFont(*_text);
    _text->SetText(texts.Own(StoryTextName(pageIndex), {.General = true}));
    presentation::TextFieldExt::FixArabicLines(_text.Get(), texts.IsArabic(), {});
    const float view = _scroll->Viewport()->Size().y, marginBelow = _text->GetRectangle()->OffsetMin().y;
    // The text stretches, so its size delta is minus its margins, and subtracting it adds them. A
    // preferred height of 400 with a delta of -40 makes 440. With a margin of 25 below, 415 must
    // be visible: a view of 420 gets content of 420 and no scrolling, a view of 400 gets the full
    // 440.
    const float height = _text->PreferredHeight() - _text->GetRectangle()->SizeDelta().y;
    // There is nothing to scroll to if only the margin below the text is out of sight.
    _scroll->Content()->SetHeight(height - marginBelow <= view ? std::min(height, view) : height);
    // Leftover momentum would carry the story away from the position set next, which is a fraction
    // of the height set above.
    _scroll->StopMovement();
    _scroll->SetVerticalPosition(scrollPosition);
}

Sequence::Pointer EventsBookStoryTextContainer::CreateAppearanceAnimation(Action show, float duration) {
    constexpr float Rise = 20;
    const auto appear = WhileAlive(this, [this](float done) {
        Ref(Get<CanvasGroup>())->SetAlpha(done);
        _scroll->GetRectangle()->SetAnchoredPosition({0, (done - 1) * Rise});
    });
    // The callback must come first, since it sets the alpha to 1 and the offset to 0. The tween
    // then starts over from an alpha of 0 and 20 units lower.
    return Sequence::Make()->AppendCallback(std::move(show))->Append(Tween::Value(0.f, 1.f, duration, appear));
}

void EventsBookStoryScrollFade::OnLateUpdate() {
    const bool fits = _scroll->Content()->Size().y <= _scroll->Viewport()->Size().y;
    // The position can overshoot 0 to 1 while the view bounces, and clamping counts that as being
    // at the end.
    const bool isAtEnd = std::abs(std::clamp(_scroll->Position().y, 0.f, 1.f) - _scrollPositionForHide) < 0.01f;
    Ref(Get<Image>())->SetAlpha(fits || isAtEnd ? 0 : 1);
}

// ---- The points ----

void EventsBookStoryPageLayoutScorePoints::SetText(const events::EventTexts& texts, uint32_t points, uint32_t target) {
    // The tag needs two hex digits per channel: 1 becomes FF, and 0.02 becomes 5 and is padded to
    // 05.
    const auto byte = [](float channel) { return RoundToInt(channel * 255); };
    const std::string counter = fmt::format("<color=#{:02X}{:02X}{:02X}>{}/{}</color>", byte(_pointsColor.r),
                                            byte(_pointsColor.g), byte(_pointsColor.b), points, target);
    // Shaping would tear the tags apart, so a star keeps the counter's place meanwhile.
    std::string line = texts.Fix(FillMask(texts.Own("event_screen_text_score_points", UnshapedOrGeneral), "*"));
    if (const size_t star = line.find('*'); star != std::string::npos) line.replace(star, 1, counter);

    Rectangle& plate = *GetRectangle();
    GetNode()->SetActive(true);
    Ref(Get<CanvasGroup>())->SetAlpha(1);
    // An earlier one-line text may have left the plate narrow. The line count below holds only if
    // it is taken at the full width.
    plate.SetWidth(_widthForTwoLines);
    ui::PrepareFont(*_text);
    _text->SetText(std::move(line));

    const bool isOneLine = _text->LineCount() < 2;
    const Vec2 margins = _text->GetRectangle()->SizeDelta() * -1;
    plate.SetHeight(_text->PreferredHeight() + margins.y);
    // Rounded up, so that a fraction of a unit does not push the last word onto a second line. A
    // preferred width of 180.4 with margins of 20 gives 201.
    if (isOneLine) plate.SetWidth(std::ceil(_text->PreferredWidth()) + margins.x);
    plate.SetAnchoredPosition({plate.AnchoredPosition().x, isOneLine ? _textContainerY1 : _textContainerY2});
    _levelsChain->SetAnchoredPosition(
        {_levelsChain->AnchoredPosition().x, isOneLine ? _levelsChainY1 : _levelsChainY2});
}

Tween::Pointer EventsBookStoryPageLayoutScorePoints::CreateHideAnimation(float duration) {
    return Tween::FadeTo(Ref(Get<CanvasGroup>()), 0, duration);
}

// ---- The font ----

void EventsBookStoryTextFontSetter::OnCreated() {
    const EventsBookStoryController* book = EventsBookStoryController::Instance();
    // Without a book or a bold font, the text keeps the font it has.
    if (book && book->Settings().BoldFont) Ref(Get<Text>())->SetFont(book->Settings().BoldFont);
}

}  // namespace vellicor::bookstory
