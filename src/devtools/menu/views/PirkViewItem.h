/*
 * Declares a tab that keeps its page, its page view and its click timing together. The owner calls
 * Initialize, then SetCurrent and SetBadges as things change, and Unload before it gives the tab a
 * new page.
 */
#pragma once

#include "devtools/menu/views/PirkView.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace vellicor::devtools {

// A tab of a main view. It owns the view of its page, which it builds when it becomes the current tab.
class PirkViewItem : public Component, public IPointerClickHandler {
public:
    using Callback = std::function<void(PirkViewItem*)>;

    // The page, the host and the callbacks are not described here, as Initialize supplies them.
    static void Describe(auto& fields) {
        fields.template Class<PirkViewItem, Component>();
        fields("marker", &PirkViewItem::_marker);
        fields("title", &PirkViewItem::_title);
        fields("normalColor", &PirkViewItem::_normalColor);
        fields("activeColor", &PirkViewItem::_activeColor);
        fields("badge", &PirkViewItem::_badge);
        fields("badgeText", &PirkViewItem::_badgeText);
    }

    void Initialize(std::shared_ptr<IPirkItem> page, Node* contentParent, Callback clickCallback,
                    Callback doubleClickCallback, int badges, PirkView* pirkView);
    void Unload(bool isDestroyRoot);

    // Null before Initialize and after Unload, so callers that walk over tabs have to allow for
    // it.
    IPirkItem* Page() const { return _page.get(); }
    int Badges() const { return _badges; }
    void SetBadges(int badges);
    void SetCurrent(bool isCurrent);

    void OnPointerClick(PointerEvent& event) override;

private:
    void ShowPageView();

    Ref<Node> _marker, _badge;
    Ref<Text> _title, _badgeText;
    Color _normalColor, _activeColor;

    std::shared_ptr<IPirkItem> _page;
    Ref<Node> _contentParent, _pageView;
    Ref<PirkView> _host;
    Callback _clicked, _doubleClicked;
    int _badges = -1;
    // Holds a value just while a first click waits for its second.
    std::optional<double> _firstClickTime;
};

}  // namespace vellicor::devtools
