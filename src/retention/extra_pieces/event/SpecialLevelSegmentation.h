#pragma once

#include "engine/DateTime.h"
#include "retention/extra_pieces/event/ExtraPieceDataProvider.h"

namespace vellicor::levels {
class LevelCompleteHistory;
}
namespace vellicor::savedata {
class NotificationsDataController;
}

namespace vellicor::retention {

// Decides the shape of the next event: its schedule, its length, the break after it and how much a piece counts.
class ISpecialLevelSegmentation {
public:
    virtual ~ISpecialLevelSegmentation() = default;

    virtual bool HasSegmentCalculated() = 0;
    virtual savedata::EventSchedulerType SchedulerType() const = 0;
    virtual savedata::SegmentParams GetSegmentParams() = 0;
    virtual void TrySendSegmentChangeEvent(int segmentIndex) {}
};

// The same events for every player.
class DefaultSegmentation : public ISpecialLevelSegmentation {
public:
    DefaultSegmentation(int period, int breakDays) : _params{0, period, breakDays, 1} {}

    bool HasSegmentCalculated() override { return true; }
    savedata::EventSchedulerType SchedulerType() const override { return savedata::EventSchedulerType::Endless; }
    savedata::SegmentParams GetSegmentParams() override { return _params; }

private:
    savedata::SegmentParams _params;
};

// The less somebody has played in the last week, the longer the event lasts and the more each piece counts.
class HistoryBasedSegmentation : public ISpecialLevelSegmentation {
public:
    HistoryBasedSegmentation(Ref<ExtraPieceDataProvider> data, Ref<levels::LevelCompleteHistory> history,
                             Ref<savedata::NotificationsDataController> installData)
        : _data(std::move(data)), _history(std::move(history)), _installData(std::move(installData)) {}

    static savedata::SegmentParams SegmentFor(int levelsInLastWeek);
    // Only the month and day of the installation are stored, so this counts from their last anniversary.
    static int DaysSinceInstall(int month, int day, DateTime now);

    bool HasSegmentCalculated() override;  // once a whole week of play is known
    savedata::EventSchedulerType SchedulerType() const override { return savedata::EventSchedulerType::Segmented; }
    savedata::SegmentParams GetSegmentParams() override;
    void TrySendSegmentChangeEvent(int segmentIndex) override;

private:
    Ref<ExtraPieceDataProvider> _data;
    Ref<levels::LevelCompleteHistory> _history;
    Ref<savedata::NotificationsDataController> _installData;
};

}  // namespace vellicor::retention
