#pragma once

#include "engine/ui/ScrollView.h"

namespace vellicor::levels {
class LevelModel;
class MainModel;
}  // namespace vellicor::levels

namespace vellicor::game {

// Times the first real swipe of the deck in a level and reports it.
class DeckSwipeAnalyticsController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DeckSwipeAnalyticsController, Component>();
        fields("scrollRect", &DeckSwipeAnalyticsController::_scrollRect);
    }

    void Initialize(std::shared_ptr<levels::LevelModel> levelModel);
    void Subscribe();
    void Unsubscribe();  // ends a swipe in progress

    void OnUpdate() override;
    void OnDisabled() override { TouchUp(); }

private:
    static constexpr float ShortestSwipe = 20;  // in the content's units

    void SwipeStarted(Vec2 position);
    void TouchDown();
    void TouchUp();

    Ref<ScrollView> _scrollRect;
    std::shared_ptr<levels::LevelModel> _levelModel;
    Ref<levels::MainModel> _mainModel;
    float _swipeTime = 0;
    Vec2 _swipeStartPosition;
    bool _isDragging = false;
};

}  // namespace vellicor::game
