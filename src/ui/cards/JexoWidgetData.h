#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/DateTime.h"
#include "engine/Math.h"
#include "ui/cards/JexoWidgetId.h"
#include "ui/cards/WidgetSelectionHelper.h"

namespace vellicor::engine {
class Template;
}

namespace vellicor::ui {
class ITimerFormatter;
class JexoBadgeData;
}  // namespace vellicor::ui

// The records in which a module describes a card. The module never builds the card: it hands the host a template and
// a record, and the card keeps the record until it is destroyed.
namespace vellicor::ui::cards {

struct JexoAbstractWidgetControllerData;

using WidgetCallback = std::function<void(JexoAbstractWidgetControllerData&)>;
using ColorPair = std::pair<Color, Color>;

struct JexoWidgetAnalyticsData {
    int GameMode = 0;
    int WidgetPosition = 0;     // the host sets the card's place in its list, from 1
    WidgetCallback WidgetShow;  // runs each time the card is shown
};

struct JexoWidgetAdditionalData {
    uint32_t StartDataUnix = 0;  // the event's start
    uint32_t Duration = 0;       // seconds
    WidgetSelectionHelper::WidgetType WidgetType = WidgetSelectionHelper::WidgetType::None;
};

// What a card's Initialize receives.
struct JexoAbstractWidgetControllerData {
    core::JexoId JexoId;
    std::shared_ptr<JexoWidgetAnalyticsData> AnalyticsData;
    JexoWidgetAdditionalData AdditionalData;

    virtual ~JexoAbstractWidgetControllerData() = default;
    JexoWidgetId Id() const { return JexoWidgetId::FromJexoId(JexoId); }
    void ReportShown();

protected:
    JexoAbstractWidgetControllerData(core::JexoId id, std::shared_ptr<JexoWidgetAnalyticsData> analyticsData,
                                     JexoWidgetAdditionalData additionalData = {})
        : JexoId(id), AnalyticsData(std::move(analyticsData)), AdditionalData(additionalData) {}
};

// What a content's OnInit receives.
struct JexoAbstractWidgetContentData {
    JexoId Id;
    // The card sets this before it creates the content, which calls it whenever its height changes.
    Action ContentHeightUpdate;

    virtual ~JexoAbstractWidgetContentData() = default;

protected:
    explicit JexoAbstractWidgetContentData(JexoId id) : Id(id) {}
};

struct JexoBaseWidgetContentData : JexoAbstractWidgetContentData {
    const float ContentHeight;
    bool OverrideMinContentHeight = false;  // ContentHeight replaces the template's least height

    JexoBaseWidgetContentData(JexoId id, float contentHeight)
        : JexoAbstractWidgetContentData(id), ContentHeight(contentHeight) {}
    float GetContentHeight() const { return ContentHeight; }
};

struct JexoWidgetButtonData {
    struct UiData {
        bool OverrideColors = false;
        std::function<ColorPair()> GetColors;  // background, text
    };

    core::JexoId JexoId;  // the card copies its own id here
    std::string Text;
    std::function<std::string()> GetText;  // preferred to Text
    WidgetCallback Click;
    UiData Ui{};

    JexoWidgetId Id() const { return JexoWidgetId::FromJexoId(JexoId); }
    std::string GetButtonText() const { return GetText ? GetText() : Text; }
};

struct JexoWidgetTimerData {
    DateTime EndDate;                                 // on the device's local clock
    std::shared_ptr<ITimerFormatter> TimerFormatter;  // null stands for the usual "2d 05h"
};

// A card as a module offers it. The template's root has an AbstractWidgetController.
struct JexoWidgetDataPair {
    std::shared_ptr<Template> WidgetPrefab;
    std::shared_ptr<JexoAbstractWidgetControllerData> Data;
};

// The template's root has a JexoAbstractWidgetContent.
struct JexoWidgetContentDataPair {
    std::shared_ptr<Template> ContentPrefab;
    std::shared_ptr<JexoAbstractWidgetContentData> Data;
};

// The data of the standard card. Timer, button and badge may be null.
struct JexoBaseWidgetData : JexoAbstractWidgetControllerData {
    JexoWidgetContentDataPair ContentData;
    std::shared_ptr<JexoWidgetTimerData> TimerData;
    std::shared_ptr<JexoWidgetButtonData> ButtonData;
    std::shared_ptr<JexoBadgeData> BadgeData;

    JexoBaseWidgetData(core::JexoId id, JexoWidgetContentDataPair contentData,
                       std::shared_ptr<JexoWidgetTimerData> timerData = {},
                       std::shared_ptr<JexoWidgetButtonData> buttonData = {},
                       std::shared_ptr<JexoWidgetAnalyticsData> analyticsData = {},
                       std::shared_ptr<JexoBadgeData> badgeData = {});
};

}  // namespace vellicor::ui::cards
