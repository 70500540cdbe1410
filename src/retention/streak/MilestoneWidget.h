/*
 * Holds the week row of the milestone window. MilestoneWidget creates a MilestoneItem for each day
 * of its config and remembers which one is today. The window fades and moves the whole row through
 * Group and Root, while the items handle their own fill.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "retention/streak/StreakRules.h"

namespace vellicor::retention {

// One day of the week, as a circle or as a star.
class MilestoneItem : public Component {
public:
    // These names tie the fields to the asset data, so renaming one here means renaming it there.
    static void Describe(auto& fields) {
        fields.template Class<MilestoneItem, Component>();
        fields("full", &MilestoneItem::_fullImage);
        fields("day", &MilestoneItem::_dayText);
        fields("activeDayColor", &MilestoneItem::_activeDayColor);
        fields("inactiveDayColor", &MilestoneItem::_inactiveDayColor);
    }

    void Init(bool isFull, bool isDayActive, const std::string& dayKey);
    void PlayFillAnimation(float delay);

private:
    Ref<Image> _fullImage;
    Ref<presentation::LocalizedTmpTextFieldV2> _dayText;
    // The inactive default is the same white at 70 percent opacity.
    Color _activeDayColor{1, 1, 1, 1}, _inactiveDayColor{1, 1, 1, 0.7f};
};

// Seven days on a line, filled up to today.
class MilestoneWidget : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<MilestoneWidget, Component>();
        fields("circle", &MilestoneWidget::_circleTemplate);
        fields("star", &MilestoneWidget::_starTemplate);
        fields("container", &MilestoneWidget::_container);
        fields("progressLine", &MilestoneWidget::_progressLine);
        fields("root", &MilestoneWidget::Root);
        fields("group", &MilestoneWidget::Group);
    }

    // Public because the window's appearing sequence moves Root and fades Group.
    Ref<Rectangle> Root;
    Ref<CanvasGroup> Group;

    void Init(const MilestoneWidgetConfig& config);
    // Throws if Init has not created the items, since it looks today up with at().
    void PlayAnimation(float delay);  // fills today

private:
    std::shared_ptr<Template> _circleTemplate, _starTemplate;
    Ref<Node> _container;
    Ref<Image> _progressLine;
    // In day order, so that _today, counted from 0, is also the index of today's item.
    std::vector<Ref<MilestoneItem>> _items;
    int _today = 0;
};

}  // namespace vellicor::retention
