#pragma once

#include "app/analytics/EventsSenders.h"

namespace vellicor::savedata {
class AnalyticParamsController;
}

namespace vellicor::game {

// Reports that levels have arrived or have run out.
class ContentEventsSender : public app::IContentEventsSender {
public:
    explicit ContentEventsSender(Ref<savedata::AnalyticParamsController> counters) : _counters(std::move(counters)) {}

    void SendCatalogChanged(int oldValue, int newValue) override;
    void SendLevelDownloaded(int levelId, int seconds, const std::string& type) override;
    void SendContentFinish() override;
    void SendDeadEnd(levels::LevelModel& level) override;

private:
    Ref<savedata::AnalyticParamsController> _counters;
};

// Reports how the download of a level has ended. Unlike all other events, these keep the sign of the level's id.
class DownloadEventsSender : public app::IDownloadEventsSender {
public:
    void SendDownloadError(levels::LevelModel& level, app::DownloadErrorReason reason) override;
    void SendDownloadSuccess(levels::LevelModel& level, int seconds) override;
};

}  // namespace vellicor::game
