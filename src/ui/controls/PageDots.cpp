/*
 * Shows the current page by moving one active dot among its inactive siblings. A click only raises
 * OnClick; the owner answers with Select, which also turns the direction at the ends.
 */
#include "ui/controls/PageDots.h"

#include <iterator>

#include "core/extensions/ComponentExtensions.h"
#include "presentation/themes/ThemedComponent.h"

namespace vellicor::ui {

void PageDots::OnCreated() {
    if (_button) _button->Clicked.AddCall(this, [this] { OnClick(_isForwardMove); });
}

void PageDots::Configure(int count) {
    _currentCount = count;
    GetNode()->SetActive(count > 1);
    // The active dot stands for one page, so four pages need three inactive dots. Copying needs at
    // least one in the template. Surplus dots are hidden and kept for a later call.
    while (std::ssize(_inactiveDots) < count - 1) {
        _inactiveDots.push_back(GetInstanceSameParent(&*_inactiveDots.at(0), true));
    }
    for (int i = 0; i < std::ssize(_inactiveDots); ++i) _inactiveDots[i]->GetNode()->SetActive(i < count - 1);
    Select(0);
}

void PageDots::Select(int index) {
    if (index == 0) _isForwardMove = true;
    if (index + 1 == _currentCount) _isForwardMove = false;
    _activeDot->GetNode()->SetSiblingIndex(index);
}

void PageDots::SetColors(const Color& active, const Color& inactive) {
    auto paint = [](Graphic& dot, const Color& color) {
        // The themed component goes first, or it could paint over the colour.
        if (auto* themed = dot.Get<presentation::ThemedComponent>()) themed->Destroy();
        dot.SetColor(color);
    };
    paint(*_activeDot, active);
    for (const Ref<Graphic>& dot : _inactiveDots) paint(*dot, inactive);
}

}  // namespace vellicor::ui
