#pragma once

#include "devtools/menu/views/PirkCommonDataText.h"
#include "devtools/menu/views/PirkDraggable.h"
#include "devtools/menu/views/PirkViewBase.h"
#include "engine/ui/Button.h"

// The views that float over the game. They share one position, counted from the upper left corner.
namespace vellicor::devtools {

// Its node also has a PirkDraggable.
class PirkViewDraggable : public PirkViewBase {
public:
    static void Describe(auto& fields) { fields.template Class<PirkViewDraggable, PirkViewBase>(); }

    Rectangle* Rt() const override { return nullptr; }
    bool UpdatePosition() override;

protected:
    void OnInitialize() override;
    void OnShow() override { UpdatePosition(); }

private:
    void OnDrag(Vec2 position);
    void OnEndDrag();
};

// A floating view with a lamp for unread alerts, which blinks while one is recent. A tap opens the main view; a double
// tap and the close button open the tiny one.
class PirkViewDraggableAlerted : public PirkViewDraggable, public IPirkAlertBorder {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkViewDraggableAlerted, PirkViewDraggable>();
        fields("indicator", &PirkViewDraggableAlerted::_indicator);
        fields("alertText", &PirkViewDraggableAlerted::_alertText);
        fields("close", &PirkViewDraggableAlerted::_close);
        fields("green", &PirkViewDraggableAlerted::_green);
        fields("red", &PirkViewDraggableAlerted::_red);
    }

    void SetAlert(int alerts, DateTime lastAlertTime) override;

protected:
    virtual PirkViewType ViewType() const = 0;
    virtual void OnItemsChanged();
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnRefresh() override { _feed->Poll(); }

    Color _green{0.2f, 0.78f, 0.35f, 1}, _red{1, 0.231f, 0.188f, 1};

private:
    Routine Blink();

    Ref<Graphic> _indicator;
    Ref<Text> _alertText;
    Ref<Button> _close;

    std::shared_ptr<PirkCommonDataText> _feed;
    int _blinkSteps = 0;  // that are left
    RoutineHandle _blinking;
};

// The button that is shown first. A double tap opens the compact view.
class PirkViewTiny : public PirkViewDraggableAlerted {
public:
    static void Describe(auto& fields) { fields.template Class<PirkViewTiny, PirkViewDraggableAlerted>(); }

protected:
    PirkViewType ViewType() const override { return PirkViewType::TinyView; }
    void OnInitialize() override;
    void OnShow() override;
};

// A resizable window with one page, so that the page can be used while the game is played.
class PirkViewSimple : public PirkViewDraggableAlerted {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkViewSimple, PirkViewDraggableAlerted>();
        fields("title", &PirkViewSimple::_title);
        fields("content", &PirkViewSimple::_content);
    }

    IPirkItem* Page() const { return _page.get(); }
    void SetPage(IPirkItem* page);

protected:
    PirkViewType ViewType() const override { return PirkViewType::SimpleView; }
    void OnItemsChanged() override;
    void OnShow() override;

private:
    Ref<Text> _title;
    Ref<Node> _content;

    std::shared_ptr<IPirkItem> _page;
    Ref<Node> _pageView;
};

}  // namespace vellicor::devtools
