#pragma once

#include <vector>

#include "engine/ui/ScrollView.h"

namespace vellicor::screens {

// A scroll view inside others. A drag that begins across its own direction goes, for its whole length, to all the
// scroll views around it; a plain ScrollView hands it only to the nearest.
class MultipleNestedHorizontalScrollRect : public ScrollView {
public:
    static void Describe(auto& fields) { fields.template Class<MultipleNestedHorizontalScrollRect, ScrollView>(); }

    // Throws, and removes itself, if no scroll view is around it.
    void OnStarted() override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    void TellParents(void (ScrollView::*step)(PointerEvent&), PointerEvent& event);

    std::vector<Ref<ScrollView>> _parentScrolls;  // the outermost first
    bool _routeToParents = false;
};

}  // namespace vellicor::screens
