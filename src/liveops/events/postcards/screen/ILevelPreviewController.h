#pragma once

#include <string>

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::events {

// The selected level, and where its cell lies.
struct LevelPreviewData {
    std::string LevelId;
    uint32_t Stage = 0, Difficulty = 0, Metadata = 0;
    Ref<Rectangle> Target;            // the cell
    Ref<Rectangle> AdditionalTarget;  // the icon of a new level, or the ring of a started one
    Ref<Rectangle> AreaRt;            // the card
    float Scale = 1;
    bool IsNewLevel = true;
    bool IsSubscribed = false;  // for the preview's own use
};

// A picture of the selected level, which a game may lay over the event screen. As it stands, it shows nothing.
class ILevelPreviewController {
public:
    virtual ~ILevelPreviewController() = default;

    virtual bool IsShown() const { return false; }
    virtual uint32_t Stage() const { return 0; }  // these two are of the level that it shows
    virtual std::string CurrentLevelId() const { return {}; }

    virtual void Initialize(uint32_t eventType, uint32_t eventId) {}
    virtual void OnScreenShow(Node& screen) {}
    virtual void OnScreenHide() {}

    virtual void ShowAnimation(bool animated, Action callback, float delay) {}
    virtual void HideAnimation(bool animated, Action callback) {}
    virtual void ChangeView(bool animated, Action callback) {}  // shows the level that SetData gave last
    virtual void SetData(const LevelPreviewData& data) {}

    virtual void Subscribe(Action onClick) {}
    virtual void Unsubscribe() {}
    virtual void DoFinalize() {}  // the screen is destroyed
};

}  // namespace vellicor::events
