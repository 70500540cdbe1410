/*
 * Declares the badge and the modifier that manages it on the main screen. The badge knows nothing
 * of the streak's rules: it asks a function for its text and plays its own animation. The modifier
 * supplies that function from the controller and decides when the badge exists, shows and hides.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "retention/streak/OverlayParts.h"
#include "screens/main/widgets/MainScreenModifiers.h"

namespace vellicor::retention {

class DailyStreakController;

// The flame and the length of the streak, at the top of the gallery.
class StreakBadge : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<StreakBadge, Component>();
        fields("text", &StreakBadge::_text);
        fields("image", &StreakBadge::_image);
        fields("flame", &StreakBadge::_flame);
    }

    void Initialize(std::function<std::string()> getStreakText) { _getStreakText = std::move(getStreakText); }
    // The text is fetched only here, so the badge does not follow the streak by itself. Without a
    // function it is left blank.
    void UpdateStreakText() { _text->SetText(_getStreakText ? _getStreakText() : ""); }
    void PlayAnimation();
    void KillAnimation();

private:
    Ref<Text> _text;
    Ref<CanvasGroup> _image;
    StreakFlame _flame;
    std::function<std::string()> _getStreakText;
    // Kept so that a restart or a hidden screen can kill it before its later callbacks run.
    std::shared_ptr<Sequence> _appearing;
};

// Keeps the badge in the gallery for as long as there is a streak.
class DailyStreakMainScreenModifier : public Object, public screens::IMainScreenModifier {
public:
    explicit DailyStreakMainScreenModifier(DailyStreakController& controller);

    void OnInitialize(screens::MainWindowView& view, screens::MainWindowAbObjects& abObjects) override;
    void OnUnInitialize() override;
    void OnShow() override;
    void OnHide() override;

private:
    void OnStreakChanged(int streak);
    StreakBadge* CreateStreakBadge(screens::SelectivePositionConstraint& place) const;

    Ref<DailyStreakController> _controller;
    // Set only between OnInitialize and OnUnInitialize; OnShow does nothing while it is null.
    Ref<screens::MainWindowAbObjects> _abObjects;
    Ref<StreakBadge> _badge;
    bool _isShown = false;
};

}  // namespace vellicor::retention
