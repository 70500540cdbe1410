#pragma once

#include <vector>

#include "engine/tween/Tween.h"
#include "engine/ui/ScrollView.h"
#include "ui/controls/DragListener.h"

namespace vellicor::ui {

// A strip of pages that shows one at a time (the template "ui/pager"). The scroll view on its node lets the strip
// follow the finger; when the drag ends, the pager slides on by one page, or back to where it was.
//
//     pager->SetPages(3, width);
//     for (int i = 0; i < 3; ++i) pager->Place(*MakePage(pager->Strip()), i);
//     pager->PageChanged.Add(this, &Tutorial::OnPageChanged);
class Pager : public Component {
public:
    // What is held against the threshold.
    enum class Measure { Strip, Finger };  // canvas units that the strip has moved; pixels of a sideways swipe

    static void Describe(auto& fields) {
        fields.template Class<Pager, Component>();
        fields("duration", &Pager::Duration);
        fields("unscaledTime", &Pager::UnscaledTime);
        fields("gap", &Pager::Gap);
        fields("threshold", &Pager::Threshold);
        fields("measure", &Pager::Measures);
        fields("dragAbortsSlide", &Pager::DragAbortsSlide);
        fields("snapsBackAtEnds", &Pager::SnapsBackAtEnds);
    }

    float Duration = 0.33f;
    bool UnscaledTime = true;
    float Gap = 0;        // between pages; it counts from the next SetPages on
    float Threshold = 0;  // a shorter drag slides back
    Measure Measures = Measure::Strip;
    bool DragAbortsSlide = true;   // else the strip can't be dragged while it slides
    bool SnapsBackAtEnds = false;  // else a swipe beyond an end is left to the scroll view's spring

    // Both come with (from, to) when a slide begins. `Moved` also reports a slide back to the same page.
    Event<int, int> PageChanged, Moved;
    Event<> Arrived;  // a slide has run to its end

    // Sizes the strip and goes to the first page, silently.
    void SetPages(int count, float width) { SetPages(std::vector<float>(std::max(count, 0), width)); }
    void SetPages(std::vector<float> widths);
    void Place(Rectangle& page, int index) const;  // a child of the strip, over its full height
    Rectangle* Strip() const { return View().Content(); }

    int Count() const { return static_cast<int>(_widths.size()); }
    int CurrentPageIndex() const { return _current; }
    bool IsLastPage() const { return _current + 1 >= Count(); }
    bool IsSliding() const { return _slide != nullptr; }

    // The index is clamped to the pages.
    void MoveContentToSlideIndex(int index, bool animated, bool silent = false);
    void MoveToNextSlide() { Step(1); }
    void MoveToPreviousSlide() { Step(-1); }
    void ReturnToCurrentSlide() { MoveContentToSlideIndex(_current, true); }
    void SetSwipeEnabled(bool isEnabled);  // it is at first

    void OnCreated() override;
    void OnDisabled() override;

private:
    ScrollView& View() const;
    float StartOf(int index) const;
    void Step(int direction);
    void EndSlide();
    void UpdateScrollView();
    void OnDragStarted();
    void OnDragEnded();

    std::vector<float> _widths;
    int _current = 0;
    Tween::Pointer _slide;
    bool _isSwipeEnabled = true;
    bool _isDragging = false;
    bool _isAborted = false;  // the drag has stopped a slide halfway
    float _dragStartX = 0;
};

}  // namespace vellicor::ui
