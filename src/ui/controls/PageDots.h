#pragma once

#include <vector>

#include "engine/drawing/Graphic.h"
#include "engine/ui/Button.h"

namespace vellicor::ui {

// A row of dots, one for each page (the template "ui/page-dots"); a single page has none. Repeated clicks on the row
// walk to the last page and back again.
class PageDots : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PageDots, Component>();
        fields("button", &PageDots::_button);
        fields("activeDot", &PageDots::_activeDot);
        fields("inactiveDots", &PageDots::_inactiveDots);
    }

    Event<bool> OnClick;  // true asks for the next page, false for the previous one

    void Configure(int count);
    void Select(int index);
    // For modules with colours of their own; the dots no longer follow the theme then.
    void SetColors(const Color& active, const Color& inactive);

    void OnCreated() override;

private:
    Ref<Button> _button;  // optional
    Ref<Graphic> _activeDot;
    std::vector<Ref<Graphic>> _inactiveDots;  // the first one is copied when more are needed
    int _currentCount = 0;
    bool _isForwardMove = true;
};

}  // namespace vellicor::ui
