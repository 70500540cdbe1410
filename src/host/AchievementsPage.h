#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "platform/games/IGamesClient.h"

namespace vellicor::host {

struct DeviceState;

// Achievements that count the same thing, each with a higher goal: assets/host/achievements.json lists them. Their ids
// are the series' own with "_1", "_2" and so on.
struct AchievementSeries {
    std::string Id, Icon;
    int PerStep = 1;         // pictures, minutes or whatever it counts
    std::vector<int> Goals;  // in steps

    static std::vector<AchievementSeries> Shipped();
    std::vector<platform::GamesAchievement> Achievements(const DeviceState& state) const;

    static void Describe(auto& fields) {
        fields.template Class<AchievementSeries>();
        fields("Id", &AchievementSeries::Id, Public);
        fields("Icon", &AchievementSeries::Icon, Public);
        fields("PerStep", &AchievementSeries::PerStep, Public);
        fields("Goals", &AchievementSeries::Goals, Public);
    }
};

class AchievementRow : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AchievementRow, Component>();
        fields("icon", &AchievementRow::_icon);
        fields("title", &AchievementRow::_title);
        fields("unlocked", &AchievementRow::_unlocked);
        fields("progress", &AchievementRow::_progress);
        fields("fill", &AchievementRow::_fill);
    }

    void Show(const AchievementSeries& series, const DeviceState& state);

private:
    Ref<Image> _icon;
    Ref<Text> _title, _unlocked, _progress;
    Ref<Rectangle> _fill;
};

// The desktop's list of achievements: a row for each series, with the way to its next goal. It follows the device's
// table while it is open, since a sign-in shows it before the game has reported.
class AchievementsPage : public Component {
public:
    static constexpr const char* TemplateName = "host/achievements";

    static void Describe(auto& fields) {
        fields.template Class<AchievementsPage, Component>();
        fields("rows", &AchievementsPage::_rows);
    }

    void OnUpdate() override;

private:
    Ref<Node> _rows;
    std::vector<Ref<AchievementRow>> _shownRows;
    std::map<std::string, int> _shownSteps;
};

}  // namespace vellicor::host
