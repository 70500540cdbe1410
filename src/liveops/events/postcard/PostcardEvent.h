#pragma once

#include "liveops/events/kit/stages/StageEvent.h"
#include "liveops/events/postcard/PostcardAnalytics.h"
#include "liveops/events/postcard/PostcardEventProgressController.h"
#include "liveops/events/postcard/PostcardSettings.h"
#include "liveops/events/postcard/PostcardType.h"

namespace vellicor::postcard {

class PostcardController;

// One postcard event.
class PostcardEvent : public events::StageEvent {
public:
    PostcardEvent(PostcardController& controller, events::MasterConfigEvent config,
                  std::shared_ptr<events::EventMeta> meta);

    PostcardController& Postcards() const;
    PostcardEventData& Data() const final { return *_data; }
    PostcardEventProgressController& Progress() const final { return *_progress; }
    const PostcardSettingsScriptable& Settings() const final;
    // Null until the package is registered, and again once the event has retired.
    std::shared_ptr<PostcardEventBundleData> Bundle() const {
        return std::static_pointer_cast<PostcardEventBundleData>(StageBundle());
    }
    PostcardAnalytics Analytics() const { return PostcardAnalytics(*this); }

    bool IsAvatars() const override;
    void SaveProgress() override { _data.Save(); }
    events::ShownValues* GradualShownValues() override { return &_data->GradualLaunchShownValues; }
    platform::EventArgs Additions(events::ReportKind report) const override;

    // Returns the balance of another segment if this event could go on with it. A fault is reported.
    std::optional<events::StageBalance> TryReadAndValidateBalances(uint8_t segment);

private:
    events::PackageContent CheckResources(const events::PackageCheck& check) override;
    events::StageBalance ReadBalance(const events::PackageCheck& check, const std::string& path) override;
    void CheckTogether(const events::PackageCheck& resources, const events::PackageCheck& levels) override;
    void OnBalanceApplying(const events::StageBalance& balance) override;
    void TryLaunch() override;

    void OnLevel(const events::MainLevel& level) override;
    void ReportIncome(uint32_t value, const events::IncomeSource& source) override;
    void ReportLevelStart(const events::EventPlayRequest& request) override;
    void ReportLevelFinish(const events::EventPlayRequest& request, const events::EventLevelResult& result) override;

    const events::EventRecordFile<PostcardEventData> _data;
    const std::unique_ptr<PostcardEventProgressController> _progress;
};

}  // namespace vellicor::postcard
