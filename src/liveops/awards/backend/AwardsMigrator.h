#pragma once

#include "engine/Event.h"
#include "liveops/awards/records/AwardsMessages.h"
#include "liveops/awards/records/LegacyAwards.h"

namespace vellicor::awards {

class AwardsBackendController;
class AwardsDataManager;
class AwardsManagerSettings;

// Brings the awards of old versions up to date, at every start. Only the catalogue service knows which number belongs to
// an award's old name, so the migration can end later or not at all in this run.
class AwardsMigrator : public Object {
public:
    AwardsMigrator(Ref<AwardsDataManager> dataManager, Ref<AwardsBackendController> backend);

    bool ActualizeFor160(const AwardsManagerSettings& settings);  // returns whether the legacy record must be saved
    void ActualizeFor200();
    bool MigrationCompleted() const { return _migrationCompleted; }

    // Adds the event awards of a cloud copy in the old format to the legacy record, and migrates them.
    void MigrateSyncEventAwardsData(const std::vector<AwardEvent>& awards);
    void MigrateSyncEventAwardsData(const OrderedMap<std::string, int64_t>& receivedTimesById);

    // Raised only when the service has answered. The argument tells whether any award was moved.
    Event<bool> OnMigrationCompleted;

private:
    using Version = std::vector<int>;  // a missing part is less than 0, which is how vectors compare
    using Answers = std::vector<AwardsMigrationResponseAwardModel>;

    Version DataVersion() const;
    OrderedMap<std::string, Award*> UntranslatedAwards() const;
    void OnAnswer(const std::vector<std::string>& asked, const Answers& answers);
    void ReportWrongCount(std::vector<std::string> asked, const Answers& answers) const;
    void SetCurrentVersion();
    void ActualizeOnceMore(bool);

    Ref<AwardsDataManager> _dataManager;
    Ref<AwardsBackendController> _backend;
    bool _migrationCompleted = false;
};

}  // namespace vellicor::awards
