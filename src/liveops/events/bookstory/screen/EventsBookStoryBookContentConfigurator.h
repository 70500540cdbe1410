#pragma once

#include "engine/Rectangle.h"
#include "ui/windows/layout/SafeAreaFitter.h"

namespace vellicor::bookstory {

// Places the book, its buttons and its room for the device. It lies on the screen's root. A phone and an upright tablet
// show the right page, with the left one running off the screen; a tablet on its side shows both.
class EventsBookStoryBookContentConfigurator : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryBookContentConfigurator;
        fields.template Class<Self, Component>();
        fields("safeArea", &Self::_safeAreaContent);
        fields("timer", &Self::_timer);
        fields("book", &Self::_book);
        fields("leftPage", &Self::_leftPage);
        fields("rightPage", &Self::_rightPage);
        fields("mainButton", &Self::_mainButton);
        fields("prevButton", &Self::_prevButton);
        fields("nextButton", &Self::_nextButton);
        fields("scenery", &Self::_scenery);
    }

    void Configure();

    void OnCreated() override { _safeAreaContent->Applied.Add(this, &EventsBookStoryBookContentConfigurator::LayOut); }
    void OnResized() override { LayOut(); }

private:
    void LayOut();
    void LayOutPhone();
    void LayOutTabletLandscape();
    void LayOutTabletPortrait();
    void LayOutPageButtons();
    void LayOutScenery();

    // All of these measure in the screen's own space.
    Area BoundsOf(const Rectangle& rectangle) const;
    void PlaceBook(float pivotX, Vec2 position, float scale);
    void Move(Rectangle& rectangle, Vec2 position) const;
    void CenterBookAbove(float buttonTop, float x, float pivotX, float scale, float room);

    Ref<ui::SafeAreaContent> _safeAreaContent;
    Ref<Rectangle> _timer, _book, _leftPage, _rightPage;
    Ref<Rectangle> _mainButton, _prevButton, _nextButton;  // their pivots are their middles
    Ref<Rectangle> _scenery;  // may be null; its pivot is kept at the pages' top, and it grows to cover the screen
    bool _isConfigured = false;
};

}  // namespace vellicor::bookstory
