/*
 * Fills in the counter above a card and fades it with the turning pages, through a fade helper
 * that other views can share.
 */
#include "liveops/events/postcards/views/PostcardStageCounter.h"

#include "core/extensions/TextMask.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Rectangle.h"

namespace vellicor::postcards {

void FadeWithPageTurn(Tween::Pointer& running, CanvasGroup& group, float alpha) {
    constexpr float PageTurn = 0.33f;
    // Finishing the old fade puts the alpha at its end value, which makes the comparison below
    // reliable.
    SafeKill(running, true);
    if (group.Alpha() == alpha) return;
    running = Tween::FadeTo(Ref(&group), alpha, PageTurn)->SetEase(Ease::OutQuad)->SetUnscaled();
}

void PostcardStageCounter::SetupCountProgress(uint32_t count, uint32_t from) {
    // Does nothing until Initialize has given the event.
    if (!_event) return;
    const events::EventTexts& texts = _event->Texts();
    _levelsCount->SetText(
        FillMask(texts.Own("progress", texts.Mask), texts.Fix(std::to_string(count)), texts.Fix(std::to_string(from))));
}

void PostcardStageCounter::SetupAlphaToCounter(bool isShow, bool withAnimation) {
    FadeWithPageTurn(_tween, *_counterCanvasGroup, isShow ? 1 : 0);
    // Without animation the fade that has just been made is finished at once.
    if (!withAnimation) SafeKill(_tween, true);
}

void PostcardStageCounter::UpdatePaddings() {
    // Only an upright tablet gets the offset of 8.
    const bool hasRoom = ScreenUtils::IsTablet() && !ScreenUtils::IsLandscape();
    GetRectangle()->SetAnchoredPosition({0, hasRoom ? 8.f : 4.f});
}

}  // namespace vellicor::postcards
