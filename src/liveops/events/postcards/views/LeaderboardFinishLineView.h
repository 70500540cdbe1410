#pragma once

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"

namespace vellicor::events {
class KitEvent;
}

namespace vellicor::postcards {

// A caption between two rules ("postcards/finish-line"). It parts the players of a leaderboard who have finished their
// postcard from the rest.
class LeaderboardFinishLineView : public Component {
public:
    static constexpr float Height = 29;

    static void Describe(auto& fields) {
        using Self = LeaderboardFinishLineView;
        fields.template Class<Self, Component>();
        fields("text", &Self::_text);
        fields("left", &Self::_leftImage);
        fields("right", &Self::_rightImage);
    }

    void Initialize(events::KitEvent& event);
    void SetPositionY(float y) { GetRectangle()->SetAnchoredPosition({0, y}); }
    void SetActive(bool state) { GetNode()->SetActive(state); }

private:
    void SetImagesWidth(float textWidth);
    void SetColors(const events::KitEvent& event);

    Ref<Text> _text;
    Ref<Image> _leftImage, _rightImage;  // each is anchored to its half of the line
};

}  // namespace vellicor::postcards
